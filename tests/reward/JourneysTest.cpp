// Rewards as a player goes through them, against the practice server.

#include <gmock/gmock.h>

#include "GameWorld.h"
#include "app/hud/CommonPanelFooter_v05.h"
#include "app/hud/CommonPanelHeader.h"
#include "cards/collection/CollectionRequest.h"
#include "data/Lessons.h"
#include "engine/system/Window.h"
#include "engine/widgets/Touch.h"
#include "fight/screen/table/FightFacts.h"
#include "harness/FightStage.h"
#include "harness/RewardSamples.h"
#include "net/Queue.h"
#include "practice/reward/Grant.h"
#include "pve/quests/UIQuests.h"
#include "reward/prepare/Preparators.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/widgets/RewardBackdrop.h"
#include "reward/widgets/UIRewardChest.h"
#include "reward/widgets/UIRewardTopTape.h"
#include "screens/menu/hub/UIMainMenuSafe.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Steps shared by the tests below. A reward is usually granted on the server first, then shown,
// played to its end by taps, and finally the game's header and cards are compared with the
// server's.
struct RewardWorld : GameWorld {
  using GameWorld::GameWorld;

  static UIReward_v03& Screen() { return *PanelOf<UIReward_v03>(); }
  static bool IsOpen() { return Screen().IsActive(); }
  // Names the class of the running step, as in RA_CardExp, because typeid looks at the object
  // behind the pointer. Between steps the name is empty, so a comparison with a step's name just
  // fails then.
  static std::string CurrentStep() {
    const RewardAnimationState* step = Screen().animationQueue->Current();
    return step ? TypeName(typeid(*step)) : "";
  }

  /// The server grants it, and the player block of its answer arrives.
  JSONObject Granted(std::string_view goods) {
    // The server's player owns the goods from here on, before any screen opens. The returned JSON
    // is what the screen is given to show, so showing it twice grants nothing more.
    JSONObject reward = practice::Grant(Me(), practice::Read<practice::Reward>(JSONValue::Parse(goods)));
    TellOfMe();
    return reward;
  }

  /// On the first thing that is offered, else anywhere.
  void TapOn() {
    // The middle of the window serves when no panel offers a button. Hidden panels are passed
    // over, and since the loop goes on after a match, a later name in the list takes precedence
    // over an earlier one.
    Vec2 place = Window::PixelSize() * 0.5f;
    for (const char* offer :
         {"choose_card_controller", "choose_gem_controller", "particle_selector", "footer_gacha_ok"}) {
      Ref<Object> panel = Screen().object().FindBelow(offer);
      Ref<Button> button = panel && panel->IsActiveInScene() ? panel->GetBelow<Button>(false) : nullptr;
      if (!button) continue;
      place = Window::SceneToPixel(button->object().WorldPosition());
      // The place is already fixed when this wait begins. It applies only to buttons that carry a
      // choice, so even the hasty pace of 0.05 seconds spends 0.7 on each of them.
      if (!button->choice.empty()) Run(0.7);  // even a hasty player looks at what there is to choose
    }
    PressAt(place).Release();
  }

  /// Taps with this pause until `done`, by default until the screen has gone.
  void PlayThrough(double pause, Condition done = [] { return !IsOpen(); }) {
    // The condition is watched during the whole pause, so no tap follows once it holds. Each round
    // counts as the pause plus two frames for the tap; with a pause of 4 seconds the limit of 180
    // is reached after about 45 taps.
    for (double spent = 0; !HappensWithin(pause, done); spent += pause + 2 * kFrame) {
      // An assertion that fails here leaves only this helper, not the test that called it, so the
      // name of the step in the message is the best hint at where the reward hung.
      ASSERT_LT(spent, 180) << "stuck in " << CurrentStep();
      TapOn();
    }
  }

  // Waits for outstanding work first, as the header and the collection may trail behind the
  // screen. Equal numbers of cards together with a match for each of the server's cards also rule
  // out extra cards in the game.
  void CheckAgainstTheServer() {
    RunUntilIdle();
    CheckHeader();
    EXPECT_EQ(CommonPanelHeader::Instance()->my_tween_pos->Factor(), 0) << "the header is out of sight";
    EXPECT_EQ(DataPool::MyCards.cards.size(), Me().cards.size());
    for (const practice::Card& card : Me().cards) {
      DataPool::Card own = DataPool::MyCards.GetCard(card.cardId);
      // The card is a pointer that is empty when the game lacks it, so it is checked before its
      // experience and level are read.
      EXPECT_TRUE(own && own->exp == card.exp && own->level == card.level) << "card " << card.cardId;
    }
  }
};

// Seconds between two taps: one pace lets the animations play, the other cuts into nearly all of
// them.
constexpr double kWatching = 4, kHasty = 0.05;

// The parameters are the index of a sample, which is also the number of its source, and the pause
// between taps.
struct EverySource : testing::TestWithParam<std::tuple<size_t, double>> {};

}  // namespace

