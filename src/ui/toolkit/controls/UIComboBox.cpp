/*
 * Shows the chosen item inside the box and, on a tap, lists all items in a panel of their own. Set
 * stores the items and the view that draws them; both the box and the list then get their elements
 * from that view. A press on a row goes through ItemPress to SelectItem, which replaces the shown
 * element and raises OnChange. Set has to come before any selection, since without a view
 * SelectItem only empties the box. Current is shared by all boxes, so that opening one list can
 * close another's.
 */
#include "ui/toolkit/controls/UIComboBox.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/layout/Layout.h"
#include "engine/widgets/Touch.h"

LAYOUT_COMPONENT(UIComboBox)

namespace {

constexpr int kDropListDepth = 1000000;

/// Tells a box which thing of its list was touched.
class ItemPress : public Component {
public:
  Ref<UIComboBox> box;
  ComboBoxItem item;
  void OnPress(bool pressed) override {
    if (box) box->OnItemPress(item, pressed);
  }
};

/// Puts the upper left corner of a widget somewhere, wherever its pivot is.
void PlaceTopLeft(Widget& widget, Vec2 corner) {
  // An area with left -50 and top 20, put at corner (10, -12), gives the position (60, -32).
  Area area = widget.LocalArea();
  widget.object().position = {corner.x - area.left, corner.y - area.top};
}

}  // namespace

Widget& ComboBoxElementBase::GetWidget() const {
  if (Widget* widget = object().widget()) return *widget;
  throw std::logic_error("ComboBoxElementBase " + object().name + " requires Widget Component");
}

void UIComboBox::Set(const std::vector<ComboBoxItem>& datas, IComboBoxView& newView) {
  Clear();
  // Kept by address, so the view has to live as long as the box may still draw with it.
  view = &newView;
  items = datas;
  if (items.empty()) return;
  // Built only to be measured: the box grows to the first item's size plus the indents, and the
  // element is destroyed again.
  ComboBoxElementBase& first = view->GetView(items.front(), object());
  SetSizeByElement(first, {indentX, indentY});
  first.object().Destroy();
}

void UIComboBox::Clear() {
  items.clear();
  SelectItem(nullptr);
}

ComboBoxElementBase& UIComboBox::InstantiateComboBoxElement(const ComboBoxItem& item, Object& parent) {
  ComboBoxElementBase& element = view->GetView(item, parent);
  element.ComboBoxData = item;
  return element;
}

void UIComboBox::OnItemPress(const ComboBoxItem& item, bool isPressed) {
  if (isPressed) SelectItem(item);
}

void UIComboBox::SelectItem(const ComboBoxItem& item) {
  if (_selectedItem) _selectedItem->object().Destroy();
  _selectedItem = nullptr;
  // An empty item ends here, so emptying the box raises no OnChange.
  if (!item || !view) return;
  _selectedItem = InstantiateComboBoxElement(item, object());
  OnChange.Raise(*this, item);
  if (!_selectedItem) return;  // somebody chose something else meanwhile
  Object& shown = _selectedItem->object();
  shown.SetActive(true);
  shown.position = {};
  // Taps have to reach the box's own collider, not those of the element shown in it.
  for (const Ref<Collider>& collider : shown.GetAllBelow<Collider>()) collider->SetEnabled(false);
  SetSizeByElement(*_selectedItem, {});
}

void UIComboBox::SetSizeByElement(const ComboBoxElementBase& element, Vec2 indent) {
  Widget* box = object().widget();
  if (!box) return;
  const Widget& widget = element.GetWidget();
  // A box 100 wide with an element of 120 and an indent of 4 becomes 128 wide; a later element of
  // 90 leaves it at 128.
  box->SetSize(std::max(box->Width(), widget.Width() + 2 * static_cast<int>(indent.x)),
               std::max(box->Height(), widget.Height() + 2 * static_cast<int>(indent.y)));
}

void UIComboBox::Show() {
  // A second tap on the box comes here with its list still open, and OnSelect then decides whether
  // to close it.
  if (!IsActive() || dropList || items.empty()) return OnSelect(false);
  // Close acts only for the box in Current, so the other list has to go before Current changes.
  if (Current && Current != this) Current->Close();
  Current = this;
  BuildList();
}

