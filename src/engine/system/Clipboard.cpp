/*
 * Passes text to and from SDL's clipboard while its video subsystem is up, and otherwise keeps it
 * in a string of the process.
 */
#include "engine/system/Clipboard.h"

#include <memory>

#include <SDL.h>

namespace {
std::string copiedWithoutWindow;
}

void Clipboard::SetText(const std::string& text) {
  if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.c_str());
  else copiedWithoutWindow = text;
}

std::string Clipboard::Text() {
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return copiedWithoutWindow;
  // SDL hands over a copy that the caller must free.
  std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
  return text ? text.get() : "";
}
