/*
 * Fills the panel of one spell and lets the player leaf through its tiers. Set loads the card,
 * lays out a button for each tier and selects the squad's tier. A click on a button ends in the
 * same SelectSpellTier, which marks the button and refreshes text, mana and gems. SetButtons has
 * to run before SetTier, because the selection searches the buttons by the numbers they were
 * given.
 */
#include "fight/lobby/spellbook/UISpellDetailed.h"

#include <algorithm>
#include <vector>

#include "base/Format.h"
#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "fight/engine/Spell.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/effects/AnimationCurvesCollection.h"

void TierButton::Set(int tier, std::function<void(int)> action) {
  SetActive(true);
  Tier = tier;
  tierLabel->SetText(std::to_string(tier));
  onChoose = std::move(action);
}

void TierButton::Select() {
  tierLabel->color = Color::Hex(0x333238);
  tierLabel->SetOutline(0);
}

void TierButton::Deselect() {
  tierLabel->color = Color::Hex(0xab8d7e);
  tierLabel->SetOutline(2);
}

// Tier goes back to 0 so that a hidden button isn't matched when SelectSpellTier looks for a tier
// from 1 up.
void TierButton::Hide() {
  SetActive(false);
  Tier = 0;
}

void TierButton::OnChoose() {
  if (onChoose) onChoose(Tier);
}

void UISpellDetailed::Set(const DataPool::SpellDataShort& data, int squadTier) {
  currentData = CardDataCollection::GetSpellCard(data.id);
  spellArt->SetArt(ArtCollection::GetSpell(data.id));
  spellName->SetText(currentData.name);
  SetButtons();
  currentSquadTier = squadTier;
  SetTier(squadTier);
}

void UISpellDetailed::SetButtons() {
  constexpr float kStep = 70;
  for (int i = 0; i < tierButtons.Count(); ++i) tierButtons.At(i).Hide();
  float x = 0;
  tierButtons.Show(currentData.tiers, [&](TierButton& button, const SpellData::Tier& tier) {
    button.Set(tier.spellLevel, [this](int chosen) { OnSelectSpellTier(chosen); });
    button.object().position.x = x += kStep;
  });
  // The buttons stand at 70, 140 and so on, and the holder moves left to centre them. With three
  // tiers x ends at 210 and the holder goes to -140, which puts the middle button at 0.
  buttonsHolder->position.x = currentData.tiers.empty() ? 0 : -(x + kStep) / 2;
}

void UISpellDetailed::SetTier(int tier) {
  const auto& tiers = currentData.tiers;
  // A tier that the spell lacks gives way to its lowest one. currentSquadTier keeps the number
  // asked for, so the squad label stays hidden then.
  if (!tiers.empty() && std::ranges::count(tiers, tier, &SpellData::Tier::spellLevel) == 0)
    tier = std::ranges::min(tiers, {}, &SpellData::Tier::spellLevel).spellLevel;
  SelectSpellTier(tier, false);
}

void UISpellDetailed::OnSelectSpellTier(int tier) {
  PlayClick();
  SelectSpellTier(tier, true);
}

void UISpellDetailed::SelectSpellTier(int tier, bool animate) {
  bool isFound = false;
  for (int i = 0; i < tierButtons.Count(); ++i) {
    TierButton& button = tierButtons.At(i);
    button.Deselect();
    // Only the first button with this number is marked, even if two carry the same one.
    if (button.Tier != tier || std::exchange(isFound, true)) continue;
    button.Select();
    activeIcon->curve = AnimationCurvesCollection::FastToSlow();
    TweenPosition::Begin(activeIcon->object(), animate ? 0.4f : 0, button.object().position);
  }
  UpdateSpellInfo(tier);
}

void UISpellDetailed::UpdateSpellInfo(int tier) {
  auto chosen = std::ranges::find(currentData.tiers, tier, &SpellData::Tier::spellLevel);
  bool hasChoice = currentData.tiers.size() > 1;
  spellDescription->SetText(SpellInfo::GetSpellDescriptionByTier(&currentData, tier));
  manaCost->SetText(Format(Loc::Get("0 маны"), chosen == currentData.tiers.end() ? 0 : chosen->mana));
  SetGems(tier);
  currentSquadLabel->SetActive(tier == currentSquadTier);
  tierContainer->SetActive(hasChoice);
  spellDescription->object().position = {-90, hasChoice ? 100.f : 50.f};
}

void UISpellDetailed::SetGems(int tier) {
  constexpr int kMostShown = 10;
  SpellTierRequirement needs = CardDataCollection::GetSpellTierRequirements(tier).value_or(SpellTierRequirement());
  gemsHolder->SetActive(needs.GemCount > 0);
  float x = -30;
  // At most ten gems are laid out, from x 0 in steps of 30: a need of 13 shows 10, the last at
  // 270.
  gems.Show(std::vector(std::clamp(needs.GemCount, 0, kMostShown), needs.GemType), [&](Sprite& gem, int type) {
    gem.SetArt(ArtCollection::GetCardQualityGem(type));
    gem.object().position.x = x += 30;
  });
}

void UISpellDetailed::OnClose() { Taps::CloseTo(); }
