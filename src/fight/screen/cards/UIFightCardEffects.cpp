#include <algorithm>
#include <cmath>

#include "base/Utf8.h"
#include "data/CardDataCollection.h"
#include "data/CardDescription.h"
#include "engine/widgets/Tween.h"
#include "fight/animation/AnimationFloatingText.h"
#include "fight/animation/AnimationText.h"
#include "fight/animation/FightSounds.h"
#include "fight/animation/Motion.h"
#include "fight/engine/Crit.h"
#include "fight/screen/cards/UIFightCard.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"

namespace {

constexpr Color kRed = Color::Hex(0xff3c32), kGreen = Color::Hex(0x6cff5a);
constexpr Vec2 kShadowPlace{0, -7}, kLiftedShadow{-24, -13};
constexpr float kShockTime = 0.5f;  // seconds
constexpr float kReach = 150;       // a blow stops this far from the other card's middle

}  // namespace

void UIFightCard::EndMotions() {
  StopRoutines();
  isDying = false;
  shock = 0;
  object().position = card_default_pos;
  visual_root->position = {};
  visual_root->rotation = {};
  visual_root->scale = {1, 1};
}

/// What may be aimed at trembles a little, what was hit shakes.
void UIFightCard::OnFrame() {
  if (shock <= 0 && !CanBeTargeted()) return;
  shock -= static_cast<float>(Clock::SmoothDelta());
  auto time = static_cast<float>(Clock::Now());
  float strength = shock > 0 ? 7 * shock / kShockTime : CanBeTargeted() ? 1 : 0;
  float way = static_cast<float>(Shown().place_id);  // each at its own beat
  visual_root->position = {strength * std::sin(time * 47 + way) * (shock > 0 ? 1 : 0),
                           strength * std::sin(time * 31 + way)};
  visual_root->rotation.z = strength * 0.9f * std::sin(time * 23 + way);
}

// Onto the table -----------------------------------------------------------------------------------------------------

void UIFightCard::PrepareCardToFall() {
  ShowFace(false);
  SetAlpha(0);
}

void UIFightCard::StartFall() {
  object().SetActive(true);
  Falling();
}

Routine UIFightCard::Falling() {
  SetAlpha(1);
  SetTopMost(true);
  unknown_shadow->alpha = 0.1f;
  co_await Motion::Play(CardFallingTime, [this](float part) {
    object().position = Mix(startFallPosition, card_default_pos, part);
    float size = Mix(3.f, 1.f, part), shadow = Mix(0.2f, 1.f, part);
    object().scale = {size, size};
    unknown_shadow->alpha = shadow;
  });
  SetTopMost(false);
  AudioManager::Play(FightSounds::CardDrop);
  co_await Motion::Play(0.2f, [this](float part) {
    float squash = 0.06f * Motion::ThereAndBack(part);
    object().scale = {1 + squash, 1 - squash};
  });
}

void UIFightCard::RevealCardAfterFall() {
  if (!Dead() && IsFaceShown()) Flipping([this] { UpdateRoot(); });
}

/// Turns over; at the half something else is on it.
Routine UIFightCard::Flipping(std::function<void()> half) {
  auto turn = [this](float width) { visual_root->scale = {width, 1 + 0.08f * (1 - width)}; };
  co_await Motion::Play(0.12f, [turn](float part) { turn(1 - part); });
  half();
  AudioManager::Play(FightSounds::CardFlip);
  co_await Motion::Play(0.16f, [turn](float part) { turn(Motion::Settle(part)); });
}

void UIFightCard::SetHiddenAnimated(bool value) {
  if (Hidden() == value) return;
  if (Friendly() || !Hidden()) return SetHidden(value);
  Flipping([this, value] { SetHidden(value); });
}

void UIFightCard::SetSelectedAnimated(bool value) {
  if (Selected() == value) return;
  IFightCard::SetSelected(value);
  ShowGlow();
  Lift(value ? 1 : 0);
  if (value) AudioManager::Play(FightSounds::CardLift);
}

void UIFightCard::Lift(float progress) {
  lifting.Stop();
  lifting = Lifting(progress);
}

