#pragma once

#include <string>
#include <vector>

#include "engine/widgets/Scroll.h"
#include "fight/lobby/league/LeagueRewardItem.h"
#include "shell/PanelPool.h"
#include "ui/toolkit/timers/Countdowns.h"

/// The road through the leagues with the reward of each, and above it the keys that the season's end brings.
class UILeagueReward : public Component, public UIRootNode {
public:
  using LeagueItemData = ::LeagueItemData;

  struct PanelData {
    std::vector<LeagueItemData> item_list;
    int keys = 0;
    bool available_reward = false;
    std::string reward_date;  // "5[br]days"; empty: `reward_time` counts
    int reward_time = 0;      // seconds
    std::string league_reward_date_season;

    PanelData() = default;
    explicit PanelData(const JSONObject& answer);
  };

  Ref<Object> info, items_root, note_mark, note_rays, keysIcon;
  Ref<Label> main_title, keysCount, note_date_big_label, note_date_small_label;
  Ref<Sprite> leftLine, leagueBackGlow;
  Ref<ScrollView> my_scroll_view;
  FIELDS(UILeagueReward, info, items_root, note_mark, note_rays, keysIcon, main_title, keysCount, note_date_big_label,
         note_date_small_label, leftLine, leagueBackGlow, my_scroll_view, OnTakeReward, OnInfo, OnClose)

  PanelData panel_data;
  bool isUseReward = false;  // the list stays where it is when the screen comes back

  void Set(PanelData data);
  void ScrollToInterestingElement();
  /// None when there is nothing to take.
  Ref<LeagueRewardItem> GetFirstItemWithReward() const;
  void LeagueRewardTaked(int id, int legend_rating, bool withAnim);
  bool IsAnyRowTaking() const;
  /// The lit road ends at this row.
  void AnchorLeftLineToItem(const LeagueRewardItem& item);

  void OnTakeReward();
  void OnInfo();
  void OnClose();

  void OnEnabled() override;
  void OnFrame() override { ShowCountdown(); }

private:
  void ShowDate();
  void ShowCountdown();
  void InitItems();
  Routine ScrollWhenShown();

  std::vector<Ref<LeagueRewardItem>> item_list;  // hidden beyond those of the data
  VandrelCooldown timerCooldown;
  bool isWaitTimer = false;
};
