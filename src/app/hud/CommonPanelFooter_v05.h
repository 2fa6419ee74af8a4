#pragma once

#include <array>
#include <vector>

#include "base/Event.h"
#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"
#include "shell/PanelPool.h"
#include "ui/toolkit/labels/CounterController.h"

/// The bar of five tabs at the bottom of the hub screens: shop, cards, main menu, inventory, clan.
class CommonPanelFooter_v05 : public Component, public UIRootNode {
public:
  enum Tab { None = -1, Shop = 0, Collection = 1, MainMenu = 2, Inventory = 3, Clan = 4 };
  static constexpr int kTabs = 5;

  // One for each tab, in the order of the tabs.
  std::vector<Ref<Button>> sectors;
  std::vector<Ref<Sprite>> sectorIcons;
  std::vector<Ref<Label>> sector_titles;
  std::vector<Ref<Object>> pluses;
  std::vector<Ref<Label>> counters;
  Ref<Widget> background_radiance;  // the raised tile behind the selected tab
  Ref<CounterController> cards_counter;
  Ref<Object> clanPlus;
  FIELDS(CommonPanelFooter_v05, sectors, sectorIcons, sector_titles, pluses, counters, background_radiance,
         cards_counter, clanPlus, OnShop, OnCollection, OnMainMenu, OnQuests, OnClan)
  Ref<TweenScale> radiance_tween_scale;
  Ref<TweenPosition> my_tween_pos;  // slides the footer down out of sight

  static Ref<CommonPanelFooter_v05> Instance();

  // Taps, and what they open when nothing forbids it.
  void OnShop();
  void OnCollection();
  void OnMainMenu();
  void OnQuests();  // the inventory
  void OnClan();
  void OpenShop();
  void OpenCollection();
  void OpenMainMenu();
  void OpenQuests();
  void OpenClan();

  /// Marks a tab; the state of the game chooses it.
  static void SelectMenuItem(int tab);
  void Select(int tab);
  int Selected() const { return selected_el; }
  static void UpdateFooterPosition();

  /// How much waits on each tab.
  void SetHighlights(const std::vector<int>& state);
  void SetCardCollectionHighlight(int new_cards, int upgrade_cards);
  void SetClanHighlight(bool value);

  void OnCreated() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDisabled() override;

private:
  Routine ProcessRadianceMove(int tab);
  void ShowSelected(int tab, bool selected);
  float TabPlace(int tab) const;

  int selected_el = None, screenTab = None;
};
