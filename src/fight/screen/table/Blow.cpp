#include "fight/screen/table/Blow.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "base/Format.h"
#include "base/Utf8.h"
#include "fight/engine/GameManager.h"
#include "text/Emphasis.h"
#include "text/Loc.h"

namespace {

std::string Word(const char* key) { return utf8text::Lower(Loc::Get(key)); }

bool IsBlow(const StatePvpLog& event) {
  return event.act == GameManager::ACTION_ATTACK || event.act == GameManager::ACTION_KILL ||
         event.act == GameManager::ACTION_SET_MAX_HEALTH || event.act == GameManager::ACTION_UNSHIELD ||
         event.act == GameManager::ACTION_HEAL_CARD;
}

/// Against some of its targets.
bool Doubles(const UserPvpCard& actor) {
  return actor.Is(Ability::DamageDamaged) || actor.Is(Ability::DoubleDamageHealth) || actor.Is(Ability::AttackHidden) ||
         actor.Is(Ability::PoisonChange);
}

}  // namespace

std::vector<Blow> BlowsOn(std::int64_t side, const UserPvpCard& actor, std::span<const StatePvpLog> happened) {
  std::vector<Blow> blows;
  int blocked = 0;  // by abilities; the log has these before the blow
  for (const StatePvpLog& event : happened) {
    if (event.act == GameManager::ACTION_PROTECT || event.act == GameManager::ACTION_RESIST_DAMAGE)
      blocked += event.count;
    if (!IsBlow(event)) continue;
    int keptOff = std::exchange(blocked, 0);
    if (event.fromUserId != actor.getUserId() || event.from != actor.getPosition() || event.targetUserId != side)
      continue;
    auto known = std::ranges::find(blows, event.target, &Blow::position);
    Blow& blow = known != blows.end() ? *known : blows.emplace_back(Blow{.position = event.target});
    blow.points += std::abs(event.count);
    blow.blocked += keptOff;
    blow.isDeadly |= event.act == GameManager::ACTION_KILL;
    blow.metShield |= event.act == GameManager::ACTION_UNSHIELD;
    for (const StatePvpCritical& critical : event.critical) {
      if (critical.type == Ability::Damage || critical.type == Ability::Heal) blow.extra += std::abs(critical.count);
      if (critical.type == Ability::Resist) blow.blocked += critical.count;
    }
  }
  return blows;
}

std::string HowItAddsUp(const Blow& blow, const UserPvpCard& actor, bool isCast) {
  if (blow.points == 0) return blow.metShield ? Word("Щит") : blow.blocked > 0 ? Word("Броня") : "";
  bool isFinished = blow.isDeadly && actor.Is(Ability::KillIfPower) && blow.points <= actor.getPower();
  int strength = isCast && !actor.Is(Ability::AttackAll) ? actor.getPower() : ToInt(actor.getAttack());
  int plain = blow.points - blow.extra + blow.blocked;
  bool isDoubled = strength > 0 && plain == 2 * strength && (isCast || Doubles(actor));
  // A halved or cut off number isn't the sum of these parts.
  if (isFinished || plain < strength || (isCast && plain > strength && !isDoubled)) return "";

  bool hasBonus = plain > strength && actor.Is(Ability::DamageFullHealth);
  if (!isDoubled && !hasBonus && blow.extra == 0 && blow.blocked == 0) return "";
  std::string sum = isDoubled  ? Format("{0}×2", strength)
                    : hasBonus ? Format("{0} +{1}", strength, plain - strength)
                               : std::to_string(plain);
  if (blow.extra > 0) sum += " " + Emphasis::Gain(Format("+{0} {1}", blow.extra, Word("Крит")));
  if (blow.blocked > 0) sum += " " + Emphasis::Lack(Format("-{0} {1}", blow.blocked, Word("Броня")));
  return sum;
}
