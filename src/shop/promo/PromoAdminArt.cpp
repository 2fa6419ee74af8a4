/*
 * Looks up the picture for an offer's type in a fixed table and returns its path below PromoArt/.
 */
#include "shop/promo/PromoAdminArt.h"

#include <map>

std::string PromoAdminArt::GetArtByTypeId(int typeId) {
  // Built once, on the first call, and shared by later ones. It covers type 3 and types 10 to 29.
  // Paths are stored without the common folder, which is added on return. Each type may stand here
  // only once, since a map built from a list keeps just one entry per key.
  static const std::map<int, std::string> PromoArts{{3, "Silver/silver_3"},
                                                    {10, "Gold/gold_4"},
                                                    {11, "Gold/gold_5"},
                                                    {12, "Icons/Heroism"},
                                                    {13, "DailyBanner/particle_1"},
                                                    {14, "Gems/gems_AC3"},
                                                    {15, "Gems/gems_AD3"},
                                                    {16, "Gems/gems_AE3"},
                                                    {17, "Gems/gems_AF3"},
                                                    {18, "Gems/gems_AJ3"},
                                                    {19, "Keys/keys_3"},
                                                    {20, "DailyBanner/promo_AI3"},
                                                    {21, "Gold5Days/daysGold_1"},
                                                    {22, "Chests/promoChest_2"},
                                                    {23, "DailyBanner/particle_2"},
                                                    {24, "DailyBanner/particle_3"},
                                                    {25, "Gems/gems_AE1"},
                                                    {26, "Gold/gold_3"},
                                                    {27, "promo_raids"},
                                                    {28, "promo_upgrades"},
                                                    {29, "Gems/gems_AF1"}};
  auto found = PromoArts.find(typeId);
  // Type 27 gives "PromoArt/promo_raids", while type 4, which has no entry, gives an empty string
  // and not the bare folder, so callers can test for empty.
  return found == PromoArts.end() ? "" : "PromoArt/" + found->second;
}
