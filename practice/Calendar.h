#pragma once

#include <cstdint>
#include <string>

#include "base/Json.h"

namespace practice {

class Game;

/// One time that an entry of data/calendar.json takes place.
struct Occasion {
  std::int64_t number = 0;  // one more each time: keep it with a result, and compare to see that its time is over
  std::int64_t start = 0, end = 0;
  bool isOn = false;
  std::string phase;  // the one that is running; empty unless it is on
  std::int64_t phaseStart = 0, phaseEnd = 0;
};

/// The "tournament", "championship" ... that is on, else the next one. `later` 1 is the one after that, -1 the last
/// that is over.
Occasion OccasionOf(Game& game, const std::string& name, int later = 0);

/// The number of the day, for what is fresh every day, and the moment at which the next begins.
std::int64_t Today(Game& game);
std::int64_t Tomorrow(Game& game);
std::int64_t DayAt(std::int64_t moment);

/// A new world begins at the calendar's start, which was at the last half hour, or where its situation says:
/// {"at": "championship", "phase": "battle2", "minutes": 2}. Each key may be missing; minutes may be negative.
void BeginCalendar(Game& game, const JSONObject& point);

}  // namespace practice
