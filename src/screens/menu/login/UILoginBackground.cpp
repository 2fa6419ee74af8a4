/*
 * Takes over the login screen with a bar that fills by the clock while the base data is requested;
 * it does not follow the answer.
 */
#include "screens/menu/login/UILoginBackground.h"

#include <algorithm>

#include "base/Format.h"
#include "data/Conf.h"
#include "engine/scene/Clock.h"
#include "net/Queue.h"
#include "screens/menu/login/UILogin.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

void UILoginBackground::OnCreated() {
  version->SetText(Format("V. {0} {1}", Conf::Version(), Conf::isReleaseVersion() ? "" : "TEST"));
}

Routine UILoginBackground::Loading() {
  constexpr float kSeconds = 2;
  // Leaves this object as the only active child of the login panel.
  for (const Ref<Object>& part : PanelOf<UILogin>()->object().Children()) part->SetActive(part == &object());
  loading_bar->SetValue(0);
  loading_bar->SetActive(true);
  Queue(RequestTypes::BaseData);
  for (float left = kSeconds; left > 0;) {
    // Held at 0 so that a long last frame ends on exactly 1; with 0.5 seconds left the bar stands
    // at 0.75.
    left = std::max(0.f, left - static_cast<float>(Clock::Delta()));
    loading_bar->SetValue(1 - left / kSeconds);
    loading_text->SetText(Format(Loc::Get("Загружаем игру"), static_cast<int>(loading_bar->Value() * 100)));
    co_await NextFrame();
  }
}
