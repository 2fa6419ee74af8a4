#pragma once

#include <optional>
#include <string>

#include "reward/screen/RewardSource.h"

/// Keeps a reward from being shown twice when two answers carry it.
class RewardHash {
public:
  static constexpr double timeout = 10;

  /// Whether the reward may be shown.
  bool Check(const RewardData& data, RewardSource initiator);
  void SaveHash(std::string hash);
  void Discard() { *this = {}; }

private:
  std::optional<std::string> last_hash;
  double last_time = 0;
};
