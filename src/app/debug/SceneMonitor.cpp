/*
 * Keeps a list with one row for each panel reported to it. Set finds or makes the row and colours
 * it by loading state; each row then checks every frame whether its panel shows, and counts down
 * to its own removal. In a release no instance exists, and the static calls return at once.
 */
#include "app/debug/SceneMonitor.h"

#include <algorithm>
#include <limits>

#include "data/Conf.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "shell/StateMachine.h"

namespace {

constexpr float kRowHeight = 28;
constexpr double kFreedRowStays = 10;
const Color kRed = Color::Hex(0xff0000), kGreen = Color::Hex(0x00ff00), kGrey = Color::Hex(0x808080),
            kMagenta = Color::Hex(0xff00ff);

}  // namespace

void SceneMonitor::Create(Object& parent) {
  if (!Conf::isReleaseVersion()) instance = parent.AddInactiveChild("SceneMonitor").Add<SceneMonitor>();
}

void SceneMonitor::Set(const std::string& scene_name, SceneState state) {
  if (!instance) return;
  auto& list = instance->list;
  auto found = std::ranges::find_if(list, [&](const auto& row) { return row->scene_name == scene_name; });
  if (found != list.end()) return (*found)->SetState(state);

  auto& row = Layout::Make<SceneMonitorIndicator>(*instance->list_root, "SceneMonitor", "indicator");
  row.object().name = row.scene_name = scene_name;
  row.text->SetText(scene_name);
  row.SetState(state);
  list.push_back(row);
  instance->LayOut();
}

void SceneMonitor::RemoveIndicator(const std::string& scene_name) {
  if (!instance) return;
  auto& list = instance->list;
  auto found = std::ranges::find_if(list, [&](const auto& row) { return row->scene_name == scene_name; });
  if (found == list.end()) return;
  (*found)->object().Destroy();
  list.erase(found);
  instance->LayOut();
}

void SceneMonitor::LayOut() {
  // Rows hang downwards from the root: the third, at index 2, sits at -56.
  for (std::size_t i = 0; i < list.size(); ++i) list[i]->object().position.y = -kRowHeight * static_cast<float>(i);
}

void SceneMonitorIndicator::SetState(SceneMonitor::SceneState state) {
  using enum SceneMonitor::SceneState;
  // Infinity less any frame time stays infinity, so just the rows of freed panels run out. Loading
  // the panel again in time rescues its row.
  life_time = state == Unload ? kFreedRowStays : std::numeric_limits<double>::infinity();
  state_indicator->color = state == LoadStart    ? kRed
                           : state == LoadFinish ? kGreen
                           : state == Unload     ? kGrey
                                                 : kMagenta;
}

void SceneMonitorIndicator::OnFrame() {
  Ref<PanelPool> panels = StateMachine::PanelPool();
  if (!panels || !PanelPool::IsAnnounced(scene_name)) is_shown_indicator->color = kMagenta;
  else is_shown_indicator->color = panels->IsShown(scene_name) ? kGreen : kRed;
  life_time -= Clock::Delta();
  // The name is passed as a copy because RemoveIndicator destroys this very row, whose member the
  // reference would otherwise point to.
  if (life_time <= 0) SceneMonitor::RemoveIndicator(std::string(scene_name));
}
