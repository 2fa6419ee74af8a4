/*
 * Routes an entry to the table for fight cards when it has a source card, or to the one for spells
 * when it has none, and plays on the target what the entry did to it. The tables queue steps
 * through Do and React, and these run later than the choice itself. Meanwhile two maps, keyed by
 * owner and position, hold what the log says about deaths and changed cards, so the tables can
 * choose by it. They must be fed in log order and cleared before another log begins.
 */
#include "fight/animation/unique/FightAnimationsUniqueList.h"

#include "data/CardDescription.h"
#include "fight/animation/CardIds.h"
#include "fight/animation/FightAnimationGrave.h"
#include "fight/screen/table/UIFight.h"

using Rules = GameManager;

bool FightAnimationsUniqueList::AddUniqueAnimationForCard(const FightEntry& l) {
  if (!l.ac || !l.tc) return false;
  return l.source ? ChooseUniqueAnimationFromFightCard(l) : ChooseUniqueAnimationFromSpellCard(l);
}

void FightAnimationsUniqueList::ClearUniqueAnimations() {
  // The keys name a source and a step, so one left over would make a later group with the same key
  // look already queued.
  running_AOE.clear();
  victims.clear();
  dead_states.clear();
  behaviour_states.clear();
}

void FightAnimationsUniqueList::SetDeadState(const StatePvpLog& log) {
  // The last act wins: a kill followed by a respawn at the same place reads as alive. Other acts
  // leave the state as it was.
  if (log.act == Rules::ACTION_KILL || log.act == Rules::ACTION_RESPAWN_CARD)
    dead_states[{log.targetUserId, log.target}] = log.act == Rules::ACTION_KILL;
}

bool FightAnimationsUniqueList::GetDeadState(std::int64_t user, int card) const {
  // Uses find, as operator[] would add an entry. A place with no kill or respawn in the log counts
  // as alive.
  auto found = dead_states.find({user, card});
  return found != dead_states.end() && found->second;
}

void FightAnimationsUniqueList::SetOtherBehaviour(const StatePvpLog& log) {
  // CopyAttack reads count2 back as the id of the card to copy, when the copier's own unique id is
  // below 1.
  if (log.act == Rules::ACTION_CHANGE_CARD) behaviour_states[{log.fromUserId, log.from}] = log.count2;
}

int FightAnimationsUniqueList::GetOtherBehaviour(const StatePvpLog& log) const {
  auto found = behaviour_states.find({log.fromUserId, log.from});
  return found == behaviour_states.end() ? 0 : found->second;
}

UserPvpCard* FightAnimationsUniqueList::GetCardGM(std::int64_t user_id, int position) const {
  return fight_animation.Screen().GetCardGM(user_id, position);
}

std::string FightAnimationsUniqueList::GetCardTag(int id) {
  return FightEntry::IsVenomTournament() ? "VENOM_ATTACK_RANGE" : CardDescription::GetTag(id);
}

Object& FightAnimationsUniqueList::Table() const { return *fight_animation.Screen().table_root; }

void FightAnimationsUniqueList::Do(AnimationSeries::Action action, float wait) {
  fight_animation.Series().AddFreeAction(std::move(action), wait);
}

void FightAnimationsUniqueList::React(const FightEntry& l, float wait, std::size_t groupSize) {
  // The step runs after this call has returned, so the lambda holds a copy of the entry. The wait
  // follows the reaction and does not precede it.
  Do([=, this] { TargetContrReaction(l, static_cast<int>(groupSize)); }, wait);
}

void FightAnimationsUniqueList::TargetContrReaction(const FightEntry& l, int animSeriesInsertIndex) {
  if (!l.tc) return;
  // A group also holds entries that have steps of their own, such as an attacker's healing: they must not count twice.
  switch (l.IsOffered() ? l.entry.act : 0) {
    case Rules::ACTION_ATTACK:
    case Rules::ACTION_SET_MAX_HEALTH:
      l.ShowBlock();
      if (l.IsEvaded()) l.tc->Evade();
      l.tc->Shock();
      if (l.entry.act == Rules::ACTION_ATTACK) l.ShowDamage();
      else l.ShowMaxHealthLost();
      break;
    case Rules::ACTION_HEAL_CARD: l.ShowHealing(); break;
    case Rules::ACTION_UNSHIELD: l.tc->SetShield(false); break;
    case Rules::ACTION_KILL: {
      // `ac` is tested because this method insists on `tc` alone. A replaced card gets no grave.
      bool isSacrifice = l.IsSacrifice(), isReplaced = l.ac && l.ac->Spell_ID() == SpellIds::Metamorphosis;
      if (isSacrifice) {
        // An Alchemist is judged by its unique id, so one whose unique id is Saint gets the 0 as
        // well.
        int ways = l.tc->ID() == CardIds::Alchemist ? l.tc->GetUniqueId() : l.tc->ID();
        l.Enchant("ENCHANT_SACRIFICE", ways == CardIds::Saint ? 0 : -1);
      }
      l.ShowDeath(!isSacrifice);
      if (!isReplaced) fight_animation.grave->Create(l.target);
      fight_animation.StormDeathAnim(l.target, l.entry.fromUserId, animSeriesInsertIndex);
      l.DropCopy();
      if (isReplaced) l.tc->SetChangable(false);
      break;
    }
  }
  // Runs whatever the switch did, so also for an entry that isn't offered.
  fight_animation.AddAditionContrReaction(*l.tc);
}
