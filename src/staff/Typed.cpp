/*
 * Cleans typed text before it is parsed, and points hints at inputs.
 */
#include "staff/Typed.h"

#include "base/Numbers.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

std::optional<int> TypedNumber(const TextInput& input) {
  std::string_view text = input.Text();
  while (text.starts_with(' ')) text.remove_prefix(1);
  while (text.ends_with(' ')) text.remove_suffix(1);
  // Taking the plus from "+-5" would leave a valid "-5", so that text keeps it.
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  return ParseInt(text);
}

void AskToFillIn(TextInput& input, const char* term) { Bubble::Set(input, Loc::Get(term), 3, Bubble::UpRight); }
