#include "engine/drawing/Painter.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <numbers>
#include <optional>
#include <vector>

#include "engine/drawing/Canvas.h"
#include "engine/drawing/Material.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Tween.h"

namespace {

/// Of the screen's own size: so cards stand in their windows, and are sharp from the first frame on.
constexpr std::array kCardSizes{0.8f, 1.1f};

/// Sizes (pixels a unit) at which things stand. A thing that is just growing or shrinking is drawn in the screen's own
/// size and stretched; one that keeps another size for two frames is drawn afresh, sharp. While a tween brings a thing
/// to its full size, that size is known, and its images are made for it from the first frame on.
struct Sharpness {
  float screen = 1;
  float growth = 1;  // of the widget that is being drawn
  std::vector<float> before, now;
  bool isBlurred = false;

  void Begin(float newScreen) {
    screen = newScreen;
    before.swap(now);
    now.clear();
    isBlurred = false;
  }
  float For(float size) { return Kept(size).value_or(screen); }
  /// What grows only to one side, as a card that turns over, is stretched from the size that it keeps.
  std::pair<float, float> For(float across, float down) {
    std::optional<float> x = Kept(across), y = Kept(down);
    float kept = std::min(screen, x.value_or(y.value_or(screen)));
    return {x.value_or(kept), y.value_or(kept)};
  }

private:
  std::optional<float> Kept(float size) {
    size *= growth;
    if (std::abs(size - screen) < size * 0.002f) return screen;
    // What swings out and back is nearly the same in two frames too, so only rounding may differ.
    auto isSame = [size](float other) { return std::abs(size - other) < size * 1e-5f; };
    if (std::ranges::none_of(now, isSame)) now.push_back(size);
    bool isCard = std::ranges::any_of(kCardSizes, [&](float card) { return isSame(card * screen); });
    if (growth != 1 || isCard || std::ranges::any_of(before, isSame)) return Steady(size);
    isBlurred = true;
    return std::nullopt;
  }
  /// Images are kept by their size, which must not waver as a thing turns.
  static float Steady(float size) { return std::max(std::round(size * 1024), 1.0f) / 1024; }
} sharpness;

std::uint8_t Part(int a, int b) { return static_cast<std::uint8_t>((a * b + 127) / 255); }

/// A material's numbers in steps that can be seen, so that its images can be kept.
struct Look {
  std::uint8_t grey = 0, light = 0, red = 0, green = 0, blue = 0;
  bool IsPlain() const { return !grey && !light && !red && !green && !blue; }
};

Look LookOf(const Material& material) {
  auto step = [](float value) {
    return static_cast<std::uint8_t>(std::lround(std::clamp(value, 0.0f, 1.0f) * 63) * 4);
  };
  Look look{step(material.Number("_grey")), step(material.Number("_highlight"))};
  if (auto glow = material.vectors.find("_EmissionColor"); glow != material.vectors.end()) {
    const auto& [red, green, blue, alpha] = glow->second;  // 0 to 255
    look.red = step(red / 255), look.green = step(green / 255), look.blue = step(blue / 255);
  }
  if (float heat = material.Number("_heat"); heat > 0)
    look.red = std::max(look.red, step(heat)), look.green = std::max(look.green, step(heat * 0.35f));
  return look;
}

/// "_MainTex": the left and lower edge, width and height of the part of a picture that shows, 1 being the whole.
using SheetPart = std::optional<std::array<float, 4>>;

SheetPart SheetPartOf(const Material& material) {
  auto found = material.vectors.find("_MainTex");
  if (found == material.vectors.end() || found->second[2] <= 0 || found->second[3] <= 0) return std::nullopt;
  return found->second;
}

ImageRef Coloured(const Image& image, Look look) {
  auto result = std::make_shared<Image>(image);
  int glow[3] = {look.blue, look.green, look.red};
  for (std::uint32_t& pixel : result->pixels) {
    int alpha = static_cast<int>(pixel >> 24);
    int c[3] = {static_cast<int>(pixel & 255), static_cast<int>(pixel >> 8 & 255), static_cast<int>(pixel >> 16 & 255)};
    int brightness = (c[0] * 29 + c[1] * 150 + c[2] * 77) >> 8;
    for (int i = 0; i < 3; ++i) {
      c[i] += (brightness - c[i]) * look.grey / 252;
      c[i] += (alpha - c[i]) * look.light / 252;
      c[i] = std::min(alpha, c[i] + glow[i] * alpha / 252);
    }
    pixel = static_cast<std::uint32_t>(alpha << 24 | c[2] << 16 | c[1] << 8 | c[0]);
  }
  return result;
}

/// What a clock's hand has passed, from the top on; `steps` of 256.
ImageRef Wedge(const Image& image, int steps) {
  auto result = std::make_shared<Image>(image);
  for (int y = 0; y < image.height; ++y)
    for (int x = 0; x < image.width; ++x) {
      float angle =
          std::atan2(x + 0.5f - image.width / 2.0f, image.height / 2.0f - y - 0.5f) / (2 * std::numbers::pi_v<float>);
      if ((angle < 0 ? angle + 1 : angle) * 256 > steps) result->Row(y)[x] = 0;
    }
  result->isOpaque = false;
  return result;
}

class ScenePainter : public Painter {
public:
  Canvas& canvas;
  Transform toPixels;  // of the widget that is being drawn
  float alpha = 1;
  Look look;
  SheetPart sheetPart;

