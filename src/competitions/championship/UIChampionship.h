/*
 * Keeps the championship's screen and the counter of players that it places. The screen holds the
 * latest data and the state derived from it, and both are replaced through `Set`. Dialogs and
 * timers come from `CompetitionScreen`, which this class steers through its overrides.
 */
#pragma once

#include <optional>
#include <string>

#include "competitions/championship/ChampionshipData.h"
#include "competitions/common/CompetitionScreen.h"
#include "fight/lobby/UIFightTournamentRatingPedestal.h"

/// How many players still fight, have won through and are out. It places its parent at the top of the screen.
class UIChampionshipPlayerCounter : public Component {
public:
  Ref<Label> counter;
  FIELDS(UIChampionshipPlayerCounter, counter)

  void Set(const ChampionshipProgress& field, bool with_header);
  void OnCreated() override;

private:
  void Place();
  // Remembered from the last `Set`, so that a resize can place the block again without new data.
  bool isBelowHeader = true;
};

/// The championship's stadium: when the next battle begins, the sign-up, the wait, and how the day has ended.
class UIChampionship : public CompetitionScreen {
public:
  using PanelData = ChampionshipData;
  using ChampionshipDialog = Dialog;
  // The order matters: `GetDayTitleText` finds the day by comparing with `day_1`, `day_2` and
  // `day_2j`. A new state of a day has to stand within that day's group.
  enum class ChampionshipState {
    none,
    day_n,
    start,
    error_less20,
    error_no_more_cards,
    day_1,
    day_1_no_sign,
    day_1_signed,
    day_1_win,
    day_2,
    day_2_no_sign,
    day_2_signed,
    day_2_loose,
    day_2_win,
    day_2j,
    day_2j_no_sign,
    day_2j_signed,
    day_2j_loose,
    day_2j_win,
  };

  Ref<Object> info_block, footer_gradient, PresentGlow;
  Ref<Label> player_in_fight_title, cardsLeftLabel;
  Ref<UIChampionshipPlayerCounter> player_in_fight_counter;
  Ref<UIFightTournamentRatingPedestal> pedestal;
  FIELDS(UIChampionship, info_block, footer_gradient, PresentGlow, player_in_fight_title, cardsLeftLabel,
         player_in_fight_counter, pedestal, OnRating, OnReward, OnHelp, OnCard)

  ChampionshipState current_state = ChampionshipState::none;

  UIChampionship() : CompetitionScreen(GameState::ChampionshipEnter, false) {}

  /// None before the first answer.
  const PanelData* Panel_data() const { return panel_data ? &*panel_data : nullptr; }
  void Set(PanelData data);
  ChampionshipState CalculateCurrentState() const;
  // Needs data from an earlier `Set`.
  void SetState(ChampionshipState state);
  void SetCurrentDialog(int flags) override;

  static std::string GetDayTitleText(int type, ChampionshipState state);
  static std::string GetWinText(ChampionshipState state);
  std::string GetLooseText() const;

  void OnSchedule() override;
  void OnBattleEnter() override;
  void OnBattleLeave() override;
  void OnRating();
  void OnReward();
  void OnHelp();
  void OnCard();

private:
  void Refresh() override;
  // Switches to `start` on the client's own countdown, without asking the server; the stored data
  // stays as it is.
  void OnWaitOver() override { SetState(ChampionshipState::start); }
  void ShowDialogOfState();

  // Empty until the first answer. `OnReward` and `OnCard` allow for that.
  std::optional<PanelData> panel_data;
};
