/*
 * Declares a panel for one spell and the buttons that pick its tier. Each button reports its
 * number through the callback it got in Set, and the panel then redraws what depends on the tier
 * from the card data it keeps.
 */
#pragma once

#include <functional>

#include "data/CardData.h"
#include "data/DataPool.h"
#include "engine/layout/Layout.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"
#include "shell/PanelPool.h"

/// The number of one tier of a spell.
class TierButton : public Component {
public:
  Ref<Label> tierLabel;
  FIELDS(TierButton, tierLabel, OnChoose)

  int Tier = 0;

  void Set(int tier, std::function<void(int)> action);
  void Select();
  void Deselect();
  void Hide();
  void OnChoose();

private:
  std::function<void(int)> onChoose;
};

/// One spell tier by tier: what it does, its mana, and the gems that a squad needs for it.
class UISpellDetailed : public Component, public UIRootNode {
public:
  Ref<Sprite> spellArt;
  Ref<Label> spellName, spellDescription, manaCost;
  Ref<Object> gemsHolder, tierContainer, buttonsHolder, currentSquadLabel;
  Ref<TweenPosition> activeIcon;
  FIELDS(UISpellDetailed, spellArt, spellName, spellDescription, manaCost, gemsHolder, tierContainer, buttonsHolder,
         currentSquadLabel, activeIcon, OnClose)

  void Set(const DataPool::SpellDataShort& data, int squadTier);
  void OnSelectSpellTier(int tier);
  void OnClose();

private:
  void SetButtons();
  void SetTier(int tier);
  void SelectSpellTier(int tier, bool animate);
  void UpdateSpellInfo(int tier);
  void SetGems(int tier);

  SpellData currentData;
  // The squad's own level, not the one on show; the squad label is visible while the two are
  // equal.
  int currentSquadTier = 0;
  // Members are built in the order of declaration, so the holders must stay above the rows that
  // take them.
  Rows<TierButton> tierButtons{buttonsHolder, "UISpellDetailed", "tier"};
  Rows<Sprite> gems{gemsHolder, "UISpellDetailed", "gem"};
};
