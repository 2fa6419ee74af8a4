#include "base/Random.h"
#include "fight/engine/GameManager.h"

// Every outcome that both clients must find alike comes from the generator of one side.

namespace {

std::uint64_t Step(std::uint64_t state) { return state * 0x5DEECE66Dull + 0xB; }

std::uint64_t Bits(std::uint64_t value, int from, int count) { return (value >> from) & ((1ull << count) - 1); }

}  // namespace

std::int32_t GameManager::nextRandomInt(std::int32_t bound) {
  if (bound < 1) return 0;
  auto state = static_cast<std::uint64_t>(getSeed());
  std::uint64_t x = Step(state), result;
  if ((bound & (bound - 1)) == 0) {
    result = (static_cast<std::uint64_t>(bound) * Bits(x, 17, 31)) >> 31;
  } else {
    // The last, incomplete run of `bound` values would make some results likelier.
    while (true) {
      std::uint64_t draw = Bits(x, 17, 31);
      result = draw % static_cast<std::uint64_t>(bound);
      if (draw - result + static_cast<std::uint64_t>(bound - 1) < (1ull << 31)) break;
      x = Step(x);
    }
  }
  auto value = static_cast<std::int32_t>(result);
  setSeed(static_cast<std::int64_t>(state + static_cast<std::uint64_t>(std::int64_t{value * 1000}) + 1000));
  return value;
}

double GameManager::nextRandomDouble() {
  std::uint64_t x = Step(static_cast<std::uint64_t>(getSeed()));
  double value = static_cast<double>((Bits(x, 22, 26) << 27) + Bits(x, 21, 27)) * 0x1.0p-53;
  double moved = value * 100 * 1000 + static_cast<double>(getSeed());
  setSeed(ToLong(moved + 1000));
  return value;
}

std::int32_t GameManager::PickAlive(const Deck& deck) {
  Positions alive;
  for (const UserPvpCard* card : deck)
    if (!card->isDead()) alive.push_back(card->getPosition());
  return alive.empty() ? 0 : alive[nextRandomInt(static_cast<std::int32_t>(alive.size()))];
}

std::int32_t GameManager::getRandomCardForHeal() {
  Positions hurt;
  for (const UserPvpCard* card : *myDeck)
    if (!card->isDead() && card->getCurrentHealth() < card->getHealth()) hurt.push_back(card->getPosition());
  return hurt.empty() ? 0 : hurt[nextRandomInt(static_cast<std::int32_t>(hurt.size()))];
}

// A proposal is no part of the fight until it is played, so it may come from any chance.
std::optional<StatePvpMove> GameManager::getMove() const {
  auto pick = [](const auto& list) { return list[Random::Below(static_cast<int>(list.size()))]; };

  Positions able;
  for (const UserPvpCard* card : *myDeck)
    if (card->isCanMove()) able.push_back(card->getPosition());
  if (!myTurn || able.empty()) return {};
  std::int32_t from = pick(able);
  const UserPvpCard& card = *getMyCard(from);

  Positions choice = getFriendlyTargets(from);
  bool cast = !choice.empty();
  if (!cast) choice = getTargets(from);
  std::int32_t count = cast ? card.getCastTargetsCount() : card.getTargetsCount();
  StatePvpMove move{card.getUserId(),         from, cast ? MOVE_CAST : MOVE_ACTION_ATTACK, {}, gameRound->getRound(),
                    gameRound->getCountStep()};
  while (!choice.empty() && static_cast<std::int32_t>(move.targets.size()) < count) {
    std::int32_t position = pick(choice);
    move.targets.push_back(position);
    Positions rest;
    for (std::int32_t other : choice)
      if (other != position) rest.push_back(other);
    choice = rest;
  }
  return move;
}
