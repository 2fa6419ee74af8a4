#pragma once

#include <optional>
#include <span>
#include <string_view>

#include "data/Chest.h"
#include "reward/screen/RewardSource.h"

class HeadlessGame;

/// A typical reward of one source for the situation "veteran", for tests and pictures that don't play their way to it.
struct RewardSample {
  const char* name;
  RewardSource source;
  const char* goods;                // what the practice server grants: a `practice::Reward`
  const char* words = "{}";         // the further keys of that source's answer
  const char* chestsKey = nullptr;  // lists two more chests, which are granted too
  std::optional<Chest> chest = {};

  static std::span<const RewardSample> All();
  static const RewardSample& Named(std::string_view name);

  /// The server grants it, and the game goes on as after an answer that carries it.
  void Give(HeadlessGame& game, bool isWin = true) const;
};
