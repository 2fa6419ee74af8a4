#pragma once

#include <optional>
#include <string>

class TextInput;

/// The whole number in an input, which may have a sign and blanks around it; none for any other text.
std::optional<int> TypedNumber(const TextInput& input);

/// Points at an input with the text of a term for three seconds.
void AskToFillIn(TextInput& input, const char* term);
