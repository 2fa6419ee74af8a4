#include "fight/screen/table/UIFight.h"
#include "harness/FightStage.h"
#include "harness/FrameTimes.h"

// The fight screen at 640 by 1136 without a graphics card: eight gold cards idle while an area effect plays.

int main() {
  Window::Open({640, 1136, true});
  HeadlessGame game;
  FightStage stage(game);
  const struct {
    const char* name;
    FightStage::Setup setup;
  } moves[] = {{"a spear", FightStage::WithCard(1)},         {"a wave of stone", FightStage::WithCard(75)},
               {"a wall of fire", FightStage::WithCard(92)}, {"the inferno", FightStage::WithSpell(3)},
               {"rain", FightStage::WithSpell(4)},           {"a thundercloud", FightStage::WithSpell(12)},
               {"a hurricane", FightStage::WithSpell(13)},   {"a sacrifice", FightStage::WithSpell(19)}};
  for (auto [name, setup] : moves) {
    setup.isGold = true;
    FrameTimes times(game);
    for (int run = 0; run < 5; ++run) {
      stage.Deal(setup);
      game.Run(3);  // the banner of the round is gone
      Window::Draw();
      if (!stage.Use(setup.spell ? 0 : 1)) return 1;
      while (stage.Table().fight_animation->IsPlaying()) times.Play();
    }
    times.Print(name);
  }
}