  explicit ScenePainter(Canvas& canvas) : canvas(canvas) {}

  void DrawPicture(const PictureRef& picture, const Area& area, const PictureLook& how) override {
    if (!picture || area.IsEmpty() || how.fill <= 0) return;
    Tint tint = Faded(how.color);
    if (tint.a == 0) return;
    if (picture->plain && how.fill >= 1 && how.angle == 0 && IsLevel() && look.IsPlain()) {
      Color color = *picture->plain;
      return FillArea(
          area, {Part(color.r, how.color.r), Part(color.g, how.color.g), Part(color.b, how.color.b), how.color.a});
    }
    auto [scaleX, scaleY] = sharpness.For(std::hypot(toPixels.a, toPixels.b), std::hypot(toPixels.c, toPixels.d));
    Vec2 size = how.imageSize == Vec2{} ? Vec2{area.Width(), area.Height()} : how.imageSize;
    int width = PixelCount(size.x * scaleX), height = PixelCount(size.y * scaleY);
    if (sheetPart) return DrawSheetPart(*picture, area, width, height, tint);
    bool isWhole = how.fill >= 1 && how.angle == 0 && how.mirror == Mirror::None && how.border == Sprite::Border{};
    bool isUnstretched = IsLevel() && std::abs(toPixels.a * area.Width() - width) < 1;
    if (isWhole && isUnstretched && width > 2 * kStripWidth && picture->IsBanded())
      return DrawStrips(*picture, area, width, height, tint);
    if (picture->isSoft && std::max(width, height) > kLargestSoft) width = height = kLargestSoft * 3 / 4;
    if (picture->file) width = std::min(width, picture->width), height = std::min(height, picture->height);
    ImageRef image = how.border == Sprite::Border{} ? picture->At(width, height)
                                                    : picture->Framed(how.border, scaleX, scaleY, width, height);
    if (!image) return;
    if (how.fill < 1 && how.fillFrom == Sprite::Fill::Radial) {
      int steps = static_cast<int>(std::lround(how.fill * 256));
      image = Images::Get(ImageKey('w') << image->number << steps, [&] { return Wedge(*image, steps); });
    }
    PixelArea part{0, 0, width, height};
    if (how.fill < 1) {
      switch (how.fillFrom) {
        case Sprite::Fill::Left: part.right = PixelCount(width * how.fill); break;
        case Sprite::Fill::Right: part.left = width - PixelCount(width * how.fill); break;
        case Sprite::Fill::Top: part.bottom = PixelCount(height * how.fill); break;
        case Sprite::Fill::Bottom: part.top = height - PixelCount(height * how.fill); break;
        case Sprite::Fill::Radial: break;
      }
    }
    // From the image's pixels, which begin at the upper left, to the widget's units.
    Transform place{area.Width() / width, 0, 0, -area.Height() / height, area.left, area.top};
    if (how.mirror == Mirror::Horizontal || how.mirror == Mirror::Both) place.a = -place.a, place.tx = area.right;
    if (how.mirror == Mirror::Vertical || how.mirror == Mirror::Both) place.d = -place.d, place.ty = area.bottom;
    if (how.angle != 0) {
      Vec2 middle = area.Middle();
      float turn = how.angle * std::numbers::pi_v<float> / 180, cos = std::cos(turn), sin = std::sin(turn);
      place = Transform{cos, sin, -sin, cos, middle.x, middle.y} * Transform{1, 0, 0, 1, -middle.x, -middle.y} * place;
    }
    Put(image, toPixels * place, part, tint);
  }

