/*
 * Shows a speech balloon on one of two sides for a given time. A static reference remembers the
 * last speaker, whose balloons are hidden before the next one speaks.
 */
#include "ui/toolkit/hints/ShowBubble.h"

void ShowBubble::SetSpeachText(const std::string& text, float time) {
  // An empty text changes nothing, not even a balloon that is showing.
  if (text.empty()) return;
  static Ref<ShowBubble> speaker;  // one at a time
  if (speaker) speaker->DropSpeachText();
  speaker = this;
  // Only position 2 speaks to the left; 0, 1 and 3 speak to the right.
  bool isLeft = boardPosition == 2;
  Label& label = isLeft ? *speach_text_left : *speach_text_right;
  Sprite& balloon = isLeft ? *speach_sprite_left : *speach_sprite_right;
  label.SetFit(Label::Fit::Height);
  label.SetWidth(174);
  label.SetText(text);
  // The text wraps at 174 and the balloon follows its height: 60 gives 106.
  balloon.SetHeight(label.Height() + 46);
  balloon.object().SetActive(true);
  // Otherwise the timer of the previous text would hide this one too early.
  speach_routine.Stop();
  speach_routine = HideAfter(time);
}

Routine ShowBubble::HideAfter(float time) {
  co_await Seconds{time};
  DropSpeachText();
}

void ShowBubble::DropSpeachText() {
  speach_sprite_left->SetActive(false);
  speach_sprite_right->SetActive(false);
}

bool ShowBubble::IsSpeachText() const {
  return speach_sprite_left->object().IsActive() || speach_sprite_right->object().IsActive();
}

// The shifts add up: two calls raise both balloons by 100.
void ShowBubble::MoveBubbleUp() {
  speach_sprite_left->object().position.y += 50;
  speach_sprite_right->object().position.y += 50;
}
