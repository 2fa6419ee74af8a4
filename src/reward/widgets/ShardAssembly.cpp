/*
 * Plays the putting together of a card or a gem: a pile counts down, shards fly across, and the
 * target counts up. Fill sets the number of the pile; Count then runs two equal beats, one that
 * takes from the pile at once and one that tells the target after a delay. CardParticleShooter
 * releases its shards by the same BeatsDue but knows nothing of the pile, so the caller has to
 * give both the same count and duration, and a delay that fits the flight. Flying shards come from
 * a collection and are free again once their object is hidden.
 */
#include "reward/widgets/ShardAssembly.h"

#include <algorithm>
#include <cmath>

#include "base/Random.h"
#include "engine/scene/Clock.h"
#include "reward/widgets/UIFloatingCard.h"
#include "shell/AudioManager.h"

namespace {

/// How many of `count` even beats have come when `elapsed` of `duration` has passed.
int BeatsDue(int count, double elapsed, float duration) {
  // 10 beats over 1 s give 2 after 0.25 s. Past the end the answer is exactly `count`, with no
  // rounding, and a duration of 0 never reaches the division.
  return elapsed >= duration ? count : static_cast<int>(count * elapsed / duration);
}

Vec2 RandomPointInSphere() {
  // Draws from a cube and drops what lies outside the unit ball, which takes about two tries.
  // Leaving out z afterwards makes points near the middle more frequent than those at the rim.
  for (;;) {
    double x = Random::Between(-1, 1), y = Random::Between(-1, 1), z = Random::Between(-1, 1);
    if (x * x + y * y + z * z <= 1) return {static_cast<float>(x), static_cast<float>(y)};
  }
}

}  // namespace

// The pile ------------------------------------------------------------------------------------------------------------

void ShardPile::Fill(int count) {
  // Ends the beats of an earlier pile, which would otherwise take from the new number.
  StopRoutines();
  particleCount = count;
  SetActive(true);
}

void ShardPile::MoveDown(float duration) {
  // Stays hidden until the token is shown anew.
  Token().background->SetActive(false);
  Token().Move({0, -320}, {0.8f, 0.8f}, duration);
}

void ShardPile::Count(int count, float duration, float delay, std::function<void()> arrived) {
  constexpr int kMostTicks = 10'000;  // the number is the server's
  StopRoutines();
  count = std::min(count, kMostTicks);
  // For 5 shards, 1 s and a delay of 0.7 s, the pile loses one at about 0.2, 0.4 and so on up to 1
  // s, and `arrived` runs at about 0.9, 1.1 and so on up to 1.7 s.
  Tick(count, duration, 0, [this] { DecrementParticlesCount(); });
  Tick(count, duration, delay, std::move(arrived));
}

Routine ShardPile::Tick(int count, float duration, float delay, std::function<void()> action) {
  co_await Seconds{delay};
  double elapsed = 0;
  for (int done = 0; done < count;) {
    elapsed += Clock::SmoothDelta();
    // Several beats may fall due in one frame, and all of them are made up for here, so a slow
    // frame loses none.
    for (int due = BeatsDue(count, elapsed, duration); done < due; ++done) action();
    co_await NextFrame();
  }
}

void ShardPile::DecrementParticlesCount() {
  // The last shard hides the token instead of showing 0. Only the token goes: Hide would also stop
  // the routines, and with them the arrivals still to come.
  if (particleCount <= 1) HideParticle();
  else Token().SetCount(--particleCount);
}

void ShardPile::Hide() {
  StopRoutines();
  SetActive(false);
}

void AssembleCardParticles::Show(const CardParticleData& particleData) {
  Fill(particleData.count);
  particle->Show(particleData, {}, {1, 1}, false);
}

void AssembleCardParticles::StartCounting(UIFloatingCard& card, int count, float duration, float delay) {
  // The lambda outlives this call, so it holds its own copy of card_big and not the reference
  // `card`.
  Count(count, duration, delay, [face = card.card_big] { face->IncrementParticlesCount(); });
}

void AssembleGemParticles::Show(const GemData& gemData) {
  Fill(gemData.count);
  gem->Show(gemData, {}, {1, 1}, false);
}

