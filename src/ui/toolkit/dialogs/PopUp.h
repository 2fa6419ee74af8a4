#pragma once

#include "engine/layout/Fields.h"
#include "shell/Overlays.h"
#include "ui/toolkit/dialogs/VandrelShowEffect.h"

/// A window over the screen that it was opened from: it grows and fades in with its sound, darkens what is behind it,
/// and closes by its button, by the back key, or when the screen changes. Its layout names the window "mainPanel":
///
///     <panel depth="4400">
///       <window name="mainPanel" size="520 400" close="OnClose">
class PopUp : public Component {
public:
  Ref<Object> shadow;
  Ref<VandrelShowEffect> mainPanel;
  FIELDS(PopUp, shadow, mainPanel, OnClose)

  void Open();
  /// With the sound of a button that closes.
  virtual void OnClose();
  void Deactivate();
  bool IsOpen() const { return isOpen; }

  void OnCreated() override;

protected:
  virtual void OnScreenChange() { Deactivate(); }

private:
  bool isOpen = false;
  Subscription screen;
};
