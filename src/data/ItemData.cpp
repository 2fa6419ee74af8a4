/*
 * Holds the list of known items, finds them by id and compares them by strength; it also picks
 * pictures for unknown items and prices for items taken apart. SetList must run first, because the
 * short records in answers carry just an id and counts and get the rest from this list. Lookups
 * hand out the list's own shared records, not copies. Both lists are built aside and then moved
 * into place, so each load replaces the former one whole.
 */
#include "data/ItemData.h"

#include <algorithm>

#include "base/Format.h"
#include "base/SafeMath.h"
#include "data/ArtCollection.h"
#include "text/Loc.h"

std::vector<ItemData::Item> ItemData::itemList;
const std::array<const char*, 5> ItemData::itemQuality = {"Обычный предмет", "Необычный предмет", "Редкий предмет",
                                                          "Эпический предмет", "Легендарный предмет"};
std::vector<CollectionCardsParsingPrices> CollectionCardsParsingPrices::list;

ItemData::ShortData::ShortData(const JSONObject& json)
    : id(json.GetInt("itemId")),
      count(json.GetInt("count")),
      require(json.ContainsKey("cardItemsCount") ? json.GetInt("cardItemsCount") : -1) {}

std::string ItemData::ShortData::ToString() const {
  return require >= 1 ? Format("[id={0}, count={1}, require={2}]", id, count, require)
                      : Format("[id={0}, count={1}]", id, count);
}

ItemData::ItemData(const JSONObject& json)
    : id(json.GetInt("itemId")),
      type(json.GetInt("type")),
      name(json.GetString("name")),
      description(json.GetString("description")),
      quality(json.GetInt("quality")),
      coolness(json.GetInt("coolness")),
      kind(json.GetInt("kind")),
      value(json.GetInt("value")) {}

// Pointers handed out before stay valid but keep the old data.
void ItemData::SetList(const JSONArray& array) {
  std::vector<Item> list;
  for (const JSONValue& element : array) list.push_back(std::make_shared<ItemData>(JSONObject(element)));
  itemList = std::move(list);
}

ItemData::Item ItemData::GetItemData(int id) {
  auto found = std::ranges::find(itemList, id, [](const Item& item) { return item->id; });
  return found == itemList.end() ? nullptr : *found;
}

ItemData::Item ItemData::GetItemData(const ShortData& short_data) {
  Item item = GetItemData(short_data.id);
  // This writes into the shared record: whoever already holds the item sees the new count, and a
  // second call for the same id replaces it. Copy the number if it must last.
  if (item) item->count = short_data.count;
  return item;
}

std::string ItemData::GetItemQuality(int quality) {
  return quality >= 1 && quality <= 5 ? Loc::Get(itemQuality[quality - 1]) : "";
}

// Sorts from weak to strong, and quality decides between equal strengths. Strengths 3 and 5 give
// -2.
int ItemData::SortByCoolness(const ShortData& a, const ShortData& b) {
  Item first = a.Data(), second = b.Data();
  // With only `a` known this is 0 - 1 = -1, so `a` comes first; two unknown items count as equal.
  if (!first || !second) return (second ? 1 : 0) - (first ? 1 : 0);  // unknown ones last
  return first->coolness != second->coolness ? SafeSub(first->coolness, second->coolness)
                                             : SafeSub(first->quality, second->quality);
}

int RandomItemData::GetNumSpriteByCool(int coolness) {
  // The picture's number is how many thresholds the strength reaches: 6 passes 1, 3 and 5 and
  // gives 3, while 9 or more gives 5. Strength 0 passes none and is raised to 1.
  return std::max(1, static_cast<int>(std::ranges::count_if(qualitys, [&](int from) { return coolness >= from; })));
}

std::string RandomItemData::GetSpriteNumByCool(int coolness) {
  return ArtCollection::GetItemQualityArt(GetNumSpriteByCool(coolness));
}

void CollectionCardsParsingPrices::SetCardsParsingData(const JSONArray& array) {
  std::vector<CollectionCardsParsingPrices> prices;
  for (const JSONValue& element : array)
    prices.push_back({static_cast<int>(prices.size()) + 1, JSONObject(element).GetInt("silver")});
  list = std::move(prices);
}

// A strength that isn't listed brings 0 silver.
int CollectionCardsParsingPrices::GetParsingItemPrice(int coolness) {
  auto found = std::ranges::find(list, coolness, &CollectionCardsParsingPrices::coolness);
  return found == list.end() ? 0 : found->silverPrice;
}
