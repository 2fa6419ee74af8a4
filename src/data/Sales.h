#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "base/Json.h"

/// An offer of the shop for a limited time.
struct Sale {
  int saleId = 0;
  int typeId = 0;            // what is sold
  std::int64_t end = 0;      // seconds left
  bool is_complete = false;  // bought already
  float profit = 0;          // 2: twice as much for the money
  std::string productId;     // its tag in the store
  bool cheap = false;
  std::int64_t toldAt = 0;  // the server's time when `end` was true
};

/// One of the regular offers. What the numbers mean depends on the type.
struct SaleToken : Sale {
  int iconId = 0;
  int value1 = 0, value2 = 0, value3 = 0, value4 = 0, value5 = 0, value6 = 0;
  float multiply = 0;
  std::string redLabel;  // the ribbon of its card, which the detailed card repeats; never from the server

  SaleToken() = default;
  explicit SaleToken(const JSONObject& json);
};

/// The one special offer.
struct SaleSpecialInfo : Sale {
  std::vector<int> cardIds;
  int gold = 0, silver = 0, exp = 0;
  int value = 0, value2 = 0, value3 = 0;
  std::map<int, int> itemsPerChapter;

  SaleSpecialInfo() = default;
  explicit SaleSpecialInfo(const JSONObject& json);
};
