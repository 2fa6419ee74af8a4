/*
 * While an answer of the server is held back, the player goes on changing squads, and the late
 * answer must not undo what was done meanwhile. The fixture brings the game to the settled
 * collection screen; a test then delays one address or all of them, acts within that time and runs
 * on until the answers are in. Stored() reads what the server keeps and Shown() what the slots
 * display, so the two can also be held against each other.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "cards/collection/CollectionRequest.h"
#include "cards/collection/screen/UICardColl.h"
#include "net/Queue.h"
#include "practice/Game.h"
#include "shell/StateMachine.h"

using testing::ElementsAre;

namespace {

struct LateAnswers : testing::Test {
  GameWorld game{"veteran"};
  LateAnswers() {
    game.Tap("CommonPanelFooter_v05/sectors1");
    game.RunUntilState(GameState::Collection);
    game.Settle();
  }
  std::vector<int> Stored(int squad) { return game.Me().SquadById(squad).cards; }
  std::vector<int> Shown() {
    std::vector<int> cards;
    for (const Ref<SquadCard>& slot : PanelOf<UICardColl>()->squad_card_objects) cards.push_back(slot->CardId());
    return cards;
  }
};

}  // namespace

TEST_F(LateAnswers, DoNotUndoASwap) {
  game.server.DelayNext("/api/main/user_cards", 0.9);
  Queue("refresh", [] { RequestOf<CollectionRequest>()->Send(); });
  game.Run(0.4);
  // The refresh is still out when slot 3 is dragged at 0.4 s. A drag of 120 to the right swaps
  // neighbours, so 40, 1, 3, 7 becomes 40, 1, 7, 3.
  game.Drag("slot3/my_button", {120, 0});
  game.Run(3);
  EXPECT_THAT(Stored(0), ElementsAre(40, 1, 7, 3));
  game.Drag("slot1/my_button", {120, 0});
  game.Run(2);
  EXPECT_THAT(Stored(0), ElementsAre(1, 40, 7, 3));
}

TEST_F(LateAnswers, DoNotChooseAnotherSquad) {
  game.server.DelayNext("/api/main/setNotNew", 0.9);
  Queue("look", &CollectionRequest::SendLookAtNewCard, 4);
  game.Run(0.4);
  game.Tap("squad_tabs1").Run(3);
  game.Drag("slot3/my_button", {120, 0});
  game.Run(2);
  EXPECT_EQ(game.Me().squad, 1);
  EXPECT_THAT(Stored(0), ElementsAre(40, 1, 3, 7));
  EXPECT_THAT(Stored(1), ElementsAre(10, 11, 16, 5));
}

TEST_F(LateAnswers, DoNotUndoARenaming) {
  game.server.DelayNext("/api/main/autoTeam", 1.7);
  game.Tap("randomSquadButton").Run(0.4).Tap("customizationButton").Run(0.3);
  game.Write("inputField", "Wolves").Tap("confirm").Run(3);
  EXPECT_EQ(game.Text("collectionSquadTitle/label"), "Wolves");
  EXPECT_THAT(Stored(0), ElementsAre(1, 40, 3, 7));
}

TEST_F(LateAnswers, ShowASquadThatWasFilledBehindACard) {
  game.server.DelayNext("/api/main/autoTeam", 1);
  game.Tap("randomSquadButton").Run(0.25).Tap("slot3/my_button");
  game.RunUntilState(GameState::CardInfo);
  game.Run(2).Back().Run(1);
  EXPECT_THAT(Shown(), ElementsAre(1, 40, 3, 7));
}

TEST_F(LateAnswers, ShowASquadThatWasFilledBetweenTwoSwaps) {
  game.server.delay = 1.5;
  game.Drag("slot3/my_button", {120, 0}).Run(0.5).Tap("randomSquadButton").Run(0.5);
  game.Drag("slot1/my_button", {120, 0}).Run(10);
  EXPECT_EQ(Shown(), Stored(0));
}

TEST_F(LateAnswers, LeaveASquadFilledThoughAnotherOneIsChangedMeanwhile) {
  // The first round returns to squad 0 before the fill is answered, about 1.1 s after asking for
  // it, and the second round only after those 2 s are over.
  for (double lookElsewhere : {0.4, 4.0}) {
    SCOPED_TRACE(lookElsewhere);
    game.server.DelayNext("/api/main/autoTeam", 2);
    game.Tap("randomSquadButton").Run(0.4).Tap("squad_tabs1").Run(0.3);
    game.Drag("slot1/my_button", {120, 0}).Run(lookElsewhere).Tap("squad_tabs0").Run(4);
    EXPECT_THAT(Shown(), ElementsAre(1, 40, 3, 7));
    EXPECT_EQ(Shown(), Stored(0));
    // Swapping the first two cards back gives 40, 1, 3, 7, so the next round again has something
    // to fill.
    game.Drag("slot1/my_button", {120, 0}).Run(3);
  }
}

TEST_F(LateAnswers, LetTwoSquadsBeFilledInARow) {
  game.server.delay = 1.5;
  game.Tap("randomSquadButton").Run(0.5).Tap("squad_tabs1").Run(0.5).Tap("randomSquadButton").Run(9);
  for (int squad : {0, 1}) EXPECT_THAT(Stored(squad), ElementsAre(1, 40, 3, 7));
  EXPECT_EQ(Shown(), Stored(1));
}

TEST_F(LateAnswers, LeaveWhatIsWantedAgainAfterAChange) {
  game.server.DelayNext("/api/main/autoTeam", 3);
  // The second fill is asked for at about 2 s, with the first still out until 3 s, so the swap
  // between them must not outlive it.
  game.Tap("randomSquadButton").Run(1.2).Drag("slot3/my_button", {120, 0}).Run(0.8);
  game.Tap("randomSquadButton").Run(5);
  EXPECT_THAT(Stored(0), ElementsAre(1, 40, 3, 7));
}

TEST_F(LateAnswers, HoldUpNoChangeButTheFight) {
  constexpr const char *kSave = "/api/main/set_deck", *kJoin = "/api/pvp/join";
  game.server.DelayNext(kSave, 2.5);
  game.Drag("slot3/my_button", {120, 0}).Run(0.7);
  game.Drag("slot1/my_button", {120, 0}).Run(0.7);
  EXPECT_THAT(Stored(0), ElementsAre(1, 40, 7, 3)) << "the game may be closed now";
  Queue(RequestTypes::FightWaitJoin);
  game.Run(0.7);
  EXPECT_EQ(game.server.TimesAsked(kJoin), 0);
  game.RunUntil([&] { return game.server.TimesAsked(kJoin) == 1; });
  // Two swaps take three saves, because the slow first one could overwrite the second on the
  // server. The fight is joined only after that.
  EXPECT_EQ(game.server.TimesAsked(kSave), 3) << "the first may have come after the second";
  EXPECT_THAT(Stored(0), ElementsAre(1, 40, 7, 3));
}
