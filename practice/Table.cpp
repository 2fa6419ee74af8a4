/*
 * Collects the types that are kept, each under its readable name and with the function that makes
 * its table; a name that comes twice is refused.
 */
#include "practice/Table.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

namespace practice {
namespace {

// Registration runs while globals are still being initialized, in no fixed order between files, so
// the list is made at its first use.
std::vector<TableKind>& Kinds() {
  static std::vector<TableKind> kinds;
  return kinds;
}

std::string NameOf(const std::type_info& type) {
  std::unique_ptr<char, void (*)(void*)> full(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
  std::string name = full.get();
  for (std::string_view noise : {"practice::", "(anonymous namespace)::"})
    for (std::size_t at; (at = name.find(noise)) != name.npos;) name.erase(at, noise.size());
  return name;
}

}  // namespace

const std::vector<TableKind>& TableKind::All() { return Kinds(); }

std::size_t TableKind::Register(const std::type_info& type, Make make) {
  std::string name = NameOf(type);
  if (std::ranges::count(Kinds(), name, &TableKind::name))
    throw std::logic_error("two kept types of the practice server are called " + name);
  Kinds().push_back({std::move(name), make});
  return Kinds().size() - 1;
}

}  // namespace practice
