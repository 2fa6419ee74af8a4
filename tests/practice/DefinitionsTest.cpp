/*
 * Checks the data that the server hands out and the rules build on: cards, criticals, spells,
 * prizes, bosses and names in two languages. Some tests read it as a client does, by parsing the
 * JSON of an answer, others take it straight from the game's catalog and data. What they look for
 * is mostly agreement between lists, such as ids that are used in one place and must exist in
 * another.
 */
#include <set>

#include <gtest/gtest.h>

#include "base/Json.h"
#include "practice/Catalog.h"
#include "practice/Game.h"
#include "practice/Server.h"

namespace practice {

namespace {

JSONObject AskDefinitions(Server& server, const std::string& language) {
  return JSONObject::Parse(server.Answer("/api/main/cards", {{"language", language}}));
}

}  // namespace

TEST(PracticeDefinitions, AreCompleteAndHoldWhatTheRulesNeed) {
  Server server;
  JSONObject answer = AskDefinitions(server, "EN");
  std::set<int> ids;
  for (const JSONValue& value : answer.GetArray("cards")) {
    JSONObject card(value);
    int id = card.GetInt("cardId");
    // A set refuses a value that it already holds, so a second card with the same id fails here.
    EXPECT_TRUE(ids.insert(id).second) << id;
    EXPECT_FALSE(card.GetString("name").empty()) << id;
    // A card without a cast type has no skill to describe and may leave its description empty.
    if (!card.GetString("castType").empty()) EXPECT_FALSE(card.GetString("description").empty()) << id;
    // Evolution raises nothing else.
    if (!card.GetBoolean("view"))
      EXPECT_TRUE(answer.GetObject("criticalValues").ContainsKey(card.GetString("criticalType"))) << id;
    // These two need a spell card's fields.
    EXPECT_NE(card.GetString("castType"), "switchCards") << id;
    EXPECT_NE(card.GetString("castType"), "snowflake") << id;
  }
  EXPECT_EQ(answer.GetInt("cardsSize"), static_cast<int>(ids.size()));
  EXPECT_TRUE(ids.contains(0) && ids.contains(65));
  EXPECT_EQ(answer.GetArray("spells").Length(), 24);
  for (const char* key : {"expCards", "priceUpgradeCards", "items", "gemsInfo", "evolutionsStages", "emotions"})
    EXPECT_GT(answer.GetArray(key).Length(), 0) << key;
  for (const JSONMember& kind : answer.GetObject("criticalValues"))
    for (const JSONValue& value : answer.GetObject("criticalValues").GetArray(kind.key)) {
      EXPECT_LE(JSONObject(value).GetNumber("chance"), 100) << kind.key;
      EXPECT_GE(JSONObject(value).GetInt("level"), 1) << kind.key << ": screens explain the criticals of stars only";
    }
}

TEST(PracticeDefinitions, EachLevelOfACardGivesSomething) {
  Server server;
  Catalog& catalog = server.World().Cards();
  // Compares neighbouring levels, from 1 with 2 up to 19 with 20. The comparison is strict, so a
  // step that rounding leaves at the same health fails too.
  for (int id : catalog.Collectible())
    for (int level = 1; level < 20; ++level)
      EXPECT_LT(catalog.AtLevel(catalog.Find(id), "health", level),
                catalog.AtLevel(catalog.Find(id), "health", level + 1))
          << "card " << id << ", level " << level;
}

TEST(PracticeDefinitions, EachCardBackIsWonByADeedOfItsOwn) {
  Server server;
  Game& game = server.World();
  // A multiset keeps duplicates, so a back that two deeds give counts 2 and fails just like one
  // that none gives. Back 0 is the exception: it must not be a prize at all.
  std::multiset<int> won{game.Data("tournament").GetInt("winnersCardsBack"),
                         game.Data("war").GetInt("winnersCardsBack")};
  for (const JSONObject& league : ReadList<JSONObject>(game.Data("arena").GetArray("cardsBacks")))
    won.insert(league.GetInt("backId"));
  for (const char* event : {"valentine", "halloween", "newYear", "goblins"})
    for (const JSONObject& step : ReadList<JSONObject>(game.Data(event).GetArray("steps")))
      for (const JSONObject& prize : ReadList<JSONObject>(step.GetArray("rewards")))
        if (prize.GetString("rewardType") == "CARDS_BACK") won.insert(prize.GetInt("backId"));
  for (const JSONObject& back : ReadList<JSONObject>(game.Data("looks", "EN").GetArray("cardsBacks")))
    EXPECT_EQ(won.count(back.GetInt("backId")), back.GetInt("backId") == 0 ? 0 : 1) << back.GetString("backName");
}

TEST(PracticeDefinitions, SpeakTheLanguageAskedFor) {
  Server server;
  auto guard = [&](const char* language) {
    // If no card has id 28, the loop runs out and the empty string fails the comparison with the
    // name.
    for (const JSONValue& value : AskDefinitions(server, language).GetArray("cards"))
      if (JSONObject card(value); card.GetInt("cardId") == 28) return card.GetString("name");
    return std::string();
  };
  EXPECT_EQ(guard("RU"), "Страж заставы");
  EXPECT_EQ(guard("EN"), "Outpost Guard");
}

TEST(PracticeDefinitions, EveryPlayerCardAndBossSquadExists) {
  Server server;
  std::set<int> ids;
  for (const JSONValue& value : AskDefinitions(server, "EN").GetArray("cards"))
    ids.insert(JSONObject(value).GetInt("cardId"));
  // A fresh install gives a token, and its four starting cards stand for what a new player owns.
  std::string token = JSONObject::Parse(server.Answer("/api/auth/trackInstall")).GetString("token");
  JSONObject own = JSONObject::Parse(server.Answer("/api/main/user_cards", {{"token", token}}));
  EXPECT_EQ(own.GetArray("userCards").Length(), 4);
  for (const JSONValue& card : own.GetArray("userCards")) EXPECT_TRUE(ids.contains(JSONObject(card).GetInt("cardId")));
  JSONObject map = JSONObject::Parse(server.Answer("/api/pvp/bosses", {{"token", token}}));
  EXPECT_GT(map.GetArray("chapters").Length(), 0);
  // Four cards to a boss, and their ids must be among those that the definitions list, or a client
  // could not show them.
  for (const JSONValue& value : map.GetArray("bosses")) {
    JSONObject boss(value);
    EXPECT_EQ(boss.GetArray("cards").Length(), 4) << boss.GetInt("bossId");
    for (const JSONValue& card : boss.GetArray("cards"))
      EXPECT_TRUE(ids.contains(JSONObject(card).GetInt("cardId"))) << boss.GetInt("bossId");
  }
}

}  // namespace practice
