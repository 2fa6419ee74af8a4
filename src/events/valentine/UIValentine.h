#pragma once

#include "events/common/SeasonWidgets.h"
#include "events/common/UIRewardShop.h"
#include "events/valentine/ValentineData.h"
#include "shell/PanelPool.h"

/// The Heart of Winter: hearts fill a track of prizes, and buy keys.
class UIValentine : public UIRewardShop, public UIRootNode {
public:
  FIELDS(UIValentine, OnAdminGetHearts)

  void OnAdminGetHearts();
};

/// A pack of keys for hearts, for a screen that lists them as the other seasons do.
class UIValentineKeys_Item : public TokenPackView {
public:
  void OnBuy() override;
};
