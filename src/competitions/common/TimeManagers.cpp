/*
 * Turns the last schedule received for the championship and the clan war into menu marks, banners
 * and calls into battle. `UpdateTimeData` replaces the stored schedule and passes the seconds left
 * to the menu's countdown; the two `OnFrame` methods then poll that schedule through the shared
 * `ScheduleWatcher`. Each manager has a static watcher of its own, so a call or reminder of one
 * competition doesn't use up the other's. The `Take` methods record that they answered true, so
 * ask them only when the answer will be acted on.
 */
#include "competitions/common/TimeManagers.h"

#include <cmath>
#include <utility>
#include <vector>

#include "app/hud/CommonGameNotification.h"
#include "app/services/MenuCountdowns.h"
#include "base/Format.h"
#include "competitions/championship/ChampionshipRequest.h"
#include "competitions/clan_war/ClanWarRequest.h"
#include "data/Lessons.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "net/Queue.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "text/Times.h"

namespace {

std::string Invitation(const char* beginning) {
  return Format("{0}\n{1}", Loc::Get(beginning), Loc::Get("Успейте записаться на битву"));
}

/// It may have waited in line while the player fought elsewhere, or hung there while the phone slept.
void DropLateInvitation(const ScheduleWatcher& watcher, CommonGameNotification::Type type) {
  if (!watcher.IsTooLateToSignUp()) return;
  if (Ref<CommonGameNotification> banner = BuiltPanelOf<CommonGameNotification>()) banner->Withdraw(type);
}

}  // namespace

// The start time is the key of a call: `exchange` stores it and tells whether it differs from the
// one called for before. With a start of 1000, the first frame after that moment finds 0 and
// returns true, the next finds 1000 and returns false. A later start, such as the second day's,
// calls again.
bool ScheduleWatcher::TakeCall() {
  bool hasBegun = panel_data && panel_data->status == CompetitionTimes::kSignedUp &&
                  TimeTools::SecondsUntil(panel_data->start) <= 0;
  return hasBegun && std::exchange(calledFor, panel_data->start) != panel_data->start;
}

// `last_status_notification` begins at the largest float, so it is the absolute difference that
// lets the first reminder through; a signed one would be hugely negative. The time is stored only
// after both checks pass, so a reminder held back by the tutorial doesn't begin the hour's pause.
bool ScheduleWatcher::TakeReminder() {
  constexpr double kPause = 3600;
  if (!FightAtProgress() || TutorialMenuBlocker::IsBlocked(TutorialMenuBlocker::Notifications)) return false;
  if (std::abs(last_status_notification - Clock::Real()) <= kPause) return false;
  last_status_notification = Clock::Real();
  return true;
}

// A start of 0 counts as unknown, not as long past. Without any schedule the answer is false, so
// no banner is withdrawn before the first update.
bool ScheduleWatcher::IsTooLateToSignUp() const {
  if (!panel_data) return false;
  bool hasBegun = panel_data->start != 0 && TimeTools::SecondsUntil(panel_data->start) <= 0;
  return hasBegun || !FightAtProgress();
}

// `lastPhase` is included: 0 gives dates only before sign-up, 1 also while it runs. `IsAwaited`
// comes first because it checks that there is a schedule to read.
std::vector<int> ScheduleWatcher::NextDates(int lastPhase) const {
  return IsAwaited() && panel_data->phase <= lastPhase ? panel_data->timeTables : std::vector<int>();
}

// Writes `seconds` even when it returns false; it is 0 then.
bool ScheduleWatcher::GetLastDate(int& seconds) const {
  seconds = panel_data ? panel_data->startTimeLastBattle : 0;
  return seconds != 0;
}

// The championship ---------------------------------------------------------------------------------------------------

void ChampionshipTimeManager::UpdateTimeData(const JSONObject& champ, bool champToday) {
  // Only the schedule is replaced. `calledFor` and the time of the last reminder stay, so an
  // update with the same start neither calls nor reminds again.
  watcher.panel_data.emplace(champ);
  mark_champ_today = champToday;
  champ_reward = champ.ContainsKey("champReward");
  MenuCountdowns::Championship().UpdateTimeData(TimeTools::SecondsUntil(watcher.panel_data->start));
}

