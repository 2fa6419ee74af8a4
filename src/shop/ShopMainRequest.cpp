/*
 * Sends the shop's requests and shows what their answers bring. Most Send methods build a call and
 * hand it to ProcessRequest with a RequestOptions value and, for some purchases, the sums spent.
 * That coroutine waits for the answer, renews the shop's data, lets ShowResult choose one thing to
 * show and queues a reload of the collection. Cards picked on the reward screen go through
 * ProcessRequest_Notify, which passes the answer to the caller and leaves the shop's data alone.
 * The helpers above the methods turn an answer into reports and into the source, chest and title
 * of the reward screen.
 */
#include "shop/ShopMainRequest.h"

#include <fmt/ranges.h>

#include "base/Format.h"
#include "base/SafeMath.h"
#include "data/Conf.h"
#include "net/Queue.h"
#include "platform/Device.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/AnalyticManager.h"
#include "shell/EventList.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "shop/UINeedResources.h"
#include "shop/screen/UIShop_v02.h"
#include "shop/store/GoldBuyRequest.h"
#include "text/Loc.h"

namespace {

using Shown = ShopMainRequest::RequestOptions;
using Spent = ShopMainRequest::RequestArgs;

const char* WireFlag(bool value) { return value ? "true" : "false"; }

HttpForm WithAddition(HttpForm query, bool addition) {
  // Left out altogether when it is off, unlike the flags made by WireFlag, which are sent as
  // "false".
  if (addition) query.AddField("addition", "true");
  return query;
}

void NameMarket(ApiCall& call, const std::string& market) {
  // Call it once the address is complete: "/api/shop" gets "?market=", while an address that
  // already has a query gets "&market=".
  call.address += (call.address.find('?') == std::string::npos ? "?market=" : "&market=") + market;
}

HttpForm PickedCards(const std::vector<int>& ids) {
  // The ids 3 and 7 become "[3,7]".
  std::string list = fmt::format("[{}]", fmt::join(ids, ","));
  Log::Write(Format("cardsIds = {0}", list));
  return {{"cardsIds", list}};
}

// Reports. An entry of the queue that is sent again counts once.

bool IsFirstReport(const char* what) {
  // The kind of report is part of the id, so one request can still count once under another kind.
  return AnalyticManager::ValidateId(what + ActionManager::GetLastRequestUniqueID());
}

void ReportChests(const JSONArray& chests, const Spent& args) {
  if (!IsFirstReport("ShopBuyBooster")) return;
  int experience = 0, newCards = 0, silver = 0;
  for (const JSONValue& value : chests) {
    JSONObject chest(value);
    silver = SafeAdd(silver, chest.GetInt("silver"));
    for (const JSONObject& card : ReadList<JSONObject>(chest.GetArray("cards"))) {
      experience = SafeAdd(experience, card.GetInt("newExp"));
      // Adds 1 or 0: a card counts when it is new and not gold.
      newCards += card.GetBoolean("newCard") && !card.GetBoolean("isGold");
    }
  }
  // The gold comes from what the caller passed when buying, the gains from the answer.
  AnalyticManager::ResourceSink(ItemType::Shop, Format("Chest{0}", args.boosterId), Currency::gold, args.gold_spend,
                                chests.Length());
  std::string item = Format("Shop Chest {0}", args.boosterId);
  AnalyticManager::ResourceGet(ItemType::Shop, item, Currency::expcard, experience, chests.Length());
  AnalyticManager::ResourceGet(ItemType::Shop, item, Currency::silver, silver, chests.Length());
  AnalyticManager::ResourceGet(ItemType::Shop, item, Currency::card, newCards, chests.Length());
}

void ReportTraining(int cardId, int experience, const Spent& args) {
  if (!IsFirstReport("TrainCard")) return;
  // The id is that of the card in the answer; the card_id given to SendTrainCard is an offer's key
  // and wouldn't name the card.
  std::string item = Format("Train {0}", AnalyticTools::GetCardName(cardId));
  AnalyticManager::ResourceSink(ItemType::Shop, item, Currency::silver, args.silver_spend, experience);
  AnalyticManager::ResourceSink(ItemType::Shop, item, Currency::gold, args.gold_spend, experience);
  AnalyticManager::ResourceGet(ItemType::Shop, "Shop Train", Currency::expcard, experience, 1);
}

void ReportPremium(const Spent& args) {
  if (!IsFirstReport("BuyPremium")) return;
  // Type 1 is Bravery, and any other type is reported as Heroism.
  bool isBravery = args.premiumType == 1;
  std::string name = isBravery ? "Bravery" : "Heroism";
  // Whole days: 48 hours give 2, 36 give 1, and less than 24 give 0.
  int days = args.premiumHours / 24;
  AnalyticManager::ResourceSink(ItemType::Shop, name, Currency::gold, args.gold_spend, days);
  AnalyticManager::ResourceGet(ItemType::Shop, "Shop " + name, isBravery ? Currency::bravery : Currency::heroism, days,
                               1);
  // Stands behind the check for a first report too, so listeners aren't told again when the same
  // entry is repeated.
  EventList::PremiumBuy.Raise(args.premiumType, args.premiumHours);
}

// What an answer brings besides the shop.

void ShowTraining(const JSONObject& answer, const Spent& args) {
  JSONArray cards = answer.GetArray("dropCards");
  if (cards.Length() == 0) return;
  JSONObject card(cards.First());
  // "exp" is the experience before the training and "newExp" what it added: 50 and 20 are shown as
  // a rise from 50 to 70, and 20 is reported.
  int id = card.GetInt("cardId"), before = card.GetInt("exp"), gained = card.GetInt("newExp");
  UIShop_v02::inst()->UpgradeCard(id, before, SafeAdd(before, gained), card.GetInt("level"),
                                  answer.GetBoolean("isTripleExp"));
  ReportTraining(id, gained, args);
}

/// False when no reward waits on the server, or when it is about to come: a choice would be offered twice.
bool FetchWaitingReward(const JSONObject& answer) {
  if (GoldBuyRequest::isAwaited) return false;
  // One answer starts one fetch at most, in the order sale, special sale, gacha. What is fetched
  // comes back through ProcessRequest and is shown there.
  if (answer.GetBoolean("saleReward")) Queue("shop_sale_reward", &ShopMainRequest::SendGetSaleReward);
  else if (answer.GetBoolean("specialSaleReward"))
    Queue("shop_sale_reward", [] { RequestOf<ShopMainRequest>()->SendGetSpecialSaleReward(); });
  else if (answer.GetBoolean("hasGachaReward")) Queue("shop_gacha_reward", &ShopMainRequest::SendBuyGacha, 0, false);
  else return false;
  return true;
}

void ShowResult(const JSONObject& answer, Shown options, const Spent& args, const std::function<void()>& then) {
  // The keys are tried in this order and the first match ends the method: an answer with both
  // "buyBoosters" and "reward" is shown as chests. Reordering the checks changes what the player
  // sees.
  if (answer.ContainsKey("buyBoosters")) {
    JSONArray chests = answer.GetArray("buyBoosters");
    const int count = chests.Length();
    UIReward_v03::Show({.json = answer,
                        .source = RewardSource::Shop,
                        .chest = Chest(Chest::SHOP, args.boosterArt),
                        .title = count > 1 ? Format(Loc::Get("Сундуков куплено: 0"), count) : ""});
    return ReportChests(chests, args);
  }
  if (answer.ContainsKey("dropCards")) return ShowTraining(answer, args);
  if (answer.ContainsKey("gachaRewards"))
    return UIReward_v03::Show(answer, RewardSource::Gacha, Chest(Chest::GACHA, 1));
  if (answer.ContainsKey("reward")) return ShopMainRequest::SetReward(answer, options);
  // Ends here when a fetch was queued: `then` isn't run or kept for afterwards, and the shop isn't
  // opened.
  if (FetchWaitingReward(answer)) return;
  // An action takes the place of opening the shop, so one that wants the shop on screen has to set
  // the state itself, as OpenShopForEnergy does.
  if (then) then();
  else if (StateMachine::State() != GameState::Shop) StateMachine::SetState(GameState::Shop);  // else its windows stay
}

RewardSource SourceOfShopReward(Shown options) {
  // Daily, weekly and Halloween rewards, and those without an option, fall to Present.
  switch (options) {
    case Shown::IsSaleReward:
    case Shown::IsSpecialSaleReward: return RewardSource::Sale;
    case Shown::GachaBuy: return RewardSource::Gacha;
    case Shown::SafeBuy: return RewardSource::SafeBuy;
    case Shown::BigBundleBuy: return RewardSource::BigBundle;
    case Shown::ModerReward: return RewardSource::FreeChest;
    case Shown::SilverBuy:
    case Shown::KeyBuy:
    case Shown::GemBuy: return RewardSource::ShopResources;
    default: return RewardSource::Present;
  }
}

std::optional<Chest> ChestOfSale(const JSONObject& reward) {
  constexpr int kShopChests = 22;
  // Without a list of boosters the reward's own nominal picks the chest, and 0 means the default
  // one.
  if (!reward.ContainsKey("boosters")) {
    int nominal = reward.GetInt("saleNominal");
    return nominal != 0 ? Chest(Chest::DAILY_OFFER, nominal) : Chest::DefaultChest;
  }
  JSONObject first(reward.GetArray("boosters").First());
  // No chest is named for another type of sale; the reward screen is then given an empty optional.
  if (first.GetInt("saleType") != kShopChests) return std::nullopt;
  int nominal = first.GetInt("saleNominal");
  // Nominals 1 to 4 become 3 to 6, and anything else becomes 2: so 4 gives 6, but 5 gives 2.
  return Chest(Chest::SHOP, nominal >= 1 && nominal <= 4 ? nominal + 2 : 2);
}

Chest ChestOfSpecialSale(const JSONObject& reward) {
  int type = reward.GetInt("saleType"), nominal = reward.GetInt("saleNominal");
  // Both numbers are needed to choose a chest, so a zero in either gives the default one.
  if (type == 0 || nominal == 0) return Chest::DefaultChest;
  if (type == 1) return {Chest::DAILY_OFFER, nominal};
  // Type 3 gives 3, type 4 gives 2 and the remaining types give 1. A sale of type 4 with nominal 5
  // ends as {SPECIAL_SALE, 2, 5}.
  return {Chest::SPECIAL_SALE, type == 3 ? 3 : type == 4 ? 2 : 1, nominal};
}

std::optional<Chest> ChestOfShopReward(const JSONObject& reward, Shown options) {
  switch (options) {
    case Shown::GachaBuy: return Chest(Chest::GACHA, 1);
    case Shown::IsSaleReward: return ChestOfSale(reward);
    case Shown::IsSpecialSaleReward: return ChestOfSpecialSale(reward);
    case Shown::Halloween: return Chest(Chest::HALLOWEEN, 1);
    case Shown::ModerReward: return Chest(Chest::COMMON, 1);
    // Resources, bundles and daily or weekly gifts pass no chest of their own to the reward
    // screen.
    default: return std::nullopt;
  }
}

/// Empty: the reward screen has its own.
std::string TitleOfShopReward(const JSONObject& reward, Shown options) {
  switch (options) {
    // A reward that comes with a request without options is announced as bought gold, so a new
    // kind of purchase needs its own option to get another title.
    case Shown::None: return Loc::Get("Золото куплено");
    case Shown::SilverBuy: return Loc::Get("Серебро куплено");
    case Shown::KeyBuy: return Loc::Get("Ключи куплены");
    case Shown::GemBuy: return Loc::Get("Камни куплены");
    case Shown::IsDailyReward: return Loc::Get("Ежедневный подарок");
    case Shown::IsWeeklyReward: return Loc::Get("Еженедельная награда");
    case Shown::Halloween:
    case Shown::ModerReward: return Loc::Get("Награда");
    case Shown::IsSpecialSaleReward:
      if (!reward.ContainsKey("saleType")) return "";
      // A saleType of 3 looks up "shop_specpromo_name_3".
      return Loc::Get(Format("shop_specpromo_name_{0}", reward.GetInt("saleType")));
    default: return "";
  }
}

}  // namespace

