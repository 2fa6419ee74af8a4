// What comes before and after a fight: the splash, the result, and the places that they lead back to.

#include <gmock/gmock.h>

#include "ArenaWorld.h"
#include "app/hud/CommonPanelHeader.h"
#include "app/services/PushNotificationsManager.h"
#include "app/services/SocialPlatforms.h"
#include "base/Cause.h"
#include "cards/collection/CollectionRequest.h"
#include "data/TournamentCaps.h"
#include "engine/system/Window.h"
#include "fight/animation/effects/AnimationShield.h"
#include "fight/lobby/duel/ChatDuels.h"
#include "fight/lobby/duel/UIDuelInfo.h"
#include "fight/lobby/league/LeagueRewardRequest.h"
#include "fight/lobby/league/UILeagueReward.h"
#include "fight/lobby/result/UIFightDefeatShield.h"
#include "fight/lobby/result/UIFightWinShield.h"
#include "fight/lobby/spellbook/UISpellBook.h"
#include "fight/lobby/tournament/TournamentRequests.h"
#include "fight/lobby/tournament/UIFightTournament.h"
#include "fight/lobby/tournament/UIFightTournamentChestReward.h"
#include "fight/screen/cards/UICardSelectionCommon.h"
#include "fight/screen/panels/UIFightSettings.h"
#include "harness/FightStage.h"
#include "platform/StandIn.h"
#include "practice/Calendar.h"
#include "practice/arena/Arena.h"
#include "practice/arena/Duels.h"
#include "practice/profile/Progress.h"
#include "practice/pve/Bosses.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/widgets/UIRewardChest.h"
#include "text/Loc.h"
#include "text/TimeTools.h"

namespace {

std::vector<int> GrantedAchievements() {
  std::vector<int> numbers;
  for (int number = 1; number <= 16; ++number)
    if (std::ranges::count(StandIn::Asked(), "achievement " + AchievementList::GetId(number)) > 0)
      numbers.push_back(number);
  return numbers;
}

// The base constructor already walks into the arena, so a test begins in the lobby with the gate
// ready to tap. The default player here is the veteran, not the beginner of the base class.
struct LobbyWorld : ArenaWorld {
  explicit LobbyWorld(const std::string& situation = "veteran") : ArenaWorld(situation) {}

  // A reference into the server's own state, so an assignment changes what later answers are made
  // from, not what the client already shows. Tests that need the lobby to know the new value call
  // GoToArena() afterwards.
  practice::Standing& Standing() { return Me().State<practice::Standing>(); }
  // Summed over the whole collection, so that a test can check the gain from a pick without
  // knowing which card was offered.
  int CardExperience() {
    int sum = 0;
    for (const practice::Card& card : Me().cards) sum += card.exp;
    return sum;
  }

  /// From the tap on a gate to the way back.
  void Fight(Path gate, bool wins) {
    // Remembered before the tap, because the same steps serve the arena and the tournament, and
    // each result has to lead back to the lobby that its fight began in.
    GameState lobby = StateMachine::State();
    FightToTheResult(gate, wins);
    TakeResult();
    RunUntilState(lobby);
    Run(2);
  }

  // Stops with the reward screen still open, for tests that read it; Fight() goes on from there.
  // The outcome is decided on the server by having the losing side give up: the opponent when wins
  // is true, the player otherwise. The client learns of it through its usual requests.
  void FightToTheResult(Path gate, bool wins) {
    Tap(gate);
    RunUntilState(GameState::FightPvP);
    // The splash is waited out first, so that the end of the fight meets a table that is already
    // laid.
    RunUntil([this] { return !Table().waiting_starting; });
    ServersFight().GiveUp(wins ? ServersFight().Other(Side()) : Side());
    RunUntil(IsResultShown, 90);
  }

  /// Through a reward, taking the first card of each choice.
  void PickCards() {
    // The offer is looked up anew before each tap, since it comes and goes as the reward moves on.
    // With an active offer the tap lands on the first button below it, otherwise in the middle of
    // the window, which leads to the next step. The limit of 100 taps turns a screen that never
    // closes into a failed expectation later instead of an endless loop.
    RunUntil(IsResultShown);
    for (int taps = 0; taps < 100 && IsResultShown(); ++taps) {
      Ref<Object> offer = Find("UIReward_v03/choose_card_controller");
      Ref<Button> card = offer && offer->IsActiveInScene() ? offer->GetBelow<Button>(false) : nullptr;
      PressAt(card ? Window::SceneToPixel(card->object().WorldPosition()) : Window::PixelSize() * 0.5f).Release();
      Run(1);
    }
  }

  /// In a fight that has just begun. Gives the path of the fallen card.
  std::string LoseACard() {
    // A player without spells gets no choice of them at the start, which would lie over the table
    // and take the taps.
    Me().spells.clear();
    FindOpponent();
    // Only the server's engine is changed here. Health and the dead flag are separate values, so
    // both are set. The client's card follows when the table has taken over the server's state,
    // and the path is returned only once that card says it can be changed.
    UserPvpCard& card = *ServersFight().Engine(Side()).getMyCard(1);
    card.setCurrentHealth(0);
    card.setDead(true);
    Sleep(0.1);  // the table takes the fight as it stands
    Ref<UIFightCard> view = Table().GetCardObject(1, true);
    RunUntil([&] { return view->IsChangable(); });
    return "UIFight/" + view->object().name;
  }

  // Goes by way of the main menu, so it also works from the tournament itself and then enters it
  // afresh, as tests do after the clock has moved.
  void GoToTournament() {
    GoTo(GameState::MainMenu).Tap("UIMainMenu/tournament");
    RunUntilState(GameState::FightTournament);
    Run(0.5);
  }

  // Needs the arena lobby on screen, since it taps a button there. The two seconds let the rows
  // settle before a test taps one of them.
  UILeagueReward& OpenLeagues() {
    Tap("UIFightWait_v02/rewards_btn");
    RunUntilState(GameState::LeagueReward);
    Run(2);
    return *PanelOf<UILeagueReward>();
  }
};

// Takes a GameWorld made with start = false, because an ArenaWorld would already have started the
// game and entered the lobby in its constructor. The steps in play run in a game that is then
// killed; the caller changes the server's state if it wishes and calls Start() for the second run.
void KillInTheArena(GameWorld& world, const std::function<void()>& play) {
  world.PlayAndKill([&] {
    Queue(RequestTypes::FightEnter);
    world.RunUntilState(GameState::FightPvPWait_v02);
    world.Run(0.5);
    play();
  });
}

// The game dies as soon as the fight's state is reached, before the splash has ended. The fight
// lives on at the server, and the next Start() leads into it.
void KillInAFight(GameWorld& world) {
  KillInTheArena(world, [&] {
    world.Tap("UIFightWait_v02/locker");
    world.RunUntilState(GameState::FightPvP);
  });
}

}  // namespace

TEST(Splash, HoldsTheFightUntilTheCardsLieOpen) {
  LobbyWorld world;
  world.Tap("UIFightWait_v02/label_at_fight");
  world.RunUntilState(GameState::FightPvP);
  // Four seconds in, the splash must still hold the table with its cards invisible; after 3.5
  // more, at 7.5 in all, every card must be opaque and at depth 0. The length of the splash may
  // change only between these two moments.
  world.Run(4);
  EXPECT_TRUE(world.Table().waiting_starting);
  EXPECT_EQ(world.Text("UIFight/center_text"), world.Table().MyTurn() ? "Вы ходите первым" : "Соперник ходит первым");
  EXPECT_EQ(world.Table().card_objects[0]->Alpha(), 0);
  world.Run(3.5);
  EXPECT_FALSE(world.Table().waiting_starting);
  for (const auto& card : world.Table().card_objects) EXPECT_TRUE(card->Alpha() == 1 && card->Depth() == 0);
  EXPECT_TRUE(world.IsShown("UIFight/talk_btn"));
  world.RunUntilShown("UIFight/usual_text");  // the banner speaks again
}

