/*
 * Runs the change from one window to another as a routine spread over frames. For a new pair,
 * ScreenFadeInOut stops the change before it and picks the way: Morph when both windows have a
 * frame and the moving one is there, else CloseThenOpen. Either waits in Load while the old window
 * still stands, and hides it before the new one shows. A routine cut off by StopAll can't clear
 * expected, leaving and is_playing itself, so StopAll does.
 */
#include "ui/toolkit/dialogs/ScreenChanger.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Clock.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/dialogs/BackShadow.h"
#include "ui/toolkit/dialogs/UIFrame.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {

constexpr float kSmallest = 0.3f;  // part of its size to which a window shrinks

Ref<UIFrame> FrameOf(Object& window) { return window.GetBelow<UIFrame>(); }

/// The window's scale, and its fade if it is something that can fade: they go together.
GameTools::Tweens MovesOf(TweenScale& scale) {
  if (!scale.object().panel() && !scale.object().widget()) return {scale};
  TweenAlpha& fade = scale.object().GetOrAdd<TweenAlpha>();
  fade.from = 0;
  fade.to = 1;
  fade.duration = scale.duration;
  return {scale, fade};
}

void ShowWhole(Object& window) {
  window.scale = {1, 1};
  if (Ref<TweenAlpha> fade = window.Get<TweenAlpha>()) fade->ToEnd();
}

}  // namespace

bool ScreenChanger::IsPlaying() {
  auto changer = BuiltPanelOf<ScreenChanger>();
  // The deadline from Begin counts too: a routine that never reaches its end no longer counts as
  // playing once the real clock has passed it.
  return changer && changer->is_playing && Clock::Real() <= changer->is_playing_timer;
}

bool ScreenChanger::IsOpening(const Object& window) {
  auto changer = BuiltPanelOf<ScreenChanger>();
  return changer && changer->expected == &window;
}

bool ScreenChanger::IsLeaving(const Object& object) {
  auto changer = BuiltPanelOf<ScreenChanger>();
  return changer && changer->leaving && object.IsBelow(*changer->leaving);
}

// Leaves the windows as they are, perhaps half shrunk or not shown yet; putting that right is up
// to the caller, as in Keep.
void ScreenChanger::StopAll() {
  StopRoutines();
  expected = leaving = nullptr;
  if (Ref<PanelPool> panels = StateMachine::PanelPool())
    GameTools::SetObjActive(panels->GetBuilt<UIFakeFrame>(), false);
  is_playing = false;
}

void ScreenChanger::Begin(double seconds) {
  is_playing = true;
  is_playing_timer = Clock::Real() + seconds;
}

void ScreenChanger::ScreenFadeInOut(Ref<Object> last, Ref<Object> next) {
  auto changer = Instance();
  if (!changer) return;
  if (last == next) return changer->Keep(next);
  changer->StopAll();
  if (last && StateMachine::StateNext() == GameState::FightPvP) {
    // A tap or the back key on a window that is still fading would lead out of the fight.
    last->SetActive(false);
    last = nullptr;
  }
  if (last && next) {
    AudioManager::Play(AudioList::WindowOpen);
    if (FrameOf(*last) && FrameOf(*next) && UIFakeFrame::Instance()) {
      changer->Morph(last, next);
      return;
    }
  }
  ScreenCloseScreenOpen(last, next);
}

void ScreenChanger::Keep(const Ref<Object>& window) {
  if (!window) return StopAll(), BackShadow::Hide();
  // With no change running there is nothing to undo; otherwise the window may be on its way out,
  // and is played forward again.
  if (!is_playing) return;
  StopAll();
  GameTools::ProgressTweenAnimationForward({window->Get<TweenScale>(), window->Get<TweenAlpha>()});
}

void ScreenChanger::ScreenCloseScreenOpen(Ref<Object> last, Ref<Object> next) {
  auto changer = Instance();
  if (!changer || (!last && !next)) return;
  AudioManager::Play(AudioList::WindowOpen);
  changer->CloseThenOpen(last, next);
}

