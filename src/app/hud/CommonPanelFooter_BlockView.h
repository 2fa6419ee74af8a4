/*
 * Remembers the grey tabs as bits of one number, so that a repeated update changes nothing.
 */
#pragma once

#include "app/hud/CommonPanelFooter_v05.h"
#include "shell/GameState.h"

/// Greys out the tabs that a tutorial keeps locked.
class CommonPanelFooter_BlockView : public Component {
public:
  /// A set of tabs.
  enum StateFlags { None = 0, Shop = 1, Collecion = 2, MainMenu = 4, Inventory = 8, Clan = 16 };

  void UpdateBlocks();
  void UpdateBlock(bool state, StateFlags blockType, Ref<Sprite> icon, const std::vector<Ref<Widget>>& other_icons);
  bool CheckBlock(StateFlags flags) const { return (stateFlags & flags) != 0; }
  // With Shop and MainMenu set the number is 5; clearing Shop gives 5 & ~1 = 4 and leaves the
  // other tab alone.
  void SetFlag(StateFlags flags, bool state) { stateFlags = state ? stateFlags | flags : stateFlags & ~flags; }

  void OnStateChanged(GameState) { UpdateBlocks(); }

  void OnStart() override;

private:
  Ref<CommonPanelFooter_v05> footer;
  int stateFlags = None;
};
