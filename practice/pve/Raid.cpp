// Four cards go to a beaten boss for some hours, and come back with its items.

#include "practice/pve/Raid.h"

#include <algorithm>

#include "practice/Area.h"
#include "practice/Calendar.h"
#include "practice/promo/Offers.h"
#include "practice/pve/Bosses.h"
#include "practice/pve/Quests.h"
#include "practice/reward/Grant.h"
#include "practice/shop/Premium.h"

namespace practice {
namespace {

constexpr std::size_t kRaiders = 4;

// One length of raid from the "prices" of the data. It opens once the player has finished
// countRaid raids.
struct RaidOffer {
  struct Multiplier {
    // boost multiplies the hours that count for the loot, not the time away. An afterBoss other
    // than 0 asks for a star on that boss first.
    int boost = 1, gold = 0, oldGold = 0, afterBoss = 0;
    KEPT(boost, gold, oldGold, afterBoss)
  };
  int hours = 0, countRaid = 0;
  std::vector<Multiplier> boosters;
  KEPT(hours, countRaid, boosters)
};

std::vector<RaidOffer> RaidOffersFor(const Player& player) {
  auto offers = Read<std::vector<RaidOffer>>(player.game->Data("raids").Get("prices"));
  // The price before a discount moves to oldGold: where RaidPrice makes 80 of 100, gold becomes 80
  // and oldGold 100. PriceOfRaid reads the same list, so a player pays what they were shown.
  for (RaidOffer& offer : offers)
    for (auto& price : offer.boosters)
      if (int today = RaidPrice(player, price.gold); today < price.gold)
        price.oldGold = std::exchange(price.gold, today);
  return offers;
}

// Nothing resets the count when a day turns. It is read as 0 once boostDay is another day than
// today.
int BoostsToday(const Player& player) {
  const Raid& raid = player.State<Raid>();
  return raid.boostDay == Today(*player.game) ? raid.boosts : 0;
}

int BoostsLeft(const Player& player) { return player.game->Data("raids").GetInt("boostsADay") - BoostsToday(player); }

/// Each one of a day costs more.
int UsualBoostPrice(const Player& player) {
  // With a boostPrice of 10 and two boosts bought today, the third costs 10 * 3 = 30.
  return player.game->Data("raids").GetInt("boostPrice") * (BoostsToday(player) + 1);
}

int BoostPrice(const Player& player) { return RaidPrice(player, UsualBoostPrice(player)); }

/// None when that isn't on offer, or not yet for this player.
std::optional<int> PriceOfRaid(const Player& player, int hours, int boost) {
  for (const RaidOffer& offer : RaidOffersFor(player))
    for (const RaidOffer::Multiplier& price : offer.boosters)
      if (offer.hours == hours && price.boost == boost && player.State<Raid>().finished >= offer.countRaid &&
          (price.afterBoss == 0 || StarsOn(player, price.afterBoss) > 0))
        return price.gold;
  return std::nullopt;
}

void TellRaid(Call& call) { call.answer.Add("raid", RaidAnswer(call.player)); }

void StartRaid(Call& call) {
  Raid& raid = call.player.State<Raid>();
  TellRaid(call);  // a refusal tells how things stand too
  if (raid.bossId) return call.Refuse(Error::RaidAlreadyRunning);
  // Cards that the player doesn't own and repeated ones are dropped here, so 7, 7, 8, 9 leaves
  // three and is refused as incomplete.
  std::vector<int> cards;
  for (const JSONValue& placed : call.question.List("cards"))
    if (int id = JSONObject(placed).GetInt("cardId"); call.player.FindCard(id) && !std::ranges::count(cards, id))
      cards.push_back(id);
  if (cards.size() != kRaiders) return call.Refuse(Error::RaidSquadIncomplete);
  Boss boss = BossById(call.game, call.question.Number("bossId"));
  int hours = call.question.Number("hours"), multiplier = std::max(1, call.question.Number("boost"));
  std::optional<int> price = PriceOfRaid(call.player, hours, multiplier);
  if (!price || boss.minion || StarsOn(call.player, boss.bossId) == 0) return call.Refuse(Error::BadRequest);
  // Charge refuses by itself. The raid is written only after it, so that a player short of gold
  // doesn't start one.
  if (!Charge(call, {.gold = *price})) return;
  raid.bossId = boss.bossId;
  // The squad is away for the plain hours, while LootOf multiplies them: four hours at boost 2 end
  // after four and bring the loot of eight.
  raid.endsAt = call.game.Time() + hours * 3600;
  raid.hours = hours;
  raid.multiplier = multiplier;
  raid.cards = cards;
  TellRaid(call);
}

Reward LootOf(Player& player, const Raid& raid) {
  Game& game = *player.game;
  JSONObject rules = game.Data("raids");
  Boss boss = BossById(game, raid.bossId);
  int hours = raid.hours * raid.multiplier;
  // In percent. Premium comes as a fraction and is turned back; below, each card still owned adds
  // its level, and the boss's raidCardId adds some more.
  int bonus = static_cast<int>(100 * ItemsDropBonus(player)) + RaidBonusOf(game, boss);
  Reward loot{.silver = hours * boss.chapter * rules.GetInt("silverAnHour")};
  for (int id : raid.cards)
    if (const Card* card = player.FindCard(id))  // the staff may have taken it away meanwhile
      bonus += card->level + (id == boss.raidCardId ? rules.GetInt("bonusOfTheCard") : 0);
  // Hundredths of an item: what is short of a whole one is left to chance.
  int share = hours * rules.GetInt("itemChance") * (100 + bonus) / 100;
  // With 8 hours, an itemChance of 10 and a bonus of 50, share is 8 * 10 * 150 / 100 = 120: one of
  // each item for certain, and a second when the roll is below 20.
  for (int item : boss.items)
    if (int count = share / 100 + (game.Roll(100) < share % 100)) loot.items[item] = count;
  int keysChance = TrophyBonusesOf(player).keysChance;
  for (int hour = 0; hour < hours; ++hour) loot.keys += game.Roll(100) < keysChance;
  return loot;
}

// A bossId of 0 ends the raid, and the empty list frees the cards, since IsOnRaid looks at nothing
// else. The hours and the multiplier stay as they were until the next start.
void ComeHome(Call& call) {
  Raid& raid = call.player.State<Raid>();
  raid.bossId = 0;
  raid.cards.clear();
  TellRaid(call);
}

// Doesn't look at the clock, because BoostRaid comes here before endsAt; the callers decide. The
// loot and the announcement need bossId, so ComeHome goes last.
void BringLoot(Call& call) {
  Raid& raid = call.player.State<Raid>();
  call.answer.Add("reward", Grant(call.player, LootOf(call.player, raid)).Add("boost", raid.multiplier));
  ++raid.finished;
  Announce(call.player, {Deed::FinishedRaid, raid.bossId});
  ComeHome(call);
}

void TakeLoot(Call& call) {
  const Raid& raid = call.player.State<Raid>();
  if (!raid.bossId || raid.endsAt > call.game.Time()) return call.Refuse(Error::BadRequest);
  BringLoot(call);
}

/// Without its loot, unless the raid has ended meanwhile.
void RecallSquad(Call& call) {
  const Raid& raid = std::as_const(call.player).State<Raid>();
  if (raid.bossId && raid.endsAt <= call.game.Time()) BringLoot(call);
  else ComeHome(call);
}

/// Ends the raid now. One that has ended meanwhile costs nothing.
void BoostRaid(Call& call) {
  Raid& raid = call.player.State<Raid>();
  if (!raid.bossId) return call.Refuse(Error::BadRequest);
  if (raid.endsAt > call.game.Time()) {
    if (BoostsLeft(call.player) <= 0) return call.Refuse(Error::BadRequest);
    if (!Charge(call, {.gold = BoostPrice(call.player)})) return;
    // The count goes first: were boostDay set before it, BoostsToday would take the boosts of an
    // earlier day for today's.
    raid.boosts = BoostsToday(call.player) + 1;
    raid.boostDay = Today(call.game);
  }
  BringLoot(call);
}

void SetUpRaid(Player& player, const JSONObject& keys) {
  if (keys.ContainsKey("raid")) FromJson(keys.Get("raid"), player.State<Raid>());
}

const Area raids{{{"/api/pvp/raid", StartRaid},
                  {"/api/pvp/raidBoost", BoostRaid},
                  {"/api/pvp/raidReward", TakeLoot},
                  {"/api/pvp/raidCancel", RecallSquad}},
                 {.setUpPlayer = SetUpRaid, .toMainState = TellRaid}};

}  // namespace

bool IsOnRaid(const Player& player, int cardId) { return std::ranges::count(player.State<Raid>().cards, cardId) > 0; }

bool IsOnRaid(const Player& player, const Squad& squad) {
  return std::ranges::any_of(squad.cards, [&](int id) { return IsOnRaid(player, id); });
}

int RaidBonusOf(Game& game, const Boss& boss) { return boss.chapter * game.Data("raids").GetInt("bonusOfAChapter"); }

double ItemsDropBonus(const Player& player) { return PremiumBonus(player, "items") / 100.0; }

// Offers and boosts are told at all times, the rest only while a raid is there. finish turns true
// at endsAt, but the raid stays until its loot is taken.
JSONObject RaidAnswer(const Player& player) {
  const Raid& raid = player.State<Raid>();
  JSONObject told;
  told.Add("bossId", raid.bossId).Add("raidDeckId", raid.squad).Add("countRaid", raid.finished);
  told.Add("prices", ToJson(RaidOffersFor(player)))
      .Add("boostCount", BoostsLeft(player))
      .Add("boostPrice", BoostPrice(player));
  if (int usual = UsualBoostPrice(player); usual != BoostPrice(player)) told.Add("oldBoostPrice", usual);
  if (!raid.bossId) return told;
  told.Add("time", raid.endsAt).Add("finish", raid.endsAt <= player.game->Time()).Add("cards", ToJson(raid.cards));
  told.Add("raidBonusAll", RaidBonusOf(*player.game, BossById(*player.game, raid.bossId)));
  return told.Add("itemsDropBonus", ItemsDropBonus(player));
}

}  // namespace practice
