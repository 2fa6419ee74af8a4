#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/widgets/Widget.h"

class Picture;
using PictureRef = std::shared_ptr<const Picture>;

enum class Mirror { None, Horizontal, Vertical, Both };

/// Shows a picture, stretched to the widget's size. With a border only the middle stretches and the corners keep
/// their shape; with a fill below 1 only that part shows.
class Sprite : public Widget {
public:
  struct Border {
    int left = 0, right = 0, bottom = 0, top = 0;  // in the picture's own pixels
    bool operator==(const Border&) const = default;
  };
  enum class Fill { Left, Right, Bottom, Top, Radial };  // where a partly filled one begins

  Border border;
  Mirror mirror = Mirror::None;
  Fill fillFrom = Fill::Left;
  float fill = 1;

  /// By its path below the art folder, without ending: "frames/window". One that isn't there shows nothing.
  /// The border of a frame is known with the art (`art/borders.txt`) and set too.
  void SetArt(std::string_view path);
  const std::string& Art() const { return art; }
  void SetPicture(PictureRef picture);
  const PictureRef& picture() const { return shown; }
  /// Takes the picture's own size.
  void MakePixelPerfect();

  void Draw(Painter& painter) override;

protected:
  PictureRef shown;
  std::string art;
};
