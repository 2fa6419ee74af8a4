#include "ui/text/VUILabel.h"

#include <regex>

#include "engine/Layout.h"

LAYOUT_COMPONENT(VUILabel)

// The words of the text alone; pictures and links are still to come.
void VUILabel::GenerateLabelObjects(const std::string& Text) {
  static const std::regex breaks("\\[br\\]"), pictures("\\[img[^\\]]*\\][^\\[]*\\[/img\\]"),
      rest("\\[/?(center|left|right|size|url|list|img|card)[^\\]]*\\]");
  std::string words = std::regex_replace(Text, breaks, "\n");
  words = std::regex_replace(std::regex_replace(words, pictures, ""), rest, "");
  object().GetOrAdd<Label>().SetText(words);
}

void VUILabel::SetNull() { object().GetOrAdd<Label>().SetText(""); }
