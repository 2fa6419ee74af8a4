#pragma once

#include <memory>
#include <string>
#include <typeinfo>
#include <utility>
#include <vector>

#include "base/Event.h"
#include "base/Vector.h"
#include "engine/scene/Ref.h"

class FieldList;
class Object;
struct RoutineState;

/// The name of a class as it stands in the code.
std::string TypeName(const std::type_info& type);

/// A piece of behaviour on an object. Its life, in order: created (once, when its object first becomes active),
/// enabled, started (once, before its first frame), a call each frame, disabled, destroyed. Parents come before
/// children, children in their order. An error in one of these calls ends that call only and goes to the console.
class Component : public Living {
public:
  ~Component() override;

  virtual void OnCreated() {}
  virtual void OnEnabled() {}
  virtual void OnStart() {}
  virtual void OnFrame() {}
  /// After every component had its frame and the waiting routines went on.
  virtual void OnLateFrame() {}
  virtual void OnDisabled() {}
  virtual void OnDestroyed() {}

  virtual void OnPause(bool paused) {}
  virtual void OnFocus(bool focused) {}

  /// What a finger does to this component's object (it needs a `Collider`).
  virtual void OnPress(bool pressed) {}
  virtual void OnTap() {}
  virtual void OnDrag(Vec2 moved) {}
  virtual void OnSelect(bool selected) {}

  Object& object() const { return *owner; }

  /// Shows or hides its object with all that is on it and below it.
  void SetActive(bool active);

  /// Switching a component off stops its frames, not its routines nor its object.
  void SetEnabled(bool enabled);
  bool IsEnabled() const { return enabled; }
  /// Switched on, on an object that is active in the scene.
  bool IsActive() const;

  /// Calls back at each event for as long as this component lives; the other until it is hidden.
  template <class... Args, class Callback>
  void Hear(Event<Args...>& event, Callback callback) {
    Heard().always.push_back(event.Subscribe(std::move(callback)));
  }
  template <class... Args, class Callback>
  void HearWhileShown(Event<Args...>& event, Callback callback) {
    Heard().whileShown.push_back(event.Subscribe(std::move(callback)));
  }

  /// Ends every routine that this component started.
  void StopRoutines();

  std::string ClassName() const { return TypeName(typeid(*this)); }
  /// What its class shows to layouts (`FIELDS`); null when it shows nothing.
  const FieldList* NamedFields() const { return namedFields; }

private:
  friend class Object;
  friend class Scene;
  friend struct RoutineState;

  enum Steps : unsigned char { kStart = 1, kFrame = 2, kLateFrame = 4 };

  void SwitchOn();
  void SwitchOff();

  struct Subscriptions {
    std::vector<Subscription> always, whileShown;
  };
  Subscriptions& Heard() { return *(heard ? heard : heard = std::make_unique<Subscriptions>()); }

  Object* owner = nullptr;
  const FieldList* namedFields = nullptr;
  std::vector<RoutineState*> routines;
  std::unique_ptr<Subscriptions> heard;      // few components hear anything
  int frameIndex = -1, lateFrameIndex = -1;  // its places in the scene's lists
  unsigned char steps = 0;                   // which of these calls its class has
  bool enabled = true;
  bool created = false;
  bool creating = false;  // right now
  bool started = false;
  bool on = false;  // between enabled and disabled
};