void ShopMainRequest::Send(std::function<void()> action) {
  // The action travels through the coroutine to ShowResult, which runs it if the answer brings
  // nothing else to show.
  ProcessRequest(Get("/api/shop"), kReadResend, Shown::None, {}, std::move(action));
}

void ShopMainRequest::Refresh() {
  // The empty action matters: with nullptr ShowResult would switch to the shop's screen.
  Send([] {});
}

void ShopMainRequest::SendWithShuffle() { ProcessRequest(Get("/api/shop", {{"shuffleCards", 1}}), kReadResend); }

void ShopMainRequest::SendBuyBuster(int id, int gold, int buster_type) {
  // The price and the picture aren't sent. They wait in the args, the first for the report and the
  // second for the chest on the reward screen.
  ProcessRequest(Get("/api/shop/buy_booster", {{"booster_id", id}}), kPaid, Shown::None,
                 {.gold_spend = gold, .boosterId = id, .boosterArt = buster_type});
}

void ShopMainRequest::SendBuyBusters(int id, int gold, int buster_type) {
  // The request doesn't say how many chests; the title and the report count the entries of
  // "buyBoosters" in the answer.
  ProcessRequest(Get("/api/shop/buy_boosters", {{"booster_id", id}}), kPaid, Shown::None,
                 {.gold_spend = gold, .boosterId = id, .boosterArt = buster_type});
}

