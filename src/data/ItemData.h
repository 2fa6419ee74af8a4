#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "base/Json.h"

/// An item of the game.
class ItemData {
public:
  using Item = std::shared_ptr<ItemData>;

  /// An item as answers name it.
  struct ShortData {
    int id = 0;
    int count = 0;
    int require = -1;  // how many a card needs; -1 when nothing asks for it

    ShortData() = default;
    explicit ShortData(const JSONObject& json);
    Item Data() const { return GetItemData(id); }
    std::string ToString() const;
  };

  int id = 0;
  int type = 0;
  std::string name;
  std::string description;
  int quality = 0;   // 1 to 5
  int coolness = 0;  // strength
  int kind = 0;
  int value = 0;
  int count = 0;  // that the player holds

  ItemData() = default;
  explicit ItemData(const JSONObject& json);

  /// Speeds up a running upgrade.
  bool IsAccelerator() const { return type == 2 && kind == 1; }

  static std::vector<Item> itemList;
  static const std::array<const char*, 5> itemQuality;  // keys, from quality 1 on

  static void SetList(const JSONArray& array);
  /// None for an unknown id.
  static Item GetItemData(int id);
  /// The same, with the count written into it.
  static Item GetItemData(const ShortData& short_data);
  static std::string GetItemQuality(int quality);
  /// Negative when `a` is the weaker one.
  static int SortByCoolness(const ShortData& a, const ShortData& b);
};

/// Five pictures stand for all strengths of an unknown item.
struct RandomItemData {
  static constexpr std::array qualitys = {1, 3, 5, 7, 9};

  static int GetNumSpriteByCool(int coolness);
  /// The path of its picture.
  static std::string GetSpriteNumByCool(int coolness);
};

/// The silver that an item gives when it is taken apart.
struct CollectionCardsParsingPrices {
  int coolness = 0;
  int silverPrice = 0;

  static std::vector<CollectionCardsParsingPrices> list;

  static void SetCardsParsingData(const JSONArray& array);
  static int GetParsingItemPrice(int coolness);
};