void AssembleGemParticles::ShowInstant(const GemData& gemData, Vec2 pos, Vec2 scale) {
  Fill(gemData.count);
  gem->ShowInstant(gemData, pos, scale);
}

void AssembleGemParticles::StartCounting(UIFloatingGem& floatingGem, int count, float duration, float delay) {
  // SetIncrementMax has to be called on the gem before the first arrival; with a maximum of 0
  // Increment does nothing.
  Count(count, duration, delay, [whole = Ref<UIFloatingGem>(floatingGem)] { whole->Increment(); });
}

// The gem -------------------------------------------------------------------------------------------------------------

void UIFloatingGem::StartState() {
  // Also cancels a FadeIn that is still waiting, so it can't light up a gem that has been put
  // away.
  StopRoutines();
  art->SetActive(false);
  blow_root->SetActive(false);
}

void UIFloatingGem::ShowGem(const GemData& data, float duration, float delay) {
  StartState();
  art->Set(data);
  art->SetActive(true);
  tween_alpha->ToStart();
  // Without a duration the gem is there at once: `delay` isn't used and no sound plays.
  if (duration > 0) FadeIn(duration, delay);
  else tween_alpha->ToEnd();
}

Routine UIFloatingGem::FadeIn(float duration, float delay) {
  co_await Seconds{delay};
  AudioManager::Play(AudioList::RewardCardNew);
  tween_alpha->duration = duration;
  tween_alpha->Restart();
}

void UIFloatingGem::SetIncrementMax(int count) {
  progressCurrent = 0;
  progressMax = count;
}

void UIFloatingGem::Increment() {
  // Keeps late shards from going past the whole, and a maximum of 0 from being divided by.
  if (progressCurrent >= progressMax) return;
  float part = static_cast<float>(++progressCurrent) / static_cast<float>(progressMax);
  // Brightness goes on from where the fade-in ends. With `to` at 0.4 and 4 shards, the second one
  // gives 0.4 + 0.6 * 0.5 = 0.7.
  tween_alpha->object().widget()->alpha = Mix(tween_alpha->to, 1.f, part);
}

void UIFloatingGem::RevealNewGem(const GemData& gem) {
  Flare(gem.type, std::clamp(gem.size, 0, 10));
  art->Set(gem);
  // Counts as full from here on, so shards that arrive later don't dim the gem again.
  progressCurrent = progressMax;
  tween_alpha->object().widget()->alpha = 1;
}

void UIFloatingGem::Flare(int gemType, int gemSize) {
  // Types count from 1, the colors from 0; an unknown type takes the first color.
  bool isKnown = gemType >= 1 && gemType <= std::ssize(Gems::gemsColors);
  const Color color = Gems::gemsColors[isKnown ? gemType - 1 : 0];
  const auto size = static_cast<float>(gemSize);
  vacuum_sparks->color = blow_sparks->color = color;
  bright->colorOverLife = flare->colorOverLife = {Color::Hex(0xffffff), color};
  // Size 3 gives 100 vacuum sparks, 20 bright ones and 280 blow sparks that live 0.5 to 0.7 s.
  // RevealNewGem limits the size to 10, which keeps these numbers bounded.
  vacuum_sparks->burst = 10 * gemSize + 70;
  bright->burst = 5 * gemSize + 5;
  blow_sparks->burst = 40 * gemSize + 160;
  blow_sparks->life = size / 20 + 0.35f;
  blow_sparks->lifeMax = blow_sparks->life + 0.2f;
  flare->burst = gemSize;
  flare->life = size / 10 + 0.1f;
  flare->lifeMax = flare->life + 0.05f;
  blow_root->SetActive(true);
}

// Shards in the air ---------------------------------------------------------------------------------------------------

struct UIParticle::Leg {
  Vec2 from, to;
  Curve pace;
  // `bow` is a part of the leg's length. The scale changes evenly with time; `pace` rules the
  // position alone.
  float seconds, bow, scaleFrom, scaleTo;
};

void UIParticle::Show(Vec2 from, Vec2 to, float duration, float parabolic, bool showWithInterrupt) {
  // Being active is what marks a shard as taken, so the collection won't hand it out again during
  // the flight.
  SetActive(true);
  artRoot->SetActive(true);
  OnStartFlying.Raise();
  Fly(from, to, duration, parabolic, showWithInterrupt);
}

