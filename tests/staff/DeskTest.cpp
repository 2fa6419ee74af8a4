/*
 * Plays staff members through the running game against a practice server, then checks the outcome
 * twice: on the screen and in what the server holds or answers to the affected player. Most tests
 * build a Desk, which leaves the game on the offender's page with the staff panel reached from
 * there. Fill and Use then work the forms, and Verdict reads the answering dialog and closes it so
 * that the next step finds the panel uncovered. Lost, late or refused answers are armed on the
 * server before the tap that sends the request, since they apply to the next one of that path.
 */
#include "StaffWorld.h"
#include "cards/collection/SquadRequests.h"
#include "data/Player.h"
#include "engine/system/Console.h"
#include "engine/system/SettingsStore.h"
#include "net/Queue.h"
#include "platform/Device.h"
#include "practice/company/Company.h"
#include "practice/fight/Fights.h"
#include "practice/staff/Sanctions.h"
#include "profile/ProfileRequest.h"
#include "shell/SaveManager.h"
#include "shop/admin/ModerSpecialContainer.h"
#include "shop/store/IAPModule_v02.h"
#include "staff/desk/UIBanUser.h"

using testing::HasSubstr;
using testing::Not;

namespace {

// Compared with the whole text of the dialog, so a change of its wording in the game has to be
// made here too.
constexpr const char* kDone = "Операция успешно выполнена!";

/// On the page of the situation's offender.
struct Desk : StaffWorld {
  // Initialised after the StaffWorld base, so the world exists by the time Other is called, and
  // before the constructor body, which needs the id.
  OtherPlayer offender = Other("offender");

  // The profile is asked for by id, without a way through the menus. Settle has to come before the
  // button is pressed, because the button belongs to the page that the request opens.
  explicit Desk(const char* situation) : StaffWorld(situation) {
    ProfileRequest::Open(offender.id);
    Settle();
    Go("UIProfile/blockButton");
  }
  // Gives the server's live record: writing to it changes the server, and later reads see later
  // changes. A test that compares with an earlier state must copy it by value first.
  practice::Player& Offender() { return Practice().Named("offender"); }
};

}  // namespace

TEST(Desk, ASilenceIsInTheHistoryAndEndsWithItsTime) {
  Desk desk("moderator");
  desk.Offender().saved = true;
  // These widgets belong to rights that the moderator of this situation lacks, so they must be
  // hidden and not merely fail when used.
  for (const char* beyondRights : {"blockBlock", "grants", "tempLogin", "chatMessageWidget"})
    EXPECT_FALSE(desk.IsShown(beyondRights)) << beyondRights;
  desk.Go("UIBanUser/ban");
  // Counting requests, not errors, shows that the form itself holds back a ban without a reason.
  EXPECT_EQ(desk.server.TimesAsked("/api/moder/ban"), 0) << "without a reason";

  // The ban is carried out but its answer is lost, so the game has to recover by itself. Success
  // must still be reported, and the absent second row in the history shows that the silence was
  // recorded once.
  desk.server.LoseNextAnswer("/api/moder/ban");
  // The reason holds a {0} on purpose: it must reach the history as written and not be taken for a
  // place to fill in.
  desk.Go("fullSilenceToggle").Fill("banReason_input", "{0} spam").Go("UIBanUser/ban");
  EXPECT_EQ(desk.Verdict(), kDone);
  // Posts anew at each call, so the same attempt gives 403 during the silence and 0, no error,
  // after it.
  auto post = [&] { return desk.offender.Ask("/api/chat/message", {{"msg", "Buy my gold"}}).GetInt("error"); };
  EXPECT_EQ(post(), 403);
  EXPECT_TRUE(desk.offender.Ask("/api/main").GetObject("user").GetObject("ban").GetBoolean("silence"));

  desk.Go("UIBanUser/history");
  EXPECT_EQ(desk.Text("UIBanHistory/row1/reason_label"), "Полное молчание : {0} spam");
  EXPECT_EQ(desk.Text("UIBanHistory/row1/name_label"), "Aldric");
  EXPECT_FALSE(desk.Find("UIBanHistory/row2"));

  // Moves the practice clock by 7200 seconds instead of waiting. Afterwards the whole "ban" object
  // must be gone, not just its silence flag.
  desk.Practice().Shift(2 * 3600);
  EXPECT_EQ(post(), 0);
  EXPECT_FALSE(desk.offender.Ask("/api/main").GetObject("user").ContainsKey("ban"));
}

