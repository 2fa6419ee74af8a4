/*
 * Turns an evolution number into full, half and empty stars, and animates the winning of new ones.
 * ValueAt splits the number among the stars, and FillOf makes each share a sprite's fill. Setting
 * a star also rewinds its tweens, while the Animate methods restart them. ShineStarsAnimation
 * compares the new evolution with the one stored by the last UICardStarsBig::Set, so Set has to
 * come first.
 */
#include "cards/collection/views/CardStars.h"

#include <algorithm>
#include <ranges>

#include "engine/widgets/Tween.h"
#include "shell/AudioManager.h"

namespace {

constexpr int kStarWidth = 55, kMostEvolution = 10;

// Each call writes all the settings again, so the curve, strength and duration that
// AnimateStarShine changes don't carry over to the next flash. The curve ends at 0, which leaves
// the bright sprite invisible.
TweenAlpha& FlashOf(Sprite& bright) {
  TweenAlpha& flash = bright.object().GetOrAdd<TweenAlpha>();
  flash.from = 0;
  flash.to = 1;
  flash.duration = 0.6f;
  flash.curve = Curve({{0, 0}, {0.3f, 1}, {1, 0}});
  return flash;
}

// Leaves the duration alone; AnimateStarExplosion sets it before restarting.
TweenScale& SwellOf(Sprite& star) {
  TweenScale& swell = star.object().GetOrAdd<TweenScale>();
  swell.to = {2, 2};
  swell.curve = Curve({{0, 0}, {0.2f, 1}, {1, 0}});
  return swell;
}

}  // namespace

int UICardStars_Item::ValueAt(int evolution, int index) {
  // Evolution 5 gives 2, 2, 1, 0, 0: two full stars, a half for the odd step, then empty ones.
  return index < evolution / 2 ? 2 : index == evolution / 2 && evolution % 2 == 1 ? 1 : 0;
}

void UICardStars_Item::Set(int value) {
  IsVisible = value > 0;
  starArt->fill = FillOf(value);
}

void UICardStars_AnimationItem::Set(int value) {
  UICardStars_Item::Set(value);
  starBrightArt->fill = FillOf(value);
  FlashOf(*starBrightArt).ToStart();
}

void UICardStars_AnimationItem::SetColor(Color color) { starArt->color = starBack->color = color; }

void UICardStars_AnimationItem::AnimateStar() {
  if (star_particle) star_particle->Play();
  FlashOf(*starBrightArt).Restart();
}

// The two halves are separate because ShineStarsAnimation fills the bright star first and the
// golden one only after the shine.
void UICardInfoStars_AnimationItem::Set(int value) {
  SetStar(value);
  SetBrightStar(value);
}

void UICardInfoStars_AnimationItem::SetStar(int value) {
  UICardStars_Item::Set(value);
  SwellOf(*starArt).ToStart();
}

void UICardInfoStars_AnimationItem::SetBrightStar(int value) {
  starBrightArt->fill = FillOf(value);
  FlashOf(*starBrightArt).ToStart();
}

void UICardInfoStars_AnimationItem::AnimateStarExplosion(float duration) {
  TweenScale& swell = SwellOf(*starArt);
  swell.duration = duration;
  swell.Restart();
}

void UICardInfoStars_AnimationItem::AnimateStarShine(float duration, float strength) {
  TweenAlpha& shine = FlashOf(*starBrightArt);
  // Rises for nine tenths of the time and then drops: over 1.3 seconds the peak comes at 1.17,
  // just before the golden star changes.
  shine.curve = Curve({{0, 0}, {0.9f, 1}, {1, 0}});
  shine.to = strength;
  shine.duration = duration;
  shine.Restart();
}

void UICardInfoStars_AnimationItem::AnimateStarParticles() {
  for (const Ref<ParticleEffect>& sparks : star_particles) sparks->Play();
}

Task<> UICardStarsBig::ShineStarsAnimation(int newEvolution, bool blinkOldStars) {
  for (int i = 0; i < std::ssize(goldStars); ++i) {
    UICardInfoStars_AnimationItem& star = *goldStars[i];
    int value = UICardStars_Item::ValueAt(newEvolution, i);
    // Only stars that were already full count as old. From evolution 3 to 6, star 0 is old, star 1
    // grows from half to full, and star 2 is won whole.
    if (i < evolution / 2) {
      if (!blinkOldStars) continue;
      AudioManager::Play(AudioList::RewardArenaStarIncLight);
      star.AnimateStarShine(0.2f, 0.4f);
      co_await Seconds{0.2};
      continue;
    }
    if (value == 0) continue;

    co_await Seconds{0.1};
    AudioManager::Play(AudioList::RewardArenaStarIncLight);
    star.AnimateStarParticles();
    co_await Seconds{0.5};
    // A star that becomes full no longer has a half edge, so the glow goes out before the shine.
    if (value == 2) lineEmission->SetActive(false);
    star.SetBrightStar(value);
    star.AnimateStarShine(1.3f, 1);
    // As long as the shine, so the golden star is changed when the flash is over.
    co_await Seconds{1.3};
    lineEmission->position = star.object().position;
    lineEmission->SetActive(value == 1);
    AudioManager::Play(AudioList::RewardArenaStarInc);
    star.SetStar(value);
    star.AnimateStarExplosion(0.5f);
    co_await Seconds{1};
  }
}

void UICardStarsBig::Set(int value) {
  evolution = value;
  lineEmission->SetActive(false);
  for (int i = 0; i < std::ssize(goldStars); ++i) {
    int star = UICardStars_Item::ValueAt(value, i);
    goldStars[i]->Set(star);
    // At most one star is a half, so a single glow serves the whole row.
    if (star != 1) continue;
    lineEmission->position = goldStars[i]->object().position;
    lineEmission->SetActive(true);
  }
}

void UICardStarsSmall::Set(int value) {
  value = std::clamp(value, 0, kMostEvolution);
  // A half star takes a whole place, and zero still shows one empty star: evolution 5 gives 2 + 1
  // = 3 places and a shadow 165 wide.
  int count = std::max(1, value / 2 + value % 2);
  shadow->SetWidth(count * kStarWidth);
  // Each further star moves the row left by 27, about half a star's width, which keeps it centred:
  // three stars start at -53.
  starsContainer->position.x = static_cast<float>(28 - count * 27);
  starsList.Show(std::views::iota(0, count), [value](UICardStars_Item& star, int index) {
    star.Set(UICardStars_Item::ValueAt(value, index));
    star.object().position = {static_cast<float>(kStarWidth * index), 0};
  });
}
