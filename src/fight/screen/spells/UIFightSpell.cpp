/*
 * Draws a side's spell and plays its changes. Set takes the shared data, clamps its numbers and
 * redraws; later setters change one number and redraw its label. Mana gains and losses count at
 * once, while the label and the glow follow through a routine; revealing an opponent's spell runs
 * in a second one. Each routine is stopped before its successor starts, so that two don't draw the
 * same thing. Whose spell it is decides what stays secret.
 */
#include "fight/screen/spells/UIFightSpell.h"

#include <algorithm>

#include "base/Format.h"
#include "base/SafeMath.h"
#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "data/Lessons.h"
#include "data/Player.h"
#include "engine/widgets/Tween.h"
#include "fight/animation/Motion.h"
#include "fight/animation/card/AnimationText.h"
#include "fight/screen/table/UIFight.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

void UIFightSpell::Set(std::shared_ptr<FightSpellData> data, int newMana) {
  bool isThere = data != nullptr;
  for (const Ref<Object>& part : {manaHolder, textHolder, artHolder}) part->SetActive(isThere);
  artLock->SetActive(!isThere);
  FocusManaParticles(false);
  if (!isThere) return canCastGlow->SetActive(false);

  spellData = std::move(data);
  mana = std::max(0, newMana);
  ShowCastGlow();
  // Clamped before SetHidden, which draws the power from these numbers. The data is shared, so its
  // other holders see the clamped values too.
  spellData->damage = std::max(0, spellData->damage);
  spellData->skill = std::max(0, spellData->skill);
  SetHidden(spellData->is_hidden);
  SetSelected(spellData->is_selected);
  SetEnemyHighlighting(false);
  ShowTargets();
  show_bubble->boardPosition = 2;  // at the right edge: it speaks to the left
  show_bubble->DropSpeachText();
  spellArt->SetArt(ArtCollection::GetSpell(spellData->id));
  ShowMana();
}

// Reveal and selection both scale this holder; it must not come back squashed or enlarged.
void UIFightSpell::OnDisabled() { artHolder->scale = {1, 1}; }

// In a fight of others the lower side isn't the player, so nothing there is friendly.
bool UIFightSpell::Friendly() const { return isFriendly && FightFacts::BottomPlayerId() == Player::id; }

void UIFightSpell::OnChoose() {
  if (IsSet()) {
    if (on_select) on_select(*this);
  } else if (isFriendly) {
    Ref<UIFight> fight = PanelOf<UIFight>();
    if (fight->HaveSpellsToChoose()) return;  // the choice opens in a moment
    // Advice to improve a card fits only when the lack of one is the reason. With such a card in
    // the fight, or before the lesson is done, the bubble just says that there are no spells here.
    bool hasQuality = std::ranges::any_of(
        fight->card_objects, [](const auto& card) { return card->Friendly() && card->Data()->quality > 0; });
    bool isTooEarly = hasQuality || !Lessons::IsComplete(Lesson::QualityAndSpells);
    Bubble::Set(artLock,
                Loc::Get(isTooEarly ? "В этом бою заклинаний нет"
                                    : "Улучшите качество карты и возьмите ее в бой, чтобы разблокировать заклинания"),
                5, Bubble::Up_HorizontalAuto, {0, 40});
  } else {
    Bubble::Set(artLock, Loc::Get("Нет активного заклинания"), 5, Bubble::Down_HorizontalAuto, {0, -40});
  }
}

void UIFightSpell::OnStats() { Bubble::Set(nullptr, Loc::Get("Урон и количество снежков"), 3, Bubble::UpRight); }

// What it shows ------------------------------------------------------------------------------------------------------

/// A healing spell has a power, others a damage.
void UIFightSpell::ShowPower() {
  const FightCardData& spell = Shown();
  // Skill goes before damage: skill 5 with damage 3 shows 5. When neither is above zero the label
  // is hidden.
  int value = spell.skill > 0 ? spell.skill : spell.damage;
  if (value > 0) power_value->SetText(std::to_string(value));
  bool isSecret = Hidden() && !Friendly() && !FightFacts::fightView.isPlayback;
  power_value->SetActive(value > 0 && !isSecret);
}

void UIFightSpell::ShowTargets() {
  // Both counts make one number: 2 and 1 show 3.
  targets_value->SetText(std::to_string(SafeAdd(TargetsCount(), RandomTargetsCount())));
}

void UIFightSpell::ShowMana() { manaLabel->SetText(Format("{0}/{1}", mana, ManaCost())); }

void UIFightSpell::SetHidden(bool value) {
  if (!IsSet()) return;
  IFightCard::SetHidden(value);
  // The player sees his own hidden spell, with a text that marks it as hidden; of an opponent's
  // there is only the unknown art. A playback shows both sides.
  bool isKnown = !value || Friendly() || FightFacts::fightView.isPlayback;
  spellArt->SetActive(isKnown);
  spellArtUnknown->SetActive(!isKnown);
  hiddenText->SetActive(value && isKnown);
  ShowPower();
}

