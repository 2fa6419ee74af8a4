// What a clan is: who is in it, and how it is told.

#include "practice/clan/Clan.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "practice/Calendar.h"
#include "practice/arena/Arena.h"
#include "practice/company/Company.h"

namespace practice {
namespace {

// Ties players to clans and turns both into answers for the client. The bond is held twice, in the
// clan's `members` and in the player's `Membership`, so joining goes through Admit and parting
// through Dismiss, which change both sides together. A won fight runs from EarnExperience into the
// member's weekly share and the clan's experience, while WithClanBonus gives other areas what
// buildings and war sign add. Handlers get their clan from OwnClan, which has already refused the
// call when it returns null.
constexpr std::int64_t kSecondsADay = 24 * 3600;
constexpr int kOnlineFor = 180;  // seconds after a request

int NextExp(Game& game, const Clan& clan) { return ClanRule(game, "expPerLevel") * clan.level; }

/// Of the computer's players a third is playing. The others were here just now: they fight in every event.
std::int64_t SeenAt(const Player& player) {
  if (!IsInCompany(player)) return player.State<ClanLife>().seenAt;
  // The others lie 4 to 28 minutes back, beyond the 180 seconds of kOnlineFor, so they show as
  // offline: id 7 was seen 60 * (4 + 7) = 660 seconds ago.
  return player.game->Time() - (player.id % 3 == 0 ? 0 : 60 * (4 + player.id % 25));
}

JSONObject Badge(Game& game, const Clan& clan, JSONObject user) {
  user.Add("id", clan.id).Add("clanId", clan.id).Add("clanName", clan.name).Add("avatarId", clan.avatarId);
  return user.Add("clanExp", clan.exp).Add("clanLevel", clan.level).Add("clanBuilds", BuildingsAnswer(game, clan));
}

// Counts the clans strictly ahead by level, then by experience, so equals share a place: two clans
// tied behind one leader are both second, and the next is fourth.
int PlaceOf(Game& game, const Clan& clan) {
  return 1 + static_cast<int>(std::ranges::count_if(game.All<Clan>(), [&](const auto& other) {
           return std::pair(other.second.level, other.second.exp) > std::pair(clan.level, clan.exp);
         }));
}

// True at most once a day, because saying yes sets askedDay. The treasury must be poor, and the
// member must have given nothing today and have joined at least a day ago.
bool AsksForGold(Call& call, const Clan& clan) {
  const ClanLife& life = std::as_const(call.player).State<ClanLife>();
  std::int64_t today = Today(call.game);
  if (clan.gold >= ClanRule(call.game, "poorBelow") || life.askedDay == today || life.depositDay == today ||
      call.game.Time() - call.player.State<Membership>().joinedAt < kSecondsADay)
    return false;
  call.player.State<ClanLife>().askedDay = today;
  return true;
}

void Show(Call& call) {
  const Membership& own = std::as_const(call.player).State<Membership>();
  Id id = call.question.Long("clanId");
  if (id == 0) id = own.clanId;
  if (const Clan* clan = call.game.Find<Clan>(id)) {
    TellClan(call, *clan);
    if (id == own.clanId) call.answer.Add("helpToClan", AsksForGold(call, *clan));
    return;
  }
  call.answer.Add("clanPrice", ClanRule(call.game, "price"));
  call.answer.Add("inClanSearch", std::as_const(call.player).State<ClanLife>().seeksSince != 0);
}

void TellClanInfo(Player& player, JSONObject& user) {
  Game& game = *player.game;
  const ClanLife& life = std::as_const(player).State<ClanLife>();
  // Comes before the return below, since an invited player usually has no clan and must still hear
  // of the invitation.
  if (auto inviting = game.All<Clan>().find(life.invitedBy); inviting != game.All<Clan>().end())
    user.Add("inviteClanInfo", Badge(game, inviting->second, {}));
  JSONObject info = ClanInfoOf(player);
  if (!info) return;
  if (!std::as_const(player).State<Membership>().notice.empty()) {
    Membership& own = player.State<Membership>();
    // The exchange empties the notice while telling it, so it is shown once.
    info.Add("notify", JSONObject().Add("name", own.noticeFrom).Add("text", std::exchange(own.notice, "")));
  }
  user.Add("clanInfo", info);
}

void NoteVisit(Player& player) {
  // Writes only when the stored time is 60 seconds old or more. That lag is well within the 180
  // seconds for which a player counts as online.
  if (player.game->Time() - std::as_const(player).State<ClanLife>().seenAt >= kOnlineFor / 3)
    player.State<ClanLife>().seenAt = player.game->Time();
}

void EarnExperience(Player& player, const Deed& deed) {
  // The clan is tested here because ClanOf is dereferenced below.
  if ((deed.kind != Deed::WonFight && deed.kind != Deed::BeatBoss) || !ClanOf(std::as_const(player))) return;
  int exp = ClanRule(*player.game, "expForWin");
  if (deed.kind == Deed::BeatBoss) exp = WithClanBonus(player, Building::Unity, exp);
  ShareOf(player).exp += exp;
  AddExperience(*player.game, *ClanOf(player), exp);
}

const Area clans{{{"/api/clan", Show}},
                 {.asTimePassesFor = NoteVisit, .onDeed = EarnExperience, .toPlayerBlock = TellClanInfo}};

}  // namespace

// The client's numbers don't rise with power (Leader is 1, Marshal 5), so ranks are compared by
// their index here: Marshal gives 3, General 2.
int SeniorityOf(ClanRank rank) {
  using enum ClanRank;
  constexpr std::array kRising{Recruit, Veteran, General, Marshal, Leader};
  return static_cast<int>(std::ranges::find(kRising, rank) - kRising.begin());
}

int ClanRule(Game& game, const char* name) { return game.Data("clans").GetInt(name); }
// Day 0 of Unix time was a Thursday, so adding 3 moves the step to Monday: Sunday, day 3, gives 6
// / 7 = 0 and Monday, day 4, gives 7 / 7 = 1.
std::int64_t WeekOf(std::int64_t moment) { return (moment / kSecondsADay + 3) / 7; }

Clan* ClanOf(Player& player) { return player.game->Find<Clan>(std::as_const(player).State<Membership>().clanId); }

const Clan* ClanOf(const Player& player) {
  const auto& all = player.game->All<Clan>();
  auto found = all.find(player.State<Membership>().clanId);
  return found == all.end() ? nullptr : &found->second;
}

Clan::Sign SignFor(const Player& member, const Clan& clan) {
  return member.State<Membership>().isSlacker ? Clan::Sign() : clan.sign;
}

// Only recruits are on probation, so a promotion ends it at once, whatever time is left.
bool IsOnProbation(const Player& player) {
  const Membership& own = player.State<Membership>();
  return own.clanId != 0 && own.rank == ClanRank::Recruit &&
         player.game->Time() < own.joinedAt + 60 * ClanRule(*player.game, "probationMinutes");
}

// Needs no test for a clan: Dismiss resets the membership, and its default rank is Recruit.
bool IsOfficer(const Player& player) {
  return SeniorityOf(player.State<Membership>().rank) >= SeniorityOf(ClanRank::General);
}

Clan* OwnClan(Call& call, ClanRank least) {
  Clan* clan = ClanOf(call.player);
  if (clan && SeniorityOf(call.player.State<Membership>().rank) >= SeniorityOf(least)) return clan;
  // A member whose rank is too low is still told the clan's present state along with the refusal.
  if (clan) TellClan(call, *clan);
  call.Refuse(Error::ClanRankTooLow);
  return nullptr;
}

Clan* OwnClanAfterProbation(Call& call) {
  // Someone on probation is a recruit, so asking for Veteran is certain to refuse them.
  return OwnClan(call, IsOnProbation(call.player) ? ClanRank::Veteran : ClanRank::Recruit);
}

Clan& Found(Player& founder, Clan plan) {
  Game& game = *founder.game;
  // The clan goes into the game first, because Admit copies its id into the founder's membership.
  Clan& clan = game.Add(std::move(plan));
  clan.createdAt = clan.appliedAt = game.Time();
  RenewTasks(game, clan);
  Admit(clan, founder, ClanRank::Leader);
  Record(clan, ClanEvent::Founded, founder);
  return clan;
}

// Doesn't ask whether the clan is full or the player free; callers must. A player still in another
// clan would stay in that clan's `members`, as the membership is simply overwritten.
void Admit(Clan& clan, Player& player, ClanRank rank) {
  // The application may be with a different clan, whose list of applicants must lose the player
  // too.
  Withdraw(player);
  ClanLife& life = player.State<ClanLife>();
  life.invitedBy = life.seeksSince = 0;
  // Replaces the whole membership, so shares and chests of an earlier clan are gone. If the clan
  // holds a sign from its last war, the newcomer counts as a slacker and gets nothing from it.
  player.State<Membership>() = {
      .clanId = clan.id, .rank = rank, .joinedAt = player.game->Time(), .isSlacker = clan.sign.place > 0};
  clan.members.push_back(player.id);
}

// The player must be in a clan, as ClanOf is dereferenced unchecked. Afterwards the clan may no
// longer exist, so callers record their event beforehand.
void Dismiss(Player& player) {
  Game& game = *player.game;
  Clan& clan = *ClanOf(player);
  // Has to come before the membership is reset in the next step, while the player still belongs to
  // the clan.
  PayOff(clan, player);
  bool wasLeader = std::exchange(player.State<Membership>(), {}).rank == ClanRank::Leader;
  std::erase(clan.members, player.id);
  std::ranges::replace(clan.seats, player.id, Id{0});
  for (ClanTask& task : clan.tasks) Release(task, player.id);

  if (clan.members.empty()) {
    // Loops over a copy, since Withdraw erases from the clan's own list. Without this step
    // applicants would keep an appliedTo that names no clan.
    for (Id applicant : std::vector(clan.applicants)) Withdraw(*game.PlayerById(applicant));
    game.Remove<Clan>(clan.id);
  } else if (wasLeader) {
    NameHeir(clan, player);
  }
}

void NameHeir(const Clan& clan, const Player& leader) {
  Game& game = *leader.game;
  // The leader counts as -1 and so loses to anyone else, whether still listed (StepDown) or
  // already erased (Dismiss). Among equals the first in `members`, who joined earliest, wins. The
  // list must hold somebody else.
  Id heir = *std::ranges::max_element(clan.members, {}, [&](Id id) {
    return id == leader.id ? -1 : SeniorityOf(game.Players().at(id).State<Membership>().rank);
  });
  game.PlayerById(heir)->State<Membership>().rank = ClanRank::Leader;
  Record(clan, ClanEvent::Promoted, leader, game.PlayerById(heir), "1");
}

void Withdraw(Player& player) {
  // Clears the player's side in any case; the clan's list is touched only if that clan is found.
  if (Clan* clan = player.game->Find<Clan>(std::exchange(player.State<ClanLife>().appliedTo, 0)))
    std::erase(clan->applicants, player.id);
}

// Copies both names into the event, so the history still reads as it did after a player has left.
void Record(const Clan& clan, ClanEvent::Code code, const Player& actor, const Player* other, std::string data) {
  actor.game->Add(ClanEvent{.clanId = clan.id,
                            .code = code,
                            .createdAt = actor.game->Time(),
                            .actorId = actor.id,
                            .userId = other ? other->id : 0,
                            .actorName = actor.name,
                            .userName = other ? other->name : "",
                            .data = std::move(data)});
}

// The first use in a new week creates an empty share.
Share& ShareOf(Player& member) { return member.State<Membership>().shares[WeekOf(member.game->Time())]; }

void AddExperience(Game& game, Clan& clan, int exp) {
  // Summed in 64 bits against overflow; a loss stops at 0 and never lowers the level.
  std::int64_t sum = std::max<std::int64_t>(0, std::int64_t{clan.exp} + exp);
  // The level rises after the subtraction, so each step costs the price of the level being left.
  // With 100 per level, level 1 with 90 gaining 250 has 340: minus 100, minus 200, leaves level 3
  // with 40.
  for (; sum >= NextExp(game, clan) && clan.level < ClanRule(game, "topLevel"); ++clan.level)
    sum -= NextExp(game, clan);
  // Matters at the top level, where experience piles up no further than one full step.
  clan.exp = static_cast<int>(std::min<std::int64_t>(sum, NextExp(game, clan)));
}

int WithClanBonus(const Player& player, Building building, int amount) {
  const Clan* clan = ClanOf(player);
  if (!clan) return amount;
  // The sign's levels count on top of the building's own, even where that is 0. At 12 per cent an
  // amount of 30 becomes 33.6, rounded to 34.
  double perCent = BonusOf(*player.game, building, clan->LevelOf(building) + SignFor(player, *clan).buildLevel);
  return static_cast<int>(std::lround(amount * (1 + perCent / 100)));
}

bool GiveClanGold(Player& player, int gold) {
  Clan* clan = ClanOf(player);
  if (!clan) return false;
  // Adds no more than fits below the int limit, so the treasury can't overflow.
  clan->gold += std::min(gold, std::numeric_limits<int>::max() - clan->gold);
  ShareOf(player).gold += gold;
  return true;
}

std::vector<Id> ClanmatesOf(const Player& player) {
  std::vector<Id> mates = ClanOf(player) ? ClanOf(player)->members : std::vector<Id>();
  std::erase(mates, player.id);
  return mates;
}

JSONObject MemberAnswer(const Player& player) {
  std::int64_t now = player.game->Time(), exp = 0;
  JSONObject member;
  member.Add("userId", player.id).Add("name", player.name).Add("level", player.level).Add("avatarId", player.avatarId);
  member.Add("premiumId", player.premiumId).Add("league", player.State<Standing>().league);
  member.Add("lastGet", SeenAt(player)).Add("isOnline", now - SeenAt(player) < kOnlineFor);
  const Clan* clan = ClanOf(player);
  // Players without a clan get the short row, which the list of free players uses.
  if (!clan) return member;
  const Membership& own = player.State<Membership>();
  // Sums the weeks since joining, because shares begin anew with each clan.
  for (const auto& [week, share] : own.shares) exp += share.exp;
  std::int64_t days = (now - own.joinedAt) / kSecondsADay;
  member.Add("exp", exp)
      .Add("clanId", clan->id)
      .Add("clanName", clan->name)
      .Add("clanRank", static_cast<int>(own.rank));
  return member.Add("daysInClan", days)
      .Add("constancy", std::min<std::int64_t>(days, 100))
      .Add("probation", IsOnProbation(player));
}

JSONObject ClanInfoOf(const Player& player) {
  const Clan* clan = ClanOf(player);
  return clan ? Badge(*player.game, *clan, MemberAnswer(player)) : JSONObject::None();
}

void TellClan(Call& call, const Clan& clan) {
  Game& game = call.game;
  const Player& viewer = call.player;
  JSONObject told;
  told.Add("id", clan.id).Add("name", clan.name).Add("about", clan.about).Add("avatarId", clan.avatarId);
  told.Add("level", clan.level).Add("exp", clan.exp).Add("nextExp", NextExp(game, clan));
  told.Add("count", std::ssize(clan.members)).Add("entryType", clan.isOpen ? 1 : 2).Add("createdAt", clan.createdAt);
  told.Add("language", clan.language).Add("sendInReq", viewer.State<ClanLife>().appliedTo == clan.id);
  told.Add("clanRatingLocale", call.Data("clans").GetString("placeInRating") + std::to_string(PlaceOf(game, clan)));
  told.Add("clanBuilds", BuildingsAnswer(game, clan));
  told.Add("countInTower", Clan::kSeats - std::ranges::count(clan.seats, 0)).Add("tower", CitadelAnswer(viewer, clan));
  if (clan.sign.place > 0)
    told.Add("clanWarReward",
             JSONObject(ToJson(clan.sign))
                 .Add("slacker", viewer.State<Membership>().clanId == clan.id && viewer.State<Membership>().isSlacker));
  // Only members learn what is in the treasury.
  if (viewer.State<Membership>().clanId == clan.id) told.Add("gold", clan.gold).Add("silver", clan.silver);
  AddTasksAndChest(call, clan, told);
  // Done last, once the answer is built: the member has now been told of the clan, so these prices
  // stop being news.
  if (viewer.State<Membership>().clanId == clan.id && !viewer.State<Membership>().unseenPrices.empty())
    call.player.State<Membership>().unseenPrices.clear();
  call.answer.Add("clan", told);
}

}  // namespace practice
