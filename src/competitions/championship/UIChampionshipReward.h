#pragma once

#include <optional>
#include <string>

#include "competitions/championship/ChampionshipData.h"
#include "competitions/common/UIChampionshipChooseTimer.h"
#include "engine/layout/Layout.h"
#include "fight/lobby/StarsIllumination.h"
#include "shell/PanelPool.h"

/// One fight of the day: won, lost or still to come.
class UIChampionshipRewardCup : public Component {
public:
  enum class CupStatus { none, win, loose, anim_win };

  Ref<Object> mark_win, mark_loose, mark_none, glow_win, glow_loose;
  Ref<StarsIllumination> mark_win_anim;
  FIELDS(UIChampionshipRewardCup, mark_win, mark_loose, mark_none, glow_win, glow_loose, mark_win_anim)

  /// `win_status`: the player has won every fight so far.
  void Set(CupStatus status, bool win_status);

private:
  Routine StartAnimWin();
};

/// Lies over the reward of a championship's fight: a cup for each fight of the day, how far the player has come, and
/// the time left for the next choice of cards.
class UIChampionshipReward : public Component, public UIRootNode {
public:
  struct PanelData : ChampionshipProgress {
    std::string uniqueId;
    int timeToChoose = 0, cantRequest = 0, type = 0;
    double cur_time = 0;  // real seconds, when the answer came

    PanelData() = default;
    explicit PanelData(const JSONObject& response);
    bool status() const { return countWin == countFight; }
    bool IsChampion() const { return countWin == countAll && type == ChampionshipData::kChampions; }
  };

  Ref<Object> cups_root, timer_block, champion_mark;
  Ref<Label> description_label;
  Ref<UIChampionshipChooseTimer> choose_timer;
  FIELDS(UIChampionshipReward, cups_root, timer_block, champion_mark, description_label, choose_timer)

  std::optional<PanelData> panel_data;
  Rows<UIChampionshipRewardCup> cups{cups_root, "UIChampionshipReward", "cup"};

  /// Shows what `Set` has prepared.
  static void Open();
  /// An answer with "champ" and "pvp"; it prepares the reward screen too.
  void Set(const JSONObject& response);
  void Set(PanelData data);
  void Init(int count);
  void SetCupStatuses();
  std::string GetUniqueId() const { return panel_data ? panel_data->uniqueId : "not_init"; }

  Routine OnCloseScreen();
  void OnCloseScreenRequest();
  void OnEnabled() override;
  void OnDisabled() override;

private:
  std::string ProgressText() const;
  void ReportProgress() const;
};
