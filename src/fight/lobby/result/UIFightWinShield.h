#pragma once

#include <string>
#include <vector>

#include "base/Json.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Tween.h"
#include "fight/lobby/StarsIllumination.h"
#include "reward/widgets/ISplash.h"

struct RewardData;

/// The winged shield of a victory, with the stars that a boss has given. Its host starts the fireworks.
class UIFightWinShield : public Component, public ISplash {
public:
  Ref<TweenScale> victory_tween_scale, shield_tween;
  Ref<TweenPosition> victory_tween_pos;
  Ref<TweenAlpha> victory_shield_alpha;
  Ref<Object> stars_object;
  std::vector<Ref<StarsIllumination>> stars_illum;
  std::vector<Ref<TweenPosition>> tubes_tweens;
  std::vector<Ref<TweenScale>> wings_tweens_scale;
  std::vector<Ref<TweenRotation>> wings_tweens_rotation;
  Ref<ParticleEffect> violet_firework, green_firework, blue_firework;
  Ref<Label> playbackWinnerLabel, tapeLabel;
  FIELDS(UIFightWinShield, victory_tween_scale, shield_tween, victory_tween_pos, victory_shield_alpha, stars_object,
         stars_illum, tubes_tweens, wings_tweens_scale, wings_tweens_rotation, violet_firework, green_firework,
         blue_firework, playbackWinnerLabel, tapeLabel)

  bool it_was_minion = false;
  int new_stars_count = 0, old_stars_count = 0;
  int current_chapter = 0;  // 0: the boss belongs to none

  void Show() override { Show("", ""); }
  void Show(const std::string& customTitle, const std::string& customSubTitle) override;
  Object& GetObject() override { return object(); }
  void SetTapeText(const std::string& text) { tapeLabel->SetText(text); }
  void PlayFireworks();
  void MoveUp();
  void Reset() { SetActive(false); }

  void SetStars(int stars_new, const JSONObject& boss_info);
  void SetStars(const RewardData& data);
  /// The stars that the boss had gleam, then the new ones burst.
  void ShowStarsProcess();

private:
  void ShowOldStars();
  Routine LightStars();
};