Routine UIFightCard::Lifting(float progress) {
  if (progress > 0) SetTopMost(true);
  float from = lift;
  co_await Motion::Play(0.15f * std::abs(progress - from),
                        [this, from, progress](float part) { ShowLift(Mix(from, progress, Motion::Settle(part))); });
  ShowLift(progress);
  if (progress <= 0) SetTopMost(false);
}

void UIFightCard::ShowLift(float height) {
  lift = height;
  object().scale = {1 + 0.15f * height, 1 + 0.15f * height};
  unknown_shadow->object().position = kShadowPlace + kLiftedShadow * height;
}

// Numbers ------------------------------------------------------------------------------------------------------------

void UIFightCard::SetHealthAnimated(int value) {
  int before = Health();
  value = std::max(0, std::min(value, HealthMax()));
  IFightCard::SetHealth(value);
  AnimationText::Pulse(*health_value, value > before ? kGreen : kRed, 1.5f);
  running.Stop();
  running = HealthRunning(before, value);
}

Routine UIFightCard::HealthRunning(int from, int to) {
  float barFrom = healthbar->Value(), poisonFrom = poisonbar->Value();
  float barTo = PartOfHealth(to), poisonTo = PartOfHealth(to + Shown().poison);
  co_await Motion::Play(0.5f, [=, this](float part) {
    float eased = Motion::Settle(part);
    health_value->SetText(std::to_string(std::lround(Mix<float>(from, to, eased))));
    ShowHealthBar(Mix(barFrom, barTo, eased), Mix(poisonFrom, poisonTo, Motion::Settle(part * part)));
  });
}

void UIFightCard::SetAttackAnimated(int value) {
  int before = Attack();
  SetAttack(value);
  AnimationText::Pulse(*damage_value, value > before ? kGreen : kRed, 1.5f);
}

void UIFightCard::AntidoteAnimated() {
  if (card_data) card_data->poison = 0;
  running.Stop();
  running = HealthRunning(Health(), Health());
}

void UIFightCard::ResetTextAnimations() {
  for (const Ref<Label>& number : {damage_value, health_value})
    if (Ref<AnimationText> pulse = number->object().Get<AnimationText>()) pulse->Reset();
}

// Hits, help and death -----------------------------------------------------------------------------------------------

void UIFightCard::DamageAnimated(int value, const std::string& critAtk, const std::string& critDef) {
  Flashing(kRed);
  FloatingTextAnimated(value, "TEXT_VALUE_DAMAGE", critAtk, critDef);
}

void UIFightCard::HealAnimated(int value, const std::string& critAtk, const std::string& critDef) {
  Flashing(kGreen);
  FloatingTextAnimated(value, "TEXT_VALUE_HEAL", critAtk, critDef);
}

Routine UIFightCard::Flashing(Color color) {
  co_await Motion::Play(0.3f, [this, color](float part) {
    SetTokenColor(Motion::Between(DefaultColor(), color, Motion::ThereAndBack(part)));
  });
  SetTokenColor(DefaultColor());
}

void UIFightCard::FloatingTextAnimated(int value, std::string valueTag, const std::string& critAtk,
                                       const std::string& critDef) {
  bool attacks = !critAtk.empty(), defends = !critDef.empty();
  if (attacks && !valueTag.empty()) valueTag += "_CRIT";
  bool isHeal = valueTag.starts_with("TEXT_VALUE_HEAL");
  AnimationFloatingText::Look look{.scale = attacks ? 1.3f : 1, .to = {0, 50}, .time = attacks || defends ? 2.f : 1.f};
  std::string number = std::to_string(value);
  AnimationFloatingText::Play(*panel_floating_text, valueTag, (isHeal ? "+" : value > 0 ? "−" : "") + number, look);

  auto name = [&](const std::string& kind, float y, float delay) {
    AnimationFloatingText::Play(
        *panel_floating_text, Crit::GetFloatingTextTag(kind), Crit::GetCritName(kind),
        {.fontSize = 30, .scale = 1.3f, .from = {0, y}, .to = {0, y + 50}, .time = 2, .delay = delay});
  };
  if (attacks) name(critAtk, -58.5f, 0);
  if (defends) name(critDef, attacks ? -87.5f : -49.5f, attacks ? 0.4f : 0);
}

