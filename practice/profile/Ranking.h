#pragma once

#include <algorithm>
#include <array>
#include <vector>

#include "practice/Question.h"
#include "practice/Table.h"

namespace practice {

/// A player or a clan in a ranking.
struct Ranked {
  std::array<std::int64_t, 3> strength;  // the first counts most
  Id id;
};

/// Among equals the older one comes first.
inline void SortByPlace(std::vector<Ranked>& all) {
  std::ranges::sort(all, [](const Ranked& a, const Ranked& b) {
    return a.strength != b.strength ? a.strength > b.strength : a.id < b.id;
  });
}

/// The page that the request asks for; "from" 0 has `own` in its middle. A row is `describe(id)` with its place.
JSONArray PageOf(const Question& question, std::vector<Ranked> all, Id own, auto describe) {
  constexpr int kLargestPage = 50;
  SortByPlace(all);
  int limit = question.Number("limit", 1, kLargestPage), from = question.Number("from", 0, 1'000'000'000);
  int first = from - 1, last = first + limit;
  if (from == 0) {
    auto found = std::ranges::find(all, own, &Ranked::id);
    first = found == all.end() ? 0 : std::max(static_cast<int>(found - all.begin()) - limit / 2, 0);
    last = first + limit;
  } else if (question.Number("way") == 0) {
    last = first;
    first = std::max(last - limit, 0);
  }
  JSONArray rows;
  for (int i = first; i < last && i < std::ssize(all); ++i) rows.Add(describe(all[i].id).Add("id", i + 1));
  return rows;
}

}  // namespace practice
