#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "base/Color.h"

/// How a smile moves.
enum class SmileAnimation : unsigned char { None, Bounce, Beat, Shake };

/// One part of a rich text, a word or a picture, with all that its tags said about it.
struct TextContent {
  enum class Kind : unsigned char {
    Word,
    Break,  // the next part begins a line
    Art,    // a picture of the game, by its path
    Image,  // one from the server, by its address
  };
  /// How letters look. Sizes: -1 small, 0 as the label, 1 large.
  struct Style {
    std::optional<Color> color;  // none: the label's own
    signed char size = 0;
    bool bold = false, italic = false, underline = false, strike = false;
    bool operator==(const Style&) const = default;
  };
  enum Align : signed char { Left = -1, Center = 0, Right = 1, List = -5 };
  using Tap = std::shared_ptr<const std::function<void()>>;

  Kind kind = Kind::Word;
  Align align = Left;
  bool showsBullet = false;
  int spaces = 0;    // before it
  std::string word;  // or where the picture comes from
  Style style;
  Tap tap;                      // what a finger opens; may be none
  int height = 0;               // of a picture; -1 is its own
  int box = 0;                  // width and height of a framed picture; 0 is its own size
  std::string_view frame = {};  // around a card
  SmileAnimation animation = SmileAnimation::None;
};
