/*
 * Draws SVG text into an image, with AGG turning shapes into covered pixels. `DrawSvg` starts with
 * a matrix from the unit square to the sheet, and `Artist::DrawAll` puts the drawing's own box in
 * front of it. `Draw` then walks the elements, each with its own copy of the `Style` around it.
 * For a shape it builds `outline`, lets `Dip` load the `Brush` with a paint, and has `Fill` run
 * the rasterizer, which hands the brush one row at a time. That order matters, since brush,
 * outline and rasterizer are shared by all shapes of a drawing. Elements and paints it can't use
 * are reported to the console, and the rest is still drawn.
 */
#include "engine/drawing/Svg.h"

#include <agg_bounding_rect.h>
#include <agg_conv_curve.h>
#include <agg_conv_dash.h>
#include <agg_conv_stroke.h>
#include <agg_conv_transform.h>
#include <agg_rasterizer_scanline_aa_nogamma.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <unordered_map>

#include "engine/drawing/PixelRows.h"
#include "engine/drawing/SvgOutlines.h"
#include "engine/system/Console.h"
#include "engine/system/Resources.h"

namespace svg {
namespace {

constexpr int kLongestSide = 8192;

/// "0.25" or "25%".
double Fraction(pugi::xml_attribute attribute, double otherwise) {
  // `from_chars` leaves `otherwise` alone when it finds no number, so unreadable text gives the
  // default as well.
  if (!attribute) return otherwise;
  std::string_view text = attribute.value();
  std::from_chars(text.data(), text.data() + text.size(), otherwise);
  return text.ends_with('%') ? otherwise / 100 : otherwise;
}

/// What an element has of its own or takes from the groups around it.
struct Style {
  // Leads from the element's own units to pixels. The views below point into the parsed document,
  // so a style must not outlive it.
  agg::trans_affine toPixels;
  std::string_view fill = "#000", stroke = "none", fillRule, join, cap, dashes;
  double opacity = 1, fillOpacity = 1, strokeOpacity = 1, strokeWidth = 1;

  // Most attributes replace what came from outside, but opacity multiplies: 0.5 within a group of
  // 0.5 gives 0.25. A transform goes in front of the matrix, so it acts before those of the groups
  // around.
  void Read(pugi::xml_node element) {
    for (pugi::xml_attribute attribute : element.attributes()) {
      std::string_view name = attribute.name();
      if (name == "fill") fill = attribute.value();
      else if (name == "stroke") stroke = attribute.value();
      else if (name == "stroke-width") strokeWidth = Fraction(attribute, 1);
      else if (name == "stroke-linejoin") join = attribute.value();
      else if (name == "stroke-linecap") cap = attribute.value();
      else if (name == "stroke-dasharray") dashes = attribute.value();
      else if (name == "fill-rule") fillRule = attribute.value();
      else if (name == "opacity") opacity *= Fraction(attribute, 1);
      else if (name == "fill-opacity") fillOpacity = Fraction(attribute, 1);
      else if (name == "stroke-opacity") strokeOpacity = Fraction(attribute, 1);
      else if (name == "transform") toPixels.premultiply(ReadTransform(attribute.value()));
    }
  }
};

/// 0xAARRGGBB, the colours not yet weakened.
std::uint32_t ReadColor(std::string_view text, double opacity) {
  std::uint32_t rgb = 0;
  // Without a '#' the colour is reported and drawn as black; names of colours aren't known here.
  if (text.starts_with('#')) std::from_chars(text.data() + 1, text.data() + text.size(), rgb, 16);
  else Console::Error("A drawing has the colour \"" + std::string(text) + "\"");
  // The short form, with 4 characters: "#abc" is spread to 0x0a0b0c, and times 17 that is
  // 0xaabbcc.
  if (text.size() == 4) rgb = ((rgb & 0xf00) << 8 | (rgb & 0xf0) << 4 | (rgb & 0xf)) * 17;
  return static_cast<std::uint32_t>(std::clamp(opacity, 0.0, 1.0) * 255 + 0.5) << 24 | (rgb & 0xffffff);
}

// Multiplies the colours by the alpha, as `PixelRows` needs them: 0x80ff0000 becomes 0x80800000.
std::uint32_t ToPixel(std::uint32_t color) { return PixelRows::Weakened(color | 0xff000000, color >> 24); }

// Fills the table from stop to stop. With stops at 0 and 0.5 the second ends at entry 128, and
// entry 64 is half of each. Colours are mixed first and multiplied by alpha afterwards. Stops must
// come in rising order: one that lies further back fills nothing, but the next stop starts from
// its colour.
PixelRows::Shades ReadShades(pugi::xml_node gradient, double opacity) {
  PixelRows::Shades shades{};
  std::optional<std::uint32_t> before;
  int done = 0;
  for (pugi::xml_node stop : gradient.children("stop")) {
    std::uint32_t color = ReadColor(stop.attribute("stop-color").as_string("#000"),
                                    opacity * Fraction(stop.attribute("stop-opacity"), 1));
    int end = static_cast<int>(std::clamp(Fraction(stop.attribute("offset"), 0), 0.0, 1.0) * 255 + 0.5);
    // Before the first stop there is no earlier colour, so its own fills the entries up to it.
    for (int begin = done; done < end; ++done)
      shades[done] = ToPixel(MixPixels(before.value_or(color), color, (done - begin) * 256 / (end - begin)));
    before = color;
  }
  // The last colour runs on to the end; a gradient without stops is fully clear.
  std::fill(shades.begin() + done, shades.end(), ToPixel(before.value_or(0)));
  return shades;
}

/// Takes the runs of pixels that a shape covers, row by row, and colours them. The rasterizer gives the names.
class Brush {
public:
  explicit Brush(Image& image) : image(image), line(image.width) {}

