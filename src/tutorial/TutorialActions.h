#pragma once

// The steps of which lessons are made. Lessons write them through `Script`.

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "data/Chest.h"
#include "data/DataPool.h"
#include "reward/screen/RewardAnimationQueue.h"
#include "reward/screen/RewardSource.h"
#include "reward/widgets/UIRewardsController.h"
#include "tutorial/TutorialHistory.h"
#include "tutorial/UITutorial.h"

// Steps that wait.

/// By the real clock.
class TA_Wait : public RewardAnimationState {
public:
  TA_Wait(float time, bool withSkip) : time(time), withSkip(withSkip) {}
  void Play() override;
  void Skip() override;
  bool IsComplete() const override;

private:
  float time;
  bool withSkip;
  double deadline = 0;
};

class TA_WaitClick : public RewardAnimationState {
public:
  /// For a tap anywhere.
  TA_WaitClick() = default;
  /// For one in this hole, after the hole's own action. It counts from now on, unless the hole has `DontHandleClick`.
  explicit TA_WaitClick(Hole hlSettings);
  void Play() override;
  void Skip() override;
  bool IsComplete() const override { return *wasTapped; }
  bool WaitsForATap() const override { return !hole && !*wasTapped; }
  void JustComplete() { *wasTapped = true; }

private:
  Hole hole;
  std::shared_ptr<bool> wasTapped = std::make_shared<bool>(false);  // the hole's action may outlive the step
};

class TA_WaitUntilCondition : public RewardAnimationState {
public:
  explicit TA_WaitUntilCondition(std::function<bool()> condition) : condition(std::move(condition)) {}
  void Play() override;
  bool IsComplete() const override { return isMet || (isMet = condition()); }

private:
  std::function<bool()> condition;
  mutable bool isMet = false;  // the queue asks its last step again when more are added
};

// Steps that are complete at once.

class TA_Custom : public RewardAnimationState {
public:
  explicit TA_Custom(std::function<void()> action) : action(std::move(action)) {}
  void Play() override {
    if (action) action();
  }
  bool IsComplete() const override { return true; }

private:
  std::function<void()> action;
};

/// One that changes the overlay.
class TA_OnOverlay : public RewardAnimationState {
public:
  explicit TA_OnOverlay(UITutorial& screen) : screen(screen) {}
  bool IsComplete() const override { return true; }

protected:
  UITutorial& screen;
};

/// The lesson fails when the hole's target is gone.
class TA_Highlight : public TA_OnOverlay {
public:
  TA_Highlight(UITutorial& screen, Hole hlSettings) : TA_OnOverlay(screen), settings(std::move(hlSettings)) {}
  void Play() override;
  Ref<UITutorialHighlightHole> GetHighlightHole() const { return opened; }

private:
  Hole settings;
  Ref<UITutorialHighlightHole> opened;
};

/// A hole around the spells that are offered, and a hidden one on each.
class TA_SelectSpell : public TA_OnOverlay {
public:
  using TA_OnOverlay::TA_OnOverlay;
  void Play() override;
  Ref<UITutorialHighlightHole> GetHighlightHole() const { return opened; }

private:
  Ref<UITutorialHighlightHole> opened;
};

