#pragma once

#include <vector>

#include "engine/layout/Fields.h"

/// The base of the staff's controls inside ordinary screens. Each time it is enabled it shows its `objects` to those
/// who may edit a player's game, and hides them from everybody else. It stands in the screen's own layout:
///
///     <object add="RevealModerClanBank">
///       <button name="objects" style="staff" term="Золото" tap="OnAddGoldPress"/>
///     </object>
class RevealObject : public Component {
public:
  std::vector<Ref<Object>> objects;
  FIELDS(RevealObject, objects)

  virtual void Reveal();
  void SetObjects(bool isVisible);

  void OnEnabled() override { Reveal(); }
};

/// Shown to the support alone.
class RevealModerSettingsControls : public RevealObject {
public:
  void Reveal() override;
};
