#include "fight/screen/panels/UIFightResurrectCards.h"

#include "base/Format.h"
#include "cards/collection/info/UIBigCardInfo.h"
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
    item.face->Set(std::make_shared<DataPool::CardDataShort>(gift.data), true, false);
    item.face->on_click = SmallCard::OnClickActions::custom;
    item.face->customAction = [&item] { item.OnCard(); };
    item.giver->SetText(gift.giverName);
  });
  emptyText->SetActive(gifts.empty());
  list->Reset();
}

void UIFightResurrectCards::Item::OnCard() {
  UIBigCardInfo::Show(gift.data);
  Ref<Label> note = PanelOf<UIBigCardInfo>()->otherGiverName;
  note->SetText(Format(Loc::Get("Карта получена от игрока 0"), gift.giverName));
  note->SetActive(true);
}
