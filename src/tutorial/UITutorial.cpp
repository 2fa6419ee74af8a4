/*
 * Runs one lesson at a time on an overlay. `TryStartTutorial` makes a lesson current and lets it
 * write its steps, `OnFrame` moves the queue on, and `Reset` takes down lesson, steps and overlay
 * together. The running lesson is a static pointer, mirrored in `Lessons::running` for the other
 * rooms, so the two have to change together. The lessons are owned here, while
 * `TutorialRegistrator` keeps plain pointers to them.
 */
#include "tutorial/UITutorial.h"

#include "app/hud/CommonPanelHeader.h"
#include "data/Conf.h"
#include "data/Player.h"
#include "engine/layout/Layout.h"
#include "fight/screen/table/UIFight.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/EventList.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "tutorial/TutorialActions.h"
#include "tutorial/TutorialHistory.h"
#include "tutorial/UITutorialAdminPanel.h"
#include "tutorial/WaysOut.h"
#include "tutorial/lessons/AllLessons.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

UITutorial::UITutorial() = default;
UITutorial::~UITutorial() = default;

void UITutorial::OnCreated() {
  for (HoleForm form : {HoleForm::Round, HoleForm::Square, HoleForm::Hidden}) AddHole(form);
  exceptionsHandler = std::make_unique<TutorialExceptionsHandler>(*this);
  watchdog = std::make_unique<TutorialWatchdog>(*this);
  lessons = MakeAllLessons(*this);
  // The order that `MakeAllLessons` gives becomes the serial numbers.
  for (const auto& lesson : lessons) TutorialRegistrator::Register(*lesson);
  Reset();
}

void UITutorial::OnFrame() {
  animationQueue.Update();
  // After the update, so that the mark fits the step to which the queue has just come.
  narrator->ShowTapMark(WaitsForTapAnywhere());
  watchdog->Watch();
}

void UITutorial::OnLateFrame() { object().panel()->alpha = ShownPanelOf<UIReward_v03>() ? 0 : 1; }

void UITutorial::OnDestroyed() {
  // The static pointer and the registry outlive this object, so both let go of the lessons before
  // these are destroyed.
  current = nullptr;
  Lessons::running = {};
  TutorialRegistrator::Clear();
  lessons.clear();
  exceptionsHandler = nullptr;
}

void UITutorial::SetCurrentTutorial(TutorialBase* tutor) {
  current = tutor;
  Lessons::running = Lesson{tutor ? tutor->Index : 0};
  if (tutor) Lessons::begunAt = Cause::Count();
  // Raised last, so that listeners find the facts already changed.
  EventList::CurrentTutorialChanged.Raise(tutor);
}

void UITutorial::TryStartTutorial(TutorialBase& tutor) {
  if (current) return;
  // Current before `Run`, so that `IsRunning` holds inside it and another lesson's attempt to
  // start is dropped.
  SetCurrentTutorial(&tutor);
  tutor.Run();
}

Routine UITutorial::Start(Task<> routine) { co_await routine; }

bool UITutorial::WaitsForTapAnywhere() const {
  return RewardAnimationQueue::Is<TA_WaitClick>(CurrentStep()) && CurrentStep()->WaitsForATap();
}

void UITutorial::Reset() {
  // Routines and steps go first, so that none is left to bring back what is cleared below.
  StopRoutines();
  animationQueue.Clear();
  ClearTutorial();
  blockCollider->SetActive(false);
  for (const auto& hole : highlightHoles) hole->Reset();
  shadow->Clear();
  narrator->Clear();
  nameScroll->Clear();
  skipButton->Clear();
  hand->Hide();
  fake_frame->Hide();
  if (auto fight = BuiltPanelOf<UIFight>()) fight->text_center_animator->ResetDepth();
  CommonPanelHeader::LeaveWindow(*this);
}

void UITutorial::ClearTutorial() {
  // Called while the lesson is still current, since the next line forgets it.
  if (current) current->OnStop();
  SetCurrentTutorial(nullptr);
}

void UITutorial::TutorialFailed(TutorialBase* tutorial, const std::string& reason) {
  Log::Write("Tutorial {0} failed: {1}", tutorial ? tutorial->Index : 0, reason);
  EventList::TutorialFailed.Raise(reason);
  Reset();
}

void UITutorial::TutorialFinish(int index, TutorialSteps step, const std::string& data) {
  if (!TutorialHistory::WasSkipped(index)) AnalyticManager::TutorialFinish(step, data);
}

UITutorialHighlightHole& UITutorial::AddHole(HoleForm form) {
  const char* kind = form == HoleForm::Hidden ? "hiddenHole" : "hole";
  auto& hole = Layout::Make<UITutorialHighlightHole>(shadow->object(), "UITutorial", kind);
  hole.form = form;
  hole.Reset();
  highlightHoles.push_back(hole);
  return hole;
}

UITutorialHighlightHole& UITutorial::SetHighlight(const Hole& hlSettings) {
  Ref<UITutorialHighlightHole> free;
  // The last closed hole of the right form is taken. When all of them are open, a new one is made,
  // which stays in the list for later use.
  for (const auto& hole : highlightHoles)
    if (!hole->isOpened && hole->form == hlSettings->form) free = hole;
  if (!free) free = AddHole(hlSettings->form);
  free->Show(hlSettings);
  return *free;
}

void UITutorial::RestoreHighlight(const Hole& hole) {
  for (const auto& shown : highlightHoles)
    if (shown->isOpened && (!hole || shown->settings == hole)) shown->Hide();
}

void UITutorial::OnSkipTutorial() {
  if (!current || !Player::CanSkipTutorial()) return;
  auto skip = [self = Ref(this)] {
    // The lesson may have ended while the question was open.
    if (!current) return;
    // The stage is read before it is overwritten, and the reset has to come after, because it
    // forgets `current`.
    TutorialHistory::MarkAsCompleteAll(current->Index, TutorialHistory::GetStage(current->Index));
    self->Reset();
  };
  Cause::Renew();  // behind the question the lesson goes on, also to another screen
  UICommonDialog::ShowDialog({.text = Loc::Get("skip_tutorial_dialog"),
                              .OnOK = skip,
                              .OnCancel = [] {},
                              .text_ok = Loc::Get("Да, пропустить"),
                              .text_cancel = Loc::Get("Нет, отмена")});
}

void UITutorial::ON_ADMINTutorial() {
  if (Conf::isReleaseVersion()) return;
  if (!adminPanel) adminPanel = object().AddInactiveChild("UITutorialAdminPanel").Add<UITutorialAdminPanel>();
  adminPanel->ShowHide();
}
