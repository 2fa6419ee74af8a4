#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "base/Event.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"

/// Something to choose in a combo box; each list of things makes a class of its own.
struct ComboBoxDataBase {
  virtual ~ComboBoxDataBase() = default;
  virtual std::string SortName() const { return ""; }
  virtual int SortId() const { return 0; }
};
using ComboBoxItem = std::shared_ptr<const ComboBoxDataBase>;

/// One thing as it looks in the list and, once chosen, in the box. Its object has a widget.
class ComboBoxElementBase : public Component {
public:
  ComboBoxItem ComboBoxData;
  Widget& GetWidget() const;
};

/// Draws the things of a combo box.
struct IComboBoxView {
  virtual ~IComboBoxView() = default;
  virtual ComboBoxElementBase& GetView(const ComboBoxItem& data, Object& parent) = 0;
};

/// A box that shows the chosen one of several things; a tap opens the list of all of them below it.
class UIComboBox : public Component {
public:
  Event<UIComboBox&, const ComboBoxItem&> OnChange;
  std::string backgroundSprite = "frames/list";
  float indentX = 4, indentY = 4;  // room around each thing
  FIELDS(UIComboBox, backgroundSprite, indentX, indentY)

  void Set(const std::vector<ComboBoxItem>& datas, IComboBoxView& view);
  const std::vector<ComboBoxItem>& Items() const { return items; }
  ComboBoxItem SelectedItem() const { return _selectedItem ? _selectedItem->ComboBoxData : nullptr; }
  /// None empties the box.
  void SelectItem(const ComboBoxItem& item);
  template <class Wanted>
  void SelectFirst(Wanted wanted) {
    for (const ComboBoxItem& item : std::vector(items))
      if (wanted(*item)) return SelectItem(item);
    SelectItem(nullptr);
  }

  void AddItem(ComboBoxItem item) { items.push_back(std::move(item)); }
  void RemoveItem(const ComboBoxItem& item) { std::erase(items, item); }
  void Clear();
  /// Equal ones keep their order.
  template <class Key>
  void SortBy(Key key) {
    std::multimap<decltype(key(*items.front())), ComboBoxItem> sorted;
    for (const ComboBoxItem& item : items) sorted.emplace(key(*item), item);
    items.clear();
    for (const auto& [order, item] : sorted) items.push_back(item);
  }

  /// A thing of the open list is chosen as soon as the finger is down on it.
  void OnItemPress(const ComboBoxItem& item, bool isPressed);

  void Show();
  void Close();
  bool IsOpen() const { return static_cast<bool>(dropList); }

  void OnCreated() override { object().GetOrAdd<Collider>(); }
  void OnTap() override { Show(); }
  void OnSelect(bool isSelected) override;
  void OnDisabled() override { Close(); }

private:
  void BuildList();
  ComboBoxElementBase& InstantiateComboBoxElement(const ComboBoxItem& item, Object& parent);
  /// The box grows with what it has to show and never shrinks.
  void SetSizeByElement(const ComboBoxElementBase& element, Vec2 indent);

  static inline Ref<UIComboBox> Current;
  std::vector<ComboBoxItem> items;
  IComboBoxView* view = nullptr;
  Ref<ComboBoxElementBase> _selectedItem;
  Ref<Object> dropList;
};

enum class SortBy { None, Name, Id };

namespace UIComboBoxExtensions {
void SetDataByView(UIComboBox& comboBox, const std::vector<ComboBoxItem>& data, IComboBoxView& view,
                   SortBy sort = SortBy::None);
void UpdateCBByTypeId(UIComboBox& cb, int id);
/// The cheap variant of a price has the number before it.
void UpdateCBBySaleId(UIComboBox& cb, int id, bool cheap = false);
}  // namespace UIComboBoxExtensions
