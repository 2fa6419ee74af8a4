// A tester lets time pass.

#include "practice/Area.h"

namespace practice {
namespace {

constexpr int kLongestShift = 366 * 24 * 3600;

void ShiftTime(Call& call) {
  call.game.Shift(call.question.Number("time", 0, kLongestShift));
  Area::Each(&Hooks::asTimePasses, call.game);
  Area::Each(&Hooks::asTimePassesFor, call.player);
}

const Area clock{{{"/api/admin/timer", ShiftTime, Who::Tester}}};

}  // namespace
}  // namespace practice
