// A clan's money, the buildings that it pays for, and the citadel.

#include <algorithm>
#include <cmath>
#include <limits>

#include "practice/Calendar.h"
#include "practice/clan/Clan.h"
#include "practice/pve/Quests.h"
#include "practice/pve/Raid.h"
#include "practice/reward/Grant.h"

namespace practice {
namespace {

// Takes in members' gold and silver, spends it on building levels, and turns those levels into
// what the citadel yields. Members fill the citadel's seats through TakeSeat; when the last one is
// taken, Seat empties them all and marks each sitter as having something to collect. Collect then
// works out the yield from buildings, trophies and the clan's sign, and pays it once. The flags
// hasCollected and hasOnlyHelped and the day in citadelDay, all in ClanLife, carry this from one
// request to the next.
constexpr int kMost = std::numeric_limits<int>::max();
// The last level that can be built; BuildingsAnswer stops offering a price once it is reached.
constexpr int kTopBuildingLevel = 29;

// The stored sum counts only if it was deposited today, so a new day needs no reset.
int GoldLimit(const Player& player) {
  const ClanLife& life = player.State<ClanLife>();
  return ClanRule(*player.game, "goldADay") - (life.depositDay == Today(*player.game) ? life.goldDeposited : 0);
}

void AddGold(Call& call) {
  Clan* clan = OwnClanAfterProbation(call);
  if (!clan) return;
  // When nothing is left for today, max keeps the range from becoming 1 to 0, and the next line
  // refuses the request.
  int limit = GoldLimit(call.player), gold = call.question.Number("gold", 1, std::max(limit, 1));
  if (gold > limit) return call.Refuse(Error::BadRequest);
  if (!Charge(call, {.gold = gold})) return;
  ClanLife& life = call.player.State<ClanLife>();
  life.depositDay = Today(call.game);
  // The day's allowance minus the old limit is what was given before, or 0 on a new day. With 100
  // a day and 30 given, the limit was 70, so another 20 makes 50.
  life.goldDeposited = ClanRule(call.game, "goldADay") - limit + gold;
  GiveClanGold(call.player, gold);
  TellClan(call, *clan);
}

void AddSilver(Call& call) {
  Clan* clan = OwnClanAfterProbation(call);
  if (!clan) return;
  int silver = call.question.Number("silver", 1, kMost);
  // The charge comes first, so neither the clan nor the member's share grows when it fails. Unlike
  // gold, silver has no daily limit.
  if (!Charge(call, {.silver = silver})) return;
  clan->silver += silver;
  ShareOf(call.player).silver += silver;
  TellClan(call, *clan);
}

/// "type" 0 is all time, 1 this week, 2 the one before ...
void Statistics(Call& call) {
  Clan* clan = OwnClan(call);
  if (!clan) return;
  int type = call.question.Number("type", 0, 4);
  std::vector<JSONObject> rows;
  for (Id id : clan->members) {
    const Player& member = call.game.Players().at(id);
    Share sum;
    // Shares are kept by week. Type 1 matches the current week, and type 3 the week two before it.
    for (const auto& [week, share] : member.State<Membership>().shares)
      if (type == 0 || week == WeekOf(call.game.Time()) - (type - 1))
        for (auto field : {&Share::gold, &Share::silver, &Share::exp, &Share::diamond, &Share::clanTasks})
          sum.*field += share.*field;
    JSONObject& row = rows.emplace_back(MemberAnswer(member));
    for (const JSONMember& figure : JSONObject(ToJson(sum))) row.Add(figure);
    row.Add("rank", row.GetInt("clanRank"));
  }
  std::string sort = call.question.Text("sort");
  // The figure is negated to put the highest first; equal members are ordered by rising user id.
  std::ranges::sort(rows, {},
                    [&](const JSONObject& row) { return std::pair(-row.GetLong(sort), row.GetLong("userId")); });
  JSONArray treasury;
  for (const JSONObject& row : rows) treasury.Add(row);
  // Has to run before the next line, which takes the "clan" object out of the answer and puts it
  // back with the treasury added.
  TellClan(call, *clan);
  call.answer.Add("clan", call.answer.GetObject("clan").Add("treasury", treasury));
}

/// Every new stage costs gold, the levels between silver.
Price PriceOfLevel(Game& game, int level) {
  // Level 1 costs the stage price once, level 10 twice and level 20 three times. Level 7 is no new
  // stage and costs 7 times the level price in silver.
  if (level == 1 || level % 10 == 0) return {.gold = ClanRule(game, "stagePrice") * (level / 10 + 1)};
  return {.silver = ClanRule(game, "levelPrice") * level};
}

void Build(Call& call) {
  Clan* clan = OwnClan(call, ClanRank::General);
  if (!clan) return;
  auto building = static_cast<Building>(call.question.Number("buildId", 1, 4));
  // Another officer has raised this building in the meantime, so the price this player knows is
  // out of date. Nothing is built or paid in that case.
  if (std::as_const(call.player).State<Membership>().unseenPrices.contains(building)) {
    call.Warn(Error::Unexplained);  // the clan that is told with it shows the new price
    return TellClan(call, *clan);
  }
  int level = ++clan->buildings[building];
  Price price = PriceOfLevel(call.game, level);
  clan->gold -= price.gold;
  clan->silver -= price.silver;
  if (level > kTopBuildingLevel || clan->gold < 0 || clan->silver < 0) return call.Refuse(Error::BadRequest);
  // Marks the building for officers among the clanmates, which makes their own next attempt stop
  // at the warning above.
  for (Id id : ClanmatesOf(call.player))
    if (IsOfficer(call.game.Players().at(id)))
      call.game.PlayerById(id)->State<Membership>().unseenPrices.insert(building);
  TellClan(call, *clan);
}

// The citadel.

struct Yield {
  int silver = 0, boostMinutes = 0, cardExp = 0, userExp = 0, shards = 0;
  KEPT(silver, boostMinutes, cardExp, userExp, shards)
};

Yield YieldFor(const Player& player, const Clan& clan) {
  Game& game = *player.game;
  Yield yield = Read<Yield>(game.Data("clans").Get("citadel"));
  Clan::Sign sign = SignFor(player, clan);
  // A sign without a resource bonus has 0 here, which must still mean the plain yield and not
  // none.
  int times = std::max(sign.resource, 1), trophies = TrophiesOf(player).Length();
  auto add = [&](int& amount, Building building, int count) {
    double bonus = BonusOf(game, building, clan.LevelOf(building) + sign.buildLevel, "tower");
    // The bonus is cut to a whole number before multiplying. A base of 100 with 2.5 for each of 3
    // trophies and a resource of 2 gives 2 * (100 + 7) = 214. boostMinutes doesn't pass through
    // here and keeps its base value.
    amount = times * (amount + static_cast<int>(bonus * count));
  };
  add(yield.silver, Building::Mine, trophies);
  add(yield.cardExp, Building::Wisdom, trophies);
  add(yield.userExp, Building::Unity, trophies);
  // Shards don't depend on trophies, hence the count of 1.
  add(yield.shards, Building::Altar, 1);
  return yield;
}

bool HasHadTodays(const Player& player) { return player.State<ClanLife>().citadelDay == Today(*player.game); }
bool IsSeated(const Player& player, const Clan& clan) { return std::ranges::count(clan.seats, player.id) > 0; }
// Having had today's yield doesn't keep a member from sitting; they then only help the others. An
// uncollected yield does.
bool MaySit(const Player& player, const Clan& clan) {
  return !IsSeated(player, clan) && !player.State<ClanLife>().hasCollected;
}

void Citadel(Call& call) {
  if (Clan* clan = OwnClan(call)) TellClan(call, *clan);
}

void TakeSeat(Call& call) {
  Clan* clan = OwnClanAfterProbation(call);
  if (!clan) return;
  // Clients count positions from 1, the array from 0.
  int seat = call.question.Number("position", 1, Clan::kSeats) - 1;
  if (!MaySit(call.player, *clan)) return call.Refuse(Error::BadRequest);
  // Somebody was quicker: there is always another free one.
  if (clan->seats[seat] != 0) seat = static_cast<int>(std::ranges::find(clan->seats, 0) - clan->seats.begin());
  Seat(call.game, *clan, call.player.id, seat);
  TellClan(call, *clan);
}

void Collect(Call& call) {
  Clan* clan = OwnClan(call);
  if (!clan) return;
  Player& player = call.player;
  // Clears the flag while testing it, so a second request is refused. A member who only helped
  // also gets through here, which frees them to sit again, but receives no reward.
  if (!std::exchange(player.State<ClanLife>().hasCollected, false)) return call.Refuse(Error::BadRequest);
  if (!std::exchange(player.State<ClanLife>().hasOnlyHelped, false)) {
    Yield yield = YieldFor(player, *clan);
    Reward reward{.silver = yield.silver, .experience = yield.userExp};
    // Draws anew at each call, so experience and shards may go to different cards. A player
    // without cards would make at() throw.
    auto anyCard = [&] { return player.cards.at(call.game.Roll(static_cast<int>(player.cards.size()))).cardId; };
    reward.cardExperience[anyCard()] = yield.cardExp;
    if (yield.shards > 0) reward.shards[anyCard()] = yield.shards;
    // Brings the end of a running raid forward, but not into the past: with 20 minutes left and a
    // boost of 30 it ends now.
    if (Raid& raid = player.State<Raid>(); raid.endsAt > call.game.Time())
      raid.endsAt = std::max(call.game.Time(), raid.endsAt - 60 * yield.boostMinutes);
    ShareOf(player).exp += yield.userExp;
    AddExperience(call.game, *clan, yield.userExp);
    call.answer.Add("reward", Grant(player, reward));
  }
  TellClan(call, *clan);
}

// For the staff.

void FillCitadel(Call& call) {
  Clan* clan = OwnClan(call);
  if (!clan) return;
  // The same state that Seat leaves behind for a full yield, without touching the seats or
  // citadelDay.
  call.player.State<ClanLife>().hasCollected = true;
  call.player.State<ClanLife>().hasOnlyHelped = false;
  TellClan(call, *clan);
}

void RaiseClan(Call& call) {
  Clan* clan = OwnClan(call);
  if (!clan) return;
  // Adds just the gap between the experience per level times the level and what the clan has: at
  // 1000 per level, level 3 and 2400, that is 600.
  AddExperience(call.game, *clan, ClanRule(call.game, "expPerLevel") * clan->level - clan->exp);
  TellClan(call, *clan);
}

/// Gives, or takes, what the request names.
void Correct(Call& call) {
  Clan* clan = call.game.Find<Clan>(call.question.Long("clanId"));
  if (!clan) return call.Refuse(Error::BadRequest);
  // Added up in 64 bits, then held between 0 and the largest int, as the gold itself is an int.
  // Silver is only kept from falling below 0.
  clan->gold =
      static_cast<int>(std::clamp<std::int64_t>(std::int64_t{clan->gold} + call.question.Number("gold"), 0, kMost));
  clan->silver = std::max<std::int64_t>(clan->silver + call.question.Number("silver"), 0);
  AddExperience(call.game, *clan, call.question.Number("exp"));
  TellClan(call, *clan);
}

/// As if the clan had won it in a war; with nothing in it, it is gone.
void SetSign(Call& call) {
  Clan* clan = call.game.Find<Clan>(call.question.Long("clanId"));
  if (!clan) return call.Refuse(Error::BadRequest);
  int level = call.question.Number("level", 0, 100), resource = call.question.Number("resource", 0, 100);
  // A sign with any bonus needs a place of at least 1, and keeps a higher one it already has. With
  // both bonuses 0 the place becomes 0 too.
  clan->sign = {level + resource > 0 ? std::max(clan->sign.place, 1) : 0, level, resource};
}

void TellGoldLimit(Player& player, JSONObject& user) { user.Add("goldClanLimit", GoldLimit(player)); }

void TellCitadel(Player& player, JSONObject& badges) {
  if (std::as_const(player).State<ClanLife>().hasCollected && ClanOf(player)) badges.Add("towerReward", true);
}

// The three staff paths for gold, silver and experience share Correct, which reads all three
// amounts whichever path was used.
const Area treasury{{
                        {"/api/clan/addGold", AddGold},
                        {"/api/clan/addSilver", AddSilver},
                        {"/api/clan/treasury", Statistics},
                        {"/api/clan/build", Build},
                        {"/api/clan/tower", Citadel},
                        {"/api/clan/requestTower", TakeSeat},
                        {"/api/clan/rewardTower", Collect},
                        {"/api/admin/addToClanTower", FillCitadel, Who::Tester},
                        {"/api/admin/clanLevelUp", RaiseClan, Who::Tester},
                        {"/api/moder/setBuildLevel", SetSign, Who::Moderator, Right::GiveResources},
                        {"/api/moder/addClanGold", Correct, Who::Moderator, Right::GiveResources},
                        {"/api/moder/addClanSilver", Correct, Who::Moderator, Right::GiveResources},
                        {"/api/moder/addClanExp", Correct, Who::Moderator, Right::GiveResources},
                    },
                    {.toPlayerBlock = TellGoldLimit, .toBadges = TellCitadel}};

}  // namespace

double BonusOf(Game& game, Building building, int level, const char* kind) {
  JSONObject perLevel = game.Data("clans").GetObject("buildings").GetObject(std::to_string(static_cast<int>(building)));
  // Grows evenly with the level and is 0 at level 0. Callers add the sign's extra levels
  // themselves, so the level may exceed the top one that can be built.
  return level * double{perLevel.GetFloat(kind)};
}

JSONArray BuildingsAnswer(Game& game, const Clan& clan) {
  JSONArray buildings;
  for (Building building : {Building::Unity, Building::Wisdom, Building::Altar, Building::Mine}) {
    // Bonuses use the level with the sign's extra ones, whereas the price below goes by the level
    // actually built.
    int level = clan.LevelOf(building), counted = level + clan.sign.buildLevel;
    JSONObject told = JSONObject().Add("id", static_cast<int>(building)).Add("level", level);
    told.Add("bonus", BonusOf(game, building, counted)).Add("bonusNext", BonusOf(game, building, counted + 1));
    told.Add("bonusTower", BonusOf(game, building, counted, "tower"));
    told.Add("bonusTowerNext", BonusOf(game, building, counted + 1, "tower"));
    Price price = PriceOfLevel(game, level + 1);
    if (level < kTopBuildingLevel) told.Add("build", JSONObject().Add("gold", price.gold).Add("silver", price.silver));
    buildings.Add(told);
  }
  return buildings;
}

JSONObject CitadelAnswer(const Player& viewer, const Clan& clan) {
  JSONObject tower = JSONObject().Add("bonus", clan.sign.resource), users;
  const Membership& own = viewer.State<Membership>();
  // Other clans' members see only the sign's bonus, not who sits there or what it yields.
  if (own.clanId != clan.id) return tower;
  for (int seat = 0; seat < Clan::kSeats; ++seat)
    if (clan.seats[seat] != 0)
      users.Add(std::to_string(seat + 1), MemberAnswer(viewer.game->Players().at(clan.seats[seat])));
  const bool hasCollected = viewer.State<ClanLife>().hasCollected;
  tower.Add("users", users).Add("canRequest", MaySit(viewer, clan)).Add("received", HasHadTodays(viewer));
  // Shown when a yield is waiting, or as a forecast to a seated member who hasn't had today's;
  // "reward" tells the two apart. One who sits only to help sees no forecast.
  if (hasCollected || (IsSeated(viewer, clan) && !HasHadTodays(viewer))) {
    JSONObject reward(ToJson(YieldFor(viewer, clan)));
    tower.Add("rewardTower",
              reward.Add("reward", hasCollected).Add("onlyHelp", viewer.State<ClanLife>().hasOnlyHelped));
  }
  return tower;
}

// An out-of-range seat makes at() throw, and whoever held the seat is replaced, so the caller has
// to pick a free one.
void Seat(Game& game, Clan& clan, Id member, int seat) {
  clan.seats.at(seat) = member;
  if (std::ranges::count(clan.seats, 0) > 0) {
    clan.seatedAt = game.Time();
    return;
  }
  // Emptying the seats as soon as they are full is what lets TakeSeat count on finding a free one.
  for (Id id : std::exchange(clan.seats, {})) {
    ClanLife& life = game.PlayerById(id)->State<ClanLife>();
    life.hasCollected = true;
    // Stores today and compares the day that was there before. The first full citadel of a day
    // gives the yield; if the member sits through a second one that day, the old value is already
    // today and they have only helped.
    life.hasOnlyHelped = std::exchange(life.citadelDay, Today(game)) == Today(game);
  }
}

}  // namespace practice
