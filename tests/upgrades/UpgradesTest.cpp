/*
 * Plays through card upgrades by level, quality and evolution, from the offer on the big card
 * through payment and timer to the result. A test opens a card on a Smithy world, presses kBuy,
 * and then finishes for gold, with accelerators or by letting the clock run. It compares the
 * screens and the client's DataPool with the server's own state, and TimesAsked shows how often a
 * request went out. Where the player's state must differ from the start, the world is made with
 * start = false, changed, and only then started. Delays and lost answers are set just before the
 * step that sends the request.
 */
#include <gmock/gmock.h>

#include "app/hud/CommonPanelHeader.h"
#include "cards/collection/CollectionRequest.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/collection/screen/UICardColl.h"
#include "cards/upgrades/frames/UpgradeFrames.h"
#include "cards/upgrades/items/UIItems.h"
#include "cards/upgrades/panel/UICardInfoUpgradeBase.h"
#include "cards/upgrades/results/UpgradeResults.h"
#include "cards/upgrades/timers/TimerScreens.h"
#include "data/Player.h"
#include "engine/system/Window.h"
#include "fight/screen/cards/UIFightCard.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "practice/Calendar.h"
#include "practice/Catalog.h"
#include "practice/Game.h"
#include "shell/AdminMode.h"
#include "shell/StateMachine.h"
#include "shop/UINeedResources.h"
#include "shop/screen/UIShop_v02.h"
#include "tests/upgrades/Smithy.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Action = SmallCard::OnClickActions;

/// Also when the line is so slow that the player is back at the card first.
TEST(Upgrades, ACardThatWasTrainedOnTheWayShowsItsExperience) {
  // With a delay of 1 the cards arrive after the player has closed the shop, which happens half a
  // second after the purchase.
  for (double delay : {0.0, 1.0}) {
    Smithy world;
    world.OpenCard(5);
    Ref<UIBigCardInfo> info = PanelOf<UIBigCardInfo>();
    info->Set(DataPool::MyCards.GetCard(5), Action::choose, true, DataPool::MyCards.cards);
    world.Do({"buttonLevelUp", kBuy, "UINeedResources/accept"}).Run(1);
    EXPECT_EQ(info->GetCurrentCard().exp_text->Text(), "Опыт: 10 / 80");
    auto& offers = UIShop_v02::inst()->training_section->cards_list;
    auto offer = std::ranges::find(offers, 5, [](const Ref<ShopCard>& one) { return one->panel_data.id; });
    world.server.DelayNext("/api/main/user_cards", delay);
    (*offer)->OnBuy();
    world.Run(0.5).Tap("close_button_panel/close_button").Run(5);
    // The label counts experience within the level. It showed 10 of 80 at first, so 160 of the
    // total belongs to earlier levels and has to be taken off before the two are compared.
    int gained = world.Card(5).exp - 160;
    EXPECT_GT(gained, 10);
    EXPECT_EQ(info->GetCurrentCard().exp_text->Text(), fmt::format("Опыт: {} / 80", gained)) << delay;
    // The collection holds its own tile for the card, which must have the new total as well.
    EXPECT_EQ(PanelOf<UICardColl>()->GetCollectionCard(5)->card_data->exp, world.Card(5).exp) << delay;
  }
}

/// From the chests of the shop, where a card's offer has led.
void OpenChest(Smithy& world) {
  world.Tap("UIShop_v02/chest5/button");
  world.RunUntilState(GameState::RewardTemp);
  while (StateMachine::State() == GameState::RewardTemp) world.PressAt({320, 600}).Release().Run(0.5);
  world.Settle();
}

TEST(Upgrades, ANewCardOutOfAChestStandsInTheCollectionWhenThePlayerIsBack) {
  Smithy world("smith", {.start = false});
  for (int id : world.Practice().Cards().Collectible())
    if (!world.Me().FindCard(id)) world.Me().shards[id] = 9;
  world.Start();
  world.OpenCard(5).Do({"buttonLevelUp", kBuy, "UINeedResources/accept", "Bubble/bubble_sprite"});
  // Not each chest holds a new card, so chests are opened until the server counts one more.
  for (std::size_t before = world.Me().cards.size(); world.Me().cards.size() == before;) OpenChest(world);
  world.GoBack().GoBack();
  EXPECT_EQ(StateMachine::State(), GameState::Collection);
  // The card won last stands at the end of the player's list.
  const int won = world.Me().cards.back().cardId;
  EXPECT_TRUE(PanelOf<UICardColl>()->GetCollectionCard(won));
  // The card has to leave the list of those not found as well, or it would stand on the screen
  // twice.
  EXPECT_FALSE(PanelOf<UICardColl>()->not_found_collection->GetNotFoundCard(DataPool::MyCards.GetCard(won)));
}

TEST(Upgrades, ShardsOutOfAChestLieInTheBagWhenThePlayerIsBack) {
  Smithy world("smith", {.start = false});
  world.Me().shards = {{2, 3}};
  world.Start();
  world.Do({kBag, "UIItems/buttons2", "containers1/tile1", "UIItemCardParticleDetailed/card", "buttonEvolution", kBuy,
            "UINeedResources/accept", "Bubble/bubble_sprite"});
  OpenChest(world);
  world.GoBack().GoBack().Do({"UIItemCardParticleDetailed/close"});
  EXPECT_EQ(StateMachine::State(), GameState::ItemsList);
  // Makes sure that the chest gave shards at all; otherwise the loop below would prove little.
  EXPECT_NE(world.Me().shards, (std::map<int, int>{{2, 3}}));
  for (auto [id, count] : world.Me().shards) {
    Ref<UICardParticle> tile = PanelOf<UIItems>()->GetParticle(id);
    // A card without a tile counts as 0, so a missing tile fails for each count above that.
    EXPECT_EQ(tile ? tile->Current_data->count : 0, count) << id;
  }
}

