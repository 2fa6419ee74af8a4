#pragma once

#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "ui/toolkit/dialogs/PlainWindow.h"

/// Where cards may move while they lie still: in the collection, in rewards, in fights. The main switch of the settings
/// is on exactly while one of these is.
class UIAnimationSettings : public PlainWindow {
public:
  Ref<Toggle> toggle_idleSmallCards, toggle_idleBaseCards, toggle_idleFightCards;
  Ref<Widget> hint1, hint2, hint3;
  FIELDS(UIAnimationSettings, toggle_idleSmallCards, toggle_idleBaseCards, toggle_idleFightCards, hint1, hint2, hint3,
         OnHint1, OnHint2, OnHint3, OnClose)

  static bool Animate_idleSmallCards();
  static bool Animate_idleBaseCards();
  static bool Animate_idleFightCards();
  static void SetAnimate_idleSmallCards(bool value);
  static void SetAnimate_idleBaseCards(bool value);
  static void SetAnimate_idleFightCards(bool value);
  static void SetToggles(bool valueSmall, bool valueBase, bool valueFight);
  static bool AreAllOff();

  void OnHint1();
  void OnHint2();
  void OnHint3();

  void OnCreated() override;
  void OnEnabled() override { ShowValues(); }

private:
  static void OnChange_Animate_idleSmallCards(bool on) { SetAnimate_idleSmallCards(on); }
  static void OnChange_Animate_idleBaseCards(bool on) { SetAnimate_idleBaseCards(on); }
  static void OnChange_Animate_idleFightCards(bool on) { SetAnimate_idleFightCards(on); }
  void ShowValues();
};
