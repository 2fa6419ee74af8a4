/*
 * Keeps a builder for each overlay name, builds on the first request and then hands out the same
 * component while it exists.
 */
#include "shell/Overlays.h"

#include <map>

#include "engine/widgets/Widget.h"

namespace {

struct Entry {
  std::function<Component&(Object&)> build;
  Ref<Component> built;
};

std::map<std::string, Entry>& Entries() {
  static std::map<std::string, Entry> entries;
  return entries;
}

}  // namespace

void Overlays::AnnounceByName(const std::string& name, std::function<Component&(Object&)> build) {
  Entries()[name] = {std::move(build), nullptr};
}

Ref<Component> Overlays::GetByName(const std::string& name) {
  auto found = Entries().find(name);
  Ref<UIRoot> root = UIRoot::First();
  if (found == Entries().end() || !root) return nullptr;
  if (found->second.built) return found->second.built;
  // The object stays inactive until its component is built and recorded. Code that runs on
  // activation and asks for this overlay then finds it instead of building a second one.
  Object& object = root->object().AddInactiveChild(name);
  Component& built = found->second.build(object);
  found->second.built = built;
  object.SetActive(true);
  return found->second.built;
}

bool Overlays::IsBuilt(const std::string& name) {
  auto found = Entries().find(name);
  return found != Entries().end() && found->second.built;
}