struct TA_HighlightReset : TA_Custom {
  TA_HighlightReset(UITutorial& screen, Hole hlSettings);
};
/// Without a target the offset is its place.
struct TA_Hand : TA_Custom {
  TA_Hand(UITutorial& screen, TutorialTarget target, Vec2 offset, Mirror flip = Mirror::None);
};
struct TA_HandHide : TA_Custom {
  explicit TA_HandHide(UITutorial& screen);
};
struct TA_NarratorShow : TA_Custom {
  explicit TA_NarratorShow(UITutorial& screen);
};
struct TA_NarratorHide : TA_Custom {
  explicit TA_NarratorHide(UITutorial& screen);
};
struct TA_NarratorTextShow : TA_Custom {
  TA_NarratorTextShow(UITutorial& screen, std::string text);
};
struct TA_NarratorTextHide : TA_Custom {
  explicit TA_NarratorTextHide(UITutorial& screen);
};
struct TA_SetNarratorPos : TA_Custom {
  TA_SetNarratorPos(UITutorial& screen, Vec2 position);
};
struct TA_SetNarratorTextPos : TA_Custom {
  TA_SetNarratorTextPos(UITutorial& screen, Vec2 position);
};
struct TA_NameScrollShow : TA_Custom {
  TA_NameScrollShow(UITutorial& screen, std::function<void()> onOk);
};
struct TA_NameScrollHide : TA_Custom {
  explicit TA_NameScrollHide(UITutorial& screen);
};
/// The skip button comes and goes with the blocker.
struct TA_SetBlockScreen : TA_Custom {
  TA_SetBlockScreen(UITutorial& screen, bool state);
};
struct TA_BlurBackground : TA_Custom {
  explicit TA_BlurBackground(UITutorial& screen);
};
struct TA_BlurOffBackground : TA_Custom {
  TA_BlurOffBackground(UITutorial& screen, bool immediate);
};
struct TA_BlurAlpha : TA_Custom {
  TA_BlurAlpha(UITutorial& main, float value);
};
struct TA_FakeFrame : TA_Custom {
  TA_FakeFrame(UITutorial& main, TutorialTarget target, Vec2 size, Vec2 offset, std::function<void()> OnClose);
};
struct TA_FakeFrameHide : TA_Custom {
  explicit TA_FakeFrameHide(UITutorial& main);
};
struct TA_FightCentralText : TA_Custom {
  explicit TA_FightCentralText(bool up);
};
struct TA_SaveStage : TA_Custom {
  TA_SaveStage(Lesson lesson, int stage);
};
/// With `softReset` the overlay and the steps behind this one stay.
struct TA_FinishTutorial : TA_Custom {
  TA_FinishTutorial(UITutorial& main, Lesson lesson, bool softReset = false);
};

// Steps that ask for a reward.

/// Complete when the answer has been handled. A request that the queue lost is made again, a few times; then the
/// lesson goes on without. An answer that comes after a reset still counts.
class TA_Reward : public RewardAnimationState {
public:
  void Play() override { screen.Start(Asking()); }
  bool IsComplete() const override { return isAnswered; }

protected:
  TA_Reward(UITutorial& screen, TutorialRewardID id, std::string filter)
      : screen(screen), id(id), filter(std::move(filter)) {}
  /// When its turn in the request queue has come.
  virtual void Send() = 0;

  UITutorial& screen;
  TutorialRewardID id;
  bool isAnswered = false;

private:
  Task<> Asking();

  std::string filter;
};

/// One of goods; `show` isn't called when the server gives none.
class TA_GoodsReward : public TA_Reward {
public:
  TA_GoodsReward(UITutorial& screen, TutorialRewardID id, TutorialRewardRequest::Callback show)
      : TA_Reward(screen, id, TutorialRewardRequest::FilterOf(id)), show(std::move(show)) {}

private:
  void Send() override;

  TutorialRewardRequest::Callback show;
};

struct TA_ChestReward : TA_GoodsReward {
  TA_ChestReward(UITutorial& screen, TutorialRewardID id, const ResourceSequence& sequence);
  /// On the reward screen, out of a chest; a free one unless said otherwise.
  static void PlayAsChest(std::shared_ptr<RewardData> reward, const ResourceSequence& sequence = {},
                          RewardSource source = RewardSource::FreeChest, std::optional<Chest> chest = {});
};

/// Gold and silver fly from the narrator to the header.
struct TA_NarratorResources : TA_GoodsReward {
  TA_NarratorResources(UITutorial& screen, TutorialRewardID id);
};

/// The server improves cards of the squad, and the collection shows it.
class TA_SquadUp : public TA_Reward {
protected:
  using TA_Reward::TA_Reward;
  virtual void Improve(DataPool::CardDataShort& card, const JSONObject& told) const = 0;
  virtual void Show(std::vector<DataPool::Card> cards) const = 0;

private:
  void Send() override;
  void Apply(const JSONObject& reward) const;
};

class TA_SquadEvolutionUp : public TA_SquadUp {
public:
  TA_SquadEvolutionUp(UITutorial& screen, TutorialRewardID id)
      : TA_SquadUp(screen, id, "tutorial_squad_evolution_up") {}

private:
  void Improve(DataPool::CardDataShort& card, const JSONObject& told) const override;
  void Show(std::vector<DataPool::Card> cards) const override;
};

class TA_SquadQualityUp : public TA_SquadUp {
public:
  TA_SquadQualityUp(UITutorial& screen, TutorialRewardID id) : TA_SquadUp(screen, id, "tutorial_squad_quality_up") {}

private:
  void Improve(DataPool::CardDataShort& card, const JSONObject& told) const override;
  void Show(std::vector<DataPool::Card> cards) const override;
};
