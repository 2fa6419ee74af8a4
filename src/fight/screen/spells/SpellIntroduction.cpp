/*
 * Show fills the scroll with one spell, stops what an earlier call left running and starts
 * RevealScroll, which unrolls the scroll, keeps it open and closes it through SetVisible. Closing
 * stores a mark for that spell in the settings, and OnSkip reads the mark: a tap runs the skip
 * action only for a spell whose scroll has been closed before, otherwise it shows a hint.
 */
#include "fight/screen/spells/SpellIntroduction.h"

#include "base/Format.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "fight/animation/Motion.h"
#include "fight/screen/table/FightFacts.h"
#include "shell/AudioManager.h"
#include "shell/SaveManager.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

std::string SeenKey(int spellId) { return Format(SaveManager::Keys::CanSkipSpellScroll, spellId); }

}  // namespace

bool SpellIntroduction::IsWanted() { return SettingsStore::GetInt(SaveManager::Keys::ShowSpellScroll, 1) == 1; }

void SpellIntroduction::Show(const UserPvpSpell& spell, float duration, std::function<void()> skip) {
  spellId = spell.getCardId();
  skipAction = std::move(skip);
  ResetScroll();
  spellArt->SetArt(ArtCollection::GetSpell(spellId));
  spellName->SetText(spell.getName());
  spellDescription->SetText(SpellInfo::GetSpellDescription(&spell, false));
  mana->SetText(Format(Loc::Get("0 маны"), spell.getMana()));
  manaCost->SetActive(withManaCost);
  SetOwner(spell);
  // A reveal still running for the previous spell would close this scroll when its own time is up.
  StopRoutines();
  RevealScroll(duration);
}

void SpellIntroduction::SetOwner(const UserPvpSpell& spell) {
  bool isOthersFight = !FightFacts::fightView.isNormalView();
  std::string name = Loc::Get("Соперник");
  // In a fight of others neither side is the player, so the caster's name is looked up by user id.
  if (isOthersFight)
    name = (spell.getUserId() == FightFacts::current_enemy_data.player_id ? FightFacts::current_enemy_data
                                                                          : FightFacts::bottom_enemy_data)
               .name;
  owner->SetText(Format(Loc::Get("0 применяет заклинание"), name));
  owner->SetActive(isOthersFight || spell.getUserId() != Player::id);
}

Routine SpellIntroduction::RevealScroll(float duration) {
  // A quarter unrolls, the rest stays open: of 4 seconds, 1 and 3.
  float revealTime = duration / 4;
  scroll->SetActive(true);
  AudioManager::Play(AudioList::WindowOpen);
  co_await Motion::Play(revealTime, [this](float part) {
    ResizeScroll(Mix(minScrollWidth, maxScrollWidth + widthDelta, curve.At(part)));
  });
  co_await Seconds{duration - revealTime};
  SetVisible(false);
}

void SpellIntroduction::ResizeScroll(float width) {
  scrollPanel->clipSize.x = width;
  rod_left->object().position.x = -width / 2;
  rod_right->object().position.x = width / 2;
}

void SpellIntroduction::SetVisible(bool visible) {
  scroll->SetActive(visible);
  if (visible) return;
  StopRoutines();
  // Any hiding counts as seen, also one from outside before the time is up; 0 means that no spell
  // was shown.
  if (spellId != 0) SettingsStore::SetInt(SeenKey(spellId), 1);
}

void SpellIntroduction::OnSkip() {
  if (spellId == 0) return;
  if (SettingsStore::GetInt(SeenKey(spellId)) == 1) {
    if (skipAction) skipAction();
    return;
  }
  Bubble::Set(scroll, Loc::Get("Описание заклинаний можно отключить в настройках"), 3, Bubble::Up_HorizontalAuto,
              {0, 70});
}
