// The lessons from the shop to the quests, each from its own situation.

#include "app/popups/UINewLevel.h"
#include "data/Conf.h"
#include "data/Player.h"
#include "engine/system/Window.h"
#include "harness/Pupil.h"
#include "practice/Game.h"
#include "practice/arena/Arena.h"
#include "practice/profile/Progress.h"
#include "practice/promo/Offers.h"
#include "practice/pve/Bosses.h"
#include "practice/pve/Raid.h"
#include "practice/reward/Grant.h"
#include "practice/tutorial/Tutorial.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "shop/screen/UIShop_v02.h"
#include "shop/sections/Premium.h"
#include "shop/store/IAPModule_v02.h"
#include "tests/GameWorld.h"
#include "tutorial/TutorialActions.h"
#include "tutorial/TutorialHistory.h"
#include "tutorial/UITutorial.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// A player whose next lesson is that of this index.
struct Schoolday : GameWorld {
  // The world is made unstarted so that `arrange` can still change the player; the game loads that
  // state in `Start()`. With lesson 7 the situation is "lesson-7". What a test needs at the start
  // belongs in `arrange`, because a change made after the constructor meets a game that is already
  // running.
  explicit Schoolday(
      int lesson, const std::function<void(practice::Player&)>& arrange = [](auto&) {})
      : GameWorld("lesson-" + std::to_string(lesson), {.start = false}) {
    arrange(Me());
    Start();
  }
  // This is a reference into the player's own state, so a look after a lesson sees the gifts that
  // were paid meanwhile.
  practice::TutorialProgress& Progress() { return Me().State<practice::TutorialProgress>(); }
  // What `PlayUntil` returns is dropped here; the check rests on the failures that the pupil has
  // noted. A test that expects a failure therefore calls `PlayUntil` itself.
  void Learn(Lesson lesson) {
    pupil.PlayUntil(lesson);
    EXPECT_THAT(pupil.failures, IsEmpty());
  }
  /// This lesson frees the screen before the answer comes that may open the starter pack: whoever taps on at once
  /// leaves.
  void LearnAboutQuests() {
    // Completion alone isn't enough to stop at: the blocker must be off too, as the screen is free
    // only then. From there on the pupil taps no more, and the game runs by itself until no lesson
    // is running.
    pupil.PlayUntil(
        [] { return Lessons::IsComplete(Lesson::Quest) && !PanelOf<UITutorial>()->blockCollider->IsActive(); });
    RunUntil([] { return !Lessons::IsRunning(); });
    EXPECT_THAT(pupil.failures, IsEmpty());
  }
  /// Through the hole that lies on it.
  void TapThrough(const std::string& path) {
    // The touch goes to a place on the screen, not to the object, so whatever the lesson lays over
    // that place has its say. The second before it gives a window time to arrive, the two after it
    // let the tap take effect.
    Run(1).PressAt(Window::SceneToPixel(Find(path)->WorldPosition())).Release().Run(2);
  }
  void BuyPack(const std::string& name) {
    Conf::server_api = "http://127.0.0.1:27311";  // only a release goes to the store
    TapThrough("gold_section/" + name);
    // The count runs from the start of the world, so this waits only for the first purchase. A
    // second call in the same test would go on at once, before its own request was sent.
    RunUntil([this] { return server.TimesAsked("/api/pay/google") > 0; });
    Settle();
  }

  /// With taps where the pack was bought: none of them may buy another one.
  void Unpack() {
    // The count is taken before the taps, so that a purchase made by one of them shows as a
    // difference below.
    const int purchases = server.TimesAsked("/api/pay/google");
    const Vec2 finger = Window::SceneToPixel(Find("gold_section/items4")->WorldPosition());
    // Ten taps, 0.7 seconds apart, give the reward seven seconds to be unpacked; if a talking
    // narrator swallowed them, the panel would still be shown afterwards.
    for (int tap = 0; tap < 10; ++tap) PressAt(finger).Release().Run(0.7);
    EXPECT_FALSE(IsShown("UIReward_v03"));
    EXPECT_EQ(server.TimesAsked("/api/pay/google"), purchases);
    Settle();
  }

  // The base class is complete before this member is made, so the pupil can take the world by
  // reference, and it is there before the constructor's body starts the game.
  Pupil pupil{*this};
};

// Replaces the whole progress, so gifts that the situation had recorded are forgotten unless they
// are passed in `paid`. The tests give stage 99 for a lesson that is over: with 11 and 99 it is
// lesson 12 that begins. Call it from `arrange`, before the game has read the progress.
void StandAt(practice::Player& player, int lesson, int stage, std::set<int> paid = {}) {
  player.State<practice::TutorialProgress>() = {lesson, stage, std::move(paid)};
}

