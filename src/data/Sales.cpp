/*
 * Reads the shop's timed offers from JSON. Both kinds get their common part from `ReadSale` and
 * then add their own fields.
 */
#include "data/Sales.h"

#include "base/Numbers.h"
#include "base/SafeMath.h"
#include "text/TimeTools.h"

namespace {

// The caller names the key of the "bought" flag, as the two kinds of offer spell it differently.
// `toldAt` is taken while reading, because `end` is a remaining time: with `end` 600 and `toldAt`
// 1000, 400 seconds are left at server time 1200.
Sale ReadSale(const JSONObject& json, const char* complete) {
  return {.saleId = BoundedAmount(json.GetInt("saleId")),
          .typeId = json.GetInt("typeId"),
          .end = json.GetLong("end"),
          .is_complete = json.GetBoolean(complete),
          .profit = json.GetFloat("profit"),
          .productId = json.GetString("tag"),
          .cheap = json.GetBoolean("cheap"),
          .toldAt = TimeTools::ServerTime};
}

}  // namespace

SaleToken::SaleToken(const JSONObject& json)
    : Sale(ReadSale(json, "complete")),
      iconId(json.GetInt("iconId")),
      value1(json.GetInt("value1")),
      value2(json.GetInt("value2")),
      value3(json.GetInt("value3")),
      value4(json.GetInt("value4")),
      value5(json.GetInt("value5")),
      value6(json.GetInt("value6")),
      multiply(json.GetFloat("multiply")) {
  // A cheap offer gets an id of its own: 40 from the server becomes 41 here.
  if (cheap) saleId = SafeAdd(saleId, 1);
}

SaleSpecialInfo::SaleSpecialInfo(const JSONObject& json)
    : Sale(ReadSale(json, "isComplete")),
      gold(json.GetInt("gold")),
      silver(json.GetInt("silver")),
      exp(json.GetInt("exp")),
      value(json.GetInt("value")),
      value2(json.GetInt("value2")),
      value3(json.GetInt("value3")) {
  for (const JSONValue& id : json.GetArray("cardsIds")) cardIds.push_back(id.AsInt());
  JSONObject chapters = json.GetObject("additionalInfo").GetObject("itemsPerChapter");
  // JSON keys are text, so "3": 5 becomes `itemsPerChapter[3] = 5`. A key that `ParseInt` can't
  // read is skipped.
  for (const std::string& chapter : chapters.GetKeys())
    if (auto number = ParseInt(chapter)) itemsPerChapter[*number] = chapters.GetInt(chapter);
}
