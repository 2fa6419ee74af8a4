#pragma once

#include <vector>

#include "cards/collection/views/SmallCard.h"
#include "competitions/clan_war/ClanWarData.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Countdown.h"
#include "engine/widgets/Scroll.h"
#include "ui/toolkit/dialogs/PlainWindow.h"
#include "ui/toolkit/labels/CountdownLabel.h"

/// A card with the name of who gave it.
class UIFightClanWarPreparingMyCards_Item : public Component {
public:
  Ref<SmallCard> m_Card;
  Ref<Label> giverName;
  FIELDS(UIFightClanWarPreparingMyCards_Item, m_Card, giverName)

  /// Shows the gifts in three columns, from the holder's place down.
  static void ShowGrid(Rows<UIFightClanWarPreparingMyCards_Item>& items,
                       const std::vector<ClanWarData::GiftCard>& gifts);
  void Set(const ClanWarData::GiftCard& data);
};

/// A clan mate's squad, and the cards that they were given.
class UIFightClanWarPreparingMyCards : public PlainWindow {
public:
  using Gifts = std::vector<ClanWarData::GiftCard>;

  Ref<Object> container, squadContainer, emptyLabel;
  Ref<Label> titleLabel;
  Ref<CountdownLabel> underTitleLabel;
  Ref<ScrollView> scrollView;
  FIELDS(UIFightClanWarPreparingMyCards, container, squadContainer, emptyLabel, titleLabel, underTitleLabel, scrollView,
         OnClose)

  Rows<UIFightClanWarPreparingMyCards_Item> itemList{container, "UIFightClanWarPreparingMyCards", "gift"};
  Rows<UIFightClanWarPreparingMyCards_Item> squadItemList{squadContainer, "UIFightClanWarPreparingMyCards", "gift"};

  /// It follows that mate's record through the answers to come.
  void SetLink(const ClanWarData::UserInfo& userInfo) { currentUserInfo = userInfo; }
  void SetAll();
  void Set(const Gifts& new_list);
  void SetSquad(const Gifts& new_list, bool my_team);

  void OnEnabled() override;
  void OnFrame() override;

private:
  ClanWarData::UserInfo currentUserInfo;
  Countdown nextUpdate;
};
