#pragma once

#include <array>
#include <cstddef>
#include <functional>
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

/// A player or clan in a ranking.
struct Ranked {
  std::array<std::int64_t, 3> strength;  // the first counts most
  Id id;
};

/// The strongest first; among equals the older.
void SortRanking(std::vector<Ranked>& all);
/// The page of a ranking that "from", "way" and "limit" ask for; "from" 0 has `own` in its middle. Each row is
/// `describe(id)` with its place as "id".
JSONArray RankingPage(const Question& question, std::vector<Ranked> all, Id own,
                      const std::function<JSONObject(Id)>& describe);

}  // namespace practice
