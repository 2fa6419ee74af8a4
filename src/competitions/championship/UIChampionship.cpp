/*
 * Turns the championship's data into one state of the screen and shows the dialog that belongs to
 * it. `Set` stores the data and corrects the countdown, `CalculateCurrentState` derives the state
 * from both, and `SetState` shows the dialog and then the counter of players. The sign-up and
 * cancel buttons only queue requests; the screen changes when an answer reaches `Set`.
 * `panel_data` is empty until then, and `SetState` and what it calls read it without a check.
 */
#include "competitions/championship/UIChampionship.h"

#include <cmath>

#include "base/Format.h"
#include "competitions/championship/CardGrids.h"
#include "competitions/championship/ChampionshipRequest.h"
#include "competitions/championship/rewards/RewardRequests.h"
#include "competitions/common/UIChampionshipShedule.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "text/Times.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/layout/ScreenResizer.h"
#include "ui/toolkit/layout/ScreenTool.h"

void UIChampionshipPlayerCounter::Set(const ChampionshipProgress& field, bool with_header) {
  counter->SetText(field.CountersText("56442f", "4d6b00", "9e2c19"));
  isBelowHeader = with_header;
  Place();
}

void UIChampionshipPlayerCounter::OnCreated() {
  Hear(ScreenResizer::OnScreenResize, [this] { Place(); });
}

// Moves the parent, so the whole block goes along. With a safe area 1000 high and a block of 124,
// `room` is 800 and y becomes 400, or 340 below the header.
void UIChampionshipPlayerCounter::Place() {
  Object& block = *object().Parent();
  float room = ScreenTool::ScreenSaveAreaHeight() - block.widget()->Size().y - 76;
  block.position = {0, room / 2 - (isBelowHeader ? 60 : 0)};
}

void UIChampionship::Set(PanelData data) {
  panel_data = std::move(data);
  pedestal->Set(panel_data->rating_list);
  auto told = static_cast<double>(TimeTools::SecondsUntil(panel_data->start));
  // Differences of up to a second are ignored, so the countdown doesn't jump with each answer:
  // 30.4 stays when 30 is told, but becomes 28 when 28 is told.
  if (std::abs(time_to_start - told) > 1) time_to_start = told;
  cardsLeftLabel->SetText(std::to_string(panel_data->cardsLeft));
  // Has to follow the correction of `time_to_start`, which the choice of the state reads.
  SetState(CalculateCurrentState());
  PresentGlow->SetActive(panel_data->hasReward);
}

UIChampionship::ChampionshipState UIChampionship::CalculateCurrentState() const {
  using State = ChampionshipState;
  struct Day {
    State coming, open, signedUp, lost, won;
  };
  // The rows follow the order of `type`, which picks one as `type - 1`. The first day has no lost
  // state of its own: whoever loses it is shown the coming junior day, `day_2j`.
  constexpr Day kDays[] = {
      {State::day_1, State::day_1_no_sign, State::day_1_signed, State::day_2j, State::day_1_win},
      {State::day_2, State::day_2_no_sign, State::day_2_signed, State::day_2_loose, State::day_2_win},
      {State::day_2j, State::day_2j_no_sign, State::day_2j_signed, State::day_2j_loose, State::day_2j_win},
  };
  const PanelData& data = *panel_data;
  // Too few cards outweigh everything else, even a sign-up that has been made.
  if (data.cantRequest == data.kTooFewCards) return State::error_less20;
  if (time_to_start < kStartSeconds && data.status == data.kSignedUp) return State::start;
  // Keeps the index into `kDays` within its three rows.
  if (data.type < data.kQualifying || data.type > data.kJuniors) return State::none;

  const Day& day = kDays[data.type - 1];
  // A finished day counts as won only without a single loss: 5 wins of 5 give `won`, 4 of 5 give
  // `lost`.
  if (data.status == data.kFinished) return data.countWin == data.countAll ? day.won : day.lost;
  if (data.status == data.kSignedUp && data.phase == data.kSignUp) return day.signedUp;
  if (data.status != data.kNotSignedUp) return State::none;
  if (data.phase == data.kSignUp) return day.open;
  if (data.phase == data.kBeforeSignUp && data.type == data.kQualifying && !data.StartsToday()) return State::day_n;
  // A battle that runs without the player looks the same as a day still to come.
  return data.phase == data.kBeforeSignUp || data.phase == data.kBattle ? day.coming : State::none;
}

void UIChampionship::SetState(ChampionshipState state) {
  current_state = state;
  // Comes before the counter, whose place depends on whether the waiting dialog is now active. It
  // may also reset `current_state` to `none`.
  ShowDialogOfState();
  const PanelData& data = *panel_data;
  bool isOn = data.phase == data.kSignUp || data.phase == data.kBattle;
  info_block->SetActive(isOn);
  if (!isOn) return;
  player_in_fight_title->SetTerm(data.phase == data.kSignUp ? "Запись на битву" : "Идет битва");
  player_in_fight_counter->Set(data, !dialog_wait->object().IsActive());
}

