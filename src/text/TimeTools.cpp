/*
 * Keeps the server's time running between answers and converts its moments to the device's clock.
 * Answers set the time, and frames move it on through a countdown that carries fractions of a
 * second over.
 */
#include "text/TimeTools.h"

#include <algorithm>
#include <cmath>
#include <ctime>

std::int64_t TimeTools::ServerTime = 0;
double TimeTools::timer = 1;

std::function<DateTime()> TimeTools::LocalNow = [] {
  std::time_t now = std::time(nullptr);
  std::tm local{};
  localtime_r(&now, &local);
  // localtime_r counts years from 1900 and months from 0.
  return DateTime(local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min, local.tm_sec);
};

void TimeTools::SetServerTime(std::int64_t timestamp) {
  constexpr std::int64_t kEndOf9999 = 253'402'300'799;
  ServerTime = std::clamp<std::int64_t>(timestamp, 0, kEndOf9999);
}

void TimeTools::Tick(double seconds) {
  timer -= seconds;
  if (timer > 0) return;
  // A long frame may cover several seconds: 2.5 on a full timer leaves -1.5, so 2 seconds pass and
  // 0.5 remains until the next.
  double passed = std::floor(-timer) + 1;
  timer += passed;
  ServerTime += static_cast<std::int64_t>(passed);
}

DateTime TimeTools::GetLocalTimeFromServerTimestamp(std::int64_t timestamp) {
  // Shifts by the difference of both clocks: with the server at 1000 and the device at 4600,
  // moment 900 becomes 4500.
  return GetDateTimeFromTimestamp(timestamp) - (ServerTime - GetTimestampFromDateTime(LocalNow()));
}

DateTime TimeTools::RoundOffDateTimeMinutes(DateTime dt) {
  int minute = dt.Minute();
  DateTime hour = dt - (minute * 60 + dt.Second());
  // Seconds don't count: 10:14:59 gives 10:00, 10:15 gives 10:30 and 10:45 gives 11:00.
  if (minute < 15) return hour;
  return hour + (minute < 45 ? 1800 : 3600);
}
