#pragma once

#include <string>
#include <vector>

#include "cards/collection/views/SmallCard.h"
#include "engine/layout/Layout.h"
#include "engine/widgets/Scroll.h"
#include "shell/PanelPool.h"

/// The cards that clan mates have given the player to summon in a clan war.
class UIFightResurrectCards : public Component, public UIRootNode {
public:
  struct GiftCard {
    DataPool::CardDataShort data;
    std::string giverName;
  };
  class Item : public Component {
  public:
    Ref<SmallCard> face;
    Ref<Label> giver;
    FIELDS(Item, face, giver, OnCard)
    GiftCard gift;
    void OnCard();
  };

  Ref<ScrollView> list;
  Ref<Object> container, emptyText;
  FIELDS(UIFightResurrectCards, list, container, emptyText, OnClose)

  /// Opens it over the table.
  static void Show(const std::vector<GiftCard>& gifts);
  void Set(const std::vector<GiftCard>& gifts);
  void OnClose() { object().SetActive(false); }

private:
  Rows<Item> itemList;
};
