#pragma once

#include "base/Json.h"

/// The gold that an hour of a running upgrade costs to skip.
struct GameValues {
  static int timerHourOther;
  static int timerHour1;  // the first hour

  static void Set(const JSONObject& json);
};