std::string ChampionshipTimeManager::GetNotifText() {
  switch (watcher.panel_data ? watcher.panel_data->type : 0) {
    case 1: return Invitation("Начинается Отборочный Этап");
    case 2: return Invitation("Начинается Битва Чемпионов");
    case 3: return Invitation("Начинается Битва Юниоров");
    default: return "";
  }
}

std::string ChampionshipTimeManager::GetNotifTitle() {
  int type = watcher.panel_data ? watcher.panel_data->type : 0;
  return type == 1 ? Loc::Get("champ_notification_1") : type == 2 || type == 3 ? Loc::Get("champ_notification_2") : "";
}

void ChampionshipTimeManager::OnFrame() {
  if (watcher.TakeCall()) RequestOf<ChampionshipRequest>()->CallIn();
  if (watcher.TakeReminder()) {
    Ref<CommonGameNotification> banner = PanelOf<CommonGameNotification>();
    banner->SetChamp(GetNotifText(), GetNotifTitle());
    banner->ShowGameNotifications();
    Log::Write("ChampionshipTimeManager: on screen notif");
  }
  // Comes after the reminder, so an invitation made while the phase still says sign-up, though the
  // start has passed, is withdrawn in the same frame.
  DropLateInvitation(watcher, CommonGameNotification::CHAMP);
  UIMainMenu* menu = UIMainMenu::inst.get();
  if (!menu) return;
  // A fight that waits for the player counts more than one that is to come today, and that more than a reward.
  bool showsToday = mark_champ_today && !FightAtProgress();
  menu->labelChampionship->object().Parent()->SetActive(FightAtProgress() || mark_champ_today || champ_reward);
  menu->spriteChampionshipPlus->SetActive(!showsToday);
  if (showsToday) menu->labelChampionship->SetText("!");
}

// The clan war -------------------------------------------------------------------------------------------------------

void ClanWarTimeManager::UpdateTimeData(const JSONObject& clanWar) {
  watcher.panel_data.emplace(clanWar);
  MenuCountdowns::ClanWar().UpdateTimeData(TimeTools::SecondsUntil(watcher.panel_data->start));
}

bool ClanWarTimeManager::OnProbation() { return watcher.panel_data && watcher.panel_data->cantRequest == 3; }

// The 210 seconds shift only the times written to the log; the starts are returned as they are.
std::vector<int> ClanWarTimeManager::GetNextDates() {
  constexpr int kNoticeAhead = 210;
  std::vector<int> starts = watcher.NextDates(CompetitionTimes::kSignUp);
  std::string told;
  for (int start : starts)
    told += (told.empty() ? "" : " && ") +
            StringTools::CookDateTimeString(TimeTools::GetLocalTimeFromServerTimestamp(start) - kNoticeAhead);
  if (!starts.empty()) Log::WriteToScreen("ClanWarTimeManager.GetDates: {0}", told);
  return starts;
}

std::string ClanWarTimeManager::GetNotifText() {
  return watcher.panel_data ? Invitation("Начинается Битва Кланов") : "";
}

std::string ClanWarTimeManager::GetNotifTitle() {
  int day = watcher.panel_data ? watcher.panel_data->type : 0;
  return day == 1 || day == 2 ? Format("{0} - {1}", Loc::Get("Битва кланов"), Format(Loc::Get("День 0"), day)) : "";
}

void ClanWarTimeManager::OnFrame() {
  if (watcher.TakeCall()) RequestOf<ClanWarRequest>()->CallIn();
  DropLateInvitation(watcher, CommonGameNotification::CLANWAR);
  // `TakeReminder` must stay last: it uses up the hour, which a player without a clan or on
  // probation shouldn't spend.
  if (!Player::inClan() || OnProbation() || !watcher.TakeReminder()) return;
  Ref<CommonGameNotification> banner = PanelOf<CommonGameNotification>();
  banner->SetClanWar(GetNotifText(), GetNotifTitle());
  banner->ShowGameNotifications();
  Log::Write("CLANWARTimeManager: on screen notif");
}
