/*
 * Shows one offered spell and hands it to the callback given in Set when it is tapped. Two flags
 * govern the tap: a switched-off or loading item ignores it. The shadow marks a switched-off item,
 * and OnFrame adds the loading sign when a wait drags on.
 */
#include "fight/screen/spells/SpellSelection_Item.h"

#include "base/Format.h"
#include "data/ArtCollection.h"
#include "engine/scene/Clock.h"
#include "engine/widgets/Tween.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

void SpellSelection_Item::Set(const UserPvpSpell& spell, std::function<void(const UserPvpSpell&)> onSelect) {
  spellData = spell;
  onSelectSpell = std::move(onSelect);
  spellArt->SetArt(ArtCollection::GetSpell(spell.getCardId()));
  spellName->SetText(spell.getName());
  spellDescription->SetText(SpellInfo::GetSpellDescription(&spell, false));
  manaCost->SetText(Format(Loc::Get("0 маны"), spell.getMana()));
  // Enabled first: SetLoading(false) lifts the shadow only from an enabled item, and
  // SetButtonEnable(true) doesn't lift it itself.
  SetButtonEnable(true);
  SetLoading(false);
}

void SpellSelection_Item::SetButtonEnable(bool value) {
  isButtonEnable = value;
  if (!value) shadow->SetActive(true);
}

void SpellSelection_Item::SetLoading(bool value) {
  inLoading = value;
  loadingStartTime = Clock::Real();
  if (value) return;
  loadingIcon->SetActive(false);
  if (isButtonEnable) shadow->SetActive(false);
}

void SpellSelection_Item::PlayShowAnimation() {
  object().SetActive(true);
  object().scale = {0.3f, 0.3f};
  TweenScale::Begin(object(), 0.3f, {1, 1}).curve = Curves::Get("jumping");
}

void SpellSelection_Item::OnSelectSpell() {
  if (!isButtonEnable || inLoading || !onSelectSpell) return;
  AudioManager::Play(AudioList::ActionClick);
  onSelectSpell(spellData);
}

void SpellSelection_Item::OnInfo() {
  Bubble::Set(spellArt, SpellInfo::GetSpellDescription(&spellData, false), 2, Bubble::Up_HorizontalAuto, {0, 20});
}

void SpellSelection_Item::OnFrame() {
  constexpr double kPatience = 0.5;  // seconds
  // An answer within half a second comes without the sign, so it doesn't flicker.
  if (inLoading && Clock::Real() - loadingStartTime > kPatience) loadingIcon->SetActive(true);
}