// The search answer names another player while a ban is being sent. The ban must keep the player
// who was on the desk when it was tapped, which is checked both in the request's userId and in the
// bystander's own data.
TEST(Desk, ASearchAnsweredInBetweenDoesNotMoveTheBan) {
  Desk desk("moderator");
  OtherPlayer bystander = desk.NewPlayer("beginner");
  desk.Fill("banReason_input", "spam").Fill("searchInput", std::to_string(bystander.id));
  desk.server.DelayNext("/api/moder/findUser", 1);
  // The two taps follow each other without a wait, so the search, delayed by 1, is still
  // unanswered when the ban is tapped. RunUntilIdle then lets both finish.
  desk.Tap("UIBanUser/search").Tap("UIBanUser/ban").RunUntilIdle();
  EXPECT_EQ(desk.server.LastAsked("/api/moder/ban").Long("userId"), desk.offender.id);
  EXPECT_FALSE(bystander.Ask("/api/main").GetObject("user").ContainsKey("ban"));
}

TEST(Desk, ALateAnswerLeavesTheNextPlayerOnTheDesk) {
  Desk desk("moderator");
  OtherPlayer bystander = desk.NewPlayer("beginner");
  // Reach scrolls and runs for 0.6, so it comes before the tap whose timing matters. The delay of
  // 6 leaves room to search, change the page and open the desk again before the ban is answered.
  desk.Fill("banReason_input", "spam").Reach("UIBanUser/ban").server.DelayNext("/api/moder/ban", 6);
  desk.Tap("UIBanUser/ban").Run(0.3);
  desk.Fill("searchInput", std::to_string(bystander.id)).Tap("UIBanUser/search");
  desk.RunUntilState(GameState::Profile);
  desk.Run(0.5).Tap("UIProfile/blockButton").Run(0.5);
  // Running for 7 outlasts the delay of 6 however little time the steps before took, so the late
  // answer has surely come. It may show its dialog, but must neither bring back the offender nor
  // empty what was written for the bystander.
  desk.Fill("deleteMessagesReason_input", "links").Run(7);
  EXPECT_EQ(desk.Verdict(), kDone);
  EXPECT_EQ(PanelOf<UIBanUser>()->currentProfile.id, bystander.id);
  EXPECT_EQ(desk.Text("deleteMessagesReason_input"), "links");
}

// The same player stays on the desk here, so an answer that refreshes the panel must spare the
// form it does not belong to.
TEST(Desk, AnAnswerLeavesWhatIsWrittenMeanwhile) {
  Desk desk("admin");
  desk.Fill("banReason_input", "spam");
  desk.server.DelayNext("/api/moder/ban", 1);
  desk.Reach("UIBanUser/ban").Tap("UIBanUser/ban").Run(0.3);
  // Run(0.3) and the 0.6 inside Fill make 0.9, so the text is in place just before the delay of 1
  // runs out. A longer wait here would write it after the answer and prove nothing.
  desk.Fill("deleteMessagesReason_input", "links").RunUntilIdle();
  EXPECT_EQ(desk.Verdict(), kDone);
  EXPECT_EQ(desk.Text("deleteMessagesReason_input"), "links");
  desk.Use("deleteMessages").Verdict();
  EXPECT_EQ(desk.server.LastAsked("/api/moder/deleteMessages").Text("reason"), "links");
  // A form is emptied by the success of its own request, while the ban's answer above left it
  // alone.
  EXPECT_EQ(desk.Text("deleteMessagesReason_input"), "") << "done";
}

