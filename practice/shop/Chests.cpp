// Experience for cards: chests for gold, and the day's trainings for silver.

#include "practice/shop/Chests.h"

#include <algorithm>
#include <utility>

#include "practice/Calendar.h"
#include "practice/Catalog.h"
#include "practice/clan/Benefits.h"
#include "practice/shop/MarketDay.h"
#include "practice/shop/Shop.h"
#include "practice/tutorial/Tutorial.h"
#include "practice/upgrades/Upgrades.h"

namespace practice {
namespace {

// Sells experience for cards in two ways, and picks the cards that shards go to, here and for
// other parts of the shop. Chests pass through ChestOffer both when they are shown and when they
// are sold, so the price charged is worked out in the same way as the one on the shelf. Trainings
// keep a daily deal in the player's state; a request names its card by its place in that deal, so
// showing and training both go through TodaysTrainings. In both sales the payment must succeed
// before anything is granted.
JSONObject ChestOffer(const Player& player, JSONObject chest) {
  bool isOpen =
      std::ranges::any_of(player.cards, [&](const Card& card) { return card.level >= chest.GetInt("minCardLevel"); });
  int gold = chest.GetInt("gold");
  if (int today = MarketPrice(player, gold); today != gold) chest.Add("gold", today).Add("goldOld", gold);
  return chest.Add("available", isOpen).Add("expWithoutBonus", chest.GetInt("exp"));
}

/// So many different ones of the player's cards; those that have nothing more to learn only when there are no others.
std::vector<int> SomeCards(const Player& player, std::size_t count) {
  std::vector<int> ids;
  for (const Card& card : player.cards) ids.push_back(card.cardId);
  std::ranges::shuffle(ids, player.game->chance);
  // Moves the cards that can still learn to the front, so that the cut below drops fully trained
  // ones first. The shuffle has to come before this, or the same cards would tend to be chosen
  // each time.
  std::ranges::partition(ids, [&](int id) { return !IsFullyTrained(*player.game, *player.FindCard(id)); });
  // With fewer cards than asked for, all of them are returned, so callers can't count on getting
  // `count` ids.
  ids.resize(std::min(count, ids.size()));
  return ids;
}

JSONObject OpenShopChest(Player& player, const JSONObject& chest) {
  // A profit below 1 counts as 1, so a chest never gives less than its plain contents. The factor
  // applies to shards and experience alike.
  int profit = std::max(1, MarketTerms(player).GetInt("chestProfit"));
  Reward reward{.shards = {{AnyCardForShards(player), chest.GetInt("particlesCount") * profit}}};
  // SomeCards gives different ids, so each of up to three cards gets the full experience rather
  // than a share of it.
  for (int id : SomeCards(player, 3)) reward.cardExperience[id] = chest.GetInt("exp") * profit;
  JSONObject told = Grant(player, reward);
  // For an opened chest the cards are told under "cards", so the list that Grant wrote is moved
  // there from "dropCards".
  told.Add("cards", told.GetArray("dropCards")).Remove("dropCards");
  Announce(player, {Deed::OpenedChest});
  return told;
}

void SellChests(Call& call, int count) {
  JSONObject chest = ChestOffer(call.player, WareAsked(call, "chests", "booster_id"));
  if (!chest.GetBoolean("available")) return call.Refuse(Error::BadRequest);
  // The whole count is paid at once and before the first chest is opened: either all of them are
  // opened or none. The price in `chest` is already today's, since ChestOffer replaced it.
  if (!Charge(call, {.gold = chest.GetInt("gold") * count})) return;
  JSONArray opened;
  for (int i = 0; i < count; ++i) opened.Add(OpenShopChest(call.player, chest));
  call.answer.Add("buyBoosters", opened);
  TellShop(call);
}

void TellChests(Call& call) {
  JSONArray chests;
  for (const JSONValue& value : call.Data("shop").GetArray("chests")) {
    JSONObject chest = ChestOffer(call.player, JSONObject(value));
    // Only the first chest that is still locked is told as the next one, so the order of chests in
    // the shop data decides which that is.
    if (!chest.GetBoolean("available") && !call.answer.ContainsKey("nextAvailableBooster"))
      call.answer.Add("nextAvailableBooster", chest);
    chests.Add(chest);
  }
  call.answer.Add("boosters", chests);
}

struct Trainings {
  std::int64_t day = -1;
  // The order matters: a training request sends a place in this list, not a card id.
  std::vector<int> cards;
  std::map<int, int> done;  // card id → today's trainings
  bool isDealtAnew = false;
  KEPT(day, cards, done, isDealtAnew)
};

int TrainingRule(const Player& player, const char* key) {
  return player.game->Data("shop").GetObject("training").GetInt(key);
}

/// A new deal leaves today's counts as they are. There is one a day: a slow line asks for it twice, and the player may
/// see the first answer.
Trainings& TodaysTrainings(Player& player, bool dealsAnew = false) {
  Trainings& trainings = player.State<Trainings>();
  // On a new day everything starts over: the deal, the counts and the right to a new deal.
  if (std::int64_t today = DayAt(ShopTime(player)); trainings.day != today) trainings = {.day = today};
  std::size_t offers = std::min<std::size_t>(TrainingRule(player, "offers"), player.cards.size());
  // Cards that the player no longer has must go, because TrainingPrice dereferences what FindCard
  // returns for each card dealt.
  std::erase_if(trainings.cards, [&](int id) { return !player.FindCard(id); });
  // The exchange runs only when a new deal is asked for, so an ordinary look at the shop doesn't
  // use up the one of the day. Later requests on that day find the flag set and get the same cards
  // again.
  const bool isNewDeal = dealsAnew && !std::exchange(trainings.isDealtAnew, true);
  // A deal that is too short, on a new day or after a card has gone, is replaced as a whole and
  // doesn't count as the day's new one.
  if (isNewDeal || trainings.cards.size() < offers) trainings.cards = SomeCards(player, offers);
  return trainings;
}

// The gain before the clan's bonus. Prices are based on this one, so a bonus gives more experience
// without making a training dearer.
int PlainGain(const Player& player) { return player.level * TrainingRule(player, "expForALevel"); }

/// Each costs more than the one before; 0 after the last of the day, and for a card that has nothing more to learn.
int TrainingPrice(const Player& player, const Trainings& trainings, int cardId) {
  int done = trainings.done.contains(cardId) ? trainings.done.at(cardId) : 0;
  if (done >= TrainingRule(player, "timesADay")) return 0;
  if (IsFullyTrained(*player.game, *player.FindCard(cardId))) return 0;
  // Grows in equal steps: with a plain gain of 50 and 2 silver for each experience, the first
  // training costs 100, the second 200 and the third 300.
  return PlainGain(player) * TrainingRule(player, "silverForExp") * (done + 1);
}

void TrainCard(Call& call) {
  Player& player = call.player;
  // A reference into the player's state, so the count raised below is kept.
  Trainings& trainings = TodaysTrainings(player);
  int cardId = trainings.cards[call.question.Number("card_id", 0, static_cast<int>(trainings.cards.size()) - 1)];
  // The price must be taken before the count goes up, or this training would cost as much as the
  // next.
  int price = MarketPrice(player, TrainingPrice(player, trainings, cardId));
  bool isNeverOffered = call.question.Flag("x100");
  if (price == 0 || isNeverOffered) return call.Refuse(Error::BadRequest);
  if (!ChargeOrTopUp(call, {.silver = price})) return;
  // Counted only after the payment has gone through, so a refused one neither uses up a training
  // nor raises the price.
  ++trainings.done[cardId];
  bool isTriple = call.game.Roll(100) < TrainingRule(player, "triplePercent");
  JSONObject told = Grant(player, {.cardExperience = {{cardId, TrainingGain(player) * (isTriple ? 3 : 1)}}});
  call.answer.Add("dropCards", told.Get("dropCards")).Add("isTripleExp", isTriple);
  TellShop(call);
}

void TellTrainings(Call& call) {
  const Trainings& trainings = TodaysTrainings(call.player, call.question.Flag("shuffleCards"));
  constexpr int kTrainingLesson = 8;
  const std::vector<int>& squad = call.player.SquadById(call.player.squad).cards;
  // Finds the first card of the deal that is also in the current squad; the order of the deal
  // decides, not that of the squad.
  auto fighter = std::ranges::find_first_of(trainings.cards, squad);
  // The lesson points at that fighter, else at the first card dealt. 0 matches no offer, and is
  // also what remains once the lesson is learnt.
  int taught = fighter != trainings.cards.end() ? *fighter : trainings.cards.empty() ? 0 : trainings.cards.front();
  if (HasLearnt(call.player, kTrainingLesson)) taught = 0;
  JSONArray offers;
  for (int cardId : trainings.cards) {
    int usual = TrainingPrice(call.player, trainings, cardId), price = MarketPrice(call.player, usual);
    JSONObject offer;
    if (price != usual) offer.Add("oldSilver", usual);
    offer.Add("cardId", cardId).Add("exp", TrainingGain(call.player)).Add("tutorTrain", cardId == taught);
    offers.Add(offer.Add("silver", price).Add("gold", GoldForMissingSilver(call.player, price)));
  }
  call.answer.Add("buyCards", offers);
}

const ShopShelf chestShelf{TellChests}, trainingShelf{TellTrainings};

const Area cardExperience{{{"/api/shop/buy_booster", [](Call& call) { SellChests(call, 1); }},
                           {"/api/shop/buy_boosters", [](Call& call) { SellChests(call, 10); }},
                           {"/api/shop/buy_card", TrainCard}}};

}  // namespace

int TrainingGain(const Player& player) { return WithClanBonus(player, Building::Wisdom, PlainGain(player)); }

int AnyOwnCard(const Player& player) {
  // Without this check the roll below would have nothing to choose from.
  if (player.cards.empty()) throw BadRequest("a player without cards");
  return player.cards[player.game->Roll(static_cast<int>(player.cards.size()))].cardId;
}

// Half of the time the shards go to a strong fighter of the current squad that can still evolve,
// otherwise to any own card, which may be such a fighter too. With ten cards, two of them such
// fighters, each of the two has a chance of 30 percent and each other card 5.
int OwnCardForShards(const Player& player) {
  constexpr int kLevelOfTheChosen = 8;  // newcomers still try who shall fight, and their first bosses stay hard
  std::vector<int> fighters;
  if (auto squad = std::ranges::find(player.squads, player.squad, &Squad::id); squad != player.squads.end())
    for (int id : squad->cards)
      if (const Card* card = player.FindCard(id);
          card && card->level >= kLevelOfTheChosen && CanUpgrade(player, *card, Upgrade::Evolution, true))
        fighters.push_back(id);
  if (fighters.empty() || player.game->Roll(2) == 0) return AnyOwnCard(player);
  return fighters[player.game->Roll(static_cast<int>(fighters.size()))];
}

// One time in five any collectible card, owned or not, which is how shards for new cards turn up;
// otherwise one of the player's own. The latter throws for a player without cards.
int AnyCardForShards(const Player& player) {
  std::vector<int> all = player.game->Cards().Collectible();
  return player.game->Roll(5) == 0 ? all[player.game->Roll(static_cast<int>(all.size()))] : OwnCardForShards(player);
}

// Picks evenly among the collectible cards that the player lacks. Once they have them all, it
// falls back to the usual choice.
int NewCardForShards(const Player& player) {
  std::vector<int> missing = player.game->Cards().Collectible();
  std::erase_if(missing, [&](int id) { return player.FindCard(id) != nullptr; });
  return missing.empty() ? AnyCardForShards(player) : missing[player.game->Roll(static_cast<int>(missing.size()))];
}

}  // namespace practice
