#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <utility>

#include "base/Cause.h"
#include "engine/scene/Component.h"

/// One running routine as the scheduler sees it.
struct RoutineState {
  enum class Wait : unsigned char { Frame, FrameEnd, GameTime, RealTime, Condition };

  std::coroutine_handle<> whole;    // the routine itself; null once it ended
  std::coroutine_handle<> current;  // what to resume: the routine, or a task that it waits for
  Component* owner = nullptr;
  std::size_t ownerIndex = 0;  // its place among the owner's routines
  std::function<bool()> condition;
  double until = 0;
  int since = 0;        // the frame in which it began to wait
  Cause::Shared cause;  // the player's deed that it follows from
  int holders = 0;
  Wait wait = Wait::Frame;
  bool running = true;
  bool stopped = false;

  explicit RoutineState(Component* owner);
  void Suspend(std::coroutine_handle<> at, Wait kind, double when = 0);
  void Resume();
  void Stop();
  void Ended();
  void Release() {
    if (--holders == 0) delete this;
  }
  bool CanRun() const;
  bool IsDue() const;
};

/// A wait of one of the kinds below.
template <RoutineState::Wait kind>
struct Pause {
  double seconds = 0;
  bool await_ready() const { return false; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> at) const {
    at.promise().state->Suspend(at, kind, seconds);
  }
  void await_resume() const {}
};

/// Waits until the next frame.
using NextFrame = Pause<RoutineState::Wait::Frame>;
/// Waits until this frame is about to be drawn, when all that it has shown stands in its place: for code that measures
/// what has just appeared, and moves it before anybody sees it.
using FrameEnd = Pause<RoutineState::Wait::FrameEnd>;
/// Waits for a time of the game; goes on in the first frame at or after it, never at once.
using Seconds = Pause<RoutineState::Wait::GameTime>;
/// The same by the real clock, which also runs while the game stands still.
using RealSeconds = Pause<RoutineState::Wait::RealTime>;

/// Waits until a condition holds; looks once a frame, from the next one on.
struct Until {
  std::function<bool()> condition;
  explicit Until(std::function<bool()> condition) : condition(std::move(condition)) {}
  bool await_ready() const { return false; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> at) {
    at.promise().state->condition = std::move(condition);
    at.promise().state->Suspend(at, RoutineState::Wait::Condition);
  }
  void await_resume() const {}
};

/// Any wait, for what acts by itself (a poll, a countdown) or goes on when the player has done something: what follows
/// is as new as the player's latest deed, and may change the screen. After any other wait a routine still follows from
/// the deed that began it.
///
///     co_await Afresh(RealSeconds{5});
template <class Wait>
struct Afresh : Wait {
  explicit Afresh(Wait wait) : Wait(std::move(wait)) {}
  void await_resume() const { Cause::Renew(); }
};

/// A stepwise piece of work, written as a coroutine. Calling it runs it at once up to its first wait; it then goes on
/// once a frame. A member function of a component belongs to that component: the routine ends for good when its
/// object is switched off or destroyed, and doesn't begin while it is off. Any other belongs to the game as a whole.
///
/// Write parameters by value, for whoever calls it may be gone after its first wait; a coroutine lambda loses its
/// captures.
class Routine {
public:
  /// What lives in the scene may come by reference; it is there as long as the routine's owner.
  template <class Parameter>
  static constexpr bool kMayTake =
      !std::is_reference_v<Parameter> || std::derived_from<std::remove_cvref_t<Parameter>, Living>;

  struct promise_type {
    RoutineState* state;

    promise_type() : state(new RoutineState(nullptr)) {}
    template <class Self, class... Args>
    explicit promise_type(Self& self, Args&...) : state(new RoutineState(OwnerOf(self))) {}
    ~promise_type() { state->Ended(); }

    template <class Self>
    static Component* OwnerOf(Self& self) {
      if constexpr (std::derived_from<std::remove_const_t<Self>, Component>)
        return const_cast<Component*>(static_cast<const Component*>(&self));
      else return nullptr;
    }

    Routine get_return_object() {
      state->whole = std::coroutine_handle<promise_type>::from_promise(*this);
      return Routine(state);
    }
    struct Begin {
      RoutineState* state;
      bool await_ready() const { return state->CanRun(); }
      void await_suspend(std::coroutine_handle<> at) const {
        state->stopped = true;
        state->Suspend(at, RoutineState::Wait::Frame);
      }
      void await_resume() const {}
    };
    Begin initial_suspend() { return {state}; }
    std::suspend_never final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception();
  };

  Routine() = default;
  Routine(const Routine& other) : state(other.state) {
    if (state) ++state->holders;
  }
  Routine(Routine&& other) noexcept : state(std::exchange(other.state, nullptr)) {}
  Routine& operator=(Routine other) noexcept {
    std::swap(state, other.state);
    return *this;
  }
  ~Routine() {
    if (state) state->Release();
  }

  /// A routine that stops itself still goes on to its next wait.
  void Stop() {
    if (state) state->Stop();
  }
  /// Also true for a routine that was never started.
  bool IsDone() const { return !state || !state->whole || state->stopped; }

  Until operator co_await() const {
    return Until([routine = *this] { return routine.IsDone(); });
  }

private:
  explicit Routine(RoutineState* state) : state(state) { ++state->holders; }
  RoutineState* state = nullptr;
};

template <class... Parameters>
struct std::coroutine_traits<Routine, Parameters...> {
  static_assert((Routine::kMayTake<Parameters> && ...),
                "a routine takes its parameters by value: they must outlast it");
  using promise_type = Routine::promise_type;
};

template <class T>
struct TaskResult {
  std::optional<T> result;
  void return_value(T value) { result.emplace(std::move(value)); }
  T Take() { return std::move(*result); }
};
template <>
struct TaskResult<void> {
  void return_void() {}
  void Take() {}
};

/// A step of a routine that may have a result: `Answer answer = co_await Ask(...)`. It runs as part of the routine
/// that waits for it and ends with it; its errors reach that routine.
template <class T = void>
class [[nodiscard]] Task {
public:
  struct promise_type : TaskResult<T> {
    RoutineState* state = nullptr;
    std::coroutine_handle<> then;
    std::exception_ptr error;

    Task get_return_object() { return Task(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() const noexcept { return {}; }
    struct Back {
      bool await_ready() const noexcept { return false; }
      std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> at) const noexcept {
        return at.promise().then;
      }
      void await_resume() const noexcept {}
    };
    Back final_suspend() const noexcept { return {}; }
    void unhandled_exception() { error = std::current_exception(); }
  };

  Task(Task&& other) noexcept : task(std::exchange(other.task, nullptr)) {}
  Task& operator=(Task&&) = delete;
  ~Task() {
    if (task) task.destroy();
  }

  bool await_ready() const { return false; }
  template <class Promise>
  std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> at) {
    task.promise().state = at.promise().state;
    task.promise().then = at;
    return task;
  }
  T await_resume() {
    if (task.promise().error) std::rethrow_exception(task.promise().error);
    return task.promise().Take();
  }

private:
  explicit Task(std::coroutine_handle<promise_type> task) : task(task) {}
  std::coroutine_handle<promise_type> task;
};

/// The frame's turns for routines; called by the scene.
namespace Routines {
void Step();
void EndFrame();
/// Frees what was stopped from inside itself.
void Clean();
/// Ends all of them, those of the game as a whole too.
void StopAll();
int Count();
}  // namespace Routines
