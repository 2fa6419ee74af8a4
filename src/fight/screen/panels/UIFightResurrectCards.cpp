#include "fight/screen/panels/UIFightResurrectCards.h"

#include "base/Format.h"
#include "fight/screen/Hooks.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

void UIFightResurrectCards::Show(const std::vector<GiftCard>& gifts) {
  PanelOf<UIFightResurrectCards>()->Set(gifts);
  ShowPanel<UIFightResurrectCards>();
}

void UIFightResurrectCards::Set(const std::vector<GiftCard>& gifts) {
  constexpr int kColumns = 3;
  constexpr Vec2 kFirst{-170, 0}, kStep{170, -250};
  if (container->ChildCount() == 0) itemList = {*container, "UIFightResurrectCards", "gift"};
  int index = 0;
  itemList.Show(gifts, [&](Item& item, const GiftCard& gift) {
    int row = index / kColumns, column = index++ % kColumns;
    item.object().position = kFirst + kStep * Vec2{static_cast<float>(column), static_cast<float>(row)};
    item.gift = gift;
    item.face->Set(gift.data);
    item.giver->SetText(gift.giverName);
  });
  emptyText->SetActive(gifts.empty());
  list->Reset();
}

void UIFightResurrectCards::Item::OnCard() {
  FightHooks::showCardInfo({.card = gift.data, .note = Format(Loc::Get("Карта получена от игрока 0"), gift.giverName)});
}
