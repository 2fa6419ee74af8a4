#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "engine/widgets/Label.h"
#include "text/Times.h"

/// A label that shows how long something still lasts: "5ч 30м". In a layout it is a `<label>`; the field of this class
/// makes it one.
class CountdownLabel : public Label {
public:
  /// Makes the text of the whole seconds left.
  std::function<std::string(std::int64_t)> words = StringTools::SecondsToCooldownTwoShortWord;
  /// Called once when the time has run out: in that frame, or when the label shows again.
  std::function<void()> onEnd;

  /// Counts down by itself from here, also while it is hidden or the game sleeps.
  void Start(double seconds);
  void Stop() { end.reset(); }
  /// For a screen that counts the time itself, as with a `TimerObject`.
  void Show(double secondsLeft);

  void OnFrame() override;

private:
  std::optional<double> end;  // on the real clock
  std::int64_t shown = 0;
};
