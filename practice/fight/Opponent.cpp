#include "practice/fight/Opponent.h"

#include <bit>

namespace practice {

namespace {

double Strength(const GameManager& side) {
  double strength = 0.3 * side.getMana();
  for (const UserPvpCard* card : side.getMyDeck()) {
    if (card->isDead()) continue;
    double attack = card->getAttackWithoutBonus();
    strength += 5 + card->getCurrentHealth() + 1.5 * attack + 0.5 * card->getPower();
    if (card->isShield()) strength += 3;
    if (!card->isMoved()) strength += 0.5 * attack;  // it will still strike in this round
  }
  return strength;
}

double Outlook(const GameManager& side) {
  if (side.getGameRound()->isFinish() && !side.isDraw()) return side.isWinner() ? 1000 : -1000;
  return Strength(side) - Strength(*side.getEnemyGame());
}

/// Tries one move on a copy, with other luck than the fight will have.
double Try(const Fight& fight, const StatePvpMove& move) {
  auto copy = fight.Copy();
  for (GameManager* side : {&copy->my, &copy->enemy}) side->setSeed(side->getSeed() / 2 + 1);
  GameManager& side = *copy->SideOf(move.userId);
  return side.move(move.from, move.act, move.targets) ? Outlook(side) : -10'000;
}

}  // namespace

std::optional<StatePvpMove> ChooseMove(const Fight& fight) {
  const GameManager& side = fight.my.isMyTurn() ? fight.my : fight.enemy;
  std::optional<StatePvpMove> best;
  double bestOutlook = 0;
  auto consider = [&](std::int32_t from, std::int32_t act, const Positions& targets, std::int32_t count) {
    unsigned most = std::min<unsigned>(std::max(count, 0), targets.size());
    for (unsigned chosen = 0; chosen < 1u << targets.size(); ++chosen) {
      if (static_cast<unsigned>(std::popcount(chosen)) != most) continue;
      StatePvpMove move{.userId = side.getUserId(),
                        .from = from,
                        .act = act,
                        .round = fight.round.getRound(),
                        .countStep = fight.round.getCountStep()};
      for (unsigned i = 0; i < targets.size(); ++i)
        if (chosen & 1u << i) move.targets.push_back(targets[i]);
      double outlook = Try(fight, move);
      if (best && outlook <= bestOutlook) continue;
      best = move;
      bestOutlook = outlook;
    }
  };

  for (std::int32_t from = 1; from <= 4; ++from) {
    const UserPvpCard& card = *side.getMyCard(from);
    if (!card.isCanMove()) continue;
    consider(from, GameManager::MOVE_ACTION_ATTACK, side.getTargets(from), card.getTargetsCount());
    if (Positions friends = side.getFriendlyTargets(from); !friends.empty())
      consider(from, GameManager::MOVE_CAST, friends, card.getCastTargetsCount());
  }
  // The spell doesn't use up the turn: it is cast when it leaves the side better off than it stands now.
  const UserPvpSpell* spell = side.getSpellCard();
  if (!best || !spell || !spell->isCanMove() || spell->getMana() > side.getMana()) return best;
  std::optional<StatePvpMove> byCard = std::exchange(best, std::nullopt);
  if (Positions targets = side.getTargets(0); !targets.empty())
    consider(0, GameManager::MOVE_ACTION_ATTACK, targets, spell->getTargetsCount());
  if (Positions friends = side.getFriendlyTargets(0); !friends.empty())
    consider(0, GameManager::MOVE_CAST, friends, spell->getCastTargetsCount());
  return best && bestOutlook > Outlook(side) ? best : byCard;
}

}  // namespace practice
