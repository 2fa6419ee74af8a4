#pragma once

#include <string>

#include "reward/screen/RewardData.h"
#include "reward/steps/StageStep.h"

class ISplash;
class UIRewardControllerToken;

/// A row of resources: the first tap sends them to the header, the second or their landing ends the step.
class ResourceRowStep : public StageStep {
public:
  bool WaitsForATap() const override { return !resources_flying; }

protected:
  ResourceRowStep(UIReward_v03& screen, const RewardResources& resources);
  /// What the safe takes stays behind for it.
  void Fly(std::function<void()> landed);
  void Finish();

  std::shared_ptr<UIRewardControllerToken> token;
  bool resources_flying = false;
};

class RA_ResourcesUnderSplash : public ResourceRowStep {
public:
  /// From 0 on, `skipTime` is when it taps itself.
  RA_ResourcesUnderSplash(UIReward_v03& screen, const RewardResources& resources, float skipTime = -1)
      : ResourceRowStep(screen, resources), skipTime(skipTime) {}
  void SetYPos(float pos) { y_pos = pos; }
  void SetScale(float factor) { scale = factor; }
  void Skip() override;

private:
  void Begin() override;
  float skipTime, y_pos = -450, scale = 1;
};

class RA_ResourceFromChest : public ResourceRowStep {
public:
  RA_ResourceFromChest(UIReward_v03& screen, const RewardResources& resources) : ResourceRowStep(screen, resources) {}
  void Skip() override;
  int GetSilver() const;
  int GetUserExp() const;
  int GetPumpkins() const;

private:
  void Begin() override;
};

/// What a fight of the clan war has brought the clan.
class RA_ResourcePrestige : public StageStep {
public:
  RA_ResourcePrestige(UIReward_v03& screen, int value) : StageStep(screen), value(value) {}
  void Skip() override;
  bool WaitsForATap() const override { return true; }

private:
  void Begin() override;
  int value;
};

struct RA_ResourceLimitFooter : CueStep {
  explicit RA_ResourceLimitFooter(UIReward_v03& screen);
};

/// All that the chests from `start_index` on hold, as one list that the player closes.
class RA_ScrollableResourceList : public StageStep {
public:
  /// An empty title is the list's own.
  RA_ScrollableResourceList(UIReward_v03& screen, const RewardData& data, int start_index, Ref<ISplash> splash,
                            std::string customTitle, bool showSpells);
  void OnListClose() { is_complete = true; }

private:
  void Begin() override;
  RewardResources resources;
  std::vector<AggregateCard> cards;
  RewardSpells spells;
  std::string customTitle;
  Ref<ISplash> splash;
};
