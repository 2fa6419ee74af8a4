#pragma once

#include "base/Hook.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Tween.h"
#include "shell/StateMachine.h"

/// Lets one window go and the next come: the old one shrinks away and the new one grows, or, when both say where their
/// frame is, the frame itself moves from the one to the other.
class ScreenChanger : public Component {
public:
  /// A window's pictures; unset, they are there.
  struct Hooks {
    Hook<void(Object& window)> preLoad;
    Hook<bool(Object& window)> isReady;
  };
  static Hooks hooks;

  float main_speed = 0.2f;  // seconds
  Curve main_curve = Curves::Get("fast_to_slow");

  static Ref<ScreenChanger> Instance() { return PanelOf<ScreenChanger>(); }

  /// Either may be none; with none, what is opening doesn't. One that is both stays, also when it was on its way out.
  static void ScreenFadeInOut(Ref<Object> last, Ref<Object> next);
  static void ScreenCloseScreenOpen(Ref<Object> last, Ref<Object> next);
  /// For a window that is shown without a change: one whose closing was cut off is still shrunk and faded.
  static void UndoClosing(Object& window);
  /// A change that hung doesn't count for long.
  static bool IsPlaying();
  static bool IsOpening(const Object& window);
  /// Whether it lies in a window that is on its way out, and no other comes in its place.
  static bool IsLeaving(const Object& object);
  void StopAll();

private:
  TweenScale& ScaleOf(Object& window);
  Task<> Load(Ref<Object> window);
  void Begin(double seconds);
  void Keep(const Ref<Object>& window);
  Routine CloseThenOpen(Ref<Object> last, Ref<Object> next);
  Routine Morph(Ref<Object> last, Ref<Object> next);

  Ref<Object> expected;  // until it shows
  Ref<Object> leaving;   // until it is gone
  bool is_playing = false;
  double is_playing_timer = 0;  // of the real clock
};

inline ScreenChanger::Hooks ScreenChanger::hooks;
