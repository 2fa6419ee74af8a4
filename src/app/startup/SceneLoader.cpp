/*
 * Gives panels their pictures when they are needed and takes them back when they are hidden.
 * InitStatic reads the table of slots and starts the preloading; requests from Load and LoadSingle
 * wait until it is over, and ShowWaiting then activates them. LoadScene fills a panel's widgets
 * and notes it in `loaded`, the set by which readiness and unloading are judged. A bundle that
 * opens later comes in through TakeFromBundle, which fills the panels already loaded once more.
 */
#include "app/startup/SceneLoader.h"

#include <algorithm>
#include <set>

#include "app/debug/SceneMonitor.h"
#include "app/startup/BundleLoader.h"
#include "app/startup/SceneLoaderConf.h"
#include "app/startup/UISceneLoading.h"
#include "base/Lines.h"
#include "data/Conf.h"
#include "engine/drawing/Picture.h"
#include "engine/system/Bundles.h"
#include "engine/system/Resources.h"
#include "engine/system/SettingsStore.h"
#include "engine/widgets/Sprite.h"
#include "net/ActionManager.h"
#include "shell/LoadingProgress.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"

namespace {

constexpr const char* kVersion = "VersionLoaded";
constexpr float kBegin = 0.02f, kEnd = 0.8f;  // of the loading bar

/// A widget of a panel and its picture: art of the game, or "scene/picture" from a bundle.
struct Slot {
  std::string panel, widget, picture;
};

std::vector<Slot> slots;
std::vector<std::string> panelsAtStart, panelsNotAtStart;
std::set<std::string> loaded;
SceneLoader::Panels lastRequest, singleRequests;  // to be shown once their pictures are there
Ref<SceneLoader> instance;
bool isInitialized = false;

bool NeedsLoading(const std::string& panel) {
  // A panel without a slot in the table never needs loading, so it can be shown at once.
  return instance && !loaded.contains(panel) && std::ranges::count(slots, panel, &Slot::panel) > 0;
}

Ref<Sprite> WidgetOf(const Slot& slot) {
  Ref<PanelPool> panels = StateMachine::PanelPool();
  Ref<Component> panel = panels ? panels->GetByName(slot.panel) : nullptr;
  Ref<Object> widget = panel ? panel->object().Find(slot.widget) : nullptr;
  return widget ? widget->Get<Sprite>() : nullptr;
}

/// One that can't be had leaves the widget as it is.
void Fill(const Slot& slot) {
  PictureRef picture = BundleLoader::PictureOf(slot.picture);
  if (!picture) picture = Pictures::Get(slot.picture);
  if (!picture) return;
  if (Ref<Sprite> widget = WidgetOf(slot)) widget->SetPicture(picture);
}

void ReadTable() {
  slots.clear();

  for (auto& line : ReadTableLines(Resources::Text("tables/panel_pictures").value_or(""), ':')) {
    if (line[0].starts_with('#')) continue;
    // One column names a panel to load at the start, three describe a slot; lines of another
    // length are ignored.
    if (line.size() == 1) SceneLoader::AddSceneLoadStart(line[0], true);
    if (line.size() == 3) slots.push_back({line[0], line[1], line[2]});
  }
}

}  // namespace

/// Frees the pictures of a panel when it is hidden, unless the player lets them stay.
class UnloadOnDeactivation : public Component {
public:
  explicit UnloadOnDeactivation(std::string panel) : panel(std::move(panel)) {}
  bool Delete_on_disable = true;

  void OnDisabled() override {
    // Reads the setting again, so pictures that were to stay when the panel was loaded are still
    // freed if the player has changed it since.
    if (Delete_on_disable || SceneLoader::ResourcesEconomy() != 1) SceneLoader::UnLoadScene(panel);
  }

private:
  std::string panel;
};

bool SceneLoader::IsInitialized() { return !instance || isInitialized; }
void SceneLoader::OnCreated() { instance = this; }

void SceneLoader::InitStatic() {
  if (!instance || isInitialized) return;
  int version = ActionManager::Instance() ? ActionManager::Instance()->versScenes : 0;
  // A new scene version empties the bundle cache; the number is saved at once, so the next start
  // doesn't clear it again.
  if (version != SettingsStore::GetInt(kVersion)) {
    BundleCache::Clear();
    SettingsStore::SetInt(kVersion, version);
    SettingsStore::Save();
  }
  ReadTable();
  float now = LoadingProgress::progress_value;
  LoadingProgress::SetLoadProgress(now, now + kBegin);
  instance->PreloadAtStart();
}

