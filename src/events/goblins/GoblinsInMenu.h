#pragma once

#include "engine/scene/Countdown.h"
#include "engine/widgets/Controls.h"
#include "events/goblins/GoblinInvasionData.h"
#include "ui/toolkit/binding/DataBinding.h"

/// The camp before the castle of the main menu; when the invasion is over, its best defender stands there.
class UIGoblinCamp : public Component {
public:
  std::string IntactCampSprite, DestroyedCampSprite;
  Ref<Widget> BubbleTarget;
  FIELDS(UIGoblinCamp, IntactCampSprite, DestroyedCampSprite, BubbleTarget, OnCampPressed)

  bool ShowCamp = false, ShowHp = false, ShowBestDefender = false;
  float HpPercent = 0;
  std::string CampSprite, InvasionLabelText, BestDefenderName, BestDefenderAvatar;
  BINDABLE(UIGoblinCamp, ShowCamp, ShowHp, ShowBestDefender, HpPercent, CampSprite, InvasionLabelText, BestDefenderName,
           BestDefenderAvatar)

  static UIGoblinCamp& Instance();
  void Set(GoblinInvasionData::InvasionState state, std::int64_t timeBeforeStart, const CampData& data);
  void OnCampPressed();

private:
  GoblinInvasionData::InvasionState _state = GoblinInvasionData::BeforeInvasion;
  Countdown untilStart;
};

/// The invasion's two buttons in the main menu's right column: its rewards and its rating.
class UIMainMenuGoblins : public Component {
public:
  Ref<Object> rewardsMenuElement, ratingMenuElement, HaveRewardVersion, NoRewardVersion;
  Ref<Label> TokensLabel;
  FIELDS(UIMainMenuGoblins, rewardsMenuElement, ratingMenuElement, HaveRewardVersion, NoRewardVersion, TokensLabel,
         OnRewards, OnRating)

  static UIMainMenuGoblins& Instance();
  void Set(const GoblinInvasionData& data);
  void ShowButtons(bool areShown);
  void OnRewards();
  void OnRating();
};
