#pragma once

#include <string_view>

#include "base/Color.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Widget.h"

/// How a picture is put on the screen.
struct PictureLook {
  Color color;
  Sprite::Border border;
  Mirror mirror = Mirror::None;
  Sprite::Fill fillFrom = Sprite::Fill::Left;
  float fill = 1;
  float angle = 0;  // degrees, about the area's middle
  Vec2 imageSize;   // for many of different sizes: one image of this size is stretched, instead of one drawn for each
};

/// Draws one frame: the scene's widgets, panel by panel, onto the window or into a picture. What a widget draws is in
/// the units of its own object.
class Painter {
public:
  virtual ~Painter() = default;

  /// A picture stretched over an area.
  virtual void DrawPicture(const PictureRef& picture, const Area& area, const PictureLook& look = {}) = 0;
  /// One line of text; `place` is its left end on the base line.
  virtual void DrawText(std::string_view text, Vec2 place, std::string_view font, float size, Color color,
                        int outline = 0, Color outlineColor = {}) = 0;
  virtual void FillArea(const Area& area, Color color) = 0;
};

/// Widths of texts, the same with and without a window.
namespace Fonts {
float Width(std::string_view text, std::string_view font, float size);
float LineHeight(std::string_view font, float size);
/// How far the base line lies below the top of a line.
float Ascent(std::string_view font, float size);
}  // namespace Fonts
