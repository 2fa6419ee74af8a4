#include "ui/toolkit/objects/Visibility.h"

#include "engine/layout/Layout.h"
#include "engine/widgets/Tween.h"
#include "ui/toolkit/objects/GameTools.h"

LAYOUT_COMPONENT(ActivateObjects)
LAYOUT_COMPONENT(DisableObject)
LAYOUT_COMPONENT(DestroyObject)
LAYOUT_COMPONENT(HideWhenTweenAlpha)
LAYOUT_COMPONENT(MaskObject)
LAYOUT_COMPONENT(PlatformElement)

void ActivateObjects::OnCreated() {
  for (const Ref<Object>& one : game_objects) GameTools::SetObjActive(one, !deactivate);
}

void HideWhenTweenAlpha::OnCreated() {
  Ref<TweenAlpha> fade = object().GetOrAdd<TweenAlpha>();
  fade->onFinish.Add([fade] {
    if (fade) fade->SetActive(fade->Value() != 0);
  });
}

void MaskObject::OnFrame() {
  float height = object().WorldPosition().y;
  bool isVisible = height <= upLimit && height >= downLimit;
  for (const Ref<Object>& one : gos) GameTools::SetObjActive(one, isVisible);
}
