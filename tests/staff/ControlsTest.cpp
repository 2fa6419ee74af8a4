/*
 * Uses the edit controls that staff find on the ordinary screens, from cards and clans to
 * tournaments and wars, and compares the outcome with the server's records and the requests sent.
 * A sweep over the game's screens first checks that an ordinary player sees none of these
 * controls. Changes are measured against values taken beforehand, and where the record is edited
 * in place, a copy is needed for that. The last tests pass the device to an administrator who acts
 * as another player, shortly before that player's war or championship begins.
 */
#include "StaffWorld.h"
#include "cards/collection/CollectionRequest.h"
#include "data/Conf.h"
#include "data/DataPool.h"
#include "data/Player.h"
#include "harness/WarPath.h"
#include "net/Queue.h"
#include "platform/Device.h"
#include "practice/arena/Arena.h"
#include "practice/clan/Clan.h"
#include "practice/competitions/Championship.h"
#include "practice/war/War.h"
#include "pve/quests/UIQuestMissions.h"
#include "staff/AdminElementHide.h"
#include "staff/ModerAddDialog.h"
#include "staff/RevealObject.h"
#include "staff/desk/TempLogin.h"
#include "staff/desk/UIModerators.h"

TEST(EditControls, AnOrdinaryPlayerSeesNone) {
  GameWorld world("clan-leader");
  Conf::server_api = "http://127.0.0.1:27311";
  int seen = 0;
  // Goes through the states by number, which works as long as their values run from 0 without
  // gaps. A frame is run after the change so that the new screen can set up its controls before
  // they are searched.
  for (int number = 0; number < kGameStateCount; ++number) {
    if (static_cast<GameState>(number) == GameState::Login) continue;
    StateMachine::SetState(static_cast<GameState>(number));
    world.Frames(1);
    for (const Ref<RevealObject>& control : world.Root().GetAllBelow<RevealObject>(false)) {
      ++seen;
      EXPECT_FALSE(control->objects.empty()) << control->object().Path();
      for (const Ref<Object>& tool : control->objects) EXPECT_FALSE(tool->IsActive()) << tool->Path();
    }
    // Unlike the controls above, which may exist with their tools switched off, a tool with this
    // component must not be found at all for this player.
    for (const Ref<AdminElementHide>& tool : world.Root().GetAllBelow<AdminElementHide>(false))
      ADD_FAILURE() << tool->object().Path();
  }
  // Without this the test would pass if no control were found, since the checks in the loop would
  // then have nothing to look at.
  EXPECT_GT(seen, 10);
}

TEST(EditControls, ChangeACardAndGiveANewOne) {
  StaffWorld world("admin");
  // A copy, since the edits below change the card in the server's record. Quality and experience
  // are compared with it afterwards.
  practice::Card before = *world.Me().FindCard(40);
  world.Go("CommonPanelFooter_v05/sectors1").Go("slot1/my_button").Go("moderKind").Go("moderKind").Go("moderUp");
  EXPECT_EQ(world.Text("UICommonDialog/text"), "Повысить качество карты?");
  world.Go("UICommonDialog/button_1").Fill("expInput", "7").Go("moderExp").Go("moderGold");
  EXPECT_EQ(world.Text("goldCardText"), "Сделать золотой");
  EXPECT_EQ(world.Me().FindCard(40)->quality, before.quality + 1);
  EXPECT_EQ(world.Me().FindCard(40)->exp, before.exp + 7);

  // Counted just before the gift, so the earlier edits don't matter. The new card has to appear
  // both at the server and in the game's own collection.
  std::size_t owned = world.Me().cards.size();
  world.Back();
  world.Settle();
  world.Go("UICardColl/ModerButton/objects").Go("ModerCardContainer/card1/btn_choose");
  EXPECT_EQ(world.Me().cards.size(), owned + 1);
  EXPECT_EQ(DataPool::MyCards.cards.size(), owned + 1);
}

TEST(EditControls, GiveASpellAndTakeACardBack) {
  StaffWorld world("admin");
  world.Go("CommonPanelHeader/button_settings").Go("UIMainMenuSettings/buttons2").Go("cardBack_btn");
  world.Go("cardBack2/moderBack/objects").Go("CustomForm/apply");
  EXPECT_FALSE(world.Me().cardsBacks.contains(1));

  // Opens the spells through their request instead of walking there through the menus.
  Queue("SPELLS_REQUEST", &SpellsRequest::Send, world.Me().id, nullptr);
  world.Settle();
  world.Use("spell2/moderSpell/objects").Go("UICommonDialog/button_1");
  EXPECT_THAT(world.Me().spells, testing::Contains(2));
  // Once the player has the spell, the control for giving it has to be gone, so the same spell
  // can't be given from there again.
  EXPECT_FALSE(world.IsShown("spell2/moderSpell/objects"));
}

