#include "data/Lessons.h"

#include <algorithm>

#include "data/Player.h"

namespace {

/// A player meets the lessons by their index, but for the one on quality, which comes before the raids.
int PlaceOf(Lesson lesson) {
  return lesson == Lesson::QualityAndSpells ? 2 * static_cast<int>(Lesson::Raid) - 1 : 2 * static_cast<int>(lesson);
}

/// Some lessons start at one point of the map only. What one of them unlocks must open though it was missed.
bool WasPassedBy(Lesson lesson) {
  return std::ranges::any_of(Lessons::stages, [lesson](const auto& other) {
    return PlaceOf(other.first) > PlaceOf(lesson) && other.second > 0;
  });
}

}  // namespace

bool Lessons::IsComplete(Lesson lesson, int stage) {
  auto reached = stages.find(lesson);
  return Player::TempUser() || reached == stages.end() || reached->second >= stage;
}

bool TutorialMenuBlocker::IsBlocked(BlockType type) {
  auto until = [](Lesson lesson, int stage) { return !Lessons::IsComplete(lesson, stage) && !WasPassedBy(lesson); };
  switch (type) {
    case MainMenu: return until(Lesson::Raid, Lessons::kComplete);
    case ShopMain: return until(Lesson::Shop, 1);
    case ShopGold: return until(Lesson::BuyGold, 1);
    case ShopExperience: return until(Lesson::CardExpBuy, 1);
    case ShopResources: return until(Lesson::BuyPremium, 1);
    case ShopSectionSilver:
    case ShopSectionKeys: return until(Lesson::BuyPremium, Lessons::kComplete);
    case ShopDailyPromo: return until(Lesson::BuyDaily, 1);
    case Raid: return until(Lesson::Raid, 1);
    case SpellBook: return until(Lesson::QualityAndSpells, 5);
    case Notifications: return until(Lesson::Quest, Lessons::kComplete);
  }
  return false;
}
