#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"

/// One tab with its two looks and the page that belongs to it.
class TabButton : public Component {
public:
  Ref<Button> SelectTabButton;
  std::string SelectedButtonSprite;  // the art of its own picture while it is chosen; may be none
  Ref<Object> SelectedButtonLook, DeselectedButtonLook;
  std::vector<Ref<Object>> EnableOnTabSelect;
  std::string pages;  // their names, as a layout says them
  std::vector<std::function<void(int tab)>> OnTabSelect;
  std::vector<std::function<void()>> OnTabDeselect;
  FIELDS(TabButton, SelectTabButton, SelectedButtonSprite, SelectedButtonLook, DeselectedButtonLook, pages)

  void SetButtonSelection(bool select, int buttonIndex);
  /// Its picture and its pages alone.
  void ShowSelection(bool select);
  void OnCreated() override;

private:
  Ref<Sprite> _spriteComponent;
  std::string _defaultSprite;
};

/// Tabs of which one is chosen: the starting tab, until the player picks one.
class TabsController : public Component {
public:
  std::vector<Ref<TabButton>> Tabs;
  int StartingTab = 0;
  FIELDS(TabsController, Tabs, StartingTab)

  void SelectTab(int num);
  /// Another starting tab may hold by now.
  void ShowSelection();
  int SelectedTab() const { return _selectedTab.value_or(StartingTab); }
  void OnStart() override;

private:
  void Select(int num);

  std::optional<int> _selectedTab;
};
