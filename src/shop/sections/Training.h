#pragma once

#include "cards/collection/views/SmallCard.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Countdown.h"
#include "shop/data/ShopData.h"
#include "shop/screen/ShopSection.h"
#include "shop/screen/ShopTimers.h"
#include "shop/sections/CardLevelProgressor.h"
#include "ui/text/VUILabel.h"

/// Buys a training, or says at the button why there is none.
void BuyTraining(const TrainingInfo& offer, bool isLevelMax, const std::string& filter, Widget& button,
                 Vec2 hintOffset);

/// One of the player's cards with the price of its training. When there is none today, the time until tomorrow.
class ShopCard : public Component {
public:
  Ref<SmallCard> my_card;
  Ref<VUILabel> price_label, price_label_sale, price_label_2_sale;
  Ref<Label> timer_label;
  Ref<Sprite> buy_button, buy_button_sale;
  Ref<UIShopSmallCardsParticles> my_particles;
  FIELDS(ShopCard, my_card, price_label, price_label_sale, price_label_2_sale, timer_label, buy_button, buy_button_sale,
         my_particles, OnBuy, OnInfo)

  TrainingInfo panel_data;

  void Set(const TrainingInfo& data, int card_number);
  /// Plays a training if this is the card.
  bool Upgrade(CardLevelProgressor& animation, int id, int oldExp, int newExp, bool isBonusXP);
  void UpdateTimer(int timer);
  void OnBuy();
  void OnInfo();
  int SalePrice() const { return panel_data.price_old; }
  int SilverPrice() const { return panel_data.price; }
  bool IsTutorialCard() const { return panel_data.tutorTrain; }

  void OnEnabled() override;

private:
  void SetBuyButtonText(int priceValue, bool isLevelMax);
  void SetTrainingButton(bool isActive);

  int card_num = 0;  // its place in the shop's list
};

/// The cards that can be trained today, in rows of three.
class UIShopTrainingSection : public ShopSection {
public:
  Ref<Object> list_root;
  Ref<Label> label_cards_top, label_cards_bottom;
  Ref<CardLevelProgressor> upgrade_animation;
  FIELDS(UIShopTrainingSection, list_root, label_cards_top, label_cards_bottom, upgrade_animation)

  std::vector<Ref<ShopCard>> cards_list;

  /// During the tutorial it moves the tutorial's card to the third place of the list.
  void Set(ShopData::List<TrainingInfo>& cards);
  void UpdateTimer(int time);
  void Upgrade(int id, int oldExp, int newExp, bool isBonusXP);

  void OnEnabled() override;

private:
  void InitCardTokens(std::size_t card_count);
  static void PlaceTutorialCardInThirdColumn(std::vector<TrainingInfo>& cards);
  static void PlaceToken(Object& token, int token_cur);
};

/// Six cards to train, with a clock and a sale button of their own, for a place outside the shop's page.
class UIShopCards : public ShopSection {
public:
  std::vector<Ref<ShopCard>> card_objects;
  Ref<Label> next_card_timer, event_label, bonusLabel, saleButtonLabel;
  Ref<Object> contentPosition, saleButton;
  Ref<CardLevelProgressor> upgrade_animation;
  FIELDS(UIShopCards, card_objects, next_card_timer, event_label, bonusLabel, saleButtonLabel, contentPosition,
         saleButton, upgrade_animation, OnSale)

  void Set(const std::vector<TrainingInfo>& data, int time_to_next, const std::string& event_text);
  void Upgrade(int id, int oldExp, int newExp, bool isBonusXP);
  void OnSale();

  void OnFrame() override;
  void OnDisabled() override { renewal.Forget(); }

private:
  Countdown time_left = -1;
  ReloadWhenOver renewal;
};

/// A small card with larger art.
class SmallShopCard : public SmallCard {
public:
  static SmallShopCard& Make(Object& parent);
  void UpdateArtPosition(bool det) override;
};

/// A glowing border and sparks, which its host plays.
class UIBorderAndSparksGlow : public Component {
public:
  Ref<ParticleEffect> BorderAnimation, SparksAnimation;
  FIELDS(UIBorderAndSparksGlow, BorderAnimation, SparksAnimation)
};
