#include "staff/AdminElementHide.h"

#include <utility>

#include "engine/layout/Layout.h"
#include "shell/AdminMode.h"

LAYOUT_COMPONENT(AdminElementHide)

void AdminElementHide::OnEnabled() {
  if (IsAdminMode()) return;
  std::erase_if(hidden_objects, [this](const Ref<Object>& known) { return !known || known.get() == &object(); });
  hidden_objects.emplace_back(object());
  SetActive(false);
}

void AdminElementHide::ResetHiddenObjects() {
  for (const Ref<Object>& hidden : std::exchange(hidden_objects, {}))
    if (hidden) hidden->SetActive(true);
}
