#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/Format.h"
#include "data/Lessons.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Sprite.h"
#include "shell/AnalyticManager.h"
#include "shell/GameState.h"
#include "text/Loc.h"
#include "tutorial/TutorialRequests.h"
#include "tutorial/overlay/Holes.h"

class RewardAnimationState;
class UITutorial;
struct ResourceSequence;

/// Writes a lesson: every call adds steps (TutorialActions.h) to the end of the controller's queue. Arguments are read
/// now, while the steps play later: what depends on a later moment goes into `Until` or `Run`.
///
///     script.Block().Blur().ShowNarrator().Say("tutorial_2_fight").Tap();
///     script.Press(MakeHole({.target = button, .size = {100, 100}, .action = [=] { screen->OnClose(); }}));
class Script {
public:
  using Action = std::function<void()>;
  using Condition = std::function<bool()>;

  Script(UITutorial& main, Lesson lesson) : main(main), lesson(lesson) {}

  Script& Add(std::shared_ptr<RewardAnimationState> step);

  // The screen below.
  Script& Block();
  Script& Unblock();
  Script& Blur();
  Script& Unblur();
  Script& UnblurAtOnce();
  Script& BlurAlpha(float alpha);
  /// The fight's banner above the overlay, or back in its place.
  Script& CentralText(bool isUp);

  // Waits.
  Script& Wait(float seconds);
  Script& WaitOrTap(float seconds);
  /// For a tap anywhere.
  Script& Tap();
  Script& TapIn(const Hole& hole);
  /// Behind the blocker, the controller gives up on a condition that stays false for long.
  Script& Until(Condition condition);
  /// Until its screen shows, with all its pictures.
  Script& UntilState(GameState state);
  /// Until the panel of this name has its pictures.
  Script& UntilReady(std::string panel);

  // The narrator.
  Script& NarratorAt(Vec2 figure, Vec2 bubble);
  Script& NarratorAtBase();
  Script& ShowNarrator();
  /// Figure and text.
  Script& HideNarrator();
  Script& HideFigure();
  Script& SayText(std::string text);
  Script& Say(const std::string& key) { return SayText(Loc::Get(key)); }
  template <class... Values>
  Script& Say(const std::string& key, const Values&... values) {
    return SayText(Format(Loc::Get(key), values...));
  }
  Script& Unsay();
  /// After a pause the narrator appears and says these, with a tap between two; the last one stays.
  Script& Narrate(const std::vector<std::string>& keys, Vec2 figure, Vec2 bubble);

  // Holes and the hand.
  Script& Open(const Hole& hole);
  Script& Close(const Hole& hole);
  Script& CloseAll();
  Script& Hand(TutorialTarget target, Vec2 offset = {}, Mirror flip = Mirror::None);
  Script& HideHand();
  /// Opens the hole, points at its target and waits for the tap in it.
  Script& PointAt(const Hole& hole, Vec2 handOffset = {}, Mirror flip = Mirror::None);
  /// The same; then all holes close and the hand goes.
  Script& Press(const Hole& hole, Vec2 handOffset = {}, Mirror flip = Mirror::None);
  Script& FakeFrame(TutorialTarget target, Vec2 size, Vec2 offset, Action onClose);
  Script& HideFakeFrame();
  Script& SelectSpell();

  // Rewards.
  Script& ChestReward(TutorialRewardID id, const ResourceSequence& sequence);
  Script& NarratorResources(TutorialRewardID id);
  /// The same, and the header stands above the overlay while they fly.
  Script& NarratorGift(TutorialRewardID id);
  Script& SquadEvolutionUp(TutorialRewardID id);
  Script& SquadQualityUp(TutorialRewardID id);

  // The lesson itself.
  Script& Run(Action action);
  /// Begins a routine that ends when the controller resets: `Start([this] { return WaitCrit(); })`.
  Script& Start(std::function<Task<>()> routine);
  Script& Save(int stage);
  Script& Report(TutorialSteps step, std::string data = "");
  Script& Finish();
  /// Leaves the overlay as it is, for the lesson that follows.
  Script& HandOver();
  /// Ends it without a stage and without an event.
  Script& Reset();

private:
  template <class Step, class... Args>
  Script& Make(Args&&... args);

  UITutorial& main;
  Lesson lesson;
};

/// The runs of steps that several lessons share. Texts are in the player's language already.
struct TutorialAnimationTool {
  static void ShowNarrator(UITutorial& main, const std::vector<std::string>& texts, Vec2 narratorPos, Vec2 bubblePos);
  static void ShowNarrator(UITutorial& main, const std::string& text, Vec2 narratorPos, Vec2 bubblePos);
  static void HideNarrator(UITutorial& main);
  static void InsertNarratorSplitter(UITutorial& main);
  static void PushPlayerToFooterShop(UITutorial& main, const std::vector<std::string>& narratorText);
  static void FromShopToExploration(UITutorial& main);
};
