/*
 * Each frame counts down two timers: one steps the dots behind the label's text, the other ends
 * the run, and the next frame begins a new one from the label's own text.
 */
#include "ui/text/StringLoadingDots.h"

#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "engine/widgets/Label.h"
#include "shell/Log.h"

LAYOUT_COMPONENT(StringLoadingDots)

void StringLoadingDots::OnFrame() {
  Ref<Label> label = object().Get<Label>();
  if (!label) return;
  // The dots begin anew behind a new text.
  if (!is_playing || label->Text() != shown) return Play();
  timer -= static_cast<float>(Clock::Delta());
  life_time -= static_cast<float>(Clock::Delta());
  if (timer < 0) {
    SetDots(cur_dots + 1);
    timer = interval;
  }
  if (life_time < 0) Stop();
}

void StringLoadingDots::Play(float time) {
  // The dots must go first, or Init would take them for part of the label's own text.
  Stop();
  is_playing = Init(time);
  if (!is_playing) Log::Write("*** StringLoadingDots:  Label is null");
}

bool StringLoadingDots::Init(float time) {
  Ref<Label> label = object().Get<Label>();
  if (!label) return false;
  base_string = shown = label->Text();
  life_time = time;
  timer = interval;
  cur_dots = 1;
  return true;
}

void StringLoadingDots::SetDots(int count) {
  cur_dots = count > max_dots ? 0 : count;
  shown = base_string + std::string(static_cast<std::size_t>(cur_dots), '.');
  object().Get<Label>()->SetText(shown);
}

void StringLoadingDots::Stop() {
  Ref<Label> label = object().Get<Label>();
  // A text that others have set meanwhile differs from `shown` and is left alone.
  if (is_playing && label && label->Text() == shown) label->SetText(base_string);
  is_playing = false;
}
