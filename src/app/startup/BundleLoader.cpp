/*
 * Brings the picture bundles to the device and opens them while a bar follows. OnCreated sorts the
 * scenes by memory tier and starts two routines: InitialLoad waits for the sounds, then for the
 * downloads, then opens main and extra scenes one after another, and ShowProgress moves the bar
 * until it is full. The stages tell the bar where to go through SetLoadProgress. Opened pictures
 * go into one static map, from which PictureOf serves the panels.
 */
#include "app/startup/BundleLoader.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "app/startup/SceneLoader.h"
#include "base/Format.h"
#include "base/Lines.h"
#include "base/Numbers.h"
#include "base/Random.h"
#include "data/Conf.h"
#include "engine/scene/Clock.h"
#include "engine/system/Bundles.h"
#include "engine/system/Console.h"
#include "engine/system/Resources.h"
#include "engine/system/SettingsStore.h"
#include "net/ActionManager.h"
#include "platform/Device.h"
#include "shell/AudioManager.h"
#include "shell/Log.h"
#include "shell/SaveManager.h"
#include "text/Loc.h"

namespace {

constexpr std::size_t kAtOnce = 4;
constexpr double kBetweenLooks = 0.05, kLongestStep = 0.05, kTryAgain = 1;
constexpr float kMainScenesOpen = 0.99f;  // of the bar

/// The pictures of the open bundles: scene, then picture.
std::map<std::string, std::map<std::string, PictureRef>> Dict_asssets;

/// A device counts for a little more than it says: part of its memory is set aside.
int MemoryTier(int megabytes) {
  // Outside Android, 1000 MB gives about 1150, which becomes 2200 and so passes the limits of all
  // tiers; on Android it stays about 1150, which leaves the 2048 tier closed.
  int tier = ToInt(megabytes * 1.15);
  return !Device::IsAndroid() && tier > 1000 ? 2200 : tier;
}

std::string Lower(std::string name) {
  for (char& letter : name)
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  return name;
}

std::string TakeFirst(std::deque<std::string>& scenes) {
  std::string first = std::move(scenes.front());
  scenes.pop_front();
  return first;
}

/// The nearer the bar is to its cap, the longer it stands.
float CreepPause(float gap) {
  return gap <= 0.03f ? 10 : gap <= 0.06f ? 6 : gap <= 0.09f ? 3 : gap <= 0.12f ? 1.5f : 0.75f;
}

}  // namespace

PictureRef BundleLoader::PictureOf(const std::string& name) {
  // Splits at the first slash, so a picture's own name may hold more of them. The scene must be
  // given in lower case, as the map's keys are.
  std::size_t slash = name.find('/');
  auto scene = Dict_asssets.find(name.substr(0, slash));
  if (slash == std::string::npos || scene == Dict_asssets.end()) return nullptr;
  auto picture = scene->second.find(name.substr(slash + 1));
  return picture == scene->second.end() ? nullptr : picture->second;
}

BundleLoader::BundleLoader(int memoryMegabytes) : RAM(MemoryTier(memoryMegabytes)) {}

void BundleLoader::OnCreated() {
  bundle_version = ActionManager::Instance()->versScenes;
  ReadTable();
  V_time_total_start = Clock::Real();
  // Counted after ReadTable has moved scenes into the main list and before InitialLoad takes any
  // out: the bar's shares and the end of ShowProgress rest on this number.
  total_bundles_num = static_cast<int>(L_main.size());
  is_update_process = !IsSceneBundlesCached();
  load_type_string = is_update_process ? "Обновление игры " : "Загрузка игры ";
  InitialLoad();
  ShowProgress();
}

/// A device with room to spare counts the scenes of the next tier among its main ones.
void BundleLoader::ReadTable() {
  const std::map<std::string, Scenes*> tiers{
      {"0", &L_main}, {"512", &L_main_512}, {"1024", &L_main_1024}, {"2048", &L_main_2048p}};
  for (auto& line : ReadTableLines(Resources::Text("tables/bundles").value_or(""), ':'))
    if (line.size() == 2 && tiers.contains(line[0])) tiers.at(line[0])->push_back(Lower(line[1]));
  while (RAM > 512 && !L_main_512.empty()) L_main.push_back(TakeFirst(L_main_512));
  while (RAM > 1024 && !L_main_1024.empty()) L_main.push_back(TakeFirst(L_main_1024));
}

BundleLoader::Scenes BundleLoader::AllScenes() const {
  Scenes all;
  for (const Scenes* tier : {&L_main, &L_main_512, &L_main_1024, &L_main_2048p})
    all.insert(all.end(), tier->begin(), tier->end());
  return all;
}

std::string BundleLoader::strBundlePath_sv() const {
  return Format("{0}/assets/Resourses/{1}/Scenes/{2}/", Conf::server_data, Device::IsAndroid() ? "Android" : "iOS",
                bundle_version);
}

std::string BundleLoader::AddressOf(const std::string& scene) const { return strBundlePath_sv() + scene + ".bundle"; }

