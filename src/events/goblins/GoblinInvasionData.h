#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/Json.h"

class GoblinsShopData;

struct BestDefender {
  int AvatarId = 0, Place = 0, Rating = 0;
  std::string Name;
  std::int64_t UserId = 0;

  explicit BestDefender(const JSONObject& json);
};

/// The goblins' camp in the present wave. Its health is the number of goblins left in it.
struct CampData {
  int CurrentStage = 0, Health = 0, MaxHealth = 0;
  std::int64_t TimeBeforeStageEnd = 0;  // until the next wave; 0 while this one's result is worked out
  std::string Status = {};
  std::optional<::BestDefender> BestDefender = {};

  static CampData Read(const JSONObject& json, std::optional<::BestDefender> bestDefender);
  float HealthShare() const;

  static CampData CreateTestCampDataBeforeInvasion() { return {2, 10, 10, 10000}; }
  static CampData CreateTestCampDataInvasion() { return {2, 6, 10, 10000}; }
  static CampData CreateTestCampDataInvasionFinished() { return {2, 0, 10, 10000}; }
  static CampData CreateTestCampDataEventFinished() { return {2, 0, 10, 0}; }
};

/// The invasion as the server last told it. The next answer replaces it whole.
struct GoblinInvasionData {
  enum InvasionState { BeforeInvasion, Invasion, InvasionFinished, EventFinished };
  static constexpr int kWaves = 5;

  struct MultiplyPrice {
    int multiplier = 1, keys = 0;
  };

  int FightsCountRefreshes = 0;  // that can still be bought
  std::vector<BestDefender> BestDefenders;
  CampData Camp;
  std::int64_t Start = 0, End = 0;
  std::shared_ptr<GoblinsShopData> ShopData;
  bool HaveReward = false;
  int AvailableFightsCount = 0, RefreshPrice = 0;
  std::vector<MultiplyPrice> MultiplyPrices;  // the lowest multiplier first
  std::int64_t TimeBeforeStart = 0, TimeBeforeEnd = 0;
  bool HasFinalReward = false, ReceivedFinalReward = false;
  InvasionState State = BeforeInvasion;

  GoblinInvasionData() = default;
  /// Throws for an invasion that makes no sense.
  explicit GoblinInvasionData(const JSONObject& json);

  bool ContainsShopData() const;

  static GoblinInvasionData GetBeforeInvasionTestData();
  static GoblinInvasionData GetInvasionTestData();
  static GoblinInvasionData GetInvasionFinishedTestData();
  static GoblinInvasionData GetEventFinishedTestData();
};