// Plays one sample from the screen it belongs to and back. For sources with a pick the first
// request is refused, so the offer has to stay and be taken with a second one.
TEST_P(EverySource, EndsWhereItBeganWithWhatTheServerHas) {
  const auto [index, pause] = GetParam();
  const RewardSample& sample = RewardSample::All()[index];
  // The index is used both for the list and as the enum's value, so a sample out of order would be
  // tested under the wrong source.
  ASSERT_EQ(sample.source, static_cast<RewardSource>(index));
  // Sources whose reward contains a pick, each with the path that is told of it and the field that
  // carries the picked number.
  const std::map<RewardSource, std::pair<const char*, const char*>> picks = {
      {RewardSource::Halloween, {"/api/main/halloween", "cardId"}},
      {RewardSource::NewYear, {"/api/main/newYear", "cardId"}},
      {RewardSource::NewYearTree, {"/api/main/getNewYearReward", "cardId"}},
      {RewardSource::Valentine, {"/api/main/valentine/reward", "cardId"}},
      {RewardSource::ChampionshipMain, {"/api/champ/reward", "gemId"}},
      {RewardSource::ClanWarFight, {"/api/clanWar/rewardFight", "gemId"}}};
  auto pick = picks.find(sample.source);

  RewardWorld world("veteran");
  if (pick != picks.end()) world.server.Answer(pick->second.first, "{}");
  // Most samples return to the collection. The exceptions below must start on their own screen,
  // since that is where they are expected to end.
  GameState before = GameState::Collection;
  if (sample.source == RewardSource::Arena) before = GameState::FightPvPWait_v02;
  if (sample.source == RewardSource::ChampionshipFight) before = GameState::ChampionshipEnter;
  if (sample.source == RewardSource::ClanWarFight) before = GameState::ClanWar;
  if (sample.source == RewardSource::Tournament || sample.source == RewardSource::TournamentChest)
    before = GameState::FightTournament;
  if (sample.source == RewardSource::Towers) before = GameState::Towers;
  world.GoTo(before);
  sample.Give(world);
  ASSERT_TRUE(world.IsOpen());
  // Refuses only the next request; the one after it gets the empty answer set above. This is why
  // two requests are expected at the end.
  if (pick != picks.end()) world.server.RefuseNext(pick->second.first, 403);
  world.PlayThrough(pause);
  world.Settle();

  EXPECT_EQ(StateMachine::State(), before);
  world.CheckAgainstTheServer();
  if (pick == picks.end()) return;
  ASSERT_EQ(world.server.TimesAsked(pick->second.first), 2) << "one that is refused stays on offer";
  // A number of 0 would mean that the request went out without the thing that was picked.
  EXPECT_GT(world.server.LastAsked(pick->second.first).Number(pick->second.second), 0);
}

// Range leaves out its end, hence the 1 added to include SafeBuy. Every source is combined with
// both paces.
INSTANTIATE_TEST_SUITE_P(Reward, EverySource,
                         testing::Combine(testing::Range<size_t>(0, static_cast<size_t>(RewardSource::SafeBuy) + 1),
                                          testing::Values(kWatching, kHasty)),
                         [](const auto& info) {
                           // Names of tests may hold only letters, digits and underscores, so
                           // clan-war-fight becomes clan_war_fight_hasty.
                           std::string name = RewardSample::All()[std::get<0>(info.param)].name;
                           std::ranges::replace(name, '-', '_');
                           return name + (std::get<1>(info.param) == kHasty ? "_hasty" : "_watched");
                         });

TEST(Reward, AChestCountsDownWhileTheHeaderCountsUpAndItsCardJoinsTheCollection) {
  RewardWorld world("veteran");
  IntLabel& silver = *CommonPanelHeader::Instance()->headerResources->silverLabel;
  const int before = silver.Value();
  std::vector<int> counters;
  std::set<int> amounts;
  world.afterFrame = [&] {
    int counter = world.Screen().chest->Counter();
    // Keeps changes only and begins with the first positive number: frames of 0, 0, 2, 2, 1, 0 are
    // stored as 2, 1, 0.
    if (counters.empty() ? counter > 0 : counter != counters.back()) counters.push_back(counter);
    // The set collects every amount the header has shown. More than three prove that it counted up
    // in steps, and its last element is the largest.
    amounts.insert(silver.Value());
  };
  UIReward_v03::Show(world.Granted(R"({"silver": 900, "cards": [13]})"), RewardSource::AutoFight);
  world.Run(3);
  // The server's answer with the new silver has arrived long ago, yet neither it nor the card may
  // appear before the chest has given them out.
  EXPECT_EQ(silver.Value(), before);
  EXPECT_FALSE(DataPool::MyCards.GetCard(13));

  world.PlayThrough(kWatching, [] { return bool(DataPool::MyCards.GetCard(13)); });
  // The card joins the collection while the reward is still open, not when the screen closes.
  EXPECT_TRUE(world.IsOpen());
  world.PlayThrough(kWatching);
  EXPECT_THAT(counters, ElementsAre(2, 1, 0));
  EXPECT_GT(amounts.size(), 3u);
  EXPECT_EQ(*amounts.rbegin(), before + 900);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
  // The callback refers to local variables that are destroyed before the world is, so it is taken
  // away first.
  world.afterFrame = nullptr;
}

TEST(Reward, WhatFliesOffByItselfWaitsUnderALostConnection) {
  RewardWorld world("veteran");
  UIReward_v03::Show(world.Granted(R"({"silver": 300})"), RewardSource::QuestDaily);
  world.server.isLineCut = true;
  // Puts a request in the queue that cannot be answered, which keeps the connection trouble going
  // during the reward.
  Queue("ask", [] { RequestOf<CollectionRequest>()->Send(true); });
  world.Run(12);
  // Without the cut line this reward would leave by itself within the same 12 seconds, as the last
  // check shows without a single tap.
  EXPECT_TRUE(world.IsOpen());
  world.server.isLineCut = false;
  EXPECT_TRUE(world.HappensWithin(12, [&] { return !world.IsOpen(); }));
}

