#pragma once

#include <string>
#include <vector>

#include "engine/Label.h"
#include "engine/Picture.h"
#include "ui/text/Content.h"

/// Letters of one look, or a picture, where they stand in their line.
struct TextPiece {
  std::string text;
  Content::Style style;
  PictureRef picture, frame;
  float x = 0, width = 0;
  float height = 0;  // of the picture or the font
  Content::Tap tap;
  bool IsPicture() const { return text.empty(); }
};

struct TextLine {
  std::vector<TextPiece> pieces;
  Content::Align align = Content::Left;
  bool showsBullet = false;
  bool isWrapped = false;  // it goes on from the line above
  float top = 0;         // from the text's top down
  float height = 0;
  float indent = 0;      // a list's further lines stand under its first words
  float width = 0;
  float baseLine = 0;    // above the line's bottom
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
  };
  explicit TextSetter(Look look) : look(std::move(look)) {}

  std::vector<TextLine> Set(const std::vector<Content>& parts);
  static std::string FontFor(const std::string& font, const Content::Style& style);

private:
  void AddWord(const Content& part, std::string_view text, float width, float gap);
  void AddLongWord(const Content& part);
  void AddPicture(const Content& part);
  void NewLine(bool isWrapped);
  void PlaceLines();

  float SizeFor(const Content::Style& style) const;
  float WidthOf(std::string_view text, const Content::Style& style) const;
  float GapBefore(const Content& part) const;
  float Room() const { return look.room - lines.back().indent - lines.back().width; }
  /// Words that tags alone part hold together: as wide as all of them.
  float WidthTogether(const std::vector<Content>& parts, std::size_t first) const;

  Look look;
  std::vector<TextLine> lines;
};
