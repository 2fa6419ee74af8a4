/*
 * Plays raids from sending a squad to collecting the loot, driving the game's screens while
 * reading and changing the practice server's state behind them. A test usually names a starting
 * situation, edits the server's raid or clock, taps its way to a screen, and then compares what
 * the game shows with what the server holds. Delayed, lost and refused answers are arranged just
 * before the tap they are meant for, so the order of those lines matters. The server's clock and
 * the game's frames move together while a test runs, which lets a raid end in the middle of a
 * step. The last tests turn to choosing and filling the squad that is sent.
 */
#include <gmock/gmock.h>

#include "cards/collection/screen/UICardColl.h"
#include "net/Queue.h"
#include "practice/Calendar.h"
#include "practice/Visitor.h"
#include "practice/promo/Offers.h"
#include "practice/pve/Raid.h"
#include "pve/Adventurer.h"
#include "pve/exploration/UIBossPreview.h"
#include "pve/raids/RaidTexts.h"
#include "pve/raids/UIRaid.h"
#include "pve/raids/UIRaidSquad.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

using testing::HasSubstr;

namespace {

constexpr const char* kRaidButton = "UIExploration/raidButton";

// Makes squad 1 the fighting one just long enough to ask the server for a fight with boss 12, past
// all screens. The result is the server's own verdict: 483 while raiders are in that squad, 0 once
// they are free. Squad 0 is written back whatever was set before, so callers must start with it.
int ErrorOfFightingWithRaiders(Adventurer& world) {
  world.Me().squad = 1;
  int error = world.Other("hero").Ask("/api/pvp/join", {{"bossId", "12"}}).GetInt("error");
  world.Me().squad = 0;
  return error;
}

/// Half a minute before the end of a day on which raids are cheap.
struct LastEvening : Adventurer {
  explicit LastEvening(int runningRaid) : Adventurer("raider-on-sale", {.start = false}) {
    practice::Game& server = Practice();
    // With 5000 seconds left in the day this shifts by 4970. It has to come before Start(), so
    // that the game meets the sale from its first answer on.
    server.Shift(server.SecondsUntil(practice::Tomorrow(server)) - 30);
    practice::Raid& raid = Me().State<practice::Raid>();
    raid.bossId = runningRaid;
    // An hour outlasts the 30 seconds to midnight, so a running raid is still there to be boosted
    // when the price changes.
    raid.endsAt = server.Time() + 3600;
    if (!runningRaid) raid.cards.clear();
    Me().State<practice::PlayerOffers>().round = 1;  // tomorrow has no such sale
    Start();
    OpenMap().Tap(kRaidButton).Settle();
  }
  void RunUntilMidnight() {
    // The seconds left shrink from 30 to 0 and jump to a whole day when the date changes, so a
    // value above 3600 can only mean the new day.
    RunUntil([&] { return Practice().SecondsUntil(practice::Tomorrow(Practice())) > 3600; });
  }
};

}  // namespace

TEST(Raid, RunsThroughARestartAndBringsItsLootOnce) {
  Adventurer world("veteran", {.start = false});
  // The raid is sent off in a first run of the game that is then killed. What the second run shows
  // must therefore have come from the server.
  world.PlayAndKill([&] {
    world.OpenMap().Go(kRaidButton, GameState::RaidSquad).Tap("UIRaidSquad/multiplyButton");
    world.Go("UIRaidSquad/button4h", GameState::RaidFight).Run(20);
    // Despite its name the button starts three hours: after 20 seconds 2:59:40 are left, shown
    // without the seconds.
    EXPECT_THAT(world.Text("UIRaid/timeLabel"), HasSubstr("2ч 59м"));
    world.Go("UIRaid/close", GameState::Exploration);
    EXPECT_EQ(world.Text("raidTimerLabel"), "2ч 59м");
  });
  world.Start().Run(1);
  EXPECT_EQ(world.Me().gold, 12450 - 40);
  EXPECT_EQ(world.Text("labelExplorationTimer"), "2ч 59м");
  EXPECT_TRUE(DataPool::MyCards.GetCard(10)->isCantSetDeck);
  EXPECT_EQ(ErrorOfFightingWithRaiders(world), 483);

  // Three more hours pass the end of the raid, and the request queued below lets the game learn of
  // it.
  world.OpenMap().Sleep(3 * 3600);
  world.Settle();
  Queue(RequestTypes::Exploration);
  world.Settle();
  int silver = world.Me().silver, items = world.Me().ItemsOf(6);
  // The server has granted the loot by the time its answer is lost, so the game has to ask again
  // without being granted it twice.
  world.server.LoseNextAnswer("/api/pvp/raidReward");
  world.Tap(kRaidButton);
  RewardData loot = world.WatchReward(GameState::RaidSquad);
  EXPECT_EQ(loot.custom_int_1, 5);
  // Three hours are 180 minutes, and 15 silver for each make 2700. Loot granted twice would show
  // up as 5400.
  EXPECT_EQ(world.Me().silver, silver + 15 * 3 * 60);
  EXPECT_GT(world.Me().ItemsOf(6), items + 7);
  EXPECT_FALSE(UIRaid::raidData.IsRun());
}

