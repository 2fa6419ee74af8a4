#pragma once

#include "base/Json.h"

/// What the server's main state says of the other halls, as far as the menu's buttons show it: when they open, whether
/// the player is awaited there, what is on sale.
namespace MenuHalls {

void SetTournament(const JSONObject& tournament);
void SetTowers(const JSONObject& tower);
void SetSales(const JSONObject& answer);

/// Lets the countdowns run on the menu's buttons.
void ConnectCountdowns();

}  // namespace MenuHalls
