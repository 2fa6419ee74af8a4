#include <gmock/gmock.h>

#include "GameWorld.h"
#include "data/Conf.h"
#include "fight/screen/table/FightFacts.h"
#include "net/Queue.h"
#include "platform/Billing.h"
#include "practice/reward/Grant.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/StateMachine.h"
#include "shop/starter/UIStarterPack.h"
#include "shop/store/PurchaseDataCollector.h"

namespace {

/// A player of the released game, whose purchases go through the store.
struct Customer : GameWorld {
  explicit Customer(const char* situation) : GameWorld(situation) {
    Conf::server_api = "https://play1.dornvale.example";
    RunUntil([] { return PurchaseDataCollector::GetData("gold_1") != nullptr; });
  }
  void RefreshMenu() {
    Queue(RequestTypes::MainMenu);
    Settle();
  }
};

}  // namespace

TEST(Safe, FillsWithWhatIsWonIsBoughtOnceAndComesAgainEmpty) {
  Customer world("veteran");
  practice::Grant(world.Me(), {.gold = 20});
  practice::Grant(world.Me(), {.gold = 1000, .isBought = true});
  world.RefreshMenu();
  int gold = world.Me().gold;
  world.Tap("SafeMenuElement").Run(1);
  EXPECT_EQ(world.Text("UISafe/bubble/text"), "400");

  world.Tap("UISafe/buy");
  world.RunUntilState(GameState::MainMenu);
  EXPECT_EQ(world.Settle().Me().gold, gold + 400);
  world.CheckHeader();
  EXPECT_FALSE(world.IsShown("SafeMenuElement"));

  world.PassDays(2.1).Settle();
  world.RefreshMenu();
  world.GoTo(GameState::MainMenu);
  world.RefreshMenu();
  world.Tap("SafeMenuElement").Run(1).Tap("UISafe/buy").Run(1);
  EXPECT_EQ(world.Text("UISafe/bubble/text"), "0");
  EXPECT_EQ(world.server.TimesAsked("/api/pay/google"), 1);
}

TEST(StarterPack, CanBeBoughtAfterACancelAndIsThenGone) {
  Customer world("starter-pack");
  int gold = world.Me().gold;
  EXPECT_EQ(world.Run(1).Text("UIStarterPack/oldPrice"), "USD 11.96");
  DesktopStore::SetOutcome(DesktopStore::Outcome::Cancelled);
  world.Tap("UIStarterPack/buy").Run(1);
  DesktopStore::SetOutcome(DesktopStore::Outcome::Paid);
  world.Tap("UIStarterPack/buy").RunUntil([&] { return world.Me().gold != gold; });
  EXPECT_GE(world.Me().gold, gold + 300);
  EXPECT_EQ(world.Me().FindCard(24)->level, 5);
  EXPECT_EQ(world.Me().premiumId, 2);
  world.RunUntilState(GameState::RewardTemp);
  EXPECT_EQ(UIReward_v03::panel_data->boosters.size(), 1u + 2 + 3) << "the card, the chests and the caskets";
  world.RefreshMenu();
  EXPECT_FALSE(UIStarterPack::panelData);
}

TEST(StarterPack, OpensByItselfAfterALostFightButNotWithinFourHoursOfItsFirstShow) {
  Customer world("starter-pack");
  ASSERT_EQ(StateMachine::State(), GameState::StarterPack);
  auto opensAfterFight = [&](double hours, bool isVictory) {
    world.GoTo(GameState::MainMenu).Sleep(hours * 3600).Settle();
    world.RefreshMenu();
    world.GoTo(GameState::Collection);
    FightFacts::OnEndFightViaParams.Raise(isVictory);
    world.GoTo(GameState::MainMenu);
    return StateMachine::State() == GameState::StarterPack;
  };
  EXPECT_FALSE(opensAfterFight(5, true));
  EXPECT_TRUE(opensAfterFight(0, false));
  UIStarterPack::TryToShowScreenInTutorial(true);
  EXPECT_FALSE(opensAfterFight(2, false));
}
