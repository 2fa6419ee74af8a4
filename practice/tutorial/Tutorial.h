#pragma once

#include <set>

#include "practice/upgrades/Upgrades.h"

namespace practice {

/// The furthest that a player has come in the lessons. In a situation: "tutorial": {"step": 5, "substep": 2}.
struct TutorialProgress {
  int step = 0, substep = 0;  // a lesson's index, and its stage
  std::set<int> paid;         // rewards
  KEPT(step, substep, paid)
};

constexpr int kQuestLesson = 14;  // before it, nothing shows over the menu or the quests by itself

/// That lesson stands at this stage or later, or lies behind the player.
bool HasLearnt(const Player& player, int lesson, int stage = 99);
/// The lesson on Heroism has a day of it to give.
bool IsFirstHeroismFree(const Player& player);
/// The lesson on offers has a chest among them.
bool IsFreeChestOffered(const Player& player);
/// A lesson has paid for this upgrade and waits for its result, so it takes no time.
bool IsUpgradeOfALesson(const Player& player, const Card& card, Upgrade kind);
/// The lessons have led to the arena, and the one on league rewards is still to come.
bool IsLeagueRewardAwaited(const Player& player);
/// The last lesson has a critical hit still to show.
bool IsCriticalAwaited(const Player& player);

}  // namespace practice
