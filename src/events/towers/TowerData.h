#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "data/RewardCommon.h"

/// One tower: a column of stages, each with a boss, that is opened by tasks and climbed from the bottom.
struct TowerData {
  /// One way to open it.
  struct Price {
    int price = 0;        // so many tasks
    std::string type;     // "DAILY_TASK", "MISSION" or "CLAN_TASK"
    int paymentUnit = 0;  // so many are done
  };
  struct Stage {
    int StageId = 0;  // from 1
    int BossId = 0;   // a card
    RewardCommon reward;
    bool Rewarded = false;
  };
  /// Of a tower that was passed.
  struct Stats {
    int appeals = 0, moves = 0, kills = 0, rounds = 0;
    bool show = false;  // the server sent them

    Stats() = default;
    explicit Stats(const JSONObject& json);
  };

  int towerId = 0;
  std::int64_t time = 0;       // an opened one must be passed until then; a finished one opens again
  int currentStage = 0;        // the last that is passed
  int currentCountAppeal = 0;  // summons left
  int passedStage = 0, countTries = 0;
  std::vector<Price> prices;
  bool finished = false, opened = false;
  std::vector<Stage> stages;

  explicit TowerData(const JSONObject& json);

  int Difficult() const { return towerId; }
  bool IsHardTower() const { return towerId == 3; }
  int StageMax() const { return static_cast<int>(stages.size()); }
  std::string TowerName() const;
  /// The one to fight next.
  bool IsActual(const Stage& stage) const { return opened && std::int64_t{currentStage} + 1 == stage.StageId; }
  bool IsPassed(const Stage& stage) const { return stage.StageId <= currentStage; }
  std::int64_t SecondsLeft() const;
  /// What is still to be done to open it: "2 missions or 1 clan task". Empty when it can be opened.
  std::string GetPriceText() const;

  /// Summons are for those who have reached league 20.
  static bool NotEnoughLeague();
};
using TowerPtr = std::shared_ptr<const TowerData>;

/// The "tower" of an answer.
struct TowersData {
  int backgroundId = 0;  // a chapter of the map
  int currentInProgressTowerId = 0, currentInProgressStage = 0;
  bool available = false;
  std::int64_t startDate = 0, endDate = 0, nextDate = 0;
  std::vector<TowerPtr> towers;

  TowersData() = default;
  explicit TowersData(const JSONObject& json);
  TowerPtr GetTower(int id) const;
};
