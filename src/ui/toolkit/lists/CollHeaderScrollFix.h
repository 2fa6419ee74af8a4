#pragma once

#include <functional>

#include "engine/layout/Fields.h"

/// Keeps a menu at the head of a scrolling screen: it scrolls along, and stays when it reaches the dock.
class CollHeaderScrollFix : public Component {
public:
  Ref<Object> type_menu, scrolled, content;  // the menu; where it is at home; where it stays while docked
  std::function<float()> dockHeight;         // in the screen's units
  std::function<float()> bannerHeight;       // 0 while no banner pushes the menu down

  void FixTypeMenu(bool fix);
  void OnFrame() override;

private:
  float Banner() const { return bannerHeight ? bannerHeight() : 0; }
  bool type_menu_is_fixed = false;
};
