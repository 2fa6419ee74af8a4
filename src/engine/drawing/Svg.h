#pragma once

#include <string_view>

#include "engine/drawing/Image.h"

/// A drawing of the game's art, stretched to this size; none when the text is no drawing.
///
/// Art keeps to a small part of SVG: `g`, `path`, `rect`, `circle`, `ellipse`, `line`, `polygon` and `polyline`, with
/// `transform`; fills and strokes of `#rgb`, `#rrggbb` or a linear or radial gradient; the opacities, joins, caps and
/// dashes, all as attributes. `<image href="../CardArt/02/cube.svg" width="126" height="167"/>` shows another drawing
/// of the art, the path as it leads there from the file, at `x` and `y` and stretched to this size. A group's opacity
/// goes to each of its shapes. Any other element is an error in the console. With `class="rounded"` in its first tag a
/// drawing has round corners.
ImageRef DrawSvg(std::string_view text, int width, int height);
