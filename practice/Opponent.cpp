/*
 * Picks a move for one side by looking a single move ahead. Each card that can move, and the
 * spell, gets its best attack and its best help rated in points on one common scale, and the
 * highest rating becomes the move. Nothing is played out here: the ratings come from the cards as
 * they stand.
 */
#include "practice/Opponent.h"

#include <algorithm>
#include <vector>

namespace {

struct Choice {
  double worth = -1;  // below 0: no choice at all
  std::int32_t act = GameManager::MOVE_ACTION_ATTACK;
  Positions targets;
};

/// How much a side would miss this card.
double Worth(const UserPvpCard& card) {
  // Attack 4, power 2 and health 10 give 4 + 1 + 3 = 8.
  return card.getAttack() + 0.5 * card.getPower() + 0.3 * card.getCurrentHealth();
}

/// The best `count` of the positions.
template <class Value>
Choice Best(std::int32_t act, const Positions& positions, std::int32_t count, Value value) {
  // Rates every position, sorts from high to low and adds up the first `count`. Of equal ratings
  // the higher position comes first, as the pairs are compared whole.
  std::vector<std::pair<double, std::int32_t>> rated;
  for (std::int32_t position : positions) rated.emplace_back(value(position), position);
  std::ranges::sort(rated, std::greater());
  Choice choice{.act = act};
  // Having any target lifts the choice from -1 to 0, even if the targets turn out to be worth
  // nothing.
  if (!rated.empty()) choice.worth = 0;
  for (const auto& [worth, position] : rated) {
    if (static_cast<std::int32_t>(choice.targets.size()) >= count) break;
    choice.worth += worth;
    choice.targets.push_back(position);
  }
  return choice;
}

Choice BestAttack(GameManager& side, std::int32_t from, const UserPvpCard& mover) {
  switch (mover.ability()) {
    case Ability::HealAll: return {};  // would heal the enemy
    case Ability::SwitchCards:
    case Ability::ChangeAttackHealth: return {};
    default: break;
  }
  Positions deadly = side.getKilledTarget(from);
  return Best(GameManager::MOVE_ACTION_ATTACK, side.getTargets(from), mover.getTargetsCount(), [&](std::int32_t position) {
    const UserPvpCard& enemy = *side.getEnemyCard(position);
    // The 10 puts a kill ahead of most wounds: killing a card worth 8 counts 18, while hitting it
    // for 4 counts 4 + 0.8.
    if (deadly.Contains(position)) return 10 + Worth(enemy);
    // Damage beyond the enemy's health counts for nothing, and a shielded enemy counts as 1
    // whatever the attack.
    double hurt = enemy.isShield() ? 1 : std::min<double>(mover.getAttack(), enemy.getCurrentHealth());
    return hurt + 0.1 * Worth(enemy);
  });
}

/// What an ability gives to one own card.
double Help(const UserPvpCard& helper, const UserPvpCard& card) {
  // Healing is rated by what it can restore: with 5 missing and power 3, `Heal` counts 1.2 * 3 =
  // 3.6, and on an unhurt card 0.
  double missing = card.getHealth() - card.getCurrentHealth();
  switch (helper.ability()) {
    case Ability::Heal:
    case Ability::HealAll:
    case Ability::HealMy:
    case Ability::HealAoe: return 1.2 * std::min<double>(missing, helper.getPower());
    case Ability::PoisonChange: return std::min<double>(missing, helper.getPower()) + card.getDamage();
    case Ability::Shield: return 0.5 * Worth(card);
    case Ability::AttackBoost: return 2.0 * helper.getPower() + 0.1 * card.getCurrentHealth();
    case Ability::CriticalBoost: return 2;
    case Ability::Respawn:
    case Ability::ResSkeleton: return 6;
    // The helper gives its life: only when little of it is left.
    case Ability::IncreaseTeamAttack:
    case Ability::AttackBoostDead: return helper.getCurrentHealth() <= 3 ? 8 : 0;
    default: return 0;  // what costs more than a machine can judge
  }
}

Choice BestHelp(GameManager& side, std::int32_t from, const UserPvpCard& mover) {
  if (!IsFriendlyCast(mover.ability()) || !mover.isCanCast()) return {};
  return Best(GameManager::MOVE_CAST, side.getFriendlyTargets(from), mover.getCastTargetsCount(),
              [&](std::int32_t position) { return Help(mover, *side.getMyCard(position)); });
}

}  // namespace

// Empty only when no card can move and the spell can't be used or isn't worth it.
std::optional<StatePvpMove> ChooseMove(GameManager& side) {
  std::optional<StatePvpMove> best;
  // Lower than the -1 of "no choice", so a card that can move but finds no target still yields an
  // attack with an empty target list, unless something better turns up.
  double worth = -2;
  // 0 stands for the spell, 1 to 4 for the side's own cards.
  for (std::int32_t from = 0; from <= 4; ++from) {
    const UserPvpCard* mover = from ? side.getMyCard(from) : side.getSpellCard();
    if (!mover || !mover->isCanMove()) continue;
    if (from == 0 && side.getSpellCard()->getMana() > side.getMana()) continue;
    for (const Choice& choice : {BestAttack(side, from, *mover), BestHelp(side, from, *mover)}) {
      // The spell is spent only on a gain, while a card may move for nothing.
      if (from == 0 && choice.worth <= 0) continue;
      // On a tie the earlier one stays: the lower position, and attack before help.
      if (choice.worth <= worth) continue;
      worth = choice.worth;
      best = StatePvpMove{.userId = side.getUserId(),
                          .from = from,
                          .act = choice.act,
                          .targets = choice.targets,
                          .round = side.getGameRound()->getRound(),
                          .countStep = side.getGameRound()->getCountStep()};
    }
  }
  return best;
}
