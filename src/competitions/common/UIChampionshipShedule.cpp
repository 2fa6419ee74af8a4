/*
 * Fills a window with the starts of a competition, grouped by local day, and fits its frame to
 * them. `Open` hands the data to `Set` before it changes the state. `Set` sorts the starts, builds
 * the lines anew through `AddLine`, and aligns them once at the end.
 */
#include "competitions/common/UIChampionshipShedule.h"

#include <algorithm>
#include <optional>

#include "base/Format.h"
#include "base/Utf8.h"
#include "engine/layout/Layout.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "text/Times.h"
#include "ui/toolkit/controls/Taps.h"

void UIChampionshipShedule::Open(PanelData data) {
  PanelOf<UIChampionshipShedule>()->Set(std::move(data));
  StateMachine::SetState(GameState::ChampionshipShedule);
}

void UIChampionshipShedule::Set(PanelData data) {
  panel_data = std::move(data);
  // Sorting puts the starts of one day side by side; the loop below compares each day only with
  // the one before it.
  std::ranges::sort(panel_data.time_to_start);
  // `exchange` leaves the list empty, so `AddLine`, which takes the height from the list's size,
  // begins at the top again.
  for (const Ref<UIScheduleElement>& line : std::exchange(scheduleElements, {})) line->object().Destroy();
  title->SetTerm(panel_data.battleType == BattleType::ClanWar ? "clanWar_shedule_top" : "championship_shedule_top");
  note->SetTerm(panel_data.time_to_start.size() > 1 ? "schedule_choice_note" : "schedule_note");

  std::optional<DateTime> day;
  for (int start : panel_data.time_to_start) {
    DateTime local = TimeTools::GetLocalTimeFromServerTimestamp(start);
    // The empty optional equals no date, so the first start gets a heading too.
    if (std::exchange(day, local.Date()) != local.Date())
      AddLine<UIScheduleDayElement>("day", utf8text::Upper(StringTools::GetWeekDays(local.DayOfWeek())));
    auto& line = AddLine<UIScheduleTimeElement>("time", LineText());
    line.Time->SetText(fmt::format("{:02}:{:02}", local.Hour(), local.Minute()));
    // With the default delay of 60, a start turns grey when it is more than a minute past.
    bool isPast = static_cast<double>(TimeTools::SecondsUntil(start)) + grayTimeDelaySec < 0;
    line.Name->color = line.Time->color = Color::Hex(isPast ? 0x808080 : 0xffffff);
  }
  layout->InitLayoutFromScene();
  layout->Align();
  // Read after `Align`, so that the height covers the new lines.
  frame->SetHeight(frameHeight + layout->container().Height());
}

template <class Line>
Line& UIChampionshipShedule::AddLine(const char* templateName, const std::string& name) {
  Line& line = Layout::Make<Line>(layout->object(), "UIChampionshipShedule", templateName);
  line.object().position.y = -1000.f * static_cast<float>(scheduleElements.size());  // the layout sorts by height
  line.Name->SetText(name);
  scheduleElements.emplace_back(line);
  return line;
}

std::string UIChampionshipShedule::LineText() const {
  int stage = panel_data.stage;
  if (panel_data.battleType == BattleType::ClanWar)
    return Loc::Get("Битва кланов") + " – " + Format(Loc::Get("День 0"), stage);
  return Loc::Get(stage == 3 ? "day_2_junior_title" : stage == 2 ? "day_2_title" : "day_1_title");
}

void UIChampionshipShedule::OnClose() { Taps::CloseTo({GameState::ChampionshipEnter, GameState::ClanWar}); }