Routine UIParticle::Fly(Vec2 from, Vec2 to, float duration, float parabolic, bool showWithInterrupt) {
  if (showWithInterrupt) {
    Vec2 chance = RandomPointInSphere() * 300;
    // At least 50 to one side: 20 becomes 70, and -20 becomes -70. The height is 50 to 200 above
    // the start.
    float aside = std::abs(chance.x) < 50 ? chance.x + std::copysign(50.f, chance.x) : chance.x;
    Vec2 side = from + Vec2{aside, std::abs(chance.y) * 0.5f + 50};
    Curve quickening({{0, 0, 0, 0}, {1, 1, 2, 0}});
    // The two legs take duration + 0.5 s together: 0.71 + 0.49 = 1.2 s for a duration of 0.7. The
    // second begins at the scale where the first ends.
    co_await FlyLeg({from, side, Curves::Get("fast_to_slow"), 0.3f * duration + 0.5f, 0, 0.7f, 0.5f});
    co_await FlyLeg({side, to, quickening, 0.7f * duration, 0, 0.5f, 0.4f});
  } else {
    co_await FlyLeg({from, to, Curve(), duration, parabolic, 0.8f, 0.6f});
  }
  firework_particle->Play();
  AudioManager::Play(AudioList::RewardArenaStarIncLight);
  artRoot->SetActive(false);
  OnEndFlying.Raise();
  // The picture is gone, but the object stays active until the spark is over; an earlier Reset
  // would free the shard and cut the spark off.
  co_await Seconds{firework_particle->seconds + 0.1f};
  Reset();
}

Task<> UIParticle::FlyLeg(Leg leg) {
  // `across` stands at a right angle to the way. From (0, 0) to (0, 100) with a bow of 0.2 it is
  // (-20, 0), and 4t(1 - t) reaches its full 1 halfway and is 0 at both ends.
  const Vec2 back = leg.from - leg.to, across = Vec2{back.y, -back.x} * leg.bow;
  for (float timer = 0; timer < leg.seconds;) {
    timer += static_cast<float>(Clock::SmoothDelta());
    // The limit of 1 makes the last step end on the target even when a frame overshoots the time.
    float t = std::min(timer / leg.seconds, 1.f);
    object().position = Mix(leg.from, leg.to, leg.pace.At(t)) + across * (4 * t * (1 - t));
    object().scale = Vec2{1, 1} * Mix(leg.scaleFrom, leg.scaleTo, t);
    co_await NextFrame();
  }
}

void CardParticleShooter::SetParticleType(const CardParticleData& data) {
  collection_particle->Set(data);
  // Release takes its shards from `collection`, so one of the two SetParticleType has to run
  // before Show.
  collection = collection_particle;
}

void CardParticleShooter::SetParticleType(const GemData& data) {
  collection_gem->Set(data);
  collection = collection_gem;
}

void CardParticleShooter::Show(Vec2 from, Vec2 to, int count, float duration, bool isParabolic,
                               bool showWithInterrupt) {
  // Takes back shards of an earlier stream and clears is_stop, without which Release would end
  // before its first shard.
  Hide();
  SetActive(true);
  Release(from, to, count, duration, isParabolic, showWithInterrupt);
}

Routine CardParticleShooter::Release(Vec2 from, Vec2 to, int count, float duration, bool isParabolic,
                                     bool showWithInterrupt) {
  double elapsed = 0;
  for (int released = 0; released < count && !is_stop;) {
    elapsed += Clock::SmoothDelta();
    for (int due = BeatsDue(count, elapsed, duration); released < due;) {
      // The numbers 1, 2, 3 give bows of 0, 0.2 and -0.2, so the shards spread over three paths in
      // turn. `duration` spans the releases; the last shard still needs its flight after that.
      float bow = GetNextParabolic(isParabolic ? 0.2f : 0, ++released);
      collection->GetIdleParticle().Show(from, to, flying_duration, bow, showWithInterrupt);
    }
    co_await NextFrame();
  }
}

void CardParticleShooter::Hide() {
  SetActive(false);
  // Both are reset, since the type may have changed while shards of the other kind were in the
  // air.
  collection_particle->Reset();
  collection_gem->Reset();
  is_stop = false;
}
