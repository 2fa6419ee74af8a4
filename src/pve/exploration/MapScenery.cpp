/*
 * Loads a chapter's picture when the view comes within 1400 units and drops it beyond 2000, so
 * that a view resting near one limit doesn't load and unload by turns. While a picture is loaded
 * the clouds over it fade, and unloading brings them back in full. The cloud banks are shifted
 * separately, from base positions noted at the start.
 */
#include "pve/exploration/MapScenery.h"

#include <cmath>

#include "engine/scene/Clock.h"
#include "pve/exploration/UIExploration.h"

void UIExplorationChapter::OnFrame() {
  constexpr float kNear = 1400, kFar = 2000;
  auto delta = static_cast<float>(Clock::Delta());
  const UIExploration& map = *object().GetAbove<UIExploration>();
  float distance = std::abs(object().position.y + sprMap->object().position.y +
                            static_cast<float>(sprMap->Height() / 2) + map.ViewY());
  if (isLoaded) sprClouds->alpha = std::max(0.f, sprClouds->alpha - delta);
  if (distance < kNear && !map.IsScrolling()) LoadImage();
  // A preloaded chapter may still lie beyond kFar while the view travels to it, so for two seconds
  // distance can't unload it.
  if (timerNotUnload > 0) timerNotUnload -= delta;
  else if (distance > kFar) UnloadImage();
}

void UIExplorationChapter::LoadImage() {
  if (std::exchange(isLoaded, true)) return;
  sprMap->SetArt(resourseFolder + mapSpriteName);
  ListOfChapters.push_back(*this);
}

void UIExplorationChapter::UnloadImage() {
  if (!std::exchange(isLoaded, false)) return;
  sprMap->SetArt("");
  sprClouds->alpha = 1;
  std::erase(ListOfChapters, this);
}

void UIExplorationChapter::PreloadImage() {
  LoadImage();
  if (!object().IsActiveInScene()) sprClouds->alpha = 0;
  timerNotUnload = 2;
}

void UIExplorationChapter::UnloadAll() {
  // The list is emptied first, since UnloadImage erases from ListOfChapters and would otherwise
  // upset this loop.
  for (const Ref<UIExplorationChapter>& chapter : std::exchange(ListOfChapters, {}))
    if (chapter) chapter->UnloadImage();
}

void CloudsParallax::OnStart() {
  for (const auto& cloud : object().RawChildren()) clouds_base_pos.push_back(cloud->position);
}

void CloudsParallax::OnLateFrame() {
  float view = object().GetAbove<UIExploration>()->ViewY();
  for (int i = 0; i < std::ssize(clouds_base_pos); ++i) {
    float passed = view - UIExploration::GetChapterScrollPosition(i);
    // passed runs from -2000 to 0 here, which gives shifts from -120 to 80.
    if (std::abs(passed + 1000) <= 1000) object().Child(i).position = clouds_base_pos[i] + Vec2{0, passed / 10 + 80};
  }
  if (UIExploration::chapter_index_current == 0 && !clouds_base_pos.empty())
    object().Child(0).position = clouds_base_pos[0] + Vec2{0, 200};
}
