/*
 * Components that a layout puts on objects to switch them, or others, on and off: once at
 * creation, at the end of a fade, or by height on the screen. Those that act on other objects find
 * them by name through Neighbours, so a wrong name in the layout throws.
 */
#include "ui/toolkit/objects/Visibility.h"

#include "data/Conf.h"
#include "engine/layout/Layout.h"
#include "engine/system/Console.h"
#include "engine/system/SettingsStore.h"
#include "engine/widgets/Tween.h"
#include "shell/Log.h"
#include "shell/SaveManager.h"
#include "ui/toolkit/objects/GameTools.h"
#include "ui/toolkit/objects/Neighbours.h"

LAYOUT_COMPONENT(ActivateObjects)
LAYOUT_COMPONENT(DisableObject)
LAYOUT_COMPONENT(DestroyObject)
LAYOUT_COMPONENT(HideWhenTweenAlpha)
LAYOUT_COMPONENT(MaskObject)
LAYOUT_COMPONENT(PlatformElement)
LAYOUT_COMPONENT(DistortionControl)
LAYOUT_COMPONENT(VandrelFindTextures)

void ActivateObjects::OnCreated() {
  Neighbours::AddAll(object(), objects, game_objects);
  for (const Ref<Object>& one : game_objects) GameTools::SetObjActive(one, !deactivate);
}

void HideWhenTweenAlpha::OnCreated() {
  Ref<TweenAlpha> fade = object().GetOrAdd<TweenAlpha>();
  fade->onFinish.Add([fade] {
    // A fade that ends at anything but exactly zero sets it active instead.
    if (fade) fade->SetActive(fade->Value() != 0);
  });
}

void MaskObject::OnStart() { Neighbours::AddAll(object(), objects, gos); }

void MaskObject::OnFrame() {
  float height = object().WorldPosition().y;
  // Both limits count as inside. This is applied every frame, so a state set elsewhere doesn't
  // last.
  SetObjects(height <= upLimit && height >= downLimit);
}

void MaskObject::SetObjects(bool isVisible) {
  for (const Ref<Object>& one : gos) GameTools::SetObjActive(one, isVisible);
}

void DistortionControl::OnCreated() {
  // A device that never stored the setting counts as 1, so there the system check alone decides.
  bool hasEnough =
      Conf::CheckSystemRequirements() && SettingsStore::GetInt(SaveManager::Keys::ResourcesEconomyMod, 1) == 1;
  if (!hasEnough) object().SetActive(false);
}

void VandrelFindTextures::OnCreated() {
  constexpr const char* kWarning = "Delete this component from scene!";
  for (int i = 0; i < 10; ++i) {
    Console::Error(kWarning);
    Log::WriteToScreen(kWarning);
  }
}
