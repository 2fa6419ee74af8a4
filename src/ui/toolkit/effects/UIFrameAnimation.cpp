/*
 * Animates sprites by changing which part of their texture is drawn. The frame animation counts
 * time in frames, picks a cell of the sheet and writes its offset and size through a hook when the
 * material is prepared. The scroller writes an offset taken from the clock into its sprite's own
 * material.
 */
#include "ui/toolkit/effects/UIFrameAnimation.h"

#include <cmath>

#include "engine/drawing/Material.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"

LAYOUT_COMPONENT(UIFrameAnimation)
LAYOUT_COMPONENT(ScrollUVs)

void UIFrameAnimation::OnCreated() {
  sprite = object().Get<Sprite>();
  Ref<UIFrameAnimation> self = *this;
  sprite->onPrepareMaterial = [self, before = sprite->onPrepareMaterial](Material& material) {
    if (before) before(material);
    if (!self) return;
    Vec2 offset = self->Offset();
    material.vectors["_MainTex"] = {offset.x, offset.y, 1.f / std::max(self->DimX, 1), 1.f / std::max(self->DimY, 1)};
  };
  if (play_on_awake) Play();
}

void UIFrameAnimation::OnFrame() {
  auto passed = static_cast<float>(Clock::Delta());
  if (delay > 0) {
    delay -= passed;
    return;
  }
  if (!playing) return;
  timer -= passed * fps;
  if (timer > 0) return;
  // Adding 1 rather than resetting keeps the overshoot, so the pace holds on average; still, one
  // call moves on by a single frame at most.
  timer += 1;
  Advance();
}

void UIFrameAnimation::Advance() {
  FrameCurrent = (FrameCurrent + 1) % std::max(FrameNum, 1);
  // `FrameCurrent` counts on while `shownFrame` is what gets drawn, so at the wrap the last frame
  // can stay up during a pause or at the end.
  if (FrameCurrent != 0 || (Loop && Loop_delay <= 0)) shownFrame = FrameCurrent;
  else if (Loop) delay = Loop_delay;  // the pause stands in for the first frame
  else if (keep_last_frame) Pause();
  else Stop();
}

void UIFrameAnimation::Play() {
  timer = 1;
  delay = 0;
  FrameCurrent = shownFrame = 0;
  playing = true;
  object().Get<Sprite>()->SetEnabled(true);
}

void UIFrameAnimation::Stop() {
  playing = false;
  object().Get<Sprite>()->SetEnabled(false);
}

Vec2 UIFrameAnimation::Offset() const {
  int frame = shownFrame + FrameOffset, columns = std::max(DimX, 1), rows = std::max(DimY, 1);
  int row = frame / columns;
  // Frames count from the top row but the offset from the bottom: on a sheet of 4 by 2, frame 5 is
  // in row 1, column 1, giving 0.25 and 1 - 2/2 = 0.
  return {static_cast<float>(frame % columns) / columns, 1 - static_cast<float>(row + 1) / rows};
}

void ScrollUVs::OnStart() {
  sprite = object().Get<Sprite>();
  if (!sprite) return SetEnabled(false);
  sprite->material = sprite->material ? sprite->material->Copy() : std::make_shared<Material>();
  // An offset already in the material is kept as the start; otherwise the whole picture is used.
  const auto& part = sprite->material->vectors.try_emplace("_MainTex", std::array{0.f, 0.f, 1.f, 1.f}).first->second;
  startOffset = {part[0], part[1]};
}

void ScrollUVs::OnFrame() {
  if (!sprite || !sprite->material) return;
  auto& part = sprite->material->vectors["_MainTex"];
  // Only the fraction counts: at 0.5 a second from 0, time 3.5 gives 1.75 and so 0.75.
  part[0] = static_cast<float>(std::fmod(Clock::Now() * scrollSpeedX + startOffset.x, 1));
  part[1] = static_cast<float>(std::fmod(Clock::Now() * scrollSpeedY + startOffset.y, 1));
}
