#include "fight/animation/FightEntry.h"

#include <algorithm>

#include "data/CardDescription.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "fight/animation/FightSounds.h"
#include "fight/engine/Crit.h"
#include "fight/screen/spells/SpellIntroduction.h"
#include "shell/AudioManager.h"
#include "shell/SaveManager.h"

namespace {

constexpr float kBlow = 0.3f;  // seconds until an attacker that leaps has reached its target
constexpr float kShot = 0.5f;  // ... or a projectile
constexpr float kStarsShine = 0.5f;
constexpr float kLastBlow = 1.2f;       // one looks at it before the result comes
constexpr Vec2 kAtTheAttack{-46, -64};  // the place of the number on a card

template <class T>
Ref<T> As(const Ref<IFightCard>& card) {
  return Ref<T>(dynamic_cast<T*>(card.get()));
}

const StatePvpCritical* CriticalOf(const StatePvpLog& entry, std::int64_t owner, int position) {
  auto found = std::ranges::find_if(entry.critical, [&](const StatePvpCritical& critical) {
    return critical.from == position && critical.fromUserId == owner;
  });
  return found == entry.critical.end() ? nullptr : &*found;
}

}  // namespace

FightEntry::FightEntry(FightAnimation& animation, AnimationSeries& series, UIFight& fight, const StatePvpLog& entry,
                       const FightLog& log)
    : animation(animation),
      series(series),
      fight(fight),
      entry(entry),
      log(log),
      from(fight.GetCard(entry.fromUserId, entry.from)),
      to(fight.GetCard(entry.targetUserId, entry.target)),
      source(As<UIFightCard>(from)),
      target(As<UIFightCard>(to)),
      spell(As<UIFightSpell>(to)) {
  const StatePvpCritical* own = CriticalOf(entry, entry.fromUserId, entry.from);
  const StatePvpCritical* other = CriticalOf(entry, entry.targetUserId, entry.target);
  isMirrored = own && own->getType() == Crit::MIRROR;
  isResisted = other && other->getType() == Crit::RESIST;
  isEvaded = other && other->getType() == Crit::EVASION;
  if (own && !isMirrored) critA = own->getType();
  if (other && other != own) critT = other->getType();
  attackTag = isMirrored ? "EVIL_RANGE" : from ? CardDescription::GetTag(from->ID()) : "";
  if (own) FightAnimation::OnCrit.Raise(true, source);
  if (other) FightAnimation::OnCrit.Raise(false, target);
}

