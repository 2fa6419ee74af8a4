/*
 * Shows how a championship fight ended, on top of the general reward screen. `Set` with an answer
 * prepares that screen, reports the gains and passes its data to the other `Set`, which makes the
 * cups and the text. `Open` then changes the state, and `OnEnabled` starts the timer and marks the
 * cups, so the data has to be set before the panel opens. When the timer runs out, the
 * championship's state is asked for again and decides where the player goes.
 */
#include "competitions/championship/UIChampionshipReward.h"

#include <algorithm>
#include <ranges>

#include "base/Format.h"
#include "competitions/championship/ChampionshipRequest.h"
#include "competitions/championship/UIChampionship.h"
#include "engine/scene/Clock.h"
#include "fight/screen/table/UIFight.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/AnalyticManager.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

void UIChampionshipRewardCup::Set(CupStatus status, bool win_status) {
  mark_win->SetActive(status == CupStatus::win);
  mark_loose->SetActive(status == CupStatus::loose);
  mark_none->SetActive(status == CupStatus::none);
  mark_win_anim->SetActive(status == CupStatus::anim_win);
  if (status == CupStatus::anim_win) StartAnimWin();
  // While nothing is lost, each played cup glows as won. After a loss the cups won earlier change
  // to the other glow, and the lost one has none.
  glow_win->SetActive(win_status && status != CupStatus::none);
  glow_loose->SetActive(!win_status && status == CupStatus::win);
}

Routine UIChampionshipRewardCup::StartAnimWin() {
  mark_win_anim->ResetAll();
  mark_win_anim->SetStarState(false);
  co_await Seconds{0.05};
  mark_win_anim->PlayNewStar();
}

UIChampionshipReward::PanelData::PanelData(const JSONObject& response)
    : ChampionshipProgress(response.GetObject("champ")),
      uniqueId(response.GetObject("pvp").GetString("uniqueId")),
      timeToChoose(response.GetObject("champ").GetInt("timeToChoose")),
      cantRequest(response.GetObject("champ").GetInt("cantRequest")),
      type(response.GetObject("champ").GetInt("type")),
      cur_time(Clock::Real()) {}

void UIChampionshipReward::Open() {
  StateMachine::SetState(GameState::ChampionshipReward);
  if (Ref<UIReward_v03> screen = PanelOf<UIReward_v03>(); screen->reward_was_set) screen->StartReward();
}

void UIChampionshipReward::Set(const JSONObject& response) {
  PanelData data(response);
  // An answer without a reward still fills this panel, but leaves the reward screen alone.
  if (JSONObject reward = response.GetObject("pvp").GetObject("reward")) {
    Ref<UIReward_v03> screen = PanelOf<UIReward_v03>();
    // The ids must be compared before the last line of this method stores the new one.
    if (data.uniqueId != GetUniqueId()) screen->rewardHash = {};  // the table has just prepared the same, without cups
    // The lambda keeps its own copy, since `data` is moved away at the end.
    screen->AddCustomSet([data](RewardData& shown) {
      UIReward_v03::SetFightStatus(shown, data.status(), false);
      shown.is_epic_win = data.status() && data.IsChampion();
    });
    screen->Set(reward, RewardSource::ChampionshipFight);
    if (AnalyticManager::ValidateId("ChampionshipReward" + data.uniqueId))
      for (auto [currency, key] :
           {std::pair{Currency::silver, "silver"}, {Currency::gold, "gold"}, {Currency::exphero, "userExp"}})
        AnalyticManager::ResourceGet(ItemType::Champ, "Champ Fight", currency, reward.GetInt(key), 1);
  }
  Set(std::move(data));
}

void UIChampionshipReward::Set(PanelData data) {
  panel_data = std::move(data);
  Init(panel_data->countAll);
  // The player goes on only with every fight won and cards left. The timer also needs a fight to
  // come: after 5 of 5 it stays hidden.
  bool goesOn = panel_data->status() && panel_data->cantRequest != ChampionshipData::kCardsUsedUp;
  timer_block->SetActive(goesOn && panel_data->countFight < panel_data->countAll);
  description_label->SetText(ProgressText());
  if (goesOn && panel_data->countWin != panel_data->countAll) ReportProgress();
}