  void DrawText(std::string_view text, Vec2 place, std::string_view font, float size, Color color, int outline,
                Color outlineColor) override {
    Tint tint = Faded({255, 255, 255, color.a});
    if (text.empty() || tint.a == 0) return;
    float scale = sharpness.For(std::hypot(toPixels.c, toPixels.d));
    int border = outline > 0 ? std::max(1, static_cast<int>(std::lround(outline * scale))) : 0;
    for (const Fonts::Part& part : Fonts::Split(text, font)) {
      TextImage line = Fonts::Draw(part.text, part.font, size * scale, color, border, outlineColor);
      Transform toUnits{1 / scale, 0, 0, -1 / scale, place.x - line.left / scale, place.y + line.base / scale};
      if (line.image) Put(line.image, toPixels * toUnits, {0, 0, line.image->width, line.image->height}, tint);
      place.x += Fonts::Width(part.text, part.font, size);
    }
  }

  void FillArea(const Area& area, Color color) override {
    if (area.IsEmpty()) return;
    if (!IsLevel()) return DrawPicture(Pictures::Plain(8, 8, color), area, {});
    Vec2 one = toPixels.Apply({area.left, area.top}), other = toPixels.Apply({area.right, area.bottom});
    canvas.Fill({Whole(std::min(one.x, other.x)), Whole(std::min(one.y, other.y)), Whole(std::max(one.x, other.x)),
                 Whole(std::max(one.y, other.y))},
                Faded(color));
  }

private:
  static constexpr int kStripWidth = 160;
  static constexpr int kLargestSoft = 720;  // above it, light is drawn small and stretched

  static int Whole(float value) { return static_cast<int>(std::lround(std::clamp(value, -1e5f, 1e5f))); }
  static int PixelCount(float size) { return std::clamp(Whole(size), 1, 8192); }

  /// A sky of any width is one narrow image, over and over.
  void DrawStrips(const Picture& picture, const Area& area, int width, int height, Tint tint) {
    ImageRef strip = picture.At(kStripWidth, height);
    if (!strip) return;
    float unitX = area.Width() / width, unitY = area.Height() / height;
    Transform place = toPixels * Transform{unitX, 0, 0, -unitY, area.left, area.top};
    place.a = 1, place.tx = static_cast<float>(Whole(place.tx));  // so that no strip is rounded the other way
    for (int left = 0; left < width; left += kStripWidth) {
      Transform along{1, 0, 0, 1, static_cast<float>(left), 0};
      Put(strip, place * along, {0, 0, std::min(kStripWidth, width - left), height}, tint);
    }
  }

  /// A part that reaches over an edge of the picture goes on at the opposite one.
  void DrawSheetPart(const Picture& picture, const Area& area, int width, int height, Tint tint) {
    auto [x, y, partWidth, partHeight] = *sheetPart;
    ImageRef sheet = picture.At(PixelCount(width / partWidth), PixelCount(height / partHeight));
    if (!sheet) return;
    auto wrapped = [](float part, int size) { return Whole((part - std::floor(part)) * size) % size; };
    int firstLeft = wrapped(x, sheet->width), firstTop = wrapped(1 - y - partHeight, sheet->height);
    float unitX = area.Width() / width, unitY = area.Height() / height;
    for (int left : {firstLeft, firstLeft - sheet->width})
      for (int top : {firstTop, firstTop - sheet->height}) {
        PixelArea part = PixelArea{left, top, left + width, top + height}.Cut({0, 0, sheet->width, sheet->height});
        Transform place{unitX, 0, 0, -unitY, area.left - left * unitX, area.top + top * unitY};
        if (!part.IsEmpty()) Put(sheet, toPixels * place, part, tint);
      }
  }

