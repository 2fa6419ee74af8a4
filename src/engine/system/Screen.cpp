/*
 * Keeps one screen size and an optional safe area for the whole program, and converts between
 * pixels and scene units, in which the screen's height runs from -1 to 1.
 */
#include <algorithm>
#include <optional>

#include "engine/system/Window.h"

// Where things are on the screen; known without a window too.

namespace {

struct {
  float width = 640, height = 1136;
  std::optional<Area> safe;
} metrics;

}  // namespace

Vec2 Window::PixelSize() { return {metrics.width, metrics.height}; }

void Window::SetPixelSize(int width, int height) {
  // At least one pixel, so that `PixelToScene` never divides by zero.
  metrics.width = static_cast<float>(std::max(1, width));
  metrics.height = static_cast<float>(std::max(1, height));
  // The safe area was measured for the old size.
  metrics.safe.reset();
}

Area Window::SafeArea() { return metrics.safe.value_or(Area{0, 0, metrics.width, metrics.height}); }
void Window::SetSafeArea(const Area& area) { metrics.safe = area; }

// At 640 by 1136 `half` is 568, so the corner (640, 1136) becomes about (0.56, 1).
Vec2 Window::PixelToScene(Vec2 pixel) {
  float half = metrics.height / 2;
  return {(pixel.x - metrics.width / 2) / half, (pixel.y - half) / half};
}

Vec2 Window::SceneToPixel(Vec2 place) {
  float half = metrics.height / 2;
  return {place.x * half + metrics.width / 2, place.y * half + half};
}
