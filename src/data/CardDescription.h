#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>

#include "base/Hook.h"
#include "data/CardData.h"

/// One line of a card's description: an icon and what the card does.
struct CardDescription {
  enum Icon { CloseAttack, RangedAttack, Skill };

  int icon_index = CloseAttack;
  std::string description;

  /// Whether the fight screen is shown: skills have other texts there.
  static Hook<bool()> isFightShown;

  /// The attack, and the skill if there is one. A card may attack like another one: `attack_type_id`.
  static std::array<std::optional<CardDescription>, 2> GetDescription(const CardData& card_data, int attack_type_id);

  static std::map<int, std::string> tags;

  /// Reads the packaged table of attack kinds, once. A line is "id:note:MELEE,FAST".
  static void InitTags(const std::string& text);
  /// How the card strikes, and how its hit looks.
  static std::string GetTag(int id);
  static std::string GetTag2(int id);
};