TEST(UpgradeLesson, PraisesAndPaysHoweverLateTheAnswerComes) {
  Schoolday day(2);
  day.server.DelayNext("/api/shop/buy_upgrade_card", 2.5);
  day.Learn(Lesson::UpgradeCard);
  EXPECT_TRUE(day.Progress().paid.contains(3));
}

/// Killed as soon as the server has done what the lesson taught.
TEST(FirstLessons, BringTheirGiftToTheFightWhenARestartCameBeforeIt) {
  // Each row holds the situation to load, the lesson, the request that carries out what it
  // teaches, and the number of the gift that must follow.
  const std::tuple<int, Lesson, const char*, int> kCases[] = {{2, Lesson::UpgradeCard, "/api/shop/buy_upgrade_card", 3},
                                                              {3, Lesson::ChangeCard, "/api/main/set_deck", 7}};
  // Two runs share one world: the first dies soon after the request has reached the server, the
  // second has to finish the lesson from what was stored.
  for (auto [situation, lesson, path, gift] : kCases) {
    SCOPED_TRACE(path);
    GameWorld world("lesson-" + std::to_string(situation), {.start = false});
    world.PlayAndKill([&] {
      Pupil(world).PlayUntil([&] { return world.server.TimesAsked(path) == 1; });
      world.Run(0.1);
    });
    // Shows that the first run really died before the gift; otherwise the check after the second
    // run would prove nothing.
    EXPECT_FALSE(world.Me().State<practice::TutorialProgress>().paid.contains(gift));
    world.PlayAndKill([&] { Pupil(world).PlayUntil(lesson); });
    EXPECT_TRUE(world.Me().State<practice::TutorialProgress>().paid.contains(gift));
  }
}

TEST(SquadLesson, BeginsAgainWithACardThatWasNotStored) {
  Schoolday day(3);
  day.pupil.PlayUntilSaid("tutorial_4_changeCard");
  const int gold = day.Me().gold;
  // The squad is copied by value, because the lesson changes the original that it is compared with
  // at the end.
  const std::vector<int> before = day.Me().SquadById(day.Me().squad).cards;
  // The hook runs before the lesson's taps and keeps its own count, hence `mutable`. It also
  // closes the dialog that may stand in the way after the lost request.
  day.pupil.beforeLessonTap = [&, taps = 0]() mutable {
    // The test is for equality, so one request is lost and the repeated attempt gets through.
    if (++taps == 2) day.server.LoseNextRequest("/api/main/set_deck");
    if (day.IsShown("UICommonDialog/button_close")) day.Tap("UICommonDialog/button_close").Run(1);
  };
  day.Learn(Lesson::ChangeCard);
  EXPECT_NE(day.Me().SquadById(day.Me().squad).cards, before);
  // The lesson is gone through again from its beginning, yet the gold grows by 5 and not by 10.
  EXPECT_EQ(day.Me().gold, gold + 5);
}

TEST(SquadLesson, FollowsTheOneBeforeItThoughANewLevelWaits) {
  // One point short of the next level: the single point granted after the start is what reaches
  // it, while the game is already running.
  Schoolday day(3, [](practice::Player& me) { me.exp = practice::ExperienceForNext(me) - 1; });
  Grant(day.Me(), {.experience = 1});
  day.pupil.PlayUntil(Lesson::ChangeCard, 1);
  EXPECT_THAT(day.pupil.failures, IsEmpty());
  EXPECT_TRUE(day.Progress().paid.contains(7));
}

TEST(SquadLesson, IsNotUsedUpByAMemberOfStaffWhoActsAsThePlayer) {
  Schoolday day(3);
  JSONObject login = JSONObject().Add("token", day.Me().token);
  // The temporary user carries the player's own token and id, so only the fact that it is set
  // tells the member of staff from the player.
  Player::SetTempUser(Player::TempPlayer(login.Add("user", JSONObject().Add("id", day.Me().id))));
  EventList::ChangeState.Raise(GameState::FightPvP);
  day.Run(2);
  // Stage 0 means that nothing was recorded, so the lesson is still there for the real player.
  EXPECT_EQ(TutorialHistory::GetStage(static_cast<int>(Lesson::ChangeCard)), 0);
  // The temporary user is set on `Player` itself and not on this world, so it is taken back before
  // the next test.
  Player::SetTempUser(std::nullopt);
}

