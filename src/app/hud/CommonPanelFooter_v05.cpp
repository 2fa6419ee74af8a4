#include "app/hud/CommonPanelFooter_v05.h"

#include "engine/Widget.h"

namespace {
Ref<CommonPanelFooter_v05> instance;
}

Ref<CommonPanelFooter_v05> CommonPanelFooter_v05::Instance() { return instance; }

void CommonPanelFooter_v05::OnCreated() {
  instance = this;
  object().GetOrAdd<Panel>().depth = 15;
}

void CommonPanelFooter_v05::SelectMenuItem(int tab) {
  if (instance) instance->Select(tab);
}

void CommonPanelFooter_v05::Select(int tab) { selected_el = tab; }
