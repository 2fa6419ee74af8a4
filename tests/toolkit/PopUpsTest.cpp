/*
 * Drives the pop-ups from the state changes, taps and typing that lead to them. What they would
 * ask of the shop, the clan or the server goes through PopUpHooks, where the tests put lambdas
 * that record the calls. Player, PanelData, MyDeck and the hooks are shared static state, so each
 * test sets the values it depends on before opening its dialog.
 */
#include <gmock/gmock.h>

#include "World.h"
#include "data/DataPool.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "net/ActionManager.h"
#include "shell/BackKey.h"
#include "shell/EventList.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/popups/Hooks.h"
#include "ui/toolkit/popups/UICopySquad.h"
#include "ui/toolkit/popups/UIDialogLeaveClan.h"
#include "ui/toolkit/popups/UIPremiumEnd.h"
#include "ui/toolkit/popups/UIRateGame.h"
#include "ui/toolkit/wiring.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// The World base is complete before this constructor's body runs, so root can already take the
// panels.
struct Game : World {
  std::vector<std::string> done;
  Game() {
    WireToolkit();
    StateMachine::Create(root.AddChild("Panels"));
  }
  template <class T>
  bool IsOpen() {
    return Overlays::Get<T>()->IsOpen();
  }
};

// The price that counts is 75: the test buys with 80 gold, which is less than the 150 of the other
// field.
constexpr const char* kHeroism = R"({"id": 2, "exp": 100, "prices": [{"price": 75, "priceDiscount": 150}]})";

}  // namespace

TEST(PremiumEnd, WaitsForTheMapAndIsOfferedOnce) {
  Game game;
  Subscription offers = EventList::NotEnoughGold.Subscribe([&] { game.done.push_back("offered gold"); });
  PopUpHooks::shop.buyPremium = [&](bool isHeroism) { game.done.push_back(isHeroism ? "heroism" : "bravery"); };
  // Setting the data opens nothing, and neither does the main menu. The dialog has to wait for
  // Exploration.
  auto arrive = [&](const char* premium) {
    UIPremiumEnd::Set(JSONObject::Parse(premium));
    StateMachine::SetState(GameState::MainMenu);
    EXPECT_FALSE(game.IsOpen<UIPremiumEnd>());
    StateMachine::SetState(GameState::Exploration);
    game.Run(0.5);
  };

  PanelData::current.gold = 80;
  arrive(kHeroism);
  ASSERT_TRUE(game.IsOpen<UIPremiumEnd>());
  Overlays::Get<UIPremiumEnd>()->OnBuyPremium();
  // Leaving the map closes the dialog.
  StateMachine::SetState(GameState::RaidSquad);
  EXPECT_FALSE(game.IsOpen<UIPremiumEnd>());

  // One short of 75, so the purchase ends in the NotEnoughGold event and the shop isn't called.
  PanelData::current.gold = 74;
  arrive(kHeroism);
  Overlays::Get<UIPremiumEnd>()->OnBuyPremium();
  EXPECT_THAT(game.done, ElementsAre("heroism", "offered gold"));

  arrive(R"({"id": 1, "exp": 100})");  // nothing to buy
  EXPECT_FALSE(game.IsOpen<UIPremiumEnd>());
}

TEST(RateGame, ComesBackAtBetterLeaguesUntilItIsAnswered) {
  Game game;
  Player::id = 2620302;
  UIRateGame::Set();
  EXPECT_FALSE(game.IsOpen<UIRateGame>());  // a player of old
  // One above the id refused before, and the first for which the dialog opens.
  Player::id = 2620303;
  PopUpHooks::players.areCritsLearnt = [] { return true; };

  // Each pair is the value saved before the dialog and the one stored by "later": 17 becomes 16
  // and 16 becomes 11, while 15 stays the same and 11 turns into 100.
  for (auto [from, to] : {std::pair{20, 16}, {17, 16}, {16, 11}, {15, 15}, {11, 100}}) {
    UIRateGame::SaveValue(from);
    UIRateGame::Set();
    EXPECT_TRUE(game.IsOpen<UIRateGame>());
    UIRateGame::instance()->OnLater();
    EXPECT_EQ(SaveManager::GetSaveInt(SaveManager::Keys::ShowRateGame, 0), to) << from;
  }
}

