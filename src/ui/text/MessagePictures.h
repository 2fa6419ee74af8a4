#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/drawing/Picture.h"

/// Pictures that players name in their messages. They come from the game's own server and no other; all labels share
/// them, and only the latest are kept.
namespace MessagePictures {

constexpr int kKept = 51;

/// Where a picture of this name lies. Whatever the name is, it stays on the game's server.
std::string Address(std::string_view name);
void LoadImage(const std::string& address);
/// Nothing while it is on its way; no picture when it can't be had.
std::optional<PictureRef> Find(const std::string& address);

}  // namespace MessagePictures
