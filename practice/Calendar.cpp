/*
 * Works out from the game's clock when the entries of the calendar take place. Only the calendar's
 * start is stored, by BeginCalendar; occasions are computed from it each time, so moving the start
 * moves them all.
 */
#include "practice/Calendar.h"

#include <stdexcept>

#include "practice/Game.h"

namespace practice {
namespace {

constexpr std::int64_t kMinute = 60, kHalfHour = 30 * kMinute, kDay = 24 * 60 * kMinute;

struct CalendarStart {
  std::int64_t moment = 0;
  KEPT(moment)
};

struct Phase {
  std::string name;
  int minutes = 0;
  KEPT(name, minutes)
};

struct Entry {
  int from = 0, every = 0;  // minutes
  std::vector<Phase> phases;
  KEPT(from, every, phases)
};

Entry EntryOf(Game& game, const std::string& name) {
  Entry entry = Read<Entry>(game.Data("calendar").Get(name));
  // Also keeps the period above zero, since OccasionOf divides by it.
  if (entry.every <= 0) throw std::runtime_error("the calendar has no " + name);
  return entry;
}

// Plain division rounds towards zero, which is wrong before the start: -5 by 60 must give -1, not
// 0. An exact -60 stays at -1.
std::int64_t RoundedDown(std::int64_t number, std::int64_t step) { return number / step - (number % step < 0); }

}  // namespace

Occasion OccasionOf(Game& game, const std::string& name, int later) {
  Entry entry = EntryOf(game, name);
  std::int64_t now = game.Time(), period = entry.every * kMinute, length = 0;
  for (const Phase& phase : entry.phases) length += phase.minutes * kMinute;
  std::int64_t first = game.State<CalendarStart>().moment + entry.from * kMinute;
  // Counts the occasions that have ended. With a period of 100 and a length of 30, second 29 gives
  // 0, the one that is on; second 30 gives 1, the one that starts at 100.
  std::int64_t over = RoundedDown(now - first - length, period) + 1 + later;

  Occasion occasion{.number = over + 1, .start = first + over * period, .end = first + over * period + length};
  std::int64_t start = occasion.start;
  for (const Phase& phase : entry.phases) {
    std::int64_t end = start + phase.minutes * kMinute;
    // The end belongs to the next phase, so two never run at once.
    if (now >= start && now < end) {
      occasion.isOn = true;
      occasion.phase = phase.name;
      occasion.phaseStart = start;
      occasion.phaseEnd = end;
    }
    start = end;
  }
  return occasion;
}

std::int64_t DayAt(std::int64_t moment) { return moment / kDay; }

std::int64_t Today(Game& game) { return DayAt(game.Time()); }

std::int64_t Tomorrow(Game& game) { return (Today(game) + 1) * kDay; }

void BeginCalendar(Game& game, const JSONObject& point) {
  // Clients show the beginning of a tournament in half hours.
  if (point.Length() == 0) return void(game.State<CalendarStart>().moment = game.Time() / kHalfHour * kHalfHour);
  int minutes = point.GetInt("minutes");
  if (point.ContainsKey("at")) {
    Entry entry = EntryOf(game, point.GetString("at"));
    minutes += entry.from;
    if (std::string wanted = point.GetString("phase"); !wanted.empty()) {
      auto phase = entry.phases.begin();
      for (; phase != entry.phases.end() && phase->name != wanted; ++phase) minutes += phase->minutes;
      if (phase == entry.phases.end()) throw std::runtime_error(point.GetString("at") + " has no phase " + wanted);
    }
  }
  // For an entry from 60, a first phase of 10 and 2 minutes into the second, the start lies 72
  // minutes back.
  game.State<CalendarStart>().moment = game.Time() - minutes * kMinute;
}

}  // namespace practice
