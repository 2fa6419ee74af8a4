#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "base/Json.h"

/// The catalogue of criticals: how strong and how frequent they are for a kind and an evolution stage, and how they are
/// called and shown. A fight itself uses the values that each card carries.
class Crit {
public:
  static constexpr std::string_view DAMAGE = "damage", HEAL = "heal", MIRROR = "mirror", EVASION = "evasion",
                                    RESIST = "resist";

  struct CriticalValues {
    std::int32_t evolution = 0, critValue = 0;
    double critChance = 0;  // percent
  };

  /// Colour codes for the two numbers of a description; empty for the text's own colour.
  struct DescriptionParams {
    std::string valueColor, chanceColor;
  };

  /// What the texts ask of a card that the player owns; any record with these fields will do.
  struct Owned {
    std::int32_t id = 0, evolution = 0, critK = 0;
    Owned() = default;
    template <class OwnCard>
    Owned(const OwnCard& card) : id(card.id), evolution(card.evolution), critK(card.critK) {}
  };

  /// Replaces the catalogue by the "criticalValues" of the definitions answer.
  static void SetCritInfo(const JSONObject& json);
  static CriticalValues GetCritInfo(std::string_view criticalType, std::int32_t evolution);

  /// `in_future` speaks of the critical after an evolution.
  static std::string GetCritDescription(const Owned& data, bool in_future, const DescriptionParams& param = {});
  static std::string GetSimpleCritDescription(std::int32_t cardId);
  static std::string GetCritName(std::string_view criticalType);
  /// The number of the icon in the lists of critical icons.
  static std::int32_t GetCritIcon(const Owned& data);
  /// The style of the number that floats up from a card.
  static std::string GetFloatingTextTag(std::string_view criticalType);
  /// Red, green, blue, opacity.
  static std::array<std::uint8_t, 4> GetCritTextColor(std::string_view criticalType);
};
