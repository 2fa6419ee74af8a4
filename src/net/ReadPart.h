#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "base/Json.h"

/// An answer of the server. None when it is no object, or far bigger than any that it gives: reading that would stop
/// the game for a minute.
JSONObject ReadAnswer(const std::string& text);

/// Reads one part of an answer. A value of the wrong type spoils that part only: a warning names it, what was known
/// before stays, and the rest of the answer counts.
void ReadPart(std::string_view name, const std::function<void()>& read);
