#include <gmock/gmock.h>

#include "GameWorld.h"
#include "clan/UIDialogLeaveClan.h"
#include "shell/StateMachine.h"

TEST(LeaveClan, TheYesWaitsLongerInHighClans) {
  GameWorld game("beginner");
  int left = 0;
  UIDialogLeaveClan::clanLevel.Replace([] { return 5; });
  UIDialogLeaveClan::leave.Replace([&] { ++left; });
  UIDialogLeaveClan::Show();
  EXPECT_EQ(game.Run(0.5).Text("UIDialogLeaveClan/btn_yes"), "Да (2)");
  EXPECT_EQ(game.Run(1).Text("UIDialogLeaveClan/btn_yes"), "Да (1)");
  EXPECT_FALSE(PanelOf<UIDialogLeaveClan>()->btn_yes->IsUsable());
  game.Run(0.6).Tap("UIDialogLeaveClan/btn_yes");
  EXPECT_EQ(left, 1);
}
