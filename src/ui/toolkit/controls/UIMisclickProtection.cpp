/*
 * Puts a time check in front of a button's actions. On creation the component moves them into
 * guarded and leaves its own OnClick on the button; a tap runs them only when both the last screen
 * change and the button's appearance are long enough ago.
 */
#include "ui/toolkit/controls/UIMisclickProtection.h"

#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "shell/Log.h"

LAYOUT_COMPONENT(UIMisclickProtection)

void UIMisclickProtectionSingleton::OnCreated() {
  Hear(EventList::ChangeState, [this](GameState) { _lastChangeStateTime = Clock::Now(); });
}

bool UIMisclickProtectionSingleton::IsInteractivityAllowed() const {
  return DisableInteractivityPeriodSec < Clock::Now() - _lastChangeStateTime;
}

void UIMisclickProtection::OnCreated() {
  if (!Target) Target = object().Get<Button>();
  if (!Target) return;
  UIMisclickProtectionSingleton::Instance();  // counts from now on
  // Has to be copied before Set puts OnClick in its place. Actions added to the button later
  // bypass the check, which OnClick notices by the count.
  guarded = Target->onTap;
  Target->onTap.Set([this] { OnClick(); });
}

void UIMisclickProtection::OnEnabled() { shownAt = Clock::Now(); }

void UIMisclickProtection::OnClick() {
  if (Target->onTap.Count() > 1) _isSimpleImplementationNotEnough = true;
  if (_isSimpleImplementationNotEnough)
    Log::WriteToScreen("{0}: something of this button isn't protected from misclicks", Target->object().name);
  UIMisclickProtectionSingleton& screen = UIMisclickProtectionSingleton::Instance();
  if (!screen.IsInteractivityAllowed() || Clock::Now() - shownAt < screen.DisableInteractivityPeriodSec)
    return Log::WriteToScreen("misclick on {0}", Target->object().name);
  guarded.Run();
}