TEST(Reward, AWinWithARunningSafeAndANewLevelShowsOneAfterTheOther) {
  RewardWorld world("veteran");
  const int inTheSafe = UIMainMenuSafe::inst->panel_data.value;
  std::vector<std::string> seen;
  world.afterFrame = [&] {
    // Notes a sight only when it differs from the one noted last, so one that stays for many
    // frames is listed once.
    for (const char* sight : {"Safe", "new_level_splash"})
      if (world.Screen().object().FindBelow(sight)->IsActiveInScene() && (seen.empty() || seen.back() != sight))
        seen.push_back(sight);
  };
  ArrangedFacts::running.fight_with_bot = true;
  UIReward_v03::Show({.json = world.Granted(R"({"gold": 20, "experience": 2000})"),
                      .source = RewardSource::Exploration,
                      .adjust = [](RewardData& data) { data.is_win = true; }});
  // The screen may close between the two sights, so being closed is not enough to stop.
  world.PlayThrough(1, [&] { return !world.IsOpen() && seen.size() > 1; });
  world.afterFrame = nullptr;

  ASSERT_GE(seen.size(), 2u);
  // Only the first two count; what is seen afterwards is left open.
  EXPECT_THAT(std::vector(seen.begin(), seen.begin() + 2), ElementsAre("Safe", "new_level_splash"));
  // The safe has to gain more than the 20 gold of the reward itself.
  EXPECT_GT(UIMainMenuSafe::inst->panel_data.value, inTheSafe + 20);
  EXPECT_EQ(world.Text("CommonPanelHeader/level"), std::to_string(world.Me().level));
  world.Settle();
  world.CheckAgainstTheServer();
}

TEST(Reward, SkippedChestsAreListedAndStillCountInTheHeader) {
  RewardWorld world("veteran");
  // The two kinds of reward have skip buttons of their own, but both have to end in the same list.
  for (auto [name, button] : {std::pair{"shop", "footer_skip_btn"}, std::pair{"gacha", "footer_skip_gacha"}}) {
    RewardSample::Named(name).Give(world);
    world.Run(4).Tap(std::string("UIReward_v03/") + button).Run(2);
    EXPECT_EQ(world.CurrentStep(), "RA_ScrollableResourceList");
    world.PlayThrough(1);
    world.Settle().Run(2);
    world.CheckAgainstTheServer();
  }
}

TEST(Reward, NothingOfTheChestsStaysBehindTheListWheneverTheyAreSkipped) {
  RewardWorld world("veteran");
  for (const char* moment : {"RA_CardExp", "RA_JumpingChest"}) {
    RewardSample::Named("shop").Give(world);
    // For the second moment this first plays as far as a card, so that the jump waited for next is
    // one that comes after cards have been shown. For the first moment the next line returns at
    // once.
    world.PlayThrough(0.5, [&] { return world.CurrentStep() == "RA_CardExp"; });
    world.PlayThrough(0.5, [&] { return world.CurrentStep() == moment; });
    // Called directly instead of tapped, because the step must not move on before the skip
    // arrives.
    world.Screen().OnSkipButton();
    world.Run(2);
    EXPECT_FALSE(world.IsShown("UIReward_v03/chest")) << moment;
    EXPECT_EQ(world.Screen().top_tape->alpha_tween->Factor(), 1) << moment;
    world.PlayThrough(1);
    world.Settle().Run(10);
  }
}

TEST(Reward, OneThatFollowsTakesThePlaceOfTheListWhenItHasBeenRead) {
  RewardWorld world("veteran");
  RewardSample::Named("gacha").Give(world);
  world.Run(4).Tap("UIReward_v03/footer_skip_gacha").Run(2);
  // The second reward arrives while the list of the first is still being read. It has to wait for
  // the tap, and then begin with its own chest instead of leaving the list standing.
  UIReward_v03::Show(world.Granted(R"({"silver": 5})"), RewardSource::Sale);
  EXPECT_TRUE(world.Run(1).IsShown("scrollableResourceList"));
  world.TapOn();
  EXPECT_FALSE(world.Run(1).IsShown("scrollableResourceList"));
  EXPECT_TRUE(world.IsShown("new_chest_splash"));
}

TEST(Reward, AnEventsChestShowsItsHeroismEnergyAndToys) {
  RewardWorld world("veteran");
  JSONObject reward =
      world.Granted(R"({"silver": 5, "energy": 3, "tokens": {"toys": 4}, "premiumId": 2, "premiumHours": 24})");
  UIReward_v03::Show(reward, RewardSource::NewYear, Chest(Chest::NEW_YEAR, 1));
  // Once the silver is in sight the other goods must be there too, as they are shown together and
  // not one by one.
  world.PlayThrough(1, [&] { return world.IsShown("rewards_controller/silver"); });
  EXPECT_TRUE(world.IsShown("rewards_controller/heroism"));
  EXPECT_EQ(world.Text("rewards_controller/energy/title"), "Энергия");
  EXPECT_EQ(world.Text("rewards_controller/ornament/title"), "Игрушки");
}