TEST(LessonsGift, ThatComesWhileShardsArePickedLeavesNobodyStuck) {
  GameWorld world;
  Billing::Purchase("daily_sale_1", IAPModule_v02::PayloadOf(23));
  world.RunUntilState(GameState::RewardTemp);
  auto isAsked = [&] { return world.IsShown("UIReward_v03/particle_selector"); };
  // The number of chest taps before the choice of shards isn't fixed; the loop stops at the choice
  // and gives up after twenty, which the assertion then reports.
  for (int tap = 0; tap < 20 && !world.HappensWithin(1, isAsked); ++tap) PanelOf<UIReward_v03>()->OnChest();
  ASSERT_TRUE(isAsked());
  auto gift = std::make_shared<RewardData>();
  gift->gold = 5;
  // The gift arrives while the choice is still open, which is the collision that this test is
  // about.
  TA_ChestReward::PlayAsChest(gift);
  // Taps at one fixed place until the reward state is left. If the two rewards block each other,
  // the twenty taps run out and the check below fails.
  for (int tap = 0; tap < 20 && StateMachine::State() == GameState::RewardTemp; ++tap)
    world.PressAt({320, 600}).Release().Run(1);
  EXPECT_NE(StateMachine::State(), GameState::RewardTemp);
}

TEST(ShopLesson, GivesKeysForTwoCasketsAndEndsWithTheRules) {
  Schoolday day(5);
  day.Learn(Lesson::Shop);
  EXPECT_EQ(day.server.TimesAsked("/api/shop/getDailyPrize"), 1);
  EXPECT_EQ(day.server.TimesAsked("/api/shop/gacha"), 2);
  EXPECT_EQ(day.server.LastAsked("/api/main/trackTutorStep").Text("step"), "200");
  EXPECT_EQ(StateMachine::State(), GameState::Exploration);
}

TEST(ShopLesson, LeavesOutTheCasketsThatThePlayerHasNoKeysFor) {
  // The progress stands behind the lesson's start, and without keys no casket can be opened; the
  // lesson must still reach its end.
  Schoolday day(5, [](practice::Player& me) {
    StandAt(me, 5, 2);
    me.keys = 0;
  });
  day.Learn(Lesson::Shop);
  EXPECT_EQ(day.server.TimesAsked("/api/shop/gacha"), 0);
}

TEST(GoldLesson, TheFirstPackIsFree) {
  Schoolday day(6);
  int gold = day.Me().gold;
  day.Learn(Lesson::BuyGold);
  EXPECT_EQ(day.Me().gold, gold + 25);
  day.CheckHeader();
}

TEST(GoldLesson, LetsAPackForMoneyBeUnpackedAndGivesTheFreeOneToo) {
  Schoolday day(6);
  int gold = day.Me().gold;
  day.pupil.PlayUntil([&] { return day.IsShown("gold_section/items2"); });
  day.BuyPack("items3");
  EXPECT_TRUE(day.IsShown("UIReward_v03"));
  // The lesson has to take its blocker away while the bought reward is shown, or the player
  // couldn't tap through it.
  EXPECT_FALSE(PanelOf<UITutorial>()->blockCollider->IsActive());
  day.Learn(Lesson::BuyGold);
  EXPECT_GE(day.Me().gold, gold + 520);
  // Both gifts of the lesson are recorded although the player paid for another pack in between.
  EXPECT_THAT(day.Progress().paid, ElementsAre(11, 12));
  EXPECT_EQ(StateMachine::State(), GameState::Exploration);
  day.CheckHeader();
}

TEST(GoldLesson, DoesNotTalkOverARewardThatComesLate) {
  Schoolday day(6);
  day.pupil.PlayUntil([&] { return day.IsShown("gold_section/items2"); });
  day.Run(2).server.DelayNext("/api/pay/google", 2.5);
  Conf::server_api = "http://127.0.0.1:27311";
  // The presses come one second apart while the answer takes 2.5, so the second one, on the pack
  // of the lesson, falls into the wait for the first purchase.
  for (const char* pack : {"gold_section/items4", "gold_section/items2"})
    day.PressAt(Window::SceneToPixel(day.Find(pack)->WorldPosition())).Release().Run(1);
  day.RunUntilState(GameState::RewardTemp);
  // Three seconds without a tap give the lesson the chance to speak up over the reward; `Unpack`
  // then finds out whether the taps still reach it.
  day.Run(3);
  day.Unpack();
  // Unpacking leads back to the shop, because the lesson itself isn't done yet.
  EXPECT_EQ(StateMachine::State(), GameState::Shop);
  day.Learn(Lesson::BuyGold);
  EXPECT_EQ(StateMachine::State(), GameState::Exploration);
}

TEST(GoldLesson, ALevelThatWasReachedMeanwhileIsCelebratedAtItsEnd) {
  Schoolday day(6, [](practice::Player& me) { me.exp = practice::ExperienceForNext(me) - 1; });
  Grant(day.Me(), {.experience = 1});
  day.Learn(Lesson::BuyGold);
  // A single frame must do: the celebration has to follow directly on the lesson.
  day.Frames(1);
  EXPECT_EQ(StateMachine::State(), GameState::RewardTemp);
  EXPECT_FALSE(UINewLevel::was_set);
}

