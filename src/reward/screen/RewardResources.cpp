/*
 * Counts, adds up and pages bundles of resources. An amount counts as one entry however large it
 * is, and so does each element of the lists. `Split` relies on `Count` for the number of pages and
 * then lets `MoveFirstEntry` fill them, so a new kind of resource has to be added to both, and to
 * `Combine` if it is to be summed.
 */
#include "reward/screen/RewardResources.h"

#include <algorithm>
#include <utility>

#include "base/SafeMath.h"
#include "engine/system/Console.h"

namespace {

using Bundle = RewardResources;

int TokenAmount(const Bundle& bundle) { return bundle.eventTokens ? bundle.eventTokens->Amount : 0; }

// An empty `sum` takes over the other list as it is. Otherwise an entry that `same` recognises
// only raises the count of the one already held, and the rest go to the end.
template <class Entry, class Same>
void AddEntries(std::vector<Entry>& sum, const std::vector<Entry>& more, Same same) {
  if (sum.empty()) return void(sum = more);
  for (const Entry& entry : more) {
    auto found = std::ranges::find_if(sum, [&](const Entry& held) { return same(held, entry); });
    if (found == sum.end()) sum.push_back(entry);
    else found->count = SafeAdd(found->count, entry.count);
  }
}

/// Moves the first entry that is left to the page.
void MoveFirstEntry(Bundle& rest, Bundle& page) {
  // Moves the whole amount and leaves 0 behind, so the next call passes this field by. The result
  // is true only if something was moved.
  auto number = [&](int Bundle::* field) { return rest.*field > 0 && (page.*field = std::exchange(rest.*field, 0)); };
  auto entry = [&](auto field) {
    if ((rest.*field).empty()) return false;
    (page.*field).push_back((rest.*field).front());
    (rest.*field).erase((rest.*field).begin());
    return true;
  };
  // The order of the checks from here down is the order in which entries appear on the pages.
  for (auto field : {&Bundle::gold, &Bundle::silver, &Bundle::exp, &Bundle::energy, &Bundle::keys, &Bundle::diamond})
    if (number(field)) return;
  if (rest.premium && rest.premium->premiumTime > 0) return void(page.premium = std::exchange(rest.premium, {}));
  if (entry(&Bundle::items) || entry(&Bundle::particles) || entry(&Bundle::gems)) return;
  for (auto field : {&Bundle::pumpkin, &Bundle::snowflake, &Bundle::ornament, &Bundle::hearts})
    if (number(field)) return;
  if (TokenAmount(rest) > 0) page.eventTokens = std::exchange(rest.eventTokens, {});
}

}  // namespace

bool RewardResources::HasResources() const {
  return CountIntResources({gold, silver, exp, energy, diamond, keys}) > 0 || HasEventResources() || premium ||
         !items.empty() || !particles.empty() || !gems.empty();
}

bool RewardResources::HasEventResources() const {
  return CountIntResources({TokenAmount(*this), pumpkin, snowflake, hearts, ornament}) > 0;
}

// Tells how many amounts are positive, not their sum: {5, 0, 3} gives 2.
int RewardResources::CountIntResources(std::initializer_list<int> amounts) {
  return std::ranges::count_if(amounts, [](int amount) { return amount > 0; });
}

// Premium counts as one entry whatever its hours, and as none at 0 hours. The limits add one only
// when exactly one of the two is set.
int RewardResources::Count() const {
  return CountIntResources({gold, silver, exp, energy, diamond, pumpkin, keys, snowflake, hearts, ornament,
                            TokenAmount(*this), premium ? premium->premiumTime : 0}) +
         items.size() + particles.size() + gems.size() + (limit_gold != limit_silver);
}

void RewardResources::Combine(const RewardResources& other) {
  for (auto field : {&Bundle::gold, &Bundle::silver, &Bundle::exp, &Bundle::diamond, &Bundle::pumpkin,
                     &Bundle::snowflake, &Bundle::hearts, &Bundle::ornament, &Bundle::keys})
    this->*field = SafeAdd(this->*field, other.*field);

  if (!eventTokens) {
    eventTokens = other.eventTokens;
  } else if (other.eventTokens) {
    if (eventTokens->kind != other.eventTokens->kind)
      Console::Error("Unexpected situation: unable to combine tokens of different types");
    eventTokens->Amount = SafeAdd(eventTokens->Amount, other.eventTokens->Amount);
  }

  // Only heroism is taken over from the other bundle. Hours already held count if they are heroism
  // too, so 24 and 48 make 72; a held premium of another kind is replaced.
  if (other.premium && other.premium->premiumId == RewardPremium::kHeroism) {
    int held = premium && premium->premiumId == RewardPremium::kHeroism ? premium->premiumTime : 0;
    premium = RewardPremium{RewardPremium::kHeroism, SafeAdd(held, other.premium->premiumTime)};
  }

  AddEntries(items, other.items, [](auto& a, auto& b) { return a.id == b.id; });
  AddEntries(particles, other.particles, [](auto& a, auto& b) { return a.cardId == b.cardId; });
  // Gems are the same only if both type and size match; a different size stays an entry of its
  // own.
  AddEntries(gems, other.gems, [](auto& a, auto& b) { return a.type == b.type && a.size == b.size; });
}

std::vector<RewardResources> RewardResources::Split(int resourcesCount) const {
  // A number outside 1 to 6 is replaced by 6.
  int onAPage = resourcesCount >= 1 && resourcesCount <= kInARow ? resourcesCount : kInARow;
  if (Count() <= onAPage) return {*this};
  // Rounds up: 8 entries at 3 a page give (8 + 2) / 3 = 3 pages.
  std::vector<RewardResources> pages((Count() + onAPage - 1) / onAPage);
  RewardResources rest = *this;
  // Works on the copy `rest`, which shrinks with each move. Once it is empty further calls do
  // nothing, so the last page may hold fewer entries.
  for (RewardResources& page : pages)
    for (int i = 0; i < onAPage; ++i) MoveFirstEntry(rest, page);
  return pages;
}