void UIFightSpell::SetHiddenAnimated(bool value) {
  if (!IsSet() || Hidden() == value) return;
  // The player's own art stays in view either way, so there is nothing to flip.
  if (Friendly()) return SetHidden(value);
  reveal.Stop();
  reveal = Revealing(value);
}

Routine UIFightSpell::Revealing(bool value) {
  auto squash = [this](float part) { artHolder->scale = {1 - part, 1 + 0.3f * part}; };
  co_await Motion::Play(revealTime / 2, squash);
  // The art is swapped while the holder has no width; the second half runs the same squash
  // backwards.
  SetHidden(value);
  co_await Motion::Play(revealTime / 2, [squash](float part) { squash(1 - part); });
}

void UIFightSpell::SetSelected(bool value) {
  IFightCard::SetSelected(value);
  selectGlow->SetActive(value && IsSet());
  TweenScale::Begin(*artHolder, 0.15f, value && IsSet() ? Vec2{1.15f, 1.15f} : Vec2{1, 1});
}

void UIFightSpell::SetAttack(int value) {
  IFightCard::SetAttack(std::max(0, value));
  ShowPower();
}

void UIFightSpell::SetSkill(int value) {
  IFightCard::SetSkill(std::max(0, value));
  ShowPower();
}

void UIFightSpell::SetTargetsCount(int value) {
  if (!IsSet()) return;
  spellData->targetsCount = value;
  ShowTargets();
}

void UIFightSpell::SetRandomTargetsCount(int value) {
  if (!IsSet()) return;
  spellData->randomTargetsCount = value;
  ShowTargets();
}

// Mana ---------------------------------------------------------------------------------------------------------------

void UIFightSpell::SetMana(int value) {
  mana = std::max(0, value);
  if (IsSet()) ShowMana();
}

void UIFightSpell::FocusManaParticles(bool isVisible) {
  manaFocusParticles->SetActive(isVisible);
  if (isVisible) manaFocusParticles->Play();
  else manaFocusParticles->Clear();
}

void UIFightSpell::SetManaCost(int value) {
  if (!IsSet()) return;
  spellData->manaCost = std::max(0, value);
  ShowMana();
}

void UIFightSpell::IncMana(int value) {
  if (!IsSet()) return;
  // Taken before the gain, to tell the one that makes the spell castable: with a cost of 5, going
  // from 3 to 5 flashes at alpha 200, from 5 to 6 at 40.
  bool wasEnough = CanCast();
  mana = std::max(0, SafeAdd(mana, value));
  // The newer change replaces the pending one. No amount is lost, since ShowMana reads the field
  // and not the difference.
  manaChange.Stop();
  manaChange = ManaChanging(true, !wasEnough && CanCast());
}

void UIFightSpell::DecMana(int value) {
  if (!IsSet()) return;
  mana = std::max(0, SafeSub(mana, value));
  manaChange.Stop();
  manaChange = ManaChanging(false, false);
}

// A gain reaches the label after 0.6 seconds and the glow after 0.9, a loss after 0.3 and 0.4.
Routine UIFightSpell::ManaChanging(bool isAdd, bool isEnoughNow) {
  co_await Seconds{isAdd ? 0.5 : 0.2};
  if (isAdd) addMana_particle->color.a = isEnoughNow ? 200 : 40;
  (isAdd ? addMana_particle : minusMana_particle)->Play();
  co_await Seconds{0.1};
  ShowMana();
  co_await Seconds{isAdd ? 0.3 : 0.1};
  ShowCastGlow();
}

void UIFightSpell::Pulse(Label& label, bool inc) {
  AnimationText::Pulse(label, inc ? Color{0, 255, 0} : Color{255, 0, 0}, 3);
  if (!Hidden()) AudioManager::Play(AudioList::CardStatUp);
}

// Words --------------------------------------------------------------------------------------------------------------

void UIFightSpell::SetSpeachText(Behaviour preset, const std::string& customText) {
  std::string text = customText;
  if (text.empty()) {
    switch (preset) {
      case Behaviour::CantMove:
        text = Loc::Get("Недостаточно маны") + ": " + Loc::Get("её приносят карты с самоцветом");
        break;
      case Behaviour::CantAttackYourself: text = Loc::Get("Нельзя атаковать себя"); break;
      case Behaviour::CantAttackFriendly: {
        // With "help" in its filter the spell isn't spoken of as an attack, so the refusal is
        // worded without one.
        bool helps = CardDataCollection::GetSpellCard(Spell_ID()).filter.find("help") != std::string::npos;
        text = Loc::Get(helps ? "Невозможно применить умение" : "Нельзя атаковать союзника");
        break;
      }
      case Behaviour::CantAttack: text = Loc::Get("Невозможно применить умение"); break;
      case Behaviour::None: break;
    }
  }
  show_bubble->SetSpeachText(text, 2);
}
