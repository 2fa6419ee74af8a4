/*
 * Turns away a reward whose text equals the last saved one while no more than `timeout` has
 * passed; repeatable sources pass at once and leave the saved text untouched.
 */
#include "reward/screen/RewardHash.h"

#include "engine/scene/Clock.h"
#include "reward/screen/RewardData.h"

bool RewardHash::Check(const RewardData& data, RewardSource initiator) {
  if (RewardSourceRules::Of(initiator).Has(RewardSourceRules::kRepeatable)) return true;
  std::string hash = data.ToString();
  // A refusal doesn't renew `last_time`, so repeats can't prolong the wait.
  if (hash == last_hash && Clock::Real() - last_time <= timeout) return false;
  SaveHash(std::move(hash));
  return true;
}

void RewardHash::SaveHash(std::string hash) {
  last_hash = std::move(hash);
  last_time = Clock::Real();
}
