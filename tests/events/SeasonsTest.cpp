/*
 * Plays the valentine, Halloween and New Year events through the game's screens against a practice
 * server, and checks both what the screens show and what the server's player holds. A test starts
 * a Reveller in a named situation, changes Me() directly where it needs other amounts, then sleeps
 * or opens a screen so that the game learns of them. Self().Ask reaches the server without a tap.
 * Some answers are lost or delayed on purpose, to see that a repeated request pays once.
 * TakeReward needs the state in which the reward ends, and fails the test if it ends elsewhere.
 */
#include <gmock/gmock.h>

#include "Reveller.h"
#include "events/halloween/UIHalloween.h"
#include "events/newyear/UIHalloweenChest.h"
#include "events/newyear/UINewYearShop.h"
#include "events/newyear/UINewYearTree.h"
#include "events/valentine/UIValentine.h"
#include "practice/events/Seasons.h"
#include "practice/fight/Fights.h"
#include "practice/reward/Grant.h"
#include "shell/SaveManager.h"

// The situation holds 70 hearts. Lot2 takes 50 of them and leaves 20, while the 5 goblin tokens
// must stay 5, or the purchase was charged to the wrong event.
TEST(Seasons, StepsAndLotsHitTheirOwnEventWhileTheGoblinsAreOnToo) {
  Reveller world("valentine");
  world.Me().tokens["goblinTokens"] = 5;
  world.Sleep(61).Settle();
  ASSERT_TRUE(world.IsShown("goblinCamp"));
  const practice::Player before = world.Me();
  world.Go("valentineRewards", GameState::Valentine).Sleep(61).Settle();

  // With its answer lost, the claim has to be settled by asking again. A gain of 15 gold rather
  // than 30 shows that the step paid once.
  world.server.LoseNextAnswer("/api/main/valentine/reward");
  world.Tap("UIValentine/step2/CollectButton").RunUntilShown("UIValentine/step2/RewardReceivedText");
  EXPECT_EQ(world.Me().gold, before.gold + 15);
  world.CheckHeader();
  world.Tap("UIValentine/step3/CollectButton");
  world.TakeReward(GameState::Valentine);
  EXPECT_EQ(world.Me().cards.size(), before.cards.size() + 1);
  EXPECT_FALSE(world.IsShown("UIValentine/step3/CollectButton"));

  world.server.LoseNextAnswer("/api/main/changeHearts");
  world.Tap("UIValentine/Lot2/buy");
  world.TakeReward(GameState::Valentine);
  // The two requests counted below both belong to the first purchase, one lost and one repeated. A
  // third would mean that this tap got through with only 20 hearts.
  world.Tap("UIValentine/Lot2/buy").Settle();
  EXPECT_EQ(world.server.TimesAsked("/api/main/changeHearts"), 2) << "20 hearts don't pay for another";
  EXPECT_EQ(std::tuple(world.Me().keys, world.Me().TokensOf("hearts"), world.Me().TokensOf("goblinTokens")),
            std::tuple(before.keys + 6, 20, 5));
  // Collected doesn't fall with spending: 20 hearts are in hand, yet it is still 70, so a purchase
  // can't close a step that was already reached.
  EXPECT_EQ(practice::valentine.Collected(world.Me()), 70);
}

TEST(Seasons, TwoStepsAreTakenInARow) {
  Reveller world("valentine");
  world.Go("valentineRewards", GameState::Valentine);
  // Nothing waits for the first claim before the second tap, so neither answer may undo what the
  // other one showed.
  world.Tap("UIValentine/step1/CollectButton").Tap("UIValentine/step2/CollectButton").Run(3);
  EXPECT_TRUE(world.IsShown("UIValentine/step1/RewardReceivedText"));
  EXPECT_TRUE(world.IsShown("UIValentine/step2/RewardReceivedText"));
  world.CheckHeader();
}

