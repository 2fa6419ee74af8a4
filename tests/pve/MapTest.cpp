/*
 * Drives the client's screens against a practice server and checks the map, a boss's preview, the
 * way into a fight and back, and the auto-fight offer. Widgets are tapped by path, and Go waits
 * for the state that a tap leads to before the next one. A test often goes behind the screen: it
 * changes the player on the server or lets the referee end the fight, then watches how the client
 * catches up. What the client has made of the answers is read from its static data, such as Bosses
 * and UIExploration, and from the widgets.
 */
#include <gmock/gmock.h>

#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/collection/screen/UICardColl.h"
#include "cards/upgrades/WaysToGet.h"
#include "engine/system/Window.h"
#include "fight/animation/FightAnimation.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "harness/Pupil.h"
#include "net/Queue.h"
#include "practice/Calendar.h"
#include "practice/fight/Fights.h"
#include "practice/fight/Referee.h"
#include "practice/promo/Offers.h"
#include "practice/pve/Bosses.h"
#include "pve/Adventurer.h"
#include "pve/exploration/AutoFightController.h"
#include "pve/exploration/UIBossPreview.h"
#include "pve/exploration/UIExploration.h"
#include "shell/AnalyticManager.h"
#include "shell/SaveManager.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/hints/Bubble.h"

TEST(Map, ShowsWhoIsBeatenNextLockedAndUnknown) {
  Adventurer world("veteran");
  // The count is 10 while the last id is 12, so a boss's id cannot stand for the number beaten.
  EXPECT_EQ(std::tuple(Bosses::beaten, Bosses::lastBeatenId, Bosses::chapter), std::tuple(10, 12, 3));
  world.OpenMap();
  EXPECT_TRUE(world.IsShown("bosses_roots11/next_boss_circle"));
  EXPECT_TRUE(world.IsShown("boss11/stars2"));
  EXPECT_FALSE(world.IsShown("boss11/stars3"));
  EXPECT_TRUE(UIExploration::IsUnknownBoss(18));
  EXPECT_FALSE(UIExploration::IsUnknownBoss(14));

  world.Tap("UIExploration/boss14").Run(1);
  EXPECT_EQ(world.Text("bubble_text"), "Пьющий свет");
  UIExploration::Instance()->GetBossToken(3)->OnFight();  // it has given up for good
  world.Run(1);
  // Zero covers both attempts above: neither the locked boss nor the one that gave up may send a
  // request.
  EXPECT_EQ(world.server.TimesAsked("/api/pvp/boss"), 0);
}

TEST(Map, OpensToANewPlayerAfterTheFirstFight) {
  Adventurer world("new");
  Pupil(world).PlayUntil([] { return StateMachine::State() == GameState::Exploration; });
  world.Settle(3).Run(1);
  EXPECT_TRUE(world.IsShown("bosses_roots2/next_boss_circle"));
  EXPECT_GE(world.Me().FindCard(40)->exp, 10) << "enough for the knight's second level";
  EXPECT_EQ(world.server.TimesAsked("/api/task"), 1);
}

TEST(Map, LeadsThroughFightsAndStarsIntoTheNextChapter) {
  Adventurer world("veteran");
  bool wasInTheHall = false, isBackAtTheTable = false;
  std::string announced;
  // Runs beside FightOnToTheMap, which taps the splash and the reward away, so what they showed
  // must be caught here.
  world.afterFrame = [&] {
    Ref<UIReward_v03> reward = ShownPanelOf<UIReward_v03>();
    bool isCovered = reward && reward->back_glow->Factor() == 1;
    // Once the glow has covered the screen, the flag holds as long as the reward stays and drops
    // when it goes. It is true only with a reward, which is why the next line may use the pointer.
    wasInTheHall = reward && (wasInTheHall || isCovered);
    isBackAtTheTable |= wasInTheHall && !isCovered && !reward->night->IsActive();
    if (world.IsShown("chests_unlock_splash/take")) announced = world.Text("chests_unlock_splash/chapterLabel");
  };
  world.OpenMap();
  for (int boss : {13, 14}) {
    world.Go("UIExploration/boss" + std::to_string(boss), GameState::BossPreview).Tap("buttonFight");
    world.RunUntilState(GameState::FightPvP);
    world.FightOnToTheMap();
    EXPECT_FALSE(isBackAtTheTable);
    EXPECT_EQ(Bosses::lastBeatenId, boss);
    // Boss 13 does not end the chapter, so nothing has been announced by then; 14 does.
    EXPECT_EQ(announced, boss == 14 ? "Вы перешли в главу 4" : "");
  }
  EXPECT_EQ(UIExploration::GetBossStars(14), 3);
  EXPECT_EQ(UIExploration::chapter_index_current, 4);
  EXPECT_TRUE(world.IsShown("bosses_roots13/next_boss_circle"));
  EXPECT_FALSE(UIExploration::IsUnknownBoss(18));
  world.CheckHeader();
}

