// Which offers a player has, and how they are told. What they give is in Goods.cpp.

#include "practice/promo/Offers.h"

#include <algorithm>

#include "practice/Calendar.h"
#include "practice/Catalog.h"
#include "practice/clan/Benefits.h"
#include "practice/shop/Shop.h"
#include "practice/tutorial/Tutorial.h"

namespace practice {
namespace {

constexpr int kTiers = 4, kSpecialTiers = 3;
constexpr int kLevelsForMoreSilver = 15;  // so many, and the offer for silver is a tier larger

/// The entry of a type, with each of its lists replaced by the tier's element.
JSONObject EntryAtTier(Game& game, const char* list, int typeId, int tier) {
  JSONObject entry = game.Data("offers").GetObject(list).GetObject(std::to_string(typeId));
  if (!entry) return JSONObject::None();
  JSONObject atTier = JSONObject().Add("typeId", typeId).Add("saleId", tier);
  for (const JSONMember& member : entry) {
    if (member.value.IsList()) atTier.Add(member.key, entry.GetArray(member.key).begin()[tier - 1]);
    else atTier.Add(member);
  }
  return atTier;
}

/// Cards that the player lacks, or has; when there are too few, of the other sort as well. Other ones every day.
std::vector<int> CardsOnOffer(const Player& player, int count, bool owned) {
  std::vector<int> cards = player.game->Cards().Collectible();
  std::ranges::rotate(cards, cards.begin() + player.State<PlayerOffers>().round * 7 % cards.size());
  std::vector<int> chosen;
  for (bool isOwned : {owned, !owned})
    for (int id : cards)
      if (std::ssize(chosen) < count && (player.FindCard(id) != nullptr) == isOwned) chosen.push_back(id);
  return chosen;
}

void EndToday(PlayerOffers& offers) {
  for (const RegularOffer& offer : offers.regular) offers.ended[offer.typeId] = offer;
  if (offers.special) offers.endedSpecial[offers.special->typeId] = *offers.special;
  offers.regular.clear();
}

bool HoldsNoNews(const Player& player, const RegularOffer& offer) {
  return offer.typeId == kCardOffer && !offer.complete && player.FindCard(offer.value2);
}

bool HoldsNoNews(const Player& player, const SpecialOffer& offer) {
  return offer.typeId == kNewCards && !offer.isComplete &&
         std::ranges::any_of(offer.cardsIds, [&](int id) { return player.FindCard(id); });
}

/// Deals an offer of new cards again when the player has one of them by now; when too few are left to find, another
/// offer stands in.
template <class Offer>
void Renew(const Player& player, Offer& offer, auto deal, int standIn) {
  offer = deal(player, offer.typeId, offer.saleId).value();
  if (HoldsNoNews(player, offer)) offer = deal(player, standIn, offer.saleId).value();
}

void KeepNewCardsNew(Player& player) {
  const PlayerOffers& seen = std::as_const(player).State<PlayerOffers>();
  auto isStale = [&](const auto& offer) { return HoldsNoNews(player, offer); };
  if (std::ranges::any_of(seen.regular, isStale))
    for (RegularOffer& offer : player.State<PlayerOffers>().regular)
      if (isStale(offer)) Renew(player, offer, DealOffer, kParticleChoiceOffer);
  if (seen.special && isStale(*seen.special))
    Renew(player, *player.State<PlayerOffers>().special, DealSpecialOffer, kRichChest);
}

/// Not before the player is told of new ones, or has had a moment to finish what they were about to buy.
void EndYesterdays(Player& player) {
  if (std::as_const(player).State<PlayerOffers>().day == DayAt(ShopTime(player))) KeepNewCardsNew(player);
  else DealForToday(player);
}

/// "offers": {"regular": [{"typeId": 3, "saleId": 2}], "special": {"typeId": 6}, "banners": true} replaces the first
/// day's. An offer for silver is named among the regular ones.
void SetUpOffers(Player& player, const JSONObject& keys) {
  JSONObject wanted = keys.GetObject("offers");
  if (!wanted) return;
  DealForToday(player);
  PlayerOffers& offers = player.State<PlayerOffers>();
  offers.areBannersDue = wanted.GetBoolean("banners");
  if (wanted.ContainsKey("regular")) offers.regular.clear();
  for (const RegularOffer& named : Read<std::vector<RegularOffer>>(wanted.Get("regular"))) {
    RegularOffer offer = DealOffer(player, named.typeId, named.saleId).value();
    if (offer.typeId >= kKeysForSilver) offers.forSilver = offer;
    else offers.regular.push_back(offer);
  }
  if (JSONObject special = wanted.GetObject("special"))
    offers.special = DealSpecialOffer(player, special.GetInt("typeId"), special.GetInt("saleId"));
}

void TellOffers(Call& call) {
  DealForToday(call.player);
  const PlayerOffers& offers = std::as_const(call.player).State<PlayerOffers>();
  std::int64_t today = Today(call.game);
  std::vector<RegularOffer> all = offers.regular;
  if (offers.forSilver) all.push_back(*offers.forSilver);
  all.push_back({.typeId = kDailyGift, .complete = offers.nextGiftDay > today});
  // A taken card counts down to tomorrow, so the chest shows only when it is back by then.
  if (offers.nextChestDay <= today + 1)
    all.push_back({.typeId = kWeeklyChest,
                   .tag = std::to_string(call.game.Data("offers").GetObject("weeklyChest").GetInt("id")),
                   .complete = offers.nextChestDay > today});
  if (IsFreeChestOffered(call.player)) {
    constexpr std::size_t kRow = 3;  // the lesson shows no more
    all.insert(all.begin(), {.typeId = kFreeChestOffer, .value2 = 1});
    all.resize(std::min(all.size(), kRow));
  }

  JSONArray list;
  for (const RegularOffer& offer : all) list.Add(DescribeOffer(call.game, offer).Add("multiply", offers.multiply));
  call.answer.Add("salesList", list);
  if (offers.special) call.answer.Add("specialSale", DescribeOffer(call.game, *offers.special));
}

/// The banners greet the player at the game's first start of a day.
void TellMenu(Call& call) {
  TellOffers(call);
  if (!std::as_const(call.player).State<PlayerOffers>().areBannersDue || !call.question.Flag("start")) return;
  call.player.State<PlayerOffers>().areBannersDue = false;
  call.answer.Add("showSales", true);
}

bool RunsToday(OfferType type, const Player& player) {
  return std::ranges::count(player.State<PlayerOffers>().regular, type, &RegularOffer::typeId);
}

int HalvedBy(OfferType discount, const Player& player, int price) {
  return RunsToday(discount, player) ? price / 2 : price;
}

void TellUpgradePrices(Call& call) {
  if (call.player.id) DealForToday(call.player);
  for (const char* table : {"priceUpgradeCards", "evolutionsStages", "gemsInfo"}) {
    JSONArray steps;
    for (const JSONValue& step : call.answer.GetArray(table)) {
      JSONObject told;
      for (const JSONMember& member : JSONObject(step)) told.Add(member);
      steps.Add(told.Add("silver", UpgradePrice(call.player, told.GetInt("silver"))));
    }
    call.answer.Add(table, steps);
  }
}

const ShopShelf offerShelf{TellOffers};

const Area offers{{},
                  {.setUpPlayer = SetUpOffers,
                   .asTimePassesFor = EndYesterdays,
                   .toMainState = TellMenu,
                   .toDefinitions = TellUpgradePrices}};

}  // namespace

void DealForToday(Player& player) {
  if (std::as_const(player).State<PlayerOffers>().day == Today(*player.game)) return KeepNewCardsNew(player);
  JSONObject data = player.game->Data("offers");
  PlayerOffers& offers = player.State<PlayerOffers>();
  if (offers.day) {
    ++offers.round;
    offers.areBannersDue = HasLearnt(player, kQuestLesson);  // or they would lie below a lesson
  }
  offers.day = Today(*player.game);
  EndToday(offers);

  auto inTurn = [&](const char* list) {
    JSONArray turns = data.GetObject("rotation").GetArray(list);
    return turns.begin()[offers.round % turns.Length()];
  };
  int tier = offers.round;
  auto types = Read<std::vector<int>>(inTurn("regular"));
  if (ClanInfoOf(player)) types.push_back(ClanmatesOf(player).empty() ? kTreasuryOffer : inTurn("forClans").AsInt());
  for (int type : types) offers.regular.push_back(DealOffer(player, type, ++tier % 3 + offers.multiply).value());
  offers.forSilver =
      DealOffer(player, inTurn("forSilver").AsInt(), offers.multiply + player.level / kLevelsForMoreSilver);
  offers.special = DealSpecialOffer(player, inTurn("special").AsInt(), offers.round % 2 + offers.multiply);
  KeepNewCardsNew(player);
}

std::optional<RegularOffer> DealOffer(const Player& player, int typeId, int tier) {
  tier = std::clamp(tier, 1, kTiers);
  JSONObject entry = EntryAtTier(*player.game, "regular", typeId, tier);
  if (!entry) return std::nullopt;
  auto offer = Read<RegularOffer>(entry);
  if (!entry.GetBoolean("notInStore")) offer.tag = "dailySale" + std::to_string(tier);
  if (typeId == kCardOffer) offer.value2 = CardsOnOffer(player, 1, false).front();
  if (int mates = ClanmatesOf(player).size(); typeId == kMembersOffer && mates > 0)
    offer.value3 = std::min(offer.value3, mates);
  return offer;
}

std::optional<SpecialOffer> DealSpecialOffer(const Player& player, int typeId, int tier) {
  tier = std::clamp(tier, 1, kSpecialTiers);
  JSONObject entry = EntryAtTier(*player.game, "special", typeId, tier);
  if (!entry) return std::nullopt;
  auto offer = Read<SpecialOffer>(entry);
  offer.tag = "specialSale" + std::to_string(tier);
  offer.cardsIds = CardsOnOffer(player, entry.GetInt("cards"), typeId != kNewCards);
  return offer;
}

JSONObject DescribeOffer(Game& game, const RegularOffer& offer) {
  return JSONObject(ToJson(offer)).Add("end", game.SecondsUntil(Tomorrow(game)));
}

JSONObject DescribeOffer(Game& game, const SpecialOffer& offer) {
  JSONObject told(ToJson(offer));
  told.Add("additionalInfo", JSONObject().Add("itemsPerChapter", told.Get("itemsPerChapter")));
  return told.Add("end", game.SecondsUntil(Tomorrow(game)));
}

int RaidPrice(const Player& player, int gold) { return HalvedBy(kCheapRaids, player, gold); }
int UpgradePrice(const Player& player, int silver) { return HalvedBy(kCheapUpgrades, player, silver); }

int EnergyPrice(const Player& player) {
  return HalvedBy(kCheapEnergy, player, player.game->Data("levels").GetInt("energyPrice"));
}

int SpoilsFactor(const Player& player) { return RunsToday(kDoubleSpoils, player) ? 2 : 1; }

}  // namespace practice
