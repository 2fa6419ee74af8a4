/*
 * Lays the calendar's phases end to end to get the battles of a competition, and lets the staff
 * put a timetable of their own in their place. The calendar's timetables are worked out anew at
 * each call; only the staff's resets and started timetables are kept, by name. A started one
 * counts while it has a battle to come, then the calendar's returns.
 */
#include "practice/competitions/Timetable.h"

#include <algorithm>

#include "practice/Calendar.h"

namespace practice {
namespace {

/// What the staff have done to the competitions, by their names.
struct StaffTimetables {
  std::map<std::string, int> resets;
  std::map<std::string, Timetable> started;
  KEPT(resets, started)
};

}  // namespace

Timetable OfCalendar(Game& game, const std::string& name, int later) {
  constexpr std::int64_t kNumbersOfAReset = 1'000'000;
  Occasion occasion = OccasionOf(game, name, later);
  // Two resets turn occasion 123 into 2000123, so results kept under the old number no longer
  // match. This needs occasion numbers below a million.
  Timetable timetable{.number = occasion.number + game.State<StaffTimetables>().resets[name] * kNumbersOfAReset};
  std::int64_t moment = occasion.start, entry = moment;
  for (const JSONValue& value : game.Data("calendar").GetObject(name).GetArray("phases")) {
    std::string phase = JSONObject(value).GetString("name");
    std::int64_t end = moment + JSONObject(value).GetInt("minutes") * 60;
    // Battles that follow one entry phase share its sign-up; without any, sign-up opens with the
    // occasion.
    if (phase.starts_with("entry")) entry = moment;
    if (phase.starts_with("battle")) timetable.battles.push_back({phase.ends_with('2') ? 2 : 1, entry, moment, end});
    moment = end;
  }
  return timetable;
}

// Relies on battles being in order of time. The pointer lasts only as long as this timetable's
// list.
const Battle* Timetable::Coming(std::int64_t now, int firstDay) const {
  auto found = std::ranges::find_if(battles, [&](const Battle& one) { return now < one.end && one.day >= firstDay; });
  return found == battles.end() ? nullptr : &*found;
}

JSONArray Timetable::Starts() const {
  JSONArray starts;
  for (const Battle& battle : battles) starts.Add(JSONObject().Add("type", battle.day).Add("start", battle.start));
  return starts;
}

Timetable TimetableOf(Game& game, const std::string& name) {
  const auto& started = game.State<StaffTimetables>().started;
  auto own = started.find(name);
  return own != started.end() && own->second.Coming(game.Time()) ? own->second : OfCalendar(game, name);
}

std::int64_t FirstStartAfter(Game& game, const std::string& name, std::int64_t moment) {
  for (int later = 0;; ++later)
    if (std::int64_t start = OfCalendar(game, name, later).battles.at(0).start; start > moment) return start;
}

void StartByStaff(Call& call, const std::string& name) {
  constexpr int kLongestWait = 30 * 24 * 3600;
  std::int64_t entry = call.game.Time() + call.question.Number("time", 0, kLongestWait);
  std::int64_t signUp = call.question.Number("time2", 0, kLongestWait);
  int firstDay = std::clamp(call.question.Number("type"), 1, 2);
  // Comes first, so that the count has risen before the number below is made from it: a third
  // reset gives -3.
  ResetByStaff(call.game, name);

  StaffTimetables& staff = call.game.State<StaffTimetables>();
  Timetable own{.number = -staff.resets[name]};
  for (const Battle& usual : OfCalendar(call.game, name).battles) {
    // Takes the first battle of the day still needed and skips further ones of the same day.
    if (usual.day != firstDay + std::ssize(own.battles)) continue;
    std::int64_t start = entry + (own.battles.empty() ? signUp : usual.start - usual.entry);
    own.battles.push_back({usual.day, entry, start, start + usual.end - usual.start});
    entry = own.battles.back().end;
  }
  staff.started[name] = std::move(own);
}

void ResetByStaff(Game& game, const std::string& name) {
  StaffTimetables& staff = game.State<StaffTimetables>();
  ++staff.resets[name];
  staff.started.erase(name);
}

}  // namespace practice
