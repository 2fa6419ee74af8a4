/*
 * Presents a side's spell as something to choose and aim, like a card, while its mana is kept
 * apart from the spell's record. Changes of mana pass through SetMana, so the label and the glow
 * follow.
 */
#pragma once

#include <functional>
#include <memory>

#include "engine/Controls.h"
#include "engine/Fields.h"
#include "fight/screen/IFightCard.h"

/// A side's spell, and the mana for it.
class UIFightSpell : public Component, public IFightCard {
public:
  bool isFriendly = false;  // of the lower side; the layout says so
  Ref<Sprite> spellArt;
  Ref<Label> manaLabel;
  Ref<Object> canCastGlow;
  FIELDS(UIFightSpell, isFriendly, spellArt, manaLabel, canCastGlow, OnChoose)

  std::function<void(IFightCard&)> on_select;
  std::shared_ptr<FightSpellData> spellData;

  /// None: the side has no spell.
  void Set(std::shared_ptr<FightSpellData> data, int mana);
  bool IsSet() const { return spellData != nullptr; }
  int Mana() const { return mana; }
  void SetMana(int value);
  void IncMana(int value) { SetMana(mana + value); }
  void DecMana(int value) { SetMana(mana - value); }
  void OnChoose();

  FightCardData* Data() const override { return spellData.get(); }
  bool IsSpell() const override { return true; }
  bool Friendly() const override;
  // Replaces the record's is_enabled mark: mana alone decides, and an equal amount is enough, so 3
  // mana can cast a spell that costs 3.
  bool Enabled() const override { return spellData && mana >= spellData->manaCost; }
  Object& CurrentTransform() const override { return object(); }
  bool TopMost() const override { return true; }

private:
  int mana = 0;
};
