#include "ui/text/VUILabel.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/Painter.h"
#include "engine/layout/Layout.h"
#include "ui/text/Markup.h"
#include "ui/text/MessagePictures.h"
#include "ui/text/VUILabel_Text.h"

LAYOUT_COMPONENT(VUILabel)

namespace {
constexpr int kWidest = 2000;  // a text that needs not wrap

/// What a label leaves between its lines; a rich text does the same.
int SpacingOf(Label& label) {
  label.SetFit(Label::Fit::Height);
  label.SetText("x");
  return label.Height() -
         static_cast<int>(std::ceil(Fonts::LineHeight(label.Font(), static_cast<float>(label.FontSize()))));
}
}  // namespace

void VUILabel::GenerateLabelObjects(const std::string& Text) {
  SetNull();
  Label& host = label();
  if (host.anchors.IsSet()) host.FollowAnchors();
  fit = host.FitRule();
  // A label that took the width of its last text has room for more.
  if (fit == Label::Fit::Free) room = kWidest;
  else if (!Is_need_width || host.Width() != textWidth) room = std::max(host.Width(), 2 * host.FontSize());
  spacing = V_spacing + SpacingOf(host);
  host.SetText("");
  host.SetFit(Label::Fit::Shrink);

  parts = ReadMarkup(Text, {.images = right == ImgLoad,
                            .webLinks = Allow_urls,
                            .onlySmiles = Is_only_smiles,
                            .onlyCards = Is_only_cards,
                            .smileHeight = isResizeSmilesToText ? host.FontSize() : 48,
                            .imageScale = V_img_scale});
  for (const TextContent& part : parts)
    if (part.kind == TextContent::Kind::Image) MessagePictures::Load(part.word);
  Show();
}

void VUILabel::GenerateLabelObjectsFromText() { GenerateLabelObjects(std::string(label().Text())); }

void VUILabel::Show() {
  if (lines) lines->Destroy();
  picturesShown = PicturesCame();
  Label& host = label();
  bool takesWidth = Is_need_width || fit == Label::Fit::Free;
  std::vector<TextLine> set =
      TextSetter({host.Font(), host.FontSize(), spacing, static_cast<float>(room), takesWidth}).Set(parts);

  lineCount = static_cast<int>(set.size());
  textWidth = static_cast<int>(std::ceil(std::ranges::max(set, {}, &TextLine::Right).Right()));
  float height = set.back().top + set.back().height;
  if (parts.empty()) height = static_cast<float>(host.FontSize() - 6 - V_spacing);
  host.SetSize(takesWidth ? textWidth : room, static_cast<int>(std::ceil(height)));

  lines = host.object().AddChild("lines");
  Place();
  for (TextLine& line : set) {
    if (line.pieces.empty()) continue;
    Object& object = lines->AddChild("line");
    object.position = {line.indent, -line.top - line.height};
    object.Add<VUILabel_Text>(std::move(line), host);
  }
  if (picturesShown == std::ranges::count(parts, TextContent::Kind::Image, &TextContent::kind)) parts.clear();
}

void VUILabel::Place() {
  Area area = label().LocalArea();
  lines->position = {area.left, area.top};
}

void VUILabel::SetNull() {
  if (!lines) return;
  lines->Destroy();
  parts.clear();
  label().SetFit(fit);
  lineCount = 0;
}

std::string VUILabel::PlainText() const {
  std::string text;
  if (!lines) return text;
  for (const auto& line : lines->RawChildren()) {
    if (!text.empty()) text += '\n';
    float end = 0;
    for (const TextPiece& piece : line->Get<VUILabel_Text>()->Line().pieces) {
      if (piece.x > end + 1) text += ' ';
      text += piece.text;
      end = piece.x + piece.width;
    }
  }
  return text;
}

int VUILabel::PicturesCame() const {
  return static_cast<int>(std::ranges::count_if(parts, [](const TextContent& part) {
    return part.kind == TextContent::Kind::Image && MessagePictures::Find(part.word);
  }));
}

void VUILabel::OnFrame() {
  if (!lines) return;
  if (!parts.empty() && PicturesCame() != picturesShown) Show();
  Place();
}
