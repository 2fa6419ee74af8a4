#pragma once

#include <string>

#include "base/Hook.h"
#include "engine/scene/Component.h"
#include "engine/scene/Countdown.h"

/// The countdowns on the buttons of the main menu: to the start of the competitions, and to the end of a raid and of
/// the towers. The main state sets them.
class MenuCountdowns : public Component {
public:
  struct Countdown {
    ::Countdown time_to_start;
    double longest = 0;  // more than this is no countdown yet; 0: any
    Hook<bool()> isOn;
    /// Empty while nothing is counted; the button is then a little lower.
    Hook<void(const std::string& text)> show;

    void UpdateTimeData(double seconds) { time_to_start = seconds; }
    void Frame();
  };
  static Countdown& Tournament();
  static Countdown& Championship();
  static Countdown& ClanWar();
  static Countdown& Raid();
  static Countdown& Towers();

  void OnFrame() override;
};

inline MenuCountdowns::Countdown& MenuCountdowns::Tournament() {
  static Countdown countdown{.longest = 24 * 3600};
  return countdown;
}
inline MenuCountdowns::Countdown& MenuCountdowns::Championship() {
  static Countdown countdown{.longest = 24 * 3600};
  return countdown;
}
inline MenuCountdowns::Countdown& MenuCountdowns::ClanWar() {
  static Countdown countdown{.longest = 24 * 3600};
  return countdown;
}
inline MenuCountdowns::Countdown& MenuCountdowns::Raid() {
  static Countdown countdown;
  return countdown;
}
inline MenuCountdowns::Countdown& MenuCountdowns::Towers() {
  static Countdown countdown;
  return countdown;
}
