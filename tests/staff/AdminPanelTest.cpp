/*
 * Presses the buttons and switches of the administrator's panel on a test server and looks for
 * their effect in the server's record of the player, in the game's own copy or in the screen that
 * opens. Many tests begin with the panel already open and run its button handlers directly; taps
 * through the screen are kept for places where the way there matters. Grants are checked as one
 * long sequence on a single player, so their order is part of the test. Fights against the
 * computer are played up to the own turn, then ended or altered through the administrator's
 * buttons.
 */
#include "StaffWorld.h"
#include "app/debug/SceneMonitor.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "data/Sales.h"
#include "fight/screen/table/UIFight.h"
#include "practice/Catalog.h"
#include "practice/arena/Arena.h"
#include "practice/fight/Fights.h"
#include "practice/pve/Bosses.h"
#include "shell/AdminMode.h"
#include "shell/EventList.h"
#include "shell/TestingMode.h"
#include "shop/promo/UISpecialPromoAdmin.h"
#include "shop/screen/UIShop_v02.h"
#include "staff/AdminElementHide.h"

namespace {

// Building a Tester walks from the main menu into the panel, so a test can press its buttons at
// once. A test that needs another player or starts elsewhere uses StaffWorld itself.
struct Tester : StaffWorld {
  Tester() : StaffWorld("admin", {.testServer = true}) {
    Go("CommonPanelHeader/button_settings").Go("UIMainMenuSettings/admin_btn");
  }
  /// Quicker than a finger, for the many buttons.
  void Press(const std::string& button) {
    // Runs the handler of the button without a touch, so this doesn't show that the button can be
    // reached by a finger. The wait until idle lets the answer arrive before the caller checks
    // anything.
    Find("UIMainMenuSettingsAdmin/" + button)->Get<Button>()->onTap.Run();
    RunUntilIdle();
  }
  /// Until it is the own turn against the computer.
  void ToTheTable() {
    Press("fightWithBotArena");
    // The fight panel is looked up after the state has changed. Then the turn, the end of the
    // starting phase and a dealt spell card are awaited together, for at most 120 seconds, because
    // being on turn alone doesn't mean that the table is ready.
    RunUntilState(GameState::FightPvP);
    Ref<UIFight> table = PanelOf<UIFight>();
    RunUntil([&] { return table->MyTurn() && !table->waiting_starting && table->gm_my->getSpellCard(); }, 120);
    Run(4);
  }
  // Changes the text and nothing else; the value is used when a button is pressed.
  void Put(const std::string& input, const char* text) { Find(input)->Get<TextInput>()->SetText(text); }
};

}  // namespace

