#pragma once

#include "fight/lobby/result/PvpResult.h"
#include "fight/lobby/result/UIFightVictoryPVPFooter.h"

/// The result of an arena or tournament fight on the table itself: the league's stars change, and the gains are taken.
class UIFightVictoryPVP : public PvpResult {
public:
  enum class AnimationState { Start, RewardResources, TakeRewards };

  Ref<TweenAlpha> radiance, resource_back_shadow;
  Ref<UIFightVictoryPVPFooter> footer;
  FIELDS(UIFightVictoryPVP, radiance, resource_back_shadow, footer, OnTake)

  AnimationState current_animation_state = AnimationState::Start;
  bool buttons_block = true;

  /// Nothing when it shows already, or the table doesn't.
  void Show(bool is_victory);
  void ShowRewards() override;
  void ShowPumpkins();
  void OnTake() { arePumpkinsShown ? TakePumpkins() : TakeRewards(); }
  void TakeRewards();
  void TakePumpkins();

private:
  /// False when this tap doesn't count.
  bool BeginTaking();

  bool arePumpkinsShown = false;
};

/// A plainer result of a tournament fight: the tape and the honour.
class UIFightVictoryTournament : public PvpResultTapes {
public:
  Ref<TweenAlpha> resource_back_shadow;
  FIELDS(UIFightVictoryTournament, resource_back_shadow, TakeRewards)

  bool buttons_block = true;

  /// Nothing when it shows already, or the table doesn't.
  void Show(bool is_victory);
  void ShowRewards();
  void TakeRewards();
  void CloseScreen();

private:
  Routine ShowRewardsSoon();
};