TEST(Raid, AFinishedOneIsPaidStraightFromTheMenu) {
  Adventurer world("raider", {.start = false});
  // The raid is over before the game starts, so the badge in the menu comes from the first answers
  // and the tap below leads to the loot without a stop on the map.
  world.Practice().Shift(6000);
  world.Start().Settle();
  EXPECT_TRUE(world.IsShown("explorationPlus"));
  world.Tap("UIMainMenu/exploration");
  world.WatchReward(GameState::RaidSquad);
  EXPECT_EQ(world.Me().State<practice::Raid>().finished, 5);
}

TEST(Raid, ABoostWithALostAnswerIsPaidOnceAndShown) {
  Adventurer world("raider");
  world.OpenMap().Go(kRaidButton, GameState::RaidFight);
  world.server.LoseNextAnswer("/api/pvp/raidBoost", 4);
  world.Tap("UIRaid/boostButton");
  EXPECT_FALSE(world.WatchReward(GameState::RaidSquad).boosters.empty());
  // One boost costs 10. A repeated request that was charged again would leave 12430 instead of
  // 12440.
  EXPECT_EQ(world.Me().gold, 12450 - 10);
  EXPECT_EQ(UIRaid::raidData.boostCount, 2);
}

TEST(Raid, EachThatEndsOnItsScreenIsPaidWithoutABoost) {
  Adventurer world("raider");
  for (int paid = 1; paid <= 2; ++paid) {
    // Twelve seconds are enough to reach the raid's screen while it still runs, so that the end
    // happens there.
    world.Me().State<practice::Raid>().endsAt = world.Practice().Time() + 12;
    world.OpenMap().Go(kRaidButton, GameState::RaidFight);
    world.WatchReward(GameState::RaidSquad);
    EXPECT_EQ(world.server.TimesAsked("/api/pvp/raidReward"), paid);
    // Sends the next raid for the second pass, whose end is then moved close again. One request
    // for each raid is the rule, hence the count equals the pass.
    world.Go("button1h", GameState::RaidFight).GoTo(GameState::MainMenu);
  }
}

TEST(Raid, OneThatEndedWhileThePhoneSleptIsPaidOnceWhoeverAsksFirst) {
  for (bool doesGameAskFirst : {false, true}) {
    Adventurer world("raider");
    // The slow answers keep the game's own request for the loot and the player's tap under way at
    // the same time.
    world.OpenMap().Go(kRaidButton, GameState::RaidFight).server.delay = 0.3;
    world.Sleep(7200).Run(0.1);
    // In the second pass the tap waits until the game has queued its request; in the first it
    // comes 0.1 seconds after waking.
    if (doesGameAskFirst) world.RunUntil([] { return ActionManager::HasRequest("RAID_REQUEST_REWARD"); });
    world.Tap("UIRaid/boostButton").RunUntilState(GameState::RewardTemp);
    // Leaves time for the answer to whichever request came too late; it must not end in an error
    // dialog over the reward.
    world.Run(2);
    EXPECT_FALSE(UICommonDialog::instance()->IsShown());
  }
}

TEST(Raid, OneThatEndsOnTheMapGetsItsBadge) {
  Adventurer world("raider");
  world.Me().State<practice::Raid>().endsAt = world.Practice().Time() + 12;
  EXPECT_FALSE(world.OpenMap().IsShown("raidButtonPlus"));
  world.RunUntilShown("raidButtonPlus");
  EXPECT_EQ(world.Text("raidTimerLabel"), "");
}

