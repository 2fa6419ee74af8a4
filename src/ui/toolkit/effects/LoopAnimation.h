#pragma once

#include <string>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/system/Sound.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Tween.h"
#include "ui/toolkit/objects/GameTools.h"

/// An effect that goes on while several things happen, one after another, and then winds down.
class LoopAnimation : public Component {
public:
  std::string animationTag;  // what it is asked for by
  float stopDelay = 0;       // seconds of winding down
  std::string soundName;     // what goes with it, again and again
  FIELDS(LoopAnimation, animationTag, stopDelay, soundName)

  bool IsPlaying() const { return object().IsActive(); }
  /// How many things are still to come; with the last one it winds down.
  int Counter() const { return counter; }
  void SetCounter(int left);

  /// As loud as the game's effects were when it began.
  SoundSource sound;

  void StartPlaying(Vec2 position);
  void StopPlaying();
  void OnDisabled() override;

protected:
  virtual void Play() = 0;
  virtual void Stop() = 0;

private:
  Routine WindDown();
  Routine ending;
  int counter = 0;
};

class TweenerLoopAnimation : public LoopAnimation {
protected:
  void Play() override;
  void Stop() override;

private:
  GameTools::Tweens tweens;
};

class ParticlesLoopAnimation : public LoopAnimation {
protected:
  void Play() override { SetLooping(true); }
  void Stop() override { SetLooping(false); }

private:
  void SetLooping(bool loops);
};

/// Finds the loop animations below it.
class FightLoopAnimationController : public Component {
public:
  /// None for an unknown or an empty tag.
  Ref<LoopAnimation> GetAnimation(std::string_view tag);
  void Hide();

private:
  std::vector<Ref<LoopAnimation>> animations;
};

/// Fades from one picture to the next, for ever.
class PortalAnimation : public Component {
public:
  std::vector<std::string> sprFrames;  // art
  std::string frames;                  // the same as a layout says them, with spaces between
  Ref<Sprite> uiSprSecond;
  float speedOfAnimation = 1;  // seconds for each
  FIELDS(PortalAnimation, frames, uiSprSecond, speedOfAnimation)

  void OnStart() override;
  void OnFrame() override;

private:
  void ShowFrames();
  Ref<Sprite> uiSprFirst;
  std::size_t currentFrame = 0;
  float frameProgress = 0;
};