void ShopMainRequest::SendTrainCard(int card_id, bool price_in_gold, bool x100, int gold, int silver) {
  HttpForm query{{"card_id", card_id}, {"addition", WireFlag(price_in_gold)}, {"x100", WireFlag(x100)}};
  // Both sums are for the report alone; the server learns from the two flags how the player pays.
  ProcessRequest(Get("/api/shop/buy_card", query), kPaid, Shown::None, {.gold_spend = gold, .silver_spend = silver});
}

void ShopMainRequest::SendBuyAbility(int type_id, bool price_in_gold) {
  ProcessRequest(Get("/api/shop/buy_ability", {{"type_id", type_id}, {"addition", WireFlag(price_in_gold)}}), kPaid);
}

void ShopMainRequest::SendBuyPremium(int id, int hours, int gold) {
  // A premiumType other than 0 is what makes ProcessRequest report the purchase, and the hours are
  // both sent and reported.
  ProcessRequest(Get("/api/shop/buy_premium", {{"premiumId", id}, {"hours", hours}}), kPaid, Shown::None,
                 {.gold_spend = gold, .premiumType = id, .premiumHours = hours});
}

void ShopMainRequest::SendBuySilver(int packId) {
  ProcessRequest(Get("/api/shop/exchangeGoldToSilver", {{"packId", packId}}), kPaid, Shown::SilverBuy);
}

