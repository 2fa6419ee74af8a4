/*
 * Turns ability words into numbers and back. A word of the built-in list has its position there as
 * its number; any other word gets the next free number above them when it is first met, and keeps
 * it while the program runs. Those further numbers depend on the order of reading, so they must
 * not be saved or passed to another process.
 */
#include "fight/engine/Ability.h"

#include <algorithm>
#include <array>
#include <deque>
#include <mutex>
#include <unordered_map>

namespace {

constexpr auto KnownCount = static_cast<std::size_t>(Ability::Count);

// The position of a word is its value in the enum, so both must keep the same order. Leaving a
// word out would still compile, but shift the meaning of all that follow.
const std::array<std::string, KnownCount> Words = {
    "",

    "heal",
    "healAll",
    "healAoe",
    "healMy",
    "attackAll",
    "shield",
    "attackBoost",
    "attackBoostDead",
    "attackBoostAbsorbCard",
    "increaseTeamAttack",
    "switchCards",
    "changeAttackHealth",
    "killForDamage",
    "killForRespawn",
    "criticalBoost",
    "poisonChange",
    "respawn",
    "resSkeleton",

    "mana",
    "randomAll",
    "random",
    "aoe",
    "increaseTargetsCount",
    "attackCol",
    "attackDamage",
    "attackDamageAll",
    "snowflake",

    "attackTarget",
    "damageFullHealth",
    "damageDamaged",
    "doubleDamageHealth",
    "attackHidden",
    "damageDecrAttack",
    "defenseRange",
    "protectBehind",
    "killIfPower",
    "attackDamageMembers",

    "aoeAfterAttack",
    "healAfterAttack",
    "attackDecrAttack",
    "stealAttack",
    "stealAttackBonus",
    "attackYourself",
    "healAfterKill",
    "attackAfterKill",
    "manaAfterKill",
    "stunAfterAttack",
    "attackBoostAttack",
    "mirror",
    "mirrorMelee",
    "attackBoostAfterAttack",
    "attackBoostDamage",
    "attackBoostDamagePower",
    "attackBoostHealth",
    "healDouble",
    "avenger",
    "changeAfterKill",
    "changeAfterKillSelf",
    "damageAfterDead",
    "damageKillerAfterDead",
    "stunAfterKill",
    "manyAttack",
    "templar",
    "shieldAfterDead",

    "healAfterMove",
    "healNextRound",
    "roundAttack",
    "roundBoost",
    "zombie",
    "fenix",
    "damageFewCards",

    "damage",
    "resist",
    "evasion",
    "melee",
    "range",
    "help",
};

/// Words that only the definitions know. Several fights may read cards at once on a server.
struct FurtherWords {
  std::mutex lock;
  // A deque, because adding at its end leaves the present elements where they are, and WordOf
  // hands out references to them. A vector could move them.
  std::deque<std::string> words;
};

FurtherWords& Further() {
  static FurtherWords further;
  return further;
}

}  // namespace

Ability AbilityOf(std::string_view word) {
  // Built once, on first use, and not changed afterwards, so it is read without the lock. Its keys
  // are views into Words, which lasts as long as the program.
  static const auto known = [] {
    std::unordered_map<std::string_view, Ability> numbers;
    for (std::size_t i = 0; i < KnownCount; ++i) numbers.emplace(Words[i], static_cast<Ability>(i));
    return numbers;
  }();
  if (auto found = known.find(word); found != known.end()) return found->second;

  FurtherWords& further = Further();
  std::scoped_lock guard(further.lock);
  auto found = std::ranges::find(further.words, word);
  // For a new word `found` is the end, which gives the next free number: with two further words
  // stored, the third gets KnownCount + 2.
  std::size_t index = KnownCount + static_cast<std::size_t>(found - further.words.begin());
  // Tested before the word is stored, so the list stops growing once the numbers no longer fit in
  // 16 bits.
  if (index > UINT16_MAX) return Ability::None;  // an answer full of noise
  if (found == further.words.end()) further.words.emplace_back(word);
  return static_cast<Ability>(index);
}

const std::string& WordOf(Ability ability) {
  auto index = static_cast<std::size_t>(ability);
  if (index < KnownCount) return Words[index];
  FurtherWords& further = Further();
  std::scoped_lock guard(further.lock);
  // Expects a number that AbilityOf gave out; the index isn't checked. The reference stays valid
  // after the lock is released.
  return further.words[index - KnownCount];
}

bool SpeaksOfHeal(Ability ability) {
  // Known abilities are named one by one, save for the run from Heal to HealMy, which relies on
  // the enum's order. A new healing word in the built-in list has to be added here.
  if (ability < Ability::Count)
    return (ability >= Ability::Heal && ability <= Ability::HealMy) || ability == Ability::HealAfterAttack ||
           ability == Ability::HealAfterKill || ability == Ability::HealDouble || ability == Ability::HealAfterMove ||
           ability == Ability::HealNextRound;
  // Further words are judged by their text, and case counts: "selfheal" would match, "selfHeal"
  // would not.
  return WordOf(ability).find("heal") != std::string::npos;
}
