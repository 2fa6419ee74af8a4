#pragma once

#include "base/Vector.h"

/// Where the face is on a card's picture, for screens that show it large.
namespace CardArtHelper {

struct CardArtSettings {
  Vec2 faceOffset;
  Vec2 faceDirrection{1, 0};  // to the right
};

CardArtSettings GetSettings(int id);

}  // namespace CardArtHelper