TEST(Desk, ABlockShutsOutUntilItIsLifted) {
  Desk desk("admin");
  desk.Fill("blockReason_input", "bots").Use("UIBanUser/block").Verdict();
  // A block refuses even the shop with 401, unlike a silence, which refuses a chat message with
  // 403.
  EXPECT_EQ(desk.offender.Ask("/api/shop").GetInt("error"), 401);
  desk.Fill("removeRestrictionsReason_input", "a mistake").Use("removeRestrictions");
  EXPECT_FALSE(desk.offender.Ask("/api/shop").ContainsKey("error"));
}

TEST(Desk, ABlockEndsWithItsHours) {
  Desk desk("admin");
  // The field counts hours: "2" is matched by the shift of 2 * 3600 seconds below, after which the
  // offender gets in without anybody lifting the block.
  desk.Fill("blockTime_input", "2").Fill("blockReason_input", "bots").Use("UIBanUser/block").Verdict();
  EXPECT_EQ(desk.offender.Ask("/api/shop").GetInt("error"), 401);
  desk.Practice().Shift(2 * 3600);
  EXPECT_FALSE(desk.offender.Ask("/api/shop").ContainsKey("error"));
}

TEST(Desk, WhoIsBlockedReadsWhyAndForHowLong) {
  GameWorld world("veteran");
  // Writes the sanction straight into the server's state, without a staff member. The end lies 5 *
  // 3600 seconds ahead, which the dialog must show as 5 hours beside the reason.
  world.Me().State<practice::Sanctions>() = {.blockedUntil = world.Practice().Time() + 5 * 3600, .blockReason = "bots"};
  world.Tap("CommonPanelHeader/avatar_sprite");
  world.RunUntilState(GameState::Login);
  EXPECT_THAT(world.Run(1).Text("UICommonDialog/text"), HasSubstr("bots (Осталось: 5ч)"));
}

// The game is not started: the requests go straight to the server, so hidden buttons play no part
// and the server itself has to refuse.
TEST(Desk, NobodyReachesAboveTheirRightsOrRank) {
  GameWorld world("moderator", {.start = false});
  OtherPlayer me = world.Other("hero"), admin = world.NewPlayer("admin");
  std::string offender = std::to_string(world.Other("offender").id);
  // A moderator may ban, as the first test shows, so this 403 comes from the rank of the target
  // and the next two from rights that are lacking.
  EXPECT_EQ(me.Ask("/api/moder/ban", {{"userId", std::to_string(admin.id)}, {"hours", "1"}}).GetInt("error"), 403);
  EXPECT_EQ(me.Ask("/api/moder/deleteMessages", {{"userId", offender}, {"mail", "True"}}).GetInt("error"), 403);
  EXPECT_EQ(me.Ask("/api/moder/giveGold", {{"userId", offender}, {"gold", "1"}}).GetInt("error"), 403);
  JSONObject seen = world.Other("offender").Ask("/api/profile/view", {{"id", std::to_string(admin.id)}});
  EXPECT_FALSE(seen.GetObject("profile").ContainsKey("google"));
}

