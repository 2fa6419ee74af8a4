#pragma once

#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Particles.h"
#include "events/newyear/NewYearData.h"
#include "shell/PanelPool.h"
#include "ui/toolkit/labels/CountdownLabel.h"
#include "ui/toolkit/labels/UILabelAnimation.h"

/// The tree on which all players hang their toys, and the gift that lies under it.
class UINewYearTree : public Component, public UIRootNode {
public:
  static inline NewYearData data;

  Ref<UILabelAnimation> ornamentValue;
  Ref<Label> snowflakeValue, progressLabel, buttonLabel;
  Ref<CountdownLabel> timerLabel;
  Ref<ProgressBar> progressBar;
  Ref<Object> giftRadiance;
  Ref<Sprite> buttonSprite;
  std::vector<Ref<Object>> treeIterations;  // each has all the toys of the one before
  Ref<ParticleEffect> particles;
  FIELDS(UINewYearTree, ornamentValue, snowflakeValue, progressLabel, timerLabel, buttonLabel, progressBar,
         giftRadiance, buttonSprite, treeIterations, particles, OnDecorate, OnGift, OnChest, OnTakeGiftADMIN, OnInfo,
         OnClose)

  static bool isDecoreFinish();

  void Set();
  /// A picture for each fifth of the filling.
  void SetTree(float value);
  void AnimateOrnaments(int count);
  static void InvokeMessage(int count);

  void OnDecorate();
  void OnGift();
  void OnChest();
  void OnTakeGiftADMIN();
  void OnInfo();
  void OnClose();
};
