/*
 * Holds one canvas and an SDL window as state shared by the functions below. Drawing goes onto the
 * canvas at the current pixel size, and saving reads it back and writes it as a PNG.
 */
#include "engine/Window.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

#include "engine/Canvas.h"
#include "engine/Console.h"
#include "engine/Files.h"

namespace {

struct {
  SDL_Window* window = nullptr;
  std::unique_ptr<Canvas> canvas;
} screen;

/// The largest phone that fits the screen, in the shape for which the screens are laid out.
void FitToDisplay(int& width, int& height) {
  SDL_Rect usable{0, 0, 640, 1136};
  SDL_GetDisplayUsableBounds(0, &usable);
  height = std::min(1136, usable.h - 40);  // room for the title bar
  // Multiplies before dividing, as whole numbers would lose the ratio: a height of 1000 gives
  // 640000 / 1136 = 563.
  width = height * 640 / 1136;
}

}  // namespace

bool Window::Open(const Options& options) {
  Close();
  int width = options.width, height = options.height;
  screen.canvas = std::make_unique<MemoryCanvas>();
  if (options.hidden) {
    SetPixelSize(width > 0 ? width : 640, height > 0 ? height : 1136);
    return true;
  }
  FitToDisplay(width, height);
  return false;
}

void Window::Close() {
  // The canvas goes first, since it may hold a renderer that belongs to the window.
  screen.canvas.reset();
  if (screen.window) SDL_DestroyWindow(screen.window);
  screen.window = nullptr;
}

void Window::Draw() {
  if (!screen.canvas) screen.canvas = std::make_unique<MemoryCanvas>();
  DrawScene(*screen.canvas, static_cast<int>(PixelSize().x), static_cast<int>(PixelSize().y));
}

bool Window::Save(const std::string& file) {
  if (!screen.canvas) return false;
  // Drawn once more, so that what was stretched while growing or shrinking can be saved sharper.
  if (IsSceneBlurred()) Draw();
  ImageRef image = screen.canvas->Read();
  if (!image) return false;
  Picture picture;
  picture.width = image->width;
  picture.height = image->height;
  picture.photo = image;
  std::string png = Pictures::EncodePng(picture);
  // An empty encoding counts as a failure and leaves the file untouched.
  return !png.empty() && Files::Write(file, png);
}

void Window::Resize(int width, int height) {
  SetPixelSize(width, height);
  if (screen.window) SDL_SetWindowSize(screen.window, width, height);
}