TEST(Map, ADefeatSaysWhyAndWhatHelps) {
  constexpr int kBloodPriest = 14, kAfterTheLastRound = 7;
  Adventurer world("veteran");
  world.Me().spells.clear();  // so that no choice covers the table
  // Bosses are fought in order, so 13 needs its stars before 14 can be joined.
  for (int boss : {13, kBloodPriest}) world.Me().State<practice::BossProgress>().stars[boss] = 3;
  const std::string advice =
      practice::BossById(world.Practice(), kBloodPriest, "RU").hint + "\n" + Loc::Get("pve_defeat_undertape");
  world.OpenMap();
  for (bool ranOutOfRounds : {false, true}) {
    Queue("TRY_AGAIN", [] { RequestOf<FightPvPRequest>()->SendBotJoin(kBloodPriest); });
    world.RunUntilState(GameState::FightPvP);
    practice::Referee& fight = *practice::FightOf(world.Me());
    // The round is moved past the sixth before giving up, since the reason shown with the reward
    // depends on the round in which the fight ended.
    if (ranOutOfRounds) fight.Engine(fight.First()).getGameRound()->setRound(kAfterTheLastRound);
    fight.GiveUp(fight.SideOf(world.Me()));
    world.RunUntilShown("UIReward_v03/undertape");
    std::string why = ranOutOfRounds ? Loc::Get("Шесть раундов прошли, а перевеса нет") + "\n" : "";
    EXPECT_EQ(world.Text("UIReward_v03/undertape"), why + advice);
    world.FightOnToTheMap();
    world.Run(RewardHash::timeout);  // until then, an equal reward counts as the same
  }
}

TEST(Map, AHintShowsTheCardsThatItNames) {
  constexpr int kBloodPriest = 14, kExecutioner = 44;
  Adventurer world("veteran");
  world.Me().State<practice::BossProgress>().stars[13] = 3;
  // The hint comes with a defeat, so the priest has to be among those the player lost to.
  world.Me().State<practice::BossProgress>().lostTo = {kBloodPriest};
  world.OpenMap().Go("UIExploration/boss14", GameState::BossPreview).Go("hint_cards/card1", GameState::CardInfo);
  EXPECT_EQ(PanelOf<UIBigCardInfo>()->GetCardID(), kExecutioner);
}

TEST(Map, AVictoryIsReportedOnceWithWhatItPaid) {
  // Static, because a local class cannot use the function's automatic variables, and because the
  // listener is handed over to AnalyticManager and may outlive the test.
  static std::map<Currency, int> reported;
  struct Listener : IAnalytic {
    void ResourceGet(ItemType type, Text, Currency currency, int amount, int) override {
      if (type == ItemType::Boss) reported[currency] += amount;
    }
  };
  Adventurer world("veteran");
  AnalyticManager::AddProvider(std::make_unique<Listener>());
  std::int64_t silver = world.Me().silver;
  world.OpenMap().Go("UIExploration/boss13", GameState::BossPreview).Tap("buttonFight");
  world.RunUntilState(GameState::FightPvP);
  world.FightOnToTheMap();
  // Amounts are summed, so a victory reported twice would show double the silver that the player
  // gained.
  EXPECT_EQ(reported[Currency::silver], world.Me().silver - silver);
  // Indexing adds a missing currency with 0, so one that was not reported fails here.
  for (Currency paid : {Currency::gold, Currency::silver, Currency::expcard, Currency::exphero})
    EXPECT_GT(reported[paid], 0) << static_cast<int>(paid);
}

