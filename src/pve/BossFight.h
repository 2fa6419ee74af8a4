#pragma once

#include <functional>

#include "base/Json.h"

/// What analytics hear of a fight against the computer, once for each fight.
namespace BossReports {

/// `pvp` has "bossInfo". `atFirstStart` doesn't run for a fight that is entered again.
void Start(const JSONObject& pvp, const std::function<void()>& atFirstStart);
void End(bool victory);

}  // namespace BossReports