TEST(Upgrades, ALevelIsPaidOnceAndShowsEverywhere) {
  Smithy world;
  int silver = world.Me().silver, gold = world.Me().gold;
  // The purchase is carried out but its answer is lost. The game asks a second time, and the
  // checks below show two requests and one payment of 3300 silver and three items.
  world.server.LoseNextAnswer(kBuyPath);
  world.OpenCard(1).Do({"buttonLevelUp"}).Tap(kBuy).RunUntilShown("upgradeInProgress");
  world.Run(0.1);  // a quick player finishes it at once
  EXPECT_EQ(world.server.TimesAsked(kBuyPath), 2);
  EXPECT_EQ(world.Me().silver, silver - 3300);
  EXPECT_EQ(world.Me().ItemsOf(3), 5 - 3);

  EXPECT_THAT(world.Find("goldCostTimer")->GetBelow<VUILabel>()->PlainText(), HasSubstr("17"));
  world.server.LoseNextAnswer(kFinishPath);
  world.Do({kFinishForGold});
  // The 17 gold shown on the button is what is paid, once again in spite of a lost answer.
  EXPECT_EQ(world.Me().gold, gold - 17);
  world.RunUntil([] { return PanelOf<UIBigCardInfo>()->ui_card_level_up->IsFinishState(); });
  EXPECT_THAT(PanelOf<UIBigCardInfo>()->ui_card_level_up->big_card->descriptionScroll->labels[0]->Text(),
              HasSubstr("9"));
  world.CloseResult();
  EXPECT_EQ(world.Text("UIBigCardInfo/card/level"), "11");
  EXPECT_EQ(PanelOf<UIBigCardInfo>()->upgradePanel->OpenedType, UpgradeKind::LEVELUP);
  // Card, collection and deck each keep a level of their own to show, so each is checked by
  // itself. In the deck the card must also keep its position.
  EXPECT_EQ(PanelOf<UICardColl>()->GetCollectionCard(1)->level->Text(), "11");
  EXPECT_EQ(DataPool::MyDeck.GetDeck()->GetCard(1)->level, 11);
  EXPECT_EQ(DataPool::MyDeck.GetDeck()->GetCard(1)->position, 2);
  world.CheckHeader();

  world.GoTo(GameState::MainMenu).Settle();
  world.Do({"UIMainMenu/arena_btn"}).Tap("UIFightWait_v02/locker");
  world.RunUntilState(GameState::FightPvP);
  // The cards are read only when the fight has stopped waiting for its start.
  world.Run(1.5).RunUntil([] { return !PanelOf<UIFight>()->waiting_starting; });
  std::vector<std::string> onTheTable;
  // Each card on the table becomes "level damage health", so the three values are compared as
  // belonging to one card.
  for (const Ref<UIFightCard>& card : PanelOf<UIFight>()->object().GetAllBelow<UIFightCard>(false))
    onTheTable.push_back(card->level_value->Text() + " " + card->damage_value->Text() + " " +
                         card->health_value->Text());
  EXPECT_THAT(onTheTable, testing::Contains("11 9 24"));  // it was 10, 8 and 23
}

TEST(Upgrades, WhatIsUsedUpTakesTheMarkFromOtherCards) {
  Smithy world;
  // Card 2 becomes a copy of card 1 and then gets its own id back, so both need the same items and
  // both carry the mark at first.
  practice::Card& other = world.Card(2) = world.Card(1);
  other.cardId = 2;
  auto isMarked = [&](int id) {
    return PanelOf<UICardColl>()->GetCollectionCard(id)->object().GetAbove<CollectionCard>()->highlight->IsActive();
  };
  world.OpenCard(1);
  EXPECT_TRUE(isMarked(2));
  world.Do({"buttonLevelUp", kBuy}).GoBack().GoBack();
  EXPECT_EQ(StateMachine::State(), GameState::Collection);
  EXPECT_FALSE(isMarked(2)) << "three items of five are gone";
}

TEST(Upgrades, ThreeTouchesSkipAndCloseAResult) {
  Smithy world;
  world.OpenCard(3).Do({"buttonLevelUp"}).Tap(kBuy).RunUntilShown("anywhere");
  // Back and two taps hurry the animation to its end, but the result stays open with the new
  // level. Only the next tap closes it.
  world.Back().Tap("anywhere").Tap("anywhere");
  EXPECT_EQ(world.Text("ui_card_level_up/level"), "3");
  EXPECT_TRUE(world.IsShown("anywhere"));
  world.Tap("anywhere");
  EXPECT_FALSE(world.IsShown("anywhere"));
  EXPECT_EQ(StateMachine::State(), GameState::CardInfo);
}

TEST(Upgrades, AFingerThatTapsOnRaisesACardByOneLevel) {
  Smithy world("smith", {.start = false});
  world.Card(3).exp = 5000;
  world.Start();
  world.OpenCard(3).Do({"buttonLevelUp"});
  // The place is worked out once, before the first press. The later presses hit the same pixel
  // whatever lies there by then, as a tapping finger would.
  const Vec2 finger = Window::SceneToPixel(world.Find(kBuy)->WorldPosition());
  // Twenty presses 0.4 seconds apart last 8 seconds, long enough to meet the result as well, yet
  // only one purchase may come of them.
  for (int taps = 0; taps < 20; ++taps) world.PressAt(finger).Release().Run(0.4);
  EXPECT_EQ(world.Card(3).level, 3);
  EXPECT_EQ(world.server.TimesAsked(kBuyPath), 1);
}

