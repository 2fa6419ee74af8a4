/*
 * Takes a clan member to the leave dialog and checks that its yes button counts down before it can
 * be used, then takes them out.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "clan/UIDialogLeaveClan.h"
#include "data/Player.h"
#include "shell/StateMachine.h"

TEST(LeaveClan, TheYesWaitsLongerInHighClans) {
  GameWorld game("clan-recruit");  // of level 5
  game.Tap("CommonPanelFooter_v05/sectors4").RunUntilShown("right_menu");
  game.Tap("right_menu/buttons8").RunUntilShown("UIClanSettings");
  game.Settle();
  UIDialogLeaveClan::Show();
  EXPECT_EQ(game.Run(0.5).Text("UIDialogLeaveClan/btn_yes"), "Да (2)");
  EXPECT_EQ(game.Run(1).Text("UIDialogLeaveClan/btn_yes"), "Да (1)");
  EXPECT_FALSE(PanelOf<UIDialogLeaveClan>()->btn_yes->IsUsable());
  // 0.5, 1 and 0.6 make 2.1 seconds, just past the countdown.
  game.Run(0.6).Tap("UIDialogLeaveClan/btn_yes");
  game.RunUntilState(GameState::MainMenu);
  EXPECT_FALSE(Player::inClan());
}