void UIFightCard::SetDeadAnimation(int damage, const std::string& critAtk, const std::string& critDef, bool isEpic,
                                   bool needAnimate) {
  if (damage > 0) FloatingTextAnimated(damage, "TEXT_VALUE_DAMAGE", critAtk, critDef);
  isDying = IsFaceShown() && !Dead();
  SetDead(true);
  if (isDying) Dying();
  if (needAnimate) (isEpic ? death_particle_epic : death_particle)->Play();
  AudioManager::Play(FightSounds::Death);
}

/// Its life has run out: the card darkens, sinks and is gone.
Routine UIFightCard::Dying() {
  bars->SetActive(false);
  danger->object().SetActive(false);
  unknown_label->SetActive(false);
  co_await Motion::Play(0.7f, [this](float part) {
    SetTokenColor(Motion::Between(Color::Hex(0xff8a70), Color::Hex(0x30262a), std::min(1.f, part * 2.5f)));
    card_root->alpha = 1 - part * part;
    float size = 1 - 0.14f * part * part;
    visual_root->scale = {size, size};
    visual_root->rotation.z = -7 * part * part;
  });
  visual_root->scale = {1, 1};
  visual_root->rotation = {};
  isDying = false;
  SetTokenColor(DefaultColor());
  UpdateRoot();
}

void UIFightCard::Shock() { shock = kShockTime; }

void UIFightCard::Evade() { Dodging(); }

Routine UIFightCard::Dodging() {
  co_await Motion::Play(0.6f, [this](float part) {
    float away = std::sin(part * std::numbers::pi_v<float>);
    visual_root->position.x = 34 * away;
    card_root->alpha = 1 - 0.5f * away;
  });
}

void UIFightCard::AnimateQuality() {
  quality_particle->Play();
  quality_sprite->object().scale = {1.8f, 1.8f};
  TweenScale::Begin(quality_sprite->object(), 0.4f, {1, 1});
}

void UIFightCard::Kick(Vec2 defender) { Kicking(defender); }

Routine UIFightCard::Kicking(Vec2 defender) {
  Vec2 start = object().position, way = start - defender;
  float distance = std::hypot(way.x, way.y);
  Vec2 hit = distance > 0 ? defender + way * (std::min(kReach, distance) / distance) : start;
  float lean = start.x < defender.x ? -5.f : 5.f;
  SetTopMost(true);
  AudioManager::Play(FightSounds::Swing);
  co_await Motion::Play(0.25f, [=, this](float part) {
    object().position = Mix(start, hit, Motion::Leap(part));
    visual_root->rotation.z = lean * part;
  });
  co_await Motion::Play(0.25f, [=, this](float part) {
    object().position = Mix(hit, start, Motion::Settle(part));
    visual_root->rotation.z = lean * (1 - part);
  });
  SetTopMost(false);
}

// Words --------------------------------------------------------------------------------------------------------------

void UIFightCard::SetSpeachText(Behaviour preset, const std::string& customText) {
  std::string text = customText;
  const FightCardData& card = Shown();
  if (text.empty()) {
    switch (preset) {
      case Behaviour::CantMove: text = Loc::Get("Я уже ходил в этом раунде"); break;
      case Behaviour::CantAttackYourself: text = Loc::Get("Нельзя атаковать себя"); break;
      case Behaviour::CantAttackFriendly:
        text = Loc::Get(CardDataCollection::IsCardType(card.id, "help") ? "Невозможно применить умение"
                                                                        : "Нельзя атаковать союзника");
        break;
      case Behaviour::CantAttack: {
        CardData definition = CardDataCollection::GetCard(card.id, 0, 1, 0, 0);
        auto attack = CardDescription::GetDescription(definition, 0)[0];
        text = card.name + " " + (attack ? utf8text::Lower(attack->description) : "");
        break;
      }
      case Behaviour::None: break;
    }
  }
  show_bubble->SetSpeachText(text, 2);
}