TEST(Raid, TheWayBackFromItsLootFightsTheBossThatIsShown) {
  Adventurer world("raider-on-sale");
  // Boss 12 is opened on purpose while the raid is against boss 10. Coming back from the loot the
  // preview shows 10, and the fight has to be asked for with that number too.
  world.OpenMap().Go("UIExploration/boss12", GameState::BossPreview);
  world.Go("UIBossPreview/raidButton", GameState::RaidFight).Tap("UIRaid/boostButton");
  world.WatchReward(GameState::RaidSquad);
  EXPECT_EQ(world.Me().gold, 12450 - 5);
  world.Go("UIRaidSquad/close", GameState::BossPreview).Tap("buttonFight").Run(1);
  EXPECT_EQ(PanelOf<UIBossPreview>()->m_data->boss_id, 10);
  EXPECT_EQ(world.server.LastAsked("/api/pvp/join").Number("bossId"), 10);
}

TEST(Raid, PricesRiseInSightWhenTheirSaleEnds) {
  struct Case {
    int bossId;  // 0: no raid is running
    const char *button, *label, *onSale, *later;
    int price;
  };
  // During the sale a label ends with the usual price and the reduced one run together: 10 and 5
  // read as 105, 40 and 20 as 4020. Afterwards only the usual price is left, and the space before
  // it proves that no other digits precede it.
  for (auto [bossId, button, label, onSale, later, price] :
       {Case{10, "UIRaid/boostButton", "UIRaid/boostButtonLabel", "105", " 10", 10},
        {0, "UIRaidSquad/button4h", "UIRaidSquad/customButtonLabel", "4020", " 40", 40}}) {
    LastEvening world(bossId);
    if (!bossId) world.Tap("UIRaidSquad/multiplyButton");
    EXPECT_THAT(world.Text(label), testing::EndsWith(onSale));
    int gold = world.Me().gold;
    world.RunUntilMidnight();
    // The tap falls while the new price is still travelling. It must cost nothing, neither the old
    // price nor the new one, and only a second tap at the price in sight is charged.
    world.server.delay = 2.5;
    world.Run(2.5).Tap(button).Run(8);  // as the new price is on its way
    EXPECT_EQ(world.Me().gold, gold);
    EXPECT_THAT(world.Text(label), testing::EndsWith(later));
    world.server.delay = 0;
    world.Tap(button).Run(1);
    EXPECT_EQ(world.Me().gold, gold - price);
  }
}

TEST(Raid, PricesHaveRisenForWhoLookedAtACardWhenTheirSaleEnded) {
  LastEvening world(0);
  // The card's screen covers the squad's while midnight passes, so the label has to be brought up
  // to date on the way back.
  world.Tap("UIRaidSquad/multiplyButton").Go("UIRaidSquad/card1", GameState::CardInfo);
  world.RunUntilMidnight();
  world.Run(5).Back().Run(3);
  ASSERT_EQ(StateMachine::State(), GameState::RaidSquad);
  EXPECT_THAT(world.Text("UIRaidSquad/customButtonLabel"), testing::EndsWith(" 40"));
}

TEST(Raid, WhoReadsAboutACardWhileReplacingAnotherGoesOnReplacing) {
  Adventurer world("veteran");
  world.OpenMap().Go(kRaidButton, GameState::RaidSquad).Go("UIRaidSquad/card1", GameState::CardInfo);
  // The collection is open to replace card 1 here, and reading about another card must return to
  // that choice rather than to the squad.
  world.Go("UIBigCardInfo/customButton", GameState::Collection).Go("UICardColl/cell5/my_button", GameState::CardInfo);
  world.Back().Run(1);
  EXPECT_EQ(StateMachine::State(), GameState::Collection);
}

TEST(Raid, WhoSendsTheFightingSquadIsToldWhyThereIsNoFight) {
  Adventurer world("veteran");
  // Squad 0 is also the one that fights, so sending it on a raid leaves nobody for the battle
  // asked for below.
  UIRaidSquad::squadNumber = 0;
  world.OpenMap().Go(kRaidButton, GameState::RaidSquad).Go("button1h", GameState::RaidFight);
  world.Go("UIRaid/close", GameState::Exploration).Go("UIExploration/boss12", GameState::BossPreview);
  world.Tap("buttonFight").Run(2);
  ASSERT_TRUE(world.IsShown("UICommonDialog"));
  // The first letter is left out so that the word matches with a capital or a small one.
  EXPECT_THAT(UICommonDialog::instance()->Request().text, HasSubstr("абег"));
  EXPECT_FALSE(BlockScreen::Is_blocked());
}

TEST(Raid, ARefusedBoostLeavesItRunning) {
  Adventurer world("raider");
  // A single refusal is enough: the raid has to survive both in the game's data and as the timer
  // on the map.
  world.OpenMap().Go(kRaidButton, GameState::RaidFight).server.RefuseNext("/api/pvp/raidBoost", 403);
  world.Tap("UIRaid/boostButton").Run(2);
  EXPECT_TRUE(UIRaid::raidData.IsRun());
  world.Go("UIRaid/close", GameState::Exploration);
  EXPECT_TRUE(world.IsShown("raidTimerLabel"));
}

