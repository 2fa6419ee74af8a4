#include "screens/menu/hub/UIMainMenuRightPanel.h"

#include "engine/layout/Layout.h"

LAYOUT_COMPONENT(UIMainMenuRightButtonCustomHeight)

void UIMainMenuRightPanel::SetButtonActive(std::string_view name, bool state) {
  for (const Ref<Object>& button : buttons())
    if (button->name == name) button->SetActive(state);
}

void UIMainMenuRightPanel::ResetPositions() {
  static const UIMainMenuRightButtonCustomHeight usual;
  constexpr float kTop = 30, kColumnWidth = 112;
  constexpr float kAboveTiles = -480, kAboveRibbon = -370;  // where the outer column ends, and where the others do
  float x = 0, y = kTop;
  for (const Ref<Object>& button : buttons()) {
    if (!button->IsActive()) continue;
    Ref<UIMainMenuRightButtonCustomHeight> custom = button->Get<UIMainMenuRightButtonCustomHeight>();
    const auto& [height, indent] = custom ? std::pair(custom->customHeight, custom->customTopIndent)
                                          : std::pair(usual.customHeight, usual.customTopIndent);
    if (y - static_cast<float>(indent + height) < (x == 0 ? kAboveTiles : kAboveRibbon)) {
      x -= kColumnWidth;
      y = kTop;
    }
    y -= static_cast<float>(indent);
    button->position.x = x;
    button->position.y = y;
    y -= static_cast<float>(height);
  }
}
