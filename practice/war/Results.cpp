// What a clan war brings: places, the treasuries' share, the signs of power and the players' prizes.

#include <algorithm>
#include <set>

#include "base/SafeMath.h"
#include "practice/clan/Clan.h"
#include "practice/company/Company.h"
#include "practice/shop/LatePrizes.h"
#include "practice/war/War.h"

namespace practice::war {
namespace {

// Turns the prestige of a war into places and prizes. PrestigeOf adds up a clan, StandingsOf ranks
// the clans, and Settle uses both at the end to fill the treasuries and put the players' prizes
// aside. Those wait in Veteran until TakePrize hands them over, or until PayWhoIsInNoClan pays
// them through the shop. ResultsFor shows the same numbers, as a forecast while the war still
// runs.
constexpr int kBestPlayers = 3;

Reward ForPrestige(const Reward& forTen, int prestige) {
  // Multiplied before it is divided: 5 gold for ten and a prestige of 37 make 185 / 10, so 18.
  // Negative prestige counts as 0.
  auto part = [&](int amount) { return SafeMul(amount, std::max(prestige, 0)) / 10; };
  return {.gold = part(forTen.gold), .silver = part(forTen.silver), .experience = part(forTen.experience)};
}

/// From 1; 0 for a clan that takes no part.
int PlaceIn(const std::vector<ClanStanding>& standings, Id clanId) {
  auto found = std::ranges::find(standings, clanId, &ClanStanding::clanId);
  return found == standings.end() ? 0 : static_cast<int>(found - standings.begin()) + 1;
}

/// All members with what they have done for this clan, the best first.
std::vector<Soldier> RollOf(const War& war, const Clan& clan) {
  // A member who wasn't in the war, or fought for another clan, gets a blank entry with no
  // prestige. Soldiers who have left the clan are missing, though their prestige still counts in
  // PrestigeOf.
  std::vector<Soldier> roll;
  for (Id id : clan.members) {
    auto soldier = war.soldiers.find(id);
    bool tookPart = soldier != war.soldiers.end() && soldier->second.clanId == clan.id;
    roll.push_back(tookPart ? soldier->second : Soldier{.id = id});
  }
  SortFalling(roll, &Soldier::prestige);
  return roll;
}

// The member must belong to the clan, since the search result is used unchecked.
Reward PrizeOf(Game& game, const War& war, const Clan& clan, Id member) {
  Rules rules = RulesOf(game);
  std::vector<Soldier> roll = RollOf(war, clan);
  auto own = std::ranges::find(roll, member, &Soldier::id);
  if (!war.paysPlayers || own->prestige <= 0) return {};
  Reward prize = ForPrestige(rules.forPrestige, own->prestige);
  // The first three of the roll, at distances 0 to 2. Those without prestige have been sent away
  // above.
  if (own - roll.begin() < kBestPlayers) prize.gold += rules.bestPlayersGold;
  // The winners' cards back goes only to players who don't have it yet.
  if (PlaceIn(StandingsOf(game, war), clan.id) == 1 &&
      !game.Players().at(member).cardsBacks.contains(rules.winnersCardsBack))
    prize.cardsBack = rules.winnersCardsBack;
  return prize;
}

/// One that hasn't been taken yet grows.
void PutAside(Player& player, const Reward& prize) {
  Veteran& veteran = player.State<Veteran>();
  // A prize that was taken stays here to be shown as such, so it must be wiped before a new one is
  // added.
  if (!veteran.prizeWaits) veteran.prize = {};
  veteran.prize.gold = SafeAdd(veteran.prize.gold, prize.gold);
  veteran.prize.silver = SafeAdd(veteran.prize.silver, prize.silver);
  veteran.prize.experience = SafeAdd(veteran.prize.experience, prize.experience);
  if (prize.cardsBack) veteran.prize.cardsBack = prize.cardsBack;
  // Silver decides whether there is something to take. A new prize without silver doesn't cancel
  // one that waits already.
  veteran.prizeWaits = veteran.prizeWaits || prize.silver > 0;
}

Reward ClanPrizeOf(Game& game, const War& war, Id clanId) {
  return war.paysClans ? ForPrestige(RulesOf(game).clanForPrestige, PrestigeOf(war, clanId)) : Reward();
}

/// "from" is a place, and belongs to its page.
JSONArray RatingPage(const Call& call, const std::vector<ClanStanding>& standings) {
  constexpr int kLongestPage = 100;
  std::int64_t from = std::max(1, call.question.Number("from"));
  int limit = std::clamp(call.question.Number("limit"), 0, kLongestPage);
  // Way 1 starts at the place, otherwise the page ends there: from 25 with a limit of 10 gives 16
  // to 25. Near the top it begins at 1 and keeps its length, so from 4 gives 1 to 10.
  std::int64_t first = call.question.Number("way") == 1 ? from : std::max<std::int64_t>(1, from - limit + 1);
  JSONArray page;
  for (std::int64_t place = first; place < first + limit && place <= std::ssize(standings); ++place) {
    const Clan& clan = call.game.All<Clan>().at(standings[place - 1].clanId);
    JSONObject row = JSONObject().Add("id", place).Add("clanId", clan.id).Add("name", clan.name);
    page.Add(row.Add("avatarId", clan.avatarId).Add("prestige", standings[place - 1].prestige));
  }
  return page;
}

JSONObject ResultsFor(Call& call) {
  Game& game = call.game;
  const Player& player = call.player;
  const War& war = ShownWar(game);
  const Veteran& veteran = player.State<Veteran>();
  const Clan* clan = ClanOf(player);
  // Compares addresses, not contents. ShownWar has made sure that there is a last war to look at.
  bool isOver = &war == &*WarsOf(game).last;
  std::vector<ClanStanding> standings = StandingsOf(game, war);

  JSONArray members;
  for (const Soldier& soldier : clan ? RollOf(war, *clan) : std::vector<Soldier>()) {
    JSONObject row = MemberAnswer(game.Players().at(soldier.id)).Add("prestige", soldier.prestige);
    members.Add(row.Add("slacker", soldier.fights == 0).Add("count", soldier.fights).Add("countWin", soldier.wins));
  }
  JSONObject told = JSONObject().Add("rating", RatingPage(call, standings)).Add("ratingUsers", members);
  // A clan that took no part has place 0 and gets no "clanReward".
  if (int place = clan ? PlaceIn(standings, clan->id) : 0) {
    JSONObject reward = PrizeAnswer(ClanPrizeOf(game, war, clan->id), false, isOver && !veteran.prizeWaits);
    told.Add("clanReward", reward.Add("place", place).Add("prestige", PrestigeOf(war, clan->id)));
  }
  // A finished war, a waiting prize or a player without a clan shows what is kept in Veteran;
  // otherwise the prize is worked out from the present standings. The clan is certain to exist
  // below.
  if (isOver || veteran.prizeWaits || !clan)
    return told.Add("finishReward",
                    PrizeAnswer(veteran.prize, veteran.prizeWaits, !veteran.prizeWaits && veteran.prize.silver > 0));
  return told.Add("finishReward", PrizeAnswer(PrizeOf(game, war, *clan, player.id), false, false));
}

void ShowResults(Call& call) { call.answer.Add("clanWar", ResultsFor(call)); }

void TakePrize(Call& call) {
  Veteran& veteran = call.player.State<Veteran>();
  // The mark is cleared before anything is paid, so asking a second time merely shows the results.
  if (!std::exchange(veteran.prizeWaits, false)) return ShowResults(call);
  while (ChooseGemAt(call.player, kMode, 1)) {}  // a choice that was left open falls to the first gem
  // The prize itself stays in Veteran, where ResultsFor finds it later as one already taken.
  JSONObject granted = Grant(call.player, veteran.prize), prize = PrizeAnswer(veteran.prize, false, true);
  if (granted.ContainsKey("cardsBack")) prize.Add("cardsBack", granted.GetObject("cardsBack"));
  call.answer.Add("reward", granted).Add("clanWar", ResultsFor(call).Add("finishReward", prize));
}

/// The shop tells of it.
void PayInShop(Player& player, const Reward& prize) {
  while (ChooseGemAt(player, kMode, 1)) {}  // a choice that was left open falls to the first gem
  JSONObject paid = Grant(player, prize);
  paid.Remove("userExp");  // the shop would show it twice
  ShowLater(player, kMode, paid);
}

/// Without a clan nobody gets to where their prize waits.
void PayWhoIsInNoClan(Player& player) {
  // Looks through a const reference first, and asks for the state to change it only when there is
  // something to pay.
  const Player& seen = player;
  if (!seen.State<Veteran>().prizeWaits || ClanOf(seen)) return;
  Veteran& veteran = player.State<Veteran>();
  veteran.prizeWaits = false;
  PayInShop(player, veteran.prize);
}

/// To a clan in the war that is shown; with "rewardUser" in the name of the one who asks.
void AddPrestige(Call& call) {
  constexpr int kMost = 1'000'000;
  Id clanId = call.question.Long("clanId");
  int prestige = call.question.Number("prestige", -kMost, kMost);
  if (!call.game.All<Clan>().contains(clanId)) return call.Refuse(Error::BadRequest);
  // ShownWar gives a const war, so its address tells which of the two kept ones may be changed.
  const War* shown = &ShownWar(call.game);
  Wars& wars = call.game.State<Wars>();
  War& war = shown == &*wars.last ? *wars.last : *wars.running;
  // Keeps the result from 0 to a million: 30 with -50 added gives 0.
  auto add = [&](int& to) { to = std::clamp(to + prestige, 0, kMost); };
  if (!call.question.Flag("rewardUser")) return add(war.extraPrestige[clanId]);
  if (call.player.State<Membership>().clanId != clanId) return call.Refuse(Error::BadRequest);
  // An existing entry is kept and only its prestige changes; a new one is made for a player who
  // never signed up.
  add(war.soldiers.try_emplace(call.player.id, Soldier{.id = call.player.id, .clanId = clanId}).first->second.prestige);
}

const Area results{{{"/api/clanWar/rating", ShowResults},
                    {"/api/clanWar/reward", TakePrize},
                    {"/api/moder/addPrestige", AddPrestige, Who::Moderator, Right::GiveResources}},
                   {.asTimePassesFor = PayWhoIsInNoClan}};

}  // namespace

// Soldiers count for the clan they are entered under, not the one they are in now. The extra part
// holds what leavers have left behind and what moderators have added.
int PrestigeOf(const War& war, Id clanId) {
  int prestige = war.extraPrestige.contains(clanId) ? war.extraPrestige.at(clanId) : 0;
  for (const auto& [id, soldier] : war.soldiers)
    if (soldier.clanId == clanId) prestige += soldier.prestige;
  return prestige;
}

std::vector<ClanStanding> StandingsOf(Game& game, const War& war) {
  // A set, since a clan can have soldiers and extra prestige at once but must be ranked once.
  // Clans that no longer exist are dropped below, which lets RatingPage look them up unchecked.
  std::set<Id> clans;
  for (const auto& [id, soldier] : war.soldiers) clans.insert(soldier.clanId);
  for (const auto& [clanId, prestige] : war.extraPrestige) clans.insert(clanId);
  std::vector<ClanStanding> standings;
  for (Id clanId : clans)
    if (game.All<Clan>().contains(clanId)) standings.push_back({clanId, PrestigeOf(war, clanId)});
  SortFalling(standings, &ClanStanding::prestige);
  return standings;
}

const War& ShownWar(Game& game) {
  InventLastWar(game);
  const Wars& wars = WarsOf(game);
  // A war is shown from its first round on; during the sign-up and the first preparation it is
  // still the last one.
  return wars.running && !wars.running->starts.empty() ? *wars.running : *wars.last;
}

void Settle(Game& game, const War& war) {
  const Rules rules = RulesOf(game);
  const std::vector<ClanStanding> standings = StandingsOf(game, war);
  // Whoever has changed clans is in no roll under which this prestige counts, so they are paid
  // here, apart from the loop over the clans.
  for (const auto& [id, soldier] : war.soldiers)
    if (game.Players().at(id).State<Membership>().clanId != soldier.clanId) PayLeaver(game, war, soldier);
  for (const auto& [clanId, unchanged] : game.All<Clan>()) {
    Clan& clan = *game.Find<Clan>(clanId);
    int place = PlaceIn(standings, clanId);
    for (const Soldier& soldier : RollOf(war, clan)) {
      Player& member = *game.PlayerById(soldier.id);
      // Members are blamed only if their clan took part, and a war that doesn't pay clans leaves
      // the marks as they were.
      if (war.paysClans) member.State<Membership>().isSlacker = place != 0 && soldier.fights == 0;
      if (!IsInCompany(member)) PutAside(member, PrizeOf(game, war, clan, member.id));
    }
    if (!war.paysClans) continue;
    Reward share = ClanPrizeOf(game, war, clanId);
    clan.gold = SafeAdd(clan.gold, share.gold);
    clan.silver += share.silver;
    // The old sign goes even if the clan wins no new one. Place 3 takes the entry at index 2, and
    // places beyond the list get none.
    clan.sign = {};
    if (place >= 1 && place <= std::ssize(rules.places))
      clan.sign = {place, rules.places[place - 1].buildLevel, rules.places[place - 1].resource};
  }
}

// Pays for prestige alone, without the gold for the best players or the winners' cards back.
// SignUp and Settle call it for those who fought under another clan.
void PayLeaver(Game& game, const War& war, const Soldier& soldier) {
  if (soldier.isComputer || soldier.prestige <= 0 || !war.paysPlayers) return;
  PayInShop(*game.PlayerById(soldier.id), ForPrestige(RulesOf(game).forPrestige, soldier.prestige));
}

JSONObject PrizeAnswer(const Reward& prize, bool waits, bool isTaken) {
  JSONObject told = JSONObject().Add("gold", prize.gold).Add("silver", prize.silver).Add("userExp", prize.experience);
  return told.Add("reward", waits).Add("rewarded", isTaken);
}

}  // namespace practice::war
