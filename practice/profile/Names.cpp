/*
 * Decides whether a player may bear a name, looking at its form first and then for another bearer,
 * so a badly formed name is refused as such even if somebody has it.
 */
#include "practice/profile/Names.h"

#include <algorithm>

#include "base/Utf8.h"
#include "practice/Game.h"

namespace practice {
namespace {

// From U+00C0 on everything passes, Cyrillic included; below that, signs such as '_' and '-'
// don't.
bool IsAllowed(char32_t c) {
  return c == U' ' || (c >= U'0' && c <= U'9') || (c >= U'A' && c <= U'Z') || (c >= U'a' && c <= U'z') ||
         c >= U'\u00C0';
}

}  // namespace

std::optional<Error> CheckName(const Player& player, const std::string& name) {
  std::u32string letters = utf8text::ToCodePoints(name);
  // Counts code points, not bytes: twelve Cyrillic letters fit, though they take 24 bytes. The
  // length comes first, so front and back never meet an empty name.
  if (letters.size() < 3 || letters.size() > 12 || letters.front() == U' ' || letters.back() == U' ' ||
      !std::ranges::all_of(letters, IsAllowed))
    return Error::NameNotAllowed;
  const Player* bearer = player.game->PlayerByName(name);
  if (bearer && bearer != &player) return Error::NameTaken;
  return std::nullopt;
}

}  // namespace practice