  void UseColor(std::uint32_t pixel) { color = pixel, isPlain = true; }
  /// `toSlope` leads from pixels to where the shades run from 0 to 1.
  void UseShades(const PixelRows::Shades& newShades, const agg::trans_affine& newToSlope, bool round) {
    shades = newShades, toSlope = newToSlope, isRound = round, isPlain = false;
    // Solid shades let `finalize` write straight into the image where a shape covers the pixels
    // fully.
    isSolid = std::ranges::all_of(shades, [](std::uint32_t pixel) { return pixel >> 24 == 255; });
  }

  void reset_spans() { runs.clear(); }
  void add_cell(int x, unsigned cover) { add_span(x, 1, cover); }
  void add_span(int x, int count, unsigned cover) {
    // The clip box ends at the image's width and height themselves, so a run can begin one column
    // too far; it is cut here, and a row too far in `finalize`.
    if (count = std::min(count, image.width - x); count > 0) runs.push_back({x, count, cover});
  }
  std::size_t num_spans() const { return runs.size(); }
  void finalize(int y) {
    if (y >= image.height) return;
    if (isPlain) return Paint(y, color);
    // Here the shade doesn't change along a row, as in a gradient from top to bottom, so one
    // lookup serves all its runs.
    if (!isRound && std::abs(toSlope.sx) < 1e-7) return Paint(y, ShadeAt(0, y));
    for (auto [x, count, cover] : runs) {
      std::uint32_t* to = image.Row(y) + x;
      const auto part = static_cast<std::uint8_t>(cover);
      if (count == 1) {
        *to = PixelRows::Over(PixelRows::Weakened(ShadeAt(x, y), cover), *to);
      } else if (isSolid && cover == 255) {
        PixelRows::ReadShades(to, count, shades, SlopeAt(x, y));
      } else {
        // Shades go to `line` first when they must be blended; it is as wide as the image, and no
        // run is longer.
        PixelRows::ReadShades(line.data(), count, shades, SlopeAt(x, y));
        // Weakens all four channels alike, since the shades are already multiplied by their alpha.
        PixelRows::Blend(to, line.data(), count, {part, part, part, part});
      }
    }
  }

private:
  struct Run {
    int x, count;
    unsigned cover;  // of 255
  };

