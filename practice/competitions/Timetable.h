#pragma once

#include <string>
#include <vector>

#include "practice/Area.h"

namespace practice {

/// One start of a competition: players sign up from `entry` on, and fight from `start` to `end`.
struct Battle {
  int day = 1;  // 1 or 2
  std::int64_t entry = 0, start = 0, end = 0;
  KEPT(day, entry, start, end)

  /// As clients count: 0 before the sign-up, 1 during it, 2 from the start on.
  int PhaseAt(std::int64_t now) const { return now < entry ? 0 : now < start ? 1 : 2; }
};

/// One championship or clan war from its first sign-up to its last fight. In data/calendar.json each battle is a phase
/// "entry1" and a phase "battle1", or "entry2" and "battle2" on the second day; a day may have several.
struct Timetable {
  std::int64_t number = 0;  // differs from every other's: keep it with a result, and compare to see that it is over
  std::vector<Battle> battles;
  KEPT(number, battles)

  /// The one that runs or comes next, from that day on; none when all are over.
  const Battle* Coming(std::int64_t now, int firstDay = 1) const;
  /// The "timeTables" of an answer.
  JSONArray Starts() const;
};

/// As the calendar has it; `later` counts as in `OccasionOf`.
Timetable OfCalendar(Game& game, const std::string& name, int later = 0);
/// The "championship" or "clanWar" that is on, else the next one: it always has a `Coming` battle.
Timetable TimetableOf(Game& game, const std::string& name);

/// The first start of the one that the calendar has after that moment.
std::int64_t FirstStartAfter(Game& game, const std::string& name, std::int64_t moment);

/// For the staff: ends the present one, and begins another beside the calendar, with one battle of each day from the
/// request's "type" on. Its sign-up opens in "time" seconds and lasts "time2".
void StartByStaff(Call& call, const std::string& name);
/// For the staff: ends the present one, and the calendar's begins anew under another number.
void ResetByStaff(Game& game, const std::string& name);

}  // namespace practice
