/*
 * Breaks the parts of a text into lines and gives the pieces their places. Set walks through the
 * parts once and fills `lines`, whose last entry is the line being written; Room and GapBefore
 * read that entry, so their results change as pieces and lines are added. Parts that no space
 * separates are measured together first, so that they can move on as one. PlaceLines comes last,
 * as it needs the finished widths and heights.
 */
#include "ui/text/TextSetter.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "engine/drawing/Painter.h"
#include "ui/text/MessagePictures.h"

namespace {

constexpr float kListGap = 12;      // above an item, and below a list
constexpr float kPictureGap = 5;    // above a picture
constexpr float kBaseLine = 0.22f;  // above the lower edge of a text, as a part of its size
constexpr std::size_t kShort = 64;  // bytes of a word that is measured as a whole

// Bytes of the form 10xxxxxx go on with a UTF-8 letter, so "…" counts as 3. The result is at least
// 1, which keeps loops over a text moving.
std::size_t LengthOfLetter(std::string_view text, std::size_t at) {
  std::size_t end = at + 1;
  while (end < text.size() && (text[end] & 0xc0) == 0x80) ++end;
  return end - at;
}

/// Signs that don't begin a line.
bool StaysBehind(std::string_view letter) {
  return letter.size() == 1 ? std::string_view(".,:;!?)]}%'\"").find(letter) != std::string_view::npos
                            : letter == "…" || letter == "»" || letter == "”";
}

}  // namespace

std::string TextSetter::FontFor(const std::string& font, const TextContent::Style& style) {
  std::string face = style.bold ? "bold" : font;
  return style.italic && !face.ends_with("slanted") ? face + " slanted" : face;
}

float TextSetter::SizeFor(const TextContent::Style& style) const {
  float size = static_cast<float>(look.fontSize);
  return std::trunc(style.size < 0 ? size * 0.75f : style.size > 0 ? size * 1.2f : size);
}

float TextSetter::WidthOf(std::string_view text, const TextContent::Style& style) const {
  std::string_view face = style.bold ? "bold" : std::string_view(look.font);
  float size = SizeFor(style);
  if (text.size() <= kShort) return Fonts::Width(text, face, size);
  float width = 0;
  for (std::size_t i = 0, length = 0; i < text.size(); i += length) {
    length = LengthOfLetter(text, i);
    width += Fonts::Width(text.substr(i, length), face, size);
  }
  return width;
}

float TextSetter::GapBefore(const TextContent& part) const {
  const TextLine& line = lines.back();
  // Spaces vanish where a line was wrapped, but stay at the start of a line that a break began.
  // The gap has to be asked for again after a new line.
  if (part.spaces == 0 || (line.pieces.empty() && line.isWrapped)) return 0;
  return static_cast<float>(part.spaces) * WidthOf(" ", part.style);
}

TextSetter::Size TextSetter::SizeOf(const TextPiece& picture, const TextContent& part) const {
  // One that isn't there, or not yet, keeps a square free.
  const PictureRef& sized = picture.frame ? picture.frame : picture.picture;
  float ownWidth = 1, ownHeight = 1;
  if (sized) {
    ownWidth = static_cast<float>(std::max(Pictures::Width(*sized), 1));
    ownHeight = static_cast<float>(std::max(Pictures::Height(*sized), 1));
  }
  float height = part.height == -1 ? ownHeight : static_cast<float>(part.height);
  float width = std::trunc(height / ownHeight * ownWidth);
  if (part.box > 0) width = height = static_cast<float>(part.box);
  // In a room of 600, a picture of 800 by 400 in its own size becomes 600 by 300.
  if (width <= look.room) return {width, height};
  return {look.room, std::trunc(height / width * look.room)};
}

TextPiece TextSetter::PictureOf(const TextContent& part) const {
  TextPiece piece{.picture = part.kind == TextContent::Kind::Image ? MessagePictures::Find(part.word).value_or(nullptr)
                                                                   : Pictures::Get(part.word),
                  .frame = part.frame.empty() ? nullptr : Pictures::Get(part.frame),
                  .tap = part.tap,
                  .animation = part.animation};
  std::tie(piece.width, piece.height) = SizeOf(piece, part);
  return piece;
}

float TextSetter::WidthOf(const TextContent& part) const {
  return part.kind == TextContent::Kind::Word ? WidthOf(part.word, part.style) : PictureOf(part).width;
}

float TextSetter::WidthTogether(const std::vector<TextContent>& parts, std::size_t first) const {
  float width = WidthOf(parts[first]);
  // Once the sum is wider than the room the answer is settled, so the rest isn't measured.
  for (std::size_t i = first + 1; i < parts.size() && width <= look.room; ++i) {
    const TextContent& next = parts[i];
    if (next.kind == TextContent::Kind::Break || next.spaces > 0 || next.align != parts[first].align) break;
    width += WidthOf(next);
  }
  return width;
}

std::vector<TextLine> TextSetter::Set(const std::vector<TextContent>& parts) {
  // There is one line from the start, so that `lines.back()` can be used everywhere, even for a
  // text without parts.
  lines.assign(1, {});
  bool areTogether = false;  // this part and those that no space parts from it have room in the line
  for (std::size_t i = 0; i < parts.size(); ++i) {
    const TextContent& part = parts[i];
    bool isBreak = part.kind == TextContent::Kind::Break;
    if (!lines.back().pieces.empty() && lines.back().align != part.align) {
      GenerateNewObject(false);
      // The new line is already the one that the break asks for; going on would add a blank one.
      if (isBreak) continue;
    }
    bool isEmpty = lines.back().pieces.empty();
    if (isEmpty) lines.back().align = part.align;
    if (isBreak) {
      // A break on a line without pieces makes a blank line, which gets its height here, as no
      // piece will give it one.
      if (isEmpty) lines.back().height = HeightOfText(SizeFor(part.style));
      GenerateNewObject(false);
      continue;
    }
    // The fit is decided at the start of a group and holds for its other parts. In a room of 300
    // with 260 taken, a price of 40 and its coin of 24 need 64 and move on together; a group too
    // wide even for the new line is broken part by part.
    if (isEmpty || part.spaces > 0) {
      float together = WidthTogether(parts, i);
      if (!isEmpty && GapBefore(part) + together > Room()) GenerateNewObject(true);
      areTogether = together <= Room();
    }
    lines.back().showsBullet |= part.showsBullet;
    if (part.kind == TextContent::Kind::Word) AddWord(part, areTogether);
    else InitImgObject(part, areTogether);
  }
  PlaceLines();
  return std::move(lines);
}