TEST(Reward, SeveralAtOnceAreShownOneAfterAnotherAndLeadWhereTheFirstLeads) {
  RewardWorld world("veteran");
  world.GoTo(GameState::Goblins);
  std::vector<std::string> titles;
  world.afterFrame = [&] {
    // The title is compared with the last one noted, so each reward adds its title once however
    // many frames it lasts.
    if (UIReward_v03::panel_data && world.IsOpen() && UIReward_v03::panel_data->source == RewardSource::ShopResources)
      if (const std::string& title = UIReward_v03::panel_data->customTitle; titles.empty() || titles.back() != title)
        titles.push_back(title);
  };
  auto give = [&](const char* title, std::optional<GameState> returnTo) {
    GivenReward given{.json = world.Granted(R"({"silver": 5})"), .source = RewardSource::ShopResources, .title = title};
    // Copies the target state, since the function runs long after this call has returned.
    if (returnTo) given.then = [=] { StateMachine::SetState(*returnTo); };
    UIReward_v03::Show(std::move(given));
  };
  give("first", GameState::Goblins);
  give("second", GameState::Collection);
  // Has no destination of its own. Of the three, the first one's Goblins must win over the second
  // one's Collection.
  give("third", {});
  world.PlayThrough(1);
  world.Settle();
  EXPECT_THAT(titles, ElementsAre("first", "second", "third"));
  EXPECT_EQ(StateMachine::State(), GameState::Goblins);
  world.CheckAgainstTheServer();
}

TEST(Reward, OneThatComesOnTheWayBackIsNotLedOutOf) {
  RewardWorld world("veteran");
  world.GoTo(GameState::Towers);
  // A slow answer opens a gap of one second in which the first reward is finished but its way back
  // is not. The second reward is given within that gap.
  world.server.DelayNext("/api/tower", 1);
  RewardSample::Named("towers").Give(world);
  world.PlayThrough(1, [&] { return world.server.TimesAsked("/api/tower") > 0; });
  ASSERT_TRUE(world.IsOpen());
  RewardSample::Named("none").Give(world);
  // Three seconds outlast the delayed answer. If the first reward's return were still carried out,
  // the screen would close without a tap here.
  EXPECT_FALSE(world.HappensWithin(3, [&] { return !world.IsOpen(); }));
  world.PlayThrough(1);
  world.Settle();
  EXPECT_EQ(StateMachine::State(), GameState::Towers);
}

TEST(Reward, WhatOneWasToLeadToIsForgottenWhenAnotherScreenTakesItsPlace) {
  RewardWorld world("veteran");
  UIReward_v03::Show({.json = world.Granted(R"({"silver": 5})"), .source = RewardSource::Sale, .then = [] {
                        StateMachine::SetState(GameState::Profile);
                      }});
  world.Run(1);
  // Another screen replaces the reward before it has ended, so its step to the profile must not be
  // run by the reward that follows.
  world.GoTo(GameState::Collection);
  RewardSample::Named("none").Give(world);
  world.PlayThrough(1);
  world.Settle();
  EXPECT_EQ(StateMachine::State(), GameState::Collection);
}

TEST(Reward, TheFirstOfARunWaitsForALessonAndNotForTheNextPlayer) {
  RewardWorld world("veteran");
  for (bool isAnothersTurn : {true, false}) {
    // Noted before the lesson begins, so that the reward given below counts as the result of
    // something older than the lesson.
    const int asked = Cause::Current();
    Lessons::running = Lesson::Raid;
    Lessons::begunAt = Cause::Count();
    {
      // Applies only within this block; what happens afterwards is not tied to the earlier cause.
      Cause::Following before(asked);
      RewardSample::Named(isAnothersTurn ? "quest-clan" : "none").Give(world);
    }
    EXPECT_FALSE(world.Run(1).IsShown("UIReward_v03"));
    // In the first pass the login screen comes up while the reward still waits. The end of the
    // lesson must then show nothing, whereas in the second pass it releases the reward.
    if (isAnothersTurn) world.GoTo(GameState::Login);
    Lessons::running = {};
    EventList::CurrentTutorialChanged.Raise(nullptr);
    EXPECT_EQ(world.Run(1).IsShown("UIReward_v03"), !isAnothersTurn);
    world.GoTo(GameState::MainMenu);
  }
}

TEST(Reward, SaysWhatATapWouldDo) {
  RewardWorld world("veteran");
  RewardSample::Named("shop-resources").Give(world);
  EXPECT_TRUE(world.Run(3).IsShown("tap_hint"));
  world.TapOn();
  // Two frames are enough for the hint to go, so it answers the tap itself and not the end of an
  // animation.
  EXPECT_FALSE(world.Frames(2).IsShown("tap_hint"));
  world.Settle().Run(4);

  JSONArray draws = JSONArray().Add(world.Granted(R"({"silver": 5})"));
  UIReward_v03::Show(JSONObject().Add("gachaRewards", draws), RewardSource::Gacha);
  EXPECT_TRUE(world.Run(3).IsShown("footer_gacha"));
  // The footer for a gacha has a button that says what to do, so the hint would be one too many.
  EXPECT_FALSE(world.IsShown("tap_hint"));
  world.TapOn();
  EXPECT_FALSE(world.Run(1).IsShown("footer_gacha"));
  EXPECT_TRUE(world.IsShown("footer_normal"));
  world.TapOn();
  EXPECT_TRUE(world.Run(0.5).IsShown("UIReward_v03"));
  // The screen is still open but needs no further tap, so the footer offers none.
  EXPECT_TRUE(world.Screen().footer_controller->IsBlank()) << "while the last of it flies to the header";
}

