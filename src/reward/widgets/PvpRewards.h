#pragma once

#include <functional>

#include "app/hud/FlyingResource.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Tween.h"

/// What a fight brought of one resource, or the news that its bag is empty.
class PVPVictoryResource : public Component {
public:
  Ref<Label> value, limit_label;
  Ref<Sprite> icon;
  Ref<TweenAlpha> group_tween_alpha;
  Ref<FlyingResource> flying_resource;
  std::string resource = "gold";  // its tag
  FIELDS(PVPVictoryResource, value, limit_label, icon, group_tween_alpha, flying_resource, resource)

  /// A count below 0 is the empty bag. It flies in from `source`, or else from below.
  void Show(int count, int pos, const Ref<Object>& source = nullptr);
  void Hide();
  void FlyParticlesToObj(int count);
};

/// The row of experience, silver, gold or pumpkins after a fight between players.
class UIPVPRewardsController : public Component {
public:
  Ref<PVPVictoryResource> gold_reward, silver_reward, exp_reward, pumpkin_reward;
  Ref<Object> no_resources_obj, training_label_obj;
  Ref<Label> no_resources_label;
  FIELDS(UIPVPRewardsController, gold_reward, silver_reward, exp_reward, pumpkin_reward, no_resources_obj,
         training_label_obj, no_resources_label)

  Ref<Object> source;  // for its screen to set: the bag that the counters fly out of

  void Clear();
  /// -1 for gold or silver: that bag is empty.
  void ShowResources(int gold, int silver, int exp, int pumpkin);
  void ShowGoldReward(int count, int pos) { gold_reward->Show(count, pos, source); }
  void ShowSilverReward(int count, int pos) { silver_reward->Show(count, pos, source); }
  void ShowPumpkinReward(int count, int pos) { pumpkin_reward->Show(count, pos, source); }
  void MoveResourcesToHeader(int gold, int silver, int exp, int pumpkin, std::function<void()> after_action);

private:
  void ShowEmptyBags();
  Routine UpdateHeaderLater();
  Routine AfterFlights(std::function<void()> action);
};

/// The honor that a tournament fight brought.
class UIFightHonorReward : public Component {
public:
  Ref<Label> honor_label;
  Ref<TweenAlpha> honor_alpha;
  Ref<TweenScale> honor_scale, value_scale;
  Ref<Object> honor_cap;  // in place of no honor
  FIELDS(UIFightHonorReward, honor_label, honor_alpha, honor_scale, value_scale, honor_cap)

  void Show(int value);
  void Reset();
};