void UIChampionship::ShowDialogOfState() {
  using State = ChampionshipState;
  const PanelData& data = *panel_data;
  std::string day = GetDayTitleText(data.type, current_state);
  switch (current_state) {
    case State::day_n: {
      int weekday = TimeTools::GetLocalTimeFromServerTimestamp(data.start).DayOfWeek();
      return ShowSilver(Format(Loc::Get("Чемпионат начнется в пятницу"), StringTools::GetWeekDaysCaseWhen(weekday)));
    }
    case State::start: return ShowStart();
    case State::error_less20: return ShowSilver(Loc::Get("champ_err_20_cards"));
    case State::day_1:
    case State::day_2:
    case State::day_2j: return ShowSilver(WithTimeOfDay("champ_start_today", data.start), day);
    case State::day_1_no_sign:
    case State::day_2_no_sign:
    case State::day_2j_no_sign: return ShowGold(day);
    case State::day_1_signed:
    case State::day_2_signed:
    case State::day_2j_signed: return ShowWait(day, data.countAll, data.type, true);
    case State::day_1_win:
    case State::day_2_win:
    case State::day_2j_win: return ShowSilver(GetWinText(current_state), day);
    case State::day_2_loose:
    case State::day_2j_loose: return ShowSilver(GetLooseText(), day);
    default:
      // `none` and `error_no_more_cards` have no dialog and end here.
      SetCurrentDialog(none);
      Log::WriteError("Championship error: unknown state");
      current_state = State::none;
  }
}

void UIChampionship::SetCurrentDialog(int flags) {
  CompetitionScreen::SetCurrentDialog(flags);
  // The gradient belongs to the footer and disappears with it.
  footer_gradient->SetActive(!(flags & header_footer_hide));
}

void UIChampionship::Refresh() { Queue("championship_main_update", &ChampionshipRequest::SendUpdate); }

// Texts --------------------------------------------------------------------------------------------------------------

std::string UIChampionship::GetDayTitleText(int type, ChampionshipState state) {
  using State = ChampionshipState;
  // The state overrules `type`, by its place in the enum. After a lost first day the type is still
  // the qualifying one, but the state `day_2j` brings the junior title. States such as `start` or
  // `error_less20` name no day and leave `type` as given.
  if (state >= State::day_2j) type = PanelData::kJuniors;
  else if (state >= State::day_2) type = PanelData::kChampions;
  else if (state >= State::day_1 || state == State::day_n) type = PanelData::kQualifying;
  constexpr const char* kTitles[] = {"day_1_title", "day_2_title", "day_2_junior_title"};
  return type >= 1 && type <= 3 ? Loc::Get(kTitles[type - 1]) : "";
}

std::string UIChampionship::GetWinText(ChampionshipState state) {
  switch (state) {
    case ChampionshipState::day_1_win: return Loc::Get("championship_day1_win");
    case ChampionshipState::day_2_win: return Loc::Get("championship_day2_win");
    case ChampionshipState::day_2j_win: return Loc::Get("championship_day2j_win");
    default: return "";
  }
}

std::string UIChampionship::GetLooseText() const {
  int round = panel_data->round();
  // Names the stage at which the player went out, so the number is used as it stands: 8 gives
  // `PartOfFinal(8)`. Zero leaves the stage empty.
  std::string stage = round > 2    ? PartOfFinal(round)
                      : round == 2 ? Loc::Get("ПОЛУФИНАЛА")
                      : round == 1 ? Loc::Get("ФИНАЛА")
                                   : "";
  return Format(Loc::Get("championship_day2_loose"), stage);
}

// Buttons ------------------------------------------------------------------------------------------------------------

void UIChampionship::OnSchedule() {
  PlayClick();
  const PanelData& data = *panel_data;
  int stage = data.type;
  // The data may still describe the first day when the second is due. The timetable then opens at
  // the player's own next stage: with 5 wins of 5 at the champions, with 4 of 5 at the juniors.
  if (stage == data.kQualifying && data.DayToFight() == 2)  // qualified, or else among the juniors
    stage = data.countWin == data.countAll ? data.kChampions : data.kJuniors;
  UIChampionshipShedule::Open({.stage = stage, .time_to_start = data.timeTables});
}

void UIChampionship::OnBattleEnter() {
  PlayClick();
  Queue("championship_main_enter", &ChampionshipRequest::SendBattleEnter);
}

void UIChampionship::OnBattleLeave() {
  PlayClick();
  Queue("championship_main", &ChampionshipRequest::SendCancel);
}

void UIChampionship::OnRating() {
  PlayClick();
  timer_5_sec = kRefreshSeconds;
  Queue("championship_rating", &ChampionshipRatingRequest::Send);
}

void UIChampionship::OnReward() {
  PlayClick();
  timer_5_sec = kRefreshSeconds;
  // A waiting reward is collected straight away; otherwise, and also before the first answer, the
  // request for the reward's panel is sent.
  if (panel_data && panel_data->hasReward)
    Queue("championship_reward", &ChampionshipRewardPanelRequest::SendGetReward, 0);
  else Queue("championship_reward", &ChampionshipRewardPanelRequest::Send);
}

void UIChampionship::OnHelp() { Taps::Help("information_championship", "СПРАВКА_ЧЕМПИОНАТ", "championshipInfo"); }

void UIChampionship::OnCard() {
  PlayClick();
  // Before the first answer the list opens empty.
  PanelOf<UIChampionshipCardList>()->Set({panel_data ? panel_data->cardsLeftList : std::vector<int>()});
  StateMachine::SetState(GameState::ChampionshipCardList);
}