TEST(Upgrades, TheFirstObstacleIsShownAndNothingIsBought) {
  struct Case {
    int cardId;
    const char *button, *shown;
  };
  Smithy world;
  world.Do({"CommonPanelFooter_v05/sectors1"});
  // Only the first row names Case; the list takes its type from it. Each row is a card and a
  // button together with what should stand in the way.
  for (auto [cardId, button, shown] : {Case{7, "buttonLevelUp", "Bubble/bubble_text"},
                                       {5, "buttonLevelUp", "UINeedResources/accept"},
                                       {2, "buttonLevelUp", "UINeedResources/accept"},
                                       {2, "buttonEvolution", "UINeedResources/accept"},
                                       {1, "buttonQuality", "UINeedResources/accept"}}) {
    PanelOf<UIBigCardInfo>()->Set(DataPool::MyCards.GetCard(cardId), Action::null_action);
    world.Settle();
    world.Do({button, kBuy});
    EXPECT_TRUE(world.IsShown(shown)) << cardId << button;
    // Bubble, window and offer are all closed, so the next row can't pass on something that this
    // one opened.
    Bubble::Close();
    UINeedResources::CloseAll();
    world.Settle();
    world.Do({"upgradePanel/close"});
  }
  EXPECT_EQ(world.server.TimesAsked(kBuyPath), 0);
}

TEST(Upgrades, GoldGoesForSilverOnlyAfterYes) {
  Smithy world;
  // This is less than the evolution costs. The first press only asks; after the yes all 3000
  // silver and 2 gold for the rest are gone.
  world.Me().silver = 3000;
  int gold = world.Me().gold;
  world.OpenCard(1).Do({"buttonEvolution", kBuy});
  EXPECT_EQ(world.server.TimesAsked(kBuyPath), 0);
  world.Do({"UINeedResources/accept"});
  EXPECT_EQ(world.Me().silver, 0);
  EXPECT_EQ(world.Me().gold, gold - 2);
  EXPECT_TRUE(Player::UpgradeTimer().IsEvolution());
}

TEST(Upgrades, SilverThatRunsShortAfterTheTapIsNotPaidInGold) {
  Smithy world;
  int gold = world.Me().gold;
  world.OpenCard(1).Do({"buttonEvolution"});
  // The silver vanishes after the offer was shown, and the refresh that would tell the game is
  // still on its way when the player taps.
  world.Me().silver = 0;
  world.server.DelayNext("/api/inventory", 0.5);
  UIItems::Actualize();
  world.Do({kBuy});
  // The request has to say that gold may not fill the gap, since the player was never asked about
  // it.
  EXPECT_EQ(world.server.LastAsked(kBuyPath).Text("addition"), "False");
  EXPECT_EQ(world.Me().gold, gold);
}

/// The same player on a phone and on a tablet.
TEST(Upgrades, AnotherDeviceNeitherReplacesARunningUpgradeNorWastesAccelerators) {
  Smithy world;
  world.OpenCard(7).Do({"buttonQuality"});
  // The same id and token make this a second device of the same player, with its own view of
  // things.
  OtherPlayer tablet{world.server, world.Me().id, world.Me().token};
  tablet.Ask(kBuyPath, {{"card_id", "1"}, {"type", "2"}});
  // Read after the tablet has paid, so a second payment by the phone would show.
  const int silver = world.Me().silver;
  world.Do({kBuy});
  EXPECT_EQ(world.server.TimesAsked(kBuyPath), 1);
  EXPECT_EQ(world.Me().State<practice::UpgradeTimer>().cardId, 1);
  EXPECT_EQ(world.Me().silver, silver);

  tablet.Ask("/api/inventory/speedUp", {{"time", "120"}});
  // The tablet asks for 120, but the timer is over after the first accelerator, so the second
  // stays in the bag.
  EXPECT_EQ(practice::UpgradeSecondsLeft(world.Me()), 0);
  EXPECT_EQ(world.Me().ItemsOf(kAccelerator), 1) << "half an hour needs but one";
}

/// Also one that comes late: nobody pays for a card that is out of sight.
TEST(Upgrades, AnOfferGoesWithItsCard) {
  for (double delay : {0.0, 2.0}) {
    Smithy world;
    world.OpenCard(1);
    // The whole collection is passed along so that there is a next card to swipe to.
    PanelOf<UIBigCardInfo>()->Set(DataPool::MyCards.GetCard(1), Action::null_action, true, DataPool::MyCards.cards);
    world.Settle().server.DelayNext("/api/inventory/getCardUpgradeItems", delay);
    // The swipe comes one second after the tap. With a delay of 2 the offer for card 1 arrives
    // when another card is already in sight, and four more seconds let it do so.
    world.Tap("buttonEvolution").Run(1).Drag("UIBigCardInfo/swipe", {-120, 10}).Run(4);
    EXPECT_NE(PanelOf<UIBigCardInfo>()->GetCardID(), 1);
    EXPECT_FALSE(world.IsShown(kBuy)) << delay;
  }
}

