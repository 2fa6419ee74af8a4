#pragma once

#include "engine/Fields.h"
#include "shell/PanelPool.h"

/// The bar of five tabs at the bottom of the hub screens: shop, cards, main menu, inventory, clan.
class CommonPanelFooter_v05 : public Component, public UIRootNode {
public:
  enum Tab { None = -1, Shop = 0, Collection = 1, MainMenu = 2, Inventory = 3, Clan = 4 };

  static Ref<CommonPanelFooter_v05> Instance();

  /// Marks a tab; the state of the game chooses it.
  static void SelectMenuItem(int tab);
  void Select(int tab);
  int Selected() const { return selected_el; }

  void OnCreated() override;

private:
  int selected_el = None;
};
