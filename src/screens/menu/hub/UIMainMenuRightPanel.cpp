/*
 * Places the visible buttons in one column, or in two when they would reach the tiles. Stack both
 * places and measures, with y falling downwards, so a column fits while its end is not below
 * aboveTiles.
 */
#include "screens/menu/hub/UIMainMenuRightPanel.h"

#include "engine/layout/Layout.h"
#include "ui/toolkit/layout/ScreenTool.h"

LAYOUT_COMPONENT(UIMainMenuRightButtonCustomHeight)

namespace {

/// Puts them below each other and says where they end.
float Stack(const std::vector<Ref<Object>>& buttons, Vec2 at) {
  static const UIMainMenuRightButtonCustomHeight usual;
  for (const Ref<Object>& button : buttons) {
    Ref<UIMainMenuRightButtonCustomHeight> custom = button->Get<UIMainMenuRightButtonCustomHeight>();
    at.y -= static_cast<float>(custom ? custom->customTopIndent : usual.customTopIndent);
    button->position = {at.x, at.y};
    at.y -= static_cast<float>(custom ? custom->customHeight : usual.customHeight);
  }
  return at.y;
}

}  // namespace

void UIMainMenuRightPanel::SetButtonActive(std::string_view name, bool state) {
  for (const Ref<Object>& button : buttons())
    if (button->name == name) button->SetActive(state);
}

void UIMainMenuRightPanel::ResetPositions() {
  constexpr float kTop = 30, kBelowNotices = -80, kColumnWidth = 112;
  const float aboveTiles = ScreenTool::WideScreenHeight - ScreenTool::ScreenSaveAreaHeight() - 480;
  constexpr std::string_view kLastOfMenu = "SafeMenuElement";  // the events' buttons come after it
  std::vector<Ref<Object>> own, events;
  bool isEvent = false;
  for (const Ref<Object>& button : buttons()) {
    if (button->IsActive()) (isEvent ? events : own).push_back(button);
    // Set after the push, so that the safe's button itself still counts as the menu's own, and set
    // even when that button is hidden.
    isEvent |= button->name == kLastOfMenu;
  }
  // The events are stacked from 0 just to measure them; each way out below places them again.
  // Three usual buttons give a height of 330.
  float end = Stack(own, {0, kTop}), height = -Stack(events, {});
  if (end - height >= aboveTiles) {
    Stack(events, {0, end});
    return;
  }
  // The last one may stand in the first column, so that the others begin below a notice.
  if (kBelowNotices - height < aboveTiles) {
    // A trial: if the button doesn't fit here it stays in events, and the last Stack moves it to
    // the second column.
    float lower = Stack({events.back()}, {0, end});
    if (lower >= aboveTiles) {
      events.pop_back();
      height = -Stack(events, {});
    }
  }
  Stack(events, {-kColumnWidth, kBelowNotices - height >= aboveTiles ? kBelowNotices : kTop});
}
