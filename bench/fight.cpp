#include <algorithm>
#include <cstdio>
#include <ctime>
#include <vector>

#include "engine/system/Window.h"
#include "fight/screen/table/UIFight.h"
#include "harness/FightStage.h"

// The fight screen at 640 by 1136 without a graphics card: eight gold cards idle while an area effect plays. Times are
// those of the processor, so that a busy machine doesn't count.

namespace {

double Milliseconds() {
  timespec now{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

}  // namespace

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
    std::vector<double> times;
    for (int run = 0; run < 5; ++run) {
      stage.Deal(setup);
      game.Run(3);  // the banner of the round is gone
      Window::Draw();
      if (!stage.Use(setup.spell ? 0 : 1)) return 1;
      while (stage.Table().fight_animation->IsPlaying()) {
        double begin = Milliseconds();
        game.Frames(1);
        Window::Draw();
        times.push_back(Milliseconds() - begin);
      }
    }
    std::ranges::sort(times);
    auto at = [&](double part) {
      return times[static_cast<std::size_t>(part * static_cast<double>(times.size() - 1))];
    };
    std::printf("%-16s half of the frames in %.1f ms, 99 of 100 in %.1f ms, the slowest %.1f ms\n", name, at(0.5),
                at(0.99), at(1));
  }
}
