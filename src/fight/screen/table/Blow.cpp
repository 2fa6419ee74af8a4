/*
 * Sums up a move from the rules' log, one `Blow` for each target position, and words the result.
 * `BlowsOn` only adds; the differences between the totals are worked out in `HowItAddsUp`, which
 * therefore needs the complete blow.
 */
#include "fight/screen/table/Blow.h"

#include <algorithm>
#include <cstdlib>

#include "base/Format.h"
#include "base/Utf8.h"
#include "fight/engine/GameManager.h"
#include "text/Emphasis.h"
#include "text/Loc.h"

namespace {

std::string Word(const char* key) { return utf8text::Lower(Loc::Get(key)); }

}  // namespace

std::vector<Blow> BlowsOn(std::int64_t side, const FightFacts::MoveData& move, std::span<const StatePvpLog> happened) {
  std::vector<Blow> blows;
  for (const StatePvpLog& event : happened) {
    bool isShieldGone = event.act == GameManager::ACTION_UNSHIELD;
    if (!event.strength && !isShieldGone) continue;
    if (event.fromUserId != move.user_id || event.from != move.from || event.targetUserId != side) continue;
    auto known = std::ranges::find(blows, event.target, &Blow::position);
    // The reference lasts for this event only: a later `emplace_back` may move the blows.
    Blow& blow = known != blows.end() ? *known : blows.emplace_back(Blow{.position = event.target});
    const Strength added = event.strength.value_or(Strength());
    blow.ofCard += added.ofCard;
    blow.withAbility += added.withAbility;
    blow.withCritical += added.withCritical;
    // Taken and given health both count upwards, so the sign of the count is dropped.
    blow.points += std::abs(std::int64_t{event.count});
    blow.metShield |= isShieldGone;
  }
  return blows;
}

std::string Blow::HowItAddsUp() const {
  // With strength 2, then 4 with the ability and 6 with the critical, but 5 points: bonus 2, extra
  // 2, blocked 1. That gives "2×2", then +2 and -1.
  std::int64_t bonus = withAbility - ofCard, extra = withCritical - withAbility, blocked = withCritical - points;
  if (points == 0) return metShield ? Word("Щит") : blocked > 0 ? Word("Броня") : "";
  if (bonus == 0 && extra == 0 && blocked == 0) return "";
  std::string sum = bonus == 0        ? std::to_string(ofCard)
                    : bonus == ofCard ? Format("{0}×2", ofCard)
                                      : Format("{0} +{1}", ofCard, bonus);
  if (extra > 0) sum += " " + Emphasis::Gain(Format("+{0} {1}", extra, Word("Крит")));
  if (blocked > 0) sum += " " + Emphasis::Lack(Format("-{0} {1}", blocked, Word("Броня")));
  return sum;
}
