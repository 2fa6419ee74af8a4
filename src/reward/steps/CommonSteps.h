/*
 * Declares the small steps from which a reward sequence is put together: waits, sounds, lights,
 * footer, safe and chest. Those derived from CueStep hand it a callback and are built long before
 * they play, so whatever they refer to, above all the screen, must still exist then. Classes are
 * used where a step keeps data of its own that may change until it plays, or where it lasts and
 * has to answer IsComplete.
 */
#pragma once

#include <string>

#include "data/Chest.h"
#include "reward/steps/StageStep.h"
#include "reward/widgets/RewardBackdrop.h"

// Named only inside Ref here, so the headers of these widgets needn't be included.
class UIResourcesReward;
class UIRewardChest;

// Time, sound and callbacks -------------------------------------------------------------------------------------------

/// Holds the queue for real seconds; a very long one that allows it waits for a tap.
class RA_Wait : public RewardAnimationState {
public:
  // Skipping is allowed unless the caller forbids it, so by default a tap cuts the wait short.
  explicit RA_Wait(float time, bool allow_skip = true) : delta(time), allow_skip(allow_skip) {}
  void Play() override;
  void Skip() override;
  bool IsComplete() const override;
  // The limit is exclusive: a wait of 60 or less can be skipped but doesn't ask for a tap, while
  // one of 61 does.
  bool WaitsForATap() const override { return allow_skip && delta > 60; }

private:
  // The length in seconds, and the moment on the real clock at which the wait ends. Play sets that
  // moment: with a length of 3, played at 500, it is 503. Before Play it is 0, which already
  // counts as over.
  double delta, timer = 0;
  bool allow_skip;
};

// Runs any callback in its turn. The screen is accepted but not passed on, so the callback has to
// capture it if it needs it.
struct RA_Delegate : CueStep {
  RA_Delegate(UIReward_v03&, std::function<void()> callback) : CueStep(std::move(callback)) {}
};
struct RA_SetAudioBackground : CueStep {
  explicit RA_SetAudioBackground(std::string clip_name);
};
struct RA_SetAudioClip : CueStep {
  explicit RA_SetAudioClip(std::string clip_name);
};

// The stage and its lights --------------------------------------------------------------------------------------------

/// Every widget goes back to its start.
struct RA_Clear : CueStep {
  explicit RA_Clear(UIReward_v03& screen);
};
/// Takes away what the last chest or card has left.
struct RA_PrepareToShow : CueStep {
  explicit RA_PrepareToShow(UIReward_v03& screen);
};

// Shows or hides the gradient, after giving it the look held at that moment.
class RA_SetBackgroundGradient : public CueStep {
public:
  RA_SetBackgroundGradient(UIReward_v03& screen, bool show, bool animate);
  // Call this before the step plays; later changes have no effect on the screen.
  void SetCustomBackgroundGradient(Color mainColor, Color upGradient, Color bottomGradient, int topGradientHeight,
                                   int bottomGradientHeight) {
    look = {mainColor, upGradient, bottomGradient, topGradientHeight, bottomGradientHeight};
  }

private:
  // Keeps its default values when no custom gradient is set.
  UIRewardBackgroundGradient::Look look;
};

// Lights the glow behind a reward and plays the big radiance at a fixed place.
struct RA_BackGlow : CueStep {
  explicit RA_BackGlow(UIReward_v03& screen);
};
struct RA_BlackBack : CueStep {
  explicit RA_BlackBack(UIReward_v03& screen);
};
struct RA_BlueGlow : CueStep {
  explicit RA_BlueGlow(UIReward_v03& screen);
};
// Restarts only the scale of the radiance; its position stays where an earlier step has put it.
struct RA_ResetBlueGlow : CueStep {
  explicit RA_ResetBlueGlow(UIReward_v03& screen);
};
// The shadow is centred across the screen; y_pos and height are all that a caller chooses.
struct RA_BottomShadow : CueStep {
  RA_BottomShadow(UIReward_v03& screen, float y_pos, int height);
};
// Victory and defeat have a shadow each, and just the one that fits is started.
struct RA_FightShadow : CueStep {
  RA_FightShadow(UIReward_v03& screen, bool is_victory);
};

// The footer ----------------------------------------------------------------------------------------------------------

