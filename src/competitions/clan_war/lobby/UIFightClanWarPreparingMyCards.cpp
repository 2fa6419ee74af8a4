/*
 * Shows one mate's squad and the cards given to them, and keeps both up to date while the screen
 * is open. The screen holds its own copy of the mate's record; SetAll refreshes it once a second
 * from ClanWarData::Current() and then lays out the grid of gifts and the row of the squad. Both
 * use the same kind of item, whose tap opens the big card with the giver's name.
 */
#include "competitions/clan_war/lobby/UIFightClanWarPreparingMyCards.h"

#include <algorithm>
#include <span>

#include "base/Format.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "competitions/clan_war/ClanWarWidgets.h"
#include "data/Player.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

void UIFightClanWarPreparingMyCards_Item::ShowGrid(Rows<UIFightClanWarPreparingMyCards_Item>& items,
                                                   const std::vector<ClanWarData::GiftCard>& gifts) {
  constexpr int kColumns = 3;
  constexpr Vec2 kFirst{-170, 0}, kStep{170, -250};
  int index = 0;
  items.Show(gifts, [&](auto& item, const ClanWarData::GiftCard& gift) {
    // The index moves on in the second part, so the row must be worked out first. The fifth gift
    // has index 4: row 1, column 1, which puts it at (0, -250).
    int row = index / kColumns, column = index++ % kColumns;
    item.object().position = kFirst + kStep * Vec2{static_cast<float>(column), static_cast<float>(row)};
    item.Set(gift);
  });
}

void UIFightClanWarPreparingMyCards_Item::Set(const ClanWarData::GiftCard& data) {
  m_Card->Set(std::make_shared<DataPool::CardDataShort>(data.data), true, false, true, false);
  m_Card->base_info_level_showing = false;
  m_Card->on_click = SmallCard::OnClickActions::custom;
  // The gift is copied into the action, which may run long after the list it came from has been
  // replaced.
  m_Card->customAction = [data] {
    UIBigCardInfo::Show(data.data);
    // A card without a giver opens with no note.
    if (data.giverName.empty()) return;
    Ref<Label> note = PanelOf<UIBigCardInfo>()->otherGiverName;
    note->SetText(Format(Loc::Get("Карта получена от игрока 0"), data.giverName));
    note->SetActive(true);
  };
  giverName->SetText(data.giverName);
}

void UIFightClanWarPreparingMyCards::OnEnabled() {
  SetAll();
  CountToStart(*underTitleLabel, "До начала боя: 0");
  scrollView->Reset();
}

void UIFightClanWarPreparingMyCards::OnFrame() {
  if (nextUpdate.Every(1)) SetAll();
}

void UIFightClanWarPreparingMyCards::SetAll() {
  // If the mate is no longer in the list, the copy stays as it was and the screen goes on showing
  // it.
  for (const ClanWarData::UserInfo& mate : ClanWarData::Current().clanUsers)
    if (mate.data.user_id == currentUserInfo.data.user_id) currentUserInfo.Set(mate);
  Set(currentUserInfo.myCards);
  SetSquad(currentUserInfo.deck, currentUserInfo.data.user_id == Player::id);
}

void UIFightClanWarPreparingMyCards::Set(const Gifts& new_list) {
  UIFightClanWarPreparingMyCards_Item::ShowGrid(itemList, new_list);
  emptyLabel->SetActive(new_list.empty());
}

void UIFightClanWarPreparingMyCards::SetSquad(const Gifts& new_list, bool my_team) {
  constexpr Vec2 squadPositions[] = {{-246, 0}, {-82, 0}, {82, 0}, {246, 0}};
  titleLabel->SetText(Loc::Get(my_team ? "Моя команда" : "Команда игрока"));
  const Vec2* place = squadPositions;
  // Four places exist, so at most the first four cards are passed on; a longer list would drive
  // the pointer past the array. Fewer cards fill the places from the left.
  squadItemList.Show(std::span(new_list).first(std::min(new_list.size(), std::size(squadPositions))),
                     [&](auto& item, const ClanWarData::GiftCard& card) {
                       item.object().position = *place++;
                       item.Set(card);
                     });
}
