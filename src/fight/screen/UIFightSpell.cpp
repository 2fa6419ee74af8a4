/*
 * Keeps a side's spell picture, mana text and glow in step. Storing a spell ends in the mana
 * update, which rewrites the label and decides the glow.
 */
#include "fight/screen/UIFightSpell.h"

#include <algorithm>

#include "base/Format.h"
#include "data/ArtCollection.h"
#include "data/Player.h"

void UIFightSpell::Set(std::shared_ptr<FightSpellData> data, int newMana) {
  spellData = std::move(data);
  spellArt->object().SetActive(IsSet());
  if (IsSet()) spellArt->SetArt(ArtCollection::GetSpell(spellData->id));
  SetMana(newMana);
}

void UIFightSpell::SetMana(int value) {
  // Mana stops at zero: spending 5 out of 3 leaves 0.
  mana = std::max(0, value);
  manaLabel->SetText(IsSet() ? Format("{0}/{1}", mana, spellData->manaCost) : std::to_string(mana));
  canCastGlow->SetActive(Enabled() && Friendly());
}

void UIFightSpell::OnChoose() {
  if (IsSet() && on_select) on_select(*this);
}

bool UIFightSpell::Friendly() const { return isFriendly && FightFacts::BottomPlayerId() == Player::id; }
