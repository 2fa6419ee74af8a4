/*
 * Declares three windows that keep the data last given to Set, which button handlers such as
 * OnScrap and OnCard read later. The accelerator window also holds its own copy of the upgrade
 * timer, and the particle window listens to the inventory's screen to stay current.
 */
#pragma once

#include "cards/upgrades/views/InventoryViews.h"
#include "data/UpgradeTimerData.h"
#include "shell/PanelPool.h"

// The windows that a tap on a tile of the inventory opens.

class UIItemDetailed : public Component, public UIRootNode {
public:
  // BASE shows the count and the block that fits the item's type, PURE_INFO hides them. The scrap
  // and close buttons depend on the player's level instead.
  enum class State { BASE, PURE_INFO };

  Ref<Label> title, countTitle, itemType;
  Ref<Sprite> headerSprite, art;
  Ref<Object> itemBlock, consumableBlock, buttonItemScrap, buttonItemClose;
  FIELDS(UIItemDetailed, title, countTitle, itemType, headerSprite, art, itemBlock, consumableBlock, buttonItemScrap,
         buttonItemClose, OnScrap, OnRemove, OnUseConsumable, OnClose)

  void Set(const ItemData::ShortData& data, State state);
  void OnScrap();
  void OnRemove();
  void OnUseConsumable();
  void OnClose();

private:
  ItemData::ShortData m_data;
};

class UIItemConsumableDetailed : public Component, public UIRootNode {
public:
  Ref<Label> title, subTitle, description, text_button;
  Ref<Sprite> art;
  Ref<Button> sprite_button;
  FIELDS(UIItemConsumableDetailed, title, subTitle, description, text_button, art, sprite_button, OnUseConsumable,
         OnClose)

  void Set(const ItemData::ShortData& data);
  // Judges by the timer as it was at the last Set, both for the look of the button and for the
  // tap.
  bool CanUseAccelerator() const { return timerData.IsActive && !timerData.isComplete; }
  void OnUseConsumable();
  void OnClose();

private:
  // Data() is tested first, because an unknown item has nothing to ask.
  bool IsAccelerator() const { return consumable_data.Data() && consumable_data.Data()->IsAccelerator(); }
  void SetAccelerator(const ItemData::ShortData& data);
  void SetButton(bool isActive);

  ItemData::ShortData consumable_data;
  UpgradeTimerData timerData;
};

class UIItemCardParticleDetailed : public Component, public UIRootNode {
public:
  Ref<UICardParticle> particle;
  Ref<Label> titleLabel, haveLabel, needLabel, infoLabel;
  FIELDS(UIItemCardParticleDetailed, particle, titleLabel, haveLabel, needLabel, infoLabel, OnCard, OnClose)

  std::optional<CardParticleData> m_data;

  void OnCreated() override;
  void Set(CardParticleData data);
  /// Takes the count anew from the inventory's screen.
  void ActualizeScreen();
  void OnCard();
  void OnClose();
};
