/*
 * Two squads are copied through the dialog into the local deck list, and the request that saves
 * them is read back from the test server. Both copies share DataPool::MyDeck, so the second one
 * meets what the first has left there. The list changes as soon as OnChange returns, while the
 * request is looked at only after the game has run on.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "cards/collection/UICopySquad.h"
#include "data/DataPool.h"
#include "data/PanelData.h"

using testing::ElementsAre;

TEST(CopySquad, GoesIntoTheChosenOneAndToTheServer) {
  GameWorld game("beginner");
  game.server.Answer("/api/main/set_deck", "{}");
  auto squad = [](int id, std::vector<int> cards) {
    auto result = std::make_shared<DataPool::MyCardsClass>();
    result->id = id;
    for (int card : cards) {
      result->cards.push_back(std::make_shared<DataPool::CardDataShort>(card, 0, 1));
      // The size is read after the push, so positions count from 1. An id of 0 still takes up its
      // place: {5, 6, 0, 8} saves card 8 at position 4 and sends nothing for position 3.
      result->cards.back()->position = static_cast<int>(result->cards.size());
    }
    return result;
  };
  auto cardsOf = [](int id) {
    std::vector<int> ids;
    for (const DataPool::Card& card : DataPool::MyDeck.GetDeck(id)->cards) ids.push_back(card->id);
    return ids;
  };
  DataPool::MyDeck.decks = {squad(0, {1, 2, 3, 4})};
  PanelData::current.level = 7;

  UICopySquad& dialog = *UICopySquad::instance();
  dialog.Set(*squad(9, {5, 6, 0, 8}));
  EXPECT_EQ(dialog.slotsHolder->position.x, 105);
  EXPECT_TRUE(dialog.squadSlot[3]->object().IsActive());
  EXPECT_FALSE(dialog.squadSlot[4]->object().IsActive());
  game.Run(0.5);
  dialog.OnChange();
  EXPECT_THAT(cardsOf(0), ElementsAre(5, 6, 0, 8));
  game.Run(0.5);
  EXPECT_EQ(game.server.LastAsked("/api/main/set_deck").Text("cards"),
            R"([{"position":1,"cardId":5},{"position":2,"cardId":6},{"position":4,"cardId":8}])");

  dialog.Set(*squad(9, {5, 6, 7, 8}));
  dialog.OnSlot(2);
  dialog.OnChange();
  EXPECT_THAT(cardsOf(2), ElementsAre(5, 6, 7, 8));  // a squad of its own
  game.Run(0.5);
  EXPECT_EQ(game.server.LastAsked("/api/main/set_deck").Text("deckId"), "2");
  EXPECT_FALSE(game.server.LastAsked("/api/main/set_deck").Flag("changeDeck"));
}
