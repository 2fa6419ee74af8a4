#pragma once

#include "cards/collection/views/SmallCard.h"
#include "engine/layout/Layout.h"
#include "engine/widgets/Scroll.h"
#include "profile/ProfileData.h"
#include "shell/PanelPool.h"

/// One card of a squad or deck that is only looked at; the big card leafs through the others.
void ShowCardOf(const SmallCard::SharedCards& all, SmallCard& view, const DataPool::Card& card, bool withDetails);

/// All cards of the player whose profile shows.
class UIProfileCardColl : public Component, public UIPopUpWindow {
public:
  static constexpr float RowCardPosiotions[] = {-180, 0, 180}, YOffsetCard = 240, bottom_widget_min_y_pos = -370;

  Ref<ScrollView> my_scroll_view;
  Ref<Object> CardsContainer, bottom_widget;
  Ref<Label> title;
  std::vector<Ref<SmallCard>> cards_list;
  FIELDS(UIProfileCardColl, my_scroll_view, CardsContainer, bottom_widget, title, OnBack)

  void Set(const std::vector<DataPool::Card>& cards, std::int64_t user_id, const std::string& name);
  void OnBack();
  void OnEnabled() override { my_scroll_view->Reset(); }
};

class UIProfileTrophyItem : public Component {
public:
  Ref<Sprite> avatar;
  Ref<Label> trophyName, limitSilver, keysChance, missionBonus, spell;
  FIELDS(UIProfileTrophyItem, avatar, trophyName, limitSilver, keysChance, missionBonus, spell)

  void Set(const TrophyData& data);
};

/// Their trophies, the newest on top.
class UIProfileTrophyColl : public Component, public UIPopUpWindow {
public:
  /// The player's own, as the server named them last.
  static inline std::vector<TrophyData> trophies;

  Ref<ScrollView> my_scroll_view;
  Ref<Object> table_root;
  Ref<Label> title;
  Rows<UIProfileTrophyItem> trophy_items{table_root, "UIProfileTrophyColl", "trophy"};
  FIELDS(UIProfileTrophyColl, my_scroll_view, table_root, title, OnBack)

  static void SetTrophiesData(const JSONArray& array);
  static const TrophyData* GetTrophy(int chapter);

  void Set(const ProfileData& data);
  void OnBack();
  void OnEnabled() override { my_scroll_view->Reset(); }
};
