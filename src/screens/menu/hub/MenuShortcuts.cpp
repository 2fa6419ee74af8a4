#include "engine/layout/Layout.h"

/// The "Test" button of the main menu opens a list of the ways that a release has no button for.
class MenuShortcuts : public Component {
public:
  Ref<Object> shortcuts;
  FIELDS(MenuShortcuts, shortcuts, ShowHide)

  void OnDisabled() override { shortcuts->SetActive(false); }

  void ShowHide() { shortcuts->SetActive(!shortcuts->IsActive()); }
};

LAYOUT_COMPONENT(MenuShortcuts)