TEST(Splash, NamesWhoBeganNotWhoseTurnItIs) {
  GameWorld world("veteran", {.start = false});
  KillInAFight(world);
  practice::Referee& fight = *practice::FightOf(world.Me());
  practice::Referee::Side& own = fight.SideOf(world.Me());
  // The starter is set to the opposite of whose turn it is, so the two cannot be confused. If it
  // is the player's turn, begun is false and the splash must name the opponent as the one who
  // began.
  const bool begun = !fight.Engine(own).isMyTurn();
  // Each side has an engine of its own with its own view of who started, so both are set, with
  // opposite values.
  fight.Engine(own).setStarter(begun);
  fight.Engine(fight.Other(own)).setStarter(!begun);
  world.Start();
  world.RunUntilState(GameState::FightPvP);
  world.Run(4);
  // Guards the premise: had the turn changed hands during the restart, the next check would pass
  // even for a text taken from the turn.
  ASSERT_NE(PanelOf<UIFight>()->MyTurn(), begun);
  EXPECT_EQ(world.Text("UIFight/center_text"), begun ? "Вы ходите первым" : "Соперник ходит первым");
}

TEST(Splash, LeavesTheCardsTheirShields) {
  LobbyWorld world("beginner");
  world.FindOpponent();
  for (int position : {1, 3}) world.ServersFight().Engine(world.Side()).getMyCard(position)->setShield(true);
  // Leaving the fight's state and asking for the main state again makes the client come back to
  // the fight, with the splash running a second time. Both shields, on cards 1 and 3, must be
  // there once it has ended.
  StateMachine::SetState(GameState::Rating);
  Queue(RequestTypes::MainMenu);
  world.RunUntil([&] { return world.Table().waiting_starting; });
  world.AwaitTurn();
  EXPECT_EQ(world.Table().object().GetAllBelow<AnimationShield>(false).size(), 2);
}

TEST(ArenaResult, AWinOnFullStarsRaisesTheLeagueALossLowersItAndTheCoinsArrive) {
  LobbyWorld world;
  // League numbers fall as the player rises. With four stars in league 12 the win leads to league
  // 11. Then, with no star left there, the loss leads back to 12, where the player stands with
  // three stars.
  world.Standing().stars = 4;
  world.GoToArena();
  int gold = world.Me().gold;
  world.Fight("UIFightWait_v02/locker", true);
  world.Run(8);
  world.CheckHeader();
  EXPECT_EQ(world.Me().gold, gold + 3);
  EXPECT_EQ(world.Text("UIFightWait_v02/leagui_value"), "11");
  EXPECT_EQ(world.Text("UIFightWait_v02/goldLimitLabel"), "32");

  world.Standing().stars = 0;
  world.GoToArena();
  world.Fight("UIFightWait_v02/locker", false);
  world.Run(8);
  world.CheckHeader();
  EXPECT_EQ(world.Text("UIFightWait_v02/leagui_value"), "12");
  EXPECT_EQ(Player::league.stars, 3);
}

TEST(ArenaResult, ANewLevelIsCelebratedInTheLobbyAndWaitsForNoTap) {
  LobbyWorld world;
  for (bool wins : {true, false}) {
    // One point short of the next level, so that whatever a fight brings is enough. Both outcomes
    // are tried, as a lost fight gives experience too.
    world.Me().exp = practice::ExperienceForNext(world.Me()) - 1;
    world.GoToArena();
    world.Fight("UIFightWait_v02/locker", wins);
    EXPECT_TRUE(world.RunUntil(world.IsResultShown, 5)) << wins;
    // Counted while the level's celebration is open: the lobby's stars must already agree with the
    // league, not wait until the celebration is tapped away.
    int lit = 0;
    for (const Ref<StarsIllumination>& star : PanelOf<UIFightWait_v02>()->stars_illum)
      lit += star->star_gold->IsActive();
    EXPECT_EQ(lit, Player::league.stars) << wins;
    world.TakeResult();
    world.Run(1);
  }
}

TEST(ArenaResult, WhoTapsOnThroughItSeeksNoNewFight) {
  LobbyWorld world;
  world.FightToTheResult("UIFightWait_v02/locker", true);
  int sought = world.server.TimesAsked("/api/pvp/join");
  // A tap counts for the lobby when the result is no longer shown after it. The loop goes on until
  // twelve such taps have been made, so an impatient player's taps fall well into the lobby, where
  // one of them could start a search.
  for (int taps = 0, inTheLobby = 0; taps < 100 && inTheLobby < 12; ++taps, inTheLobby += !world.IsResultShown())
    world.PressAt(Window::PixelSize() * 0.5f).Release().Run(0.3);
  EXPECT_EQ(world.Run(2).server.TimesAsked("/api/pvp/join"), sought);
  EXPECT_EQ(StateMachine::State(), GameState::FightPvPWait_v02);
}

TEST(ArenaResult, AFightThatOutlastedARestartLeadsToItsWinnings) {
  GameWorld world("veteran", {.start = false});
  KillInAFight(world);
  world.Start();
  world.RunUntilState(GameState::FightPvP);
  for (const auto& card : PanelOf<UIFight>()->card_objects) EXPECT_NE(card->ID(), 0);
  // Read before the opponent gives up, since the three coins are added on the server with the end
  // of the fight and not when the client shows them.
  int gold = world.Me().gold;
  practice::Referee& fight = *practice::FightOf(world.Me());
  fight.GiveUp(fight.Other(fight.SideOf(world.Me())));
  world.RunUntil(ArenaWorld::IsResultShown, 90);
  world.RunUntilState(GameState::FightPvPWait_v02);
  world.Run(8);
  world.CheckHeader();
  EXPECT_EQ(world.Me().gold, gold + 3);
}

TEST(ArenaResult, NoOtherRewardCoversTheFight) {
  LobbyWorld world;
  // The count of deeds is taken before the fight is sought. The reward below is then shown as the
  // consequence of that older deed, like an answer that arrives late. The inner block ends the
  // attribution, so that the steps after it do not count as following from it.
  const int deedBeforeTheFight = Cause::Count();
  world.FindOpponent();
  {
    Cause::Following answer(deedBeforeTheFight);
    UIReward_v03::Show(JSONObject().Add("gold", 5), RewardSource::Exploration);
  }
  EXPECT_EQ(StateMachine::State(), GameState::FightPvP);
  world.Run(2);
  world.ServersFight().GiveUp(world.ServersFight().Other(world.Side()));
  ASSERT_TRUE(world.RunUntil(world.IsResultShown, 90));
  world.TakeResult();
  EXPECT_EQ(StateMachine::State(), GameState::FightPvPWait_v02);
  world.Run(6);
  world.CheckHeader();
}

TEST(ArenaResult, GivingUpInTheSettingsCostsAStar) {
  LobbyWorld world;
  world.Me().spells.clear();  // so that no choice covers the table
  world.FindOpponent();
  world.ServersFight().Engine(world.Side()).getMyCard(1)->setDead(true);
  // The server's fight is moved to its second round with a fallen card, so that it is under way.
  // The client's fact that giving up is available is set by hand in the next line, since the
  // settings read that one.
  world.ServersSide().getGameRound()->setRound(2);
  ArrangedFacts::running.giveUp_is_available = true;
  world.Tap("UIFight/button_settings").Run(0.4).Tap("UIFightSettings/leave_btn_sprite");
  world.RunUntil(ArenaWorld::IsResultShown, 10);
  EXPECT_EQ(world.Run(1).Text("UIReward_v03/defeat_tape_label"), "ПОРАЖЕНИЕ");
  // The veteran begins with two stars, as the draw's test also shows, so one is left.
  EXPECT_EQ(world.Standing().stars, 1);
}

TEST(FightSettings, OfferToGiveUpWhenThatBecomesPossibleAndNotAtOnceToWhoAsksWhyNot) {
  LobbyWorld world("beginner");
  world.BeginFight();
  world.Tap("UIFight/button_settings").Run(0.4);
  const Ref<Sprite> button = PanelOf<UIFightSettings>()->leave_btn_sprite;
  EXPECT_TRUE(button->material);  // grey
  ArrangedFacts::running.giveUp_is_available = true;
  world.Frames(1);
  EXPECT_FALSE(button->material);
  // The tap falls one frame after the button has lost its grey. It was aimed at the grey button to
  // learn why it is grey, so it must not send the request to give up.
  world.PressAt(Window::SceneToPixel(button->object().WorldPosition())).Release().Run(0.4);
  EXPECT_EQ(world.server.TimesAsked("/api/pvp/giveUp"), 0);
}