TEST(Map, LetsThePlayerLookTwoChaptersAheadAndKeepsOnlyNearPictures) {
  Adventurer world("beginner");
  world.OpenMap();
  Ref<UIExploration> map = UIExploration::Instance();
  float home = map->ViewY();
  // Eight drags push the map against its end; what is checked is the limit it comes to rest at,
  // not the sum of the drags.
  for (int i = 0; i < 8; ++i) world.Drag("UIExploration/scroll_view", {0, -500}).Run(0.3);
  world.Run(3);
  EXPECT_NEAR(map->ViewY(), UIExploration::GetChapterScrollPosition(3) - 260, 1);
  EXPECT_TRUE(map->chapters[2]->isLoaded);
  EXPECT_FALSE(map->chapters[0]->isLoaded);
  world.Tap("scroll_down_sprite").Run(1);
  EXPECT_NEAR(map->ViewY(), home, 1);
}

TEST(Map, ListsMissingCardsUnderTheChapterOfTheirBoss) {
  Adventurer world("beginner");
  world.Tap("CommonPanelFooter_v05/sectors1").Settle();
  EXPECT_EQ(UICardColl::inst()->not_found_collection->chapters_titles[1]->Text(), "Туманный лес");
}

TEST(BossPreview, PutsTheBossFirstAndAllHiddenCardsIntoOnePlace) {
  // The text among the items is dropped and the 5 is cut off. Of the cards, boss 7 moves from
  // fourth place to the front, and -1, 0 and -2 share one empty place at the end, so five entries
  // make a deck of three.
  BossData boss(JSONObject::Parse(R"({"cardId": 7, "items": [1, "x", 2, 3, 4, 5],
      "cards": [{"cardId": -1}, {"cardId": 2}, {"cardId": 0}, {"cardId": 7}, {"cardId": -2}]})"));
  EXPECT_THAT(boss.items, testing::ElementsAre(1, 2, 3, 4));
  UIBossPreview::Deck deck = UIBossPreview::SetDeck(boss);
  ASSERT_EQ(deck.size(), 3u);
  EXPECT_EQ(deck[0]->id, 7);
  EXPECT_EQ(deck[2], nullptr);
}

TEST(Exploration, ARewardThatComesDuringAFightIsShownAfterThatOfTheFight) {
  Adventurer world("veteran");
  std::vector<RewardSource> shown;
  world.OpenMap().Go("UIExploration/boss13", GameState::BossPreview);
  const int asked = Cause::Current();
  world.Tap("buttonFight").RunUntilState(GameState::FightPvP);
  world.Run(3);
  {
    // Holds for this block alone: the reward is shown under the cause noted before the fight,
    // although the fight is already running.
    Cause::Following before(asked);
    UIReward_v03::Show(JSONObject::Parse(R"({"silver": 5})"), RewardSource::ClanTower);
  }
  std::optional<double> readsSince;  // the log, when the server has ended the fight
  // Once the fight is marked as finished, the hook switches to the log for two seconds and then
  // back, so the rewards have to wait through that too. It also notes each source at its first
  // appearance, leaving out Safe and NewLevel.
  world.afterFrame = [&] {
    if (!readsSince && FightFacts::FightWasFinishedActualy) {
      readsSince = Clock::Real();
      StateMachine::SetState(GameState::FightLog);
    }
    if (StateMachine::State() == GameState::FightLog && Clock::Real() > *readsSince + 2)
      StateMachine::SetState(GameState::FightPvP);
    if (!ShownPanelOf<UIReward_v03>()) return;
    RewardSource source = PanelOf<UIReward_v03>()->initiator_type;
    if (source != RewardSource::Safe && source != RewardSource::NewLevel && !std::ranges::count(shown, source))
      shown.push_back(source);
  };
  world.Run(3);
  EXPECT_TRUE(shown.empty());
  world.FightOnToTheMap();
  // The tower's reward was asked for first, yet must come second.
  EXPECT_THAT(shown, testing::ElementsAre(RewardSource::Exploration, RewardSource::ClanTower));
}

