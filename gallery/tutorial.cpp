/*
 * Lists views of the lessons, reached by letting a Pupil play from a given situation up to a
 * chosen point. Taught and FilmUntil return closures that make their own Pupil when the step runs
 * and use its beforeLessonTap hook, the one to count taps, the other to take pictures. Every film
 * entry is marked OnlyByName.
 */
#include <fmt/format.h>

#include "engine/scene/Clock.h"
#include "engine/system/Window.h"
#include "gallery/Ways.h"
#include "gallery/program/Camera.h"
#include "harness/Pupil.h"
#include "shell/StateMachine.h"

namespace gallery {
namespace {

/// Plays until the narrator has said this, and then so many more of the lesson's taps.
Step Taught(std::string key, int taps = 0) {
  return [=](HeadlessGame& game) {
    Pupil pupil(game);
    pupil.PlayUntilSaid(key);
    int done = 0;
    // Set only after the line was said, so that taps before it are not counted. The hook refers to
    // the local counter, which works because the Pupil lives no longer than this call.
    pupil.beforeLessonTap = [&] { ++done; };
    // With taps = 2 this ends once the hook has fired twice; with 0 the condition holds from the
    // start and the view stays at the narrator's line.
    pupil.PlayUntil([&] { return done >= taps; });
    if (taps > 0) game.Run(1.5);
  };
}

void PlayToThePolicy(HeadlessGame& game) {
  Pupil(game).PlayUntil([] { return StateMachine::PanelPool()->IsShown("UIPrivacyPolicy"); });
}

/// A picture before every tap that the lessons ask for, to the end of this one.
Step FilmUntil(Lesson last) {
  return [last](HeadlessGame& game) {
    Pupil pupil(game);
    // Runs before each tap, so the picture shows what the player is asked to tap. Lessons::running
    // is read anew each time, since one film can pass through several lessons.
    pupil.beforeLessonTap = [&] {
      game.Run(0.5);
      // Fractions of a second are dropped: 125.8 becomes 125, which the caption writes as 2:05.
      int seconds = static_cast<int>(Clock::Real());
      Camera::AddToFilm(
          fmt::format("lesson {}, {}:{:02}", static_cast<int>(Lessons::running), seconds / 60, seconds % 60));
    };
    pupil.PlayUntil(last, Lessons::kComplete, 4000);
  };
}

/// A tap into the hole that lies on this control.
Step Through(std::string path) {
  return [=](HeadlessGame& game) {
    // Presses a place on the screen, not the control itself: the control is looked up only for its
    // position, so the press meets whatever lies over it there. The lookup happens when the step
    // runs, after earlier steps have opened the window.
    game.PressAt(Window::SceneToPixel(game.Find(path)->WorldPosition())).Release().Run(2);
  };
}

const Room room{
    Exhibit("lesson-name", "new", {Taught("tutorial_1_name", 1)}),
    Exhibit("lesson-numbers", "new", {Taught("tutorial_1_welcome_stats")}),
    Exhibit("lesson-collection", "lesson-2", {Taught("tutorial_2_collection_3")}),
    Exhibit("lesson-level", "lesson-2", {Taught("tutorial_2_knightUpgrade", 2)}),
    Exhibit("lesson-squad", "lesson-3", {Taught("tutorial_4_changeCard")}),
    Exhibit("lesson-caskets", "lesson-5", {Taught("tutorial_msg_shop_2_4")}),
    Exhibit("privacy-policy", "lesson-5", {PlayToThePolicy}),
    Exhibit("lesson-gold", "lesson-6", {Taught("tutorial_msg_gold_1_4", 2)}),
    Exhibit("lesson-heroism", "lesson-7", {Taught("tutorial_msg_premium_1_3", 3)}),
    Exhibit("lesson-heroism-gold", "lesson-7",
            {Taught("tutorial_msg_premium_1_3", 3), Through("UIShopPremiumInfo/buttons3"),
             Through("UINeedResources/accept")}),
    Exhibit("lesson-training", "lesson-8", {Taught("tutorial_msg_cardexp", 2)}),
    Exhibit("lock-hint", "lesson-6",
            {[](HeadlessGame& game) { Pupil(game).PlayUntil(Lesson::BuyGold); }, "CommonPanelFooter_v05/sectors2"}),
    Exhibit("lesson-offers", "lesson-9", {Taught("tutorial_msg_promo_2")}),
    Exhibit("lesson-quality", "lesson-15", {Taught("tutorial_15_QaS_SelectCard_3")}),
    Exhibit("lesson-spellbook", "lesson-15", {Taught("tutorial_15_QaS_SpellBook_2"), Wait(1)}),
    Exhibit("lesson-raid", "lesson-10", {Taught("tutorial_10_raidSquad_4")}),
    Exhibit("lesson-quests", "lesson-14", {Taught("tutorial_14_daily", 1)}),
    Exhibit("lesson-league", "lesson-13", {Taught("tutorial_13_reward")}),
    Exhibit("lesson-evolution", "lesson-16", {Taught("tutorial_16_EaC_Card_3")}),
    Exhibit("lesson-skipping", "lesson-2", {"skipButton"}),
    Exhibit("lesson-admin", "admin",
            {"CommonPanelHeader/button_settings", "admin_btn", ScrollTo("tutorialSettings"), "tutorialSettings"}),

    Exhibit("film-first-lessons", "new", {FilmUntil(Lesson::ChangeCard)}).OnlyByName(),
    Exhibit("film-shop-lesson", "lesson-5", {FilmUntil(Lesson::Shop)}).OnlyByName(),
    Exhibit("film-gold-to-offers", "lesson-6", {FilmUntil(Lesson::BuyDaily)}).OnlyByName(),
    Exhibit("film-quality-lesson", "lesson-15", {FilmUntil(Lesson::QualityAndSpells)}).OnlyByName(),
    Exhibit("film-raid-to-arena", "lesson-10", {FilmUntil(Lesson::SecondSquad)}).OnlyByName(),
    Exhibit("film-quest-lesson", "lesson-14", {FilmUntil(Lesson::Quest)}).OnlyByName(),
    Exhibit("film-league-lesson", "lesson-13", {FilmUntil(Lesson::Arena)}).OnlyByName(),
    Exhibit("film-last-lesson", "lesson-16", {FilmUntil(Lesson::EvolutionAndCrit)}).OnlyByName(),
    Exhibit("film-all-lessons", "new", {FilmUntil(Lesson::EvolutionAndCrit)}).OnlyByName(),
};

}  // namespace
}  // namespace gallery