TEST(ArenaResult, ADrawSaysSoAndMovesNoStar) {
  LobbyWorld world;
  world.FindOpponent();
  practice::Referee& fight = world.ServersFight();
  // Each engine holds its own draw flag, so both are set. One side still gives up to end the
  // fight, and the draw has to outweigh that: no defeat is announced and the two stars stay two.
  for (auto* side : {&world.Side(), &fight.Other(world.Side())}) fight.Engine(*side).setDraw(true);
  fight.GiveUp(world.Side());
  world.RunUntil(ArenaWorld::IsResultShown, 90);
  EXPECT_EQ(world.Run(2).Text("UIReward_v03/defeat_tape_label"), "НИЧЬЯ");
  world.TakeResult();
  world.RunUntilState(GameState::FightPvPWait_v02);
  EXPECT_EQ(Player::league.stars, 2);
}

TEST(ArenaResult, TheThirdWinInARowBringsAnExtraStarAndSaysSo) {
  LobbyWorld world;
  // Two wins stand already, so the next is the third. From two stars the win gives one and the
  // streak another, which makes four; the checks below therefore look at the third and fourth
  // star.
  world.Standing().streak = 2;
  world.FightToTheResult("UIFightWait_v02/locker", true);
  EXPECT_EQ(world.Run(1).Text("UIReward_v03/undertape"),
            "Соперник сдался!\n" + Loc::Get("Серия побед - дополнительная звезда!"));
  world.TakeResult();
  world.Run(4);
  for (const char* star : {"3", "4"})
    EXPECT_TRUE(world.IsShown(std::string("UIFightWait_v02/stars_illum") + star + "/star_gold"));
  EXPECT_THAT(GrantedAchievements(), testing::IsEmpty());
}

TEST(ArenaResult, ANewLeagueGrantsTheAchievementsOnTheWayAndTheLegendItsCardBack) {
  LobbyWorld world;
  world.Standing().league = 11;
  world.Standing().stars = 4;
  world.GoToArena();
  world.Fight("UIFightWait_v02/locker", true);
  // Entering league 10 from 11 also grants what belongs to the leagues already passed, so three
  // numbers come at once.
  EXPECT_THAT(GrantedAchievements(), testing::ElementsAre(10, 11, 12));

  // Five stars in league 1 put the next win at the step to the legends. The second list of
  // achievements contains the first three again because the record covers the whole test.
  world.Standing().league = 1;
  world.Standing().stars = 5;
  world.Run(8);
  world.GoToArena();
  world.FightToTheResult("UIFightWait_v02/locker", true);
  world.RunUntilShown("UIReward_v03/legendary_league_new_obj");
  world.TakeResult();
  world.RunUntilShown("UIFightWait_v02/legend_league_obj");
  EXPECT_TRUE(world.IsShown("UIFightWait_v02/league_firework"));
  EXPECT_EQ(world.Text("UIFightWait_v02/legend_rate"), "500");
  EXPECT_THAT(GrantedAchievements(), testing::ElementsAre(10, 11, 12, 13, 14, 16));
  EXPECT_TRUE(world.Me().cardsBacks.contains(5));
  world.CheckHeader(9);
}

TEST(ArenaResult, CoinsInFlightCountOnceWhenAnAnswerHasBroughtThem) {
  LobbyWorld world;
  world.FightToTheResult("UIFightWait_v02/locker", true);
  world.TakeResult();
  world.RunUntil([] { return PanelOf<UIFightWait_v02>()->limits->silverLimitFly->is_flying; });
  Ref<CommonPanelHeader> header = CommonPanelHeader::Instance();
  // Updates the header while the coins are still in the air, as an answer that already contains
  // them would. If the landing coins were then added once more, the label would rise above the
  // server's silver; it is compared 60 times over three seconds to catch even a passing excess.
  header->UpdateResources();
  for (int i = 0; i < 60; ++i) {
    ASSERT_LE(header->headerResources->silverLabel->Value(), world.Me().silver);
    world.Run(0.05);
  }
  world.CheckHeader();
}

TEST(ArenaResult, AfterTheLastRoundItSaysWhoHadMoreCards) {
  LobbyWorld world;
  world.Me().spells.clear();
  world.FindOpponent();
  practice::Referee& fight = world.ServersFight();
  // The round is set in the server's engine and in the table's own, so that the two do not
  // disagree. With the opponent's skill at 0 the fight is played out from round 5 and is decided
  // by the number of cards left.
  for (GameManager* engine : {&fight.Engine(world.Side()), &*world.Table().gm_my}) engine->getGameRound()->setRound(5);
  fight.Other(world.Side()).fighter.skill = 0;
  fight.PlayOut();
  world.RunUntil(ArenaWorld::IsResultShown, 120);
  EXPECT_THAT(world.Run(1).Text("UIReward_v03/undertape"), testing::HasSubstr("численного перевеса"));
}

TEST(CrazyArena, ALossPromisesTheSecondSummonAndTheTenthLeagueBringsIt) {
  LobbyWorld world("crazy-arena");
  world.FightToTheResult("UIFightWait_v02/locker", false);
  EXPECT_EQ(world.Run(4.5).Text("UIReward_v03/undertape"), Loc::Get("cards_can_appeal_2"));
  world.TakeResult();
  // The loss has changed the stars, so they are set to four again; the next win then crosses into
  // the new league, and the promise of the first text is kept by the second.
  world.Standing().stars = 4;
  world.Run(8);
  world.GoToArena();
  world.FightToTheResult("UIFightWait_v02/locker", true);
  EXPECT_EQ(world.Run(4.5).Text("UIReward_v03/undertape"), Loc::Get("cards_appeal_2"));
}

TEST(CrazyArena, TheTenthLeagueBringsTheSecondSummon) {
  LobbyWorld world("crazy-arena");
  world.Me().spells.clear();  // the answer with the new league then has the reward too
  world.FightToTheResult("UIFightWait_v02/locker", true);
  EXPECT_EQ(world.Run(4.5).Text("UIReward_v03/undertape"), Loc::Get("cards_appeal_2"));
}

TEST(CrazyArena, ItsSeventhRoundIsNotTheCountOfTheCards) {
  LobbyWorld world("crazy-arena");
  world.Me().spells.clear();
  world.FindOpponent();
  // Here too both engines get the round. The opponent gives up in it, so the text about the
  // greater number of cards would be untrue, although the round number is higher than the one that
  // ends a usual fight.
  for (GameManager* engine : {&world.ServersFight().Engine(world.Side()), &*world.Table().gm_my})
    engine->getGameRound()->setRound(7);
  world.ServersFight().GiveUp(world.ServersFight().Other(world.Side()));
  world.RunUntil(ArenaWorld::IsResultShown, 60);
  EXPECT_THAT(world.Run(1).Text("UIReward_v03/undertape"), testing::Not(testing::HasSubstr("численного перевеса")));
}

TEST(CrazyArena, WhoChoosesACardAsTheOpponentGivesUpSeesTheResult) {
  LobbyWorld world("crazy-arena");
  std::string fallen = world.LoseACard();
  world.Tap(fallen).RunUntilShown("UICardSelectionCommon/m_Button");
  world.ServersFight().GiveUp(world.ServersFight().Other(world.Side()));
  // With answers three seconds late, the choice is sent while the client does not yet know that
  // the fight is over. The result and the answer to the choice then arrive close together, and the
  // offer must not open again over the result.
  world.server.delay = 3;
  world.Tap("UICardSelectionCommon/m_Button").Run(6);
  world.server.delay = 0;
  world.Run(10);
  EXPECT_EQ(StateMachine::State(), GameState::RewardTemp) << "no card is offered over it";
}

