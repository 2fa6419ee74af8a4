/*
 * Turns texts such as "UIOffer/offer/title" into paths and follows them through live data. A path
 * holds a root type and named steps; each step is looked up in the description of the value
 * reached so far, which yields the next value. Instance paths start at a component found on an
 * object, method paths at a screen's single instance. References add what a binding needs on top:
 * the object found, a list index, or the arguments of a call. Absent data travels through reads as
 * an absent value, while unknown names and impossible writes throw.
 */
#include "ui/toolkit/binding/MemberPaths.h"

#include <algorithm>
#include <stdexcept>

#include <fmt/format.h>

#include "base/Lines.h"
#include "ui/toolkit/binding/DataBinding.h"
#include "ui/toolkit/binding/TypeTreeBuilder.h"

namespace {

[[noreturn]] void FailToFind(std::string_view type, std::string_view member) {
  throw std::invalid_argument(fmt::format("Failed to find member {}.{}", type, member));
}

// A pseudo member that leads from a component to its object. It has no getter, and GetMemberValue
// recognizes it by its address, so there must be just this one instance.
const MemberInfo& GameObjectMember() {
  static const MemberInfo member{.name = "gameObject", .type = &BoundTypeOf<Object>, .isBindable = false};
  return member;
}

BoundValue GetMemberValue(const BoundValue& owner, const TypeMember& step) {
  const MemberInfo& member = TypeMember::Deserialize(*owner.type, step.Name());
  if (&member == &GameObjectMember()) return Bind(owner.type->toComponent(owner.at).object());
  if (!member.get) throw std::invalid_argument("Member type Method is not supported.");
  BoundValue value = member.get(owner.at);
  // The value may lie inside a copy that only the owner keeps alive, so it takes over that
  // ownership.
  if (!value.kept) value.kept = owner.kept;
  return value;
}

void SetMemberValue(const BoundValue& owner, const TypeMember& step, const BoundValue& value) {
  const MemberInfo& member = TypeMember::Deserialize(*owner.type, step.Name());
  // A flag written to a member that holds an object switches that object on or off instead of
  // replacing it. This comes before the setter test, so it also works for `gameObject`, which has
  // no setter; if the object is absent, nothing happens.
  if (member.type && *member.type().id == typeid(Object) && value && *value.type->id == typeid(bool)) {
    if (BoundValue held = GetMemberValue(owner, step)) static_cast<Object*>(held.at)->SetActive(value.HasSomething());
  } else if (member.set) {
    member.set(owner.at, value);
  } else {
    throw std::invalid_argument(member.call ? "Member type Method is not supported." : "the member is read-only");
  }
}

// Built once, because StaticMethodReference stores positions in this list.
const std::vector<StaticMethodPath>& Methods() {
  static const std::vector<StaticMethodPath> methods = TypeTreeBuilder::BuildSingletonMethodsTree();
  return methods;
}

}  // namespace

const MemberInfo& TypeMember::Deserialize(const BoundType& type, std::string_view memberName) {
  // A declared member is tried first, so a class's own `gameObject` hides the pseudo member.
  if (const MemberInfo* member = type.Find(memberName)) return *member;
  if (type.toComponent && memberName == GameObjectMember().name) return GameObjectMember();
  FailToFind(type.name, memberName);
}

std::pair<std::string, std::string> TypeMember::Serialize(const TypeMember& m) {
  const BoundType* type = DeserializeType(m._parentClassFullName);
  bool resolves =
      type && (type->Find(m._memberName) || (type->toComponent && m._memberName == GameObjectMember().name));
  // A step that no longer resolves becomes a pair of empty strings rather than an error.
  if (!resolves) return {};
  return {m._parentClassFullName, m._memberName};
}

const MemberInfo& TypeMember::Info() const {
  const BoundType* type = DeserializeType(_parentClassFullName);
  if (!type) FailToFind(_parentClassFullName, _memberName);
  return Deserialize(*type, _memberName);
}

const BoundType& TypeMember::ReturnType() const {
  if (!Info().type) throw std::invalid_argument("Non field or property type member found");
  return Info().type();
}

std::vector<TypeMember> TypeMember::GetChildMembers(const BoundType& type, const Condition& condition) {
  std::vector<TypeMember> steps;
  for (const MemberInfo& member : type.members)
    if (condition(member)) steps.emplace_back(type.name, member.name);
  if (type.toComponent && condition(GameObjectMember())) steps.emplace_back(type.name, GameObjectMember().name);
  return steps;
}

// Records each step with the class it is expected on: "offer/title" on UIOffer gives
// UIOffer.offer, then title on the type of `offer`. An unknown name doesn't throw here; the steps
// after it get an empty class name, and the failure comes when the path is followed.
TypeMemberPath::TypeMemberPath(const BoundType& type, std::string_view members) : type(&type) {
  const BoundType* owner = &type;
  for (std::string_view name : Split(members, '/')) {
    if (name.empty()) continue;
    _steps.emplace_back(owner ? owner->name : "", std::string(name));
    const MemberInfo* member = owner ? owner->Find(name) : nullptr;
    owner = member && member->type ? &member->type() : nullptr;
  }
}

std::string TypeMemberPath::ToString() const {
  std::string text = type->name;
  for (const TypeMember& step : _steps) text += "/" + step.Name();
  return text;
}

