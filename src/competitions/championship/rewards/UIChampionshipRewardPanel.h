#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "competitions/championship/rewards/ChampionshipPrize.h"
#include "engine/layout/Layout.h"
#include "engine/widgets/Controls.h"
#include "shell/PanelPool.h"

struct ChampionshipMainRewardData;

/// A row of the table: a stage and what it pays. Its place is the middle of its upper edge.
class UIChampionshipRewardPanelItem : public Component {
public:
  Ref<Label> title, reward_gold, reward_silver, reward_exp, reward_heroism, reward_gem, reward_level;
  Ref<Sprite> background, upper_line, bottom_line, chooseGemsIcon;
  std::vector<Ref<Sprite>> crowns;
  FIELDS(UIChampionshipRewardPanelItem, title, reward_gold, reward_silver, reward_exp, reward_heroism, reward_gem,
         reward_level, background, upper_line, bottom_line, chooseGemsIcon, crowns)

  /// `type` is its title; places 0 to 2 get crowns.
  void Set(const std::string& type, const ChampionshipPrize& rewardData, bool show_upper_line, bool show_bottom_line,
           bool show_background, int place);
  int GetHeight() const { return background->Height(); }
  static std::string GetRewardText(int type);

private:
  static void AddRewardObject(Label& root, std::vector<Ref<Object>>& collection, int value,
                              const std::string& endstring = "");
};

/// What each stage of the championship pays: the qualifying day, and below it the champions or the juniors.
class UIChampionshipRewardPanel : public Component, public UIRootNode {
public:
  using RewardData = ChampionshipPrize;
  using DropCard = ChampionshipPrize::DropCard;
  struct PanelData {
    std::optional<RewardData> champReward;           // due, or just claimed
    std::optional<std::vector<RewardData>> rewards;  // none: the table stays as it is
    bool reward_claimed = false;
  };
  static constexpr const char* tab_index_key = "champ_reward_panel_tab";

  std::vector<Ref<Object>> list_root;  // by the type of the day
  Ref<Widget> scroller_back;
  Ref<Label> title_2_text;
  Ref<Object> second_day, bottom_message, bottom_button, avatar_panel, selected_tab_mark, icon_G, icon_U;
  Ref<Sprite> avatar;
  FIELDS(UIChampionshipRewardPanel, list_root, scroller_back, title_2_text, second_day, bottom_message, bottom_button,
         avatar_panel, selected_tab_mark, icon_G, icon_U, avatar, SetTabGrad, SetTabJunior, OnClaim, OnClose, OnTest1)

  PanelData panel_data;

  void Set(PanelData data);
  /// Without the reward that was due.
  void Set();
  /// 1 is the juniors', any other the champions'.
  void SetTab(int index);
  static ChampionshipMainRewardData CookMainRewardData(const RewardData& reward_data);

  void SetTabGrad() { ChooseTab(0); }
  void SetTabJunior() { ChooseTab(1); }
  void OnClaim();
  void OnClose();
  /// The screen of the main reward, with a sample.
  void OnTest1();

private:
  void ChooseTab(int index);
  void UpdateList();
  /// Gives the place below the list.
  float UpdateSingleList(int champ_type);

  Rows<UIChampionshipRewardPanelItem> ListBelow(int root) {
    return {[this, root]() -> Object& { return *list_root.at(root); }, "UIChampionshipRewardPanel", "row"};
  }

  std::array<Rows<UIChampionshipRewardPanelItem>, 3> lists{ListBelow(0), ListBelow(1), ListBelow(2)};
};
