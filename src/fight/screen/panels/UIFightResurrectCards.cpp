#include "fight/screen/panels/UIFightResurrectCards.h"

#include "shell/StateMachine.h"

void UIFightResurrectCards::Show(const std::vector<GiftCard>& gifts) {
  PanelOf<UIFightResurrectCards>()->Set(gifts);
  ShowPanel<UIFightResurrectCards>();
}

void UIFightResurrectCards::Set(const std::vector<GiftCard>& gifts) {
  if (container->ChildCount() == 0) itemList = {*container, "UIFightClanWarPreparingMyCards", "gift"};
  UIFightClanWarPreparingMyCards_Item::ShowGrid(itemList, gifts);
  emptyText->SetActive(gifts.empty());
  list->Reset();
}
