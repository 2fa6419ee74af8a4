#pragma once

#include <initializer_list>
#include <optional>

#include "reward/screen/RewardData.h"

/// What the parsers of all sources are made of. No key is required; a list is replaced also when its key is missing.
struct ParserTool {
  using Step = void (*)(RewardData& data, const JSONObject& json);
  static void ApplyParsers(RewardData& data, const JSONObject& json, std::initializer_list<Step> parsers);

  static void ParseCommonResources(RewardData& data, const JSONObject& json);
  /// Throws for an unknown kind of reward.
  static void ParseIceArenaReward(RewardData& data, const JSONObject& json);
  static void ParsePremium(RewardData& data, const JSONObject& json);
  static void ParseItems(RewardData& data, const JSONObject& json);
  static void ParseParticles(RewardData& data, const JSONObject& json);
  static void ParseGems(RewardData& data, const JSONObject& json);
  /// Resources, premium, items, shards and gems.
  static void ParseGoods(RewardData& data, const JSONObject& json);
  static void ParseChooseGems(RewardData& data, const JSONObject& json);
  static void ParseChooseCards(RewardData& data, const JSONObject& json);
  static void ParseSpells(RewardData& data, const JSONObject& json);
  static void ParseCardBack(RewardData& data, const JSONObject& json);
  static void ParseBoosters(RewardData& data, const JSONObject& json);
  /// The reward's own cards as its one chest.
  static void ParseCards(RewardData& data, const JSONObject& json);
  static void ParseCardsUp(RewardData& data, const JSONObject& json);
  static std::optional<CardsUpChoose> ParseCardsUp(const JSONObject& json);

  static void ParseCardsToBooster(RewardBooster& booster, const JSONObject& json);
  static void ParseParticlesToBooster(RewardBooster& booster, const JSONObject& json);
  /// So that the resources come out of the chest. Energy and diamonds stay.
  static void MoveRewardToBooster(RewardData& data, RewardBooster& booster);

  static RewardCards ReadCards(const JSONArray& cards, bool canNewLevel = true);
  /// Throws for anything but whole numbers.
  static std::vector<int> ReadNumbers(const JSONArray& numbers);
};
