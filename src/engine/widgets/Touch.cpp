#include "engine/widgets/Touch.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>
#include <string>

#include "base/Cause.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/system/Window.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"

namespace {

constexpr float kWheelSpeed = 900;  // units a second that one notch adds
constexpr float kPlace = 48;        // units that a finger may slip and still tap in the same place

// When a tap in the place of the last one is meant for what lies there now, in seconds:
constexpr double kSeen = 0.4;   // since that came
constexpr double kPause = 0.6;  // since the last tap, and since a ware or a choice came
constexpr double kSure = 0.9;   // either, where more depends on it
constexpr double kGone = 3;     // after such a pause any tap is meant
constexpr double kFrame = 0.1;  // the longest that a frame counts: while the game hangs, nobody sees anything

/// What lies in a place, the price that it asks with its coin and the words beside it, and what it gives where the
/// player picks one of several.
struct Offer {
  Ref<Object> object;
  std::string price, coin, words, choice;
  bool operator==(const Offer&) const = default;
};

struct Finger {
  int number = 0;
  Vec2 start, place;    // pixels
  Offer offer;          // what it was put on
  double at = 0;        // when it was put down
  bool isIdle = false;  // presses and taps nothing, but scrolls
  Ref<ScrollView> view;
  bool dragged = false;
};

/// The place of the last tap. Who goes on tapping there means what lay there then.
struct Tapping {
  Vec2 place;  // pixels
  Offer meant, present;
  bool isLeaving = false;     // the last button tapped was a way out
  double at = 0;              // when the finger came for it
  double changedAt = -kGone;  // when another offer came there; long ago while none has
};

struct Report {
  enum Kind { Down, Move, Up, Wheel, Key, Text } kind;
  Vec2 pixel;
  int finger = 0;
  float steps = 0;
  std::string text;
};

struct {
  std::vector<Report> waiting;
  std::vector<Finger> fingers;  // those on the screen, in the order in which they came
  Vec2 place;                   // of the last report, in pixels
  std::optional<Tapping> tapping;
  double now = 0;      // seconds in which a player could see something
  double frameAt = 0;  // by the real clock
  Ref<Object> lastTouched, selected;
  bool wentDown = false, backKey = false, spaceKey = false;
  int keyDeed = 0;
} touch;

/// Tells every component of an object; one of them may end others.
template <class... Args>
void Tell(const Ref<Object>& object, const char* what, void (Component::*hook)(Args...), Args... args) {
  if (!object) return;
  for (Ref<Component>& component : object->GetAll<Component>())
    if (component && component->IsActive()) Guarded(component.get(), what, [&] { ((*component).*hook)(args...); });
}

/// A way on the screen in the units of the UI.
Vec2 InUnits(Vec2 pixels) {
  Vec2 inScene = Window::PixelToScene(pixels) - Window::PixelToScene({});
  Ref<UIRoot> root = UIRoot::First();
  return root ? inScene * (root->ActiveHeight() / 2) : inScene;
}

/// The scroll view that a drag in this direction moves.
Ref<ScrollView> ViewAround(const Ref<Object>& from, Vec2 way) {
  for (const Object* object = from.get(); object; object = object->Parent()) {
    if (Ref<Collider> collider = object->Get<Collider>(); collider && !collider->scrolls) return nullptr;
    Ref<ScrollView> view = object->Get<ScrollView>();
    if (view && view->IsActive() && view->horizontal == (std::abs(way.x) > std::abs(way.y))) return view;
  }
  return nullptr;
}

/// Any scroll view around an object that is still gliding stops under the finger.
bool StopGliding(const Ref<Object>& from) {
  bool stopped = false;
  for (const Object* object = from.get(); object; object = object->Parent())
    if (Ref<ScrollView> view = object->Get<ScrollView>()) stopped |= view->Catch();
  return stopped;
}

auto Find(int finger) { return std::ranges::find(touch.fingers, finger, &Finger::number); }

Offer OfferOf(const Ref<Object>& object) {
  Offer offer{object};
  Ref<Button> button = object ? object->Get<Button>() : nullptr;
  if (!button) return offer;
  offer.choice = button->choice;
  for (const Ref<PriceTag>& tag : object->GetAllBelow<PriceTag>(false)) {
    offer.price += tag->Price();
    offer.coin += tag->Coin();
  }
  for (const Ref<Label>& label : object->GetAllBelow<Label>(false)) {
    const std::string& text = label->Text();
    // The coin may also be drawn beside a plain number.
    if (button->costs && text.find_first_not_of("0123456789\u00A0") == text.npos) offer.price += text;
    offer.words += text;
  }
  if (offer.price.empty()) offer.words.clear();  // it may show a clock or a count, which changes all the time
  return offer;
}

float DragThreshold() { return Touch::dragThreshold * std::max(1.f, Window::PixelSize().y / 568); }

/// Notes when something else comes to lie where the last tap was.
void Watch() {
  if (touch.tapping && touch.now - touch.tapping->at > kGone) touch.tapping.reset();
  if (!touch.tapping) return;
  Offer present = OfferOf(Touch::Hit(touch.tapping->place));
  if (present == touch.tapping->present) return;
  touch.tapping->present = std::move(present);
  touch.tapping->changedAt = touch.now;
}

/// In units, for a long phone's buttons stand no further apart than others'.
bool IsNear(Vec2 place, Vec2 other) {
  const Vec2 way = InUnits(place - other);
  return std::hypot(way.x, way.y) <= kPlace;
}

/// Another button lay there before this one came, and lies beneath it or has only just gone.
bool HasReplacedAnother(const Button& button, Vec2 pixel) {
  const Vec2 place = Window::PixelToScene(pixel);
  return std::ranges::any_of(Scene::Root().GetAllBelow<Button>(), [&](const Ref<Button>& other) {
    Ref<Collider> collider = other->object().Get<Collider>();
    return collider && other->SecondsShown() > button.SecondsShown() && other->SecondsGone() < kPause &&
           collider->LocalArea().Contains(other->object().ToLocal(place));
  });
}

/// The finger only goes on tapping there.
bool IsHasty(const Offer& offer, Vec2 pixel) {
  Ref<Button> button = offer.object ? offer.object->Get<Button>() : nullptr;
  if (!touch.tapping || !button) return false;
  const auto& [place, meant, present, isLeaving, at, changedAt] = *touch.tapping;
  const bool costs = button->costs || !offer.price.empty(), picks = !offer.choice.empty();
  const bool isNew = present != meant, isSame = meant.object == offer.object;
  // The other end of a wide button is the same place; and after a pick all that stand beside it are others, too.
  bool isThere = IsNear(place, pixel) || ((costs || picks) && isSame) || (isNew && picks && !meant.choice.empty());
  if (!isThere) return false;
  const double pause = touch.now - at, lain = touch.now - changedAt;
  if (button->isWayOut) return isNew && lain < kSeen && !isLeaving;  // a quick finger may leave several windows
  // Its next price says that the last tap has bought: who goes on wants more, but may not want to pay in gold instead.
  const bool isNextPrice = isSame && offer.price != meant.price && offer.coin == meant.coin && !offer.coin.empty();
  // What covered the button while the server was asked has gone: it has lain there again only since then.
  if (costs && !isNextPrice) return pause < kSure || lain < (isSame ? kSeen : kPause);
  if (picks) return pause < kPause || (isNew && lain < kPause);
  return isNew && (lain < kSeen || (lain < kSure && pause < kPause));
}

void Lift(int number) {
  auto found = Find(number);
  if (found == touch.fingers.end()) return;
  Finger finger = *found;
  touch.fingers.erase(found);
  const Ref<Object>& target = finger.offer.object;
  if (!finger.isIdle) Tell(target, "press", &Component::OnPress, false);
  if (finger.view) finger.view->Release();
  if (finger.dragged && !IsNear(finger.start, finger.place)) return touch.tapping.reset();
  if (!finger.dragged) Touch::Select(target);
  if (finger.isIdle || finger.dragged) {  // a tap that slips is no pause
    if (touch.tapping) touch.tapping->at = finger.at;
    return;
  }
  // Between two windows a quick finger may hit their shade, which is no button: it is leaving all the same.
  Ref<Button> button = target ? target->Get<Button>() : nullptr;
  bool isLeaving = button ? button->isWayOut : touch.tapping && touch.tapping->isLeaving;
  touch.tapping = {finger.place, finger.offer, finger.offer, isLeaving, finger.at};
  if (OfferOf(target) == finger.offer) Tell(target, "tap", &Component::OnTap);  // else it changed meanwhile
}

void PutDown(const Report& report) {
  Lift(report.finger);  // its end was never reported
  touch.wentDown = true;
  Watch();
  Finger finger{report.finger, report.pixel, report.pixel, OfferOf(Touch::Hit(report.pixel)), touch.now};
  const Ref<Object>& target = finger.offer.object;
  finger.isIdle = Touch::IsUnexpected(target, report.pixel) || IsHasty(finger.offer, report.pixel);
  finger.dragged = StopGliding(target);
  touch.lastTouched = target;
  touch.fingers.push_back(finger);
  if (!finger.isIdle) Tell(target, "press", &Component::OnPress, true);
}

void Move(const Report& report) {
  auto finger = Find(report.finger);
  if (finger == touch.fingers.end()) return;
  Vec2 way = report.pixel - finger->start;
  if (!finger->dragged && std::hypot(way.x, way.y) <= DragThreshold()) return;
  if (!finger->view) finger->view = ViewAround(finger->offer.object, way);
  finger->dragged = true;
  Vec2 moved = InUnits(report.pixel - finger->place);
  finger->place = report.pixel;
  if (moved == Vec2{}) return;
  if (finger->view) finger->view->Drag(moved);
  if (!finger->isIdle) Tell(Ref(finger->offer.object), "drag", &Component::OnDrag, moved);
}

/// The text input that the keyboard writes into.
Ref<TextInput> Written() {
  return touch.selected && touch.selected->IsActiveInScene() ? touch.selected->Get<TextInput>() : nullptr;
}

void Press(const std::string& key) {
  touch.backKey |= key == "back";
  touch.spaceKey |= key == "space";
  if (Ref<TextInput> input = Written()) Guarded(input.get(), "key", [&] { input->PressKey(key); });
}

void Write(const std::string& text) {
  if (Ref<TextInput> input = Written()) Guarded(input.get(), "text", [&] { input->Type(text); });
}

/// Looks for the collider under a place that stands highest: by panel, by widget, then by the order of the tree.
struct Search {
  Vec2 place;  // in the scene
  Object* found = nullptr;
  std::pair<int, int> depth{std::numeric_limits<int>::min(), std::numeric_limits<int>::min()};