  // Weakens the pixel by each run's cover, then blends it. Single pixels, common along edges, skip
  // the call to `Cover`.
  void Paint(int y, std::uint32_t pixel) {
    for (auto [x, count, cover] : runs) {
      std::uint32_t *to = image.Row(y) + x, above = PixelRows::Weakened(pixel, cover);
      if (count == 1) *to = PixelRows::Over(above, *to);
      else PixelRows::Cover(to, count, above);
    }
  }
  PixelRows::Slope SlopeAt(int column, int row) const {
    // Sampled in the middle of the pixel. `sx` and `shy` are how far the place in the gradient
    // moves for one column to the right.
    double x = column + 0.5, y = row + 0.5;
    toSlope.transform(&x, &y);
    return {float(x), float(y), float(toSlope.sx), float(toSlope.shy), isRound};
  }
  std::uint32_t ShadeAt(int x, int y) const {
    std::uint32_t pixel;
    PixelRows::ReadShades(&pixel, 1, shades, SlopeAt(x, y));
    return pixel;
  }

  Image& image;
  std::vector<std::uint32_t> line;
  std::vector<Run> runs;
  std::uint32_t color = 0;
  PixelRows::Shades shades{};
  agg::trans_affine toSlope;
  bool isPlain = true, isRound = false, isSolid = false;
};

// Draws one document. The nodes and names it keeps belong to the document inside `DrawAll`, so
// they mean something just while that runs.
class Artist {
public:
  /// Nothing outside of `sheet`, in pixels, is drawn. `depth`: how many drawings show this one inside them.
  Artist(Image& image, const agg::rect_d& sheet, int depth) : image(image), sheet(sheet), depth(depth), brush(image) {
    rasterizer.clip_box(sheet.x1, sheet.y1, sheet.x2, sheet.y2);
  }

  /// Stretches a whole drawing over the square of 0 to 1; false when the text is none, or has no place.
  bool DrawAll(std::string_view text, Style style) {
    pugi::xml_document document;
    if (!document.load_buffer(text.data(), text.size())) return false;
    pugi::xml_node root = document.child("svg");
    std::vector<double> box = Numbers(root.attribute("viewBox").value());
    // Without four numbers in the viewBox, the drawing's width and height make the box.
    if (box.size() != 4) box = {0, 0, root.attribute("width").as_double(), root.attribute("height").as_double()};
    if (box[2] <= 0 || box[3] <= 0 || style.toPixels.determinant() == 0) return false;
    // What is put in front last acts first: the box moves to 0 and is then scaled to 1. With a
    // viewBox of "10 0 20 20", x = 20 becomes 10, then 0.5, and on a sheet 64 wide pixel 32.
    style.toPixels.premultiply(agg::trans_affine_scaling(1 / box[2], 1 / box[3]));
    style.toPixels.premultiply(agg::trans_affine_translation(-box[0], -box[1]));
    // Done before drawing, because a shape may use a gradient that stands further down.
    FindGradients(root);
    Draw(root, style);
    return true;
  }

private:
  void FindGradients(pugi::xml_node parent) {
    for (pugi::xml_node element : parent.children())
      if (std::string_view(element.name()).ends_with("Gradient")) gradients[element.attribute("id").value()] = element;
      else FindGradients(element);
  }

  // Takes the style by value, so what an element sets reaches its children but not its neighbours.
  void Draw(pugi::xml_node element, Style style) {
    const std::string_view kind = element.name();
    if (element.type() != pugi::node_element || kind == "defs" || kind.ends_with("Gradient")) return;
    style.Read(element);
    if (kind == "g" || kind == "svg") {
      for (pugi::xml_node child : element.children()) Draw(child, style);
      return;
    }
    if (kind == "image") return DrawImage(element, style);
    // Curves become straight pieces, twice as fine as the library would have them.
    const double fineness = 2 * style.toPixels.scale();
    // A matrix that shrinks everything to nothing leaves nothing to see.
    if (fineness <= 0) return;
    curved.remove_all(), outline.remove_all();
    if (!AddOutline(element, fineness, curved)) return Console::Error("A drawing has a <" + std::string(kind) + ">");
    agg::conv_curve straightened(curved);
    straightened.approximation_scale(fineness);
    // `outline` keeps the straight pieces. Fill and stroke both use it, and `Dip` measures it for
    // gradients, so it has to be complete before the first `Dip`.
    outline.concat_path(straightened);

    // The fill comes first, so the stroke lies on top of its inner half.
    if (Dip(style.fill, style.opacity * style.fillOpacity, style.toPixels))
      Fill(outline, style, style.fillRule == "evenodd" ? agg::fill_even_odd : agg::fill_non_zero);
    if (style.strokeWidth <= 0 || !Dip(style.stroke, style.opacity * style.strokeOpacity, style.toPixels)) return;
    std::vector<double> lengths = Numbers(style.dashes);
    // The first number is the dash and the last the gap, so a single number serves as both.
    if (lengths.empty() || lengths.front() + lengths.back() <= 0) return Stroke(outline, style, fineness);
    agg::conv_dash dashed(outline);
    dashed.add_dash(lengths.front(), lengths.back());
    Stroke(dashed, style, fineness);
  }

