#pragma once

#include <optional>
#include <vector>

#include "cards/collection/screen/CollectionCard.h"
#include "cards/collection/views/NotFoundCard.h"

/// The cards that the player doesn't own yet: under the chapters whose bosses drop them, and last those that no boss
/// drops.
class NotFoundCollection : public Component {
public:
  using NotFoundCard = ::NotFoundCard;

  std::vector<Ref<Label>> chapters_titles;
  Ref<Label> not_available_title;
  Ref<Object> divider;
  FIELDS(NotFoundCollection, chapters_titles, not_available_title, divider)

  void SetHaveNotList(std::vector<NotFoundCard> list) { not_found_cards = std::move(list); }
  /// Lays the list out, and moves the lower edge of the collection down by its length.
  void Set(float& bottom_point);
  void Hide() { SetActive(false); }

  std::optional<NotFoundCard> GetNotFoundCard(const DataPool::Card& card_data) const;
  /// Gives the entry the chapter and order of its boss; false when it has none.
  static bool CookNotFoundCard(NotFoundCard& nfc);

private:
  /// Where the chapters ended.
  struct Laid {
    int headings = 0;
    float lastCardY = 0;
  };

  /// Returns the cards that no boss drops.
  std::vector<DataPool::Card> PrepareNotFoundCardList();
  Laid ShowChapters();
  void ShowNotAvailable(const std::vector<DataPool::Card>& cards, Laid above);
  void ShowEntry(const NotFoundCard& entry, float headingY, int index, bool opensLater);

  std::vector<NotFoundCard> not_found_cards;
  std::vector<Ref<CollectionCard>> not_found_cards_objects;
  int shown = 0;  // of these
};
