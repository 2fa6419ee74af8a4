/*
 * Runs the clock for the player's moves. ServerSeconds takes the server's figure and counts it
 * down, the soft Set compares it with what is shown and keeps that or starts a glide, and the Set
 * with seconds draws the label. OnFrame drives all three and syncs at intervals. FirstInit has to
 * come before a new fight, to drop the glide and the last figure.
 */
#include "competitions/clan_war/UIFightClanWarTimer.h"

#include <algorithm>
#include <cmath>

#include "base/Format.h"
#include "base/Numbers.h"
#include "engine/scene/Clock.h"
#include "fight/screen/table/FightFacts.h"
#include "text/Loc.h"
#include "text/Times.h"
#include "ui/toolkit/hints/Bubble.h"

void UIFightClanWarTimer::FirstInit() {
  glide.Stop();
  // With -1 the next ServerSeconds takes the server's time as new, even if it equals the one from
  // the last fight.
  toldSeconds = -1;
  Set(false);
  bubbleShowed = false;
}

void UIFightClanWarTimer::OnFrame() {
  bool runs = FightFacts::ClanWarTimerIsActive && !FightFacts::FightWasFinishedActualy;
  // While the clock stands, the value of the last frame is written back, which undoes what
  // toldLeft has run since.
  if (!runs) toldLeft = serverSeconds;
  ServerSeconds();
  // Syncs when the interval is over, and also once as soon as the clock runs again after a stop.
  if (nextSync < 0 || (runs && std::exchange(timerWasStopped, false))) return Set(true);
  if (!runs) timerWasStopped = true;
  if (glide.IsDone()) Set(runs ? static_cast<float>(left) : lastSeconds);
}

float UIFightClanWarTimer::ServerSeconds() {
  // The old figure is compared with the new one while it is replaced. A repeated figure does not
  // restart the count.
  if (std::exchange(toldSeconds, FightFacts::panel_data.moveTimeLeftTimer) != FightFacts::panel_data.moveTimeLeftTimer)
    toldLeft = toldSeconds;
  return serverSeconds = std::max(0.f, static_cast<float>(toldLeft));
}

void UIFightClanWarTimer::Set(bool soft_sync) {
  constexpr float kTolerance = 2, kGlide = 0.5f;
  float seconds = ServerSeconds();
  if (!soft_sync) {
    Set(seconds);
  } else if (seconds >= lastSeconds && seconds <= lastSeconds + kTolerance) {
    // With 40 shown, a server time of 41.5 leaves 40 in place, while 43 or 39 starts a glide.
    seconds = lastSeconds;
  } else {
    glide.Stop();
    glide = UpdateTimer(seconds, kGlide);
  }
  left = seconds;
  nextSync = syncInterval;
}

Routine UIFightClanWarTimer::UpdateTimer(float secondsTo, float duration) {
  // Time goes on during the glide, so it aims lower by its own length: a sync to 30 over half a
  // second ends at 29.5, where `left` is by then.
  const float from = lastSeconds, to = secondsTo - duration;
  for (float elapsed = 0; elapsed < duration;) {
    elapsed += static_cast<float>(Clock::SmoothDelta());
    Set(std::lerp(from, to, std::min(elapsed / duration, 1.f)));
    co_await NextFrame();
  }
}

void UIFightClanWarTimer::Set(float seconds) {
  constexpr float kPlenty = 60, kEnough = 30, kPulse = 10;
  lastSeconds = std::max(seconds, 0.f);
  int whole = ToInt(lastSeconds);
  label->SetText(Format("{0}:{1}", whole / 60 % 60, StringTools::TwoCharInt(whole % 60)));
  label->color = Color::Hex(lastSeconds > kPlenty ? 0x9e9e9e : lastSeconds > kEnough ? 0xffffff : 0xff8a7a);
  labelTween->style = Tween::Style::PingPong;
  if (lastSeconds > kPulse) labelTween->ToStart();
  else if (!labelTween->IsPlaying()) labelTween->PlayForward();
  if (lastSeconds == 0 && IsActive() && !bubbleShowed) ShowBubble();
}

void UIFightClanWarTimer::ShowBubble() {
  Bubble::Set(label, Loc::Get("Время закончилось, ходы выполняются автоматически."), 3, Bubble::UpLeft);
  bubbleShowed = true;
}
