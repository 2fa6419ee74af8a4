/*
 * Builds the phrases about amounts, chests, chapters and discounts that the offer screens show.
 * Texts come from `Loc`, word forms from `StringTools`, and `Grouped` writes the amounts. Nothing
 * is kept between calls.
 */
#include "shop/promo/PromoWords.h"

#include "base/Format.h"
#include "base/Numbers.h"
#include "text/Counts.h"
#include "text/Loc.h"

namespace PromoWords {

std::string WithCount(const char* term, std::int64_t count) { return Format(Loc::Get(term), Grouped(count)); }

std::string Gold(int count) { return Grouped(count) + " " + StringTools::GetProperNumeralString_Gold(count); }
std::string Silver(int count) { return Grouped(count) + " " + StringTools::GetProperNumeralString_Silver(count); }
std::string Keys(int count) { return Grouped(count) + " " + StringTools::GetProperNumeralString_Keys(count); }
std::string Days(int count) { return Grouped(count) + " " + StringTools::GetProperNumeralString_Days(count); }

std::string Chests(int count) {
  std::string one = Format(Loc::Get("какой-то сундук"), "");  // the place is for a chest's name
  // With no name in its place the text may start with spaces, which would add to the one written
  // after the count.
  one.erase(0, one.find_first_not_of(' '));
  return Grouped(count) + " " + StringTools::GetNumericSentense(count, one, Loc::Get("сундука"), Loc::Get("сундуков"));
}

std::pair<std::int64_t, std::int64_t> GetChaptersFromQuality(int quality) {
  // Quality 1 covers chapters 1 and 2, quality 3 covers 5 and 6. The number is widened before it
  // is doubled, so a large quality can't overflow an int.
  std::int64_t second = std::int64_t{2} * quality;
  return {second - 1, second};
}

std::string GetItemQualityArt(int quality) { return Format("ItemArt/itemsQualitySquare/items_{0}", quality); }

std::string ItemsOfChapters(const std::string& text, int count, int quality) {
  auto [first, second] = GetChaptersFromQuality(quality);
  // The text numbers its places: 0 is the count, 1 and 2 are the chapters.
  return Format(text, Grouped(count), first, second);
}

std::string GetChestName(int saleId) { return Loc::Get("promo_chest_name_" + std::to_string(saleId)); }

std::string ExperienceForCards(const SpecialPromo_CardChest& chest) {
  return Format(Loc::Get("По 0 опыта 1 картам"), Grouped(chest.CardsExp()), chest.CardsCount());
}

std::string Discount(float profit) {
  float change = 1 / profit - 1;  // in steps of single precision: 1.25 gives -19
  return Format("{0}%", ToInt(change * 100));
}

}  // namespace PromoWords
