#pragma once

#include <string>
#include <vector>

#include "engine/drawing/Picture.h"
#include "engine/widgets/Label.h"
#include "ui/text/TextContent.h"

/// Letters of one look, or a picture, where they stand in their line.
struct TextPiece {
  std::string text;
  TextContent::Style style;
  PictureRef picture, frame;
  float x = 0, y = 0;  // its lower left corner
  float width = 0;
  float height = 0;  // of the picture or the font
  TextContent::Tap tap;
  SmileAnimation animation = SmileAnimation::None;
  bool IsPicture() const { return text.empty(); }
};

struct TextLine {
  std::vector<TextPiece> pieces;
  TextContent::Align align = TextContent::Left;
  bool showsBullet = false;
  bool isWrapped = false;  // it goes on from the line above
  float top = 0;           // from the text's top down
  float height = 0;
  float indent = 0;  // a list's further lines stand under its first words
  float width = 0;
  float baseLine = 0;  // above the line's bottom
  float Right() const { return indent + width; }
};

/// Fills lines with the parts of a text, as wide as the room.
class TextSetter {
public:
  struct Look {
    std::string font;
    int fontSize = 24;
    int spacing = 0;  // more height for every line of text
    float room = 0;
    bool fitsText = false;  // lines are aligned to each other, not in the room
    bool operator==(const Look&) const = default;
  };
  explicit TextSetter(Look look) : look(std::move(look)) {}

  std::vector<TextLine> Set(const std::vector<TextContent>& parts);
  static std::string FontFor(const std::string& font, const TextContent::Style& style);

private:
  using Size = std::pair<float, float>;

  /// `fits`: there is room for it in the line.
  void AddWord(const TextContent& part, bool fits);
  void InitImgObject(const TextContent& part, bool fits);
  void InitLabelObject(const TextContent& part, std::string_view text, float width, float gap);
  void CutComponentsFrom(const TextContent& part);
  void GenerateNewObject(bool isWrapped);
  void PlaceLines();

  float SizeFor(const TextContent::Style& style) const;
  float HeightOfText(float size) const;
  float WidthOf(std::string_view text, const TextContent::Style& style) const;
  float WidthOf(const TextContent& part) const;
  Size SizeOf(const TextPiece& picture, const TextContent& part) const;
  TextPiece PictureOf(const TextContent& part) const;
  float GapBefore(const TextContent& part) const;
  float bulletSpacingValue() const { return WidthOf("  •  ", {}); }
  float Room() const { return look.room - lines.back().indent - lines.back().width; }
  /// Of all parts that no space parts from the first one: a price and its coin, a word that changes its colour.
  float WidthTogether(const std::vector<TextContent>& parts, std::size_t first) const;

  Look look;
  std::vector<TextLine> lines;
};