TEST(Reward, ACardThatFollowsTheSafeAsksForATap) {
  RewardWorld world("veteran");
  UIReward_v03::Show(world.Granted(R"({"gold": 10, "cardExperience": {"2": 30}})"), RewardSource::Towers);
  // Taps come four seconds apart until the step with the card is reached; from there on the hint
  // is expected without any tap.
  world.PlayThrough(4, [&] { return world.CurrentStep() == "RA_CardExp"; });
  EXPECT_TRUE(world.Run(3).IsShown("tap_hint"));
}

TEST(Reward, ADoubleTapAtItsEndOpensNothingBehindIt) {
  RewardWorld world("veteran");
  world.Go("CommonPanelFooter_v05/sectors1");
  // A place where the collection has a card of the squad. A tap that slips through the closing
  // reward would open that card and change the state.
  const Vec2 card{Window::PixelSize().x * 0.5f, Window::PixelSize().y * 0.2f};  // of the squad
  RewardSample::Named("none").Give(world);
  while (world.IsOpen()) world.PressAt(card).Release().Run(0.1).PressAt(card).Release().Run(1);
  EXPECT_EQ(StateMachine::State(), GameState::Collection);
  // A second after the screen has gone the same tap must work again, so the protection may not
  // last that long.
  world.PressAt(card).Release().Run(1);
  EXPECT_EQ(StateMachine::State(), GameState::CardInfo) << "one that comes later is meant";
}

TEST(Reward, TheSixthDailyTaskTellsOfBothPremiumsAndLeavesTheGameWhole) {
  RewardWorld world("veteran");
  auto finishTheSixth = [&] {
    world.GoTo(GameState::QuestDaily);
    // Fresh data with a progress of 6 is set before each showing, since it is the sixth task that
    // brings up the offers of premium.
    UIQuests::panel_data = std::make_shared<UIQuests::PanelData>();
    UIQuests::panel_data->progress_current = 6;
    UIReward_v03::Show(world.Granted(R"({"silver": 5})"), RewardSource::QuestDaily);
    world.PlayThrough(3, [&] { return world.IsShown("quest_multi"); });
    world.Run(1);
  };
  // Each button opens the same information, but only details0 leads on to the shop when the reward
  // has ended.
  for (auto [button, after] : {std::pair{"details1", GameState::QuestDaily}, std::pair{"details0", GameState::Shop}}) {
    SCOPED_TRACE(button);
    finishTheSixth();
    world.Tap(button).Run(3);
    ASSERT_TRUE(world.IsShown("UIShopPremiumInfo"));
    world.Tap("UIShopPremiumInfo/close").Run(1);
    EXPECT_FALSE(world.IsShown("UIShopPremiumInfo"));
    world.PlayThrough(1);
    world.Settle().Run(2);
    EXPECT_EQ(StateMachine::State(), after);
    world.CheckAgainstTheServer();
  }

  finishTheSixth();
  // The shop's answer comes after 1.7 seconds, and the player taps on after 0.3. The information
  // that waited for it must then be dropped, which the three seconds at the end give it time to
  // disprove.
  world.server.DelayNext("/api/shop", 1.7);
  world.Tap("details0").Run(0.3);
  world.TapOn();
  world.RunUntilState(GameState::QuestDaily);
  EXPECT_FALSE(world.HappensWithin(3, [&] { return world.IsShown("UIShopPremiumInfo"); })) << "the player had gone on";
}

TEST(Reward, AFightsRewardThatComesTwiceIsShownOnceAndTheScreenDoesNotStayEmpty) {
  RewardWorld world("veteran");
  // Keeps a copy of one reward and shows it by the three separate calls, so that both showings are
  // of exactly the same data.
  auto show = [&, reward = world.Granted(R"({"silver": 5})")] {
    world.Screen().Set(reward, RewardSource::Exploration);
    StateMachine::SetState(GameState::RewardTemp);
    world.Screen().StartReward();
  };
  show();
  world.PlayThrough(kHasty);
  // The repeat must not be played again, and the screen it has opened has to lead back to the menu
  // within two frames instead of staying empty.
  show();
  world.Frames(2);
  EXPECT_FALSE(world.IsOpen());
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);

  world.GoTo(GameState::Exploration);
  // The way back to the map needs this answer. Entering the reward screen with nothing to show
  // starts that way, and its failure must lead to another try.
  world.server.RefuseNext("/api/pvp/bosses", 500);
  world.GoTo(GameState::RewardTemp);
  EXPECT_TRUE(world.RunUntilState(GameState::Exploration)) << "a way back that fails is asked for again";
}

TEST(Reward, LeadsBackToTheScreenThatGaveItWithItsHubBehind) {
  RewardWorld world("clan-leader");
  using enum GameState;
  // Each case lists the screens walked through and the object expected behind the last one. The
  // same shop stands before UIFightWait_v02 when reached from there but before UIMainBackground
  // when reached from the clan, so the way matters and not only the last screen.
  const struct {
    std::vector<GameState> way;
    const char* behind;
  } cases[] = {{{Exploration}, "UIExploration"},
               {{Shop}, "UIMainBackground"},
               {{FightPvPWait_v02, Shop}, "UIFightWait_v02"},
               {{QuestDaily}, "UIMainMenu"},
               {{FightPvPWait_v02, Clan}, "UIClan"},
               {{Shop, Clan}, "UIClan"},
               {{Shop, Clan, Shop}, "UIMainBackground"}};
  for (const auto& one : cases) {
    // Starts each case from the menu, so that no hub is left over from the case before.
    world.GoTo(MainMenu);
    for (GameState state : one.way) world.GoTo(state);
    RewardSample::Named("shop-resources").Give(world);
    world.PlayThrough(1);
    world.Settle().Run(2);
    EXPECT_EQ(StateMachine::State(), one.way.back());
    EXPECT_TRUE(world.IsShown(one.behind)) << NameOf(one.way.back());
  }
}