void ScreenChanger::UndoClosing(Object& window) {
  Ref<TweenScale> scale = window.Get<TweenScale>();
  // A start size of 0.3 is taken as the mark of the tween that ScaleOf adds; other tweens are left
  // alone, and so is one already playing forward.
  if (!scale || scale->from != Vec2{kSmallest, kSmallest} || (scale->IsPlaying() && scale->IsForward())) return;
  scale->PlayForward();
  if (Ref<TweenAlpha> fade = window.Get<TweenAlpha>()) fade->PlayForward();
}

TweenScale& ScreenChanger::ScaleOf(Object& window) {
  // A tween that the window brings keeps its own sizes and duration.
  if (Ref<TweenScale> own = window.Get<TweenScale>()) return *own;
  TweenScale& scale = window.Add<TweenScale>();
  scale.from = {kSmallest, kSmallest};
  scale.duration = main_speed;
  scale.curve = main_curve;
  return scale;
}

Task<> ScreenChanger::Load(Ref<Object> window) {
  if (!hooks.isReady) co_return;
  hooks.preLoad(*window);
  while (window && !hooks.isReady(*window)) co_await NextFrame();
}

Routine ScreenChanger::CloseThenOpen(Ref<Object> last, Ref<Object> next) {
  expected = next;
  if (!next) leaving = last;  // else it answers the back key until the next one can
  if (next) co_await Load(next);
  float closing = last ? ScaleOf(*last).duration : 0, opening = next ? ScaleOf(*next).duration : 0;
  // Begun after loading, whose length isn't known; two windows at 0.2 s each give 0.2 + 0.2 + 0.5
  // = 0.9 s.
  Begin(closing + opening + 0.5);

  if (last) {
    GameTools::JustPlayTweenAnimationReverse(MovesOf(ScaleOf(*last)));
    co_await Seconds{closing};
    GameTools::SetObjActive(last, false);
    leaving = nullptr;
    // Made whole once it is hidden, so that the jump in size isn't seen and a later showing
    // doesn't start from a shrunk window.
    if (last) ShowWhole(*last);
  }
  if (!next) {
    BackShadow::Hide();
    is_playing = false;
    co_return;
  }
  // Put at the start of its tweens before it shows, or it would stand there whole during the two
  // frames waited below.
  GameTools::SetTweensToNull(true, MovesOf(ScaleOf(*next)));
  GameTools::SetObjActive(std::exchange(expected, nullptr));
  BackShadow::AdjustToLower(next);
  // The window fills itself first.
  co_await NextFrame();
  co_await NextFrame();
  if (next) GameTools::JustPlayTweenAnimationForward(MovesOf(ScaleOf(*next)));
  is_playing = false;
}

Routine ScreenChanger::Morph(Ref<Object> last, Ref<Object> next) {
  Ref<UIFrame> from = FrameOf(*last), to = FrameOf(*next);
  Ref<UIFakeFrame> moving = UIFakeFrame::Instance();
  expected = next;
  co_await Load(next);
  co_await Load(moving->object());
  float fade = moving->fader().duration;
  // The extra second is for the frame's move and the frames waited; a fade of 0.2 s gives 1.4 s.
  Begin(2 * fade + 1);

  moving->StandAs(*from);
  moving->SetButtons(to->showButtons);
  moving->SetHeader(from->withHeader && to->withHeader);
  // A button shows when either window has it, and is marked as going when only the old one does.
  bool copyGoes = from->showCopyButton && !to->showCopyButton, chatGoes = from->showChatButtons && !to->showChatButtons;
  moving->SetCopyButton(copyGoes || to->showCopyButton, copyGoes);
  moving->SetChatButtons(chatGoes || to->showChatButtons, chatGoes);
  moving->SetActive(true);
  moving->fader().Restart();
  co_await Seconds{fade};

  GameTools::SetObjActive(last, false);
  moving->MoveTo(*from, *to);
  co_await Seconds{std::max(moving->frameTH().duration, moving->frameTW().duration)};

  GameTools::SetObjActive(std::exchange(expected, nullptr));
  BackShadow::AdjustToLower(next);
  // The new window doesn't grow here, so what an earlier, cut off closing left shrunk must be
  // undone at once.
  ShowWhole(*next);
  co_await NextFrame();
  co_await NextFrame();
  moving->fader().Restart(false);
  co_await Seconds{fade};
  moving->SetActive(false);
  is_playing = false;
}
