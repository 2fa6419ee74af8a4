#pragma once

#include "base/Json.h"
#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Tween.h"
#include "fight/lobby/result/FightOutcome.h"
#include "ui/toolkit/labels/UILabelAnimation.h"

class UIFight;
class UIFightDefeatShield;
class UIFightVictoryPVP;
class UIFightWinShield;
enum class RewardSource;

/// The end of a fight: notes who won, clears the table and hands over to the reward screen, for which it also writes
/// the lines under the tape. `ShowInternal` shows the result on the table itself instead.
class UIFightVictory : public Component, public FightOutcome {
public:
  enum class AnimationState { Start, ShieldShow, RewardChest, RewardPvP };

  Ref<TweenAlpha> shadow_tween_alpha, shadow_top_tween_alpha;  // behind a victory, behind a defeat
  Ref<Object> shields, closeCollider;
  Ref<UILabelChangeSheduler> undertape_info;
  FIELDS(UIFightVictory, shadow_tween_alpha, shadow_top_tween_alpha, shields, closeCollider, undertape_info,
         OnCloseCollider)

  // None until `ShowInternal` has needed them.
  Ref<UIFightWinShield> win_shield;
  Ref<UIFightDefeatShield> defeat_shield;
  Ref<UIFightVictoryPVP> pvp_shield;

  JSONObject current_boss_info = JSONObject::None();
  bool it_was_victory = false;
  int maxLeagueBefore = 0;  // the player's best when this fight began
  int prevLeagueId = 0;     // the player's, before this fight
  AnimationState current_animation_state = AnimationState::Start;

  /// The header knows it for one answer only, and that may be a poll before the one with the reward.
  bool IsNewMaxLeague() const;
  /// An answer carries the fight's reward in `pvp`.
  void PrepareReward(const JSONObject& pvp, RewardSource source);
  /// A recorded fight has played to its end.
  static void PrepareReplayEnd(bool isDraw);
  void SetStars(const JSONObject& boss_info);
  /// The reward screen starts at once.
  void ShowWithDelay(bool is_victory, float delay = 0);
  void SetUndertapeLabel(UILabelChangeSheduler& sheduler);
  void SetYouAreLegendLabel() { undertape_info->Clear(); }
  bool IsShown() const { return object().IsActiveInScene(); }
  void Hide() { SetActive(false); }

  void ShowInternal();
  void OnSkip();
  void OnCloseCollider();

private:
  UIFight& Table() const;
  void CheckAchievements() const;
  void ClearTable();
  void StartReward() const;
  void MakeShields();
  Routine OpenRewardsAfterShield();
  Routine OpenRewards();
  void ShieldMoveUp();
};
