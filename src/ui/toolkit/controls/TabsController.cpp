/*
 * Ties tab buttons to the pages they show. SelectTab stores the number, and Select passes it to
 * each tab, which changes its look and runs its actions. ShowSelection renews the look alone, for
 * the stored number.
 */
#include "ui/toolkit/controls/TabsController.h"

#include "engine/layout/Layout.h"
#include "ui/toolkit/objects/GameTools.h"
#include "ui/toolkit/objects/Neighbours.h"

LAYOUT_COMPONENT(TabButton)
LAYOUT_COMPONENT(TabsController)

void TabButton::OnCreated() {
  _spriteComponent = object().Get<Sprite>();
  if (_spriteComponent) _defaultSprite = _spriteComponent->Art();
}

// Deselect actions run before this tab's look and pages change, select actions after, so the
// latter find the pages already switched.
void TabButton::SetButtonSelection(bool select, int buttonIndex) {
  if (!select)
    for (const auto& action : OnTabDeselect) action();
  ShowSelection(select);
  if (select)
    for (const auto& action : OnTabSelect) action(buttonIndex);
}

void TabButton::ShowSelection(bool select) {
  // The pages are looked up at the first showing, and again each time while none are found.
  if (EnableOnTabSelect.empty()) Neighbours::AddAll(object(), pages, EnableOnTabSelect);
  for (const Ref<Object>& page : EnableOnTabSelect) GameTools::SetObjActive(page, select);
  if (_spriteComponent && !SelectedButtonSprite.empty())
    _spriteComponent->SetArt(select ? SelectedButtonSprite : _defaultSprite);
  GameTools::SetObjActive(SelectedButtonLook, select);
  GameTools::SetObjActive(DeselectedButtonLook, !select);
}

void TabsController::OnStart() {
  for (int i = 0; i < static_cast<int>(Tabs.size()); ++i)
    if (Tabs[i]->SelectTabButton) Tabs[i]->SelectTabButton->onTap.Add([this, i] { SelectTab(i); });
  // The initial tab runs its select actions too, and the others their deselect actions.
  Select(SelectedTab());
}

void TabsController::SelectTab(int num) {
  _selectedTab = num;
  Select(num);
}

void TabsController::Select(int num) {
  // Every other tab is deselected, not just the previous one, and in list order: choosing tab 0
  // runs its select actions before the deselect actions of tab 1.
  for (int i = 0; i < static_cast<int>(Tabs.size()); ++i) Tabs[i]->SetButtonSelection(i == num, num);
}

void TabsController::ShowSelection() {
  for (int i = 0; i < static_cast<int>(Tabs.size()); ++i) Tabs[i]->ShowSelection(i == SelectedTab());
}
