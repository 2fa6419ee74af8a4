#pragma once

#include "data/ClanUser.h"

/// The player's level, resources, limits and premium, as the last answer of the server had them. Header, shop, clan
/// bank and the shared offers read them here.
struct PanelData {
  int level = 0;
  int gold = 0;
  int energy = 0, energy_max = 0;
  int energy_timer_current = 0, energy_timer_full = 0;
  int silver = 0;
  int keys = 0;
  int exp = 0, exp_next = 0;  // within the current level, and what it takes
  bool player_saved = false;  // the account has a name
  int gold_limit = 0, silver_limit = 0, gold_limit_max = 0, silver_limit_max = 0;  // still to be won in the arena
  int percent_pvp_limit = 0;
  int pvp_limit_time = 0;  // seconds until the arena has its rewards again
  int iceArena_limit_time = 0, iceArena_regen = 0, iceArena_limit = 0, iceArena_limit_max = 0;
  int maxLeague = 0;  // the smaller, the better
  int maxLegendLeague = 0;
  bool isNewMaxLeague = false;
  int appealCards = 0;
  int premium_id = 0;   // 0 none, 1 Bravery, any other Heroism
  int premium_end = 0;  // seconds left
  int pumpkin = 0, pumpkinAll = 0, ornaments = 0;
  int avatarId = 0;
  ClanUser clan_invite;
  int energy_price = 0;  // gold for a refill
  int gold_clan_limit = 0;
  int duelClanId = -1;  // the clan of a challenge that waits; -1 none
  bool cheap = false;
  int lastPaymentsDays = 0;
  int saleNominal1 = 0, saleNominal2 = 0, saleNominal3 = 0;
  int lastGoldBought = 0;

  static PanelData current;
};

inline PanelData PanelData::current;
