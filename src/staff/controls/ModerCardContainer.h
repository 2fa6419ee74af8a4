#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Scroll.h"

class UIChooseCard_Card;

/// The cards that the player doesn't own yet; a member of staff gives one of them.
class ModerCardContainer : public Component {
public:
  Ref<ScrollView> scrollView;
  Ref<Object> nothing;
  int width = 170, height = 300;  // of a cell
  FIELDS(ModerCardContainer, scrollView, nothing, width, height, OnClose)

  void Set();
  void OnClose();
  void Close() { SetActive(false); }

private:
  void OnCardChoose(int cardId);
  static void CollectionUpdate();
  static void CardCollectionUpdate();

  std::vector<Ref<UIChooseCard_Card>> card_instances;
  Subscription screen;
};
