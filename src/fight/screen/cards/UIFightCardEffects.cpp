/*
 * Moves the card over time, on top of the setters that change it at once. Health, attack,
 * selection and glow go into the record first and the widgets catch up, so the fight can read the
 * new values while the motion runs; only a flip from back to face changes the record midway.
 * Motions are components on the card's objects or the routines Falling, Dying and CountingHealth.
 * EndMotions and StopHealth cut them short, and Set relies on both before it shows another card.
 */
#include <algorithm>
#include <cmath>

#include "base/Format.h"
#include "base/Utf8.h"
#include "data/CardDataCollection.h"
#include "data/CardDescription.h"
#include "engine/layout/Layout.h"
#include "engine/widgets/Tween.h"
#include "fight/animation/AnimationSeries.h"
#include "fight/animation/FightSounds.h"
#include "fight/animation/Motion.h"
#include "fight/animation/card/AnimationObjectTremor.h"
#include "fight/animation/card/AnimationText.h"
#include "fight/animation/card/CardEffects.h"
#include "fight/animation/card/CardMotions.h"
#include "fight/animation/effects/AnimationFloatingText.h"
#include "fight/animation/effects/AnimationShield.h"
#include "fight/animation/effects/EffectRanges.h"
#include "fight/animation/effects/FightEffect.h"
#include "fight/engine/Crit.h"
#include "fight/screen/cards/UIFightCard.h"
#include "shell/AudioManager.h"
#include "shell/Log.h"
#include "text/Loc.h"
#include "ui/toolkit/effects/AnimationCurvesCollection.h"
#include "ui/toolkit/effects/EchoEffect.h"

namespace {

constexpr Color kRed = Color::Hex(0xff3c32), kGreen = Color::Hex(0x6cff5a);

// Can be called again with the same value: the child's name tells whether a pointer is there, so a
// second is never made.
void PointAt(Label& number, bool isVisible) {
  Ref<Object> pointer = number.object().Find("pointer");
  if (isVisible && !pointer) Layout::Make(number.object(), FightEffect::kMarks, "pointer");
  if (!isVisible && pointer) pointer->Destroy();
}

/// Its blow with the number that it has now, and whom that reaches.
std::string HowFarItReaches(const FightCardData& card) {
  constexpr int kOwnColumn = 1;
  CardData definition = CardDataCollection::GetCard(card.id, 0, 1, 0, 0);
  // The current damage replaces the attack from the collection, so the description speaks of the
  // blow as it would fall now.
  definition.baseAttack = card.damage;
  auto attack = CardDescription::GetDescription(definition, 0)[0];
  bool isStraight = definition.attackType == kOwnColumn;
  return Format(Loc::Get("Кто как бьёт и кого достаёт"), card.name, attack ? utf8text::Lower(attack->description) : "",
                Loc::Get(isStraight ? "Достаёт только ближнего напротив" : "Достаёт только ближних"));
}

}  // namespace

// A stopped routine leaves its values wherever its last step put them, so place, turn, scale,
// alpha and color are set back by hand. Trembling and lift are taken from the record, because a
// target must go on trembling and a selected card must stay up.
void UIFightCard::EndMotions() {
  for (const Ref<Component>& motion : object().GetAll<Component>())
    if (!dynamic_cast<AnimationSeries*>(motion.get())) motion->StopRoutines();  // other series wait for that one's end
  Tremble(CanBeTargeted());
  ShowLift(Selected());
  object().position = card_default_pos;
  object().rotation = {};
  visual_root->scale = {1, 1};
  card_root->object().position = {};
  card_root->alpha = Dead() ? 0.5f : 1;
  unknown_shadow->alpha = 1;
  SetTokenColor(DefaultColor());
  // If Dying was cut short, its last step is made up for here. The exchange clears the flag before
  // the call, as UpdateRoot would otherwise return at once.
  if (std::exchange(isDying, false)) UpdateRoot();
}

void UIFightCard::Tremble(bool isOn) {
  auto& tremor = visual_root->GetOrAdd<AnimationObjectTremor_v02>();
  // Ends the tremor under way before another starts. Shock uses the same component, so it ends
  // here too.
  tremor.StopRoutines();
  if (isOn) tremor.Play();
  else tremor.Stop();
}

