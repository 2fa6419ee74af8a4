/*
 * Two small probes: one reports when its object is enabled, the other adds up frame times and logs
 * the last touched object about once a second.
 */
#include "app/debug/Probes.h"

#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "engine/system/Console.h"
#include "engine/widgets/Touch.h"
#include "shell/Log.h"

LAYOUT_COMPONENT(TestOnEnable)
LAYOUT_COMPONENT(TestClickedColliderFinder)

void TestOnEnable::OnEnabled() { Console::Error("!!!!!!"); }

void TestClickedColliderFinder::OnFrame() {
  delta += Clock::Delta();
  if (delta < 1) return;
  delta = 0;
  if (Ref<Object> touched = Touch::LastTouched()) Log::Write(touched->name);
}
