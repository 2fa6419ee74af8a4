#pragma once

#include <string>
#include <string_view>

#include "engine/widgets/Widget.h"

/// Text on the screen. "[RRGGBB]" colours what follows, "[-]" ends it; "[i]" slants it up to "[/i]"; "[b]", "[/b]" are
/// read over; line breaks break.
/// Width and height are measured when asked, so they are right at once after a change.
class Label : public Widget {
public:
  enum class Fit {
    Shrink,  // size fixed, the text is made smaller until it fits
    Clamp,   // size fixed, what doesn't fit is cut
    Free,    // width and height follow the text
    Height,  // width fixed, height follows
  };
  enum class Align { Left, Center, Right };

  Label() { color = Color::Hex(0xfff6e0); }

  void SetText(std::string_view text);
  /// A text in the player's language; it changes with the language.
  void SetTerm(std::string_view key);
  /// After the player chose another language: every label and hint with a term shows it anew.
  static void LanguageChanged();
  virtual void FollowLanguage();
  const std::string& Text() const { return text; }
  /// Without colour codes: what a player reads.
  std::string PlainText() const;

  void SetFontSize(int size);
  int FontSize() const { return fontSize; }
  void SetFont(std::string_view name);  // "bold" (default), "regular"; "bold slanted", "regular slanted"
  const std::string& Font() const { return font; }
  void SetFit(Fit fit);
  Fit FitRule() const { return fit; }
  void SetAlign(Align align);
  void SetOutline(int width, Color color = Color::Hex(0x0c1022));
  int Outline() const { return outline; }
  Color OutlineColor() const { return outlineColor; }
  void SetLineSpacing(int units);

  int Width() const override;
  int Height() const override;
  int LineCount() const;
  void Draw(Painter& painter) override;

protected:
  void Resized() override;
  void Changed() { lines = nullptr; }
  /// Lays the text out if it changed since.
  void Measure() const;

  std::string text, term;
  std::string font = "bold";
  int fontSize = 24;
  int outline = 0;
  int lineSpacing = 0;
  Color outlineColor = Color::Hex(0x0c1022);
  Fit fit = Fit::Shrink;
  Align align = Align::Center;
  struct Lines;  // the text as it was last laid out
  mutable std::shared_ptr<Lines> lines;
};
