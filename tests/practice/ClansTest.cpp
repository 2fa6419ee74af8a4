/*
 * Checks the practice server's clan rules from the side of the members: ranks and rights, joining
 * and leaving, shared tasks, the limit of gold and the season chests. Most tests begin with
 * TwoMembers, which puts hero and rival into clan 1 with chosen ranks. They send requests, compare
 * error codes or answers, and often read the clan and the players straight from the world. Time
 * passes by shifting the clock, and what it has changed shows in the requests that follow.
 */
#include "practice/clan/Clan.h"

#include <gmock/gmock.h>

#include "practice/company/Company.h"
#include "tests/practice/Visitor.h"

namespace practice {
namespace {

using enum ClanRank;

/// The rivals in a clan of level 5 whose leader is the computer's, unless one of them is.
struct TwoMembers {
  Server server{{.situation = "rivals", .clock = StandingClock}};
  Visitor hero{server}, rival{server, "rival"};

  TwoMembers(ClanRank own, ClanRank other) {
    Admit(clan(), hero.Self(), own);
    Admit(clan(), rival.Self(), other);
    server.World().Shift(3600);
    server.World().KeepChanges();
  }
  // Looked up at every call and not checked for null, so clan 1 must exist.
  Clan& clan() { return *server.World().Find<Clan>(1); }
  std::string RivalId() { return std::to_string(rival.Self().id); }
};

TEST(PracticeClans, NobodyIsLongerInAClanThanInTheGame) {
  Server server{{.situation = "clan-leader", .clock = StandingClock}};
  Visitor hero{server};
  std::set<std::int64_t> joined;
  for (Id id : ClanOf(hero.Self())->members) {
    JSONObject profile = hero.Ask("/api/profile/view", {{"id", std::to_string(id)}}).GetObject("profile");
    std::int64_t joinedAt = server.World().PlayerById(id)->State<Membership>().joinedAt;
    EXPECT_LE(profile.GetLong("regTime"), joinedAt) << profile.GetString("name");
    // A set keeps equal times once, so more than five entries prove that the members did not all
    // join together.
    joined.insert(joinedAt);
  }
  EXPECT_GT(joined.size(), 5u) << "they came one after the other";
}

TEST(PracticeClans, EachRankMayDoWhatIsItsOwnAndNothingElse) {
  // A row gives a request, its fields and the lowest rank that may make it; 15 rows for 5 ranks
  // make 75 requests. For one rank they run in order on the same clan, so changeRank has to stand
  // before kickUser, after which the rival is no longer a member.
  const struct {
    const char* path;
    Fields fields;
    ClanRank least;
  } rights[] = {
      {"addSilver", {{"silver", "10"}}, Recruit},
      {"requestTower", {{"position", "4"}}, Recruit},
      {"takeTask", {{"taskId", "1"}}, Recruit},
      {"reception", {}, General},
      {"wantList", {}, General},
      {"clearReception", {}, General},
      {"build", {{"buildId", "3"}}, General},
      {"notify", {{"notify", "Hello"}}, General},
      {"changeAbout", {{"about", "Hello"}}, General},
      {"changeRank", {{"rankId", "3"}}, General},
      {"kickUser", {}, General},
      {"changeName", {{"name", "Ash Watch"}}, Marshal},
      {"changeAvatar", {{"avatarId", "7"}}, Marshal},
      {"changeLang", {{"language", "DE"}}, Marshal},
      {"changeEntryType", {{"entryType", "1"}}, Marshal},
  };
  for (ClanRank rank : {Recruit, Veteran, General, Marshal, Leader}) {
    TwoMembers two(rank, Recruit);
    for (auto [path, fields, least] : rights) {
      // fields is a copy, so the table does not gather one userId after another.
      fields.push_back({"userId", two.RivalId()});
      // Ranks are compared through SeniorityOf and not by their own numbers: a Veteran asking for
      // build gets 435, a General 0.
      EXPECT_EQ(two.hero.ErrorOf(std::string("/api/clan/") + path, fields),
                SeniorityOf(rank) >= SeniorityOf(least) ? 0 : 435)
          << path << " by rank " << static_cast<int>(rank);
    }
  }
}

TEST(PracticeClans, NobodyRaisesOrRemovesTheirEqual) {
  const struct {
    ClanRank own, other;
    const char *path, *rankId;
    int error;
  } cases[] = {
      {General, General, "kickUser", "", 437},   {General, Veteran, "changeRank", "2", 435},
      {Marshal, Leader, "changeRank", "4", 435}, {Leader, General, "changeRank", "5", 450},
      {Leader, General, "changeRank", "1", 435}, {Leader, Marshal, "changeRank", "1", 0},
  };
  for (const auto& now : cases) {
    TwoMembers two(now.own, now.other);
    EXPECT_EQ(
        two.hero.ErrorOf(std::string("/api/clan/") + now.path, {{"userId", two.RivalId()}, {"rankId", now.rankId}}),
        now.error);
    // The one case without an error hands the leadership over: rankId 1 goes to the Marshal, and
    // the former leader becomes Marshal in turn. In the others the hero's rank stays as it was.
    EXPECT_EQ(two.hero.Self().State<Membership>().rank, now.error ? now.own : Marshal);
  }
}

TEST(PracticeClans, WhoIsRemovedLosesTreasurySeatAndTask) {
  TwoMembers two(Leader, Veteran);
  two.rival.Ask("/api/clan/takeTask", {{"taskId", "1"}});
  // The rival took the task first, so the hero is the helper who inherits it. Ids count from 1 and
  // the arrays from 0: tower position 5 is seats[4], task 1 is tasks[0].
  two.hero.Ask("/api/clan/takeTask", {{"taskId", "1"}});
  two.rival.Ask("/api/clan/requestTower", {{"position", "5"}});
  two.hero.Ask("/api/clan/kickUser", {{"userId", two.RivalId()}});
  EXPECT_EQ(two.rival.ErrorOf("/api/clan/treasury"), 435);
  EXPECT_FALSE(two.rival.Ask("/api/clan", {{"clanId", "1"}}).GetObject("clan").ContainsKey("gold"));
  EXPECT_EQ(two.clan().seats[4], 0);
  EXPECT_EQ(two.clan().tasks[0].user.player, two.hero.Self().id) << "the helper takes it over";
}

TEST(PracticeClans, ALeaderWhoLeavesIsFollowedAndTheLastOneEndsIt) {
  Server server{{.situation = "rivals", .clock = StandingClock}};
  Visitor hero{server}, rival{server, "rival"};
  std::string id = std::to_string(
      hero.Ask("/api/clan/create", {{"name", "Dawn Guard"}, {"entryType", "1"}}).GetObject("clan").GetInt("id"));
  EXPECT_EQ(rival.ErrorOf("/api/clan/joinToClan", {{"id", "4"}}), 430);
  rival.Ask("/api/clan/joinToClan", {{"id", id}});
  hero.Ask("/api/clan/leaveClan");
  // Rank 1 is the leader's and falls to the one member left. When that one goes as well, the clan
  // can no longer be found.
  EXPECT_EQ(rival.User().GetObject("clanInfo").GetInt("clanRank"), 1);
  rival.Ask("/api/clan/leaveClan");
  EXPECT_FALSE(hero.Ask("/api/clan", {{"clanId", id}}).ContainsKey("clan"));
}

TEST(PracticeClans, WhoNeverComesForATasksRewardIsPaidAndKeepsItFromNobody) {
  TwoMembers two(Veteran, Veteran);
  const Fields raiseTwoCards = {{"taskId", "5"}};
  two.rival.Ask("/api/clan/takeTask", raiseTwoCards);
  // One deed that counts for two cards fulfils the task without a helper, so 2 * 12 gold is due;
  // two members who raise one each get 12 apiece in a later test.
  Announce(two.rival.Self(), {Deed::RaisedCard, 0, 2});
  two.server.World().KeepChanges();
  const int gold = two.rival.Self().gold;
  // The rival makes no request in these four days, so the payment has to come about through the
  // hero's.
  for (int day = 0; day < 4; ++day) {
    two.server.Shift(24 * 3600);
    two.hero.Ask("/api/clan");
  }
  EXPECT_EQ(two.hero.ErrorOf("/api/clan/takeTask", raiseTwoCards), 0);
  EXPECT_EQ(two.clan().tasks[4].user.player, two.hero.Self().id);
  EXPECT_EQ(two.rival.Self().gold, gold + 2 * 12);
}

TEST(PracticeClans, TheSeasonsChestIsOpenedOnce) {
  TwoMembers two(Veteran, Veteran);
  // The code is 407 while there is no chest to open: before the season's end and again once the
  // hero's own is taken. The rival's chest is not used up by the hero's.
  EXPECT_EQ(two.hero.ErrorOf("/api/clan/getChestReward"), 407);
  two.server.World().Shift(3 * 3600);
  EXPECT_EQ(two.hero.Ask("/api/clan").GetObject("clan").GetObject("chestReward").GetInt("chestLevel"), 2);
  int exp = two.hero.Self().FindCard(22)->exp;
  EXPECT_EQ(two.hero.ErrorOf("/api/clan/getChestReward", {{"cardId", "22"}}), 0);
  EXPECT_EQ(two.hero.Self().FindCard(22)->exp, exp + 60);
  EXPECT_EQ(two.hero.ErrorOf("/api/clan/getChestReward"), 407);
  EXPECT_EQ(two.rival.ErrorOf("/api/clan/getChestReward"), 0);
}

TEST(PracticeClans, TheChestsOfSeveralSeasonsWaitForWhoStaysAway) {
  TwoMembers two(Veteran, Veteran);
  // With 300 diamonds the chest is of level 3, with 100 of level 1. The rival's request lets the
  // season's end take effect while the hero is away, and the hero then gets the older chest first.
  for (int diamonds : {300, 100}) {
    two.clan().diamonds = diamonds;
    two.server.World().Shift(3 * 3600);
    two.rival.Ask("/api/clan");
  }
  for (int level : {3, 1}) {
    EXPECT_EQ(two.hero.Ask("/api/clan").GetObject("clan").GetObject("chestReward").GetInt("chestLevel"), level);
    EXPECT_EQ(two.hero.ErrorOf("/api/clan/getChestReward"), 0);
  }
  EXPECT_EQ(two.hero.ErrorOf("/api/clan/getChestReward"), 407);
}

TEST(PracticeClans, BothWhoDidATaskArePaidWheneverTheyComeAndTakeTheNext) {
  TwoMembers two(Veteran, Veteran);
  const Fields raiseTwoCards = {{"taskId", "5"}};
  for (Visitor* member : {&two.hero, &two.rival}) member->Ask("/api/clan/takeTask", raiseTwoCards);
  for (Visitor* member : {&two.hero, &two.rival}) Announce(member->Self(), {Deed::RaisedCard});
  two.server.World().KeepChanges();
  int next = 0;
  // The first comes after 20 hours, the second after 40. next is 0 for task 1 in slot 0, then 1
  // for task 2 in slot 1, so the two take different tasks.
  for (Visitor* member : {&two.hero, &two.rival}) {
    two.server.Shift(20 * 3600);  // the second comes when the task's time is over
    const int gold = member->Self().gold;
    EXPECT_EQ(member->ErrorOf("/api/clan/getTaskReward", raiseTwoCards), 0);
    EXPECT_EQ(member->Self().gold, gold + 12);
    member->Ask("/api/clan/takeTask", {{"taskId", std::to_string(next + 1)}});
    EXPECT_EQ(two.clan().tasks[next++].user.player, member->Self().id);
  }
}

TEST(PracticeClans, WhoHasJoinedAnotherIsNotTakenInFromAnOldList) {
  for (const char* list : {"acceptInReception", "acceptInWant"}) {
    TwoMembers two(Leader, Recruit);
    two.rival.Ask("/api/clan/leaveClan");
    // Both old ways in are laid before the rival joins clan 3: a request to clan 1 and an entry in
    // the want list. The leader of clan 1 must fail with either.
    two.rival.Ask("/api/clan/joinToClan", {{"id", "1"}});
    two.rival.Ask("/api/clan/wantListAdd", {{"want", "0"}});
    two.rival.Ask("/api/clan/joinToClan", {{"id", "3"}});
    EXPECT_NE(two.hero.ErrorOf(std::string("/api/clan/") + list, {{"userId", two.RivalId()}}), 0) << list;
    EXPECT_EQ(two.rival.Self().State<Membership>().clanId, 3) << list;
  }
}

TEST(PracticeClans, AnInvitationKeepsOthersAwayOnlyWhileItsClanExists) {
  Server server{{.situation = "rivals", .clock = StandingClock}};
  Visitor hero{server}, rival{server, "rival"};
  const std::string id = std::to_string(rival.Self().id);
  hero.Ask("/api/clan/create", {{"name", "Dawn Guard"}, {"entryType", "1"}});
  hero.Ask("/api/clan/inviteUser", {{"userId", id}});
  auto isInvited = [&] {
    return hero.Ask("/api/profile/view", {{"id", id}}).GetObject("profile").GetInt("inviteClanId") != 0;
  };
  EXPECT_TRUE(isInvited());
  // The hero is the sole member, so leaving ends the clan and the invitation with it.
  hero.Ask("/api/clan/leaveClan");
  EXPECT_FALSE(isInvited());
}

TEST(PracticeClans, TheLimitOfGoldBeginsAnewEachDay) {
  TwoMembers two(Veteran, Veteran);
  // 1500 uses up a day's limit, which is why a single gold more is refused until 24 hours have
  // gone by.
  const Fields all = {{"gold", "1500"}};
  for (int day = 0; day < 2; ++day) {
    EXPECT_EQ(two.hero.ErrorOf("/api/clan/addGold", all), 0);
    EXPECT_NE(two.hero.ErrorOf("/api/clan/addGold", {{"gold", "1"}}), 0);
    two.server.Shift(24 * 3600);
  }
}

TEST(PracticeClans, WhoGoesIsPaidWhatStillWaitsThere) {
  TwoMembers two(Veteran, Veteran);
  two.hero.Ask("/api/clan/takeTask", {{"taskId", "1"}});
  ClanTask& task = two.clan().tasks[0];
  // Does the whole goal in one step but leaves the reward untaken, so that it still waits when the
  // hero leaves. The reference to the task is not used after this line.
  Work(two.server.World(), two.clan(), task, task.user, GoalOf(two.server.World(), task));
  for (int season = 0; season < 2; ++season) {
    two.clan().diamonds = 100;
    two.server.World().Shift(3 * 3600);
    two.hero.Ask("/api/clan");
  }
  two.hero.Self().State<ClanLife>().hasCollected = true;
  const int silver = two.hero.Self().silver;
  two.hero.Ask("/api/clan/leaveClan");
  EXPECT_GT(two.hero.Self().silver, silver);
  JSONObject told = two.hero.Ask("/api/shop/special_sale_reward").GetObject("reward");
  EXPECT_EQ(told.GetInt("silver"), two.hero.Self().silver - silver);
  EXPECT_EQ(told.GetArray("dropCards").Length(), 2 * 2) << "of two chests";
  two.hero.Ask("/api/clan/joinToClan", {{"id", "3"}});
  EXPECT_EQ(two.hero.ErrorOf("/api/clan/rewardTower"), 0) << "the citadel's can be taken in the next clan";
}

}  // namespace
}  // namespace practice