TEST(Seasons, ACardOnOfferTellsAboutItselfBeforeItIsPicked) {
  Reveller world("valentine");
  const std::size_t cards = world.Me().cards.size();
  world.Go("valentineRewards", GameState::Valentine).Tap("UIValentine/step3/CollectButton");
  world.RunUntilState(GameState::RewardTemp);
  // Press(nullptr) hits the middle of the window and so taps through the reward until a choice is
  // up. It stops there, whereas TakeReward would go on and pick the card.
  for (int taps = 0; taps < 20 && !world.OnOffer("btn_choose"); ++taps, world.Run(0.5)) world.Press(nullptr);
  world.Run(2);
  world.Press(world.OnOffer("my_button"));
  world.RunUntilShown("UIBigCardInfo/panel");
  EXPECT_EQ(world.Me().cards.size(), cards);
  // Back must close only the card's details. The offer beneath has to survive it, since the card
  // is still owed.
  world.Run(1).Back().Run(1);
  EXPECT_TRUE(world.OnOffer("btn_choose"));
  world.TakeReward(GameState::Valentine);
  EXPECT_EQ(world.Me().cards.size(), cards + 1);
}

TEST(Seasons, AChoiceStaysOpenAndAnEventThatIsOverRefusesAClaim) {
  Reveller world("valentine");
  auto claim = [&](const char* step) { return world.Self().Ask("/api/main/valentine/reward", {{"rewardId", step}}); };
  // Asks for step 30 and gives the cards it offers as text. Equal texts from two calls mean that
  // asking again doesn't draw other cards.
  auto offered = [&] {
    return claim("30").GetObject("valentine").GetObject("reward").Get("chooseDropCards").ToString();
  };
  const std::string cards = offered();
  EXPECT_THAT(cards, testing::HasSubstr("cardId"));
  EXPECT_EQ(offered(), cards);
  EXPECT_FALSE(claim("10").ContainsKey("error"));
  EXPECT_TRUE(claim("10").ContainsKey("error")) << "taken";
  // The ids of steps aren't amounts of hearts: the player has 70, and step 40 is still out of
  // reach.
  EXPECT_TRUE(claim("40").ContainsKey("error")) << "not reached";

  world.Sleep(35 * 60).Settle();
  EXPECT_FALSE(world.IsShown("valentineRewards"));
  EXPECT_TRUE(claim("20").ContainsKey("error"));
  // The end of the event leaves the hearts in the purse but not in the count for the steps, hence
  // 70 here and 0 below.
  EXPECT_EQ(world.Me().TokensOf("hearts"), 70);
  EXPECT_EQ(practice::valentine.Collected(world.Me()), 0) << "the next one begins anew";

  world.Practice().Shift(300 * 60);
  EXPECT_TRUE(claim("10").ContainsKey("error")) << "not reached again";
  // The purse now holds 80 hearts, but only these 10 count for the new occasion. That is enough
  // for step 10, which can be claimed again although it was taken last time.
  practice::Grant(world.Me(), {.tokens = {{"hearts", 10}}});
  EXPECT_FALSE(claim("10").ContainsKey("error"));
}

TEST(Seasons, APortraitThatNobodyTookChangesNoFaceAndWaitsInTheSettings) {
  Reveller world("valentine");
  // Enough hearts for the portrait, but its step is never collected. The sleep then outlasts the
  // event, so whatever was left unclaimed is settled without the player.
  world.Me().tokens["hearts"] = 160;
  const int face = world.Me().avatarId;
  world.Sleep(61 * 60).Settle();
  EXPECT_EQ(world.Me().avatarId, face);
  const int gold = world.Me().gold;
  world.Self().Ask("/api/profile/avatar", {{"avatarId", "11"}});
  // Unchanged gold shows that the portrait was already the player's own: choosing it cost nothing.
  EXPECT_EQ(std::pair(world.Me().avatarId, world.Me().gold), std::pair(11, gold));
}

TEST(Seasons, ArenaWinsBringPumpkinsAndARefusedExchangeKeepsThem) {
  Reveller world("halloween");
  world.Self().Ask("/api/pvp/join", {{"bot", "1"}});
  practice::Referee& fight = *practice::FightOf(world.Me());
  fight.Win(fight.SideOf(world.Me()));
  practice::LeaveFight(world.Me());
  ASSERT_EQ(world.Me().TokensOf("pumpkin"), 35);

  // While a chest is waiting, the button on the main menu gives it instead of opening the event.
  // Both have to be taken before the same button leads to the Halloween screen.
  for (int chest = 0; chest < 2; ++chest) {
    world.Tap("halloween_btn");
    world.TakeReward(GameState::MainMenu);
  }
  world.Go("halloween_btn", GameState::Halloween);
  EXPECT_TRUE(world.IsShown("rewards2/rewardGotLabel") && world.IsShown("rewards3/priceLabel"));
  // A refusal must leave the 35 pumpkins as they were. The exchange after it goes through with a
  // lost answer and takes 20 once, which leaves 15.
  world.server.Next("/api/main/changePumpkin", R"({"error": 415})");
  world.Tap("UIHalloween/items1/buy").Settle();
  EXPECT_EQ(UIHalloween::data.pumpkins, 35);
  world.server.LoseNextAnswer("/api/main/changePumpkin");
  world.Tap("UIHalloween/items1/buy");
  world.TakeReward(GameState::Halloween);
  EXPECT_EQ(UIHalloween::data.pumpkins, 15);
  world.Go("UIHalloween/close", GameState::MainMenu).CheckHeader();
}