Routine SceneLoader::PreloadAtStart() {
  // With three panels a step is 0.26, and the bar goes through 0.02, 0.28, 0.54 and 0.80. The 1
  // guards against an empty list.
  float step = (kEnd - kBegin) / static_cast<float>(std::max<std::size_t>(1, panelsAtStart.size()));
  float done = kBegin;
  if (Conf::CheckSystemRequirements()) {
    for (const std::string& panel : std::vector(panelsAtStart)) {
      StateMachine::PanelPool()->GetByName(panel);
      LoadScene(panel);
      LoadingProgress::SetLoadProgress(done, done + step);
      LoadingProgress::SetForcedRealValue();
      done += step;
      co_await NextFrame();
    }
  }
  // Set before ShowWaiting, which returns at once while this is false.
  isInitialized = true;
  ShowWaiting();
}

bool SceneLoader::IsLoaded(const Panels& panels) { return std::ranges::none_of(panels, NeedsLoading); }

bool SceneLoader::IsReady(const Panels& panels) {
  auto missing = std::ranges::find_if(panels, NeedsLoading);
  if (missing == panels.end()) return true;
  // Loads one panel a call and still says no, so the work spreads over the caller's repeated
  // questions: two missing panels give false, false, true.
  LoadScene(*missing);
  return false;
}

void SceneLoader::PreLoad(const Panels& panels) {
  for (const std::string& panel : panels) LoadScene(panel);
}

void SceneLoader::Load(const Panels& panels) {
  // A new request replaces an earlier one that hasn't been shown yet, single panels included.
  lastRequest = panels;
  singleRequests.clear();
  PreLoad(panels);
  ShowWaiting();
}

void SceneLoader::LoadSingle(const std::string& panel) {
  singleRequests.push_back(panel);
  LoadScene(panel);
  ShowWaiting();
}

void SceneLoader::LoadScene(const std::string& panel) {
  if (!NeedsLoading(panel)) return;
  if (SceneLoaderConf::SceneNeedLoadingLock(panel) && StateMachine::State() != GameState::Login) UISceneLoading::Show();
  SceneMonitor::SceneStartLoad(panel);
  for (const Slot& slot : std::vector(slots))
    if (slot.panel == panel) Fill(slot);
  // Marked even if a picture couldn't be had: TakeFromBundle brings it later only to panels in
  // this set.
  loaded.insert(panel);
  SceneMonitor::SceneFinishLoading(panel);
  UISceneLoading::Hide();

  Ref<Component> screen = StateMachine::PanelPool()->GetByName(panel);
  if (!screen || !SceneLoaderConf::CanBeUnloaded(panel)) return;
  Ref<UnloadOnDeactivation> unload = screen->object().Get<UnloadOnDeactivation>();
  if (!unload) unload = screen->object().Add<UnloadOnDeactivation>(panel);
  unload->Delete_on_disable = ResourcesEconomy() != 1;
}

void SceneLoader::ShowWaiting() {
  Ref<PanelPool> panels = StateMachine::PanelPool();
  if (!IsInitialized() || !panels) return;
  // Emptied before activating, so that a request made while a panel opens isn't lost and an old
  // one isn't shown twice.
  Panels all = std::exchange(lastRequest, {}), singles = std::exchange(singleRequests, {});
  if (!all.empty()) panels->Activate(all);
  for (const std::string& panel : singles) panels->ActivateSingle(panel);
}

void SceneLoader::UnLoadScene(const std::string& panel) {
  if (!loaded.erase(panel)) return;
  for (const Slot& slot : slots)
    if (slot.panel == panel)
      if (Ref<Sprite> widget = WidgetOf(slot)) widget->SetPicture(nullptr);
  // Called after the widgets have let go, since pictures still on them would count as used.
  Pictures::ReleaseUnused();
  SceneMonitor::SceneUnload(panel);
}

void SceneLoader::AddSceneLoadStart(const std::string& panel, bool isLoad) {
  std::vector<std::string>& list = isLoad ? panelsAtStart : panelsNotAtStart;
  if (std::ranges::count(list, panel) == 0) list.push_back(panel);
}

void SceneLoader::TakeFromBundle(const std::string& scene) {
  // The slash keeps "map" from matching "map2/...". Scene names arrive in lower case, so the table
  // has to write them that way.
  for (const Slot& slot : std::vector(slots))
    if (slot.picture.starts_with(scene + "/") && loaded.contains(slot.panel)) Fill(slot);
}

int SceneLoader::ResourcesEconomy() {
  // A device below the requirements gets 0, so panels that can be unloaded lose their pictures
  // whenever they are hidden; on others they stay as long as the setting is 1, its default.
  return Conf::CheckSystemRequirements() ? SettingsStore::GetInt(SaveManager::Keys::ResourcesEconomyMod, 1) : 0;
}
