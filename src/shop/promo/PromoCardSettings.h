#pragma once

#include <functional>
#include <string>
#include <vector>

#include "data/Sales.h"

class UIShopPromo_Card;

/// One line of an offer's window: what the buyer gets.
struct PromoBonus {
  enum BonusType {
    gold_me,
    silver_me,
    gold_clan,
    gold_member,
    premium_me,
    premium_member,
    energy,
    explore,
    card_exp,
    new_card_chance,
    choose_card_exp,
    gold_5days,
    particles,
    particleChoose,
    gems,
    keys,
    chest,
    items,
  };
  BonusType type;
  int amount = 0;  // some lines take their numbers from the offer instead
};

/// How one kind of regular offer is drawn and bought: a row of the table in PromoPresenters.cpp.
struct PromoCardSettings {
  using Card = UIShopPromo_Card;
  using Draw = std::function<void(Card&, const SaleToken&)>;
  using Info = std::function<void(const SaleToken&)>;
  using Bonuses = std::vector<PromoBonus>;

  /// The ribbon of the detailed card.
  enum class Ribbon { None, AsInTheList, Profit };

  std::vector<int> types;
  Draw art;
  Draw content = {};
  /// Ribbon and buttons; by default the advantage, the store's price and the offer's window.
  Draw sell = SellInStore;
  /// An offer that was taken, where it shows another picture than `art`.
  Draw takenArt = {};
  /// Without them there is no detailed card.
  std::function<Bonuses(const SaleToken&)> bonuses = {};
  Ribbon detailedRibbon = Ribbon::None;
  /// A tap on the detailed card fills the offer's window anew.
  bool hasDetailedInfo = false;

  void Set(Card& screen, const SaleToken& token) const;
  void SetAsEnabled(Card& screen, const SaleToken& token) const;
  /// The offer was taken.
  void SetAsDisabled(Card& screen, const SaleToken& token) const;
  void SetAsInfo(Card& screen, const SaleToken& token) const;
  Bonuses GetBonusList(const SaleToken& data) const { return bonuses ? bonuses(data) : Bonuses{}; }

  /// The presenter of a type; null when it has none.
  static const PromoCardSettings* Of(int typeId);

  static void SellInStore(Card& screen, const SaleToken& token);
  static void SetRibbon(Card& screen, const std::string& text);
  static void SetProfitHeader(Card& screen, float profit);
  static void SetButtonText(Card& screen, const std::string& text, float y);
  /// Waits for as long as the store hasn't told the price.
  static void SetPriceButton(Card& screen, const SaleToken& token);
  static void SetInfoButton(Card& screen, Info custom_action = SetInfoDefault);
  static void SetInfoDefault(const SaleToken& data);
};