// Onto the table -----------------------------------------------------------------------------------------------------

void UIFightCard::PrepareCardToFall() {
  ShowFace(false);
  SetAlpha(0);
}

void UIFightCard::StartFall() {
  object().SetActive(true);
  // Not awaited, so StartFall returns while the card is still in the air.
  Falling();
}

Routine UIFightCard::Falling() {
  SetAlpha(1);
  SetTopMost(true);
  unknown_shadow->alpha = 0.1f;
  // The card shrinks from three times its size to its own while the shadow darkens; halfway they
  // stand at 2 and 0.6.
  co_await Motion::Play(CardFallingTime, [this](float part) {
    object().position = Mix(startFallPosition, card_default_pos, part);
    float size = Mix(3.f, 1.f, part), shadow = Mix(0.2f, 1.f, part);
    object().scale = {size, size};
    unknown_shadow->alpha = shadow;
  });
  SetTopMost(false);
  AudioManager::Play(FightSounds::CardDrop);
}

void UIFightCard::RevealCardAfterFall() {
  if (Dead()) return;
  ShowShield(Shown().is_shield);  // the splash took it off
  if (!IsFaceShown()) return;
  // The face appears only when the flip calls back; until then the back from PrepareCardToFall
  // stays.
  object().GetOrAdd<AnimationObjectFlip>().Play(this, [this] {
    Log::Write(Friendly() || FightFacts::fightView.isPlayback ? "UIFightCard.ShowCard P2" : "UIFightCard.ShowCard P1");
    UpdateRoot();
  });
}

void UIFightCard::SetHiddenAnimated(bool value) {
  if (Hidden() == value) return;
  // Only an opponent's card that becomes known is flipped. The player's own card shows its face
  // either way, and a card being hidden changes at once.
  if (Friendly() || !Hidden()) return SetHidden(value);
  // Hidden() stays true until the flip calls back, because the record is changed there and not
  // before.
  object().GetOrAdd<AnimationObjectFlip>().Play(this, [this, value] { SetHidden(value); });
}

// Marks --------------------------------------------------------------------------------------------------------------

void UIFightCard::SetSelectedAnimated(bool value) {
  if (Selected() == value) return;
  // The base setter and not SetSelected, whose ShowLift would put the card at its final height and
  // leave no motion to see.
  IFightCard::SetSelected(value);
  ShowGlow();
  object().GetOrAdd<AnimationObjectAssend>().Play(*this, value ? 1 : 0);
  if (value) AudioManager::Play(FightSounds::CardLift);
}

void UIFightCard::ShowLift(bool isLifted) { object().GetOrAdd<AnimationObjectAssend>().Set(*this, isLifted ? 1 : 0); }

void UIFightCard::SetGlowAnimated(bool value) {
  if (Glow() == value) return;
  // The record changes now and showsGlow only when the series gets there. If the glow is switched
  // on and, 0.2 seconds later, off again, the first action already reads off and nothing flashes.
  IFightCard::SetGlow(value);
  auto& series = object().GetOrAdd<AnimationSeries>();
  series.AddWait(0.5f);
  series.AddFreeAction([this] { SetGlow(Glow()); }, 0);  // it may have been chosen again meanwhile
  series.Play();
}

void UIFightCard::ShowShield(bool isOn) {
  if (isOn && !shield_anim) {
    // May give none; shield_anim then stays empty and the next call tries again.
    shield_anim = FightShieldRange::GetAnimation(*raised, "SHIELD_FROST");
    if (shield_anim) shield_anim->ActivateShield();
  } else if (!isOn && shield_anim) {
    // Lets go of the shield before ending it, so the next ShowShield(true) makes a new one.
    std::exchange(shield_anim, nullptr)->DisableShield();
  }
}

void UIFightCard::RemoveShieldVisualization() {
  // Leaves is_shield in the record alone, which is how RevealCardAfterFall knows to show the
  // shield again.
  if (shield_anim) shield_anim->DestroyShield();
}

