/*
 * Carries out skills whose targets are places on the caster's own side. CastOn chooses the method
 * by the caster's present ability and does nothing for one it doesn't list. The healing skills end
 * in healCard and StrikeOwnCards in attackCard, while the others here change the card's fields and
 * note it in the log. Where a skill works on a group, checkCritical runs once before the first
 * card, so the group shares its result.
 */
#include <algorithm>

#include "fight/engine/GameManager.h"

// Skills that heal, protect, strengthen, move or strike cards of the caster's own side.

void GameManager::CastOn(UserPvpCard& caster, const Positions& targets, FightLog& log) {
  switch (caster.ability()) {
    case Ability::Heal:
    case Ability::HealAll: return HealTargets(caster, targets, log);
    // Only the number of targets counts here, not which ones they are; HealMy below ignores them
    // altogether.
    case Ability::HealAoe: return HealEveryone(caster, targets.size() > 1, log);
    case Ability::HealMy: return HealByChance(caster, log);
    case Ability::PoisonChange: return CurePoison(caster, targets, log);
    case Ability::Shield: return ShieldTargets(caster, targets, log);
    case Ability::AttackBoost: return BoostAttack(caster, targets, log);
    case Ability::CriticalBoost: return BoostCriticals(caster, targets, log);
    case Ability::SwitchCards:
      // With fewer than two targets nothing happens or is logged; a third would be ignored. Both
      // cards are fetched first because places are what they are looked up by.
      if (targets.size() >= 2) {
        UserPvpCard &first = *getMyCard(targets[0]), &second = *getMyCard(targets[1]);
        changeCardsPosition(first, second, true);
        Note(log, ACTION_SWITCH, first, second, 3);
      }
      return;
    case Ability::ChangeAttackHealth: return changeAttackHealth(log, targets, true);
    case Ability::AttackAll: return StrikeOwnCards(caster, targets, log);

    case Ability::IncreaseTeamAttack: return DieForTheTeam(caster, log);
    case Ability::AttackBoostDead: return DieForHealth(caster, targets, log);
    case Ability::AttackBoostAbsorbCard: return AbsorbAttack(caster, targets, log);
    case Ability::KillForDamage: return KillForDamage(caster, targets, log);
    case Ability::KillForRespawn: return KillForSummon(caster, targets, log);
    case Ability::Respawn: return DieToRevive(caster, targets, log);
    case Ability::ResSkeleton: return RaiseSkeletons(caster, targets, log);
    default: return;
  }
}

void GameManager::HealTargets(UserPvpCard& caster, const Positions& targets, FightLog& log) {
  // For a single target checkCritical isn't called here, and healCard learns that from the false
  // it gets.
  const bool many = targets.size() > 1;
  if (many) checkCritical(caster);
  for (std::int32_t position : targets) healCard(log, caster, *getMyCard(position), many);
}

void GameManager::HealEveryone(UserPvpCard& caster, bool manyTargets, FightLog& log) {
  if (manyTargets) checkCritical(caster);
  // Full health is meant after poison: a card with 10 health, 3 poison and 7 left is passed over.
  for (UserPvpCard* card : myDeck->Places())
    if (!card->isDead() && !card->IsAtFullHealth()) healCard(log, caster, *card, manyTargets);
}

/// One point of health at a time, each for a hurt card drawn anew.
void GameManager::HealByChance(UserPvpCard& caster, FightLog& log) {
  constexpr std::int32_t kMostPoints = 10'000;  // far above any card's power, which is the server's number
  for (std::int32_t left = std::min(caster.getPower(), kMostPoints); left > 0; --left) {
    // The hurt cards are gathered again for each point, as the last one may have filled a card up.
    // The draw moves the shared seed, so both clients must make the same number of them.
    std::int32_t position = getRandomCardForHeal();
    if (position == 0) return;
    healCard(log, caster, *getMyCard(position), false, 1);
  }
}

void GameManager::CurePoison(UserPvpCard& caster, const Positions& targets, FightLog& log) {
  for (std::int32_t position : targets) {
    UserPvpCard& card = *getMyCard(position);
    if (card.isDead()) continue;
    // The poison goes first because it lowers the maximum: with 10 health, 3 poison and 7 left,
    // only after this is there room for 3 points. Cards without poison are healed as well.
    if (card.getDamage() != 0) {
      card.setDamage(0);
      Note(log, ACTION_ANTIDOTE, caster, card, card.getCurrentHealth(), card.getHealth());
    }
    healCard(log, caster, card, false, caster.getPower());
  }
}

void GameManager::ShieldTargets(UserPvpCard& caster, const Positions& targets, FightLog& log) {
  for (std::int32_t position : targets) {
    UserPvpCard& card = *getMyCard(position);
    // A flag, not a count: a second shield adds nothing, but is still logged and counted for the
    // quest.
    card.setShield(true);
    card.setHidden(false);
    Note(log, ACTION_UNHIDDEN, card);
    Note(log, ACTION_SHIELD, caster, card);
    checkQuest(*this, "shield", 1);
  }
}

void GameManager::BoostAttack(UserPvpCard& caster, const Positions& targets, FightLog& log) {
  for (std::int32_t position : targets) {
    UserPvpCard& card = *getMyCard(position);
    // getAttack answers 0 for an AttackTarget card, but a bonus would stay in its field and show
    // up once its ability changed.
    std::int32_t amount = card.Is(Ability::AttackTarget) ? 0 : caster.getPower();
    card.incAttack(amount);
    card.setHidden(false);
    Note(log, ACTION_UNHIDDEN, card);
    Note(log, ACTION_BUFF_CARD, caster, card, amount);
  }
}

void GameManager::BoostCriticals(UserPvpCard& caster, const Positions& targets, FightLog& log) {
  for (std::int32_t position : targets) {
    UserPvpCard& card = *getMyCard(position);
    if (card.isDead()) continue;
    // Taken from the unchanged critStep, so a repeated boost doesn't add up: a step of 8 gives 4
    // each time.
    card.setCritStepAdv(card.getCritStep() * 0.5);
    card.setCritK(2);
    Note(log, ACTION_BOOST_CRITICAL, caster, card, card.getCritK());
  }
}

void GameManager::StrikeOwnCards(UserPvpCard& caster, const Positions& targets, FightLog& log) {
  checkCritical(caster);
  for (std::int32_t position : targets) {
    UserPvpCard& card = *getMyCard(position);
    // Asked right before each blow, so a card that has died by then is not struck. Even a single
    // target is passed as one of many, to match the checkCritical above.
    if (!card.isDead()) attackCard(log, caster, card, {.baseHealth = Poisons(), .manyTargets = true});
  }
}
