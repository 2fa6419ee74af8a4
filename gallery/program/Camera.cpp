/*
 * Takes pictures of the scene and writes them as PNG files, alone or on captioned sheets.
 * StartFilm's callback and AddToFilm both append reduced copies to one film that the whole process
 * shares, and Filmed hands out that same vector by reference. SaveSheets cuts a list into
 * portions, which Sheet lays out in a grid.
 */
#include "gallery/program/Camera.h"

#include <algorithm>
#include <filesystem>
#include <span>

#include <fmt/format.h>

#include "engine/drawing/Canvas.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/system/Files.h"
#include "engine/system/Window.h"

namespace gallery::Camera {
namespace {

constexpr int kColumns = 6, kOnASheet = 12;
constexpr int kSmallWidth = 320, kGap = 6, kCaption = 24;  // pixels

std::vector<Captioned> film;

// Keeps the proportions, rounding the height down: 640 x 1136 becomes 320 x 568. An image that
// already has the width is handed back itself, not copied.
ImageRef Small(const ImageRef& image) {
  if (image->width == kSmallWidth) return image;
  return Images::Resampled(*image, kSmallWidth, kSmallWidth * image->height / image->width);
}

void Put(Canvas& canvas, const ImageRef& image, int x, int y) {
  if (image) canvas.Put(*image, x, y, {0, 0, image->width, image->height}, {});
}

ImageRef Sheet(std::span<const Captioned> pictures) {
  // All cells are as high as the tallest picture with its caption, so that rows stay aligned when
  // the proportions differ.
  int count = static_cast<int>(pictures.size()), cellWidth = kSmallWidth + kGap, cellHeight = 0;
  for (const Captioned& one : pictures)
    cellHeight = std::max(cellHeight, kCaption + kSmallWidth * one.image->height / one.image->width);
  MemoryCanvas canvas;
  // The rows are rounded up: 7 pictures give (7 + 5) / 6 = 2. With fewer than 6 the sheet is only
  // as wide as they need.
  canvas.Begin(std::min(count, kColumns) * cellWidth, (count + kColumns - 1) / kColumns * cellHeight);
  for (int i = 0; i < count; ++i) {
    int left = i % kColumns * cellWidth, top = i / kColumns * cellHeight;
    Put(canvas, Fonts::Draw(pictures[i].caption, "bold", 15, {}, 0, {}).image, left, top + 2);
    Put(canvas, Small(pictures[i].image), left, top + kCaption);
  }
  return canvas.Drawn();
}

}  // namespace

ImageRef Take() { return Window::Snapshot(); }

void StartFilm(double every) {
  if (!isFilming) return;
  Scene::EveryFrame([every, start = Clock::Real()] {
    double time = Clock::Real() - start;
    // The size of the film sets when the next picture is due: at 0.5 s apart, the third waits for
    // 2 * 0.5 = 1 s. Pictures from AddToFilm count too and put it off.
    if (time >= every * static_cast<double>(film.size()))
      film.push_back({Small(Take()), fmt::format("{:.2f} s", time)});
  });
}

void AddToFilm(std::string caption) {
  if (isFilming) film.push_back({Small(Take()), std::move(caption)});
}

const std::vector<Captioned>& Filmed() { return film; }

bool Save(ImageRef image, const std::string& file) {
  std::string png = Pictures::EncodePng({.width = image->width, .height = image->height, .photo = image});
  return !png.empty() && Files::Write(file, png);
}

ImageRef Load(const std::string& file) {
  std::optional<std::string> bytes = Files::Read(file);
  PictureRef picture = bytes ? Pictures::Decode(*bytes) : nullptr;
  return picture ? picture->photo : nullptr;
}

bool SaveSheets(const std::vector<Captioned>& pictures, const std::string& stem) {
  auto file = [&](int number) { return fmt::format("{}-{}.png", stem, number); };
  // Removes old sheets up to the first missing number, so that a shorter series doesn't leave the
  // end of a longer one behind.
  for (int number = 1; std::filesystem::remove(file(number));) ++number;
  std::span<const Captioned> rest = pictures;
  for (int number = 1; !rest.empty(); ++number) {
    // The last sheet takes what is left: 30 pictures become 12, 12 and 6.
    auto some = rest.first(std::min<std::size_t>(rest.size(), kOnASheet));
    if (!Save(Sheet(some), file(number))) return false;
    rest = rest.subspan(some.size());
  }
  return true;
}

}  // namespace gallery::Camera
