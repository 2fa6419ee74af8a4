#pragma once

#include <vector>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Tween.h"

class UIFightCard;

/// A card darkens and bursts into shards that flare up and fly apart.
class AnimationDeath : public Component {
public:
  std::vector<Ref<Sprite>> shards;
  float time_1 = 0.3f, time_2 = 0.6f;  // seconds: the shards flare up; they fly and fade
  float time_3 = 0.2f, time_4 = 0.3f;  // they lie still before that; the card darkens before all
  float highlight_max = 8, explosion_radius = 2;
  FIELDS(AnimationDeath, shards, time_1, time_2, time_3, time_4, highlight_max, explosion_radius)

  Ref<UIFightCard> card;
  Curve curve_highlight, curve_position, curve_alpha;
  bool replay = false;  // plays in the next frame

  static AnimationDeath& AddTo(UIFightCard& card);
  void Play();
  void Stop();
  void ShowShards(bool show);

  void OnCreated() override;
  void OnFrame() override;
  void OnDisabled() override { Stop(); }

private:
  Routine Shattering();
  void Pose(float seconds);

  std::vector<Vec2> places;
};
