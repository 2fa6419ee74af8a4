#include "practice/Paging.h"

#include <algorithm>

namespace practice {
namespace {

constexpr int kMostPages = 10, kMostElements = 100;

}  // namespace

Slice Slice::ByPages(const Question& question, std::size_t size, int perPage) {
  int pages = std::max(1, static_cast<int>((size + perPage - 1) / perPage));
  int page = std::clamp(question.Number("page"), 1, pages);
  std::size_t count = std::clamp(question.Number("pageCount"), 1, kMostPages);
  std::size_t first = static_cast<std::size_t>(page - 1) * perPage;
  return {first, std::min(size, first + count * perPage), page, pages};
}

Slice Slice::ByIds(const Question& question, const std::vector<Id>& ids, Order order) {
  std::size_t limit = std::clamp(question.Number("limit"), 1, kMostElements);
  Id from = question.Long("from");
  if (from <= 0) return {0, std::min(limit, ids.size())};
  bool falls = order == NewestFirst;
  auto [at, after] = std::ranges::equal_range(ids, from, [falls](Id a, Id b) { return falls ? a > b : a < b; });
  std::size_t before = at - ids.begin(), next = after - ids.begin();
  if (question.Number("way") == 1) return {next, std::min(next + limit, ids.size())};
  return {before - std::min(before, limit), before};
}

void SortRanking(std::vector<Ranked>& all) {
  std::ranges::sort(all, [](const Ranked& a, const Ranked& b) {
    return a.strength != b.strength ? a.strength > b.strength : a.id < b.id;
  });
}

JSONArray RankingPage(const Question& question, std::vector<Ranked> all, Id own,
                      const std::function<JSONObject(Id)>& describe) {
  constexpr int kMostRows = 50;
  SortRanking(all);
  int limit = question.Number("limit", 1, kMostRows), from = question.Number("from", 0, 1'000'000'000);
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
