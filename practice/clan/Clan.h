#pragma once

#include <array>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "practice/Area.h"
#include "practice/clan/Benefits.h"

namespace practice {

/// As the client counts them; `SeniorityOf` puts them in order.
enum class ClanRank { Leader = 1, General, Veteran, Recruit, Marshal };
/// 0 for a recruit, 4 for the leader.
int SeniorityOf(ClanRank rank);

struct ClanTask {
  /// The one who took it, or the helper.
  struct Hand {
    Id player = 0;
    int count = 0;
    bool isPaid = false;
    KEPT(player, count, isPaid)
  };

  int taskId = 0;
  Hand user, helper;
  std::int64_t startsAt = 0;  // until then it rests
  std::int64_t endsAt = 0;    // once it is taken
  std::int64_t workedAt = 0;  // by the computer's players
  bool isDone = false, paysDouble = false;
  KEPT(taskId, user, helper, startsAt, endsAt, workedAt, isDone, paysDouble)
};

struct Clan {
  static constexpr int kSeats = 5;

  Id id = 0;
  std::string name, about, language = "EN";
  int avatarId = 0;
  bool isOpen = true;
  int level = 1, exp = 0;
  int gold = 0;
  std::int64_t silver = 0;
  std::int64_t createdAt = 0;
  std::vector<Id> members, applicants;
  std::map<Building, int> buildings;  // their levels
  std::array<Id, kSeats> seats{};     // of the citadel; 0 is free
  std::int64_t seatedAt = 0;          // the last one sat down
  std::int64_t appliedAt = 0;         // the last of the computer's players applied
  std::vector<ClanTask> tasks;
  std::int64_t season = 0;
  int diamonds = 0;
  /// What the last clan war brought.
  struct Sign {
    int place = 0, buildLevel = 0, resource = 0;
    KEPT(place, buildLevel, resource)
  } sign;
  KEPT(id, name, about, language, avatarId, isOpen, level, exp, gold, silver, createdAt, members, applicants, buildings,
       seats, seatedAt, appliedAt, tasks, season, diamonds, sign)

  int LevelOf(Building building) const { return buildings.contains(building) ? buildings.at(building) : 0; }
  bool IsFull() const { return std::ssize(members) >= level + 10; }
};

/// What a member has brought the clan.
struct Share {
  std::int64_t gold = 0, silver = 0, exp = 0, diamond = 0, clanTasks = 0;
  KEPT(gold, silver, exp, diamond, clanTasks)
};

/// A player's place in a clan; it begins anew with each clan.
struct Membership {
  Id clanId = 0;
  ClanRank rank = ClanRank::Recruit;
  std::int64_t joinedAt = 0;
  std::map<std::int64_t, Share> shares;  // by `WeekOf`
  int chestLevel = 0;                    // of the chest that waits to be opened
  std::vector<int> laterChests;          // the same of later seasons, in their order
  std::string notice, noticeFrom;        // not yet seen
  bool isSlacker = false;                // sat out the clan's last war
  std::set<Building> unseenPrices;       // of buildings that others have raised since the member was told of the clan
  KEPT(clanId, rank, joinedAt, shares, chestLevel, laterChests, notice, noticeFrom, isSlacker, unseenPrices)
};

/// What counts for a player in any clan and in none.
struct ClanLife {
  Id appliedTo = 0, invitedBy = 0;
  std::int64_t appliedAt = 0, seeksSince = 0, seenAt = 0;
  std::int64_t depositDay = 0, askedDay = 0, citadelDay = 0;
  int goldDeposited = 0;       // on that day
  int openedChest = 0;         // the level of the last one
  bool hasCollected = false;   // the citadel's ring was full, and the reward waits
  bool hasOnlyHelped = false;  // it has paid already on the day on which it was full
  KEPT(appliedTo, invitedBy, appliedAt, seeksSince, seenAt, depositDay, askedDay, citadelDay, goldDeposited,
       openedChest, hasCollected, hasOnlyHelped)
};

/// A line of a clan's history.
struct ClanEvent {
  enum Code { Founded = 1, AcceptedInvitation, TookIn, Joined, Left, Kicked, Promoted, Demoted, Renamed, Described };

  Id id = 0, clanId = 0;
  int code = 0;
  std::int64_t createdAt = 0;
  Id actorId = 0, userId = 0;
  std::string actorName, userName, data;
  KEPT(id, clanId, code, createdAt, actorId, userId, actorName, userName, data)
};

/// A number of data/clans.json.
int ClanRule(Game& game, const char* name);
/// Weeks begin on Monday.
std::int64_t WeekOf(std::int64_t moment);

/// None without one.
Clan* ClanOf(Player& player);
const Clan* ClanOf(const Player& player);
/// The clan's sign of power as it counts for this member: not at all for one who sat out the war.
Clan::Sign SignFor(const Player& member, const Clan& clan);
bool IsOnProbation(const Player& player);
bool IsOfficer(const Player& player);
/// The asking player's clan, if they are in it with at least that rank; else the call is refused.
Clan* OwnClan(Call& call, ClanRank least = ClanRank::Recruit);
/// The same for what those on probation may not do.
Clan* OwnClanAfterProbation(Call& call);

/// The founder leads it.
Clan& Found(Player& founder, Clan clan);
void Admit(Clan& clan, Player& player, ClanRank rank = ClanRank::Recruit);
/// A leader is followed by the most senior member; the last one takes the clan with them.
void Dismiss(Player& player);
/// The most senior of the others becomes the leader.
void NameHeir(const Clan& clan, const Player& leader);
/// Takes back the player's application, if there is one.
void Withdraw(Player& player);
void Record(const Clan& clan, ClanEvent::Code code, const Player& actor, const Player* other = nullptr,
            std::string data = "");
/// This week's.
Share& ShareOf(Player& member);
void AddExperience(Game& game, Clan& clan, int exp);

/// A row of a list of players.
JSONObject MemberAnswer(const Player& player);
/// Adds "clan" to the answer: the client then shows that clan.
void TellClan(Call& call, const Clan& clan);

// The parts of it that other files know.
JSONArray BuildingsAnswer(Game& game, const Clan& clan);
/// What a building of that level adds: per cent, or with "tower" the citadel's yield.
double BonusOf(Game& game, Building building, int level, const char* kind = "bonus");
JSONObject CitadelAnswer(const Player& viewer, const Clan& clan);
void AddTasksAndChest(const Call& call, const Clan& clan, JSONObject& answer);
/// Seats a member; the fifth completes the ring.
void Seat(Game& game, Clan& clan, Id member, int seat);
/// Gives a task to a member, as its performer or else its helper.
void Assign(Game& game, ClanTask& task, Id member);
void Work(Game& game, Clan& clan, ClanTask& task, ClanTask::Hand& hand, int count);
void Release(ClanTask& task, Id member);
/// Pays what still waits in the clan for a member who goes.
void PayOff(Clan& clan, Player& member);
int GoalOf(Game& game, const ClanTask& task);
/// Begins seasons, and renews the tasks that have run out.
void RenewTasks(Game& game, Clan& clan);

}  // namespace practice
