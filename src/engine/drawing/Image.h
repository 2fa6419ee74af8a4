#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/drawing/Picture.h"
#include "engine/system/Memory.h"
#include "engine/widgets/Sprite.h"

/// Pixels ready for the screen: blue, green, red, alpha, the colours already weakened by alpha.
struct Image {
  int width = 0, height = 0;
  bool isOpaque = false;
  std::vector<std::uint32_t, Memory::PixelAllocator<std::uint32_t>> pixels;  // rows from the top
  int number = NextNumber();                                                 // tells images apart
  mutable std::shared_ptr<void> texture;  // the graphics card's copy, once it has one

  Image(int width, int height);  // clear
  Image(const Image& other);
  ~Image();
  std::uint32_t* Row(int y) { return pixels.data() + static_cast<std::size_t>(y) * width; }
  const std::uint32_t* Row(int y) const { return pixels.data() + static_cast<std::size_t>(y) * width; }
  std::size_t Bytes() const { return pixels.size() * 4; }
  void FindOpaque();

private:
  static int NextNumber();
};
using ImageRef = std::shared_ptr<const Image>;

/// `part` of 256 of `b`, the rest of `a`.
inline std::uint32_t MixPixels(std::uint32_t a, std::uint32_t b, unsigned part) {
  std::uint32_t even = ((a & 0xff00ff) * (256 - part) + (b & 0xff00ff) * part) >> 8 & 0xff00ff;
  std::uint32_t odd = ((a >> 8 & 0xff00ff) * (256 - part) + (b >> 8 & 0xff00ff) * part) & 0xff00ff00;
  return even | odd;
}

/// Where a picture's pixels come from. Art is drawn anew for every size in which it shows; photographs are resampled.
class Picture {
public:
  int width = 0, height = 0;                     // its own size
  std::string svg;                               // the drawing, or
  ImageRef photo;                                // the pixels, or
  std::shared_ptr<const std::string_view> file;  // a stranger's, whose pixels are made beside the game when it shows
  std::optional<Color> plain;                    // all of it is of this colour
  bool isSoft = false;                           // a light, which need not be sharp: its first tag says class="soft"
  int number = NextNumber();                     // tells pictures apart
  mutable std::optional<bool> isBanded = {};     // once it has been asked

  ImageRef At(int width, int height) const;
  /// It changes only from top to bottom, as a sky does.
  bool IsBanded() const;
  /// Corners and edges keep their size (times `scaleX` and `scaleY`), the middle stretches.
  ImageRef Framed(const Sprite::Border& border, float scaleX, float scaleY, int width, int height) const;

private:
  static int NextNumber();
};

/// Images that were made for the screen, kept while they are in use and room lasts.
namespace Images {

/// The image kept under this key, which may be none; null when there is no such key yet. Keys are texts of any bytes.
const ImageRef* Find(const std::string& key);
const ImageRef& Keep(const std::string& key, ImageRef image);
/// The image of this key, made now if there is none yet.
template <class Make>
const ImageRef& Get(const std::string& key, const Make& make) {
  if (const ImageRef* present = Find(key)) return *present;
  return Keep(key, make());
}
/// Has this image made beside the game, which goes on without it. Who still wants it asks again in the next frame.
void MakeAside(const std::string& key, std::function<ImageRef()> make);
/// Waits for the one that is being made; false when none has come since the last call.
bool FinishAside();
/// Ends a frame: what hasn't shown for long may go.
void EndFrame();
void Clear();
std::size_t Bytes();

ImageRef Resampled(const Image& image, int width, int height);
/// From 4 bytes a pixel: red, green, blue, alpha.
ImageRef FromRgba(const void* pixels, int width, int height, int pitch);

}  // namespace Images

/// A line of text as an image. Its base line starts at `left`, `base` pixels from the image's upper left corner.
struct TextImage {
  ImageRef image;
  int left = 0, base = 0;
};
namespace Fonts {
/// A text in pieces that one font has letters for: arrows and stars come from a font of signs.
struct Part {
  std::string_view text, font;
};
std::vector<Part> Split(std::string_view text, std::string_view font);
/// One such piece as an image.
TextImage Draw(std::string_view text, std::string_view font, float pixelSize, Color color, int outline,
               Color outlineColor);
}  // namespace Fonts

/// Builds the key of an image out of plain values and a text.
class ImageKey {
public:
  explicit ImageKey(char kind) : key(1, kind) {}
  template <class T>
  ImageKey& operator<<(const T& value) {
    if constexpr (std::is_convertible_v<T, std::string_view>) key += std::string_view(value);
    else key.append(reinterpret_cast<const char*>(&value), sizeof value);
    return *this;
  }
  operator const std::string&() const { return key; }

private:
  std::string key;
};
