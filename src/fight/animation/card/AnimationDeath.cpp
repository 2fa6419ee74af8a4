/*
 * Plays a card's death as one routine: the token turns black, the card is marked dead, then the
 * shards appear and fly. Creation records where the shards rest, and each pose is computed from
 * those places and the time passed, so a replay does not build on the last one. Stopping ends the
 * routine and hides the shards, but leaves the dead mark.
 */
#include "fight/animation/card/AnimationDeath.h"

#include <utility>

#include "engine/drawing/Material.h"
#include "engine/layout/Layout.h"
#include "fight/animation/Motion.h"
#include "fight/animation/effects/FightEffect.h"
#include "fight/screen/cards/UIFightCard.h"

AnimationDeath& AnimationDeath::AddTo(UIFightCard& card) {
  auto& death = Layout::Make<AnimationDeath>(card.object(), FightEffect::kMarks, "shatter");
  death.card = card;
  return death;
}

void AnimationDeath::OnCreated() {
  for (const Ref<Sprite>& shard : shards) {
    places.push_back(shard->object().position);
    // With a material of its own, a shard's highlight can change without touching a material that
    // other sprites may share.
    shard->material = std::make_shared<Material>();
  }
  Stop();
}

void AnimationDeath::OnFrame() {
  if (std::exchange(replay, false)) Play();
}

void AnimationDeath::Play() {
  Stop();
  card->SetTokenColor(card->DefaultColor());
  Shattering();
}

void AnimationDeath::Stop() {
  StopRoutines();
  for (const Ref<Sprite>& shard : shards) shard->alpha = 0;
  ShowShards(false);
}

void AnimationDeath::ShowShards(bool show) {
  for (const Ref<Sprite>& shard : shards) shard->SetActive(show);
}

Routine AnimationDeath::Shattering() {
  co_await Motion::Play(
      time_4, [this](float part) { card->SetTokenColor(Motion::Between(card->DefaultColor(), {0, 0, 0}, part)); });
  card->SetDead(true);
  ShowShards(true);
  // With the default times this is max(0.3, 0.2 + 0.6) = 0.8 seconds, so neither flare nor flight
  // is cut short.
  float all = std::max(time_1, time_3 + time_2);
  co_await Motion::Play(all, [this, all](float part) { Pose(part * all); });
}

void AnimationDeath::Pose(float seconds) {
  constexpr float kWhite = 8;  // the highlight at which nothing of a shard's own colour is left
  auto partOf = [](float passed, float time) { return time > 0 ? std::clamp(passed / time, 0.f, 1.f) : 1; };
  // By default a shard lies still for 0.2 seconds; at 0.5 it has (0.5 - 0.2) / 0.6, half its
  // flight, behind it.
  float flown = partOf(seconds - time_3, time_2);
  for (std::size_t i = 0; i < shards.size(); ++i) {
    shards[i]->material->numbers["_highlight"] = curve_highlight.At(partOf(seconds, time_1)) * highlight_max / kWhite;
    shards[i]->object().position = places[i] * Mix(1.f, explosion_radius, curve_position.At(flown));
    shards[i]->alpha = 1 - curve_alpha.At(flown);
  }
}
