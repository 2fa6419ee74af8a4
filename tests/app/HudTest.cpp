/*
 * Drives the header, the footer tabs, the quest banner, flying rewards and the energy bubble with
 * hand-written player blocks. A block goes in through the header's Set, which updates the stored
 * player data; gains wait on the labels until an update or a landing flight shows them. Tests
 * replace the screen hooks with functions that note the call, so they see which screen would open
 * without opening it. Game time has to be run between an action and its check wherever an
 * animation lies between them.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "app/hud/CommonGameNotification.h"
#include "app/hud/CommonPanelFooter_v05.h"
#include "app/hud/CommonPanelHeader.h"
#include "app/hud/FlyingResource.h"
#include "app/hud/Hooks.h"
#include "app/popups/UINewLevel.h"
#include "base/Format.h"
#include "data/Conf.h"
#include "data/Lessons.h"
#include "data/Player.h"
#include "engine/scene/Scene.h"
#include "net/ActionManager.h"
#include "net/Exchange.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/hints/Bubble.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Fetches a reward through the normal exchange, so the header learns of the player block without a
// call from the test. The flag turns true only for an answer that counts as successful.
struct RewardRequest : Component {
  bool taken = false;
  Routine Take() {
    Answer answer = co_await Exchange(Get("/api/quest/reward"), kWrite);
    taken = static_cast<bool>(answer);
  }
};

// Puts the three panels within reach in a "beginner" world. The player's id is set to 7 because
// the blocks carry that id, and a block without one is ignored.
struct Hud : GameWorld {
  Ref<CommonPanelHeader> header;
  Ref<CommonPanelFooter_v05> footer;
  Ref<CommonGameNotification> banner;

  Hud() : GameWorld("beginner") {
    Player::id = 7;
    // With the lessons complete, no tutorial locks a tab until a test brings one back.
    HudHooks::tutorial.setProgress(16, Lessons::kComplete);
    header = PanelOf<CommonPanelHeader>();
    footer = PanelOf<CommonPanelFooter_v05>();
    banner = PanelOf<CommonGameNotification>();
  }

  /// The player block of an answer; an id comes by itself.
  void Tell(std::string_view members) { header->Set(JSONObject::Parse(Format("{\"id\": 7, {0}}", members))); }
  // Set alone holds gains back from the labels. UpdateResources shows them immediately, which
  // gives a test a known starting point.
  void TellAtOnce(std::string_view members) {
    Tell(members);
    header->UpdateResources();
  }
  // Builds the least that a flight needs here: an object with an icon child and the type of
  // resource it adds to. The scene owns the object, so the reference is valid until that is
  // destroyed.
  FlyingResource& Reward(const char* type) {
    Object& reward = Root().AddChild("reward");
    reward.AddChild("icon_tween_scale").Add<Sprite>();
    auto& flight = reward.Add<FlyingResource>();
    flight.type = type;
    return flight;
  }
};

}  // namespace

TEST(Hud, ARewardRunsTheLevelUpFliesTheGoldAndEndsWithTheNewLevel) {
  Hud hud;
  hud.TellAtOnce(R"("level": 4, "exp": 80, "expNext": 100, "gold": 356)");
  std::function<void()> closeReward;
  UINewLevel::hooks.isRewardOpen.Replace([] { return true; });
  // The window for the new level is told that a reward is open, and its continuation is kept here.
  // The test decides when the reward closes by calling it.
  UINewLevel::hooks.whenRewardCloses.Replace([&](std::function<void()> then) { closeReward = std::move(then); });
  std::vector<std::string> newLevels;
  UINewLevel::hooks.openReward.Replace(
      [&](const JSONObject&, int from, int to) { newLevels.push_back(Format("{0} to {1}", from, to)); });

  hud.server.Answer(
      "/api/quest/reward",
      R"({"user": {"id": 7, "level": 6, "exp": 30, "expNext": 150, "gold": 606, "levelUp": {}}, "reward": {"gold": 250}})");
  auto& request = hud.Root().AddChild("request").Add<RewardRequest>();
  request.Take();
  while (!request.taken) hud.Frames(1);
  EXPECT_EQ(hud.Text("goldLabel"), "356") << "what was won waits for its reward to be shown";

  FlyingResource& gold = hud.Reward("gold");
  gold.PlayWithExplosion(250, true);
  CommonPanelHeader::AnimatedExpUpdate();
  std::vector<std::string> levels, numbers;
  auto note = [](std::vector<std::string>& seen, const std::string& text) {
    // A text is noted only when it differs from the last one, so the lists hold the values passed
    // through and not one entry per frame.
    if (seen.empty() || seen.back() != text) seen.push_back(text);
  };
  while (gold.is_flying) {
    hud.Frames(1);
    note(levels, hud.Text("level"));
    note(numbers, hud.Text("goldLabel"));
  }
  // The answer jumps from 4 to 6, yet the label has to pass through 5.
  EXPECT_THAT(levels, ElementsAre("4", "5", "6"));
  // The 250 gold arrive in six parts of about 41.67, with the sum cut to a whole number: 356 +
  // 41.67 gives 397, 356 + 83.33 gives 439, and the last ends on 606.
  EXPECT_THAT(numbers, ElementsAre("356", "397", "439", "481", "522", "564", "606")) << "a step for each coin";
  // 30 of 150 experience is 0.2 of the bar.
  EXPECT_FLOAT_EQ(hud.header->level_progress->Value(), 0.2f);
  closeReward();
  EXPECT_THAT(newLevels, ElementsAre("4 to 6"));
}

TEST(Hud, WhatLandsIsAddedToWhatTheHeaderIsStillCountingTo) {
  Hud hud;
  hud.TellAtOnce(R"("gold": 100)");
  hud.Tell(R"("gold": 400)");
  FlyingResource& gold = hud.Reward("gold");
  gold.PlayWithExplosion(200, true);
  // The label is still on its way from 100 to 200 when the coins land. Their 200 must be added to
  // the goal of 200, giving 400, and not to the number shown at that moment.
  hud.header->headerResources->SetGold(200, 1);
  hud.RunUntil([&] { return !gold.is_flying; });
  EXPECT_EQ(hud.Text("goldLabel"), "400");
}

TEST(Hud, GoldOfANewLevelIsHeldBackOnTheLabelAlone) {
  Hud hud;
  hud.TellAtOnce(R"("level": 5, "gold": 400, "levelUp": {"gold": 50})");
  // The 50 gold that belong to the level-up are taken off the label, 400 - 50 = 350, while the
  // stored amount stays whole.
  EXPECT_EQ(hud.Text("goldLabel"), "350");
  EXPECT_EQ(PanelData::current.gold, 400);
}

TEST(Hud, WhatIsSpentCountsDownAtOnce) {
  Hud hud;
  hud.TellAtOnce(R"("gold": 400, "silver": 20)");
  hud.Tell(R"("gold": 300, "silver": 900)");
  hud.Run(0.2);
  // Gold fell, so its label follows by itself. Silver rose, so its label stays at 20 until an
  // update is asked for.
  EXPECT_EQ(hud.Text("goldLabel") + " " + hud.Text("silverLabel"), "300 20");
  CommonPanelHeader::AnimatedAllUpdate();
  hud.Run(0.6);
  EXPECT_EQ(hud.Text("silverLabel"), "900");
}

TEST(Hud, AnotherAccountWithALowerLevelShowsAsItIs) {
  Hud hud;
  hud.TellAtOnce(R"("level": 30, "exp": 10, "expNext": 100)");
  hud.Tell(R"("level": 2, "exp": 5, "expNext": 10)");
  CommonPanelHeader::AnimatedExpUpdate();
  hud.Run(1);
  EXPECT_EQ(hud.Text("level"), "2");
  // 5 of 10 experience is half the bar. Counting upwards from level 30 could not reach level 2.
  EXPECT_FLOAT_EQ(hud.header->level_progress->Value(), 0.5f);
}

TEST(PlayerBlock, KeepsAndForgetsWhatAnAnswerLeavesOut) {
  Hud hud;
  hud.Tell(R"("energy": 12, "energyMax": 20, "maxLeague": 25, "notSaved": true, "name": "Кирион", "fightClanId": 3,
              "acl": {"canBan": true}, "ban": {"silence": true}, "highlight": {"unreadClanChat": 2, "helpToClan": 1,
              "towerReward": true, "unreadPost": 5})");
  EXPECT_EQ(Player::name(), "Вы");
  // Clan chat 2, help 1 and the tower reward as 1 make 4. The 5 unread posts are not part of it
  // and go to the mail count instead.
  EXPECT_EQ(hud.Text("counters4"), "4");
  EXPECT_FALSE(PanelData::current.isNewMaxLeague);

  // This block leaves out fields that the first one had. Rights and the mail count survive that,
  // while the silence, the opposing clan and the unsaved state fall back. League 24 after 25
  // counts as a new best because a smaller number is better.
  hud.Tell(R"("energyMax": 30, "maxLeague": 24, "name": "Кирион", "levelUp": {"gold": 5})");
  EXPECT_EQ(UINewLevel::PendingGold(), 5);
  EXPECT_TRUE(PanelData::current.isNewMaxLeague);
  EXPECT_EQ(Player::name(), "Кирион");
  EXPECT_EQ(PanelData::current.duelClanId, -1);
  EXPECT_TRUE(Player::moderRights.canBan);
  EXPECT_FALSE(Player::ban.silence);
  EXPECT_EQ(Player::newMailsCount, 5);

  hud.header->Set(JSONObject::Parse(R"({"maxLeague": 3, "name": "Nobody"})"));
  EXPECT_EQ(PanelData::current.maxLeague, 24) << "a block without an id says nothing";
}

TEST(Flight, EndsWhenItIsResetOrCutShort) {
  Hud hud;
  hud.TellAtOnce(R"("silver": 10)");
  FlyingResource& silver = hud.Reward("silver");
  silver.PlayWithExplosion(100, true);
  hud.Run(1.2);
  // The reset comes in mid-flight: the label must gain nothing afterwards, and the icon must be
  // visible again.
  silver.Reset();
  hud.Run(3);
  EXPECT_FALSE(silver.is_flying);
  EXPECT_EQ(hud.Text("silverLabel"), "10");
  EXPECT_TRUE(hud.IsShown("reward/icon_tween_scale"));

  silver.PlayWithExplosion(100, true);
  FlyingResourceContainer::DestroyAll();
  // No frame has run since DestroyAll, so the flag must have been cleared within that call.
  EXPECT_FALSE(silver.is_flying);
  hud.Run(3);
  EXPECT_FALSE(hud.Find("ResourcePanel_TEMP"));
  EXPECT_EQ(hud.Text("silverLabel"), "10");
}

TEST(Hud, AFlightEndsAlsoWithoutItsTargetOrItsSource) {
  Hud hud;
  FlyingResource& lost = hud.Reward("gold");
  lost.another_target = hud.Root().AddChild("target");
  lost.PlayWithExplosion(5, false);
  lost.another_target->Destroy();
  hud.Run(3);
  EXPECT_FALSE(lost.is_flying);

  lost.Play(5, nullptr, hud.Root().AddChild("target"));
  // The source goes while its flight is under way. The component goes with it, so the test no
  // longer reads it and looks instead for a leftover temporary panel.
  lost.object().Destroy();
  hud.Run(3);
  EXPECT_FALSE(hud.Find("ResourcePanel_TEMP"));
}

TEST(Footer, OpensTheTabThatIsTappedUnlessItIsLocked) {
  Hud hud;
  std::vector<std::string> opened;
  HudHooks::screens.collection.Replace([&] {
    opened.push_back("cards");
    CommonPanelFooter_v05::SelectMenuItem(CommonPanelFooter_v05::Collection);  // as a screen does that opens
  });
  // Unlike the collection's function, this one selects no tab, so the later selection can be
  // traced to the collection.
  HudHooks::screens.clan.Replace([&](int) { opened.push_back("clan"); });
  HudHooks::screens.shop.Replace([&] { opened.push_back("shop"); });

  hud.Tell(R"("level": 3)");
  hud.Tap("sectors4").Run(0.5);
  EXPECT_EQ(hud.Text("bubble_text"), "Кланы доступны с 4 уровня");
  EXPECT_EQ(hud.footer->Selected(), CommonPanelFooter_v05::MainMenu);

  Lessons::stages = {{Lesson::Shop, 0}};
  // The footer looks at the lessons again when this event comes, so the changed list has to be in
  // place first.
  EventList::TutorialStageChanged.Raise(0, 1);
  EXPECT_TRUE(hud.footer->sectorIcons[0]->material) << "grey while a tutorial keeps it";
  hud.Tap("sectors0").Run(0.5);
  EXPECT_EQ(hud.footer->Selected(), CommonPanelFooter_v05::MainMenu);

  hud.Tell(R"("level": 4)");
  hud.Tap("sectors4").Run(2).Tap("sectors1").Run(2);
  EXPECT_THAT(opened, ElementsAre("clan", "cards"));
  EXPECT_EQ(hud.footer->Selected(), CommonPanelFooter_v05::Collection);
  EXPECT_FLOAT_EQ(hud.footer->background_radiance->object().position.x, -128);

  // The tab changes while the footer is inactive. The glow must still reach the middle, x = 0,
  // once the footer is back.
  hud.footer->SetActive(false);  // as the collection does
  CommonPanelFooter_v05::SelectMenuItem(CommonPanelFooter_v05::MainMenu);
  hud.footer->SetActive(true);
  hud.Run(1);
  EXPECT_FLOAT_EQ(hud.footer->background_radiance->object().position.x, 0);
}

TEST(Banner, ShowsNewsOfAQuestAndThenLeavesThePlayerInPeace) {
  Hud hud;
  // The previous count is always 1, so a count of 2 or more is progress and 0 is not.
  auto quest = [&](int kind, int count) {
    hud.Tell(Format(R"("level": 3, "taskReward": {"typeId": {0}, "typeTask": 1, "name": "Победите :finish раз",
                                                  "finish": 1000, "count": {1}, "prevCount": 1})",
                    kind, count));
  };
  quest(5, 2);
  quest(5, 4);
  quest(6, 0);
  // Quest 5 came twice and keeps one entry, which later shows the newer count of 4. Quest 6 went
  // from 1 to 0 and adds none.
  ASSERT_EQ(hud.banner->notif_list.size(), 1u) << "one banner a quest, none without progress";
  hud.banner->ShowGameNotifications();
  hud.Run(1.5);
  EXPECT_FALSE(hud.banner->IsScrollClosed());
  EXPECT_EQ(hud.Text("Quest_Name"), "Победите 1\u00a0000 раз");
  EXPECT_EQ(hud.Text("progressLabel") + hud.Text("finalLabel"), "4/1\u00a0000");
  hud.Run(3);
  EXPECT_TRUE(hud.banner->IsScrollClosed());

  quest(7, 3);
  // Quest 8 has reached its 1000, unlike quest 7. A banner of mere progress closes by itself
  // within seconds, but this one waits for a tap elsewhere, which also empties the list.
  quest(8, 1000);
  hud.banner->ShowGameNotifications();
  hud.banner->ShowGameNotifications();
  hud.Run(5);
  EXPECT_FALSE(hud.banner->IsScrollClosed()) << "a finished quest shows, and stays";
  EXPECT_EQ(hud.Text("CommonGameNotification/title"), "Задание завершено");
  hud.Tap("sectors2").Run(0.5);
  EXPECT_TRUE(hud.banner->IsScrollClosed());
  EXPECT_THAT(hud.banner->notif_list, IsEmpty());
}

TEST(Banner, LosesNoneWhenTheLineChangesWhileOneComesIn) {
  Hud hud;
  hud.banner->Set(JSONObject::Parse(R"({"typeId": 1, "typeTask": 2, "count": 5, "finish": 5})"));
  hud.banner->SetChamp("Бой начался", "Чемпионат");
  hud.banner->ShowGameNotifications();
  // The arguments match typeTask 2 and typeId 1 of the banner that is just coming in. Removing it
  // must not take the championship entry behind it.
  hud.banner->RemoveNotifFromPool(2, 1);
  hud.Run(1);
  ASSERT_EQ(hud.banner->notif_list.size(), 1u);
  hud.banner->ShowGameNotifications();
  hud.Run(1);
  EXPECT_EQ(hud.Text("scroll_champ/title"), "Чемпионат");
}

TEST(EnergyButton, RefillsForGoldOrOffersGold) {
  Hud hud;
  std::vector<std::string> done;
  HudHooks::screens.buyEnergy.Replace([&] { done.push_back("bought"); });
  Subscription offers = EventList::NotEnoughGold.Subscribe([&] { done.push_back("offered gold"); });
  auto tap = [&] {
    Bubble::Set(hud.footer->sectors[2], "Энергия", 5, Bubble::UpRight);
    Bubble::WithBuyEnergyBtn();
    EXPECT_EQ(Scene::Find("buy_energy_btn_price")->position.x, 30);  // "Купить" and "за" are long together
    hud.Run(0.5).Tap("buy_energy_btn").Run(1);
    EXPECT_FALSE(Bubble::IsActive());
  };
  // The first player has full energy, 30 of 30, so nothing happens. The second has 9 gold for a
  // price of 25 and is offered gold; the third has 90 and buys.
  for (const char* player : {R"("energy": 30, "energyMax": 30, "gold": 90, "energyPrice": 25)",
                             R"("energy": 5, "energyMax": 30, "gold": 9, "energyPrice": 25)",
                             R"("energy": 5, "energyMax": 30, "gold": 90, "energyPrice": 25)"}) {
    hud.Tell(player);
    tap();
  }
  EXPECT_THAT(done, ElementsAre("offered gold", "bought"));
}