TEST(EditControls, ChangeAClan) {
  StaffWorld world("clan-admin");
  // Has to be a copy: the reference taken at the end leads to the clan as it has become, and
  // comparing that with itself would show no change.
  const practice::Clan before = *ClanOf(world.Me());
  world.Go("CommonPanelFooter_v05/sectors4").Go("buildings/bank").Go("moderBank/objects1").Go("ModerAddDialog/dec3");
  world.Go("ModerAddDialog/apply").Go("moderSign/objects").Go("CustomForm/inc1").Go("CustomForm/apply");
  world.Go("right_menu/buttons1").Go("moderDiamonds/objects").Go("CustomForm/apply").Go("UIClanTasks/task1/takeButton");
  world.Go("task1/fold").Fill("task1/countInput", "1").Go("task1/add").Go("UIClanTasks/close");
  world.Go("right_menu/buttons7").Go("UIClanAbout/objects2").Go("ModerAddDialog/inc1").Go("ModerAddDialog/apply");
  // The window may or may not have closed by itself after the change, so it is closed here if it
  // is still there. Left open, it could cover the menu used next.
  if (world.IsShown("UIClanAbout")) world.Go("UIClanAbout/close");
  world.Go("right_menu/buttons3").Go("member5/moderKick/objects").Go("CustomForm/apply");
  const practice::Clan& after = *ClanOf(world.Me());
  // The bank doesn't go below zero: 1000 gold become 100, and 500 become 0. The lines below then
  // check the experience, the task, the sign, the diamonds and the one member removed.
  EXPECT_EQ(after.gold, std::max(0, before.gold - 900));
  EXPECT_EQ(after.exp, before.exp + 100);
  EXPECT_EQ(after.tasks[0].user.count, 1);
  EXPECT_EQ(after.sign.buildLevel, 1);
  EXPECT_EQ(after.diamonds, before.diamonds + 1);
  EXPECT_EQ(after.members.size(), before.members.size() - 1);
}

TEST(EditControls, ChangeATaskAndTheStars) {
  StaffWorld world("admin");
  world.Go("UIMainMenu/quest_btn")
      .Go("UIQuests/daily")
      .Go("UIQuests/task3/fold")
      .Write("UIQuests/task3/countInput", "999999");
  // Taken after the number is typed but before it is added, so the difference found later comes
  // from the request and not from the typing.
  std::string before = world.Other("hero").Ask("/api/task").GetArray("tasks").ToString();
  world.Go("UIQuests/task3/add");
  EXPECT_EQ(world.server.LastAsked("/api/moder/taskAdd").Number("type"), 1);
  EXPECT_NE(world.Other("hero").Ask("/api/task").GetArray("tasks").ToString(), before);

  world.Go("UIQuests/close")
      .Go("UIMainMenu/arena_btn")
      .Go("moderArena/objects1")
      .Go("CustomForm/inc2")
      .Go("CustomForm/apply");
  // Leagues count downwards, so the added stars must have brought the player to a number below 12.
  EXPECT_LT(world.Me().State<practice::Standing>().league, 12);
}

TEST(EditControls, ChangeMissionsAndALegendsRating) {
  StaffWorld world("admin");
  world.Go("UIMainMenu/quest_btn").Go("UIQuests/missionButton").Go("moderMissions/objects2");
  EXPECT_FALSE(world.IsShown("UIQuests/items2/fold")) << "an empty slot has nothing to edit";
  world.Go("UIQuests/items1/fold").Fill("UIQuests/items1/countInput", "1").Go("UIQuests/items1/add");
  EXPECT_EQ(world.Find("UIQuests/items1")->Get<UIQuestMissions_Item>()->currentData.progress, 4);
  EXPECT_EQ(world.Other("hero").Ask("/api/task").GetObject("missions").GetInt("completed"), 12);

  // A reference to the server's own record: it is set here before the arena is opened, and the
  // same variable shows the edited rating afterwards. The league is set to kLegend because a
  // legend's rating is what this control edits, and applying the form unchanged adds 100.
  practice::Standing& standing = world.Me().State<practice::Standing>();
  standing.league = practice::Standing::kLegend;
  standing.rating = 400;
  world.Go("UIQuests/close").Go("UIMainMenu/arena_btn").Go("moderArena/objects2").Go("CustomForm/apply");
  EXPECT_EQ(standing.rating, 500);
}