TEST(CrazyArena, OfTheCardsToSummonTheChosenOneStaysChosenUntilItComes) {
  LobbyWorld world("crazy-arena");
  std::string fallen = world.LoseACard();
  world.Tap(fallen).RunUntilShown("UICardSelectionCommon/m_Button");
  world.server.delay = 0.6;
  int polls = world.server.TimesAsked("/api/pvp");
  // Waits until two more polls have been sent, so that the tap falls while a poll's answer is
  // still on its way. Such an answer was made before the choice and offers the cards again; it
  // must not free the other buttons.
  world.RunUntil([&] { return world.server.TimesAsked("/api/pvp") > polls + 1; });
  world.Tap("UICardSelectionCommon/m_Button");
  auto offered = PanelOf<UICardSelectionCommon>()->object().GetAllBelow<CardSelectionCommon_Item>();
  // Looks at the second offered card every 0.1 seconds until the selection closes, since a button
  // that is enabled for a moment only would already allow a second choice.
  while (StateMachine::State() == GameState::CardSelectionInFight) {
    ASSERT_FALSE(offered.at(1)->IsButtonEnable());
    world.Run(0.1);
  }
}

TEST(CrazyArena, AFightThatEndsAsACardIsToBeSummonedHasItsResult) {
  LobbyWorld world("crazy-arena");
  std::string fallen = world.LoseACard();
  int polls = world.server.TimesAsked("/api/pvp");
  // The opponent gives up just after a poll, so the tap on the fallen card comes before the client
  // can have heard of the end. The request to summon then meets a finished fight and the result
  // must still appear.
  world.RunUntil([&] { return world.server.TimesAsked("/api/pvp") > polls; });
  world.Run(0.1);
  world.ServersFight().GiveUp(world.ServersFight().Other(world.Side()));
  world.Tap(fallen).RunUntil(ArenaWorld::IsResultShown, 10);
}

TEST(BossResult, TheBossOfAnAchievementGrantsIt) {
  constexpr int kBossWithCard9 = 15;
  LobbyWorld world;
  // Bosses 3 to 14 get a star each, which leaves boss 15 as the next to be fought.
  for (int id = 3; id < kBossWithCard9; ++id) world.Me().State<practice::BossProgress>().stars[id] = 1;
  world.Me().spells.clear();
  Queue("boss", [] { RequestOf<FightPvPRequest>()->SendBotJoin(kBossWithCard9); });
  world.RunUntilState(GameState::FightPvP);
  world.Run(4).Tap("autofightButton/button");
  world.RunUntil(ArenaWorld::IsResultShown, 300);
  EXPECT_THAT(GrantedAchievements(), testing::ElementsAre(2));
}

TEST(BossShield, LightsNewStarsInTurnAndTakesNoneAway) {
  GameWorld world;
  ArrangedFacts::running.fight_with_bot = true;
  auto& shield = world.Open<UIFightWinShield>();
  auto lit = [&] {
    return std::ranges::count_if(shield.stars_illum, [](auto star) { return star->star_gold->IsActive(); });
  };
  auto show = [&](int before, int now, bool isMinion = false) {
    RewardData reward;
    reward.pve_chapter = 1, reward.pve_stars_old = before, reward.pve_stars = now, reward.pve_is_minion = isMinion;
    shield.SetStars(reward);
    shield.Show();
    shield.ShowStarsProcess();
  };
  // The stars light one after another, counted from the first: one after 0.42 seconds, two after
  // 0.84, three after 1.26. A worse result later, two after three, must leave all three lit, and a
  // minion has no stars at all.
  show(1, 3);
  for (int stars : {1, 2, 3}) {
    world.Run(0.42);
    EXPECT_EQ(lit(), stars);
  }
  show(3, 2);
  world.Run(2);
  EXPECT_EQ(lit(), 3);
  show(0, 1, true);
  EXPECT_FALSE(shield.stars_object->IsActive());
}

TEST(LeagueRewards, TheLegendsTiersAreToldApartByRating) {
  LobbyWorld world;
  world.Standing().league = world.Standing().seasonLeague = 0;
  world.Standing().rating = world.Standing().seasonRating = 1600;
  UILeagueReward& screen = world.OpenLeagues();
  auto tier = [&](int rating) {
    // A legend's tiers are 500 points apart and lie in the rows from 25 on: 1000 is row27, 1500 is
    // row28 and 2000 is row29. A rating of 1600 belongs to the tier of 1500, so that one has the
    // frame, and 2000 is not yet open.
    return screen.object().FindBelow(Format("row{0}", 25 + rating / 500))->Get<LeagueRewardItem>();
  };
  for (int rating : {1000, 1500, 2000}) {
    EXPECT_EQ(tier(rating)->myLeagueFrame->IsActive(), rating == 1500) << rating;
    EXPECT_EQ(tier(rating)->green_btn->object().IsActive(), rating <= 1500) << rating;
  }
  tier(1500)->OnTakeReward();
  world.RunUntil(ArenaWorld::IsResultShown);
  Ref<UIRewardChest> chest = PanelOf<UIReward_v03>()->chest;
  world.RunUntil([&] { return chest->chestArtWasSet; });
  EXPECT_EQ(chest->currentChestType->index, 5);  // not that of the first tier
  EXPECT_FALSE(tier(1500)->my_data.available);
  // A lower tier stays available after a higher one is taken, so taking marks a single row and not
  // everything beneath it.
  EXPECT_TRUE(tier(500)->my_data.available);
}

TEST(LeagueRewards, ACardIsPickedAndGains) {
  LobbyWorld world;
  UILeagueReward& screen = world.OpenLeagues();
  ASSERT_EQ(screen.GetFirstItemWithReward()->my_data.rewardType, "expCard");
  int experience = world.CardExperience();
  screen.object().FindBelow("row14")->Get<LeagueRewardItem>()->OnTakeReward();
  world.Run(0.5);  // its keys still fly as the cards come
  world.Tap("UILeagueReward/row11/green_btn");
  world.RunUntil(LobbyWorld::IsResultShown);
  // Set only when the choice is on screen, so that the refusal meets the pick and not a request
  // before it. A refused pick leaves the experience as it was, and the reward can be left and
  // opened again later.
  world.server.RefuseNext("/api/pvp/rewardLeague", 403);
  world.Run(2).Tap("choice1/btn_choose").Run(1);
  EXPECT_TRUE(world.Find("choice2/btn_choose")->Get<Button>()->IsUsable()) << "a refused pick can be made again";
  world.Run(9).PressAt({10, 700}).Frames(2).Release();  // or left
  world.RunUntilState(GameState::LeagueReward);
  world.Settle();
  EXPECT_EQ(world.CardExperience(), experience);
  world.Tap("UILeagueReward/row11/green_btn");
  world.PickCards();
  world.RunUntilState(GameState::LeagueReward);
  world.RunUntilIdle();
  EXPECT_EQ(world.CardExperience(), experience + 10);
  EXPECT_TRUE(world.IsShown("UILeagueReward/row11/reward_received"));
}

TEST(ArenaLimits, RefillByWhatTheirLinePromised) {
  LobbyWorld world;
  world.Standing().goldLimit = 50;
  world.GoToArena();
  EXPECT_THAT(world.Text("UIFightWait_v02/limits/cooldown_res"), testing::StartsWith("+10 золота, +1"));
  // Twenty minutes and one second: just past one refill, so the gold limit goes from 50 to 60 by
  // exactly the ten that the line had announced.
  world.Sleep(1201);
  world.GoToArena();
  EXPECT_EQ(world.Text("UIFightWait_v02/goldLimitLabel"), "60");
  world.PassDays(1);
  world.GoToArena();
  EXPECT_FALSE(world.IsShown("UIFightWait_v02/limits/cooldown_res"));
}

TEST(IceArena, PaysTokensAndLeavesTheStars) {
  LobbyWorld world("ice-arena");
  int stars = world.Standing().stars;
  world.Tap("UIFightWait_v02/mode_toggle").Run(1.5);
  world.Fight("UIFightWait_v02/locker", true);
  world.Run(8);
  // The tokens come in one of two kinds, so both are added up; the test holds whichever kind is
  // being paid.
  EXPECT_EQ(world.Me().TokensOf("snowflake") + world.Me().TokensOf("hearts"), 10);
  EXPECT_EQ(world.Text("UIFightWait_v02/iceArenaLimitLabel"), "35");
  EXPECT_EQ(world.Standing().stars, stars);
}

