/*
 * Plays the game in simulated time: a frame advances Clock, steps the scene, calls `afterFrame`
 * and cleans the scene, and the waiting methods repeat such frames until their condition holds or
 * their time is up. Widget paths are looked up from the scene's root, and PlaceOf turns a path
 * into a pixel that a touch really reaches. The gestures share `finger`, the last pixel reported,
 * so Release lifts it where Press or MoveTo left it. A failure goes to Problems and the calls
 * carry on, so one chain can report several.
 */
#include "harness/Driver.h"

#include <algorithm>

#include <fmt/format.h>

#include "engine/scene/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/Window.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"
#include "engine/widgets/Touch.h"
#include "net/ActionManager.h"
#include "ui/text/VUILabel.h"

namespace {

// The pixel that PlaceOf returns after a refusal. Press still reports a touch here, so the chain
// of calls goes on.
constexpr Vec2 kNowhere{-1, -1};

/// The nearest object of a name below another; of several equally near ones, one that shows.
Ref<Object> Nearest(Object& top, std::string_view name) {
  // Searches level by level. A hidden match is only kept until its whole level has been seen: a
  // shown one beside it wins, but one a level deeper doesn't.
  std::vector<Object*> level{&top};
  while (!level.empty()) {
    Ref<Object> hidden;
    std::vector<Object*> next;
    for (Object* object : level)
      for (const auto& child : object->RawChildren()) {
        if (child->name == name && child->IsActiveInScene()) return child.get();
        if (child->name == name && !hidden) hidden = child.get();
        next.push_back(child.get());
      }
    if (hidden) return hidden;
    level = std::move(next);
  }
  return nullptr;
}

}  // namespace

Driver::Driver() { Files::UseScratchFolders(); }

Driver::~Driver() { Scene::Reset(); }

Driver& Driver::Frames(int count, double secondsEach) {
  for (int i = 0; i < count; ++i) {
    Clock::Advance(secondsEach);
    Scene::Step();
    // Runs before Clean, so it sees the scene just as Step left it.
    if (afterFrame) afterFrame();
    Scene::Clean();
  }
  return *this;
}

// Rounds up to whole frames: 0.02 seconds are 1.2 frames, and 1.2 + 0.999 gives 2. Exactly one
// second stays at 60.
Driver& Driver::Run(double seconds) { return Frames(static_cast<int>(seconds / kFrame + 0.999)); }

bool Driver::HappensWithin(double seconds, const Condition& condition) {
  // The condition is asked before the clock, so one that holds already costs no frame, and the
  // frame that reaches the deadline still counts.
  for (double end = Clock::Real() + seconds; !condition(); Frames(1))
    if (Clock::Real() >= end) return false;
  return true;
}

bool Driver::RunUntil(const Condition& condition, double seconds, Where where) {
  if (HappensWithin(seconds, condition)) return true;
  Problems::Report(fmt::format("waited {} seconds in vain; the last request was {}", seconds,
                               server.asked.empty() ? "none" : server.asked.back()),
                   where);
  return false;
}

bool Driver::RunUntilShown(Path path, double seconds) {
  if (HappensWithin(seconds, [&] { return IsShown(path); })) return true;
  Problems::Report(fmt::format("{} didn't show within {} seconds", std::string_view(path), seconds), path.where);
  return false;
}

bool Driver::RunUntilIdle(double seconds, Where where) { return RunUntil(ActionManager::IsIdle, seconds, where); }

Ref<Object> Driver::Find(std::string_view path) {
  Ref<Object> found = Scene::Root();
  while (found && !path.empty()) {
    // In "UIMainMenu/chat" the first part ends at 10. The last part has no slash, so both ends are
    // capped at the path's size. An empty path gives the root itself.
    std::size_t end = std::min(path.find('/'), path.size());
    found = Nearest(*found, path.substr(0, end));
    path.remove_prefix(std::min(end + 1, path.size()));
  }
  return found;
}

Ref<Object> Driver::Require(Path path) {
  Ref<Object> object = Find(path);
  if (!object) Problems::Report(fmt::format("{} is not there", std::string_view(path)), path.where);
  return object;
}

