#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

/// One step of a reward or a tutorial. A timer that may outlive the step's turn holds it by `shared_from_this`.
class RewardAnimationState : public std::enable_shared_from_this<RewardAnimationState> {
public:
  virtual ~RewardAnimationState() = default;

  virtual void Play() {}
  /// The player tapped; also after the step is complete, until the next one starts.
  virtual void Skip() {}
  /// Asked right after `Play`, then every frame.
  virtual bool IsComplete() const = 0;
  /// Nothing more will happen until the player taps; the reward screen tells him so.
  virtual bool WaitsForATap() const { return false; }

  std::string Tag;  // to find it by
};

/// Plays steps one after another. Its owner calls `Update` every frame and passes taps on to `Skip`. A step may clear
/// and refill the queue while it plays.
///
///     queue.Add<RA_Wait>(0.5f, true);
class RewardAnimationQueue {
public:
  using Step = std::shared_ptr<RewardAnimationState>;
  using Steps = std::deque<Step>;

  /// The callback runs in every frame in which nothing is left to play.
  explicit RewardAnimationQueue(std::function<void()> onCloseReward = {}) : cbOnCloseReward(std::move(onCloseReward)) {}

  void Add(Step animation) { animation_states.push_back(std::move(animation)); }
  void Add(const Steps& animations);
  template <class T, class... Args>
  T& Add(Args&&... args) {
    auto step = std::make_shared<T>(std::forward<Args>(args)...);
    Add(step);
    return *step;
  }
  /// Also forgets the current step, whose widgets stay as they are.
  void Clear();

  void Update();
  void Next();
  void Skip();
  void OnCloseReward();

  const Steps& Waiting() const { return animation_states; }
  /// The step that was started last; none after `Clear`.
  RewardAnimationState* Current() const { return animation_current.get(); }

  /// Among the waiting steps, of exactly this class.
  template <class T>
  T* FindLastOfType() const {
    for (auto step = animation_states.rbegin(); step != animation_states.rend(); ++step)
      if (Is<T>(step->get())) return static_cast<T*>(step->get());
    return nullptr;
  }
  template <class T>
  std::vector<T*> FindAllOfTypeWithTag(std::string_view tag) const {
    std::vector<T*> found;
    for (const Step& step : animation_states)
      if (Is<T>(step.get()) && step->Tag == tag) found.push_back(static_cast<T*>(step.get()));
    return found;
  }
  template <class... T>
  static bool Is(const RewardAnimationState* step) {
    return step && ((typeid(*step) == typeid(T)) || ...);
  }

  /// The classes of the waiting steps.
  std::vector<std::string> Names() const;
  void LogAnimations() const;

private:
  bool IsBusy() const;

  Steps animation_states;
  Step animation_current;
  std::function<void()> cbOnCloseReward;
};
