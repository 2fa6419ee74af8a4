#pragma once

#include <vector>

#include "app/hud/FlyingResource.h"
#include "cards/upgrades/views/InventoryViews.h"
#include "engine/widgets/Scroll.h"
#include "ui/text/VUILabel.h"

/// The tiles that are chosen for scrapping. It tells of every change.
class ScanUrls {
public:
  Event<> AddEvent, RemoveEvent;

  /// Nothing happens to one that is in it already.
  void Add(const Ref<UIItem>& item);
  void Remove(const Ref<UIItem>& item);
  void RemoveAll(const std::function<bool(const Ref<UIItem>&)>& match);
  void Cleare();
  /// These in place of its own, each once.
  void Convert(const std::vector<Ref<UIItem>>& others);
  const std::vector<Ref<UIItem>>& Items() const { return items; }

private:
  std::vector<Ref<UIItem>> items;
};

/// A switch that chooses all items of two grades of coolness.
class UIParseMenuItem : public Component {
public:
  Ref<Object> _activeBack, _deactiveBack;
  Ref<Sprite> _icon;
  FIELDS(UIParseMenuItem, _activeBack, _deactiveBack, _icon, OnClick)

  void Init(int coolness);
  ToggleState State() const { return _activeBack->IsActive() ? ToggleState::Selected : ToggleState::NotSelected; }
  void SetState(ToggleState state);
  void ChangeState();
  void OnClick() { ChangeState(); }

private:
  int Coolness = 0;  // the lower one
};

enum class ParseMenuState { Active, Deactivate };

/// The bar that rises under the items to scrap many stacks at once.
class UIItemParseMenu : public Component {
public:
  Ref<Grid> _uiGrid;
  Ref<Button> item_parse_btn;
  Ref<VUILabel> vuilabel_price;
  Ref<FlyingResource> flying_silver;
  Ref<TweenPosition> _tweenPosition;
  FIELDS(UIItemParseMenu, _uiGrid, item_parse_btn, vuilabel_price, flying_silver, _tweenPosition, OnParse)

  ScanUrls _selectedItemList;

  void OnCreated() override;

  /// The tiles of the items' tab.
  void Init(std::vector<Ref<UIItem>> items);
  ParseMenuState State() const { return _state; }
  void SetState(ParseMenuState state);
  void ChangeState();
  void ForceClose();
  void ResetItemState();

  /// After a tile was switched.
  void OnItemChangeState(const Ref<UIItem>& item);
  void UpdateItemState(const Ref<UIItem>& item) { OnItemChangeState(item); }
  void UpdateActiveIcon(int coolness, ToggleState state) { OnItemsMenuChangeState(coolness, state); }
  void OnItemsMenuChangeState(int coolness, ToggleState state);
  void UpdateActiveButton(bool isItemSelected) { item_parse_btn->SetActive(isItemSelected); }
  void OfferChosen();
  int CalculateSilverSum() const;
  void LabelUpdate();
  void OnParse();
  void FlySilverAnimation();

private:
  /// The chosen stacks that are on the screen.
  std::vector<ItemData::ShortData> Chosen() const;

  std::vector<Ref<UIItem>> _slots;
  std::vector<Ref<UIParseMenuItem>> _icons;
  ParseMenuState _state = ParseMenuState::Deactivate;
};