TEST(Raid, WhoCallsItOffWhenItIsOverGetsTheLoot) {
  Adventurer world("raider");
  world.Me().State<practice::Raid>().endsAt = world.Practice().Time() + 20;
  world.OpenMap().Go(kRaidButton, GameState::RaidFight).Tap("UIRaid/escapeButton").Settle(1);
  // Holding back this answer keeps the game believing that the raid still runs, while the server's
  // clock passes its end. The confirmation then calls off something already finished, which has to
  // bring the loot.
  world.server.DelayNext("/api/pvp/bosses", 5);  // the end isn't known yet
  world.RunUntil([&] { return world.Me().State<practice::Raid>().endsAt < world.Practice().Time(); });
  const int silver = world.Me().silver;
  world.Tap("UICommonDialog/button_1");
  EXPECT_FALSE(world.WatchReward(GameState::RaidSquad).boosters.empty());
  EXPECT_GT(world.Me().silver, silver);
}

// Asks the server directly, without a game. Each raid needs the same four cards, so a new one
// being accepted shows that the boost before it set them free.
TEST(Raid, HasThreeBoostsADayAndFightersAgainAfterEach) {
  practice::Server server({.situation = "veteran", .clock = StandingClock});
  Visitor hero(server);
  const practice::Fields raid = {
      {"bossId", "10"}, {"hours", "1"}, {"cards", R"([{"cardId": 40}, {"cardId": 1}, {"cardId": 3}, {"cardId": 7}])"}};
  for (int day = 0; day < 2; ++day) {
    for (int boost = 1; boost <= 4; ++boost) {
      ASSERT_EQ(hero.ErrorOf("/api/pvp/raid", raid), 0);
      // Boosts 1 to 3 succeed and the fourth is refused, which leaves that raid running into the
      // next day. The second pass shows that the count begins anew.
      EXPECT_EQ(hero.ErrorOf("/api/pvp/raidBoost") == 0, boost <= 3) << "boost " << boost << " of day " << day;
    }
    server.Shift(24 * 3600);
    const int gold = hero.Self().gold;
    // The raid left over from the fourth try has ended during the shift, so the request succeeds
    // without taking gold.
    EXPECT_EQ(hero.ErrorOf("/api/pvp/raidBoost"), 0) << "it has ended by itself";
    EXPECT_EQ(hero.Self().gold, gold);
  }
  EXPECT_EQ(hero.ErrorOf("/api/pvp/join", {{"bossId", "10"}}), 0);
}

TEST(Raid, CallingItOffFreesItsCards) {
  Adventurer world("raider");
  world.OpenMap().Go(kRaidButton, GameState::RaidFight).Tap("UIRaid/escapeButton").Settle(1);
  world.Go("UICommonDialog/button_1", GameState::Exploration);
  EXPECT_FALSE(world.IsShown("raidTimerLabel"));
  EXPECT_EQ(ErrorOfFightingWithRaiders(world), 0);
}

TEST(RaidSquad, IsRefusedWhenIncompleteAndFilledWithoutTheFighters) {
  Adventurer world("veteran");
  UIRaidSquad::squadNumber = 2;
  world.OpenMap().Go(kRaidButton, GameState::RaidSquad).Tap("button1h").Settle();
  EXPECT_EQ(UICommonDialog::instance()->Request().text, Loc::Get("Для набега требуется 4 карты"));
  UICommonDialog::HideDialog();
  world.Me().State<practice::Raid>().squad = 2;
  world.Tap("autoTeamButton").Settle();
  // The order doesn't matter, but the four must be exactly these, with none of the squad that
  // fights.
  EXPECT_THAT(world.Me().SquadById(2).cards, testing::UnorderedElementsAre(2, 5, 6, 8)) << "4 has just been won";

  // Each tap goes one step on and the last returns to 1, so the raid sent below is a plain one and
  // its request carries no boost field.
  for (int multiplier : {5, 25, 1}) {  // a hundredfold comes with a later boss
    world.Tap("multiplyButton");
    EXPECT_EQ(PanelOf<UIRaidSquad>()->Multiply(), multiplier);
  }
  world.Go("button1h", GameState::RaidFight);
  EXPECT_FALSE(world.server.LastAsked("/api/pvp/raid").Has("boost"));
}

