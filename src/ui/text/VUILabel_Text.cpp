/*
 * Draws one line that TextSetter has set, and makes a child with a collider for each piece that
 * can be tapped. Coordinates count from the line's lower left corner: pictures stand at their own
 * `y`, letters on the line's base line. Tap areas are placed once, when the object is created;
 * smiles move by the clock as they are drawn.
 */
#include "ui/text/VUILabel_Text.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/drawing/Painter.h"
#include "engine/scene/Clock.h"
#include "engine/widgets/Controls.h"

namespace {

constexpr int kFingerRoom = 10;  // above and below a link

/// A link or a card in a text.
class TextTap : public Widget {
public:
  explicit TextTap(TextContent::Tap tap) : tap(std::move(tap)) {}
  void OnCreated() override { object().Add<Collider>(); }
  // There is a function to call, since OnCreated makes this object only for pieces with a tap.
  void OnTap() override { (*tap)(); }

private:
  TextContent::Tap tap;
};

/// Where a smile is now. It moves for a second and rests for one.
Area Moved(const Area& area, SmileAnimation animation) {
  auto time = static_cast<float>(std::fmod(Clock::Now(), 2));
  if (animation == SmileAnimation::None || time > 1) return area;
  // The sines are 0 at the start and the end of the second, so a smile leaves and reaches its
  // place without a jump. One of 48 that bounces is 4.8 higher after a quarter of a second.
  float swing = std::sin(time * 2 * std::numbers::pi_v<float>), size = area.Height();
  float up = animation == SmileAnimation::Bounce ? std::abs(swing) * size / 10 : 0;
  float grown = animation == SmileAnimation::Beat ? std::abs(swing) * size / 14 : 0;
  float aside = animation == SmileAnimation::Shake ? std::sin(time * 8 * std::numbers::pi_v<float>) * size / 20 : 0;
  return {area.left + aside - grown, area.bottom + up - grown, area.right + aside + grown, area.top + up + grown};
}

}  // namespace

VUILabel_Text::VUILabel_Text(TextLine line, const Label& host)
    : line(std::move(line)), font(host.Font()), outline(host.Outline()), outlineColor(host.OutlineColor()) {
  pivot = Pivot::BottomLeft;
  depth = host.depth;
  color = {host.color.r, host.color.g, host.color.b, 255};
  // `this->` is needed: the plain name is the parameter, which has been moved from.
  SetSize(static_cast<int>(std::ceil(this->line.width)), static_cast<int>(std::ceil(this->line.height)));
}

void VUILabel_Text::OnCreated() {
  int number = 0;
  for (const TextPiece& piece : line.pieces) {
    if (!piece.tap) continue;
    Object& place = object().AddChild((piece.frame ? "card" : "link") + std::to_string(++number));
    TextTap& area = place.Add<TextTap>(piece.tap);
    area.depth = depth;
    float height = piece.IsPicture() ? piece.height : Fonts::LineHeight(font, piece.height);
    float bottom = piece.IsPicture() ? piece.y : line.baseLine + Fonts::Ascent(font, piece.height) - height;
    // The area is placed by its middle, so a link grows by 10 both up and down: letters 30 high
    // get 50.
    area.SetSize(static_cast<int>(piece.width), static_cast<int>(height) + (piece.IsPicture() ? 0 : 2 * kFingerRoom));
    place.position = {piece.x + piece.width / 2, bottom + height / 2};
  }
}

void VUILabel_Text::Draw(Painter& painter) {
  for (const TextPiece& piece : line.pieces)
    if (piece.IsPicture()) DrawPicture(painter, piece);
    else DrawText(painter, piece);
}

void VUILabel_Text::DrawPicture(Painter& painter, const TextPiece& piece) const {
  Area area{piece.x, piece.y, piece.x + piece.width, piece.y + piece.height};
  if (!piece.frame) {
    if (piece.picture) painter.DrawPicture(piece.picture, Moved(area, piece.animation));
    return;
  }
  // The frame keeps its proportions, and the art lies a little inside.
  float wide = static_cast<float>(Pictures::Width(*piece.frame)),
        high = static_cast<float>(Pictures::Height(*piece.frame));
  // A frame of 100 by 200 in a box of 100 is halved to 50 by 100, in the middle, with the art 3
  // from its edge.
  float scale = std::min(area.Width() / wide, area.Height() / high);
  Vec2 middle = area.Middle(), half = Vec2{wide, high} * (scale / 2);
  Area around{middle.x - half.x, middle.y - half.y, middle.x + half.x, middle.y + half.y};
  float edge = 6 * scale;
  if (piece.picture)
    painter.DrawPicture(piece.picture,
                        {around.left + edge, around.bottom + edge, around.right - edge, around.top - edge});
  painter.DrawPicture(piece.frame, around);
}

void VUILabel_Text::DrawText(Painter& painter, const TextPiece& piece) const {
  Color tint = piece.style.color.value_or(color);
  // For letters of 28 the lines are 2 thick, the underline 5 below the base line and the strike 7
  // above it; small letters get at least 1.
  float y = line.baseLine, thickness = std::max(1.f, piece.height / 14);
  painter.DrawText(piece.text, {piece.x, y}, TextSetter::FontFor(font, piece.style), piece.height, tint, outline,
                   outlineColor);
  auto drawLine = [&](float at) { painter.FillArea({piece.x, at, piece.x + piece.width, at + thickness}, tint); };
  if (piece.style.underline) drawLine(y - 2.5f * thickness);
  if (piece.style.strike) drawLine(y + 0.25f * piece.height);
}