TEST(Desk, GrantsReachThePlayerWithinTheirLimits) {
  Desk desk("admin");
  // A copy, because Offender() refers to the live record, which the grants below change.
  practice::Player before = desk.Offender();
  // A negative amount takes away: 50 silver less is expected at the end.
  desk.Fill("giveSilverValue_input", "-50").Fill("giveSilverReason_input", "x").Use("giveSilver").Verdict();
  desk.server.RefuseNext("/api/moder/keys", 403);
  // The spaces around the 3 must not spoil the number. This first attempt meets the 403 armed
  // above.
  desk.Fill("giveKeyValue_input", " 3 ").Fill("giveKeyReason_input", "x").Use("giveKey").Verdict();
  // A refused grant has to leave its value and reason in the form, or this second press would have
  // nothing to send. Exactly 3 keys more in the end show that the refused attempt added none.
  desk.Use("giveKey").Verdict();  // without writing it again
  // An amount above the limit is turned down as a whole, not cut to the limit: the gold must stay
  // as it was.
  desk.Fill("giveGoldValue_input", "99999999").Fill("giveGoldReason_input", "x").Use("UIBanUser/giveGold");
  EXPECT_EQ(desk.Verdict(), "Превышен лимит начислений");
  desk.Fill("givePremiumReason_input", "x").Use("givePremium").Go("CustomForm/inc1").Go("CustomForm/apply").Verdict();
  desk.Fill("giveCardExpChestReason_input", "x").Use("giveCardExpChest");
  // Inactive rows are not part of the form on the screen, so only the active ones get an amount.
  for (const Ref<Object>& row : desk.Find("CustomForm/FormObject")->Children())
    if (row->IsActive()) row->GetBelow<TextInput>()->SetText("2");
  EXPECT_EQ(desk.Go("CustomForm/apply").Verdict(), kDone);

  desk.Fill("giveHeroExp_input", "x").Use("giveHeroExp").Go("ModerAddDialog/inc1").Go("ModerAddDialog/apply").Verdict();
  EXPECT_EQ(desk.Fill("giveLifeReason_input", "x").Use("UIBanUser/giveLife").Verdict(), kDone);

  const practice::Player& after = desk.Offender();
  // One press of inc1 in the dialog is worth 10 points of experience.
  EXPECT_EQ(after.exp, before.exp + 10);
  EXPECT_EQ(after.silver, before.silver - 50);
  EXPECT_EQ(after.keys, before.keys + 3);
  EXPECT_EQ(after.gold, before.gold);
  EXPECT_EQ(after.premiumId, 1);
  EXPECT_TRUE(desk.offender.Ask("/api/shop/moderReward").ContainsKey("reward"));
}

TEST(Desk, NoSpecialOfferIsLeftOfThePlayerWhoWasLookedAtBefore) {
  Desk desk("admin");
  // Asks for both halves of the container, each in its own queue, and settles before anything on
  // the screen is checked.
  auto lookAt = [&](std::int64_t id) {
    Queue("sales", &ModerSpecialRequest::SendGetSales, id, "x");
    Queue("special", &ModerSpecialRequest::SendGetSpecialPromo, id, "x");
    desk.Settle();
  };
  lookAt(desk.offender.id);
  EXPECT_TRUE(desk.IsShown("special1"));
  // With the sales refused, no answer comes to replace the offers of the player before. The
  // container has to drop special1 by itself, while card1 shows that the other request still
  // filled its half.
  desk.server.RefuseNext("/api/moder/getSpecialSales", 403);
  lookAt(desk.Me().id);
  EXPECT_TRUE(desk.IsShown("ModerSpecialContainer/card1"));
  EXPECT_FALSE(desk.IsShown("special1"));
}

TEST(Desk, LinksAndRightsChange) {
  Desk desk("admin");
  // The order matters: the Facebook link is removed first, so only the remaining Google account
  // can move to the heir. Hence f-17 belongs to nobody below, and the offender has no account
  // left.
  desk.Use("button_socialFacebook").Go("UICommonDialog/button_1").Verdict();
  OtherPlayer heir = desk.NewPlayer("beginner");
  desk.Fill("socialPlayerID_input", std::to_string(heir.id))
      .Use("socialReplace")
      .Go("UICommonDialog/button_1")
      .Verdict();
  EXPECT_TRUE(desk.Offender().accounts.empty());
  EXPECT_EQ(desk.Practice().PlayerByAccount("googleId", "g-17")->id, heir.id);
  EXPECT_FALSE(desk.Practice().PlayerByAccount("facebookId", "f-17"));

  // The code 462 must bring the general failure text here. The refused change leaves the rights as
  // they were, so the next press still makes the offender a moderator.
  desk.server.RefuseNext("/api/moder/setModer", 462);
  EXPECT_EQ(desk.Use("changeRights").Verdict(), "Операция не выполнена") << "only grants have a limit";
  desk.Use("changeRights").Verdict();
  EXPECT_EQ(desk.Text("rightsText"), "Модератор");
  desk.Use("changeLanguage").Use("changeLocale");
  EXPECT_EQ(desk.offender.Ask("/api/main").GetObject("user").GetString("playerRatingLocale"), "RU");
}

