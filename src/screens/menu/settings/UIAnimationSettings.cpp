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

void Change(const Switch& place, bool value) {
  place.Set(value);
  if (value && !UIMainMenuSettings::AnimateCards()) UIMainMenuSettings::SetMainAnimationToggle(true);
  if (UIAnimationSettings::AreAllOff()) UIMainMenuSettings::SetMainAnimationToggle(false);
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
  if (auto settings = UIMainMenuSettings::inst()) settings->animation_settings->ShowValues();
}

void UIAnimationSettings::OnCreated() {
  taps.push_back(toggle_idleSmallCards->onChange.Subscribe(SetAnimate_idleSmallCards));
  taps.push_back(toggle_idleBaseCards->onChange.Subscribe(SetAnimate_idleBaseCards));
  taps.push_back(toggle_idleFightCards->onChange.Subscribe(SetAnimate_idleFightCards));
}

void UIAnimationSettings::ShowValues() {
  toggle_idleSmallCards->SetValue(small.IsOn(), false);
  toggle_idleBaseCards->SetValue(base.IsOn(), false);
  toggle_idleFightCards->SetValue(fight.IsOn(), false);
}

void UIAnimationSettings::OnHint(int number) {
  static constexpr const char* kHints[] = {"Выключите анимации карт в колоде", "Выключите анимации карт в наградах",
                                           "Выключите анимации карт в бою"};
  const Ref<Widget> places[] = {hint1, hint2, hint3};
  PlayClick();
  Bubble::Set(places[number - 1], Loc::Label(kHints[number - 1]), 5, Bubble::UpLeft, {0, 10});
}

void UIAnimationSettings::OnClose() {
  PlayClose();
  object().SetActive(false);
}