void FightEntry::Queue() {
  using Rules = GameManager;
  int count = entry.count, count2 = entry.count2;
  switch (entry.act) {
    case Rules::ACTION_ATTACK: return Attack();
    case Rules::ACTION_KILL: return Kill();
    case Rules::ACTION_NEW_ROUND: return NewRound();
    case Rules::ACTION_CARD_TIMEOUT:
      if (fight.MyTurn()) {
        fight.animation_timer->Boom();
        AnimationFightTimer::is_boom_animation = false;
      }
      return;
    case Rules::ACTION_CHANGE_TURN: {
      bool isMine = entry.fromUserId != FightFacts::BottomPlayerId();
      return Do([isMine] { FightFacts::TurnWeSeeMy = isMine; });
    }
    case Rules::ACTION_SPELL: IsPlayedElsewhere(); return;
    case Rules::ACTION_SPELL_UNHIDDEN: return RevealSpell();
    case Rules::ACTION_CHANGE_SPELL: return ChangeSpell();
    case Rules::ACTION_UNHIDDEN:
      if (from) Do([card = from] { card->SetHiddenAnimated(false); });
      return;
  }
  if (!to) return;

  switch (entry.act) {
    case Rules::ACTION_HEAL_CARD: return Heal();
    case Rules::ACTION_RESPAWN_CARD: return Revive();
    case Rules::ACTION_STUN_CARD: return Stun();
    case Rules::ACTION_SHIELD: return Do([card = to] { card->SetShield(true); }, 1);
    case Rules::ACTION_UNSHIELD: return Unshield();
    case Rules::ACTION_SET_MAX_HEALTH: return SetMaxHealth();
    case Rules::ACTION_CHANGE_POWER: return Do([card = to, count] { card->SetSkill(count); }, 1);
    case Rules::ACTION_CAN_MOVE: return Do([card = to] { card->SetEnabled(true); });
    case Rules::ACTION_CANT_MOVE: return Do([card = to] { card->SetEnabled(false); });
    case Rules::ACTION_BUFF_CARD:
      Enchant("ENCHANT_FIRE", to, 0, kAtTheAttack);
      return Do([card = to, count] { card->SetAttackAnimated(card->Attack() + count); });
    case Rules::ACTION_DEBUFF_CARD:
      Enchant("ENCHANT_SHADOW", to, 0, kAtTheAttack);
      return Do([card = to, count] { card->SetAttackAnimated(card->Attack() - count); });
    case Rules::ACTION_UP_STATS:
      return Do([card = to, count] {
        card->SetAttackAnimated(card->Attack() + count);
        card->SetHealthMax(card->HealthMax() + count);
        card->SetHealthAnimated(card->Health() + count);
      });
    case Rules::ACTION_STEAL_ATTACK:
      return Do([thief = from, card = to, count, count2] {
        if (thief) thief->SetAttackAnimated(count);
        card->SetAttackAnimated(count2);
      });
    case Rules::ACTION_ADD_MANA:
      if (source && source->Data() && source->Data()->quality > 0) Do([card = source] { card->AnimateQuality(); });
      break;
    default: break;
  }

  if (spell) {
    auto improve = [&](auto value, auto animated) {
      Do([slot = spell] { slot->PlayUpgradeParticles(); }, 0.5f);
      Do([slot = spell, value, animated] { value(*slot), ((*slot).*animated)(true); });
    };
    switch (entry.act) {
      case Rules::ACTION_ADD_MANA: return Do([slot = spell, count] { slot->IncMana(count); });
      case Rules::ACTION_MINUS_MANA: return Do([slot = spell, count] { slot->DecMana(count); });
      case Rules::ACTION_ADD_COUNT_TARGET:
        return improve([count](UIFightSpell& slot) { slot.SetTargetsCount(slot.TargetsCount() + count); },
                       &UIFightSpell::TargetsCountTextAnimated);
      case Rules::ACTION_ADD_COUNT_TARGET_RANDOM:
        return improve([count](UIFightSpell& slot) { slot.SetRandomTargetsCount(slot.RandomTargetsCount() + count); },
                       &UIFightSpell::TargetsCountTextAnimated);
      case Rules::ACTION_SPELL_BUFF_MANA:
        return improve([count](UIFightSpell& slot) { slot.SetManaCost(slot.ManaCost() - count); },
                       &UIFightSpell::ManaCostTextAnimated);
      case Rules::ACTION_SPELL_BUFF_ATTACK:
        return improve([count](UIFightSpell& slot) { slot.SetAttack(slot.Attack() + count); },
                       &UIFightSpell::PowerTextAnimated);
      default: return;
    }
  }

  switch (entry.act) {
    case Rules::ACTION_CHANGE_CARD:
      if (source)
        Do(
            [card = source, count, count2] {
              card->cardUniqueElements->SetElement("alchemy", count2);
              card->SetSkill(count);
              card->card_data->change_card_id = count2;
            },
            1);
      return;
    case Rules::ACTION_RESURRECT: return Resurrect();
    case Rules::ACTION_SPELL_RESURRECT: return ShowNewCard(target);
    case Rules::ACTION_RESURRECT_SKELETON:
      Enchant("ENCHANT_SUMMON_SKELETON", to);
      ShowNewCard(target);
      return series.AddWait(1.5f);
    case Rules::ACTION_POISONED:
      return Do([card = target] { card->SetHealthMax(card->Health() + card->card_data->poison); });
    case Rules::ACTION_SWITCH_STATS: return SwitchStats();
    case Rules::ACTION_SWITCH: return Switch();
    case Rules::ACTION_BOOST_CRITICAL:
      Do([card = target] { card->AnimateEvolution(); });
      Enchant("ENCHANT_SPELL_FIST", to, 0.7f);
      return Do([card = target, count] { card->SetCritK(count); });
    case Rules::ACTION_PROTECT:
      if (from)
        Do([range = animation.shooting_range, from = from, to = to] {
          range->Play("SHIELD_PROTECTION", from->CurrentTransform(), to->CurrentTransform());
        });
      return;
    case Rules::ACTION_ANTIDOTE: return Do([card = target] { card->AntidoteAnimated(); });
    default: return;
  }
}

// Blows
// ----------------------------------------------------------------------------------------------------------------

bool FightEntry::IsPlayedElsewhere() { return !isMirrored && FightAnimation::uniqueAnimation(series, entry, log); }

