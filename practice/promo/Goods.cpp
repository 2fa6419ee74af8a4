// What the offers give: paid for in the store or with silver, or free.

#include <algorithm>

#include "practice/Calendar.h"
#include "practice/Catalog.h"
#include "practice/clan/Benefits.h"
#include "practice/promo/Offers.h"
#include "practice/pve/Bosses.h"
#include "practice/shop/LatePrizes.h"
#include "practice/shop/Orders.h"
#include "practice/shop/Shop.h"
#include "practice/upgrades/Upgrades.h"

namespace practice {
namespace {

// Turns offers into rewards and hands them over. Store receipts arrive at DeliverOffer and
// DeliverSpecialOffer, silver at BuyForSilver; GoodsOf then makes up most rewards and GrantBought
// grants them. Cards still to be picked and gold for later days wait in OwedByOffers, which
// TellOwed announces and TakeOwed settles. Free gifts take a shorter way through TakeFreeOffer,
// limited only by the day of the next one.
constexpr int kHeroism = 2, kHoursOfADay = 24, kDaysOfGold = 5, kCardsOfAChest = 3;

/// Which offer a reward comes from.
struct OfferName {
  // Regular and special types are numbered separately: 3 is kSilverOffer in one and kPairChest in
  // the other. The flag keeps their choice sources apart. The tier is not part of the source, so
  // purchases of one type share it.
  bool isSpecial = false;
  int typeId = 0, saleId = 0;
  KEPT(isSpecial, typeId, saleId)

