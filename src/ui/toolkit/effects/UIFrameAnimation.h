#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Sprite.h"

/// Plays the frames of a sheet on the sprite of its object, from left to right and from the top row down.
class UIFrameAnimation : public Component {
public:
  float fps = 30;
  int DimX = 1, DimY = 1;  // columns and rows of the sheet
  int FrameNum = 1, FrameOffset = 0;
  bool Loop = false;
  float Loop_delay = 0;  // seconds on the last frame
  bool play_on_awake = false, keep_last_frame = false;
  FIELDS(UIFrameAnimation, fps, DimX, DimY, FrameNum, FrameOffset, Loop, Loop_delay, play_on_awake, keep_last_frame)

  void Play();
  void Pause() { playing = false; }
  /// Also hides the sprite.
  void Stop();
  bool IsPlaying() const { return playing; }
  /// The lower left corner of the frame that shows, in parts of the sheet.
  Vec2 Offset() const;

  void OnCreated() override;
  void OnFrame() override;

private:
  void Advance();
  Ref<Sprite> sprite;
  float timer = 1;  // in frames
  float delay = 0;
  int FrameCurrent = 0, shownFrame = 0;
  bool playing = true;
};

/// Moves the picture of its sprite on and on; what leaves on one side comes in on the other.
class ScrollUVs : public Component {
public:
  float scrollSpeedX = 0.5f, scrollSpeedY = 0.5f;  // pictures a second
  FIELDS(ScrollUVs, scrollSpeedX, scrollSpeedY)
  void OnStart() override;
  void OnFrame() override;

private:
  Ref<Sprite> sprite;
  Vec2 startOffset;
};
