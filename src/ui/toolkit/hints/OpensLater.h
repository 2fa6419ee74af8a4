#pragma once

#include <string>
#include <utility>

#include "base/Hook.h"
#include "net/Queue.h"

/// Says at the button that was tapped that nothing is built behind it yet.
void OpensLater();

/// Queues the request behind a button if a room has set it; otherwise the button says so.
template <class... Args, class... Given>
void QueueIfOpen(std::string filter, const Hook<void(Args...)>& open, Given... given) {
  if (open) Queue(std::move(filter), [&open, given...] { open(given...); });
  else OpensLater();
}
void QueueIfOpen(RequestTypes kind);