// The game is killed one second after the tap on the gate, during the search in ice mode. The
// restarted client has only the server's word for the kind of fight, and it must take it over
// before the fight is shown.
TEST(IceArena, ASearchThatAKilledGameGoesOnWithPutsNoStarAtStake) {
  GameWorld world("ice-arena", {.start = false});
  KillInTheArena(world,
                 [&] { world.Tap("UIFightWait_v02/mode_toggle").Run(1.5).Tap("UIFightWait_v02/locker").Run(1); });
  world.Start();
  world.RunUntilState(GameState::FightPvP);
  EXPECT_TRUE(FightFacts::fight_status.isIceArena());
}

TEST(IceArena, ShowsAllCardsAtItsLevelAndOffersAFewSuchToSummon) {
  LobbyWorld world("ice-arena");
  world.Tap("UIFightWait_v02/mode_toggle").Run(1.5);
  world.FindOpponent();
  for (const Ref<UIFightCard>& card : world.Table().card_objects) EXPECT_EQ(card->level_value->Text(), "10");

  practice::Referee& fight = world.ServersFight();
  fight.Engine(world.Side()).getMyCard(1)->setDead(true);
  // Offers cards for the fallen one at position 1 and reads them from the full answer. Called
  // twice, it must give the same three, otherwise a player could ask until a better card came.
  // Their level, evolution and quality have to match those of the fighter's own cards.
  auto offer = [&] {
    fight.OfferCards(world.Side(), 1);
    return world.ServersAnswer().GetArray("appealCards");
  };
  JSONArray cards = offer();
  EXPECT_EQ(cards.Length(), 3);
  EXPECT_EQ(offer().ToString(), cards.ToString());
  for (const JSONValue& card : cards)
    for (const char* key : {"level", "evolution", "quality"})
      EXPECT_EQ(JSONObject(card).GetInt(key), JSONObject(world.Side().fighter.cards.First()).GetInt(key)) << key;
}

TEST(LeagueRewards, OneWhoseAnswerIsLostIsGrantedOnceAndShownAsTaken) {
  LobbyWorld world;
  UILeagueReward& screen = world.OpenLeagues();
  Ref<LeagueRewardItem> row = screen.object().FindBelow("row13")->Get<LeagueRewardItem>();
  int gold = world.Me().gold, reward = row->my_data.rewardValue;
  ASSERT_EQ(row->my_data.rewardType, "gold");
  // The server carries the request out, but its answer never arrives, so the client asks a second
  // time. Two requests and one payment show that the server recognises the repetition. Row 14 must
  // stay open, so the repeated request has not taken another reward either.
  world.server.LoseNextAnswer("/api/pvp/rewardLeague");
  world.Tap("UILeagueReward/row13/green_btn").Run(12);
  world.CheckHeader();
  EXPECT_EQ(world.server.TimesAsked("/api/pvp/rewardLeague"), 2);
  EXPECT_EQ(world.Me().gold, gold + reward);
  EXPECT_TRUE(world.IsShown("UILeagueReward/row13/reward_received"));
  EXPECT_TRUE(world.IsShown("UILeagueReward/row14/green_btn"));
}

TEST(LeagueRewards, ARefusedOneIsNotShownAsTaken) {
  LobbyWorld world;
  world.OpenLeagues();
  world.server.RefuseNext("/api/pvp/rewardLeague", 403);
  world.Tap("UILeagueReward/row13/green_btn").Run(0.8);
  // A refusal is an answer, unlike a lost one, so nothing is sent again and the row keeps its
  // button.
  EXPECT_EQ(world.server.TimesAsked("/api/pvp/rewardLeague"), 1);
  EXPECT_TRUE(world.IsShown("UILeagueReward/row13/green_btn"));
}

TEST(LeagueRewards, GoldThatComesAfterTheRowsAreClosedIsShown) {
  LobbyWorld world;
  world.OpenLeagues();
  // The rows are closed after 0.3 seconds and the answer comes after 1.7, when the panel that
  // asked is gone. The reward must then open by itself over the lobby and lead back there.
  world.server.DelayNext("/api/pvp/rewardLeague", 1.7);
  world.Tap("UILeagueReward/row13/green_btn").Run(0.3).Back();
  world.RunUntil(ArenaWorld::IsResultShown);
  world.PickCards();
  world.RunUntilState(GameState::FightPvPWait_v02);
}

TEST(LeagueRewards, GemsThatComeAfterTheRowsAreClosedAreShown) {
  LobbyWorld world;
  world.OpenLeagues();
  world.server.Next("/api/pvp/rewardLeague", R"({"reward": {"gems": [{"type": 1, "size": 1, "count": 5}]}})");
  world.server.delay = 1.7;
  world.Tap("UILeagueReward/row13/green_btn").Run(0.3).Back();
  world.RunUntil(ArenaWorld::IsResultShown);
  EXPECT_EQ(UIReward_v03::panel_data->GetResources().gems.size(), 1u);
}

TEST(LeagueRewards, OneThatIsTakenAsAnotherLandsIsCountedToo) {
  LobbyWorld world;
  UILeagueReward& screen = world.OpenLeagues();
  auto take = [&](const char* row) { screen.object().FindBelow(row)->Get<LeagueRewardItem>()->OnTakeReward(); };
  world.server.delay = 0.6;
  take("row13");
  // At 2.4 seconds the first reward has been answered and is on its way into the header when the
  // second is asked for. The second answer lands 0.6 seconds later, and the header must then agree
  // with the server about both.
  world.Run(2.4);
  take("row14");
  world.Run(0.6);
  EXPECT_EQ(world.server.TimesAsked("/api/pvp/rewardLeague"), 2);
  world.CheckHeader();
}

TEST(LeagueRewards, ATapAsTheSeasonEndsDoesNotKeepItsRows) {
  LobbyWorld world;
  std::int64_t end = practice::OccasionOf(world.Practice(), "season").end;
  // Sleeps until 20 seconds before the season's end, so that the lobby and the rows are opened in
  // the old season and outlive it.
  world.GoTo(GameState::MainMenu).Sleep(static_cast<double>(end - world.Practice().Time() - 20));
  world.GoToArena();
  world.OpenLeagues();
  world.server.delay = 0.6;
  int lists = world.server.TimesAsked("/api/pvp/leagues");
  // The change of season makes the client ask for a new list. The tap comes while that list is
  // under way, and the list must still replace the old rows, which is seen by the mark for the
  // season's reward.
  world.RunUntil([&] { return world.server.TimesAsked("/api/pvp/leagues") > lists; }, 30);
  world.Tap("UILeagueReward/row13/green_btn").RunUntilShown("UILeagueReward/note_mark");
}

TEST(LeagueRewards, ARefusedListKeepsTheRows) {
  LobbyWorld world;
  UILeagueReward& screen = world.OpenLeagues();
  world.server.RefuseNext("/api/pvp/leagues", 500);
  RequestOf<LeagueRewardRequest>()->SendAtOnce();
  world.Run(1);
  EXPECT_FALSE(screen.panel_data.item_list.empty());
}

TEST(LeagueRewards, TheSeasonsKeysComeOnce) {
  LobbyWorld world;
  world.GoTo(GameState::MainMenu).PassDays(7);
  int keys = world.Me().keys;
  world.GoToArena();
  EXPECT_TRUE(world.IsShown("UIFightWait_v02/rewards_tutorial_bubble"));
  world.OpenLeagues();
  world.Tap("UILeagueReward/note_mark").RunUntil(ArenaWorld::IsResultShown);
  world.TakeResult();
  world.RunUntilState(GameState::LeagueReward);
  EXPECT_FALSE(world.IsShown("UILeagueReward/note_mark"));
  // Asks the server directly, past the client that already hides the mark, so it is the server
  // that has to keep the keys at 13 more.
  world.Other("hero").Ask("/api/pvp/rewardSeason");
  EXPECT_EQ(world.Me().keys, keys + 13) << "also for leagues whose rewards were never taken";
}

