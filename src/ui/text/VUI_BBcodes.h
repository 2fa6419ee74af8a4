#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Color.h"
#include "ui/text/TextContent.h"

/// What the markup of texts knows by name: smiles, icons and colours.
class VUI_BBcodes {
public:
  struct Picture {
    std::string name;  // "#GOLD#", ":)"
    std::string art;   // below the art folder; empty is a space of the picture's size
    SmileAnimation animation = SmileAnimation::None;
  };

  static const Picture* FindIcon(std::string_view name);
  /// The smile that a text goes on with at a place, but for its first character in capitals or not; null when there is
  /// none.
  static const Picture* FindSmile(std::string_view text, std::size_t at);

  /// Whether some smile begins with it.
  static bool CheckSmileChar(char tChar) { return All().startsSmile[static_cast<unsigned char>(tChar)]; }

  /// A colour by its name on the web, whatever its letter case.
  static std::optional<Color> GetHtmlColorByName(std::string_view colorName);
  /// From six hexadecimal digits, or eight with alpha.
  static std::optional<Color> ReadColor(std::string_view digits);

  /// The mark of a list's item as texts write it: each "~" stands for two spaces that hold together.
  static constexpr std::string_view bullet = "~•~";
  static bool CheckBulletInText(std::string_view text);
  static void LogError(const std::string& text);

  // Whether a message needs a rich label at all.
  static bool CheckSmiles(std::string_view text);
  static bool CheckUrl(std::string_view text);
  /// Links always count; smiles and cards where they are allowed.
  static bool CheckBBCode(std::string_view txt, bool smiles, bool cards);

private:
  struct Pictures {
    std::vector<Picture> icons, smiles;
    bool startsSmile[256] = {};
  };
  static const Pictures& All();
};
