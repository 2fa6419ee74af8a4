/*
 * Drives the particle effects and sprites for the making of a gem, and for the glow around one.
 * The combining animation starts whenever its object is enabled, so `Set` has to run while it is
 * hidden. `Play` whirls the source gems inwards, swaps them for the new one and then calls the
 * stored callback.
 */
#include "cards/upgrades/items/GemAnimations.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "data/ArtCollection.h"
#include "data/Gems.h"
#include "engine/scene/Clock.h"
#include "engine/widgets/Tween.h"

namespace {

Color ColorOfGem(int type) {
  // Types count from 1 and the colours from 0. A type outside the table gets the first colour
  // instead of reading past its end.
  return Gems::gemsColors[type >= 1 && type <= std::ssize(Gems::gemsColors) ? type - 1 : 0];
}
ParticleEffect::Gradient GradientOfGem(int type) { return {Color(), ColorOfGem(type)}; }
int DrawnSize(int gemSize) { return std::clamp(gemSize, 0, ArtCollection::MAX_GEM_ART_SIZE); }

}  // namespace

void GemCombineAnimation::Set(int gemType, int gemSize, std::function<void()> OnEndAnimation) {
  int size = DrawnSize(gemSize);
  endAnimation = std::move(OnEndAnimation);
  gem->SetArt(ArtCollection::GetGemArt(gemType, size));
  // The sources are one size smaller than the result, and clamping keeps them at 0 when the result
  // itself is 0.
  for (const Ref<Sprite>& one : source) one->SetArt(ArtCollection::GetGemArt(gemType, DrawnSize(size - 1)));

  vacuum_sparks->color = blow_sparks->color = ColorOfGem(gemType);
  bright->colorOverLife = flare->colorOverLife = GradientOfGem(gemType);
  // Larger gems burst harder: size 3 gives 100 vacuum sparks here, then 20 bright ones and 280 in
  // the blow.
  vacuum_sparks->burst = 10 * size + 70;
  bright->burst = 5 * size + 5;
  blow_sparks->burst = 40 * size + 160;
  flare->burst = size;
  blow_sparks->life = static_cast<float>(size) / 20 + 0.35f;
  blow_sparks->lifeMax = blow_sparks->life + 0.2f;
  flare->life = static_cast<float>(size) / 10 + 0.1f;
  flare->lifeMax = flare->life + 0.05f;
}

Routine GemCombineAnimation::Play() {
  constexpr float kWhirlSeconds = 1.1f, kRadius = 110, kTurn = 2 * std::numbers::pi_v<float>;
  gem->SetActive(false);
  vacuum_sparks->Play();
  PlayVacuumSound();
  bright->Play();
  PlayBrightSound();
  for (float done = 0; done < 1; done += static_cast<float>(Clock::Delta()) / kWhirlSeconds) {
    // Squaring `done` makes the whirl start slowly and speed up as it closes in. Halfway, the
    // radius is 110 * 0.75 = 82.5 and the angle has gone from a quarter to half a turn.
    float radius = kRadius * (1 - done * done), angle = kTurn * (0.25f + done * done);
    for (const Ref<Sprite>& one : source) {
      one->SetActive(true);
      one->object().position = {radius * std::cos(angle), radius * std::sin(angle)};
      // Each gem is a third of a turn after the one before, which spaces three of them evenly.
      angle += kTurn / 3;
    }
    co_await NextFrame();
  }
  for (const Ref<Sprite>& one : source) one->SetActive(false);
  blow_sparks->Play();
  flare->Play();
  PlayBlowSound();
  gem->SetActive(true);
  gem->object().Get<TweenScale>()->Restart();
  co_await Seconds{0.6};
  PlayShineSound();
}

void GemCombineAnimation::PlayShineSound() {
  if (endAnimation) endAnimation();
}

void GemAuraAnimation::Set(int gemType, int gemSize, bool prewarm) {
  // The light grows with the gem: size 3 gives 3 / 15 + 1 = 1.2.
  float scale = static_cast<float>(DrawnSize(gemSize)) / 15 + 1;
  for (const Ref<ParticleEffect>& light : particles) {
    light->object().scale = {scale, scale};
    light->prewarm = prewarm;
    light->color = ColorOfGem(gemType);
    light->colorOverLife = GradientOfGem(gemType);
  }
  object().position = gemSize == 0 ? Vec2{-6, -12} : Vec2{};
}
