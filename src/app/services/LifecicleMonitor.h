#pragma once

#include <functional>
#include <memory>

#include "engine/scene/Component.h"

/// What an Android phone tells the game about its activity.
struct LifecicleMonitorCallbackProxy {
  bool is_pause = false;
  void onPause();
  void onResume();
};

/// The game's own piece on the phone's side.
struct LifecicleMonitorFragment {
  virtual ~LifecicleMonitorFragment() = default;
  virtual void RegisterPluginCallbacks(LifecicleMonitorCallbackProxy& proxy) = 0;
  virtual void UnmuteSoundTimed() = 0;
};

/// Hangs that piece on the phone's activity; it brings back a sound that the phone left muted. A desktop has none.
class LifecicleMonitor : public Component {
public:
  static inline std::function<std::unique_ptr<LifecicleMonitorFragment>()> attach;
  static void UnmuteGlobalSound();

  void OnStart() override;

private:
  std::unique_ptr<LifecicleMonitorFragment> fragment;
  LifecicleMonitorCallbackProxy proxy;
};
