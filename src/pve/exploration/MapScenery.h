#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Sprite.h"

/// The landscape of one chapter. Its picture is large, so it is kept only while it is near; clouds cover the gap.
class UIExplorationChapter : public Component {
public:
  static constexpr const char* resourseFolder = "ResBoundles/ExplorationMap/";

  Ref<Sprite> sprMap, sprClouds;
  std::string mapSpriteName;
  FIELDS(UIExplorationChapter, sprMap, sprClouds, mapSpriteName)

  bool isLoaded = false;

  void OnFrame() override;
  void LoadImage();
  void UnloadImage();
  /// For a chapter that the map is about to show.
  void PreloadImage();
  static void UnloadAll();

private:
  static inline std::vector<Ref<UIExplorationChapter>> ListOfChapters;  // that are loaded
  float timerNotUnload = 0;
};

/// The banks of clouds between the chapters, which drift a little against the land. Child i lies above chapter i.
class CloudsParallax : public Component {
public:
  void OnStart() override;
  void OnLateFrame() override;

private:
  std::vector<Vec2> clouds_base_pos;
};
