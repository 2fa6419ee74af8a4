/*
 * Resets, colours and fills the pieces of the banners, so that one view can serve different offers
 * in turn. The layout tables are indexed by the number of cards less one, and each row gives the
 * size and places for that number.
 */
#include "screens/menu/banners/BannerViews.h"

#include "data/ArtCollection.h"
#include "text/Counts.h"

namespace {

struct Glow {
  Color primary, secondary;
};
const Glow kRed{Color::Hex(0xff6a5a), Color::Hex(0xa8231f)};
const Glow kGlows[] = {kRed,
                       {Color::Hex(0x86e07a), Color::Hex(0x2e8a3c)},
                       {Color::Hex(0x7fb8ff), Color::Hex(0x2f5fd0)},
                       {Color::Hex(0xd29bff), Color::Hex(0x7a35d0)}};

}  // namespace

void PromoDailyBannerBase::Close() {
  object().SetActive(false);
  OnClosed.Raise();
}

void PromoDailyBanner_SingleItem::SetToDefault() {
  // Undoes what an earlier offer may have changed: the hidden small picture, the moved count, the
  // BBCode text and the colour.
  SmallSprite->SetActive(true);
  CountLabel->object().position = {12, 0};
  InfoLabel->SetActive(true);
  InfoLabelBBCode->SetActive(false);
  SetBackColor(2);
}

void PromoDailyBanner_SingleItem::SetBackColor(int id) {
  // Ids outside 1 to 3 fall back to red, so 4 gives red and nothing reads past the table's end.
  const Glow& glow = id >= 1 && id <= 3 ? kGlows[id] : kRed;
  for (Sprite* sprite : {Glow1.get(), SmallSpriteGlow.get(), Rays.get()}) sprite->color = glow.primary;
  Glow2->color = glow.secondary;
  Glow2->color.a = 150;
  Dots->color = glow.primary;
}

void PromoDailyBanner_3in1::SetToDefault() {
  ParticlesSprite->SetActive(false);
  CardBackSprite->SetActive(false);
}

void SpecialPromoBannerCard::Set(int cardId, const std::string& text) {
  Set(ArtCollection::GetBigSprite(cardId), text);
}

void SpecialPromoBannerCard::Set(const std::string& picture, const std::string& text) {
  art->SetArt(picture);
  SetText(text);
}

void SpecialPromoBannerCard::SetMaskDepth(int depth) { object().GetOrAdd<Panel>().depth = depth; }

void SpecialPromoBannerCard::SetText(const std::string& text) {
  // An empty text hides the label, which leaves the card with its picture alone.
  label->SetActive(!text.empty());
  label->SetText(text);
}

void SpecialPromoBannerCard::OnCardClick() {
  if (OnClick) OnClick();
}

void SpecialPromoBannerItem::Set(const std::string& picture, int count) {
  itemSprite->SetArt(picture);
  countLabel->SetText("x" + FormatStringTool::ToStringWithSpaces(count));
}

// Three cards use the third row: size 0.9 at x -160, 0 and 160. Places that a row doesn't name are
// zero.
const std::array<CardPlaces, 4> SpecialPromoDailyBanner_Cards::layouts{{
    {1.3f, {{{0, 0}}}},
    {1.1f, {{{-100, 0}, {100, 0}}}},
    {0.9f, {{{-160, 0}, {0, 0}, {160, 0}}}},
    {0.8f, {{{-80, 90}, {80, 90}, {-80, -90}, {80, -90}}}},
}};

const std::array<CardPlaces, 4> SpecialPromoDailyBanner_LuckChest::layouts{{
    {0.95f, {{{0, 0}}}},
    {0.9f, {{{-90, 0}, {90, 0}}}},
    {0.85f, {{{-150, 0}, {0, 0}, {150, 0}}}},
    {0.8f, {{{-195, 0}, {-65, 0}, {65, 0}, {195, 0}}}},
}};
