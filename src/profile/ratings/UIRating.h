#pragma once

#include <optional>

#include "engine/scene/Countdown.h"
#include "engine/widgets/Controls.h"
#include "profile/ratings/RatingRequest.h"
#include "profile/ratings/WindowedRanking.h"
#include "shell/PanelPool.h"

class RatingContainer : public Component {
public:
  Ref<Label> PlayerName, ClanName, Place, Level, Rating, LegendRating;
  Ref<Sprite> Place123Sprite, Avatar;
  FIELDS(RatingContainer, PlayerName, ClanName, Place, Level, Rating, LegendRating, Place123Sprite, Avatar, OnProfile)

  void SetRating(const RatingData& rating, int sort);
  /// Opens the player, or the clan.
  void OnProfile();

private:
  RatingData data;
  int my_sort = 0;
};

/// The player's own line, and the button that jumps to it and to the top.
class UIRatingButton : public Component {
public:
  static constexpr double clickDelay = 2;
  static constexpr int GetHeight = 92;

  Ref<Label> playerName, playerPosition, uiLevel, uiRating, uiLegendRating;
  Ref<Object> arrowLeft, arrowRight, uiBanner, uiCup;
  Event<> OnClickAction;
  FIELDS(UIRatingButton, playerName, playerPosition, uiLevel, uiRating, uiLegendRating, arrowLeft, arrowRight, uiBanner,
         uiCup, OnClick)

  void Set(const RatingData& data, int sort);
  void SetButtonArrows(bool isBelowCenter);
  /// Unlocks it.
  void Reset() { CurrentDelay = 0; }

  void OnClick();
  void OnEnabled() override { Reset(); }

private:
  Countdown CurrentDelay;  // a press locks it
};

/// Tabs counted from 0.
class UIRatingTabs : public Component {
public:
  Event<int> OnSelectTab;

  virtual void Select(int index) = 0;
  void OnButton(int index);
};

class UIRatingTabsCommon : public UIRatingTabs {
public:
  static constexpr Color labelColorNormal = Color::Hex(0xb9c3ea), labelColorSelected = Color::Hex(0xfff6e0);

  std::vector<Ref<Object>> tabs;
  std::vector<Ref<Label>> tabsLabel;
  Ref<Object> highlight;
  FIELDS(UIRatingTabsCommon, tabs, tabsLabel, highlight, OnButton)

  void Select(int index) override;
};

/// The best of the arena, the best cards and the best clans, near the player or in the whole world.
class UIRating : public WindowedRanking, public UIRootNode {
public:
  using PanelData = RatingPage;
  enum Sort { kArena, kCards, kClans };
  static constexpr const char *LOCAL_RATING = "LOC", *GLOBAL_RATING = "GLO";

  Ref<UIRatingButton> moveButton;
  Ref<UIRatingTabsCommon> topTabs, bottomTabs;
  Ref<Label> subTitle, column2, column3;
  Ref<Widget> listArea;  // with the room of the own line
  FIELDS(UIRating, scrollView, userContainerHolder, wait_indicator, moveButton, topTabs, bottomTabs, subTitle, column2,
         column3, listArea, OnClose)

  static std::string GetColumn2Text(int index);
  static std::string GetColumn3Text(int index);
  static std::string GetSubTitleText(int index);
  /// In the scope that the player chose last.
  static void Open(int sort);

  /// The answer opens the screen.
  void Show(int _sort, std::string _tagRating);
  /// A page of another ranking or scope is dropped.
  void Set(const PanelData& data, int answer_sort, const std::string& answer_tag);
  void Send(int _from, int _way, const std::string& _additional, bool _isUpdate);
  void Reset() override;
  int GetBottomTabIndex() const { return tagRating == GLOBAL_RATING ? 0 : 1; }
  std::string GetBottomTabString() const { return GetBottomTabIndex() == 0 ? GLOBAL_RATING : LOCAL_RATING; }

  void OnClose();
  void OnEnabled() override;

private:
  Object& MakeRow(Object& holder) override;
  void AskForPage(int from, int way, Reason reason) override;
  void OnFirstPage(int ownIndex) override;
  int RoomForList() const override;
  void PointArrows(bool isDown) override { moveButton->SetButtonArrows(isDown); }

  void ChangeSort(int index);
  void ChangeScope(int index);
  void ShowTitles();

  int sort = kCards;
  std::string tagRating = LOCAL_RATING;
  std::vector<RatingData> tempRatingList;  // the page that came last
};