TEST(HeroismLesson, SellsTheGoldForALongerOne) {
  Schoolday day(7);
  day.pupil.PlayUntil([&] { return bool(ShownPanelOf<UIShopPremiumInfo>()); });
  // The gold doesn't suffice for this one, so the game offers the way to the gold packs, which the
  // next tap accepts.
  day.TapThrough("UIShopPremiumInfo/buttons2");
  day.TapThrough("UINeedResources/accept");
  day.BuyPack("items4");
  day.Unpack();
  day.Tap("fake_frame/close");
  day.TapThrough("UIShopPremiumInfo/buttons2");
  day.Learn(Lesson::BuyPremium);
  // Seven days are 604800 seconds. The comparison is strict because the bought week alone would
  // not exceed them.
  EXPECT_GT(day.Me().premiumUntil, day.Practice().Time() + 7 * 24 * 3600) << "the free day comes on top";
}

TEST(HeroismLesson, GoesOnAfterAPackWhoseRewardComesLate) {
  Schoolday day(7);
  day.pupil.PlayUntil([&] { return bool(ShownPanelOf<UIShopPremiumInfo>()); });
  day.TapThrough("UIShopPremiumInfo/buttons2");
  day.TapThrough("UINeedResources/accept");
  day.server.DelayNext("/api/pay/google", 4);
  Conf::server_api = "http://127.0.0.1:27311";
  // `BuyPack` would wait for the answer and settle. Here the tap is followed by two seconds while
  // the answer takes four, so the shop is closed before the reward comes.
  day.TapThrough("gold_section/items4");
  day.Tap("fake_frame/close");
  day.RunUntilState(GameState::RewardTemp);
  day.Unpack();
  // The reward appears over the window to which the player has already returned, and that window
  // must still be there afterwards.
  EXPECT_TRUE(ShownPanelOf<UIShopPremiumInfo>());
  day.Learn(Lesson::BuyPremium);
}

TEST(HeroismLesson, ComesBackFromTheGoldPacksToTheFreeDay) {
  Schoolday day(7);
  day.pupil.PlayUntil([&] { return bool(ShownPanelOf<UIShopPremiumInfo>()); });
  // Both ways out of the lack of gold are tried in turn: first the refusal, then the way to the
  // packs, which is left without buying.
  day.TapThrough("UIShopPremiumInfo/buttons3");
  day.TapThrough("UINeedResources/close");
  day.TapThrough("UIShopPremiumInfo/buttons2");
  day.TapThrough("UINeedResources/accept");
  EXPECT_TRUE(day.IsShown("gold_section/items2"));
  day.Tap("fake_frame/close");
  int gold = day.Me().gold;
  day.Learn(Lesson::BuyPremium);
  EXPECT_EQ(day.Me().premiumId, 2);
  EXPECT_EQ(day.Me().gold, gold + 10);  // from the chest
}

TEST(HeroismLesson, IsOverBeforeARewardShowsThatWasAskedForEarlier) {
  Schoolday day(7);
  day.pupil.PlayUntil([&] { return bool(ShownPanelOf<UIShopPremiumInfo>()); });
  {
    // The inner braces end the life of `before` right after `Show`, so what the lesson does later
    // isn't touched by it.
    Cause::Following before(0);
    UIReward_v03::Show(JSONObject::Parse(R"({"silver": 5})"), RewardSource::ClanTower);
  }
  // For two seconds nothing may show; the reward is looked for again only after the lesson is
  // learnt.
  EXPECT_FALSE(day.Run(2).IsShown("UIReward_v03"));
  day.Learn(Lesson::BuyPremium);
  day.pupil.PlayUntil([] { return UIReward_v03::panel_data->source == RewardSource::ClanTower; });
  EXPECT_TRUE(day.IsShown("UIReward_v03"));
}

TEST(HeroismLesson, SellsNoSecondOneAfterARestartThatCameBeforeItsStage) {
  // The server already has the premium while the stored stage is still 1, as when the game dies
  // between the purchase and the storing of the stage.
  Schoolday day(7, [](practice::Player& me) {
    StandAt(me, 7, 1);
    me.premiumId = 2;
    me.premiumUntil = me.game->Time() + 24 * 3600;
  });
  day.Learn(Lesson::BuyPremium);
  EXPECT_EQ(day.server.TimesAsked("/api/shop/buy_premium"), 0);
  // No second purchase is made, but the gift that belongs to the lesson must still be paid.
  EXPECT_TRUE(day.Progress().paid.contains(14));
}

TEST(HeroismLesson, LetsGoOfAPlayerWhoCannotPay) {
  Schoolday day(7, [](practice::Player& me) { me.premiumUntil = 1; });  // has had a premium
  // Not `Learn`, since that would fail on the very message which is expected here.
  day.pupil.PlayUntil(Lesson::BuyPremium);
  EXPECT_THAT(day.pupil.failures, ElementsAre("7: Не хватает золота на Героизм"));
}