TEST(Desk, ActingAsAnotherChangesOnlyThem) {
  Desk desk("admin");
  // A lower rank with just two rights is enough for what follows, which shows that acting and
  // giving hang on these rights and not on being an admin.
  desk.Me().rank = practice::Rank::Moderator;
  desk.Me().rights = {"canLoginAsUser", "canGiveResources"};
  // Copied after rank and rights are set and before acting starts, as the measure for everything
  // that must be unchanged on return.
  const practice::Player me = desk.Me();
  int accelerators = desk.Offender().ItemsOf(11);
  desk.Use("UIBanUser/login");
  EXPECT_EQ(desk.Text("UIProfile/Name"), "Grimble");
  // The cards in the game's own data must change with the player, not only the name on the page.
  EXPECT_EQ(DataPool::MyCards.cards.size(), desk.Offender().cards.size());
  desk.Go("UIProfile/close").Go("CommonPanelFooter_v05/sectors3").Go("moderItems/objects");
  desk.Write("SubjectIdInput", "11");
  desk.Go("ModerAddDialog/apply")
      .Go("UIItems/close")
      .Go("CommonPanelHeader/avatar_sprite")
      .Use("UIProfile/tempLogoutButton");

  EXPECT_EQ(desk.Text("UIProfile/Name"), "Aldric");
  EXPECT_EQ(Player::id, me.id);
  EXPECT_EQ(DataPool::MyCards.cards.size(), me.cards.size());
  EXPECT_THAT(desk.Text("UIProfile/plays"), HasSubstr("Играет")) << "in the own language again";
  EXPECT_EQ(desk.Offender().ItemsOf(11), accelerators + 1);
  EXPECT_EQ(desk.Me().items, me.items);
  EXPECT_EQ(SettingsStore::GetString("token"), me.token);
  // The admin's token goes along only while acting: the profile viewed after the return must lack
  // it, while the item given before carried it exactly once.
  EXPECT_FALSE(desk.server.LastAsked("/api/profile/view").Has("adminToken"));
  EXPECT_THAT(desk.server.LastAsked("/api/moder/getItem").Texts("adminToken"), testing::ElementsAre(me.token));
  // Neither player's token may turn up in the console, whatever requests were written there.
  for (const Console::Line& line : Console::LastLines())
    for (const std::string& token : {me.token, desk.offender.token}) EXPECT_THAT(line.text, Not(HasSubstr(token)));
}

TEST(Desk, ASquadOfTheOtherPlayerIsNotSavedAsTheOwn) {
  Desk desk("admin");
  // A copy of the name, since the squad itself is live on the server.
  const std::string own = desk.Me().SquadById(1).name;
  desk.Use("UIBanUser/login").Go("UIProfile/close").Go("CommonPanelHeader/avatar_sprite");
  // The logout button is brought into view beforehand, so that it can be tapped while the first
  // request is still held back by 4.
  desk.Reach("UIProfile/tempLogoutButton").server.DelayNext("/api/main/update_deck", 4);
  // Both names are sent while acting. They must arrive in this order, leaving "Bears", and still
  // count for the offender although the acting ends after 0.5.
  for (const char* name : {"Wolves", "Bears"}) RequestOf<CustomizationSquadSlotRequest>()->Send(1, 2, name);
  desk.Run(0.5).Tap("UIProfile/tempLogoutButton").Run(9);
  EXPECT_EQ(desk.Offender().SquadById(1).name, "Bears");
  EXPECT_EQ(desk.Me().SquadById(1).name, own);
}