  void Look(Object& object, const Transform& parent, int panelDepth, float alpha) {
    Transform toScene = parent * object.LocalTransform();
    if (toScene.a * toScene.d == toScene.b * toScene.c) return;  // squeezed flat: it has no room for a finger
    if (Ref<Panel> panel = object.Get<Panel>(); panel && panel->IsEnabled()) {
      if (panel->clips && !panel->ClipArea().Contains(toScene.Inverse().Apply(place))) return;
      panelDepth = panel->depth;
      alpha *= panel->alpha;
    }
    const Widget* widget = object.widget();
    if (widget) alpha *= widget->alpha;
    if (alpha < 0.001f) return;  // what can't be seen can't be touched
    if (Ref<Collider> collider = object.Get<Collider>(); collider && collider->IsEnabled()) {
      std::pair here{panelDepth, widget ? widget->depth : std::numeric_limits<int>::min()};
      if (here >= depth && collider->LocalArea().Contains(toScene.Inverse().Apply(place))) {
        depth = here;
        found = &object;
      }
    }
    for (const auto& child : object.RawChildren())
      if (child->IsActive()) Look(*child, toScene, panelDepth, alpha);
  }
};

}  // namespace

Ref<Object> Touch::Hit(Vec2 pixel) {
  Search search{Window::PixelToScene(pixel)};
  search.Look(Scene::Root(), {}, 0, 1);
  return search.found;
}

