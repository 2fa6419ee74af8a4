#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/scene/Routine.h"
#include "engine/widgets/Sprite.h"

/// Puts a picture on a sprite by the name that a text would use: an icon, a smile or an address. What was downloaded
/// is shared, and freed a minute and a half after its last sprite is gone.
class ImageLoader : public Component {
public:
  static ImageLoader& inst();

  void OnFrame() override;

  void LoadImageToSprite(Ref<Sprite> sprObject, const std::string& strImageTag);
  void LoadImage(const std::string& strImageTag);
  /// Also begins to load it.
  bool CheckSpriteLoaded(const std::string& strImageTag);
  static void LoadSmile(Sprite& sprObject, const std::string& strImageTag);

private:
  struct imageLoaderClass {
    std::vector<Ref<Sprite>> listOfSprites;
    double lastUse = 0;  // by the real clock
    bool isLoading = true;
    PictureRef loadedSprite;  // none after a failure

    void AddSpriteObj(const Ref<Sprite>& sprite);
    void SpriteLoaded(PictureRef picture);
    /// Whether it may go.
    bool CheckUnloading();
  };
  Routine ProcessLoadImage(std::string address);

  static constexpr float unloadTimerMaxValue = 5;
  float unloadTimer = unloadTimerMaxValue;
  std::map<std::string, imageLoaderClass> dictImageLoaders;
};
