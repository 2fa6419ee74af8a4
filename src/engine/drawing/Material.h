#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>

/// How a widget's picture is coloured beyond its tint: in grey, or lit up. Numbers are set by name, as "_highlight" (0:
/// as it is, 1: white) or "_grey" (1: no colour left); unknown names are kept and change nothing.
class Material {
public:
  std::string name;
  std::map<std::string, float> numbers;
  std::map<std::string, std::array<float, 4>> vectors;  // such as "_EmissionColor"

  float Number(const std::string& key) const {
    auto found = numbers.find(key);
    return found == numbers.end() ? 0 : found->second;
  }
  std::shared_ptr<Material> Copy() const { return std::make_shared<Material>(*this); }
  /// The one that takes the colour out.
  static const std::shared_ptr<Material>& Grey();
};
