#pragma once

#include <functional>
#include <string_view>

/// Reads one part of an answer. A value of the wrong type spoils that part only: a warning names it, what was known
/// before stays, and the rest of the answer counts.
void ReadPart(std::string_view name, const std::function<void()>& read);
