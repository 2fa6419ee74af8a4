/*
 * Keeps a picture with its path and border, and hands it to the painter with the widget's colour,
 * mirroring and fill. SetArt looks up picture and border by path, the borders in a text that is
 * read once; SetPicture takes a picture and drops both path and border.
 */
#include "engine/widgets/Sprite.h"

#include <charconv>
#include <sstream>
#include <unordered_map>

#include "engine/drawing/Painter.h"
#include "engine/drawing/Picture.h"
#include "engine/system/Resources.h"

namespace {

using Borders = std::unordered_map<std::string, Sprite::Border>;

/// `art/borders.txt`: a line a frame, "frames/window 30 30 36 30" for left, right, bottom and top.
Borders ReadBorders() {
  Borders borders;
  std::istringstream lines(Resources::Text("art/borders.txt").value_or(""));
  for (std::string line; std::getline(lines, line);) {
    std::istringstream words(line);
    std::string name;
    Sprite::Border border;
    // A line without a name and four numbers is skipped; of two with the same name the later one
    // counts.
    if (words >> name >> border.left >> border.right >> border.bottom >> border.top) borders[name] = border;
  }
  return borders;
}

Sprite::Border BorderOf(const std::string& art) {
  static const Borders borders = ReadBorders();
  auto found = borders.find(art);
  return found == borders.end() ? Sprite::Border{} : found->second;
}

}  // namespace

void Sprite::SetArt(std::string_view path) {
  if (art == path) return;
  art = path;
  shown = Pictures::Get(art);
  border = BorderOf(art);
}

void Sprite::SetPicture(PictureRef picture) {
  // Otherwise SetArt with the former path would return early and leave this picture in place.
  art.clear();
  border = {};
  shown = std::move(picture);
}

void Sprite::MakePixelPerfect() {
  if (shown) SetSize(Pictures::Width(*shown), Pictures::Height(*shown));
}

void Sprite::Draw(Painter& painter) {
  if (shown) painter.DrawPicture(shown, LocalArea(), {color, border, mirror, fillFrom, fill});
}
