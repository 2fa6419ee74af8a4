/*
 * Turns markup into child objects, one for each line with something in it, that hang on an emptied
 * label. GenerateLabelObjects reads the text into `parts` and asks for its pictures; Show sets the
 * parts into lines, and ShowLines builds the objects. While pictures are on their way `parts`
 * stays filled, and OnFrame sets the text again when more of them have come. A very long text
 * skips the reading and setting if it was saved under the same rules and look.
 */
#include "ui/text/VUILabel.h"

#include <algorithm>
#include <cmath>
#include <deque>

#include "base/Utf8.h"
#include "engine/drawing/Painter.h"
#include "engine/layout/Layout.h"
#include "engine/system/Console.h"
#include "ui/text/Markup.h"
#include "ui/text/MessagePictures.h"
#include "ui/text/VUILabel_Text.h"

LAYOUT_COMPONENT(VUILabel)

namespace {
constexpr int kWidest = 2000;  // a text that needs not wrap
constexpr std::size_t kMostSaved = 21;
constexpr int kFewestTagsToSave = 6;

/// A very long text as it was laid out.
struct Saved {
  std::string text;
  MarkupRules rules;
  TextSetter::Look look;
  std::vector<TextLine> lines;
};
std::deque<Saved> saved;  // the oldest first

}  // namespace

void VUILabel::GenerateLabelObjects(const std::string& Text) {
  // This comes first, as it gives the label back its own fit, which is read below before Shrink
  // replaces it.
  SetNull();
  Label& host = label();
  if (host.anchors.IsSet()) host.FollowAnchors();
  fit = host.FitRule();
  // A label that took the width of its last text has room for more.
  if (fit == Label::Fit::Free) room = kWidest;
  else if (!Is_need_width || host.Width() != textWidth) room = std::max(host.Width(), 2 * host.FontSize());
  host.SetText("");
  host.SetFit(Label::Fit::Shrink);

  // A letter takes at least one byte, so the cheap check of the size spares shorter texts the
  // count.
  bool isLong = Text.size() >= charsNeedToSave && utf8text::Length(Text) >= charsNeedToSave;
  if (isLong && ShowSaved(Text)) return;
  int tags = 0;
  parts = ReadMarkup(Text, Rules(), &tags);
  if (auto art = std::ranges::find(parts, TextContent::Kind::Art, &TextContent::kind); art != parts.end())
    coin = art->word;
  if (isLong && tags >= kFewestTagsToSave) Text_to_save = Text;
  for (const TextContent& part : parts)
    if (part.kind == TextContent::Kind::Image) MessagePictures::LoadImage(part.word);
  Show();
}

// The text is copied, since the label is emptied before the markup is read.
void VUILabel::GenerateLabelObjectsFromText() { GenerateLabelObjects(std::string(label().Text())); }

MarkupRules VUILabel::Rules() {
  return {.images = right == ImgLoad,
          .webLinks = Allow_urls,
          .onlySmiles = Is_only_smiles,
          .onlyCards = Is_only_cards,
          .smileHeight = isResizeSmilesToText ? label().FontSize() : 48,
          .imageScale = V_img_scale};
}

TextSetter::Look VUILabel::Look() {
  return {label().Font(), label().FontSize(), V_spacing, static_cast<float>(room), TakesWidth()};
}

bool VUILabel::ShowSaved(const std::string& text) {
  auto found = std::ranges::find_if(
      saved, [&](const Saved& one) { return one.text == text && one.rules == Rules() && one.look == Look(); });
  if (found == saved.end()) return false;
  ShowLines(found->lines);
  Console::Log("GenerateLabelObjects: loaded saved objects");
  return true;
}

void VUILabel::SaveThisTextObject(const std::vector<TextLine>& set) {
  saved.push_back({std::exchange(Text_to_save, ""), Rules(), Look(), set});
  if (saved.size() > kMostSaved) saved.pop_front();
}

void VUILabel::Show() {
  picturesShown = PicturesCame();
  std::vector<TextLine> set = TextSetter(Look()).Set(parts);
  if (parts.empty()) set.back().height = static_cast<float>(label().FontSize() - 6 - V_spacing);
  // Only a text with all its pictures is final: its parts are dropped, which ends the looking in
  // OnFrame, and only then may it be saved.
  if (picturesShown == std::ranges::count(parts, TextContent::Kind::Image, &TextContent::kind)) {
    parts.clear();
    if (!Text_to_save.empty()) SaveThisTextObject(set);
  }
  ShowLines(std::move(set));
}

void VUILabel::ShowLines(std::vector<TextLine> set) {
  if (lines) lines->Destroy();
  lineCount = static_cast<int>(set.size());
  textWidth = static_cast<int>(std::ceil(std::ranges::max(set, {}, &TextLine::Right).Right()));
  textHeight = static_cast<int>(std::ceil(set.back().top + set.back().height));
  lines = object().AddChild("lines");
  SetHeight();
  for (TextLine& line : set) {
    if (line.pieces.empty()) continue;
    Object& object = lines->AddChild("line");
    // Lines are placed by their lower edge: one with top 32 and height 32 lies at -64.
    object.position = {line.indent, -line.top - line.height};
    object.Add<VUILabel_Text>(std::move(line), label());
  }
}

void VUILabel::SetHeight() {
  if (!lines) return;
  label().SetSize(TakesWidth() ? textWidth : room, textHeight);
  Place();
}

void VUILabel::Place() {
  Area area = label().LocalArea();
  lines->position = {area.left, area.top};
}

void VUILabel::SetNull() {
  // Without lines the label has its own fit already, and `fit` may be out of date.
  if (!lines) return;
  lines->Destroy();
  parts.clear();
  coin.clear();
  Text_to_save.clear();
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
      // The space between two pieces is only a distance, not a character: if one ends at 40 and
      // the next begins at 46, they are two words.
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
