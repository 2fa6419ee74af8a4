/*
 * Plays the clan screens in a headless client against the practice server and compares what is on
 * the screen with what the server holds. Clansman supplies the steps, which return the game itself
 * so that they chain. Faults such as DelayNext, LoseNextAnswer and RefuseNext are set before the
 * tap whose request is to meet them. Tap with a short Run keeps a request under way on purpose, so
 * that the next step falls before its answer. Many tests also change the server's world directly
 * and then give the client a few seconds to hear of it.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "Outplay.h"
#include "app/hud/CommonPanelFooter_v05.h"
#include "clan/home/UIClan.h"
#include "clan/people/UIClanHistory.h"
#include "clan/people/UIClanMembers.h"
#include "clan/people/UIClanRecruit.h"
#include "clan/people/UIClanStatistic.h"
#include "clan/requests/ClanRequest.h"
#include "clan/tasks/UIClanTasks.h"
#include "data/Player.h"
#include "engine/system/Window.h"
#include "practice/clan/Clan.h"
#include "practice/pve/Raid.h"
#include "profile/ProfileRequest.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "ui/toolkit/dialogs/UILanguageChange.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct Clansman : GameWorld {
  using GameWorld::GameWorld;
  // Hides the Go of the base to return a Clansman, so that Return, TapOn or OpenClan can follow it
  // in one chain.
  Clansman& Go(Path path) { return HeadlessGame::Go(path), *this; }
  Clansman& OpenClan() { return Go("CommonPanelFooter_v05/sectors4"); }
  // Waits after going back, so that the next tap meets the screen underneath and not the window
  // that is still closing.
  Clansman& Return() {
    Back();
    Settle();
    return *this;
  }
  /// Taps the middle of a reward until that holds.
  void TapUntil(Condition done) {
    for (int taps = 0; !HappensWithin(1, done); ++taps) {
      ASSERT_LT(taps, 30);
      PressAt(Window::PixelSize() * 0.5f).Release();
    }
  }
  /// Goes on tapping where that stands now.
  void TapOn(Path path, double pause) {
    // The place is worked out once, before the first tap. The later taps hit the same spot
    // whatever has opened there meanwhile, which is the point of the tests that use this.
    const Vec2 finger = Window::SceneToPixel(Find(path)->WorldPosition());
    for (int taps = 0; taps < 12; ++taps) PressAt(finger).Release().Run(pause);
  }
  /// In the treasury.
  Clansman& Deposit(Path sum) { return Tap(sum).Run(0.6).Tap("sum_input/submit").Run(0.2), *this; }
  // Looks the clan up anew at each call, so it follows the player from one clan to another. The
  // player must be in a clan, since the result is dereferenced unchecked.
  practice::Clan& Clan() { return *practice::ClanOf(Me()); }
};

constexpr const char *kTasks = "right_menu/buttons1", *kMembers = "right_menu/buttons3",
                     *kRecruiting = "right_menu/buttons4", *kAbout = "right_menu/buttons7",
                     *kSettings = "right_menu/buttons8";

}  // namespace

TEST(Clan, OneFoundsItAnotherAppliesAndBothSeeTwoMembers) {
  Clansman game("rivals");
  int gold = game.Me().gold;
  // The name is taken although its case differs from that of Ember Watch.
  game.OpenClan().Go("UIClanYouAreNotIn/create").Go("type_toggle").Write("name_input", "ember watch");
  EXPECT_EQ(game.Go("UIClanCreate/buy").Text("UICommonDialog/text"), Loc::Get("Клан с таким названием уже есть"));
  game.Return().Write("name_input", "Dawn Guard");
  // The server founds the clan but its answer is lost, so the client has to ask again. The price
  // of 500 gold must still be taken once.
  game.server.LoseNextAnswer("/api/clan/create");
  game.Tap("UIClanCreate/buy");
  game.RunUntilState(GameState::Clan);
  EXPECT_EQ(game.Me().gold, gold - 500);
  EXPECT_FALSE(game.Run(1).IsShown("UICommonDialog/text")) << "a founder needn't be told";

  OtherPlayer rival = game.Other("rival");
  std::string id = std::to_string(game.Clan().id);
  // An answer without clanInfo shows that the rival has merely applied; the founder admits them
  // from the list below.
  EXPECT_FALSE(rival.Ask("/api/clan/joinToClan", {{"id", id}}).GetObject("user").ContainsKey("clanInfo"));
  game.Settle();
  game.Go(kRecruiting).Go("player1/plus");
  EXPECT_FALSE(game.IsShown("player1"));
  EXPECT_TRUE(game.IsShown("UIClanRecruit/nobody"));
  game.Return().Go(kAbout).Go("UIClanAbout/buttons1");
  EXPECT_EQ(game.Text("UIClanMembers/title"), "Состав клана (2 из 11)");
  EXPECT_EQ(rival.Ask("/api/clan/members", {{"clanId", id}}).GetArray("clanMembers").Length(), 2);
  game.Return().Go("UIClanAbout/buttons5");
  // The history keeps its newest line at the back.
  auto& line = static_cast<UIClanHistory_Item&>(*PanelOf<UIClanHistory>()->VUL->listOfObjects.back());
  EXPECT_THAT(line.label->PlainText(), HasSubstr("Aldric принимает Isolde в клан"));
}

TEST(Clan, WhoIsPromotedOrRemovedByOthersSeesItWithinSeconds) {
  Clansman game("clan-war");
  OtherPlayer mate = game.Other("mate");
  // The mate needs a rank above the hero's to change it and to remove the hero later.
  game.Practice().PlayerById(mate.id)->State<practice::Membership>().rank = practice::ClanRank::Leader;
  std::string hero = std::to_string(game.Me().id);
  game.OpenClan();
  EXPECT_TRUE(game.IsShown(kRecruiting));
  mate.Ask("/api/clan/changeRank", {{"userId", hero}, {"rankId", std::to_string(ClanUser::Veteran)}});
  // The client looks at its clan every 5 s, so 7 s are enough for it to notice what another player
  // did, with no tap of its own.
  game.Run(7);
  EXPECT_FALSE(game.IsShown(kRecruiting));
  game.Go("buildings/citadel");
  mate.Ask("/api/clan/kickUser", {{"userId", hero}});
  game.Run(7);
  EXPECT_EQ(game.Text("UICommonDialog/text"), "Вас исключили из клана");
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
  game.Return().OpenClan().Return();
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu) << "no way back leads into the former clan";
}

TEST(Clan, TheOneThatIsVisitedStaysWhileTheFormerWasToBeLookedAtAgain) {
  Clansman game("clan-leader");
  // The steps run from 0 to 4.8 s, so the visit begins at 13 different moments between two looks.
  // With an answer held back by 0.9 s, one about the own clan can arrive after the visited one was
  // opened and must not replace it.
  for (int tenths = 0; tenths < 50; tenths += 4) {  // the look is due every 5 s
    game.OpenClan().Run(tenths / 10.0);
    game.server.DelayNext("/api/clan", 0.9);
    ClanRequest::Open("NOT_MY_CLAN", 3);
    game.Run(4);
    EXPECT_EQ(UIClan::panel_data.id, 3) << "after " << tenths / 10.0 << " s";
  }
}

TEST(Clan, TheOwnOneStaysWhenAVisitToAnotherWasGivenUp) {
  Clansman game("clan-leader");
  OtherPlayer stranger = game.NewPlayer();
  practice::Admit(*game.Practice().Find<practice::Clan>(3), *game.Practice().PlayerById(stranger.id));
  game.OpenClan();
  ProfileRequest::Open(stranger.id);
  // The answer about the stranger's clan takes 2 s, but the profile is closed after 0.3 s. The run
  // of 4 s lets the answer arrive, and by then it must no longer lead anywhere.
  game.Settle().server.DelayNext("/api/clan", 2);
  game.Tap("UIProfile/clan").Run(0.3).Tap("UIProfile/close").Run(4);
  EXPECT_EQ(StateMachine::State(), GameState::Clan);
  EXPECT_TRUE(UIClan::IsMyClan());
}

TEST(Clan, AfterAVisitTheTabShinesForTheOwnOne) {
  Clansman game("clan-leader");
  ClanRequest::Open("NOT_MY_CLAN", 3);
  game.Settle();
  // A visited clan doesn't count as the clan tab; that one lights up when the player's own clan is
  // opened.
  EXPECT_EQ(CommonPanelFooter_v05::Instance()->Selected(), CommonPanelFooter_v05::MainMenu);
  game.OpenClan();
  EXPECT_EQ(CommonPanelFooter_v05::Instance()->Selected(), CommonPanelFooter_v05::Clan);
}

TEST(Clan, TheRankOfAVisitedOneCoversNoTitle) {
  Clansman game("clan-leader");
  ClanRequest::Open("NOT_MY_CLAN", 3);
  game.Settle().Tap(kMembers).RunUntilShown("UIClanMembers");
  const Ref<Panel> rank = Panel::Of(*game.Find("UIClanHeader/loc"));
  // The panel with the rank must lie at a smaller depth than the window of members, or it would be
  // drawn over the window's title.
  EXPECT_LT(rank->depth, PanelOf<UIClanMembers>()->object().panel()->depth);
}

TEST(Clan, TheMenuOfAMemberOutlastsTheAnswerAboutAnother) {
  Clansman game("clan-leader");
  game.OpenClan().Go(kAbout).Go("UIClanAbout/buttons1");
  // The delay falls on the list that is fetched again after the action on member3. Its answer
  // comes when the menu of member4 is already open, and filling the rows anew must not close that
  // menu.
  game.Go("member3/edit").server.DelayNext("/api/clan/members", 1.5);
  game.Tap("member_menu/buttons4").Run(0.5).Tap("member_menu/close").Run(0.5).Tap("member4/edit").Run(4);
  // Two requests, one for opening the window and one after the action, prove that the late answer
  // really came.
  EXPECT_EQ(game.server.TimesAsked("/api/clan/members"), 2);
  EXPECT_TRUE(game.IsShown("UIClanMembers/member_menu"));
}

TEST(Clan, TwoMembersArePromotedInARowOnASlowLine) {
  Clansman game("clan-leader");
  // Counts on the server, not on the screen: the projection turns each member's id into the rank
  // that is compared.
  auto recruits = [&] {
    return std::ranges::count(game.Clan().members, practice::ClanRank::Recruit, [&](practice::Id id) {
      return game.Practice().PlayerById(id)->State<practice::Membership>().rank;
    });
  };
  game.OpenClan().Go(kAbout).Go("UIClanAbout/buttons1").server.delay = 1.5;
  const auto before = recruits();
  // The second promotion is tapped about 1.1 s after the first, while the answer to that takes 1.5
  // s. Both must reach the server, so two recruits fewer are left.
  game.Tap("member7/edit").Run(0.4).Tap("member_menu/buttons2").Run(0.4).Tap("member_menu/close").Run(0.3);
  game.Tap("member8/edit").Run(0.4).Tap("member_menu/buttons2").Run(8);
  EXPECT_EQ(recruits(), before - 2);
}

TEST(Clan, WhoTapsOnWhereAWindowOpensDecidesNothingInIt) {
  struct Place {
    const char *way, *button, *opened;
  };
  for (auto [way, button, opened] : {Place{kMembers, "member3/edit", "UIClanMembers/member_menu"},
                                     {kMembers, "member4/edit", "UIClanMembers/member_menu"},
                                     {kAbout, "UIClanAbout/buttons4", "UIClanAdvert"}})
    for (double pause : {0.35, 0.7}) {
      // A new game for each pair of button and pause, so that the counts of requests start from
      // nothing.
      Clansman game("clan-leader");
      // Twelve taps go to the spot of the button, and the opened window may have a button of its
      // own there. It must stay open and send nothing, with quick taps as with slower ones.
      game.OpenClan().Go(way).TapOn(button, pause);
      EXPECT_TRUE(game.IsShown(opened));
      for (const char* path : {"/api/clan/changeRank", "/api/clan/kickUser", "/api/clan/notify"})
        EXPECT_EQ(game.server.TimesAsked(path), 0) << path << " from " << button;
    }
}

TEST(Clan, APlayerWhoSeeksOneIsTakenInAndLedThere) {
  Clansman game("veteran");
  game.OpenClan().Go("want_btn");
  // The field is "0" when the search begins; the tests of the search below rely on the same value.
  EXPECT_EQ(game.server.LastAsked("/api/clan/wantListAdd").Text("want"), "0");
  game.RunUntilState(GameState::Clan, 40);
  EXPECT_TRUE(UIClan::IsMyClan());

  // The search is over: without a clan again, the tab leads to the first screen.
  practice::Dismiss(game.Me());
  // Gives the client time to hear of the dismissal before the tab is tapped again.
  game.Run(7);
  game.Return().OpenClan();
  EXPECT_EQ(StateMachine::State(), GameState::ClanYouAreNotIn);
}

TEST(Clan, WhoHasClosedTheSearchIsToldOfTheClan) {
  Clansman game("veteran");
  // With the search closed the player isn't led into the clan but told of it where they are, so
  // the state stays at the main menu.
  game.OpenClan().Go("want_btn").Go("UIClanYouAreNotIn/close").RunUntilShown("UICommonDialog/text", 60);
  EXPECT_EQ(game.Text("UICommonDialog/text"), "Добро пожаловать в клан Ember Watch!");
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
}

TEST(Clan, WhoJoinsOneAndLeavesItsValleyBeforeTheAnswerIsToldOnce) {
  Clansman game("veteran");
  ClanRequest::Open("CLAN_REQUEST", 3);
  game.Settle();
  // The answer takes 1.5 s and the player leaves after 0.3 s, so the news reaches them outside the
  // valley.
  game.server.DelayNext("/api/clan/joinToClan", 1.5);
  game.Tap("apply_btn").Run(0.3).Back().RunUntilShown("UICommonDialog/text");
  game.Back();
  // The answer and a later look at the clan both bring the news; once the message is closed, no
  // second one may follow.
  EXPECT_FALSE(game.Run(1).IsShown("UICommonDialog/text"));
}

TEST(Clan, WhoIsTakenInWhileNamingANewOneIsLedThereAfterwards) {
  Clansman game("veteran");
  game.OpenClan().Go("UIClanYouAreNotIn/create");
  // Changes the server's world directly, while the client is still in the window for a new clan.
  practice::Admit(*game.Practice().Find<practice::Clan>(1), game.Me());
  // A minute passes over the form before the player leaves it; then the clan that took them in
  // must open within 3 s.
  game.Run(60).Back();
  game.RunUntilState(GameState::Clan, 3);
}

TEST(Clan, WhoIsTakenInAndFoundsANewOneIsLedToTheirs) {
  Clansman game("veteran");
  game.OpenClan().Go("UIClanYouAreNotIn/create").Write("name_input", "Dawn Guard");
  practice::Admit(*game.Practice().Find<practice::Clan>(1), game.Me());
  // The player already belongs to clan 1 when the purchase is sent, so the result must be that
  // clan and its welcome, not a Dawn Guard.
  game.Tap("UIClanCreate/buy");
  game.RunUntilState(GameState::Clan, 3);
  EXPECT_EQ(game.Text("UICommonDialog/text"), "Добро пожаловать в клан Ember Watch!");
}

TEST(Clan, ALateLookAtTheSearchDoesNotUndoIt) {
  Clansman game("veteran");
  game.OpenClan();
  int looks = game.server.TimesAsked("/api/clan");
  game.server.DelayNext("/api/clan", 1.5);
  // Waits until the delayed look has been sent. The tap then falls between the question and its
  // answer, which describes the time before the search and must not switch the button back.
  game.RunUntil([&] { return game.server.TimesAsked("/api/clan") > looks; });
  game.Tap("want_btn").Run(3);
  EXPECT_EQ(game.server.LastAsked("/api/clan/wantListAdd").Text("want"), "0");
  EXPECT_EQ(game.Text("want_btn"), Loc::Get("Идет поиск клана"));
  EXPECT_FALSE(game.IsShown("UICommonDialog"));

  game.server.DelayNext("/api/clan/wantListAdd", 1.5);
  // The first tap ends the search and the second, half a second later, begins it again while the
  // first request is unanswered. The server must hear of the second one last.
  game.Tap("want_btn").Run(0.5).Tap("want_btn").Run(4);
  EXPECT_EQ(game.server.LastAsked("/api/clan/wantListAdd").Text("want"), "0") << "the last tap counts";
}

TEST(Clan, ASearchShowsExactlyWhenTheServerHasTakenIt) {
  Clansman game("veteran");
  game.OpenClan();
  for (int error : {403, 500}) {
    // The button may show the search after the server has agreed to it, so both kinds of refusal
    // must leave the old label.
    game.server.RefuseNext("/api/clan/wantListAdd", error);
    game.Tap("want_btn").Run(1);
    EXPECT_EQ(game.Text("want_btn"), Loc::Get("Хочу в клан")) << error;
    // Not both errors need to open a message, and a Return without one would leave the screen that
    // is under test.
    if (game.IsShown("UICommonDialog")) game.Return();
  }
  // This time the search is accepted and the look that follows is refused; the label must outlast
  // that.
  game.Tap("want_btn").Run(1).server.RefuseNext("/api/clan", 403);
  game.Run(11);
  EXPECT_EQ(game.Text("want_btn"), Loc::Get("Идет поиск клана")) << "a refused look at it ends nothing";
}

TEST(Clan, ALateAnswerLeavesTheNameOfANewOne) {
  Clansman game("veteran");
  game.OpenClan();
  game.server.DelayNext("/api/clan", 1.5);
  // Tapping the tab again sends a look that takes 1.5 s. The form opens after half a second and is
  // filled after one, so the answer arrives over a written name and must not rebuild the form.
  game.Tap("CommonPanelFooter_v05/sectors4").Run(0.5).Tap("UIClanYouAreNotIn/create").Run(0.5);
  game.Write("name_input", "Dawn Guard").Run(3);
  EXPECT_EQ(game.Text("name_input"), "Dawn Guard");
}

TEST(Clan, AnInvitationIsAcceptedOnAVisit) {
  Clansman game("clan-invited");
  game.Settle();
  // Walks into the valley as an invited visitor and taps the bank, which must not open.
  game.Go("clan_invite/peep").Go("buildings/bank");
  EXPECT_EQ(StateMachine::State(), GameState::Clan) << "a visitor doesn't get into the treasury";
  EXPECT_FALSE(game.IsShown(kTasks));
  game.Go("apply_btn");
  // With an invitation the same button that otherwise joins or applies accepts it instead.
  EXPECT_EQ(game.server.TimesAsked("/api/clan/acceptInvite"), 1);
  EXPECT_TRUE(game.IsShown(kTasks));
  EXPECT_FALSE(game.IsShown("apply_btn"));
}

TEST(Clan, AnOpenOneIsJoinedAtOnceAndAClosedOneAppliedTo) {
  Clansman game("veteran");
  // Clan 1 is closed and answers with an application, while clan 3 below is open and takes the
  // player in at once.
  ClanRequest::Open("CLAN_REQUEST", 1);
  game.Settle();
  EXPECT_EQ(game.Go("apply_btn").Text("apply_btn/btn_label"), "Заявка отправлена");
  EXPECT_FALSE(Player::inClan());

  game.Run(6);
  ClanRequest::Open("CLAN_REQUEST", 3);
  game.Settle();
  EXPECT_THAT(game.Go("apply_btn").Text("UICommonDialog/text"), HasSubstr("Mossy Stones"));
  EXPECT_TRUE(game.IsShown(kTasks));
  EXPECT_EQ(CommonPanelFooter_v05::Instance()->Selected(), CommonPanelFooter_v05::Clan);
  // A minute gives clan 1 time to answer the application. If that still counted, the player could
  // be moved out of clan 3.
  game.Sleep(60).Settle();
  EXPECT_EQ(game.Clan().id, 3) << "the application is withdrawn";
}

TEST(Clan, WhoJoinsOneThatHasJustClosedIsToldOfTheApplication) {
  Clansman game("veteran");
  ClanRequest::Open("CLAN_REQUEST", 3);
  game.Settle();
  // Closes the clan after the client has shown it as open. The message must follow the server's
  // answer and not what the client believed when the button was tapped.
  game.Practice().Find<practice::Clan>(3)->isOpen = false;
  game.Practice().KeepChanges();
  game.Tap("apply_btn").Run(1);
  EXPECT_EQ(game.Text("UICommonDialog/text"), "Заявка отправлена на рассмотрение");
  EXPECT_EQ(game.Text("apply_btn/btn_label"), "Заявка отправлена");
}

TEST(Clan, ADepositWaitsForTheProbationAndCountsOnce) {
  Clansman game("clan-recruit");
  int gold = game.Me().gold, treasury = game.Clan().gold;
  game.OpenClan().Go("buildings/bank").Go("btn_gold_sprs2").Go("sum_input/submit");
  // The client holds the deposit back by itself, without a request. The next check goes past it
  // and finds that the server refuses as well.
  EXPECT_EQ(game.server.TimesAsked("/api/clan/addGold"), 0);
  EXPECT_EQ(game.Other("hero").Ask("/api/clan/addGold", {{"gold", "100"}}).GetInt("error"), 435);

  // Eleven minutes outlast the probation, after which the same window accepts a sum.
  game.Go("sum_input/close").Go("UIClanBank/close").Sleep(11 * 60).Settle();
  game.OpenClan().Go("buildings/bank").Go("btn_gold_sprs2");
  // None of these may become a request: the two counted below are the deposit of 250 whose answer
  // was lost and its repetition.
  for (const char* nonsense : {"0", "-5", "1e3"}) game.Write("count_label", nonsense).Tap("sum_input/submit");
  game.Write("count_label", "250");
  game.server.LoseNextAnswer("/api/clan/addGold");
  game.Go("sum_input/submit");
  EXPECT_EQ(game.server.TimesAsked("/api/clan/addGold"), 2);
  // Though the server was asked twice, the gold leaves the player once and enters the treasury
  // once.
  EXPECT_EQ(game.Me().gold, gold - 250);
  EXPECT_EQ(game.Clan().gold, treasury + 250);
  EXPECT_EQ(game.Text("gold_lbl"), ClanControls::Amount(treasury + 250));
  game.CheckHeader();

  game.Go("UIClanBank/statistics");
  EXPECT_EQ(PanelOf<UIClanStatistic>()->items.Count(), 10);
  EXPECT_EQ(game.Go("earlier").Text("UIClanStatistic/member1/name_label"), "Aldric") << "this week's most generous";
}

TEST(Clan, ALateAnswerUndoesNeitherALaterDepositNorALookAtAnotherClan) {
  constexpr int kOther = 2;
  Clansman game("clan-leader");
  game.OpenClan().Go("buildings/bank").server.DelayNext("/api/clan/addGold", 3);
  // The silver is deposited and answered while the answer about the gold is still held back. When
  // that comes, its older view of the treasury must not replace the newer sum of silver.
  game.Deposit("btn_gold_sprs1").Deposit("btn_silver_sprs1").Run(4);
  EXPECT_EQ(game.Text("silver_lbl"), ClanControls::Amount(game.Clan().silver));

  game.Go("UIClanBank/close").Run(10);  // after quick answers the queue doesn't wait for a slow one
  game.Go("buildings/bank").server.DelayNext("/api/clan/addGold", 3);
  game.Deposit("btn_gold_sprs1");
  ClanRequest::Open("look", kOther);
  game.Run(4);
  // The second late answer arrives when another clan is on the screen, and must not bring the own
  // one back.
  EXPECT_EQ(UIClan::panel_data.id, kOther);
}

TEST(Clan, EachDepositIsMadeOnceThoughAnEarlierOneIsStillUnanswered) {
  Clansman game("clan-leader");
  int gold = game.Me().gold, silver = game.Me().silver, treasury = game.Clan().gold;
  game.OpenClan().Go("buildings/bank").server.DelayNext("/api/clan/addGold", 3);
  // The first answer is both late and lost, so its deposit has to be repeated while two others are
  // waiting.
  game.server.LoseNextAnswer("/api/clan/addGold");
  game.Deposit("btn_gold_sprs2").Deposit("btn_gold_sprs1").Deposit("btn_gold_sprs1").Run(10);
  // The sums are 100, 10 and 10. A repetition counted twice would show as 220, a dropped deposit
  // as 110 or 20.
  EXPECT_EQ(game.Me().gold, gold - 120);
  EXPECT_EQ(game.Clan().gold, treasury + 120);
  game.CheckHeader();

  // The window for another sum opens under a hasty finger.
  game.Deposit("btn_silver_sprs1").Tap("btn_silver_sprs2").Run(0.2).Tap("sum_input/submit").Run(3);
  // The submit tap came 0.2 s after the second question opened, too early to be meant, so the
  // first 1000 are all that is paid.
  EXPECT_EQ(game.Me().silver, silver - 1000);
}

TEST(Clan, WhoGoesOnTappingOpensNoOtherSum) {
  Clansman game("clan-leader");
  int gold = game.Me().gold, silver = game.Me().silver;
  game.OpenClan().Go("buildings/bank");
  for (const char* sum : {"btn_silver_sprs1", "btn_gold_sprs1"}) {
    game.Go(sum);
    Vec2 button = Window::SceneToPixel(game.Find("sum_input/submit")->WorldPosition());
    // Eight taps, about 0.3 s apart, go to the place of the confirm button. The first pays; the
    // others come after the question has closed and must not open one of the sums that lie
    // beneath.
    for (int tap = 1; tap <= 8; ++tap) game.PressAt(button).Frames(2).Release().Run(0.3);
  }
  EXPECT_EQ(game.Me().silver, silver - 1000);
  EXPECT_EQ(game.Me().gold, gold - 10);

  // The question comes just above the sum, and a finger may slip.
  game.Run(3);
  // Gives the pixel that lies y units above the middle of a button, or below it if y is negative.
  auto place = [&](const char* button, float y) { return Window::SceneToPixel(game.Find(button)->ToWorld({0, y})); };
  game.PressAt(place("btn_gold_sprs2", 30)).Frames(2).Release().Run(0.7);
  // The finger has hardly moved: from the upper part of the sum to the lower part of the confirm
  // button. After 0.7 s that still counts as the same tapping, so nothing is paid and the question
  // stays.
  game.PressAt(place("sum_input/submit", -30)).Frames(2).Release().Run(3);
  EXPECT_TRUE(game.IsShown("sum_input")) << "it waits for an answer that is meant";
  EXPECT_EQ(game.Me().gold, gold - 10);
}

TEST(Clan, AGiftThatWasRefusedComesBackToTheHeader) {
  Clansman game("clan-leader");
  game.OpenClan();
  // Sets and triggers the gift on the widget itself, without a tap on the screen.
  PanelOf<UIClan>()->clan_donate->Set(true);
  game.server.RefuseNext("/api/clan/addGold", 500);
  PanelOf<UIClan>()->clan_donate->OnDonate();
  game.Run(3);
  game.CheckHeader();
}

TEST(Clan, TheLeaderBuildsFromTheTreasuryAndTheValleyShowsIt) {
  Clansman game("clan-leader");
  int treasury = game.Clan().gold;
  game.OpenClan();
  EXPECT_FALSE(game.IsShown("altar/sprites1"));
  // The building is raised although its answer is lost. The repetition must not raise it again, so
  // the altar stands at level 1 and 200 gold are gone once.
  game.Go("buildings/altar").server.LoseNextAnswer("/api/clan/build");
  game.Go("btn_block");
  EXPECT_EQ(game.Text("UIClanCommonBuildings/title"), "Древний алтарь (1 ур.)");
  EXPECT_EQ(game.Clan().gold, treasury - 200);
  EXPECT_TRUE(game.Return().IsShown("altar/sprites1"));

  // A clan from beyond the pictures, and without some buildings, keeps nothing of the one before.
  PanelOf<UIClan>()->Set(ClanData(JSONObject::Parse(R"({"id": 9, "clanBuilds": [{"id": 1, "level": 45}]})")));
  // Level 45 has no picture of its own and falls back on the third one.
  EXPECT_TRUE(game.IsShown("clan_unity/sprites3"));
  EXPECT_FALSE(game.IsShown("altar/sprites1"));
}

TEST(Clan, ABuildingThatAnotherOfficerRaisesShowsItsNewPriceBeforeItTakesATap) {
  Clansman game("clan-leader");
  game.OpenClan().Go("buildings/clan_unity");
  EXPECT_EQ(game.Text("UIClanCommonBuildings/btn_label"), "Улучшить за 65К");
  // Raises the building on the server alone; the client still shows 65K until its next look.
  const int level = ++game.Clan().buildings[practice::Building::Unity];
  game.Practice().KeepChanges();
  const Vec2 button = Window::SceneToPixel(game.Find("UIClanCommonBuildings/btn_block")->WorldPosition());
  // Stops at the moment the new price appears, so that the tap below falls right after the change.
  // A finger already on its way to 65K must not pay 70K.
  game.RunUntil([&] { return game.Text("UIClanCommonBuildings/btn_label") == "Улучшить за 70К"; });
  game.PressAt(button).Release().Run(2);
  EXPECT_EQ(game.Clan().buildings[practice::Building::Unity], level);
  // Two seconds later the price has been on view long enough, and the same tap builds.
  game.PressAt(button).Release().Run(2);
  EXPECT_EQ(game.Clan().buildings[practice::Building::Unity], level + 1);
}

TEST(Clan, WhoTapsBeforeTheyHearThatAnotherHasBuiltPaysNoPriceThatTheyHaveNotSeen) {
  Clansman game("clan-leader");
  // At level 8 the next step costs 45K and the one after it 400 gold, so here a price that went
  // unseen would even be in another currency.
  game.Clan().buildings[practice::Building::Unity] = 8;
  OtherPlayer mate = game.NewPlayer();
  practice::Admit(game.Clan(), *game.Practice().PlayerById(mate.id), practice::ClanRank::General);
  game.Practice().KeepChanges();
  game.OpenClan().Go("buildings/clan_unity");
  EXPECT_EQ(game.Text("UIClanCommonBuildings/btn_label"), "Улучшить за 45К");
  const Vec2 button = Window::SceneToPixel(game.Find("UIClanCommonBuildings/btn_block")->WorldPosition());
  // The mate builds past the client, which still offers the step for 45K.
  mate.Ask("/api/clan/build", {{"buildId", "1"}});
  const int gold = game.Clan().gold;
  // Four taps in less than a second: they may teach the client the new price but must not pay it.
  for (int taps = 0; taps < 4; ++taps) game.PressAt(button).Release().Run(0.2);
  EXPECT_EQ(game.Text("UIClanCommonBuildings/btn_label"), "Улучшить за 400");
  EXPECT_EQ(game.Clan().gold, gold);
  game.Run(2);
  // After two more seconds the price has been seen, and a tap pays the 400 gold.
  game.Go("btn_block");
  EXPECT_EQ(game.Clan().gold, gold - 400);
}

TEST(Clan, TwoBuildingsGrowThoughTheFirstAnswerIsSlow) {
  Clansman game("clan-leader");
  // From here each answer takes 2 s. The two orders below follow one another after about 1.5 s, so
  // the second is given before the first is answered.
  game.OpenClan().server.delay = 2;
  game.Run(15);  // now the queue waits for slow answers
  for (const char* building : {"buildings/altar", "buildings/silver_mine"})
    game.Tap(building).Run(0.5).Tap("btn_block").Run(0.5).Back().Run(0.5);
  game.Run(8);
  // Both new levels must be on view; the first answer, which knows nothing of the mine, must not
  // hide the second.
  EXPECT_EQ(game.Text("altar/level_label"), "1");
  EXPECT_EQ(game.Text("silver_mine/level_label"), "22");
}

TEST(Clan, ANoticeThatALostLineKeptBackStaysAndIsToldOf) {
  Clansman game("clan-leader");
  game.OpenClan().Go("right_menu/buttons6").Type("UIClanAdvert/inputField", "War at eight");
  // A cut line keeps requests from getting through until it is restored, unlike the faults that
  // strike a number of requests and then end.
  game.server.isLineCut = true;
  game.Tap("UIClanAdvert/send").Run(3);
  game.server.isLineCut = false;
  game.Run(6);
  EXPECT_EQ(game.Text("UICommonDialog/text"), Loc::Get("Объявление не отправлено"));
  game.Return().Go("right_menu/buttons6");
  // The text is kept in the window, so the player can send it again without writing it anew.
  EXPECT_EQ(game.Text("UIClanAdvert/inputField"), "War at eight");

  // It may have arrived all the same, and is one notice then.
  game.server.LoseNextAnswer("/api/clan/notify", 4);
  game.Go("UIClanAdvert/send").Run(6);
  // Sending the same text again must carry the same reqId, by which the server can tell a
  // repetition from a second notice.
  std::string id = game.server.LastAsked("/api/clan/notify").Text("reqId");
  game.Return().Go("right_menu/buttons6").Go("UIClanAdvert/send");
  EXPECT_EQ(game.server.LastAsked("/api/clan/notify").Text("reqId"), id);

  // A refusal with 400 is handled by another way than a lost line, so the message about the unsent
  // notice must stay away.
  game.server.RefuseNext("/api/clan/notify", 400);
  game.Go("right_menu/buttons6").Type("UIClanAdvert/inputField", "War at nine").Tap("UIClanAdvert/send").Run(5);
  EXPECT_FALSE(game.IsShown("UICommonDialog/text")) << "the way through the login is told there";
}

TEST(Clan, ANoticeThatComesWhileASquadIsChangedIsShown) {
  Clansman game("clan-leader");
  // Puts the notice into the player's state on the server, as if a clanmate had sent it, while the
  // squad is on the screen.
  game.Go("CommonPanelFooter_v05/sectors1").Me().State<practice::Membership>().notice = "War at eight";
  game.Drag("slot3/my_button", {120, 0});
  game.Run(2).Back().RunUntilShown("CommonGameNotification/textClanAdvert");
  EXPECT_EQ(game.Text("CommonGameNotification/textClanAdvert"), "War at eight");
}

TEST(Clan, ItsHeaderOpensTheGamesSettingsOverIt) {
  Clansman game("clan-leader");
  // The settings belong to the whole game but open here over a window of the clan, and going back
  // must end in that window.
  game.OpenClan().Go(kAbout).Go("UIClanHeader/settings").RunUntilState(GameState::MainMenuSettings, 2);
  game.Settle();
  EXPECT_TRUE(game.IsShown("UIClanHeader"));
  game.Return();
  EXPECT_EQ(StateMachine::State(), GameState::ClanAbout);
  EXPECT_TRUE(game.IsShown("UIClan")) << "its window needs a ground to stand on";
  game.Go("UIClanHeader/settings").Go("support_btn");
  EXPECT_TRUE(game.IsShown("UIMainBackground")) << "and so does the support's";
}

TEST(Clan, ARefusedSettingIsPutBack) {
  Clansman game("clan-leader");
  game.OpenClan().Go(kSettings);
  // Here the request itself is lost and the server knows nothing of it, whereas LoseNextAnswer
  // lets the server act and loses its reply.
  game.server.LoseNextRequest("/api/clan/changeEntryType");
  game.Go("clan_type_toggle").Run(4);
  EXPECT_TRUE(game.Clan().isOpen && game.IsShown("clan_type_toggle/mark")) << "a broken transfer is repeated";
  game.Go("clan_type_toggle");
  game.server.RefuseNext("/api/clan/changeEntryType", 435);
  // The tap before this one closed the clan again, so this one asks to open it and is refused. The
  // mark must fall back to closed, the last state that the server accepted.
  game.Go("clan_type_toggle").Return();
  EXPECT_FALSE(game.IsShown("clan_type_toggle/mark"));
  EXPECT_EQ(game.Go("clan_type_toggle").Text("clan_type"), "Открыт для всех");

  game.server.RefuseNext("/api/clan/changeLang", 403);
  game.Go("clan_lang_btn").Go("UILanguageChange/languages3");
  EXPECT_EQ(PanelOf<UILanguageChange>()->Current(), "EN");
  // Four requests in a row are lost, yet the choice stays at DE, as a lost transfer isn't a
  // refusal.
  game.server.LoseNextRequest("/api/clan/changeLang", 4);
  game.Tap("UILanguageChange/languages3").Run(4);
  EXPECT_EQ(PanelOf<UILanguageChange>()->Current(), "DE") << "the queue sends it again";
  game.Return();

  // A name of one letter is turned down and its window stays open behind the message, ready for
  // another try.
  game.Go("clan_name_btn").Write("name_change/input", "x");
  EXPECT_TRUE(game.Go("name_change/change").Return().IsShown("name_change"));
  game.Write("name_change/input", "Ash Watch");
  EXPECT_EQ(game.Go("name_change/change").Text("UIClanHeader/name"), "Ash Watch");
  EXPECT_EQ(game.Clan().gold, 1400);
}

TEST(Clan, ALateAnswerLeavesAloneWhatIsBeingChangedInTheSettings) {
  Clansman game("clan-leader");
  std::string about = game.Clan().about;
  game.OpenClan().Go(kSettings).Go("clan_name_btn").Write("name_change/input", "Ash Watch");
  game.server.DelayNext("/api/clan/changeName", 2);
  game.Tap("name_change/change").Run(0.5);
  game.Tap("name_change/close").Run(0.5);
  // Two late answers are now under way, for the name and for the entry type, and both arrive while
  // the description is being written. They must update their own lines and leave the open window
  // alone.
  game.server.DelayNext("/api/clan/changeEntryType", 3);
  game.Tap("clan_type_toggle").Tap("clan_info_btn").Run(0.2);
  game.Write("info_change/input", "We watch").Run(2);
  EXPECT_EQ(game.Text("UIClanSettings/clan_name"), "Ash Watch");
  EXPECT_TRUE(game.IsShown("clan_type_toggle/mark"));
  game.Run(2);
  // The description was typed but not confirmed, so nothing of it may have reached the server.
  EXPECT_EQ(game.Clan().about, about);
  ASSERT_TRUE(game.IsShown("info_change"));

  // What is written after the tap belongs to the next one.
  game.server.DelayNext("/api/clan/changeAbout", 2);
  game.Tap("info_change/change").Run(0.5);
  // The request carries "We watch", while the field has moved on to a longer text. The answer must
  // show the shorter one as saved and keep the window open with the longer one.
  game.Write("info_change/input", "We watch over the ash").Run(3);
  EXPECT_EQ(game.Clan().about, "We watch");
  EXPECT_EQ(game.Text("UIClanSettings/clan_info"), "We watch");
  game.Go("info_change/change");
  EXPECT_EQ(game.Clan().about, "We watch over the ash");
  EXPECT_FALSE(game.IsShown("info_change"));
}

TEST(Clan, TheApplicantWhoWasTappedIsDeclinedThoughTheListChanges) {
  Clansman game("clan-leader");
  // A copy, since the server's own list shrinks while the test runs.
  std::vector<practice::Id> applicants = game.Clan().applicants;
  game.OpenClan().Go(kRecruiting).Run(1);
  game.server.DelayNext("/api/clan/acceptInReception", 1);
  game.Tap("player1/plus").Tap("player2/minus");  // the first answer moves every row up
  game.Run(4);
  // Of three applicants the first was taken in and the second declined, so the third is left. A
  // minus that went by the row and not by the person would have struck the third.
  EXPECT_THAT(game.Clan().applicants, ElementsAre(applicants[2]));
  EXPECT_THAT(game.Clan().members, testing::Contains(applicants[0]));
  EXPECT_EQ(PanelOf<UIClanRecruit>()->items.Count(), 1);
}

TEST(Clan, TwoApplicantsAreTakenInInARow) {
  Clansman game("clan-leader");
  game.OpenClan().Go(kRecruiting).Run(1);
  // Two different rows tapped in direct succession are both meant, unlike the repeated taps on one
  // spot further down.
  game.Tap("player1/plus").Tap("player2/plus").Run(4);
  EXPECT_EQ(game.Clan().applicants.size(), 1u);
}

TEST(Clan, ApplicantsWhoCouldNotBeDeclinedAreStillThere) {
  Clansman game("clan-leader");
  game.OpenClan().Go(kRecruiting).server.RefuseNext("/api/clan/clearReception", 403);
  // The refusal must bring the rows back, or keep them, as the server still has the applicants.
  game.Go("decline_btn").Run(2);
  EXPECT_TRUE(game.IsShown("UIClanRecruit/player1"));
}

TEST(Clan, ADoubleTapTakesInOneApplicant) {
  Clansman game("clan-leader");
  game.OpenClan().Go(kRecruiting).Run(1);
  for (std::size_t left : {2u, 1u}) {
    game.Tap("player1/plus");
    // Waits until the row has gone and the next one has moved up under the finger. The taps 0.1 s
    // and 0.4 s later are leftovers of the first and must not take in that next applicant.
    // cmp_equal compares the signed count with the unsigned number.
    game.RunUntil([&] { return std::cmp_equal(PanelOf<UIClanRecruit>()->items.Count(), left); });
    game.Run(0.1).Tap("player1/plus").Run(0.3).Tap("player1/plus").Run(2);
    EXPECT_EQ(game.Clan().applicants.size(), left);
  }
}

TEST(Clan, WhoTapsOnAfterTakingInTheLastApplicantDeclinesNoOther) {
  Clansman game("clan-leader");
  game.OpenClan().Go(kRecruiting).Run(1);
  // The place is taken from the last of the three rows and kept, because after the first tap
  // something else lies there.
  const Vec2 tick = Window::SceneToPixel(game.Find("player3/plus")->WorldPosition());
  for (int tap = 0; tap < 2; ++tap) game.PressAt(tick).Release().Run(2);
  EXPECT_EQ(game.Clan().applicants.size(), 2u) << "what declines all has moved up under the finger";
}

TEST(Clan, TheCitadelFillsAndPaysOnceADay) {
  struct Visit {
    bool isFirstOfDay, waitsForTomorrow;
  };
  Clansman game("clan-leader");
  game.OpenClan();
  // What counts is the day a place is taken, not the day it pays. The second visit begins on the
  // day of the first and brings no silver, though it is collected a day later; the third begins on
  // that new day and pays, though it too waits for the next.
  for (auto [isFirst, waits] : {Visit{true, false}, {false, true}, {true, true}, {true, false}}) {
    int silver = game.Me().silver;
    game.Go("buildings/citadel").Go("users3/plus_green_obj");
    EXPECT_EQ(game.Text("users3/name"), "Вы");
    game.Return().Sleep(45).Settle();
    if (waits) game.PassDays(1).Settle();
    game.Go("buildings/citadel").Tap(isFirst ? "take_btn" : "help_block/ok");
    game.RunUntilIdle();
    EXPECT_EQ(game.Me().silver > silver, isFirst);
    // The reward leaves the game on another screen, so each round starts again from the valley.
    game.GoTo(GameState::Clan).Settle();
  }
}

TEST(Clan, TheCitadelHastensARaidByAsMuchAsItPromises) {
  Clansman game("clan-leader");
  game.OpenClan().Go("buildings/citadel").Go("users3/plus_green_obj").Return();
  const std::int64_t end = game.Practice().Time() + 4 * 3600;
  // Gives the player a raid of 4 hours on the server after the place was taken, so its end is
  // known to the second.
  game.Me().State<practice::Raid>() = {.bossId = 5, .endsAt = end, .hours = 4, .cards = {1, 2, 3, 4}};
  game.Practice().KeepChanges();
  game.Sleep(45).Settle();
  game.Go("buildings/citadel");
  // The promised minutes are read from the label, and stoi stops at the first character that isn't
  // a digit. At 30 minutes the end would have to move forward by 1800 s.
  const int minutes = std::stoi(game.Text("energy_label"));
  game.Tap("take_btn").RunUntilIdle();
  EXPECT_EQ(game.Me().State<practice::Raid>().endsAt, end - 60 * minutes);
}

TEST(Clan, WhoSitsInTheCitadelSeesTheOthersCome) {
  Clansman game("clan-war");
  OtherPlayer mate = game.Other("mate");
  game.OpenClan().Go("buildings/citadel");
  mate.Ask("/api/clan/requestTower", {{"position", "4"}});
  // Nothing is tapped here: the open window has to pick up the newcomer by its own looks.
  game.Run(7);
  EXPECT_EQ(game.Text("users4/name"), game.Practice().PlayerById(mate.id)->name);
}

TEST(Clan, AGainIsShownThoughThePlayerHasGoneOn) {
  Clansman game("clan-leader");
  game.OpenClan().Go("buildings/citadel").Go("users3/plus_green_obj").Return();
  game.Sleep(45).Settle();
  game.Go("buildings/citadel");
  // The reward is on its way for 1.7 s, and after 0.4 s the player turns to another tab. The other
  // screen must open first, and the reward then comes over it.
  game.server.DelayNext("/api/clan/rewardTower", 1.7);
  game.Tap("take_btn").Run(0.4);
  game.Tap("CommonPanelFooter_v05/sectors1");
  game.RunUntilState(GameState::Collection, 3);
  game.RunUntilState(GameState::RewardTemp, 3);
}

TEST(Clan, ATaskIsHelpedWithFinishedByFightsAndPaidByShares) {
  Clansman game("clan-leader");
  game.OpenClan().Go(kTasks).Tap("task1/takeButton").RunUntilShown("task1/timerGold");
  EXPECT_FALSE(game.IsShown("task2/takeButton")) << "one at a time";
  EXPECT_THAT(game.Text("task1/timerGold"), HasSubstr("06:00:00"));
  // Ten minutes give a clanmate time to join and do their half, 2 of 4.
  game.Sleep(600).Run(6);
  EXPECT_EQ(game.Text("task1/taskCounter"), "2/4") << "a clanmate does half of it";

  int diamonds = game.Clan().diamonds;
  for (int fights = 0; !game.Clan().tasks[0].isDone; ++fights) {
    ASSERT_LT(fights, 20);
    // Asks for the fights as the player but past the client, and plays them out on the server; the
    // open window has to notice the result.
    game.Other("hero").Ask("/api/pvp/join", {{"bot", "1"}});
    Outplay(game.Me());
  }
  game.RunUntilShown("task1/markDone");
  EXPECT_EQ(game.Clan().diamonds, diamonds + 60);
  int gold = game.Me().gold;
  // The reward is paid although its answer is lost, and asking again must not pay the 10 gold
  // twice.
  game.server.LoseNextAnswer("/api/clan/getTaskReward");
  game.Tap("task1/frame");
  game.RunUntilState(GameState::RewardTemp);
  EXPECT_EQ(game.Me().gold, gold + 10) << "half of the double reward";
}

TEST(Clan, OnlyWhoFindsBothPlacesOfATaskTakenIsToldSo) {
  Clansman game("clan-leader");
  game.OpenClan().Go(kTasks);
  auto& tasks = game.Clan().tasks;
  // Two clanmates fill both places of the first task and a third takes one place of the second.
  // The client hasn't heard of it and still offers both.
  for (int mate = 1; int task : {0, 0, 1}) practice::Assign(game.Practice(), tasks[task], game.Clan().members[mate++]);
  game.Practice().KeepChanges();
  game.Tap("task1/takeButton").RunUntilShown("UICommonDialog/text");
  EXPECT_EQ(game.Text("UICommonDialog/text"), "Это задание уже взяли");
  // One place was left, so the player becomes the helper, and no message may appear.
  game.Run(4).Tap("task2/takeButton").RunUntil([&] { return tasks[1].helper.player == game.Me().id; });
  EXPECT_FALSE(game.HappensWithin(1, [&] { return game.IsShown("UICommonDialog/text"); }));
}

TEST(Clan, WhoWantsATaskOfOneThatIsGoneIsToldSo) {
  Clansman game("clan-leader");
  game.OpenClan().Go(kTasks);
  game.server.RefuseNext("/api/clan/takeTask", 435);
  game.Tap("task1/takeButton").Run(1);
  EXPECT_EQ(game.Text("UICommonDialog/text"), "Недостаточно прав в клане") << "that clan is still there";
  game.Return();
  // Scripted answers stand in for the server: an empty one must read as a clan that is gone, an
  // error 403 as an invalid id.
  for (auto [answer, text] : {std::pair{"{}", "clan_not_exist"}, {R"({"error": 403})", "invalid_id"}}) {
    game.server.Next("/api/clan/takeTask", answer);
    game.Tap("task1/takeButton").RunUntilShown("UICommonDialog/text");
    EXPECT_EQ(game.Text("UICommonDialog/text"), Loc::Get(text));
    game.Return();
  }
}

TEST(Clan, TheChestIsOpenedOnceAndItsUpgradeOutlastsARestart) {
  // The client isn't started yet, so the cards can be changed on the server before it loads them.
  Clansman game("clan-leader", {.start = false});
  // Adds up one field over the player's cards on the server; the pointer to a member picks level
  // or exp.
  auto sum = [&](int practice::Card::* field) {
    int all = 0;
    for (const practice::Card& card : game.Me().cards) all += card.*field;
    return all;
  };
  auto openChest = [&] {
    game.OpenClan().Go("right_menu/buttons1").Go("CommonPanelFooter_v05/sectors4").Tap("clanChest");
    game.TapUntil([&] { return game.IsShown("btn_choose"); });
  };
  for (practice::Card& card : game.Me().cards) card.exp = 0;  // so the free level brings its own
  game.Practice().KeepChanges();
  const int levels = sum(&practice::Card::level);
  game.server.LoseNextAnswer("/api/clan/getChestReward");
  // The server hands out the chest, its answer is lost and the client is killed before it can ask
  // again. After the restart the chest must open once more with the same contents.
  game.PlayAndKill(openChest).Start();
  openChest();
  // The cards began at 0, so 390 in total means that the contents were counted once.
  EXPECT_EQ(sum(&practice::Card::exp), 3 * 130);

  game.Run(1).Tap("btn_choose").Run(1).Tap("buttonLevelUp").Run(1).Tap("upgradePanel/buttonSprite").Run(1);
  EXPECT_EQ(sum(&practice::Card::level), levels + 1);
  // The total grows beyond 390, so the free level adds its experience and doesn't spend what the
  // chest gave.
  EXPECT_GT(sum(&practice::Card::exp), 3 * 130);
  for (const practice::Card& card : game.Me().cards) {
    // Compares the client's own copy of each card with the server's, which would differ if the
    // client had counted a gain twice or missed the free level.
    DataPool::Card own = DataPool::MyCards.GetCard(card.cardId);
    EXPECT_EQ(std::pair(own->level, own->exp), std::pair(card.level, card.exp)) << card.cardId;
  }
  game.TapUntil([] { return StateMachine::State() == GameState::Clan; });
  game.Run(2);
  // An opened chest leads to the tasks instead of opening again, and the server refuses a second
  // reward as well.
  game.Go("clanChest");
  EXPECT_EQ(StateMachine::State(), GameState::ClanTasks);
  EXPECT_TRUE(game.Other("hero").Ask("/api/clan/getChestReward", {{"cardId", "0"}}).ContainsKey("error"));
}

TEST(Clan, ItsHistoryPagesBackToTheFoundingAndTakesInWhatIsNew) {
  Clansman game("clan-leader");
  auto describe = [&](int number) {
    game.Other("hero").Ask("/api/clan/changeAbout", {{"about", "text " + std::to_string(number)}});
  };
  // With the founding these are more than the 30 entries of the first load, so the older ones have
  // to come by paging.
  for (int number = 1; number <= 70; ++number) describe(number);
  game.OpenClan().Go(kAbout).Go("UIClanAbout/buttons5");
  VandrelUnlimitedList& list = *PanelOf<UIClanHistory>()->VUL;
  auto newest = [&] { return static_cast<UIClanHistory_Item&>(*list.listOfObjects.back()).label->PlainText(); };
  EXPECT_EQ(list.listOfElements.size(), 30u);
  EXPECT_THAT(newest(), HasSubstr("text 70"));
  describe(71);
  // Stays at the newest end of the list for 6 s, where the new entry must appear without a tap.
  game.Run(6);
  EXPECT_THAT(newest(), HasSubstr("text 71"));

  // Drags back until the list reports that its upper end is reached; the limit keeps a list that
  // never closes from holding up the test.
  for (int drags = 0; list.topCloseStatus != VandrelUnlimitedList::Closed; ++drags) {
    ASSERT_LT(drags, 30);
    game.Drag("UIClanHistory/VUL", {0, -350}).Run(0.5);
  }
  EXPECT_EQ(list.listOfElements.front()->response.GetInt("code"), practice::ClanEvent::Founded);
  // As many lines as the server has events of this clan: a page loaded twice or skipped, or a new
  // entry added twice, would change the count.
  EXPECT_EQ(std::ssize(list.listOfElements),
            std::ranges::count(game.Me().game->All<practice::ClanEvent>(), game.Clan().id,
                               [](const auto& event) { return event.second.clanId; }));
}

TEST(ClanTasks, TimersCountInRealSecondsAndRowsFitWhatTheyShow) {
  Clansman game("clan-leader");
  game.OpenClan().Go(kTasks);
  // Sets the answer for the looks at the clan, so that the server's real tasks don't replace what
  // the test puts into the row.
  game.server.Answer("/api/clan", R"({"error": 453, "clan": {"id": 1}})");
  UIClanTasks_TaskItem& row = PanelOf<UIClanTasks>()->tasksBlock->taskList.At(0);
  const struct {
    const char* task;
    int hours, height;
    const char* timer;
  } cases[] = {
      {R"({"finish": 8, "coolDown": true})", 2, 130, "До старта: 01:59:57"},
      {R"({"finish": 8, "coolDown": true})", 73, 130, "До старта: 3 дня"},
      {R"({"finish": 8, "user": {"userId": 5}})", 31, 206, "Двойная награда: 00:59:57"},
      {R"({"finish": 8, "user": {"userId": 5}})", 29, 206, "Осталось: 1 день"},
      {R"({"finish": 8})", 29, 100, ""},
      {R"({"finish": 8, "count": 8, "canReward": true, "user": {"userId": 5}})", 29, 178, ""},
  };
  for (const auto& now : cases) {
    // The task's time is a moment on the server's clock, so the hours of the case are added to the
    // present one.
    row.Set(ClanTaskData(JSONObject::Parse(now.task).Add("time", TimeTools::ServerTime + now.hours * 3600)));
    // Moves the clock 3 s on, which turns 2 hours into 01:59:57. With 31 hours left the double
    // reward still has 00:59:57, so it ends 30 hours before the task does; at 29 hours the row
    // shows the remaining day instead.
    TimeTools::ServerTime += 3;
    row.SetCooldown();
    EXPECT_EQ(row.Height(), now.height) << now.task;
    // At most one of the two timers is compared, the golden one first; with neither active the
    // case expects an empty text.
    EXPECT_EQ(row.timerGold->IsActive()   ? row.timerGold->Text()
              : row.timerGray->IsActive() ? row.timerGray->Text()
                                          : "",
              now.timer);
  }
}
