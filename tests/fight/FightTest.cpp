#include <gmock/gmock.h>

#include "ArenaWorld.h"

namespace {

/// A card that can act now, as a player would find it; -1 without one.
int FirstMover(UIFight& table) {
  for (int view = 0; view < 4; ++view) {
    UIFightCard& card = *table.card_objects[view];
    bool canAttack = !card.GetAllowedEnemyTargets(*table.gm_my).empty();
    if (!card.Dead() && card.Enabled() && canAttack && table.gm_my->getMyCard(card.Position())->isCanMove()) return view;
  }
  return -1;
}

std::string Path(int view) { return "UIFight/card" + std::to_string(view); }

/// Taps a card, then as many targets as it wants.
void MoveByTaps(ArenaWorld& world) {
  UIFight& table = world.Table();
  int mover = FirstMover(table);
  if (mover < 0) return;
  int step = table.CountStep();
  world.Tap(Path(mover));
  ASSERT_TRUE(table.selected_card);
  for (int view = 4; view < 8 && table.CountStep() == step; ++view)
    if (table.card_objects[view]->CanBeTargeted()) world.Tap(Path(view));
  EXPECT_EQ(table.CountStep(), step + 1);
}

}  // namespace

TEST(Fight, IsFoundInTheArenaPlayedByTapsAndLeadsBack) {
  ArenaWorld world;
  world.Tap("UIFightWait_v02/locker");
  ASSERT_TRUE(world.RunUntil([] { return StateMachine::State() == GameState::FightPvP; }));
  UIFight& table = world.Table();
  world.Run(3);
  while (world.RunUntil([&] {
    return UICommonDialog::OpenType() == "FightResult" || (table.MyTurn() && !table.fight_animation->IsPlaying());
  })) {
    if (UICommonDialog::OpenType() == "FightResult") break;
    MoveByTaps(world);
    world.Run(1);
    if (HasFailure()) return;
  }
  EXPECT_TRUE(world.ServersFight().IsOver());
  EXPECT_EQ(world.ServersFight().Engine(world.ServersFight().Side(world.Me())).isWinner(), table.gm_my->isWinner());

  world.Tap("UICommonDialog/button_1");
  EXPECT_TRUE(world.RunUntil([] { return StateMachine::State() == GameState::FightPvPWait_v02; }));
}
