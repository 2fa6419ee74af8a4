#pragma once

#include <string>

#include "engine/drawing/Picture.h"

/// Pictures from files that the player has chosen.
namespace SpriteByPath {

/// Throws when there is no file, or no picture in it.
PictureRef LoadTexture(const std::string& filePath);
/// Made smaller by a whole factor, so that its longer side comes near `maxSideSize`; 0: as it is.
PictureRef LoadNewSprite(const std::string& FilePath, int maxSideSize = 0);
/// A copy of that size, at least one pixel each way.
PictureRef Resize(const PictureRef& picture, int targetX, int targetY);

}  // namespace SpriteByPath
