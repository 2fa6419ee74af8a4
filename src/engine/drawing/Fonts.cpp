#include <SDL_ttf.h>

#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "base/Utf8.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/Painter.h"
#include "engine/system/Console.h"
#include "engine/system/Files.h"
#include "engine/system/Resources.h"

namespace {

constexpr int kMeasured = 128;                    // pixels; widths of all sizes follow from this one
constexpr float kLine = 1.25f, kAscent = 0.975f;  // of the font's size: capitals stand in the middle of a line
constexpr std::size_t kMostWidths = 20'000;
constexpr std::size_t kMostOpen = 96;  // each size of a font holds its own tables and letters, some 130 KB

std::string FontFile(std::string_view font) {
  std::string name = font.starts_with("regular") ? "NotoSans-Regular.ttf"
                     : font == "signs"           ? "Symbols.ttf"
                                                 : "NotoSans-Bold.ttf";
  if (std::string packaged = Resources::File("fonts/" + name); !packaged.empty()) return packaged;
  for (const char* folder :
       {"/usr/share/fonts/truetype/noto/", "/usr/share/fonts/noto/", "/usr/share/fonts/google-noto/", "/system/fonts/"})
    if (std::string path = folder + name; Files::Exists(path)) return path;
  return "";
}

/// Read once: from a file, every size would seek each of its letters anew.
const std::string& FontBytes(std::string_view font) {
  static auto& files = *new std::unordered_map<std::string, std::string>;  // outlives the fonts that read it
  auto [place, isNew] = files.try_emplace(FontFile(font));
  if (isNew) place->second = Files::Read(place->first).value_or("");
  return place->second;
}

/// A font in one size and outline; null when it isn't there. Sizes go in steps of a quarter pixel. It stays open
/// until many others have been asked for.
TTF_Font* Open(std::string_view font, float size, int outline) {
  struct Close {
    void operator()(TTF_Font* font) const { TTF_CloseFont(font); }
  };
  struct Opened {
    std::unique_ptr<TTF_Font, Close> font;
    long asked = 0;
  };
  static std::unordered_map<std::string, Opened> fonts;
  static long questions = 0;
  static const bool isReady = TTF_Init() == 0;
  int quarters = std::clamp(static_cast<int>(std::lround(size * 4)), 8, 4 * 400);
  auto [place, isNew] = fonts.try_emplace(ImageKey('o') << quarters << outline << font);
  auto& [opened, asked] = place->second;
  asked = ++questions;
  if (!isNew || !isReady) return opened.get();
  if (fonts.size() > kMostOpen)
    fonts.erase(std::ranges::min_element(fonts, {}, [](const auto& entry) { return entry.second.asked; }));
  // One point at 72 dots an inch is one pixel: finer sizes than whole points go by the dots.
  const std::string& bytes = FontBytes(font);
  opened.reset(TTF_OpenFontDPIRW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1, 1, quarters * 18,
                                 quarters * 18));
  if (!opened) {
    Console::Error("No font " + std::string(font) + ": " + TTF_GetError());
    return nullptr;
  }
  TTF_SetFontHinting(opened.get(), TTF_HINTING_LIGHT_SUBPIXEL);
  TTF_SetFontOutline(opened.get(), outline);
  if (font.ends_with("slanted")) TTF_SetFontStyle(opened.get(), TTF_STYLE_ITALIC);
  return opened.get();
}

/// From where a text begins to where the next one does. Between blanks, since a letter may reach over either end: the
/// hook of an "f", the foot of a "J".
int Advance(TTF_Font* font, std::string_view text) {
  int width = 0, blanks = 0;
  const std::string between = " " + std::string(text) + " ";
  if (!font || TTF_SizeUTF8(font, between.c_str(), &width, nullptr) != 0 ||
      TTF_SizeUTF8(font, "  ", &blanks, nullptr) != 0)
    return static_cast<int>(text.size()) * kMeasured / 2;
  return width - blanks;
}

/// Pixels by which the first letter reaches back over where its text begins.
int Overhang(TTF_Font* font, std::string_view text) {
  int left = 0;
  const char32_t first = utf8text::ToCodePoints(text.substr(0, 4))[0];  // no letter takes more bytes
  return TTF_GlyphMetrics32(font, first, &left, nullptr, nullptr, nullptr, nullptr) == 0 ? std::max(0, -left) : 0;
}

