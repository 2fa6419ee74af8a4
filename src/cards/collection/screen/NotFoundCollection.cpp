/*
 * Lays out a list of cards in rows of three under chapter headings, reusing labels and card views
 * from one layout to the next. PrepareNotFoundCardList looks up the boss of each card and returns
 * those without one; after the sort, ShowChapters places the others and ShowNotAvailable continues
 * below them. Both draw through ShowEntry, which takes the views in turn by the counter shown.
 */
#include "cards/collection/screen/NotFoundCollection.h"

#include <algorithm>

#include "base/SafeMath.h"
#include "pve/exploration/UIExploration.h"

namespace {
constexpr float kMissingRowHeight = 252, kUnderHeading = 150;

// The chapter itself isn't compared. ShowChapters opens a heading whenever the chapter changes, so
// it counts on order to keep a chapter's cards together. The id settles ties.
bool SortCardsByChapter(const NotFoundCard& a, const NotFoundCard& b) {
  return std::pair(a.order, a.data->id) < std::pair(b.order, b.data->id);
}
}  // namespace

void NotFoundCollection::Set(float& bottom_point) {
  for (const Ref<Label>& title : chapters_titles) title->SetActive(false);
  // Has to come before the sort, because it fills in the order that the sort compares.
  std::vector<DataPool::Card> not_available_cards = PrepareNotFoundCardList();
  SetActive(!not_found_cards.empty());
  if (not_found_cards.empty()) return;
  std::ranges::sort(not_found_cards, SortCardsByChapter);

  shown = 0;
  Laid chapters = ShowChapters();
  ShowNotAvailable(not_available_cards, chapters);
  for (int i = shown; i < std::ssize(not_found_cards_objects); ++i) not_found_cards_objects[i]->SetActive(false);

  // 126 is half of kMissingRowHeight, which leads from the last card's position to the lower edge
  // of its row.
  bottom_point += chapters.lastCardY - 126;
  if (!not_available_cards.empty())
    bottom_point -= static_cast<float>(not_available_cards.size() / 3) * kMissingRowHeight + 135;
}

std::vector<DataPool::Card> NotFoundCollection::PrepareNotFoundCardList() {
  std::vector<DataPool::Card> withoutBoss;
  for (NotFoundCard& entry : not_found_cards)
    if (!CookNotFoundCard(entry)) withoutBoss.push_back(entry.data);
  return withoutBoss;
}

bool NotFoundCollection::CookNotFoundCard(NotFoundCard& nfc) {
  BossPtr boss = UIExploration::GetBossDataByCardId(nfc.data->id);
  if (!boss) return false;
  nfc.chapter = boss->chapter;
  nfc.order = boss->order;
  nfc.unknown = UIExploration::IsUnknownBoss(boss->boss_id);
  return true;
}

NotFoundCollection::Laid NotFoundCollection::ShowChapters() {
  Laid laid;
  int chapter = 0, underHeading = 0;
  for (const NotFoundCard& entry : not_found_cards) {
    if (entry.chapter == 0) continue;
    // When the labels run out, later chapters go on under the last heading, and underHeading keeps
    // counting.
    if (std::exchange(chapter, entry.chapter) != entry.chapter && laid.headings < std::ssize(chapters_titles)) {
      Label& title = *chapters_titles[laid.headings];
      title.SetText(UIExploration::GetChapterName(chapter));
      title.SetActive(true);
      if (laid.headings++ > 0) title.object().position = {0, laid.lastCardY - kUnderHeading};
      underHeading = 0;
    }
    // With actual chapter 3, chapter 4 gives 3 > 3, which is false, and chapter 5 gives 4 > 3, so
    // its cards are marked as opening later.
    ShowEntry(entry, chapters_titles[laid.headings - 1]->object().position.y, underHeading++,
              entry.unknown || SafeSub(entry.chapter, 1) > UIExploration::GetActualChapter());
    laid.lastCardY = not_found_cards_objects[shown - 1]->object().position.y;
  }
  return laid;
}

void NotFoundCollection::ShowNotAvailable(const std::vector<DataPool::Card>& cards, Laid above) {
  not_available_title->SetActive(!cards.empty());
  divider->SetActive(above.headings > 0);
  float y = above.headings > 0 ? above.lastCardY - 155 : chapters_titles.front()->object().position.y;
  not_available_title->object().position.y = y;
  for (int i = 0; i < std::ssize(cards); ++i) ShowEntry(*GetNotFoundCard(cards[i]), y, i, false);
}

void NotFoundCollection::ShowEntry(const NotFoundCard& entry, float headingY, int index, bool opensLater) {
  if (shown == std::ssize(not_found_cards_objects)) {
    not_found_cards_objects.emplace_back(CollectionCard::Make(object()));
    not_found_cards_objects.back()->object().name = "missing" + std::to_string(shown + 1);
  }
  CollectionCard& view = *not_found_cards_objects[shown++];
  // Index 4 is column 1, row 1: x is -201.4 + 201 = -0.4, and y is 150 + 252 = 402 below the
  // heading.
  view.object().position = {-201.4f + static_cast<float>(index % 3) * 201,
                            headingY - kUnderHeading - static_cast<float>(index / 3) * kMissingRowHeight};
  view.with_disabled_bubble = opensLater;
  view.not_add_move_agent = true;
  view.Set(entry.data, false, false, false, false, entry);
  view.SetActive(true);
}

std::optional<NotFoundCard> NotFoundCollection::GetNotFoundCard(const DataPool::Card& card_data) const {
  for (const NotFoundCard& entry : not_found_cards)
    if (card_data && entry.data->id == card_data->id) return entry;
  return std::nullopt;
}
