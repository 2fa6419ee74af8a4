#pragma once

#include <string>

#include "text/DateTime.h"

/// Dates and times as the device writes them, whatever the game's language.
namespace DeviceFormats {

/// "05.01.2024", "1/5/2024".
std::string ShortDate(DateTime date);
/// "21:07", "9:07 PM".
std::string ShortTime(DateTime time);

}  // namespace DeviceFormats
