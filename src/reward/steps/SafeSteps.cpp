#include "reward/screen/UIReward_v03.h"
#include "reward/steps/CommonSteps.h"
#include "reward/widgets/RewardTokens.h"
// @safe: #include "shop/safe/UISafeReward.h"

RA_Safe::RA_Safe(UIReward_v03& screen, int data, int idAnim, Ref<UIResourcesReward> uiReward,
                 Ref<UIResourcesReward> uiNewReward)
    : CueStep([=, &screen] {
        // @safe: UISafeReward& safe = *screen.Safe;
        // @safe: switch (idAnim) {
          // @safe: case 1: return safe.Show(data);
          // @safe: case 2: return safe.ShowAnimReward(data);
          // @safe: case 3: return safe.Show(data, uiReward);
          // @safe: case 4: return safe.ShowAnimReward();
          // @safe: case 5: return safe.ShowAnimChengeFlyValue(data);
          // @safe: case 6: return safe.ShowStartAnimFlyValue();
          // @safe: case 7: return safe.ShowReStartAnimFlyValue();
          // @safe: case 8: return safe.ShowEndValue(data);
          // @safe: case 9: return safe.ShowFlyToHeder(data, uiReward);
          // @safe: case 10: return safe.ChangeReward(uiReward, uiNewReward);
          // @safe: case 11: return safe.StartFlyReward(uiReward);
          // @safe: case 12: return safe.FlyCastomReward();
          // @safe: case 13: return safe.GlowActivation();
        // @safe: }
      }) {}

RA_Safe_Hide::RA_Safe_Hide(UIReward_v03& screen)
    : CueStep([&screen] {
        // @safe: screen.Safe->Hide();
      }) {}

RA_SefeBackground::RA_SefeBackground(UIReward_v03& screen, Ref<UIResourcesReward> uiReward, Ref<Object> background)
    : CueStep([=, &screen] {
        if (!uiReward) return;
        // @safe: if (background) screen.Safe->BackgroundFigt(background);
        // @safe: else screen.Safe->BackgroundActivation(uiReward);
      }) {}

RA_SefeBackground_Hide::RA_SefeBackground_Hide(UIReward_v03& screen)
    : CueStep([&screen] {
        // @safe: screen.Safe->BackgroundDeactivation();
      }) {}
