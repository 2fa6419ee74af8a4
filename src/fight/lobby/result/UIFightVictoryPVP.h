#pragma once

#include <vector>

#include "data/LeagueData.h"
#include "fight/lobby/LeagueChanging.h"
#include "fight/lobby/StarsIllumination.h"
#include "fight/lobby/result/UIFightVictoryPVPFooter.h"
#include "reward/widgets/PvpRewards.h"

/// The tapes of a fight between players, and the ground on which its gains show.
class PvpResultTapes : public Component {
public:
  Ref<TweenScale> win_tape, defeat_tape;
  Ref<Label> defeat_tape_label;
  Ref<TweenAlpha> resource_back_shadow;
  Ref<UIFightHonorReward> honor_reward;
  FIELDS(PvpResultTapes, win_tape, defeat_tape, defeat_tape_label, resource_back_shadow, honor_reward)

  bool it_was_victory = false;
  bool buttons_block = true;

  void Reset() { SetActive(false); }

protected:
  /// False when it shows already, or the table doesn't.
  bool ShowTape(bool is_victory);
};

/// The result of an arena or tournament fight on the table itself: the league's stars change, and the gains are taken.
class UIFightVictoryPVP : public PvpResultTapes {
public:
  enum class AnimationState { Start, RewardResources, TakeRewards };

  Ref<TweenAlpha> radiance, title_alpha_tween;
  Ref<TweenScale> league_scale_tween;
  Ref<TweenWidth> title_width_tween;
  Ref<Object> stars_container, legendary_league_obj, legendary_league_new_obj, normal_league_obj;
  std::vector<Ref<StarsIllumination>> stars_illum;
  Ref<LeagueChanging> league_changing;
  Ref<Label> league_label, title_label;
  Ref<Sprite> league_avatar, league_avatar_old;
  Ref<Widget> league_hint;  // a hint below it leaves the emblem and its words free
  Ref<UIPVPRewardsController> rewards_controller;
  Ref<UIFightVictoryPVPFooter> footer;
  FIELDS(UIFightVictoryPVP, radiance, title_alpha_tween, league_scale_tween, title_width_tween, stars_container,
         legendary_league_obj, legendary_league_new_obj, normal_league_obj, stars_illum, league_changing, league_label,
         title_label, league_avatar, league_avatar_old, league_hint, rewards_controller, footer, OnTake)

  LeagueData::League league_data_old, league_data_new;
  int legend_rating_delta = 0;
  AnimationState current_animation_state = AnimationState::Start;

  void Show(bool is_victory);
  void SetStars(int stars_count, int stars_count_max, int league_num);
  void ShowRewards();
  void ShowPumpkins();
  void OnTake() { arePumpkinsShown ? TakePumpkins() : TakeRewards(); }
  void TakeRewards();
  void TakePumpkins();
  void CloseScreen();

private:
  void TakeLeagues();
  Routine SetStarsProcess();
  Routine TournamentProcess();
  Task<> ShowGainsOrClose(bool hasGains);
  /// False when this tap doesn't count.
  bool BeginTaking();

  bool arePumpkinsShown = false;
};

/// A plainer result of a tournament fight: the tape and the honour.
class UIFightVictoryTournament : public PvpResultTapes {
public:
  FIELDS(UIFightVictoryTournament, TakeRewards)

  void Show(bool is_victory);
  void ShowRewards();
  void TakeRewards();
  void CloseScreen();

private:
  Routine ShowRewardsSoon();
};
