/*
 * Recognises card tags in messages and checks the layout of four cards that makes a squad. The
 * squad reader tries the card reader at each opening bracket and uses the closing place it reports
 * to compare what follows. Knowledge of cards comes through the callbacks in `cards`; while the
 * needed one is unset, cards count as neither defined nor owned.
 */
#include "text/ParseTools.h"

#include <algorithm>

#include "base/Numbers.h"

ParseTools::Cards ParseTools::cards;

bool ParseTools::IsTag(std::string_view T, std::size_t Char_from, std::string_view Tag) {
  auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c | 32) : c; };
  // The length check comes first because substr throws when it starts past the end.
  return Char_from <= T.size() && std::ranges::equal(T.substr(Char_from, Tag.size()), Tag, {}, lower, lower);
}

bool ParseTools::TryParseCard(std::string_view Text, std::size_t pos_from, int& card, std::size_t& endIndex) {
  constexpr std::string_view opening = "[card=";
  // Counts the whole tag with both brackets, which leaves 11 characters for the id and what
  // follows it.
  constexpr std::size_t longest = 18;
  card = 0;
  endIndex = 0;
  if (!IsTag(Text, pos_from, opening)) return false;
  std::string_view tag = Text.substr(pos_from, longest);
  auto closing = tag.find(']');
  if (closing == tag.npos) return false;
  // Set before the id is checked, so an unknown card still reports where its tag ends.
  endIndex = pos_from + closing;
  // Level, evolution and quality may follow after commas; a squad is shared without them.
  std::string_view id = tag.substr(opening.size(), closing - opening.size());
  int number = ParseInt(id.substr(0, id.find(','))).value_or(0);
  if (number == 0 || !cards.isDefined || !cards.isDefined(number)) return false;
  card = number;
  return true;
}

bool ParseTools::TryParseSquad(std::string_view text, std::vector<int>& deck) {
  // What follows the first, the second and the third card.
  constexpr std::string_view between[] = {"][card=", "][br][card=", "][card="};
  deck.clear();
  std::vector<int> found;
  bool inRows = true;
  for (auto at = text.find('['); at != text.npos; at = text.find('[', at + 1)) {
    int card = 0;
    std::size_t end = 0;
    if (!TryParseCard(text, at, card, end)) continue;
    // `end` is at the closing bracket, which is why each pattern begins with one. After the second
    // card a row break is required.
    if (found.size() < 3 && !IsTag(text, end, between[found.size()])) inRows = false;
    found.push_back(card);
  }
  if (!inRows || found.size() != 4) return false;
  deck = found;
  return true;
}

bool ParseTools::CheckEnemyDeck(const std::vector<int>& deck) {
  // all_of is true for an empty list, so an empty deck is refused first.
  return !deck.empty() && cards.isOwned && std::ranges::all_of(deck, cards.isOwned);
}