TEST(AdminPanel, EveryGrantDoesWhatItSays) {
  Tester world;
  using Me = const practice::Player&;
  // A null input means that the button needs no value. The check gets the server's player, not
  // what the panel shows.
  struct Case {
    const char *input, *text, *button;
    std::function<bool(Me)> holds;
  };
  // A smaller number is a higher league: in the cases below leagueUp goes from 7 to 6 and
  // leagueDown back to 7.
  auto league = [](Me me) { return me.State<practice::Standing>().league; };
  // One player goes through the cases from top to bottom, so many results build on the case
  // before. "many" is no number and leaves the keys at 14, then 6 more make 20. Shards of card 40
  // go from 8 to 10 to 110, with the card id still in its field from the earlier case. All cards
  // are given a second time after the reset so that refreshCards has a large collection to shrink.
  // Moving or adding a case changes what the later ones must expect.
  const Case cases[] = {
      {"inputGold", "50", "giveGold", [](Me me) { return me.gold == 12500; }},
      {"inputSilver", "800", "giveSilver", [](Me me) { return me.silver == 349000; }},
      {"inputKeys", "many", "giveKeys", [](Me me) { return me.keys == 14; }},
      {"inputKeys", "6", "giveKeys", [](Me me) { return me.keys == 20; }},
      {"inputPlayerLevel", "20", "setPlayerLevel", [](Me me) { return me.level == 20; }},
      {nullptr, nullptr, "levelUp", [](Me me) { return me.level == 21; }},
      {"inputLeague", "7", "setLeague", [&](Me me) { return league(me) == 7; }},
      {nullptr, nullptr, "leagueUp", [&](Me me) { return league(me) == 6; }},
      {nullptr, nullptr, "leagueDown", [&](Me me) { return league(me) == 7; }},
      {"inputLevel", "5", "setCardLevel", [](Me me) { return me.cards[0].level == 5; }},
      {"inputEvolution", "2", "setCardEvolution", [](Me me) { return me.cards[0].evolution == 2; }},
      {"inputQuality", "1", "setCardQuality", [](Me me) { return me.cards[0].quality == 1; }},
      {"inputRandomCards", "2", "giveRandomCards", [](Me me) { return me.cards.size() == 38; }},
      {nullptr, nullptr, "giveAllCards", [](Me me) { return me.cards.size() > 40; }},
      {nullptr, nullptr, "maximizeAllCards", [](Me me) { return me.cards[0].level > 12; }},
      {nullptr, nullptr, "minimizeAllCards", [](Me me) { return me.cards[0].level == 1; }},
      {"inputCardId", "40", "giveCardParticles", [](Me me) { return me.ShardsOf(40) == 8; }},
      {"inputCardParticlesCount", "2", "giveCardParticles", [](Me me) { return me.ShardsOf(40) == 10; }},
      {nullptr, nullptr, "giveCardsParticles", [](Me me) { return me.ShardsOf(40) == 110; }},
      {nullptr, nullptr, "removeSpells", [](Me me) { return me.spells.empty(); }},
      {"inputSpellId", "2", "giveSpell", [](Me me) { return me.spells == std::vector{2}; }},
      {nullptr, nullptr, "giveAllSpells", [](Me me) { return me.spells.size() > 5; }},
      {nullptr, nullptr, "giveAllItems", [](Me me) { return me.ItemsOf(1) == 112; }},
      {nullptr, nullptr, "giveAllGems", [](Me me) { return me.GemsOf(6, 2) == 100; }},
      {nullptr, nullptr, "deleteConsumables", [](Me me) { return me.ItemsOf(11) == 0; }},
      {"inputConsumablesCount", "4", "giveConsumables", [](Me me) { return me.ItemsOf(11) == 4; }},
      {nullptr, nullptr, "giveRandomConsumable", [](Me me) { return me.ItemsOf(11) == 5; }},
      {nullptr, nullptr, "shift2592000", [](Me me) { return me.premiumId == 0; }},
      {nullptr, nullptr, "resetCardCollection", [](Me me) { return me.cards.size() < 10; }},
      {nullptr, nullptr, "giveAllCards", [](Me me) { return me.cards.size() > 40; }},
      {nullptr, nullptr, "refreshCards", [](Me me) { return me.cards.size() < 10; }},
  };
  // Stays subscribed during the whole loop, so an error answer fails the test even when the check
  // of that case would hold. This also covers "many", which must change nothing without raising an
  // error.
  Subscription refusals = EventList::ServerError.Subscribe([](int code) { ADD_FAILURE() << "refused with " << code; });
  for (const Case& one : cases) {
    if (one.input) world.Put(one.input, one.text);
    world.Press(one.button);
    EXPECT_TRUE(one.holds(world.Me())) << one.button;
  }
}

TEST(AdminPanel, ClosesAChapterAndRunsATournament) {
  Tester world;
  world.Press("closeChapter");
  EXPECT_EQ(practice::StarsOn(world.Me(), 13), 3);

  // Asks the server directly what a player is told on entering, so the checks don't depend on the
  // panel having been refreshed.
  auto told = [&] { return world.Other("hero").Ask("/api/pvp/enter", {{"type", "1"}}).GetObject("tournament"); };
  // The first entry is written as a pair to give the list its type; the ones in plain braces take
  // it over. The tournament is opened again at the end because the rules and the fight below need
  // it running.
  for (auto [button, isOpen] :
       {std::pair("startTournament", true), {"finishTournament", false}, {"startTournament", true}}) {
    world.Press(button);
    EXPECT_EQ(told().GetBoolean("started"), isOpen) << button;
  }
  // The type is read again after the last start, so a change made by starting the tournament isn't
  // taken for a change of its rules.
  int before = told().GetInt("type");
  world.Press("changeTournamentRules");
  EXPECT_NE(told().GetInt("type"), before);
  world.Press("fightWithBotTournament");
  world.RunUntilState(GameState::FightPvP);
}