TEST(TrainingLesson, PaysForThreeTrainings) {
  // Without silver of their own, players can pay for the three trainings only with what the lesson
  // gives them.
  Schoolday day(8, [](practice::Player& me) { me.silver = 0; });
  day.Learn(Lesson::CardExpBuy);
  EXPECT_EQ(day.server.TimesAsked("/api/shop/buy_card"), 3);
  EXPECT_THAT(day.Progress().paid, ElementsAre(15, 16));
  EXPECT_EQ(StateMachine::State(), GameState::Exploration);
  day.CheckHeader();
}

TEST(TrainingLesson, TrainsThreeTimesHoweverQuicklyItIsTapped) {
  Schoolday day(8, [](practice::Player& me) { me.silver = 0; });
  day.pupil.PlayUntil([&] { return day.server.TimesAsked("/api/shop/buy_card") == 1; });
  const Vec2 finger = Window::SceneToPixel(day.Find("UIShopCardInfo/buy_btn")->WorldPosition());
  // Twenty taps in eight seconds on the buying button, far more than the three trainings need.
  for (int tap = 0; tap < 20; ++tap) day.PressAt(finger).Release().Run(0.4);
  EXPECT_EQ(day.server.TimesAsked("/api/shop/buy_card"), 3);
  day.Learn(Lesson::CardExpBuy);
  // Asked again after the end, because a surplus tap might have bought a fourth training
  // meanwhile.
  EXPECT_EQ(day.server.TimesAsked("/api/shop/buy_card"), 3);
}

TEST(TrainingLesson, TrainsTheCardThatItShowsThoughASlowLineAsksForTheCardsTwice) {
  Schoolday day(8);
  // Each call delays one question, so two of them are held up for seven seconds and the answers
  // overlap with the lesson.
  for (int question = 0; question < 2; ++question) day.server.DelayNext("/api/shop", 7);
  day.Learn(Lesson::CardExpBuy);
  EXPECT_EQ(day.server.TimesAsked("/api/shop/buy_card"), 3);
}

TEST(OffersLesson, GivesItsChest) {
  Schoolday day(9);
  day.pupil.PlayUntil([] { return StateMachine::State() == GameState::RewardTemp; });
  EXPECT_EQ(day.Run(0.5).Text("new_chest_splash/tapeText"), "Бесплатный сундук");
  day.Learn(Lesson::BuyDaily);
  EXPECT_THAT(day.Progress().paid, ElementsAre(17));
  day.Settle();
  EXPECT_EQ(StateMachine::State(), GameState::Exploration);
}

TEST(OffersLesson, GivesItsChestToWhoBuysSomethingElseToo) {
  Schoolday day(9);
  day.pupil.PlayUntilSaid("tutorial_msg_promo_2");
  day.TapThrough("UITutorial/textLabel");
  auto offers = UIShop_v02::inst()->promo_section->promo_list();
  // The second entry of the list is pressed, not the one that the lesson is about.
  day.PressAt(Window::SceneToPixel(offers[1]->button->object().WorldPosition())).Release();
  ASSERT_TRUE(day.RunUntilState(GameState::RewardTemp));
  // The other purchase must not be taken for the lesson's chest: gift 17 is still owed here and is
  // paid by the end.
  EXPECT_THAT(day.Progress().paid, IsEmpty());
  day.Learn(Lesson::BuyDaily);
  EXPECT_THAT(day.Progress().paid, ElementsAre(17));
}

TEST(OffersLesson, IsNotLeftByANoticeAmongTheOffers) {
  Schoolday day(9, [](practice::Player& me) {
    auto& offers = me.State<practice::PlayerOffers>();
    offers.day = 1;
    offers.round = 8;  // the next day has a sale of energy
  });
  day.pupil.PlayUntilSaid("tutorial_msg_promo_2");
  day.TapThrough("UITutorial/textLabel");
  Ref<UIShopPromo_Card> notice = UIShop_v02::inst()->promo_section->promo_list()[1];
  // Makes sure that the arranged day did put a notice in this place; otherwise the tap below would
  // test an ordinary offer.
  EXPECT_EQ(notice->panel_data.typeId, 7);
  day.PressAt(Window::SceneToPixel(notice->button->object().WorldPosition())).Release().Run(3);
  EXPECT_EQ(StateMachine::State(), GameState::Shop);
  day.Learn(Lesson::BuyDaily);
}