ImageRef Render(TTF_Font* font, const std::string& text, Color color) {
  SDL_Surface* surface = TTF_RenderUTF8_Blended(font, text.c_str(), {color.r, color.g, color.b, 255});
  if (!surface) return nullptr;
  auto image = std::make_shared<Image>(surface->w, surface->h);
  for (int y = 0; y < surface->h; ++y) {
    auto* from = reinterpret_cast<const std::uint32_t*>(static_cast<const char*>(surface->pixels) + y * surface->pitch);
    for (int x = 0; x < surface->w; ++x) {
      std::uint32_t a = from[x] >> 24;
      auto part = [a](std::uint32_t c) { return (c * a + 127) / 255; };
      image->Row(y)[x] = a << 24 | part(color.r) << 16 | part(color.g) << 8 | part(color.b);
    }
  }
  SDL_FreeSurface(surface);
  return image;
}

/// The letters on top of their outline.
ImageRef Laid(const Image& inner, const Image& outer, int outline) {
  auto both = std::make_shared<Image>(outer);
  for (int y = 0; y < std::min(inner.height, outer.height - outline); ++y)
    for (int x = 0; x < std::min(inner.width, outer.width - outline); ++x) {
      std::uint32_t above = inner.Row(y)[x], &below = both->Row(y + outline)[x + outline];
      std::uint32_t rest = 255 - (above >> 24), sum = 0;
      for (int c = 0; c < 32; c += 8) sum |= ((above >> c & 255) + ((below >> c & 255) * rest + 127) / 255) << c;
      below = sum;
    }
  return both;
}

}  // namespace

std::vector<Fonts::Part> Fonts::Split(std::string_view text, std::string_view font) {
  // Letters take one or two bytes; only signs take more.
  auto isSign = [](char c) { return static_cast<unsigned char>(c) >= 0xe0; };
  if (std::ranges::none_of(text, isSign)) return {{text, font}};
  std::vector<Part> parts;
  TTF_Font* letters = Open(font, kMeasured, 0);
  for (std::size_t at = 0; at < text.size();) {
    std::size_t end = at + 1;
    while (end < text.size() && (text[end] & 0xc0) == 0x80) ++end;
    std::u32string sign = isSign(text[at]) ? utf8text::ToCodePoints(text.substr(at, end - at)) : U"";
    bool isMissing = letters && !sign.empty() && !TTF_GlyphIsProvided32(letters, sign[0]);
    std::string_view needed = isMissing ? "signs" : font;
    if (parts.empty() || parts.back().font != needed) parts.push_back({text.substr(at, 0), needed});
    parts.back().text = {parts.back().text.data(), parts.back().text.size() + end - at};
    at = end;
  }
  return parts;
}

float Fonts::Width(std::string_view text, std::string_view font, float size) {
  static std::unordered_map<std::string, int> widths;
  if (text.empty()) return 0;
  if (widths.size() > kMostWidths) widths.clear();
  auto [place, isNew] = widths.try_emplace(ImageKey(font.starts_with("regular") ? 'r' : 'b') << text);
  if (isNew)
    for (const Part& part : Split(text, font)) place->second += Advance(Open(part.font, kMeasured, 0), part.text);
  return static_cast<float>(place->second) * size / kMeasured;
}

float Fonts::LineHeight(std::string_view, float size) { return size * kLine; }
float Fonts::Ascent(std::string_view, float size) { return size * kAscent; }

TextImage Fonts::Draw(std::string_view text, std::string_view font, float size, Color color, int outline,
                      Color outlineColor) {
  int quarters = static_cast<int>(std::lround(size * 4));
  TTF_Font* plain = Open(font, size, 0);
  if (!plain || text.empty()) return {};
  const ImageRef& image =
      Images::Get(ImageKey('t') << quarters << outline << color << outlineColor << font << text, [&] {
        std::string line(text);
        ImageRef inner = Render(plain, line, color);
        if (!outline || !inner) return inner;
        ImageRef outer = Render(Open(font, size, outline), line, outlineColor);
        if (!outer) return inner;
        return Laid(*inner, *outer, outline);
      });
  return {image, outline + Overhang(plain, text), outline + TTF_FontAscent(plain)};
}