TEST(Reward, ACloseActionRunsOnceAndMaySetTheNext) {
  RewardWorld world("veteran");
  std::string order;
  RewardSample::Named("duel").Give(world);
  world.Screen().SetCloseAction([&] {
    order += "close ";
    // Sets a new action while the old one is running. The new one must neither be lost nor make
    // the first run again, hence each word appears once in the result.
    world.Screen().SetCloseAction([&] { order += "again"; });
  });
  world.Screen().SetNewLevelAction([&] { order += "level "; });
  world.PlayThrough(1);
  EXPECT_EQ(order, "level close again");
}

TEST(RewardChoice, OutlastsASkipAndBothPicksReachASlowServer) {
  RewardWorld world("veteran");
  const char* path = "/api/shop/special_sale_reward";
  // Two choices are offered one after the other, and the two boosters added below are chests that
  // come first and can be skipped.
  JSONObject reward = world.Granted(R"({"choices": [{"cards": [3, 4]}, {"cards": [5, 6]}]})");
  reward.Add("boosters", JSONArray().Add(world.Granted(R"({"cards": [1]})")).Add(world.Granted(R"({"cards": [2]})")));
  UIReward_v03::Show(reward, RewardSource::Sale);
  world.Run(4).Tap("UIReward_v03/footer_skip_btn").Run(1);
  world.PlayThrough(1, [&] { return world.CurrentStep() == "RA_ChooseCard"; });
  // A skip may pass over chests but not over a choice, because the server still waits for the
  // pick.
  world.Screen().OnSkipButton();
  EXPECT_EQ(world.CurrentStep(), "RA_ChooseCard");

  // The first pick is still unanswered when the hasty player makes the second. Both have to
  // arrive, and in order.
  world.server.DelayNext(path, 4);
  world.PlayThrough(kHasty);
  world.RunUntilIdle();
  EXPECT_EQ(world.server.TimesAsked(path), 2);
  // The taps take the first card of each offer: 3 of the first pair, then 5 of the second.
  EXPECT_THAT(world.server.LastAsked(path).Numbers("cardsIds"), ElementsAre(5));
}

TEST(RewardChoice, IsOfferedAgainAfterTheGameWasKilledAndGrantedOnceWhenItsAnswerIsLost) {
  RewardWorld world("veteran", {.testServer = true, .start = false});
  // Buys the sale through direct requests, so the game finds a choice waiting on the server that
  // it has not seen being bought.
  OtherPlayer me = world.Other("hero");
  me.Ask("/api/admin/changeSale", {{"typeId", "12"}});
  JSONObject bought = me.Ask("/api/admin/buySale", {{"productId", "daily_sale_2"}, {"payload", R"({"type":12})"}});
  ASSERT_EQ(bought.GetObject("reward").GetArray("chooseDropCards").Length(), 1);
  auto goToTheChoice = [&] {
    CommonPanelFooter_v05::Instance()->OpenShop();
    world.RunUntil(world.IsOpen);
    world.PlayThrough(1, [&] { return world.CurrentStep() == "RA_ChooseCard"; });
  };
  // The game is killed with the choice in sight and nothing picked, and the shop has to offer it
  // again after the restart.
  world.PlayAndKill(goToTheChoice).Start();
  goToTheChoice();

  // A copy, as the data of the screen is gone once the reward has been played.
  const RewardCard offered = *UIReward_v03::panel_data->choose_cards[0].cards[0];
  ASSERT_GT(offered.new_exp, 0);
  world.server.LoseNextAnswer("/api/shop/action_reward");
  world.PlayThrough(kWatching);
  world.Settle();
  // The pick is granted before its answer is lost. If the repeated request were granted as well,
  // the card would have more than exp_after.
  EXPECT_EQ(world.Me().FindCard(offered.id)->exp, offered.exp_after);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);  // the shop has not opened yet
  world.CheckAgainstTheServer();
}

