/*
 * Declares the per-member record of the war and the pop-up that lists it. The record is shared
 * with the result screen, which shows the first entries and passes the whole list on to the
 * pop-up's Set. Each record becomes one row, which keeps just the user part for its tap.
 */
#pragma once

#include <vector>

#include "data/ClanUser.h"
#include "engine/layout/Layout.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"
#include "shell/PanelPool.h"

namespace UIClanWarRating {

/// What a member of the clan has done in the war.
struct ClanData {
  ClanUser data;
  int prestige = 0;
  bool slacker = false;  // took no part
  int count = 0, countWin = 0;

  explicit ClanData(const JSONObject& json);
};

}  // namespace UIClanWarRating

class UIClanWarStatistic_Item : public Component {
public:
  Ref<Sprite> avatar, background;
  Ref<Label> nameLabel, rankLabel, prestigeLabel, rewardLabel;
  // One of the two is visible at a time, chosen by slacker.
  Ref<Object> rewardBlock, participatedText;
  FIELDS(UIClanWarStatistic_Item, avatar, background, nameLabel, rankLabel, prestigeLabel, rewardLabel, rewardBlock,
         participatedText, OnClick)

  void Set(const UIClanWarRating::ClanData& member);
  void OnClick();

private:
  ClanUser myData;
};

/// Every member's prestige, wins and fights.
class UIClanWarStatistic : public Component, public UIPopUpWindow {
public:
  Ref<Object> container;
  Ref<ScrollView> scrollView;
  Ref<Label> prestigeInfo;
  FIELDS(UIClanWarStatistic, container, scrollView, prestigeInfo, OnClose)

  Rows<UIClanWarStatistic_Item> objectList{container, "UIClanWarStatistic", "member"};

  void Set(const std::vector<UIClanWarRating::ClanData>& new_list);
  void OnClose();

  // Each opening resets the scroll view, whatever the last visit left.
  void OnEnabled() override { scrollView->Reset(); }
};
