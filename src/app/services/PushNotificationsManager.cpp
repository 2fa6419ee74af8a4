/*
 * Plans the phone's notices anew and keeps a list of them in `saved_data`. `OnFrame` opens a gate
 * at intervals, and `SetAllNotifications` closes it, clears the old plan and lets a `NoticePlan`
 * make the next. Battles are planned at their exact moment or dropped, while notices that go
 * through `Fitted` move to a free hour of the day. Both end in `Schedule`, whose entries later
 * notices must keep clear of.
 */
#include "app/services/PushNotificationsManager.h"

#include <algorithm>
#include <cstdlib>

#include "app/services/NoticeCategory.h"
#include "base/Format.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "engine/system/SettingsStore.h"
#include "platform/Notifications.h"
#include "shell/Log.h"
#include "shell/SaveManager.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "text/Times.h"

namespace {

constexpr const char* kTitle = "Dornvale";
constexpr int kMorning = 10, kEvening = 21;  // notices come from the one hour up to the other
constexpr std::int64_t kApart = 3 * 3600;
constexpr std::int64_t kBeforeBattle = 210, kAfterBattle = 3600;
constexpr std::int64_t kTooSoon = 5 * 60;  // the player is still here
constexpr int kTournamentLevel = 4;

using enum NoticeCategory::Category;

// A switch that was never touched counts as on. The number comes from `NoticeCategory`, so
// reordering that enum would tie stored switches to other kinds.
bool IsOn(int number) {
  return SettingsStore::GetInt(std::string(SaveManager::Keys::Notification) + std::to_string(number), 1) == 1;
}

// Moves a time forward, never back: 08:15 becomes 10:00 of the same day, 21:30 becomes 10:00 of
// the next, and 20:59 stays.
DateTime FixTimeToScopes(DateTime time) {
  if (time.Hour() < kMorning) return time.Date() + kMorning * 3600;
  if (time.Hour() >= kEvening) return time.Date() + (24 + kMorning) * 3600;
  return time;
}

// Finds a planned notice less than three hours away on either side; a distance of exactly three
// hours is free.
auto TooNear(DateTime time) {
  return std::ranges::find_if(PushNotificationsManager::saved_data,
                              [time](const auto& other) { return std::abs(other.time - time) < kApart; });
}

bool TimeIsFree(DateTime time) { return TooNear(time) == PushNotificationsManager::saved_data.end(); }

// With a notice at 12:00, a wish for 13:00 moves to 15:00. With one at 19:00, a wish for 20:00
// would land on 22:00 and so goes to 10:00 the next day. Each step leads to a later time, so the
// loop ends once the planned notices are passed.
DateTime MoveTimeToNextFree(DateTime time) {
  while (!TimeIsFree(time)) time = FixTimeToScopes(TooNear(time)->time + kApart);
  return time;
}

void SaveNotification(const NotificationData& data) { PushNotificationsManager::saved_data.push_back(data); }

DateTime Local(std::int64_t serverTime) { return TimeTools::GetLocalTimeFromServerTimestamp(serverTime); }

}  // namespace

/// One pass over all kinds of notices. Each sees those that were planned before it.
struct NoticePlan {
  using Code = NotificationData::Code;
  const NoticeSources& sources = NoticeSources::all;
  DateTime now = TimeTools::LocalNow();

  // The order is a priority: battles cannot move and go first, and the later kinds fit themselves
  // around what is already taken.
  void Make() {
    SetNotificationChampionship();
    SetNotificationClanWar();
    SetNotificationTournament();
    SetNotificationTimerComplete();
    SetNotificationRaidFinished();
    SetNotificationDailyGift();
    SetNotificationChampionshipEnd();
    SetNotificationClanWarEnd();
    SetNotificationLeagueReward();
  }

private:
  static bool FightsForClan() { return Player::inClan() && !Player::clanUser.probation; }

  /// A player who is in the game needs no notice for the next minutes.
  bool Check5Min(DateTime time) const {
    // A time already past gives a negative interval and so false here; callers check for the past
    // themselves.
    std::int64_t interval = time - now;
    return PushNotificationsManager::hasFocus && interval >= 0 && interval < kTooSoon;
  }

  void Battles(Code code, const std::vector<std::int64_t>& starts, const char* text) {
    for (std::int64_t start : starts) {
      if (code == Code::ClanWar) Log::WriteToScreen("Setnotif CLANWAR?");
      DateTime time = Local(start) - kBeforeBattle;
      // A battle's notice is not moved, as it would then miss the start. A battle at 18:00 is
      // announced at 17:56:30, but one at 10:00 would need 9:56:30 and gets no notice.
      if (FixTimeToScopes(time) != time) continue;
      if (Check5Min(time)) return;
      if (time < now) continue;
      if (code == Code::ClanWar)
        Log::WriteToScreen("Setnotif CLANWAR on time: {0}, interval in min {1}", StringTools::CookDateTimeString(time),
                           (time - now) / 60.0);
      Schedule(code, time, time, Loc::Get(text));
    }
  }

  void SetNotificationChampionship() {
    if (IsOn(ChampionshipStart)) Battles(Code::Championship, sources.championshipBattles(), "Чемпионат начинается");
  }

  void SetNotificationClanWar() {
    if (IsOn(ClanWarStart) && FightsForClan())
      Battles(Code::ClanWar, sources.clanWarBattles(), "Битва Кланов начинается!");
  }