TEST(RewardChoice, TwoFreeUpgradesFollowEachOtherAndNoOtherIsGiven) {
  RewardWorld world("veteran");
  JSONObject reward = world.Granted(R"({"choices": [{"upgrades": [2]}, {"upgrades": [2]}]})");
  const JSONObject offer = reward.GetObject("cardsUp");
  const std::string id = std::to_string(offer.GetInt("id"));
  // Asks the server itself whether a free upgrade would be granted. Both the number of the offer
  // and the kind of upgrade must fit: the right number with kind 1 is refused, and so is kind 2
  // under the number 77.
  auto isRefused = [&](const std::string& upId, const char* kind) {
    practice::Fields fields{{"cardId", "40"}, {"upId", upId}, {"upgradeType", kind}};
    return world.Other("hero").Ask("/api/main/rewardCardUp", fields).ContainsKey("error");
  };
  EXPECT_TRUE(isRefused(id, "1"));
  EXPECT_TRUE(isRefused("77", "2"));
  // The sum over all cards rises by one for each upgrade, whichever card was picked.
  auto evolutions = [&] {
    int sum = 0;
    for (const practice::Card& card : world.Me().cards) sum += card.evolution;
    return sum;
  };
  const int before = evolutions(), silver = world.Me().silver;

  UIReward_v03::Show(reward, RewardSource::Towers);
  auto pick = [&](int taps) {
    world.PlayThrough(1, [&] { return world.IsShown("UIBigCardInfo"); });
    world.Run(1).Tap("buttonEvolution").Run(1);
    // Taps go to the place instead of the button, so a second one can still be made after the
    // button has gone or been disabled.
    const Vec2 button = Window::SceneToPixel(world.Find("upgradePanel/buttonSprite")->WorldPosition());
    while (taps-- > 0) world.PressAt(button).Release().Run(0.3);
    world.Run(1);
  };
  // After a refusal nothing may be spent: the player leaves the card, finds the choice again, and
  // the two upgrades that follow still work.
  world.server.RefuseNext("/api/main/rewardCardUp", 403);
  pick(1);
  world.Back().Run(1).Tap("UIBigCardInfo/card/close").Run(1);
  EXPECT_TRUE(world.IsShown("choose_card_controller")) << "after a refusal";
  for (int upgrade = 1; upgrade <= 2; ++upgrade) {
    pick(2);
    EXPECT_EQ(evolutions(), before + upgrade);
    EXPECT_FALSE(world.IsShown("UICommonDialog")) << "the second tap means nothing";
    world.PlayThrough(1, [&] { return !world.IsShown("UIBigCardInfo"); });
  }
  world.PlayThrough(1);
  world.Settle();
  EXPECT_EQ(StateMachine::State(), GameState::Towers);
  // The upgrades were gifts, so the silver stays as it was, and afterwards the same offer is
  // refused because it has been used up.
  EXPECT_EQ(world.Me().silver, silver);
  EXPECT_TRUE(isRefused(id, "2"));
  world.CheckAgainstTheServer();
}

TEST(RewardChoice, AFreeUpgradeDoesNotLeadOutOfARewardThatCameOnTheWayBackOfAnother) {
  RewardWorld world("veteran");
  world.GoTo(GameState::Towers);
  // As with two plain rewards, the slow answer keeps the first one on its way back when the second
  // is shown. Here each upgrade also opens and closes the card's own screen, which must return to
  // the reward until both are used.
  world.server.DelayNext("/api/tower", 1);
  RewardSample::Named("towers").Give(world);
  world.PlayThrough(1, [&] { return world.server.TimesAsked("/api/tower") > 0; });
  UIReward_v03::Show(world.Granted(R"({"choices": [{"upgrades": [2]}, {"upgrades": [2]}]})"), RewardSource::None);
  for (int upgrade = 1; upgrade <= 2; ++upgrade) {
    world.PlayThrough(1, [&] { return world.IsShown("UIBigCardInfo"); });
    world.Run(1).Tap("buttonEvolution").Run(1).Tap("upgradePanel/buttonSprite").Run(1);
    world.PlayThrough(1, [&] { return !world.IsShown("UIBigCardInfo"); });
  }
  world.PlayThrough(1);
  world.Settle();
  EXPECT_EQ(StateMachine::State(), GameState::Towers);
  world.CheckAgainstTheServer();
}

TEST(RewardChoice, WhatALatePickGivesWaitsForTheRewardThatHasComeSince) {
  RewardWorld world("veteran");
  RewardSample::Named("quest-clan").Give(world);
  JSONObject picked = world.Granted(R"({"cardExperience": {"3": 30}})");
  // Marked as the sequel of an earlier pick, it comes while another reward is on screen. It may
  // not replace that one but has to follow it without the screen closing in between.
  UIReward_v03::Show({.json = picked, .source = RewardSource::LeagueRewards, .isSequel = true});
  EXPECT_EQ(world.Screen().initiator_type, RewardSource::QuestClan);
  world.PlayThrough(1, [&] { return world.Screen().initiator_type == RewardSource::LeagueRewards; });
  EXPECT_TRUE(world.IsOpen());
}

TEST(RewardChoice, AnUpgradeThatIsAlwaysRefusedHoldsNobodyForLong) {
  RewardWorld world("veteran");
  // Unlike a single refusal this answer is given each time, so no repetition can succeed.
  world.server.Answer("/api/main/rewardCardUp", R"({"error": 403})");
  world.GoTo(GameState::Towers);
  UIReward_v03::Show(world.Granted(R"({"choices": [{"upgrades": [2]}]})"), RewardSource::Towers);
  world.PlayThrough(1, [&] { return world.IsShown("UIBigCardInfo"); });
  // The 11 seconds let the game give up on the request before the player turns back.
  world.Run(1).Tap("buttonEvolution").Run(1).Tap("upgradePanel/buttonSprite").Run(11);
  world.Back().Run(1).Tap("UIBigCardInfo/card/close").Run(1);
  // A tap beside the offers, which now counts as leaving although nothing has been picked.
  world.PressAt({10, 700}).Frames(2).Release();
  world.RunUntilState(GameState::Towers);
}

TEST(Reward, OnlyATasksPocketMoneyFliesByItself) {
  for (auto [gold, state] : {std::pair(5, GameState::QuestDaily), {50, GameState::RewardTemp}}) {
    // A world of its own for each amount, so that the second starts from the daily tasks again.
    RewardWorld world("veteran");
    world.GoTo(GameState::QuestDaily);
    UIReward_v03::Show(JSONObject().Add("gold", gold), RewardSource::QuestClan);
    world.Run(10);
    EXPECT_EQ(StateMachine::State(), state) << gold;
  }
}