struct RA_SetFooter : CueStep {
  RA_SetFooter(UIReward_v03& screen, RewardFooterController::FooterType type, bool is_animated);
};
/// Other buttons, whether the footer shows or not.
struct RA_ChangeFooter : CueStep {
  RA_ChangeFooter(UIReward_v03& screen, RewardFooterController::FooterType type);
};
// Used in pairs: a step with is_save keeps the current footer, and a later one without it brings
// that footer back.
struct RA_FooterSaver : CueStep {
  RA_FooterSaver(UIReward_v03& screen, bool is_save, bool isAnimatedLoad);
};
// is_animated counts in both directions, for coming in and for going away.
struct RA_ShowHideFooter : CueStep {
  RA_ShowHideFooter(UIReward_v03& screen, bool show, bool is_animated);
};
// Only sets the type of the footer; a hidden one needs RA_ShowHideFooter to be seen.
struct RA_SkipBustersButton : RA_ChangeFooter {
  explicit RA_SkipBustersButton(UIReward_v03& screen) : RA_ChangeFooter(screen, RewardFooterController::BoostersSkip) {}
};
struct RA_SkipGachaButton : RA_ChangeFooter {
  explicit RA_SkipGachaButton(UIReward_v03& screen) : RA_ChangeFooter(screen, RewardFooterController::GachaSkip) {}
};

// The safe ------------------------------------------------------------------------------------------------------------

/// One of the safe's animations, by its number from 1 to 13.
struct RA_Safe : CueStep {
  RA_Safe(UIReward_v03& screen, int data, int idAnim, Ref<UIResourcesReward> uiReward = nullptr,
          Ref<UIResourcesReward> uiNewReward = nullptr);
};
struct RA_Safe_Hide : CueStep {
  explicit RA_Safe_Hide(UIReward_v03& screen);
};
struct RA_SefeBackground : CueStep {
  RA_SefeBackground(UIReward_v03& screen, Ref<UIResourcesReward> uiReward, Ref<Object> background = nullptr);
};
struct RA_SefeBackground_Hide : CueStep {
  explicit RA_SefeBackground_Hide(UIReward_v03& screen);
};

// The chest -----------------------------------------------------------------------------------------------------------

/// Waits until the chest has landed; a tap hurries it.
class RA_JumpingChest : public StageStep {
public:
  // The chest is handed in and needn't be the screen's own; glow is on unless the caller turns it
  // off.
  RA_JumpingChest(UIReward_v03& screen, Ref<UIRewardChest> chest, float delay, bool useGlow = true)
      : StageStep(screen), chest(std::move(chest)), delay(delay), useGlow(useGlow) {}
  void Skip() override;
  // Asks the chest itself, so is_complete plays no part in this step.
  bool IsComplete() const override;

private:
  void Begin() override;
  Ref<UIRewardChest> chest;
  // Handed on to the chest's jump; the step starts no timer for it.
  float delay;
  bool useGlow;
};

struct RA_ShowChest : CueStep {
  explicit RA_ShowChest(UIReward_v03& screen);
};
struct RA_HideChest : CueStep {
  explicit RA_HideChest(UIReward_v03& screen);
};
// Opens the chest and also spends one of its items, so the counter has to be set by an earlier
// step.
struct RA_OpenChest : CueStep {
  explicit RA_OpenChest(UIReward_v03& screen);
};

class RA_SetChestCounter : public CueStep {
public:
  RA_SetChestCounter(UIReward_v03& screen, int counter);
  /// While the sequence is being built.
  void AddCounter(int delta) { counter += delta; }

private:
  // Read when the step plays, which is why AddCounter can still raise it after the step has been
  // queued.
  int counter;
};

struct RA_SetChestType : CueStep {
  RA_SetChestType(UIReward_v03& screen, Chest type);
};
// Must be queued ahead of the movement it is meant for; pos_z has no effect.
struct RA_SetChestTargetPosition : CueStep {
  RA_SetChestTargetPosition(UIReward_v03& screen, float pos_x, float pos_y, float pos_z = 0);
};
/// Remembers the chest's kind under a name, or brings that kind back.
struct RA_ChestCollection : CueStep {
  // The same id has to be used for saving and for bringing back, with the saving step earlier in
  // the queue.
  RA_ChestCollection(UIReward_v03& screen, bool is_save, std::string id);
};
