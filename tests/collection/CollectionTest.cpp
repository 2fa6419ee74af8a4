/*
 * Plays the card collection by taps, holds and drags against a practice server, and checks that
 * the squad on the screen and the one the server keeps agree, also after a lost line, a refused
 * save or a restart. Collector holds the moves that the tests share. A test that needs a different
 * account changes it between Collector(false) and Start, before the collection opens. Cards 40, 1,
 * 3 and 7 hold slots 1 to 4 at the outset, so an expected list tells which cards have moved.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "app/hud/CommonPanelHeader.h"
#include "cards/collection/CollectionRequest.h"
#include "cards/collection/SquadRequests.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/collection/screen/UICardColl.h"
#include "data/TournamentCaps.h"
#include "engine/system/SettingsStore.h"
#include "engine/system/Window.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "practice/Game.h"
#include "practice/pve/Raid.h"
#include "practice/upgrades/Upgrades.h"
#include "pve/raids/UIRaidSquad.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "shop/UINeedResources.h"
#include "text/Loc.h"
#include "ui/text/LocalURL.h"
#include "ui/toolkit/effects/idle/AnimationIdle.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Tests count requests to this path and make them fail. Switching to another squad's tab goes
// through it too, not just a new order of cards.
constexpr const char* kSave = "/api/main/set_deck";
using Ids = std::vector<int>;

/// A veteran, in the collection.
struct Collector : GameWorld {
  // With start false the game has not begun yet, so Me() and the settings can still be changed;
  // the test must then call Start itself.
  explicit Collector(bool start = true) : GameWorld("veteran", {.start = start}) {
    if (start) OpenCards();
  }
  void OpenCards() {
    Tap("CommonPanelFooter_v05/sectors1");
    RunUntilState(GameState::Collection);
    Settle();
  }
  UICardColl& screen() { return *UICardColl::inst(); }
  // The card ids on the screen, slot by slot from the first; an empty slot gives 0.
  Ids Shown() {
    Ids ids;
    for (const Ref<SquadCard>& slot : screen().squad_card_objects) ids.push_back(slot->CardId());
    return ids;
  }
  // Follows the squad that the server has as the current one, which need not be the one on the
  // screen: a raid's squad can show while this still reads the one that fights.
  Ids Stored() { return Me().SquadById(Me().squad).cards; }
  // Cells are numbered from 1 and deckList from 0, so cell 5 is deckList[4].
  int CardInCell(int number) { return screen().deckList[number - 1]->my_card->card_data->id; }
  void ScrollToGrid() {
    screen().MoveScrollView(screen().HeaderDockPosition->position.y);
    Run(1);
  }
  /// Holds a card until it lifts, and drops it on a slot.
  void Carry(const std::string& card, int slot) {
    // The second of holding is what makes this a lift; a short press would open the card, and a
    // quick sideways drag swaps it with its neighbour.
    Press(card + "/my_button").Run(1);
    // PlaceOf is relative to the cards' holder, while MoveTo wants pixels, hence the way through
    // world space.
    Vec2 place = screen().squadCardsHolder->ToWorld(UICardColl::PlaceOf(slot));
    // Callers look at the server right after this, so the last wait has to cover both the card's
    // flight and its save.
    MoveTo(Window::SceneToPixel(place), 0.3).Release().Run(1.5);
  }
  // Presses the button on the opened card. A card of the grid then waits for a slot to be tapped,
  // and a slot of the squad waits for a card to be picked.
  void Use(const std::string& card) { Tap(card + "/my_button").Run(1).Tap("UIBigCardInfo/card/button").Run(1); }
};

}  // namespace

TEST(Collection, GoldCardsMoveOnlyWhileTheSettingsWantIt) {
  Collector game(false);
  for (practice::Card& card : game.Me().cards) card.isGold = true;
  game.Start();
  game.OpenCards();
  // Three rounds cover switching both off and on, whichever way the setting starts: if it is on
  // already, the first round only checks.
  for (bool isOn : {true, false, true}) {
    if (isOn != UIMainMenuSettings::AnimateCards()) {
      // The settings open on top of the card, so the first Back returns to that same card, which
      // must have changed without being reopened. The second Back closes it.
      game.Tap("slot1/my_button").Run(1).Tap("CommonPanelHeader/button_settings").Run(1);
      game.Tap("animation_toggle").Back().Run(1);
      EXPECT_EQ(bool(PanelOf<UIBigCardInfo>()->GetCurrentCard().AnimIdle()), isOn);
      game.Back().Run(1);
    }
    EXPECT_EQ(bool(game.screen().squad_card_objects[0]->object().GetBelow<AnimationIdle>(false)), isOn);
  }
}

TEST(Collection, WhatClosesOverACardLeavesTheHeaderThere) {
  Collector game;
  game.Tap("slot1/my_button").Run(1);
  auto header = PanelOf<CommonPanelHeader>();
  // The measure for the rest of the test: whatever opens above the card may lift the header, but
  // closing it must bring back exactly this depth, and only closing the card itself goes lower.
  int overCard = header->Depth();
  EXPECT_GT(overCard, PanelOf<UIBigCardInfo>()->object().panel()->depth);
  UINeedResources::INeedSilver(1000);
  game.Run(1);
  EXPECT_GT(header->Depth(), overCard);
  game.Back().Run(1);
  EXPECT_EQ(header->Depth(), overCard);
  game.Tap("CommonPanelHeader/button_settings").Run(1).Back().Run(1);
  EXPECT_EQ(header->Depth(), overCard);
  game.Back().Run(1);
  EXPECT_FALSE(header->IsBig()) << "the collection wants the short one";
  EXPECT_LT(header->Depth(), overCard);
}

TEST(Collection, ADraggedCardIsSavedOnceAndOutlastsARestart) {
  Collector game(false);
  game.PlayAndKill([&] {
    game.OpenCards();
    EXPECT_THAT(game.Shown(), ElementsAre(40, 1, 3, 7));
    // The two cards change places: 40 goes to slot 4 and 7 comes to slot 1, in a single save.
    game.Carry("slot1", 4);
    EXPECT_EQ(game.server.TimesAsked(kSave), 1);
  });
  game.Start();
  game.OpenCards();
  EXPECT_THAT(game.Shown(), ElementsAre(7, 1, 3, 40));
  EXPECT_EQ(game.Stored(), game.Shown());
}

TEST(Collection, TheNewOrderFightsAndACardOpensInTheFight) {
  Collector game;
  game.Me().spells = {1};  // nothing to choose before the fight
  game.Carry("slot1", 4);
  game.Back().Run(1).Tap("UIMainMenu/arena_btn");
  game.RunUntilState(GameState::FightPvPWait_v02);
  game.Run(1).Tap("UIFightWait_v02/locker");
  game.RunUntilState(GameState::FightPvP);
  UIFight& table = *PanelOf<UIFight>();
  // The table takes a card's tap as a choice only on the player's turn, so the start, the
  // opponent's move and the running animation are waited out first.
  game.Run(1.5).RunUntil(
      [&] { return !table.waiting_starting && table.MyTurn() && !table.fight_animation->IsPlaying(); });
  // Position counts from 1 and Places from 0. The card is found by its position because it is the
  // one that card0 stands for in the taps below.
  const UserPvpCard& fighter = *table.gm_my->getMyDeck().Places()[table.card_objects[0]->Position() - 1];
  Ids fighting;
  for (const UserPvpCard* card : table.gm_my->getMyDeck().Places()) fighting.push_back(card->getCardId());
  EXPECT_THAT(fighting, ElementsAre(7, 1, 3, 40));

  game.Run(1).Tap("UIFight/card0").Run(1);
  EXPECT_TRUE(game.IsShown("UIFight/usual_text")) << "the table asks for a target";
  game.Tap("help_my/infoSprite").Run(1);
  EXPECT_EQ(StateMachine::State(), GameState::CardInfoFromFight);
  EXPECT_EQ(PanelOf<UIBigCardInfo>()->GetCardID(), fighter.getCardId());
  EXPECT_EQ(game.Text("UIBigCardInfo/card/level"), "12");
  // Compared with the fighter's health at this moment, not a fixed number, since blows may have
  // fallen before this turn.
  EXPECT_EQ(game.Text("UIBigCardInfo/card/stat_health"), std::to_string(fighter.getHealth()));
  game.Back();
  game.RunUntilState(GameState::FightPvP);
}

TEST(Collection, ASquadThatCouldNotBeSavedIsPutBackOnASlowLine) {
  Collector game;
  game.server.isLineCut = true;
  game.ScrollToGrid();
  game.Carry("UICardColl/cell5", 1);
  // The screen shows the new card at once, ahead of the server, which has heard nothing while the
  // line is cut.
  EXPECT_NE(game.Shown(), game.Stored());
  game.Run(4);
  game.server.isLineCut = false;
  // Answers now take 2 seconds, and the 12 seconds leave room for several in a row. The check then
  // asks only that both sides agree.
  game.server.delay = 2;
  game.Run(12);
  EXPECT_EQ(game.Shown(), game.Stored());
}

TEST(Collection, EveryWayIntoTheSquadEndsWithScreenAndServerAlike) {
  Collector game;
  // The ways run in one game, each starting from the squad the last one left. saves is the total
  // since the game began, so a way that must not save repeats the previous number.
  auto expect = [&](const char* way, const Ids& squad, int saves) {
    game.Run(1.5);
    EXPECT_EQ(game.Shown(), squad) << way;
    EXPECT_EQ(game.Stored(), squad) << way;
    EXPECT_EQ(game.server.TimesAsked(kSave), saves) << way;
  };

  game.Carry("slot2", 2);
  expect("dropped where it was", {40, 1, 3, 7}, 0);
  game.Press("slot2/my_button").Run(1).MoveTo(Window::SceneToPixel({0.55f, 0.98f}), 0.3).Release();
  expect("dropped outside, above its own corner", {40, 1, 3, 7}, 0);
  // A swipe to the right swaps the card with the next one: 3 and 7 change places.
  game.Drag("slot3/my_button", {120, 0});
  expect("a swiped row", {40, 1, 7, 3}, 1);

  game.ScrollToGrid();
  // Read before the card is used, because the cell may show a different card once this one is in
  // the squad.
  int fifth = game.CardInCell(5);
  game.Use("UICardColl/cell5");
  game.Tap("slot2/my_button");
  expect("the card first, then its slot", {40, fifth, 7, 3}, 2);

  // Choosing the slot first switches to tab 1, so the test goes back to tab 0 to find card 7,
  // which already stands in slot 3.
  game.Use("slot1");
  EXPECT_EQ(UICardColl::current_coll_tab, 1);
  game.Tap("collection_tabs0").Run(1);
  // Card 7 is looked for in cells 1 and 2, and otherwise taken to be in cell 3.
  int cell = game.CardInCell(1) == 7 ? 1 : game.CardInCell(2) == 7 ? 2 : 3;
  game.Tap(fmt::format("UICardColl/cell{}/button_pick", cell));
  // A card cannot stand in two slots: 7 moves to slot 1 in place of 40, and its old slot 3 is left
  // empty, as 0.
  expect("the slot first, then a card of another slot", {7, fifth, 0, 3}, 3);

  // Nothing comes back in exchange from an empty slot, so slot 4 becomes the empty one.
  game.Carry("slot4", 3);
  expect("dropped on an empty slot", {7, fifth, 3, 0}, 4);

  game.ScrollToGrid();
  int first = game.CardInCell(1);
  game.Carry("UICardColl/cell1", 4);
  expect("dragged up from the grid", {7, fifth, 3, first}, 5);
}

TEST(Collection, ACardThatWaitsIsNeverLost) {
  Collector game;
  // Choosing card 1, which is in the squad, takes it out of slot 2 and makes it wait for a new
  // slot. The gap is on the screen only; no save has been asked for.
  auto takeOut = [&] {
    game.screen().OnCardPickChoice(DataPool::MyCards.GetCard(1));
    game.Run(1);
    EXPECT_THAT(game.Shown(), ElementsAre(40, 0, 3, 7));
  };
  takeOut();
  game.server.Answer("/api/log/error", "{}");
  // Another card is moved while card 1 waits. Cancelling must put 1 back in slot 2 and leave 40 in
  // slot 1.
  game.Carry("slot1", UICardColl::kFifthSlot);
  game.screen().CancelAction();
  game.Run(1);
  EXPECT_THAT(game.Shown(), ElementsAre(40, 1, 3, 7));

  takeOut();
  game.Back().Run(1);
  EXPECT_THAT(game.Shown(), ElementsAre(40, 1, 3, 7)) << "the back key cancels";

  takeOut();
  // Closes the screen with the card still waiting. It must return to the client's own deck, at
  // position 2 counted from 1, and the server must not hear of the gap.
  game.screen().OnClose();
  game.RunUntilState(GameState::MainMenu);
  EXPECT_EQ(DataPool::MyDeck.GetDeck()->GetCard(1)->position, 2);
  EXPECT_EQ(game.server.TimesAsked(kSave), 0);

  game.OpenCards();
  takeOut();
  // 40 moves into the gap in slot 2, so the waiting 1 takes the slot that 40 left, and the save
  // holds four cards.
  game.Drag("slot1/my_button", {120, 0}).Run(1.5);
  EXPECT_THAT(game.Stored(), ElementsAre(1, 40, 3, 7)) << "another one takes its slot";
}

TEST(Collection, ACardThatWaitsOutlastsTheResultOfAnUpgrade) {
  for (bool isOtherChosen : {false, true}) {
    Collector game(false);
    // The evolution of card 5 ends 15 seconds after it is set up, so its result comes up over the
    // collection while card 1 is waiting.
    game.Me().State<practice::UpgradeTimer>() = {
        .kind = practice::Upgrade::Evolution, .cardId = 5, .endsAt = game.Practice().Time() + 15};
    game.Start();
    game.OpenCards();
    game.screen().OnCardPickChoice(DataPool::MyCards.GetCard(1));
    game.RunUntilShown("ui_card_evolution_up/anywhere");
    while (game.IsShown("anywhere")) game.Tap("anywhere").Frames(2);
    game.Settle().Tap("upgradePanel/close").Run(1);
    // The result leaves a card open. The two rounds leave it by choosing that card instead of the
    // waiting one, or by just closing it; either way Back must then restore card 1.
    game.Tap(isOtherChosen ? "UIBigCardInfo/card/button" : "UIBigCardInfo/card/close");
    game.RunUntilState(GameState::Collection);
    game.Run(1).Back().Run(1);
    EXPECT_THAT(game.Shown(), ElementsAre(40, 1, 3, 7)) << isOtherChosen;
    // A later swap shows that nothing of the wait is left behind: the save has card 1 in its slot,
    // and only 3 and 7 trade places.
    game.Drag("slot3/my_button", {120, 0}).Run(1.5);
    EXPECT_THAT(game.Stored(), ElementsAre(40, 1, 7, 3)) << isOtherChosen;
  }
}

TEST(Collection, TheRaidsSquadIsNeverMistakenForTheOneThatFights) {
  Collector game(false);
  game.Start();
  UIRaidSquad::squadNumber = 1;
  PanelOf<UIRaidSquad>()->OnChangeSquad();
  game.RunUntilState(GameState::Collection);
  game.Settle();
  // The fresh collection data must not turn the screen back to the squad that fights, or the drag
  // below would change the wrong one.
  Queue(RequestTypes::Collection);  // as when a new card is looked at
  game.Settle().Drag("slot1/my_button", {120, 0}).Run(1.5);
  // The swap went to squad 1, while Stored, which reads the current squad, still has the old
  // order.
  EXPECT_EQ(game.Me().SquadById(1).cards, game.Shown());
  EXPECT_THAT(game.Stored(), ElementsAre(40, 1, 3, 7));

  game.GoTo(GameState::MainMenu).Settle();
  game.OpenCards();
  // Opened from the main menu, the screen does choose the squad that fights, so a tab changes the
  // server's current one.
  game.Tap("squad_tabs2").Run(1);
  EXPECT_EQ(game.Me().squad, 2);
}

TEST(Collection, WhoIsOnARaidStaysInTheSquadAndEntersNone) {
  Collector game(false);
  // Card 7 is in the squad and card 2 is not, which gives one raider that may stay and one that
  // may not enter.
  game.Me().State<practice::Raid>() = {
      .bossId = 3, .endsAt = game.Practice().Time() + 3600, .hours = 3, .cards = {7, 2}};
  game.Start();
  game.OpenCards();
  game.Drag("slot1/my_button", {120, 0}).Run(1.5);
  EXPECT_THAT(game.Stored(), ElementsAre(1, 40, 3, 7)) << "the others change places";

  // The refusal comes when card 2 is put in slot 1; afterwards the screen must be back at the
  // server's squad, without a gap.
  game.screen().OnCardPickChoice(DataPool::MyCards.GetCard(2));
  game.Run(1).Tap("slot1/my_button").Run(2);
  EXPECT_EQ(game.Text("UICommonDialog/text"), "Ваши карты заняты в набеге, выберите другие");
  EXPECT_THAT(game.Stored(), ElementsAre(1, 40, 3, 7));
  EXPECT_EQ(game.Shown(), game.Stored());

  // The squad chosen by the game must leave out both raiders, even 7, which was in it, and still
  // fill its slots: 0 would be an empty one.
  game.Back().Run(1).Tap("randomSquadButton").Run(2);
  EXPECT_THAT(game.Stored(), testing::Each(testing::Not(testing::AnyOf(0, 7, 2))));
}

TEST(Collection, AnnouncesCheapUpgradesWhileTheirOfferRuns) {
  GameWorld game("smith-on-sale");
  game.Tap("CommonPanelFooter_v05/sectors1").Run(2);
  EXPECT_TRUE(game.IsShown("UICardColl/discount"));
}

TEST(Collection, AfterAFailedSaveTheSquadIsAgainTheServersOne) {
  Collector game;
  // Only the answer is lost; the server does store the swap, 1, 40, 3, 7. The refused carry
  // changes nothing, so the swipe of slot 1 below leads back to 40, 1, 3, 7. It would not if the
  // screen had kept the order from before the lost answer.
  game.server.LoseNextAnswer(kSave);
  game.Carry("slot1", 2);
  EXPECT_TRUE(game.IsShown("UICommonDialog"));
  game.Back().Run(1);
  game.server.RefuseNext(kSave, 483);
  game.Carry("slot3", 4);
  EXPECT_EQ(game.Text("UICommonDialog/text"), "Ваши карты заняты в набеге, выберите другие");
  game.Back().Run(1).Drag("slot1/my_button", {120, 0}).Run(1.5);
  EXPECT_THAT(game.Stored(), ElementsAre(40, 1, 3, 7));

  game.Tap("customizationButton").Run(1);
  std::string name = game.Text("collectionSquadTitle/label");
  game.server.RefuseNext("/api/main/update_deck", 400);
  game.Write("inputField", "Волки").Tap("icon15").Tap("confirm").Run(2);
  EXPECT_EQ(game.Text("collectionSquadTitle/label"), name);
  EXPECT_NE(game.screen().squad_tabs[0]->iconId, 15);
  // The squad switch itself is refused, so both the cards and the lit tab have to return to the
  // first squad.
  game.server.RefuseNext(kSave, 409);
  game.Back().Run(1).Tap("squad_tabs2").Run(2);
  EXPECT_THAT(game.Shown(), ElementsAre(40, 1, 3, 7));
  EXPECT_NEAR(game.screen().squad_active_btn->position.x, game.screen().squad_tabs[0]->object().position.x, 1)
      << "the lit tab is that of the squad which shows";
}

TEST(Collection, TheBackKeyClosesARefusalThatCameDuringACardsFlight) {
  Collector game;
  game.ScrollToGrid();
  game.server.RefuseNext(kSave, 409);
  game.Use("UICardColl/cell5");
  // The refusal comes while the card is still flying to its slot. Back must close that message and
  // not the collection beneath it.
  game.Tap("slot2/my_button").Run(1.5);
  game.Back().Run(1);
  EXPECT_FALSE(game.IsShown("UICommonDialog/text"));
  EXPECT_EQ(StateMachine::State(), GameState::Collection);
}

TEST(Collection, NameIconAndAutoTeamOutlastARestart) {
  Collector game(false);
  game.PlayAndKill([&] {
    game.OpenCards();
    game.Tap("squad_tabs5").Run(1).Tap("randomSquadButton").Run(1).Tap("customizationButton").Run(1);
    game.Write("inputField", "Волки").Tap("icon15").Tap("confirm").Run(1);
  });
  game.Start();
  game.OpenCards();
  EXPECT_EQ(game.Text("collectionSquadTitle/label"), "Волки");
  EXPECT_EQ(game.screen().squad_tabs[5]->iconId, 15);
  EXPECT_THAT(game.Shown(), ElementsAre(1, 40, 3, 7)) << "the best fighters in front, the best others behind";

  // With the client's deck emptied, the number of the current squad and its four cards can come
  // only from the answer to this request.
  DataPool::MyDeck = {};
  RequestOf<SquadRequest>()->Send();
  game.Run(1);
  EXPECT_EQ(DataPool::MyDeck.deck_current, 5);
  EXPECT_EQ(DataPool::MyDeck.GetDeck()->cards.size(), 4u);
}

TEST(Collection, LookingAtACardClearsItsMarkAndKeepsTheGrid) {
  Collector game;
  game.ScrollToGrid();
  // The search starts at index 1, so a cell always stands before the new card. If deckList[4] is
  // new, cell is 4: the test opens cell 4, and the swipe to the left brings up cell 5, the new
  // one. Its mark must thus go even when the card itself was not tapped.
  int cell = 1;
  while (!game.screen().deckList[cell]->my_card->card_data->is_new) ++cell;
  int fresh = game.CardInCell(cell + 1);
  // Compared exactly at the end: coming back from the card must not scroll the grid.
  float height = game.screen().scroll_view->object().position.y;

  game.Tap(fmt::format("UICardColl/cell{}/my_button", cell)).Run(1).Drag("UIBigCardInfo/swipe", {-120, 10}).Run(1);
  EXPECT_EQ(PanelOf<UIBigCardInfo>()->GetCardID(), fresh);
  game.Tap("UIBigCardInfo/card/details_button");
  game.RunUntilState(GameState::CardInfoDetailed);
  game.Back();
  game.RunUntilState(GameState::CardInfo);
  game.Back();
  game.RunUntilState(GameState::Collection);
  game.Settle();
  EXPECT_EQ(game.screen().scroll_view->object().position.y, height);
  EXPECT_FALSE(game.screen().GetCollectionCard(fresh)->new_card_mark->IsActive());
  EXPECT_FALSE(game.Me().FindCard(fresh)->isNew);
}

TEST(Collection, ACardThatEntersTheSquadIsNewNoMore) {
  Collector game;
  // Read before card 40 is marked, so the counter has to come back to this number and not stay one
  // higher.
  int marked = std::stoi(game.Text("cards_counter/value"));
  auto expectSeen = [&](const char* way) {
    // The 15 seconds give the client time to bring its counter in line with the server.
    game.Run(15);
    EXPECT_FALSE(game.Me().FindCard(40)->isNew) << way;
    EXPECT_EQ(game.Text("cards_counter/value"), std::to_string(marked)) << way;
  };
  game.Me().FindCard(40)->isNew = true;
  game.Tap("randomSquadButton");
  expectSeen("chosen by the game");
  game.Me().FindCard(40)->isNew = true;
  game.Carry("slot1", 4);
  expectSeen("put there by hand");
}

TEST(Collection, TheTournamentViewCapsWhatIsShownAndNotTheCard) {
  Collector game;
  // Card 40 is of level 12. In the tournament view its slot and its big picture say 5, while the
  // card's own data must keep 12.
  TournamentCaps::level = 5;
  game.screen().ChangeTournamentMode();
  EXPECT_EQ(game.Text("slot1/level"), "5");
  EXPECT_FALSE(game.IsShown("slot1/quality_nest"));
  game.Tap("slot1/my_button").Run(1);
  EXPECT_EQ(game.Text("UIBigCardInfo/card/level"), "5");
  EXPECT_EQ(DataPool::MyCards.GetCard(40)->level, 12);
}

TEST(Collection, ItsTabsStayBelowTheHeaderOfAWindowThatGetsLower) {
  Collector world;
  Window::Resize(640, 1492);
  world.Run(0.5);
  // Scrolls far up in the tall window, so that the lower one has to pull the tabs back under its
  // header. The tap at the end is the check: the tab must be within reach.
  world.screen().scroll_view->MoveBy({0, 2000});
  world.Run(1);
  Window::Resize(640, 1136);
  world.Run(0.5).Tap("UICardColl/collection_tabs1");
}

TEST(Collection, OnANewDeviceItPassesByOnceAndLetsGo) {
  Collector game(false);
  // Without this key the game takes the collection as never seen, which starts the first look. It
  // has to go before Start.
  SettingsStore::Delete(SaveManager::Keys::FirstLookingAtCollection);
  game.Start().Tap("CommonPanelFooter_v05/sectors1");
  // Waits for the look to begin and then to end; waiting only for the end could succeed before it
  // had begun. Opening and closing a card afterwards must not start it again.
  game.RunUntil([] { return UICardColl::first_looking_in_process; });
  game.RunUntil([] { return !UICardColl::first_looking_in_process; });
  game.RunUntilShown("UICommonDialog/text");
  EXPECT_EQ(game.Text("UICommonDialog/text"), Loc::Get("Настройки производительности были изменены на рекомендуемые"));
  game.Run(6).Tap("slot1/my_button");
  game.RunUntilState(GameState::CardInfo);
  game.Back().Run(0.5);
  EXPECT_FALSE(UICardColl::first_looking_in_process);
}

TEST(BigCard, ShowsTheNumbersThatItsOpenerKnows) {
  GameWorld game;
  DataPool::CardDataShort card(1, 0, 7);
  // The opener's attack is to be shown as given, in place of one worked out from the card and its
  // level 7.
  card.overrideAttack = 250;
  LocalURL::calls.card(card);
  game.Run(1);
  EXPECT_EQ(game.Text("UIBigCardInfo/card/level"), "7");
  EXPECT_EQ(game.Text("UIBigCardInfo/card/stat_damage"), "250");
  EXPECT_FALSE(game.IsShown("UIBigCardInfo/card/button"));
  game.Tap("UIBigCardInfo/card/help").Run(1);
  EXPECT_FALSE(game.IsShown("UICommonDialog")) << "the server has the page";
  game.Back().Run(1).Tap("UIBigCardInfo/card/close");
  game.RunUntilState(GameState::MainMenu);
}
