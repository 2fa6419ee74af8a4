#pragma once

#include <array>
#include <functional>
#include <vector>

#include "base/Event.h"
#include "cards/collection/views/SmallCard.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Particles.h"
#include "screens/menu/banners/UIBuyButton.h"
#include "shell/Timers.h"
#include "ui/text/VUILabel.h"
#include "ui/toolkit/labels/CountdownLabel.h"

/// What every promotion banner has: the button that buys, the advantage, the time left. Closed, it hides itself.
class PromoDailyBannerBase : public Component {
public:
  Ref<UIBuyButton> BuyButton;
  Ref<Label> ProfitLabel;
  Ref<CountdownLabel> TimerLabel;
  Ref<TimerObject> Timer;
  Ref<Sprite> showcase;
  Event<> OnClosed;
  FIELDS(PromoDailyBannerBase, BuyButton, ProfitLabel, TimerLabel, Timer, showcase, OnCloseButtonPressed)

  void OnCloseButtonPressed() { Close(); }
  void Close();
  void ShowProfit(bool show) { ProfitLabel->object().Parent()->SetActive(show); }
};

/// One resource or chest.
class PromoDailyBanner_SingleItem : public PromoDailyBannerBase {
public:
  Ref<Sprite> MainSprite, SmallSprite, SmallSpriteGlow, Glow1, Glow2, Rays;
  Ref<ParticleEffect> Dots;
  Ref<Label> CountLabel, InfoLabel;
  Ref<VUILabel> InfoLabelBBCode;
  FIELDS(PromoDailyBanner_SingleItem, MainSprite, SmallSprite, SmallSpriteGlow, Glow1, Glow2, Rays, Dots, CountLabel,
         InfoLabel, InfoLabelBBCode)

  void OnEnabled() override { Dots->Play(); }
  void SetToDefault();
  /// 1 green, 2 blue, 3 purple, else red.
  void SetBackColor(int id);
};

/// Something for a card of the player's choice, days of heroism, and gold.
class PromoDailyBanner_3in1 : public PromoDailyBannerBase {
public:
  Ref<Sprite> ParticlesSprite, ParticleGlow, CardBackSprite;
  Ref<Label> CentralLabel, HeroismLabel, GoldLabel;
  FIELDS(PromoDailyBanner_3in1, ParticlesSprite, ParticleGlow, CardBackSprite, CentralLabel, HeroismLabel, GoldLabel)

  void SetToDefault();
};

/// Two groups of items.
class PromoDailyBanner_Items : public PromoDailyBannerBase {
public:
  Ref<Sprite> Item1Sprite, Item2Sprite;
  Ref<Label> Item1Label, Item2Label;
  FIELDS(PromoDailyBanner_Items, Item1Sprite, Item2Sprite, Item1Label, Item2Label)
};

/// The special offers carry their own headline.
class SpecialPromoDailyBanner : public PromoDailyBannerBase {
public:
  Ref<Label> Title, SubTitle;
  FIELDS(SpecialPromoDailyBanner, Title, SubTitle)
};

/// Two resources side by side.
class SpecialPromoDailyBanner_2in1 : public SpecialPromoDailyBanner {
public:
  Ref<Sprite> resourceSpriteLeft, resourceSpriteRight, resourceIcoSpriteLeft, resourceIcoSpriteRight;
  Ref<Label> resourceLabelLeft, resourceLabelRight;
  FIELDS(SpecialPromoDailyBanner_2in1, resourceSpriteLeft, resourceSpriteRight, resourceIcoSpriteLeft,
         resourceIcoSpriteRight, resourceLabelLeft, resourceLabelRight)
};

/// A chest with silver and gold.
class SpecialPromoDailyBanner_3in1 : public SpecialPromoDailyBanner {
public:
  Ref<Label> DescriptionLabel, SilverLabel, GoldLabel;
  Ref<Sprite> MainSprite;
  FIELDS(SpecialPromoDailyBanner_3in1, DescriptionLabel, SilverLabel, GoldLabel, MainSprite)
};

/// Gold every day.
class SpecialPromoDailyBanner_Dragon : public SpecialPromoDailyBanner {
public:
  Ref<Label> GoldLabel, DescriptionLabel;
  FIELDS(SpecialPromoDailyBanner_Dragon, GoldLabel, DescriptionLabel)
};

/// One chest.
class SpecialPromoDailyBanner_SingleItem : public SpecialPromoDailyBanner {
public:
  Ref<Label> InfoLabel, DescriptionLabel;
  Ref<Sprite> MainSprite;
  FIELDS(SpecialPromoDailyBanner_SingleItem, InfoLabel, DescriptionLabel, MainSprite)
};

/// A card on a banner, without its numbers.
class SpecialPromoBannerCard : public Component {
public:
  Ref<Sprite> art;
  Ref<Label> label;
  std::function<void()> OnClick;
  FIELDS(SpecialPromoBannerCard, art, label, OnCardClick)

  void Set(int cardId, const std::string& text);
  void Set(const std::string& picture, const std::string& text);
  void SetText(const std::string& text);
  /// The card is drawn at this depth among the panels.
  void SetMaskDepth(int depth);
  void SetOnClickAction(std::function<void()> callback) { OnClick = std::move(callback); }
  void OnCardClick();
};

/// Up to four cards, each number of them with places and a size of its own.
struct CardPlaces {
  float size;
  std::array<Vec2, 4> places;
};

/// New cards.
class SpecialPromoDailyBanner_Cards : public SpecialPromoDailyBanner {
public:
  static const std::array<CardPlaces, 4> layouts;
  Ref<Label> DescriptionLabel;
  std::vector<Ref<SmallCard>> cards;
  FIELDS(SpecialPromoDailyBanner_Cards, DescriptionLabel, cards)
};

/// A chest with two of the cards that are shown.
class SpecialPromoDailyBanner_LuckChest : public SpecialPromoDailyBanner {
public:
  static const std::array<CardPlaces, 4> layouts;
  Ref<Sprite> chestSprite, chestShadowSprite;
  Ref<Label> infoLabelTop, infoLabelBottom;
  std::vector<Ref<SpecialPromoBannerCard>> cards;
  FIELDS(SpecialPromoDailyBanner_LuckChest, chestSprite, chestShadowSprite, infoLabelTop, infoLabelBottom, cards)
};

/// A kind of item and how many there are.
class SpecialPromoBannerItem : public Component {
public:
  Ref<Label> countLabel;
  Ref<Sprite> itemSprite;
  FIELDS(SpecialPromoBannerItem, countLabel, itemSprite)

  void Set(const std::string& picture, int count);
};

/// Items of each chapter.
class SpecialPromoDailyBanner_Items : public SpecialPromoDailyBanner {
public:
  std::vector<Ref<SpecialPromoBannerItem>> items;
  FIELDS(SpecialPromoDailyBanner_Items, items)
};