void FightEntry::Enchant(const char* tag, const Ref<IFightCard>& at, float wait, Vec2 offset) {
  Do(
      [range = animation.enchant_range, tag, at, offset] {
        if (!at->Dead()) range->Play(tag, at->CurrentTransform(), offset);
      },
      wait);
}

/// Criticals announce themselves by the stars of the cards.
void FightEntry::Stars() {
  bool targetShines = !critT.empty() && critT != Crit::MIRROR;
  if ((!critA.empty() || isMirrored) && source) Do([card = source] { card->AnimateEvolution(); });
  if (targetShines && target) Do([card = target] { card->AnimateEvolution(); });
  if (!critA.empty() || isMirrored || targetShines) series.AddWait(kStarsShine);
}

/// Another card stood up for the target.
bool FightEntry::IsProtected() const {
  return std::ranges::any_of(log, [&](const StatePvpLog& other) {
    return &other < &entry && other.act == GameManager::ACTION_PROTECT && other.targetUserId == entry.targetUserId &&
           other.target == entry.target && other.countStep == entry.countStep;
  });
}

void FightEntry::Strike() {
  if (IsMelee() && source && target) {
    series.AddKickAnimation(*source, *target, kBlow);
    Enchant("ENCHANT_SLASH_WEAPON", to);
  } else if (from) {
    Do([range = animation.shooting_range, tag = attackTag, from = from,
        to = to] { range->Play(tag, from->CurrentTransform(), to->CurrentTransform()); },
       kShot);
  }
}

void FightEntry::Attack() {
  constexpr int kStunningSpell = 10;
  if (!to || (from && from->Spell_ID() == kStunningSpell) || IsPlayedElsewhere()) return;
  Stars();
  Strike();
  if (isResisted || IsProtected()) Enchant("ENCHANT_BLOCK", to);
  Do([card = to, isEvaded = isEvaded] { isEvaded ? card->Evade() : card->Shock(); });
  Do(
      [card = to, count = entry.count, critA = critA, critT = critT] {
        card->DamageAnimated(count, critA, critT);
        card->SetHealthAnimated(card->Health() - count);
      },
      0.3f);
}

void FightEntry::Kill() {
  if (!to || IsPlayedElsewhere()) return;
  Stars();
  if (from == to) Enchant("ENCHANT_SACRIFICE", to, 0.1f);
  else Strike();
  // A blow far above what was needed, or one that grew in the fight, breaks a card to pieces.
  bool isEpic = source && source->Data()->damage > source->Data()->damage_ori;
  Do(
      [card = to, count = entry.count, critA = critA, critT = critT, isEpic, stage = Ref(animation)] {
        card->SetDeadAnimation(count, critA, critT, isEpic, true);
        stage->ShakeTable(isEpic ? 9 : 5);
      },
      fight.IsRoundFinished() ? kLastBlow : 0.5f);
}

void FightEntry::Unshield() {
  if (from == to) return Do([card = to] { card->SetShield(false); });
  if (IsPlayedElsewhere()) return;
  Stars();
  Strike();
  Do(
      [card = to] {
        card->SetShield(false);
        card->Shock();
        AudioManager::Play(FightSounds::Shield);
      },
      0.7f);
}

void FightEntry::SetMaxHealth() {
  int count = entry.count;
  if (count >= 1) {
    Enchant("ENCHANT_LIGHT", to);
    return Do([card = to, count] {
      card->SetHealthMax(card->HealthMax() + count);
      card->SetHealthAnimated(card->Health() + count);
    });
  }
  if (IsPlayedElsewhere()) return;
  Stars();
  Strike();
  if (isResisted || IsProtected()) Enchant("ENCHANT_BLOCK", to);
  Do(
      [card = to, count, critA = critA, critT = critT, isEvaded = isEvaded] {
        isEvaded ? card->Evade() : card->Shock();
        card->SetHealthMax(card->HealthMax() + count);
        card->DamageAnimated(-count, critA, critT);
        card->SetHealthAnimated(card->Health() + count);
      },
      0.3f);
}

// Help
// -----------------------------------------------------------------------------------------------------------------

void FightEntry::Heal() {
  if (FightAnimation::uniqueAnimation(series, entry, log)) return;
  Stars();
  if (from == to) Enchant("ENCHANT_HEAL", to, 0.3f);
  else if (from)
    Do([range = animation.shooting_range, from = from,
        to = to] { range->Play("HEAL", from->CurrentTransform(), to->CurrentTransform()); },
       0.5f);
  Do(
      [card = to, count = entry.count, critA = critA, critT = critT] {
        card->SetHealthAnimated(card->Health() + count);
        card->HealAnimated(count, critA, critT);
      },
      0.5f);
}

