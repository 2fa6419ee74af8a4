#pragma once

#include <cstdint>
#include <string>

#include "fight/engine/Spell.h"

/// What one card on the table shows: a flat copy of the card of the rules, and the marks that the screen puts on it.
/// While a move plays, the animation changes it step by step, until it agrees with the rules again.
struct FightCardData {
  int id = 0;  // 0: an empty place
  int skinId = 0;
  int place_id = 0;  // 0 to 3 below, 4 to 7 above
  int position = 0;  // in its squad, 1 to 4
  int damage = 0, damage_ori = 0;
  int health = 0;
  int health_max = 0;  // the full bar, poison included
  int poison = 0;
  int skill = 0, skill_ori = 0;
  bool is_hidden = false;  // face down
  bool is_selected = false;
  bool is_enabled = false;  // hasn't acted in this round
  bool is_dead = false;
  bool is_shield = false;
  bool can_be_targeted = false;
  bool skull_mark = false;  // the move that is being prepared would kill it
  bool fliped_art = false;
  bool is_hidePower = false;
  bool is_changable = false;  // has fallen and may be replaced
  int change_card_id = 0;
  bool glow = false;
  std::int64_t exp_ = 0;
  std::int64_t level = 0;
  std::string name;
  bool isGold = false;
  int cardBackId = 0;
  int quality = 0;
  int evolution = 0;
  int critValue = 0;
  double critChance = 0;
  int critK = 0;
  int targetsCount = 0;

  virtual ~FightCardData() = default;
  /// `skull_mark` and `is_changable` stay.
  virtual void Set(const UserPvpCard& data, int placeId);
};

/// The same for a side's spell.
struct FightSpellData : FightCardData {
  int manaCost = 0;
  int randomTargetsCount = 0;  // hit by chance, beside the chosen ones
  UserPvpSpell UserPvpSpellData;

  void Set(const UserPvpCard& data, int placeId) override;
};