TEST(Upgrades, ASaleChargesThePriceThatItShows) {
  Smithy world("smith-on-sale");
  int silver = world.Me().silver;
  world.OpenCard(3).Do({"buttonEvolution"});
  // The old price stays visible beside the new one; the 100 in "value" is what has to be paid.
  EXPECT_EQ(world.Text("evolutionObject/token2/oldValue"), "200");
  EXPECT_EQ(world.Text("evolutionObject/token2/value"), "100");
  world.Do({kBuy});
  EXPECT_EQ(world.Me().silver, silver - 100);
}

TEST(Upgrades, APriceRisesInSightWhenItsSaleEnds) {
  Smithy world("smith-on-sale", {.start = false});
  practice::Game& server = world.Practice();
  // Sets the clock to 30 seconds before the server's next day, when the sale ends.
  server.Shift(server.SecondsUntil(practice::Tomorrow(server)) - 30);
  world.Start();
  world.OpenCard(3).Do({"buttonEvolution"});
  EXPECT_EQ(world.Text("evolutionObject/token2/value"), "100");
  const Vec2 button = Window::SceneToPixel(world.Find(kBuy)->WorldPosition());
  // Makes the client believe in 50 silver, while the server's player keeps the real sum. At a
  // price of 100 the game must then ask about the missing half. The true value is put back right
  // after.
  const int silver = std::exchange(PanelData::current.silver, 50);
  EXPECT_TRUE(world.Do({kBuy}).IsShown("UINeedResources/accept"));
  PanelData::current.silver = silver;
  // Nothing is tapped here: the price has to change by itself while the player watches.
  world.RunUntil([&] { return world.Text("evolutionObject/token2/value") == "200"; }, 30);
  EXPECT_FALSE(world.Run(0.3).IsShown("UINeedResources/accept")) << "it asks for the rest of the old price";
  // Presses the remembered pixel just after the price went from 100 to 200. A finger already on
  // its way must not pay the double, while the deliberate tap further down does.
  world.PressAt(button).Release().Run(2);
  EXPECT_EQ(world.Me().silver, silver) << "a tap that still meant the old price";
  world.Do({kBuy});
  EXPECT_EQ(world.Me().silver, silver - 200);
}

TEST(Upgrades, ATapAsASaleEndsPaysWhatItShowedOrNothing) {
  // Half a second after midnight the server still grants the 100 that was shown. At 3.5 seconds it
  // takes nothing, and in neither case the new price.
  for (auto [seconds, price] : {std::pair(0.5, 100), {3.5, 0}}) {
    Smithy world("smith-on-sale", {.start = false});
    practice::Game& server = world.Practice();
    const std::int64_t midnight = practice::Tomorrow(server);
    server.Shift(server.SecondsUntil(midnight) - 30);
    world.Start();
    world.OpenCard(3).Do({"buttonEvolution"});
    int silver = world.Me().silver;
    // Holds back the new prices for 4 seconds, longer than either tap waits.
    world.server.DelayNext("/api/inventory/getCardUpgradeItems", 4);
    world.RunUntil([&] { return server.Time() == midnight; });
    world.Run(seconds).Tap(kBuy).Run(8);
    EXPECT_EQ(world.Me().silver, silver - price) << seconds;
  }
}

TEST(Upgrades, ATimerOutlastsARestartAndIsFinishedOnceFromTheMenu) {
  Smithy world("smith", {.start = false});
  world.PlayAndKill([&] {
    world.OpenCard(1).Do({"buttonLevelUp", kBuy, "sprite_consumable_button"});
    // Moves the slider back so that one accelerator is used and not both.
    world.Drag("UIItemConsumableSpeedUp/slider", {-220, 0});
    world.server.LoseNextAnswer("/api/inventory/speedUp");
    world.Do({"speedUp"}).RunUntilIdle();
  });
  world.Start();
  // One of two is left, so the request repeated after the lost answer used up no second one.
  EXPECT_EQ(world.Me().ItemsOf(kAccelerator), 1);
  // The upgrade takes 19200 seconds, and the accelerator takes 3600 off, which leaves 15600. The
  // five hours of sleep below, 18000 seconds, are therefore enough to end it.
  EXPECT_NEAR(Player::UpgradeTimer().timeToComplete, 19200 - 3600, 60);

  world.Sleep(5 * 3600);
  world.RunUntilShown("ui_card_level_up/anywhere", 90);
  world.CloseResult();
  world.Run(5);
  EXPECT_EQ(world.Card(1).level, 11);
  EXPECT_EQ(world.server.TimesAsked(kFinishPath), 1);
}

TEST(Upgrades, OneThatEndsAsThePlayerLeavesIsShownWhenTheyAreBack) {
  Smithy world;
  world.OpenCard(1).Do({"buttonLevelUp", kBuy});
  world.GoTo(GameState::MainMenu);
  world.Settle();
  // The tap on the shop comes 0.3 seconds after waking, before this answer does, so the player is
  // gone when the end of the timer becomes known.
  world.server.DelayNext("/api/main", 1);
  world.Sleep(6 * 3600).Run(0.3).Tap("CommonPanelFooter_v05/sectors0");
  world.RunUntilState(GameState::Shop);
  world.Run(5);
  // In the shop the finished upgrade has to wait: collecting it there would spend the result
  // unseen.
  EXPECT_EQ(world.server.TimesAsked(kFinishPath), 0);
  world.GoBack().RunUntilShown("ui_card_level_up/anywhere");
  world.CloseResult();
  EXPECT_EQ(world.Card(1).level, 11);
}

