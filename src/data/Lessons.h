#pragma once

#include <map>
#include <string>

/// The tutorials, by the index under which their progress is kept.
enum class Lesson {
  FirstFight = 1,
  UpgradeCard,
  UpgradeCard2,
  ChangeCard,
  Shop,
  BuyGold,
  BuyPremium,
  CardExpBuy,
  BuyDaily,
  Raid,
  MainMenu,
  SecondSquad,
  Arena,
  Quest,
  QualityAndSpells,
  EvolutionAndCrit,
};

/// What the player has been taught. The tutorials write it; everybody reads it.
struct Lessons {
  static constexpr int kComplete = 99;

  /// Also true while a moderator acts as another player.
  static bool IsComplete(Lesson lesson, int stage = kComplete);
  static bool IsRunning() { return running != Lesson{}; }
  /// So many bosses are beaten when the map begins it; 0: it begins elsewhere.
  static int BossesBefore(Lesson lesson);

  /// 0: not begun. A lesson without an entry isn't taught, and locks nothing.
  static inline std::map<Lesson, int> stages;
  static inline Lesson running{};
  static inline int begunAt = 0;  // a `Cause`: what follows from an older one has nothing to do with the lesson
};

/// The parts of the interface that stay locked until a tutorial has introduced them.
struct TutorialMenuBlocker {
  enum BlockType {
    MainMenu,
    ShopMain,
    ShopGold,
    ShopExperience,
    ShopResources,
    ShopSectionSilver,
    ShopSectionKeys,
    ShopDailyPromo,
    Raid,
    SpellBook,
    Notifications,
  };
  static bool IsBlocked(BlockType type);
  /// What a tap on a locked part is answered with: how many more bosses open it.
  static std::string Hint(BlockType type);
};