TEST(AdminPanel, StepsThroughAWeekAndCutsTheLine) {
  Tester world;
  std::int64_t before = world.Practice().Time();
  world.Use("days7button").Run(12);
  // Whole days are compared. The seconds that run meanwhile vanish in the division: 7 * 86400 + 12
  // is 604812, which still gives 7.
  EXPECT_EQ((world.Practice().Time() - before) / (24 * 3600), 7);

  world.Press("sceneMonitor");
  EXPECT_TRUE(SceneMonitor::instance->object().IsActive());
  world.Press("tutorialSettings");
  EXPECT_TRUE(world.IsShown("currentTutorialLabel"));

  int gold = PanelData::current.gold;
  world.Put("inputGold", "50");
  // This button is a switch: the first press makes requests fail, the second one further down lets
  // them through again.
  world.Press("failAllRequests");
  // The handler is run without Press, which would wait until the game is idle. Here a fixed 5
  // seconds pass while the request fails, and the gold in the game's copy must not move.
  world.Find("giveGold")->Get<Button>()->onTap.Run();
  world.Run(5);
  EXPECT_EQ(PanelData::current.gold, gold);
  world.Press("failAllRequests");
  world.Press("giveGold");
  // Asks for more gold, not for exactly 50 more, so the check holds whether or not the failed
  // grant is made up for later.
  EXPECT_GT(PanelData::current.gold, gold);
  world.CheckHeader();
}

TEST(AdminPanel, MakesAPlainTesterASupporter) {
  // On a test server the panel opens for this player without the administrator's account. The
  // switch has to work both ways: rights go to 2 and back to 0.
  StaffWorld world("veteran", {.testServer = true});
  world.Go("CommonPanelHeader/button_settings").Go("UIMainMenuSettings/admin_btn").Use("support_mode_toggle");
  EXPECT_EQ(Player::rights, 2);
  world.Use("support_mode_toggle");
  EXPECT_EQ(Player::rights, 0);
}

TEST(AdminMode, TheTestPanelStaysClosed) {
  Tester world;
  world.Go("UIMainMenuSettingsAdmin/close").Go("testPanel/open").Go("to_test").Go("UITestPanel/close");
  // After the visit to the test panel, the settings button has to open the administrator's window
  // again, or its close button couldn't be tapped here.
  world.Go("CommonPanelHeader/button_settings").Go("UIMainMenuSettingsAdmin/close");
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
}

TEST(AdminPanel, ItsSwitchesAreSentOnceAndKept) {
  Tester world;
  EXPECT_TRUE(IsAdminMode()) << "by itself, the first time";
  world.Use("admin_mode_toggle");
  // The tool is added while the mode is off and must hide at once. It must then come back by
  // itself, so it has to learn of the switch even while it is inactive.
  Object& tool = world.Root().AddChild("tool");
  tool.Add<AdminElementHide>();
  EXPECT_FALSE(tool.IsActive());
  world.Use("admin_mode_toggle");
  EXPECT_TRUE(tool.IsActive());

  world.Use("testing_mode").Use("support_mode_toggle");
  EXPECT_TRUE(TestingMode::IsModeActive());
  EXPECT_EQ(world.server.TimesAsked("/api/admin/toggleTestMode"), 1);
  EXPECT_EQ(world.server.TimesAsked("/api/admin/toggleSupportRights"), 0) << "an administrator has them";

  // Closing and reopening the settings leads straight to the administrator's window. The way to
  // the plain settings is its own button.
  world.Go("UIMainMenuSettingsAdmin/close").Go("CommonPanelHeader/button_settings");
  EXPECT_TRUE(world.IsShown("UIMainMenuSettingsAdmin"));
  world.Use("normalSettingsOpen");
  EXPECT_EQ(StateMachine::State(), GameState::MainMenuSettings);
}

