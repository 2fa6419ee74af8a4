#pragma once

#include <vector>

#include "base/Hook.h"
#include "data/DataPool.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/dialogs/PopUp.h"
#include "ui/toolkit/widgets/CustomSlot.h"

/// Takes a squad that somebody showed in a message into one of the player's own.
class UICopySquad : public PopUp {
public:
  Ref<Object> activeIcon, slotsHolder;
  std::vector<Ref<CustomSlot>> squadSlot;
  Ref<Label> squadTitle;
  FIELDS(UICopySquad, activeIcon, slotsHolder, squadSlot, squadTitle, OnSlot, OnChange)

  static Ref<UICopySquad> instance() { return PanelOf<UICopySquad>(); }

  void Set(const DataPool::MyCardsClass& alienDeck);
  void SelectSlot(int id);
  void OnSlot(int id);
  void OnChange();
  /// The player has a squad with that id.
  static bool CheckDeck(int id);

private:
  void InitCustomSquadTabs();
  void SaveDeck(int id);

  DataPool::MyCardsClass currentDeck;
  int slotId = 0;
};
