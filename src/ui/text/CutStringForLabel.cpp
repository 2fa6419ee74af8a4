/*
 * Measures the text again with its dots after each dropped word: "one two three" becomes "one
 * two...", then "one...", which stays however wide, having no space.
 */
#include "ui/text/CutStringForLabel.h"

#include "engine/drawing/Painter.h"
#include "engine/widgets/Label.h"

std::string StringTools::CutStringForLabel(const Label& label, std::string str) {
  if (label.FitRule() == Label::Fit::Free || label.FitRule() == Label::Fit::Height || label.Width() <= 0) return str;
  auto isTooWide = [&] {
    return Fonts::Width(str, label.Font(), static_cast<float>(label.FontSize())) > label.Size().x;
  };
  while (isTooWide() && str.find(' ') != str.npos) str = str.substr(0, str.rfind(' ')) + "...";
  return str;
}
