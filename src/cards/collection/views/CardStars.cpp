#include "cards/collection/views/CardStars.h"

#include <algorithm>

#include "engine/layout/Layout.h"
#include "engine/widgets/Tween.h"

namespace {

constexpr int kStarWidth = 55, kMostEvolution = 10;

TweenAlpha& FlashOf(Sprite& bright) {
  TweenAlpha& flash = bright.object().GetOrAdd<TweenAlpha>();
  flash.from = 0;
  flash.to = 1;
  flash.duration = 0.6f;
  flash.curve = Curve({{0, 0}, {0.3f, 1}, {1, 0}});
  return flash;
}

}  // namespace

int UICardStars_Item::ValueAt(int evolution, int index) {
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

void UICardStarsBig::Set(int value) {
  evolution = value;
  lineEmission->SetActive(false);
  for (int i = 0; i < std::ssize(goldStars); ++i) {
    int star = UICardStars_Item::ValueAt(value, i);
    goldStars[i]->Set(star);
    if (star != 1) continue;
    lineEmission->position = goldStars[i]->object().position;
    lineEmission->SetActive(true);
  }
}

void UICardStarsSmall::Set(int value) {
  value = std::clamp(value, 0, kMostEvolution);
  int count = std::max(1, value / 2 + value % 2);
  shadow->SetWidth(count * kStarWidth);
  starsContainer->position.x = static_cast<float>(28 - count * 27);
  while (std::ssize(starsList) < count)
    starsList.emplace_back(Layout::Make<UICardStars_Item>(*starsContainer, "SmallCard", "star"));
  for (int i = 0; i < std::ssize(starsList); ++i) {
    starsList[i]->Set(UICardStars_Item::ValueAt(value, i));
    starsList[i]->object().position = {static_cast<float>(kStarWidth * i), 0};
    starsList[i]->SetActive(i < count);
  }
}