TEST(Upgrades, ACardWhoseTimerEndsInTheMenuHasItsOwnButtons) {
  Smithy world;
  world.OpenCard(1).Do({"buttonLevelUp", kBuy});
  world.GoTo(GameState::MainMenu);
  UIBigCardInfo::Show(*DataPool::MyCards.GetCard(1));  // as in the chat, where none can be upgraded
  world.Settle();
  world.GoBack();
  // Six hours outlast the 19200 seconds of this upgrade.
  world.Sleep(6 * 3600).RunUntilShown("ui_card_level_up/anywhere");
  world.CloseResult();
  world.Do({"upgradePanel/close"});
  // The same window was last filled for a card without upgrades. The result must bring back the
  // settings of the player's own card, or the button would be missing.
  EXPECT_TRUE(world.IsShown("upgradeButtons/buttonLevelUp"));
}

TEST(Upgrades, OneWhoseAnswerFindsThePlayerCalledAwayDoesNotPlayOverAnotherCard) {
  Smithy world;
  world.OpenCard(1).Do({"buttonLevelUp", kBuy});
  world.server.DelayNext(kFinishPath, 2);
  // The player leaves 0.3 seconds after the tap, while the answer still takes 2 seconds.
  world.Tap(kFinishForGold).Run(0.3);
  Cause::Renew();
  StateMachine::SetState(GameState::MainMenu);
  // Lets the answer arrive in the menu, before another card is opened.
  world.Run(4);
  world.OpenCard(3);
  EXPECT_FALSE(world.IsShown("anywhere"));
  // The result isn't played, but the new level still has to reach the client's cards.
  EXPECT_EQ(DataPool::MyCards.GetCard(1)->level, 11);
}

TEST(Upgrades, AHurriedEvolutionThatEndedWhileTheGameWasOffComesOnce) {
  Smithy world("smith", {.start = false});
  // Evolution and shards are changed before the game starts: going from 8 to 9 costs 180 of the
  // 200 shards, and the 20 left at the end show a single payment.
  world.Card(1).evolution = 8;
  world.Me().shards[1] = 200;
  world.PlayAndKill([&] {
    world.OpenCard(1).Do({"buttonEvolution", kBuy, "sprite_consumable_button"});
    world.Drag("UIItemConsumableSpeedUp/slider", {-220, 0});
    world.Do({"speedUp"});
  });
  // The time passes on the server while no game is running, so the timer is already over at the
  // next start.
  world.Practice().Shift(1800);
  world.server.LoseNextAnswer(kFinishPath);
  world.Start().RunUntilShown("ui_card_evolution_up/anywhere", 90);
  world.CloseResult();
  EXPECT_EQ(world.Card(1).evolution, 9);
  EXPECT_EQ(DataPool::MyCards.GetCard(1)->evolution, 9);
  EXPECT_EQ(world.Me().ShardsOf(1), 20);
  EXPECT_EQ(world.Me().ItemsOf(kAccelerator), 1);
  world.GoBack().GoBack();
  // Two steps back have to lead from the result to the menu, without a second showing in between.
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
  EXPECT_FALSE(Player::HaveTimer());
}

TEST(Upgrades, AnAcceleratorThatEndsTheTimerBringsTheResult) {
  Smithy world;
  world.OpenCard(1).Do({"buttonEvolution", kBuy, "sprite_consumable_button", "speedUp"});
  // No finish is tapped: using the accelerator must lead to the result by itself.
  world.RunUntil([] { return PanelOf<UIBigCardInfo>()->ui_card_evolution_up->IsFinishState(); });
  EXPECT_FALSE(world.IsShown("speedUp"));
  // One of two accelerators is enough for this evolution, so the other has to stay.
  EXPECT_EQ(world.Me().ItemsOf(kAccelerator), 1);
  EXPECT_EQ(world.Me().ShardsOf(1), 5);
  EXPECT_EQ(DataPool::MyCards.GetCard(1)->evolution, 4);
  EXPECT_EQ(world.server.TimesAsked(kFinishPath), 1);
}

TEST(Upgrades, FinishingForGoldCostsNothingWhenNoTimeIsLeft) {
  Smithy world;
  int gold = world.Me().gold;
  world.OpenCard(7).Do({"buttonQuality", kBuy});
  // An upgrade of this card's quality runs for half an hour, so after an hour nothing is left to
  // pay for, even if the button for gold is still in sight.
  world.Practice().Shift(3600);
  world.Do({kFinishForGold});
  EXPECT_EQ(world.Card(7).quality, 2);
  EXPECT_EQ(world.Me().gold, gold);
}

TEST(Upgrades, AFreeUpgradeOnlyReportsTheChoice) {
  Smithy world;
  std::vector<int> chosen;
  // A copy, so that the changed flags don't reach the card in the collection.
  auto card = std::make_shared<DataPool::CardDataShort>(*DataPool::MyCards.GetCard(5));
  // The card can't be levelled by the usual rules. If it could, the test wouldn't show that the
  // free upgrade goes by the flags it was given.
  ASSERT_FALSE(card->canLevel);
  card->canLevel = true;
  card->canQuality = false;
  PanelOf<UIBigCardInfo>()->Set(
      {.data = card, .action = Action::null_action, .freeUpgrade = [&](int id, int kind) { chosen = {id, kind}; }});
  world.Settle();
  world.Do({"buttonQuality"});
  EXPECT_EQ(world.Text("Bubble/bubble_text"), "Улучшение недоступно");
  world.Do({"buttonLevelUp"});
  // A refresh brings the cards anew from the server, where this one still can't be levelled. The
  // free offer has to survive that.
  Queue("refresh", [] { RequestOf<CollectionRequest>()->Send(); });
  world.Settle().Back();
  world.Settle();
  world.Do({"buttonLevelUp", kBuy});
  // The callback gets the card's id and the kind of upgrade, here 1 for a level, and the server
  // hears nothing of it.
  EXPECT_THAT(chosen, ElementsAre(5, 1));
  EXPECT_EQ(world.server.TimesAsked(kBuyPath), 0);
}