  bool IsLevel() const { return toPixels.b == 0 && toPixels.c == 0; }

  Tint Faded(Color color) const {
    int a = static_cast<int>(std::lround(color.a * std::clamp(alpha, 0.0f, 1.0f)));
    return {Part(color.r, a), Part(color.g, a), Part(color.b, a), static_cast<std::uint8_t>(a)};
  }

  void Put(ImageRef image, const Transform& place, const PixelArea& part, Tint tint) {
    if (!look.IsPlain())
      image = Images::Get(ImageKey('m') << image->number << look, [&] { return Coloured(*image, look); });
    auto isOne = [](float value) { return std::abs(value - 1) < 0.01f; };
    bool isLevel = std::abs(place.b) < 1e-4f && std::abs(place.c) < 1e-4f;
    if (isLevel && isOne(place.a) && isOne(place.d)) canvas.Put(*image, Whole(place.tx), Whole(place.ty), part, tint);
    else canvas.PutStretched(*image, place, part, tint);
  }
};

/// One widget of a frame, with all that its parents give it.
struct Shown {
  Widget* widget;
  Transform toPixels;
  float growth;  // the factor by which its tweens will still enlarge it
  float alpha;
  int order;  // in the tree
};

struct Sheet {
  int depth, order;
  PixelArea clip;
  std::vector<Shown> widgets;
};

/// Walks the tree and lays each widget on its panel's sheet.
class Collector {
public:
  std::vector<Sheet> sheets;
  int count = 0;

  void Walk(const Object& object, const Transform& parent, float growth, float alpha, std::size_t sheet) {
    Transform place = parent * object.LocalTransform();
    if (IsGrowing(object)) growth /= object.scale.x;
    if (const Panel* panel = object.panel(); panel && panel->IsEnabled()) {
      PixelArea clip = sheets[sheet].clip;
      if (panel->clips) clip = clip.Cut(Outside(place, panel->ClipArea()));
      sheet = sheets.size();
      sheets.push_back({panel->depth, static_cast<int>(sheet), clip, {}});
      alpha *= panel->alpha;
    }
    if (Widget* widget = object.widget()) {
      alpha *= widget->alpha;
      if (alpha > 0 && widget->IsEnabled()) sheets[sheet].widgets.push_back({widget, place, growth, alpha, ++count});
      alpha *= widget->color.a / 255.0f;  // the widget itself draws with its colour
    }
    if (alpha <= 0) return;
    for (const auto& child : object.RawChildren())
      if (child->IsActive()) Walk(*child, place, growth, alpha, sheet);
  }

  /// To its full size, across and down alike. What closes has its images already.
  static bool IsGrowing(const Object& object) {
    if (object.scale.x != object.scale.y || object.scale.x <= 0 || object.scale.x == 1) return false;
    Ref<TweenScale> tween = object.Get<TweenScale>();
    return tween && tween->IsPlaying() && tween->IsForward() && tween->to == Vec2{1, 1};
  }

