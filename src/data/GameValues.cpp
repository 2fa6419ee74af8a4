/*
 * Stores the two skip prices; a missing object leaves the earlier ones.
 */
#include "data/GameValues.h"

int GameValues::timerHourOther = 0;
int GameValues::timerHour1 = 0;

void GameValues::Set(const JSONObject& json) {
  if (!json) return;
  timerHourOther = json.GetInt("timerHourOther");
  timerHour1 = json.GetInt("timerHour1");
}
