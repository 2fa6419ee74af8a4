/*
 * Cuts a list into the index range that a request asks for, by page number or by the id next to
 * it. Numbers from the client are clamped instead of refused, so a missing one, which reads as 0,
 * becomes 1.
 */
#include "practice/Paging.h"

#include <algorithm>

namespace practice {
namespace {

constexpr int kMostPages = 10, kMostElements = 100;

}  // namespace

Slice Slice::ByPages(const Question& question, std::size_t size, int perPage) {
  // Rounds up, and an empty list still has one page: 45 elements at 20 each make 3 pages, and page
  // 9 becomes page 3, indexes 40 to 45.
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
  // The comparison must match the order of `ids`. An id that is no longer in the list gives an
  // empty range at its place, so paging goes on from there.
  auto [at, after] = std::ranges::equal_range(ids, from, [falls](Id a, Id b) { return falls ? a > b : a < b; });
  std::size_t before = at - ids.begin(), next = after - ids.begin();
  if (question.Number("way") == 1) return {next, std::min(next + limit, ids.size())};
  // The nearest `limit` elements before `from`; the inner minimum keeps the unsigned difference
  // from wrapping: 3 before and a limit of 10 give 0 to 3.
  return {before - std::min(before, limit), before};
}

}  // namespace practice
