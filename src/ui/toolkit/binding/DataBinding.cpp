/*
 * Moves values from screens to widgets and taps to screen methods, using the member paths parsed
 * from layout strings. A DataBinding reads its layout once, subscribes if it waits for a trigger,
 * then copies; later copies come from frames or from the trigger. A DataBindingNode offers its own
 * source as `Value` and passes updates of the source's object on to its own trigger. DataBinding
 * reports errors from parsing and copying to the console, while MethodBinding lets them through to
 * its caller.
 */
#include "ui/toolkit/binding/DataBinding.h"

#include <stdexcept>

#include <fmt/format.h>

#include "base/Lines.h"
#include "engine/layout/Layout.h"
#include "engine/layout/LayoutWords.h"
#include "engine/system/Console.h"
#include "engine/widgets/Sprite.h"

LAYOUT_COMPONENT(DataBindingUpdateTrigger)
LAYOUT_COMPONENT(DataBinding)
LAYOUT_COMPONENT(DataBindingNode)
LAYOUT_COMPONENT(MethodBinding)

void DataBinding::OnEnabled() {
  try {
    ReadLayout();
  } catch (const std::exception& error) {
    Report(error);
  }
  // Must follow ReadLayout, which sets both the mode tested here and the source whose object is
  // searched for a trigger.
  CheckTriggerModeAndSubscribeToUpdates();
  SyncValue();
}

/// On an object that was active while it was built, the attributes come after the enabling.
void DataBinding::OnStart() {
  if (!shows.empty() && !Source.MemberPath) OnEnabled();
}

void DataBinding::OnFrame() {
  if (UpdateMode == BindingUpdateMode::OnUpdate) SyncValue();
}

void DataBinding::ReadLayout() {
  // A set `Source.MemberPath` marks the layout as read and also protects a source set by code. It
  // is assigned last, so a failed parse is tried again at the next enabling.
  if (shows.empty() || Source.MemberPath) return;
  if (updates == "frame") UpdateMode = BindingUpdateMode::OnUpdate;
  else if (updates == "trigger") UpdateMode = BindingUpdateMode::UpdateTrigger;
  else if (!updates.empty() && updates != "enable") throw std::invalid_argument("updates: frame, enable or trigger");
  // A slash marks a component member, as in "VUILabel/text"; without one, `as` is an attribute
  // handled by SetAttribute.
  if (as.find('/') != as.npos) Target = InstanceMemberReference::Parse(object(), as);
  Source = InstanceMemberReference::Parse(object(), shows == "." ? "" : shows);
}

void DataBinding::CheckTriggerModeAndSubscribeToUpdates() {
  // The subscription outlasts disabling, so this flag keeps a second enabling from doubling the
  // copies.
  if (UpdateMode != BindingUpdateMode::UpdateTrigger || _subscribed) return;
  if (!UpdateTrigger && Source.Source) UpdateTrigger = Source.Source->GetBelow<DataBindingUpdateTrigger>();
  if (!UpdateTrigger)
    return Console::Warning(
        "DataBinding is set to be updated on trigger but no DataBindingUpdateTrigger have been found on target "
        "object!");
  triggers = UpdateTrigger->UpdateEvent.Subscribe([this] {
    if (IsAlive()) SyncValue();
  });
  _subscribed = true;
}

void DataBinding::SyncValue() {
  if (!Source.IsSet() || (Target.MemberPath && !Target.Source)) return;
  try {
    if (Target.MemberPath) Target.SetValue(Source.GetValue());
    else SetAttribute(Source.GetValue());
  } catch (const std::exception& error) {
    Report(error);
  }
}

void DataBinding::SetAttribute(const BoundValue& value) {
  // Here a value acts as a condition: a count of 0, an empty text or an absent value switches the
  // object off.
  if (as == "active") return object().SetActive(value.HasSomething());
  if (Ref<Sprite> sprite = object().Get<Sprite>(); sprite && as == "art") return sprite->SetArt(value.Text());
  // An absent value leaves other attributes as they are but clears a text, so no stale words
  // remain.
  if (!value && as != "text") return;
  // The reply is empty on success, "?" for an unknown attribute, and otherwise describes what
  // would have been accepted.
  std::string expected = LayoutWords::Set(object(), as, value.Text());
  if (expected == "?") throw std::invalid_argument("there is no such attribute");
  if (!expected.empty()) throw std::invalid_argument(fmt::format("expected {}, not \"{}\"", expected, value.Text()));
}

void DataBinding::Report(const std::exception& error) const {
  auto nameOf = [this](const InstanceMemberReference& end, const std::string& written) {
    return end.IsSet() ? end.Source->name + ":" + end.MemberPath->ToString() : object().name + ":" + written;
  };
  Console::Error(fmt::format("DATA BINDING ERROR when binding from {} to {} -- {}", nameOf(Source, shows),
                             nameOf(Target, as), error.what()));
}

void DataBindingNode::OnEnabled() {
  // The search starts at the parent because this node is itself a DataBindingNode: from its own
  // object, a path such as "reward" would find the node itself and make `Value` depend on itself.
  if (!data.empty() && !Source.MemberPath) Source = InstanceMemberReference::Parse(*object().Parent(), data);
  SubscribeOnUpdates();
}

const BoundType* DataBindingNode::NodeType() const {
  if (!dataType.empty()) return BoundTypes::Find(dataType);
  return SelectedNodeTypeIndex == -1 ? nullptr : GetAvailableTypes().at(SelectedNodeTypeIndex);
}

std::vector<const BoundType*> DataBindingNode::GetAvailableTypes() {
  std::vector<const BoundType*> types = BoundTypes::All();
  std::erase_if(types, [](const BoundType* type) { return !type->isDisplayed; });
  return types;
}

void DataBindingNode::SubscribeOnUpdates() {
  Ref<DataBindingUpdateTrigger> source = Source.Source ? Source.Source->Get<DataBindingUpdateTrigger>() : nullptr;
  // Relaying a trigger to itself would raise the event again from inside its own handler without
  // end.
  if (!source || &source->object() == &object()) return;
  relay = source->UpdateEvent.Subscribe([this] { object().GetOrAdd<DataBindingUpdateTrigger>().TriggerUpdate(); });
}

void MethodBinding::InvokeBoundMethod() {
  if (Methods.empty()) {
    // Built aside so that a call that fails to parse leaves `Methods` empty, and the next tap
    // parses them all again. Spaces separate calls, so none may stand between arguments.
    std::vector<StaticMethodReference> written;
    for (std::string_view call : Split(calls, ' '))
      if (!call.empty()) written.push_back(StaticMethodReference::Parse(object(), call));
    Methods = std::move(written);
  }
  for (const StaticMethodReference& method : Methods) method.Invoke();
}
