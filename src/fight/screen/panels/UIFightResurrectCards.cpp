/*
 * Fills the panel with the gifts before it is shown, with a text in their place if there are none.
 */
#include "fight/screen/panels/UIFightResurrectCards.h"

#include "shell/StateMachine.h"

void UIFightResurrectCards::Show(const std::vector<GiftCard>& gifts) {
  PanelOf<UIFightResurrectCards>()->Set(gifts);
  ShowPanel<UIFightResurrectCards>();
}

void UIFightResurrectCards::Set(const std::vector<GiftCard>& gifts) {
  UIFightClanWarPreparingMyCards_Item::ShowGrid(itemList, gifts);
  emptyText->SetActive(gifts.empty());
  list->Reset();
}
