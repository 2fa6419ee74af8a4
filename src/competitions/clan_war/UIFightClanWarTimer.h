#pragma once

#include "engine/layout/Fields.h"
#include "engine/scene/Countdown.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Tween.h"

/// The time that the player has left for all moves of a war's fight. It counts by itself between the server's answers,
/// and glides to what they say.
class UIFightClanWarTimer : public Component {
public:
  Ref<Label> label;
  Ref<TweenScale> labelTween;  // the pulse of the last seconds
  float syncInterval = 4;
  FIELDS(UIFightClanWarTimer, label, labelTween, syncInterval)

  float lastSeconds = 0;  // as shown

  /// A fight begins.
  void FirstInit();
  /// Takes the server's time; softly, a count that is up to two seconds ahead of it stays.
  void Set(bool soft_sync);
  void Set(float seconds);
  /// Tells that moves are now made automatically.
  void ShowBubble();

  void OnFrame() override;

private:
  /// The server's latest time, less what has run since it came.
  float ServerSeconds();
  Routine UpdateTimer(float secondsTo, float duration);

  Countdown nextSync;
  Countdown left;      // as far as the last sync knew
  Countdown toldLeft;  // of what the server said last; set back for as long as its clock stands
  float toldSeconds = 0, serverSeconds = 0;
  bool bubbleShowed = false, timerWasStopped = false;
  Routine glide;
};
