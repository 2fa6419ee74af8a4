#include "app/services/LifecicleMonitor.h"

#include "engine/system/Console.h"

namespace {
Ref<LifecicleMonitor> theMonitor;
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
  theMonitor = this;
  if (attach) fragment = attach();
  if (fragment) fragment->RegisterPluginCallbacks(proxy);
  else Console::Log("currentActivity is null");
}

void LifecicleMonitor::UnmuteGlobalSound() {
  if (theMonitor && theMonitor->fragment) theMonitor->fragment->UnmuteSoundTimed();
}
