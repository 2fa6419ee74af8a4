/*
 * Checks what the client makes of the different kinds of fight, and how the panels and banners
 * over the table behave. For the kinds, one practice fight is found and its answer is sent again
 * with another type, so that table, address and reward have to follow from the answer alone. The
 * panel tests work on an ordinary table, except the last, which opens its two banners without any
 * fight.
 */
#include <gmock/gmock.h>

#include "ArenaWorld.h"
#include "World.h"
#include "data/Conf.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/panels/UIFightResurrectCards.h"
#include "fight/screen/table/FightCentralText.h"
#include "net/Queue.h"

namespace {

/// The fight of the practice server, told as one of another kind.
void Enter(ArenaWorld& world, JSONObject pvp) {
  // Built from the current id, so it is new on every call: "another X", then "another another X".
  // The wait at the end therefore can't be met by the fight that was entered before.
  pvp.Add("uniqueId", "another " + FightFacts::panel_data.uniqueId);
  world.server.Next("/fight", JSONObject().Add("pvp", pvp).ToString());
  // An earlier request of the same name has to leave the queue before the next is put in front.
  world.RunUntil([] { return !ActionManager::HasRequest("enter"); });
  QueueFirst("enter", [] { RequestOf<FightPvPRequest>()->SendFightView("/fight", 0, FightPvPRequest::BASE); });
  ASSERT_TRUE(world.RunUntil([&] { return FightFacts::panel_data.uniqueId == pvp.GetString("uniqueId"); }, 10));
}

}  // namespace

TEST(FightKinds, EachHasItsOwnTableAddressAndReward) {
  using enum FightKind::RewardSource;
  // What is told to the client (type and isBoss), followed by what it should make of it.
  struct Case {
    int type;
    bool isBoss;
    const char *background, *address;
    bool summons;
    FightKind::RewardSource source;
  };
  // The type alone doesn't settle the kind: the first two rows share type 0, and the boss flag
  // changes both background and reward.
  const Case cases[] = {
      {0, false, "1", "/api/pvp", false, Arena},
      {0, true, "0", "/api/pvp", false, Exploration},
      {1, false, "2", "/api/pvp", false, Tournament},
      {2, false, "1", "/api/pvp", false, Duel},
      {6, true, "5", "/api/pvp", true, Exploration},
      {7, false, "6", "/api/pvp", true, Arena},
      {8, false, "1", "/api/pvp", true, GoblinsFight},
      {3, false, "3", "/api/champ", false, static_cast<FightKind::RewardSource>(22)},
      {4, false, "4", "/api/clanWar", true, Arena},
  };
  ArenaWorld world;
  world.FindOpponent();
  // Keeps the polling of the arena's own fight from mixing its answers with the ones sent here.
  world.Table().freezeFight = true;
  Player::IsCrazyArena = false;
  for (const Case& one : cases) {
    SCOPED_TRACE(one.type);
    Enter(world, world.ServersAnswer().Add("type", one.type).Add("boss", one.isBoss));
    world.RunUntil([&] { return !world.Table().waiting_starting; });
    // Only the end of the picture's name is compared, as the number of the table stands last.
    EXPECT_THAT(world.Table().background->Art(), testing::EndsWith(one.background));
    EXPECT_EQ(Conf::FightURIBase(), one.address);
    // Type 6 has a panel of its own for summoned cards, the others share one. Where summons is
    // false, the shared panel must be hidden, for instance for type 3.
    EXPECT_EQ(world.IsShown(one.type == 6 ? "UIFightTowerPanel" : "UIFight/resurrectCardsPanel"), one.summons);
    EXPECT_EQ(FightKind::Current().SourceOfReward(), one.source);
  }
}

TEST(FightKinds, AChampionshipAsksForTheResultThatItsLastAnswerLacked) {
  ArenaWorld world;
  world.FindOpponent();
  world.server.Answer("/api/champ/last", R"({"pvp": {}})");
  world.Table().freezeFight = true;  // no poll of the arena's fight is left over
  world.Run(1);
  // The fight is told as finished but without a result, so the client has to fetch it from
  // /api/champ/last before it can show the reward.
  Enter(world, world.ServersAnswer().Add("type", 3).Add("finish", true));
  world.Table().freezeFight = false;
  EXPECT_TRUE(world.RunUntil([] { return StateMachine::State() == GameState::ChampionshipReward; }, 10));
}

