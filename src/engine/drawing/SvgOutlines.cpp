/*
 * Turns the geometry attributes of SVG elements into AGG paths and matrices. A small scanner takes
 * numbers and letters off the front of an attribute's text, and path data, point lists, transforms
 * and single attributes are all read through it. Text that makes no sense ends that reading
 * without an error, and what was read before it stays. The scanner holds a view, so the text must
 * outlive the reading.
 */
#include "engine/drawing/SvgOutlines.h"

#include <agg_ellipse.h>
#include <agg_rounded_rect.h>

#include <algorithm>
#include <cctype>
#include <charconv>
#include <optional>

namespace svg {
namespace {

/// Takes numbers and letters off the front of a text.
struct Scanner {
  std::string_view rest;

  // Skips separators before it answers, so it changes `rest`. The plus is one of them because
  // std::from_chars takes no leading plus. A minus stays: "10-5" reads as 10 and -5.
  bool IsAtEnd() {
    while (!rest.empty() && (rest[0] <= ' ' || rest[0] == ',' || rest[0] == '+')) rest.remove_prefix(1);
    return rest.empty();
  }
  std::optional<double> Number() {
    double number = 0;
    if (IsAtEnd()) return std::nullopt;
    auto [end, error] = std::from_chars(rest.data(), rest.data() + rest.size(), number);
    if (error != std::errc()) return std::nullopt;
    rest.remove_prefix(end - rest.data());
    return number;
  }
  std::optional<char> Letter() {
    if (IsAtEnd() || !std::isalpha(static_cast<unsigned char>(rest[0]))) return std::nullopt;
    char letter = rest[0];
    rest.remove_prefix(1);
    return letter;
  }
};

/// A path's "d", as far as it makes sense.
void AddSteps(std::string_view text, agg::path_storage& path) {
  // Both tables go by the same index: `S` stands at 7 here, and its 4 numbers at 7 below. No count
  // may exceed the size of `n`.
  constexpr std::string_view kKinds = "ZHVMLTQSCA";
  constexpr int kNumberCounts[] = {0, 1, 1, 2, 2, 2, 4, 4, 6, 7};
  Scanner scanner{text};
  agg::point_d at{0, 0}, start{0, 0}, control{0, 0};
  for (char letter = 0, kindBefore = 0; !scanner.IsAtEnd();) {
    // Numbers without a letter repeat the last one. "M10 10 20 0" moves to (10, 10) and then draws
    // a line to (20, 0), since M leaves L behind. At the start and after Z there is nothing to
    // repeat, so a number there ends the reading.
    letter = scanner.Letter().value_or(letter);
    const char kind = static_cast<char>(std::toupper(letter));
    if (kKinds.find(kind) == std::string_view::npos) return;
    double n[7];
    for (int i = 0; i < kNumberCounts[kKinds.find(kind)]; ++i) {
      std::optional<double> number = scanner.Number();
      if (!number) return;
      n[i] = *number;
    }
    // A small letter counts from the current point, a capital from zero.
    const agg::point_d origin = kind == letter ? agg::point_d{0, 0} : at;
    auto point = [&](int i) { return agg::point_d{origin.x + n[i], origin.y + n[i + 1]}; };
    // A smooth curve continues the one before it: at (10, 0) with the last control point (8, 3) it
    // gets (12, -3). After a step of another family it gets the current point.
    auto mirrored = [&](std::string_view after) {
      return after.find(kindBefore) == after.npos ? at : agg::point_d{2 * at.x - control.x, 2 * at.y - control.y};
    };
    // Z has ended the polygon, so a step that follows without M needs a new start, at the point
    // where the closed figure began.
    if (kindBefore == 'Z' && kind != 'M') path.move_to(at.x, at.y);
    switch (kind) {
      case 'M':
        start = at = point(0);
        path.move_to(at.x, at.y);
        letter = kind == letter ? 'L' : 'l';
        break;
      case 'Z':
        path.close_polygon();
        at = start;
        letter = 0;
        break;
      case 'H':
      case 'V':
      case 'L':
        at = kind == 'L'   ? point(0)
             : kind == 'H' ? agg::point_d{origin.x + n[0], at.y}
                           : agg::point_d{at.x, origin.y + n[0]};
        path.line_to(at.x, at.y);
        break;
      case 'Q':
      case 'T':
        control = kind == 'Q' ? point(0) : mirrored("QT");
        at = point(kind == 'Q' ? 2 : 0);
        path.curve3(control.x, control.y, at.x, at.y);
        break;
      case 'C':
      case 'S': {
        // Needs the old `control` and `at`, so it must come before both are overwritten.
        agg::point_d first = kind == 'C' ? point(0) : mirrored("CS");
        control = point(kind == 'C' ? 2 : 0);
        at = point(kind == 'C' ? 4 : 2);
        path.curve4(first.x, first.y, control.x, control.y, at.x, at.y);
        break;
      }
      case 'A':
        at = point(5);
        path.arc_to(n[0], n[1], agg::deg2rad(n[2]), n[3] != 0, n[4] != 0, at.x, at.y);
        break;
    }
    kindBefore = kind;
  }
}

}  // namespace

std::vector<double> Numbers(std::string_view text) {
  std::vector<double> numbers;
  for (Scanner scanner{text}; std::optional<double> number = scanner.Number();) numbers.push_back(*number);
  return numbers;
}

// Each further transform goes in front of those before it, so the last one written reaches a point
// first: "translate(10) scale(2)" takes x = 3 to 16. Unknown names are passed over.
agg::trans_affine ReadTransform(std::string_view text) {
  agg::trans_affine all;
  for (std::size_t open, close; (open = text.find('(')) < (close = text.find(')')) && close != text.npos;
       text.remove_prefix(close + 1)) {
    std::string_view name = text.substr(0, open);
    std::vector<double> n = Numbers(text.substr(open + 1, close - open - 1));
    // Asked before the resize fills up with zeros: "scale(2)" has to scale y by 2 as well, while a
    // missing second number of "translate(5)" does mean zero.
    const bool hasSecond = n.size() > 1;
    n.resize(6);
    if (name.ends_with("translate")) all.premultiply(agg::trans_affine_translation(n[0], n[1]));
    else if (name.ends_with("scale")) all.premultiply(agg::trans_affine_scaling(n[0], hasSecond ? n[1] : n[0]));
    else if (name.ends_with("matrix")) all.premultiply(agg::trans_affine(n.data()));
    else if (name.ends_with("rotate"))
      all.premultiply(agg::trans_affine_translation(-n[1], -n[2]) * agg::trans_affine_rotation(agg::deg2rad(n[0])) *
                      agg::trans_affine_translation(n[1], n[2]));
  }
  return all;
}

bool AddOutline(pugi::xml_node element, double scale, agg::path_storage& path) {
  const std::string_view kind = element.name();
  auto number = [&](const char* name, double otherwise = 0) {
    return Scanner{element.attribute(name).value()}.Number().value_or(otherwise);
  };
  if (kind == "path") {
    AddSteps(element.attribute("d").value(), path);
  } else if (kind == "circle" || kind == "ellipse") {
    agg::ellipse ellipse(number("cx"), number("cy"), number("rx", number("r")), number("ry", number("r")));
    // Still a shape, though one without an outline; false is for elements of another kind.
    if (number("rx", number("r")) <= 0 || number("ry", number("r")) <= 0) return true;
    ellipse.approximation_scale(scale);
    path.concat_path(ellipse);
  } else if (kind == "rect") {
    double x = number("x"), y = number("y"), width = number("width"), height = number("height");
    if (width <= 0 || height <= 0) return true;
    agg::rounded_rect rect(x, y, x + width, y + height, 0);
    // One radius stands in for the other, and each ends at half its side: 10 by 4 with `rx` 8 gets
    // radii 5 and 2.
    rect.radius(std::clamp(number("rx", number("ry")), 0.0, width / 2),
                std::clamp(number("ry", number("rx")), 0.0, height / 2));
    rect.approximation_scale(scale);
    path.concat_path(rect);
  } else if (kind == "line") {
    path.move_to(number("x1"), number("y1"));
    path.line_to(number("x2"), number("y2"));
  } else if (kind == "polygon" || kind == "polyline") {
    std::vector<double> points = Numbers(element.attribute("points").value());
    // A single number left over at the end is dropped.
    path.concat_poly(points.data(), static_cast<unsigned>(points.size() / 2), kind == "polygon");
  } else {
    return false;
  }
  return true;
}

}  // namespace svg
