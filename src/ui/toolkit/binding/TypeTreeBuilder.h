#pragma once

#include <functional>
#include <vector>

#include "ui/toolkit/binding/MemberPaths.h"

/// Lists what a layout can bind to: the values of an object, and the methods of the screens that exist once.
namespace TypeTreeBuilder {

/// `depth` is 0 for a component's own members.
using MemberFilter = std::function<bool(const MemberInfo& member, int depth)>;

/// Members named by `BINDABLE` at any depth, the engine's own in the first two steps.
std::vector<InstancePropertyPath> BuildInstancePropertyTree(const Object& source);
/// Paths of up to four steps: depth first, each level from its last member to its first.
std::vector<InstancePropertyPath> BuildInstanceMemberTree(const Object& source, const MemberFilter& memberFilter);
std::vector<StaticMethodPath> BuildSingletonMethodsTree();

}  // namespace TypeTreeBuilder