bool BundleLoader::IsSceneBundlesCached() const {
  return std::ranges::all_of(
      AllScenes(), [this](const std::string& scene) { return BundleCache::Has(AddressOf(scene), bundle_version); });
}

Routine BundleLoader::InitialLoad() {
  Log::WriteToScreen("Загрузка звуков");
  int sounds = ActionManager::Instance()->versSoundBundle;
  V_load_prog_to = AudioManager::IsNeedLoading(sounds) ? 0.25f : 0.05f;
  SetLoadProgress(V_load_prog_from, V_load_prog_to);
  while (!AudioManager::IsLoaded()) co_await NextFrame();
  SettingsStore::SetInt(SaveManager::Keys::SoundsBundle, sounds);

  // The first call stored its cap in V_load_prog_from, so this one gets the same value twice: the
  // sounds' share is reached, and the bar doesn't creep on during the downloads.
  SetLoadProgress(V_load_prog_from, V_load_prog_to);
  LoadAllBundlesToCache();
  while (!is_bundles_downloaded) co_await RealSeconds{kBetweenLooks};

  co_await LoadMainScenes();
  co_await LoadExtraScenes();
  SetEnabled(false);
}

Routine BundleLoader::LoadAllBundlesToCache() {
  struct Download {
    std::string scene;
    std::unique_ptr<BundleFetch> fetch;
  };
  Scenes waiting = AllScenes();
  std::vector<Download> running;
  while (!waiting.empty() || !running.empty()) {
    // Each pass settles one finished download or takes up one waiting scene and goes on without a
    // pause; only a pass that finds neither waits.
    auto done = std::ranges::find_if(running, [](Download& download) { return download.fetch->isDone(); });
    if (done != running.end()) {
      if (!done->fetch->error().empty()) {
        Log::WriteToScreen("!!!!!!!!!!!!!!!!!!!!!ERROR!!!!!!!!!!!!!!!!!!! " + done->fetch->address());
        // `done` stays valid over the pause, for nothing else touches `running`. The scene then
        // goes to the back of the queue and is tried until it succeeds.
        co_await RealSeconds{kTryAgain};
        waiting.push_back(done->scene);
      }
      running.erase(done);
      continue;
    }
    if (!waiting.empty() && running.size() < kAtOnce) {
      std::string scene = TakeFirst(waiting);
      if (BundleCache::Has(AddressOf(scene), bundle_version)) continue;
      running.push_back({scene, BundleCache::Fetch(AddressOf(scene), bundle_version)});
    }
    co_await RealSeconds{kBetweenLooks};
  }
  is_bundles_downloaded = true;
}

Task<> BundleLoader::LoadMainScenes() {
  Log::WriteToScreen(Format("Загрузка основных экранов -> {0}", V_load_prog_to));
  // With four scenes and 0.05 reached, a share is 0.235: the first scene runs from 0.05 to 0.285,
  // and the last ends at 0.99.
  float share = (kMainScenesOpen - V_load_prog_to) / static_cast<float>(std::max(total_bundles_num, 1));
  for (; !L_main.empty(); co_await NextFrame()) {
    if (!L_loading_scenes.empty()) continue;
    LoadScene(TakeFirst(L_main));
    auto remaining = static_cast<float>(L_main.size());
    SetLoadProgress(kMainScenesOpen - share * (remaining + 1), kMainScenesOpen - share * remaining);
  }
  SetLoadProgress(kMainScenesOpen, 1);
}

Task<> BundleLoader::LoadExtraScenes() {
  // With RAM at 1010, ReadTable has left the 1024 tier out of the main scenes, as it asks for more
  // than 1024; here 1000 is enough, so that tier follows now, and the 2048 tier stays closed.
  while (true) {
    while (!L_loading_scenes.empty()) co_await NextFrame();
    if (!L_main_512.empty()) LoadScene(TakeFirst(L_main_512));
    else if (!L_main_1024.empty() && RAM >= 1000) LoadScene(TakeFirst(L_main_1024));
    else if (!L_main_2048p.empty() && RAM >= 2000) LoadScene(TakeFirst(L_main_2048p));
    else co_return;
  }
}

void BundleLoader::LoadScene(std::string Scene_name) {
  std::string scene = Lower(std::move(Scene_name));
  if (L_loading_scenes.insert(scene).second) LoadSceneProcess(scene);
}

void BundleLoader::UnLoadScene(std::string Scene_name) { Dict_asssets.erase(Lower(std::move(Scene_name))); }

/// A scene that fails counts as done, so that it holds up no other.
Routine BundleLoader::LoadSceneProcess(std::string scene) {
  if (!Dict_asssets.contains(scene)) co_await Open(scene);
  // Extra scenes raise the count past the total and leave the bar alone. With no main scenes the
  // test fails at once, which also keeps the division from a zero.
  if (++bundles_num <= total_bundles_num)
    SetLoadProgress(std::lerp(0.9f, kMainScenesOpen, static_cast<float>(bundles_num) / total_bundles_num), 1);
  // Comes last, because the routines above take an empty set as leave to open the next scene.
  L_loading_scenes.erase(scene);
}

