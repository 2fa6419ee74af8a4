#pragma once

#include <agg_path_storage.h>
#include <agg_trans_affine.h>

#include <pugixml.hpp>
#include <string_view>
#include <vector>

/// The geometry that a drawing's elements and attributes describe.
namespace svg {

std::vector<double> Numbers(std::string_view text);
agg::trans_affine ReadTransform(std::string_view text);
/// Adds the element's outline, curves and all; false when it is no shape. `scale` is the pixels of one unit.
bool AddOutline(pugi::xml_node element, double scale, agg::path_storage& path);

}  // namespace svg
