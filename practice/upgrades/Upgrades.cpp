// Level, evolution and quality of cards, and the combining of gems: what each step needs, and the one timer.

#include "practice/upgrades/Upgrades.h"

#include <algorithm>

#include "practice/Catalog.h"
#include "practice/Deed.h"
#include "practice/promo/Offers.h"
#include "practice/reward/Grant.h"
#include "practice/shop/Shop.h"
#include "practice/tutorial/Tutorial.h"
#include "practice/upgrades/Inventory.h"

namespace practice {
namespace {

// Bounds the count by which CombineGems multiplies silver, time and gems in plain int.
constexpr int kMostGemsAtOnce = 1000;
constexpr int kClientMayBeEarly = 2;  // seconds: a client doesn't correct its countdown by less
constexpr Upgrade kCardUpgrades[] = {Upgrade::Level, Upgrade::Evolution, Upgrade::Quality};

/// Null beyond the table's end.
JSONValue EntryOf(const JSONObject& file, std::string_view table, int index) {
  JSONArray entries = file.GetArray(table);
  return index >= 0 && index < entries.Length() ? entries.begin()[index] : JSONValue();
}

/// The next step of one card in one kind.
struct Step {
  Price price;
  // Zero means that the upgrade is ready as soon as it is bought.
  int seconds = 0;
  int experience = 0, quality = 0;  // that the card must have
};

/// None at the last step.
std::optional<Step> NextStep(Game& game, const Card& card, Upgrade kind) {
  // The tables are indexed by what the card has now, and that entry describes the step to the next
  // value: a card of level 3 reads entry 3, which leads to level 4.
  JSONObject tables = game.Data("tables");
  JSONValue entry = kind == Upgrade::Level       ? EntryOf(tables, "priceUpgradeCards", card.level)
                    : kind == Upgrade::Evolution ? EntryOf(tables, "evolutionsStages", card.evolution)
                                                 : EntryOf(tables, "gemsInfo", card.quality);
  if (entry.IsNull()) return std::nullopt;
  JSONObject row(entry);
  Step step{.price = {.gold = row.GetInt("gold"), .silver = row.GetInt("silver")}, .seconds = row.GetInt("time")};
  if (kind == Upgrade::Level) {
    // Experience is listed as a total for each level, with level 1 at index 0. So index card.level
    // holds what the next level needs, the same reading as in ExperienceAfterFreeLevel.
    step.experience = EntryOf(tables, "expCards", card.level).AsInt();
    step.quality = row.GetInt("quality");
    FromJson(EntryOf(game.Data("upgrades"), "itemsForLevel", card.level), step.price.items);
  } else if (kind == Upgrade::Evolution) {
    // Evolution is paid in shards of this very card, so the card's own id is the key.
    step.price.shards[card.cardId] = row.GetInt("particles");
  } else {
    FromJson(EntryOf(game.Data("upgrades"), "gemShardsForQuality", card.quality), step.price.gemShards);
  }
  return step;
}

/// A level that is free costs none of what the card has learnt on its last one.
int ExperienceAfterFreeLevel(Game& game, const Card& card) {
  // Keeps the experience beyond the current level's threshold. If level 2 needs 100 and level 3
  // needs 250, a level 2 card with 130 gets 130 + 250 - 100 = 280 and is still 30 ahead. The total
  // stops at the last level's need. The card must still have its old level, at least 1, with a
  // next one in the table.
  JSONArray levels = game.Data("tables").GetArray("expCards");
  auto neededFor = [&](int level) { return levels.begin()[level - 1].AsInt(); };
  return std::min(card.exp + neededFor(card.level + 1) - neededFor(card.level), neededFor(levels.Length()));
}

/// The formula by which the client shows it.
int GoldToFinish(Game& game, int seconds) {
  // Returns before the minimum of 1 below, which would otherwise charge for a timer that is over.
  if (seconds == 0) return 0;
  JSONObject prices = game.Data("tables").GetObject("prices");
  double hours = seconds / 3600.0;
  // The first hour and the later ones have separate rates, both counted in fractions. At rates of
  // 60 and 20, two and a half hours cost 60 + 1.5 * 20 = 90. The fraction of a gold piece is
  // dropped, but any time left costs at least 1.
  double gold =
      std::min(hours, 1.0) * prices.GetInt("timerHour1") + std::max(hours - 1, 0.0) * prices.GetInt("timerHourOther");
  return std::max(1, static_cast<int>(gold));
}

// Cards and gems share the one timer, so a combining of gems also blocks the upgrade of a card,
// and the other way round.
bool IsTimerTaken(const Player& player) { return player.State<UpgradeTimer>().kind != Upgrade::None; }

// Throws for a card that the player doesn't have, so callers get a reference and need no null
// check. Changes through it change the player's own card.
Card& OwnCard(Call& call, int cardId) {
  Card* card = call.player.FindCard(cardId);
  if (!card) throw BadRequest("not a card of this player");
  return *card;
}

JSONObject TellCard(const Player& player, const Card& card) {
  return JSONObject(ToJson(card)).Add("particlesCount", player.ShardsOf(card.cardId));
}

void Offer(Call& call) {
  // Here type 1 is level, 2 quality and 3 evolution. Buy instead casts its type straight to
  // Upgrade, so a number from one request can't simply be reused in the other.
  constexpr Upgrade kByOfferType[] = {Upgrade::Level, Upgrade::Quality, Upgrade::Evolution};
  DealForToday(call.player);
  const Player& player = call.player;
  const Card& card = OwnCard(call, call.question.Number("cardId"));
  Upgrade kind = kByOfferType[call.question.Number("type", 1, 3) - 1];
  // At the last step an empty Step stands in, so the answer keeps its shape with no price and no
  // time.
  Step step = NextStep(call.game, card, kind).value_or(Step());
  // Buy drops the time under the same condition; the two must agree, or the client shows a wait
  // that doesn't happen.
  if (IsUpgradeOfALesson(player, card, kind)) step.seconds = 0;

  JSONArray items, gems, prices;
  // The "count" is what the player has, and "cardItemsCount" is what the step needs.
  for (auto [id, count] : step.price.items)
    items.Add(JSONObject().Add("itemId", id).Add("count", player.ItemsOf(id)).Add("cardItemsCount", count));
  // The price counts gems in shards, so the player's holding is told as a stack of size 0, the
  // unit in which "need" is given.
  for (auto [type, count] : step.price.gemShards)
    gems.Add(TellGems(call.game, {type, 0, player.GemShardsOf(type)}).Add("need", count));
  int silver = UpgradePrice(player, step.price.silver);
  // The old price is told only when it was lowered: 1000 cut to 800 gives 800 and 1000, while an
  // unchanged price gives 0 as the old one.
  prices.Add(JSONObject().Add("silver", silver).Add("oldSilver", silver < step.price.silver ? step.price.silver : 0));

  call.answer.Add("cardInfo", WithUpgrades(TellCard(player, card), player, card)).Add("time", step.seconds);
  if (kind == Upgrade::Level) call.answer.Add("cardUpgradeItems", items).Add("priceUpgradeCards", prices);
  else if (kind == Upgrade::Quality) call.answer.Add("cardQualityGems", gems).Add("gemsInfo", prices);
  else call.answer.Add("evolutionsStages", prices);
}

void Deliver(Call& call) {
  // The timer is emptied before the card is raised. RaiseCard tells what the card can do next
  // through CanUpgrade, which says no to the kind and card that the timer still holds. Callers
  // make sure that a timer is set.
  UpgradeTimer timer = std::exchange(call.player.State<UpgradeTimer>(), {});
  if (timer.kind != Upgrade::Gems) {
    JSONObject raised = RaiseCard(call.player, OwnCard(call, timer.cardId), timer.kind);
    call.answer.Add("reward", JSONObject().Add("dropCards", JSONArray().Add(raised)));
    return;
  }
  // The timer keeps the size that was put in, and its count is the number of gems that come out,
  // so only the size changes here.
  GemStack made{timer.gems.type, timer.gems.size + 1, timer.gems.count};
  Grant(call.player, {.gems = {made}});
  call.answer.Add("reward", JSONObject().Add("gem", TellGems(call.game, made)));
  TellInventory(call);
}

void Buy(Call& call) {
  const Card& card = OwnCard(call, call.question.Number("card_id"));
  auto kind = static_cast<Upgrade>(call.question.Number("type", 1, 3));
  // CanUpgrade is false at the last step, which is what makes it right to dereference NextStep
  // below. It doesn't look at gold or silver; these are left to ChargeOrTopUp.
  if (IsTimerTaken(call.player) || !CanUpgrade(call.player, card, kind)) return call.Refuse(Error::NotEnoughMaterials);
  Step step = *NextStep(call.game, card, kind);
  step.price.silver = UpgradePrice(call.player, step.price.silver);
  if (IsUpgradeOfALesson(call.player, card, kind)) step.seconds = 0;
  call.player.State<UpgradeTimer>() = {.kind = kind, .cardId = card.cardId, .endsAt = call.game.Time() + step.seconds};
  if (!ChargeOrTopUp(call, step.price)) return;
  // Without the flag, an upgrade that takes no time stays in the timer until the client asks for
  // it through Finish, which then costs no gold.
  if (step.seconds == 0 && call.question.Flag("rewardAfterBuy")) Deliver(call);
}

void CombineGems(Call& call) {
  // The size stops at 2 because the next one is made from it. The count is that of the larger gems
  // wanted, not of the gems spent.
  GemStack gems{call.question.Number("gemType", 1, 6), call.question.Number("gemSize", 0, 2),
                call.question.Number("count", 1, kMostGemsAtOnce)};
  if (IsTimerTaken(call.player)) return call.Refuse(Error::NotEnoughMaterials);
  JSONObject stage(EntryOf(call.game.Data("tables"), "gemsInfo", gems.size));
  // How many gems of this size hold the shards of one larger gem. If they held 1 and 4 shards, 5
  // larger gems would take 5 * 4 = 20 small ones.
  const int forALargerOne = kShardsInGem[gems.size + 1] / kShardsInGem[gems.size];
  Price price{.silver = stage.GetInt("mergeSilver") * gems.count,
              .gems = {{gems.type, gems.size, gems.count * forALargerOne}}};
  if (!ChargeOrTopUp(call, price)) return;
  // Silver and time both grow with the count. The card id is left at its default, and Finish
  // expects the client to send that same value for gems.
  call.player.State<UpgradeTimer>() = {
      .kind = Upgrade::Gems, .gems = gems, .endsAt = call.game.Time() + stage.GetInt("mergeTime") * gems.count};
  TellInventory(call);
}

/// Asked too early without gold, it only tells the time left.
void Finish(Call& call) {
  // The card id must match the timer's, so a request meant for another card can't finish this
  // upgrade.
  if (!IsTimerTaken(call.player) || call.player.State<UpgradeTimer>().cardId != call.question.Number("cardId"))
    return call.Refuse(Error::NoTimerRunning);
  // Never more than the price that the player saw.
  int gold = GoldToFinish(call.game, std::max(0, UpgradeSecondsLeft(call.player) - kClientMayBeEarly));
  // With 2 seconds or fewer left the price is 0 and delivery is free. With 30 left, the price is
  // that of 28 seconds, and the client must both set the flag and be able to pay.
  if (gold > 0 && !(call.question.Flag("gold") && Charge(call, {.gold = gold}))) return;
  Deliver(call);
}

void TellTimer(Player& player, JSONObject& user) {
  if (!IsTimerTaken(player)) return;
  const UpgradeTimer& timer = std::as_const(player).State<UpgradeTimer>();
  // One reading serves all the fields below, so "complete" and a price of 0 come together, at the
  // moment when Finish delivers for free.
  int seconds = UpgradeSecondsLeft(player);
  user.Add("timer", JSONObject()
                        .Add("upgradeType", static_cast<int>(timer.kind))
                        .Add("cardId", timer.cardId)
                        .Add("gemType", timer.kind == Upgrade::Gems ? timer.gems.type : 0)
                        .Add("gemSize", timer.gems.size)
                        .Add("timeToComplete", seconds)
                        .Add("complete", seconds == 0)
                        .Add("goldPrice", GoldToFinish(*player.game, seconds))
                        .Add("haveBoost", WeakestAccelerator(player) != 0));
}

// A card counts once however many kinds it is ready for, and a lack of silver or gold doesn't keep
// it out.
void CountUpgradableCards(Player& player, JSONObject& badges) {
  auto isReady = [&](const Card& card) {
    return std::ranges::any_of(kCardUpgrades, [&](Upgrade kind) { return CanUpgrade(player, card, kind); });
  };
  badges.Add("upgradeCards", std::ranges::count_if(player.cards, isReady));
}

// Without the key the timer stays as it was.
void SetUpTimer(Player& player, const JSONObject& keys) {
  if (keys.ContainsKey("upgrade")) FromJson(keys.Get("upgrade"), player.State<UpgradeTimer>());
}

const Area upgrades{{
                        {"/api/inventory/getCardUpgradeItems", Offer},
                        {"/api/shop/buy_upgrade_card", Buy},
                        {"/api/shop/startGemsImproving", CombineGems},
                        {"/api/shop/getUpgradeCard", Finish},
                    },
                    {.setUpPlayer = SetUpTimer, .toPlayerBlock = TellTimer, .toBadges = CountUpgradableCards}};

}  // namespace

// Clears the timer first, as Deliver does, but charges nothing and puts nothing into an answer. A
// card that the player doesn't have is passed over rather than refused.
void EndUpgradeAtOnce(Player& player) {
  UpgradeTimer timer = std::exchange(player.State<UpgradeTimer>(), {});
  if (timer.kind == Upgrade::Gems) Grant(player, {.gems = {{timer.gems.type, timer.gems.size + 1, timer.gems.count}}});
  else if (Card* card = player.FindCard(timer.cardId)) RaiseCard(player, *card, timer.kind);
}

bool CanUpgrade(const Player& player, const Card& card, Upgrade kind, bool isFree) {
  const UpgradeTimer& timer = player.State<UpgradeTimer>();
  // Only the same kind on the same card is ruled out. A timer for something else doesn't matter
  // here, so callers that need a free timer, like Buy, check that themselves.
  if (timer.kind == kind && timer.cardId == card.cardId) return false;
  std::optional<Step> step = NextStep(*player.game, card, kind);
  // The quality that a level asks for holds even when the upgrade is free.
  if (!step || card.quality < step->quality) return false;
  // Money is struck from this local copy of the price, so that Lacks judges only items, shards and
  // gems.
  step->price.gold = step->price.silver = 0;
  return isFree || (card.exp >= step->experience && !Lacks(player, step->price));
}

std::vector<int> CardsToRaise(const Player& player) {
  std::vector<int> ids;
  for (const Card& card : player.cards)
    if (CanUpgrade(player, card, Upgrade::Level, true)) ids.push_back(card.cardId);
  // In random order, so a caller that takes the first few gets a random choice among the cards
  // that can rise.
  std::ranges::shuffle(ids, player.game->chance);
  return ids;
}

JSONObject WithUpgrades(JSONObject told, const Player& player, const Card& card, bool isFree) {
  JSONObject critical = player.game->Cards().CriticalOf(card);
  return told.Add("canLevel", CanUpgrade(player, card, Upgrade::Level, isFree))
      .Add("canEvolution", CanUpgrade(player, card, Upgrade::Evolution, isFree))
      .Add("canQuality", CanUpgrade(player, card, Upgrade::Quality, isFree))
      .Add("criticalValue", critical.GetInt("bonus"))
      .Add("criticalChance", critical.GetNumber("chance"));
}

// The price from the tables, before UpgradePrice lowers the silver; empty at the last step.
Price PriceOfUpgrade(Game& game, const Card& card, Upgrade kind) {
  return NextStep(game, card, kind).value_or(Step()).price;
}

bool IsFullyEvolved(Game& game, const Card& card) { return !NextStep(game, card, Upgrade::Evolution); }

JSONObject RaiseCard(Player& player, Card& card, Upgrade kind, bool isFree) {
  // Taken before the raise, so the level, evolution and quality in it are the old ones; the new
  // value is added below under its own name.
  JSONObject told = TellCard(player, card);
  if (std::optional<Step> step = NextStep(*player.game, card, kind)) {
    const bool isFreeLevel = isFree && kind == Upgrade::Level;
    // This must come before the increment, since the free level's experience is worked out from
    // the old level. The max lifts a card that is raised without having learnt enough: 40 becomes
    // 100 if the step needs 100. Evolution and quality need no experience, so there it changes
    // nothing.
    card.exp = std::max(isFreeLevel ? ExperienceAfterFreeLevel(*player.game, card) : card.exp, step->experience);
    ++(kind == Upgrade::Level ? card.level : kind == Upgrade::Evolution ? card.evolution : card.quality);
  }
  told = WithUpgrades(told.Add("exp", card.exp), player, card);
  JSONObject critical = player.game->Cards().CriticalOf(card);
  if (kind == Upgrade::Level) told.Add("newLevel", card.level);
  else if (kind == Upgrade::Quality) told.Add("newQuality", card.quality);
  else told.Add("newEvolution", card.evolution);
  told.Add("newCriticalValue", critical.GetInt("bonus")).Add("newCriticalChance", critical.GetNumber("chance"));
  Announce(player, {kind == Upgrade::Level       ? Deed::RaisedCard
                    : kind == Upgrade::Evolution ? Deed::EvolvedCard
                                                 : Deed::ImprovedCard,
                    card.cardId});
  return told;
}

int UpgradeSecondsLeft(const Player& player) {
  // The last 2 seconds count as over, and so does an end in the past: 3 stays 3, while 2 becomes
  // 0. The timer shown, Finish and the accelerators all read the time from here, so they agree on
  // when an upgrade is done.
  int seconds = player.game->SecondsUntil(player.State<UpgradeTimer>().endsAt);
  return seconds > kClientMayBeEarly ? seconds : 0;
}

}  // namespace practice