// Stops at the first absent value and returns it. The test is also what allows GetMemberValue to
// dereference the owner's type.
BoundValue TypeMemberPath::FollowPath(BoundValue value, std::size_t stepCount) const {
  for (std::size_t i = 0; i < stepCount && value; ++i) value = GetMemberValue(value, _steps[i]);
  return value;
}

// Takes the first living component that converts to the type, so an object of a derived class
// matches too.
BoundValue InstancePropertyPath::ComponentOn(const Object& root) const {
  if (!type->fromComponent) return {};
  for (const auto& component : root.RawComponents())
    if (void* found = component->IsAlive() ? type->fromComponent(*component) : nullptr) return {type, found};
  return {};
}

void InstancePropertyPath::SetValue(const Object& root, const BoundValue& value) const {
  // Must precede the subtraction below, which would wrap around for zero steps.
  if (_steps.empty()) throw std::invalid_argument("the path names no member");
  // Follows all steps but the last and writes through that one: for "offer/reward/count" it
  // reaches `reward`, then sets `count`.
  BoundValue owner = FollowPath(ComponentOn(root), _steps.size() - 1);
  if (!owner) throw std::invalid_argument("the owner of the member is absent");
  SetMemberValue(owner, _steps.back(), value);
}

// Gives the method's path with its parameter types, as in "UIShop/Rename(string,string)" for a
// method taking two strings.
std::string StaticMethodPath::SelectionString() const {
  std::string parameters;
  for (MemberInfo::TypeOf parameter : GetParameters()) parameters += (parameters.empty() ? "" : ",") + parameter().name;
  return fmt::format("{}({})", ToString(), parameters);
}

void StaticMethodPath::Invoke(const std::vector<BoundValue>& args) const {
  BoundValue screen = type->instance();
  if (!screen) throw std::invalid_argument(fmt::format("there is no {}", type->name));
  // The count is compared because the stored call reads arguments by position and would ignore
  // extra ones.
  if (args.size() != GetParameters().size())
    throw std::invalid_argument(fmt::format("{} got {} arguments", SelectionString(), args.size()));
  _steps.back().Info().call(screen.at, args);
}

// A first word that names a component type selects that component; any other path is taken as a
// member of the nearest node's value, so "count" becomes "Value/count" on DataBindingNode. The
// search begins at `from` itself and climbs through the parents, and the first object with a
// matching component wins.
InstanceMemberReference InstanceMemberReference::Parse(Object& from, std::string_view path) {
  std::size_t slash = std::min(path.find('/'), path.size());
  const BoundType* named = BoundTypes::Find(path.substr(0, slash));
  InstancePropertyPath members =
      named && named->fromComponent ? InstancePropertyPath(*named, path.substr(slash))
                                    : InstancePropertyPath(DataBindingNode::Bindables(), fmt::format("Value/{}", path));
  for (Object* object = &from; object; object = object->Parent())
    if (members.ComponentOn(*object)) return {object, members};
  throw std::invalid_argument(fmt::format("there is no {} around {}", members.Type().name, from.name));
}

BoundValue InstanceMemberReference::GetValue() const {
  if (!IsSet()) return {};
  BoundValue value = MemberPath->GetValue(*Source);
  // An index of -1 means the whole value. An absent list stays absent, but an index outside a
  // present one throws.
  return listIndex == -1 || !value ? value : value.Element(listIndex);
}

void InstanceMemberReference::SetValue(const BoundValue& value) const {
  if (MemberPath) MemberPath->SetValue(*Source, value);
}

StaticMethodReference StaticMethodReference::Parse(Object& from, std::string_view call) {
  std::size_t bracket = std::min(call.find('('), call.size());
  std::string_view name = call.substr(0, bracket);
  // Only the names are compared, not the parameters, so the first of several overloads is taken.
  auto found = std::ranges::find_if(Methods(), [name](const StaticMethodPath& method) {
    return name == method.Type().name + "/" + method.Steps().back().Name();
  });
  if (found == Methods().end()) throw std::invalid_argument(fmt::format("Failed to find method {}", name));

  StaticMethodReference reference{static_cast<int>(found - Methods().begin())};
  // Needs at least one character between the brackets. In "UIShop/Buy(id)" the bracket is at 10
  // and the size is 14, so 14 - 10 - 2 = 2 characters, "id", are cut out; "UIShop/Close()" and
  // "UIShop/Close" both give no arguments.
  if (bracket + 2 < call.size())
    for (std::string_view argument : Split(call.substr(bracket + 1, call.size() - bracket - 2), ','))
      reference.ArgumentPaths.push_back(InstanceMemberReference::Parse(from, argument));
  return reference;
}

const StaticMethodPath* StaticMethodReference::MethodPath() const {
  return selectedPath == -1 ? nullptr : &Methods().at(selectedPath);
}

void StaticMethodReference::Invoke() const {
  if (!MethodPath()) return;
  std::vector<BoundValue> values;
  // Arguments are read at the moment of the call, so they carry the current data and not what was
  // there at parsing.
  for (const InstanceMemberReference& argument : ArgumentPaths) values.push_back(argument.GetValue());
  MethodPath()->Invoke(values);
}
