#pragma once

#include <string_view>

#include "data/Chest.h"
#include "engine/layout/Layout.h"
#include "shell/PanelPool.h"

/// A view that many screens make copies of. One without a template is drawn by the layout of its class alone.
struct Prefab {
  std::string_view name;          // of the object that is made
  std::string_view templateName;  // in UISharedPrefabs.xml

  /// `UISharedPrefabs::itemResource.Make<Sprite>(holder)`; the copy is shown, at the middle of its parent.
  template <class T>
  T& Make(Object& parent) const {
    T& view = templateName.empty() ? parent.AddInactiveChild("").Add<T>()
                                   : Layout::Make<T>(parent, "UISharedPrefabs", templateName);
    view.object().name = name;
    view.object().SetActive(true);
    return view;
  }
};

/// The views that screens share: cards, resources, chests, items and gems.
class UISharedPrefabs : public Component, public UIRootNode {
public:
  // Made with the class of the view, which belongs to its feature.
  static constexpr Prefab small_card_prefab{"smallCard"}, big_card_prefab{"bigCard"}, fight_card_prefab{"fightCard"},
      promo_card_prefab{"promoCard"}, ItemPrefab{"item"}, CardParticlePrefab{"cardParticle"}, GemPrefab{"gem"},
      InventoryItemPrefab{"inventoryItem"}, InventoryCardParticlePrefab{"inventoryCardParticle"},
      InventoryGemPrefab{"inventoryGem"};

  // A `UIRewardItemCommon`.
  static constexpr Prefab resGold{"gold", "resGold"}, resSilver{"silver", "resSilver"}, resExp{"exp", "resExp"},
      resDiamond{"gems", "resDiamond"};

  // A `Sprite`.
  static constexpr Prefab simpleResource{"resource", "picture"}, itemResource{"item", "picture"},
      particleResource{"particle", "picture"}, spellPrefab{"spell", "spell"}, cardStar{"star", "cardStar"},
      smallCardExperience{"cardExperience", "smallCardExperience"};

  // A `ChestAnimated`, which takes the pictures of its kind in `Set`.
  static constexpr Prefab commonChest{"commonChest"}, clanChest{"clanChest"}, shopChest{"shopChest"},
      tournamentChest{"tournamentChest"}, dailyOfferChest{"dailyOfferChest"}, specialSaleChest{"specialSaleChest"},
      halloweenChest{"halloweenChest"}, newYearChest{"newYearChest"}, gachaChest{"gachaChest"},
      inventoryBagChest{"inventoryBagChest"}, jackpotChest{"jackpotChest"};

  static Prefab GetChestPrefab(const Chest& chest_type);
};
