#pragma once

#include "fight/engine/GameLogger.h"

/// Sends a fight's debugging lines to the server's client log.
class RemoteGameLogger : public GameLogger {
public:
  void log(const std::string& msg) override;
};

/// Shows a fight's debugging lines in the log on the screen.
class ScreenLogger : public GameLogger {
public:
  void log(const std::string& msg) override;
};
