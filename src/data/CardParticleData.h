#pragma once

#include <string>
#include <vector>

#include "base/Json.h"

/// Shards of one card, and what the card's evolution stages cost.
struct CardParticleData {
  struct Price {
    int particles = 0;
    int silver = 0;
    int oldSilver = 0;  // before a discount
    int time = 0;       // seconds

    Price() = default;
    explicit Price(const JSONObject& json);
  };

  int cardId = 0;
  int count = 0;
  int silverBonus = 0;
  int required = 0;  // for the next evolution; set by the screens

  CardParticleData() = default;
  explicit CardParticleData(const JSONObject& json);
  std::string ToString() const;

  static std::vector<Price> priceList;  // from stage 1 on

  static void SetPrices(const JSONArray& array);
  /// What it takes to reach a stage; nothing for a stage that isn't listed.
  static Price GetPrice(int stage);
};
