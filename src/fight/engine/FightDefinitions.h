#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "base/Json.h"
#include "fight/engine/Spell.h"

/// What the fight asks of the card definitions. The data room fills it once, when the program starts.
struct FightDefinitions {
  /// The card at its level, as CardDataCollection::GetCardObject(id, exp, lvl) makes it.
  UserPvpCard (*GetCardObject)(std::int32_t id, std::int32_t exp, std::int32_t lvl) = nullptr;
  /// None when there is no spell object.
  std::unique_ptr<UserPvpSpell> (*GetSpellCardObject)(const JSONObject& spell, std::int64_t userId) = nullptr;
  /// The critical kind of a definition; empty for an unknown card.
  std::string (*GetCriticalType)(std::int32_t cardId) = nullptr;

  static FightDefinitions& Source();

  class Instead;
};

/// While it lives, fights on this thread ask another source: a server that runs beside the game has cards of its own.
class FightDefinitions::Instead {
public:
  explicit Instead(const FightDefinitions& source);
  ~Instead();
  Instead(const Instead&) = delete;
  Instead& operator=(const Instead&) = delete;

private:
  const std::unique_ptr<FightDefinitions> source;
  FightDefinitions* const before;
};