  void SetNotificationTournament() {
    NoticeSources::Tournament round = sources.tournament();
    if (PanelData::current.level <= kTournamentLevel || round.start == 0) return;
    if (!round.hasStarted) {
      // The wish may move by hours, so it is fitted first to see whether it still falls within the
      // round. `Fitted` finds the same time again, because nothing is saved in between.
      if (IsOn(TournamentStart) && Fit(Local(round.start)) <= Local(round.end))
        Fitted(Code::Tournament, Local(round.start), Loc::Get("Турнир Славы начинается!"));
    } else if (round.isLastDay && IsOn(TournamentResults)) {
      Fitted(Code::Tournament, Local(round.end), Loc::Get("Итоги Турнира подведены!"));
    }
  }

  void SetNotificationTimerComplete() {
    if (!IsOn(UpgradeFinished) || !Player::HaveTimer()) return;
    const UpgradeTimerData& timer = Player::UpgradeTimer();
    Fitted(Code::TimerFinished, now + static_cast<std::int64_t>(timer.timeToComplete), sources.upgradeText(timer));
  }

  void SetNotificationRaidFinished() {
    // A raid's end has no switch of its own; only the general one can silence it.
    if (auto end = sources.raidEnd()) Fitted(Code::RaidFinished, Local(end), Loc::Get("Награда за набег ждет!"));
  }

  void SetNotificationDailyGift() {
    if (!IsOn(DailyGold)) return;
    for (int day = 1; day <= 3; ++day) {
      // Counted from today's midnight: for day 1 that is 34 hours, 10:00 tomorrow.
      DateTime time = now.Date() + (day * 24 + kMorning) * 3600;
      if (!TimeIsFree(time) || Check5Min(time)) return;
      Schedule(Code::DailyGift, time, time, Loc::Get("Бесплатное золото ждет вас!"));
    }
  }

  void SetNotificationChampionshipEnd() {
    // A moment of 0 means there is no last battle and so no notice. Otherwise the results are
    // announced an hour after it.
    if (auto last = sources.championshipLastBattle(); last && IsOn(ChampionshipResults))
      Fitted(Code::ChampionshipEnd, Local(last) + kAfterBattle, Loc::Get("Итоги Чемпионата подведены!"));
  }

  void SetNotificationClanWarEnd() {
    if (auto last = sources.clanWarLastBattle(); last && IsOn(ClanWarResults) && Player::inClan())
      Fitted(Code::ClanWarEnd, Local(last) + kAfterBattle, Loc::Get("Итоги Клановой Битвы подведены!"));
  }

  void SetNotificationLeagueReward() {
    if (auto season = sources.season(); season.end && IsOn(SeasonReward))
      Fitted(Code::LeagueReward, Local(season.end), Format(Loc::Get("0 золота за Сезон ждут!"), season.gold));
  }

  static DateTime Fit(DateTime time) { return MoveTimeToNextFree(FixTimeToScopes(time)); }

  void Fitted(Code code, DateTime wanted, const std::string& text) {
    DateTime time = Fit(wanted);
    // Checked after fitting, since a wish that has passed may have moved to a time still ahead.
    if (time < now || Check5Min(time)) return;
    Schedule(code, time, wanted, text);
    if (code == Code::Tournament)
      Log::WriteToScreen("PUSH_NOTIFICATION_MANAGER: Notification *Tournament* will alert at {0}",
                         StringTools::CookDateTimeString(time));
  }

  // `wanted` keeps the moment before any move, so listeners to the plan can compare it with the
  // real time. For battles and daily gold both are the same.
  void Schedule(Code code, DateTime time, DateTime wanted, const std::string& text) {
    int id = Notifications::Schedule({.delay = static_cast<double>(time - now), .title = kTitle, .text = text});
    SaveNotification({code, id, time, wanted});
  }
};

void PushNotificationsManager::SetAllNotifications() {
  if (!notifications_canbe_set) return;
  // Closed until `OnFrame` opens it again, so further calls before that return at once.
  notifications_canbe_set = false;
  RegisterForNotif();
  // Entries of the old plan would otherwise still occupy their hours and push the new notices
  // away. This also runs when all notices are switched off, and the listeners then get an empty
  // list.
  ClearAllNotifications();
  if (SettingsStore::GetInt(SaveManager::Keys::Notifications_all, 1) == 1) NoticePlan().Make();
  EventList::NotificationUpdate.Raise(saved_data);
}

void PushNotificationsManager::ForceSetAllNotifications() {
  notifications_canbe_set = true;
  // Set together with the flag: `OnFrame` counts this down and opens the gate only after a minute,
  // not the usual ten seconds.
  set_notifications_interval = 60;
  SetAllNotifications();
}

void PushNotificationsManager::ClearAllNotifications() {
  Notifications::CancelAll();
  saved_data.clear();
}

// Not entered in `saved_data`, so it takes no hour from the plan, but the next plan cancels it if
// it is still waiting.
void PushNotificationsManager::SetTestNotif(int seconds) {
  Notifications::Schedule(
      {.delay = static_cast<double>(seconds), .title = kTitle, .text = Loc::Get("Тестовая нотификация")});
}

void PushNotificationsManager::OnFrame() {
  set_notifications_interval -= Clock::Delta();
  if (set_notifications_interval >= 0) return;
  // Only permits a plan; it is made when `SetAllNotifications` is next called.
  notifications_canbe_set = true;
  set_notifications_interval = 10;
}
