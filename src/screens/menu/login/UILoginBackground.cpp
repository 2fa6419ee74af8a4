#include "screens/menu/login/UILoginBackground.h"

#include <algorithm>
#include <vector>

#include "base/Format.h"
#include "data/Conf.h"
#include "engine/scene/Clock.h"
#include "net/Queue.h"
#include "screens/menu/login/UILogin.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {

/// Parts of a screen that are away for as long as this lives.
struct Hidden {
  std::vector<Ref<Object>> parts;

  ~Hidden() {
    for (const Ref<Object>& part : parts) GameTools::SetObjActive(part);
  }
  void Add(const Ref<Object>& part) {
    part->SetActive(false);
    parts.push_back(part);
  }
};

}  // namespace

void UILoginBackground::OnCreated() {
  version->SetText(Format("V. {0} {1}", Conf::Version(), Conf::isReleaseVersion() ? "" : "TEST"));
}

Routine UILoginBackground::Loading() {
  constexpr float kSeconds = 2;
  Hidden hidden;
  if (auto login = PanelOf<UILogin>())
    for (const Ref<Object>& part : login->object().Children())
      if (part != &object() && part->IsActive()) hidden.Add(part);
  loading_bar->SetValue(0);
  loading_bar->SetActive(true);
  Queue(RequestTypes::BaseData);
  for (float left = kSeconds; left > 0;) {
    left = std::max(0.f, left - static_cast<float>(Clock::Delta()));
    loading_bar->SetValue(1 - left / kSeconds);
    loading_text->SetText(Format(Loc::Get("Загружаем игру"), static_cast<int>(loading_bar->Value() * 100)));
    co_await NextFrame();
  }
}
