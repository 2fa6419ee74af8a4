/*
 * Reads a picture file, decodes it and shrinks it if it is too large.
 */
#include "ui/toolkit/effects/SpriteByPath.h"

#include <algorithm>
#include <stdexcept>

#include "engine/system/Files.h"

PictureRef SpriteByPath::LoadTexture(const std::string& filePath) {
  std::optional<std::string> bytes = Files::Read(filePath);
  PictureRef picture = bytes ? Pictures::Decode(*bytes) : nullptr;
  if (!picture) throw std::runtime_error("Can't load texture: " + filePath);
  return picture;
}

PictureRef SpriteByPath::LoadNewSprite(const std::string& FilePath, int maxSideSize) {
  PictureRef picture = LoadTexture(FilePath);
  int width = Pictures::Width(*picture), height = Pictures::Height(*picture);
  // Whole division rounds down, so the result can stay above the limit: 1000 by 600 with a limit
  // of 300 gives factor 3 and 333 by 200, while 599 gives factor 1 and no change.
  int factor = maxSideSize > 0 ? std::max(width, height) / maxSideSize : 1;
  return factor > 1 ? Resize(picture, width / factor, height / factor) : picture;
}

PictureRef SpriteByPath::Resize(const PictureRef& picture, int targetX, int targetY) {
  return Pictures::Scaled(*picture, std::max(targetX, 1), std::max(targetY, 1));
}
