/*
 * Drives coroutines from one shared list. A wait stores in a RoutineState what to resume and when;
 * Step resumes those that are due, EndFrame those that wait for the frame's end, and both finish
 * with Clean. Stopping a coroutine that is running only marks it, and it is destroyed once it has
 * suspended. Its destruction or normal end reaches Ended through the promise's destructor, and
 * Clean then drops the entry.
 */
#include "engine/scene/Routine.h"

#include <vector>

#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"

namespace {

constexpr double kTolerance = 1e-6;  // a frame that is this much early counts as on time

/// Every routine from its start to its end, in the order in which they started. The list holds each one once.
std::vector<RoutineState*>& All() {
  static std::vector<RoutineState*> all;
  return all;
}

}  // namespace

// The first holder is the list itself, which lets go in Clean; a Routine handle counts as one
// more.
RoutineState::RoutineState(Component* owner) : owner(owner), holders(1) {
  All().push_back(this);
  if (!owner) return;
  ownerIndex = owner->routines.size();
  owner->routines.push_back(this);
}

bool RoutineState::CanRun() const { return !owner || owner->object().IsActiveInScene(); }

void RoutineState::Suspend(std::coroutine_handle<> at, Wait kind, double seconds) {
  current = at;
  wait = kind;
  since = Clock::FrameCount();
  cause = Cause::Share();
  // A wait of 0.5 seconds begun at 10.0 gives 10.499999, so a frame a hair before 10.5 still
  // counts.
  until = (kind == Wait::RealTime ? Clock::Real() : Clock::Now()) + seconds - kTolerance;
  running = false;
}

void RoutineState::Resume() {
  running = true;
  condition = nullptr;
  Cause::Following deed(cause);
  current.resume();
}

bool RoutineState::IsDue() const {
  // Even a wait of zero seconds begun in frame 7 isn't due before frame 8.
  if (Clock::FrameCount() <= since) return false;
  switch (wait) {
    case Wait::Frame: return true;
    case Wait::FrameEnd: return false;  // it has a turn of its own
    case Wait::GameTime: return Clock::Now() >= until;
    case Wait::RealTime: return Clock::Real() >= until;
    case Wait::Condition: return condition();
  }
  return true;
}

void RoutineState::Stop() {
  if (!whole || stopped) return;
  stopped = true;
  if (!running) whole.destroy();
}

void RoutineState::Ended() {
  whole = nullptr;
  if (!owner) return;
  auto& siblings = owner->routines;
  // The last sibling moves into the gap and learns its new index, so removal needs no search; the
  // order of siblings isn't kept.
  siblings[ownerIndex] = siblings.back();
  siblings[ownerIndex]->ownerIndex = ownerIndex;
  siblings.pop_back();
  owner = nullptr;
}

void Routine::promise_type::unhandled_exception() {
  ReportError(state->owner ? "a routine of " + state->owner->ClassName() : "a routine");
}

void Routines::Step() {
  auto& all = All();
  // Routines that start during the pass are appended beyond count and get their turn in a later
  // one.
  std::size_t count = all.size();
  for (std::size_t i = 0; i < count; ++i) {
    RoutineState& state = *all[i];
    if (!state.whole) continue;
    if (!state.stopped) {
      state.running = true;  // its own condition may stop it
      bool due = false;
      try {
        due = state.IsDue();
      } catch (...) {
        ReportError("the condition that a routine waits for");
        state.stopped = true;
      }
      if (due && !state.stopped) state.Resume();
      else state.running = false;
    }
    if (state.whole && state.stopped) state.whole.destroy();
  }
  Clean();
}

void Routines::EndFrame() {
  auto& all = All();
  for (std::size_t i = 0, count = all.size(); i < count; ++i)
    if (RoutineState& state = *all[i]; state.whole && !state.stopped && state.wait == RoutineState::Wait::FrameEnd)
      state.Resume();
  Clean();
}

void Routines::Clean() {
  auto& all = All();
  for (std::size_t i = 0; i < all.size(); ++i)
    if (all[i]->whole && all[i]->stopped && !all[i]->running) all[i]->whole.destroy();
  // A Routine handle may still ask IsDone, so the state is deleted only if the list was its last
  // holder.
  std::erase_if(all, [](RoutineState* state) {
    if (state->whole) return false;
    state->Release();
    return true;
  });
}

void Routines::StopAll() {
  auto& all = All();
  for (std::size_t i = 0; i < all.size(); ++i) all[i]->Stop();
  Clean();
}

int Routines::Count() {
  int count = 0;
  for (RoutineState* state : All()) count += state->whole && !state->stopped;
  return count;
}
