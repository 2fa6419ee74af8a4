#pragma once

#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

/// Fetches a page of help and shows it: as a screen of its own, or in the information pop-up.
class InformationRequest : public Component {
public:
  void Send(const std::string& title, const std::string& tag, bool isBBCode, bool asState);
  /// Under the server's own title.
  void Send(const std::string& tag, bool isBBCode, bool asState);

private:
  Routine Show(std::string tag, std::optional<std::string> title, bool isBBCode, bool asState);
};

/// Asks only for what every answer carries: the player's resources and timers.
class TimerRequest : public Component {
public:
  Routine Send();
};
