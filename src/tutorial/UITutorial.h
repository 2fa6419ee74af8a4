#pragma once

#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "reward/screen/RewardAnimationQueue.h"
#include "tutorial/TutorialBase.h"
#include "tutorial/overlay/Holes.h"
#include "tutorial/overlay/Narrator.h"
#include "tutorial/overlay/Pointers.h"

class TutorialExceptionsHandler;
class TutorialWatchdog;
class UITutorialAdminPanel;

/// The overlay above all screens, and the one lesson that plays on it. It holds all lessons, and plays their steps one
/// after another. Progress isn't kept here: a reset never changes a stage.
class UITutorial : public Component {
public:
  static constexpr int kRaisedHeaderDepth = 5005, kRaisedCentralTextDepth = 5003;

  Ref<UITutorialShadow> shadow;
  Ref<UITutorialNarrator> narrator;
  Ref<UITutorialNameScroll> nameScroll;
  Ref<UITutorialHand> hand;
  Ref<UITutorialSkipButton> skipButton;
  Ref<Object> blockCollider;  // takes every tap beside the holes; a button, so that a hasty one skips no talk
  Ref<TutorialFakeFrame> fake_frame;
  FIELDS(UITutorial, shadow, narrator, nameScroll, hand, skipButton, blockCollider, fake_frame, OnSkip, OnSkipTutorial,
         ON_ADMINTutorial)
  std::vector<Ref<UITutorialHighlightHole>> highlightHoles;

  UITutorial();
  ~UITutorial() override;
  void OnCreated() override;
  void OnFrame() override;
  /// A reward has the screen to itself, whatever the lesson has come to: what can't be seen takes no taps.
  void OnLateFrame() override;
  void OnDestroyed() override;

  /// None while no lesson runs.
  static TutorialBase* CurrentTutorial() { return current; }
  template <class T>
  static bool CurrentTutorialIs() {
    return current && typeid(*current) == typeid(T);
  }

  /// Dropped while another one runs.
  void TryStartTutorial(TutorialBase& tutor);
  void AddAnim(RewardAnimationQueue::Step anim) { animationQueue.Add(std::move(anim)); }
  /// Runs a lesson's routine until the next reset.
  Routine Start(Task<> routine);
  /// The step that was started last, and whether a tap anywhere is what it waits for.
  const RewardAnimationState* CurrentStep() const { return animationQueue.Current(); }
  bool WaitsForTapAnywhere() const;

  /// Ends whatever runs, and clears the overlay.
  void Reset();
  /// Ends the lesson, and leaves overlay and steps as they are.
  void ClearTutorial();
  void TutorialFailed(TutorialBase* tutorial, const std::string& reason);
  /// Reports a milestone, unless its lesson was skipped. It finishes nothing.
  static void TutorialFinish(int index, TutorialSteps step, const std::string& data = "");

  UITutorialHighlightHole& SetHighlight(const Hole& hlSettings);
  /// None closes all.
  void RestoreHighlight(const Hole& hole);

  /// A tap beside the holes.
  void OnSkip() {
    if (!narrator->IsTextNew()) animationQueue.Skip();
  }
  /// Asks, then skips this lesson and all later ones. Not in release builds, like the administrator's panel.
  void OnSkipTutorial();
  void ON_ADMINTutorial();

private:
  static void SetCurrentTutorial(TutorialBase* tutor);
  UITutorialHighlightHole& AddHole(UITutorialHighlightHole::Form form);

  static inline TutorialBase* current = nullptr;
  RewardAnimationQueue animationQueue;
  std::vector<std::unique_ptr<TutorialBase>> lessons;
  std::unique_ptr<TutorialExceptionsHandler> exceptionsHandler;
  std::unique_ptr<TutorialWatchdog> watchdog;
  Ref<UITutorialAdminPanel> adminPanel;  // built when it is first opened
};
