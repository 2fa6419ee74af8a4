/*
 * Lays out a pile of face-down cards and turns over the front one. CreateDeck fills and reuses the
 * card objects, FlipNext animates the first, and HideLast undoes the flip. CreateDeck doesn't
 * restore the scale or the second card's shadow alpha; HideLast does.
 */
#include "reward/widgets/UIDeck.h"

#include <algorithm>

#include "data/ArtCollection.h"
#include "data/Player.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"

namespace {
constexpr Vec2 kStepInDeck{14, 13};
}

void UIDeck::CardFromDeck::ShowFace(bool isFaceUp) {
  back->SetActive(!isFaceUp);
  CardPrefab->SetActive(isFaceUp);
}

void UIDeck::CreateDeck(const RewardCards& data) {
  while (card_objects.size() < data.size())
    card_objects.push_back(Layout::Make<CardFromDeck>(object(), "UIDeck", "card"));
  for (int i = 0; i < std::ssize(card_objects); ++i) {
    CardFromDeck& card = *card_objects[i];
    card.SetActive(i < std::ssize(data));
    if (i >= std::ssize(data)) continue;
    card.CardPrefab->Set(data[i]->GetCardDataShort(), false);
    card.ShowFace(false);
    card.back->SetArt(ArtCollection::GetCardBack(Player::activeCardBackId));
    // Depths interleave: back 0 is at 100, shadow 1 at 99 and back 1 at 98, so each shadow lies
    // between two cards. The first card has none above it, and its shadow is hidden.
    card.back->depth = 100 - 2 * i;
    card.shadow->depth = 101 - 2 * i;
    card.shadow->SetActive(i > 0);
    card.object().position = kStepInDeck * static_cast<float>(i);
  }
}

Routine UIDeck::FlipNext() {
  constexpr float kHalf = 0.25f;
  constexpr Vec2 kEdge{0, 1.125f};
  if (card_objects.empty()) co_return;
  CardFromDeck& top = *card_objects.front();
  for (float t = 0; t < 2;) {
    // One unit of t is half the turn, and the cap at 2 makes the last frame land exactly on the
    // final scale.
    t = std::min(t + static_cast<float>(Clock::SmoothDelta()) / kHalf, 2.f);
    top.object().scale = t < 1 ? Mix({1, 1}, kEdge, t) : Mix(kEdge, {1.25f, 1.25f}, t - 1);
    top.object().position = kStepInDeck * (t / 2);
    top.ShowFace(t >= 1);
    if (card_objects.size() > 1) card_objects[1]->shadow->alpha = std::max(1 - 3 * t, 0.f);
    co_await NextFrame();
  }
}

void UIDeck::HideLast() {
  if (card_objects.empty()) return;
  // A flip still running would write its scale and face again on the next frame.
  StopRoutines();
  CardFromDeck& top = *card_objects.front();
  top.object().scale = {1, 1};
  top.object().position = {};
  top.ShowFace(false);
  if (card_objects.size() > 1) card_objects[1]->shadow->alpha = 1;
}
