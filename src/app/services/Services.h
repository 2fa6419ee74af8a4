#pragma once

#include "engine/scene/Object.h"

/// Components that live as long as the game and belong to no screen: watchers of timers, the store's counter.
namespace Services {

void Announce(void (*add)(Object& services));
/// In a room's wiring: the game's scene gets one `T`, before the login begins.
template <class T>
void Announce() {
  Announce([](Object& services) { services.Add<T>(); });
}

void AddAnnounced(Object& services);

}  // namespace Services
