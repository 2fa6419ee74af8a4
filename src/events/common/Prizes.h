#pragma once

#include <string_view>
#include <variant>

#include "base/Json.h"

// What a step of a token track promises. The server gives it; these only say what to show.

struct GoldPrize {
  int Gold = 0;
};
struct SilverPrize {
  int Silver = 0;
};
struct GemPrize {
  int Count = 0, Size = 0, Type = 0;
};
struct AvatarPrize {
  int AvatarId = 0;
};
struct BoosterPrize {
  int Count = 0, BoosterId = 0;
};
struct ItemsPrize {
  int Count = 0, CoolnessFrom = 0, CoolnessTo = 0;
};
struct ParticlesPrize {
  int Count = 0;
};
struct CardsBackPrize {
  int BackId = 0;
};
struct NewCardPrize {};
struct GoldCardPrize {};
struct CardLevelPrize {};

using IPrize = std::variant<GoldPrize, SilverPrize, GemPrize, AvatarPrize, BoosterPrize, ItemsPrize, ParticlesPrize,
                            CardsBackPrize, NewCardPrize, GoldCardPrize, CardLevelPrize>;

/// It flies to the header, and needs no reward screen.
bool IsResourcePrize(const IPrize& prize);

struct PrizeParser {
  /// Throws std::runtime_error for an unknown kind.
  static IPrize ParsePrize(std::string_view prizeType, const JSONObject& json);
};
