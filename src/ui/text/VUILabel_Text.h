#pragma once

#include "engine/widgets/Widget.h"
#include "ui/text/TextSetter.h"

/// One line of a rich text. What can be tapped in it has an object of its own below.
class VUILabel_Text : public Widget {
public:
  VUILabel_Text(TextLine line, const Label& host);

  const TextLine& Line() const { return line; }
  void Draw(Painter& painter) override;
  void OnCreated() override;

private:
  void DrawPicture(Painter& painter, const TextPiece& piece) const;
  void DrawText(Painter& painter, const TextPiece& piece) const;

  TextLine line;
  std::string font;
  int outline;
  Color outlineColor;
};
