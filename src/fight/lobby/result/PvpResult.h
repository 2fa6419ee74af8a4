#pragma once

#include <vector>

#include "data/LeagueData.h"
#include "fight/lobby/LeagueChanging.h"
#include "fight/lobby/StarsIllumination.h"
#include "reward/widgets/PvpRewards.h"

struct RewardData;

/// The tape of a fight between players: won, or not.
class PvpResultTapes : public Component {
public:
  Ref<TweenScale> win_tape, defeat_tape;
  Ref<Label> defeat_tape_label;
  Ref<UIFightHonorReward> honor_reward;
  FIELDS(PvpResultTapes, win_tape, defeat_tape, defeat_tape_label, honor_reward)

  bool it_was_victory = false;

  void Reset() { SetActive(false); }

protected:
  /// What the fight has brought; empty when no answer has told.
  static const RewardData& Won();
  static bool IsTournament();
  /// Those of the fight that lies under it.
  static void HideCards(float seconds);
  void ShowTape(bool is_victory);
};

/// How a fight between players ended, on the table or on the reward screen: the tape, and the league with the stars
/// that come or go, or the tournament's honor. When there is nothing to collect, a tap after that leads back.
class PvpResult : public PvpResultTapes {
public:
  Ref<TweenScale> league_scale_tween;
  Ref<TweenWidth> title_width_tween;
  Ref<TweenAlpha> title_alpha_tween;  // forward hides the league's name
  Ref<Object> stars_container, legendary_league_obj, legendary_league_new_obj, normal_league_obj;
  std::vector<Ref<StarsIllumination>> stars_illum;
  Ref<LeagueChanging> league_changing;
  Ref<Label> league_label, title_label;
  Ref<Sprite> league_avatar, league_avatar_old;
  Ref<Widget> league_hint;  // a hint below it leaves the emblem and its words free
  Ref<UIPVPRewardsController> rewards_controller;
  FIELDS(PvpResult, league_scale_tween, title_width_tween, title_alpha_tween, stars_container, legendary_league_obj,
         legendary_league_new_obj, normal_league_obj, stars_illum, league_changing, league_label, title_label,
         league_avatar, league_avatar_old, league_hint, rewards_controller)

  LeagueData::League league_data_old, league_data_new;
  int legend_rating_delta = 0;

  void SetStars(int stars_count, int stars_count_max, int league_num);
  void CloseScreen();

protected:
  /// From here on `Player::league` is the one after the fight.
  void ShowResult(bool is_victory);
  /// The stars have come or gone, and there is something to collect.
  virtual void ShowRewards() {}

private:
  void TakeLeagues();
  void ReportGains() const;
  Routine SetStarsProcess();
  Routine TournamentProcess();
  Task<> ShowRewardsOrClose(bool hasMore);
};
