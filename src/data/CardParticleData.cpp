/*
 * Reads shard counts and evolution prices from JSON and looks up the price of a stage. SetPrices
 * replaces the shared list, and until it has run GetPrice finds nothing.
 */
#include "data/CardParticleData.h"

#include "base/Format.h"

std::vector<CardParticleData::Price> CardParticleData::priceList;

CardParticleData::Price::Price(const JSONObject& json)
    : particles(json.GetInt("particles")),
      silver(json.GetInt("silver")),
      oldSilver(json.GetInt("oldSilver")),
      time(json.GetInt("time")) {}

CardParticleData::CardParticleData(const JSONObject& json)
    : cardId(json.GetInt("cardId")), count(json.GetInt("count")), silverBonus(json.GetInt("silverBonus")) {}

std::string CardParticleData::ToString() const { return Format("[id={0}, count={1}]", cardId, count); }

void CardParticleData::SetPrices(const JSONArray& array) { priceList = ReadList<Price>(array); }

// Stages count from 1, so stage 3 reads index 2. Stage 0, or one past the end, gives a price of
// zeros.
CardParticleData::Price CardParticleData::GetPrice(int stage) {
  if (stage < 1 || stage > static_cast<int>(priceList.size())) return {};
  return priceList[stage - 1];
}
