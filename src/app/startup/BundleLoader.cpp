#include "app/startup/BundleLoader.h"

#include <algorithm>
#include <map>

#include "app/startup/SceneLoader.h"
#include "base/Lines.h"
#include "base/Numbers.h"
#include "data/Conf.h"
#include "engine/scene/Clock.h"
#include "engine/system/Resources.h"
#include "net/ActionManager.h"
#include "platform/Device.h"
#include "shell/AudioManager.h"
#include "shell/Log.h"
#include "text/Loc.h"

namespace {

constexpr int kAtOnce = 4;
constexpr double kBetweenLooks = 0.05, kLongestStep = 0.05;
constexpr double kTryAgain = 1, kLongestTryAgain = 60;
constexpr float kFastestBar = 1;  // of the whole bar in a second

std::map<std::string, PictureRef, std::less<>> pictures;

/// A device counts for a little more than it says: part of its memory is set aside.
int MemoryTier() { return static_cast<int>(Device::MemoryMegabytes() * 1.15); }

}  // namespace

PictureRef BundleLoader::PictureOf(const std::string& name) {
  auto found = pictures.find(name);
  return found == pictures.end() ? nullptr : found->second;
}

std::string BundleLoader::strBundlePath_sv() const {
  return Conf::server_data + "/assets/Resourses/Android/Scenes/" + std::to_string(version) + "/";
}

std::string BundleLoader::AddressOf(const Scene& scene) const { return strBundlePath_sv() + scene.name + ".bundle"; }

void BundleLoader::OnCreated() {
  version = ActionManager::Instance() ? ActionManager::Instance()->versScenes : 0;
  ReadTable();
  is_update_process = !IsSceneBundlesCached();
  Load();
}

/// "1000:arena": only devices of at least 1000 MB open the scene; the others merely keep it.
void BundleLoader::ReadTable() {
  int memory = MemoryTier();
  for (auto& line : ReadTableLines(Resources::Text("tables/bundles").value_or(""), ':'))
    if (line.size() == 2 && !line[0].starts_with('#'))
      scenes.push_back({.name = line[1], .opens = memory >= ParseInt(line[0]).value_or(0)});
}

bool BundleLoader::IsSceneBundlesCached() const {
  return std::ranges::all_of(scenes, [this](const Scene& s) { return BundleCache::Has(AddressOf(s), version); });
}

bool BundleLoader::IsDone() const {
  return std::ranges::all_of(scenes, [](const Scene& scene) { return scene.isOpen; });
}

Routine BundleLoader::Load() {
  while (!AudioManager::IsLoaded()) co_await NextFrame();
  while (!IsDone()) {
    TakeFetched();
    StartNext();
    if (Scene* next = NextToOpen()) {
      next->isOpen = true;
      if (next->opens) co_await Open(next->name, next->bundle);
    } else {
      co_await RealSeconds{kBetweenLooks};
    }
  }
}

void BundleLoader::TakeFetched() {
  for (Scene& scene : scenes) {
    if (!scene.fetch || !scene.fetch->isDone()) continue;
    scene.bundle = scene.fetch->bundle();
    if (!scene.bundle) {
      Log::WriteToScreen("{0} did not come: {1}", scene.fetch->address(), scene.fetch->error());
      scene.tryAt = Clock::Real() + std::min(kLongestTryAgain, kTryAgain * (1 << std::min(scene.failures, 6)));
      ++scene.failures;
    }
    scene.fetch = nullptr;
  }
}

void BundleLoader::StartNext() {
  if (std::ranges::count_if(scenes, [](const Scene& scene) { return scene.fetch != nullptr; }) >= kAtOnce) return;
  auto next = std::ranges::find_if(scenes, [](const Scene& scene) {
    return !scene.bundle && !scene.fetch && !scene.isOpen && Clock::Real() >= scene.tryAt;
  });
  if (next != scenes.end()) next->fetch = BundleCache::Fetch(AddressOf(*next), version);
}

/// The first one that is here. It waits for those before it, but for none that has failed.
BundleLoader::Scene* BundleLoader::NextToOpen() {
  for (Scene& scene : scenes) {
    if (scene.isOpen) continue;
    if (scene.bundle) return &scene;
    if (scene.failures == 0) return nullptr;
  }
  return nullptr;
}

/// Pictures are read a few at a time, so that the game goes on smoothly.
Task<> BundleLoader::Open(std::string name, std::shared_ptr<Bundle> bundle) {
  double began = Clock::Real();
  for (const std::string& asset : bundle->Names()) {
    if (Clock::Real() - began > kLongestStep) {
      co_await NextFrame();
      began = Clock::Real();
    }
    std::string picture = asset.substr(0, asset.rfind('.'));
    if (auto bytes = bundle->Load(asset)) pictures[name + "/" + picture] = Pictures::Decode(*bytes);
  }
  SceneLoader::TakeFromBundle(name);
}

float BundleLoader::RealProgress() const {
  if (scenes.empty()) return 1;
  float sum = 0;
  for (const Scene& scene : scenes)
    sum += scene.isOpen || scene.bundle ? 1 : scene.fetch ? static_cast<float>(scene.fetch->progress()) : 0;
  return sum / static_cast<float>(scenes.size());
}

void BundleLoader::OnFrame() {
  float real = RealProgress();
  if (V_cur_value < real) V_cur_value = std::min(real, V_cur_value + kFastestBar * static_cast<float>(Clock::Delta()));
  if (is_update_process) show(V_cur_value, Loc::Get("Обновление игры"));
  if (V_cur_value >= 1 && IsDone()) SetEnabled(false);
}
