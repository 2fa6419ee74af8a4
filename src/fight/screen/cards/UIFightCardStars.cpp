/*
 * Shows a card's evolution as an arch of stars, two steps to a star, and tints or dims the row and
 * its crit boost along with the card.
 */
#include "fight/screen/cards/UIFightCardStars.h"

#include <algorithm>

namespace {

/// Where the stars lie on a slight arch, by how many there are.
const std::vector<std::vector<Vec2>> kPlaces = {
    {},
    {{0, 0}},
    {{-10, 1.5f}, {10, 1.5f}},
    {{-20, 3}, {0, 0}, {20, 3}},
    {{-30, 6}, {-10, 1.5f}, {10, 1.5f}, {30, 6}},
    {{-40, 9}, {-20, 3}, {0, 0}, {20, 3}, {40, 9}},
};

}  // namespace

void UIFightCardStars::Set(int evolution) {
  object().SetActive(evolution > 0);
  if (evolution < 1) return;
  // An odd step adds a half star: evolution 5 gives two full ones and a half. The cap keeps to the
  // stars there are, and kPlaces has rows for up to five.
  int full = evolution / 2, shown = std::min(full + evolution % 2, static_cast<int>(goldStars.size()));
  for (int i = 0; i < static_cast<int>(goldStars.size()); ++i) {
    Sprite& star = *goldStars[i];
    star.object().SetActive(i < shown);
    star.SetArt(i < full ? "icons/star" : "icons/star-half");
    if (i < shown) star.object().position = kPlaces[shown][i];
  }
}

void UIFightCardStars::PlayStars() {
  if (object().IsActive()) shine->Play();
}

void UIFightCardStars::SetColor(Color color) {
  for (const Ref<Sprite>& star : goldStars) star->color = color;
  boost->color = color;
}

void UIFightCardStars::SetCritBoostParticles(bool hasCritBoost, bool cardIsEnable) {
  boost->SetActive(hasCritBoost);
  boost->alpha = cardIsEnable ? 1 : 0.4f;
}