void FightEntry::Revive() {
  const UserPvpCard* card = fight.GetCardGM(entry.targetUserId, entry.target);
  if (!target || !card) return;
  Do(
      [range = animation.enchant_range, view = target, count = entry.count, health = card->getHealthOri(),
       attack = card->getAttackOri()] {
        range->Play("ENCHANT_LIGHT", view->CurrentTransform());
        view->SetDead(false);
        view->SetHealth(count, health, 0);
        view->SetAttack(attack);
      },
      0.5f);
}

void FightEntry::Stun() {
  Do([card = to] { card->SetEnabled(false); });
  Enchant("ENCHANT_DISTORTION", to, from && from->IsSpell() ? 0.6f : 0);
}

// Cards that come and change
// -------------------------------------------------------------------------------------------

void FightEntry::ShowNewCard(const Card& card) {
  if (!card || !entry.userPvpCard) return;
  Do([card, fresh = entry.userPvpCard] {
    card->card_data->Set(*fresh, card->card_data->place_id);
    card->card_data->is_dead = false;
    card->Set(card->card_data);
  });
}

void FightEntry::Resurrect() {
  ShowNewCard(target);
  if (!target) return;
  bool isOwn = entry.targetUserId == FightFacts::BottomPlayerId();
  Do(
      [card = target, screen = Ref(fight), isOwn] {
        card->PrepareCardToFall();
        card->StartFall();
        const FightFacts::PanelData& left = FightFacts::panel_data;
        screen->SetResurrectCards(left.resurrectCards - isOwn, left.enemyResurrectCards - !isOwn);
      },
      UIFightCard::CardFallingTime);
  Do([card = target] { card->RevealCardAfterFall(); });
}

void FightEntry::SwitchStats() {
  constexpr int kPsycho = 16, kMadness = 18;
  int cast = from ? from->Spell_ID() : 0;
  if (cast == kPsycho) Enchant("ENCHANT_SPELL_PSYCHO", to, 0.6f);
  if (cast == kMadness) Enchant("ENCHANT_SPELL_MADNESS", to, 0.6f);
  Enchant("ENCHANT_SWAP", to, 0.2f);
  Do(
      [card = target, health = entry.count, attack = entry.count2] {
        card->SetAttackAnimated(attack);
        card->card_data->health_max = health;
        card->SetHealthAnimated(health);
      },
      0.8f);
}

void FightEntry::Switch() {
  if (!source || !target) return;
  if (entry.count == 1) {
    Enchant("ENCHANT_SPELL_TELEKINESIS", from);
    Enchant("ENCHANT_SPELL_TELEKINESIS", to);
  }
  series.AddWait(0.5f);
  Do([stage = Ref(animation), one = source, other = target] { stage->SwapCardMoveProcess(one, other, 0.8f); }, 1);
}

// Rounds and spells
// ----------------------------------------------------------------------------------------------------

void FightEntry::NewRound() {
  Do([screen = Ref(fight)] { screen->SetAllDisabled(); }, 0.5f);
  Do(
      [screen = Ref(fight), round = entry.count] {
        screen->text_center_animator->SetRoundText(round, screen->MyTurnFirst());
        screen->animation_timer->is_show = false;
        screen->animation_timer->UpdateTimer();
        screen->SetRoundLabel(round);
      },
      1);
}

void FightEntry::RevealSpell() {
  Ref<UIFightSpell> slot = As<UIFightSpell>(from);
  if (!slot || !slot->IsSet()) return;
  constexpr int kSnowball = 24;  // everybody has it: its scroll comes once
  if (slot->Spell_ID() == kSnowball && SettingsStore::GetInt(SaveManager::Keys::SnowflakeScroll, 1) != 1) return;
  if (slot->Spell_ID() == kSnowball) SettingsStore::SetInt(SaveManager::Keys::SnowflakeScroll, 0);
  if (!SpellIntroduction::IsWanted()) return;
  series.AddFreeAction(
      [scroll = fight.spellIntro, slot, line = Ref(series)] {
        scroll->Show(slot->spellData->UserPvpSpellData, 3, [line] { line->Skip(); });
      },
      3, [scroll = fight.spellIntro] { scroll->SetVisible(false); });
}

void FightEntry::ChangeSpell() {
  Do([screen = Ref(fight)] {
    if (const UserPvpSpell* spell = screen->gm_my->getEnemySpellCard()) screen->SetSpell(*spell, true);
  });
}
