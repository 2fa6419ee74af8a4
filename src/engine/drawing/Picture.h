#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Color.h"

/// An image in memory: from the game's art (SVG, PNG, JPEG), or from bytes that came from outside.
/// Art is drawn at the size at which it is shown, so that it stays sharp.
class Picture;
using PictureRef = std::shared_ptr<const Picture>;

namespace Pictures {

/// By path below the art folder, without ending: "icons/gold". None when there is none; loaded once.
PictureRef Get(std::string_view path);
bool Has(std::string_view path);
/// From PNG or JPEG bytes; none when they are no picture or of an absurd size.
PictureRef Decode(std::string_view bytes);
/// The same for what strangers send: only its size is read now. Its pixels are made beside the game at the size at
/// which it shows, and stay no longer than that.
PictureRef DecodeWhenSeen(std::string bytes);
std::string EncodePng(const Picture& picture);
int Width(const Picture& picture);
int Height(const Picture& picture);
/// A copy of another size.
PictureRef Scaled(const Picture& picture, int width, int height);
/// A picture of one colour, for tests and plain fills.
PictureRef Plain(int width, int height, Color color);
/// Frees what nothing shows any more.
void ReleaseUnused();

}  // namespace Pictures
