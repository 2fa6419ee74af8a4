#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "fight/engine/Card.h"
#include "fight/engine/ShortList.h"

/// Positions on one side's board, 1 to 4, in the order chosen.
using Positions = ShortList<std::int32_t, 8>;

/// A special outcome within an entry: a critical hit or heal, a part of the damage resisted or mirrored.
struct StatePvpCritical {
  std::int64_t fromUserId;
  std::int32_t from;  // the card whose property caused it
  std::int32_t count;
  Ability type;

  std::int32_t getFrom() const { return from; }
  std::int64_t getFromUserId() const { return fromUserId; }
  std::int32_t getCount() const { return count; }
  /// "damage", "resist", "mirror" or "heal".
  const std::string& getType() const { return WordOf(type); }
  bool operator==(const StatePvpCritical&) const = default;
};

/// At most one each of a critical hit, a resisted and a mirrored part.
using Criticals = ShortList<StatePvpCritical, 3>;

/// How a hit or a heal came to its number: each step includes those before it, and armour takes away from the last.
struct Strength {
  std::int32_t ofCard = 0, withAbility = 0, withCritical = 0;
};

/// One event of a fight. The entries of a move are played one after another on the screen, so their order counts.
struct StatePvpLog {
  StatePvpLog() {}
  StatePvpLog(std::int32_t countStep, std::int32_t from, std::int64_t fromUserId, std::int32_t act, std::int32_t target,
              std::int64_t targetUserId, std::int32_t count, std::int32_t count2 = 0)
      : countStep(countStep),
        act(act),
        from(from),
        target(target),
        fromUserId(fromUserId),
        targetUserId(targetUserId),
        count(count),
        count2(count2) {}

  std::int32_t countStep = 0;
  std::int32_t act = 0;   // one of the ACTION_ codes of GameManager
  std::int32_t from = 0;  // position; 0 for the side or its spell card
  std::int32_t target = 0;
  std::int64_t fromUserId = 0;
  std::int64_t targetUserId = 0;
  std::int32_t count = 0;
  std::int32_t count2 = 0;
  Criticals critical;
  std::optional<Strength> strength;                // of hits and heals
  std::shared_ptr<const UserPvpCard> userPvpCard;  // the card as it came back, in resurrections only

  std::int32_t getFrom() const { return from; }
  std::int64_t getFromUserId() const { return fromUserId; }
  std::int32_t getAct() const { return act; }
  std::int32_t getTarget() const { return target; }
  std::int64_t getTargetUserId() const { return targetUserId; }
  std::int32_t getCount() const { return count; }
  std::int32_t getCountStep() const { return countStep; }
  std::int32_t getCount2() const { return count2; }
  const UserPvpCard* getUserPvpCard() const { return userPvpCard.get(); }
  const Criticals& getCritical() const { return critical; }

  std::string ToString() const;
};

using FightLog = std::vector<StatePvpLog>;

/// One number over all entries: two clients whose logs differ by a single value get different ones.
std::uint32_t Checksum(const FightLog& log, std::uint32_t start = 0);

/// One move as a proposal: who moves which position, how, and on which targets.
struct StatePvpMove {
  std::int64_t userId = 0;
  std::int32_t from = 0;
  std::int32_t act = 0;  // one of the MOVE_ codes of GameManager
  Positions targets;
  std::int32_t round = 0;
  std::int32_t countStep = 0;
  bool timeOut = false;  // forced by the clock
  std::int64_t giveUp = 0;
  std::int64_t fightId = 0;
  std::optional<double> best = {};  // a score, for whoever weighs moves

  std::string ToString() const;
};
