/*
 * Plays exhibits without a visible window and prints what they cost, in time per frame or in
 * memory. For times, each exhibit runs in a process of its own, which sends two numbers back as
 * text; the parent reads them, sorts them and prints the slowest. For memory, one game goes
 * through many exhibits and states in a row, so that growth from round to round can be seen. Both
 * hang their drawing on the game's `afterFrame`.
 */
#include "gallery/program/Measuring.h"

#include <malloc.h>

#include <algorithm>
#include <fstream>
#include <sstream>

#include <fmt/format.h>

#include "engine/drawing/Painter.h"
#include "engine/drawing/PatchCanvas.h"
#include "engine/system/Memory.h"
#include "engine/system/Window.h"
#include "gallery/program/Camera.h"
#include "gallery/program/Processes.h"
#include "harness/FrameTimes.h"
#include "shell/StateMachine.h"

namespace gallery {
namespace {

constexpr int kWidth = 640, kHeight = 1136;
constexpr double kOpeningGoal = 100, kFrameGoal = 8;  // milliseconds
// The fewest keep the 99th percentile meaningful: of 300 sorted times it takes index 299 * 99 /
// 100 = 296, which leaves three costlier ones above.
constexpr std::size_t kFewestFrames = 300, kMostFrames = 1200;

struct Measurement {
  std::string name;
  double opening = 0;  // the costliest frame together with the next, which draws sharp what had just appeared
  double frames = 0;   // 99 of 100 stay within it
};

/// The frames from the exhibit's last step on.
Measurement Measure(const Exhibit& exhibit) {
  Memory::FetchAhead();
  Window::Open({kWidth, kHeight, true});
  HeadlessGame game(exhibit.situation, {.start = false});
  PatchCanvas canvas;
  std::vector<double> times;
  double begin = 0;
  // The practice server answers within the frame, so its time is taken out by moving `begin`
  // forward. A frame from 100 to 112 ms with an answer of 5 ms counts as 112 - 105 = 7 ms. The
  // capture takes the former `answer` before the new one replaces it; otherwise the wrapper would
  // call itself.
  HttpStandIn::answer = [&, answer = HttpStandIn::answer](const HttpStandIn::Question& question) {
    double asked = FrameTimes::Now();
    HttpStandIn::Reply reply = answer(question);
    begin += FrameTimes::Now() - asked;
    return reply;
  };
  auto startMeasuring = [&] {
    game.afterFrame = [&] {
      // A long exhibit is still played to its end, but beyond this count it is neither drawn nor
      // timed.
      if (times.size() == kMostFrames) return;
      DrawScene(canvas, kWidth, kHeight);
      times.push_back(FrameTimes::Now() - begin);
    };
  };

  game.Launch();
  Scene::EveryFrame([&] { begin = FrameTimes::Now(); });
  if (!exhibit.fromLaunch) game.RunUntil([] { return StateMachine::State() != GameState::Login; });
  // Without steps there is no later moment to begin at, so the frames in which the game settles
  // are already counted.
  if (exhibit.steps.empty()) startMeasuring();
  if (!exhibit.fromLaunch) game.Settle();
  for (const Step& step : exhibit.steps) {
    // Before measuring starts, what is already on the screen gets drawn twice untimed, so its
    // first drawing isn't charged to the step that follows. A set `afterFrame` tells that
    // measuring has begun.
    for (int frame = 0; frame < 2 && !game.afterFrame; ++frame) DrawScene(canvas, kWidth, kHeight);
    // A wait belongs to the step before it.
    bool isLast = std::none_of(&step + 1, std::to_address(exhibit.steps.end()), std::mem_fn(&Step::settles));
    // True from the last step that settles onward. With tap, tap, wait, measuring starts at the
    // second tap; at the wait the same handler is merely set again, and the times are kept.
    if (isLast) startMeasuring();
    step.act(game);
    if (step.settles) game.Settle();
  }
  while (times.size() < kFewestFrames) game.Frames(1);

  Measurement measured{exhibit.name};
  // Needs the times in the order they were taken, so it must come before the sorting. 5, 60, 20, 6
  // give 80.
  for (std::size_t i = 0; i + 1 < times.size(); ++i)
    measured.opening = std::max(measured.opening, times[i] + times[i + 1]);
  std::ranges::sort(times);
  measured.frames = times[(times.size() - 1) * 99 / 100];
  return measured;
}

// `all` must not be empty, because the middle one is read. The list is a copy, since it is sorted
// anew for each figure.
void PrintSlowest(std::vector<Measurement> all, double Measurement::* what, const char* title, double goal) {
  constexpr std::ptrdiff_t kNamed = 5;
  std::ranges::sort(all, std::greater(), what);
  auto missed = std::ranges::count_if(all, [&](const Measurement& one) { return one.*what > goal; });
  fmt::print("{}: half within {:.1f} ms, {} of {} above {} ms\n", title, all[all.size() / 2].*what, missed, all.size(),
             goal);
  // As the costliest come first, the first `missed` entries are just those above the goal. With 8
  // missed, 8 are named; with 2, five are, or fewer if there aren't so many.
  for (std::ptrdiff_t i = 0; i < std::min(std::max(kNamed, missed), std::ssize(all)); ++i)
    fmt::print("  {:6.1f} ms  {}\n", all[i].*what, all[i].name);
}

// The kernel gives this value in kilobytes. Where it can't be read, the result is 0.
double ResidentMegabytes() {
  std::ifstream status("/proc/self/status");
  for (std::string word; status >> word;)
    if (double kilobytes = 0; word == "VmRSS:" && status >> kilobytes) return kilobytes / 1024;
  return 0;
}

}  // namespace

void MeasureFrames(const std::vector<const Exhibit*>& exhibits, int atOnce) {
  Camera::isFilming = false;
  auto measure = [&](int job) {
    Measurement measured = Measure(*exhibits[job]);
    return Lines{fmt::format("{} {}", measured.opening, measured.frames)};
  };
  std::vector<Lines> said = InProcesses(static_cast<int>(exhibits.size()), atOnce, measure);
  std::vector<Measurement> all;
  for (std::size_t job = 0; job < said.size(); ++job) {
    Measurement measured{exhibits[job]->name};
    std::istringstream line(said[job].empty() ? "" : said[job].front());
    // A process that crashed or hung leaves a sentence instead of numbers. Reading it as numbers
    // fails, and the sentence is printed as the reason.
    if (line >> measured.opening >> measured.frames) all.push_back(measured);
    else fmt::print("{} was not measured: {}\n", measured.name, line.str());
  }
  if (all.empty()) return;
  PrintSlowest(all, &Measurement::opening, "opening", kOpeningGoal);
  PrintSlowest(all, &Measurement::frames, "99 of 100 frames", kFrameGoal);
}

void MeasureMemory(const std::vector<const Exhibit*>& exhibits) {
  Memory::FetchAhead();
  Window::Open({kWidth, kHeight, true});
  HeadlessGame game("veteran");
  PatchCanvas canvas;
  int frame = 0;
  game.afterFrame = [&] {
    if (++frame % 6 == 0) DrawScene(canvas, kWidth, kHeight);
  };
  fmt::print("in the main menu: {:.0f} MB, with the practice server\n", ResidentMegabytes());
  for (const char* round : {"first", "second", "third"}) {
    // What earlier exhibits have changed makes some taps miss; the states are entered anyway.
    for (const Exhibit* exhibit : exhibits) {
      // All exhibits share this one game, so those that need another situation or a fresh launch
      // are left out.
      if (exhibit->situation != "veteran" || exhibit->fromLaunch || !std::ranges::all_of(exhibit->steps, &Step::isTap))
        continue;
      for (const Step& step : exhibit->steps) step.act(game), game.Settle(2);
      for (int back = 0; back < 3 && StateMachine::State() != GameState::MainMenu; ++back) game.Back().Run(0.5);
      game.GoTo(GameState::MainMenu);
    }
    for (int state = 0; state < kGameStateCount; ++state)
      if (GameState{state} != GameState::Login) StateMachine::SetState(GameState{state}), game.Run(0.5);
    // Each figure is taken in the main menu, as the first one was, so that the rounds can be
    // compared.
    game.GoTo(GameState::MainMenu);
    fmt::print("after the {} round: {:.0f} MB, of which {:.1f} are in use on the heap\n", round, ResidentMegabytes(),
               static_cast<double>(mallinfo2().uordblks) / (1 << 20));
  }
}

}  // namespace gallery
