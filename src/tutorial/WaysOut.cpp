/*
 * Gives two ways out of a lesson that can't go on. The handler resets the controller when a server
 * error is among the fatal ones. The watchdog compares the step, the screen and the move of the
 * fight from frame to frame, and adds up the time in which none of them changed and the player had
 * nothing to do; at kPatience it reports the running lesson as failed.
 */
#include "tutorial/WaysOut.h"

#include <algorithm>

#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/upgrades/results/UpgradeResults.h"
#include "data/ServerError.h"
#include "engine/scene/Clock.h"
#include "fight/screen/table/UIFight.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "tutorial/UITutorial.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

constexpr int kFatalErrors[] = {ServerError::UnknownToken,    ServerError::BadRequest,  ServerError::SquadIncomplete,
                                ServerError::ServerFailed,    ServerError::Maintenance, ServerError::ClientTooOld,
                                ServerError::MaintenanceBegan};
constexpr double kLongestFrame = 0.25;  // the time that the phone slept doesn't count

int MoveOfTheFight() {
  Ref<UIFight> fight = ShownPanelOf<UIFight>();
  return fight ? fight->CountStep() : 0;
}

bool IsWithinReach(const Ref<UITutorialHighlightHole>& hole) {
  return hole->TakesTaps() && !hole->Opening().Cut(UIRoot::First()->ScreenArea()).IsEmpty();
}

/// A dialog lies above the blocker, a reward has the screen, and the result of an upgrade takes a touch anywhere.
bool IsSomethingElseAwaited() {
  Ref<UICommonDialog> dialog = BuiltPanelOf<UICommonDialog>();
  Ref<UIBigCardInfo> card = ShownPanelOf<UIBigCardInfo>();
  return (dialog && dialog->IsShown()) || ShownPanelOf<UIReward_v03>() ||
         (card && card->object().GetBelow<UpgradeResult>(false));
}

}  // namespace

TutorialExceptionsHandler::TutorialExceptionsHandler(UITutorial& main)
    : main(main), errors(EventList::ServerError.Subscribe([this](int error) { ErrorFromServer(error); })) {}

void TutorialExceptionsHandler::ErrorFromServer(int error) {
  if (std::ranges::count(kFatalErrors, error) > 0) main.Reset();
}

void TutorialWatchdog::Watch() {
  if (!main.blockCollider->IsActive()) {
    // With a step running, the next blocked frame differs from this empty value, so the clock and
    // the tap count start afresh.
    last = {};
    return;
  }
  if (Progress now{main.CurrentStep(), StateMachine::State(), MoveOfTheFight()}; now != last) {
    last = now;
    stillFor = 0;
    tapsBefore = HoleTaps();
  }
  // This pauses the clock without clearing it: 12 stuck seconds, a dialog, and 8 more stuck
  // seconds make 20.
  if (CanPlayerAct() || IsSomethingElseAwaited()) return;
  // At no more than 0.25 s a frame, 20 s take at least 80 frames.
  stillFor += std::min(Clock::Delta(), kLongestFrame);
  if (stillFor >= kPatience) main.TutorialFailed(UITutorial::CurrentTutorial(), "Урок не может продолжаться");
}

bool TutorialWatchdog::CanPlayerAct() const {
  if (main.nameScroll->IsShown() || (main.CurrentStep() && main.CurrentStep()->WaitsForATap())) return true;
  // Taps count from the last progress: with tapsBefore at 5, a total of 8 makes 3 vain taps, and
  // an open hole no longer counts as a way to act.
  return HoleTaps() - tapsBefore < kVainTaps && std::ranges::any_of(main.highlightHoles, IsWithinReach);
}

int TutorialWatchdog::HoleTaps() const {
  int taps = 0;
  for (const auto& hole : main.highlightHoles) taps += hole->TimesTapped();
  return taps;
}
