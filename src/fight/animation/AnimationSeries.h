#pragma once

#include <deque>
#include <functional>

#include "engine/scene/Routine.h"

class UIFightCard;

/// The timeline of a fight: one thing happens, holds the others back for its time, then the next one comes. Only one
/// series runs at a time; another waits until that one is through.
class AnimationSeries : public Component {
public:
  using Action = std::function<void()>;

  struct AnimationData {
    Action action;
    float wait_for_next = 0;          // seconds
    std::function<bool()> condition;  // says no: left out, and its time too
    Action skipAction;                // may be cut short, by this
  };

  static inline bool AnimationInProcess = false;

  bool clean_on_enable = true;

  /// Lifts a card off the table by a part of the full height, or lays it back with 0.
  void AddAssendAnimation(UIFightCard& target, float progress, float time);
  void AddKickAnimation(UIFightCard& attacker, UIFightCard& defender, float time);
  void AddWait(float time) { Add({.wait_for_next = time}); }
  /// Before the running step with 0, right behind it with 1; a place that isn't there changes nothing.
  void InsertWait(int index, float time);
  void AddFreeAction(Action action, float time, Action skipAction = nullptr) {
    Add({std::move(action), time, nullptr, std::move(skipAction)});
  }
  void AddFreeAction(Action action, float time, std::function<bool()> condition, Action skipAction) {
    Add({std::move(action), time, std::move(condition), std::move(skipAction)});
  }

  /// Steps that are left, the running one included.
  int Count() const { return static_cast<int>(series.size()); }
  const AnimationData* GetLast() const { return series.empty() ? nullptr : &series.back(); }
  void Play() { Start(); }
  /// Ends the running step, if it allows that.
  void Skip();
  void Stop();

  void OnEnabled() override;
  void OnDisabled() override;

private:
  void Add(AnimationData item) { series.push_back(std::move(item)); }
  Routine Start();
  Routine Run();
  void Finish();

  std::deque<AnimationData> series;
  int runs = 0;            // a run that was stopped knows it by the next number
  bool isRunning = false;  // the flag for all was set here
};
