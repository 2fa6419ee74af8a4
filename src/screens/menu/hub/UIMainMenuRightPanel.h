#pragma once

#include <string_view>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/scene/Object.h"

/// Gives a button of the main menu's right column a height of its own and room above it.
class UIMainMenuRightButtonCustomHeight : public Component {
public:
  int customHeight = 110;
  int customTopIndent = 0;
  FIELDS(UIMainMenuRightButtonCustomHeight, customHeight, customTopIndent)
};

/// The buttons on the right of the main menu, from top to bottom: hidden ones leave no gap. When they would
/// reach the tiles, the events' buttons have a column of their own.
class UIMainMenuRightPanel : public Component {
public:
  /// The objects that it has in its layout, in their order.
  std::vector<Ref<Object>> buttons() const { return object().Children(); }
  Ref<Object> Button(std::string_view name) const { return object().Find(name); }
  void SetButtonActive(std::string_view name, bool state);
  void ResetPositions();
};
