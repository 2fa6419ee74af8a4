/*
 * Shows the rewards of named samples, one exhibit for each sample in RewardSample::All, beside a
 * few hand-timed films and a purchase whose reward is skipped. Given hands the sample to the game,
 * and Taps then leads the screen through it.
 */
#include "gallery/Exhibit.h"
#include "harness/RewardSamples.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/StateMachine.h"

namespace gallery {
namespace {

Step Given(const char* name) {
  return Hurried([name](HeadlessGame& game) { RewardSample::Named(name).Give(game); });
}

/// So many taps on the stage, with time to look after each.
Step Taps(int count, double pause) {
  return Hurried([=](HeadlessGame& game) {
    for (int tap = 0; tap < count; ++tap) {
      // Calls the screen's handler directly, so no widget has to be in reach. The panel is fetched
      // again for each tap, and must still be there.
      PanelOf<UIReward_v03>()->OnChest();
      game.Run(pause);
    }
  });
}

std::vector<Exhibit> Exhibits() {
  std::vector<Exhibit> all = {
      Exhibit("source-film-new-card", "veteran", {Film(0.5), Given("clan-tower"), Wait(2), Taps(4, 2.4)}).OnlyByName(),
      Exhibit("source-film-safe", "veteran", {Given("quest-mission"), Wait(2), Film(0.7), Taps(1, 8)}).OnlyByName(),
      Exhibit("source-skipped", "veteran",
              {"CommonPanelFooter_v05/sectors0", "UIShop_v02/buttons3", "UIShop_v02/chest5/info", "UIShopChestInfo/ten",
               Wait(3), "UIReward_v03/footer_skip_btn"}),
      Exhibit("source-film-boss", "veteran", {Given("exploration"), Film(0.8), Wait(2), Taps(3, 2.4)}).OnlyByName(),
  };
  // A new sample gets its still without a change here. These are made only when asked for by name.
  for (const RewardSample& sample : RewardSample::All())
    all.push_back(Exhibit(std::string("source-") + sample.name, "veteran", {Given(sample.name), Wait(3)}).OnlyByName());
  return all;
}

const Room room{Exhibits()};

}  // namespace
}  // namespace gallery
