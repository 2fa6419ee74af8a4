/*
 * Turns one entry of the log into the steps that show it. The constructor finds the views and
 * criticals, Queue picks handlers by the kind of action, and the handlers add steps through Do;
 * the Show methods, Shoot and Enchant then act when those steps play. Entries that pass IsOffered
 * go to the list of unique animations first, and the common look, where there is one, follows if
 * the list declines. Steps carry a copy of the whole entry object, so views and log stay at hand
 * after the run has been prepared.
 */
#include "fight/animation/FightEntry.h"

#include <algorithm>

#include "base/SafeMath.h"
#include "data/CardDescription.h"
#include "engine/system/SettingsStore.h"
#include "fight/animation/CardIds.h"
#include "fight/animation/DeathAnimation.h"
#include "fight/animation/FightAnimationGrave.h"
#include "fight/animation/card/CardMotions.h"
#include "fight/animation/unique/FightAnimationsUniqueList.h"
#include "fight/screen/table/UIFight.h"
#include "shell/SaveManager.h"

namespace {

using Rules = GameManager;
using namespace CardIds;

constexpr float kKick = AnimationObjectKick::kUntilHit;
constexpr Vec2 kAtTheAttack{-53, -43};  // the place of that number on a card

// Null when the view is of another kind. A spell that acts leaves source null while ac is set, so
// code that needs a real card must test source or target, not ac or tc.
template <class T>
Ref<T> As(const Ref<IFightCard>& card) {
  return Ref<T>(dynamic_cast<T*>(card.get()));
}

/// Both are of one card.
bool CritEquals(const StatePvpCritical* c1, const StatePvpCritical* c2) {
  return c1 && c2 && c1->from == c2->from && c1->fromUserId == c2->fromUserId;
}
}  // namespace

// The views are those that will stand there after the swaps queued so far. A critical that belongs
// to both sides, as when a card acts on itself, is left out of critT, so that it isn't told twice.
// A mirrored blow leaves critA empty and flies as EVIL_RANGE, not under the attacker's own tag.
FightEntry::FightEntry(FightAnimation& animation, const StatePvpLog& entry, std::shared_ptr<const FightLog> log)
    : entry(entry),
      log(std::move(log)),
      ac(animation.GetCard(entry.fromUserId, entry.from)),
      tc(animation.GetCard(entry.targetUserId, entry.target)),
      source(As<UIFightCard>(ac)),
      target(As<UIFightCard>(tc)),
      animation(animation) {
  const StatePvpCritical *own = GetCrit(true), *other = GetCrit(false);
  if (own && !IsMirrored()) critA = own->getType();
  if (other && !CritEquals(own, other)) critT = other->getType();
  attackTag = IsMirrored() ? "EVIL_RANGE" : ac ? CardDescription::GetTag(ac->ID()) : "";
}

const StatePvpCritical* FightEntry::GetCrit(bool isAttacker) const {
  auto found = std::ranges::find_if(entry.critical, [&](const StatePvpCritical& critical) {
    return isAttacker ? critical.from == entry.from && critical.fromUserId == entry.fromUserId
                      : critical.from == entry.target && critical.fromUserId == entry.targetUserId;
  });
  return found == entry.critical.end() ? nullptr : &*found;
}

bool FightEntry::Has(bool isAttacker, std::string_view critical) const {
  const StatePvpCritical* found = GetCrit(isAttacker);
  return found && found->getType() == critical;
}

bool FightEntry::IsProtected() const {
  if (entry.act != Rules::ACTION_ATTACK && entry.act != Rules::ACTION_SET_MAX_HEALTH) return false;
  // Searches from the start of the log up to this entry, which works because entry is a reference
  // to an element of that same log. A PROTECT counts if it names the same target in the same
  // countStep.
  return std::any_of(log->data(), &entry, [&](const StatePvpLog& earlier) {
    return earlier.act == Rules::ACTION_PROTECT && earlier.targetUserId == entry.targetUserId &&
           earlier.target == entry.target && earlier.countStep == entry.countStep;
  });
}

