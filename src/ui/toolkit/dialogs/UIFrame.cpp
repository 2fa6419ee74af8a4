/*
 * Moves one shared frame between windows, so that it seems to turn from one into the next. Each
 * window's UIFrame tells the size and place wanted; UIFakeFrame takes them at once in StandAs or
 * glides there in MoveTo. Its copy and chat buttons fade through one common helper.
 */
#include "ui/toolkit/dialogs/UIFrame.h"

#include "engine/layout/Layout.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/objects/GameTools.h"

LAYOUT_COMPONENT(UIFrame)

namespace {
constexpr float kFadeSeconds = 0.15f;
}

Ref<UIFakeFrame> UIFakeFrame::Instance() { return PanelOf<UIFakeFrame>(); }

// The start and duration are set only when the tween is made; one already present is returned with
// its own values.
TweenAlpha& UIFakeFrame::fader() {
  if (Ref<TweenAlpha> present = object().Get<TweenAlpha>()) return *present;
  TweenAlpha& fade = object().Add<TweenAlpha>();
  fade.from = 0;
  fade.duration = kFadeSeconds;
  return fade;
}

void UIFakeFrame::SetButtons(bool state) {
  GameTools::SetObjActive(closeButton, state);
  GameTools::SetObjActive(returnButton, state);
}

void UIFakeFrame::SetHeader(bool state) { GameTools::SetObjActive(header, state); }

void UIFakeFrame::SetCopyButton(bool state, bool fadeAnimation) { Fade(*copyButton, state, fadeAnimation, 0.3f); }

void UIFakeFrame::SetChatButtons(bool state, bool fadeAnimation) {
  Fade(*chatButtons, state, fadeAnimation, fadeAnimation ? 0.3f : 0.2f);
}

// `state` alone decides whether the object is active, `out` only the direction. To be seen going
// out, a button needs both true, since a false `state` switches it off before the fade starts.
void UIFakeFrame::Fade(Object& button, bool state, bool out, float delay) {
  TweenAlpha& fade = button.GetOrAdd<TweenAlpha>();
  fade.SetEnabled(false);
  GameTools::SetObjActive(button, state);
  fade.from = out ? 1 : 0;
  fade.to = out ? 0 : 1;
  fade.delay = delay;
  fade.Restart();
}

void UIFakeFrame::StandAs(const UIFrame& window) {
  frame->SetSize(window.Frame().Width(), window.Frame().Height());
  frame->object().position = window.Place();
}

void UIFakeFrame::MoveTo(const UIFrame& last, const UIFrame& next) {
  frameTP().from = last.Place();
  frameTP().to = next.Place();
  frameTH().from = last.Frame().Height();
  frameTH().to = next.Frame().Height();
  frameTW().from = last.Frame().Width();
  frameTW().to = next.Frame().Width();
  GameTools::JustPlayTweenAnimationForward({frameTP(), frameTH(), frameTW()});
}

void UISceneFrame::Show() {
  for (const Ref<Object>& frame : Frames) GameTools::SetObjActive(frame);
}
void UISceneFrame::Hide() {
  for (const Ref<Object>& frame : Frames) GameTools::SetObjActive(frame, false);
}
