#pragma once

#include <functional>

#include "engine/widgets/Controls.h"
#include "engine/widgets/Label.h"
#include "pve/exploration/BossData.h"
#include "shell/PanelPool.h"
#include "ui/text/VUILabel.h"

class SmallCard;

/// Where a raid begins: the squad that goes, for how long, and by how much its reward is multiplied.
class UIRaidSquad : public Component, public UIRootNode {
public:
  static inline int squadNumber = 1;  // the player's squad that raids

  /// Without a boss there is nobody to raid, and the map opens.
  static void Open(BossPtr boss);

  std::vector<Ref<Button>> plusButtons;  // the empty slots; the cards lie on them
  Ref<Label> bossLabel, bonusInfoLabel, multiplyLabel, multiplyInfoLabel, footerInfo;
  Ref<VUILabel> customButtonLabel;
  Ref<Button> button2h, button4h;
  Ref<Object> multiplyButton, autoTeamButton, cardsRoot, discountLabel;
  FIELDS(UIRaidSquad, plusButtons, bossLabel, bonusInfoLabel, multiplyLabel, multiplyInfoLabel, footerInfo,
         customButtonLabel, button2h, button4h, multiplyButton, autoTeamButton, cardsRoot, discountLabel, On1h, On2h,
         On4h, OnMultiply, OnChangeSquad, OnAutoTeam, OnPlus, OnInfo, OnClose)

  void OnEnabled() override { Set(); }

  void SetData(BossPtr data) { bossData = std::move(data); }
  void Set();
  void SetCards();
  int Multiply() const { return multiply; }
  void SetMultiply(int value);
  static bool isMultiplyUnlock(int boost);
  std::string GetDeckJSON() const;
  void RunRaid(int hours, int boost);
  static void SetRaidDeck(int squadId, bool saveToServer);
  /// Leaves out the cards of the squad `excludeId`; -1: none.
  void GenerateAutoTeam(int squadId, int excludeId, std::function<void()> callBack);

  void On1h();
  void On2h();
  void On4h();
  void OnMultiply();
  void OnChangeSquad() { EditSquad(0); }
  void OnPlus(int pos) { EditSquad(pos + 1); }
  void OnAutoTeam() { GenerateAutoTeam(squadNumber, -1, nullptr); }
  void OnInfo();
  void OnClose();

private:
  /// Opens the collection, which asks for a card for that position unless it is 0.
  static void EditSquad(int position);
  void ShowCard(int slot, const DataPool::Card& card);

  BossPtr bossData;
  std::vector<Ref<SmallCard>> cards;
  std::vector<DataPool::Card> squad;  // those that are shown
  int multiply = 1;
};
