#pragma once

#include <string>

class Label;

namespace StringTools {
/// Takes words off the end, with "..." in their place, until the text is no wider than the label. A label that grows
/// with its text takes all of it.
std::string CutStringForLabel(const Label& label, std::string str);
}  // namespace StringTools