TEST(Arena, ALobbyThatOutlastsTheSeasonShowsTheNewLeague) {
  LobbyWorld world;
  // Waits for the lobby's text to change without any tap, then compares with the server. A
  // season's end moves the player five leagues back: 12 becomes 17 while the lobby is open, and 17
  // becomes 22 while another screen covers it.
  auto awaitLeague = [&](int id) {
    world.RunUntil([&] { return world.Text("UIFightWait_v02/leagui_value") == std::to_string(id); });
    EXPECT_EQ(world.Standing().league, id);
  };
  world.PassDays(7);
  awaitLeague(17);
  world.Go("CommonPanelFooter_v05/sectors1").PassDays(7);
  world.Settle().Back();
  awaitLeague(22);
}

TEST(Arena, AScreenTappedForBeforeTheSearchDoesNotEndIt) {
  LobbyWorld world;
  // The list that opens the league screen comes 1.5 seconds after the request, and the search
  // begins after 0.7. The late answer must not change the state any more, or it would take the
  // player out of the search.
  world.server.DelayNext("/api/pvp/leagues", 1.5);
  world.Tap("UIFightWait_v02/rewards_btn").Run(0.7).Tap("UIFightWait_v02/label_at_fight");
  world.RunUntilState(GameState::FightPvP);
}

TEST(Tournament, AWinFillsTheChestAndTheLastLossShutsTheGate) {
  LobbyWorld world("tournament");
  world.GoToTournament();
  EXPECT_EQ(TournamentCaps::level, UIFightTournament::panel_data.level);
  EXPECT_EQ(world.Text("UIFightTournament/factor"), "×1");
  world.Fight("UIFightTournament/locker_btn_sprite", true);
  EXPECT_EQ(world.Run(4).Text("UIFightTournament/factor"), "×2");

  world.Fight("UIFightTournament/training_button", false);
  // One life is left after this loss and none after the next. The gate then ignores the tap, which
  // is seen by find_process staying false.
  EXPECT_EQ(UIFightTournament::panel_data.live, 1);
  world.Fight("UIFightTournament/locker_btn_sprite", false);
  EXPECT_FALSE(world.Run(3).IsShown("UIFightTournament/hearts_filled1"));
  world.Tap("UIFightTournament/locker_btn_sprite").Run(1);
  EXPECT_FALSE(UIFightTournament::find_process);

  // The night, and the next day by itself.
  world.Sleep(UIFightTournament::panel_data.end_today - world.Practice().Time() + 540);
  world.GoToTournament();
  EXPECT_TRUE(world.IsShown("UIFightTournament/locker_blocked"));
  // Nobody enters again here: the open screen has to notice the start of the next day by itself
  // and show three lives.
  world.RunUntil([] { return UIFightTournament::panel_data.started; }, 90);
  EXPECT_EQ(UIFightTournament::panel_data.live, 3);
}

TEST(Tournament, APickWhoseAnswerIsLostCountsOnceAndLeavesTheNextChestAlone) {
  LobbyWorld world("tournament");
  world.Sleep(3600);
  world.GoToTournament();
  world.Fight("UIFightTournament/locker_btn_sprite", true);
  // A reference to the panel's static data, so the checks after the picks read the values that the
  // latest answer has brought.
  const TournamentData& data = UIFightTournament::panel_data;
  ASSERT_EQ(data.count_reward, 2);
  int experience = world.CardExperience();

  world.server.RefuseNext("/api/pvp/rewardTournament", 403);
  world.Run(3).Tap("UIFightTournament/chest_icon");
  world.RunUntil(LobbyWorld::IsResultShown);
  world.Run(3).PressAt(Window::PixelSize() * 0.5f).Release();
  world.RunUntilShown("choice1/btn_choose");
  world.Run(2).Tap("choice1/btn_choose").Run(11).PressAt({10, 700}).Frames(2).Release();
  world.RunUntilState(GameState::FightTournament);
  EXPECT_EQ(world.CardExperience(), experience);

  world.server.LoseNextAnswer("/api/pvp/rewardTournament");
  world.Run(3).Tap("UIFightTournament/chest_icon");
  world.PickCards();
  world.RunUntilState(GameState::FightTournament);
  // One request for the refused pick, which is not repeated, and three for the two picks that
  // count, as the first of them is sent again after its lost answer. The experience of exactly two
  // picks shows that the repetition was not taken for a third, and the honour of 20 shows that it
  // did not touch the next chest.
  EXPECT_EQ(world.server.TimesAsked("/api/pvp/rewardTournament"), 1 + 3);
  EXPECT_EQ(world.CardExperience(), experience + 2 * data.card_exp);
  EXPECT_FALSE(data.has_reward);
  EXPECT_EQ(data.chest_honor_cur, 20);
}

TEST(Tournament, TheThirdWinInARowBringsMoreHonourAndSaysSo) {
  LobbyWorld world("tournament");
  world.GoToTournament();
  for (int wins = 0; wins < 2; ++wins) world.Fight("UIFightTournament/locker_btn_sprite", true);
  world.FightToTheResult("UIFightTournament/locker_btn_sprite", true);
  EXPECT_THAT(world.Run(1).Text("UIReward_v03/undertape"), testing::HasSubstr("+10"));
  EXPECT_THAT(GrantedAchievements(), testing::ElementsAre(15));
}

TEST(Tournament, TheCardsCanBePickedInTheLobbyAndTheBackIsNotLost) {
  LobbyWorld world("tournament-won");
  world.GoToTournament();
  const TournamentData& data = UIFightTournament::panel_data;
  EXPECT_FALSE(world.IsShown("UIFightTournament/choose_btn"));
  world.RunUntil([&] { return data.has_reward; }, 90);
  // Copied before the first pick, because data changes with every answer and count_reward goes
  // down.
  int experience = world.CardExperience(), picks = data.count_reward, each = data.card_exp;

  world.Run(1).Tap("UIFightTournament/choose_btn");
  // This refusal is told in a dialog, which Back() closes. It uses up no pick, so the loop below
  // can still make all of them.
  world.server.RefuseNext("/api/pvp/rewardTournament", 407);
  world.Run(1).Tap("cards_select/cards1/choose").RunUntilShown("UICommonDialog");
  world.Back();
  for (int pick = 0; pick < picks; ++pick) world.Run(1).Tap("cards_select/cards2/choose");
  world.Settle();
  EXPECT_EQ(world.CardExperience(), experience + picks * each);
  EXPECT_TRUE(world.Me().cardsBacks.contains(4));
  EXPECT_FALSE(world.IsShown("UIFightTournament/cards_select"));
  EXPECT_FALSE(world.IsShown("UIFightTournament/choose_btn"));

  ASSERT_TRUE(world.IsShown("UIFightTournament/chest_reward"));
  UIFightTournamentChestReward& chest = PanelOf<UIFightTournament>()->ChestReward();
  world.Run(3).PressAt(Window::PixelSize() * 0.5f).Run(0.1).Release().Run(4);
  EXPECT_TRUE(chest.new_cardBack_showning);
  chest.OnClick();
  EXPECT_FALSE(world.Run(2).IsShown("UIFightTournament/chest_reward"));
}

TEST(Tournament, ADoubleTapInTheLobbyPicksNoCardThatIsYetUnseen) {
  LobbyWorld world("tournament-won");
  world.GoToTournament();
  const TournamentData& data = UIFightTournament::panel_data;
  world.RunUntil([&] { return data.has_reward; }, 90);
  const int picks = data.count_reward;
  world.Run(1).Tap("UIFightTournament/choose_btn").Run(1);
  Vec2 button = Window::SceneToPixel(world.Find("cards_select/cards2/choose")->WorldPosition());
  // Three taps on the same spot within 0.3 seconds may count once only: after the first, new cards
  // take the place of the old, and the player has not seen them yet.
  for (double pause : {0.1, 0.2, 1.0}) world.PressAt(button).Frames(2).Release().Run(pause);
  EXPECT_EQ(data.count_reward, picks - 1);

  // The second finger lies on the button as the answer to the first tap comes.
  world.PressAt(button).Frames(2).Release().PressAt(button);
  world.RunUntil([&] { return data.count_reward == picks - 2; });
  world.Run(0.15).Release().Run(1);
  EXPECT_EQ(data.count_reward, picks - 2);
}

