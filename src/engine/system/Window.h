#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/Vector.h"
#include "engine/widgets/Widget.h"

struct Image;

/// The window, or the picture in its place when there is no display. Places in pixels count from below left.
namespace Window {

struct Options {
  int width = 0, height = 0;  // pixels; 0: a phone's shape that fits the screen
  bool hidden = false;        // no window: frames are drawn into memory
};
/// False when there is no display to open a window on.
bool Open(const Options& options);
void Close();

/// Asks the window for what happened, runs frames and draws them, until the game ends.
void Run();
void Quit();

/// Draws the scene as it is now.
void Draw();
/// The desktop lost what the window showed: the next frame hands over all of it, not only what has changed.
void ReportDamage();
/// The scene as it is now, in memory or as a PNG file.
std::shared_ptr<const Image> Snapshot();
bool Save(const std::string& file);

Vec2 PixelSize();
/// What the screen is counted as from now on; the window calls it itself.
void SetPixelSize(int width, int height);
/// The part of the screen, in pixels from below left, that no notch covers.
Area SafeArea();
void SetSafeArea(const Area& area);
void Resize(int width, int height);

Vec2 PixelToScene(Vec2 pixel);
Vec2 SceneToPixel(Vec2 place);

}  // namespace Window
