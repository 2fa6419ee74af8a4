#pragma once

/// What the table sounds like, for `AudioManager::Play`.
struct FightSounds {
  static constexpr const char* CardDrop = "fight_card_drop";
  static constexpr const char* CardFlip = "fight_card_flip";
  static constexpr const char* CardLift = "fight_card_lift";
  static constexpr const char* Swing = "fight_swing";
  static constexpr const char* Blow = "fight_blow";
  static constexpr const char* Shot = "fight_shot";
  static constexpr const char* Hit = "fight_hit";
  static constexpr const char* Charm = "fight_charm";
  static constexpr const char* Shield = "fight_shield";
  static constexpr const char* Death = "fight_death";
};