TEST(Seasons, ToysFillTheTreeItsGiftComesOnceAndOthersSeeTheWinner) {
  Reveller world("new-year");
  world.Tap("chestButton");
  world.TakeReward(GameState::NewYearShop);
  world.server.LoseNextAnswer("/api/main/changeSnowflake");
  world.Tap("UINewYearShop/items1/buy");
  world.TakeReward(GameState::NewYearShop);
  world.Go("UINewYearShop/close", GameState::MainMenu).Go("newYearTree", GameState::NewYearTree);
  EXPECT_EQ(world.Text("ornamentValue"), "630");
  const std::string timeLeft = world.Text("UINewYearTree/timerLabel");
  EXPECT_NE(world.Run(2).Text("UINewYearTree/timerLabel"), timeLeft);

  world.Tap("buttonSprite").RunUntilShown("UICommonDialog/button_1");
  EXPECT_TRUE(world.IsShown("treeIterations5"));
  world.Settle().Tap("UICommonDialog/button_1").Settle().Tap("UINewYearTree/gift").Settle();
  EXPECT_EQ(world.server.TimesAsked("/api/main/getNewYearReward"), 0) << "too early";

  // Replaces what is in the purse, not what hangs on the tree. The rating then shows the sum of
  // both lots, 630 + 70 = 700.
  world.Me().tokens["toys"] = 70;
  world.Self().Ask("/api/main/putToys");
  EXPECT_THAT(world.Self().Ask("/api/main/newYearRating", {{"way", "1"}, {"limit", "1"}}).ToString(),
              testing::HasSubstr(R"("toys":700)"));

  // Taken after the toys are hung, so that the 100 gold and the one card below can come only from
  // the gift.
  const practice::Player before = world.Me();
  world.Sleep(29 * 60).Settle();
  world.Go("UINewYearTree/close", GameState::MainMenu).RunUntilShown("giftMark");
  world.Go("newYearTree", GameState::NewYearTree).Tap("UINewYearTree/gift");
  world.TakeReward(GameState::NewYearTree);
  EXPECT_EQ(std::pair(world.Me().gold, world.Me().cards.size()), std::pair(before.gold + 100, before.cards.size() + 1));
  EXPECT_EQ(world.titleOfChoice, "Новая карта!");
  EXPECT_FALSE(world.IsShown("giftRadiance"));
  EXPECT_TRUE(world.Self().Ask("/api/main/getNewYearReward").ContainsKey("error"));
  world.Tap("buttonSprite").Settle();
  EXPECT_EQ(world.server.TimesAsked("/api/main/putToys"), 1) << "the time for it is over";

  // A second player sees the event from outside: without toys on the tree there is no gift, but
  // the log names the first player as its latest winner.
  OtherPlayer other = world.NewPlayer();
  EXPECT_TRUE(other.Ask("/api/main/getNewYearReward").ContainsKey("error")) << "has hung nothing";
  EXPECT_EQ(ReadList<Lucker>(other.Ask("/api/main/newYearLogs").GetObject("newYear").GetArray("logs")).back().luckerId,
            world.Me().id);
}

