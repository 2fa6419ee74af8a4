/*
 * Keeps three stored switches for idle card animation in step with the main animation switch of
 * the settings. Setters and toggle handlers all go through Change(), which writes the key and then
 * moves the main switch if needed. Calls run the other way too: turning the main switch on while
 * all three are off comes back through SetToggles(). Turning it off there leaves the three keys
 * alone.
 */
#include "screens/menu/settings/UIAnimationSettings.h"

#include "screens/menu/settings/Switch.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "shell/AudioManager.h"
#include "shell/SaveManager.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

const Switch small{SaveManager::Keys::AnimationIdleSmallCards}, base{SaveManager::Keys::AnimationIdleBaseCards},
    fight{SaveManager::Keys::AnimationIdleBattleCards};

// The key is written first, because AreAllOff(), here and inside SetAnimateCards(), reads the
// stored values. If only `base` is on and goes off, AreAllOff() turns true and the main switch
// goes off; switching `fight` on afterwards brings it back.
void Change(const Switch& place, bool value) {
  place.Set(value);
  if (value && !UIMainMenuSettings::AnimateCards()) UIMainMenuSettings::SetMainAnimationToggle(true);
  if (UIAnimationSettings::AreAllOff()) UIMainMenuSettings::SetMainAnimationToggle(false);
}

void ShowAnimationHint(const Ref<Widget>& at, const std::string& text) {
  PlayClick();
  Bubble::Set(at, text, 5, Bubble::UpLeft, {0, 10});
}
}  // namespace

bool UIAnimationSettings::Animate_idleSmallCards() { return small.IsOn(); }
bool UIAnimationSettings::Animate_idleBaseCards() { return base.IsOn(); }
bool UIAnimationSettings::Animate_idleFightCards() { return fight.IsOn(); }
void UIAnimationSettings::SetAnimate_idleSmallCards(bool value) { Change(small, value); }
void UIAnimationSettings::SetAnimate_idleBaseCards(bool value) { Change(base, value); }
void UIAnimationSettings::SetAnimate_idleFightCards(bool value) { Change(fight, value); }
bool UIAnimationSettings::AreAllOff() { return !small.IsOn() && !base.IsOn() && !fight.IsOn(); }

void UIAnimationSettings::SetToggles(bool valueSmall, bool valueBase, bool valueFight) {
  SetAnimate_idleSmallCards(valueSmall);
  SetAnimate_idleBaseCards(valueBase);
  SetAnimate_idleFightCards(valueFight);
  // The setters change the stored keys and the main switch, so the three toggles are brought up to
  // date here.
  UIMainMenuSettings::inst()->animation_settings->ShowValues();
}

void UIAnimationSettings::OnCreated() {
  Hear(toggle_idleSmallCards->onChange, OnChange_Animate_idleSmallCards);
  Hear(toggle_idleBaseCards->onChange, OnChange_Animate_idleBaseCards);
  Hear(toggle_idleFightCards->onChange, OnChange_Animate_idleFightCards);
}

void UIAnimationSettings::ShowValues() {
  toggle_idleSmallCards->SetValue(small.IsOn(), false);
  toggle_idleBaseCards->SetValue(base.IsOn(), false);
  toggle_idleFightCards->SetValue(fight.IsOn(), false);
}

void UIAnimationSettings::OnHint1() { ShowAnimationHint(hint1, Loc::Get("Выключите анимации карт в колоде")); }
void UIAnimationSettings::OnHint2() { ShowAnimationHint(hint2, Loc::Get("Выключите анимации карт в наградах")); }
void UIAnimationSettings::OnHint3() { ShowAnimationHint(hint3, Loc::Get("Выключите анимации карт в бою")); }
