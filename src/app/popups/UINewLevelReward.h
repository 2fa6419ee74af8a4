#pragma once

#include <string>

#include "app/hud/FlyingResource.h"
#include "ui/toolkit/labels/IntLabel.h"

/// An amount that was won: it pops up under the picture of its resource, and flies to the header at the end.
class UINewLevelReward : public Component {
public:
  std::string type;  // "gold", "silver", "keys", "exp", "energy"
  Ref<IntLabel> value;
  Ref<Sprite> icon;
  Ref<FlyingResource> flying_resource;
  FIELDS(UINewLevelReward, type, value, icon, flying_resource)

  void Set(int count) { value->SetValue(count); }
  void Show() { pop->Restart(); }
  void Hide() { object().SetActive(false); }
  void FlyParticlesToObj(int count);

  void OnCreated() override;
  void OnEnabled() override;

private:
  Ref<TweenScale> pop;
};