TEST(Seasons, TheIceChestMultipliesWhatCanBePaidAndGivesWhatItHolds) {
  Reveller world("new-year");
  world.Me().tokens["snowflake"] = 1000;  // exactly fifty chests
  world.Sleep(61).Settle();
  world.Go("newYearTree", GameState::NewYearTree).Go("UINewYearTree/chest", GameState::Halloween);
  Ref<UIHalloweenChest> chest = PanelOf<UIHalloweenChest>();
  // A chest costs 20, so ten cost 200. The next tap goes back to 1, because 1000 snowflakes pay
  // for no more than fifty.
  world.Tap("UIHalloweenChest/buttonX");
  EXPECT_EQ(chest->FinalCost(), 200);
  world.Tap("UIHalloweenChest/buttonX");
  EXPECT_EQ(chest->Multiplier(), 1);

  // One chest is paid for once despite the repeated request: 1000 - 20 = 980.
  world.server.LoseNextAnswer("/api/main/openIceChest");
  world.Tap("UIHalloweenChest/button_sprite");
  world.TakeReward(GameState::Halloween);
  EXPECT_TRUE(world.IsShown("UIHalloweenChest/chest"));
  EXPECT_EQ(world.Text("UIHalloweenChest/snowflakesValue"), "980");

  world.Me().tokens["snowflake"] = 10'001;  // five hundred chests hold some of everything
  // The screen must know the new amount before the taps below, which go on until 500 chests can be
  // chosen. These cost 10,000 and leave 1.
  world.Sleep(61).Settle();
  while (chest->Multiplier() < 500) world.Tap("UIHalloweenChest/buttonX");
  const practice::Player before = world.Me();
  const int levels = world.LevelsOfAllCards();
  // The delay lets the player reach the main menu before the chests are answered. The reward must
  // still be shown there, and lead back to the chest.
  world.server.DelayNext("/api/main/openIceChest", 3);
  world.Tap("UIHalloweenChest/button_sprite").Go("UIHalloweenChest/close", GameState::MainMenu);
  world.TakeReward(GameState::Halloween);
  EXPECT_TRUE(world.IsShown("UIHalloweenChest/chest")) << "left before the answer";
  EXPECT_EQ(world.Me().TokensOf("snowflake"), 1);
  EXPECT_GT(world.Me().gold, before.gold);
  EXPECT_GT(world.Me().premiumUntil, before.premiumUntil);
  EXPECT_EQ(world.Me().cards.size(), before.cards.size() + 3);
  // Three new cards add their first levels, and three more levels come from cards that were
  // raised.
  EXPECT_EQ(world.LevelsOfAllCards(), levels + 3 + 3);

  // The panel is looked up again because the screen was closed and reopened after chest was taken.
  PanelOf<UIHalloweenChest>()->luckers->object().GetBelow<UILucker>(false)->OnProfile();
  world.RunUntilState(GameState::Profile);
  world.Settle().Back();
  EXPECT_TRUE(world.Settle().IsShown("UIHalloweenChest/chest"));
}

TEST(Seasons, ACardLeftUnpickedInTheIceChestIsOfferedAgainForNothing) {
  Reveller world("new-year", {.start = false});
  world.Me().tokens["snowflake"] = 10'000;
  // Opened on the server before the game starts, so the cards on offer are left without anyone to
  // pick one.
  world.Self().Ask("/api/main/openIceChest", {{"count", "500"}});
  ASSERT_EQ(world.Me().TokensOf("snowflake"), 0);
  world.Start();
  // Counted after the 500 chests have given their cards, so the one more below is the card that
  // was picked. It comes with no snowflakes left, and only then does the button have a price
  // again.
  const std::size_t cards = world.Me().cards.size();
  world.Go("newYearTree", GameState::NewYearTree).Go("UINewYearTree/chest", GameState::Halloween);
  world.Tap("UIHalloweenChest/button_sprite");
  world.TakeReward(GameState::Halloween);
  EXPECT_EQ(world.Me().cards.size(), cards + 1);
  EXPECT_GT(PanelOf<UIHalloweenChest>()->FinalCost(), 0);
}