// Mirrored attacks, kills and losses keep the common look. A heal qualifies when it comes from
// position 0, the spell; a change of the greatest health when it is a loss, which is a count below
// 1.
bool FightEntry::IsOffered() const {
  switch (entry.act) {
    case Rules::ACTION_SPELL: return true;
    case Rules::ACTION_HEAL_CARD: return entry.from == 0;
    case Rules::ACTION_ATTACK: return !IsMirrored() && !(ac && ac->Spell_ID() == SpellIds::Stupor);
    case Rules::ACTION_KILL: return !IsMirrored();
    case Rules::ACTION_UNSHIELD: return !IsMirrored() && !IsOnItself();
    case Rules::ACTION_SET_MAX_HEALTH: return !IsMirrored() && entry.count < 1;
    default: return false;
  }
}

// Whichever view stands there now: a swap may be queued before this entry.
Vec2 FightEntry::TargetPlace() const {
  Ref<IFightCard> present = animation.Screen().GetCard(entry.targetUserId, entry.target);
  if (!present) return {};
  const Object& view = present->CurrentTransform();
  Ref<UIFightCard> card = As<UIFightCard>(present);
  Vec2 home = card ? card->DefaultPosition() : view.position;
  // The home is in the parent's space and the shot in that of shooting_range, so it goes by way of
  // world coordinates. Taking the home rather than the present position keeps the aim steady while
  // the card moves.
  return animation.shooting_range->object().ToLocal(view.Parent()->ToWorld(home));
}

bool FightEntry::ActsAs(const IFightCard& card, std::initializer_list<int> ids) {
  return std::ranges::any_of(ids,
                             [&](int id) { return card.ID() == id || FightAnimation::IsCopiedBehaviour(card, id); });
}

bool FightEntry::IsVenomTournament() { return FightFacts::current_enemy_data.tournament_type == 4; }

bool FightEntry::IsSacrifice() const { return IsOnItself() && ActsAs(*tc, {Angel, Saint, Stargazer}); }

// Which steps an action takes ----------------------------------------------------------------------------------------

void FightEntry::Do(AnimationSeries::Action action, float wait) const {
  // The wait is the pause before the next step, not before this one. Actions capture *this by
  // value, since the entry object lives for one turn of the loop in PlayAnimations and is gone
  // when they run.
  animation.Series().AddFreeAction(std::move(action), wait);
}

bool FightEntry::Offer() const { return IsOffered() && animation.unique_anims->AddUniqueAnimationForCard(*this); }

void FightEntry::Queue() const {
  // Raised while the run is being prepared, not as a step, so listeners hear of it before the blow
  // is on the screen.
  if (GetCrit(true)) FightAnimation::OnCrit.Raise(true, source);
  if (GetCrit(false)) FightAnimation::OnCrit.Raise(false, target);
  if (FightFacts::fightView.isPlayback) ShowForPlayback();

  UIFight& fight = animation.Screen();
  switch (entry.act) {
    case Rules::ACTION_NEW_ROUND: return NewRound();
    case Rules::ACTION_CARD_TIMEOUT:
      if (!fight.MyTurn()) return;
      fight.animation_timer->Boom();
      AnimationFightTimer::is_boom_animation = false;
      return;
    case Rules::ACTION_CHANGE_TURN:
      return Do([*this] { UIFight::SeeTurn(entry.fromUserId != FightFacts::BottomPlayerId()); });
    case Rules::ACTION_SPELL: Offer(); return;
    case Rules::ACTION_SPELL_UNHIDDEN: return RevealSpell();
    case Rules::ACTION_CHANGE_SPELL:
      return Do([*this, &fight] { fight.ShowNewSpell(entry.fromUserId != FightFacts::BottomPlayerId()); });
    case Rules::ACTION_UNHIDDEN:
      if (ac) Do([card = ac] { card->SetHiddenAnimated(false); });
      return;
    // Breaks instead of returning: the mana itself is added further down, in QueueOnSpell.
    case Rules::ACTION_ADD_MANA: animation.SetCardQualityAnimation(source); break;
  }
  if (tc) QueueOnAnyTarget();
  if (target && target->Data()) QueueOnCard();
  if (Ref<UIFightSpell> spell = As<UIFightSpell>(tc)) QueueOnSpell(spell);
}