void UIFightCard::Echo(float timer) {
  auto& trail = object().GetOrAdd<EchoEffect>();
  trail.timeBtwSpawns = 0.06f;
  trail.spriteColor = Color::Hex(0xbfe0ff);
  trail.StartEcho(art_top_sprite, timer);
}

void UIFightCard::AttackParticles(bool isVisible) { PointAt(*damage_value, isVisible); }
void UIFightCard::HealthParticles(bool isVisible) { PointAt(*health_value, isVisible); }

// Numbers ------------------------------------------------------------------------------------------------------------

void UIFightCard::SetHealthAnimated(int value) {
  int before = Health();
  value = std::max(0, std::min(value, HealthMax()));
  // The base setter and not our own SetHealth, which would write the final number and bars at once
  // and leave nothing to slide.
  IFightCard::SetHealth(value);
  AnimationText::Pulse(*health_value, value > before ? kGreen : kRed, 1.5f, true);
  SlideHealth(before);
}

// The record must already hold the new health, toward which both bar and number move; `from`
// serves the number alone.
void UIFightCard::SlideHealth(int from) {
  StopHealth();
  object().GetOrAdd<AnimationHealthbar>().Play(this, Health());
  counting = CountingHealth(from, Health());
}

void UIFightCard::StopHealth() {
  counting.Stop();
  if (Ref<AnimationHealthbar> bar = object().Get<AnimationHealthbar>()) bar->StopRoutines();
}

Routine UIFightCard::CountingHealth(int from, int to) {
  // Runs as long as the bar does, so both arrive together. From 20 to 15, where Settle gives 0.5,
  // the 17.5 is shown as 18.
  co_await Motion::Play(AnimationHealthbar::time, [=, this](float part) {
    health_value->SetText(std::to_string(std::lround(Mix<float>(from, to, Motion::Settle(part)))));
  });
}

void UIFightCard::SetAttackAnimated(int value) {
  int before = Attack();
  SetAttack(value);
  AnimationText::Pulse(*damage_value, value > before ? kGreen : kRed, 1.5f);
}

void UIFightCard::AntidoteAnimated() {
  card_data->poison = 0;
  // Starts the count at the present health, so the number stands still and only the bars move, now
  // without poison.
  SlideHealth(Health());
}

void UIFightCard::ResetTextAnimations() {
  for (const Ref<Label>& number : {damage_value, health_value})
    if (Ref<AnimationText> pulse = number->object().Get<AnimationText>()) pulse->Reset();
}

// Hits, help and death -----------------------------------------------------------------------------------------------

void UIFightCard::DamageAnimated(int value, const std::string& critAtk, const std::string& critDef) {
  object().GetOrAdd<AnimationCardColor>().Play(kRed, AnimationCurvesCollection::Tremor(), 0.3f);
  FloatingTextAnimated(value, "TEXT_VALUE_DAMAGE", critAtk, critDef);
}

void UIFightCard::HealAnimated(int value, const std::string& critAtk, const std::string& critDef) {
  object().GetOrAdd<AnimationCardColor>().Play(kGreen, AnimationCurvesCollection::Tremor(), 0.3f);
  FloatingTextAnimated(value, "TEXT_VALUE_HEAL", critAtk, critDef);
}

void UIFightCard::FloatingTextAnimated(int value, std::string valueTag, const std::string& critAtk,
                                       const std::string& critDef) {
  // The attacker's crit alone changes the number's tag, to TEXT_VALUE_DAMAGE_CRIT for example, and
  // its final size. A crit on either side keeps the text up for 2 seconds instead of 1.
  bool attacks = !critAtk.empty(), defends = !critDef.empty();
  if (attacks) AudioManager::Play(FightSounds::Crit);
  if (attacks && !valueTag.empty()) valueTag += "_CRIT";
  float time = attacks || defends ? 2 : 1;
  AnimationFloatingText::Play(*panel_floating_text, valueTag, std::to_string(value),
                              {.fontSize = 60, .endScale = attacks ? 1.3f : 1, .time = time});

  auto name = [&](const std::string& kind, float y, float delay) {
    AnimationFloatingText::Look look{
        .fontSize = 30, .withShadow = false, .endScale = 1.3f, .time = time, .delay = delay};
    look.startPos = {0, y};
    look.endPos = {0, y + 50};
    AnimationFloatingText::Play(*panel_floating_text, Crit::GetFloatingTextTag(kind), Crit::GetCritName(kind), look);
  };
  if (attacks) name(critAtk, -58.5f, 0);
  // With both crits the defender's name starts lower, at -87.5 under the attacker's -58.5, and 0.4
  // seconds later, so the two don't cover each other. Alone it starts at -49.5 without delay.
  if (defends) name(critDef, attacks ? -87.5f : -49.5f, attacks ? 0.4f : 0);
}