TEST(Exploration, ASpellThatComesTooLateLeadsToTheFightThatWasBegunOnAnotherPhone) {
  Adventurer world("veteran");
  world.OpenMap()
      .Go("UIExploration/boss12", GameState::BossPreview)
      .Go("buttonFight", GameState::SpellSelectionInFight);
  practice::Referee& fight = *FightOf(world.Me());
  // Ends the fight with boss 12 on the server while the client still shows the choice of spells.
  // The same hero then begins one with boss 7, and the late choice must lead there.
  fight.Win(fight.SideOf(world.Me()));
  world.Other("hero").Ask("/api/pvp/join", {{"bossId", "7"}});
  world.Tap("UISpellSelection/choose").RunUntilState(GameState::FightPvP);
  EXPECT_EQ(FightFacts::current_enemy_data.boss_id, 7);
}

TEST(BossPreview, OffersTheEnergyThatAFightLacks) {
  Adventurer world("veteran");
  world.OpenMap().Go("UIExploration/boss12", GameState::BossPreview);
  world.Me().energy = 0;
  world.Tap("UIBossPreview/help").RunUntilShown("UIInformation/close");
  EXPECT_THAT(world.Text("UIInformation/textBB"), testing::HasSubstr("у вас 0 из 60"));
  world.Back().Run(1).Tap("buttonFight").RunUntilShown("UINeedResources/accept");
  world.Run(1).Tap("UINeedResources/accept");
  world.Settle();
  EXPECT_FALSE(world.IsShown("UINeedResources/accept"));
  world.Go("buttonFight", GameState::FightPvP);
  // The purchase fills the energy up and the fight takes 3: of 60, 57 are left.
  EXPECT_EQ(world.Me().energy, world.Me().energyMax - 3);
}

TEST(BossPreview, EnergyWhoseSaleHasEndedIsOfferedAnewBeforeItIsPaid) {
  // The client starts later, so that it finds the clock and the offer already set.
  Adventurer world("veteran", {.start = false});
  practice::Game& server = world.Practice();
  server.Shift(server.SecondsUntil(practice::Tomorrow(server)) - 30);
  world.Me().State<practice::PlayerOffers>() = {.day = practice::Today(server),
                                                .regular = {{.typeId = practice::kCheapEnergy}}};
  world.Start();
  world.OpenMap().Go("UIExploration/boss12", GameState::BossPreview);
  world.Me().energy = 0;
  int gold = world.Me().gold;
  world.Tap("buttonFight").RunUntilShown("UINeedResources/accept");
  // The space in front keeps a price such as 15 from passing for 5.
  EXPECT_THAT(world.Text("UINeedResources/acceptText"), testing::EndsWith(" 5"));
  // The time left runs down from 30 seconds and leaps to nearly a whole day at midnight, so more
  // than 3600 means that the new day has begun.
  world.RunUntil([&] { return server.SecondsUntil(practice::Tomorrow(server)) > 3600; });
  world.server.delay = 2.5;
  world.Run(2.5).Tap("UINeedResources/accept").Run(8);  // as the new price is on its way
  world.server.delay = 0;
  // The place is worked out once in pixels, so both presses hit the same spot whatever the window
  // shows by then. Neither may cost gold; the tap after the new price has been read does.
  const Vec2 finger = Window::SceneToPixel(world.Find("UINeedResources/accept")->WorldPosition());
  for (int taps = 0; taps < 2; ++taps) world.PressAt(finger).Release().Run(0.7);
  world.Run(1);
  EXPECT_THAT(world.Text("UINeedResources/acceptText"), testing::EndsWith("10"));
  EXPECT_EQ(world.Me().gold, gold);
  world.Tap("UINeedResources/accept").Run(1);
  EXPECT_EQ(world.Me().gold, gold - 10);
}

