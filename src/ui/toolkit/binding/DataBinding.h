#pragma once

#include <string>
#include <vector>

#include "ui/toolkit/binding/MemberPaths.h"

/// What a screen fires after it has changed its data; the bindings that follow it copy their values then.
class DataBindingUpdateTrigger : public Component {
public:
  Event<> UpdateEvent;
  void TriggerUpdate() { UpdateEvent.Raise(); }
};

/// Copies a value of a screen into a widget, so that the screen only keeps its data.
///
///     class UIOffer : public Component {
///     public:
///       OfferData offer;
///       BINDABLE(UIOffer, offer)
///       void Set(OfferData data) { offer = data; object().Get<DataBindingUpdateTrigger>()->TriggerUpdate(); }
///
///     <panel add="DataBindingUpdateTrigger">
///       <label add="DataBinding" shows="UIOffer/offer/title" updates="trigger"/>
///
/// A mistake is a line in the console, and the rest of the screen goes on.
class DataBinding : public Component {
public:
  /// Every mode also copies when the binding is enabled.
  enum class BindingUpdateMode { OnUpdate, OnEnable, UpdateTrigger };

  // What a layout says; code sets the fields below instead.
  std::string shows;        // the source, see `InstanceMemberReference::Parse`
  std::string as = "text";  // an attribute of its object, or a member of a component there: "VUILabel/text"
  std::string updates;      // "frame", "enable" or "trigger"
  FIELDS(DataBinding, shows, as, updates)

  InstanceMemberReference Source, Target;
  BindingUpdateMode UpdateMode = BindingUpdateMode::OnEnable;
  Ref<DataBindingUpdateTrigger> UpdateTrigger;  // none: the first one on or below the source's object

  void OnEnabled() override;
  void OnStart() override;
  void OnFrame() override;

  void SyncValue();
  void CheckTriggerModeAndSubscribeToUpdates();

private:
  void ReadLayout();
  void SetAttribute(const BoundValue& value);
  void Report(const std::exception& error) const;

  bool _subscribed = false;
  Subscription triggers;
};

/// The root of a view that shows one piece of data; the bindings inside name its members without the way to it.
///
///     <object add="DataBindingNode" data="UIOffer/offer/reward">
///       <label add="DataBinding" shows="count" updates="trigger"/>
class DataBindingNode : public Component {
public:
  std::string data;      // the source, as a layout says it
  std::string dataType;  // the name of its class; only for listing what can be bound
  int SelectedNodeTypeIndex = -1;
  FIELDS(DataBindingNode, data, dataType, SelectedNodeTypeIndex)
  BINDABLE(DataBindingNode, Value)

  InstanceMemberReference Source;

  void OnCreated() override { object().GetOrAdd<DataBindingUpdateTrigger>(); }
  void OnEnabled() override;
  void OnDisabled() override { relay.End(); }

  BoundValue Value() const { return Source.GetValue(); }
  /// Null when none is chosen.
  const BoundType* NodeType() const;
  void SetNodeType(const BoundType& type) { dataType = type.name; }
  static std::vector<const BoundType*> GetAvailableTypes();
  /// Every update of the source's object also fires the trigger of this one.
  void SubscribeOnUpdates();

private:
  Subscription relay;
};

/// Lets a tap call methods of screens that exist once, with bound values as arguments.
///
///     <button add="MethodBinding" calls="UIShop/Buy(id) UIShop/Close" tap="InvokeBoundMethod"/>
class MethodBinding : public Component {
public:
  std::string calls;
  FIELDS(MethodBinding, calls, InvokeBoundMethod)

  std::vector<StaticMethodReference> Methods;

  /// In their order; an error stops the rest and reaches the caller.
  void InvokeBoundMethod();
};
