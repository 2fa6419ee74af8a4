/*
 * Runs purchases of the safe and of the starter pack through the simulated game and compares the
 * practice server's record of the player, reached through Me(), with what the screens show. A
 * purchase goes from a tap or IAPModule_v02 to the store, then to /api/pay/google, then to the
 * reward screen, and a store purchase stays in DesktopStore::Unconsumed until it has been dealt
 * with. Many tests delay or lose one of these steps, so that the menu, a kill or a change of
 * player falls in between. The delay must therefore be set before the tap whose request it is to
 * hit.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "data/CardDataCollection.h"
#include "data/Conf.h"
#include "data/DataPool.h"
#include "data/Player.h"
#include "fight/screen/table/FightFacts.h"
#include "menu/Phone.h"
#include "net/Queue.h"
#include "platform/Billing.h"
#include "platform/StandIn.h"
#include "practice/DataFiles.h"
#include "practice/Game.h"
#include "practice/reward/Grant.h"
#include "practice/shop/Premium.h"
#include "pve/Adventurer.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/steps/CardSteps.h"
#include "reward/widgets/UIRewardChest.h"
#include "screens/menu/hub/UIMainMenuSafe.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/admin/ShopAdminController.h"
#include "shop/starter/UIStarterPack.h"
#include "shop/store/IAPModule_v02.h"
#include "shop/store/PurchaseDataCollector.h"

namespace {

/// A player of the released game, whose purchases go through the store.
struct Customer : GameWorld {
  // Initialised after GameWorld's constructor and before the body below replaces Conf::server_api,
  // so it keeps the address that GameWorld left there. Tester needs it to undo the replacement.
  std::string testAddress = Conf::server_api;

  explicit Customer(const char* situation, Options options = {}) : GameWorld(situation, options) {
    Conf::server_api = "https://play1.dornvale.example";
    // Product data arrives some time after the start. Waiting for gold_1 here lets a test buy at
    // once.
    RunUntil([] { return PurchaseDataCollector::GetData("gold_1") != nullptr; });
  }
  void RefreshMenu() {
    Queue(RequestTypes::MainMenu);
    Settle();
  }
  /// Taps through a reward and what follows it, and gives the safe's amount as the player saw it last.
  std::string WatchReward() {
    // The reward may still be on its way when this is called, so the wait comes first. Otherwise
    // the loop below would end before its first round.
    RunUntilState(GameState::RewardTemp);
    std::string inTheSafe;
    for (int i = 0; i < 200 && StateMachine::State() == GameState::RewardTemp; ++i) {
      // Read again in each round while the bubble is visible, so the last value seen survives the
      // bubble's disappearance. The result is an empty string if the bubble was never shown.
      if (Run(0.5).IsShown("UIReward_v03/Safe/bubble/text")) inTheSafe = Text("UIReward_v03/Safe/bubble/text");
      auto screen = ShownPanelOf<UIReward_v03>();
      // The panel may not be shown yet, and the queue may have no current step. Both cases leave
      // step null, and the round passes without a tap.
      const RewardAnimationState* step = screen ? screen->animationQueue->Current() : nullptr;
      // Steps that neither wait for a tap nor are RA_CardExp are left to play out, because a tap
      // during them could skip what the caller wants to see.
      if (step && (step->WaitsForATap() || RewardAnimationQueue::Is<RA_CardExp>(step))) screen->OnChest();
    }
    // The loop gives up after 200 rounds of half a second, and this turns a reward that never
    // closes into a failure.
    EXPECT_NE(StateMachine::State(), GameState::RewardTemp);
    Settle().Run(2);
    return inTheSafe;
  }
};

/// An administrator of a test server, who buys without the store.
struct Tester : Customer {
  // Customer's constructor has already switched to the store's address and waited for gold_1 when
  // this body runs. The body then returns to the test address and turns on the admin mode.
  Tester() : Customer("admin", {.testServer = true}) {
    Conf::server_api = testAddress;
    SaveManager::SetSaveInt(SaveManager::Keys::AdminMode, 1);
  }
};

// This is the game's own copy of the amount, not the server's. It changes before the menu is asked
// again, which several tests below rely on.
int InTheSafe() { return UIMainMenuSafe::inst->panel_data.value; }

}  // namespace

TEST(Safe, FillsWithWhatIsWonIsBoughtOnceAndComesAgainEmpty) {
  Customer world("veteran");
  practice::Grant(world.Me(), {.gold = 20});
  practice::Grant(world.Me(), {.gold = 1000, .isBought = true});
  world.RefreshMenu();
  // Taken after both grants, so the later difference is the safe's payout alone. The veteran's
  // safe starts at 340, and the 20 won gold adds three for one: 340 + 3 * 20 = 400. The 1000
  // bought gold adds nothing.
  int gold = world.Me().gold;
  world.Tap("SafeMenuElement").Run(1);
  EXPECT_EQ(world.Text("UISafe/bubble/text"), "400");

  world.Tap("UISafe/buy").RunUntilShown("safe_splash");
  world.WatchReward();
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
  EXPECT_EQ(world.Me().gold, gold + 400);
  world.CheckHeader();
  EXPECT_FALSE(world.IsShown("SafeMenuElement"));

  world.PassDays(2.1).Settle();
  world.RefreshMenu();
  world.GoTo(GameState::MainMenu);
  world.RefreshMenu();
  world.Tap("SafeMenuElement").Run(1).Tap("UISafe/buy").Run(1);
  EXPECT_EQ(world.Text("UISafe/bubble/text"), "0");
  // The second tap on buy met an empty safe. The count staying at one shows that it started no
  // further payment.
  EXPECT_EQ(world.server.TimesAsked("/api/pay/google"), 1);
}

TEST(Safe, OpensThoughTheReceiptArrivesAfterItsTime) {
  for (int days : {2, 6}) {  // in the pause, and when the next one is on offer
    GameWorld world("veteran", {.start = false});
    world.PlayAndKill([&] {
      // The store has taken the payment but the server doesn't hear of it, so the purchase is left
      // unconsumed. That is the state the wait below looks for before the game is killed.
      world.server.LoseNextRequest("/api/pay/google", 4);
      IAPModule_v02::PurchaseProduct("safe_gold_1", "");
      world.RunUntil([] { return !DesktopStore::Unconsumed().empty(); });
    });
    world.Practice().Shift(days * 24 * 3600);
    // Read before the start, because the start is what delivers the purchase. The 340 is the
    // veteran's untouched safe, and it must be paid in full after either number of days.
    const int gold = world.Me().gold;
    world.Start().Run(3);
    EXPECT_EQ(world.Me().gold, gold + 340) << days;
  }
}

TEST(Safe, OneThatWasBoughtIsNotOfferedWhileTheMenuIsAskedAnew) {
  Customer world("veteran");
  // Slow answers stretch the time between the menu's return and the arrival of its new data. That
  // gap is where an outdated offer would show.
  world.Tap("SafeMenuElement").Run(1).server.delay = 1;
  world.Tap("UISafe/buy").RunUntil([] { return ShownPanelOf<UIReward_v03>() != nullptr; });
  // WatchReward isn't used here because it settles at the end, and by then the menu would have its
  // new data. This loop stops as soon as the menu is back, and taps after each half second without
  // it.
  while (!world.HappensWithin(0.5, [] { return StateMachine::State() == GameState::MainMenu; }))
    PanelOf<UIReward_v03>()->OnChest();
  EXPECT_FALSE(world.IsShown("SafeMenuElement")) << "it would sell what it no longer holds";
}

TEST(Safe, OneThatWasBoughtIsGoneThoughSomethingElseWasBoughtMeanwhile) {
  Customer world("starter-pack");
  world.GoTo(GameState::MainMenu).Settle();
  world.server.delay = 2;
  // The safe's payment is still under way when its window is closed, which lets the starter pack
  // be bought on top of it. The reward that follows must not bring the safe's offer back.
  world.Tap("SafeMenuElement").Run(0.3).Tap("UISafe/buy").Run(0.5).Back().Run(0.3);
  world.Tap("UIMainMenu/sale_btn").Run(0.3).Tap("UIStarterPack/buy");
  world.RunUntilState(GameState::RewardTemp);
  while (!world.HappensWithin(0.5, [] { return StateMachine::State() == GameState::MainMenu; }))
    PanelOf<UIReward_v03>()->OnChest();
  EXPECT_FALSE(world.IsShown("SafeMenuElement")) << "it would sell what it no longer holds";
}

TEST(Safe, AWonFightFillsIt) {
  Adventurer world("veteran");
  int gold = world.Me().gold, held = InTheSafe();
  world.OpenMap().Go("UIExploration/boss13", GameState::BossPreview).Tap("buttonFight");
  world.RunUntilState(GameState::FightPvP);
  world.FightOnToTheMap();
  ASSERT_GT(world.Me().gold, gold);
  // The safe takes three for each gold won. A fight that brings 7 gold raises it by 21.
  int expected = held + 3 * (world.Me().gold - gold);
  // Checked before the menu is asked, so this is the game's own sum. The text compared at the end
  // comes after the menu's answer and shows that both agree.
  EXPECT_EQ(InTheSafe(), expected);
  world.GoTo(GameState::MainMenu);
  Queue(RequestTypes::MainMenu);
  world.Settle().Tap("SafeMenuElement").Run(1);
  EXPECT_EQ(world.Text("UISafe/bubble/text"), std::to_string(expected));
}

TEST(Safe, ANewOneIsSeenToFillBeforeTheMenuKnowsIt) {
  Customer world("beginner");
  // Set on the server's side after the game has started, so the menu data in the game is still
  // that of a lower level without this safe.
  world.Me().level = 8;
  Queue("daily", [] { RequestOf<ShopMainRequest>()->SendGetDailyGold(); });
  EXPECT_NE(world.WatchReward(), "0");
  EXPECT_EQ(InTheSafe(), 15);
}

TEST(Safe, KeepsWhatAGoldPackAndTheDailyGoldWereSeenToPutIn) {
  Customer world("veteran");
  // The order matters: the amount seen during the reward is checked first, and then the menu is
  // asked, to show that the server's answer doesn't take anything back.
  auto expectHeld = [&](int amount) {
    EXPECT_EQ(world.WatchReward(), std::to_string(amount));
    world.RefreshMenu();
    EXPECT_EQ(InTheSafe(), amount);
    world.CheckHeader();
  };
  IAPModule_v02::PurchaseProduct("gold_2", "");
  // 340 held at first plus 15 for the pack. The daily gold below adds another 15, which makes 370.
  expectHeld(355);
  world.Tap("CommonPanelFooter_v05/sectors0");
  world.Settle();
  Queue("daily", [] { RequestOf<ShopMainRequest>()->SendGetDailyGold(); });
  expectHeld(370);
}

TEST(Safe, ATesterBuysItAndChoosesItsSize) {
  Tester world;
  world.Tap("SafeMenuElement").Run(1).Tap("UISafe/nominal2");
  world.RunUntilState(GameState::MainMenu);
  // Far more than the safe can hold: three for each of 5000 would be 15000. The payout of 1800 is
  // therefore the limit of the size chosen above.
  practice::Grant(world.Settle().Me(), {.gold = 5000});
  world.RefreshMenu();
  int gold = world.Me().gold;
  world.Tap("SafeMenuElement").Run(1).Tap("UISafe/buy");
  world.WatchReward();
  EXPECT_EQ(world.Me().gold, gold + 1800);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
  EXPECT_FALSE(world.IsShown("SafeMenuElement"));
  world.CheckHeader();
}

TEST(StarterPack, CanBeBoughtAfterACancelAndIsThenGone) {
  Customer world("starter-pack");
  int gold = world.Me().gold;
  EXPECT_EQ(world.Run(1).Text("UIStarterPack/oldPrice"), "USD 11.96");
  DesktopStore::SetOutcome(DesktopStore::Outcome::Cancelled);
  world.Tap("UIStarterPack/buy").Run(1);
  // The outcome is static and stays until it is changed, so it has to be set back before the
  // second attempt.
  DesktopStore::SetOutcome(DesktopStore::Outcome::Paid);
  world.Tap("UIStarterPack/buy").RunUntil([&] { return world.Me().gold != gold; });
  EXPECT_GE(world.Me().gold, gold + 300);
  EXPECT_EQ(world.Me().FindCard(24)->level, 5);
  EXPECT_GE(world.Me().FindCard(24)->exp, 100) << "what its level takes";
  EXPECT_EQ(practice::PremiumBonus(world.Me(), "exp"), 150) << "as its screen promises";
  world.RunUntilState(GameState::RewardTemp);
  // The unsigned 1u makes the whole sum unsigned, so it compares with size() without mixing signs.
  // The sum is 6.
  EXPECT_EQ(UIReward_v03::panel_data->boosters.size(), 1u + 2 + 3) << "the card, the chests and the caskets";
  EXPECT_EQ(UIReward_v03::panel_data->boosters[0].cards.at(0)->exp_before, 100);
  world.WatchReward();
  EXPECT_FALSE(UIStarterPack::panelData);
  world.CheckHeader();
}

TEST(StarterPack, OneThatWasBoughtIsNotOfferedWhileTheMenuIsAskedAnew) {
  Customer world("starter-pack");
  // Settled first, so that the slow answers affect the purchase and what follows it, not the
  // start.
  world.Settle().server.delay = 1;
  world.Tap("UIStarterPack/buy");
  world.RunUntilState(GameState::RewardTemp);
  while (!world.HappensWithin(0.5, [] { return StateMachine::State() == GameState::MainMenu; }))
    PanelOf<UIReward_v03>()->OnChest();
  EXPECT_FALSE(world.IsShown("UIMainMenu/sale_btn")) << "it would be paid again, for some gold";
}

TEST(StarterPack, OneThatWasBoughtStaysGoneThoughTheMenuWasAskedOnTheReturnFromTheStore) {
  Customer world("starter-pack");
  world.Settle().Tap("UIStarterPack/buy");
  // The return from the store asks for the menu. Its answer is held back so that it can arrive
  // around the purchase while still describing the time before it.
  world.server.DelayNext("/api/main", 1);
  world.Sleep(5);
  world.RunUntilState(GameState::RewardTemp);
  world.Run(1).server.delay = 1;
  while (!world.HappensWithin(0.5, [] { return StateMachine::State() == GameState::MainMenu; }))
    PanelOf<UIReward_v03>()->OnChest();
  EXPECT_FALSE(world.IsShown("UIMainMenu/sale_btn")) << "it would be paid again, for some gold";
}

TEST(StarterPack, PaidBeforeTheGameWasKilledItComesAndIsNotSoldAgain) {
  GameWorld world("starter-pack", {.start = false});
  world.PlayAndKill([&] {
    world.RunUntil([] { return PurchaseDataCollector::GetData("starter_pack") != nullptr; });
    world.Run(1.5).Tap("UIStarterPack/buy").RunUntil([] { return !DesktopStore::Unconsumed().empty(); });
  });
  // A precondition: if the card were already there, finding it after the start would prove
  // nothing.
  ASSERT_FALSE(world.Me().FindCard(24));
  world.Start().Run(3);
  EXPECT_TRUE(world.Me().FindCard(24));
  EXPECT_THAT(DesktopStore::Unconsumed(), testing::IsEmpty());
  EXPECT_NE(StateMachine::State(), GameState::StarterPack);
}

TEST(StarterPack, OneThatIsPaidForAndNotTakenIsFetchedAtTheStart) {
  Adventurer world("veteran", {.start = false});
  // Takes the veteran's stored record and adds a pack marked as paid, which gives a player the
  // situations don't offer. The device is then handed that player's token before the start.
  JSONObject keys = practice::ReadSituation("practice/data", "veteran", world.Practice().Time()).GetObject("player");
  keys.Add("starterPack", JSONObject().Add("isPaid", true));
  world.UseDeviceOf(world.Practice().AddPlayer(keys).token).Start();
  EXPECT_EQ(world.WatchReward(GameState::MainMenu).silver, 20000);
  EXPECT_TRUE(world.Me().FindCard(24));
  EXPECT_EQ(world.server.TimesAsked("/api/main/action_reward"), 1);
  world.CheckHeader();
}

TEST(StarterPack, ATesterResetsAndBuysIt) {
  Tester world;
  Queue("shop_main", [] { RequestOf<ShopMainRequest>()->Send(); });
  world.Settle().Tap("admin/toggle").Run(1);
  ShopAdminController::Instance->NewbiePromoClick();
  world.Settle();
  // The reset alone doesn't open the offer. This call makes the game look at the sale again, and
  // the wait below depends on it.
  UIStarterPack::UpdateSale();
  world.RunUntilState(GameState::StarterPack);
  world.Run(1).Tap("UIStarterPack/testBuy");
  world.WatchReward();
  EXPECT_TRUE(world.Me().FindCard(24));
  world.CheckHeader();
}

TEST(StarterPack, OpensByItselfAfterALostFightButNotWithinFourHoursOfItsFirstShow) {
  Customer world("starter-pack");
  ASSERT_EQ(StateMachine::State(), GameState::StarterPack);
  // Raises the end-of-fight event directly instead of playing a fight. The detour through the
  // Collection is needed so that coming to the main menu is a real change of state, which is when
  // the offer may open.
  auto opensAfterFight = [&](double hours, bool isVictory) {
    world.GoTo(GameState::MainMenu).Sleep(hours * 3600).Settle();
    world.RefreshMenu();
    world.GoTo(GameState::Collection);
    FightFacts::OnEndFightViaParams.Raise(isVictory);
    world.GoTo(GameState::MainMenu);
    return StateMachine::State() == GameState::StarterPack;
  };
  EXPECT_FALSE(opensAfterFight(5, true));
  // No hours are added, because the five of the previous call have already passed. The lost fight
  // is the difference between the two calls.
  EXPECT_TRUE(opensAfterFight(0, false));
  UIStarterPack::TryToShowScreenInTutorial(true);
  // A lost fight again, but two hours after the call above are still within the four, so nothing
  // opens.
  EXPECT_FALSE(opensAfterFight(2, false));
}

TEST(StarterPack, ShowsWhatWasPaidForAlsoToWhoLooksAtItsCardMeanwhile) {
  Customer world("starter-pack");
  world.server.DelayNext("/api/pay/google", 1);
  world.Tap("UIStarterPack/buy").Run(0.3).Tap("UIStarterPack/card");
  world.WatchReward();
  world.RunUntilState(GameState::MainMenu);
  EXPECT_FALSE(world.IsShown("UIBigCardInfo/card"));
}

TEST(StarterPack, ShowsAllThatWasPaidForToWhoHasGoneOnMeanwhile) {
  Customer world("starter-pack");
  // Copied now, because the offer's data is cleared once the pack has been bought.
  const int offered = UIStarterPack::panelData->chestId;
  world.server.DelayNext("/api/pay/google", 3);
  world.Tap("UIStarterPack/buy").Run(0.3).Tap("UIStarterPack/close").Run(0.5).Tap("CommonPanelFooter_v05/sectors1");
  world.RunUntilState(GameState::Collection);
  world.RunUntilState(GameState::RewardTemp);
  EXPECT_EQ(UIReward_v03::panel_data->boosters.size(), 1u + 2 + 3) << "the card, the chests and the caskets";
  std::set<int> looks;
  // Called after each frame, while currentChestType may be empty between chests. The set folds the
  // many frames of one chest into one entry, so two different looks would leave two.
  world.afterFrame = [&] {
    const std::optional<Chest>& chest = PanelOf<UIReward_v03>()->chest->currentChestType;
    if (chest && chest->type == Chest::SHOP) looks.insert(chest->index);
  };
  world.WatchReward();
  // The hook refers to looks, which is destroyed before world because it was declared later.
  // Clearing it keeps later frames from touching a dead set.
  world.afterFrame = nullptr;
  EXPECT_THAT(looks, testing::ElementsAre(offered));
  EXPECT_EQ(StateMachine::State(), GameState::Collection);
  world.CheckHeader();
}

TEST(StarterPack, ThatIsCreditedAtTheNextStartWaitsUntilTheGameHasLoaded) {
  GameWorld world("starter-pack", {.start = false});
  world.PlayAndKill([&] {
    world.server.LoseNextRequest("/api/pay/google", 4);
    IAPModule_v02::PurchaseProduct("starter_pack", "");
    world.RunUntil([] { return !DesktopStore::Unconsumed().empty(); });
  });
  // Launch is used instead of Start so that the test can follow the loading itself and catch the
  // reward at its first appearance.
  world.Launch();
  world.RunUntilState(GameState::RewardTemp);
  EXPECT_TRUE(CardDataCollection::IsLoaded());
  EXPECT_EQ(DataPool::MyCards.cards.size(), world.Me().cards.size());
}

TEST(StarterPack, ShowsItsChestsAlsoBeforeTheStoreHasToldWhatItIs) {
  Phone phone;
  phone.SavedCharacter();
  // Bought before the launch, so the game finds a paid purchase while it has no product data for
  // it yet.
  Billing::Purchase("starter_pack", "");  // the game is installed again because it never arrived
  phone.Run(0.5);
  phone.Launch();
  phone.WaitForQuestion();
  phone.Run(0.5).Tap("UICommonDialog/button_1");
  phone.RunUntilState(GameState::RewardTemp);
  EXPECT_EQ(UIReward_v03::panel_data->boosters.size(), 1u + 2 + 3);
}

TEST(StarterPack, IsNotShownToAnotherCharacterWhoHasTheGameByThen) {
  Customer world("beginner");
  practice::Player& other = world.Practice().NewPlayer("veteran");
  other.saved = true;
  // Links the other player to the account that the simulated sign-in will report, so that signing
  // in finds this character.
  other.accounts["googleId"] = StandIn::AccountAt("player");
  StandIn::SetOutcome("game_services", StandIn::Outcome::Success);
  world.Go("CommonPanelHeader/button_settings").Go("UIMainMenuSettings/buttons2");
  // Long enough for the whole change of character to happen while the payment is still unanswered.
  world.server.DelayNext("/api/pay/google", 14);
  IAPModule_v02::PurchaseProduct("starter_pack", "");
  world.Run(1).Tap("already_played_btn_sprite").RunUntilShown("UICommonDialog/button_1");
  world.Run(0.5).Tap("UICommonDialog/button_1");
  world.RunUntil([&] { return Player::id == other.id; });
  // Confirms that the purchase was still open at the change. Without this the test could pass with
  // a payment that had finished earlier.
  EXPECT_FALSE(DesktopStore::Unconsumed().empty());
  // Twenty seconds outlast the delay of fourteen, so the answer does arrive within this wait. It
  // must be consumed without showing its reward to the wrong character.
  EXPECT_FALSE(world.HappensWithin(20, [] { return StateMachine::State() == GameState::RewardTemp; }));
  EXPECT_THAT(DesktopStore::Unconsumed(), testing::IsEmpty());
}
