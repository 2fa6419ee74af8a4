#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "base/Vector.h"
#include "engine/scene/Component.h"

class Panel;
class Widget;

/// A place in UI units turned into one on the screen (or in any parent): x' = a x + c y + tx, y' = b x + d y + ty.
struct Transform {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

  Vec2 Apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  /// First `inner`, then this.
  Transform operator*(const Transform& inner) const;
  Transform Inverse() const;
};

/// A node of the scene: a name, a place, components, children. Objects live in the tree; destroying one takes it and
/// all below it off the screen at once, and every `Ref` to them reads as none.
class Object final : public Living {
public:
  std::string name;
  std::string tag;
  int layer = 0;

  /// Place, turn (degrees about each axis) and size relative to the parent.
  Vec2 position;
  Vec3 rotation;
  Vec2 scale{1, 1};
  /// How far apart its children lie: this stretches their places and leaves their sizes alone.
  Vec2 apart{1, 1};

  explicit Object(std::string name) : name(std::move(name)) {}
  ~Object() override;

  Object& AddChild(std::string name);
  /// A child that isn't active until it is switched on: its components wait with their "created" till then.
  Object& AddInactiveChild(std::string name);
  void Destroy();

  void SetActive(bool active);
  bool IsActive() const { return active; }
  bool IsActiveInScene() const { return activeInScene; }

  Object* Parent() const { return parent; }
  int ChildCount() const { return static_cast<int>(children.size()); }
  Object& Child(int index) const { return *children.at(index); }
  /// A copy, so that the children may change while one walks over them.
  std::vector<Ref<Object>> Children() const;
  /// "a/b": the child b of the child a; none when there is no such child.
  Ref<Object> Find(std::string_view path) const;
  /// The first object of this name here or below, inactive ones included.
  Ref<Object> FindBelow(std::string_view name);
  void SetParent(Object& newParent, bool keepWorldPlace);
  void SetChildIndex(int index);
  bool IsBelow(const Object& ancestor) const;
  /// "UI Root/UIMainMenu/chat", for messages.
  std::string Path() const;

  Transform LocalTransform() const;
  /// To the scene's own units, in which y runs from -1 to 1 over the active height.
  Transform WorldTransform() const;
  Vec2 WorldPosition() const;
  void SetWorldPosition(Vec2 place);
  /// From the places of its children, and to them.
  Vec2 ToWorld(Vec2 local) const { return WorldTransform().Apply(local * apart); }
  Vec2 ToLocal(Vec2 world) const;

  /// Adds a component. One that names its widgets (`FIELDS`) gets them from the layout file of its name first.
  template <class T, class... Args>
  T& Add(Args&&... args) {
    auto component = std::make_unique<T>(std::forward<Args>(args)...);
    T& added = *component;
    Take(std::move(component), StepsOf<T>());
    if constexpr (requires { T::Fields(); }) FillFields(added, T::Fields());
    SwitchOnNew();
    return added;
  }

  /// The first component of this class, base class or interface; none without one.
  template <class T>
  Ref<T> Get() const {
    for (const auto& component : components)
      if (component->IsAlive())
        if (T* found = dynamic_cast<T*>(component.get())) return Ref<T>(found, component.get());
    return nullptr;
  }
  template <class T>
  T& GetOrAdd() {
    if (Ref<T> present = Get<T>()) return *present;
    return Add<T>();
  }
  template <class T>
  std::vector<Ref<T>> GetAll() const {
    std::vector<Ref<T>> all;
    for (const auto& component : components)
      if (component->IsAlive())
        if (T* found = dynamic_cast<T*>(component.get())) all.push_back(Ref<T>(found, component.get()));
    return all;
  }
  /// The first one here or below, in the order of the tree.
  template <class T>
  Ref<T> GetBelow(bool inactiveToo = true) const {
    if (Ref<T> here = Get<T>()) return here;
    for (const auto& child : children)
      if (inactiveToo || child->active)
        if (Ref<T> found = child->template GetBelow<T>(inactiveToo)) return found;
    return nullptr;
  }
  template <class T>
  std::vector<Ref<T>> GetAllBelow(bool inactiveToo = true) const {
    std::vector<Ref<T>> all = GetAll<T>();
    for (const auto& child : children)
      if (inactiveToo || child->active)
        for (Ref<T>& found : child->template GetAllBelow<T>(inactiveToo)) all.push_back(std::move(found));
    return all;
  }
  /// The nearest one here or above.
  template <class T>
  Ref<T> GetAbove() const {
    for (const Object* object = this; object; object = object->parent)
      if (Ref<T> found = object->Get<T>()) return found;
    return nullptr;
  }
  void Remove(Component& component);

  /// The widget of this object, if it shows one.
  Widget* widget() const { return shown; }
  /// The panel that begins at this object.
  Panel* panel() const { return sheet; }
  const std::vector<std::unique_ptr<Object>>& RawChildren() const { return children; }
  const std::vector<std::unique_ptr<Component>>& RawComponents() const { return components; }

private:
  friend class Scene;
  friend class Component;
  friend class Widget;

  template <class T>
  static constexpr unsigned char StepsOf() {
    unsigned char steps = 0;
    if (!std::is_same_v<decltype(&T::OnStart), decltype(&Component::OnStart)>) steps |= Component::kStart;
    if (!std::is_same_v<decltype(&T::OnFrame), decltype(&Component::OnFrame)>) steps |= Component::kFrame;
    if (!std::is_same_v<decltype(&T::OnLateFrame), decltype(&Component::OnLateFrame)>) steps |= Component::kLateFrame;
    return steps;
  }

  void Take(std::unique_ptr<Component> component, unsigned char steps);
  void SwitchOnNew();
  void FillFields(Component& component, const class FieldList& fields);
  /// Carries a change of "active in the scene" through the object and all below it.
  void Spread();
  void Bury();
  void MarkAllDead();

  Object* parent = nullptr;
  Widget* shown = nullptr;
  Panel* sheet = nullptr;
  std::vector<std::unique_ptr<Object>> children;
  std::vector<std::unique_ptr<Component>> components;
  bool active = true;
  bool activeInScene = false;
  bool leaving = false;
};
