#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Event.h"
#include "engine/scene/Component.h"
#include "shell/AnalyticManager.h"

/// Tells the attribution service who plays.
namespace AttributionHelper {
/// Starts the service again, with the id of the player.
void Init(const std::string& user_id);
void SetCUID(const std::string& user_id);
}  // namespace AttributionHelper

/// Starts the service that knows where a player came from.
class StartUp : public Component {
public:
  void OnCreated() override;
};

/// Tells the server once what that service said.
class AttributionDataManager : public Component {
public:
  enum class CallbackStates { NoCallback, DataRecieved, DataError };

  void OnCreated() override;
  void OnFrame() override;

  void SetData(const std::string& data);
  void SetError(const std::string& error);
  void Disable() { SetEnabled(false); }

private:
  void TellServer();

  static constexpr double afCallback_TimeOut = 360;  // seconds to wait for the data
  double afCallback_Timer = afCallback_TimeOut;
  CallbackStates currentCallbackState = CallbackStates::NoCallback;
  std::string recieved_data, error_text;
};

/// Hears what the attribution service has to say. It sits beside the `AttributionDataManager`.
class AttributionCallbacks : public Component {
public:
  void OnCreated() override;
};

/// What players reach, by the names that the attribution service knows.
class AttributionEvents {
public:
  static void LevelAchieved(int new_level);
  /// Some levels have an event of their own.
  static void LevelAchievedExtended(int new_level);
  static void CompleteRegestration(const std::string& method);
  /// Once for each player and type on this device.
  static void TutorialComplete(const std::string& type);
  /// True when it was reported before; from now on it counts as reported.
  static bool CacheTutorialEvent(const std::string& type);
  static void InitiatedCheckout(const std::string& item_id, float price, const std::string& currency);
  static void AchievementUnlocked(int chapter);
  static void LeagueAchieved(int new_league, int new_legend_league);
  static void BossComplete(int boss_id);
};

/// Keeps the attribution service informed about who plays and how far they are.
class AttributionAnalytic : public IAnalytic {
public:
  void UserIdChanged(std::int64_t user_id, int level) override;
  void LevelUp(int level, int gold, int silver) override { AttributionEvents::LevelAchieved(level); }

private:
  std::int64_t currentUserID = 0;
};
