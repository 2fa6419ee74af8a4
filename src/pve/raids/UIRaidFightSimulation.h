#pragma once

#include <array>

#include "data/CardData.h"
#include "data/DataPool.h"
#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Tween.h"

/// One fighter of the mock fight.
class UIRaidFightSim_Card : public Component {
public:
  Ref<Sprite> frame, avatar, gem;
  FIELDS(UIRaidFightSim_Card, frame, avatar, gem)

  CardData m_data;

  void OnCreated() override;
  void OnDisabled() override;

  void Set(const DataPool::CardDataShort& data);
  void Place(Vec2 position, int depth);
  bool IsMelee() const;
  Routine Attack(Ref<UIRaidFightSim_Card> target);
  void Damage() { tweenColor->Restart(); }

private:
  void MoveToTarget(Object& target);
  void SpellCast(Object& target);
  Object& Effects() const;

  Ref<TweenColor> tweenColor;
  Ref<TweenPosition> tweenPosition;
  int restingDepth = 0;
};

/// The raid squad and the boss's strike at each other by chance, for ever. It is only a show: no rules are asked.
class UIRaidFightSimulation : public Component {
public:
  static constexpr int kSquadSize = 4;

  std::vector<Ref<Object>> cardPositions;  // the boss's four, then the player's
  Ref<Object> animationsContainer;
  Ref<Sprite> backgroundSprite;
  FIELDS(UIRaidFightSimulation, cardPositions, animationsContainer, backgroundSprite)

  void OnEnabled() override;

  void Set(const std::vector<DataPool::CardDataShort>& enemy, const std::vector<DataPool::Card>& my);
  void Play();
  void Stop() { StopRoutines(); }

private:
  UIRaidFightSim_Card& CardAt(int place, int depth);
  Routine Fight();

  std::array<Ref<UIRaidFightSim_Card>, 2 * kSquadSize> cards;  // by place
};
