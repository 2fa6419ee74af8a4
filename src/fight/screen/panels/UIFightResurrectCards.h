#pragma once

#include <vector>

#include "competitions/clan_war/lobby/UIFightClanWarPreparingMyCards.h"
#include "shell/PanelPool.h"

/// The cards that clan mates have given the player to summon in a clan war.
class UIFightResurrectCards : public Component, public UIRootNode {
public:
  using GiftCard = ClanWarData::GiftCard;

  Ref<ScrollView> list;
  Ref<Object> container, emptyText;
  FIELDS(UIFightResurrectCards, list, container, emptyText, OnClose)

  /// Opens it over the table.
  static void Show(const std::vector<GiftCard>& gifts);
  void Set(const std::vector<GiftCard>& gifts);
  void OnClose() { object().SetActive(false); }

private:
  Rows<UIFightClanWarPreparingMyCards_Item> itemList{container, "UIFightClanWarPreparingMyCards", "gift"};
};
