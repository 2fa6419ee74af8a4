#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "ui/text/VUILabel.h"

/// The clan screen's request to put gold into the clan's treasury. It comes back until the player has answered it.
class UIMainMenuClanDonate : public Component {
public:
  Ref<VUILabel> text, donate;
  Ref<Sprite> clanCrest;
  int gold = 10;
  FIELDS(UIMainMenuClanDonate, text, donate, clanCrest, gold, OnClose, OnReject, OnDonate)

  void Set(bool isShow);
  void ShowNextTime() { needToShow = true; }
  void Close();
  bool NeedToShow() const { return needToShow; }

  void OnClose();
  void OnReject();
  void OnDonate();

private:
  bool needToShow = false;
};
