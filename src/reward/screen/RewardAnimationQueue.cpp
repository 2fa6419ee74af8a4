/*
 * Moves steps from the front of the waiting list into the current place and plays them, holding at
 * the first one that isn't complete. Steps that are complete at once are passed within the same
 * call, and when none is left the callback runs.
 */
#include "reward/screen/RewardAnimationQueue.h"

#include "engine/scene/Component.h"
#include "shell/Log.h"

void RewardAnimationQueue::Add(const Steps& animations) {
  animation_states.insert(animation_states.end(), animations.begin(), animations.end());
}

void RewardAnimationQueue::Clear() {
  animation_states.clear();
  animation_current = nullptr;
}

bool RewardAnimationQueue::IsBusy() const { return animation_current && !animation_current->IsComplete(); }

void RewardAnimationQueue::Update() { Next(); }

void RewardAnimationQueue::Next() {
  while (!IsBusy()) {
    if (animation_states.empty()) return OnCloseReward();
    // The local copy keeps the step alive if its own `Play` clears the queue and so resets
    // `animation_current`.
    Step step = animation_current = std::move(animation_states.front());
    animation_states.pop_front();
    // A null step ends only this call; the next one goes on with the step behind it.
    if (!step) return;
    step->Play();
  }
}

void RewardAnimationQueue::Skip() {
  if (Step step = animation_current) step->Skip();
}

void RewardAnimationQueue::OnCloseReward() {
  if (cbOnCloseReward) cbOnCloseReward();
}

std::vector<std::string> RewardAnimationQueue::Names() const {
  std::vector<std::string> names;
  for (const Step& step : animation_states)
    if (const RewardAnimationState* present = step.get()) names.push_back(TypeName(typeid(*present)));
  return names;
}

void RewardAnimationQueue::LogAnimations() const {
  for (const std::string& name : Names()) Log::Write("=== {0} ===", name);
}
