#pragma once

#include <memory>
#include <string>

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

/// What the game needs of an Android activity. Each step gives nothing when it fails.
struct AndroidActivity {
  struct Transaction {
    virtual ~Transaction() = default;
    virtual void add(LifecicleMonitorFragment& fragment, const std::string& tag) = 0;
    virtual void commit() = 0;
  };
  struct FragmentManager {
    virtual ~FragmentManager() = default;
    virtual std::unique_ptr<Transaction> beginTransaction() = 0;
  };
  virtual ~AndroidActivity() = default;
  virtual FragmentManager* getFragmentManager() = 0;
  virtual std::unique_ptr<LifecicleMonitorFragment> MakeFragment() = 0;
};

/// Hangs that piece on the phone's activity; it brings back a sound that the phone left muted. A desktop has none.
class LifecicleMonitor : public Component {
public:
  static inline AndroidActivity* currentActivity = nullptr;
  static void UnmuteGlobalSound();

  void OnStart() override;

private:
  std::unique_ptr<LifecicleMonitorFragment> fragment;
  LifecicleMonitorCallbackProxy proxy;
};
