/*
 * Keeps scheduled notices in memory, in the order they came, until CancelAll empties the list.
 */
#include "platform/Notifications.h"

#include <utility>

#include "platform/StandIn.h"

namespace {
std::vector<Notifications::Notice> scheduled;
int lastId = 0;
}  // namespace

int Notifications::Schedule(Notice notice) {
  // Ids start at 1 and count on after CancelAll, so a cancelled notice's id isn't given to a later
  // one.
  notice.id = ++lastId;
  StandIn::Record("notice in " + std::to_string(static_cast<long long>(notice.delay)) + " s: " + notice.text);
  scheduled.push_back(std::move(notice));
  return lastId;
}

void Notifications::CancelAll() { scheduled.clear(); }
const std::vector<Notifications::Notice>& Notifications::Scheduled() { return scheduled; }
