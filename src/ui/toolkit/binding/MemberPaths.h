#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "ui/toolkit/binding/Bindable.h"

/// One step of a path: a member by its name and the name of its class. Mistakes throw, with both names.
class TypeMember {
public:
  using Condition = std::function<bool(const MemberInfo&)>;

  TypeMember(std::string className, std::string memberName)
      : _parentClassFullName(std::move(className)), _memberName(std::move(memberName)) {}

  const std::string& Name() const { return _memberName; }
  const std::string& SerializedName() const { return _memberName; }
  const MemberInfo& Info() const;
  const BoundType& ReturnType() const;
  std::vector<TypeMember> GetChildMembers(const Condition& condition) const {
    return GetChildMembers(ReturnType(), condition);
  }
  bool IsLeaf(const Condition& condition) const { return GetChildMembers(condition).empty(); }

  /// Every component has the member "gameObject" beside its own.
  static std::vector<TypeMember> GetChildMembers(const BoundType& type, const Condition& condition);
  /// The names of its class and of itself; both empty when there is no such member.
  static std::pair<std::string, std::string> Serialize(const TypeMember& m);
  /// None for an unknown name.
  static const BoundType* DeserializeType(std::string_view typeFullName) { return BoundTypes::Find(typeFullName); }
  static const MemberInfo& Deserialize(const BoundType& type, std::string_view memberName);

private:
  std::string _parentClassFullName, _memberName;
};

/// A class and the members that lead from it to a value or a method: "UIShop/offer/price".
class TypeMemberPath {
public:
  TypeMemberPath(const BoundType& type, std::vector<TypeMember> steps) : type(&type), _steps(std::move(steps)) {}
  /// `members` as "offer/price".
  TypeMemberPath(const BoundType& type, std::string_view members);

  const BoundType& Type() const { return *type; }
  const std::vector<TypeMember>& Steps() const { return _steps; }
  std::string ToString() const;

protected:
  /// Absent as soon as a value on the way is.
  BoundValue FollowPath(BoundValue root, std::size_t stepCount) const;

  const BoundType* type;
  std::vector<TypeMember> _steps;
};

/// A path that starts at a component of whatever object it is given.
class InstancePropertyPath : public TypeMemberPath {
public:
  using TypeMemberPath::TypeMemberPath;

  const BoundType& TargetType() const { return _steps.empty() ? *type : _steps.back().ReturnType(); }
  std::string SelectionString() const { return ToString(); }
  /// Absent when the object has no such component.
  BoundValue ComponentOn(const Object& root) const;
  BoundValue GetValue(const Object& root) const { return FollowPath(ComponentOn(root), _steps.size()); }
  /// A flag that is written into a member which holds an object shows or hides that object.
  void SetValue(const Object& root, const BoundValue& value) const;
};

/// A method of a screen that exists once: "UIShop/Instance/Buy".
class StaticMethodPath : public TypeMemberPath {
public:
  StaticMethodPath(const BoundType& type, const std::string& method)
      : TypeMemberPath(type, {{type.name, "Instance"}, {type.name, method}}) {}

  const std::vector<MemberInfo::TypeOf>& GetParameters() const { return _steps.back().Info().parameters; }
  /// With the types of its parameters: "UIShop/Instance/Buy(int)".
  std::string SelectionString() const;
  void Invoke(const std::vector<BoundValue>& args) const;
};

/// A path with the object that it starts from; with a list index, one element of the list that it leads to.
struct InstanceMemberReference {
  Ref<Object> Source;
  std::optional<InstancePropertyPath> MemberPath;
  int listIndex = -1;

  /// As a layout writes it. "UIGoblinCamp/ShowCamp" starts at the nearest `UIGoblinCamp` at or above an object; a path
  /// that begins with no class, at what the nearest `DataBindingNode` shows. Throws when there is neither.
  static InstanceMemberReference Parse(Object& from, std::string_view path);

  bool IsSet() const { return Source && MemberPath; }
  InstanceMemberReference Element(int index) const { return {Source, MemberPath, index}; }
  BoundValue GetValue() const;
  /// Writes the member itself, whatever the list index.
  void SetValue(const BoundValue& value) const;
  const BoundType* GetTargetType() const { return MemberPath ? &MemberPath->TargetType() : nullptr; }
};

/// A method by its place in `TypeTreeBuilder::BuildSingletonMethodsTree`, and where its arguments come from.
struct StaticMethodReference {
  int selectedPath = -1;
  std::vector<InstanceMemberReference> ArgumentPaths;

  /// As a layout writes it: "UIShop/Buy(UIShop/offer/id)". Throws for a method that isn't there.
  static StaticMethodReference Parse(Object& from, std::string_view call);

  /// Null while none is selected.
  const StaticMethodPath* MethodPath() const;
  void Invoke() const;
};