  /// Another drawing, by an artist of its own: it has its own gradients, and ends at its own edges.
  void DrawImage(pugi::xml_node element, const Style& around) {
    constexpr int kDeepest = 4;  // or a drawing shows itself
    std::string_view path = element.attribute("href").value();
    while (path.starts_with("../")) path.remove_prefix(3);
    auto number = [&](const char* name) { return element.attribute(name).as_double(); };
    // Starts from a fresh style: colours and strokes around the image don't reach into it, only
    // opacity and place do.
    Style style;
    style.opacity = around.opacity;
    // Takes the square of 0 to 1, over which `DrawAll` spreads a drawing, to the element's place.
    style.toPixels = agg::trans_affine(number("width"), 0, 0, number("height"), number("x"), number("y"));
    style.toPixels *= around.toPixels;

    agg::path_storage square;
    // Corner numbers in this order go round the square: (0, 0), (1, 0), (1, 1), (0, 1).
    for (int corner : {0, 1, 3, 2}) square.line_to(corner % 2, corner / 2);
    agg::conv_transform<agg::path_storage> placed(square, style.toPixels);
    agg::rect_d edges;
    agg::bounding_rect_single(placed, 0, &edges.x1, &edges.y1, &edges.x2, &edges.y2);
    // Nothing is loaded for an image that lies wholly outside the sheet.
    if (!edges.clip(sheet)) return;
    std::optional<std::string> text = Resources::Bytes("art/" + std::string(path));
    // The depth is tested first, so a drawing that contains itself stops here. The outermost has
    // depth 0.
    if (depth == kDeepest || !text || !Artist(image, edges, depth + 1).DrawAll(*text, style))
      Console::Error("A drawing can't show \"" + std::string(path) + "\"");
  }

  /// Gives the brush a fill or a stroke; false when that is none.
  bool Dip(std::string_view paint, double opacity, const agg::trans_affine& toPixels) {
    if (paint == "none") return false;
    if (!paint.starts_with("url(#")) return brush.UseColor(ToPixel(ReadColor(paint, opacity))), true;
    // Drops "url(#" and the closing bracket: "url(#a)" has 7 characters, of which 1 is left from
    // the fifth on.
    auto found = gradients.find(paint.substr(5, paint.size() - 6));
    if (found == gradients.end()) return Console::Error("A drawing has no " + std::string(paint)), false;
    pugi::xml_node gradient = found->second;
    auto number = [&](const char* name, double otherwise) { return Fraction(gradient.attribute(name), otherwise); };

    const bool isRound = gradient.name() == std::string_view("radialGradient");
    double x = isRound ? number("cx", 0.5) : number("x1", 0), y = isRound ? number("cy", 0.5) : number("y1", 0);
    double across = isRound ? number("r", 0.5) : number("x2", 1) - x, down = isRound ? 0 : number("y2", 0) - y;
    // Takes 0 to 1 along x onto the gradient's line, or onto the radius, with y at a right angle
    // to it and of the same length.
    agg::trans_affine slope(across, down, -down, across, x, y);
    if (gradient.attribute("gradientUnits").value() != std::string_view("userSpaceOnUse")) {
      double left, top, right, bottom;
      if (!agg::bounding_rect_single(outline, 0, &left, &top, &right, &bottom)) return false;
      // Here the numbers are fractions of the shape's box. A side of at least 1 keeps a level or
      // upright line from giving a box without area, which couldn't be inverted.
      slope *= agg::trans_affine(std::max(right - left, 1.0), 0, 0, std::max(bottom - top, 1.0), left, top);
    }
    slope *= toPixels;
    // A gradient without length has no way back from pixels to shades, so it paints nothing.
    if (slope.determinant() == 0) return false;
    brush.UseShades(ReadShades(gradient, opacity), slope.invert(), isRound);
    return true;
  }

