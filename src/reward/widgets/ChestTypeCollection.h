#pragma once

#include <map>
#include <string>

#include "data/Chest.h"

/// Kinds of chests that one reward comes back to, by name.
class ChestTypeCollection {
public:
  /// The first kind saved under a name stays.
  void Save(const std::string& id, const Chest& chest_type) { collection.emplace(id, chest_type); }
  Chest Load(const std::string& id) const { return collection.contains(id) ? collection.at(id) : Chest::DefaultChest; }
  void Clear() { collection.clear(); }

private:
  std::map<std::string, Chest> collection;
};
