#pragma once

#include "base/Event.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"

/// The clock of a move: in its last 15 seconds a spark runs along a fuse to the bomb. It lies on the side that is on
/// turn.
class AnimationFightTimer : public Component {
public:
  static constexpr float TimerStartDelay = 15000;  // milliseconds, as everything here

  Ref<Sprite> fuse;
  Ref<Object> fire;
  Ref<Object> bombCenterObject;
  FIELDS(AnimationFightTimer, fuse, fire, bombCenterObject)

  Vec2 fuse_positions[2] = {{50, -60}, {50, 54.5f}};  // on the lower side's turn and on the upper one's
  Curve fire_move_x, fire_move_y;

  bool is_show = true;
  bool enemyCameOut = false;                     // the player was told that the opponent has left
  static inline bool is_boom_animation = false;  // until the server answers
  /// Milliseconds left, every frame.
  static inline Event<int> OnTick;

  /// Milliseconds that are left, and the whole limit in seconds.
  void SetTimeLeft(float time, float max_time);
  void UpdateTimer();
  void Show(bool value);
  float TimeLeft() const;
  int TimeLeftInt() const;
  /// Whole milliseconds of real time since the last call.
  int OneSecondTimer();
  /// The time is up.
  void Boom();
  bool IsTimeForEnterScreen() const;
  bool IsFuseShown() const { return fuse_was_enabled; }
  void SetComeOutBubble(bool state);

  void OnCreated() override { EnableFuse(false); }

private:
  void EnableFuse(bool value);
  void UpdateFirePos();
  void HearSecond(int left);

  float time_left = 0;
  double time_last_update = 0, timer_one_msecond = 0;
  float time_out_max = 500000;
  bool fuse_was_enabled = true;
  int heardSecond = -1;
};
