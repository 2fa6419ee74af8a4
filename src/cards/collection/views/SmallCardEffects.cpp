/*
 * Plays a burst of particles over a small card and changes the card in the middle of it. Both
 * `Show` methods do nothing for a null card; otherwise they give `Burst` a closure that holds the
 * card. `Play` then calls it as its last step, about 0.8 seconds in, so the old gem or stars stay
 * visible until the explosion covers them.
 */
#include "cards/collection/views/SmallCardEffects.h"

#include <array>

#include "cards/collection/views/SmallCard.h"
#include "engine/widgets/Tween.h"
#include "shell/AudioManager.h"

void PopGem(Sprite& gem, bool isAnimate) {
  // A gem without the tween has never swelled, so there is nothing to bring to rest and none is
  // added.
  if (!isAnimate && !gem.object().Get<TweenScale>()) return;
  TweenScale& pop = gem.object().GetOrAdd<TweenScale>();
  pop.to = {1.8f, 1.8f};
  pop.duration = 0.5f;
  // The swell peaks at 0.3 of the 0.5 seconds, so after 0.15, and ends at the starting size.
  pop.curve = Curve({{0, 0}, {0.3f, 1}, {1, 0}});
  pop.ToStart();
  if (isAnimate) pop.Restart();
}

void SmallCardBurst::Burst(std::function<void()> change) {
  // A new burst cancels one that is still waiting, together with its change.
  StopRoutines();
  Play(std::move(change));
}

Routine SmallCardBurst::Play(std::function<void()> change) {
  particlesHolder->SetActive(true);
  co_await Seconds{0.2};
  AudioManager::Play(AudioList::RewardArenaStarIncLight);
  particle_bright->Play();
  co_await Seconds{0.6};
  AudioManager::Play(AudioList::RewardArenaStarInc);
  for (const Ref<ParticleEffect>& explosion : particle_explosions) explosion->Play();
  change();
}

void UISmallCardQualityUp::Show(Ref<SmallCard> card, int newQuality) {
  if (!card) return;
  particle_bright->colorOverLife = GetGemGradient(newQuality);
  for (const Ref<ParticleEffect>& explosion : particle_explosions) explosion->color = GetGemColor(newQuality);
  Burst([card, newQuality] { card->SetQualityGem(newQuality, true); });
}

Color UISmallCardQualityUp::GetGemColor(int quality) {
  static constexpr std::array kColors{0x9aa3b5, 0x58b368, 0x3d86e0, 0xa35be0, 0xf0932b, 0xe0483d};
  // Qualities 1 to 6 take entries 0 to 5; any other number takes the first colour.
  return Color::Hex(kColors[quality >= 1 && quality <= std::ssize(kColors) ? quality - 1 : 0]);
}

ParticleEffect::Gradient UISmallCardQualityUp::GetGemGradient(int quality) { return {GetGemColor(quality), Color()}; }

void UISmallCardEvolutionUp::Show(Ref<SmallCard> card, int newEvolution) {
  if (card) Burst([card, newEvolution] { card->evolutionStars->Set(newEvolution); });
}