  std::string ChoiceSource() const { return (isSpecial ? "special offer " : "offer ") + std::to_string(typeId); }
};

// Holds the gold for one day, the first day not yet paid, and the last day, which still counts. A
// plan is used up once nextDay is past lastDay.
struct GoldPlan {
  int gold = 0;
  std::int64_t nextDay = 0, lastDay = 0;
  KEPT(gold, nextDay, lastDay)
};

/// What is paid for and not yet handed over.
struct OwedByOffers {
  std::vector<OfferName> choices;  // the last is the one that the player was shown
  std::vector<GoldPlan> plans;
  KEPT(choices, plans)
};

// Chance.

template <class T>
std::vector<T> Shuffled(Game& game, std::vector<T> ids, std::size_t most) {
  std::ranges::shuffle(ids, game.chance);
  // The smaller number matters: resizing beyond the list would add ids of 0.
  ids.resize(std::min(most, ids.size()));
  return ids;
}

std::vector<int> OwnCardIds(const Player& player) {
  std::vector<int> ids;
  for (const Card& card : player.cards) ids.push_back(card.cardId);
  return ids;
}

// The cards are distinct. A player with fewer than asked for gets fewer entries, and the rest of
// the amount is not spread over them.
std::map<int, int> ToRandomCards(const Player& player, int cards, int each) {
  std::map<int, int> amounts;
  for (int id : Shuffled(*player.game, OwnCardIds(player), cards)) amounts[id] = each;
  return amounts;
}

std::vector<int> MaybeANewCard(const Player& player) {
  constexpr int kOneIn = 4;
  std::vector<int> missing = player.game->Cards().Collectible();
  std::erase_if(missing, [&](int id) { return player.FindCard(id) != nullptr; });
  // Asks for one missing card when the roll is 0, otherwise for none. A full collection gives an
  // empty list either way.
  return Shuffled(*player.game, missing, player.game->Roll(kOneIn) == 0 ? 1 : 0);
}

/// Two chapters to a quality, as clients name them.
void AddItemsOfQuality(Game& game, Reward& reward, int count, int quality) {
  // Quality 1 covers chapters 1 and 2, quality 3 covers chapters 5 and 6.
  AddItemsOfChapters(game, reward, count, 2 * quality - 1, 2 * quality);
}

/// Those of one colour.
Reward ItemsOfColor(Game& game, int count, int quality) {
  std::vector<int> kinds;
  for (const JSONObject& item : ReadList<JSONObject>(game.Data("tables").GetArray("items")))
    if (item.GetInt("quality") == quality && item.GetInt("kind") == 0) kinds.push_back(item.GetInt("itemId"));
  Reward reward;
  // Draws with repetition, so one item can come several times and its count grows. The table needs
  // at least one match, or there is nothing to index.
  for (int i = 0; i < count; ++i) ++reward.items[kinds[game.Roll(static_cast<int>(kinds.size()))]];
  return reward;
}

// Draws twice, so the experience and the particles may go to different cards.
Reward ChestOf(const Player& player, int experience, int particles) {
  return {.cardExperience = ToRandomCards(player, 1, experience), .shards = ToRandomCards(player, 1, particles)};
}

/// Three sets to pick from, with no card in two of them while the collection is large enough.
std::vector<Choice> SetsOfCards(const Player& player, int size, int experience) {
  std::vector<int> cards = Shuffled(*player.game, OwnCardIds(player), kCardsOfAChest * size);
  std::vector<Choice> sets(kCardsOfAChest, Choice{.experience = experience});
  // Fills the sets in order and starts over when the cards run out. With size 2 and four cards,
  // the sets are the first two, the last two, then the first two again. The player must own at
  // least one card, as the remainder is taken by their number.
  for (int i = 0; i < kCardsOfAChest * size; ++i) sets[i / size].cards.push_back(cards[i % cards.size()]);
  return sets;
}

/// A card that has no use for them is offered only when there is no other.
Choice ParticlesForAnyCard(const Player& player, int count) {
  Choice choice;
  for (const Card& card : player.cards)
    if (!IsFullyEvolved(*player.game, card)) choice.shards[card.cardId] = count;
  // Reached with every card fully evolved; all of them are then offered, so that the choice isn't
  // empty.
  if (choice.shards.empty())
    for (int id : OwnCardIds(player)) choice.shards[id] = count;
  return choice;
}

// The goods.

/// Gives the gold of the first day; that of the others waits in the shop.
int BeginGoldPlan(Player& player, int gold) {
  std::int64_t today = Today(*player.game);
  // Bought on day 100, the plan runs from 101 to 104, which makes five days with today's gold. The
  // caller has to grant the returned amount itself.
  player.State<OwedByOffers>().plans.push_back({gold, today + 1, today + kDaysOfGold - 1});
  return gold;
}

// Adds up missed days. With 50 a day from 101 to 104, day 103 owes 150 and day 110 owes 200;
// before 101 the lower bound of 0 applies.
int GoldDue(const OwedByOffers& owed, std::int64_t today) {
  int gold = 0;
  for (const GoldPlan& plan : owed.plans)
    gold += plan.gold * std::max<int>(0, std::min(today, plan.lastDay) - plan.nextDay + 1);
  return gold;
}

// Each chest draws its own cards and is granted separately, so the answer can list what was in
// every one.
JSONObject GrantChests(Player& player, const RegularOffer& offer) {
  JSONArray chests;
  for (int i = 0; i < offer.value1; ++i) {
    JSONObject chest = Grant(player, ChestOf(player, offer.value3, offer.value4));
    chests.Add(chest.Add("saleType", offer.typeId).Add("saleNominal", offer.saleId));
  }
  return JSONObject().Add("boosters", chests);
}

// Sets only the premium fields and passes the rest of the reward through; 3 days become 72 hours.
Reward WithHeroism(int days, Reward reward) {
  reward.premiumId = kHeroism;
  reward.premiumHours = days * kHoursOfADay;
  return reward;
}

// The clan's share. Gold that finds nobody, because the buyer or others have left since, stays with the buyer.

Reward ShareWithTreasury(Player& player, const RegularOffer& offer) {
  // The call pays the treasury as it is evaluated. With values 100 and 50, the buyer gets 100 if
  // it succeeds and 150 if not.
  return {.gold = offer.value1 + (GiveClanGold(player, offer.value2) ? 0 : offer.value2)};
}

Reward ShareWithMembers(Player& player, const RegularOffer& offer) {
  std::vector<Id> mates = Shuffled(*player.game, ClanmatesOf(player), offer.value3);
  for (Id mate : mates) Grant(*player.game->PlayerById(mate), {.gold = offer.value2, .isBought = true});
  // With values 100, 20 and 5 but only three clanmates left, they get 20 each and the buyer gets
  // 100 + 2 * 20 = 140.
  return {.gold = offer.value1 + offer.value2 * (offer.value3 - static_cast<int>(mates.size()))};
}

// Every clanmate gets value2 days and the buyer value1. Unlike gold, days without a taker are not
// passed to the buyer.
Reward ShareHeroism(Player& player, const RegularOffer& offer) {
  for (Id mate : ClanmatesOf(player)) Grant(*player.game->PlayerById(mate), WithHeroism(offer.value2, {}));
  return WithHeroism(offer.value1, {});
}

// Does more than compute: clan offers grant to others and daily gold records a plan on the way.
// Call it once per purchase.
Reward GoodsOf(Player& player, const RegularOffer& offer) {
  // Types 14 to 18 share one rule, with the kind of gem in value2 and the number in value1.
  if (offer.typeId >= kFirstGemOffer && offer.typeId <= kLastGemOffer)
    return {.gems = {{.type = offer.value2, .size = 1, .count = offer.value1}}};
  Reward items;
  switch (offer.typeId) {
    case kSilverOffer: return {.silver = offer.value1};
    case kGoldOffer: return {.gold = offer.value1};
    case kTreasuryOffer: return ShareWithTreasury(player, offer);
    case kMembersOffer: return ShareWithMembers(player, offer);
    case kDailyGoldOffer: return {.gold = BeginGoldPlan(player, offer.value1)};
    case kKeysOffer: return {.keys = offer.value1};
    case kHeroismOffer: return ShareHeroism(player, offer);
    case kChestOffer:
      // Both lists are made before anything is granted, so a new card is not among those that draw
      // experience.
      return {.cards = MaybeANewCard(player), .cardExperience = ToRandomCards(player, kCardsOfAChest, offer.value1)};
    // Whole division: 100 over 3 cards gives 33 each and drops the remainder. value2 must not be
    // 0.
    case kParticlesOffer: return {.shards = ToRandomCards(player, offer.value2, offer.value1 / offer.value2)};
    case kParticleChoiceOffer: return {.choices = {ParticlesForAnyCard(player, offer.value1)}};
    case kParticlesBundle:
      return WithHeroism(offer.value1, {.gold = offer.value2, .choices = {ParticlesForAnyCard(player, offer.value3)}});
    case kExperienceBundle:
      return WithHeroism(
          offer.value1, {.gold = offer.value3, .choices = {{.cards = OwnCardIds(player), .experience = offer.value2}}});
    // Offers for silver keep their goods in value2, because value1 is the price and BuyForSilver
    // counts purchases in value3 against value4.
    case kKeysForSilver: return {.keys = offer.value2};
    case kGoldForSilver: return {.gold = offer.value2};
    case kItemsForSilver: return ItemsOfColor(*player.game, offer.value2, offer.value6);
    case kItemsOffer:
    case kWeakItemsOffer:
    case kSingleItemsOffer:
      AddItemsOfQuality(*player.game, items, offer.value1, offer.value2);
      // The second lot is optional; a count of 0 in value3 leaves it out.
      if (offer.value3 > 0) AddItemsOfQuality(*player.game, items, offer.value3, offer.value4);
      return items;
    // Discounts such as kCheapEnergy have no case and end here. Card and chest pack offers don't,
    // as HandOver grants them itself.
    default: throw BadRequest("this offer holds nothing");
  }
}

/// Two of the cards that were shown, and others up to the number shown.
std::map<int, int> LuckyCards(const Player& player, const SpecialOffer& offer) {
  std::map<int, int> experience;
  for (int id : Shuffled(*player.game, offer.cardsIds, 2)) experience[id] = offer.exp;
  // Goes through all owned cards in random order until the number shown is reached. A card already
  // chosen doesn't enlarge the map, so the loop moves on to another. With six shown, two are
  // certain and four come from here, if the player owns enough.
  for (int id : Shuffled(*player.game, OwnCardIds(player), player.cards.size()))
    if (experience.size() < offer.cardsIds.size()) experience[id] = offer.exp;
  return experience;
}

Reward GoodsOf(Player& player, const SpecialOffer& offer) {
  Reward reward{.gold = offer.gold, .silver = offer.silver};
  if (offer.typeId == kRichChest) reward.cardExperience = ToRandomCards(player, offer.value, offer.exp);
  if (offer.typeId == kPairChest) reward.choices = SetsOfCards(player, 2, offer.exp);
  if (offer.typeId == kLuckChest) reward.cardExperience = LuckyCards(player, offer);
  if (offer.typeId == kReplacementChest) reward.choices = SetsOfCards(player, 3, offer.exp);
  // The returned amount is dropped because offer.gold is already in the reward as the first day's
  // share.
  if (offer.typeId == kGoldEveryDay) BeginGoldPlan(player, offer.gold);
  if (offer.typeId == kSilverAndKeys) reward.keys = offer.value;
  for (auto [quality, count] : offer.itemsPerChapter) AddItemsOfQuality(*player.game, reward, count, quality);
  return reward;
}

// The source has to be on each choice before Grant, since TakePicks later looks them up by it. The
// name is added once however many sets there are, and at the end, which makes it the one shown.
JSONObject GrantBought(Player& player, Reward reward, const OfferName& name) {
  reward.isBought = true;
  for (Choice& choice : reward.choices) choice.source = name.ChoiceSource();
  if (!reward.choices.empty()) player.State<OwedByOffers>().choices.push_back(name);
  return Grant(player, reward);
}

void TellOfferReward(Call& call, JSONObject reward, const OfferName& name) {
  reward.Add("saleType", name.typeId).Add("saleNominal", name.saleId).Add("isSaleReward", !name.isSpecial);
  call.answer.Add("reward", reward);
}

// Leaves the complete mark to its callers, which set it beforehand. Chest packs and cards skip
// GrantBought, so they add no open choice.
void HandOver(Call& call, const RegularOffer& offer) {
  OfferName name{false, offer.typeId, offer.saleId};
  Player& player = call.player;
  TellOfferReward(call,
                  offer.typeId == kChestPackOffer ? GrantChests(player, offer)
                  : offer.typeId == kCardOffer    ? GrantRaisedCards(player, {offer.value2}, offer.value1, 0, 0)
                                                  : GrantBought(player, GoodsOf(player, offer), name),
                  name);
}

// From the store. The payload names the type and the product the tier; an offer that has ended since is honoured.

int TierOf(const Product& product) { return product.tag.back() - '0'; }

bool DeliverOffer(Call& call, const Product& product, const JSONObject& payload) {
  int type = payload.GetInt("type");
  auto isPaid = [&](const RegularOffer& offer) { return offer.typeId == type && offer.tag == product.tag; };
  std::optional<RegularOffer> paid = DealOffer(call.player, type, TierOf(product));
  // Refuses types without a store tag and tiers that don't exist: a final digit of 9 is dealt as
  // tier 4, whose tag then differs from the product's.
  if (!paid || !isPaid(*paid)) return false;

  PlayerOffers& offers = call.player.State<PlayerOffers>();
  // A completed offer is passed over, so a second receipt for it falls back on an ended offer or
  // on the fresh deal.
  auto running = std::ranges::find_if(offers.regular, [&](auto& offer) { return isPaid(offer) && !offer.complete; });
  if (running != offers.regular.end()) {
    running->complete = true;
    // The stored offer is preferred to the fresh deal because it holds what the player saw, such
    // as the card in value2.
    paid = *running;
  } else if (offers.ended.contains(type) && isPaid(offers.ended[type])) {
    paid = offers.ended[type];
  }
  HandOver(call, *paid);
  call.answer.Add("saleReward", true);
  return true;
}

bool DeliverSpecialOffer(Call& call, const Product& product, const JSONObject& payload) {
  int type = payload.GetInt("type");
  auto isPaid = [&](const SpecialOffer& offer) { return offer.typeId == type && offer.tag == product.tag; };
  Player& player = call.player;
  // Stands only when neither the current nor an ended offer matches. A fresh deal picks cards by
  // today's round, which may differ from those shown.
  std::optional<SpecialOffer> paid = DealSpecialOffer(player, type, TierOf(product));
  if (!paid) return false;

  PlayerOffers& offers = player.State<PlayerOffers>();
  if (offers.special && isPaid(*offers.special)) {
    offers.special->isComplete = true;
    paid = offers.special;
  } else if (offers.endedSpecial.contains(type) && isPaid(offers.endedSpecial[type])) {
    paid = offers.endedSpecial[type];
  }
  OfferName name{true, type, paid->saleId};
  TellOfferReward(call,
                  type == kNewCards ? GrantRaisedCards(player, paid->cardsIds, paid->value, paid->value2, paid->value3)
                                    : GrantBought(player, GoodsOf(player, *paid), name),
                  name);
  call.answer.Add("specialSaleReward", true);
  return true;
}

// In the shop.

void BuyForSilver(Call& call) {
  std::optional<RegularOffer>& offer = call.player.State<PlayerOffers>().forSilver;
  if (!offer || offer->complete) return call.Refuse(Error::BadRequest);
  Price price{.silver = offer->value1};
  // Gold is sold through Charge alone, other goods through ChargeOrTopUp. When either fails, the
  // call ends before the purchase is counted.
  if (!(offer->typeId == kGoldForSilver ? Charge(call, price) : ChargeOrTopUp(call, price))) return;
  // value3 counts purchases and value4 is the limit. With a limit of 3, the third purchase
  // completes the offer and a fourth is refused above.
  offer->complete = ++offer->value3 >= offer->value4;
  HandOver(call, *offer);
  TellShop(call);
}

void TakeFreeOffer(Call& call) {
  PlayerOffers& offers = call.player.State<PlayerOffers>();
  JSONObject data = call.game.Data("offers"), chest = data.GetObject("weeklyChest");
  bool isChest = call.question.Has("booster_id");
  // The mere presence of booster_id selects the chest. The reference lets the check and the update
  // below work on the same date.
  std::int64_t& nextDay = isChest ? offers.nextChestDay : offers.nextGiftDay;
  if (nextDay > Today(call.game)) return call.Refuse(Error::BadRequest);
  // Taken on day 100, the chest is back on 107 and the gift on 101. Both dates start at 0, so the
  // first of each is available at once.
  nextDay = Today(call.game) + (isChest ? 7 : 1);
  call.answer.Add("reward",
                  Grant(call.player, isChest ? ChestOf(call.player, chest.GetInt("exp"), chest.GetInt("particles"))
                                             : Reward{.gold = data.GetInt("dailyGift")}));
  TellShop(call);
}

/// A pick that comes a second time finds no choice, and does nothing.
void TakePicks(Player& player, const std::vector<int>& picks, bool isSpecial) {
  std::vector<OfferName>& open = player.State<OwedByOffers>().choices;
  // Searches from the end, as TakeOwed does, so that picks go to the choice that was last shown.
  auto shown = std::find_if(open.rbegin(), open.rend(), [&](auto& name) { return name.isSpecial == isSpecial; });
  // With no open choice of this kind, the picks are meant for late prizes.
  if (shown == open.rend())
    for (int pick : picks) ChooseLatePrize(player, pick);
  else
    for (int pick : picks) Choose(player, shown->ChoiceSource(), pick);
  // Has to come after the picks, because shown points into this list. A name stays while its
  // source still has something open, so a partly used choice can be shown again.
  std::erase_if(open, [&](const OfferName& name) { return !OpenChoices(player, name.ChoiceSource()); });
}

/// With cards it takes the player's picks. Without, it shows an open choice again, pays the gold that is due, or tells
/// what else has come for the player.
template <bool isSpecial>
void TakeOwed(Call& call) {
  OwedByOffers& owed = call.player.State<OwedByOffers>();
  auto open = std::find_if(owed.choices.rbegin(), owed.choices.rend(),
                           [](const OfferName& name) { return name.isSpecial == isSpecial; });
  std::int64_t today = Today(call.game);
  if (std::vector<int> picks = call.question.Numbers("cardsIds"); !picks.empty()) {
    TakePicks(call.player, picks, isSpecial);
  } else if (open != owed.choices.rend()) {
    // Only shows the choice again and grants nothing; it stays open until picks arrive.
    TellOfferReward(call, OpenChoices(call.player, open->ChoiceSource()), *open);
  } else if (int gold = GoldDue(owed, today); gold > 0 && !isSpecial) {
    // The due sum was taken in the condition above, so the dates may move now. A plan ending on
    // 104 and paid that day gets 105 as its next day and is erased.
    for (GoldPlan& plan : owed.plans) plan.nextDay = today + 1;
    std::erase_if(owed.plans, [](const GoldPlan& plan) { return plan.nextDay > plan.lastDay; });
    // One name covers the sum of all plans, including those begun by the special kGoldEveryDay,
    // since a plan doesn't record its offer.
    OfferName name{false, kDailyGoldOffer, 1};
    TellOfferReward(call, GrantBought(call.player, {.gold = gold}, name), name);
  } else if (isSpecial && HasLatePrizes(call.player)) {
    call.answer.Add("reward", TellLatePrizes(call.player));
  }
  TellShop(call);
}

// Uses the same conditions under which TakeOwed has something to give, gold on the regular side
// and late prizes on the special one. Change both together, or the flags announce rewards that
// can't be fetched.
void TellOwed(Call& call) {
  const OwedByOffers& owed = std::as_const(call.player).State<OwedByOffers>();
  auto isOpen = [&](bool isSpecial) { return std::ranges::count(owed.choices, isSpecial, &OfferName::isSpecial) > 0; };
  call.answer.Add("saleReward", isOpen(false) || GoldDue(owed, Today(call.game)) > 0);
  call.answer.Add("specialSaleReward", isOpen(true) || HasLatePrizes(call.player));
}

// These names are the stems of the tags that DealOffer and DealSpecialOffer build, such as
// dailySale2, where TierOf reads the tier from the last character.
const Merchandise regularOffers{"dailySale", DeliverOffer}, specialOffers{"specialSale", DeliverSpecialOffer};
const ShopShelf owedShelf{TellOwed};

const Area offerGoods{{{"/api/shop/buyBundle", BuyForSilver},
                       {"/api/shop/get_prize", TakeFreeOffer},
                       {"/api/shop/action_reward", TakeOwed<false>},
                       {"/api/shop/special_sale_reward", TakeOwed<true>}}};

}  // namespace
}  // namespace practice
