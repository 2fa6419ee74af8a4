#pragma once

#include <string>

/// The pictures that the administrators' table of offers shows beside the types.
struct PromoAdminArt {
  /// Empty for a type without one.
  static std::string GetArtByTypeId(int typeId);
};
