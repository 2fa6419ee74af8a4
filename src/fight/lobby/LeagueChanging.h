#pragma once

#include <functional>

#include "data/LeagueData.h"
#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Tween.h"

/// The emblem of a league changes: behind a glow the caller puts the new one in its place.
class LeagueChanging : public Component {
public:
  Ref<TweenAlpha> league_emission;          // the glow
  Ref<TweenAlpha> league_avatar_old_alpha;  // the old emblem fades when the league falls
  Ref<TweenScale> league_scale_tween;       // the new one pops in when it rises
  Ref<ParticleEffect> league_firework, league_wind;
  Ref<Label> rating;
  FIELDS(LeagueChanging, league_emission, league_avatar_old_alpha, league_scale_tween, league_firework, league_wind,
         rating)

  bool in_process = false;

  void ChangeUp(std::function<void()> change_action);
  void ChangeDown(std::function<void()> change_action);
  /// How many points were won or lost.
  void ChangeRating(int value);
  void JustShowRating();
  void ResetAll();

  void OnCreated() override;

private:
  Routine Change(bool up, std::function<void()> change_action);
  void ShowRating(const std::string& text);
};
