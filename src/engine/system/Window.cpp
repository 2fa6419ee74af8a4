/*
 * Opens and closes the window and draws the scene into it or into memory. `Open` tries a canvas on
 * the graphics card first and falls back to `WindowCanvas`, which draws in memory and copies the
 * changed patches to the window. Without a window the first `Draw` makes a plain memory canvas.
 * Window, canvas and damage flag are shared in `screen`, while the pixel size that all drawing
 * uses is set through `SetPixelSize`. Snapshots use a canvas of their own.
 */
#include "engine/system/Window.h"

#include <SDL.h>

#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

#include "engine/drawing/PatchCanvas.h"
#include "engine/system/Console.h"
#include "engine/system/Files.h"
#include "engine/system/Memory.h"

namespace {

constexpr int kTitleBar = 40;  // pixels that the desktop takes of the height

struct {
  SDL_Window* window = nullptr;
  std::unique_ptr<Canvas> canvas;
  bool isDamaged = true;
} screen;

// Starts SDL's video part to learn its driver. A driver that shows nothing counts as no display;
// the part stays started until `Close`.
bool HasDisplay() {
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
  std::string_view driver = SDL_GetCurrentVideoDriver();
  return driver != "offscreen" && driver != "dummy";
}

/// Without a size asked for: a phone's shape, as high as the display allows. Its place is free of the desktop's bars.
SDL_Rect FitToDisplay(int width, int height) {
  // Stays as it is when SDL can't tell the bounds, and then just fits 640 by 1136.
  SDL_Rect usable{0, 0, 640, 1136 + kTitleBar};
  SDL_GetDisplayUsableBounds(0, &usable);
  // A usable height of 1080 leaves 1040 and a width of 585. If only a width of 320 is asked for,
  // the height becomes 568.
  if (height <= 0) height = width > 0 ? width * 1136 / 640 : std::clamp(usable.h - kTitleBar, 480, 1136);
  if (width <= 0) width = height * 640 / 1136;
  return {usable.x + std::max(0, usable.w - width) / 2, usable.y + std::max(0, usable.h - kTitleBar - height) / 2,
          width, height};
}

/// Draws into memory and shows that in the window: for desktops without a graphics card.
class WindowCanvas : public PatchCanvas {
public:
  void End() override {
    PatchCanvas::End();
    // Asked for in every frame, because a resized window gets a new surface.
    SDL_Surface* surface = SDL_GetWindowSurface(screen.window);
    // `isDamaged` is still set then, so the next surface gets the whole picture.
    if (!surface) return;
    const Image& image = *Drawn();
    // Right after a resize picture and surface can differ; only what both have may be copied.
    PixelArea whole{0, 0, std::min(image.width, surface->w), std::min(image.height, surface->h)};
    std::vector<SDL_Rect> changed;
    // Damage is used up here: one frame copies everything, the following ones only their patches.
    for (const PixelArea& patch : std::exchange(screen.isDamaged, false) ? std::vector{whole} : Patches()) {
      PixelArea area = patch.Cut(whole);
      if (area.IsEmpty()) continue;
      // Rows are `pitch` bytes apart, which can be more than their pixels take.
      auto* row = static_cast<char*>(surface->pixels) + static_cast<std::ptrdiff_t>(area.top) * surface->pitch;
      SDL_ConvertPixels(area.Width(), area.Height(), SDL_PIXELFORMAT_RGB888, image.Row(area.top) + area.left,
                        image.width * 4, surface->format->format, row + area.left * surface->format->BytesPerPixel,
                        surface->pitch);
      changed.push_back({area.left, area.top, area.Width(), area.Height()});
    }
    if (!changed.empty()) SDL_UpdateWindowSurfaceRects(screen.window, changed.data(), static_cast<int>(changed.size()));
  }
};

void DrawOn(Canvas& canvas) {
  Vec2 size = Window::PixelSize();
  DrawScene(canvas, static_cast<int>(size.x), static_cast<int>(size.y));
}

}  // namespace

bool Window::Open(const Options& options) {
  Close();
  Memory::KeepAtHand();
  int width = options.width, height = options.height;
  if (options.hidden) {
    // SDL isn't started at all here; the size alone is enough for the canvas that `Draw` makes.
    SetPixelSize(width > 0 ? width : 640, height > 0 ? height : 1136);
    return true;
  }
  // Otherwise SDL would also send each finger as a mouse, and one touch would be reported twice.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "0");
  if (!HasDisplay()) {
    Console::Warning(std::string("No display. ") + SDL_GetError());
    Close();
    return false;
  }
  // A picture drawn in memory goes to the display as it is. On Wayland SDL can show it only through the graphics card,
  // one pixel a point.
  bool isWayland = SDL_GetCurrentVideoDriver() == std::string_view("wayland");
  // Must be set before the window's surface is first asked for.
  if (!isWayland) SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  SDL_Rect place = FitToDisplay(width, height);
  screen.window = SDL_CreateWindow("Dornvale", place.x, place.y, place.w, place.h,
                                   SDL_WINDOW_RESIZABLE | (isWayland ? 0 : SDL_WINDOW_ALLOW_HIGHDPI));
  // The smallest size never exceeds the size the window opens with.
  if (screen.window) SDL_SetWindowMinimumSize(screen.window, std::min(place.w, 240), std::min(place.h, 360));
  if (!screen.window) {
    Console::Warning(std::string("No window: ") + SDL_GetError());
    Close();
    return false;
  }
  // On a dense display a window has more pixels than points, so the size asked for can't be used.
  SDL_GetWindowSizeInPixels(screen.window, &width, &height);
  SetPixelSize(width, height);
  screen.canvas = OpenGpuCanvas(screen.window);
  if (!screen.canvas) screen.canvas = std::make_unique<WindowCanvas>();
  return true;
}

void Window::Close() {
  // The canvas goes first, since it may draw on the window.
  screen.canvas.reset();
  if (screen.window) SDL_DestroyWindow(screen.window);
  screen.window = nullptr;
  if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::Draw() {
  // Nobody sees a minimized window, so its frames aren't drawn.
  if (screen.window && SDL_GetWindowFlags(screen.window) & SDL_WINDOW_MINIMIZED) return;
  if (!screen.canvas) screen.canvas = std::make_unique<MemoryCanvas>();
  DrawOn(*screen.canvas);
}

void Window::ReportDamage() { screen.isDamaged = true; }

ImageRef Window::Snapshot() {
  // A canvas of its own leaves the window's picture and its damage flag untouched.
  MemoryCanvas canvas;
  DrawOn(canvas);
  if (IsSceneBlurred()) DrawOn(canvas);
  while (Images::FinishAside()) DrawOn(canvas);
  return canvas.Drawn();
}

bool Window::Save(const std::string& file) {
  Picture picture;
  picture.photo = Snapshot();
  picture.width = picture.photo->width;
  picture.height = picture.photo->height;
  std::string png = Pictures::EncodePng(picture);
  // An empty result means that encoding failed; no file is written then.
  return !png.empty() && Files::Write(file, png);
}

void Window::Resize(int width, int height) {
  SetPixelSize(width, height);
  if (screen.window) SDL_SetWindowSize(screen.window, width, height);
}
