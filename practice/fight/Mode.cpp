/*
 * Modes enter a table by name as their constants are constructed and leave it when destroyed, and
 * fights and requests look their calls up there.
 */
#include "practice/fight/Mode.h"

#include <map>
#include <stdexcept>

namespace practice {
namespace {

std::map<std::string_view, Mode::Calls>& Modes() {
  // Built inside the first Mode constructor, whichever file that is in, so it outlives them all.
  static std::map<std::string_view, Mode::Calls> modes;
  return modes;
}

}  // namespace

Mode::Mode(std::string_view name, Calls calls) : name(name) {
  if (!Modes().emplace(name, calls).second) throw std::logic_error("two modes are called " + std::string(name));
}

Mode::~Mode() { Modes().erase(name); }

const Mode::Calls& Mode::Named(std::string_view name) {
  static const Calls none;
  return Modes().contains(name) ? Modes().at(name) : none;
}

const Mode::Calls* Mode::AskedFor(const Question& question) {
  for (const auto& [name, calls] : Modes())
    if (calls.isAskedFor && calls.isAskedFor(question)) return &calls;
  return nullptr;
}

}  // namespace practice