void Touch::Deliver() {
  touch.wentDown = touch.backKey = touch.spaceKey = false;
  double before = std::exchange(touch.frameAt, Clock::Real());
  touch.now += std::clamp(touch.frameAt - before, 0.0, kFrame);
  Watch();
  for (const Report& report : std::exchange(touch.waiting, {})) {
    if (report.kind <= Report::Up) touch.place = report.pixel;
    bool isDeed = report.kind == Report::Up || report.kind == Report::Key;
    Cause::Following deed(isDeed ? std::make_shared<int>(Cause::Count()) : nullptr);
    if (report.kind == Report::Key) touch.keyDeed = Cause::Current();
    switch (report.kind) {
      case Report::Down: PutDown(report); break;
      case Report::Move: Move(report); break;
      case Report::Up:
        Move(report);
        Lift(report.finger);
        break;
      case Report::Wheel:
        for (Ref<Object> under = Hit(touch.place); under; under = under->Parent())
          if (Ref<ScrollView> view = under->Get<ScrollView>(); view && view->IsActive()) {
            view->Push(Vec2{1, -1} * (report.steps * kWheelSpeed));
            break;
          }
        break;
      case Report::Key: Press(report.text); break;
      case Report::Text: Write(report.text); break;
    }
  }
}

Ref<Object> Touch::LastTouched() { return touch.lastTouched; }
Ref<Object> Touch::Selected() { return touch.selected; }

