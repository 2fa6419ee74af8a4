#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// Names with their values, in the order in which they were sent.
using Fields = std::vector<std::pair<std::string, std::string>>;

/// "a=1&b=2" as names and values; empty pieces are skipped.
Fields ReadFields(std::string_view text);

/// One question of a client, as it arrived.
struct Question {
  std::string path;
  Fields query, form;

  bool Has(std::string_view name) const;
  /// A field of the form, else of the address; empty when there is none.
  std::string Text(std::string_view name) const;
  /// The same as a whole number; 0 when it is none.
  int Number(std::string_view name) const;
};