TEST(EditControls, PassAndResetTheQualifyingDay) {
  StaffWorld world("admin");
  // Both steps ask for confirmation first. The flag is read at the server after each, so the reset
  // is checked on a day that has really been passed.
  world.Go("UIMainMenu/championship").Go("moderQuals").Go("UICommonDialog/button_1");
  EXPECT_TRUE(world.Me().State<practice::Contender>().hasQualified);
  world.Go("moderReset").Go("UICommonDialog/button_1");
  EXPECT_FALSE(world.Me().State<practice::Contender>().hasQualified);
}

TEST(AmountDialog, KeepsItsBoundsAndWantsAnId) {
  StaffWorld world;
  // Declared before the dialog is shown because the callback writes to it by reference.
  std::vector<int> applied;
  ModerAddDialog::Show(
      {.subjectLabel = "id", .defaultAmount = 5, .allowNegative = false, .onApplyWithSubject = [&](int id, int amount) {
         applied = {id, amount};
       }});
  world.Settle();
  // The amount starts at 5 and stops at 0 when the step down is larger, since negative amounts
  // aren't allowed here.
  EXPECT_EQ(world.Go("ModerAddDialog/dec2").Text("AmountInput"), "0");
  // 2147483600 is 47 below the largest int, so the next step up would overflow. The amount has to
  // stop at INT_MAX instead.
  world.Find("AmountInput")->Get<TextInput>()->SetText("2147483600");
  world.Go("ModerAddDialog/inc3").Go("ModerAddDialog/apply");
  // Without an id, apply hands nothing over. The dialog stays open with its amount, and once 4 is
  // filled in, the same amount arrives with it.
  EXPECT_THAT(applied, testing::IsEmpty());
  world.Fill("SubjectIdInput", "4").Go("ModerAddDialog/apply");
  EXPECT_THAT(applied, testing::ElementsAre(4, INT_MAX));
}

TEST(EditControls, GiveHonourAndALifeInTheTournament) {
  StaffWorld world("tournament");
  // The player keeps their place in the tournament and gets the rank in the server's record,
  // before the screen with the controls is opened.
  world.Me().rank = practice::Rank::Administrator;
  auto told = [&] { return world.Other("hero").Ask("/api/pvp/enter", {{"type", "1"}}).GetObject("tournament"); };
  // Kept from before the edits: 24 honour must be added on the label, and exactly one life in the
  // server's answer.
  JSONObject before = told();
  world.Go("UIMainMenu/tournament").Fill("honorInput", "24").Go("addHonor").Go("addLife");
  EXPECT_EQ(world.Text("tournament_honor/my_label"), std::to_string(before.GetInt("honor") + 24));
  EXPECT_EQ(told().GetInt("live"), before.GetInt("live") + 1);
}

TEST(EditControls, NameTheRoundOfAChampionshipsReward) {
  StaffWorld world("admin");
  // Gives the reward with the current choice and returns the type and the number of wins from the
  // request, so the checks concern what is sent and not what the labels show.
  auto give = [&] {
    TestServer::Question sent = world.Go("moderReward").server.LastAsked("/api/moder/rewardChamp");
    return std::pair(sent.Number("type"), sent.Number("countWin"));
  };
  EXPECT_EQ(world.Go("UIMainMenu/championship").Text("roundText"), "1/8");
  EXPECT_EQ(give(), std::pair(1, 0));
  // Two steps take the type from 1 to 3. One step of the round, from the "1/8" shown at first,
  // takes the number of wins sent from 0 to 5.
  world.Go("moderType").Go("moderType").Go("moderRound");
  EXPECT_EQ(give(), std::pair(3, 5));
  EXPECT_TRUE(world.IsShown("PresentGlow"));
}

