#pragma once

#include <cstddef>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

/// Reads the cards and squads that players put into their messages: "[card=12]" is a card, and four of them in two
/// rows are a squad.
namespace ParseTools {

/// What the rooms above know about cards.
struct Cards {
  std::function<bool(int cardId)> isDefined;
  std::function<std::string(int cardId)> name;
  std::function<bool(int cardId)> isOwned;
};
extern Cards cards;

/// Whether `T` goes on with `Tag` at a place, in capitals or not.
bool IsTag(std::string_view T, std::size_t Char_from, std::string_view Tag);

/// `card` is 0 when there is none; `endIndex` is the place of the closing bracket, 0 when there is none near enough.
bool TryParseCard(std::string_view Text, std::size_t pos_from, int& card, std::size_t& endIndex);

/// The four cards of a squad, by position. A text with any further card is none.
bool TryParseSquad(std::string_view text, std::vector<int>& deck);

/// Whether the player owns every card of a squad.
bool CheckEnemyDeck(const std::vector<int>& deck);

}  // namespace ParseTools