TEST(BossPreview, AnUnreadableAnswerLeavesTheScreenFree) {
  Adventurer world("veteran");
  world.OpenMap().Go("UIExploration/boss12", GameState::BossPreview);
  Problems::Expect("a number was expected");
  // The client expects a number as the error; without one it must still lift the block from the
  // screen.
  world.server.Next("/api/pvp/join", R"({"error": "text"})");
  PanelOf<UIBossPreview>()->GoToButtle();
  world.Run(2);
  EXPECT_FALSE(BlockScreen::Is_blocked());
}

TEST(BossPreview, AnItemLeadsToItsBossAndTheBackButtonToTheOneBefore) {
  Adventurer world("veteran");
  world.OpenMap().Go("UIExploration/boss12", GameState::BossPreview);
  UIExploration::ShowBossForRaidForItems(UIExploration::GetBossDataByBossId(7));
  world.Run(3);
  EXPECT_EQ(world.Text("boss_name"), "Древний дуб");
  EXPECT_TRUE(Bubble::IsActive());
  Bubble::Close();
  world.Go("UIBossPreview/raidButton", GameState::RaidSquad).Go("UIRaidSquad/close", GameState::BossPreview);
  // The back button returns to boss 12, where the jump began, and the visit to the raid squad in
  // between must not change that.
  world.Tap("UIBossPreview/backButton").Run(3);
  EXPECT_EQ(world.Text("boss_name"), "Палач заставы");

  UIExploration::ShowBossForRaidForItems(UIExploration::GetBossDataByBossId(16));
  world.Run(2);
  EXPECT_EQ(world.Text("bubble_text"), Loc::Get("Сначала победи всех предыдущих боссов"));
  EXPECT_FALSE(BlockScreen::Is_blocked());
}

TEST(BossPreview, LeadsBackToTheCardThatWantedTheItem) {
  Adventurer world("veteran");
  world.OpenMap().Tap("CommonPanelFooter_v05/sectors1").Settle();
  Ref<UIBigCardInfo> info = PanelOf<UIBigCardInfo>();
  info->Set(DataPool::MyCards.GetCard(40), SmallCard::OnClickActions::change);
  world.Settle();
  UIExploration::ShowBossForRaidForItems(UIExploration::GetBossDataByBossId(7));
  world.Run(3);
  Bubble::Close();
  // This jump began at a card and not on the map, so the way back leads to that card, still ready
  // for a level-up.
  world.Go("UIBossPreview/backButton", GameState::CardInfo);
  EXPECT_EQ(info->GetCardID(), 40);
  EXPECT_TRUE(world.IsShown("UIBigCardInfo/levelUpObject"));
  EXPECT_TRUE(world.IsShown("UIBigCardInfo/card/details_button"));
  world.Go("CommonPanelHeader/button_settings", GameState::MainMenuSettings);
}

TEST(BossPreview, AMissingItemLeadsFromAnyScreenToABossWithinReach) {
  Adventurer world("beginner");
  WaysToGet::Item(1);
  world.RunUntilState(GameState::BossPreview);
  world.Run(1);
  EXPECT_EQ(PanelOf<UIBossPreview>()->m_data->boss_id, 4);
  EXPECT_FALSE(BlockScreen::Is_blocked());
}

TEST(AutoFightOffer, CyclesThroughItsRowsAndForgetsOneThatIsGone) {
  Adventurer world("veteran");
  // There is no row 9 among the two below, so the offer begins with the first; then the change
  // wraps round: 1, 55, 1.
  SaveManager::SetSaveInt(SaveManager::Keys::AutoFightMultiplier, 9);
  auto& offer = world.Open<AutoFightController>();
  offer.Set(12, JSONArray::Parse(R"([{"price": 1}, {"price": 55, "countRefresh": 5}])"), 3);
  for (int price : {1, 55, 1}) {
    EXPECT_EQ(offer.current_price.price, price);
    offer.OnChangeMultiplier();
  }
}
