#pragma once

#include <cstdint>
#include <vector>

#include "engine/layout/Layout.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"
#include "profile/ratings/RatingRequest.h"
#include "shell/PanelPool.h"

/// A player in the championship's standings; a tap opens the profile.
class ChampionshipRatingContainer : public Component {
public:
  Ref<Label> uiNickname, uiPlace, uiRating, uiLegendRating;
  Ref<Sprite> uiPlace123, uiAvatar;
  Ref<Object> uiBanner, uiCup;
  Ref<Button> uiButton;
  FIELDS(ChampionshipRatingContainer, uiNickname, uiPlace, uiRating, uiLegendRating, uiPlace123, uiAvatar, uiBanner,
         uiCup, uiButton)

  void SetRating(const RatingData& rating);
  static void OnProfile(std::int64_t playerId);
  int GetId() const { return id; }
  float GetYPos() const { return object().position.y; }

private:
  int id = 0;  // the place
};

/// Winners, finalists and semi-finalists of the last championship; after its second day champions and juniors have a
/// tab each.
class UIChampionshipRating : public Component, public UIRootNode {
public:
  struct PanelData {
    /// In the order of their places, which are 1 to 3.
    std::vector<RatingData> players, juniors;
    int lastType = 0;
    int bestsCount = 0;  // all who took part

    PanelData() = default;
    explicit PanelData(const JSONObject& champ);
  };

  Ref<ScrollView> scroll;
  Ref<Object> items_root, list_title_filler, frame_1, frame_2, tab_selector;
  std::vector<Ref<Object>> list_title_;  // of each place
  Ref<Label> playersCounter, title, title_2, champ_type, winner_type, tab_label_1, tab_label_2;
  float start_PosY = 255, Y_delta = 80;
  FIELDS(UIChampionshipRating, scroll, items_root, list_title_filler, frame_1, frame_2, tab_selector, list_title_,
         playersCounter, title, title_2, champ_type, winner_type, tab_label_1, tab_label_2, start_PosY, Y_delta,
         SetTab0, SetTab1, OnClose)

  PanelData panel_data;
  Rows<ChampionshipRatingContainer> items{items_root, "UIChampionshipRating", "row"};

  /// Tab 0 is the champions', or the qualifying day's list.
  void SetList(PanelData data, int tab);
  void SetTab0() { ChooseTab(0); }
  void SetTab1() { ChooseTab(1); }
  void OnClose();

private:
  void ChooseTab(int tab);
  void ShowTitles(bool isJuniors);
  void ShowRows(const std::vector<RatingData>& players);
};
