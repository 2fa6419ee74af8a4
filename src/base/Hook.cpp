/*
 * Keeps a list of all living hooks, from which Unset picks those without a function, and lets
 * Claim hold each set hook to one source line.
 */
#include "base/Hook.h"

#include <stdexcept>
#include <string>
#include <string_view>

namespace {

std::vector<const HookBase*>& All() {
  // Built on first use, so hooks that are globals of other files can register in whatever order
  // those files start.
  static std::vector<const HookBase*> hooks;
  return hooks;
}

std::string Place(const char* file, unsigned line) { return std::string(file) + ":" + std::to_string(line); }

}  // namespace

HookBase::HookBase(std::source_location origin) : origin(origin) { All().push_back(this); }

HookBase::~HookBase() { std::erase(All(), this); }

std::vector<std::source_location> HookBase::Unset() {
  std::vector<std::source_location> unset;
  for (const HookBase* hook : All())
    if (!hook->isSet) unset.push_back(hook->origin);
  return unset;
}

void HookBase::Claim(std::source_location setter) {
  // The same line again is a game that is wired anew.
  bool isOwner = owner.line() == setter.line() && std::string_view(owner.file_name()) == setter.file_name();
  // A hook emptied through Replace is free again, whoever owned it.
  if (isSet && !isOwner)
    throw std::logic_error(Place(setter.file_name(), setter.line()) + " sets a hook that " +
                           Place(owner.file_name(), owner.line()) + " has set already");
  owner = setter;
}
