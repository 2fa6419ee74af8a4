#pragma once

#include <memory>
#include <vector>

#include "engine/drawing/Image.h"
#include "engine/scene/Object.h"

/// A rectangle of whole pixels; y runs down.
struct PixelArea {
  int left = 0, top = 0, right = 0, bottom = 0;
  int Width() const { return right - left; }
  int Height() const { return bottom - top; }
  bool IsEmpty() const { return right <= left || bottom <= top; }
  PixelArea Cut(const PixelArea& other) const;
  bool operator==(const PixelArea&) const = default;
};

/// The pixels that a part of an image may touch when it is turned or stretched.
PixelArea StretchedOver(const Transform& place, const PixelArea& part);

/// What colours and fades an image as it is drawn: each channel times this one, of 255. Already weakened by alpha.
using Tint = Color;

/// Takes images onto a surface of pixels, one over another.
class Canvas {
public:
  virtual ~Canvas() = default;
  virtual void Begin(int width, int height) = 0;
  virtual void End() {}
  virtual void SetClip(const PixelArea& area) = 0;
  /// Each pixel on a pixel. `part` is what shows of the image.
  virtual void Put(const Image& image, int x, int y, const PixelArea& part, Tint tint) = 0;
  /// Turned or stretched: `place` leads from the image's pixels to the canvas.
  virtual void PutStretched(const Image& image, const Transform& place, const PixelArea& part, Tint tint) = 0;
  virtual void Fill(const PixelArea& area, Tint color) = 0;
};

/// Draws into memory: for pictures and tests, and for windows without a graphics card.
class MemoryCanvas : public Canvas {
public:
  void Begin(int width, int height) override;
  void SetClip(const PixelArea& area) override;
  void Put(const Image& image, int x, int y, const PixelArea& part, Tint tint) override;
  void PutStretched(const Image& image, const Transform& place, const PixelArea& part, Tint tint) override;
  void Fill(const PixelArea& area, Tint color) override;
  /// What is on it now; drawn over by the next frame.
  ImageRef Drawn() const { return pixels; }

private:
  std::shared_ptr<Image> pixels;
  PixelArea clip;
  std::vector<std::uint32_t> line;  // of a stretched image
};

struct SDL_Window;
/// Draws on a window with the graphics card; none where drawing in memory serves better.
std::unique_ptr<Canvas> OpenGpuCanvas(SDL_Window* window);

/// Draws every widget of the scene that shows, as it is now.
void DrawScene(Canvas& canvas, int width, int height);
/// Something was drawn stretched because it was just growing or shrinking; the next frame can be sharper.
bool IsSceneBlurred();