void TextSetter::GenerateNewObject(bool isWrapped) {
  const TextLine& last = lines.back();
  float indent = 0;
  // The line after the bullet's takes the bullet's width as its indent, and those after it copy
  // that. At most half the room goes to it, so letters still find a place.
  if (isWrapped && last.align == TextContent::List) indent = last.showsBullet ? bulletSpacingValue() : last.indent;
  lines.push_back({.align = last.align, .isWrapped = isWrapped, .indent = std::min(indent, look.room / 2)});
}

void TextSetter::AddWord(const TextContent& part, bool fits) {
  float width = WidthOf(part.word, part.style);
  // A word that would fit in the whole room moves on first; only what still finds no room there is
  // cut.
  if (!fits && width > Room() && width <= look.room && !lines.back().pieces.empty()) GenerateNewObject(true);
  if (fits || width <= Room()) InitLabelObject(part, part.word, width, GapBefore(part));
  else CutComponentsFrom(part);
}

/// Joins what looks alike: a line is mostly one piece.
void TextSetter::InitLabelObject(const TextContent& part, std::string_view text, float width, float gap) {
  TextLine& line = lines.back();
  TextPiece* last = line.pieces.empty() ? nullptr : &line.pieces.back();
  if (last && !last->IsPicture() && last->style == part.style && last->tap == part.tap) {
    last->text.append(static_cast<std::size_t>(gap > 0 ? part.spaces : 0), ' ');
    last->text += text;
    last->width += gap + width;
  } else {
    line.pieces.push_back({.text = std::string(text),
                           .style = part.style,
                           .x = line.width + gap,
                           .width = width,
                           .height = SizeFor(part.style),
                           .tap = part.tap});
  }
  line.width += gap + width;
}

/// A word wider than a line goes on in the next one, without a hyphen.
void TextSetter::CutComponentsFrom(const TextContent& part) {
  std::string_view rest = part.word;
  while (!rest.empty()) {
    std::size_t end = 0, lastLetter = 0;
    float width = 0, lastWidth = 0;
    while (end < rest.size()) {
      std::size_t length = LengthOfLetter(rest, end);
      float letter = WidthOf(rest.substr(end, length), part.style);
      // On an empty line the first letter is taken even if it is wider than the room; otherwise
      // the loop would never end.
      if (width + letter > Room() && (end > 0 || !lines.back().pieces.empty())) break;
      lastLetter = end;
      lastWidth = width;
      width += letter;
      end += length;
    }
    // When a sign would begin the next line, the letter before it goes along: "abcd," with room
    // for four letters becomes "abc" and "d,". This is done only if at least one letter stays
    // here.
    if (end < rest.size() && lastLetter > 0 && StaysBehind(rest.substr(end, LengthOfLetter(rest, end)))) {
      end = lastLetter;
      width = lastWidth;
    }
    if (end > 0) InitLabelObject(part, rest.substr(0, end), width, 0);
    rest.remove_prefix(end);
    if (!rest.empty()) GenerateNewObject(true);
  }
}

void TextSetter::InitImgObject(const TextContent& part, bool fits) {
  TextPiece piece = PictureOf(part);
  if (!fits && !lines.back().pieces.empty() && GapBefore(part) + piece.width > Room()) GenerateNewObject(true);
  TextLine& line = lines.back();
  piece.x = line.width + GapBefore(part);
  line.width = piece.x + piece.width;
  line.pieces.push_back(std::move(piece));
}

float TextSetter::HeightOfText(float size) const { return size + static_cast<float>(look.spacing); }

/// Places the lines one below another, and from left to right as they are aligned.
void TextSetter::PlaceLines() {
  float y = 0, room = look.room;
  if (look.fitsText) room = std::ranges::max(lines, {}, &TextLine::Right).Right();
  for (std::size_t i = 0; i < lines.size(); ++i) {
    TextLine& line = lines[i];
    float size = 0;  // of its largest letters
    for (const TextPiece& piece : line.pieces) {
      // The highest piece decides: letters of 24 with a spacing of 8 need 32, and a picture of 48
      // beside them makes it 53. A blank line keeps the height that Set gave it.
      line.height = std::max(line.height, piece.IsPicture() ? piece.height + kPictureGap : HeightOfText(piece.height));
      if (!piece.IsPicture()) size = std::max(size, piece.height);
    }
    line.baseLine = std::round(size * kBaseLine);
    if (i > 0) {
      bool isBelowList =
          line.align != TextContent::List && lines[i - 1].align == TextContent::List && !line.pieces.empty();
      if (line.showsBullet || isBelowList) y += kListGap;
    }
    line.top = y;
    y += line.height;
    float free = room - line.width;
    // A line of 100 in a room of 300 begins at 100 when centred and at 200 on the right; left and
    // list lines keep the indent they were made with.
    if (line.align == TextContent::Center) line.indent = free / 2;
    if (line.align == TextContent::Right) line.indent = free;
  }
}