TEST(OffersLesson, SellsNothingToWhoTapsTheNarratorAway) {
  Schoolday day(9);
  day.pupil.PlayUntilSaid("tutorial_msg_promo_2");
  Conf::server_api = "http://127.0.0.1:27311";
  const Vec2 finger =
      Window::SceneToPixel(UIShop_v02::inst()->promo_section->promo_list()[1]->button->object().WorldPosition());
  // The taps go where an offer lies beneath the narrator, so one that got through would show as a
  // payment request.
  for (int tap = 0; tap < 6; ++tap) day.PressAt(finger).Release().Run(0.7);
  EXPECT_EQ(day.server.TimesAsked("/api/pay/google"), 0);
}

TEST(OffersLesson, SkippedItClosesTheShop) {
  Schoolday day(9);
  day.pupil.PlayUntilSaid("tutorial_msg_promo_2");
  UITutorial::CurrentTutorial()->Skip();
  day.RunUntilState(GameState::Exploration);
  EXPECT_TRUE(TutorialHistory::WasSkipped(9));
  EXPECT_FALSE(Lessons::IsRunning());
  // Lesson 15 is the one that follows 9 in the order of play; skipping one must not count the next
  // as done.
  EXPECT_FALSE(Lessons::IsComplete(Lesson::QualityAndSpells));
}

TEST(OffersLesson, EndsWithoutAPurchaseWhenTheChestWasTakenBeforeARestart) {
  // Gift 17 is recorded although the stage is still 1, so the chest must not be asked for again.
  Schoolday day(9, [](practice::Player& me) { StandAt(me, 9, 1, {17}); });
  day.Learn(Lesson::BuyDaily);
  EXPECT_EQ(day.server.TimesAsked("/api/main/getTutorReward"), 0);
}

TEST(QualityLesson, RaisesAnyCardBesideARunningUpgradeThenCastsASpell) {
  Schoolday day(15, [](practice::Player& me) {
    me.silver = 0;
    me.FindCard(40)->quality = 1;
    // A level upgrade of card 1 has 3000 seconds left, so it is still under way while the lesson
    // raises the quality of the cards.
    me.State<practice::UpgradeTimer>() = {practice::Upgrade::Level, 1, {}, me.game->Time() + 3000};
  });
  day.pupil.PlayUntil(Lesson::QualityAndSpells, 4);
  // Card 40 began at quality 1 and goes to 2, while card 5 gets to 1: the lesson counts raises and
  // doesn't fill up to a fixed quality.
  EXPECT_EQ(day.Me().FindCard(40)->quality, 2);
  EXPECT_EQ(day.Me().FindCard(5)->quality, 1);
  day.pupil.PlayUntilSaid("tutorial_15_QaS_Spell_6");
  day.pupil.PlayUntilSaid("tutorial_15_QaS_SpellBook_2");
  EXPECT_THAT(day.Text("UITutorial/textLabel"), testing::HasSubstr("Огненный шар"));
  day.Learn(Lesson::QualityAndSpells);
}

TEST(QualityLesson, TeachesSpellsThoughItsChestWasUsedBeforeARestart) {
  Schoolday day(15, [](practice::Player& me) { StandAt(me, 15, 2, {20}); });
  day.Learn(Lesson::QualityAndSpells);
  EXPECT_THAT(day.Me().spells, ElementsAre(1, 3));
  for (int id : day.Me().SquadById(day.Me().squad).cards) EXPECT_EQ(day.Me().FindCard(id)->quality, 1) << id;
}

TEST(QualityLesson, LetsGoOfAFightWithoutSpells) {
  Schoolday day(15, [](practice::Player& me) { StandAt(me, 15, 4); });
  day.Run(2);
  PanelOf<UITutorial>()->Reset();
  // The map is dragged first, to bring the earlier boss within reach of the tap.
  day.Drag("UIExploration/boss11", {0, 400}, 1)
      .Run(1)
      .Tap("UIExploration/boss10")
      .Run(2)
      .Tap("UIBossPreview/buttonFight");
  day.RunUntilState(GameState::FightPvP);
  // The lesson is still on when the fight begins and has to end by itself within fifteen seconds,
  // without counting as complete.
  EXPECT_TRUE(Lessons::IsRunning());
  day.RunUntil([] { return !Lessons::IsRunning(); }, 15);
  EXPECT_FALSE(Lessons::IsComplete(Lesson::QualityAndSpells));
}

