/*
 * Looks names up by climbing from an object through its parents and searching below each; a name
 * found nowhere throws, so AddAll stops there with the earlier finds already added.
 */
#include "ui/toolkit/objects/Neighbours.h"

#include <stdexcept>

#include "base/Lines.h"

Object& Neighbours::Find(Object& from, std::string_view name) {
  for (Object* around = &from; around; around = around->Parent())
    if (Ref<Object> found = around->FindBelow(name)) return *found;
  throw std::invalid_argument(from.Path() + " has no neighbour \"" + std::string(name) + "\"");
}

void Neighbours::AddAll(Object& from, std::string_view names, std::vector<Ref<Object>>& found) {
  for (std::string_view name : Split(names, ' '))
    if (!name.empty()) found.push_back(Find(from, name));
}