void Touch::Select(Ref<Object> object) {
  if (touch.selected == object) return;
  // Who loses the attention can already see who gets it.
  Ref<Object> before = std::exchange(touch.selected, object);
  Tell(before, "select", &Component::OnSelect, false);
  if (touch.selected == object) Tell(object, "select", &Component::OnSelect, true);
}

Vec2 Touch::Place() { return Window::PixelToScene(touch.place); }
Vec2 Touch::PlaceInPixels() { return touch.place; }
int Touch::Count() { return static_cast<int>(touch.fingers.size()); }

std::vector<Vec2> Touch::PlacesInPixels() {
  std::vector<Vec2> places;
  for (const Finger& finger : touch.fingers) places.push_back(finger.place);
  return places;
}

void Touch::LetGo() {
  for (Finger& finger : touch.fingers) finger.dragged = true;
}

bool Touch::IsHeld() { return !touch.fingers.empty(); }
bool Touch::WentDown() { return touch.wentDown; }
bool Touch::BackKey() { return touch.backKey; }
double Touch::Now() { return touch.now; }

bool Touch::IsUnexpected(const Ref<Object>& object, Vec2 pixel) {
  Ref<Button> button = object ? object->Get<Button>() : nullptr;
  return button && button->SecondsShown() < kPause && !OfferOf(object).price.empty() &&
         HasReplacedAnother(*button, pixel);
}

int Touch::KeyDeed() { return touch.keyDeed; }
bool Touch::SpaceKey() { return touch.spaceKey; }

bool Touch::WantsKeyboard() { return static_cast<bool>(Written()); }

void Touch::ReportDown(Vec2 pixel, int finger) { touch.waiting.push_back({Report::Down, pixel, finger}); }
void Touch::ReportMove(Vec2 pixel, int finger) { touch.waiting.push_back({Report::Move, pixel, finger}); }
void Touch::ReportUp(Vec2 pixel, int finger) { touch.waiting.push_back({Report::Up, pixel, finger}); }
void Touch::ReportWheel(float steps) { touch.waiting.push_back({Report::Wheel, {}, 0, steps}); }
void Touch::ReportKey(std::string_view key) { touch.waiting.push_back({Report::Key, {}, 0, 0, std::string(key)}); }
void Touch::ReportText(std::string_view text) { touch.waiting.push_back({Report::Text, {}, 0, 0, std::string(text)}); }
