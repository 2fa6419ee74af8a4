#pragma once

#include <vector>

#include "engine/layout/Layout.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Scroll.h"
#include "engine/widgets/Sprite.h"
#include "shell/PanelPool.h"

class UIStatLine;

/// A card's values at every level, the highest on top, with its own level and the tournament's marked.
class UICardInfoDetailed : public Component, public UIPopUpWindow {
public:
  struct LevelData {
    int level = 0, attack = 0, health = 0, skill = 0;
    bool is_tournament = false;
  };
  struct PanelData {
    int id = 0;
    int level = 0;  // 0 while the player doesn't own the card
    int level_tournament = 0;
    std::vector<LevelData> card_level_data;
  };

  Ref<Sprite> card_avatar, vertical_line;
  Ref<Label> card_name, card_level;
  Ref<Object> level_object, list_root;
  Ref<ScrollView> scroll_view;
  FIELDS(UICardInfoDetailed, card_avatar, vertical_line, card_name, card_level, level_object, list_root, scroll_view,
         OnInfo, OnClose)

  void OnEnabled() override { MoveToCurrent(); }
  void Set(PanelData data);
  void OnInfo();
  void OnClose();

private:
  static bool SortByLevel(const LevelData& a, const LevelData& b) { return a.level > b.level; }
  void UpdateLines();
  void MoveToCurrent();

  PanelData panel_data;
  Rows<UIStatLine> lines{list_root, "UICardInfoDetailed", "line"};
  int cur_item = -1;
};

/// One level of that table.
class UIStatLine : public Component {
public:
  /// What leads up to the row above.
  enum class LineType { none, normal, bright };

  Ref<Label> level, attack, health, skill, status_label;
  Ref<Sprite> attack_icon, health_icon, skill_icon, background;
  Ref<Object> pin_line, pin_line_bright, skill_root, level_root;
  FIELDS(UIStatLine, level, attack, health, skill, status_label, attack_icon, health_icon, skill_icon, background,
         pin_line, pin_line_bright, skill_root, level_root)

  void Set(const UICardInfoDetailed::LevelData& data, bool is_current, LineType line_type);
};
