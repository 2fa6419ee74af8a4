#pragma once

#include <optional>
#include <vector>

#include "cards/upgrades/items/UIItemParseMenu.h"
#include "shell/PanelPool.h"
#include "ui/toolkit/controls/TabMenuCommon.h"

/// The inventory: items, shards of cards, gems and accelerators, a tab each. Only the server's answers fill it.
class UIItems : public Component, public UIRootNode {
public:
  enum Tab { kItems, kParticles, kGems, kConsumables };
  /// In place of a tab: the one that the player had last; and that without opening the screen.
  static constexpr int kStoredTab = -1, kOnlyRefresh = -2;

  Ref<ScrollView> scrollView;
  std::vector<Ref<Object>> containers, footerLabels;
  Ref<TabMenuCommon> menu;
  Ref<Label> title, emptyLabel, _foterLabel;
  Ref<UIItemParseMenu> _parseMenu;
  Ref<Button> _item_open_parseMenu;
  FIELDS(UIItems, scrollView, containers, footerLabels, menu, title, emptyLabel, _foterLabel, _parseMenu,
         _item_open_parseMenu, OnClickParseMenu, OnClose)

  /// After every `Set`.
  static inline Event<> ScreenSetEvent;
  int loadedTab = kItems;

  void OnEnabled() override;

  /// A list that isn't given leaves its tabs as they are.
  void Set(std::optional<std::vector<ItemData::ShortData>> itemData,
           std::optional<std::vector<CardParticleData>> cardParticleData, std::optional<std::vector<GemData>> gemData,
           int tabId);
  void SetTab(int tabId);
  /// Loads it anew, wherever the player is.
  static void Actualize();
  static std::string GetTabName(int id);
  /// The tile with the shards of that card, or none.
  Ref<UICardParticle> GetParticle(int id) const;

  void OnSelectMenu(int index);
  void OnClickParseMenu();
  void OnClose();

private:
  void SetItems(std::vector<ItemData::ShortData> all);
  void SetParticles(std::vector<CardParticleData> shards);
  void SetGems(std::vector<GemData> gems);
  void OnItem(const ItemData::ShortData& item);

  bool IsNeededParseButton() const;
  void InitParseMenu();
  void MakeRoomForParseMenu(bool isOpen);

  std::vector<Ref<UIItem>> itemList, consumableList;
  std::vector<Ref<UICardParticle>> cardParticleList;
  std::vector<Ref<UIGem>> gemsList;
};
