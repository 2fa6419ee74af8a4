#include "ui/toolkit/binding/DataBinding.h"

#include <stdexcept>

#include "engine/layout/Layout.h"
#include "engine/layout/LayoutWords.h"
#include "engine/system/Console.h"
#include "ui/toolkit/lists/VerticalLayout.h"

LAYOUT_COMPONENT(DataBindingNode)
LAYOUT_COMPONENT(DataBinding)
LAYOUT_COMPONENT(UIList)

BoundValue BoundValue::At(std::string_view path) const {
  if (path.empty()) return *this;
  if (!member) return {};
  std::size_t end = std::min(path.find('/'), path.size());
  return member(path.substr(0, end)).At(path.substr(std::min(end + 1, path.size())));
}

void DataBindingNode::Show(BoundValue newValue, std::shared_ptr<const void> owner) {
  value = std::move(newValue);
  kept = std::move(owner);
  TriggerUpdate();
}

void DataBindingNode::TriggerUpdate() {
  for (Ref<BoundComponent>& bound : object().GetAllBelow<BoundComponent>())
    if (bound && bound->object().GetAbove<DataBindingNode>() == this) bound->Update(*this);
}

void BoundComponent::Update(const DataBindingNode& node) {
  try {
    Take(node.Value().At(shows), node);
  } catch (const std::exception& error) {
    Console::Error(fmt::format("DATA BINDING ERROR when binding from {}:{} to {}:{} -- {}", node.object().name, shows,
                               object().name, Target(), error.what()));
  }
}

void DataBinding::Take(const BoundValue& value, const DataBindingNode&) {
  std::string text = as == "active" ? Bind(value.HasSomething()).text : value.text;
  std::string expected = LayoutWords::Set(object(), as, text);
  if (expected == "?") throw std::invalid_argument("there is no such attribute");
  if (!expected.empty()) throw std::invalid_argument(fmt::format("expected {}, not \"{}\"", expected, text));
}

/// Rows are built only while the list is there to be seen.
void UIList::OnEnabled() {
  if (Ref<DataBindingNode> node = object().GetAbove<DataBindingNode>(); node && node->Owner()) Update(*node);
}

void UIList::Take(const BoundValue& value, const DataBindingNode& node) {
  if (value.text != "" || value.member) throw std::invalid_argument("that is no list");
  StopRoutines();
  for (int i = value.count; i < std::ssize(rows); ++i)
    if (rows[i]) rows[i]->object().SetActive(false);
  CreateElementViews(value, node.Owner());
}

Routine UIList::CreateElementViews(BoundValue list, std::shared_ptr<const void> owner) {
  for (int i = 0; i < list.count; ++i) {
    bool isNew = i >= std::ssize(rows);
    if (isNew) rows.push_back(Layout::Make<DataBindingNode>(object(), layout, row));
    rows[i]->object().SetActive(true);
    rows[i]->Show(list.element(i), owner);
    if (isNew && BatchInitElementCount > 0 && (i + 1) % BatchInitElementCount == 0) co_await NextFrame();
  }
  if (Ref<VerticalLayout> stack = object().Get<VerticalLayout>()) {
    stack->InitLayoutFromScene();
    stack->Align();
  }
}
