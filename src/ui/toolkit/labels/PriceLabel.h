#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/widgets/Controls.h"

/// A number with the picture of what it counts, centred together: "(coin) 1 250". In a layout it is a `<label>`; the
/// field of this class makes it one.
class PriceLabel : public Label, public PriceTag {
public:
  void Set(std::string_view icon, std::int64_t value);
  void Set(std::string_view icon, std::string_view text);
  /// Without a picture.
  void SetPlain(std::string_view text) { Set("", text); }

  int iconSize = 36, gap = 8;
  std::string Price() const override { return PlainText(); }
  std::string Coin() const override { return picture && picture->IsActive() ? picture->Art() : ""; }
  Sprite* icon() const { return picture.get(); }

private:
  Ref<Sprite> picture;
  int room = 0;      // what text and picture share
  Vec2 rest, shown;  // the place of both, and that of the text beside the picture
};
