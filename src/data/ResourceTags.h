#pragma once

#include <string>
#include <string_view>

/// The names by which code and server call the resources.
struct ResourceTags {
  static constexpr std::string_view Gold = "gold";
  static constexpr std::string_view Silver = "silver";
  static constexpr std::string_view Exp = "exp";
  static constexpr std::string_view Diamond = "diamond";
  static constexpr std::string_view Pumpkin = "pumpkin";
  static constexpr std::string_view Snowflake = "snowflake";
  static constexpr std::string_view Heart = "heart";
  static constexpr std::string_view Brave = "brave";
  static constexpr std::string_view Heroism = "heroism";
  static constexpr std::string_view Keys = "keys";
  static constexpr std::string_view Energy = "energy";
  static constexpr std::string_view Ornament = "ornament";

  /// As players read it; empty for an unknown tag.
  static std::string GetNameOfResource(std::string_view tag);
};