void ShopMainRequest::SendBuyKeys(int packId) {
  ProcessRequest(Get("/api/shop/buyKeys", {{"packId", packId}}), kPaid, Shown::KeyBuy);
}

void ShopMainRequest::SendBuyGems(int packId, bool addition) {
  ProcessRequest(Get("/api/shop/buyGemBundle", WithAddition({{"bundleId", packId}}, addition)), kPaid, Shown::GemBuy);
}

void ShopMainRequest::SendBuyBigBundle() { ProcessRequest(Get("/api/shop/buyBigBundle"), kPaid, Shown::BigBundleBuy); }

void ShopMainRequest::SendBuyGacha(int count, bool addition) {
  ProcessRequest(Get("/api/shop/gacha", WithAddition({{"count", count}}, addition)), kPaid, Shown::GachaBuy);
}

void ShopMainRequest::SendBuySaleForResources(bool pay_in_gold, int, int) {
  ProcessRequest(Get("/api/shop/buyBundle", WithAddition({}, pay_in_gold)), kPaid, Shown::IsSaleReward);
}

void ShopMainRequest::SendGetDaily(int type) {
  Log::Write(Format("SendGetDaily type={0}", type));
  ProcessRequest(Get("/api/shop/getDailyPrize", {{"type", type}}), kPaid, Shown::IsDailyReward);
}

void ShopMainRequest::SendGetDailyGold() { ProcessRequest(Get("/api/shop/get_prize"), kWrite, Shown::IsDailyReward); }

void ShopMainRequest::SendGetWeeklyChest(std::string BoosterID) {
  // The same address as in SendGetDailyGold; the booster_id is what makes the request differ.
  ProcessRequest(Get("/api/shop/get_prize", {{"booster_id", BoosterID}}), kWrite, Shown::IsWeeklyReward);
}

void ShopMainRequest::SendGetSaleReward() {
  ProcessRequest(Get("/api/shop/action_reward"), kPaid, Shown::IsSaleReward);
}

