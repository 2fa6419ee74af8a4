#pragma once

#include <cstdint>
#include <string>
#include <utility>

#include "shop/promo/PromoModels.h"
#include "shop/sections/ShopTools.h"

/// The phrases that an offer's card, its details and its banner share.
namespace PromoWords {

using ShopTools::Grouped;

/// A term with a grouped number in its place.
std::string WithCount(const char* term, std::int64_t count);

// A number with its word: "1 500 gold".
std::string Gold(int count);
std::string Silver(int count);
std::string Keys(int count);
std::string Days(int count);
std::string Chests(int count);

/// The two chapters whose items have this quality.
std::pair<std::int64_t, std::int64_t> GetChaptersFromQuality(int quality);
std::string GetItemQualityArt(int quality);
/// Fills a text with the count and the two chapters whose items have this quality.
std::string ItemsOfChapters(const std::string& text, int count, int quality);
/// "Merchant's", of the chests that only offers sell.
std::string GetChestName(int saleId);
std::string ExperienceForCards(const SpecialPromo_CardChest& chest);
/// "-50%" for twice as much for the money.
std::string Discount(float profit);

}  // namespace PromoWords
