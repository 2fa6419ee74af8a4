#pragma once

#include <functional>

#include "cards/collection/views/SmallCard.h"

/// One of the player's cards with a button under it, for lists to choose from; 168 by 300.
class UICardWithButton : public Component {
public:
  Ref<Object> cardHolder;
  Ref<SmallCard> card;
  FIELDS(UICardWithButton, cardHolder, card, OnUse)

  bool optimize = false;  // the card is drawn only while it is on the screen

  void OnFrame() override;
  void Set(const DataPool::Card& data, std::function<void(int cardId)> use_action);
  void OnUse();

private:
  std::function<void(int cardId)> useAction;
};