  template <class Line>
  void Stroke(Line& line, const Style& style, double fineness) {
    // The stroke is made in the shape's own units and put through the matrix in `Fill`, so its
    // width grows with the drawing.
    agg::conv_stroke stroke(line);
    stroke.width(style.strokeWidth);
    stroke.line_join(style.join == "round"   ? agg::round_join
                     : style.join == "bevel" ? agg::bevel_join
                                             : agg::miter_join_revert);
    stroke.line_cap(style.cap == "round" ? agg::round_cap : style.cap == "square" ? agg::square_cap : agg::butt_cap);
    stroke.approximation_scale(fineness);
    // The stroke's outline may cross itself; with this rule the crossings stay filled, whatever
    // rule the shape has.
    Fill(stroke, style, agg::fill_non_zero);
  }

  template <class Shape>
  void Fill(Shape& shape, const Style& style, agg::filling_rule_e rule) {
    agg::conv_transform<Shape, const agg::trans_affine> placed(shape, style.toPixels);
    // Clears the cells of the shape before, which would otherwise be drawn again in the new paint.
    rasterizer.reset();
    rasterizer.filling_rule(rule);
    rasterizer.add_path(placed);
    if (!rasterizer.rewind_scanlines()) return;
    while (rasterizer.sweep_scanline(brush)) {}
  }

  Image& image;
  const agg::rect_d sheet;
  const int depth;
  Brush brush;
  std::unordered_map<std::string_view, pugi::xml_node> gradients;
  agg::path_storage curved, outline;
  agg::rasterizer_scanline_aa_nogamma<agg::rasterizer_sl_clip_dbl> rasterizer;
};

// Works out one corner and mirrors it to the other three. With a width of 64 the radius is 8: the
// outermost pixel is 10.6 from the circle's middle and vanishes, while one 7.5 away keeps all of
// its colour. Between 7.5 and 8.5 the edge fades.
void RoundCorners(Image& image) {
  const double radius = image.width / 8.0;
  // Stops at half the height, so that the upper and lower corners of a low image don't run into
  // each other.
  for (int y = 0; y < std::min(radius, image.height / 2.0); ++y)
    for (int x = 0; x < radius; ++x) {
      double part = std::clamp(radius + 0.5 - std::hypot(radius - x - 0.5, radius - y - 0.5), 0.0, 1.0);
      for (int row : {y, image.height - 1 - y})
        for (int column : {x, image.width - 1 - x}) {
          std::uint32_t& pixel = image.Row(row)[column];
          pixel = PixelRows::Weakened(pixel, static_cast<unsigned>(part * 255));
        }
    }
}

}  // namespace
}  // namespace svg

ImageRef DrawSvg(std::string_view text, int width, int height) {
  auto image =
      std::make_shared<Image>(std::clamp(width, 1, svg::kLongestSide), std::clamp(height, 1, svg::kLongestSide));
  const agg::rect_d sheet(0, 0, image->width, image->height);
  svg::Style style;
  // The unit square becomes the whole sheet. The sides are those after clamping, so an oversized
  // request is drawn smaller, not cut off.
  style.toPixels.scale(sheet.x2, sheet.y2);
  if (!svg::Artist(*image, sheet, 0).DrawAll(text, style)) return nullptr;
  if (text.find(R"( class="rounded")") < text.find('>')) svg::RoundCorners(*image);
  // Comes after the corners, because rounding them makes pixels clear.
  image->FindOpaque();
  return image;
}
