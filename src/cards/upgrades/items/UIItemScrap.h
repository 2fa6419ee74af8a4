#pragma once

#include <optional>

#include "app/hud/FlyingResource.h"
#include "cards/upgrades/items/PiecesSlider.h"
#include "data/Gems.h"
#include "data/ItemData.h"
#include "engine/layout/Fields.h"
#include "reward/widgets/ArtHolders.h"
#include "shell/PanelPool.h"

/// Turns some or all of one stack of items or gems into silver.
class UIItemScrap : public Component, public UIRootNode {
public:
  struct PanelData {
    std::optional<ItemData::ShortData> item;
    std::optional<GemData> gem;
    int cost_silver = 0;  // for each piece
  };

  Ref<Label> title, subTitle, label_item_count, label_silver_count, label_scrap_count;
  Ref<ItemArt> item_art;
  Ref<GemArt> gem_art;
  Ref<Sprite> silver_art;
  Ref<FlyingResource> flying_silver;
  Ref<PiecesSlider> slider_count;
  FIELDS(UIItemScrap, title, subTitle, label_item_count, label_silver_count, label_scrap_count, item_art, gem_art,
         silver_art, flying_silver, slider_count, OnDisasemble, OnClose)

  std::string unique_id;  // new at each `Set`; it isn't sent, since the queue gives the request its own

  /// Beginners can't scrap what they will need.
  static bool IsUnlocked();
  static void Open(const PanelData& data);
  /// A burst of coins that fly to the header.
  static void FlySilver(FlyingResource& from, int amount);

  void OnCreated() override;
  void OnEnabled() override;

  void Set(const PanelData& data);
  int Count() const { return panel_data.item ? panel_data.item->count : panel_data.gem ? panel_data.gem->count : 0; }
  void OnChange();
  void OnDisasemble();
  void OnClose();

private:
  PanelData panel_data;
};
