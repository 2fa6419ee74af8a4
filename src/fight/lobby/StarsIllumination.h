#pragma once

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Tween.h"

/// One star of a league: it lights up when it is won and blows away when it is lost.
class StarsIllumination : public Component {
public:
  Ref<TweenAlpha> star_emission;    // its glow
  Ref<TweenScale> star_gold_scale;  // the golden star pops in
  Ref<Object> star_gold;            // shows while the star is held
  Ref<ParticleEffect> particle_explosion, particle_wind;
  Ref<TweenScale> star_object_scale;  // the whole star grows in
  FIELDS(StarsIllumination, star_emission, star_gold_scale, star_gold, particle_explosion, particle_wind,
         star_object_scale)

  bool in_process = false;

  /// A short gleam of a star that the player has already.
  void PlayHalfEmission();
  void PlayNewStar();
  void PlayRemoveStar();
  void PlayEmergence() { star_object_scale->Restart(); }
  void ResetEmergence() { star_object_scale->ToStart(); }
  void SetStarState(bool show) { star_gold->SetActive(show); }
  void ResetAll();
  /// Shows as many of these as there are places, the first `held` of them golden.
  static void Place(const std::vector<Ref<StarsIllumination>>& stars, const std::vector<Vec2>& places, int held);

  void OnCreated() override;

private:
  Routine HalfEmission();
  Routine NewStar();
  Routine RemoveStar();
};
