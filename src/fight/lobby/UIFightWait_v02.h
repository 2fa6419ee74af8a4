#pragma once

#include <optional>
#include <string>
#include <vector>

#include "data/LeagueData.h"
#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Tween.h"
#include "fight/lobby/LeagueChanging.h"
#include "fight/lobby/StarsIllumination.h"
#include "fight/lobby/TournamentRatingPlayer.h"
#include "shell/PanelPool.h"

/// The arena: the player's league and its stars, and the gate behind which an opponent is found.
class UIFightWait_v02 : public Component, public UIRootNode {
public:
  struct PanelData {
    std::vector<TournamentRatingPlayer> rating_list;
    std::string season;
    std::string seasonRewardMessage;  // shows beside the rewards
    int bestsCount = 0;
    bool iceArena = false;
    int iceArenaRewardType = 0;  // 1 snowflakes, 2 hearts

    PanelData() = default;
    explicit PanelData(const JSONObject& answer);
  };

  /// What the last fight has brought and the player hasn't seen here yet.
  struct RewardResources {
    int gold = 0, silver = 0;
  };

  static constexpr float UpdateDelta = 3;  // seconds between two questions for an opponent

  static inline bool find_process = false;         // searches
  static inline bool fight_enter_process = false;  // the gate opens
  static inline bool isStarProcess = false;        // stars of the last fight come or go

  Ref<Object> normal_league_obj, legend_league_obj;
  Ref<Label> leagui_value, legend_rate;
  Ref<Sprite> league_avatar, league_avatar_old;
  std::vector<Ref<StarsIllumination>> stars_illum;
  Ref<LeagueChanging> league_changing;
  Ref<Object> help_background;  // "we search"
  Ref<Object> label_at_fight, locker, cancel_btn;
  Ref<ParticleEffect> centralButtonParticles;
  Ref<Object> camera, beyond, vortex, gate_left, gate_right, side_group;
  Ref<Label> gold_limit, silver_limit;  // still to be won in fights
  Ref<Label> rewards_btn_highlight, rewards_bubble_text;
  Ref<Object> rewards_badge, rewards_tutorial_bubble;
  Ref<Object> rewards_btn, rating_btn, top_btn;
  FIELDS(UIFightWait_v02, normal_league_obj, legend_league_obj, leagui_value, legend_rate, league_avatar,
         league_avatar_old, stars_illum, league_changing, help_background, label_at_fight, locker, cancel_btn,
         centralButtonParticles, camera, beyond, vortex, gate_left, gate_right, side_group, gold_limit, silver_limit,
         rewards_btn_highlight, rewards_bubble_text, rewards_badge, rewards_tutorial_bubble, rewards_btn, rating_btn,
         top_btn, OnCenter, StopFight, OnRewards, OnInfo, OnRating, OnTopRating, OnLeague, OnLegendLeague,
         OnResourceLimits)

  PanelData panel_data;

  void Set(PanelData data);
  /// After a fight: the stars change before the player's eyes when the arena shows next.
  void SetLeagueChanging(bool was_v, const LeagueData::League& old_l, const LeagueData::League& new_l);
  void SetReward(const RewardResources& res) { rewardLimits = res; }
  /// How many rewards wait.
  static void SetHighlights(int rewards);

  void OnCenter();
  void StopFight();
  /// Without telling the server.
  void StopFightLocal();
  /// An opponent is found: through the gate, if the player stands before it, and onto the table.
  static void FightEnter();

  void OnRewards();
  void OnInfo();
  void OnRating();
  void OnTopRating();
  void OnLeague();
  void OnLegendLeague();
  void OnResourceLimits();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnFrame() override;

private:
  void SetToStart();
  void RaiseTo(int depth);
  void FindFight();
  void AskForOpponent();
  void SetCancelButton(bool state);
  void SlideBars(bool away);
  Routine EnterFight();

  void SetStars(const LeagueData::League& league);
  void ShowLimits(int goldMore, int silverMore);
  void LimitsToHeader();
  Routine ShowStars(bool victory, LeagueData::League before, LeagueData::League now);

  struct LeagueStep {
    bool victory;
    LeagueData::League before, now;
  };
  std::optional<LeagueStep> leagueStep;  // still to be shown
  std::optional<RewardResources> rewardLimits;
  void ShowHighlights();
  static inline int rewardsWaiting = 0;
  float timer_update = 0;
  bool isFilled = false;  // the server has told about the arena
  Ref<TweenPosition> left_slides, right_slides;
  Ref<TweenAlpha> vortex_alpha, side_alpha, camera_alpha;
  Ref<TweenScale> vortex_scale, camera_scale;
};
