#include "data/Lessons.h"

#include <algorithm>

#include "base/Format.h"
#include "data/Bosses.h"
#include "data/Player.h"
#include "text/Loc.h"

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

/// The stage of a lesson that opens a part of the interface.
struct Key {
  Lesson lesson;
  int stage = Lessons::kComplete;
};

Key KeyOf(TutorialMenuBlocker::BlockType type) {
  switch (type) {
    using enum TutorialMenuBlocker::BlockType;
    case MainMenu: return {Lesson::Raid};
    case ShopMain: return {Lesson::Shop, 1};
    case ShopGold: return {Lesson::BuyGold, 1};
    case ShopExperience: return {Lesson::CardExpBuy, 1};
    case ShopResources: return {Lesson::BuyPremium, 1};
    case ShopSectionSilver:
    case ShopSectionKeys: return {Lesson::BuyPremium};
    case ShopDailyPromo: return {Lesson::BuyDaily, 1};
    case Raid: return {Lesson::Raid, 1};
    case SpellBook: return {Lesson::QualityAndSpells, 5};
    case Notifications: return {Lesson::Quest};
  }
  return {Lesson{}, 0};
}

}  // namespace

bool Lessons::IsComplete(Lesson lesson, int stage) {
  auto reached = stages.find(lesson);
  return Player::TempUser() || reached == stages.end() || reached->second >= stage;
}

int Lessons::BossesBefore(Lesson lesson) {
  switch (lesson) {
    case Lesson::Shop: return 3;
    case Lesson::BuyGold: return 4;
    case Lesson::BuyPremium: return 5;
    case Lesson::CardExpBuy: return 6;
    case Lesson::BuyDaily: return 7;
    case Lesson::QualityAndSpells: return 8;
    case Lesson::Raid: return 10;
    default: return 0;
  }
}

bool TutorialMenuBlocker::IsBlocked(BlockType type) {
  auto [lesson, stage] = KeyOf(type);
  return !Lessons::IsComplete(lesson, stage) && !WasPassedBy(lesson);
}

std::string TutorialMenuBlocker::Hint(BlockType type) {
  // A lesson can be missed. What it should have unlocked then stays locked until the next lesson begins, although
  // enough bosses are beaten: the hint asks for one more.
  return Format(Loc::Get("tutorialBlock"), std::max(1, Lessons::BossesBefore(KeyOf(type).lesson) - Bosses::beaten));
}
