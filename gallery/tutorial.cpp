#include <fmt/format.h>

#include "engine/scene/Clock.h"
#include "gallery/Exhibit.h"
#include "gallery/program/Camera.h"
#include "harness/Pupil.h"
#include "shell/StateMachine.h"
#include "tutorial/UITutorial.h"

namespace gallery {
namespace {

/// Plays until the narrator has said this, and then so many more of the lesson's taps.
Step Taught(std::string key, int taps = 0) {
  return [=](HeadlessGame& game) {
    Pupil pupil(game);
    pupil.PlayUntilSaid(key);
    int done = 0;
    pupil.beforeLessonTap = [&] { ++done; };
    pupil.PlayUntil([&] { return done >= taps; });
    if (taps > 0) game.Run(1.5);
  };
}

/// A picture before every tap that the lessons ask for, to the end of this one.
Step FilmUntil(Lesson last) {
  return [last](HeadlessGame& game) {
    Pupil pupil(game);
    pupil.beforeLessonTap = [&] {
      game.Run(0.5);
      int seconds = static_cast<int>(Clock::Real());
      Camera::AddToFilm(
          fmt::format("lesson {}, {}:{:02}", static_cast<int>(Lessons::running), seconds / 60, seconds % 60));
    };
    pupil.PlayUntil(last, Lessons::kComplete, 4000);
  };
}

void ShowFakeFrame() {
  PanelOf<UITutorial>()->fake_frame->Show(nullptr, {360, 300}, {0, 60}, [] {});
}

const Room room{
    Exhibit("lesson-name", "new", {Taught("tutorial_1_name", 1)}),
    Exhibit("lesson-numbers", "new", {Taught("tutorial_1_welcome_stats")}),
    Exhibit("lesson-collection", "lesson-2", {Taught("tutorial_2_collection_3")}),
    Exhibit("lesson-level", "lesson-2", {Taught("tutorial_2_knightUpgrade", 2)}),
    Exhibit("lesson-squad", "lesson-3", {Taught("tutorial_4_changeCard")}),
    Exhibit("lesson-league", "lesson-13", {Taught("tutorial_13_reward")}),
    Exhibit("lesson-evolution", "lesson-16", {Taught("tutorial_16_EaC_Card_3")}),
    Exhibit("lesson-skipping", "lesson-2", {"skipButton"}),
    Exhibit("lesson-admin", "lesson-2", {[] { PanelOf<UITutorial>()->ON_ADMINTutorial(); }}),
    Exhibit("lesson-fake-frame", "beginner", {ShowFakeFrame}),  // no lesson needs it yet

    Exhibit("film-first-lessons", "new", {FilmUntil(Lesson::ChangeCard)}).OnlyByName(),
    Exhibit("film-league-lesson", "lesson-13", {FilmUntil(Lesson::Arena)}).OnlyByName(),
    Exhibit("film-last-lesson", "lesson-16", {FilmUntil(Lesson::EvolutionAndCrit)}).OnlyByName(),
    Exhibit("film-all-lessons", "new", {FilmUntil(Lesson::EvolutionAndCrit)}).OnlyByName(),
};

}  // namespace
}  // namespace gallery
