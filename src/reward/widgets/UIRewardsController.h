#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>

#include "reward/screen/RewardResources.h"
#include "reward/widgets/RewardTokens.h"

/// Which groups of tokens come first: the smallest number does.
struct ResourceSequence {
  int PremiumOrder = 0, ExpirienceOrder = 1, ResourcesOrder = 2, ItemsOrder = 3, ParticlesOrder = 4, GemsOrder = 5;

  void SetToDefault() { *this = {}; }
  void Set(const ResourceSequence& sequence) { *this = sequence; }
};

/// Counts the header's gold, silver and keys up by a reward, once.
struct ResourceUpdateTransaction {
  RewardResources resources;
  bool isComplete = true;

  void Set(RewardResources won) { *this = {std::move(won), false}; }
  void ExecuteTransaction();
};

class UIRewardsController;

/// One bundle of resources on its way through the row to the header.
class UIRewardControllerToken : public std::enable_shared_from_this<UIRewardControllerToken> {
public:
  UIRewardControllerToken(UIRewardsController& controller, const RewardResources& resources);
  /// What the safe has taken is no longer among them.
  RewardResources& resources() { return transaction.resources; }
  void ShowResources();
  Ref<UIResourcesReward> MoveResourcesToHeader(bool close_after, int safeID);
  /// The header doesn't wait for the flight.
  void Skip() { transaction.ExecuteTransaction(); }

private:
  Ref<UIRewardsController> controller;
  ResourceUpdateTransaction transaction;
};

/// The reward screen's row of tokens: one for each resource, item, heap of shards and gem.
class UIRewardsController : public Component {
public:
  Ref<TweenAlpha> res_background;
  Ref<UIResourcesReward> gold_limit, silver_limit;
  FIELDS(UIRewardsController, res_background, gold_limit, silver_limit)

  std::map<std::string, Ref<UIResourcesReward>, std::less<>> resource_rewards;  // by tag
  std::vector<Ref<UIItemReward>> item_rewards;
  std::vector<Ref<UIParticleReward>> particle_rewards;
  std::vector<Ref<UIGemReward>> gem_rewards;

  /// For the next row only.
  static void SetResourceSequence(const ResourceSequence& newSquence) { resourceSequence.Set(newSquence); }
  /// Where token `index` of so many stands. More than six move closer, and shrink by `SlotScale`.
  static Vec2 SlotPlace(int index, int count);
  static float SlotScale(int count);

  std::shared_ptr<UIRewardControllerToken> CreateToken(const RewardResources& resources);
  void ShowResources(UIRewardControllerToken& token);
  /// `safeID` says what the safe takes: 1 gold, 2 silver, 3 keys. Its token stays and is returned.
  Ref<UIResourcesReward> MoveResourcesToHeader(UIRewardControllerToken& token, bool close_after, int safeID);
  /// Runs on `host`, and calls `action` when the plain resources have landed.
  void ActionAfterResourcesProcess(Component& host, std::function<void()> action);
  bool isResourceFlying(std::string_view tag) const;
  void ShowGoldLimit(Vec2 pos, Vec2 scale);
  void ShowSilverLimit(Vec2 pos, Vec2 scale);
  void Clear();

private:
  struct Slots;
  // The groups of a row.
  void Premium(const RewardResources& resources, Slots& slots);
  void Expirience(const RewardResources& resources, Slots& slots);
  void Resources(const RewardResources& resources, Slots& slots);
  void Items(const RewardResources& resources, Slots& slots);
  void Particles(const RewardResources& resources, Slots& slots);
  void Gems(const RewardResources& resources, Slots& slots);

  void ShowResourceReward(std::string_view tag, int count, Slots& slots);
  UIResourcesReward& InitResourceReward(std::string_view tag);
  void ShowLimit(UIResourcesReward& marker, std::string_view tag, Vec2 pos, Vec2 scale);

  static inline ResourceSequence resourceSequence;
};
