/*
 * Reads a competition's timetable from the server's JSON and works out which of its two days
 * concerns the player.
 */
#include "competitions/common/CompetitionTimes.h"

#include <algorithm>

#include "text/TimeTools.h"

CompetitionTimes::CompetitionTimes(const JSONObject& block)
    : start(block.GetInt("start")),
      type(block.GetInt("type")),
      phase(block.GetInt("phase")),
      cantRequest(block.GetInt("cantRequest")),
      status(block.GetInt("status")) {
  for (const JSONValue& value : block.GetArray("timeTables")) {
    JSONObject battle(value);
    int day = battle.GetInt("type"), moment = battle.GetInt("start");
    // `DayToFight` needs `type` and `status`, which the initializers above have already set. With
    // type 1 and status 5 it keeps the second day's starts.
    if (day == DayToFight()) timeTables.push_back(moment);
    if (day == 2) startTimeLastBattle = std::max(startTimeLastBattle, moment);
  }
}

int CompetitionTimes::DayToFight() const { return type == 1 && status != kFinished ? 1 : 2; }

bool CompetitionTimes::StartsToday() const {
  return TimeTools::GetLocalTimeFromServerTimestamp(start).Day() == TimeTools::ServerDateTime().Day();
}
