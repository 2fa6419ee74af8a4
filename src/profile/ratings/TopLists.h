#pragma once

#include "engine/layout/Layout.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"
#include "fight/lobby/TournamentRatingPlayer.h"
#include "shell/PanelPool.h"

class RatingTournamentContainer : public Component {
public:
  Ref<Label> uiNickname, uiPlace, uiHonor, uiLeague, uiLegendRating, uiGold, uiSilver;
  Ref<Sprite> uiAvatar, uiPlace123;
  Ref<Object> goldIco, silverIco, uiBanner, uiCup;  // the last two hold league and rating
  FIELDS(RatingTournamentContainer, uiNickname, uiPlace, uiHonor, uiLeague, uiLegendRating, uiGold, uiSilver, uiAvatar,
         uiPlace123, goldIco, silverIco, uiBanner, uiCup, OnProfile)

  void Set(const TournamentRatingPlayer& rating);
  void OnProfile();

private:
  std::int64_t userId = 0;
};

/// The hundred best of the arena's season, or of the last tournament.
class UIRatingTournament : public Component, public UIPopUpWindow {
public:
  static constexpr int max = 100;

  Ref<ScrollView> scrollView;
  Ref<Label> ratingTitle, ratingSubTitle, ratingMiddleLineTitle, ratingRightLineTitle, playersCounter;
  Rows<RatingTournamentContainer> ratingContainers{scrollView, "UIRatingTournament", "row"};
  FIELDS(UIRatingTournament, scrollView, ratingTitle, ratingSubTitle, ratingMiddleLineTitle, ratingRightLineTitle,
         playersCounter, OnClose)

  void Set(bool arena, const std::vector<TournamentRatingPlayer>& rating);
  void OnClose();
  void OnEnabled() override;
};

/// What one place of a ranking will win. Sprites are named by their art.
struct PromisedRatingReward {
  std::string RatingSprite, RatingText;  // a medal goes before the text
  std::string RewardSprite, RewardText;

  bool ShowRatingSprite() const { return !RatingSprite.empty(); }
  bool ShowRatingText() const { return !ShowRatingSprite(); }
};

/// A table of them, for a screen to hold.
class UIPromisedRatingRewards : public Component {
public:
  struct Row : Component {
    Ref<Sprite> medal, icon;
    Ref<Label> place, amount;
    FIELDS(Row, medal, icon, place, amount)
  };

  Ref<Label> RatingText, RewardText;
  Ref<ScrollView> _scrollView;
  Rows<Row> RatingRewards{_scrollView, "UIPromisedRatingRewards", "row"};
  FIELDS(UIPromisedRatingRewards, RatingText, RewardText, _scrollView)

  void Set(const std::string& ratingText, const std::string& rewardText,
           const std::vector<PromisedRatingReward>& ratingRewards);
  void ScrollToTop() { _scrollView->Reset(); }
};
