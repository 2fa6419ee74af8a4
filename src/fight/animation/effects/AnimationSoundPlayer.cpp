/*
 * Picks an effect's swing and hit sounds out of its lists and plays them, the hit of a weapon
 * after a delay.
 */
#include "fight/animation/effects/AnimationSoundPlayer.h"

#include <sstream>

#include "shell/AudioManager.h"

namespace {

// Counts the index down word by word: 1 in "a b c" gives "b". A negative index, or one past the
// end, leaves the clip as it was.
void Choose(std::string& clip, const std::string& list, int index) {
  std::istringstream names(list);
  for (std::string name; index >= 0 && names >> name; --index)
    if (index == 0) clip = name;
}

}  // namespace

Routine AnimationSoundPlayer::SetMeleeClip(int soundHit, int soundSwing) {
  SetRangeClip(soundHit, soundSwing);
  co_await Seconds{hitDelay};
  PlayAttachedAnimation();
}

void AnimationSoundPlayer::SetEnchantClip(int soundHit) {
  Choose(hit, hitClips, soundHit);
  PlayAttachedAnimation();
}

void AnimationSoundPlayer::SetRangeClip(int soundHit, int soundSwing) {
  Choose(hit, hitClips, soundHit);
  Choose(swing, swingClips, soundSwing);
  if (!swing.empty()) AudioManager::Play(swing);
}

void AnimationSoundPlayer::PlayAttachedAnimation() const {
  if (!hit.empty()) AudioManager::Play(hit);
}
