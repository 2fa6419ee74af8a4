/*
 * Names the sounds that the table's own motions make, so that callers hand over a constant, as the
 * card flip and the plain kick do. The struct is a bare holder of compile-time strings without
 * state: a mistyped constant fails to build, where a mistyped literal would compile.
 */
#pragma once

/// What the table sounds like, for `AudioManager::Play`. Weapons and spells name theirs in their layouts.
struct FightSounds {
  static constexpr const char* CardDrop = "fight_card_drop";
  static constexpr const char* CardFlip = "fight_card_flip";
  static constexpr const char* CardLift = "fight_card_lift";
  static constexpr const char* Swing = "fight_swing";
  static constexpr const char* Blast = "fight_blast";
  static constexpr const char* Crit = "fight_crit";
  static constexpr const char* ShieldUp = "fight_shield_up";
  static constexpr const char* Shatter = "fight_shatter";
  static constexpr const char* Turn = "fight_turn";
  static constexpr const char* Fuse = "fight_fuse";
  static constexpr const char* Tick = "fight_tick";
  static constexpr const char* Shot = "fight_shot";
  static constexpr const char* Hit = "fight_hit";
  static constexpr const char* Charm = "fight_charm";
  static constexpr const char* Shield = "fight_shield";
  static constexpr const char* Death = "fight_death";
};
