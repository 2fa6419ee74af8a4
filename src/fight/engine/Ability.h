#pragma once

#include <cstdint>
#include <string>
#include <string_view>

/// What a card can do, as a small number that the rules compare instead of a text. The same words name the kind of a
/// card's criticals and its category. A word that the rules don't know gets a number of its own when it is first read.
enum class Ability : std::uint16_t {
  None,

  // Skills that a card or spell uses on its own side.
  Heal,
  HealAll,
  HealAoe,
  HealMy,
  AttackAll,
  Shield,
  AttackBoost,
  AttackBoostDead,
  AttackBoostAbsorbCard,
  IncreaseTeamAttack,
  SwitchCards,
  ChangeAttackHealth,
  KillForDamage,
  KillForRespawn,
  CriticalBoost,
  PoisonChange,
  Respawn,
  ResSkeleton,

  // Forms of attack.
  Mana,
  RandomAll,
  Random,
  Aoe,
  IncreaseTargetsCount,
  AttackCol,
  AttackDamage,
  AttackDamageAll,
  Snowflake,

  // Abilities that change a hit.
  AttackTarget,
  DamageFullHealth,
  DamageDamaged,
  DoubleDamageHealth,
  AttackHidden,
  DamageDecrAttack,
  DefenseRange,
  ProtectBehind,
  KillIfPower,
  AttackDamageMembers,

  // Abilities that answer a hit, a kill or a heal.
  AoeAfterAttack,
  HealAfterAttack,
  AttackDecrAttack,
  StealAttack,
  StealAttackBonus,
  AttackYourself,
  HealAfterKill,
  AttackAfterKill,
  ManaAfterKill,
  StunAfterAttack,
  AttackBoostAttack,
  Mirror,
  MirrorMelee,
  AttackBoostAfterAttack,
  AttackBoostDamage,
  AttackBoostDamagePower,
  AttackBoostHealth,
  HealDouble,
  Avenger,
  ChangeAfterKill,
  ChangeAfterKillSelf,
  DamageAfterDead,
  DamageKillerAfterDead,
  StunAfterKill,
  ManyAttack,
  Templar,
  ShieldAfterDead,

  // Abilities that work by rounds, moves or numbers.
  HealAfterMove,
  HealNextRound,
  RoundAttack,
  RoundBoost,
  Zombie,
  Fenix,
  DamageFewCards,

  // Kinds of criticals beside Heal and Mirror, and categories.
  Damage,
  Resist,
  Evasion,
  Melee,
  Range,
  Help,

  Count
};

/// The number of a word; None for an empty one.
Ability AbilityOf(std::string_view word);
/// The word as the definitions write it.
const std::string& WordOf(Ability ability);

/// The skills that a cast carries out.
constexpr bool IsFriendlyCast(Ability ability) { return ability >= Ability::Heal && ability <= Ability::ResSkeleton; }
constexpr bool IsRevival(Ability ability) { return ability == Ability::Respawn || ability == Ability::ResSkeleton; }
/// Whether the word speaks of healing anywhere in it.
bool SpeaksOfHeal(Ability ability);
