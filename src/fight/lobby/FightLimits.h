#pragma once

#include <string>
#include <vector>

#include "app/hud/FlyingResource.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "shell/Timers.h"

/// A counter of what fights can still bring, with a line that says when it is refilled, and by how much.
class RefillingLimit : public Component {
public:
  Ref<Sprite> shadow;
  Ref<Label> cooldown, cooldown_res;
  Ref<Object> cooldownTextHolder;
  Ref<TimerObject> timer;
  FIELDS(RefillingLimit, shadow, cooldown, cooldown_res, cooldownTextHolder, timer)

protected:
  /// Below one second there is no such line.
  void SetRefill(int seconds, const std::string& amounts);
  virtual void ShowRefilled() = 0;
  /// The reward leaves the counter, which ends at `left`.
  static void Pay(Label& counter, FlyingResource* coins, int left, int reward);

private:
  void ShowTimer(bool isShown);
  void OnTick(float secondsLeft);
};

/// The arena's gold and silver.
class UIFightWait_Limits : public RefillingLimit {
public:
  Ref<Label> goldLimitLabel, silverLimitLabel;
  Ref<FlyingResource> goldLimitFly, silverLimitFly;
  FIELDS(UIFightWait_Limits, goldLimitLabel, silverLimitLabel, goldLimitFly, silverLimitFly)

  void Set(int gold, int silver);
  void AnimateReward(int gold, int goldReward, int silver, int silverReward);

private:
  void ShowRefilled() override;
  int goldRegen = 0, silverRegen = 0, goldCount = 0, silverCount = 0;
};

/// The ice arena's tokens.
class UIFightWait_IceArenaLimits : public RefillingLimit {
public:
  enum IceArenaRewardType { Snowflake = 1, Heart };

  Ref<Label> iceArenaLimitLabel;
  std::vector<Ref<Object>> rewardIconOptions;  // both by reward type
  std::vector<Ref<FlyingResource>> iceArenaLimitFlyOptions;
  FIELDS(UIFightWait_IceArenaLimits, iceArenaLimitLabel, rewardIconOptions, iceArenaLimitFlyOptions)

  void Set(int limit, int type);
  void AnimateReward(int tokenCount, int reward);

private:
  void ShowRefilled() override;
  int rewardType = 0, iceArenaRegen = 0, iceArenaCount = 0;
};

/// The tokens of an event that a fight has brought: they show for a moment and fly to the header.
class UIArenaPumpkinsReward : public Component {
public:
  Ref<FlyingResource> flying;
  Ref<Label> countLabel;
  Ref<TweenAlpha> mainAlpha;
  Ref<Sprite> art;
  FIELDS(UIArenaPumpkinsReward, flying, countLabel, mainAlpha, art)

  Routine Show(int count, std::string type);
  void Reset();
  void Fly() { flying->PlayWithExplosion(pumpkinCount, false); }

private:
  int pumpkinCount = 0;
};
