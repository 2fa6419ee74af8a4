/*
 * Makes the random choices of a fight from two separate sources. nextRandomInt and
 * nextRandomDouble compute a value from the stored seed and then move that seed on by an amount
 * that depends on the value, so clients agree only if they make the same draws in the same order.
 * PickAlive and getRandomCardForHeal build on them. The proposals that end in getMove use AnyOf
 * and leave the seed alone.
 */
#include "base/Random.h"
#include "fight/engine/GameManager.h"

// Every outcome that both clients must find alike comes from the generator of one side.

namespace {

// One step of a linear congruential generator. Bits above the lowest 48 are left in, since carries
// only run upwards and the readers cut them off.
std::uint64_t Step(std::uint64_t state) { return state * 0x5DEECE66Dull + 0xB; }

std::uint64_t Bits(std::uint64_t value, int from, int count) { return (value >> from) & ((1ull << count) - 1); }

/// By a chance that the other client doesn't share.
template <class Condition>
std::int32_t AnyOf(const Deck& deck, Condition suits) {
  Positions places;
  for (const UserPvpCard* card : deck)
    if (suits(*card)) places.push_back(card->getPosition());
  // Places on the board start at 1, which leaves 0 free to mean none.
  return places.empty() ? 0 : places[Random::Below(static_cast<int>(places.size()))];
}

}  // namespace

std::int32_t GameManager::next(std::int32_t bits) const {
  // The seed isn't moved, so calls in a row give the same number. For 31 bits the shift is 17, the
  // same cut that nextRandomInt takes.
  return static_cast<std::int32_t>(Bits(Step(static_cast<std::uint64_t>(getSeed())), 0, 48) >> ((48 - bits) & 63));
}

std::int32_t GameManager::nextRandomInt(std::int32_t bound) {
  // Leaves the seed untouched, unlike a bound of 1, which also gives 0 but moves it by 1000.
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
      // With a bound of 3, a draw of 2147483646 would start a run that doesn't fit below 2^31, so
      // it is drawn again; 2147483645 ends the last full run and counts.
      if (draw - result + static_cast<std::uint64_t>(bound - 1) < (1ull << 31)) break;
      x = Step(x);
    }
  }
  auto value = static_cast<std::int32_t>(result);
  // Starts from the old seed, not from the stepped x: seed 5000 and value 2 give 8000.
  setSeed(static_cast<std::int64_t>(state + static_cast<std::uint64_t>(std::int64_t{value * 1000}) + 1000));
  return value;
}

double GameManager::nextRandomDouble() {
  std::uint64_t x = Step(static_cast<std::uint64_t>(getSeed()));
  // Fills 53 bits from one step, so the result is at least 0 and below 1.
  double value = static_cast<double>((Bits(x, 22, 26) << 27) + Bits(x, 21, 27)) * 0x1.0p-53;
  // 0.25 with seed 5000 leads to 31000. The sum runs in double, so its rounding is part of the
  // next seed.
  double moved = value * 100 * 1000 + static_cast<double>(getSeed());
  setSeed(ToLong(moved + 1000));
  return value;
}

std::int32_t GameManager::PickAlive(const Deck& deck) {
  Positions alive;
  for (const UserPvpCard* card : deck)
    if (!card->isDead()) alive.push_back(card->getPosition());
  // A single living card still costs a draw; with none alive the seed stays.
  return alive.empty() ? 0 : alive[nextRandomInt(static_cast<std::int32_t>(alive.size()))];
}

std::int32_t GameManager::getRandomCardForHeal() {
  Positions hurt;
  for (const UserPvpCard* card : *myDeck)
    if (!card->isDead() && card->getCurrentHealth() < card->getHealth()) hurt.push_back(card->getPosition());
  return hurt.empty() ? 0 : hurt[nextRandomInt(static_cast<std::int32_t>(hurt.size()))];
}

// A proposal is no part of the fight until it is played, so it may come from any chance.

std::int32_t GameManager::getRandomCard() const {
  return AnyOf(*myDeck, [](const UserPvpCard& card) { return card.isCanMove(); });
}

std::int32_t GameManager::getRandomCardAnimate() const {
  return AnyOf(*myDeck, [](const UserPvpCard& card) { return !card.isHidden(); });
}

Positions GameManager::getRandomTargets(std::int32_t from, bool cast) const {
  const UserPvpCard& card = *getMyCard(from);
  const bool friends = cast && !getFriendlyTargets(from).empty();
  const Positions choice = friends ? getFriendlyTargets(from) : getTargets(from);
  Positions picked;
  // Sees picked by reference, so each round leaves out the places already taken. Three wanted from
  // two possible makes two rounds.
  auto isLeft = [&](const UserPvpCard& other) {
    return choice.Contains(other.getPosition()) && !picked.Contains(other.getPosition());
  };
  const std::int32_t wanted = friends ? card.getCastTargetsCount() : card.getTargetsCount();
  for (auto left = std::min(wanted, static_cast<std::int32_t>(choice.size())); left > 0; --left)
    if (std::int32_t position = AnyOf(friends ? *myDeck : *enemyDeck, isLeft)) picked.push_back(position);
  return picked;
}

std::optional<StatePvpMove> GameManager::getMove() const {
  // Out of turn the place is 0, and no move is proposed.
  const std::int32_t from = myTurn ? getRandomCard() : 0;
  if (from == 0) return {};
  const bool cast = !getFriendlyTargets(from).empty();
  return StatePvpMove{.userId = getMyCard(from)->getUserId(),
                      .from = from,
                      .act = cast ? MOVE_CAST : MOVE_ACTION_ATTACK,
                      .targets = getRandomTargets(from, cast),
                      .round = gameRound->getRound(),
                      .countStep = gameRound->getCountStep()};
}
