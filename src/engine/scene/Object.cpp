/*
 * Keeps the scene's tree, in which a parent owns its children and components. Changes of activity
 * run through Spread, which compares the `active` flags with the cached `activeInScene` and
 * switches an object's components before it goes on to the children. Callbacks may change the tree
 * meanwhile, so these walks go over snapshots and check for life, and what is destroyed waits in
 * the graveyard until FreeTheDestroyed. Places are not cached: they are worked out on demand by
 * multiplying transforms up to the root.
 */
#include "engine/scene/Object.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/layout/Fields.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Widget.h"

namespace {

template <class T>
std::vector<T*> Snapshot(const std::vector<std::unique_ptr<T>>& owned) {
  std::vector<T*> all;
  all.reserve(owned.size());
  for (const auto& one : owned) all.push_back(one.get());
  return all;
}

std::vector<std::unique_ptr<Living>>& Graveyard() {
  static std::vector<std::unique_ptr<Living>> graveyard;
  return graveyard;
}

}  // namespace

void FreeTheDestroyed() {
  while (!Graveyard().empty()) {
    // The list is moved out first, so a destructor that destroys something more adds to the
    // emptied list; the loop then takes that in its next round.
    auto dead = std::move(Graveyard());
    Graveyard().clear();
  }
}

Transform Transform::operator*(const Transform& i) const {
  return {a * i.a + c * i.b, b * i.a + d * i.b,        a * i.c + c * i.d,
          b * i.c + d * i.d, a * i.tx + c * i.ty + tx, b * i.tx + d * i.ty + ty};
}

Transform Transform::Inverse() const {
  float area = a * d - b * c;
  if (area == 0) return {0, 0, 0, 0, 0, 0};  // squeezed flat: every place is the middle
  // With a = d = 2 and tx = 10, area is 4 and the inverse has a = 0.5 and tx = -5, so 14 goes back
  // to 2.
  return {d / area, -b / area, -c / area, a / area, (c * ty - d * tx) / area, (b * tx - a * ty) / area};
}

Object::~Object() = default;

Object& Object::AddChild(std::string childName) {
  auto child = std::make_unique<Object>(std::move(childName));
  Object& added = *child;
  added.parent = this;
  added.activeInScene = activeInScene;
  children.push_back(std::move(child));
  return added;
}

Object& Object::AddInactiveChild(std::string childName) {
  Object& child = AddChild(std::move(childName));
  child.active = child.activeInScene = false;
  return child;
}

void Object::Destroy() {
  // A root has no parent to take it from, so it stays; `leaving` stops a second Destroy from a
  // callback.
  if (leaving || !IsAlive() || !parent) return;
  leaving = true;
  active = false;
  // The order matters: components hear "disabled", then "destroyed", while references to them
  // still work, and only then is everything marked dead.
  Spread();
  Bury();
  MarkAllDead();
  auto& siblings = parent->children;
  auto here = std::ranges::find(siblings, this, &std::unique_ptr<Object>::get);
  // Kept rather than deleted, as the call may come from a method of this very object or of
  // something below it.
  Graveyard().push_back(std::move(*here));
  siblings.erase(here);
  parent = nullptr;
}

void Object::Bury() {
  for (Component* component : Snapshot(components)) {
    // A component that was never created hears no "destroyed"; clearing the flag keeps it from
    // hearing it twice.
    if (!component->created || !component->IsAlive()) continue;
    component->created = false;
    Guarded(component, "destroyed", [component] { component->OnDestroyed(); });
  }
  for (Object* child : Snapshot(children)) child->Bury();
}

void Object::MarkAllDead() {
  MarkDead();
  for (const auto& component : components) component->MarkDead();
  for (const auto& child : children) child->MarkAllDead();
}

void Object::SetActive(bool value) {
  if (active == value || leaving) return;
  active = value;
  Spread();
}

void Object::Spread() {
  bool now = active && (!parent || parent->activeInScene);
  if (now == activeInScene) return;
  activeInScene = now;
  for (Component* component : Snapshot(components)) {
    // A callback switched the object the other way, and the nested Spread has already carried that
    // through.
    if (activeInScene != now) return;  // one of them changed its mind
    if (!component->IsAlive()) continue;
    if (now) {
      component->SwitchOn();
    } else {
      component->SwitchOff();
      component->StopRoutines();
    }
  }
  for (Object* child : Snapshot(children)) {
    if (activeInScene != now) return;
    if (child->IsAlive() && child->parent == this) child->Spread();
  }
}

std::vector<Ref<Object>> Object::Children() const {
  std::vector<Ref<Object>> all;
  all.reserve(children.size());
  for (const auto& child : children) all.emplace_back(child.get());
  return all;
}

Ref<Object> Object::Find(std::string_view path) const {
  // For "a/b/c" this is "a", and "b/c" is sought below it. If that fails, the next sibling named
  // "a" is tried.
  std::string_view first = path.substr(0, path.find('/'));
  for (const auto& child : children) {
    if (child->name != first) continue;
    if (first.size() == path.size()) return child.get();
    if (Ref<Object> found = child->Find(path.substr(first.size() + 1))) return found;
  }
  return nullptr;
}

Ref<Object> Object::FindBelow(std::string_view wanted) {
  if (name == wanted) return this;
  for (const auto& child : children)
    if (Ref<Object> found = child->FindBelow(wanted)) return found;
  return nullptr;
}