TEST(FightPanels, WhatIsSaidGoesWithATouchOrAfterItsTime) {
  ArenaWorld world;
  world.FindOpponent();
  FightEmotions& emotions = *world.Table().fight_emotions;
  emotions.SetEnemyBubble(1);
  emotions.ShowMyBubble(FightEmotions::kFirstSmile);
  // Both sides speak, then a card is dragged. The touch removes the opponent's bubble at once,
  // while the player's own smile stays at full size and shrinks to nothing only when its time is
  // up.
  world.Run(0.5).Drag("UIFight/card6", {0, 50});
  EXPECT_FALSE(world.IsShown("UIFight/enemy_bubble"));
  EXPECT_EQ(emotions.my_smile->object().scale.x, 1);
  world.Run(3);
  EXPECT_EQ(emotions.my_smile->object().scale.x, 0);

  world.Tap("UIFight/talk_btn").Run(0.5).Tap("UIFight/block_btn");
  EXPECT_TRUE(world.IsShown("UIFight/info_label"));
  world.Back().Run(0.5);
  EXPECT_FALSE(world.IsShown("UIFight/block_btn"));
}

TEST(FightPanels, ALockedSpellSaysNothingWhileAChoiceIsOnItsWay) {
  ArenaWorld world;
  // The spells have to be set before the search, as the fight is made from what the player has
  // then.
  world.Me().spells = {3, 5};
  world.Tap("UIFightWait_v02/locker");
  world.RunUntilState(GameState::FightPvP);
  UIFight& table = world.Table();
  ASSERT_TRUE(table.waiting_starting);
  auto answersATap = [&] {
    // Chooses the spell directly, so the answer depends on the state of the fight and not on
    // whether a tap would reach the button.
    table.spellBlock->OnChoose();
    world.Run(0.2);
    return world.IsShown("Bubble/bubble_text");
  };
  EXPECT_FALSE(answersATap());
  // Ending the offer is the only thing that changes between the two tries, so it must be what kept
  // the spell silent.
  UIFight::EndOffer();
  EXPECT_TRUE(answersATap());
}

TEST(FightPanels, GivenCardsOpenOverTheTable) {
  ArenaWorld world;
  world.FindOpponent();
  UIFightResurrectCards::Show(std::vector(7, UIFightResurrectCards::GiftCard{{14, 0, 3}, "Ann"}));
  // The second call must replace the first, not add to it. Gifts are numbered from 1: gift2 is the
  // last of Bob's two, and gift3, which Ann's seven had filled, has to be hidden again.
  UIFightResurrectCards::Show(std::vector(2, UIFightResurrectCards::GiftCard{{22, 0, 3}, "Bob"}));
  world.Frames(2);
  EXPECT_EQ(world.Text("UIFightResurrectCards/gift2/giverName"), "Bob");
  EXPECT_FALSE(world.IsShown("UIFightResurrectCards/gift3"));
  EXPECT_TRUE(world.IsShown("UIFight/card0"));
}

TEST(FightPanels, TheEarlierBannersFadeFromTextToText) {
  World world;
  auto& first = world.Open<FightCentralText>();
  auto& second = world.Open<FightCentralText_v2>();
  first.SetText("Your move", {}, {}, 0.5f);
  second.SetPrimaryText("Your move", FightCentralText_v2::TextStyle::TextFriend);
  second.SetRoundText("Round 2", FightCentralText_v2::TextStyle::TextFriend, true, 1);
  // At 0.6 the first banner is between two texts and so empty, while the second shows the round,
  // though its primary text was set earlier. By 2.6 both have arrived at "Your move", fully
  // opaque.
  world.Run(0.6);
  EXPECT_EQ(first.text->Text(), "");
  EXPECT_EQ(second.text->Text(), "Round 2");
  world.Run(2);
  for (const Ref<Label>& line : {first.text, second.text}) {
    EXPECT_EQ(line->Text(), "Your move");
    EXPECT_EQ(line->alpha, 1);
  }
}