/// Also when that upgrade is the very one that the lesson is about. The squad that fights isn't the first one here.
TEST(EvolutionLesson, PaysForAnEvolutionBesideARunningUpgradeThenRaisesTheSquad) {
  constexpr int kSquadRaised = 4;
  // The first row has a level upgrade of card 3 running, the second the evolution of card 40,
  // which is the lesson's own subject.
  for (auto [running, cardId] : {std::pair(practice::Upgrade::Level, 3), {practice::Upgrade::Evolution, 40}}) {
    SCOPED_TRACE(cardId);
    Schoolday day(16, [&](practice::Player& me) {
      for (int id : {2, 4, 5, 6}) me.cards.push_back({.cardId = id});
      // The second squad is the chosen one and shares no card with the first, so a lesson that
      // took the first squad by mistake would leave these four unevolved.
      me.squads = {{.id = 0, .cards = {2, 4, 5, 6}}, {.id = 1, .cards = {40, 1, 3, 7}}};
      me.squad = 1;
      me.silver = 0;
      me.State<practice::UpgradeTimer>() = {running, cardId, {}, me.game->Time() + 500};
    });
    day.pupil.PlayUntil(Lesson::EvolutionAndCrit, kSquadRaised);
    EXPECT_THAT(day.pupil.failures, IsEmpty());
    for (int id : {40, 1, 3, 7}) EXPECT_EQ(day.Me().FindCard(id)->evolution, 1) << id;
    // Card 3 has an upgrade running only in the first row: there it ends at level 2, in the second
    // row it stays at 1.
    EXPECT_EQ(day.Me().FindCard(3)->level, running == practice::Upgrade::Level ? 2 : 1);
    EXPECT_EQ(day.Me().ShardsOf(40), running == practice::Upgrade::Evolution ? 5 : 0) << "what was paid before";
  }
}

/// After a restart the chest's shards may be gone, or the whole squad may have evolved already.
TEST(EvolutionLesson, GoesOnWithoutWhatItGaveBeforeARestart) {
  // In the first row the chest 22 is paid but no card has evolved; in the second, 24 is paid too
  // and all cards have evolved. Both must end with the same gifts and the same cards.
  for (auto [stage, paidBefore, evolution] : {std::tuple(2, std::set{22}, 0), {3, std::set{22, 24}, 1}}) {
    SCOPED_TRACE(stage);
    Schoolday day(16, [&](practice::Player& me) {
      StandAt(me, 16, stage, paidBefore);
      for (practice::Card& card : me.cards) card.evolution = evolution;
    });
    day.Learn(Lesson::EvolutionAndCrit);
    for (const practice::Card& card : day.Me().cards) EXPECT_EQ(card.evolution, 1) << card.cardId;
    EXPECT_THAT(day.Progress().paid, ElementsAre(22, 24, 25));
  }
}

TEST(LastLessons, LeadFromTheRaidThroughTheArenaAndTheQuestsToTheStarterPack) {
  Schoolday day(10, [](practice::Player& me) {
    me.squads.push_back({.id = 1, .cards = {2, 0, 0, 0}});
    for (int helper : {44, 82, 32}) me.FindCard(helper)->level = 5;  // against the next boss with a hint
  });
  day.server.DelayNext("/api/main/autoTeam", 3);
  day.Learn(Lesson::Raid);
  EXPECT_EQ(day.Me().State<practice::Raid>().hours, 3);
  // None of these seven may be sent away, neither the first four nor the three helpers that were
  // raised for the boss fight.
  EXPECT_THAT(day.Me().State<practice::Raid>().cards,
              testing::Each(testing::Not(testing::AnyOf(40, 1, 3, 5, 44, 82, 32))));
  day.Learn(Lesson::SecondSquad);
  EXPECT_EQ(StateMachine::State(), GameState::FightPvP);
  day.pupil.PlayUntil(Lesson::Arena);
  day.Settle().GoTo(GameState::MainMenu);
  day.Me().State<practice::BossProgress>().stars[13] = 1;  // the pack is kept back until then
  day.LearnAboutQuests();
  EXPECT_EQ(day.server.TimesAsked("/api/task/getReward"), 1);
  EXPECT_EQ(day.server.TimesAsked("/api/task/getQuestReward"), 1);
  EXPECT_EQ(StateMachine::State(), GameState::StarterPack);
}

TEST(RaidLesson, EndsWhenTheRaidIsOverBeforeItsLastWord) {
  Schoolday day(10);
  day.pupil.PlayUntilSaid("tutorial_10_beBack");
  // Five hours outlast the raid, which the test above shows to be set for three.
  day.Sleep(5 * 3600);
  day.RunUntilState(GameState::RewardTemp);
  day.Run(2);
  EXPECT_FALSE(Lessons::IsRunning());
  EXPECT_FALSE(PanelOf<UITutorial>()->blockCollider->IsActive());
  day.Learn(Lesson::MainMenu);
}

TEST(ArenaLesson, SkippedItTakesTheLeaguesLessonAlong) {
  Schoolday day(10, [](practice::Player& me) { StandAt(me, 11, 99); });
  day.pupil.PlayUntilSaid("tutorial_12_mainScreen_1");
  UITutorial::CurrentTutorial()->Skip();
  day.Run(1);
  // The lesson of the league is marked along with the skipped one, here and, by the next check, on
  // the server; the quests' lesson stays open.
  EXPECT_TRUE(TutorialHistory::WasSkipped(12) && TutorialHistory::WasSkipped(13));
  EXPECT_TRUE(practice::HasLearnt(day.Me(), 13));
  EXPECT_FALSE(Lessons::IsComplete(Lesson::Quest));
}

