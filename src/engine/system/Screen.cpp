#include <algorithm>
#include <optional>

#include "engine/system/Window.h"

// Where things are on the screen; known without a window too.

namespace {

struct {
  float width = 640, height = 1136;
  std::optional<Area> safe;
} screen;

}  // namespace

Vec2 Window::PixelSize() { return {screen.width, screen.height}; }

void Window::SetPixelSize(int width, int height) {
  screen.width = static_cast<float>(std::max(1, width));
  screen.height = static_cast<float>(std::max(1, height));
  screen.safe.reset();
}

Area Window::SafeArea() { return screen.safe.value_or(Area{0, 0, screen.width, screen.height}); }
void Window::SetSafeArea(const Area& area) { screen.safe = area; }

Vec2 Window::PixelToScene(Vec2 pixel) {
  float half = screen.height / 2;
  return {(pixel.x - screen.width / 2) / half, (pixel.y - half) / half};
}

Vec2 Window::SceneToPixel(Vec2 place) {
  float half = screen.height / 2;
  return {place.x * half + screen.width / 2, place.y * half + half};
}