// Checks in turn that the widget exists, is active, has a collider and is what a touch at its
// middle would hit. It may play frames while it waits for things to come to rest.
Vec2 Driver::PlaceOf(Path path) {
  auto refuse = [path](const std::string& reason) {
    Problems::Report(fmt::format("{} can't be touched: {}", std::string_view(path), reason), path.where);
    return kNowhere;
  };
  Ref<Object> object = Require(path);
  if (!object) return kNowhere;
  // Walks up the parents so that the report names the object that is switched off, not just the
  // widget below it.
  for (const Object* above = object.get(); above; above = above->Parent())
    if (!above->IsActive()) return refuse("it is hidden, " + above->Path() + " is not active");
  Ref<Collider> collider = object->GetBelow<Collider>(false);
  if (!collider || !collider->IsEnabled()) return refuse("it has no collider");

  // A touch would only stop a list that is still gliding.
  Ref<ScrollView> list = collider->object().GetAbove<ScrollView>();
  // Waits for at most 300 frames, which are five seconds. The collider can vanish in any of them,
  // hence the checks after both waits.
  for (int i = 0; list && list->IsMoving() && i < 300; ++i) Frames(1);
  if (!collider) return refuse("it went away");
  // Computed anew at each call, because the widget may move while frames pass.
  auto middle = [&] { return Window::SceneToPixel(collider->object().ToWorld(collider->LocalArea().Middle())); };
  while (collider && Touch::IsUnexpected(&collider->object(), middle())) Frames(1);
  if (!collider) return refuse("it went away");
  Vec2 place = middle();
  Ref<Object> hit = Touch::Hit(place);
  if (!hit) return refuse("it is faded out, cut off or outside the screen");
  // The hit may be a part inside the wanted widget, since the collider was also looked for below
  // it.
  if (!hit->IsBelow(*object)) return refuse("it lies under " + hit->Path());
  return place;
}

Driver& Driver::PressAt(Vec2 pixel) {
  finger = pixel;
  Touch::ReportDown(finger);
  return Frames(1);
}

Driver& Driver::MoveTo(Vec2 pixel, double seconds) {
  // At least one step, so zero seconds still move the finger, in a single frame. A move of 0.1
  // seconds takes 6.
  int steps = std::max(1, static_cast<int>(seconds / kFrame));
  Vec2 start = finger;
  for (int i = 1; i <= steps; ++i) {
    // Measured from the start each time, so rounding errors don't add up along the way.
    finger = start + (pixel - start) * (static_cast<float>(i) / static_cast<float>(steps));
    Touch::ReportMove(finger);
    Frames(1);
  }
  return *this;
}

Driver& Driver::Press(Path path) { return PressAt(PlaceOf(path)); }

Driver& Driver::Release() {
  Touch::ReportUp(finger);
  return Frames(1);
}

Driver& Driver::Tap(Path path) { return Press(path).Release(); }

Driver& Driver::Drag(Path path, Vec2 way, double seconds) {
  Press(path);
  // Pixels per UI unit: with 1280 pixels for an active height of 640, a way of 10 units moves the
  // finger 20 pixels.
  return MoveTo(finger + way * (Window::PixelSize().y / UIRoot::First()->ActiveHeight()), seconds).Release();
}

Driver& Driver::DragTo(Path path, Path target, double seconds) {
  Ref<Object> goal = Require(target);
  if (!goal) return *this;
  // The goal is only looked up, not tested by PlaceOf, so it may be covered or have no collider.
  Vec2 place = Window::SceneToPixel(goal->WorldPosition());
  return Press(path).MoveTo(place, seconds).Release();
}

Driver& Driver::Type(Path path, std::string_view text) {
  Tap(path);
  if (!Touch::WantsKeyboard()) Problems::Report(fmt::format("{} takes no text", std::string_view(path)), path.where);
  Touch::ReportText(text);
  return Frames(1);
}

Driver& Driver::Write(Path path, std::string_view text) {
  // Find stays silent about a missing widget; the tap in Type reports it.
  if (Ref<Object> object = Find(path))
    if (Ref<TextInput> input = object->GetBelow<TextInput>()) input->SetText("");
  return Type(path, text);
}

Driver& Driver::Back() {
  Touch::ReportKey("back");
  return Frames(1);
}

std::string Driver::Text(Path path) {
  Ref<Object> object = Require(path);
  if (!object) return "";
  // An input on the object itself comes first, then a rich label that has lines, and last any
  // label below, such as a button's caption.
  if (Ref<TextInput> input = object->Get<TextInput>()) return input->Text();
  if (Ref<VUILabel> rich = object->Get<VUILabel>(); rich && rich->LineCount() > 0) return rich->PlainText();
  Ref<Label> label = object->GetBelow<Label>();
  return label ? label->PlainText() : "";
}

bool Driver::IsShown(std::string_view path) {
  Ref<Object> object = Find(path);
  if (!object || !object->IsActiveInScene()) return false;
  // An object without a widget has no alpha and counts as shown when it is active. Whether
  // something lies over it isn't asked here.
  return !object->widget() || object->widget()->FinalAlpha() > 0.001f;
}