TEST(EditControls, AQuickSecondTapIsAnotherStepButNoOtherReward) {
  StaffWorld world("admin");
  // The second tap comes 0.45 seconds after the first, and 2 more seconds let the requests go out.
  // Adding to a mission counts both taps, while the reward must be sent once, or a double tap
  // would give it twice.
  auto tapTwice = [&](const char* button, const char* operation) {
    world.Tap(button).Run(0.45);
    world.Tap(button).Run(2);
    return world.server.TimesAsked(operation);
  };
  world.Go("UIMainMenu/quest_btn").Go("UIQuests/missionButton");
  EXPECT_EQ(tapTwice("moderMissions/objects2", "/api/moder/missionCountAdd"), 2);
  world.Go("UIQuests/close").Go("UIMainMenu/championship");
  EXPECT_EQ(tapTwice("moderReward", "/api/moder/rewardChamp"), 1);
}

TEST(EditControls, AddGiftsAndPrestigeInAWar) {
  StaffWorld world("clan-war");
  world.Me().rank = practice::Rank::Administrator;
  WarPath::OpenCamp(world);
  world.Go("moderGifts/objects").Go("ModerAddDialog/inc3").Go("ModerAddDialog/apply");
  EXPECT_THAT(world.Text("CardsToGiveCountLabel"), testing::EndsWith(": 10"));
  // The steps build on each other: signing up, then the lobby, then the fight. The war has to be
  // over before the prestige panel is used below.
  for (auto step : {WarPath::SignUp, WarPath::ToLobby, WarPath::ToFight}) step(world);
  WarPath::EndFight(world, true);
  WarPath::TakeResult(world);
  world.Settle();
  WarPath::SleepThroughWar(world);
  world.Settle();
  // Tapping the form's input switches on the reward for the player too, which the request has to
  // carry as the text "True".
  world.Go("prestigePanel/positionToggle").Go("moderPrestige/objects").Go("CustomForm/Input").Go("CustomForm/inc3");
  world.Go("CustomForm/apply");
  EXPECT_EQ(world.server.LastAsked("/api/moder/addPrestige").Text("rewardUser"), "True");
  EXPECT_EQ(world.Text("topUsers1/nameLabel"), "Aldric");
}

TEST(EditControls, CopyAClansIdAndTheLinkToTheStaff) {
  StaffWorld world("clan-admin");
  world.Go("CommonPanelFooter_v05/sectors4").Go("UIClanHeader/objects");
  // The clipboard must hold the bare number of the clan, without a label around it.
  EXPECT_EQ(Device::Clipboard(), std::to_string(ClanOf(world.Me())->id));
  // The list of moderators is opened by its request, not through a menu.
  Queue("Moderators_List", &ModeratorsRequest::Send);
  world.Settle();
  world.Go("UIModerators/link");
  EXPECT_THAT(Device::Clipboard(), testing::HasSubstr("moderators"));
}

namespace {

/// The device changes hands: an administrator acts as its player, and leaves the competition that they signed up for.
void ActAndLeave(StaffWorld& world, const std::string& screen) {
  // The id is taken before the token is exchanged, because it tells the temporary login whom to
  // act as once the device belongs to the administrator.
  std::int64_t signedUp = world.Me().id;
  Player::token = world.NewPlayer("admin").token;
  world.GoTo(GameState::MainMenu).Settle();
  Queue("TEMP_LOGIN", &TempLogin::SendLogin, signedUp);
  world.Settle();
  world.Go("UIProfile/close").Run(8);  // the game calls the player in
  world.Go(screen + "/LeaveFightButton").Run(10);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
}

}  // namespace

TEST(EditControls, LeadOutOfAnothersWar) {
  StaffWorld world("clan-war");
  WarPath::OpenCamp(world);
  WarPath::SignUp(world);
  const auto& war = world.Practice().State<practice::war::Wars>().running;
  // Moves the clock to 28 seconds before the start: with 3600 seconds to go it is shifted by 3572.
  // That leaves time to change hands and log in before the player is called.
  world.Practice().Shift(world.Practice().SecondsUntil(war->Today().start) - 28);
  ActAndLeave(world, "UIClanWar");
}

TEST(EditControls, LeadOutOfAnothersChampionship) {
  StaffWorld world("championship-day");
  // Signing up comes first, because the start of the battle is read from the player's record
  // afterwards.
  world.Other("hero").Ask("/api/champ/request");
  const std::int64_t start = world.Me().State<practice::Contender>().battle.start;
  world.Practice().Shift(world.Practice().SecondsUntil(start) - 28);
  ActAndLeave(world, "UIChampionship");
}
