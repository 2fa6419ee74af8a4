/*
 * Moves a menu between the scrolling object and a fixed parent, judged each frame by the scroll
 * position. FixTypeMenu acts only on a change, and relies on the references that OnFrame checks.
 */
#include "ui/toolkit/lists/CollHeaderScrollFix.h"

#include <cmath>

#include "engine/widgets/Widget.h"

void CollHeaderScrollFix::OnFrame() {
  if (!type_menu || !scrolled || !content || !dockHeight) return;
  FixTypeMenu(dockHeight() - 1 + std::trunc(Banner()) <= scrolled->position.y);
  if (type_menu_is_fixed) type_menu->position.y = dockHeight();  // the screen's size may have changed
}

void CollHeaderScrollFix::FixTypeMenu(bool fix) {
  if (type_menu_is_fixed == fix) return;
  type_menu_is_fixed = fix;
  type_menu->SetParent(fix ? *content : *scrolled, false);
  type_menu->position = {0, fix ? dockHeight() : -Banner()};
  if (Panel* panel = type_menu->panel()) panel->depth = fix ? 32 : 31;
}
