#pragma once

#include <deque>
#include <string>

#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"

/// A log on the screen for the sign-in with Apple. The game has one while `SIWAController::Debug` is on.
class DebugLogIOS : public Component {
public:
  Ref<Label> log;
  int count = 12;  // lines that are kept
  FIELDS(DebugLogIOS, log, count)

  /// Does nothing without the panel.
  static void Log(const std::string& text, bool repeatDuplicates = false);
  std::string LastLog() const { return queue.empty() ? "" : queue.back(); }

  static inline Ref<DebugLogIOS> Instance;

  void OnCreated() override;

private:
  std::deque<std::string> queue;
};
