#pragma once

#include <string>
#include <vector>

#include "engine/scene/Object.h"

/// View `index` of a pool that grows as it is needed; new ones are hidden, and named `name` with a number from 1 on.
template <class View>
View& Pooled(std::vector<Ref<View>>& pool, std::size_t index, Object& parent, const std::string& name) {
  while (pool.size() <= index)
    pool.push_back(parent.AddInactiveChild(name + std::to_string(pool.size() + 1)).template Add<View>());
  return *pool[index];
}

/// The place of cell `index` in a grid of three columns that grows downward.
inline Vec2 ThreeColumnPlace(std::size_t index, float width, float height) {
  return {width * static_cast<float>(index % 3), -height * static_cast<float>(index / 3)};
}
