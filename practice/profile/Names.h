#pragma once

#include <optional>
#include <string>

#include "practice/Error.h"

namespace practice {

struct Player;

/// Why the player may not take that name; none when it is free and allowed.
std::optional<Error> CheckName(const Player& player, const std::string& name);

}  // namespace practice