TEST(QuestLesson, EndsWithoutFinishedTasksAndWithoutAStarterPack) {
  // The situation of lesson 9 is kept and only the progress is moved on to the quests, so the
  // player comes without the finished tasks of "lesson-14".
  Schoolday day(9, [](practice::Player& me) { StandAt(me, 13, 99); });
  day.LearnAboutQuests();
  EXPECT_EQ(StateMachine::State(), GameState::QuestDaily);
}

TEST(QuestLesson, GoesOnHoweverQuicklyItsRewardsAreTappedAway) {
  Schoolday day(14);
  // Both the pupil's pause and its time step are cut to a twentieth of a second, so that taps fall
  // between the stages of the reward.
  day.pupil.pause = day.pupil.frame = 0.05;
  day.LearnAboutQuests();
}

TEST(QuestLesson, IsOverBeforeYesterdaysTasksArePaid) {
  Schoolday day(14);
  // The day passes before the lesson, so there are tasks of yesterday to be paid when the quests
  // are opened.
  day.Settle().PassDays(1);
  day.LearnAboutQuests();
  // Read after the lesson, so that its own rewards don't count as the payment for yesterday.
  const int silver = day.Me().silver;
  day.Go("UIQuests/close").Tap("UIMainMenu/quest_btn");
  day.RunUntilState(GameState::RewardTemp);
  EXPECT_GT(day.Me().silver, silver);
}

TEST(QuestLesson, IsNotHeldUpByALateRewardOfTheOneBefore) {
  Schoolday day(14, [](practice::Player& me) {
    StandAt(me, 12, 99);
    me.State<practice::Standing>().seasonLeague = 24;
  });
  // The league's reward belongs to the lesson before; its answer comes five seconds late and may
  // fall into the quests' lesson.
  day.server.DelayNext("/api/pvp/rewardLeague", 5);
  day.Learn(Lesson::Arena);
  day.LearnAboutQuests();
}

TEST(QuestLesson, IsOverBeforeADayBeginsWithBanners) {
  Schoolday day(14, [](practice::Player& me) { me.State<practice::PlayerOffers>().day = 1; });
  day.Run(3);
  // The new day must not push its banners in front of the lesson, and the last check asks the same
  // once the quests are closed.
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
  day.LearnAboutQuests();
  day.Tap("UIQuests/close").Run(2);
  day.Settle();
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
}

// One stored situation and what is left to do from it. The number counts requests from the resumed
// run alone, as each row gets a new world.
struct StoredStage {
  int lesson, stage;
  std::set<int> paidBefore;
  const char* path;  // is asked so many more times
  int times;
};
// The fixture carries nothing but the row; the world needs the row's values before it starts, so
// the test makes it itself.
struct ResumedLesson : testing::TestWithParam<StoredStage> {};

TEST_P(ResumedLesson, DoesOnlyWhatIsLeft) {
  const StoredStage& stored = GetParam();
  Schoolday day(stored.lesson,
                [&](practice::Player& me) { StandAt(me, stored.lesson, stored.stage, stored.paidBefore); });
  day.Learn(Lesson{stored.lesson});
  EXPECT_EQ(day.server.TimesAsked(stored.path), stored.times);
}

// Neighbouring rows show what one stage is worth: in lesson 5 one casket is left at stage 3 and
// none at stage 4, in lesson 6 two rewards are asked for at stage 1 and one at stage 2.
const StoredStage kStoredStages[] = {
    {5, 3, {}, "/api/shop/gacha", 1},
    {5, 4, {}, "/api/shop/gacha", 0},
    {6, 1, {11}, "/api/main/getTutorReward", 2},
    {6, 2, {11}, "/api/main/getTutorReward", 1},
    {7, 2, {}, "/api/shop/buy_premium", 0},
    {8, 3, {15}, "/api/main/getTutorReward", 1},
    {8, 4, {15}, "/api/shop/buy_card", 0},
    {15, 3, {20}, "/api/main/getTutorReward", 1},
    {15, 5, {20, 21}, "/api/profile/spells", 1},
    {14, 1, {}, "/api/task/getReward", 0},
};
// The row {5, 3} is named Lesson5Stage3. Names within a suite must differ, so a pair of lesson and
// stage can stand in the table only once.
INSTANTIATE_TEST_SUITE_P(Stages, ResumedLesson, testing::ValuesIn(kStoredStages), [](const auto& info) {
  return Format("Lesson{0}Stage{1}", info.param.lesson, info.param.stage);
});

}  // namespace
