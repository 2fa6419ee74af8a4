/*
 * Two components that change a label over time. One runs a number to its target in a routine and
 * keeps the finished text, so that an interrupted count can still show its end. The other keeps a
 * list of texts and moves through it by a timer or on request.
 */
#include "ui/toolkit/labels/UILabelAnimation.h"

#include "base/Format.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "text/Counts.h"
#include "ui/toolkit/labels/CountTo.h"

LAYOUT_COMPONENT(UILabelAnimation)
LAYOUT_COMPONENT(UILabelChangeSheduler)

void UILabelAnimation::PlayNumbers(int to, float time) {
  int from = 0;
  bool isNumber = FormatStringTool::TryParseWithSpaces(label().Text(), from);
  // If the label holds no number there is nothing to count from, so the range is empty and the
  // time 0.
  PlayFromToFormat("{0}", isNumber ? from : to, to, isNumber ? time : 0);
}

void UILabelAnimation::PlayFromToFormat(std::string text, int from, int to, float time) {
  StopRoutines();
  targetString = Format(text, FormatStringTool::ToStringWithSpaces(to));
  count = Count(std::move(text), from, to, time);
  if (count.IsDone()) label().SetText(targetString);  // nobody sees it run
}

Routine UILabelAnimation::Count(std::string text, int from, int to, float time) {
  // The lambda refers to `text`, which is taken by value and so lives in the routine for as long
  // as the count does.
  co_await CountTo(from, to, time, [&](double value) {
    // The cast drops the fraction: 12.9 shows as 12.
    label().SetText(Format(text, FormatStringTool::ToStringWithSpaces(static_cast<int>(value))));
  });
}

void UILabelAnimation::OnDisabled() {
  // Without a running count the label may hold a newer text, which the old target must not
  // overwrite.
  if (!inProcess()) return;
  StopRoutines();
  label().SetText(targetString);
}

void UILabelChangeSheduler::Add(std::string value, float deltaTime) {
  // The first text shows at once, so its own delay is never waited for.
  if (values.empty()) {
    label().SetText(value);
    timer = 0;
  }
  values.push_back({std::move(value), deltaTime});
}

void UILabelChangeSheduler::Clear() {
  values.clear();
  current_index = 0;
  timer = 0;
  label().SetText("");
}

void UILabelChangeSheduler::NextValue() {
  if (isLast()) return;
  timer = 0;
  label().SetText(values[++current_index].text);
}

bool UILabelChangeSheduler::HasText() { return !label().Text().empty() || !GetTopValue().empty(); }

void UILabelChangeSheduler::SetTopValue(std::string new_value) {
  if (values.empty()) Add(std::move(new_value), 0);
  else values.front().text = std::move(new_value);
}

void UILabelChangeSheduler::OnFrame() {
  // The timer stands still on the last text, so one added later still waits its full delay.
  if (isLast()) return;
  timer += static_cast<float>(Clock::Delta());
  // Each delay counts from the previous change: with 0, 2 and 3 the second text comes after 2
  // seconds and the third after 5.
  if (timer >= values[current_index + 1].delay) NextValue();
}
