#pragma once

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <vector>

#include "engine/system/Window.h"
#include "harness/Driver.h"

/// For benchmarks: plays and draws frames, and keeps what each cost the processor, so that a busy machine doesn't
/// count.
class FrameTimes {
public:
  explicit FrameTimes(Driver& game) : game(game) {}

  /// Returns the frame's milliseconds.
  double Play() {
    double begin = Now();
    game.Frames(1);
    Window::Draw();
    return times.emplace_back(Now() - begin);
  }

  void Print(const char* name) {
    std::ranges::sort(times);
    std::printf("%-20s half of the frames in %.1f ms, 99 of 100 in %.1f ms, the slowest %.1f ms\n", name, At(0.5),
                At(0.99), At(1));
  }

  /// Milliseconds that this thread has worked.
  static double Now() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
  }

private:
  double At(double part) const { return times[static_cast<std::size_t>(part * static_cast<double>(times.size() - 1))]; }

  Driver& game;
  std::vector<double> times;
};
