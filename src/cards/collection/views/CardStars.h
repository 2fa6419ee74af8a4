#pragma once

#include <vector>

#include "engine/layout/Layout.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Sprite.h"

/// One star of a card's evolution. Its value is 0 (empty), 1 (half) or 2 (full).
class UICardStars_Item : public Component {
public:
  Ref<Sprite> starArt;
  FIELDS(UICardStars_Item, starArt)

  bool IsVisible = false;
  virtual void Set(int value);

  /// The value of star `index`, from 0: two steps of evolution make a star.
  static int ValueAt(int evolution, int index);
  static float FillOf(int value) { return value >= 2 ? 1 : value == 1 ? 0.5f : 0; }
};

/// A star that can flash.
class UICardStars_AnimationItem : public UICardStars_Item {
public:
  Ref<Sprite> starBack, starBrightArt;
  Ref<ParticleEffect> star_particle;
  FIELDS(UICardStars_AnimationItem, starBack, starBrightArt, star_particle)

  void Set(int value) override;
  virtual void SetColor(Color color);
  void AnimateStar();
};

/// A star of a big card, which can be seen being won. Its host's layout gives it `starArt`.
class UICardInfoStars_AnimationItem : public UICardStars_Item {
public:
  Ref<Sprite> starBrightArt;
  std::vector<Ref<ParticleEffect>> star_particles;
  FIELDS(UICardInfoStars_AnimationItem, starBrightArt, star_particles)

  void Set(int value) override;
  void SetStar(int value);
  void SetBrightStar(int value);
  void AnimateStarExplosion(float duration);
  void AnimateStarShine(float duration, float strength);
  void AnimateStarParticles();
};

/// The five stars of a big card.
class UICardStarsBig : public Component {
public:
  std::vector<Ref<UICardInfoStars_AnimationItem>> goldStars;
  Ref<Object> lineEmission;  // glows where a half star ends
  FIELDS(UICardStarsBig, goldStars, lineEmission)

  int evolution = 0;
  void Set(int value);
  /// The stars from the evolution last set up to the new one light up, one after the other.
  Task<> ShineStarsAnimation(int newEvolution, bool blinkOldStars);
};

/// The stars of a small card: as many as it has, at least an empty one, in the middle.
class UICardStarsSmall : public Component {
public:
  Ref<Sprite> shadow;
  Ref<Object> starsContainer;
  FIELDS(UICardStarsSmall, shadow, starsContainer)

  Rows<UICardStars_Item> starsList{starsContainer, "SmallCard", "star"};
  void Set(int value);
};
