/*
 * Writes dates and times by the device's region: month first with a 12-hour clock for "US", day
 * first with 24 hours for the rest.
 */
#include "platform/DeviceFormats.h"

#include <fmt/format.h>

#include "platform/Device.h"

namespace {

bool WritesAmerican() { return Device::RegionCode() == "US"; }

}  // namespace

std::string DeviceFormats::ShortDate(DateTime date) {
  if (WritesAmerican()) return fmt::format("{}/{}/{}", date.Month(), date.Day(), date.Year());
  return fmt::format("{:02}.{:02}.{}", date.Day(), date.Month(), date.Year());
}

std::string DeviceFormats::ShortTime(DateTime time) {
  if (!WritesAmerican()) return fmt::format("{:02}:{:02}", time.Hour(), time.Minute());
  // Adding 11 before the remainder keeps midnight and noon at 12: hour 0 gives 11 % 12 + 1 = 12,
  // hour 13 gives 24 % 12 + 1 = 1.
  return fmt::format("{}:{:02} {}", (time.Hour() + 11) % 12 + 1, time.Minute(), time.Hour() < 12 ? "AM" : "PM");
}
