#pragma once

#include <optional>
#include <string>
#include <vector>

#include "data/LeagueData.h"
#include "engine/widgets/Controls.h"
#include "fight/lobby/FightLimits.h"
#include "fight/lobby/GateLobby.h"
#include "fight/lobby/LeagueChanging.h"
#include "fight/lobby/StarsIllumination.h"
#include "fight/lobby/TournamentRatingPlayer.h"
#include "fight/lobby/UIFrozenArena.h"
#include "reward/screen/RewardResources.h"

/// The arena: the player's league and its stars, and the gate behind which an opponent is found.
class UIFightWait_v02 : public GateLobby {
public:
  struct PanelData {
    std::vector<TournamentRatingPlayer> rating_list;
    std::string season;
    std::string seasonRewardMessage;  // shows beside the rewards
    int bestsCount = 0;
    bool iceArena = false;
    int iceArenaRewardType = 0;  // of UIFightWait_IceArenaLimits

    PanelData() = default;
    explicit PanelData(const JSONObject& answer);
  };

  static inline bool find_process = false;         // searches
  static inline bool fight_enter_process = false;  // the gate opens
  static inline bool isStarProcess = false;        // stars of the last fight come or go

  Ref<Object> normal_league_obj, legend_league_obj;
  Ref<Label> leagui_value, legend_rate;
  Ref<Sprite> league_avatar, league_avatar_old;
  Ref<Widget> league_hint;  // a hint below it leaves the emblem and its words free
  std::vector<Ref<StarsIllumination>> stars_illum;
  Ref<LeagueChanging> league_changing;
  Ref<UIFightWait_Limits> limits;
  Ref<UIFrozenArena> iceArena;
  Ref<UIArenaPumpkinsReward> halloweenReward;
  Ref<Label> rewards_btn_highlight, rewards_bubble_text;
  Ref<Object> rewards_badge, rewards_tutorial_bubble, rewards_btn;
  FIELDS(UIFightWait_v02, normal_league_obj, legend_league_obj, leagui_value, legend_rate, league_avatar,
         league_avatar_old, league_hint, stars_illum, league_changing, limits, iceArena, halloweenReward,
         rewards_btn_highlight, rewards_bubble_text, rewards_badge, rewards_tutorial_bubble, rewards_btn, OnCenter,
         OnRewards, OnInfo, OnRating, OnTopRating, OnLeague, OnLegendLeague, OnResourceLimits)

  PanelData panel_data;

  UIFightWait_v02() : GateLobby(find_process, fight_enter_process) {}

  void Set(PanelData data);
  /// After a fight: the stars change before the player's eyes when the arena shows next.
  void SetLeagueChanging(bool was_v, const LeagueData::League& old_l, const LeagueData::League& new_l);
  /// What the last fight has brought flies into the header when the arena shows next.
  void SetReward(const RewardResources& res) { rewardLimits = res; }
  /// With the next season the player has another league.
  static void NoteSeasonEnd(std::int64_t moment);
  /// How many rewards wait.
  static void SetHighlights(int rewards);
  /// An opponent is found.
  static void FightEnter();

  void OnCenter();
  void OnRewards();
  void OnInfo();
  void OnRating();
  Routine OnTopRating();
  void OnLeague();
  void OnLegendLeague();
  void OnResourceLimits();

  void OnEnabled() override;

private:
  void AskForOpponent() override;
  void ShowStage(Stage stage) override;
  void SetCancelButton(bool state) override;
  void ShowHighlights();
  void ShowLeague();
  void SetStars(const LeagueData::League& league);
  void ShowLimits(int goldMore, int silverMore);
  void LimitsToHeader();
  Routine ShowLastFight();

  struct LeagueStep {
    bool victory;
    LeagueData::League before, now;
  };
  std::optional<LeagueStep> leagueStep;  // still to be shown
  std::optional<RewardResources> rewardLimits;
  static inline int rewardsWaiting = 0;
  static inline std::int64_t seasonEnd = 0;
  bool isFilled = false;  // the server has told about the arena
};