TEST(AdminPanel, LogsInByNameAndOut) {
  Tester world;
  // The account known to the test as "offender" carries the name typed here, so a login by name
  // must end with that account's token. After logging out the token must be another one.
  world.Fill("Login_InputField", "Grimble").Use("UIMainMenuSettingsAdmin/login");
  EXPECT_EQ(Player::token, world.Other("offender").token);
  world.Use("UIMainMenuSettingsAdmin/logout");
  EXPECT_TRUE(world.IsShown("UILogin/admin_btns"));
  EXPECT_NE(Player::token, world.Other("offender").token);
}

TEST(AdminMode, ChoosesTheTierOfTheSpecialOffer) {
  StaffWorld world("admin", {.testServer = true});
  // The special sale is set at the server before the shop is opened, so the shop finds a sale
  // whose tier can be changed. One step up in the dialog then has to end at saleId 2.
  world.Other("hero").Ask("/api/admin/changeSpecialSale", {{"typeId", "1"}});
  world.Go("CommonPanelFooter_v05/sectors0");
  world.Root().GetBelow<UISpecialPromoAdmin>()->ShowSelectNominalDialog();
  world.Settle();
  world.Go("ModerAddDialog/inc1").Go("ModerAddDialog/apply");
  EXPECT_EQ(UIShop_v02::panel_data->sale_special->saleId, 2);
}

TEST(AdminMode, AddsManaOnBothEnds) {
  Tester world;
  world.ToTheTable();
  // The server's fight is looked up after ToTheTable, since there is none before that.
  practice::Referee& fight = *practice::FightOf(world.Me());
  practice::Catalog::InFights cards(world.Practice().Cards());
  int before = PanelOf<UIFight>()->gm_my->getMana();
  world.Tap("UIFight/addMana").Run(1);
  EXPECT_EQ(PanelOf<UIFight>()->gm_my->getMana(), before + 100);
  // The 100 mana must arrive in the server's engine as well as at the table, and both must count
  // the same step. Otherwise the two ends would disagree about the moves that follow.
  EXPECT_EQ(fight.Engine(fight.SideOf(world.Me())).getMana(), before + 100);
  EXPECT_EQ(PanelOf<UIFight>()->CountStep(), fight.Engine(fight.First()).getGameRound()->getCountStep());
  // The addition is recorded as a move of its own, with the amount of 100 in the place of the
  // targets.
  EXPECT_THAT(fight.Recording().GetArray("lastMove").ToString(), testing::HasSubstr(R"("act":5,"targets":[100])"));
}

// The stars are the change that the ending brings, not the total: a player with 3 stars has 4
// after killAll and 2 after leaving.
struct EndOfAFight {
  const char* button;
  GameState leadsTo;
  int stars;
};
struct AdminFight : testing::TestWithParam<EndOfAFight> {};

TEST_P(AdminFight, EndsAsItsButtonSays) {
  Tester world;
  // Read before the fight begins, so the comparison at the end covers the whole fight.
  int stars = world.Me().State<practice::Standing>().stars;
  world.ToTheTable();
  world.Tap("UIFight/button_settings").Run(1).Tap(std::string("UIFightSettingsAdmin/") + GetParam().button);
  // Waits for both conditions, because the screen can change at another moment than the flag that
  // marks a running fight.
  world.RunUntil([&] { return !Player::inFight && StateMachine::State() == GetParam().leadsTo; });
  EXPECT_EQ(world.Me().State<practice::Standing>().stars, stars + GetParam().stars);
}

// The button's name becomes the name of the test. GoogleTest takes letters, digits and underscores
// there and wants the names to be unique, so a button with another character in its name can't be
// used as it stands.
INSTANTIATE_TEST_SUITE_P(, AdminFight,
                         testing::Values(EndOfAFight{"killAll", GameState::RewardTemp, 1},
                                         EndOfAFight{"killFast", GameState::MainMenu, 1},
                                         EndOfAFight{"leave_btn_sprite", GameState::RewardTemp, -1}),
                         [](const auto& end) { return end.param.button; });