TEST(Seasons, TheLaterStepsOfTheHeartsGiveWhatTheyShow) {
  Reveller world("valentine");
  world.Me().tokens["hearts"] = 250;
  const practice::Player before = world.Me();
  const int levels = world.LevelsOfAllCards();
  world.Go("valentineRewards", GameState::Valentine);
  // Finds the step by its id rather than its place, and fetches the panel's data anew on each
  // call, as a reward is shown between the calls.
  auto collect = [](int id) {
    const auto& shop = PanelOf<UIValentine>()->data;
    shop->Rewards[shop->IndexOf(id)]->CollectReward();
  };
  for (int step : {40, 50, 60, 70}) {  // a chest; items and shards; a card's level; a card back
    collect(step);
    world.TakeReward(GameState::Valentine);
    world.CheckHeader();
  }
  EXPECT_NE(world.Me().items, before.items);
  // A new card brings one level with it, so new cards are counted in before the single raise. With
  // two new cards the sum would grow by 3.
  EXPECT_EQ(world.LevelsOfAllCards(), levels + 1 + std::ssize(world.Me().cards) - std::ssize(before.cards));
  EXPECT_TRUE(world.Me().cardsBacks.contains(3));
  // Step 6 is passed over because the portrait, id 55, is collected only further down.
  for (int step : {4, 5, 7, 8}) EXPECT_FALSE(world.IsShown(Format("UIValentine/step{0}/CollectButton", step))) << step;

  world.Me().avatarId = 10;  // bought for 50 gold
  collect(55);
  EXPECT_EQ(world.Settle().Me().avatarId, 11);
  const int gold = world.Me().gold;
  for (const char* avatar : {"10", "11"}) world.Self().Ask("/api/profile/avatar", {{"avatarId", avatar}});
  EXPECT_EQ(std::pair(world.Me().avatarId, world.Me().gold), std::pair(11, gold)) << "both stay the player's own";
}

TEST(Seasons, TestersGiveThemselvesPumpkinsAndEveryChestComes) {
  Reveller world("halloween", {.testServer = true});
  SaveManager::SetSaveInt(SaveManager::Keys::AdminMode, 1);
  const int levels = world.LevelsOfAllCards(), cards = static_cast<int>(world.Me().cards.size());
  // Takes the first chest without the screens. The button can then open the event at once, and the
  // loop below begins with the second chest.
  world.Self().Ask("/api/main/halloween");
  world.Go("halloween_btn", GameState::Halloween).Tap("adminPumpkins").Settle();
  EXPECT_EQ(UIHalloween::data.pumpkins, 1025);
  world.Go("UIHalloween/close", GameState::MainMenu);
  for (int chest = 2; chest <= 6; ++chest) {
    world.Tap("halloween_btn");
    world.TakeReward(GameState::MainMenu);
  }
  EXPECT_FALSE(practice::halloween.HasReward(world.Me()));
  EXPECT_GT(std::ssize(world.Me().cards), cards);
  EXPECT_EQ(world.LevelsOfAllCards(), levels + 1 + std::ssize(world.Me().cards) - cards);
}

TEST(Seasons, TestersGiveThemselvesHearts) {
  Reveller world("valentine", {.testServer = true});
  SaveManager::SetSaveInt(SaveManager::Keys::AdminMode, 1);
  world.Go("valentineRewards", GameState::Valentine).Tap("adminHearts").Settle();
  // The 70 hearts of the situation and 1000 from the button.
  EXPECT_EQ(PanelOf<UIValentine>()->data->TokensAll.Amount, 1070);
}

TEST(Seasons, TestersGiveThemselvesTheGiftToysAndSnowflakes) {
  Reveller world("new-year", {.testServer = true});
  SaveManager::SetSaveInt(SaveManager::Keys::AdminMode, 1);
  const std::size_t cards = world.Me().cards.size();
  // The button makes the gift ready without the wait that it otherwise needs.
  world.Go("newYearTree", GameState::NewYearTree).Tap("adminGift");
  world.TakeReward(GameState::NewYearTree);
  EXPECT_EQ(world.Me().cards.size(), cards + 1);

  world.Go("UINewYearTree/chest", GameState::Halloween).Tap("UIHalloweenChest/adminSnowflakes").Settle();
  world.Tap("UIHalloweenChest/adminToys").Settle();
  EXPECT_EQ(world.Text("UIHalloweenChest/snowflakesValue"), FormatStringTool::ToStringWithSpaces(1025));
  EXPECT_EQ(world.Text("UIHalloweenChest/ornamentsValue"), FormatStringTool::ToStringWithSpaces(1'000'600));

  world.Go("UIHalloweenChest/close", GameState::MainMenu).Tap("chestButton");
  world.TakeReward(GameState::NewYearShop);
  world.Tap("UINewYearShop/adminSnowflakes").Settle().Tap("UINewYearShop/adminToys").Settle();
  // The shop and the chest work on the same amounts, kept in UINewYearTree::data, so the 1025
  // snowflakes seen at the chest become 2025 here.
  EXPECT_EQ(std::pair(UINewYearTree::data.snowflake, UINewYearTree::data.toys), std::pair(2025, 16'000'600));
  EXPECT_EQ(UINewYearShop::data.items.size(), 3u);
}
