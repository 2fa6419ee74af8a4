#pragma once

#include <cstdint>
#include <vector>

#include "base/Json.h"

/// Where a competition with a timetable stands for the player: the keys that championship and clan war share.
struct CompetitionTimes {
  static constexpr int kNotSignedUp = 0, kSignedUp = 1, kFinished = 5;  // of `status`
  static constexpr int kBeforeSignUp = 0, kSignUp = 1, kBattle = 2;     // of `phase`

  int start = 0;  // when the present stage begins
  int type = 0;   // 1 on the first day
  int phase = kBeforeSignUp;
  int cantRequest = 0;  // why the player may not take part; 0: they may
  int status = kNotSignedUp;
  int startTimeLastBattle = 0;  // the latest of the second day
  std::vector<int> timeTables;  // the starts on the `DayToFight`

  CompetitionTimes() = default;
  explicit CompetitionTimes(const JSONObject& block);

  /// 1 or 2: who has finished the first day waits for the second.
  int DayToFight() const;
  /// By the day of the month: the start on the device's clock, today on the server's.
  bool StartsToday() const;
};