TEST(Desk, WhatAModeratorPaidForIsNotCreditedToWhomTheyActAs) {
  Desk desk("admin");
  const int own = desk.Me().gold, others = desk.Offender().gold;
  // Eleven lost requests use up the first submission, so the purchase is still unpaid when the
  // acting begins.
  desk.server.LoseNextRequest("/api/pay/google", 11);  // until the first submission is given up
  IAPModule_v02::PurchaseProduct("gold_1", "");
  // 600 frames of 0.5 give the game ample time to submit again. As long as it acts as the
  // offender, the purchase has to wait, or the gold would land with the wrong player.
  desk.Use("UIBanUser/login").Frames(600, 0.5);
  EXPECT_EQ(desk.Offender().gold, others);
  desk.Use("UIProfile/tempLogoutButton").Run(5);
  EXPECT_EQ(desk.Me().gold, own + 100);
}

TEST(Desk, ALostSessionOfTheOtherPlayerEndsOnlyTheActing) {
  Desk desk("admin");
  const practice::Player me = desk.Me();
  desk.Use("UIBanUser/login").Go("UIProfile/close");
  // Both requests are refused with 400, as for a session that is gone. The game must fall back to
  // the staff member's own session: the token is checked in the settings and in Player, as the two
  // are kept separately.
  desk.server.RefuseNext("/api/clan/treasury", 400);
  desk.server.RefuseNext("/api/main/user_cards", 400);
  desk.Tap("CommonPanelFooter_v05/sectors1").Run(10);
  EXPECT_FALSE(Player::TempUser());
  EXPECT_EQ(SettingsStore::GetString("token"), me.token);
  EXPECT_EQ(Player::token, me.token);
  EXPECT_EQ(desk.Text("UIProfile/Name"), "Aldric");
  EXPECT_EQ(desk.server.TimesAsked("/api/auth/trackInstall"), 0);
}

TEST(Desk, OneOfTheComputersPlayersCanBeActedAs) {
  StaffWorld world("admin");
  // A player run by the practice company has no name known here, so the profile is opened by id as
  // in Desk.
  practice::Id id = CompanyOf(world.Practice()).front();
  ProfileRequest::Open(id);
  world.Settle();
  world.Go("UIProfile/blockButton").Go("userId_label").Go("buttonGreen");
  EXPECT_EQ(Device::Clipboard(), std::to_string(id));
  world.Use("UIBanUser/login").Go("UIProfile/close").Go("UIMainMenu/arena_btn");
  // Opening the arena must not break off the acting: the id is still the other player's.
  EXPECT_EQ(Player::id, id);
}

// The parameter is the path of the button by which the fight is left.
struct ActingInAFight : testing::TestWithParam<const char*> {};

TEST_P(ActingInAFight, IsLeftWithoutEndingIt) {
  Desk desk("admin");
  // Scrolls to the button before the fight is joined, so that the fight is fresh when the login is
  // tapped.
  desk.Reach("UIBanUser/login");
  desk.offender.Ask("/api/pvp/join", {{"bot", "1"}});
  desk.Tap("UIBanUser/login");
  desk.RunUntilState(GameState::FightPvP);
  desk.Run(8);
  // The offender is in a fight, so acting leads straight into it and not to the profile.
  EXPECT_FALSE(desk.IsShown("UIProfile"));
  std::string button = GetParam();
  if (button == "tempUserLogoutButton") desk.Tap("UIFight/button_settings").Run(1);
  desk.Tap(button).Run(8);
  EXPECT_FALSE(desk.IsShown("UIFight"));
  // Leaving the fight alone does not end the acting, so the return goes through the profile. The
  // other two buttons do both at once.
  if (button == "UIFight/LeaveFightButton") desk.Go("CommonPanelHeader/avatar_sprite").Go("UIProfile/tempLogoutButton");
  EXPECT_EQ(desk.Text("UIProfile/Name"), "Aldric");
  // The fight goes on at the server without the staff member, who must not have surrendered it for
  // the offender.
  EXPECT_FALSE(FightOf(desk.Offender())->IsOver());
  // Waits long in the own main menu to see that the offender's fight does not pull the staff
  // member back in.
  desk.Go("UIProfile/return").Run(40);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
  EXPECT_FALSE(Player::inFight);
}

