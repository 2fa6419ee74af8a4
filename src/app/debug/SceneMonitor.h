#pragma once

#include <string>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"

class SceneMonitorIndicator;

/// For developers: lists the panels whose pictures were loaded or freed, and whether each of them shows. Test builds
/// have one, hidden until an administrator switches its object on.
class SceneMonitor : public Component {
public:
  enum class SceneState { Unknown, LoadStart, LoadFinish, Unload };

  Ref<Object> list_root;
  FIELDS(SceneMonitor, list_root)

  static void Create(Object& parent);
  /// None in a release.
  static inline Ref<SceneMonitor> instance;

  static void SceneStartLoad(const std::string& scene_name) { Set(scene_name, SceneState::LoadStart); }
  static void SceneFinishLoading(const std::string& scene_name) { Set(scene_name, SceneState::LoadFinish); }
  static void SceneUnload(const std::string& scene_name) { Set(scene_name, SceneState::Unload); }
  static void RemoveIndicator(const std::string& scene_name);

private:
  static void Set(const std::string& scene_name, SceneState state);
  void LayOut();

  std::vector<Ref<SceneMonitorIndicator>> list;  // the oldest first
};

/// One panel in the scene monitor. The row of a freed panel goes after ten seconds.
class SceneMonitorIndicator : public Component {
public:
  Ref<Label> text;
  Ref<Sprite> state_indicator, is_shown_indicator;
  FIELDS(SceneMonitorIndicator, text, state_indicator, is_shown_indicator)

  std::string scene_name;
  void SetState(SceneMonitor::SceneState state);

  void OnFrame() override;

private:
  double life_time = 0;  // seconds
};
