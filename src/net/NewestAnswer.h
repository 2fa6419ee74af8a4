#pragma once

#include <cstdint>
#include <optional>

#include "net/Exchange.h"

/// When the server gave it. The "time" of an upgrade's offer is none: it says how long the upgrade takes.
std::optional<std::int64_t> ServerTimeOf(const JSONObject& answer);

/// Knows the newest answer that has told of something. An older one that was overtaken on its way isn't believed.
///
///     if (!newest.Outdates(answer)) PanelOf<UIQuests>()->Set(...);
class NewestAnswer {
public:
  /// Something newer has been told since; otherwise this one is the newest now.
  bool Outdates(const Answer& answer) { return Outdates(answer, answer.asked); }
  /// `told`: the player or the clan that it is about. Of two different ones the one that was asked for last counts.
  bool Outdates(const JSONObject& answer, double asked, const JSONObject& told = JSONObject::None());

private:
  struct Telling {
    std::int64_t id = 0, time = 0;
    double asked = 0, came = 0;
  };
  Telling newest;
};
