#include "app/services/LifecicleMonitor.h"

#include "engine/system/Console.h"

namespace {
Ref<LifecicleMonitor> instance;
}

void LifecicleMonitorCallbackProxy::onPause() {
  Console::Log("CallbackProxy.OnPause");
  is_pause = true;
}

void LifecicleMonitorCallbackProxy::onResume() {
  Console::Log("CallbackProxy.OnResume");
  is_pause = false;
}

void LifecicleMonitor::OnStart() {
  instance = this;
  fragment = attach();
  if (fragment) fragment->RegisterPluginCallbacks(proxy);
  else Console::Log("currentActivity is null");
}

void LifecicleMonitor::UnmuteGlobalSound() {
  if (instance && instance->fragment) instance->fragment->UnmuteSoundTimed();
}
