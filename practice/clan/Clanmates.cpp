// The computer's players in clans: they have some of their own, take players in, apply, sit down in the citadel and
// help with tasks. They act only where a real player would notice.

#include <algorithm>

#include "practice/clan/Clan.h"
#include "practice/company/Company.h"

namespace practice {
namespace {

// Seconds that they take for it.
constexpr int kToTakeIn = 15, kToApply = 60, kToSit = 10, kToJoinTask = 30, kToWork = 120;
// Counts everyone who waits, real players included, so computer applicants stop coming while three
// are undecided.
constexpr int kMostApplicants = 3;
constexpr int kLeftFree = 40;  // the weakest are in no clan

/// The first of the clan's computer players for whom that holds.
Player* Mate(Game& game, const Clan& clan, auto suits) {
  for (Id id : clan.members)
    if (const Player& member = game.Players().at(id); IsInCompany(member) && suits(member)) return game.PlayerById(id);
  return nullptr;
}

/// The weakest who could join and has no plans.
Player* Stranger(Game& game) {
  // Searches the company from its end. A set appliedAt rules a player out for good, as Withdraw
  // leaves it standing: whoever was turned down isn't sent again.
  for (auto id = CompanyOf(game).rbegin(); id != CompanyOf(game).rend(); ++id) {
    const Player& player = game.Players().at(*id);
    const ClanLife& life = player.State<ClanLife>();
    if (!ClanOf(player) && player.level >= ClanRule(game, "fromLevel") && life.appliedAt == 0 && life.seeksSince == 0)
      return game.PlayerById(*id);
  }
  return nullptr;
}

void Apply(Game& game, Clan& clan) {
  // Noted even if nobody is found, so the next search also waits kToApply seconds.
  clan.appliedAt = game.Time();
  Player* stranger = Stranger(game);
  if (!stranger) return;
  stranger->State<ClanLife>() = {.appliedTo = clan.id, .appliedAt = game.Time()};
  clan.applicants.push_back(stranger->id);
}

bool TakeInByMate(Game& game, Clan& clan, Player& player) {
  // Mate looks only among the computer's players, so a clan led by a real player takes nobody in
  // this way; the decision stays with its leader.
  Player* officer =
      Mate(game, clan, [](const Player& mate) { return mate.State<Membership>().rank == ClanRank::Leader; });
  if (!officer || clan.IsFull()) return false;
  Admit(clan, player);
  Record(clan, ClanEvent::TookIn, *officer, &player);
  return true;
}

void FindClanFor(Player& player) {
  Game& game = *player.game;
  // A copy, because Admit changes the player's state.
  const ClanLife life = std::as_const(player).State<ClanLife>();
  // The clan can be dereferenced because Dismiss withdraws all applicants of a clan that ends.
  if (life.appliedTo != 0 && game.Time() >= life.appliedAt + kToTakeIn &&
      TakeInByMate(game, *game.Find<Clan>(life.appliedTo), player))
    return;
  if (life.seeksSince == 0 || game.Time() < life.seeksSince + kToTakeIn) return;
  for (const auto& [id, clan] : game.All<Clan>())
    if (TakeInByMate(game, *game.Find<Clan>(id), player)) return;
  // No clan would have the player, so the search ends instead of being repeated at each call.
  player.State<ClanLife>().seeksSince = 0;
}

void AcceptInvitations(Game& game, Clan& clan) {
  for (const auto& [id, life] : game.All<ClanLife>()) {
    // Fullness is asked anew for each guest, since every admission takes a place. An invitation
    // passed over stays and can be accepted later.
    if (life.invitedBy != clan.id || clan.IsFull() || !IsInCompany(game.Players().at(id))) continue;
    Admit(clan, *game.PlayerById(id));
    Record(clan, ClanEvent::AcceptedInvitation, game.Players().at(id));
  }
}

void FillSeats(Game& game, Clan& clan, const Player& player) {
  // One mate for every 10 seconds since the last sat down: after 25 seconds, two.
  std::int64_t due = (game.Time() - clan.seatedAt) / kToSit;
  // The player's own seat is looked for again each time round, as Seat may have completed the
  // ring.
  for (; due > 0 && std::ranges::count(clan.seats, player.id) > 0; --due) {
    Player* mate = Mate(game, clan, [&](const Player& any) { return std::ranges::count(clan.seats, any.id) == 0; });
    if (!mate) return;
    Seat(game, clan, mate->id, static_cast<int>(std::ranges::find(clan.seats, 0) - clan.seats.begin()));
  }
}

/// They do half of a task at most, a tenth at a time.
void HelpWith(Game& game, Clan& clan, ClanTask& task) {
  if (task.isDone || task.user.player == 0) return;
  // Only a real player's task gets a helper here, and only a mate with no part in any of the
  // clan's tasks.
  if (task.helper.player == 0 && !IsInCompany(game.Players().at(task.user.player))) {
    if (game.Time() < task.workedAt + kToJoinTask) return;
    Player* mate = Mate(game, clan, [&](const Player& any) {
      return std::ranges::none_of(clan.tasks, [&](const ClanTask& other) {
        return other.user.player == any.id || other.helper.player == any.id;
      });
    });
    if (mate) task.helper = {.player = mate->id};
  }
  // One turn per 120 seconds, ten at most: 500 seconds give 4. The limit is applied in 64 bits,
  // before the cast, as a workedAt of 0 gives a huge difference.
  int goal = GoalOf(game, task),
      turns = static_cast<int>(std::min<std::int64_t>((game.Time() - task.workedAt) / kToWork, 10));
  // Leaves workedAt alone, so waiting time adds up until a whole turn is reached. It also keeps
  // the upper bound of the clamp below positive.
  if (turns <= 0) return;
  task.workedAt = game.Time();
  // With a goal of 50, a hand at 20 and 4 turns, the tenths allow 20 but only 5 are missing to
  // half, so 5 are done. The first hand may finish the task, hence the test of isDone for the
  // second.
  for (ClanTask::Hand* hand : {&task.user, &task.helper})
    if (hand->player != 0 && !task.isDone && IsInCompany(game.Players().at(hand->player)))
      Work(game, clan, task, *hand, std::clamp(goal / 2 - hand->count, 0, turns * std::max(goal / 10, 1)));
}

void ActAround(Player& player) {
  if (!ClanOf(std::as_const(player))) return FindClanFor(player);
  Game& game = *player.game;
  Clan& clan = *ClanOf(player);
  FillSeats(game, clan, player);
  for (ClanTask& task : clan.tasks) HelpWith(game, clan, task);
  // The rest concerns invitations and applicants, which are an officer's business.
  if (!IsOfficer(player)) return;
  AcceptInvitations(game, clan);
  if (game.Time() >= clan.appliedAt + kToApply && std::ssize(clan.applicants) < kMostApplicants) Apply(game, clan);
}

// A new world.

void FoundOwnClan(Game& game, const JSONObject& plan, std::vector<Id>& free) {
  using enum ClanRank;
  // Takes players off the end of `free`, which must hold enough for all the planned clans.
  auto next = [&]() -> Player& {
    Player& player = *game.PlayerById(free.back());
    free.pop_back();
    return player;
  };
  Player& leader = next();
  Clan& clan = Found(leader, Read<Clan>(plan));
  clan.diamonds = plan.GetInt("diamonds");
  constexpr ClanRank kOfficers[] = {Marshal, General, Veteran, Veteran};
  // The size includes the leader, so a size of 10 takes nine more: four with the ranks above, five
  // recruits.
  for (int i = 0; i + 1 < plan.GetInt("size"); ++i) {
    Player& member = next();
    Admit(clan, member, i < std::ssize(kOfficers) ? kOfficers[i] : Recruit);
    Record(clan, ClanEvent::TookIn, leader, &member);
  }
  clan.createdAt -= 30 * 24 * 3600;
  // 112,620 seconds. The 30 days hold 23 such steps, so up to 24 members have joined in the past.
  constexpr int kBetweenNewcomers = 31 * 3600 + 17 * 60;
  for (int earlier = 0; const auto& [id, event] : game.All<ClanEvent>())
    if (event.clanId == clan.id) game.Find<ClanEvent>(id)->createdAt = clan.createdAt + kBetweenNewcomers * earlier++;
  // Members stand in the order in which their events were recorded, so the same steps give
  // matching times: the fourth joined 3 * 112,620 seconds after the founding.
  for (int earlier = 0; Id id : clan.members) {
    Membership& own = game.PlayerById(id)->State<Membership>();
    own.joinedAt = clan.createdAt + kBetweenNewcomers * earlier++;
    // Admit marks members as slackers if the plan gives the clan a sign.
    own.isSlacker = false;
    // From 1 to 11 by id: for id 5, 35 % 11 = 2 gives 3. That makes 60 gold but 31,500 silver a
    // week, so those who give more gold give less silver.
    std::int64_t zeal = 1 + id * 7 % 11;
    for (int back = 0; back < 3 && WeekOf(game.Time()) - back >= WeekOf(own.joinedAt); ++back)
      own.shares[WeekOf(game.Time()) - back] = {20 * zeal, 3500 * (12 - zeal), 40 * zeal + 10 * back, 9 * zeal,
                                                zeal / 3};
  }
  // Reads the members at 1 to 3, so a planned clan needs at least four.
  clan.seats[0] = clan.members[1];
  clan.seats[1] = clan.members[2];
  Assign(game, clan.tasks.back(), clan.members[3]);
  Work(game, clan, clan.tasks.back(), clan.tasks.back().user, GoalOf(game, clan.tasks.back()) / 3);
}

/// "clans": {"hero": {"of": 1, "rank": 1, "days": 30, "chestLevel": 4}}, or {"hero": {"invitedBy": 1}}.
void Place(Player& player, const JSONObject& keys) {
  Game& game = *player.game;
  player.State<ClanLife>().invitedBy = keys.GetInt("invitedBy");
  Clan* clan = game.Find<Clan>(keys.GetInt("of"));
  if (!clan) return;
  auto rank = static_cast<ClanRank>(keys.GetInt("rank"));
  // Leader and Marshal are held by one member each, so a computer's player in that place first
  // becomes a General.
  if (rank == ClanRank::Leader || rank == ClanRank::Marshal)
    if (Player* holder = Mate(game, *clan, [&](const Player& mate) { return mate.State<Membership>().rank == rank; }))
      holder->State<Membership>().rank = ClanRank::General;
  Admit(*clan, player, rank);
  Record(*clan, ClanEvent::AcceptedInvitation, player);
  player.State<Membership>().joinedAt -= std::int64_t{keys.GetInt("days")} * 24 * 3600;
  // Undoes the mark that Admit sets when the clan has a sign.
  player.State<Membership>().isSlacker = false;
  if (keys.GetInt("days") >= 7)  // they did their part last week
    player.State<Membership>().shares[WeekOf(game.Time()) - 1] = {.gold = 150, .silver = 20'000, .exp = 960};
  player.State<Membership>().chestLevel = keys.GetInt("chestLevel");
  for (int i = 0; i < keys.GetInt("applicants"); ++i) Apply(game, *clan);
}

void SetUpClans(Game& game, const JSONObject& world) {
  std::vector<Id> free(CompanyOf(game).rbegin() + kLeftFree, CompanyOf(game).rend());
  // Ids 1 to 10 come out as 5, 10, 1, 6, 2, 7, 3, 8, 4, 9, and clans are filled from the back.
  std::ranges::sort(free, {}, [](Id id) { return std::pair(id % 5, id); });  // strong and weak together
  for (const JSONValue& plan : game.Data("clans").GetArray("clans")) FoundOwnClan(game, JSONObject(plan), free);
  // Comes after the founding, so that no member is picked. Each one found starts to seek, which
  // makes Stranger pass over them next time.
  for (int i = 0; i < ClanRule(game, "seekers"); ++i) Stranger(game)->State<ClanLife>().seeksSince = game.Time();
  for (const JSONMember& role : world.GetObject("clans")) Place(game.Named(role.key), JSONObject(role.value));
}

const Area clanmates{{}, {.setUpWorld = SetUpClans, .asTimePassesFor = ActAround}};

}  // namespace
}  // namespace practice