/// Pictures are read a few at a time, so that the game goes on smoothly.
Task<> BundleLoader::Open(std::string scene) {
  std::unique_ptr<BundleFetch> fetch = BundleCache::Fetch(AddressOf(scene), bundle_version);
  while (!fetch->isDone()) co_await RealSeconds{kBetweenLooks};
  std::shared_ptr<Bundle> bundle = fetch->bundle();
  if (!bundle) co_return Console::Error("WWW download had an error:" + fetch->address() + "   ERROR:" + fetch->error());

  std::map<std::string, PictureRef> pictures;
  double began = Clock::Real();
  for (const std::string& asset : bundle->Names()) {
    if (Clock::Real() - began > kLongestStep) {
      co_await NextFrame();
      began = Clock::Real();
    }
    // The key has no file ending: "king.png" is found as "king".
    if (auto bytes = bundle->Load(asset)) pictures[asset.substr(0, asset.rfind('.'))] = Pictures::Decode(*bytes);
  }
  // Put in place in one go after the last pause, so PictureOf never sees half a scene. The panels
  // are told afterwards, since they look the pictures up here.
  Dict_asssets[scene] = std::move(pictures);
  SceneLoader::TakeFromBundle(scene);
}

// The bar.

void BundleLoader::Set_fill_sv(float value) { V_cur_value = std::clamp(value, V_cur_value, 1.f); }
void BundleLoader::Set_fill_sv_sub(float value) { V_cur_value_sub = std::min(value, 1.f); }

void BundleLoader::SetLoadProgress(float real, float cap) {
  V_load_prog_from = cap;
  indicator_real = real;
  indicator_cap = std::max(real, cap);
  // Lets the next frame move the bar without sitting out an old pause, which can be ten seconds.
  indicator_last_update = 0;
  holywood_cap_changed = true;
}

Routine BundleLoader::ShowProgress() {
  while (V_cur_value < 1) {
    co_await NextFrame();
    auto delta = static_cast<float>(Clock::Delta());
    StepProgress(delta);
    if (!is_update_process) continue;
    StepActivity(delta);
    show(V_cur_value, Loc::Get("Обновление игры"));
  }
  while (bundles_num < total_bundles_num) co_await RealSeconds{0.25};
  Log::WriteToScreen(Format("Инициируем начало игры. Время: {0}", Clock::Real() - V_time_total_start));
}

void BundleLoader::StepProgress(float delta) {
  constexpr float kStep = 0.01f;
  indicator_last_update -= delta;
  if (indicator_last_update > 0) return;
  // Below `real` the bar gains 0.01 about every frame; from there to `cap` it creeps. With a cap
  // of 0.25, the step to 0.21 leaves a gap of 0.04 and brings a pause of six seconds.
  if (V_cur_value < indicator_real) {
    Set_fill_sv(std::min(indicator_real, V_cur_value + kStep));
    indicator_last_update = V_cur_value < indicator_real ? 0.01f : indicator_last_update + 0.25f;
  } else if (V_cur_value < indicator_cap) {
    Set_fill_sv(std::min(indicator_cap, V_cur_value + kStep));
    indicator_last_update += CreepPause(indicator_cap - V_cur_value);
  } else {
    indicator_last_update += 1;
  }
}

void BundleLoader::StepActivity(float delta) {
  holywood_last_update -= delta;
  if (V_cur_value >= 1) {
    Set_fill_sv_sub(1);
    return;
  }
  // A new stage lets the second fill run to its end without pauses, 0.03 a frame; after that each
  // step waits between 0.5 and 1 second.
  if (!holywood_cap_changed && holywood_last_update > 0) return;
  holywood_last_update += holywood_speed;
  if (V_cur_value_sub < 1) {
    Set_fill_sv_sub(V_cur_value_sub + 0.03f);
    return;
  }
  Set_fill_sv_sub(0);
  holywood_cap_changed = false;
  holywood_speed = holywood_last_update = static_cast<float>(Random::Between(0.5, 1));
}

const std::string& BundleLoader::get_progress_string(float progress) {
  constexpr double kLongestStage = 10;
  double now = Clock::Real();
  if (time_last_ps_change < 0) time_last_ps_change = now;
  int count = static_cast<int>(strUpdateProcess.size());
  // With four texts, a progress of 0.5 gives stage 2. The stage never falls, and one that lasts
  // over ten seconds gives way to the next, up to the last text. The list must not be empty.
  int stage = std::max(progress_string_cur_int, ToInt(count * progress));
  if (stage == progress_string_cur_int && now - time_last_ps_change > kLongestStage) ++stage;
  stage = std::min(stage, count - 1);
  if (stage != progress_string_cur_int) time_last_ps_change = now;
  progress_string_cur_int = stage;
  return strUpdateProcess.at(stage);
}