/// As two tasks of the clan may be.
TEST(Reward, AnEqualOneRightAfterwardsIsShownToo) {
  RewardWorld world("clan-leader");
  for (int task = 1; task <= 2; ++task) {
    UIReward_v03::Show(JSONObject().Add("gold", 50), RewardSource::QuestClan);
    EXPECT_EQ(UIReward_v03::panel_data->gold, 50) << task;
    world.PlayThrough(1);
    world.Settle().Run(1);
    // Without this the 50 gold left from the first round would satisfy the check of the second
    // even if its reward were dropped.
    UIReward_v03::panel_data = nullptr;
  }
}

TEST(RewardChoice, AGemThatIsAlwaysRefusedHoldsNobodyForLong) {
  RewardWorld world("veteran");
  auto tapBeside = [&] { world.PressAt({10, 700}).Frames(2).Release().Run(1); };
  world.server.Answer("/api/clanWar/rewardFight", R"({"error": 403})");
  world.GoTo(GameState::ClanWar);
  RewardSample::Named("clan-war-fight").Give(world);
  world.PlayThrough(1, [&] { return world.IsShown("gemChoice1/button"); });
  // Both picks are refused. During each wait the other gem is locked, so that two different picks
  // cannot be under way at once.
  for (int pick = 1; pick <= 2; ++pick) {
    world.Tap("gemChoice1/button");
    EXPECT_FALSE(world.Find("gemChoice2/button")->Get<Button>()->IsUsable()) << "while the answer is awaited";
    world.Run(2);
  }
  EXPECT_EQ(world.server.TimesAsked("/api/clanWar/rewardFight"), 2);
  // Shortly after the refusals a tap beside the gems still changes nothing; eight seconds later
  // the same tap lets the player go.
  tapBeside();
  EXPECT_TRUE(world.IsShown("gemChoice1/button"));
  world.Run(8);
  tapBeside();
  world.RunUntilState(GameState::ClanWar);
}

TEST(RewardChoice, ACardPickedOnABrokenLineIsShownWhenItIsTaken) {
  RewardWorld world("veteran");
  world.server.Answer("/api/main/halloween", "{}");
  world.GoTo(GameState::Collection);
  RewardSample::Named("halloween").Give(world);
  world.PlayThrough(1, [&] { return world.IsShown("choice1/btn_choose"); });
  world.server.isLineCut = true;
  world.Run(1).Tap("choice1/btn_choose").Run(15);
  // While the line is down the pick stays in sight. Its own button can be used again but the other
  // card's cannot, as the first request may yet go through.
  EXPECT_TRUE(world.IsShown("choice1/btn_choose"));
  EXPECT_TRUE(world.Find("choice1/btn_choose")->Get<Button>()->IsUsable());
  EXPECT_FALSE(world.Find("choice2/btn_choose")->Get<Button>()->IsUsable());
  world.server.isLineCut = false;
  world.Run(5);
  // Once the line is back the pick completes without another tap, and the card flies out.
  EXPECT_FALSE(world.IsShown("choice1/btn_choose"));
  EXPECT_TRUE(world.IsShown("card_floating"));
  world.PlayThrough(1);
}

TEST(RewardChoice, APickThatIsRefusedLateCanBeMadeAgain) {
  RewardWorld world("veteran");
  world.server.Answer("/api/main/halloween", "{}");
  world.GoTo(GameState::Collection);
  RewardSample::Named("halloween").Give(world);
  world.PlayThrough(1, [&] { return world.IsShown("choice1/btn_choose"); });
  world.server.RefuseNext("/api/main/halloween", 403);
  world.server.delay = 1.7;  // the request queue has given up waiting by then
  world.Run(1).Tap("choice1/btn_choose").Run(2);
  world.server.delay = 0;
  // The first refusal has used up the one arranged above, so a second pick succeeds and exactly
  // two requests are counted.
  world.PlayThrough(0.3, [&] { return !world.IsShown("choice1/btn_choose"); });
  EXPECT_EQ(world.server.TimesAsked("/api/main/halloween"), 2);
  world.PlayThrough(1);
}

TEST(RewardChoice, TheClansChestRaisesACardAndLeadsBackToTheClan) {
  RewardWorld world("clan-leader");
  // The sum of all levels shows one upgrade without the test having to know which card was raised.
  auto levels = [&] {
    int sum = 0;
    for (const practice::Card& card : world.Me().cards) sum += card.level;
    return sum;
  };
  const int before = levels();
  world.Tap("CommonPanelFooter_v05/sectors4").Run(2);
  // Asks for the clan's reward directly instead of through a button, then waits for the screen
  // that its answer opens.
  Preparator_ClanChest::SendNextReward();
  world.RunUntil(world.IsOpen);
  EXPECT_EQ(world.Screen().chest->currentChestType->type, Chest::CLAN);
  world.PlayThrough(1, [&] { return world.IsShown("UIBigCardInfo"); });
  world.Run(1).Tap("buttonLevelUp").Run(1).Tap("upgradePanel/buttonSprite").Run(1);
  world.PlayThrough(1);
  world.Settle().Run(2);
  EXPECT_EQ(levels(), before + 1);
  EXPECT_EQ(StateMachine::State(), GameState::Clan);
  // The comparison is made from the main menu, after the return to the clan has been checked.
  world.GoTo(GameState::MainMenu).Run(1);
  world.CheckAgainstTheServer();
}
