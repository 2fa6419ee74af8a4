#pragma once

#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Scroll.h"
#include "reward/screen/RewardData.h"
#include "shell/PanelPool.h"

class UIChampionshipChestReward_Card;

/// Cards in rows of three that scroll.
class ChampionshipCardGrid : public Component {
public:
  Ref<ScrollView> scroll;
  Ref<Object> list_root;
  Ref<Widget> scroller;           // takes the drags
  int width = 170, height = 224;  // of a cell
  FIELDS(ChampionshipCardGrid, scroll, list_root, scroller, width, height)

  std::vector<Ref<Object>> card_instances;

protected:
  void Clear();
  /// Into the next cell.
  void Place(Object& card);
  void FitScroller();
};

/// The player's cards that haven't fought in this championship yet.
class UIChampionshipCardList : public ChampionshipCardGrid, public UIRootNode {
public:
  struct PanelData {
    std::vector<int> cards;
  };

  Ref<Label> footer_text;
  FIELDS(UIChampionshipCardList, footer_text, OnClose)

  PanelData panel_data;

  void Set(PanelData data);
  void OnClose();
};

/// The cards of which one may rise a level, when they are too many to fly out of the chest.
class UICardSelector : public ChampionshipCardGrid {
public:
  FIELDS(UICardSelector)

  void Set(const RewardCards& data);
  void InitCard(DataPool::Card data, CardPtr reward_card, UIChampionshipChestReward_Card& card);
};
