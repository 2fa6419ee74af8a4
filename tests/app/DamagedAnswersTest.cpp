/*
 * Gives the client answers that are cut off, mistyped or extreme and checks that it carries on,
 * asks again or tells the player. The fixture leaves the world unstarted, so a test can place its
 * answers on the server before the first requests go out. Where a single field is to be bad, the
 * test takes a sound answer and puts the bad value into it, so the rest stays usable.
 */
#include <climits>

#include "GameWorld.h"
#include "app/hud/CommonPanelHeader.h"
#include "data/Gems.h"
#include "data/Player.h"
#include "net/JSONWWW.h"
#include "net/Queue.h"
#include "net/session/MainMenuRequest.h"
#include "practice/Game.h"
#include "shell/StateMachine.h"
#include "text/TimeTools.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

struct DamagedAnswers : testing::Test {
  GameWorld world{"veteran", {.start = false}};

  JSONObject Sound(const std::string& path) { return world.Other("hero").Ask(path); }
  bool IsPlayerTold() { return UICommonDialog::OpenType() == "BadAnswers"; }
};

}  // namespace

TEST_F(DamagedAnswers, AFieldOfTheWrongTypeSpoilsOnlyItself) {
  JSONObject answer = Sound("/api/main");
  answer.Add("user", answer.GetObject("user").Add("keys", "5")).Add("testMode", nullptr);
  world.server.Answer("/api/main", answer.ToString());
  world.server.Answer("/api/main/cards", Sound("/api/main/cards").Add("user", answer.Get("user")).ToString());
  world.Start();
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
  EXPECT_EQ(PanelData::current.energy_max, 60);
  // A second request would mean that the whole answer had been refused because of the bad field.
  EXPECT_EQ(world.server.TimesAsked("/api/main/cards"), 1);
}

TEST_F(DamagedAnswers, WhileTheyStayBadTheGameSaysSoAndAsksLessOften) {
  for (const char* path : {"/api/main", "/api/main/cards"}) world.server.Answer(path, "<html>");
  world.Launch().Run(60);
  EXPECT_TRUE(IsPlayerTold());
  // Fewer than 10 requests in 60 seconds means more than six seconds between them on average, so a
  // fixed retry each second would fail here.
  EXPECT_LT(world.server.TimesAsked("/api/main"), 10);

  world.server.Answer("/api/main", Sound("/api/main").ToString());
  world.server.Answer("/api/main/cards", Sound("/api/main/cards").Add("cardsSize", 3).ToString());
  // The main answer is sound from here on, so the start gets as far as the cards. Earlier requests
  // for them are subtracted to count this minute alone.
  int before = world.server.TimesAsked("/api/main/cards");
  world.Run(60);
  EXPECT_TRUE(IsPlayerTold());
  EXPECT_LT(world.server.TimesAsked("/api/main/cards") - before, 12);

  world.server.Answer("/api/main/cards", Sound("/api/main/cards").ToString());
  world.RunUntilState(GameState::MainMenu);
  EXPECT_FALSE(IsPlayerTold());
}

TEST_F(DamagedAnswers, DefinitionsWithABadTableAreAskedForAgain) {
  JSONArray stages = JSONArray().Add(JSONObject().Add("stage", "x"));
  // Next replaces one coming answer, so the repeated request gets real definitions. The error that
  // the bad table causes is announced beforehand, as an unexpected one fails the test.
  world.server.Next("/api/main/cards", Sound("/api/main/cards").Add("gemsInfo", stages).ToString());
  Problems::Expect("CardDataRequest");
  world.Start();
  EXPECT_GT(Gems::GetMaxStage(), 0);
}

TEST_F(DamagedAnswers, ARunningFightIsAskedForAgain) {
  world.Other("hero").Ask("/api/pvp/join", {{"bossId", "3"}});
  for (int i = 0; i < 2; ++i) world.server.Next("/api/pvp", "{\"pvp\":");
  world.Launch().RunUntilState(GameState::FightPvP);
}

TEST_F(DamagedAnswers, NumbersAtTheirLimitsOverflowNothing) {
  world.Start();
  // The lowest values come first, so the second round climbs from one limit to the other, where a
  // plain int difference would not fit.
  for (auto [number, time] : {std::pair{INT_MIN, INT64_MIN}, {INT_MAX, INT64_MAX}}) {
    JSONObject answer = Sound("/api/main"), user = answer.GetObject("user");
    for (const char* key : {"gold", "silver", "keys", "exp", "level"}) user.Add(key, number);
    user.Add("highlight", JSONObject().Add("unreadPost", number).Add("unreadChat", number));
    world.server.Answer("/api/main", answer.Add("user", user).Add("time", time).ToString());
    Queue("main", &MainMenuRequest::Send);
    world.Run(2);
    CommonPanelHeader::AnimatedExpUpdate();
    CommonPanelHeader::AnimatedGoldUpdate(number, true);
    world.Run(2);
    EXPECT_EQ(PanelData::current.gold, BoundedAmount(number));
    EXPECT_GE(Player::newMailsCount + Player::newChatCount, 0);
    EXPECT_GE(TimeTools::ServerTime, 0);
  }
}

TEST_F(DamagedAnswers, ATokenIsEncodedInTheAddress) {
  Player::token = "a b&c";
  // A bare "&" would end the token and begin another parameter. The value after "v=" is left open.
  EXPECT_TRUE(JSONWWW::UrlFinalizer("/api/main").starts_with("/api/main?token=a%20b%26c&v="));
}