TEST(Upgrades, AMissingItemLeadsToItsBoss) {
  Smithy world;
  world.OpenCard(2).Do({"buttonLevelUp"}).Tap("levelUpObject/token1/rootBack").RunUntilShown("ItemInfoBubble");
  // The boss request has to be settled soon after the bubble appears, since the row pressed next
  // depends on it.
  EXPECT_TRUE(world.HappensWithin(0.4, [] { return !ActionManager::HasRequest("OPEN_BOSS_WITH_ITEM"); }));
  world.Settle();
  world.Press("ItemInfoBubble/firstRow").Run(0.3).Release();  // a slow finger must not just close the bubble
  world.Settle();
  // Going to the boss has to close the offer, which would otherwise lie over the exploration
  // screen.
  EXPECT_FALSE(world.IsShown("upgradePanel/buttonSprite"));
  EXPECT_TRUE(world.IsShown("UIExploration"));
}

TEST(Upgrades, MissingExperienceLeadsToTheChestsAndFreesTheScreen) {
  Smithy world;
  world.OpenCard(5).Do({"buttonLevelUp", kBuy, "UINeedResources/accept"}).Run(1);
  EXPECT_TRUE(world.IsShown("UIShop_v02"));
  EXPECT_EQ(world.Text("Bubble/bubble_text"), "Опыт картам можно получить в сундуках");
  // The way to the shop must not leave the screen blocked once the hint is shown.
  EXPECT_FALSE(BlockScreen::Is_blocked());

  int gold = world.Me().gold;
  // The touch may only close the hint and not go through to the chest below, which would cost
  // gold.
  world.Do({"Bubble/bubble_sprite"});
  EXPECT_FALSE(Bubble::IsActive());
  EXPECT_EQ(world.Me().gold, gold) << "the hint lies over another chest's price";
}

TEST(Upgrades, MissingGemsLeadToTheShopAndBackToTheCard) {
  Smithy world;
  world.OpenCard(1).Do({"buttonQuality", kBuy, "UINeedResources/accept"}).Run(1);
  EXPECT_EQ(StateMachine::State(), GameState::Shop);
  Bubble::Close();
  world.GoBack();
  // The shop shares the header with the card. After the return the header must lie above the card
  // again, or its buttons couldn't be reached.
  EXPECT_GT(PanelOf<CommonPanelHeader>()->Depth(), PanelOf<UIBigCardInfo>()->object().panel()->depth);
  world.Do({"buttonQuality", "upgradePanel/close"}).GoBack();
  // Back from the card leads to the collection, so the shop visited in between must not remain as
  // a step on the way.
  EXPECT_EQ(StateMachine::State(), GameState::Collection);
  EXPECT_FALSE(world.IsShown("UIShop_v02"));
}

TEST(Upgrades, AnotherCardsTimerShowsNoGainsOnThisCard) {
  Smithy world;
  world.OpenCard(7).Do({"buttonQuality", kBuy, "upgradePanel/close"});
  // Card 7 is being upgraded while card 1 is on the screen, so the panel has to speak of the other
  // card and hide the gains of this one.
  PanelOf<UIBigCardInfo>()->Set(DataPool::MyCards.GetCard(1), Action::null_action);
  world.Do({"buttonLevelUp"});
  // Taken before the tap, because the button may be replaced once the running timer is shown.
  const Vec2 finger = Window::SceneToPixel(world.Find(kBuy)->WorldPosition());
  world.Tap(kBuy).RunUntilShown("upgradeInProgress");
  EXPECT_THAT(world.Text("upgradePanel/title2"), HasSubstr("другая карта: «Жрица зари»"));
  EXPECT_FALSE(world.IsShown("upgradeStats/attackLabel"));
  world.Run(0.2).PressAt(finger).Release();  // a second tap on "Upgrade" pays nothing
  // The second press lands where the timer's button may be by now and must not finish the upgrade
  // for gold.
  EXPECT_EQ(world.Card(7).quality, 1);
  world.Settle();
  world.Do({kFinishForGold}).CloseResult();
  // Finishing from card 1 turns the window to card 7, whose upgrade it was.
  EXPECT_EQ(PanelOf<UIBigCardInfo>()->GetCardID(), 7);
  EXPECT_EQ(world.Card(7).quality, 2);
}

TEST(Upgrades, ACardFinishedFromAnotherStandsInItsOwnPlaceOfTheList) {
  Smithy world;
  world.OpenCard(7);
  // A copy of the list as it was, since the upgrade may refresh the collection's own.
  std::vector<DataPool::Card> before = PanelOf<UICardColl>()->filtered_lists[0];
  // Only the ids are compared: the entries are pointers, and a refresh may put new objects in
  // their place.
  auto idsOf = [](const std::vector<DataPool::Card>& cards) {
    std::vector<int> ids;
    for (const DataPool::Card& card : cards) ids.push_back(card->id);
    return ids;
  };
  world.Do({"buttonQuality", kBuy, "upgradePanel/close"});
  PanelOf<UIBigCardInfo>()->Set(DataPool::MyCards.GetCard(1), Action::null_action);
  world.Do({"buttonLevelUp", kBuy}).Run(0.5);
  world.Do({kFinishForGold}).CloseResult();
  EXPECT_EQ(PanelOf<UIBigCardInfo>()->GetCardID(), 7);
  // Swiping follows collectionAround, so after the jump from card 1 it must still hold the list in
  // which card 7 has its neighbors.
  EXPECT_EQ(idsOf(PanelOf<UIBigCardInfo>()->currentSettings.collectionAround), idsOf(before));
}

