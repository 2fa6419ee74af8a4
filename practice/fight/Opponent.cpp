#include "practice/fight/Opponent.h"

#include <algorithm>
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

double Lead(const GameManager& side) { return Strength(side) - Strength(*side.getEnemyGame()); }

/// Tries one move on a copy, with other luck than the fight will have. That a spell may turn on its own side isn't
/// reckoned with: the dice would foresee it again and again until they roll, and the mana pile up.
std::optional<double> Try(const Fight& fight, const StatePvpMove& move, double (*judge)(const GameManager&) = Outlook) {
  auto copy = fight.WorkingCopy();
  for (GameManager* side : {&copy->my, &copy->enemy}) {
    side->setSeed(side->getSeed() / 2 + 1);
    side->setSpellFFProbability(0);
  }
  GameManager& side = *copy->SideOf(move.userId);
  return side.move(move.from, move.act, move.targets) ? std::optional(judge(side)) : std::nullopt;
}

struct Option {
  StatePvpMove move;
  double outlook;
};

Option Pick(std::vector<Option> options, int skill, std::uint64_t luck) {
  std::ranges::sort(options, std::greater(), &Option::outlook);
  // From skill 100 to 50 the choice widens to all moves; from there to 0 it narrows to the worst quarter.
  int last = static_cast<int>(options.size()) - 1;
  int from = last * std::clamp(50 - skill, 0, 50) * 3 / 200, to = last * std::clamp(100 - skill, 0, 50) / 50;
  return options[from + luck % (to - from + 1)];
}

}  // namespace

double Outlook(const GameManager& side) {
  if (side.getGameRound()->isFinish() && !side.isDraw()) return side.isWinner() ? 1000 : -1000;
  return Lead(side);
}

std::optional<StatePvpMove> ChooseMove(const Fight& fight, int skill, std::uint64_t luck) {
  const GameManager& side = fight.my.isMyTurn() ? fight.my : fight.enemy;
  std::vector<Option> options;
  auto consider = [&](std::int32_t from, std::int32_t act, const Positions& targets, std::int32_t count,
                      std::optional<double> atLeast = {}) {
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
      if (atLeast && Try(fight, move, Lead) < atLeast) continue;
      if (auto outlook = Try(fight, move)) options.push_back({move, *outlook});
    }
  };

  for (std::int32_t from = 1; from <= 4; ++from) {
    const UserPvpCard& card = *side.getMyCard(from);
    if (!card.isCanMove()) continue;
    consider(from, GameManager::MOVE_ACTION_ATTACK, side.getTargets(from), card.getTargetsCount());
    Positions friends = side.getFriendlyTargets(from);
    if (friends.empty()) continue;
    // Some skills strike or kill cards of their own side. Nobody uses one that leaves them worse off than passing, also
    // when the fight is won with it: who still stands then counts.
    auto passing = Try(fight, {.userId = side.getUserId(), .from = from, .act = GameManager::MOVE_ACTION_ATTACK}, Lead);
    consider(from, GameManager::MOVE_CAST, friends, card.getCastTargetsCount(), passing);
  }
  if (options.empty()) return std::nullopt;
  StatePvpMove byCard = Pick(std::exchange(options, {}), skill, luck).move;

  // The spell doesn't use up the turn: it is cast when it leaves the side better off than it stands now.
  const UserPvpSpell* spell = side.getSpellCard();
  if (!spell || !spell->isCanMove() || spell->getMana() > side.getMana()) return byCard;
  if (Positions targets = side.getTargets(0); !targets.empty())
    consider(0, GameManager::MOVE_ACTION_ATTACK, targets, spell->getTargetsCount());
  if (Positions friends = side.getFriendlyTargets(0); !friends.empty())
    consider(0, GameManager::MOVE_CAST, friends, spell->getCastTargetsCount());
  if (options.empty()) return byCard;
  Option bySpell = Pick(std::move(options), skill, luck);
  return bySpell.outlook > Outlook(side) ? bySpell.move : byCard;
}

}  // namespace practice
