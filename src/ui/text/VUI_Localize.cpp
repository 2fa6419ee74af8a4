/*
 * Joins the prefix, the translated term with its places filled, and the suffix, adjusts case and
 * line breaks, then hands the result to a widget on the same object. ForceUpdate does this in that
 * order and may be called again. LocalizeLabel is static, so it also works alone for a text that
 * is already finished.
 */
#include "ui/text/VUI_Localize.h"

#include "base/Lines.h"
#include "base/Numbers.h"
#include "base/Utf8.h"
#include "engine/layout/Layout.h"
#include "engine/widgets/Controls.h"
#include "text/Loc.h"

LAYOUT_COMPONENT(VUI_Localize)

namespace {

std::string Filled(std::string_view text, const std::vector<std::string>& values) {
  std::string filled;
  while (!text.empty()) {
    std::size_t end = text.starts_with('{') ? text.find('}') : text.npos;
    // Only a number inside the range of `values` makes a place: "{1} of {0}" with a and b gives "b
    // of a". Otherwise the brace is copied as plain text.
    int place = end == text.npos ? -1 : ParseInt(text.substr(1, end - 1)).value_or(-1);
    bool isPlace = place >= 0 && place < std::ssize(values);
    filled += isPlace ? std::string_view(values[place]) : text.substr(0, 1);
    text.remove_prefix(isPlace ? end + 1 : 1);
  }
  return filled;
}

}  // namespace

void VUI_Localize::ForceUpdate() {
  if (key.ends_with('\r')) key.pop_back();
  if (key.empty()) return;
  // Values already present win, so changing `params` after the first run has no effect.
  if (paramsValues.empty() && !params.empty())
    for (std::string_view value : Split(params, '|')) paramsValues.emplace_back(value);
  for (std::string& value : paramsValues)
    for (std::size_t at = value.find("\\n"); at != value.npos; at = value.find("\\n", at)) value.replace(at, 2, "\n");

  std::string text = preString + Filled(Loc::Get(key), paramsValues) + postString;
  if (isToLowercase) text = utf8text::Lower(text);
  else if (isToUppercase) text = utf8text::Upper(text);
  if (isRemoveNewLinetag) std::erase(text, '\n');
  LocalizeLabel(object(), text);
}

void VUI_Localize::LocalizeLabel(Object& object, const std::string& text) {
  if (Ref<TextInput> input = object.Get<TextInput>()) input->SetHint(text);
  else if (Ref<Button> button = object.Get<Button>()) button->SetText(text);
  else if (Ref<Label> label = object.Get<Label>()) label->SetText(text);
}
