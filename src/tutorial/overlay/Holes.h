#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"

/// What a hole or the hand lies on: an object, or that of any component.
struct TutorialTarget {
  Ref<Object> object;

  TutorialTarget() = default;
  TutorialTarget(std::nullptr_t) {}
  TutorialTarget(Object& object) : object(object) {}
  TutorialTarget(Ref<Object> object) : object(std::move(object)) {}
  TutorialTarget(const Component& component) : object(component.object()) {}
  template <std::derived_from<Component> T>
  TutorialTarget(const Ref<T>& component) : object(component ? &component->object() : nullptr) {}

  /// The close button of a screen, also of a hidden one: the first that the back key would press.
  static TutorialTarget CloseButtonOf(TutorialTarget screen);
  /// Puts another object on it, so much aside; nothing when it is gone.
  void Place(Object& follower, Vec2 offset) const;
  /// How large the frame that it lies in is drawn, as seen from where the follower lies.
  float ScaleFor(const Object& follower) const;
};

/// An opening in the dimmed screen. A tap in it calls the handler of the control that it shows.
class UITutorialHighlightHole : public Component {
public:
  enum class Form { Round, Square, Hidden };  // a hidden one only takes taps

  struct Settings {
    std::string id = {};  // for the reader
    TutorialTarget target;
    Vec2 size;  // it grows and shrinks with the frame that the target lies in, such as a fight's table
    Vec2 offset = {};
    Form form = Form::Round;
    bool DontHandleClick = false;  // it takes the tap, and does nothing yet
    bool showAnimation = true;
    bool costs = false;                 // as a `Button` does; only for a hidden one
    std::function<void()> action = {};  // without one, taps go through to the blocker
  };

  FIELDS(UITutorialHighlightHole, OnButton)
  Form form = Form::Round;
  bool isOpened = false;
  std::shared_ptr<Settings> settings;  // of the last `Show`

  void Show(std::shared_ptr<Settings> shown);
  void Hide();
  void Reset();
  void OnButton();
  /// It stays on its target, which may still slide into place.
  void OnLateFrame() override;

  bool TakesTaps() const { return IsOnTarget() && settings->action && !settings->DontHandleClick; }
  int TimesTapped() const { return timesTapped; }
  /// As large as it is just now, in the units of its parent.
  Area Opening() const;

private:
  Widget& sprite() const { return *object().widget(); }
  TweenScale& Growth() const { return *object().Get<TweenScale>(); }
  /// When another screen has taken the place of the target, a tap there means that one.
  bool IsOnTarget() const { return isOpened && settings->target.object && settings->target.object->IsActiveInScene(); }
  void Follow();
  void LieOnTarget();

  int timesTapped = 0;
};

using HoleForm = UITutorialHighlightHole::Form;
/// Steps know a hole by this one object.
using Hole = std::shared_ptr<UITutorialHighlightHole::Settings>;
Hole MakeHole(UITutorialHighlightHole::Settings settings);

/// A veil over the whole screen, but for the holes that are its siblings; their edges are soft.
class TutorialVeil : public Widget {
public:
  void Draw(Painter& painter) override;

private:
  struct Opening {
    float left, bottom, right, top, radius;
    bool operator==(const Opening&) const = default;
  };
  struct Patch {
    Area area;
    int shade;  // 0 is clear
  };
  std::vector<Opening> Openings() const;
  std::vector<Patch> Row(float bottom, float top) const;
  void Cut();

  std::vector<Opening> openings;
  Vec2 cutSize;
  std::vector<Patch> patches;
};

/// Dims the screen; the holes are its children.
class UITutorialShadow : public Component {
public:
  Ref<TutorialVeil> veil;
  Ref<TweenAlpha> shadow;
  FIELDS(UITutorialShadow, veil)
  bool isBlured = false;

  void Blur();
  void BlurOff();
  void Clear();
};