void FightEntry::ShowForPlayback() const {
  if ((source && source->Hidden()) || (target && target->Hidden()))
    Do([*this] {
      for (const Ref<UIFightCard>& card : {source, target})
        if (card) card->SetHidden(false);
    });
  Do([step = entry.countStep] { FightEmotionsPlayback::Notify(step); });
}

// Sums are made when the step plays, since earlier steps may have changed the card by then. Attack
// 4 with a buff of 2 and one of 3 goes to 6 and then 9; read while queuing, the second would give
// 7.
void FightEntry::QueueOnAnyTarget() const {
  switch (entry.act) {
    case Rules::ACTION_ATTACK: return Attack();
    case Rules::ACTION_KILL: return Kill();
    case Rules::ACTION_HEAL_CARD: return Heal();
    case Rules::ACTION_STUN_CARD: return Stun();
    case Rules::ACTION_SHIELD: return Do([*this] { tc->SetShield(true); }, 1);
    case Rules::ACTION_UNSHIELD: return Unshield();
    case Rules::ACTION_SET_MAX_HEALTH: return SetMaxHealth();
    case Rules::ACTION_CHANGE_POWER: return Do([*this] { tc->SetSkill(entry.count); }, 1);
    case Rules::ACTION_CAN_MOVE: return Do([*this] { tc->SetEnabled(true); });
    case Rules::ACTION_CANT_MOVE: return Do([*this] { tc->SetEnabled(false); });
    case Rules::ACTION_PROTECT: return animation.AddProtectAnimation(*this);
    case Rules::ACTION_BUFF_CARD:
      return Do([*this] {
        if (!tc->Dead()) animation.enchant_range->Play("ENCHANT_FIRE", tc->CurrentTransform(), kAtTheAttack);
        tc->SetAttackAnimated(SafeAdd(tc->Attack(), entry.count));
      });
    case Rules::ACTION_DEBUFF_CARD:
      return Do([*this] {
        animation.enchant_range->Play("ENCHANT_SHADOW", tc->CurrentTransform(), kAtTheAttack);
        tc->SetAttackAnimated(SafeSub(tc->Attack(), entry.count));
      });
    case Rules::ACTION_UP_STATS:
      return Do([*this] {
        tc->SetAttackAnimated(SafeAdd(tc->Attack(), entry.count));
        tc->SetHealthMax(SafeAdd(tc->HealthMax(), entry.count));
        tc->SetHealthAnimated(SafeAdd(tc->Health(), entry.count));
      });
    // Both counts are final values, unlike those of the buffs above, which are differences.
    case Rules::ACTION_STEAL_ATTACK:
      return Do([*this] {
        if (ac) ac->SetAttackAnimated(entry.count);
        tc->SetAttackAnimated(entry.count2);
      });
  }
}

void FightEntry::QueueOnCard() const {
  switch (entry.act) {
    case Rules::ACTION_RESPAWN_CARD: return Respawn();
    case Rules::ACTION_RESURRECT: return Resurrect();
    case Rules::ACTION_SPELL_RESURRECT: return Do([*this] { ShowNewCard(); });
    case Rules::ACTION_SWITCH_STATS: return SwitchStats();
    case Rules::ACTION_SWITCH: return Switch();
    case Rules::ACTION_ANTIDOTE: return Do([*this] { target->AntidoteAnimated(); });
    case Rules::ACTION_POISONED:
      return Do([*this] { target->SetHealthMax(SafeAdd(target->Health(), target->card_data->poison)); });
    case Rules::ACTION_RESURRECT_SKELETON:
      Do([*this] { Enchant("ENCHANT_SUMMON_SKELETON"); });
      return Do([*this] { ShowNewCard(); }, 1.5f);
    case Rules::ACTION_BOOST_CRITICAL:
      animation.SetCardEvolutionAnimation(target);
      Do([*this] { Enchant("ENCHANT_SPELL_FIST"); }, 0.7f);
      return Do([*this] { target->SetCritK(entry.count); });
    case Rules::ACTION_CHANGE_CARD:
      if (!source) return;
      return Do(
          [*this] {
            // count2 is the id of the card taken on and count its skill; DropCopy takes the same
            // three back.
            source->cardUniqueElements->SetElement("alchemy", entry.count2);
            source->SetSkill(entry.count);
            source->card_data->change_card_id = entry.count2;
          },
          1);
  }
}

