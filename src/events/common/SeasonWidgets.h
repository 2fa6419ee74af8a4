#pragma once

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <string>
#include <vector>

#include "base/Json.h"
#include "data/Chest.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Sprite.h"
#include "ui/toolkit/labels/PriceLabel.h"

// What the seasons' screens are made of. They differ in their token and their chest.

/// What a season's shop offers, and what it has given.
struct SeasonShopData {
  struct Pack {
    int id = 0, keys = 0, price = 0;
    int toys = 0;  // beside the keys, in the New Year
  };
  struct Milestone {
    int tokens = 0;  // collected
    bool found = false;
  };

  std::int64_t start = 0, end = 0;
  JSONObject reward = JSONObject::None();  // granted with this answer
  bool haveReward = false;
  std::vector<Pack> items;
  std::vector<Milestone> milestones;

  SeasonShopData() = default;
  /// `token` is the key of an amount in the lists of packs and milestones.
  SeasonShopData(const JSONObject& json, const char* packsKey, const char* milestonesKey, const char* token);
};

/// Keys for a season's tokens.
class TokenPackView : public Component {
public:
  Ref<Label> keysValue;
  Ref<PriceLabel> priceValue;
  FIELDS(TokenPackView, keysValue, priceValue, OnBuy)

  void Set(const SeasonShopData::Pack& shown, const std::string& tokenArt);
  virtual void OnBuy() = 0;

protected:
  SeasonShopData::Pack pack;
  /// Queues the purchase, or tells the player `whyNot`.
  static void Buy(bool canPay, const std::string& whyNot, const std::string& filter, std::function<void()> send);
};

/// A chest that comes by itself once so many tokens are collected.
class MilestoneView : public Component {
public:
  Ref<Sprite> chestArt;
  Ref<PriceLabel> priceLabel;
  Ref<Label> rewardGotLabel;
  FIELDS(MilestoneView, chestArt, priceLabel, rewardGotLabel)

  void Set(const SeasonShopData::Milestone& milestone, const std::string& tokenArt, Chest chest);
};

/// Gives each view the item of its index, and what all share; views beyond the list stay as they are.
void SetEach(const auto& views, const auto& items, const auto&... shared) {
  for (std::size_t i = 0; i < views.size() && i < items.size(); ++i) views[i]->Set(items[i], shared...);
}

/// Shows or hides a season's buttons in the main menu. They stand in its right column.
void ShowInMenuColumn(std::initializer_list<Ref<Object>> buttons, bool areShown);
