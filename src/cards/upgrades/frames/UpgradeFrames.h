#pragma once

#include <vector>

#include "cards/collection/views/SmallCard.h"
#include "cards/upgrades/views/InventoryViews.h"
#include "data/UpgradeTimerData.h"
#include "shell/PanelPool.h"
#include "shell/Timers.h"
#include "ui/text/VUILabel.h"

/// A whole window that offers one upgrade of one card. The game offers upgrades in the big card's panel; whoever enters
/// the state of a frame calls its `Set` first.
class UpgradeFrame : public Component, public UIRootNode {
public:
  Ref<Object> root, card_root, resource_root, adminButtons;
  Ref<Widget> back_top, back_bottom;
  Ref<Label> card_name, label_timer, label_activeTimer, maximum_label;
  Ref<Button> sprite_button;
  Ref<VUILabel> vuilabel_price;
  Ref<SmallCard> card;
  FIELDS(UpgradeFrame, root, card_root, card, resource_root, back_top, back_bottom, card_name, label_timer,
         label_activeTimer, maximum_label, sprite_button, vuilabel_price, adminButtons, OnPrice, OnClose)

  void OnEnabled() override;
  virtual void OnPrice() = 0;
  void OnClose();
  /// A result is about to play on the big card, which lies below the frames.
  static void CloseAll();

protected:
  /// The countdown runs on `host`, and so only while that is shown.
  void SetTimer(const UpgradeTimerData& timer, Object& host);
  void ShowCard(const DataPool::CardDataShort& data, bool withoutStars, float seconds);
  void ShowPrice(const std::string& icon, int price, bool isUsable, bool isAtMaximum);
  /// Up to six, in one or two rows.
  template <class View, class Data>
  void ShowCosts(std::vector<Ref<View>>& views, const std::vector<Data>& costs, bool isAtMaximum);
  void Refuse(const std::string& why, bool toTheRight);
  /// Finishes or shows the upgrade that is in the way; false without one.
  bool AttendToTimer();

  UpgradeTimerData timerData;

private:
  Ref<TimerObject> object_timer;
  bool isActiveTimerComplete = false;
};

class UICardLevelupFrame : public UpgradeFrame {
public:
  struct PanelData {
    int cardId = 0, level = 0;
    std::vector<ItemData::ShortData> resources_cost;
  };

  std::vector<Ref<Label>> stat_diff_labels;
  Ref<Object> requiredQuality;
  Ref<Sprite> qualityGem;
  FIELDS(UICardLevelupFrame, stat_diff_labels, requiredQuality, qualityGem)

  void Set(const PanelData& data, const UpgradeTimerData& upgradeTimerData);
  /// Only the costs and the button, with the countdown on the big card's panel.
  void SetNew(const PanelData& data, const UpgradeTimerData& upgradeTimerData);
  Ref<UIItem> GetResourceItem(int id) const;

  bool IsMaxLevel() const;
  bool IsExpToNextLevel() const;
  bool IsResourceToNextLevel() const;
  int CurrentCardQuality() const;
  bool EnoughQuality() const { return CurrentCardQuality() >= required_quality; }
  bool CanBeLevelUpped() const { return IsExpToNextLevel() && IsResourceToNextLevel() && EnoughQuality(); }

  void OnPrice() override { OnStartLevelUp(); }
  void OnStartLevelUp() { OnLevelUpCheck(true); }
  void OnLevelUpCheck(bool with_check);

private:
  void ShowStep(const PanelData& data);

  PanelData panel_data;
  int silver_cost = 0, gold_cost = 0, required_quality = 0;
  std::vector<Ref<UIItem>> resource_items;
};

class UICardQualityUpFrame : public UpgradeFrame {
public:
  struct PanelData {
    DataPool::CardDataShort cardData;
    std::vector<GemData> requiredGems;
  };

  Ref<Sprite> qualityGem;
  Ref<Label> gems_label;
  FIELDS(UICardQualityUpFrame, qualityGem, gems_label, Admin_OnQualityUp, Admin_OnQualityDown)

  void Set(const PanelData& data, const UpgradeTimerData& upgradeTimerData);
  void ActualizeCard();

  bool QualityIsMax() const { return panel_data.cardData.IsQualityMax(); }
  bool EnoughGems() const;
  bool EnoughMoney() const;

  void OnPrice() override { OnQuality(); }
  void OnQuality();
  void Admin_OnQualityUp();
  void Admin_OnQualityDown();

private:
  PanelData panel_data;
  int silver_cost = 0;
  std::vector<Ref<UIGem>> resource_items;
};

class UICardEvolution : public UpgradeFrame {
public:
  Ref<UICardStarsBig> stars;
  Ref<UICardParticle> cardParticle;
  Ref<Object> shards;
  Ref<Label> youHaveLabel, youNeedLabel;
  FIELDS(UICardEvolution, stars, cardParticle, shards, youHaveLabel, youNeedLabel, Admin_OnEvolutionUp,
         Admin_OnEvolutionDown)

  void Set(const DataPool::CardDataShort& data, const UpgradeTimerData& upgradeTimerData);
  void ActualizeCard();

  bool EvolutionIsMax() const { return m_cardDataShort.IsEvolutionMax(); }
  bool EnoughParticles() const { return m_cardDataShort.particlesCount >= m_price.particles; }
  bool EnoughMoney() const;

  void OnPrice() override { OnEvolve(); }
  void OnEvolve();
  void Admin_OnEvolutionUp();
  void Admin_OnEvolutionDown();

private:
  DataPool::CardDataShort m_cardDataShort;
  CardParticleData::Price m_price;
};