void ShopMainRequest::SendGetSpecialSaleReward() {
  ProcessRequest(Post("/api/shop/special_sale_reward", {{"cardsIds", ""}}), kPaid, Shown::IsSpecialSaleReward);
}

void ShopMainRequest::SendGetSpecialSaleReward(const std::vector<int>& cards) {
  // Here the ids go as "3,7" in "cards", whereas PickedCards sends "[3,7]" in "cardsIds" to the
  // same address. The two forms aren't interchangeable in this code.
  ProcessRequest(Post("/api/shop/special_sale_reward", {{"cards", fmt::format("{}", fmt::join(cards, ","))}}), kWrite,
                 Shown::IsSpecialSaleReward);
}

void ShopMainRequest::SendGetModerReward() {
  ProcessRequest(Post("/api/shop/moderReward"), kWrite, Shown::ModerReward);
}

void ShopMainRequest::SendGetSaleReward_ChooseCard(const std::vector<int>& card_ids, OnAnswer onAnswer) {
  // An empty choice sends nothing, and onAnswer isn't called.
  if (card_ids.empty()) return;
  ProcessRequest_Notify(Get("/api/shop/action_reward", PickedCards(card_ids)), std::move(onAnswer));
}

void ShopMainRequest::SendGetSpecialSaleReward_ChooseCard(const std::vector<int>& card_ids, OnAnswer onAnswer) {
  if (card_ids.empty()) return;
  ProcessRequest_Notify(Post("/api/shop/special_sale_reward", PickedCards(card_ids)), std::move(onAnswer));
}

// The parameters are taken by value because the coroutine goes on after its caller has returned;
// references to the caller's temporaries would dangle by the time the answer comes.
Routine ShopMainRequest::ProcessRequest(ApiCall call, ExchangeKind kind, RequestOptions shop_options, RequestArgs args,
                                        std::function<void()> end_action) {
  Log::WriteToScreen(call.address);
  NameMarket(call, Conf::GetMarket());
  Answer answer = co_await Exchange(call, kind);
  // The offer is held back if the screen has changed while the answer was on its way.
  if (answer.GetInt("error") == ServerError::NotEnoughGold && !StateMachine::HasScreenChanged())
    UINeedResources::INeedGold();
  // An error with "timeEnd" beside it is still read as a shop and shown; an error without it stops
  // here and leaves the old data in place.
  bool isBareRefusal = answer.ContainsKey("error") && !answer.ContainsKey("timeEnd");
  if (!answer || isBareRefusal) co_return;

  auto data = std::make_shared<ShopData>(answer);
  if (data->busters) Log::Write("contain boosters");
  // The sales and the shop are renewed before ShowResult, so that an action run from there finds
  // the new data.
  UIShop_v02::salesInfo = SalesInfo(answer.GetObject("sales"));
  UIShop_v02::inst()->Set(data);
  ShowResult(answer, shop_options, args, end_action);

  // Checked again because an answer with an error and "timeEnd" gets this far, and it mustn't
  // count as a purchase.
  if (args.premiumType != 0 && !answer.ContainsKey("error")) ReportPremium(args);
  // Follows a plain load of the shop as well as a purchase.
  Queue(RequestTypes::Collection);
}

Routine ShopMainRequest::ProcessRequest_Notify(ApiCall call, OnAnswer onAnswer) {
  Log::WriteToScreen(call.address);
  // The market follows from the platform here, not from Conf as in ProcessRequest.
  NameMarket(call, Device::IsAndroid() ? "google" : "appstore");
  (co_await Exchange(call, kWrite, {.repeatUnanswered = true})).Tell(onAnswer);
}

void ShopMainRequest::SetReward(const JSONObject& response, RequestOptions shop_options, int) {
  JSONObject reward = response.GetObject("reward");
  if (!reward) return;
  // Worked out beforehand so that the callback copies a plain bool and holds no reference to this
  // call's parameters.
  const bool isSpecial = shop_options == Shown::IsSpecialSaleReward;
  UIReward_v03::Show({.json = reward,
                      .source = SourceOfShopReward(shop_options),
                      .chest = ChestOfShopReward(reward, shop_options),
                      .title = TitleOfShopReward(reward, shop_options),
                      .adjust = [=](RewardData& data) { data.isSpecialSale = isSpecial; }});
}
