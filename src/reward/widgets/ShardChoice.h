#pragma once

#include <functional>
#include <optional>

#include "engine/widgets/Scroll.h"
#include "reward/widgets/RewardTokens.h"

using OnShardsPicked = std::function<void(const CardParticleData&)>;

/// The shards of one card to choose, and how many of them the player has and needs next.
class UIRewardParticle_ChooseItem : public Component {
public:
  Ref<ParticleArt> art;
  Ref<Label> count;
  FIELDS(UIRewardParticle_ChooseItem, art, count, OnCard)

  CardParticleData my_data;

  void Set(const CardParticleData& data, OnShardsPicked onChoose);
  void OnCard();

private:
  OnShardsPicked OnCardChoose;
};

/// A grid of shards to choose from.
class UIRewardParticlesSelector : public Component {
public:
  Ref<ScrollView> scroll;
  Ref<Object> list_root;
  Ref<Widget> scroller;  // as high as the shards of all the player's cards would be
  Ref<TweenScale> tween_scale;
  int height = 244, width = 170;
  FIELDS(UIRewardParticlesSelector, scroll, list_root, scroller, tween_scale, height, width)

  void Set(const std::vector<CardParticleData>& drop_particles, const OnShardsPicked& OnCardChoose);
  void Show();
  void Hide() { SetActive(false); }
  /// Until the server has answered this pick the others are grey; none: all can be chosen again.
  void WaitFor(std::optional<int> cardId);

private:
  std::vector<Ref<UIRewardParticle_ChooseItem>> particle_instances;
};

/// A gem's token with a button to choose it.
class UIGemForChoose : public UIGemReward {
public:
  Ref<Object> button;
  FIELDS(UIGemForChoose, button, OnChoose)

  /// Its present place is where it will rise to.
  void Set(const GemData& gem, std::function<void(int)> onChoose, int slot);
  void Show();
  void OnChoose();
  void Choosed();

private:
  Routine ShowButtonSoon();
  GemData gemData;
  std::function<void(int)> OnChooseAction;
  int slotId = 0;
  Vec2 place;
};

/// Up to three gems to choose from; slots count from 0.
class UIChooseGem : public Component {
public:
  void Set(const std::vector<GemData>& gemsData, const std::function<void(int)>& OnChooseGem);
  void Show();
  void Hide();
  /// That one flies to the header, the others go.
  void Choose(int slotId);
  /// Until the server has answered this pick the others are grey; none: all can be chosen again.
  void WaitFor(std::optional<int> slotId);
  Ref<UIGemForChoose> GetGemForChoose(int slotId) const;

private:
  std::vector<Ref<UIGemForChoose>> gems;
  int count = 0;
};