std::string UIChampionshipReward::ProgressText() const {
  if (!panel_data->status()) return Loc::Get("Вы покидаете Чемпионат");
  if (panel_data->cantRequest == ChampionshipData::kCardsUsedUp)
    return Loc::Get("Вы потратили все карты и покидаете чемпионат");
  // The text names the stage reached by the win, so the number is halved: 8 gives
  // `PartOfFinal(4)`, 4 the semi-final and 2 the final.
  int round = panel_data->round();
  return round > 4    ? Format(Loc::Get("Вы прошли в 1_0 ФИНАЛА"), PartOfFinal(round / 2))
         : round == 4 ? Loc::Get("Вы прошли в ПОЛУФИНАЛ")
         : round == 2 ? Loc::Get("Вы прошли в ФИНАЛ")
                      : "";
}

void UIChampionshipReward::ReportProgress() const {
  if (!AnalyticManager::ValidateId("ChampionshipNext" + panel_data->uniqueId)) return;
  // Only the phase is taken from the championship's screen, which may not have been built or
  // filled yet.
  Ref<UIChampionship> screen = BuiltPanelOf<UIChampionship>();
  if (!screen || !screen->Panel_data())
    return Log::WriteError("UIChampionship panel_data is null. Can't send AnalyticsService");
  AnalyticManager::ChampionshipProgress(screen->Panel_data()->phase, panel_data->Stage());
}

void UIChampionshipReward::Init(int count) {
  constexpr int kMostCups = 32;
  constexpr float kStep = 94;
  count = std::clamp(count, 0, kMostCups);
  cups.Show(std::views::iota(0, count), [&](UIChampionshipRewardCup& cup, int i) {
    // Centres the row around zero: three cups stand at -94, 0 and 94.
    cup.object().position = {(static_cast<float>(i) - static_cast<float>(count - 1) / 2) * kStep, 0};
  });
}

void UIChampionshipReward::SetCupStatuses() {
  using enum UIChampionshipRewardCup::CupStatus;
  const PanelData& data = *panel_data;
  cups_root->SetActive(!data.IsChampion());
  champion_mark->SetActive(data.IsChampion());
  // Fights count from 1, cups from 0. With `countFight` at 3, the first two cups are won, since a
  // loss would have ended the run; the third shows the latest result and the rest are still open.
  for (int fight = 1; fight <= cups.Count(); ++fight) {
    auto last = data.status() ? anim_win : loose;
    cups.At(fight - 1).Set(fight < data.countFight ? win : fight == data.countFight ? last : none, data.status());
  }
}

void UIChampionshipReward::OnEnabled() {
  if (!panel_data) return;
  choose_timer->OnTimeEdge = [this] { OnCloseScreen(); };
  // The time since the answer is taken off: of 30 seconds told, 26 are left if the panel opens 4
  // seconds later.
  choose_timer->Set(static_cast<float>(panel_data->timeToChoose - (Clock::Real() - panel_data->cur_time)), true);
  description_label->SetActive(true);  // the safe may have hidden it
  // Marked here rather than in `Set`, so the star of a new win plays as the panel appears.
  SetCupStatuses();
  PanelOf<UIFight>()->HideHeaderFooter();
}

/// A finished fight leaves with its result, also where a profile opens from there: that would keep the table behind it.
void UIChampionshipReward::OnDisabled() {
  if (Ref<UIFight> table = ShownPanelOf<UIFight>(); table && table->FightWasFinishedActualy) table->SetActive(false);
}

Routine UIChampionshipReward::OnCloseScreen() {
  co_await Seconds{0.5};
  OnCloseScreenRequest();
}

void UIChampionshipReward::OnCloseScreenRequest() { ChampionshipRequest::Open(); }
