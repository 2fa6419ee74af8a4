#pragma once

#include <algorithm>
#include <functional>

#include "reward/widgets/RewardTokens.h"
#include "reward/widgets/TokenPool.h"

class UIFloatingCard;

/// The heap of shards from which something is put together. It shrinks as they leave.
class ShardPile : public Component {
public:
  void MoveDown(float duration);
  void SetDown() { MoveDown(0); }
  Vec2 GetCurrentPosition() { return Token().object().position; }
  void DecrementParticlesCount();
  void HideParticle() { Token().SetActive(false); }
  void Hide();

protected:
  virtual UIGoldReward& Token() = 0;
  void Fill(int count);
  /// The pile counts down at once; `arrived` is called as often, after the delay.
  void Count(int count, float duration, float delay, std::function<void()> arrived);

private:
  Routine Tick(int count, float duration, float delay, std::function<void()> action);
  int particleCount = 0;
};

class AssembleCardParticles : public ShardPile {
public:
  Ref<UIParticleReward> particle;
  FIELDS(AssembleCardParticles, particle)

  void Show(const CardParticleData& particleData);
  void StartCounting(UIFloatingCard& card, int count, float duration, float delay);

private:
  UIGoldReward& Token() override { return *particle; }
};

/// The large gem in the middle of a reward: it grows brighter as its shards arrive, and flares when it is whole.
class UIFloatingGem : public Component {
public:
  Ref<GemArt> art;
  Ref<TweenAlpha> tween_alpha;
  Ref<Object> blow_root;
  Ref<ParticleEffect> bright, flare, blow_sparks, vacuum_sparks;
  FIELDS(UIFloatingGem, art, tween_alpha, blow_root, bright, flare, blow_sparks, vacuum_sparks)

  void StartState();
  void ShowGem(const GemData& data, float duration, float delay);
  Vec2 GetParticlesPosition() const { return object().position; }
  void SetIncrementMax(int count);
  void Increment();
  void RevealNewGem(const GemData& gem);
  void Flare(int gemType, int gemSize);

private:
  Routine FadeIn(float duration, float delay);
  int progressCurrent = 0, progressMax = 0;
};

class AssembleGemParticles : public ShardPile {
public:
  Ref<UIGemReward> gem;
  FIELDS(AssembleGemParticles, gem)

  void Show(const GemData& gemData);
  void ShowInstant(const GemData& gemData, Vec2 pos, Vec2 scale);
  void StartCounting(UIFloatingGem& floatingGem, int count, float duration, float delay);

private:
  UIGoldReward& Token() override { return *gem; }
};

/// One shard in the air. It flies while its object is shown, and ends in a spark.
class UIParticle : public Component {
public:
  Ref<Widget> artRoot;
  Ref<ParticleEffect> firework_particle;
  FIELDS(UIParticle, artRoot, firework_particle)

  static inline Event<> OnStartFlying, OnEndFlying;

  /// `parabolic` bows the way by a part of its length. An interrupted flight first jumps aside, and takes half a
  /// second more.
  void Show(Vec2 from, Vec2 to, float duration, float parabolic, bool showWithInterrupt);
  void Reset() { SetActive(false); }
  bool isFlying() const { return object().IsActive(); }

private:
  struct Leg;
  Routine Fly(Vec2 from, Vec2 to, float duration, float parabolic, bool showWithInterrupt);
  Task<> FlyLeg(Leg leg);
};

struct Particle_CardParticle : UIParticle {
  FIELDS(Particle_CardParticle)
  ParticleArt& art() const { return artRoot->object().GetOrAdd<ParticleArt>(); }
};

struct Particle_GemParticle : UIParticle {
  FIELDS(Particle_GemParticle)
  GemArt& art() const { return artRoot->object().GetOrAdd<GemArt>(); }
};

/// Shards in the air that are used again when they have landed.
class IParticleCollection : public Component {
public:
  /// Still hidden, and above those taken before it.
  virtual UIParticle& GetIdleParticle() = 0;
  virtual void Reset() = 0;
};

template <class Shard, class Data>
class ParticleCollection : public IParticleCollection {
public:
  void Set(const Data& shown) { data = shown; }

  UIParticle& GetIdleParticle() override {
    auto idle = std::ranges::find_if(list, [](const Ref<Shard>& shard) { return !shard->isFlying(); });
    Shard& shard = Pooled(list, idle - list.begin(), object(), "shard");
    shard.art().Set(data);
    shard.art().SetDepth(particleDepth += 2);
    return shard;
  }
  void Reset() override {
    particleDepth = kLowestDepth;
    for (const Ref<Shard>& shard : list) shard->Reset();
  }

private:
  static constexpr int kLowestDepth = 50;
  std::vector<Ref<Shard>> list;
  int particleDepth = kLowestDepth;
  Data data;
};
using ParticleCollection_Particle = ParticleCollection<Particle_CardParticle, CardParticleData>;
using ParticleCollection_Gem = ParticleCollection<Particle_GemParticle, GemData>;

/// Sends a steady stream of shards from one place to another.
class CardParticleShooter : public Component {
public:
  Ref<ParticleCollection_Particle> collection_particle;
  Ref<ParticleCollection_Gem> collection_gem;
  float flying_duration = 0.7f;
  FIELDS(CardParticleShooter, collection_particle, collection_gem, flying_duration)

  void SetParticleType(const CardParticleData& data);
  void SetParticleType(const GemData& data);
  void Show(Vec2 from, Vec2 to, int count, float duration, bool isParabolic, bool showWithInterrupt);
  /// Those in the air still arrive.
  void Stop() { is_stop = true; }
  void Hide();
  static float GetNextParabolic(float delta, int num) { return static_cast<float>(num % 3 - 1) * delta; }

private:
  Routine Release(Vec2 from, Vec2 to, int count, float duration, bool isParabolic, bool showWithInterrupt);
  Ref<IParticleCollection> collection;
  bool is_stop = false;
};
