/*
 * Puts invisible covers over the game to catch touches, and blocks by making their objects active.
 * BlockScreen is switched directly or once a condition holds, BlockScreenAsking only directly, and
 * BlockScreenTimed also switches itself off when its time is up.
 */
#include "ui/toolkit/controls/BlockScreen.h"

#include "engine/scene/Clock.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Touch.h"
#include "shell/StateMachine.h"

namespace {

constexpr int kDepth = 5500;  // over all screens and lessons, below the common dialog

/// Catches every touch on the whole screen and shows nothing.
void CoverScreen(Object& object) {
  object.GetOrAdd<Panel>().depth = kDepth;
  Widget& cover = object.AddChild("cover").Add<Widget>();
  cover.SetSize(4000, 4000);
  cover.object().Add<Collider>();
}

}  // namespace

Ref<BlockScreen> BlockScreen::Instance() { return PanelOf<BlockScreen>(); }

void BlockScreen::OnCreated() { CoverScreen(object()); }

void BlockScreen::SetBlock(bool on) {
  auto blocker = Instance();
  if (!blocker) return;
  if (on) blocker->BlockOn();
  else blocker->BlockOff();
}

void BlockScreen::SetBlockWhenCondition(bool state, std::function<bool()> condition) {
  auto blocker = Instance();
  if (!blocker) return;
  // Ends an earlier wait, which could otherwise still apply its own state after this call.
  blocker->StopRoutines();
  blocker->ConditionWaiting(state, std::move(condition));
}

// The condition is tested before the first wait, so one that already holds costs no frame.
Routine BlockScreen::ConditionWaiting(bool state, std::function<bool()> condition) {
  while (!condition()) co_await NextFrame();
  SetBlock(state);
}

bool BlockScreenAsking::Is_blocked() {
  // No panel counts as not blocked.
  auto blocker = BuiltPanelOf<BlockScreenAsking>();
  return blocker && blocker->object().IsActive();
}

void BlockScreenAsking::SetBlock(bool on) {
  if (auto blocker = PanelOf<BlockScreenAsking>()) blocker->SetActive(on);
}

void BlockScreenAsking::OnCreated() { CoverScreen(object()); }

Ref<BlockScreenTimed> BlockScreenTimed::Instance() { return PanelOf<BlockScreenTimed>(); }

void BlockScreenTimed::OnCreated() { CoverScreen(object()); }

void BlockScreenTimed::SetBlock(bool on, float time) {
  auto blocker = Instance();
  if (!blocker) return;
  if (on) blocker->BlockOn(time);
  else blocker->BlockOff();
}

void BlockScreenTimed::LetNewPricesBeSeen() {
  SetBlock(true, 1);
  Touch::LetGo();
}

void BlockScreenTimed::BlockOn(float time) {
  object().SetActive(true);
  // A later call replaces the deadline and may bring it forward: a block of 5 begun at 10 ends at
  // 15, but a block of 1 begun at 11 moves the end to 12.
  timer = Clock::Real() + time;
}

void BlockScreenTimed::OnFrame() {
  if (timer <= Clock::Real()) BlockOff();
}
