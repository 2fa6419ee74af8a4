#include "app/hud/CommonPanelHeader.h"

#include "engine/Widget.h"

namespace {
Ref<CommonPanelHeader> instance;
}

Ref<CommonPanelHeader> CommonPanelHeader::Instance() { return instance; }

void CommonPanelHeader::OnCreated() {
  instance = this;
  object().GetOrAdd<Panel>().depth = base_depth;
}

void CommonPanelHeader::OnStart() { base_depth = Depth(); }

void CommonPanelHeader::Set(const JSONObject& user) {
  if (!user.ContainsKey("id")) return;
  panel_data.level = user.GetInt("level");
  panel_data.player_saved = !user.GetBoolean("notSaved");
}

void CommonPanelHeader::UpdateResources() {}

void CommonPanelHeader::ChangeHeaderVersion(bool big) {
  if (!instance || !instance->big_version || !instance->short_version) return;
  instance->big_version->SetActive(big);
  instance->short_version->SetActive(!big);
}

int CommonPanelHeader::Depth() const {
  Ref<Panel> own = object().Get<Panel>();
  return own ? own->depth : base_depth;
}

void CommonPanelHeader::ChangeDepth(int depth) {
  prev_depth = Depth();
  for (const Ref<Panel>& panel : object().GetAllBelow<Panel>()) panel->depth += depth - prev_depth;
}

void CommonPanelHeader::SetPreviousDepth() { ChangeDepth(prev_depth); }
void CommonPanelHeader::BackToBaseDepth() { ChangeDepth(base_depth); }

void CommonPanelHeader::SetBackButton(std::function<void()> back) {
  if (back) OnBackFunc = std::move(back);
}

void CommonPanelHeader::ShowHeaderAnimated() {}
void CommonPanelHeader::HideHeaderAnimated() {}
void CommonPanelHeader::ResetHeaderPosition() {}
