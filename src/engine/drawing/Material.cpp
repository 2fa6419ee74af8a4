/*
 * Builds the grey material on first use and hands out that shared one afterwards.
 */
#include "engine/drawing/Material.h"

const std::shared_ptr<Material>& Material::Grey() {
  static const auto grey = [] {
    auto material = std::make_shared<Material>();
    material->name = "grey";
    material->numbers["_grey"] = 1;
    return material;
  }();
  return grey;
}
