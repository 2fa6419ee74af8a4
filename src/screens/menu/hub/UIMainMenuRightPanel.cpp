#include "screens/menu/hub/UIMainMenuRightPanel.h"

#include "engine/layout/Layout.h"

LAYOUT_COMPONENT(UIMainMenuRightButtonCustomHeight)

void UIMainMenuRightPanel::SetButtonActive(std::string_view name, bool state) {
  for (const Ref<Object>& button : buttons())
    if (button->name == name) button->SetActive(state);
}

void UIMainMenuRightPanel::ResetPositions() {
  static const UIMainMenuRightButtonCustomHeight usual;
  float y = 30;
  for (const Ref<Object>& button : buttons()) {
    if (!button->IsActive()) continue;
    Ref<UIMainMenuRightButtonCustomHeight> custom = button->Get<UIMainMenuRightButtonCustomHeight>();
    const auto& [height, indent] = custom ? std::pair(custom->customHeight, custom->customTopIndent)
                                          : std::pair(usual.customHeight, usual.customTopIndent);
    y -= static_cast<float>(indent);
    button->position.y = y;
    y -= static_cast<float>(height);
  }
}
