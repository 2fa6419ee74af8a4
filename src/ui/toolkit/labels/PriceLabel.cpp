/*
 * Centres a text and an optional icon together on one remembered place. The text label gives up
 * width and moves right, and the icon goes to its left.
 */
#include "ui/toolkit/labels/PriceLabel.h"

#include <algorithm>

#include "engine/drawing/Painter.h"
#include "text/Counts.h"
#include "ui/toolkit/objects/GameTools.h"

void PriceLabel::Set(std::string_view icon, std::int64_t value) {
  Set(icon, FormatStringTool::ToStringWithSpaces(value));
}

void PriceLabel::Set(std::string_view icon, std::string_view newText) {
  // Kept from the first call, because SetSize below narrows the label itself.
  if (room == 0) room = Width();
  if (!(object().position == shown)) rest = object().position;  // somebody has moved it
  int taken = icon.empty() ? 0 : iconSize + gap;
  SetFit(Fit::Shrink);
  SetSize(std::max(room - taken, iconSize), Height());
  SetText(newText);
  // With icon 36 and gap 8, 44 is taken: a room of 200 leaves 156 for the text, which moves right
  // by 22.
  object().position = shown = {rest.x + static_cast<float>(taken) / 2, rest.y};

  GameTools::SetObjActive(picture, !icon.empty());
  if (icon.empty()) return;
  if (!picture) picture = object().AddChild("icon").Add<Sprite>();
  picture->depth = depth;
  picture->SetArt(icon);
  picture->SetSize(iconSize, iconSize);
  float width = std::min(Fonts::Width(PlainText(), font, static_cast<float>(fontSize)), static_cast<float>(Width()));
  // A text 100 wide puts the icon's middle at -50 - 8 - 18 = -76. The pair then spans -94 to 50,
  // and the shift of 22 centres it.
  picture->object().position = {-width / 2 - static_cast<float>(gap) - static_cast<float>(iconSize) / 2, 0};
}
