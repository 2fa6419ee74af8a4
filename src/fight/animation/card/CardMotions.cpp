/*
 * Moves cards about the table: flips, lifts, strikes, changes of place and jumps in from the side.
 * Both kicks are built from a lunge that remembers the way and angle reached, so its stages join
 * smoothly; a lift remembers its progress likewise and can be turned back halfway. Lifts and
 * lunges hold the card topmost until it is down again.
 */
#include "fight/animation/card/CardMotions.h"

#include "engine/widgets/Tween.h"
#include "fight/animation/FightSounds.h"
#include "fight/animation/Motion.h"
#include "fight/screen/cards/UIFightCard.h"
#include "shell/AudioManager.h"

// OnHalf runs once, while the card is scaled to zero width, so it can change the face unseen. It
// must hold a function, as calling an empty one throws.
Routine AnimationObjectFlip::Play(Ref<UIFightCard> card, std::function<void()> OnHalf) {
  constexpr float kHalf = time / 2;
  auto show = [card](float turned) {
    card->object().scale = Mix(Vec2{1, 1}, Vec2{0, 1.3f}, turned);
    card->MoveShadow(AnimationObjectAssend::position * (2 * turned));
  };
  float left = kHalf;
  for (bool isBack : {false, true}) {
    while (left > 0) {
      left -= static_cast<float>(Clock::SmoothDelta());
      float part = std::clamp(1 - left / kHalf, 0.f, 1.f);
      show(isBack ? 1 - part : part);
      co_await NextFrame{};
    }
    if (isBack) break;
    OnHalf();
    AudioManager::Play(FightSounds::CardFlip);
    left += kHalf;  // what the first half ran over is missing in the second
  }
  // If one long frame used up both halves, the second loop never ran, and without this the card
  // would stay edge-on.
  show(0);
}

void AnimationObjectAssend::Play(UIFightCard& card, float progress) {
  StopRoutines();
  Lifting(card, progress);
}

void AnimationObjectAssend::Set(UIFightCard& card, float progress) {
  StopRoutines();
  Show(card, progress);
  card.SetTopMost(progress > 0);
}

Routine AnimationObjectAssend::Lifting(Ref<UIFightCard> card, float progress) {
  if (progress > 0) card->SetTopMost(true);
  float from = animation_progress;
  // The time grows with the distance: lowering from 0.4 takes 0.4 of the full time, so the average
  // speed stays the same.
  co_await Motion::Play(time * std::abs(progress - from),
                        [=, this](float part) { Show(*card, Mix(from, progress, part)); });
  if (progress <= 0) card->SetTopMost(false);
}

void AnimationObjectAssend::Show(UIFightCard& card, float progress) {
  animation_progress = progress;
  float size = Mix(1.f, scale, progress);
  card.object().scale = {size, size};
  card.MoveShadow(position * progress);
}

Routine AnimationObjectKick::Play(Ref<UIFightCard> attacker, Ref<UIFightCard> defender) {
  if (!attacker || !defender) co_return;
  AudioManager::Play(FightSounds::Swing);
  Lunge lunge(*attacker, defender->object().position);
  co_await lunge.To(1, 0, time / 2);
  co_await lunge.Back(time / 2);
}

Routine AnimationHardKick::Play(Ref<UIFightCard> att, Ref<UIFightCard> def) {
  if (!att || !def) co_return;
  Lunge lunge(*att, def->object().position);
  // A way of 0 is the place of rest, so the card only tilts back here before it strikes.
  co_await lunge.To(0, -30, 0.2f);
  co_await lunge.To(1, 10, 0.3f);
  co_await lunge.Back(0.3f);
}

Routine AnimationObjectMove::Play(Ref<UIFightCard> go, Vec2 new_pos) {
  Vec2 start = go->object().position;
  co_await Motion::Play(time, [=](float part) { go->object().position = Mix(start, new_pos, part); });
  // Lunges start from the default position and return to it, so it has to follow the card to its
  // new place.
  go->SetDefaultPosition(new_pos);
  object().Remove(*this);
}

void AnimationSideJump::Play(Object& go) {
  Vec2 home = go.position;
  // A card right of the world's middle comes in from 500 further right, any other from the left.
  // Its home must be read before this shift.
  go.position.x += go.WorldPosition().x > 0 ? 500 : -500;
  TweenPosition::Begin(go, 0.5f, home).curve = Curve({{0, 0}, {1, 1}});
}

// It counts from the place of rest: a card that is still on its way back from the last blow must come home too.
Lunge::Lunge(UIFightCard& card, Vec2 defender) : card(card), start(card.DefaultPosition()), hit(start) {
  Vec2 way = start - defender;
  // The strike stops kReach short of the defender on the line between them: with a reach of 100
  // and a start 300 away, way is scaled by a third. At distance 0 there is no direction to scale,
  // and hit stays at the start.
  if (float distance = std::hypot(way.x, way.y); distance > 0) hit = defender + way * (kReach / distance);
}

Task<> Lunge::To(float way, float angle, float seconds) {
  co_await Motion::Play(seconds, [&](float part) {
    // Repeated in each frame, since a lowering of the same card that ends meanwhile would take it
    // away.
    card->SetTopMost(true);
    card->object().position = Mix(start, hit, Mix(nowWay, way, part));
    card->object().rotation.z = Mix(nowAngle, angle, part);
  });
  nowWay = way;
  nowAngle = angle;
}

Task<> Lunge::Back(float seconds) {
  co_await To(0, 0, seconds);
  card->SetTopMost(false);
}
