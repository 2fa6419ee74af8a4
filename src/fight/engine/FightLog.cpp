/*
 * Turns log entries and moves into text, and folds a log into one number for comparison.
 */
#include "fight/engine/FightLog.h"

#include <fmt/format.h>

std::string StatePvpLog::ToString() const {
  return fmt::format("StatePvpLog{{from={}, fromUserId={}, act={}, target={}, targetUserId={}, count={}}}", from,
                     fromUserId, act, target, targetUserId, count);
}

std::string StatePvpMove::ToString() const {
  // The targets are printed as the bare word "Positions", not as their values.
  return fmt::format("StatePvpMove{{userId={}, from={}, act={}, targets=Positions, round={}, countStep={}}}", userId,
                     from, act, round, countStep);
}

// Order matters, since each step multiplies by 31 before adding: from 0, the values 1 and 2 give
// 33, but 2 and 1 give 63. Passing one log's sum as `start` continues it over the next log.
std::uint32_t Checksum(const FightLog& log, std::uint32_t start) {
  std::uint32_t sum = start;
  for (const StatePvpLog& entry : log)
    for (std::int64_t value :
         {std::int64_t{entry.countStep}, std::int64_t{entry.from}, entry.fromUserId, std::int64_t{entry.act},
          std::int64_t{entry.target}, entry.targetUserId, std::int64_t{entry.count}, std::int64_t{entry.count2}})
      sum = sum * 31 + static_cast<std::uint32_t>(value);
  return sum;
}
