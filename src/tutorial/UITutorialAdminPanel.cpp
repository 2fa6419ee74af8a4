/*
 * Drives a developer panel in which a lesson is picked by number and then completed or reset. The
 * text of the input field is the only store of the selection: handlers read it with GetInputValue
 * and write it with SetInputValue, and Set redraws the labels from it, the running lesson and the
 * saved stage. The buttons for the running lesson and those for the selected one meet in Complete
 * and BeginAnew, which change the history and then call Stop.
 */
#include "tutorial/UITutorialAdminPanel.h"

#include <charconv>

#include "data/Player.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "tutorial/TutorialHistory.h"
#include "tutorial/UITutorial.h"

namespace {

std::string ClassOf(const TutorialBase& lesson) { return TypeName(typeid(lesson)); }

std::string ProgressOf(const TutorialBase& lesson) {
  int stage = TutorialHistory::GetStage(lesson.Index);
  return Format("{0}... {1}", ClassOf(lesson),
                stage >= Lessons::kComplete ? "COMPLETE" : Format("Progress: {0}", stage));
}

}  // namespace

void UITutorialAdminPanel::OnCreated() {
  Hear(tutorialInput->onChange, [this] { OnChangeInput(); });
  Hear(EventList::CurrentTutorialChanged, [this](TutorialBase* tutor) { OnCurrentTutorialChanged(tutor); });
  Hear(EventList::TutorialFailed, [this](std::string reason) { OnTutorialFailed(reason); });
}

void UITutorialAdminPanel::OnEnabled() {
  TutorialBase* running = UITutorial::CurrentTutorial();
  SetInputValue(running ? running->Index : 1);
}

// The whole text has to be a number that fits a short. "12" gives 12, "12a" stops before the end
// and gives 0, and "40000" is read to its end, but from_chars leaves value at 0.
int UITutorialAdminPanel::GetInputValue() const {
  const std::string& text = tutorialInput->Text();
  short value = 0;
  const char* end = text.data() + text.size();
  return std::from_chars(text.data(), end, value).ptr == end ? value : 0;
}

void UITutorialAdminPanel::SetInputValue(int value) {
  tutorialInput->SetText(std::to_string(value), false);
  Set();
  failDescription->SetText("");
}

void UITutorialAdminPanel::Set() {
  TutorialBase* running = UITutorial::CurrentTutorial();
  TutorialBase* selected = TutorialRegistrator::GetTutorial(GetInputValue());
  currentTutorialLabel->SetText(running ? Format("({0}) {1}", running->Index, ClassOf(*running)) : "None");
  tutorialInformation->SetText(selected ? ProgressOf(*selected) : Loc::Get("Такого туториала нет"));
  ABTesterValue->SetText(Format("Can skip: {0}", Player::CanSkipTutorial() ? "True" : "False"));
}

void UITutorialAdminPanel::OnCurrentTutorialChanged(TutorialBase* newTutor) {
  // With no lesson running, only the labels are redrawn: the chosen number stays, and so does the
  // reason of a failure, which SetInputValue would wipe.
  if (newTutor) SetInputValue(newTutor->Index);
  else Set();
}

void UITutorialAdminPanel::OnTutorialFailed(const std::string& reason) {
  failDescription->SetText(reason);
  failDescription->object().Get<Tween>()->Restart();
}

void UITutorialAdminPanel::OnPlusOneInput() { SetInputValue(GetInputValue() + 1); }

void UITutorialAdminPanel::OnMinusOneInput() {
  // Stops at 1; an empty field reads as 0 and is left alone too.
  if (GetInputValue() > 1) SetInputValue(GetInputValue() - 1);
}

void UITutorialAdminPanel::OnCurrentName() {
  if (TutorialBase* running = UITutorial::CurrentTutorial()) SetInputValue(running->Index);
}

void UITutorialAdminPanel::OnCurrentClear() {
  if (TutorialBase* running = UITutorial::CurrentTutorial()) Stop(*running);
}

void UITutorialAdminPanel::OnCurrentFinish() { Complete(UITutorial::CurrentTutorial()); }
void UITutorialAdminPanel::OnCurrentReset() { BeginAnew(UITutorial::CurrentTutorial()); }
void UITutorialAdminPanel::OnCompleteInput() { Complete(TutorialRegistrator::GetTutorial(GetInputValue())); }
void UITutorialAdminPanel::OnResetInput() { BeginAnew(TutorialRegistrator::GetTutorial(GetInputValue())); }

void UITutorialAdminPanel::Complete(TutorialBase* lesson) {
  if (!lesson) return;
  // The history changes before Stop, so that the Set inside it shows the new progress.
  TutorialHistory::MarkAsComplete(lesson->Index, Lessons::kComplete, false, true);
  Stop(*lesson);
}

void UITutorialAdminPanel::BeginAnew(TutorialBase* lesson) {
  if (!lesson) return;
  TutorialHistory::ResetProgress(lesson->Index);
  Stop(*lesson);
}

void UITutorialAdminPanel::Stop(TutorialBase& lesson) {
  // Only the running lesson needs the controller reset; for another one the labels are just
  // redrawn.
  if (&lesson == UITutorial::CurrentTutorial()) PanelOf<UITutorial>()->Reset();
  Set();
}
