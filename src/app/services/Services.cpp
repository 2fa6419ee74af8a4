/*
 * Keeps a list of functions that add components, each listed once, and later runs them in the
 * order of their announcement.
 */
#include "app/services/Services.h"

#include <algorithm>
#include <vector>

namespace {
std::vector<void (*)(Object&)> announced;
}

void Services::Announce(void (*add)(Object&)) {
  if (std::ranges::find(announced, add) == announced.end()) announced.push_back(add);
}

void Services::AddAnnounced(Object& services) {
  for (auto add : announced) add(services);
}
