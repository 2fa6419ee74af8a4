/*
 * Flattens described types into lists of paths. For an object, TypeOf matches each component to a
 * described class, and Walk goes down its members, adding a path for each one the filter accepts.
 * The method list comes straight from the described types that have an instance.
 * StaticMethodReference picks a method by its place in that list, so the order of types and
 * members matters here.
 */
#include "ui/toolkit/binding/TypeTreeBuilder.h"

#include "ui/toolkit/binding/DataBinding.h"

namespace {

constexpr int kMostSteps = 4;

/// The component's own class if that is described, else a class above it.
const BoundType* TypeOf(Component& component) {
  // An exact match returns at once. Otherwise the matching class with the most members wins, and a
  // tie keeps the first one found.
  const BoundType* best = nullptr;
  for (const BoundType* type : BoundTypes::All()) {
    if (!type->fromComponent || !type->fromComponent(component)) continue;
    if (*type->id == typeid(component)) return type;
    if (!best || type->members.size() > best->members.size()) best = type;
  }
  return best;
}

struct Walk {
  const BoundType& componentType;
  const BoundType* nodeType;  // what "Value" holds, when the component is a node
  const TypeTreeBuilder::MemberFilter& filter;
  std::vector<InstancePropertyPath>& found;
  std::vector<TypeMember> path;

  // The shared path is the stack of the recursion: its length is the depth, each found entry gets
  // a copy of it, and the pop restores it for the next member.
  void Visit(const BoundType& type) {
    int depth = static_cast<int>(path.size());
    auto members = TypeMember::GetChildMembers(type, [&](const MemberInfo& member) { return filter(member, depth); });
    for (auto member = members.rbegin(); member != members.rend(); ++member) {
      path.push_back(*member);
      found.emplace_back(componentType, path);
      // The declared type of a node's "Value" is passed over for what the node really holds.
      // Elsewhere the limit ends the descent, even where types lead back to themselves: at depth 3
      // the fourth step is listed but not entered.
      if (depth == 0 && nodeType && member->Name() == "Value") Visit(*nodeType);
      else if (depth + 1 < kMostSteps && member->Info().type) Visit(member->ReturnType());
      path.pop_back();
    }
  }
};

}  // namespace

std::vector<InstancePropertyPath> TypeTreeBuilder::BuildInstancePropertyTree(const Object& source) {
  return BuildInstanceMemberTree(
      source, [](const MemberInfo& member, int depth) { return member.type && (member.isBindable || depth < 2); });
}

std::vector<InstancePropertyPath> TypeTreeBuilder::BuildInstanceMemberTree(const Object& source,
                                                                           const MemberFilter& memberFilter) {
  std::vector<InstancePropertyPath> found;
  for (const Ref<Component>& component : source.GetAll<Component>()) {
    const BoundType* type = TypeOf(*component);
    auto* node = dynamic_cast<DataBindingNode*>(component.get());
    if (type) Walk{*type, node ? node->NodeType() : nullptr, memberFilter, found}.Visit(*type);
  }
  return found;
}

std::vector<StaticMethodPath> TypeTreeBuilder::BuildSingletonMethodsTree() {
  std::vector<StaticMethodPath> methods;
  for (const BoundType* type : BoundTypes::All())
    for (const MemberInfo& member : type->members)
      if (type->instance && member.call) methods.emplace_back(*type, member.name);
  return methods;
}