// These strings are both paths to tap and what the test compares to choose its extra steps, so a
// renamed button must be changed in both places.
INSTANTIATE_TEST_SUITE_P(, ActingInAFight,
                         testing::Values("UIFight/LeaveFightButton", "UIFight/logout", "tempUserLogoutButton"));

TEST(Desk, AnEmptyTokenStartsNoActing) {
  Desk desk("admin");
  // The prepared answer has a user like a real login, so the game must look at the token before it
  // starts acting.
  desk.server.Next("/api/moder/login", R"({"token": "", "user": {"name": "Grimble"}})");
  desk.Use("UIBanUser/login");
  EXPECT_FALSE(Player::TempUser());
}

TEST(Desk, DeletedLettersComeBackByTheirId) {
  Desk desk("admin");
  desk.Offender().saved = true;
  std::string me = std::to_string(desk.Me().id);
  // Reads the conversation as the offender on each call, so it shows what the player sees and not
  // what the table holds.
  auto isThere = [&] {
    return desk.offender.Ask("/api/post/view", {{"userTalkId", me}}).ToString().find("Buy my gold") !=
           std::string::npos;
  };
  desk.offender.Ask("/api/post/sendMessage", {{"userTalkId", me}, {"msg", "Buy my gold"}});
  ASSERT_TRUE(isThere());
  // Rows are numbered from 1, so the count of rows is the id of the newest letter. It has to be
  // read before anything else is sent.
  std::string letter = std::to_string(desk.Practice().Dump().GetObject("Letter").Length());
  desk.Use("deleteInMailToggle").Fill("deleteMessagesReason_input", "spam").Use("deleteMessages").Verdict();
  EXPECT_FALSE(isThere());

  desk.Go("UIBanUser/close").Go("UIProfile/close").Go("UIMainMenu/communication").Go("RestoreButton");
  // No letter has the id -7. The next press sends the same field again and meets the 462, which
  // must give the same general text here.
  EXPECT_EQ(desk.Fill("MailMessageID", "-7").Go("restoreMailMessage").Verdict(), "Операция не выполнена");
  desk.server.RefuseNext("/api/moder/restoreMailMessage", 462);
  EXPECT_EQ(desk.Go("restoreMailMessage").Verdict(), "Операция не выполнена");
  EXPECT_EQ(desk.Fill("MailMessageID", letter).Go("restoreMailMessage").Verdict(), kDone);
  EXPECT_TRUE(isThere());
}

TEST(Desk, ADeletedTopicAndItsMessageComeBack) {
  StaffWorld world("admin");
  OtherPlayer me = world.Other("hero");
  me.Ask("/api/forum/addThread", {{"forumId", "1"}, {"name", "Lost and found"}, {"msg", "A shield"}});
  // The count of rows serves as the newest id, so each call must directly follow the request that
  // added the row.
  auto newest = [&](const char* table) { return std::to_string(world.Practice().Dump().GetObject(table).Length()); };
  std::string topic = newest("ForumTopic");
  me.Ask("/api/forum/addMessage", {{"threadId", topic}, {"msg", "And a helmet"}});
  std::string post = newest("ForumPost");
  // The message is removed by itself before its topic, so there are two separate deletions to
  // undo.
  me.Ask("/api/forum/removeMessage", {{"msgId", post}});
  me.Ask("/api/forum/removeThread", {{"threadId", topic}});
  auto read = [&] { return me.Ask("/api/forum/thread", {{"threadId", topic}}).ToString(); };
  ASSERT_THAT(read(), Not(HasSubstr("A shield")));

  world.Go("UIMainMenu/communication").Go("RestoreButton").Fill("ThreadID", topic).Go("restoreThread").Verdict();
  // Restoring the topic brings back its first text but not the message deleted on its own, which
  // needs its own id below.
  EXPECT_THAT(read(), testing::AllOf(HasSubstr("A shield"), Not(HasSubstr("helmet"))));
  world.Fill("MessageID", post).Go("restoreThreadMessage");
  EXPECT_THAT(read(), HasSubstr("helmet"));
}