void FightEntry::QueueOnSpell(const Ref<UIFightSpell>& spell) const {
  int count = entry.count;
  // Sparks for half a second, then the new value, then a pulse of its text, in that order so that
  // it is the new number that pulses.
  auto improve = [&](AnimationSeries::Action change, void (UIFightSpell::*pulse)(bool)) {
    Do([spell] { spell->PlayUpgradeParticles(); }, 0.5f);
    Do(std::move(change));
    Do([spell, pulse] { ((*spell).*pulse)(true); });
  };
  switch (entry.act) {
    case Rules::ACTION_ADD_MANA: return Do([=] { spell->IncMana(count); });
    case Rules::ACTION_MINUS_MANA: return Do([=] { spell->DecMana(count); });
    case Rules::ACTION_ADD_COUNT_TARGET:
      return improve([=] { spell->SetTargetsCount(SafeAdd(spell->TargetsCount(), count)); },
                     &UIFightSpell::TargetsCountTextAnimated);
    case Rules::ACTION_ADD_COUNT_TARGET_RANDOM:
      return improve([=] { spell->SetRandomTargetsCount(SafeAdd(spell->RandomTargetsCount(), count)); },
                     &UIFightSpell::TargetsCountTextAnimated);
    case Rules::ACTION_SPELL_BUFF_MANA:
      return improve([=] { spell->SetManaCost(SafeSub(spell->ManaCost(), count)); },
                     &UIFightSpell::ManaCostTextAnimated);
    case Rules::ACTION_SPELL_BUFF_ATTACK:
      return improve([=] { spell->SetAttack(SafeAdd(spell->Attack(), count)); }, &UIFightSpell::PowerTextAnimated);
  }
}

// Blows --------------------------------------------------------------------------------------------------------------

void FightEntry::Kick() const {
  if (source && target) animation.Series().AddKickAnimation(*source, *target, kKick);
}

void FightEntry::TakeHit() const {
  Do([*this] { ShowBlock(); });
  if (IsEvaded()) tc->Evade();  // it begins to dodge before the shot is seen
  Do([*this] { tc->Shock(); });
}

// On true the caller has to queue EndCopyMarker after the blow, which brings back what is hidden
// here and empties the number. EndCopyMarker doesn't test source: it relies on this method having
// done so.
bool FightEntry::BeginCopyMarker() const {
  auto copies = [this](int id) { return FightAnimation::IsCopiedBehaviour(*source, id); };
  if (!source || !(copies(Phantom) || copies(Reflected))) return false;
  source->damage_value->SetText(std::to_string(tc->Attack()));
  Do([*this] { source->blanket_attack->SetActive(false); });
  return true;
}

void FightEntry::EndCopyMarker() const {
  Do([*this] { source->blanket_attack->SetActive(true); });
  Do([*this] { source->damage_value->SetText(""); });
}

// Three ways, tried in order: a Stupor shows nothing here, since Stun gives it its effect; a
// unique animation takes the blow over; or the common look follows. In that, melee cards kick and
// the others shoot, with 0.5 seconds between the shot and its hit.
void FightEntry::Attack() const {
  if ((ac && ac->Spell_ID() == SpellIds::Stupor) || Offer()) return;
  animation.SetStarsEffect(*this);
  if (IsMelee()) {
    Kick();
    Do([*this] { tc->Shock(); });
    Do([*this] { Enchant("ENCHANT_SLASH_WEAPON"); });
    return Do([*this] { ShowDamage(); }, kKick);
  }
  bool isMarked = BeginCopyMarker();
  Do([*this] { Shoot(attackTag); }, 0.5f);
  TakeHit();
  Do([*this] { ShowDamage(); }, 0.3f);
  if (isMarked) EndCopyMarker();
}