void Object::SetParent(Object& newParent, bool keepWorldPlace) {
  // Moving an object below itself would cut a ring off the tree, and a root has no owner to be
  // taken from.
  if (parent == &newParent || !parent || newParent.IsBelow(*this)) return;
  Vec2 world = WorldPosition();
  auto& siblings = parent->children;
  auto here = std::ranges::find(siblings, this, &std::unique_ptr<Object>::get);
  auto self = std::move(*here);
  siblings.erase(here);
  if (keepWorldPlace) {
    // What the new parent must be followed by to give the old world transform; needs the old
    // `parent` still set. Under a parent of scale 2, a world scale of 1 becomes 0.5.
    Transform inner = newParent.WorldTransform().Inverse() * WorldTransform();
    scale = {std::hypot(inner.a, inner.b), std::hypot(inner.c, inner.d)};
    rotation.z = std::atan2(inner.b, inner.a) * 180 / std::numbers::pi_v<float>;
  }
  parent = &newParent;
  newParent.children.push_back(std::move(self));
  // Only now, because the place is converted through the new parent.
  if (keepWorldPlace) SetWorldPosition(world);
  Spread();
}

void Object::SetChildIndex(int index) {
  if (!parent) return;
  auto& siblings = parent->children;
  auto here = std::ranges::find(siblings, this, &std::unique_ptr<Object>::get);
  auto self = std::move(*here);
  siblings.erase(here);
  // The index counts the siblings without this one: among three children, 2 or more puts it last,
  // and a negative one first.
  siblings.insert(siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size())), std::move(self));
}

bool Object::IsBelow(const Object& ancestor) const {
  for (const Object* object = this; object; object = object->parent)
    if (object == &ancestor) return true;
  return false;
}

std::string Object::Path() const {
  // The root's name is left out, except when the root itself is asked.
  if (!parent || !parent->parent) return name;
  return parent->Path() + "/" + name;
}

Transform Object::LocalTransform() const {
  // With a position of 10 and the parent's `apart` at 2, the place is 20.
  Vec2 place = parent ? position * parent->apart : position;
  Transform local{scale.x, 0, 0, scale.y, place.x, place.y};
  if (rotation == Vec3{}) return local;
  constexpr float kRadians = std::numbers::pi_v<float> / 180;
  float cos = std::cos(rotation.z * kRadians), sin = std::sin(rotation.z * kRadians);
  // Seen from the front, a turn about the upright axis narrows a thing, one about the level axis flattens it.
  float width = scale.x * std::cos(rotation.y * kRadians), height = scale.y * std::cos(rotation.x * kRadians);
  return {cos * width, sin * width, -sin * height, cos * height, place.x, place.y};
}

Transform Object::WorldTransform() const {
  return parent ? parent->WorldTransform() * LocalTransform() : LocalTransform();
}

Vec2 Object::ToLocal(Vec2 world) const {
  Vec2 local = WorldTransform().Inverse().Apply(world);
  // Undoes ToWorld in reverse order: that multiplies by `apart` first, so here the division comes
  // last.
  return {local.x / apart.x, local.y / apart.y};
}

Vec2 Object::WorldPosition() const { return parent ? parent->ToWorld(position) : position; }

void Object::SetWorldPosition(Vec2 place) { position = parent ? parent->ToLocal(place) : place; }

void Object::Take(std::unique_ptr<Component> component, unsigned char steps) {
  component->owner = this;
  component->steps = steps;
  // The first widget stays the shown one when others are added; the same goes for the first panel.
  if (auto* widget = dynamic_cast<Widget*>(component.get()); widget && !shown) shown = widget;
  if (auto* panel = dynamic_cast<Panel*>(component.get()); panel && !sheet) sheet = panel;
  components.push_back(std::move(component));
}

void Object::FillFields(Component& component, const FieldList& fields) {
  component.namedFields = &fields;
  // What the layout brings wakes after the component that it belongs to, as any child does.
  bool wasActive = std::exchange(activeInScene, false);
  Layout::Fill(component, fields);
  // Objects added during the filling copied the false flag, so SwitchOnNew later finds them
  // changed and wakes them.
  activeInScene = wasActive;
  Spread();  // the layout may have switched it off
}

void Object::SwitchOnNew() {
  if (!activeInScene) return;
  // Goes over old components too; those already on return from SwitchOn without a second
  // "enabled".
  for (Component* component : Snapshot(components))
    if (component->IsAlive()) component->SwitchOn();
  for (Object* child : Snapshot(children))
    if (child->IsAlive() && child->parent == this) child->Spread();
}

void Object::Remove(Component& component) {
  auto here = std::ranges::find(components, &component, &std::unique_ptr<Component>::get);
  if (here == components.end() || !component.IsAlive()) return;
  component.SwitchOff();
  component.StopRoutines();
  if (component.created) Guarded(&component, "destroyed", [&] { component.OnDestroyed(); });
  component.MarkDead();
  if (shown == &component) shown = nullptr;
  if (sheet == &component) sheet = nullptr;
  // Looked up again, since the callbacks above may have added or removed components and so made
  // the first iterator invalid.
  here = std::ranges::find(components, &component, &std::unique_ptr<Component>::get);
  Graveyard().push_back(std::move(*here));
  components.erase(here);
  // Another widget on this object, if there is one, takes over.
  if (!shown) shown = Get<Widget>().get();
}
