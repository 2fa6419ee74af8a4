#pragma once

#include "data/LeagueData.h"
#include "fight/lobby/LeagueChanging.h"
#include "fight/lobby/StarsIllumination.h"
#include "reward/widgets/PvpRewards.h"

/// How a fight between players ended: the tape, and the league with the stars that come or go, or the tournament's
/// honor. When there is nothing to collect, a tap after that leads back.
class UIRewardSplashPvP : public Component {
public:
  Ref<TweenScale> win_tape, defeat_tape, radiance, league_scale_tween;
  Ref<Label> defeat_tape_label, league_label, title_label, legend_rating;
  Ref<Object> stars_container, legendary_league_obj, legendary_league_new_obj, normal_league_obj;
  std::vector<Ref<StarsIllumination>> stars_illum;
  Ref<LeagueChanging> league_changing;
  Ref<Sprite> league_avatar, league_avatar_old;
  Ref<Widget> league_hint;  // a hint below it leaves the emblem and its words free
  Ref<TweenWidth> title_width_tween;
  Ref<TweenAlpha> title_alpha_tween;  // forward hides the league's name
  Ref<UIPVPRewardsController> rewards_controller;
  Ref<UIFightHonorReward> honor_reward;
  FIELDS(UIRewardSplashPvP, win_tape, defeat_tape, radiance, league_scale_tween, defeat_tape_label, league_label,
         title_label, legend_rating, stars_container, legendary_league_obj, legendary_league_new_obj, normal_league_obj,
         stars_illum, league_changing, league_avatar, league_avatar_old, league_hint, title_width_tween,
         title_alpha_tween, rewards_controller, honor_reward)

  /// From here on `Player::league` is the one after the fight.
  void Show(bool is_victory);
  void SetStars(int stars_count, int stars_count_max, int league_num);
  /// Those of the fight that lies under it.
  static void HideCards(float deltaTime);
  void CloseScreen();
  void Reset();

private:
  void GetData();
  void ShowTape();
  void ReportGains() const;
  Routine StarsProcess();
  Routine TournamentProcess();
  Task<> RewardsOrLeave(bool hasMore);

  LeagueData::League league_data_old, league_data_new;
  int legend_rating_delta = 0;
  bool it_was_victory = false;
};
