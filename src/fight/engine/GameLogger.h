#pragma once

#include <functional>
#include <memory>
#include <string>

/// Takes lines that somebody writes while debugging the rules. The rules themselves write none.
class GameLogger {
public:
  virtual ~GameLogger() = default;
  virtual void log(const std::string& msg) = 0;
};

class EmptyGameLogger : public GameLogger {
public:
  void log(const std::string&) override {}
};

/// Gives each side of a fight its logger.
struct GameLoggerFactory {
  /// Set it to have the lines sent to the server.
  static inline bool debug = false;
  /// The rules know no server: the network gives them the logger that reaches it.
  static inline std::function<std::shared_ptr<GameLogger>()> makeRemote;

  static std::shared_ptr<GameLogger> getInstance() {
    return debug && makeRemote ? makeRemote() : std::make_shared<EmptyGameLogger>();
  }
};
