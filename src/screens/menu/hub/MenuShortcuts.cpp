#include "engine/layout/Layout.h"
#include "screens/menu/hub/UIMainBackground.h"
#include "screens/menu/hub/UIMainMenu.h"

/// The "Test" button of the main menu opens a list of the ways that a release has no button for.
class MenuShortcuts : public Component {
public:
  Ref<Object> shortcuts;
  FIELDS(MenuShortcuts, shortcuts, ShowHide, FlyToAdventures)

  void OnDisabled() override { shortcuts->SetActive(false); }

  void ShowHide() { shortcuts->SetActive(!shortcuts->IsActive()); }
  Routine FlyToAdventures() {
    Ref<UIMainBackground> background = PanelOf<UIMainBackground>();
    background->AnimateToAdventures();
    co_await Seconds{background->tweenPos->duration};
    UIMainMenu::inst->OnFightPvPBot();
  }
};

LAYOUT_COMPONENT(MenuShortcuts)
