#pragma once

#include <vector>

#include "engine/layout/Fields.h"
#include "ui/toolkit/timers/HideAfter.h"

/// Shows or hides other things when its object is created.
class ActivateObjects : public Component {
public:
  std::vector<Ref<Object>> game_objects;
  std::string objects;  // their names, as a layout says them
  bool deactivate = false;
  FIELDS(ActivateObjects, objects, deactivate)
  void OnCreated() override;
};

/// Hides its object some time after it was shown.
class DisableObject : public Component {
public:
  float time = 1;
  FIELDS(DisableObject, time)
  void OnEnabled() override { HideAfter(object(), time); }
};

/// Destroys its object some time after it was first shown, even if it is hidden meanwhile.
class DestroyObject : public Component {
public:
  float time = 1;
  FIELDS(DestroyObject, time)
  void OnStart() override { DestroyAfter(object(), time); }
};

/// Hides its object when its fade has come to nothing.
class HideWhenTweenAlpha : public Component {
public:
  void OnCreated() override;
};

/// Shows things only while its object is between two heights of the screen, -1 to 1.
class MaskObject : public Component {
public:
  std::vector<Ref<Object>> gos;
  std::string objects;  // their names, as a layout says them
  float upLimit = 0.74f, downLimit = -0.74f;
  FIELDS(MaskObject, objects, upLimit, downLimit)
  void SetObjects(bool isVisible);
  void OnStart() override;
  void OnFrame() override;
};

/// Something that only one kind of phone has. On a desktop the game is an Android one.
class PlatformElement : public Component {
public:
  bool on_ios = false, on_android = false;
  FIELDS(PlatformElement, on_ios, on_android)
  void OnStart() override { object().SetActive(on_android); }
};

/// Something that bends the picture behind it: hidden where the game saves memory.
class DistortionControl : public Component {
public:
  void OnCreated() override;
};

/// A mark for looking through a scene while it is being made; it must not stay there.
class VandrelFindTextures : public Component {
public:
  void OnCreated() override;
};