  static PixelArea Outside(const Transform& place, const Area& area) {
    float left = 1e5f, top = 1e5f, right = -1e5f, bottom = -1e5f;
    for (Vec2 corner :
         {Vec2{area.left, area.top}, {area.right, area.top}, {area.left, area.bottom}, {area.right, area.bottom}}) {
      Vec2 at = place.Apply(corner);
      left = std::min(left, at.x), right = std::max(right, at.x);
      top = std::min(top, at.y), bottom = std::max(bottom, at.y);
    }
    auto whole = [](float value) { return static_cast<int>(std::lround(std::clamp(value, -1e5f, 1e5f))); };
    return {whole(left), whole(top), whole(right), whole(bottom)};
  }
};

/// By depth; equal ones in the order of the tree.
template <class T, class Depth>
void Sort(std::vector<T>& all, Depth depth) {
  auto place = [depth](const T& one) { return std::pair(depth(one), one.order); };
  if (!std::ranges::is_sorted(all, {}, place)) std::ranges::sort(all, {}, place);
}

void DrawWidget(ScenePainter& painter, const Shown& shown) {
  Widget& widget = *shown.widget;
  sharpness.growth = shown.growth;
  painter.toPixels = shown.toPixels;
  painter.alpha = shown.alpha;
  painter.look = {};
  painter.sheetPart.reset();
  if (widget.onPrepareMaterial) {
    Material own = widget.material ? *widget.material : Material{};
    widget.onPrepareMaterial(own);
    painter.look = LookOf(own);
    painter.sheetPart = SheetPartOf(own);
  } else if (widget.material) {
    painter.look = LookOf(*widget.material);
    painter.sheetPart = SheetPartOf(*widget.material);
  }
  try {
    widget.Draw(painter);
  } catch (...) {
    ReportError(widget.ClassName() + "'s picture on " + widget.object().Path());
  }
}

class NoCanvas : public Canvas {
public:
  void Begin(int, int) override {}
  void SetClip(const PixelArea&) override {}
  void Put(const Image&, int, int, const PixelArea&, Tint) override {}
  void PutStretched(const Image&, const Transform&, const PixelArea&, Tint) override {}
  void Fill(const PixelArea&, Tint) override {}
};

/// Makes the images of what may scroll into sight, a few in each frame, so that a new row doesn't cost one frame dear.
void DrawAhead(std::vector<std::pair<int, Shown>>& byDistance) {
  using std::chrono::steady_clock;
  const auto end = steady_clock::now() + std::chrono::microseconds(1000);
  std::ranges::sort(byDistance, {}, [](const auto& near) { return near.first; });
  NoCanvas nowhere;
  ScenePainter painter(nowhere);
  bool wasBlurred = sharpness.isBlurred;
  for (auto near = byDistance.begin(); near != byDistance.end() && steady_clock::now() < end; ++near)
    DrawWidget(painter, near->second);
  sharpness.isBlurred = wasBlurred;
}

}  // namespace

void DrawScene(Canvas& canvas, int width, int height) {
  canvas.Begin(width, height);
  float half = height / 2.0f;  // the scene runs from -1 to 1 over the height
  Transform screen{half, 0, 0, -half, width / 2.0f, half};
  Ref<UIRoot> root = UIRoot::First();
  sharpness.Begin(root ? height / root->ActiveHeight() : 1);

  Collector collector;
  collector.sheets.push_back({0, 0, {0, 0, width, height}, {}});
  collector.Walk(Scene::Root(), screen, 1, 1, 0);
  Sort(collector.sheets, [](const Sheet& sheet) { return sheet.depth; });
  ScenePainter painter(canvas);
  std::vector<std::pair<int, Shown>> ahead;
  for (Sheet& sheet : collector.sheets) {
    if (sheet.widgets.empty()) continue;
    if (!sheet.clip.IsEmpty()) canvas.SetClip(sheet.clip);
    Sort(sheet.widgets, [](const Shown& shown) { return shown.widget->depth; });
    for (const Shown& shown : sheet.widgets) {
      PixelArea place = Collector::Outside(shown.toPixels, shown.widget->DrawnArea());
      int beyond = std::max(place.top - sheet.clip.bottom, sheet.clip.top - place.bottom);
      if (!place.Cut(sheet.clip).IsEmpty()) DrawWidget(painter, shown);
      else if (beyond >= 0 && beyond < height / 2) ahead.emplace_back(beyond, shown);
    }
  }
  canvas.SetClip({0, 0, width, height});
  canvas.End();
  DrawAhead(ahead);
  Images::EndFrame();
}

bool IsSceneBlurred() { return sharpness.isBlurred; }
