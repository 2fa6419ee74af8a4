#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Routine.h"
#include "ui/toolkit/binding/Bindable.h"

/// Shows a piece of data: what is below it in the layout says itself what it takes from it.
///
///     struct PromoData {
///       std::string title;
///       bool isNew = false;
///       BINDABLE(PromoData, title, isNew)
///     };
///
///     <object name="promo" add="DataBindingNode">
///       <label  add="DataBinding" shows="title"/>
///       <sprite add="DataBinding" shows="isNew" as="active" art="icons/sale"/>
///
///     promo->Show(PromoData(answer));
class DataBindingNode : public Component {
public:
  template <class T>
  void Show(T data) {
    auto kept = std::make_shared<const T>(std::move(data));
    Show(Bind(*kept), kept);
  }
  /// `owner` keeps alive what the value refers to.
  void Show(BoundValue newValue, std::shared_ptr<const void> owner);
  void TriggerUpdate();

  const BoundValue& Value() const { return value; }
  const std::shared_ptr<const void>& Owner() const { return kept; }

private:
  BoundValue value;
  std::shared_ptr<const void> kept;
};

/// Something that takes its share of what the node around it shows.
class BoundComponent : public Component {
public:
  std::string shows;  // "reward/count"; empty: the data itself
  /// Never throws: a mistake is a line in the console, and the rest of the screen goes on.
  void Update(const DataBindingNode& node);

protected:
  virtual void Take(const BoundValue& value, const DataBindingNode& node) = 0;
  virtual std::string Target() const = 0;
};

/// Puts a value into an attribute of its object, any that a layout file could set. `as="active"` shows the object when
/// there is something.
class DataBinding : public BoundComponent {
public:
  std::string as = "text";
  FIELDS(DataBinding, shows, as)

protected:
  void Take(const BoundValue& value, const DataBindingNode& node) override;
  std::string Target() const override { return as; }
};

/// Shows a list: one row for each element, a few in a frame. Each row is a template of a layout and a node of its own.
class UIList : public BoundComponent {
public:
  std::string layout, row;
  int BatchInitElementCount = 5;
  FIELDS(UIList, shows, layout, row, BatchInitElementCount)

protected:
  void Take(const BoundValue& value, const DataBindingNode& node) override;
  std::string Target() const override { return "rows"; }
  void OnEnabled() override;

private:
  Routine CreateElementViews(BoundValue list, std::shared_ptr<const void> owner);
  std::vector<Ref<DataBindingNode>> rows;
};
