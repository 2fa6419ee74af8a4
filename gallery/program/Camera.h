#pragma once

#include <string>
#include <vector>

#include "engine/drawing/Image.h"

/// Pictures of the game, and sheets of them.
namespace gallery::Camera {

/// The scene as it is now.
ImageRef Take();

inline bool isFilming = true;  // false: exhibits that are films only play

struct Captioned {
  ImageRef image;
  std::string caption;
};

/// Takes a small picture every so many seconds of the game, from now on.
void StartFilm(double every);
/// Adds one such picture now.
void AddToFilm(std::string caption);
const std::vector<Captioned>& Filmed();

bool Save(ImageRef image, const std::string& file);
/// None when the file is no picture.
ImageRef Load(const std::string& file);
/// Small copies side by side, as many to a sheet as one looks at in one go: STEM-1.png, STEM-2.png ... They take the
/// place of earlier sheets of this name.
bool SaveSheets(const std::vector<Captioned>& pictures, const std::string& stem);

}  // namespace gallery::Camera