// The last three steps need the death to have been shown. DropCopy comes before the grave because
// CheckTarget reads what the card copies: a copied Phoenix with skill left is kept and gets a
// grave, other copies are wiped.
void FightEntry::Kill() const {
  if (Offer()) return;
  animation.SetStarsEffect(*this);
  if (IsMelee()) {
    Kick();
    Do([*this] { Enchant("ENCHANT_SLASH_WEAPON"); });
    Do([*this] { ShowDeath(true); }, kKick);
  } else {
    KillFromAfar();
  }
  Do([*this] { DropCopy(); });
  Do([*this] { animation.grave->Create(target); });
  Do([*this] { animation.StormDeathAnim(target, entry.fromUserId, 1); });
}

void FightEntry::KillFromAfar() const {
  bool isMarked = BeginCopyMarker();
  if (!IsOnItself() || !FightAnimation::IsCopiedBehaviour(*tc, Saint))
    Do(
        [*this] {
          auto copies = [this](int id) { return ac && FightAnimation::IsCopiedBehaviour(*ac, id); };
          // An Executioner's copy shows the skull when its attack alone would not have killed:
          // attack 3 against health 5 does, 5 against 5 does not. The health is read here before
          // ShowDeath.
          if ((copies(Executioner) && ac->Attack() < tc->Health()) || copies(Butcher) || copies(Ghoul))
            Enchant("ENCHANT_SKULL");
          Shoot(attackTag);
        },
        0.8f);
  bool isSacrifice = IsSacrifice();
  if (isSacrifice) Do([*this] { Enchant("ENCHANT_SACRIFICE", ActsAs(*tc, {Saint}) ? 0 : -1); }, 0.1f);
  Do([*this, isSacrifice] { ShowDeath(!isSacrifice); }, 0.3f);
  if (isMarked) EndCopyMarker();
}

void FightEntry::Unshield() const {
  auto takeOff = [*this] { tc->SetShield(false); };
  if (IsOnItself()) return Do(takeOff);
  if (Offer()) return;
  animation.SetStarsEffect(*this);
  if (IsMelee()) {
    Kick();
    Do([*this] { Enchant("ENCHANT_SLASH_WEAPON"); });
    Do(takeOff, 1);
  } else {
    Do([*this] { Shoot(attackTag); }, 0.5f);
  }
  Do(takeOff, 1);
}

// The value of count picks the case. From 1 up it is a gain, shown with a light, and health rises
// with the maximum; at 0 or below it is a blow that is shot like an attack.
void FightEntry::SetMaxHealth() const {
  if (entry.count >= 1)
    return Do([*this] {
      Enchant("ENCHANT_LIGHT");
      tc->SetHealthMax(SafeAdd(tc->HealthMax(), entry.count));
      tc->SetHealthAnimated(SafeAdd(tc->Health(), entry.count));
    });
  if (Offer()) return;
  animation.SetStarsEffect(*this);
  Do([*this] { Shoot(attackTag); }, 0.5f);
  if (IsVenomTournament()) Do([*this] { animation.AddAditionContrReaction(*tc); });
  TakeHit();
  Do([*this] { ShowMaxHealthLost(); }, 0.3f);
}

// Effects are for three causes, tested in this order: the card itself, one acting as Smith, a
// Stupor. Stunned by anything else, the card is just disabled.
void FightEntry::Stun() const {
  Do([*this] { tc->SetEnabled(false); });
  if (IsOnItself()) Do([*this] { Enchant("ENCHANT_DISTORTION"); });
  else if (ac && ActsAs(*ac, {Smith})) Do([*this] { Enchant("ENCHANT_TORNADO"); });
  else if (ac && ac->Spell_ID() == SpellIds::Stupor) Do([*this] { Enchant("ENCHANT_TORNADO"); }, 1);
}

