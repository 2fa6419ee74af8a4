#pragma once

#include <string>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"

/// The tab of a squad: a number, or the icon that the player chose for it.
class CustomSlot : public Component {
public:
  int iconId = 0;  // 0 to 7 a number, from 8 on an icon
  Ref<Label> lbl;
  Ref<Sprite> ico;
  FIELDS(CustomSlot, iconId, lbl, ico)

  void Set(int newIcon, const std::string& name);
  void SetDefault() { Set(iconId, SlotName()); }
  int IconId() const { return iconId; }
  /// Never empty: a squad without one has that of all.
  std::string SlotName() const;
  void Select();
  void Deselect();

private:
  bool HasIcon() const { return iconId >= kIcons; }
  static constexpr int kIcons = 8;
  std::string slotName;
};
