#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class JSONArray;

namespace practice {

/// Names with their values, in the order in which they were sent.
using Fields = std::vector<std::pair<std::string, std::string>>;

/// "a=1&b=2" as names and values; empty pieces are skipped.
Fields ReadFields(std::string_view text);

/// Thrown anywhere in an operation, it refuses the request and undoes what was changed.
struct BadRequest : std::runtime_error {
  using runtime_error::runtime_error;
};

/// One request of a client, as it arrived. A field is looked for in the form, then in the address. One that is missing
/// or empty reads as nothing; one of the wrong kind throws `BadRequest`, so handlers needn't check.
struct Question {
  struct File {
    std::string field, name, content;
  };

  std::string path;
  Fields query, form;
  std::vector<File> files;

  bool Has(std::string_view name) const;
  std::string Text(std::string_view name) const;
  /// Every value of a field that is repeated.
  std::vector<std::string> Texts(std::string_view name) const;
  int Number(std::string_view name) const;
  int Number(std::string_view name, int least, int most) const;
  std::int64_t Long(std::string_view name) const;
  /// "1", "true" or "True".
  bool Flag(std::string_view name) const;
  /// A field that holds a JSON list.
  JSONArray List(std::string_view name) const;
  /// A field that is repeated, or holds a JSON list.
  std::vector<int> Numbers(std::string_view name) const;

  /// All its fields are UTF-8, and together no longer than a client's longest report.
  bool IsWellFormed() const;
};

}  // namespace practice
