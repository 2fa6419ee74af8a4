#pragma once

#include <functional>
#include <random>
#include <string>
#include <vector>

#include "harness/HeadlessGame.h"
#include "harness/UnevenLine.h"

/// A player without a plan: taps, drags, types and presses back among the controls that are showing, preferring those
/// it knows least, while answers are late, lost or refused and the game is paused and killed. Now and then the line is
/// good again: then the game must take touches, lead back to the main menu and show the server's money. It knows no
/// screen by name but the main menu, and reports to `Problems`. The same seed walks the same way.
class Wanderer {
public:
  /// The game has not been started.
  Wanderer(HeadlessGame& game, unsigned seed) : game(game), seed(seed) {}

  /// So many runs of the game with so many steps each; it ends at the first problem.
  void Walk(int runs, int steps);
  /// In a game that is running: the trouble lasts from `wayThere` on; after so many steps it must find home.
  void StrayAfter(const std::function<void()>& wayThere, int steps);
  /// The line is good again: it must find home, and the header must show the server's money.
  void ComeToRest();

  /// Buttons and switches of which no tap changed anything: "PATH in STATE".
  std::vector<std::string> DeadControls() const;
  /// The screens that it came to.
  std::vector<std::string> Screens() const { return Counted("screens"); }

  /// While the phone was awake.
  int SecondsPlayed() const { return CountOf("played", "tenths") / 10; }

  /// Every step is told on the standard output; otherwise only the last ones before a problem.
  bool isTalkative = false;
  /// Most answers are damaged in place of a bad line. The game may report errors then, but it must not crash,
  /// and when the answers are sound again it must come home and be well.
  bool damagesAnswers = false;

private:
  struct Control {
    Ref<Object> object;
    Vec2 place;  // pixels
  };

  void PlayRun(int run, int steps, bool endsAtRest);
  void Step();
  void Use(const Control& control);
  void Tap(const Control& control);
  bool AnswersATap(const Control& control);
  void ChangeLine();
  TestServer::Trouble DrawTrouble();
  void StartDamaging();
  void ForgiveErrors();
  void TellTrail(int run);
  void GoHome();
  void TapCloseButton();
  void TakeFreeUpgrade();
  bool IsFreeIn(GameState state, std::string_view panel);

  Control ChooseControl();
  bool FindPlace(Control& control);
  void Wait(double seconds);
  void Tell(const std::string& step);
  void Count(const char* what, const std::string& name, int more = 1);
  int CountOf(const char* what, const std::string& name) const;
  std::vector<std::string> Counted(const std::string& what) const;

  int Below(int count) { return static_cast<int>(chance() % count); }
  double Between(double from, double to) { return from + (to - from) * Below(1000) / 1000; }

  HeadlessGame& game;
  unsigned seed;
  std::mt19937 chance;
  /// Bad: much is late, lost or refused, at once; uneven: as on a phone's way through a town.
  enum class Line { Good, Bad, Uneven } line = Line::Good;
  UnevenLine uneven{seed};
  bool isDamaging = false;
  std::vector<std::string> trail;
};

/// The paths of buttons that show and can be used, but are bound to nothing.
std::vector<std::string> UnboundButtons();
