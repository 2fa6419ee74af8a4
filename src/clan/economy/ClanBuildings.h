#pragma once

#include <optional>

#include "clan/ClanData.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "shell/PanelPool.h"
#include "ui/text/VUILabel.h"

/// A building in the clan's valley. Its picture grows with every ten levels.
class UIClanBuilding : public Component {
public:
  using Data = ClanBuilding;
  enum Type { CLAN_UNITY = 1, SOURCE_OF_WISDOM = 2, ANCIENT_ALTAR = 3, SILVER_MINE = 4 };

  /// The stage of its picture: 0 while it isn't built.
  static int gradation(const Data& d) { return d.level < 1 ? 0 : d.level / 10 + 1; }
  /// Gives it the top level of that stage.
  static void SetGradation(Data& d, int stage) { d.level = stage * 10 - 1; }
  static bool isMaxLevel(const Data& d) { return d.price.gold == 0 && d.price.silver == 0; }

  std::optional<Data> data;
  std::vector<Ref<Sprite>> sprites;  // one for each stage
  std::string source;                // of its pictures' names
  std::vector<Ref<Object>> busy;     // the citadel's seats
  Ref<Label> level_label;
  FIELDS(UIClanBuilding, sprites, source, busy, level_label)

  void Set(const Data& d);
  void Clear();
  void SetUsersInCitadel(int count);
  void SetLevel(const Data& d);
};

class UIClanBuildingsController : public Component {
public:
  static constexpr Color normalLevelColor = Color::Hex(0xfff6e0), bonusLevelColor = Color::Hex(0x7fdc8c);

  Ref<UIClanBuilding> citadel, clan_unity, bank, source_wisdom, altar, silver_mine;
  FIELDS(UIClanBuildingsController, citadel, clan_unity, bank, source_wisdom, altar, silver_mine)

  /// Citadel and bank have no levels: they keep up with the other four.
  void Set(const ClanData& data);
  /// None for an unknown one.
  Ref<UIClanBuilding> OfKind(int id) const;
};

/// One of the four common buildings: what it gives, what its next level would, and the button that builds it.
class UIClanCommonBuildings : public Component, public UIPopUpWindow {
public:
  Ref<Label> title, level, gold, silver;
  Ref<Sprite> art, button_sprite;
  Ref<Object> nextlevel_block, btn_block, btn_block_max, resources_block, background_footer;
  Ref<Widget> frame;
  Ref<VUILabel> bonus1, next_bonus1, btn_label;
  ClanBuilding data;
  FIELDS(UIClanCommonBuildings, title, level, gold, silver, art, button_sprite, nextlevel_block, btn_block,
         btn_block_max, resources_block, background_footer, frame, bonus1, next_bonus1, btn_label, OnUpgrade, OnClose)

  void Set(ClanBuilding d);
  /// Shows the same building as the clan has it now.
  void Reset();
  void SetCurrentBuilding();
  void ResizeFrame();
  void FrameResizing();

  void OnUpgrade();
  void OnClose();

private:
  void ShowPrice();
  Routine ResizeSoon();
};