TEST(Upgrades, ALevelShownAloneLeadsBackToTheScreenBefore) {
  Smithy world;
  // Called straight from the menu, with no purchase before it. Closing must therefore lead to the
  // menu and not to a card that was never opened.
  PanelOf<UIBigCardInfo>()->OnlyLevelUp(DataPool::MyCards.GetCard(3));
  world.RunUntil([] { return PanelOf<UIBigCardInfo>()->ui_card_level_up->IsFinishState(); });
  EXPECT_EQ(world.Text("ui_card_level_up/level"), "3");
  world.CloseResult();
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
  EXPECT_FALSE(world.IsShown("UIBigCardInfo"));
}

TEST(Upgrades, TheMenusIndicatorOpensTheRunningTimer) {
  Smithy world("gem-cutter");
  // Shows the indicator by hand, so the test doesn't depend on when the menu would do so.
  world.Find("levelupIndicator/visual_root")->SetActive(true);
  world.Do({"levelupIndicator/visual_root"});
  // The timer of this player belongs to a gem, so the indicator has to choose the gem's screen and
  // not a card's.
  EXPECT_EQ(StateMachine::State(), GameState::ItemGemTimer);
}

TEST(Upgrades, ATimersOwnWindowFinishesOnceWhenItRunsOut) {
  Smithy world;
  world.OpenCard(7).Do({"buttonQuality", kBuy, "upgradePanel/close"});
  world.Practice().Shift(1790);
  // The client's copy is set to the 10 seconds that remain of the 1800 after the shift, so the
  // window runs out without a long wait.
  UpgradeTimerData timer = Player::UpgradeTimer();
  timer.timeToComplete = 10;
  PanelOf<UICardQualityUpTimer>()->Set(timer, true);
  world.GoTo(GameState::CardQualityTimer).RunUntilShown("anywhere");
  EXPECT_FALSE(world.IsShown("UICardQualityUpTimer"));
  world.CloseResult();
  EXPECT_EQ(world.Card(7).quality, 2);
  // The window and the rest of the game both see the timer end, yet only one of them may ask for
  // the card.
  EXPECT_EQ(world.server.TimesAsked(kFinishPath), 1);
}

// One window's Set takes no arguments, the others take the timer. The branch that isn't chosen is
// not compiled for that type, so an ordinary if wouldn't build here.
template <class Screen>
void FillTimerWindow() {
  if constexpr (std::is_same_v<Screen, UICardUpgradeTimer>) PanelOf<Screen>()->Set();
  else PanelOf<Screen>()->Set(Player::UpgradeTimer(), false);
}

// One row for each timer window. The name serves as the root of the button paths and, through
// PrintTo, as the test's name, so it may hold only letters, digits and underscores.
struct TimerWindow {
  std::string name;
  GameState state;
  // A plain function pointer, so that each row can carry its own FillTimerWindow and have it
  // called again before each press.
  void (*fill)();
  int cardId;
  const char* upgrade;
  // Points to the field of the card that this upgrade raises, so one test can read level, quality
  // or evolution with ".*".
  int practice::Card::* value;
  GameState accelerators;  // where that button leads
};

// Found by PrintToStringParamName; without it the whole struct would be printed, which can't serve
// as a test name.
void PrintTo(const TimerWindow& window, std::ostream* out) { *out << window.name; }

using TimerWindows = testing::TestWithParam<TimerWindow>;

TEST_P(TimerWindows, LeadsToAcceleratorsClosesAndFinishesForGoldOnce) {
  const TimerWindow& window = GetParam();
  Smithy world;
  world.OpenCard(window.cardId).Do({window.upgrade, kBuy});
  // Read after the purchase, so the gold compared below is only what finishing costs.
  const int before = world.Card(window.cardId).*window.value, gold = world.Me().gold;
  // Fills and opens the window anew each time, since each of the three buttons closes it.
  auto press = [&](const std::string& button) {
    window.fill();
    world.GoTo(window.state).Run(0.5).Tap(window.name + button).Run(1);
  };

  press("/sprite_consumable_button");
  EXPECT_EQ(StateMachine::State(), window.accelerators);
  EXPECT_FALSE(world.IsShown(window.name)) << "it would lie over what it has opened";
  world.GoTo(GameState::CardInfo);

  // The first window names its closing button differently from the other three.
  press(window.state == GameState::CardUpgradeTimer ? "/buttonClose" : "/close");
  EXPECT_EQ(StateMachine::State(), GameState::CardInfo);
  EXPECT_FALSE(world.IsShown(window.name));

  press("/buttonSprite");
  EXPECT_FALSE(world.IsShown(window.name));
  world.CloseResult();
  // Of the three presses only the last may raise the card, and by exactly one step.
  EXPECT_EQ(world.Card(window.cardId).*window.value, before + 1);
  EXPECT_LT(world.Me().gold, gold);
  EXPECT_EQ(world.server.TimesAsked(kFinishPath), 1);
}