TEST(Tournament, ItsEndDoesNotCallThePlayerOutOfTheShop) {
  LobbyWorld world("tournament-won");
  world.GoToTournament();
  world.Run(1).Tap("CommonPanelFooter_v05/sectors0");
  world.RunUntilState(GameState::Shop);
  // Long enough for the tournament to end, as the tests that wait for its reward allow the same 90
  // seconds. The shop must stay, and the reward is found on the way back.
  world.Run(90);
  EXPECT_EQ(StateMachine::State(), GameState::Shop);
  world.Tap("UIShop_v02/close_button");
  world.RunUntilState(GameState::FightTournament);
  EXPECT_TRUE(UIFightTournament::panel_data.has_reward);
}

TEST(Tournament, WhoStepsBackToItOnTheNextDayHasNewLives) {
  LobbyWorld world("tournament");
  world.GoToTournament();
  for (double delay : {0, 1}) {  // of the main state: it comes before the step back, or after it
    int asked = world.server.TimesAsked("/api/pvp/enter");
    // The delay is set after the step to the other screen, so it affects only the requests after
    // the night. With 0 the main state arrives before Back(), with 1 after it, and in both cases
    // the tournament has to be entered again.
    world.Go("CommonPanelFooter_v05/sectors1").server.delay = delay;
    world.Sleep(3600).Run(0.5).Back();
    world.RunUntilState(GameState::FightTournament);
    world.RunUntil([&] { return world.server.TimesAsked("/api/pvp/enter") > asked; });
  }
  world.RunUntilShown("UIFightTournament/hearts_filled3");
}

TEST(Tournament, TheLastPickCountsThoughNoChestFollows) {
  // The optional tells two cases apart: a callback that was never called and one called with no
  // cards. The second is right after the last pick, as the lobby waits for the call before it goes
  // on.
  std::optional<RewardCards> next;
  TournamentCardRequest::ProcessResponce(JSONObject::Parse(R"({"tournament": {}})"), [&](auto cards) { next = cards; });
  EXPECT_TRUE(next && next->empty());
}

TEST(Tournament, TheWinnersChestEndsWithACardBack) {
  LobbyWorld world("tournament-won");
  world.GoToTournament();
  world.RunUntil([] { return UIFightTournament::panel_data.has_reward; }, 90);
  world.Run(1).Tap("UIFightTournament/chest_icon").RunUntil(ArenaWorld::IsResultShown);
  EXPECT_TRUE(UIReward_v03::panel_data->cardBack);
  EXPECT_THAT(world.Text("prize_splash/undertape_text"), testing::HasSubstr("Ваше место: 1. Награда: 100 золота"));
  const char* gain = "UIReward_v03/choose_card_controller/exp_label";
  // Opens the chest step by step until the gain is on screen. Each turn waits a second before it
  // looks, so that no tap falls on a label that has just appeared.
  for (int taps = 0; taps < 20 && !world.Run(1).IsShown(gain); ++taps) PanelOf<UIReward_v03>()->OnChest();
  EXPECT_EQ(world.Text(gain), "+50 опыта");  // not all that the card will have
  world.PickCards();
  world.RunUntilState(GameState::FightTournament);
  EXPECT_TRUE(world.Me().cardsBacks.contains(4));
  EXPECT_FALSE(UIFightTournament::panel_data.has_reward);
}

TEST(Tournament, ItsRuleHoldsForTheFirstCardsAndThatOfBowsTurnsOthersAway) {
  LobbyWorld world("tournament");
  world.Sleep(3600);  // that of the wounded
  world.GoToTournament();
  world.FightToTheResult("UIFightTournament/locker_btn_sprite", true);
  EXPECT_FALSE(world.Table().gm_my->getMyCard(1)->IsAtFullHealth());
  world.TakeResult();

  // Two hours later another rule holds, under which the squad is turned away at the gate: no
  // search begins and the lobby stays.
  world.Sleep(2 * 3600);
  world.GoToTournament();
  world.Tap("UIFightTournament/locker_btn_sprite").Run(2);
  EXPECT_FALSE(UIFightTournament::find_process);
  EXPECT_EQ(StateMachine::State(), GameState::FightTournament);
}

TEST(Tournament, OneThatEndsOnTheDayOfItsStartNamesTheDayOnce) {
  LobbyWorld world("tournament");
  world.GoToTournament();
  world.Tap("UIFightTournament/rulesBackground").Run(1);
  // The newline belongs to the match, so the day must stand alone on the last line; a span from
  // one day to the same day would fail.
  EXPECT_THAT(world.Text("Bubble/bubble_text"), testing::EndsWith("\nво вторник"));
}

TEST(Tournament, TheMenuCountsDownToItsStartAndANoticeIsSetWithoutAVisit) {
  LobbyWorld world("tournament");
  world.GoTo(GameState::MainMenu).Run(1);
  EXPECT_EQ(world.Text("labelTournamentTimer"), "") << "it is on";
  world.Sleep(51 * 60).Run(2);
  EXPECT_THAT(world.Text("labelTournamentTimer"), testing::StartsWith("8"));
  // The next full hour, by whole-number division: a server time of 7260 gives 7200 and then 10800.
  // The notice has this start although only the main menu was open.
  EXPECT_EQ(NoticeSources::all.tournament().start, TimeTools::ServerTime / 3600 * 3600 + 3600);
}

TEST(Tournament, TheStaffChangesEndsAndStartsIt) {
  GameWorld world("admin", {.testServer = true});
  const TournamentData& data = UIFightTournament::panel_data;
  // Runs until idle after each operation, so that data already holds the answer when the next line
  // reads it. The plain Send comes first because the rules have to be known before a change can be
  // seen.
  auto send = [&](void (FightTournamentRequest::*operation)()) {
    Queue("staff", operation);
    world.RunUntilIdle();
  };
  send(&FightTournamentRequest::Send);
  int rules = data.tournamentType;
  send(&FightTournamentRequest::SendChangeTournament);
  EXPECT_NE(data.tournamentType, rules);
  send(&FightTournamentRequest::SendFinishTournir);
  EXPECT_FALSE(data.started);
  send(&FightTournamentRequest::SendStartTournir);
  EXPECT_TRUE(data.started);
}

TEST(Tournament, TheNextPicksAddTheirGainToTheirExperience) {
  GameWorld world;
  std::optional<TournamentCardRequest::Cards> picks;
  TournamentCardRequest::ProcessRequestTest([&](auto cards) { picks = cards; });
  ASSERT_TRUE(picks && picks->size() == 3);
  EXPECT_EQ(picks->front()->exp_after, 301);
}

TEST(Duel, IsPostedFoughtAndKept) {
  LobbyWorld world;
  auto rival = world.NewPlayer();
  PanelOf<UIFriendlyFight>()->Set();
  world.GoTo(GameState::FriendlyFight).Tap("UIFriendlyFight/coins3/coinSprite").Tap("UIFriendlyFight/submit").Run(1);
  EXPECT_TRUE(UIFriendlyFight::WaitingProcess());
  std::string message = std::to_string(world.Practice().All<practice::Duel>().at(1).messageId);
  rival.Ask("/api/fight/joinChatFight", {{"msgId", message}});
  // Only one player can join a posted duel; the next one to try gets error 458.
  EXPECT_EQ(world.NewPlayer().Ask("/api/fight/joinChatFight", {{"msgId", message}}).GetInt("error"), 458);
  Queue(RequestTypes::MainMenu);
  world.RunUntilState(GameState::FightPvP);
  EXPECT_FALSE(world.Table().MyTurnFirst());
  world.ServersFight().PlayOut();
  // Taken from the server once the fight has been played out, as the outcome is not fixed in
  // advance. The duel's page is then compared with it.
  bool hasWon = world.ServersSide().isWinner();
  world.RunUntil(ArenaWorld::IsResultShown, 300);
  world.TakeResult();

  Queue("duel", &DuelInfoRequest::Send, 1);
  world.RunUntilState(GameState::DuelInfo);
  EXPECT_EQ(world.IsShown("UIDuelInfo/winnerLine/coin"), !hasWon);
  EXPECT_GT(rival.Ask("/api/fight/getDuelView", {{"fightId", "1"}}).GetObject("pvp").GetArray("lastMove").Length(), 4);
}

