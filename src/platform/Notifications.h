#pragma once

#include <string>
#include <vector>

#include "base/Color.h"

/// Notices that the phone shows at their time, also when the game is closed.
namespace Notifications {

struct Notice {
  int id = 0;
  double delay = 0;  // seconds from the moment it was scheduled
  std::string title, text;
  Color color{128, 128, 128};
  std::string icon = "card";
  bool silent = false;
};

/// Gives the notice its id.
int Schedule(Notice notice);
void CancelAll();
const std::vector<Notice>& Scheduled();

}  // namespace Notifications
