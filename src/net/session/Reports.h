#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "base/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "engine/system/Console.h"
#include "engine/system/Http.h"

/// Sends errors of the running game to its developers. An error that repeats is reported once a minute.
class ExceptionManager : public Component {
public:
  void OnCreated() override;

  /// Anything else that they should know. The fields of `form` go first.
  static void SendExeptionRequest(const std::string& condition, const std::string& stackTrace,
                                  std::optional<HttpForm> form = {});

private:
  static void HandleException(const Console::Line& line);
};

class ExceptionCatchRequest : public Component {
public:
  void Send(std::int64_t player_id, int build, const std::string& message, const std::string& stack_trace,
            std::optional<HttpForm> advanced = {});

private:
  Routine Report(HttpForm form);
};

/// The state of a fight in which the server refused a move.
class ErrorInfoRequest : public Component {
public:
  Routine SendFightError(std::string fightId, std::string state);
};

/// Free log text: purchases, fights.
class LogRequest : public Component {
public:
  void Send(std::int64_t player_id, int build, const std::string& message);

private:
  Routine Report(HttpForm form);
};
