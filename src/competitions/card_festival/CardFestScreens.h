#pragma once

#include <cstdint>
#include <vector>

#include "competitions/card_festival/CardFestRequest.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "shell/PanelPool.h"
#include "ui/text/VUILabel.h"
#include "ui/toolkit/labels/CountdownLabel.h"

/// The banner of one side, with the button that joins it.
class UICardFestSide : public Component {
public:
  Ref<Sprite> sideArt;
  Ref<Label> sideTitle, sideSubTitle;
  Ref<Object> buttonSelect;
  FIELDS(UICardFestSide, sideArt, sideTitle, sideSubTitle, buttonSelect, OnArt, OnSelectSide)

  void Set(const CardFestData::Side& sideData, const CardFestData& festData);
  void SetSubTitle(bool isChoosed);
  static Color GetSideColor(int id);

  /// Tells what the side is about.
  void OnArt();
  void OnSelectSide();

private:
  CardFestData::Side sideData;
};

/// What the festival's three windows share: the two sides, and the buttons.
class CardFestScreen : public Component, public UIPopUpWindow {
public:
  std::vector<Ref<UICardFestSide>> sides;
  FIELDS(CardFestScreen, sides, OnInfo, OnClose)

  virtual void Set(const CardFestData& data);
  void OnInfo();
  void OnClose();
};

/// One that counts down to the festival's start, or to its end.
class CardFestTimedScreen : public CardFestScreen {
public:
  Ref<CountdownLabel> timer;
  FIELDS(CardFestTimedScreen, timer)

  void Set(const CardFestData& data) override;
};

/// Before the start, and for a player without a side.
class UICardFestChooseSide : public CardFestTimedScreen {
public:
  FIELDS(UICardFestChooseSide)
};

/// While it runs: the player's points and title.
class UICardFest : public CardFestTimedScreen {
public:
  Ref<ProgressBar> rankProgressBar;
  Ref<Label> rankProgressPoints, rank, cups;
  FIELDS(UICardFest, rankProgressBar, rankProgressPoints, rank, cups)

  /// Of the last main state.
  static inline CardFestData currentData;

  void Set(const CardFestData& data) override;
};

/// Afterwards: the two sides compared.
class UICardFestResults : public CardFestScreen {
public:
  Ref<VUILabel> header_fest_points;
  Ref<Label> header_fest_title, total_result, winners;
  Ref<Label> side1_count, side2_count, side1_pvp_points, side2_pvp_points, side1_massPvp_points, side2_massPvp_points;
  Ref<Object> side1_count_mark, side2_count_mark, side1_pvp_mark, side2_pvp_mark, side1_massPvp_mark,
      side2_massPvp_mark;
  FIELDS(UICardFestResults, header_fest_points, header_fest_title, total_result, winners, side1_count, side2_count,
         side1_pvp_points, side2_pvp_points, side1_massPvp_points, side2_massPvp_points, side1_count_mark,
         side2_count_mark, side1_pvp_mark, side2_pvp_mark, side1_massPvp_mark, side2_massPvp_mark, OnRating)

  void Set(const CardFestData& data) override;
  void OnRating();
  /// Of the players, in percent. Unequal sides never get equal shares.
  static std::pair<int, int> Shares(int first, int second);
};
