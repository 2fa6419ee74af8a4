/*
 * Drives the main menu inside a simulated game and checks labels, visibility, states and the
 * number of requests the server got. Most tests build a Hub, then change client state or the
 * practice player, call a setter or tap, and let simulated time run before they look. Order
 * matters: setters such as Set() or SetNewsIco() read the state at the moment of the call, so the
 * state is changed first. Objects are found by name or by a path, and texts are compared as the
 * player reads them, in Russian. A few tests work on a plain GameWorld, which keeps the level that
 * the situation gives.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "data/Bosses.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "engine/layout/Layout.h"
#include "net/ActionManager.h"
#include "net/Hooks.h"
#include "net/session/MainMenuRequest.h"
#include "platform/StandIn.h"
#include "practice/Game.h"
#include "practice/clan/Clan.h"
#include "reward/screen/UIReward_v03.h"
#include "screens/menu/hub/MenuHalls.h"
#include "screens/menu/hub/UICommunicationPanel.h"
#include "screens/menu/hub/UIMainBackground.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "screens/menu/hub/UIMainMenuClanDonate.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "shell/MainMenu.h"
#include "shell/StateMachine.h"
#include "text/TimeTools.h"
#include "ui/toolkit/hints/Bubble.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// There are two players here. `player` is the client's copy, and a change to it counts at the next
// tap or setter. Me() is the practice side's, and a change to it reaches the menu only with a
// later answer.
struct Hub : GameWorld {
  Ref<UIMainMenu> menu;
  PanelData& player = PanelData::current;

  // The game is built unstarted so that the level is in place before Start(); the menu panel is
  // looked up after that.
  explicit Hub(const std::string& situation = "beginner") : GameWorld(situation, {.start = false}) {
    Me().level = 17;
    Start();
    menu = PanelOf<UIMainMenu>();
  }

  /// What the hint says after a tap; empty without one.
  std::string HintAt(Path button) {
    // A bubble left over from an earlier tap would otherwise be taken for the answer to this one.
    Bubble::Close();
    Tap(button);
    return Bubble::IsActive() ? Text("bubble_text") : "";
  }
};

}  // namespace

TEST(MainMenu, ShowsAllThatTheMainStateTells) {
  Hub hub("raider");
  // Only the beginning is compared, so whatever follows the minutes does not matter.
  EXPECT_TRUE(hub.Text("labelChampionshipTimer").starts_with("24м"));
  EXPECT_EQ(hub.Text("labelExplorationTimer"), "1ч 23м");
  EXPECT_EQ(hub.Text("labelTowersTimer"), "2ч 29м");
  EXPECT_EQ(hub.Text("labelClanWarTimer"), "") << "for members of a clan only";
  EXPECT_EQ(hub.Text("labelChampionship"), "!");
  EXPECT_EQ(hub.Text("tournamentLivesValue"), "4");
  EXPECT_EQ(hub.Text("label_sale_timer"), "11ч 59м");
  EXPECT_EQ(hub.Text("textBubble"), "340");
  EXPECT_EQ(hub.Text("questsValue"), "3");
  EXPECT_EQ(hub.Text("labelCommunicationsNew"), "5");
  EXPECT_TRUE(hub.IsShown("arenaPlus"));
  EXPECT_FALSE(hub.IsShown("cardFest"));
  // The championship, whose timer has a text, stands on the tall back; the clan war, whose timer
  // is empty, keeps the ordinary one.
  EXPECT_EQ(hub.menu->spriteChampionshipBack->Height(), UIMainMenu::kTallBackHeight);
  EXPECT_EQ(hub.menu->spriteClanWarBack->Height(), UIMainMenu::kBackHeight);
  EXPECT_THAT(Layout::Mistakes(), IsEmpty());
}

TEST(MainMenu, TwoTapsSendOneRequest) {
  Hub hub;
  // The answer is held back for half a second so that the second tap falls while the first request
  // is still on its way.
  hub.server.DelayNext("/api/champ", 0.5);
  hub.Tap("championship").Tap("championship");
  hub.RunUntilState(GameState::ChampionshipEnter);
  EXPECT_EQ(hub.server.TimesAsked("/api/champ"), 1);
}

TEST(MainMenu, TheArenaIsOneTapAway) {
  Hub hub("veteran");
  hub.Tap("arena_btn").Run(2);
  EXPECT_EQ(StateMachine::State(), GameState::FightPvPWait_v02);
}

TEST(MainMenu, AGateThatIsClosedExplainsItself) {
  Hub hub;
  EXPECT_EQ(hub.HintAt("clanWar"), "Чтобы участвовать в Битве Кланов, вступите в клан");
  // The level is changed in the client's copy alone. At level 1 the hint names level 2, and at
  // exactly level 2 the gate is open, so the limit itself counts as reached.
  hub.player.level = 1;
  EXPECT_EQ(hub.HintAt("PresentButton"), "Откроется на 2 уровне. Сражайтесь в Приключениях, чтобы его поднять!");
  hub.player.level = 2;
  EXPECT_EQ(hub.HintAt("PresentButton"), "");
  // The tap inside HintAt() has already gone through the open gate; what is left is to wait for
  // the state it leads to.
  hub.RunUntilState(GameState::Shop);
}

TEST(MainMenu, TheOthersTakeTheRoomOfClosedTowers) {
  Hub hub;
  MenuHalls::SetTowers(JSONObject::Parse(R"({"available": false})"));
  EXPECT_FALSE(hub.IsShown("towerObject"));
  // Measured while the towers are closed, so this is the wide case. Once they are back, the clan
  // war has to be narrower than this.
  int width = hub.Find("clanWar")->widget()->Width();
  MenuHalls::SetTowers(JSONObject::Parse(R"({"available": true, "endDate": 0})"));
  EXPECT_TRUE(hub.IsShown("towerObject"));
  EXPECT_LT(hub.Find("clanWar")->widget()->Width(), width);
}

TEST(MainMenu, NewsAndContestsNeverStandTogether) {
  Hub hub;
  struct Case {
    int news, contests, level;
    bool isSaved, showsNews, showsContests;
  };
  // With 3 news and 2 contests at level 5 the news win. At level 4 neither shows. Without news the
  // contests get the place, but not for a player who has not saved the game.
  for (const Case& now : {Case{3, 2, 5, true, true, false}, Case{3, 2, 4, true, false, false},
                          Case{0, 2, 5, true, false, true}, Case{0, 2, 5, false, false, false}}) {
    Player::newNewsId = now.news;
    Player::unreadCompetitionsCount = now.contests;
    hub.player.level = now.level;
    hub.player.player_saved = now.isSaved;
    // The statics do nothing by themselves; this call reads them and sets both buttons.
    UIMainMenu::SetNewsIco();
    EXPECT_EQ(hub.IsShown("btnNews"), now.showsNews);
    EXPECT_EQ(hub.IsShown("btnCompetitions"), now.showsContests);
  }
  Player::newNewsId = 4;
  // With newNewsId at 4, an unreadNews of 0 counts as none, 1 counts as all 4, and 57 counts as a
  // single one.
  for (auto [thread, shown] : {std::pair{0, 0}, {1, 4}, {57, 1}}) {
    Player::unreadNews = thread;
    EXPECT_EQ(UIMainMenu::newsCount(), shown);
  }
}

TEST(MainMenu, NothingDistractsAPlayerWhoHasJustBeatenTheFirstBoss) {
  Hub hub;
  Bosses::beaten = 1;
  // Both setters run again at each call because they decide on visibility when called: a change of
  // Bosses::beaten alone would not bring the marks out.
  auto marks = [&] {
    hub.menu->SetPrizesCount(2);
    hub.menu->SetNewCommunicationNumber(*hub.menu->labelCommunicationsNew, 5);
    return std::pair(hub.IsShown("prize_count_label"), hub.IsShown("labelCommunicationsNew"));
  };
  EXPECT_EQ(marks(), std::pair(false, false));
  Bosses::beaten = 2;
  EXPECT_EQ(marks(), std::pair(true, true));
  // Zero hides the label but does not rewrite it, so the text is still the 2 from before.
  hub.menu->SetPrizesCount(0);
  EXPECT_FALSE(hub.IsShown("prize_count_label"));
  EXPECT_EQ(hub.Text("prize_count_label"), "2");
}

TEST(MainMenu, TheRightColumnLeavesNoGaps) {
  GameWorld world("beginner");
  // The column is built by hand with three plain children, so the places depend on the panel's own
  // arithmetic and not on the real menu.
  Object& column = world.Root().AddChild("column");
  auto& panel = column.Add<UIMainMenuRightPanel>();
  for (const char* name : {"a", "b", "c"}) column.AddChild(name);
  // Lays the column out anew and returns the heights of the active buttons from top to bottom;
  // hidden ones are left out of the list.
  auto places = [&] {
    panel.ResetPositions();
    std::vector<float> places;
    for (const Ref<Object>& button : panel.buttons())
      if (button->IsActive()) places.push_back(button->position.y);
    return places;
  };
  // The first button stands at 30 and each next one 110 lower: 30, -80, -190. With "b" hidden, "c"
  // moves up to -80.
  EXPECT_THAT(places(), ElementsAre(30, -80, -190));
  panel.SetButtonActive("b", false);
  EXPECT_THAT(places(), ElementsAre(30, -80));
  // The indent of 60 belongs to "a", which drops from 30 to -30; "c" keeps its distance of 110 and
  // lands at -140.
  column.Child(0).Add<UIMainMenuRightButtonCustomHeight>().customTopIndent = 60;
  EXPECT_THAT(places(), ElementsAre(-30, -140));
}

TEST(MainMenu, TheSafeCountsDownWithoutJumpsAndGoesWithItsOffer) {
  Hub hub;
  UIMainMenuSafe& safe = *hub.menu->safe();
  // Plays a server answer about the safe. The time left is sent in milliseconds, while secondsLeft
  // counts seconds: 3600 goes out as 3600000.
  auto tell = [&](int seconds, int value) {
    JSONObject user = JSONObject::Parse(
        R"({"depositSale": {"id": 1, "frozen": false, "expired": false, "entries": {"GOLD": {"maximum": 600}}}})");
    JSONObject sale = user.GetObject("depositSale");
    sale.Add("timeLeft", seconds * 1000);
    sale.Add("entries", JSONObject().Add("GOLD", JSONObject().Add("value", value).Add("maximum", 600)));
    hub.menu->SetSafe(JSONObject().Add("depositSale", sale));
  };
  tell(3600, 340);
  EXPECT_EQ(hub.Text("textBubble"), "340");
  EXPECT_TRUE(safe.CheckSafeReward());
  // The value equals the maximum of 600, so the word for full replaces the number, the gold icon
  // goes and no reward fits in any more. The time is just 4 seconds off the running countdown,
  // which is therefore kept.
  tell(3596, 600);
  EXPECT_EQ(safe.secondsLeft, 3600) << "within the tolerance the countdown goes on";
  EXPECT_EQ(hub.Text("textBubble"), "Полон!");
  EXPECT_FALSE(hub.IsShown("SafeMenuElement/gold"));
  EXPECT_FALSE(safe.CheckSafeReward());

  // Two seconds are far from the 3600 that are running, so this time the countdown is replaced,
  // and it runs out within the next 2.5 seconds.
  tell(2, 340);
  hub.Run(2.5);
  EXPECT_FALSE(hub.IsShown("SafeMenuElement"));
  // An answer without a depositSale also leaves no offer started.
  hub.menu->SetSafe(JSONObject());
  EXPECT_FALSE(safe.isPrormoStarted);
}

TEST(MainMenu, TheSafeShowsHowARewardFillsIt) {
  Hub hub("veteran");
  UIMainMenuSafe& safe = *hub.menu->safe();
  int filled = safe.panel_data.value + 30 * safe.panel_data.multiplier;
  // With a multiplier of zero the expected number would equal the old one, and finding it on the
  // screen would prove nothing.
  ASSERT_GT(filled, safe.panel_data.value);
  safe.SafeAction(30);
  hub.Run(12);
  EXPECT_EQ(StateMachine::State(), GameState::RewardTemp);
  std::vector<std::string> shown;
  // All labels of the panel are gathered and one with the number is enough, so the check does not
  // depend on which label shows it.
  for (const Ref<Label>& label : PanelOf<UIReward_v03>()->object().GetAllBelow<Label>(false))
    shown.push_back(label->PlainText());
  EXPECT_THAT(shown, testing::Contains(testing::HasSubstr(std::to_string(filled))));
}

TEST(MainMenu, TheOfferOnSaleIsTheStarterPackThenWhatIsNotBoughtYet) {
  Hub hub;
  struct Case {
    const char* answer;
    std::optional<int> end;
  };
  // The cases go down the ranking: "sale" beats the list (90, not 50), the first list entry not
  // complete beats the special sale (70, not 20), and the special sale comes last. When that is
  // complete too, or the answer is empty, the button is hidden.
  for (const Case& now :
       {Case{R"({"sale": {"end": 90}, "salesList": [{"end": 50}]})", 90},
        Case{R"({"salesList": [{"end": 50, "complete": true}, {"end": 70}], "specialSale": {"end": 20}})", 70},
        Case{R"({"salesList": [{"end": 50, "complete": true}], "specialSale": {"end": 20}})", 20},
        Case{R"({"specialSale": {"end": 20, "isComplete": true}})", {}}, Case{"{}", {}}}) {
    MenuHalls::SetSales(JSONObject::Parse(now.answer));
    EXPECT_EQ(hub.IsShown("sale_btn"), now.end.has_value()) << now.answer;
    // Without an offer there is no end to compare, and reading the empty optional would be
    // undefined.
    if (now.end) EXPECT_EQ(hub.menu->sale_controller()->secondsLeft, *now.end) << now.answer;
  }
}

TEST(MainMenu, AClanInvitationWaitsForWhoIsInAnotherWindow) {
  for (GameState window : {GameState::CommunicationPanel, GameState::MainMenuSettings, GameState::MainMenu}) {
    Hub hub("veteran");
    if (window == GameState::MainMenu) hub.Settle().Back();  // the question whether to leave
    else hub.GoTo(window).Settle();
    // Set on the practice side, so the client first has to hear of it; 62 seconds are allowed for
    // that here and again below.
    hub.Me().State<practice::ClanLife>().invitedBy = 2;
    hub.Run(62);
    EXPECT_FALSE(hub.IsShown("clan_invite/accept"));
    // Closes the window, or the question whether to leave, and the invitation may then come up.
    hub.Back().Run(0.5);
    EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
    EXPECT_FALSE(hub.IsShown("exit_game_dialog"));
    hub.RunUntilShown("clan_invite/accept", 62);
  }
}

TEST(MainMenu, AClanInvitationTakesNoTapThatWasMeantForTheTileBelowIt) {
  GameWorld world("clan-invited");
  world.Back();
  world.Go("UIMainMenu/quest_btn").Back().RunUntilShown("clan_invite/accept");
  // The window has appeared at this very moment, so a finger may still be aiming at the tile
  // below. This tap must send nothing, while the same tap a second later is accepted.
  world.Tap("clan_invite/accept").Run(1);
  EXPECT_EQ(world.server.TimesAsked("/api/clan/acceptInvite"), 0);
  world.Tap("clan_invite/accept").Run(1);
  EXPECT_EQ(world.server.TimesAsked("/api/clan/acceptInvite"), 1);
}

TEST(MainMenu, AClanInvitationShowsWhatTheClanGivesOrIsDeclinedForThePlayer) {
  Hub hub;
  // Fixed empty answers let both requests succeed whatever the practice game knows of this clan.
  hub.server.Answer("/api/clan/acceptInvite", "{}");
  hub.server.Answer("/api/clan/declineInvite", "{}");
  hub.player.clan_invite = ClanUser(JSONObject::Parse(
      R"({"clanId": 5, "clanName": "Vale", "clanBuilds": [{"id": 4, "bonus": 12, "bonusTower": 300}, {"id": 5, "bonus": 1}]})"));
  hub.menu->Set();
  EXPECT_EQ(hub.Text("clan_invite/text"), "Вас приглашают в клан\n\"Vale\"");
  EXPECT_THAT(hub.Text("bonus_text"), testing::HasSubstr("+12% к серебру на Арене"));
  EXPECT_THAT(hub.Text("bonus_text"), testing::HasSubstr("+300"));
  // The building with id 5 has a bonus of 1 that must not be listed. The "+12%" above cannot match
  // by accident, because its 1 is followed by a 2.
  EXPECT_THAT(hub.Text("bonus_text"), testing::Not(testing::HasSubstr("+1%")));
  // One building remains and both its bonuses are zero, so the whole bonus area has to disappear
  // and not show "+0".
  hub.player.clan_invite.buildings.resize(1);
  hub.player.clan_invite.buildings[0].bonus = hub.player.clan_invite.buildings[0].bonusTower = 0;
  hub.menu->Set();
  EXPECT_FALSE(hub.IsShown("clan_invite/bonusGround")) << "a young clan gives nothing yet";
  // The second of waiting is needed because a window that has just appeared takes no tap.
  hub.Run(1).Tap("clan_invite/accept").Run(0.5);
  EXPECT_FALSE(hub.IsShown("clan_invite"));

  UIMainMenuSettings::SetNotifications(false);  // the master switch alone
  // With notifications off, Set() shows no window and the invitation is declined without a tap:
  // one declineInvite is counted below, and acceptInvite stays at one.
  hub.menu->Set();
  hub.Run(0.5);
  EXPECT_FALSE(hub.IsShown("clan_invite"));
  EXPECT_EQ(hub.server.TimesAsked("/api/clan/acceptInvite"), 1);
  EXPECT_EQ(hub.server.TimesAsked("/api/clan/declineInvite"), 1);
}

TEST(MainMenu, TheBackKeyAsksWhetherToLeaveAndTakesTheQuestionBack) {
  Hub hub;
  hub.Back();
  EXPECT_TRUE(hub.IsShown("exit_game_dialog"));
  hub.Back();
  EXPECT_FALSE(hub.IsShown("exit_game_dialog"));
}

TEST(MainMenu, TheCastleMovesAlongWithTheMenu) {
  Hub hub;
  Ref<Object> castle = PanelOf<UIMainBackground>()->visualRoot;
  hub.menu->object().position = {-40, 0};
  // One frame is enough for the background to take over the menu's position.
  hub.Frames(1);
  EXPECT_EQ(castle->position, Vec2(-40, 0));
}

TEST(CommunicationPanel, TellsWhatIsUnreadAndWhoMayTalk) {
  Hub hub;
  for (const char* path : {"/api/chat", "/api/post", "/api/support"}) hub.server.Answer(path, "{}");
  Player::newMailsCount = 3;
  // A count of zero hides the label; it does not show "0".
  Player::newChatCount = 0;
  hub.Tap("communication").Run(1);
  ASSERT_EQ(StateMachine::State(), GameState::CommunicationPanel);
  EXPECT_EQ(hub.Text("labelMailsNew"), "3");
  EXPECT_FALSE(hub.IsShown("labelChatNew"));
  EXPECT_FALSE(hub.IsShown("RestoreButton"));

  const char* later = "Откроется позже";
  const char* save = "Чтобы общаться и читать новости, сохраните игру.";
  struct Case {
    bool isSaved, isSilent;
    const char *chat, *mail;
  };
  // Silence closes the chat but not the mail, an unsaved game closes both with the same hint, and
  // support stays open in all three cases.
  for (const Case& now : {Case{true, false, "", ""}, Case{true, true, later, ""}, Case{false, false, save, save}}) {
    hub.player.player_saved = now.isSaved;
    Player::notTalk = now.isSilent;
    EXPECT_EQ(hub.HintAt("UICommunicationPanel/chat"), now.chat);
    EXPECT_EQ(hub.HintAt("UICommunicationPanel/mail"), now.mail);
    EXPECT_EQ(hub.HintAt("UICommunicationPanel/support"), "");
    hub.Run(0.5);
  }
  // The counts follow from the three rounds above: support was open in each, the chat in the first
  // alone, the mail in the first two.
  EXPECT_EQ(hub.server.TimesAsked("/api/support"), 3);
  EXPECT_EQ(hub.server.TimesAsked("/api/chat"), 1);
  EXPECT_EQ(hub.server.TimesAsked("/api/post"), 2);
}

TEST(ClanDonation, AsksAgainUntilThePlayerHasAnswered) {
  Hub hub;
  hub.server.Answer("/api/clan/addGold", "{}");
  auto& prompt = hub.Open<UIMainMenuClanDonate>();
  // One gold short of the 10 that are asked for. OnDonate() then closes the prompt without a
  // request and without counting as an answer, so Set(false) may bring it up again.
  hub.player.gold = 9;
  prompt.Set(true);
  prompt.OnDonate();
  EXPECT_FALSE(prompt.object().IsActive());
  hub.player.gold = 10;
  prompt.Set(false);
  EXPECT_TRUE(prompt.object().IsActive()) << "there was too little gold; the clan still asks";
  prompt.OnDonate();
  hub.Run(0.5);
  // Now the donation has gone through, and the same call leaves the prompt closed.
  prompt.Set(false);
  EXPECT_FALSE(prompt.object().IsActive());
  EXPECT_EQ(hub.server.TimesAsked("/api/clan/addGold"), 1);
  EXPECT_EQ(hub.server.LastAsked("/api/clan/addGold").Text("gold"), "10");
}

TEST(MainMenu, TheViewFliesToTheAdventuresAndBackWhenTheMapCannotBeHad) {
  GameWorld game("veteran");
  auto background = PanelOf<UIMainBackground>();
  // One refusal only: the view has already set off when it arrives and must come all the way back,
  // to a scale of exactly 1. The second tap then finds the server willing.
  game.server.RefuseNext("/api/pvp/bosses", 407);
  game.Tap("UIMainMenu/exploration").Run(0.3);
  EXPECT_GT(background->object().scale.x, 1.1f);
  game.Run(2).Tap("UICommonDialog/button_close").Run(1);
  EXPECT_EQ(background->object().scale.x, 1);
  EXPECT_EQ(UIMainMenu::inst->tweenAlpha->Factor(), 0);
  game.Tap("UIMainMenu/exploration");
  game.RunUntilState(GameState::Exploration);
}

TEST(MainMenu, IsBackAtOnceWhenThePlayerWantsTheMapNoMore) {
  GameWorld game("veteran");
  // The answer with the map takes 3 seconds, while the way to the settings and back takes about
  // 1.3, so the menu must recover before the answer is there.
  game.server.delay = 3;
  game.Tap("UIMainMenu/exploration").Run(0.1).Tap("CommonPanelHeader/button_settings").Run(1);
  game.Tap("UIMainMenuSettings/close").Run(0.2);
  EXPECT_TRUE(SeesMainMenu());
  EXPECT_EQ(UIMainMenu::inst->tweenAlpha->Factor(), 0);
}

TEST(MainMenu, TheShortcutsOfATestBuildLeadWhereTheySay) {
  GameWorld game("veteran");
  for (auto [name, state] : {std::pair("to_gold", GameState::Shop),
                             {"to_chat", GameState::Chat},
                             {"to_forum", GameState::Forum},
                             {"to_mail", GameState::Mail},
                             {"to_safe", GameState::RewardTemp}}) {
    StateMachine::SetState(GameState::MainMenu);
    // The panel may still be open from the round before, and then there is no need to open it.
    if (!game.Settle().IsShown("testPanel/shortcuts")) game.Tap("testPanel/open");
    game.Tap(std::string("testPanel/shortcuts/") + name);
    game.RunUntilState(state);
    game.Settle();
  }
}