TEST(RaidSquad, IsChosenInTheCollectionWithoutChangingTheOneThatFights) {
  Adventurer world("veteran");
  world.OpenMap().Go(kRaidButton, GameState::RaidSquad).Tap("changeSquad").Settle();
  world.Tap("UICardColl/squad_tabs3").Settle().Back();
  world.RunUntilState(GameState::RaidSquad);
  // The choice must reach both the game and the server's raid, while the fighting squad stays 0 on
  // either side.
  EXPECT_NE(UIRaidSquad::squadNumber, 1);
  EXPECT_EQ(UIRaidSquad::squadNumber, world.Me().State<practice::Raid>().squad);
  EXPECT_EQ(DataPool::MyDeck.deck_current, 0);
  EXPECT_EQ(world.Me().squad, 0);
}

TEST(RaidSquad, OutlastsAnOlderAnswer) {
  Adventurer world("veteran");
  world.OpenMap().Go(kRaidButton, GameState::RaidSquad).Tap("changeSquad").Settle();
  // This request leaves before the tab is tapped at 0.4 seconds and is answered at 0.9. What it
  // says of the squad is out of date by then and must not undo the choice.
  world.server.DelayNext("/api/main", 0.9);
  Queue(RequestTypes::MainMenu);
  world.Run(0.4).Tap("UICardColl/squad_tabs3").Run(3);
  EXPECT_EQ(UIRaidSquad::squadNumber, 3);

  // The opposite case: a request sent after the choice brings news, and the game has to follow it.
  world.Me().State<practice::Raid>().squad = 1;  // on another device
  Queue(RequestTypes::MainMenu);
  world.Run(3);
  EXPECT_EQ(UICardColl::inst()->squad_card_objects[0]->CardId(), world.Me().SquadById(1).cards[0]);
}

TEST(RaidSquad, ARefusedChoiceIsTakenBack) {
  Adventurer world("veteran");
  world.OpenMap().Go(kRaidButton, GameState::RaidSquad).Tap("changeSquad").Settle();
  std::string before = PanelOf<UIRaidSquad>()->GetDeckJSON();
  world.server.RefuseNext("/api/main/set_deck", 403);
  // With two seconds of delay the refusal is still on its way when the player returns. The new
  // squad is shown at first and replaced by the former one once the refusal is in.
  world.server.delay = 2;
  world.Tap("UICardColl/squad_tabs3").Run(1).Back();
  world.RunUntilState(GameState::RaidSquad);
  EXPECT_NE(PanelOf<UIRaidSquad>()->GetDeckJSON(), before);
  world.Run(9);
  EXPECT_EQ(PanelOf<UIRaidSquad>()->GetDeckJSON(), before);
  EXPECT_EQ(UIRaidSquad::squadNumber, world.Me().State<practice::Raid>().squad);
}

TEST(RaidSquad, DoesNotFightWhenThePlayerGoesElsewhereWhileChoosingIt) {
  Adventurer world("veteran");
  world.OpenMap().Go(kRaidButton, GameState::RaidSquad).Tap("changeSquad").Settle();
  StateMachine::SetState(GameState::Exploration);  // as a battle or the way to an item does
  // Leaving by another way than the back button must also end the choosing, or the raid's squad
  // would remain the current deck.
  EXPECT_EQ(DataPool::MyDeck.GetDeck()->id, world.Me().squad);

  // Without enough cards for a fight the player is led to the squad that fights.
  world.server.RefuseNext("/api/main", 411);
  Queue(RequestTypes::MainMenu);
  world.RunUntilState(GameState::Collection);
  world.Run(1).Tap("UICommonDialog/button_1").Run(1);
  world.Tap("UICardColl/squad_tabs3").Run(3);
  // The same tab that chose raiders before now changes the fighting squad, which shows that the
  // collection is back in its ordinary mode.
  EXPECT_EQ(world.Me().squad, 3);
}

TEST(RaidSquad, BonusAddsPremiumBossLevelsAndTheRaidCard) {
  Adventurer world("veteran");
  BossData boss(JSONObject::Parse(R"({"raidCardId": 7, "raidBonus": 20})"));
  std::vector<DataPool::Card> squad;
  for (int level : {5, 7, 9, 11}) squad.push_back(std::make_shared<DataPool::CardDataShort>(level, 0, level));
  // The parts are simply added: 15 from the factor 0.15, 10, the levels 5 + 7 + 9 + 11 = 32, and
  // 20 because card 7 is in the squad, 77 in all. Each card's number equals its level here.
  EXPECT_THAT(RaidTexts::Bonus(0.15f, 10, squad, boss), HasSubstr("+77%"));
}
