/*
 * Switches a competition's screen between its views and drives the countdown that belongs to each.
 * A Show method first calls SetCurrentDialog, which toggles the parts by flags and clears
 * TimeUpdateFunction, then fills its dialog if it has one and installs the new countdown. OnFrame
 * passes time_to_start to that function. The countdowns of the silver, gold and waiting views also
 * ask for a periodic Refresh; the start view asks for one when the time is up.
 */
#include "competitions/common/CompetitionScreen.h"

#include <algorithm>
#include <cmath>

#include "app/hud/CommonPanelFooter_v05.h"
#include "app/hud/CommonPanelHeader.h"
#include "base/Format.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "text/Times.h"
#include "ui/toolkit/controls/Taps.h"

void CompetitionScreen::OnFrame() {
  if (auto function = TimeUpdateFunction) function(time_to_start);  // a copy: it may put another in its place
}

void CompetitionScreen::SetCurrentDialog(int flags) {
  // The old countdown would otherwise go on writing into a dialog that is now hidden. A new one
  // must be installed after this call, not before.
  TimeUpdateFunction = nullptr;
  dialog_silver->SetActive(flags & silver);
  dialog_gold->SetActive(flags & gold);
  dialog_wait->SetActive(flags & wait);
  ModerPanel->SetActive(flags & wait);
  start_object->SetActive(flags & start);
  button_bottom_block->SetActive(!(flags & buttons_bottom_hide));
  pedestal_block->SetActive(!(flags & buttons_bottom_hide));
  if (StateMachine::State() != ownState) return;  // a refresh fills it behind another screen, whose bars these are
  if (flags & header_footer_hide) {
    PanelOf<CommonPanelHeader>()->SetActive(false);
    PanelOf<CommonPanelFooter_v05>()->SetActive(false);
  } else {
    ShowPanel<CommonPanelHeader>();
    ShowPanel<CommonPanelFooter_v05>();
  }
}

void CompetitionScreen::OnClose() { Taps::CloseTo({GameState::MainMenu}); }

// The views ----------------------------------------------------------------------------------------------------------

void CompetitionScreen::ShowSilver(const std::string& text, const std::string& title) {
  SetCurrentDialog(silver);
  dialog_silver->Set(text, title, Loc::Get("Расписание"), [this] { OnSchedule(); }, nullptr);
  Count(&CompetitionScreen::TimeUpdate_Title);
}

void CompetitionScreen::ShowGold(const std::string& title, std::function<std::string(double)> text) {
  SetCurrentDialog(gold | info);
  dialog_gold->Set("", title, Loc::Get("Расписание"), [this] { OnSchedule(); }, [this] { OnBattleEnter(); });
  dialog_gold->SetTitleCenter(Loc::Get("В бой"));
  // Set before Count, which calls the countdown at once and so needs goldText.
  goldText = std::move(text);
  Count(&CompetitionScreen::TimeUpdate_WaitBeforeBattle);
}

void CompetitionScreen::ShowWait(const std::string& day, int goal_wins, int type, bool champ) {
  SetCurrentDialog(wait | info | buttons_bottom_hide | header_footer_hide);
  dialog_wait->Set(goal_wins, type, champ);
  dialog_wait_day->SetText(day);
  Count(&CompetitionScreen::TimeUpdate_WaitFight);
}

void CompetitionScreen::ShowStart() {
  SetCurrentDialog(start | header_footer_hide);
  // Installed without Count, so the first look at the time waits for the next frame.
  TimeUpdateFunction = [this](double time) { TimeUpdate_RequestFight(time); };
}

std::string CompetitionScreen::SignUpText(double time) {
  auto seconds = static_cast<std::int64_t>(std::ceil(std::max(time, 0.0)));  // as in the windows over it
  // With 59.2 seconds left, the count is 60, which gives 1 minute and 0 seconds. Whole hours are
  // dropped by the remainder.
  return Format(Loc::Get("Идет запись на бой! До боя осталось 0_1"), seconds / 60 % 60,
                StringTools::TwoCharInt(static_cast<int>(seconds % 60)));
}

std::string CompetitionScreen::WithTimeOfDay(const char* term, int moment) {
  DateTime local = TimeTools::GetLocalTimeFromServerTimestamp(moment);
  return Format(Loc::Get(term), local.Hour(), StringTools::TwoCharInt(local.Minute()));
}

// The countdowns -----------------------------------------------------------------------------------------------------

void CompetitionScreen::Count(void (CompetitionScreen::*function)(double)) {
  TimeUpdateFunction = std::bind_front(function, this);
  // Fills the dialog now rather than a frame later.
  OnFrame();
}

void CompetitionScreen::TimeUpdate_Title(double time) {
  struct Unit {
    int seconds;
    std::string (*word)(std::int64_t);
  };
  constexpr Unit kUnits[] = {{24 * 3600, StringTools::GetProperNumeralString_Days},
                             {3600, StringTools::GetProperNumeralString_Hours},
                             {60, StringTools::GetProperNumeralString_Minutes},
                             {1, StringTools::GetProperNumeralString_Seconds}};
  auto seconds = static_cast<std::int64_t>(time);
  // Finds the largest unit that fits: 5400 seconds are counted in hours. The floor of 1 makes the
  // loop stop at seconds even when no time is left.
  const Unit* unit = kUnits;
  while (unit->seconds > std::max<std::int64_t>(seconds, 1)) ++unit;
  // Integer division rounds down, so 5400 seconds give 1 hour, or with roundsUp (5400 + 3599) /
  // 3600 = 2.
  std::int64_t count = (seconds + (roundsUp ? unit->seconds - 1 : 0)) / unit->seconds;
  dialog_silver->SetTitleTopBottom(std::to_string(count), unit->word(count));
  TimeUpdate_5secUpdate();
}

void CompetitionScreen::TimeUpdate_WaitBeforeBattle(double time) {
  TimeUpdate_5secUpdate();
  dialog_gold->SetText(goldText(time));
}

void CompetitionScreen::TimeUpdate_WaitFight(double time) {
  auto seconds = static_cast<std::int64_t>(time);
  dialog_wait->SetTime(fmt::format("{:02}:{:02}", seconds / 60 % 60, seconds % 60));
  // Runs on every frame below the limit for as long as this function stays installed.
  if (seconds < kStartSeconds) {
    OnWaitOver();
    anim_start->Play();
  }
  TimeUpdate_5secUpdate();
}

void CompetitionScreen::TimeUpdate_RequestFight(double time) {
  if (time <= 0) Refresh();
}

void CompetitionScreen::TimeUpdate_5secUpdate() {
  // The state is tested first, so the timer isn't asked while another screen is in front.
  if (StateMachine::State() != ownState || !timer_5_sec.Every(kRefreshSeconds)) return;
  Log::Write("Update5_sec");
  Refresh();
}
