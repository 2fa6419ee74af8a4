/*
 * Finds a playable move for a side without weighing its worth, and prints a log as compact text.
 * FirstMove tries the spell, then the cards in the order of their places, and falls back to a
 * pass. Neither function changes the fight.
 */
#include "fight/engine/Playing.h"

#include <fmt/format.h>

std::optional<StatePvpMove> FirstMove(const GameManager& side) {
  auto moveOf = [&](std::int32_t from, const UserPvpCard& card) -> std::optional<StatePvpMove> {
    // Attacking goes first; friendly targets are looked up only when there is nothing to attack.
    Positions attacks = side.getTargets(from);
    Positions choice = attacks.empty() ? side.getFriendlyTargets(from) : attacks;
    if (choice.empty()) return {};
    StatePvpMove move{side.getUserId(),
                      from,
                      attacks.empty() ? GameManager::MOVE_CAST : GameManager::MOVE_ACTION_ATTACK,
                      {},
                      side.getGameRound()->getRound(),
                      side.getGameRound()->getCountStep()};
    // Takes the first positions up to the card's limit: with three targets and a limit of 2, the
    // third is left out.
    std::int32_t count = attacks.empty() ? card.getCastTargetsCount() : card.getTargetsCount();
    for (std::int32_t position : choice)
      if (static_cast<std::int32_t>(move.targets.size()) < count) move.targets.push_back(position);
    return move;
  };

  if (const UserPvpSpell* spell = side.getSpellCard();
      spell && spell->isCanMove() && spell->getMana() <= side.getMana())
    if (auto move = moveOf(0, *spell)) return move;
  for (const UserPvpCard* card : side.getMyDeck().Places())
    if (card->isCanMove())
      if (auto move = moveOf(card->getPosition(), *card)) return move;
  // A card that came back in front of another takes away its targets: it can only pass.
  for (const UserPvpCard* card : side.getMyDeck().Places())
    if (card->isCanMove())
      return StatePvpMove{side.getUserId(),
                          card->getPosition(),
                          GameManager::MOVE_ACTION_ATTACK,
                          {},
                          side.getGameRound()->getRound(),
                          side.getGameRound()->getCountStep()};
  // Nothing can move, not even to pass.
  return {};
}

// An entry reads as act:1A>3B=5, from place 1 of the user `first` to place 3 of the other. Any
// user id other than `first` becomes B.
std::string Short(const FightLog& log, std::int64_t first) {
  std::string text;
  auto place = [&](std::int32_t position, std::int64_t userId) {
    return fmt::format("{}{}", position, userId == first ? 'A' : 'B');
  };
  for (const StatePvpLog& entry : log) {
    if (!text.empty()) text += ' ';
    text += fmt::format("{}", entry.act);
    if (entry.act == GameManager::ACTION_CHANGE_TURN) continue;
    text += fmt::format(":{}>{}", place(entry.from, entry.fromUserId), place(entry.target, entry.targetUserId));
    // A zero is left out except for attacks, where a hit without damage should still show as =0.
    if (entry.count != 0 || entry.act == GameManager::ACTION_ATTACK) text += fmt::format("={}", entry.count);
    for (const StatePvpCritical& critical : entry.critical)
      text += fmt::format("({} {})", critical.getType(), critical.count);
  }
  return text;
}