void UIComboBox::BuildList() {
  if (backgroundSprite.empty()) throw std::logic_error(object().name + " backgroundSprite не найден");
  Ref<UIRoot> root = UIRoot::First();
  Vec2 corner;
  if (auto bounds = ContentBounds(object())) corner = object().ToWorld({bounds->left, bounds->bottom});

  dropList = root ? root->object().AddChild("DropList") : object().AddChild("DropList");
  dropList->Add<Panel>().depth = kDropListDepth;
  Sprite& background = dropList->AddChild("background").Add<Sprite>();
  background.pivot = Pivot::TopLeft;
  background.SetArt(backgroundSprite);
  auto border = static_cast<float>(background.border.bottom), left = static_cast<float>(background.border.left);
  background.object().position = {0, 2 * border};

  // Leaves one border above the rows and one below. With a border of 10 and two rows of 30, the
  // rows start at 10 and -20 and end at -50, while the background reaches from 20 down to 20 - 80
  // = -60.
  float height = 2 * border, y = border, needed = 0;
  int width = 0;
  for (std::size_t i = 0; i < items.size(); ++i) {
    ComboBoxElementBase& element = InstantiateComboBoxElement(items[i], *dropList);
    element.object().name = std::to_string(i);
    Widget& widget = element.GetWidget();
    needed += static_cast<float>(widget.Height()) + indentY;
    widget.SetSize(widget.Width() + 2 * static_cast<int>(indentX), widget.Height() + 2 * static_cast<int>(indentY));
    for (const Ref<Widget>& part : element.object().GetAllBelow<Widget>()) part->depth += background.depth + 5;
    PlaceTopLeft(widget, {left, y});
    element.object().SetActive(true);
    element.object().GetOrAdd<Collider>();
    auto& press = element.object().Add<ItemPress>();
    press.box = this;
    press.item = items[i];
    width = std::max(width, widget.Width());
    height += static_cast<float>(widget.Height());
    y -= static_cast<float>(widget.Height());
  }
  background.SetSize(width + 2 * static_cast<int>(left), static_cast<int>(std::lround(height)));
  // Without a root the list stays a child of the box, neither scaled nor moved.
  if (!root) return;

  float fit = needed > root->ActiveHeight() ? root->ActiveHeight() / needed : 1;
  dropList->scale = {fit, fit};
  dropList->SetWorldPosition(corner);
  // A box far down opens upward as far as it must.
  float bottom = dropList->position.y + (2 * border - height) * fit, end = root->ScreenArea().bottom;
  // A bottom at -260 with the screen ending at -240 lifts the list by 20.
  if (bottom < end) dropList->position.y += end - bottom;
}

void UIComboBox::Close() {
  if (!dropList || Current != this) return;
  dropList->Destroy();
  dropList = nullptr;
  Current = nullptr;
}

void UIComboBox::OnSelect(bool isSelected) {
  if (isSelected) return;
  Ref<Object> selected = Touch::Selected();
  // Touching a row takes the selection away from the box; closing the list then would destroy the
  // row that is being pressed.
  if (selected && dropList && selected->IsBelow(*dropList)) return;
  Close();
}

void UIComboBoxExtensions::SetDataByView(UIComboBox& comboBox, const std::vector<ComboBoxItem>& data,
                                         IComboBoxView& view, SortBy sort) {
  comboBox.Set(data, view);
  if (sort == SortBy::Name) comboBox.SortBy([](const ComboBoxDataBase& item) { return item.SortName(); });
  if (sort == SortBy::Id) comboBox.SortBy([](const ComboBoxDataBase& item) { return item.SortId(); });
}

void UIComboBoxExtensions::UpdateCBByTypeId(UIComboBox& cb, int id) {
  cb.SelectFirst([id](const ComboBoxDataBase& item) { return item.SortId() == id; });
}

void UIComboBoxExtensions::UpdateCBBySaleId(UIComboBox& cb, int id, bool cheap) {
  // Id 12 with cheap set looks for the item whose SortId is 11; when none has it, the box is
  // emptied.
  UpdateCBByTypeId(cb, cheap ? id - 1 : id);
}
