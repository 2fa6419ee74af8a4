#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Hook.h"
#include "engine/scene/Component.h"
#include "shell/EventList.h"

/// What the notices tell of. Moments are Unix seconds of the server; 0 when there is none.
struct NoticeSources {
  struct Tournament {
    std::int64_t start = 0, end = 0;  // of today's round
    bool hasStarted = false, isLastDay = false;
  };
  struct Season {
    std::int64_t end = 0;
    int gold = 0;
  };
  Hook<std::vector<std::int64_t>()> championshipBattles;  // the next ones
  Hook<std::vector<std::int64_t>()> clanWarBattles;
  Hook<std::int64_t()> championshipLastBattle;
  Hook<std::int64_t()> clanWarLastBattle;
  Hook<Tournament()> tournament;
  Hook<Season()> season;
  Hook<std::int64_t()> raidEnd;
  Hook<std::string(const UpgradeTimerData&)> upgradeText;

  static NoticeSources all;
};
inline NoticeSources NoticeSources::all;

/// Plans the notices with which the phone calls the player back: by day, and at least three hours apart. Each time the
/// whole plan is made anew from what the game knows.
class PushNotificationsManager : public Component {
public:
  /// With every main state; plans at most every ten seconds.
  static void SetAllNotifications();
  /// When the player has changed what to be told; the next regular plan waits a minute.
  static void ForceSetAllNotifications();
  static void ClearAllNotifications();
  /// Android asks for no permission, so it is only noted.
  static void RegisterForNotif() { isRegistred = true; }
  static void SetTestNotif(int seconds);

  static inline std::vector<NotificationData> saved_data;

  void OnFrame() override;
  void OnFocus(bool focused) override { hasFocus = focused; }

private:
  friend struct NoticePlan;
  static inline double set_notifications_interval = 0;
  static inline bool notifications_canbe_set = true;
  static inline bool hasFocus = true;
  static inline bool isRegistred = false;
};
