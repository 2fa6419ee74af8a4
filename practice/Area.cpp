/*
 * Areas enter a common list when they are constructed and leave it when they are destroyed. The
 * list is sorted by file name, and both the table of operations and the calls of hooks go through
 * it in that order.
 */
#include "practice/Area.h"

#include <algorithm>
#include <stdexcept>

namespace practice {

Area::Area(std::vector<Operation> operations, Hooks hooks, std::source_location where)
    : operations(std::move(operations)), hooks(hooks), file(where.file_name()) {
  // Neither the order in which files are linked must decide anything, nor the folder in which each was compiled.
  if (std::size_t own = file.rfind("practice/"); own != file.npos) file.remove_prefix(own);
  // Areas with the same file name stay in the order of their construction.
  All().insert(std::ranges::upper_bound(All(), file, {}, &Area::file), this);
}

Area::~Area() { std::erase(All(), this); }

std::vector<const Area*>& Area::All() {
  // Made on first use, since constants in different files are constructed in no fixed order; so it
  // also outlives the areas that remove themselves from it.
  static std::vector<const Area*> areas;
  return areas;
}

std::map<std::string_view, Operation> Area::Operations() {
  std::map<std::string_view, Operation> all;
  for (const Area* area : All())
    for (const Operation& operation : area->operations)
      if (!all.emplace(operation.path, operation).second)
        throw std::logic_error(std::string(operation.path) + " is registered twice");
  return all;
}

void Announce(Player& player, const Deed& deed) { Area::Each(&Hooks::onDeed, player, deed); }

JSONObject PlayerBlock(Player& player) {
  JSONObject user, badges;
  Area::Each(&Hooks::toPlayerBlock, player, user);
  Area::Each(&Hooks::toBadges, player, badges);
  return user.Add("highlight", badges);
}

}  // namespace practice
