/*
 * Fades a line of text out and in when it changes. In the first class `SetText` leaves a request,
 * which `OnFrame` starts once the delay is over and no change is running. The second keeps two
 * texts, compares the label with `Current` in each frame and starts a change when they differ.
 * `switching` holds the running change, and code that writes the label at once stops it first.
 */
#include "fight/screen/table/FightCentralText.h"

#include <algorithm>

#include "engine/scene/Clock.h"
#include "engine/widgets/Tween.h"
#include "fight/animation/Motion.h"
#include "fight/screen/table/FightFacts.h"

namespace {

Task<> Fade(Ref<Label> label, float from, float to, float seconds) {
  co_await Motion::Play(seconds, [=](float part) { label->alpha = Mix(from, to, part); });
}

}  // namespace

void FightCentralText::SetText(const std::string& new_str, Color new_color, Color new_tint, float delay) {
  if (text->Text() == new_str) return;
  next = Line{new_str, new_color, new_tint};
  // A newer request replaces the waiting one and begins the delay anew.
  delayLeft = delay;
}

void FightCentralText::SetTextNow(const std::string& new_str, Color color, Color tint) {
  switching.Stop();
  text->SetText(new_str);
  text->color = color;
  text->SetOutline(text->Outline(), tint);
  text->alpha = 1;
}

void FightCentralText::OnFrame() {
  if (!next) return;
  delayLeft -= static_cast<float>(Clock::Delta());
  // `next` is emptied as it is handed over, so one request starts one change.
  if (delayLeft <= 0 && switching.IsDone()) switching = Switch(*std::exchange(next, std::nullopt));
}

Routine FightCentralText::Switch(Line line) {
  co_await Fade(text, 1, 0, time_ / 2);
  text->SetText(line.text);
  text->color = line.color;
  shadow->color = line.tint;
  co_await Fade(text, 0, 1, time_ / 2);
}

void FightCentralText_v2::SetPrimaryText(const std::string& line, TextStyle) {
  primary = line;
  if (!isSecondaryForced) secondaryEnd = 0;
  // `OnFrame` passes over a label that was left faded out, so a new text has to start the change
  // itself.
  if (isFadedOut && switching.IsDone()) switching = Switch();
}

void FightCentralText_v2::SetSecondaryText(const std::string& line, TextStyle, bool forced, float duration) {
  secondary = line;
  isSecondaryForced = forced;
  secondaryEnd = Clock::Real() + duration;
}

void FightCentralText_v2::SetRoundText(const std::string& line, TextStyle style, bool forced, float duration) {
  SetSecondaryText(line, style, forced, duration);
  switching.Stop();
  switching = AnnounceRound(line, duration);
}

void FightCentralText_v2::Show(bool value) {
  bool isCovered = std::ranges::any_of(hide_if_active, [](const Ref<Object>& one) { return one && one->IsActive(); });
  text->SetEnabled(value && !isCovered);
  shadow->SetEnabled(value && !isCovered);
}

void FightCentralText_v2::OnPause(bool paused) {
  if (!paused) ResetLabel();
}

void FightCentralText_v2::OnFrame() {
  if (switching.IsDone() && !isFadedOut && text->Text() != Current()) switching = Switch();
}

const std::string& FightCentralText_v2::Current() const { return Clock::Real() < secondaryEnd ? secondary : primary; }

void FightCentralText_v2::Write(const std::string& line) {
  text->SetText(line);
  text->color = {253, 240, 215, 255};
  shadow->color = {51, 33, 17, 160};
}

void FightCentralText_v2::ResetLabel() {
  switching.Stop();
  isFadedOut = false;
  text->object().scale = {1, 1};
  // A tween of no length to full opacity takes the place of a pulse left by `Remind`.
  TweenAlpha::Begin(text->object(), 0, 1);
  Write(Current());
}

Routine FightCentralText_v2::Switch() {
  reminding.Stop();
  text->object().GetOrAdd<TweenAlpha>().SetEnabled(false);
  // A label that is already out skips the first half. With `Hidden` set the change stops there and
  // writes nothing.
  if (!std::exchange(isFadedOut, false)) {
    co_await Fade(text, 1, 0, time_ / 2);
    isFadedOut = Hidden;
    if (isFadedOut) co_return;
  }
  Write(Current());
  co_await Fade(text, 0, 1, time_ / 2);
  if (FightFacts::TurnWeSeeMy) reminding = Remind();
}

Routine FightCentralText_v2::AnnounceRound(std::string line, float duration) {
  constexpr float kRoundTime = 0.25f;
  auto setSize = [this](float size) { text->object().scale = {size, size}; };
  co_await Fade(text, 1, 0.5f, kRoundTime / 2);
  Write(line);
  co_await Motion::Play(kRoundTime, [&](float part) {
    text->alpha = part;
    setSize(Mix(1.f, 1.3f, part));
  });
  // While this waits, `switching` isn't done and `OnFrame` leaves the round's line alone. With a
  // duration of 2 the whole routine takes 0.125 + 0.25 + 2 + 0.25 = 2.625 seconds, longer than the
  // secondary text lasts, so `OnFrame` can then return to the primary one.
  co_await Seconds{duration};
  co_await Motion::Play(kRoundTime, [&](float part) { setSize(Mix(1.2f, 1.f, part)); });
}

/// The line begins to pulse for a player who hesitates.
Routine FightCentralText_v2::Remind() {
  co_await Seconds{7};
  TweenAlpha::Begin(text->object(), 0.5f, 0.4f).style = Tween::Style::PingPong;
}
