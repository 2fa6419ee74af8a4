/*
 * Maps a chest's type to the view to make for it. The results have no template name, so they
 * differ only in the name their object gets; the pictures come from ChestAnimated::Set.
 */
#include "ui/toolkit/widgets/UISharedPrefabs.h"

Prefab UISharedPrefabs::GetChestPrefab(const Chest& chest_type) {
  switch (chest_type.type) {
    case Chest::CLAN: return clanChest;
    case Chest::SHOP: return shopChest;
    case Chest::TOURNAMENT: return tournamentChest;
    case Chest::DAILY_OFFER: return dailyOfferChest;
    case Chest::SPECIAL_SALE: return specialSaleChest;
    case Chest::HALLOWEEN: return halloweenChest;
    case Chest::NEW_YEAR: return newYearChest;
    case Chest::GACHA: return gachaChest;
    case Chest::INVENTORY_BAG: return inventoryBagChest;
    case Chest::JACKPOT: return jackpotChest;
    // Also covers types without a view of their own.
    default: return commonChest;
  }
}
