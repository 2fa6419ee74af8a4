#pragma once

#include <string>
#include <vector>

#include "base/Event.h"
#include "data/Lessons.h"
#include "shell/AnalyticManager.h"
#include "tutorial/Script.h"

/// One lesson. Its constructor subscribes to what may start it; `Run` writes its steps. A lesson never acts for the
/// player: a tap in one of its holes calls the handler of the real control. See docs/tutorials.md.
class TutorialBase {
public:
  const int Index;  // the key of its progress, on the device and on the server

  virtual ~TutorialBase() = default;
  TutorialBase(const TutorialBase&) = delete;

  virtual void Run() {}
  /// Ends this lesson alone, as skipped.
  virtual void Skip();
  /// However it ends, a fight that it held goes on.
  void OnStop();

protected:
  TutorialBase(UITutorial& main, Lesson lesson) : Index(static_cast<int>(lesson)), main(main), script(main, lesson) {}

  /// For as long as the lesson exists, also while it doesn't run.
  template <class... Args>
  void On(Event<Args...>& event, typename Event<Args...>::Callback handler) {
    subscriptions.push_back(event.Subscribe(std::move(handler)));
  }
  /// Reports the start or the end of every fight against this boss until it is beaten.
  void ReportBossStart(int bossId, TutorialSteps step);
  void ReportBossEnd(int bossId, TutorialSteps step);

  // These act at once; `script` has the same as steps.
  void TryStart();
  bool IsRunning() const;
  int Stage() const;
  bool HasReached(int stage) const;
  bool IsComplete() const { return HasReached(Lessons::kComplete); }
  void MarkStage(int stage);
  void Report(TutorialSteps step, const std::string& data = "") const;
  /// It counts as complete. After the controller's own `TutorialFailed` the stage stays, and it may start again.
  void TutorialFailed(const std::string& reason);

  UITutorial& main;
  Script script;

private:
  std::vector<Subscription> subscriptions;
};
