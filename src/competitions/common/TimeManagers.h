#pragma once

#include <limits>
#include <optional>
#include <string>
#include <vector>

#include "competitions/common/CompetitionTimes.h"
#include "engine/scene/Component.h"

/// What the main state last said of a competition, kept while its screen is closed.
struct ScheduleWatcher {
  std::optional<CompetitionTimes> panel_data;
  double last_status_notification = std::numeric_limits<float>::max();  // real seconds
  int calledFor = 0;                                                    // the start of that battle

  /// The player has neither signed up nor finished.
  bool IsAwaited() const { return panel_data && panel_data->status == CompetitionTimes::kNotSignedUp; }
  bool FightAtProgress() const { return IsAwaited() && panel_data->phase == CompetitionTimes::kSignUp; }
  /// True once, when the battle begins for which the player has signed up.
  bool TakeCall();
  /// True at most once an hour, while players sign up and this one hasn't.
  bool TakeReminder();
  /// The battle has begun, whatever the server said last; or the player has signed up already.
  bool IsTooLateToSignUp() const;
  /// None once the player has signed up, or the competition is past `lastPhase`.
  std::vector<int> NextDates(int lastPhase) const;
  bool GetLastDate(int& seconds) const;
};

/// Keeps the championship's mark and countdown on the main menu, and invites to sign up by a banner.
class ChampionshipTimeManager : public Component {
public:
  static inline ScheduleWatcher watcher;
  static inline bool mark_champ_today = false, champ_reward = false;

  static void UpdateTimeData(const JSONObject& champ, bool champToday);
  static bool FightAtProgress() { return watcher.FightAtProgress(); }
  static std::vector<int> GetNextDates() { return watcher.NextDates(CompetitionTimes::kBeforeSignUp); }
  static bool GetLastDate(int& seconds) { return watcher.GetLastDate(seconds); }
  static std::string GetNotifText();
  static std::string GetNotifTitle();

  void OnFrame() override;
};

/// Keeps the clan war's countdown on the main menu, and invites to sign up by a banner.
class ClanWarTimeManager : public Component {
public:
  static inline ScheduleWatcher watcher;

  static void UpdateTimeData(const JSONObject& clanWar);
  static bool OnProbation();
  static bool FightAtProgress() { return watcher.FightAtProgress(); }
  static std::vector<int> GetNextDates();
  static bool GetLastDate(int& seconds) { return watcher.GetLastDate(seconds); }
  static std::string GetNotifText();
  static std::string GetNotifTitle();

  void OnFrame() override;
};
