/*
 * Queues single actions of the safe on the reward screen: its animations, its hiding and its
 * background. Each constructor only stores a lambda with copies of its arguments, and the safe is
 * first touched when the queue plays the step.
 */
#include "reward/screen/UIReward_v03.h"
#include "reward/steps/CommonSteps.h"
#include "reward/widgets/RewardTokens.h"
#include "shop/safe/UISafeReward.h"

// The number idAnim picks the action, and each action uses only some of the arguments: 1 and 3
// both show data, but only 3 passes uiReward on. A number outside 1 to 13 does nothing.
RA_Safe::RA_Safe(UIReward_v03& screen, int data, int idAnim, Ref<UIResourcesReward> uiReward,
                 Ref<UIResourcesReward> uiNewReward)
    : CueStep([=, &screen] {
        UISafeReward& safe = *screen.Safe;
        switch (idAnim) {
          case 1: return safe.Show(data);
          case 2: return safe.ShowAnimReward(data);
          case 3: return safe.Show(data, uiReward);
          case 4: return safe.ShowAnimReward();
          case 5: return safe.ShowAnimChengeFlyValue(data);
          case 6: return safe.ShowStartAnimFlyValue();
          case 7: return safe.ShowReStartAnimFlyValue();
          case 8: return safe.ShowEndValue(data);
          case 9: return safe.ShowFlyToHeder(data, uiReward);
          case 10: return safe.ChangeReward(uiReward, uiNewReward);
          case 11: return safe.StartFlyReward(uiReward);
          case 12: return safe.FlyCastomReward();
          case 13: return safe.GlowActivation();
        }
      }) {}

RA_Safe_Hide::RA_Safe_Hide(UIReward_v03& screen) : CueStep([&screen] { screen.Safe->Hide(); }) {}

RA_SefeBackground::RA_SefeBackground(UIReward_v03& screen, Ref<UIResourcesReward> uiReward, Ref<Object> background)
    : CueStep([=, &screen] {
        // Without uiReward nothing happens, even if a background was given. With both, the
        // background wins and uiReward only opens the way.
        if (!uiReward) return;
        if (background) screen.Safe->BackgroundFigt(background);
        else screen.Safe->BackgroundActivation(uiReward);
      }) {}

RA_SefeBackground_Hide::RA_SefeBackground_Hide(UIReward_v03& screen)
    : CueStep([&screen] { screen.Safe->BackgroundDeactivation(); }) {}
