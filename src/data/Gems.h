#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "base/Color.h"
#include "base/Json.h"

/// Gems: six kinds, from shards to large ones, and what it takes to make better ones.
class Gems {
public:
  /// One quality stage. Prices are in silver, times in seconds.
  struct GemStage {
    int stage = 0;
    int silver = 0;
    int oldSilver = 0;  // before a discount
    int time = 0;
    int mergeSilver = 0;
    int mergeTime = 0;

    GemStage() = default;
    explicit GemStage(const JSONObject& json);
  };

  static const std::array<const char*, 6> gemNames;  // keys, from kind 1 on
  static const std::array<const char*, 4> gemTypes;  // keys, from shards on
  static const std::array<Color, 6> gemsColors;
  static std::vector<GemStage> gemStages;

  static void SetGemStages(const JSONArray& array);
  static std::optional<GemStage> GetStage(int stage);
  static int GetMaxStage();
  static bool IsMaxStage(int stage) { return stage == GetMaxStage(); }
  /// Whether gems of this size can't be merged into larger ones.
  static bool IsMaxSize(int size);

  static std::string GetGemName(int type);
  static std::string GetGemType(int quality);
  /// "Emerald, shard" for shards, else the name alone.
  static std::string GetGemFullName(int type, int quality, bool newLine);
  static Color GetGemColor(int quality);
  /// "5 emeralds".
  static std::string GetGemNameWithCount(int type, int count);
};

/// Gems of one kind and size that a player holds.
struct GemData {
  int type = 0;  // 1 to 6
  int size = 0;  // 0 is a shard
  int count = 0;
  int need = 0;
  int stock = 0;
  int silverCost = 0;
  bool isUpgrading = false;

  GemData() = default;
  explicit GemData(const JSONObject& json);
  GemData(int type, int size, int count, bool isUpgrading)
      : type(type), size(size), count(count), isUpgrading(isUpgrading) {}
};
