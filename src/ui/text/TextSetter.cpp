#include "ui/text/TextSetter.h"

#include <algorithm>
#include <cmath>

#include "engine/Painter.h"
#include "ui/text/MessagePictures.h"

namespace {

constexpr float kListGap = 12;     // above an item, and below a list
constexpr float kPictureGap = 5;   // above a picture
constexpr std::size_t kShort = 64;  // bytes of a word that is measured as a whole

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

std::string TextSetter::FontFor(const std::string& font, const Content::Style& style) {
  std::string face = style.bold ? "bold" : font;
  return style.italic && !face.ends_with("slanted") ? face + " slanted" : face;
}

float TextSetter::SizeFor(const Content::Style& style) const {
  float size = static_cast<float>(look.fontSize);
  return std::trunc(style.size < 0 ? size * 0.75f : style.size > 0 ? size * 1.2f : size);
}

float TextSetter::WidthOf(std::string_view text, const Content::Style& style) const {
  std::string_view face = style.bold ? "bold" : look.font;
  float size = SizeFor(style);
  if (text.size() <= kShort) return Fonts::Width(text, face, size);
  float width = 0;
  for (std::size_t i = 0, length = 0; i < text.size(); i += length) {
    length = LengthOfLetter(text, i);
    width += Fonts::Width(text.substr(i, length), face, size);
  }
  return width;
}

float TextSetter::GapBefore(const Content& part) const {
  const TextLine& line = lines.back();
  if (part.spaces == 0 || (line.pieces.empty() && line.isWrapped)) return 0;
  return static_cast<float>(part.spaces) * WidthOf(" ", part.style);
}

float TextSetter::WidthTogether(const std::vector<Content>& parts, std::size_t first) const {
  float width = WidthOf(parts[first].word, parts[first].style);
  for (std::size_t i = first + 1; i < parts.size() && width <= look.room; ++i) {
    const Content& next = parts[i];
    if (next.kind != Content::Kind::Word || next.spaces > 0 || next.align != parts[first].align) break;
    width += WidthOf(next.word, next.style);
  }
  return width;
}

std::vector<TextLine> TextSetter::Set(const std::vector<Content>& parts) {
  lines.assign(1, {});
  bool isJoined = false;  // to the word before, and there is room for it
  for (std::size_t i = 0; i < parts.size(); ++i) {
    const Content& part = parts[i];
    TextLine& line = lines.back();
    bool isEmpty = line.pieces.empty();
    if (!isEmpty && line.align != part.align) {
      NewLine(false);
      isEmpty = true;
      if (part.kind == Content::Kind::Break) continue;
    }
    if (isEmpty) lines.back().align = part.align;
    if (part.kind == Content::Kind::Break) {
      if (isEmpty) lines.back().height = Fonts::LineHeight(look.font, SizeFor(part.style)) +
                                         static_cast<float>(look.spacing);
      NewLine(false);
      continue;
    }
    if (part.kind != Content::Kind::Word) {
      AddPicture(part);
      isJoined = false;
      continue;
    }
    bool followsWord = !isEmpty && part.spaces == 0 && !line.pieces.back().IsPicture();
    if (!followsWord) {
      float together = WidthTogether(parts, i);
      if (!isEmpty && GapBefore(part) + together > Room()) NewLine(true);
      isJoined = together <= Room();
    }
    lines.back().showsBullet |= part.showsBullet;
    if (isJoined) AddWord(part, part.word, WidthOf(part.word, part.style), GapBefore(part));
    else AddLongWord(part);
  }
  PlaceLines();
  return std::move(lines);
}

void TextSetter::NewLine(bool isWrapped) {
  const TextLine& last = lines.back();
  float indent = 0;
  if (isWrapped && last.align == Content::List) {
    static const Content::Style plain;
    indent = last.showsBullet ? WidthOf("  •  ", plain) : last.indent;
  }
  lines.push_back({.align = last.align, .isWrapped = isWrapped, .indent = std::min(indent, look.room / 2)});
}

/// Joins what looks alike: a line is mostly one piece.
void TextSetter::AddWord(const Content& part, std::string_view text, float width, float gap) {
  TextLine& line = lines.back();
  TextPiece* last = line.pieces.empty() ? nullptr : &line.pieces.back();
  if (last && !last->IsPicture() && last->style == part.style && last->tap == part.tap) {
    last->text.append(static_cast<std::size_t>(gap > 0 ? part.spaces : 0), ' ');
    last->text += text;
    last->width += gap + width;
  } else {
    line.pieces.push_back({.text = std::string(text), .style = part.style, .x = line.width + gap, .width = width,
                           .height = SizeFor(part.style), .tap = part.tap});
  }
  line.width += gap + width;
}

/// A word wider than a line goes on in the next one, without a hyphen.
void TextSetter::AddLongWord(const Content& part) {
  std::string_view rest = part.word;
  while (!rest.empty()) {
    std::size_t end = 0, lastLetter = 0;
    float width = 0, lastWidth = 0;
    while (end < rest.size()) {
      std::size_t length = LengthOfLetter(rest, end);
      float letter = WidthOf(rest.substr(end, length), part.style);
      if (width + letter > Room() && (end > 0 || !lines.back().pieces.empty())) break;
      lastLetter = end;
      lastWidth = width;
      width += letter;
      end += length;
    }
    if (end < rest.size() && lastLetter > 0 && StaysBehind(rest.substr(end, LengthOfLetter(rest, end)))) {
      end = lastLetter;
      width = lastWidth;
    }
    if (end > 0) AddWord(part, rest.substr(0, end), width, 0);
    rest.remove_prefix(end);
    if (!rest.empty()) NewLine(true);
  }
}

void TextSetter::AddPicture(const Content& part) {
  PictureRef picture = part.kind == Content::Kind::Image ? MessagePictures::Find(part.word).value_or(nullptr)
                                                         : Pictures::Get(part.word);
  PictureRef frame = part.frame.empty() ? nullptr : Pictures::Get(part.frame);
  // One that isn't there, or not yet, keeps a square free.
  const PictureRef& sized = frame ? frame : picture;
  float ownWidth = 1, ownHeight = 1;
  if (sized) {
    ownWidth = static_cast<float>(std::max(Pictures::Width(*sized), 1));
    ownHeight = static_cast<float>(std::max(Pictures::Height(*sized), 1));
  }
  float height = part.height == -1 ? ownHeight : static_cast<float>(part.height);
  float width = std::trunc(height / ownHeight * ownWidth);
  if (part.box > 0) width = height = static_cast<float>(part.box);
  if (width > look.room) {
    height = std::trunc(height / width * look.room);
    width = look.room;
  }

  float gap = GapBefore(part);
  if (!lines.back().pieces.empty() && gap + width > Room()) {
    NewLine(true);
    gap = 0;
  }
  TextLine& line = lines.back();
  line.pieces.push_back({.picture = std::move(picture), .frame = std::move(frame), .x = line.width + gap,
                         .width = width, .height = height, .tap = part.tap});
  line.width += gap + width;
}

/// Places the lines one below another, and from left to right as they are aligned.
void TextSetter::PlaceLines() {
  float y = 0, room = look.room;
  if (look.fitsText) room = std::ranges::max(lines, {}, &TextLine::Right).Right();
  for (std::size_t i = 0; i < lines.size(); ++i) {
    TextLine& line = lines[i];
    for (const TextPiece& piece : line.pieces) {
      if (piece.IsPicture()) {
        line.height = std::max(line.height, piece.height + kPictureGap);
        continue;
      }
      float height = Fonts::LineHeight(look.font, piece.height);
      line.height = std::max(line.height, height + static_cast<float>(look.spacing));
      line.baseLine = std::max(line.baseLine, height - Fonts::Ascent(look.font, piece.height));
    }
    if (i > 0) {
      bool isBelowList = line.align != Content::List && lines[i - 1].align == Content::List && !line.pieces.empty();
      if (line.showsBullet || isBelowList) y += kListGap;
    }
    line.top = y;
    y += line.height;
    float free = room - line.width;
    if (line.align == Content::Center) line.indent = free / 2;
    if (line.align == Content::Right) line.indent = free;
  }
}