TEST(Duel, OfTwoComputerPlayersEndsThoughNobodyWatches) {
  LobbyWorld world;
  OtherPlayer reader = world.NewPlayer();
  // Time passes in steps of a minute, and in each an uninvolved player reads the chat. This is all
  // that happens on the server, and it must be enough to bring the duel to its end.
  for (int minute = 0; minute < 8; ++minute) {
    reader.Ask("/api/chat");
    world.Sleep(60);
  }
  EXPECT_EQ(world.Practice().All<practice::Duel>().begin()->second.status, practice::Duel::Over);
}

TEST(Duel, IsWatchedToItsEndAndReplayedBehindTheArenasGate) {
  LobbyWorld world;
  auto first = world.NewPlayer(), second = world.NewPlayer();
  JSONObject posted = first.Ask("/api/fight/addChatFight", {{"startType", "1"}});
  second.Ask("/api/fight/joinChatFight", {{"msgId", std::to_string(posted.GetInt("msgId"))}});
  auto view = [&](FightPvPRequest::RequestType type) {
    Queue("view", [type] { RequestOf<FightPvPRequest>()->SendFightView("/api/fight/getDuelView", 1, type); });
    world.RunUntilState(GameState::FightPvP);
  };
  // Counts the living cards of both decks in the client's engine, so it tells what the table
  // showed last. Read after the live view and again after the replay, it shows whether both ended
  // alike.
  auto standing = [&] {
    return GameRound::getAlive(world.Table().gm_my->getMyDeck()) +
           GameRound::getAlive(world.Table().gm_my->getEnemyDeck());
  };

  view(FightPvPRequest::DUEL_VIEW_ONLINE);
  practice::Game& game = *world.Me().game;
  // Plays the duel out on the server while the client is watching, so the table still has to show
  // all the moves before the result.
  game.Find<practice::Referee>(game.All<practice::Referee>().begin()->first)->PlayOut();
  ASSERT_TRUE(world.RunUntil(ArenaWorld::IsResultShown, 400));
  int survivors = standing();
  EXPECT_LT(survivors, 8);
  world.TakeResult();

  world.GoToArena();
  view(FightPvPRequest::DUEL_LOG);
  EXPECT_EQ(world.Table().round_label->Text(), "1");
  // The question about closing and the log both cover the table, so the replay has to stand still
  // under each and go on after Back().
  for (const char* over : {"fightPlayback/buttonClose", "UIFight/button_log"}) {
    world.Tap(over).Run(0.5);
    EXPECT_TRUE(UIFightPlayBackControls::IsPaused()) << over;
    world.Back().Run(0.5);
    EXPECT_FALSE(UIFightPlayBackControls::IsPaused()) << over;
  }
  ASSERT_TRUE(world.RunUntil(ArenaWorld::IsResultShown, 600));
  EXPECT_EQ(standing(), survivors);
  world.TakeResult();
}

TEST(Duel, AReplayNamesTheWinnerAlsoWhenTheOtherGaveUpOrNobodyWon) {
  LobbyWorld world;
  auto first = world.NewPlayer(), second = world.NewPlayer();
  practice::Game& game = *world.Me().game;
  game.PlayerById(first.id)->name = "Aldric";
  game.PlayerById(second.id)->name = "Isolde";
  const UIReward_v03& result = *PanelOf<UIReward_v03>();

  enum End { FirstGivesUp, SecondGivesUp, NobodyMoves };
  for (End end : {FirstGivesUp, SecondGivesUp, NobodyMoves}) {
    JSONObject posted = first.Ask("/api/fight/addChatFight", {{"startType", "1"}});
    second.Ask("/api/fight/joinChatFight", {{"msgId", std::to_string(posted.GetInt("msgId"))}});
    // The duels are ordered by their number, so the last entry is the one just posted; each turn
    // of the loop adds another.
    auto& [id, duel] = *game.All<practice::Duel>().rbegin();
    practice::Referee& fight = *game.Find<practice::Referee>(duel.fightId);
    // Gives both sides a turn without a move of their own. Repeated until the fight is over, it
    // leads to a draw when nobody gives up, and in the other cases it lets a fight that has been
    // given up finish.
    auto pass = [&] {
      for (practice::Referee::Side* side : {&fight.First(), &fight.Other(fight.First())})
        fight.MoveFor(*side, fight.Engine(*side).getGameRound()->getCountStep(), false);
    };
    pass();
    if (end != NobodyMoves) fight.GiveUp(end == FirstGivesUp ? fight.First() : fight.Other(fight.First()));
    while (!fight.IsOver()) pass();

    // Takes a copy of the number, as the request is sent later from the queue.
    Queue("replay", [duel = id] {
      RequestOf<FightPvPRequest>()->SendFightView("/api/fight/getDuelView", duel, FightPvPRequest::DUEL_LOG);
    });
    ASSERT_TRUE(world.RunUntil(ArenaWorld::IsResultShown, 600));
    world.Run(1);
    if (end == NobodyMoves) EXPECT_EQ(result.pve_defeat_splash->tape_label->Text(), "НИЧЬЯ");
    else EXPECT_EQ(result.pve_win_splash->tapeLabel->Text(), end == FirstGivesUp ? "Isolde" : "Aldric");
    EXPECT_EQ(result.pve_win_splash->IsActive(), end != NobodyMoves);
    world.TakeResult();
  }
}

TEST(SpellBook, ShowsWhatIsOwnedAndOpensOnlyThat) {
  LobbyWorld world;
  Queue("book", [] { RequestOf<SpellsRequest>()->Send(Player::id, nullptr); });
  world.RunUntilState(GameState::SpellBook);
  UISpellBook& book = *PanelOf<UISpellBook>();
  for (const auto& [id, tile] : book.spellObjects)
    EXPECT_EQ(tile->IsFounded, std::ranges::count(world.Me().spells, id) > 0) << id;
  // A head of 210 and 160 for each row of three tiles, where a row that is begun counts in full:
  // four spells give (4 + 2) / 3 = 2 rows and a height of 530.
  EXPECT_EQ(book.section_1->Height(), 210 + 160 * ((std::ssize(world.Me().spells) + 2) / 3));
  world.Run(1).Tap("UISpellBook/spell" + std::to_string(world.Me().spells.front()) + "/spellBorder");
  world.RunUntilState(GameState::SpellDetailed);

  // The same data under another player's number. The sections beyond the owned spells are for the
  // player's own book, so both must be hidden.
  UISpellBook::SpellBookData other = book.currentData;
  other.playerId += 1;
  book.Set(other);
  EXPECT_FALSE(book.section_2->object().IsActive() || book.section_3->object().IsActive());
}

TEST(SpellBook, LeafsFromItsEndToItsBeginningOnceWhenAsked) {
  GameWorld world;
  UISpellBook& book = *PanelOf<UISpellBook>();
  // Asks for the scroll before the book opens. It is used up by the first opening, which is why
  // the second one must already lie at the beginning after 0.3 seconds.
  book.IsScroll = true;
  Queue("book", [] { RequestOf<SpellsRequest>()->Send(Player::id, nullptr); });
  world.RunUntilState(GameState::SpellBook);
  auto place = [&] { return book.scrollView->object().position.y; };
  // The comma lets time run first and then reads the position, so end is measured shortly after
  // the opening and top when the scroll time is over.
  float end = (world.Run(0.3), place());
  float top = (world.Run(UISpellBook::ScrollTime), place());
  EXPECT_GT(end, top + 500);
  world.GoTo(GameState::MainMenu).GoTo(GameState::SpellBook).Run(0.3);
  EXPECT_NEAR(place(), top, 1);
}
