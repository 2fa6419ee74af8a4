/*
 * Runs the game frame by frame from its own loops and saves the window as pictures. Settle is the
 * step that the rest relies on: it calls Frame until nothing has been pending or moving for a
 * while, and only then is a picture drawn. Everything behind the login needs Enter first, so
 * SaveAll takes the login picture before it. After that it visits each state and exhibit and
 * gathers an HTML page on the way.
 */
#include "app/startup/ScreenShots.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include "base/Format.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/system/Files.h"
#include "engine/system/Window.h"
#include "engine/widgets/Tween.h"
#include "net/ActionManager.h"
#include "net/LoginState.h"
#include "net/QueueWWW.h"
#include "shell/Gallery.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace {

constexpr double kFrame = 1.0 / 60;
constexpr int kQuietFrames = 20;
constexpr double kLoginTime = 0.5;  // the login screen goes away by itself

bool IsTalking() {
  return ActionManager::RequestsInList() > 0 || ActionManager::is_request_wait || QueueWWW::DownloadInQueue() > 0 ||
         LoginState::loading_in_process;
}

bool IsMoving() {
  // Only tweens that play once count. One that repeats never comes to rest and would hold Settle
  // until its time limit.
  return std::ranges::any_of(Scene::Root().GetAllBelow<Tween>(false), [](const Ref<Tween>& tween) {
    return tween->IsActive() && tween->style == Tween::Style::Once;
  });
}

/// While an answer is on its way the clock of the game keeps to the real one; else it runs ahead.
void Frame() {
  if (IsTalking()) std::this_thread::sleep_for(std::chrono::duration<double>(kFrame / 4));
  Clock::Advance(IsTalking() ? kFrame / 4 : kFrame);
  Scene::Step();
  Scene::Clean();
}

/// The way into the game, as far as the first screen behind the login.
void Enter() {
  // The limit keeps a login that never succeeds from looping here for good. The callers go on in
  // either case.
  double end = Clock::Real() + 30;
  while (StateMachine::State() == GameState::Login && Clock::Real() < end) Frame();
  ScreenShots::Settle();
}

std::string Escaped(const std::string& text) {
  std::string result;
  for (char letter : text) {
    if (letter == '<') result += "&lt;";
    else if (letter == '&') result += "&amp;";
    else result += letter;
  }
  return result;
}

std::string List(std::string_view title, std::vector<std::string> lines) {
  // Sorting comes first because unique drops only equal neighbours. The title counts what is left:
  // b, a, b gives 2 lines.
  std::ranges::sort(lines);
  lines.erase(std::unique(lines.begin(), lines.end()), lines.end());
  std::string page = Format("<h2>{0}: {1}</h2><ul>", title, lines.size());
  for (const std::string& line : lines) page += "<li>" + Escaped(line) + "</li>\n";
  return page + "</ul>";
}

}  // namespace

void ScreenShots::Settle(double longest) {
  double end = Clock::Real() + longest;
  // A busy frame sets the count to 0 and the loop then raises it to 1, so 19 more quiet frames end
  // the wait. Without a busy frame it takes 20, a third of a second at 60 frames.
  for (int quiet = 0; quiet < kQuietFrames && Clock::Real() < end; ++quiet) {
    Frame();
    if (IsTalking() || IsMoving()) quiet = 0;
  }
}

bool ScreenShots::Save(GameState state, const std::string& file) {
  // Other states are entered from a settled main menu, as in SaveAll, so that a picture doesn't
  // depend on the screen before it.
  if (state != GameState::Login) {
    Enter();
    StateMachine::SetState(GameState::MainMenu);
    Settle();
  }
  StateMachine::SetState(state);
  Settle(state == GameState::Login ? kLoginTime : 10);
  Window::Draw();
  return Window::Save(file);
}

bool ScreenShots::Save(const Gallery::Exhibit& exhibit, const std::string& file) {
  Enter();
  StateMachine::SetState(GameState::MainMenu);
  Settle();
  exhibit.show();
  Settle();
  Window::Draw();
  return Window::Save(file);
}

int ScreenShots::SaveAll(const std::string& folder) {
  constexpr const char* kHead =
      "<!doctype html><meta charset=\"utf-8\"><title>Dornvale</title><style>"
      "body{font:14px sans-serif;background:#141a33;color:#f7e8c6}figure{display:inline-block;margin:8px}"
      "img{width:240px;display:block}</style>\n";
  int failed = 0;
  std::string page = kHead;
  // The figure goes into the page even when its picture could not be written; the failure shows
  // only in the count.
  auto shoot = [&](std::string name) {
    Window::Draw();
    if (!Window::Save(folder + "/" + name + ".png")) ++failed;
    page +=
        Format("<figure><a href=\"{0}.png\"><img src=\"{0}.png\"></a><figcaption>{0}</figcaption></figure>\n", name);
  };

  Settle(kLoginTime);
  shoot("Login");
  Enter();
  for (int number = 0; number < kGameStateCount; ++number) {
    auto state = static_cast<GameState>(number);
    if (state == GameState::Login) continue;
    StateMachine::SetState(GameState::MainMenu);
    Settle();
    StateMachine::SetState(state);
    Settle();
    shoot(std::string(NameOf(state)));
  }

  StateMachine::SetState(GameState::MainMenu);
  for (const Gallery::Exhibit& exhibit : Gallery::All()) {
    // Lets the closing of the exhibit before come to rest, so that it isn't in the next picture.
    Settle();
    exhibit.show();
    Settle();
    shoot(exhibit.name);
    if (exhibit.hide) exhibit.hide();
  }

  page += List("Missing texts", Loc::Missing());
  page += List("Mistakes in layouts", Layout::Mistakes());
  page += List("Fields without a place", Layout::Unplaced());
  // The index counts like a picture, so a result of 1 can mean that only the page is absent.
  if (!Files::Write(folder + "/index.html", page)) ++failed;
  return failed;
}
