#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Tween.h"

/// Now and then a bird crosses the screen, from either side.
class VUI_bird_animation : public Component {
public:
  // Seconds.
  float delay_min = 0, delay_max = 10;
  float bird_time = 5;            // of one crossing
  float bird_time_random = 0.5f;  // up to this part less
  // Units that it rises or falls on its way.
  float bird_y = 0, bird_y_random = 1000;
  FIELDS(VUI_bird_animation, delay_min, delay_max, bird_time, bird_time_random, bird_y, bird_y_random)

  void OnCreated() override;
  void OnFrame() override;

private:
  double Delay() const;
  double next = 0;
};

/// A star that never stands quite still.
class VUI_star_blinking : public Component {
public:
  float Scale_random = 0.05f;
  float Alpha_random_max = 1, Alpha_random = 0.05f;
  FIELDS(VUI_star_blinking, Scale_random, Alpha_random_max, Alpha_random)

  void OnFrame() override;
};

/// Lets the tweens of its object begin somewhere in the middle, so that equal ones don't move in step.
class VUI_random_tweens : public Component {
public:
  void OnEnabled() override;

private:
  bool Is_inited = false;
};

/// Its label shows the name of the present language.
class VUI_LocateRealm : public Component {
public:
  void OnFrame() override;

private:
  int shown = -1;
};

/// Goes when its object is hidden.
class VUI_destroy_on_deactivation : public Component {
public:
  bool Delete_on_disable = true;
  FIELDS(VUI_destroy_on_deactivation, Delete_on_disable)

  void OnDisabled() override;
};
