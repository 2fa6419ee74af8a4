#include <gmock/gmock.h>

#include "ArenaWorld.h"
#include "fight/screen/CardController.h"

namespace {

/// Any card that can strike, on the first targets that the table offers.
void Move(UIFight& table) {
  for (int view = 0; view < 4; ++view) {
    UIFightCard& card = *table.card_objects[view];
    if (card.Dead() || !card.Enabled()) continue;
    int step = table.CountStep();
    table.OnCardSelect(card);
    for (const Ref<UIFightCard>& target : table.card_objects)
      if (table.selected_card && target->CanBeTargeted() && !target->Glow()) table.OnCardSelect(*target);
    if (table.CountStep() != step) return;
    table.OnBackgroundClick();
  }
}

}  // namespace

/// The table is changed only by what plays on it, step by step; at the end of each move it must be where the rules are.
TEST(FightTable, ShowsWhatTheRulesSayAfterEveryMove) {
  ArenaWorld world;
  world.Tap("UIFightWait_v02/locker");
  ASSERT_TRUE(world.RunUntil([] { return StateMachine::State() == GameState::FightPvP; }));
  UIFight& table = world.Table();
  int moves = 0, wrong = 0;
  Subscription ends = table.fight_animation->OnFinishAnimation.Subscribe([&] {
    if (table.fight_animation->Count() != 1) return;
    ++moves;
    if (!CardController::CheckField(table, *table.gm_my)) ++wrong;
  });
  while (!FightFacts::FightWasFinishedActualy &&
         world.RunUntil([&] { return FightFacts::FightWasFinishedActualy || !table.fight_animation->IsPlaying(); })) {
    if (table.MyTurn() && !table.waiting_starting) Move(table);
    world.Run(0.3);
  }
  EXPECT_GT(moves, 5);
  EXPECT_EQ(wrong, 0) << "of " << moves << " moves";
}

TEST(FightTable, ACardCanBeDraggedOntoItsTarget) {
  ArenaWorld world;
  world.Tap("UIFightWait_v02/locker");
  UIFight& table = world.Table();
  ASSERT_TRUE(world.RunUntil([&] {
    return StateMachine::State() == GameState::FightPvP && table.MyTurn() && !table.waiting_starting &&
           !table.fight_animation->IsPlaying();
  }));
  int actor = 0, target = 4;
  while (table.card_objects[actor]->GetAllowedEnemyTargets(*table.gm_my).empty()) ++actor;
  while (
      !table.card_objects[actor]->GetAllowedEnemyTargets(*table.gm_my).Contains(table.card_objects[target]->Position()))
    ++target;
  int step = table.CountStep();
  Vec2 way = (UIFight::card_positions[target] - UIFight::card_positions[actor]) * table.table_root->scale;
  world.Drag("UIFight/card" + std::to_string(actor), way);
  EXPECT_TRUE(table.CountStep() == step + 1 || table.targeted_cards.size() == 1);
}

TEST(FightTable, ASpellIsChosenOnceAndCast) {
  ArenaWorld world;
  world.Me().spells = {1, 3};
  world.Tap("UIFightWait_v02/locker");
  ASSERT_TRUE(world.RunUntil([] { return StateMachine::State() == GameState::SpellSelectionInFight; }));
  world.Run(2);
  world.Tap("UISpellSelection/choose");
  UIFight& table = world.Table();
  ASSERT_TRUE(world.RunUntil([&] { return table.spellBlock->IsSet(); }, 10));
  EXPECT_EQ(table.spellBlock->Spell_ID(), 1);
  EXPECT_EQ(StateMachine::State(), GameState::FightPvP);
}
