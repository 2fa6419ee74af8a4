/*
 * Recomputes the label each frame from the input's limit minus its current length, so it needs no
 * change event.
 */
#include "ui/text/VandrelCharLimitText.h"

#include "base/Format.h"
#include "base/Utf8.h"
#include "engine/layout/Layout.h"
#include "text/Counts.h"
#include "text/Loc.h"

LAYOUT_COMPONENT(VandrelCharLimitText)

void VandrelCharLimitText::OnFrame() {
  if (!input) input = object().GetAbove<TextInput>();
  if (!input) return;
  int remaining = input->limit - utf8text::Length(input->Text());
  std::string text;
  // With a threshold of 20 and 50 left, `text` stays empty and blanks the label; at 20 left it is
  // filled.
  if (hideTextIfGreaterThen < 1 || remaining <= hideTextIfGreaterThen)
    text = Format(StringTools::GetNumericSentense(remaining, Loc::Get("Остался 1 символ"),
                                                  Loc::Get("Осталось 2 символа"), Loc::Get("Осталось 5 символов")),
                  remaining);
  object().GetOrAdd<Label>().SetText(text);
}
