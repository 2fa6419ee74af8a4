#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Event.h"
#include "data/Lessons.h"
#include "harness/HeadlessGame.h"

class UITutorial;

/// A new player who does as the lessons say: taps where the hand points, reads on with a tap, and gives a name. In
/// between they play plainly: the next boss, or the arena once the main menu is open, on auto.
class Pupil {
public:
  explicit Pupil(HeadlessGame& game);

  /// It is a problem when the condition doesn't come true within so many seconds of the game.
  bool PlayUntil(const Driver::Condition& condition, double seconds = 600);
  /// Until that stage is stored; for a complete lesson, also until it has left the screen.
  bool PlayUntil(Lesson lesson, int stage = Lessons::kComplete, double seconds = 600);
  /// Until the narrator has said this text, and the player would act.
  bool PlayUntilSaid(const std::string& key, double seconds = 600);

  /// One tap where the player can go on without leaving: in a fight, a reward, a question. False elsewhere.
  bool GoOnHere();
  /// False when it doesn't show, or lies under something.
  bool TapIfFree(const std::string& path);

  std::string name = "Robin";
  /// Seconds that each frame takes, and that the pupil looks before each tap.
  double frame = 0.1, pause = 0.5;
  /// Also where the game would move by itself.
  bool movesByHand = false;
  /// Before every tap that a lesson asks for: for pictures, and for tests that interfere.
  std::function<void()> beforeLessonTap;
  /// "lesson: reason" for each lesson that failed.
  std::vector<std::string> failures;

private:
  void Act();
  bool FollowLesson(UITutorial& overlay);
  void PlayPlainly();
  void Fight();
  void MoveByHand();
  void Travel();
  bool TapIfFree(Ref<Object> object);
  void TapAt(Vec2 scenePlace);

  HeadlessGame& game;
  Subscription failed;
};
