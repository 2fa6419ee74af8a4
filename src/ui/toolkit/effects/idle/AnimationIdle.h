#pragma once

#include <optional>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Sprite.h"

/// One part of what moves over the art of a gold card.
class IAnimationIdle {
public:
  virtual ~IAnimationIdle() = default;
  /// Mirrors it; `false` changes nothing.
  virtual void Flip(bool isFlip) = 0;
  /// Grey while its card can't act.
  virtual void Enable(bool isEnable) = 0;
  virtual void Hidden(bool isHidden) = 0;
  virtual void SetScale(float scale) = 0;
};

/// The idle animation of one gold card: passes everything on to its parts. Made by `AnimationIdleController`; the card
/// view destroys its object.
class AnimationIdle : public Component {
public:
  explicit AnimationIdle(int cardId) : cardId(cardId) {}
  int CardId() const { return cardId; }

  void Set(bool flip, bool isEnable, bool isHidden, float scale);
  void Flip(bool isFlip);
  void Enable(bool isEnable);
  void Hidden(bool isHidden);
  void SetScale(float scale);

private:
  const std::vector<Ref<IAnimationIdle>>& Parts();
  int cardId;
  std::optional<std::vector<Ref<IAnimationIdle>>> idleAnimations;
};

/// Sparks, flames or snow.
class IdleParticle : public Component, public IAnimationIdle {
public:
  bool isHide = false;  // left out when the device is to be spared
  bool flipParticleObject = false, flipParticleObjectRotation = false, flipVelocityOverLifetime = false;
  bool deactivateColorOverLifetime = true;
  FIELDS(IdleParticle, isHide, flipParticleObject, flipParticleObjectRotation, flipVelocityOverLifetime,
         deactivateColorOverLifetime)

  void OnCreated() override;
  void OnEnabled() override { Particles().Play(); }

  void Flip(bool isFlip) override;
  void Enable(bool isEnable) override;
  void Hidden(bool isHidden) override;
  void SetScale(float scale) override;

private:
  ParticleEffect& Particles() const { return *object().Get<ParticleEffect>(); }
  bool notShowThisAnimation = false;
  std::optional<Color> defaultStartColor;
  ParticleEffect::Gradient defaultGradientOverLifetime;
};

/// A picture that drifts, swings and shimmers to and fro.
class IdleTween : public Component, public IAnimationIdle {
public:
  float driftX = 0, driftY = 0;
  float swing = 0;  // degrees to either side
  float faintest = 1;
  float period = 2;  // seconds, one way
  FIELDS(IdleTween, driftX, driftY, swing, faintest, period)

  void OnStart() override { Prepare(); }

  void Flip(bool isFlip) override;
  void Enable(bool isEnable) override;
  void Hidden(bool isHidden) override { object().SetActive(!isHidden); }
  void SetScale(float) override {}

private:
  void Prepare();
  Ref<Sprite> sprite;
  Color defaultColor;
};
