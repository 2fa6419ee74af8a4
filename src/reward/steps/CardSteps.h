#pragma once

#include "reward/screen/RewardData.h"
#include "reward/steps/StageStep.h"

/// A card flies out of the chest only to be looked at.
class RA_CardDisplay : public StageStep {
public:
  RA_CardDisplay(UIReward_v03& screen, CardPtr card) : StageStep(screen), card(std::move(card)) {}
  void Skip() override { is_complete = true; }

private:
  void Begin() override;
  CardPtr card;
};

/// A card out of the chest gains experience; a new one joins the collection and waits on its back for a tap.
class RA_CardExp : public StageStep {
public:
  RA_CardExp(UIReward_v03& screen, CardPtr card) : StageStep(screen), card(std::move(card)) {}
  void Skip() override;
  bool WaitsForATap() const override { return !is_block; }

private:
  void Begin() override;
  CardPtr card;
  bool is_fast_exp = false;
};

/// A card takes its new level on the big card's screen.
class RA_CardLevelUp : public StageStep {
public:
  RA_CardLevelUp(UIReward_v03& screen, CardPtr card) : StageStep(screen), card(std::move(card)) {}
  void Skip() override { is_complete = true; }

private:
  void Begin() override;
  CardPtr card;
};

/// A new back for the player's cards; a tap sends it to the corner of the header.
class RA_CardBack : public StageStep {
public:
  RA_CardBack(UIReward_v03& screen, int backId) : StageStep(screen), backId(backId) {}
  void Skip() override;
  bool WaitsForATap() const override { return !is_phase_2; }

private:
  void Begin() override;
  int backId;
  bool is_phase_2 = false;
};

/// Shards become a thing: their pile moves down, they stream into it, and it is revealed. A tap begins that, and each
/// further tap hurries on to the next phase.
class AssemblyStep : public StageStep {
public:
  void Skip() override;
  bool WaitsForATap() const override { return (phase == Phase::Waiting || phase == Phase::Revealed) && !is_block; }

protected:
  using StageStep::StageStep;
  static constexpr float duration = 1.2f;  // of the stream

  virtual class ShardPile& Pile() = 0;
  /// The thing while it isn't whole yet.
  virtual void ShowUnfinished(float fade, float delay) = 0;
  /// Loads the shooter and starts the counters; returns where the shards fly to.
  virtual Vec2 StartStream(float arrival) = 0;
  /// False when there is nothing to reveal.
  virtual bool Reveal() = 0;
  virtual void Leave() = 0;

private:
  void NextPhaseAfter(float seconds);
  enum class Phase { Waiting, MovingDown, Streaming, Revealed } phase = Phase::Waiting;
};

class RA_CardFromParticles : public AssemblyStep {
public:
  RA_CardFromParticles(UIReward_v03& screen, CardPtr card);

private:
  void Begin() override;
  ShardPile& Pile() override;
  void ShowUnfinished(float fade, float delay) override;
  Vec2 StartStream(float arrival) override;
  bool Reveal() override;
  void Leave() override;

  CardPtr card;
  int needed, particlesCount;  // for the whole card; still missing
  CardParticleData shards;
};

class RA_GemFromShards : public AssemblyStep {
public:
  RA_GemFromShards(UIReward_v03& screen, const GemData& gemData);

private:
  void Begin() override;
  ShardPile& Pile() override;
  void ShowUnfinished(float fade, float delay) override;
  Vec2 StartStream(float arrival) override;
  bool Reveal() override;
  void Leave() override;

  GemData gem, shard;
  int particlesCount;
};
