#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <thread>
#include <utility>
#include <vector>

#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/system/Clipboard.h"
#include "engine/system/Memory.h"
#include "engine/system/Window.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Touch.h"

// What the window tells, frame after frame.

namespace {

constexpr std::chrono::nanoseconds kFrame{1'000'000'000 / 60};

bool isEnding = false;

/// Windows count in points from above left, the game in pixels from below left.
Vec2 ToPixel(std::uint32_t windowId, float x, float y) {
  int width = 1, height = 1;
  if (SDL_Window* window = SDL_GetWindowFromID(windowId)) SDL_GetWindowSize(window, &width, &height);
  Vec2 size = Window::PixelSize();
  return {(x + 0.5f) * size.x / static_cast<float>(width), size.y - (y + 0.5f) * size.y / static_cast<float>(height)};
}

Vec2 ToPixel(const SDL_TouchFingerEvent& finger) {
  Vec2 size = Window::PixelSize();
  return {finger.x * size.x, (1 - finger.y) * size.y};
}

/// Fingers get the lowest number that is free.
int NumberOf(SDL_FingerID id, bool leaves = false) {
  static std::vector<SDL_FingerID> fingers;
  constexpr SDL_FingerID kFree = -1;
  auto place = std::ranges::find(fingers, id);
  if (place == fingers.end()) place = std::ranges::find(fingers, kFree);
  if (place == fingers.end()) place = fingers.insert(place, id);
  *place = leaves ? kFree : id;
  return static_cast<int>(place - fingers.begin());
}

std::string_view NameOf(SDL_Keycode key) {
  switch (key) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK: return "back";
    case SDLK_SPACE: return "space";
    case SDLK_BACKSPACE: return "backspace";
    case SDLK_DELETE: return "delete";
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return "enter";
    case SDLK_LEFT: return "left";
    case SDLK_RIGHT: return "right";
    default: return "";
  }
}

void Paste() {
  if (std::string text = Clipboard::Text(); !text.empty()) Touch::ReportText(text);
}

bool isCommand = false;  // a letter is held with Ctrl: a Cyrillic one comes as text all the same

void TellKey(const SDL_Keysym& key) {
  isCommand = key.mod & (KMOD_CTRL | KMOD_GUI) && !(key.sym & SDLK_SCANCODE_MASK);
  // A Cyrillic keyboard has no Latin letters: there the place of the key counts.
  SDL_Keycode letter = key.sym > 127 ? key.scancode - SDL_SCANCODE_A + SDLK_a : key.sym;
  if (isCommand && letter == SDLK_v) Paste();
  else if (isCommand && letter == SDLK_a) Touch::ReportKey("all");
  else if (std::string_view name = NameOf(key.sym); !name.empty()) Touch::ReportKey(name);
}

void TellWindow(const SDL_WindowEvent& event) {
  switch (event.event) {
    case SDL_WINDOWEVENT_FOCUS_GAINED: return Scene::ReportFocus(true);
    case SDL_WINDOWEVENT_FOCUS_LOST: return Scene::ReportFocus(false);
    case SDL_WINDOWEVENT_EXPOSED: return Window::ReportDamage();
    case SDL_WINDOWEVENT_SIZE_CHANGED: {
      Window::ReportDamage();
      int width = event.data1, height = event.data2;
      if (SDL_Window* window = SDL_GetWindowFromID(event.windowID)) SDL_GetWindowSizeInPixels(window, &width, &height);
      return Window::SetPixelSize(width, height);
    }
    default: return;
  }
}

void Tell(const SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT: return Window::Quit();
    case SDL_WINDOWEVENT: return TellWindow(event.window);
    case SDL_APP_WILLENTERBACKGROUND: return Scene::ReportPause(true);
    case SDL_APP_DIDENTERFOREGROUND: return Scene::ReportPause(false);
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      return Touch::ReportDown(
          ToPixel(event.button.windowID, static_cast<float>(event.button.x), static_cast<float>(event.button.y)));
    case SDL_MOUSEMOTION:
      return Touch::ReportMove(
          ToPixel(event.motion.windowID, static_cast<float>(event.motion.x), static_cast<float>(event.motion.y)));
    case SDL_MOUSEBUTTONUP:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      return Touch::ReportUp(
          ToPixel(event.button.windowID, static_cast<float>(event.button.x), static_cast<float>(event.button.y)));
    case SDL_FINGERDOWN: return Touch::ReportDown(ToPixel(event.tfinger), NumberOf(event.tfinger.fingerId));
    case SDL_FINGERMOTION: return Touch::ReportMove(ToPixel(event.tfinger), NumberOf(event.tfinger.fingerId));
    case SDL_FINGERUP: return Touch::ReportUp(ToPixel(event.tfinger), NumberOf(event.tfinger.fingerId, true));
    case SDL_MOUSEWHEEL: return Touch::ReportWheel(event.wheel.preciseY);
    case SDL_KEYDOWN: return TellKey(event.key.keysym);
    case SDL_KEYUP: isCommand = false; return;
    case SDL_TEXTINPUT: return isCommand ? void() : Touch::ReportText(event.text.text);
    default: return;
  }
}

/// A phone shows its keyboard while a text input has the attention.
void FollowTextInput() {
  static bool isWriting = true;  // how a window begins
  Ref<Object> selected = Touch::Selected();
  bool writes = selected && selected->IsActiveInScene() && selected->Get<TextInput>();
  if (writes == isWriting) return;
  isWriting = writes;
  if (writes) SDL_StartTextInput();
  else SDL_StopTextInput();
}

/// A phone tells the game when it wakes. Of a laptop only the clocks know: the steady one leaves its sleep out.
void NoticeSleep() {
  constexpr double kNap = 5;  // seconds
  static double lastSlept = 0;
  std::chrono::duration<double> awake = std::chrono::steady_clock::now().time_since_epoch();
  double slept = Clock::Real() - awake.count();
  if (std::exchange(lastSlept, slept) + kNap < slept) Scene::ReportPause(false);
}

}  // namespace

void Window::Run() {
  isEnding = false;
  auto next = std::chrono::steady_clock::now();
  for (bool isFirst = true; !isEnding; isFirst = false) {
    for (SDL_Event event; SDL_PollEvent(&event);) Tell(event);
    NoticeSleep();
    Scene::Step();
    FollowTextInput();
    Draw();
    Scene::Clean();
    if (isFirst) Memory::FetchAhead();  // sooner, it would hold up the first picture
    // A late frame doesn't hurry the next ones.
    next = std::max(next + kFrame, std::chrono::steady_clock::now());
    std::this_thread::sleep_until(next);
  }
}

void Window::Quit() { isEnding = true; }
