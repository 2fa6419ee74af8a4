/*
 * Attaches a fragment to the Android activity and passes requests to unmute the sound on to it.
 * `OnStart` goes from the activity to its manager, a transaction and the fragment, and stops with
 * a log line at the first one that is missing.
 */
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
  if (!currentActivity) return Console::Log("currentActivity is null");
  AndroidActivity::FragmentManager* manager = currentActivity->getFragmentManager();
  if (!manager) return Console::Log("FragmentManager is null");
  auto transaction = manager->beginTransaction();
  if (!transaction) return Console::Log("transaction is null");
  fragment = currentActivity->MakeFragment();
  if (!fragment) return Console::Log("fragment is null");
  // The proxy is registered before the fragment is added, so it is in place when the activity
  // begins to call the fragment.
  fragment->RegisterPluginCallbacks(proxy);
  try {
    transaction->add(*fragment, "LifecicleMonitor");
    transaction->commit();
  } catch (const std::exception& error) {
    Console::Log(std::string("Exception: ") + error.what());
  }
}

void LifecicleMonitor::UnmuteGlobalSound() {
  // Does nothing before `OnStart` has made a fragment.
  if (theMonitor && theMonitor->fragment) theMonitor->fragment->UnmuteSoundTimed();
}