TEST(RateGame, FewStarsAskForAReview) {
  Game game;
  std::vector<std::string> sent;
  PopUpHooks::players.sendReview = [&](int, const std::string& text) { sent.push_back(text); };
  UIRateGame::instance()->Open();
  UIRateGame::instance()->OnRate(2);
  game.Run(0.5).Type("UIRateGameReview/inputField", "Долго");
  // Five letters leave 295 of 300. The count is in characters, as these letters take ten bytes.
  EXPECT_THAT(game.Text("UIRateGameReview/symbolsLabel"), HasSubstr("295"));
  game.Tap("UIRateGameReview/send");
  // The review starts with one asterisk for each star given and ends with the typed text.
  EXPECT_THAT(sent, ElementsAre(testing::AllOf(testing::StartsWith("** "), testing::EndsWith(" - Долго"))));
  EXPECT_EQ(UIRateGame::currentLeagueWhenShow, UIRateGame::kNever);
}

TEST(LeaveClan, TheYesWaitsLongerInHighClans) {
  Game game;
  int left = 0;
  PopUpHooks::clan.level = [] { return 5; };
  PopUpHooks::clan.leave = [&] { ++left; };
  UIDialogLeaveClan::Show();
  // The seconds are rounded up: a wait of two seconds shows 2 after 0.5 s and 1 after 1.5 s, and
  // it is over at 2.1 s, when the tap counts.
  EXPECT_EQ(game.Run(0.5).Text("UIDialogLeaveClan/btn_yes"), "Да (2)");
  EXPECT_EQ(game.Run(1).Text("UIDialogLeaveClan/btn_yes"), "Да (1)");
  EXPECT_FALSE(Overlays::Get<UIDialogLeaveClan>()->btn_yes->IsUsable());
  game.Run(0.6).Tap("UIDialogLeaveClan/btn_yes");
  EXPECT_EQ(left, 1);
}

TEST(CopySquad, GoesIntoTheChosenOneAndToTheServer) {
  Game game;
  std::vector<std::string> saved;
  // The callback is never called here, so the checks below also show that the deck changes without
  // waiting for an answer.
  PopUpHooks::players.saveSquad = [&](int squad, const std::string& cards, std::function<void()>) {
    saved.push_back(std::to_string(squad) + " " + cards);
  };
  auto squad = [](int id, std::vector<int> cards) {
    auto result = std::make_shared<DataPool::MyCardsClass>();
    result->id = id;
    for (int card : cards) {
      result->cards.push_back(std::make_shared<DataPool::CardDataShort>(card, 0, 1));
      // Read after the card is added, so positions start at 1.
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
  // Squad 9 isn't among the player's decks and only supplies the cards. With no slot chosen they
  // go into squad 0.
  dialog.Set(*squad(9, {5, 6, 0, 8}));
  EXPECT_EQ(dialog.slotsHolder->position.x, 105);
  EXPECT_TRUE(dialog.squadSlot[3]->object().IsActive());
  EXPECT_FALSE(dialog.squadSlot[4]->object().IsActive());
  game.Run(0.5);
  dialog.OnChange();
  EXPECT_THAT(cardsOf(0), ElementsAre(5, 6, 0, 8));

  dialog.Set(*squad(9, {5, 6, 7, 8}));
  // There is no squad 2 yet, so the change has to create one.
  dialog.OnSlot(2);
  dialog.OnChange();
  EXPECT_THAT(cardsOf(2), ElementsAre(5, 6, 7, 8));  // a squad of its own
  // The empty third place is left out of what is sent, and the card after it keeps position 4
  // instead of moving up. In the deck itself the 0 stays.
  EXPECT_THAT(saved, ElementsAre(R"(0 [{"position":1,"cardId":5},{"position":2,"cardId":6},{"position":4,"cardId":8}])",
                                 testing::StartsWith("2 ")));
}
