#include "data/Lessons.h"

#include "data/Player.h"

bool Lessons::IsComplete(Lesson lesson, int stage) {
  auto reached = stages.find(lesson);
  return Player::TempUser() || reached == stages.end() || reached->second >= stage;
}

bool TutorialMenuBlocker::IsBlocked(BlockType type) {
  auto until = [](Lesson lesson, int stage) { return !Lessons::IsComplete(lesson, stage); };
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
