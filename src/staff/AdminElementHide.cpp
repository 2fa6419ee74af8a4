/*
 * Hides an element outside the admin mode and notes it in `isHidden`, so the event revives only
 * what was hidden here.
 */
#include "staff/AdminElementHide.h"

#include <utility>

#include "engine/layout/Layout.h"
#include "shell/AdminMode.h"

LAYOUT_COMPONENT(AdminElementHide)

void AdminElementHide::OnCreated() {
  Hear(modeSwitchedOn, [this] {
    if (std::exchange(isHidden, false)) SetActive(true);
  });
}

void AdminElementHide::OnEnabled() {
  isHidden = !IsAdminMode();
  if (isHidden) SetActive(false);
}
