/*
 * Draws the time of a turn as a burning fuse on a bomb. SetTimeLeft stores the time with the
 * moment it came, and TimeLeft subtracts the real time passed since, so missed frames don't shift
 * it. UpdateTimer decides whether the fuse burns, moves the fire, makes the sounds and raises
 * OnTick. Times are in milliseconds, but for the full time given to SetTimeLeft, which is in
 * seconds. Boom puts out the fuse and starts an explosion that removes itself.
 */
#include "fight/screen/table/AnimationFightTimer.h"

#include <algorithm>
#include <utility>

#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "engine/widgets/Particles.h"
#include "fight/animation/FightSounds.h"
#include "fight/animation/Motion.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/table/FightCentralText_v3.h"
#include "fight/screen/table/UIFight.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

double Now() { return Clock::Real() * 1000; }

float Between(float from, float to, float part) { return from + (to - from) * std::clamp(part, 0.f, 1.f); }

/// A flash that swells and fades, and sparks that outlive it a little.
class Explosion : public Component {
public:
  void OnStart() override { Burn(); }

private:
  Routine Burn() {
    object().GetBelow<ParticleEffect>()->Play();
    AudioManager::Play(FightSounds::Blast);
    Ref<Sprite> flash = object().GetBelow<Sprite>();
    constexpr float kFlash = 0.6f, kLife = 5;  // seconds
    co_await Motion::Play(kFlash, [flash](float part) {
      float size = 0.3f + Motion::Settle(part);
      flash->object().scale = {size, size};
      flash->alpha = 1 - part;
    });
    // The flash is over after 0.6 seconds; the object stays 4.4 more for the sparks.
    co_await Seconds{kLife - kFlash};
    object().Destroy();
  }
};

}  // namespace

void AnimationFightTimer::SetTimeLeft(float time, float max_time) {
  time_left = time;
  time_last_update = timer_one_msecond = Now();
  time_out_max = max_time * 1000;
  UpdateTimer();

  if (PanelOf<UIFight>()->MyTurn()) return;
  bool isShort = time_out_max < TimerStartDelay;  // the server gives little time to those who are gone
  // Only a change of state is announced, not each new time.
  if (isShort != enemyCameOut) SetComeOutBubble(isShort);
}

float AnimationFightTimer::TimeLeft() const { return static_cast<float>(time_left - (Now() - time_last_update)); }

int AnimationFightTimer::TimeLeftInt() const {
  constexpr float kFarthest = 1e9f;  // the server's clocks can be any numbers
  // Casting a float beyond the range of int is undefined; a billion fits.
  return static_cast<int>(std::clamp(TimeLeft(), -kFarthest, kFarthest));
}

int AnimationFightTimer::OneSecondTimer() {
  int passed = static_cast<int>(Now() - timer_one_msecond);
  if (passed < 1) return 0;
  // Moves on by the whole milliseconds handed out, so the fraction carries over: 16.7 gives 16 and
  // leaves 0.7.
  timer_one_msecond += passed;
  return passed;
}

void AnimationFightTimer::UpdateTimer() {
  Ref<UIFight> fight = PanelOf<UIFight>();
  if (!is_show || is_boom_animation) {
    EnableFuse(false);
  } else {
    object().position = fuse_positions[fight->WeSeeMyTurn() ? 0 : 1];
    if (fight->WeSeeMyTurn() != fight->MyTurn()) return EnableFuse(false);  // the last move still plays
    if (time_out_max > 5000 && fight->text_center_animator->IsRoundPlateUp()) return EnableFuse(false);
    float left = TimeLeft();
    // The fuse stays for three seconds past zero.
    bool burns = left <= TimerStartDelay && left >= -3000;
    EnableFuse(burns);
    if (burns) UpdateFirePos();
    if (burns && fight->WeSeeMyTurn()) HearSecond(static_cast<int>(left) / 1000);
  }
  OnTick.Raise(TimeLeftInt());
}

/// My own fuse hisses, and ticks at its end.
void AnimationFightTimer::HearSecond(int left) {
  constexpr int kLastSeconds = 3;
  // UpdateTimer calls this again and again; just a new second sounds. 3000 ms gives 3 and hisses,
  // 2999 gives 2 and ticks.
  if (left == std::exchange(heardSecond, left)) return;
  AudioManager::Play(left < kLastSeconds ? FightSounds::Tick : FightSounds::Fuse);
}

void AnimationFightTimer::Show(bool value) {
  is_show = value;
  UpdateTimer();
}

void AnimationFightTimer::EnableFuse(bool value) {
  // A fuse that is seen late begins at its full length all the same.
  if (value && !fuse_was_enabled) time_out_max = std::min(time_out_max, TimeLeft());
  // Repeated calls stop here, or the sparks would be started again each time.
  if (value == fuse_was_enabled) return;
  fuse_was_enabled = value;
  fuse->SetActive(value);
  fire->SetActive(value);
  if (value) fire->GetBelow<ParticleEffect>()->Play();
}

void AnimationFightTimer::UpdateFirePos() {
  // At least 1, since it is the divisor below.
  float whole = std::clamp(time_out_max, 1.f, TimerStartDelay);
  // With a whole of 8000 and 2000 left, 0.75 has burnt and the fill is 0.9 - 0.752 * 0.75 = 0.336.
  float burnt = (whole - TimeLeft()) / whole;
  fire->position = {Between(-221, 188, fire_move_x.At(burnt)), Between(-2, 28, fire_move_y.At(burnt))};
  fuse->fill = Between(0.9f, 0.148f, burnt);
}

void AnimationFightTimer::Boom() {
  Layout::Make<Explosion>(object(), "UIFight", "explosion");
  // UpdateTimer keeps the fuse off as long as this is set.
  is_boom_animation = true;
  EnableFuse(false);
}

bool AnimationFightTimer::IsTimeForEnterScreen() const {
  return TimeLeftInt() > FightKind::Current().MillisecondsForEntrance();
}

void AnimationFightTimer::SetComeOutBubble(bool state) {
  // Remembered in a playback too, where no bubble is shown.
  enemyCameOut = state;
  if (FightFacts::fightView.isPlayback) return;
  Bubble::Set(bombCenterObject, Loc::Get(state ? "Соперник отключился" : "Соперник вернулся"), 3, Bubble::UpLeft,
              {0, 72});
}
