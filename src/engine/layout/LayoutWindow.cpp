/*
 * Expands the shorthand attributes of `<window>` elements into ordinary sprites, labels and
 * buttons within the XML tree. `CompleteWindows` visits the windows, and each helper takes its own
 * attributes off the element and adds one part, measured by the window's width where that matters.
 */
#include "engine/layout/LayoutWindow.h"

#include <algorithm>
#include <string>

#include <fmt/format.h>

namespace {

constexpr int kWidestRibbon = 440, kBesideRibbon = 80;
constexpr int kCloseInset = 14, kOutermostClose = 284;  // its middle; further out it would leave the screen

/// Reads an attribute and removes it; empty without one.
std::string Take(pugi::xml_node window, const char* name) {
  // Copied before the removal, which ends the life of the attribute's own text.
  std::string value = window.attribute(name).value();
  window.remove_attribute(name);
  return value;
}

void Set(pugi::xml_node element, const char* name, const std::string& value) {
  if (!value.empty()) element.append_attribute(name) = value.c_str();
}

void AddShade(pugi::xml_node window) {
  std::string tap = Take(window, "shade");
  if (tap == "none") return;
  pugi::xml_node shade = window.parent().insert_child_before("sprite", window);
  Set(shade, "name", "shadow");
  Set(shade, "style", "shade");
  Set(shade, "tap", tap);
}

void AddTitle(pugi::xml_node window, int width) {
  std::string term = Take(window, "title"), name = Take(window, "titleName");
  // A name alone is enough for a ribbon; its label then has no `term`.
  if (term.empty() && name.empty()) return;
  // A window 600 wide gets a ribbon of 440, one of 500 gets 340.
  int ribbonWidth = std::min(kWidestRibbon, width - 2 * kBesideRibbon);
  pugi::xml_node ribbon = window.prepend_child("sprite");
  Set(ribbon, "style", "window-ribbon");
  Set(ribbon, "size", fmt::format("{} 56", ribbonWidth));
  pugi::xml_node label = ribbon.append_child("label");
  Set(label, "name", name);
  Set(label, "style", "title");
  Set(label, "at", "0 2");
  Set(label, "size", fmt::format("{} 44", ribbonWidth - 40));
  Set(label, "term", term);
}

void AddCloseButton(pugi::xml_node window, int width) {
  std::string tap = Take(window, "close"), name = Take(window, "closeName");
  if (tap.empty() && name.empty()) return;
  pugi::xml_node button = window.append_child("button");
  Set(button, "name", name.empty() ? "close" : name);
  Set(button, "style", "window-close");
  // For x, a width of 700 gives min(-14, 284 - 350) = -66, and 500 gives min(-14, 34) = -14.
  Set(button, "at", fmt::format("{} {}", std::min(-kCloseInset, kOutermostClose - width / 2), -kCloseInset));
  Set(button, "tap", tap);
}

}  // namespace

void CompleteWindows(pugi::xml_document& layout) {
  // The windows are collected before the first change, so added elements don't disturb the walk.
  for (const pugi::xpath_node& found : layout.select_nodes("//window")) {
    pugi::xml_node window = found.node();
    // Takes the leading number: "700 480" gives 700.
    int width = window.attribute("size").as_int(600);
    if (!window.attribute("style")) Set(window, "style", "window");
    // The first element of a file or a template is the object itself: nothing can stand beside it.
    if (window.parent() == layout || window.parent().name() == std::string("template"))
      window.remove_attribute("shade");
    else AddShade(window);
    AddTitle(window, width);
    AddCloseButton(window, width);
  }
}
