#pragma once

#include <vector>

#include "cards/collection/info/BigCard.h"
#include "cards/upgrades/UpgradeKind.h"
#include "cards/upgrades/panel/RequiredResources.h"
#include "ui/toolkit/labels/ChangeTitle.h"

class UICardInfoUpgradeBase;

/// The content of the upgrade panel for one kind: what the next step gives and costs. Its check buys the step, or shows
/// the first thing that stands in the way; `with_check` is false once the player has agreed to pay silver in gold.
class UpgradeOffer : public Component {
public:
  Ref<Object> discountLabel;
  Ref<ChangeTitle> requireTitle;
  Ref<CardInfoRequiredResources> requiredResources;
  Ref<Label> underButtonLabel;
  FIELDS(UpgradeOffer, discountLabel, requireTitle, requiredResources, underButtonLabel)

protected:
  struct Purchase {
    UpgradeKind kind;
    int cardId;
    int silver, gold;  // the gold counts only where no silver is asked
  };

  UICardInfoUpgradeBase& upgradePanel() const;
  /// `seconds`, as the server told them for this card: how long the step will take.
  void ShowCosts(const CardInfoRequiredResources::PanelData& costs, float seconds);
  /// The end of every check: no other upgrade may be running, and the player must be able to pay.
  void Buy(const Purchase& purchase, bool with_check, std::function<void()> checkAgain);
};

class UICardInfoUpgradeLevelUp : public UpgradeOffer {
public:
  struct PanelData {
    int cardId = 0, level = 0;
    std::vector<ItemData::ShortData> resources_cost;
    float time_cost = 0;
    int silver_cost = 0, old_silver_cost = 0;
    int gold_cost = 0, old_gold_cost = 0, required_quality = 0;  // `Set` takes these from the table of levels
    BigCardSettings settings;

    bool isDiscount() const { return old_gold_cost > 0 || old_silver_cost > 0; }
    bool IsFree() const { return settings.freeUpgrade != nullptr; }
  };
  PanelData panelData;

  void Set(const PanelData& data);
  void OnLevelUpCheck(bool with_check);

  int CurrentCardQuality() const;
  bool EnoughQuality() const { return CurrentCardQuality() >= panelData.required_quality; }
  bool IsExpToNextLevel() const;
  bool IsResourceToNextLevel() const { return !NeededResource(); }
  const ItemData::ShortData* NeededResource() const;
  bool IsMaxLevel() const;
  bool CanBeLevelUpped() const { return IsExpToNextLevel() && IsResourceToNextLevel() && EnoughQuality(); }
  static void GoToChestInShop();

private:
  void ShowGrowth();
};

class UICardInfoUpgradeQuality : public UpgradeOffer {
public:
  struct PanelData {
    DataPool::CardDataShort cardData;
    std::vector<GemData> requiredGems;
    float time_cost = 0;
    int silver_cost = 0, old_silver_cost = 0;
    BigCardSettings settings;

    bool isDiscount() const { return old_silver_cost > 0; }
    bool IsFree() const { return settings.freeUpgrade != nullptr; }
  };
  PanelData panelData;

  void Set(const PanelData& data);
  void OnQuality(bool with_check);

  bool QualityIsMax() const { return panelData.cardData.IsQualityMax(); }
  bool EnoughGems() const { return !NeededGem(); }
  const GemData* NeededGem() const;
  bool EnoughMoney() const;
};

class UICardInfoUpgradeEvolution : public UpgradeOffer {
public:
  struct PanelData {
    DataPool::CardDataShort cardData;
    float time_cost = 0;
    BigCardSettings settings;
    std::optional<int> silver;  // only an offer has a price
    int oldSilver = 0;

    bool IsFree() const { return settings.freeUpgrade != nullptr; }
  };
  PanelData panelData;

  void Set(const PanelData& data);
  void OnEvolve(bool with_check);

  bool EvolutionIsMax() const { return panelData.cardData.IsEvolutionMax(); }
  bool EnoughParticles() const { return panelData.cardData.particlesCount >= m_price.particles; }
  bool EnoughMoney() const;
  static void GoToChestInShop();

private:
  CardParticleData::Price m_price;
};
