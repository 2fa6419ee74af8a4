#pragma once

#include <cstddef>
#include <iterator>
#include <vector>

#include "practice/Question.h"
#include "practice/Table.h"

namespace practice {

/// The part of a list that a request asks for: the indexes from `first` to before `last`.
struct Slice {
  enum Order { Rising, NewestFirst };

  std::size_t first = 0, last = 0;
  int page = 1, pages = 1;  // of `ByPages`: the first one given, and how many there are

  /// By "page", counted from 1, and "pageCount". A page beyond the end gives the last one.
  static Slice ByPages(const Question& question, std::size_t size, int perPage);
  /// By "from", "way" and "limit", in a list with these ids: "from" 0 is its beginning; else "way" 1 gives what
  /// follows the id `from`, and any other way what comes before it.
  static Slice ByIds(const Question& question, const std::vector<Id>& ids, Order order);

  /// `describe(element)` for each of its elements.
  JSONArray Of(const auto& list, auto describe) const {
    JSONArray described;
    auto element = std::next(std::begin(list), first);
    for (std::size_t index = first; index < last; ++index) described.Add(describe(*element++));
    return described;
  }
};

}  // namespace practice