// Only UICardUpgradeTimer leads to the speed-up screen; the accelerator buttons of the others open
// the list of items. Card 7 serves for quality, card 1 for the rest.
INSTANTIATE_TEST_SUITE_P(Upgrades, TimerWindows,
                         testing::Values(TimerWindow{"UICardUpgradeTimer", GameState::CardUpgradeTimer,
                                                     FillTimerWindow<UICardUpgradeTimer>, 1, "buttonLevelUp",
                                                     &practice::Card::level, GameState::ItemConsumableSpeedUp},
                                         TimerWindow{"UICardLevelUpTimer", GameState::CardInfoLevelUpTimer,
                                                     FillTimerWindow<UICardLevelUpTimer>, 1, "buttonLevelUp",
                                                     &practice::Card::level, GameState::ItemsList},
                                         TimerWindow{"UICardQualityUpTimer", GameState::CardQualityTimer,
                                                     FillTimerWindow<UICardQualityUpTimer>, 7, "buttonQuality",
                                                     &practice::Card::quality, GameState::ItemsList},
                                         TimerWindow{"UICardEvolutionTimer", GameState::CardEvolutionTimer,
                                                     FillTimerWindow<UICardEvolutionTimer>, 1, "buttonEvolution",
                                                     &practice::Card::evolution, GameState::ItemsList}),
                         testing::PrintToStringParamName());

TEST(Upgrades, TheFramesOfLevelAndQualityBuyTheirStep) {
  Smithy world;
  // The frame is filled by hand and then opened by its state, in that order, so it has a card to
  // show when it appears.
  PanelOf<UICardLevelupFrame>()->Set({.cardId = 3, .level = 2}, {});
  world.GoTo(GameState::CardInfoLevelUp);
  world.Do({"UICardLevelupFrame/sprite_button"});
  EXPECT_EQ(world.Card(3).level, 3);
  EXPECT_FALSE(world.IsShown("UICardLevelupFrame")) << "it would lie over the result";
  world.CloseResult();

  PanelOf<UICardQualityUpFrame>()->Set({*DataPool::MyCards.GetCard(7)}, {});
  world.GoTo(GameState::CardQuality);
  world.Do({"UICardQualityUpFrame/sprite_button"});
  // Level 3 came at once, while quality only starts a timer, so here the running upgrade is
  // checked and not the card.
  EXPECT_TRUE(Player::UpgradeTimer().IsQuality());
}

TEST(Upgrades, AFrameClosesToTheBigCardOnlyWhenItCameFromThere) {
  Smithy world;
  world.Do({"CommonPanelFooter_v05/sectors1"});
  // The order matters: the first round runs before the big card has been opened, the second over
  // it. Each frame must lead back to exactly what lay below.
  for (GameState below : {GameState::Collection, GameState::CardInfo}) {
    if (below == GameState::CardInfo) UIBigCardInfo::Show(*DataPool::MyCards.GetCard(1));
    for (GameState frame : {GameState::CardInfoLevelUp, GameState::CardQuality, GameState::CardEvolution}) {
      world.GoTo(frame).Settle();
      world.GoBack();
      EXPECT_EQ(StateMachine::State(), below);
      EXPECT_EQ(world.IsShown("UIBigCardInfo"), below == GameState::CardInfo);
    }
  }
}

TEST(Upgrades, AFrameOverTheCollectionShowsItsResultOnABigCard) {
  Smithy world;
  world.Do({"CommonPanelFooter_v05/sectors1"});
  PanelOf<UICardLevelupFrame>()->Set({.cardId = 3, .level = 2}, {});
  world.GoTo(GameState::CardInfoLevelUp);
  world.Do({"UICardLevelupFrame/sprite_button"});
  // No big card was open under the frame, so the result has to open one for the card that was
  // raised.
  EXPECT_EQ(PanelOf<UIBigCardInfo>()->GetCardID(), 3);
}

TEST(Upgrades, AnAdministratorRaisesAndLowersInTheEvolutionsFrame) {
  Smithy world("admin");
  // The mode is read from the saved settings, so the account alone isn't enough.
  SaveManager::SetSaveInt(SaveManager::Keys::AdminMode, 1);
  const int before = world.Card(1).evolution;
  Ref<UICardEvolution> frame = PanelOf<UICardEvolution>();
  frame->Set(*DataPool::MyCards.GetCard(1), {});
  world.GoTo(GameState::CardEvolution);
  world.Do({"UICardEvolution/up", "UICardEvolution/up", "UICardEvolution/down"});
  // Two steps up and one down leave one more than before, on the server as well as in the stars of
  // the frame.
  EXPECT_EQ(world.Card(1).evolution, before + 1);
  EXPECT_EQ(frame->stars->evolution, before + 1);
}

TEST(Upgrades, AFrameBuysAndThenAttendsToTheTimer) {
  Smithy world;
  Ref<UICardEvolution> frame = PanelOf<UICardEvolution>();
  frame->Set(*DataPool::MyCards.GetCard(1), {});
  world.GoTo(GameState::CardEvolution);
  world.Do({"UICardEvolution/sprite_button"});
  // The frame now shows card 3 but is handed the timer of card 1. The same button must then attend
  // to that timer, so no second purchase goes out and the upgrade of card 1 keeps running.
  frame->Set(*DataPool::MyCards.GetCard(3), Player::UpgradeTimer());
  world.Settle();
  world.Do({"UICardEvolution/sprite_button"});
  EXPECT_EQ(Player::UpgradeTimer().cardId, 1);
  EXPECT_EQ(world.server.TimesAsked(kBuyPath), 1);
}

}  // namespace
