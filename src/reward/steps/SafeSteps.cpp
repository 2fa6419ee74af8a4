#include "reward/screen/UIReward_v03.h"
#include "reward/steps/CommonSteps.h"
#include "reward/widgets/RewardTokens.h"
#include "shop/safe/UISafeReward.h"  //Lsafe

RA_Safe::RA_Safe(UIReward_v03& screen, int data, int idAnim, Ref<UIResourcesReward> uiReward,
                 Ref<UIResourcesReward> uiNewReward)
    : CueStep([=, &screen] {
        UISafeReward& safe = *screen.Safe;  //Lsafe
        switch (idAnim) {  //Lsafe
          case 1: return safe.Show(data);  //Lsafe
          case 2: return safe.ShowAnimReward(data);  //Lsafe
          case 3: return safe.Show(data, uiReward);  //Lsafe
          case 4: return safe.ShowAnimReward();  //Lsafe
          case 5: return safe.ShowAnimChengeFlyValue(data);  //Lsafe
          case 6: return safe.ShowStartAnimFlyValue();  //Lsafe
          case 7: return safe.ShowReStartAnimFlyValue();  //Lsafe
          case 8: return safe.ShowEndValue(data);  //Lsafe
          case 9: return safe.ShowFlyToHeder(data, uiReward);  //Lsafe
          case 10: return safe.ChangeReward(uiReward, uiNewReward);  //Lsafe
          case 11: return safe.StartFlyReward(uiReward);  //Lsafe
          case 12: return safe.FlyCastomReward();  //Lsafe
          case 13: return safe.GlowActivation();  //Lsafe
        }  //Lsafe
      }) {}

RA_Safe_Hide::RA_Safe_Hide(UIReward_v03& screen)
    : CueStep([&screen] {
        screen.Safe->Hide();  //Lsafe
      }) {}

RA_SefeBackground::RA_SefeBackground(UIReward_v03& screen, Ref<UIResourcesReward> uiReward, Ref<Object> background)
    : CueStep([=, &screen] {
        if (!uiReward) return;
        if (background) screen.Safe->BackgroundFigt(background);  //Lsafe
        else screen.Safe->BackgroundActivation(uiReward);  //Lsafe
      }) {}

RA_SefeBackground_Hide::RA_SefeBackground_Hide(UIReward_v03& screen)
    : CueStep([&screen] {
        screen.Safe->BackgroundDeactivation();  //Lsafe
      }) {}