// Help, and cards that come and change -------------------------------------------------------------------------------

void FightEntry::Heal() const {
  if (Offer()) return;
  animation.SetStarsEffect(*this);
  bool drinks = ac && (ac->ID() == Count || ac->ID() == Lightdrinker);
  Do([*this, drinks] { Shoot("HEAL", drinks ? 1 : 0); }, 0.8f);
  Do([*this] { ShowHealing(); }, 0.5f);
}

void FightEntry::Respawn() const {
  // The rules' card is read now and its numbers are copied into the step; by the time it plays the
  // rules may have moved on. entry.count is the health that the card rises with.
  const UserPvpCard* card = animation.Screen().GetCardGM(entry.targetUserId, entry.target);
  if (!card) return;
  Do([*this] { animation.grave->Destroy(target); });
  if (tc->ID() == Phoenix && IsOnItself()) Do([*this] { Enchant("ENCHANT_DRAGON"); }, 2);
  Do([*this, health = card->getHealthOri(), attack = card->getAttackOri()] {
    Enchant("ENCHANT_LIGHT");
    target->SetDead(false);
    target->SetHealth(entry.count, health, 0);
    target->SetAttack(attack);
  });
}

// The new data must keep the old place_id, which is the view's index in card_objects. is_dead is
// cleared before Set, which takes up the data. Without userPvpCard the grave and the card stay as
// they are.
void FightEntry::ShowNewCard() const {
  if (!entry.userPvpCard) return;
  animation.grave->Destroy(target);
  target->card_data->Set(*entry.userPvpCard, target->card_data->place_id);
  target->card_data->is_dead = false;
  target->Set(target->card_data);
}

void FightEntry::Resurrect() const {
  Do(
      [*this] {
        ShowNewCard();
        target->PrepareCardToFall();
        target->StartFall();
        const FightFacts::PanelData& left = FightFacts::panel_data;
        bool isOwn = IsOnBottomSide();
        // isOwn counts as 1 or 0, so one side alone loses a card: with 3 and 2 left, a rise on the
        // bottom side gives 2 and 2.
        animation.Screen().SetResurrectCards(SafeSub(left.resurrectCards, isOwn),
                                             SafeSub(left.enemyResurrectCards, !isOwn));
      },
      UIFightCard::CardFallingTime);
  Do([*this] { target->RevealCardAfterFall(); });
}

void FightEntry::SwitchStats() const {
  int cast = ac ? ac->Spell_ID() : 0;
  if (cast == SpellIds::InsideOut) Do([*this] { Enchant("ENCHANT_SPELL_PSYCHO"); }, 1);
  if (cast == SpellIds::Desperation) Do([*this] { Enchant("ENCHANT_SPELL_MADNESS"); }, 1);
  Do([*this] { Enchant("ENCHANT_SWAP"); }, 0.2f);
  Do(
      [*this] {
        // count2 is the new attack and count the new health. A card of attack 2 and health 7 comes
        // with count 2 and count2 7, and its maximum becomes 2 as well, so that it doesn't look
        // wounded.
        target->SetAttackAnimated(entry.count2);
        target->card_data->health_max = entry.count;
        target->SetHealthAnimated(entry.count);
      },
      0.8f);
}

void FightEntry::Switch() const {
  if (!source) return;
  bool isForced = entry.count == 1;  // by the other side
  if (isForced) {
    Do([*this] { animation.enchant_range->Play("ENCHANT_SPELL_TELEKINESIS", source->object()); });
    Do([*this] { Enchant("ENCHANT_SPELL_TELEKINESIS"); });
  }
  animation.Series().AddWait(0.5f);
  animation.AddSwap(*this, !isForced);
}

// Rounds and spells --------------------------------------------------------------------------------------------------

