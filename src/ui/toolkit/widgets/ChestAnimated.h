#pragma once

#include "data/Chest.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Tween.h"

/// A chest of parts: it jumps to be noticed, and its lid flies open.
class ChestAnimated : public Component {
public:
  Ref<Sprite> baseSprite, rootBackSprite, lidSprite, rootSprite;  // from the back to the front
  Ref<ParticleEffect> glow, explosion;
  FIELDS(ChestAnimated, baseSprite, rootBackSprite, lidSprite, rootSprite, glow, explosion)

  Chest chestType;

  void Set(const Chest& chest_type = Chest::DefaultChest);
  void UnloadSprites();
  void Jump();
  void Open();
  void GlowStart() { glow->Play(); }
  void GlowStop(bool immediately);

  void OnCreated() override;

private:
  Ref<TweenPosition> jump, lidPlace;
  Ref<TweenRotation> lidTurn;
};
