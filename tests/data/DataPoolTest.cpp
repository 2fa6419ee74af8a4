/*
 * Checks the player's cards as shared pointers: their sorting, their copies in squads and the
 * replacement of the collection. The squads and the collection are static, while Sort also looks
 * at the running upgrade timer of Player.
 */
#include "data/DataPool.h"

#include <gmock/gmock.h>

#include "data/Player.h"

using testing::ElementsAre;

namespace {

// The constructor takes experience before level; this helper turns the order round because most
// cards here need just a level.
DataPool::Card Own(int id, int level = 1, int exp = 0) {
  return std::make_shared<DataPool::CardDataShort>(id, exp, level);
}

// Follows each pointer unchecked, so it relies on Sort having dropped the empty ones.
std::vector<int> Ids(const std::vector<DataPool::Card>& cards) {
  std::vector<int> ids;
  for (const auto& card : cards) ids.push_back(card->id);
  return ids;
}

}  // namespace

TEST(DataPool, SortsTheStrongestFirstAndTheOneBeingUpgradedBeforeAll) {
  std::vector<DataPool::Card> cards = {Own(9, 5, 100), Own(3, 5, 100), nullptr, Own(1, 6), Own(8, 5, 200)};
  DataPool::Sort(cards);
  // Level decides first, then experience, then the smaller id: 1 has level 6, 8 has 200
  // experience, and 3 and 9 tie on both.
  EXPECT_THAT(Ids(cards), ElementsAre(1, 8, 3, 9));
  Player::SetUpgradeTimer(UpgradeTimerData(JSONObject::Parse(R"({"cardId":9})")));
  // Both entries of card 9 move to the front, even this one at level 1, because the timer names
  // the id.
  cards.push_back(Own(9, 1));
  DataPool::Sort(cards);
  EXPECT_THAT(Ids(cards), ElementsAre(9, 9, 1, 8, 3));
}

TEST(DataPool, BringsAChangedCardIntoEverySquadThatHoldsIt) {
  auto squad = [](int id, int position) {
    auto squad = std::make_shared<DataPool::MyCardsClass>();
    squad->id = id;
    // Each squad gets card objects of its own, since the same card stands at a different position
    // in each.
    squad->cards = {Own(4), Own(5)};
    squad->cards[1]->position = position;
    return squad;
  };
  DataPool::MyDeck.decks = {squad(1, 1), squad(2, 3)};
  auto changed = Own(5, 8);
  changed->critK = 3;
  EXPECT_EQ(DataPool::CardDataShort(*changed).critK, 3);  // a plain copy is whole
  DataPool::UpdateCardInDecks(5, changed);
  // An empty pointer must leave the squads as they are.
  DataPool::UpdateCardInDecks(5, nullptr);
  for (auto [id, position] : {std::pair{1, 1}, {2, 3}}) {
    auto card = DataPool::MyDeck.GetDeck(id)->GetCard(5);
    EXPECT_EQ(card->level, 8);
    EXPECT_EQ(card->position, position);
    // The squad takes the new level but keeps its own position, and the 3 in critK is not carried
    // over.
    EXPECT_EQ(card->critK, 0);
  }
  // An unknown squad comes back empty and is not added to the list.
  EXPECT_TRUE(DataPool::MyDeck.GetDeck(7)->cards.empty());
  EXPECT_EQ(DataPool::MyDeck.decks.size(), 2u);
}

TEST(DataPool, ReplacesTheCollectionOnlyByCards) {
  DataPool::UpdateCollection(JSONArray::Parse(R"([{"cardId":4,"level":2,"criticalChance":12.5},{"cardId":4}])"));
  // An empty list does not wipe the collection.
  DataPool::UpdateCollection(JSONArray());
  auto& cards = DataPool::MyCards;
  EXPECT_EQ(cards.GetCard(4)->critChance, 12.5);
  EXPECT_EQ(cards.cards.at(1)->level, 0);

  auto better = Own(4, 9);
  cards.AddCard(4, better);
  // Both entries with id 4 are replaced, and they now share one object.
  EXPECT_THAT(cards.cards, ElementsAre(better, better));
  cards.SetCard(6, Own(6));
  cards.AddCard(6, Own(6));
  EXPECT_THAT(Ids(cards.cards), ElementsAre(4, 4, 6));
}
