#pragma once

#include <string>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"

/// The sounds of one effect of a fight: as it sets off, and as it lands. A caller may choose others from its lists by
/// their index; one that isn't in the list changes nothing.
class AnimationSoundPlayer : public Component {
public:
  std::string swing, hit;            // names of sounds; empty: silent
  std::string swingClips, hitClips;  // the same, with blanks between them
  float hitDelay = 0.4f;             // seconds until a weapon lands
  FIELDS(AnimationSoundPlayer, swing, hit, swingClips, hitClips, hitDelay)

  /// Plays the swing now and the hit when the weapon lands.
  Routine SetMeleeClip(int soundHit, int soundSwing);
  /// Plays the hit now.
  void SetEnchantClip(int soundHit);
  /// Plays the swing now; the shot tells when it has arrived.
  void SetRangeClip(int soundHit, int soundSwing);
  void PlayAttachedAnimation() const;
};