void UIFightCard::SetDeadAnimation(int damage, const std::string& critAtk, const std::string& critDef, bool isEpic,
                                   bool needAnimate) {
  if (damage > 0) FloatingTextAnimated(damage, "TEXT_VALUE_DAMAGE", critAtk, critDef);
  // Has to be worked out before SetDead, after which Dead() would be true and UpdateRoot would
  // already have taken the face away. A card seen from the back, or dead before, goes without the
  // motion.
  isDying = IsFaceShown() && !Dead();
  SetDead(true);
  if (isDying) Dying();
  if (needAnimate) (isEpic ? death_particle_epic : death_particle)->Play();
  AudioManager::Play(FightSounds::Death);
}

/// Its life has run out: the card darkens, sinks and is gone.
Routine UIFightCard::Dying() {
  // UpdateRoot was held back by isDying, so what belongs to a living card is hidden here.
  bars->SetActive(false);
  danger->SetActive(false);
  unknown_label->SetActive(false);
  co_await Motion::Play(0.7f, [this](float part) {
    if (!isDying) return;  // it has risen again
    // Darkening is over at part 0.4, that is after 0.28 of the 0.7 seconds; fading, shrinking to
    // 0.86 and tilting by 7 degrees go on to the end, slow at first.
    SetTokenColor(Motion::Between(Color::Hex(0xff8a70), Color::Hex(0x30262a), std::min(1.f, part * 2.5f)));
    card_root->alpha = 1 - part * part;
    float size = 1 - 0.14f * part * part;
    visual_root->scale = {size, size};
    visual_root->rotation.z = -7 * part * part;
  });
  // Reached also when the card has risen meanwhile, so it puts the card back to rest in both
  // cases. UpdateRoot comes last, once isDying no longer stops it, and sets the alpha of the face.
  visual_root->scale = {1, 1};
  visual_root->rotation = {};
  isDying = false;
  SetTokenColor(DefaultColor());
  UpdateRoot();
}

void UIFightCard::Shock() { visual_root->GetOrAdd<AnimationObjectTremor_v02>().PlayTimeDelta(0.5f); }

void UIFightCard::Evade() { object().GetOrAdd<AnimationEvade>().Play(); }

void UIFightCard::AnimateQuality() {
  quality_particle->Play();
  quality_sprite->object().scale = {1.8f, 1.8f};
  TweenScale::Begin(quality_sprite->object(), 0.4f, {1, 1});
}

// Words --------------------------------------------------------------------------------------------------------------

void UIFightCard::SetSpeachText(Behaviour preset, const std::string& customText) {
  std::string text = customText;
  const FightCardData& card = Shown();
  // A custom text wins over the preset. With neither, the bubble is given an empty text.
  if (text.empty()) {
    switch (preset) {
      case Behaviour::CantMove: text = Loc::Get("Я уже ходил в этом раунде"); break;
      case Behaviour::CantAttackYourself: text = Loc::Get("Нельзя атаковать себя"); break;
      case Behaviour::CantAttackFriendly:
        text = Loc::Get(CardDataCollection::IsCardType(card.id, "help") ? "Невозможно применить умение"
                                                                        : "Нельзя атаковать союзника");
        break;
      case Behaviour::CantAttack: text = HowFarItReaches(card); break;
      case Behaviour::None: break;
    }
  }
  show_bubble->SetSpeachText(text, 2);
}
