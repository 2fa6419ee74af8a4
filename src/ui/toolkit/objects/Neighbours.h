#pragma once

#include <string_view>
#include <vector>

#include "engine/scene/Object.h"

/// Finds the objects that an attribute of a layout names: `objects="title icon"`.
namespace Neighbours {

/// The nearest object of this name: below `from`, else below its parent, and so on. Throws when there is none.
Object& Find(Object& from, std::string_view name);
/// Adds those of several names, with spaces between them.
void AddAll(Object& from, std::string_view names, std::vector<Ref<Object>>& found);

}  // namespace Neighbours