void FightEntry::NewRound() const {
  UIFight& fight = animation.Screen();
  Do([&fight] { fight.SetAllDisabled(); }, 0.5f);
  Do(
      [&fight, round = entry.count] {
        fight.text_center_animator->SetRoundText(round, fight.MyTurnFirst());
        // The timer stays hidden until EndRun turns is_show on again.
        fight.animation_timer->is_show = false;
        fight.animation_timer->UpdateTimer();
        fight.SetRoundLabel(round);
      },
      1);
}

void FightEntry::RevealSpell() const {
  Ref<UIFightSpell> slot = As<UIFightSpell>(ac);
  if (!slot || !slot->IsSet()) return;
  if (slot->Spell_ID() == SpellIds::Snowball) {  // everybody has it: its scroll comes once
    if (SettingsStore::GetInt(SaveManager::Keys::SnowflakeScroll, 1) != 1) return;
    SettingsStore::SetInt(SaveManager::Keys::SnowflakeScroll, 0);
  }
  if (!SpellIntroduction::IsWanted()) return;
  Ref<SpellIntroduction> scroll = animation.Screen().spellIntro;
  Ref<AnimationSeries> series = animation.Series();
  // The scroll has the timeline for 3 seconds; the callback given to Show can skip it sooner, and
  // the last action hides the scroll.
  series->AddFreeAction([=] { scroll->Show(slot->spellData->UserPvpSpellData, 3, [series] { series->Skip(); }); }, 3,
                        [scroll] { scroll->SetVisible(false); });
}

// What steps do ------------------------------------------------------------------------------------------------------

void FightEntry::Shoot(std::string_view tag, int sound) const {
  if (ac) animation.shooting_range->Play(tag, ac->CurrentTransform(), tc->CurrentTransform(), sound, sound);
}

void FightEntry::Enchant(std::string_view tag, int soundHit, bool reparent) const {
  animation.enchant_range->Play(tag, tc->CurrentTransform(), soundHit, reparent);
}

void FightEntry::ShowBlock() const {
  if (IsProtected() || Has(false, Crit::RESIST) || ActsAs(*tc, {BlueKnight, Captain})) Enchant("ENCHANT_BLOCK");
}

void FightEntry::ShowDamage() const {
  tc->DamageAnimated(entry.count, critA, critT);
  tc->SetHealthAnimated(SafeSub(tc->Health(), entry.count));
}

void FightEntry::ShowHealing() const {
  tc->SetHealthAnimated(SafeAdd(tc->Health(), entry.count));
  tc->HealAnimated(entry.count, critA, critT);
}

// count is 0 or below here, so adding it lowers both values, and the number over the card is
// turned positive: -3 takes a maximum of 10 to 7 and shows 3.
void FightEntry::ShowMaxHealthLost() const {
  tc->SetHealthMax(SafeAdd(tc->HealthMax(), entry.count));
  tc->DamageAnimated(SafeSub(0, entry.count), critA, critT);
  tc->SetHealthAnimated(SafeAdd(tc->Health(), entry.count));
}

void FightEntry::ShowDeath(bool needAnimate) const {
  bool isEpic = DeathAnimation{source, target}.IsEpicAnimation();
  tc->SetDeadAnimation(entry.count, critA, critT, isEpic, needAnimate);
  if (needAnimate && isEpic) animation.ShakeTable(9);
}

void FightEntry::DropCopy() const {
  if (!target || !Copies(target->ID())) return;
  FightCardData& card = *target->card_data;
  // A copied Phoenix with skill left stays, since it is still to rise. The test has to come before
  // the skill is set to 0. Afterwards the card has its own attack from card.damage again.
  if (card.change_card_id == 0 || (card.change_card_id == Phoenix && card.skill >= 1)) return;
  card.change_card_id = 0;
  target->SetSkill(0);
  // Only this part is drawn anew: the rest of the card is just fading.
  target->cardUniqueElements->SetElement("alchemy", 0);
  target->blanket_attack->SetActive(false);
  target->SetAttack(card.damage);
}
