/*
 * Checks how one server answer, parsed from JSON, becomes cards, spells, prices and experience
 * levels, and how those turn into fight cards and readable descriptions. The tests that need the
 * answer load it with CardDataCollection::Init, which fills static tables, and later calls look
 * things up there by id or level. Because the tables are static, Init must come before lookups
 * that expect the answer's values. Tags are read from a separate text and need no Init.
 */
#include <gmock/gmock.h>

#include "data/CardDataCollection.h"
#include "data/CardDescription.h"
#include "data/Player.h"
#include "fight/engine/FightDefinitions.h"

using testing::ElementsAre;

namespace {

// Card 12 has stats for two levels, spell 7 two tiers and the experience table four entries, which
// set the edges tested below. Each call parses anew, so a test can alter its own result.
JSONObject Answer() {
  return JSONObject::Parse(R"({
    "cards": [
      {"cardId":0,"name":"empty"},
      {"cardId":12,"name":"Страж","filter":"melee","attackType":2,"baseRange":2,"castType":"templar","startHealth":9,
       "canCast":true,"castSubPower":2,"castMaxTimes":1,"particles":30,"criticalType":"damage",
       "descriptionAttack":"Бьёт на %%ATTACK%%","description":"Щит на %%CAST_POWER%%[br]удара","descriptionBattle":"",
       "stats":[{"attack":3,"power":1,"health":10},{"attack":5,"power":2,"health":14}]},
      {"cardId":13,"name":"Тень","view":true,"attackType":1,"baseRange":3}],
    "cardsSize": 3,
    "spells": [{"cardId":7,"name":"Искра","mana":4,"gacha":true,"stats":[{"attack":6,"power":0,"health":0}],
                "values":[{"level":1,"mana":4,"value":6},{"level":2,"mana":3,"value":8}]}],
    "spellQualities": [{"spellLevel":2,"gemType":3,"gemCount":4}],
    "expCards": [0,10,30,60],
    "priceUpgradeCards": [{"silver":0},{"silver":100,"time":60,"quality":1}],
    "changeSilver": 25,
    "emotions": [{"id":3,"emote":"Ура!"}]})");
}

}  // namespace

TEST(Cards, AreCopiedWithTheValuesOfTheirLevel) {
  CardDataCollection::Init(Answer(), 1);
  EXPECT_TRUE(CardDataCollection::IsLoaded());
  // The expected 1 is not the answer's cardsSize of 3. Card 12 is the one entry with neither id 0
  // nor the view mark.
  EXPECT_EQ(CardDataCollection::DeckSize, 1);

  // Level 2 picks the second stats entry: attack 5, power 2, health 14. The 3 and 1 come back as
  // evolution and quality.
  CardData guard = CardDataCollection::GetCard(12, 20, 2, 3, 1);
  EXPECT_THAT((std::vector{guard.baseAttack, guard.castPower, guard.baseHealth, guard.evolution, guard.quality}),
              ElementsAre(5, 2, 14, 3, 1));
  // Level 2 runs from 10 to 30 experience, so 20 gives (20 - 10) / (30 - 10) = 0.5.
  EXPECT_EQ(guard.level_progress, 0.5f);
  // The copy does not carry the answer's startHealth of 9 or the whole stats list, just the values
  // of its own level.
  EXPECT_EQ(guard.startHealth, 0);
  EXPECT_TRUE(guard.cardsStatsLeveling.empty());

  // Two stats entries cover levels 1 and 2. Levels on either side must yield zeros while the rest
  // of the card, such as its name, stays usable.
  for (int level : {0, 3}) {
    CardData beyond = CardDataCollection::GetCard(12, 0, level, 0, 0);
    EXPECT_EQ(beyond.baseAttack + beyond.castPower + beyond.baseHealth, 0) << level;
    EXPECT_EQ(beyond.name, "Страж");
  }
  EXPECT_EQ(CardDataCollection::GetCard(99, 0, 1, 0, 0).id, 0);

  SpellData spark = CardDataCollection::GetSpellCard(7);
  EXPECT_EQ(spark.manaCost, 0);
  // Tiers are counted from 0, so index 1 is the entry for level 2 with value 8.
  EXPECT_EQ(spark.tiers.at(1).value, 8);
  EXPECT_EQ(CardDataCollection::GetSpellTierRequirements(2)->GemCount, 4);
  EXPECT_FALSE(CardDataCollection::GetSpellTierRequirements(3));
  // An unknown emotion gives an empty text, so the sum is just emotion 3.
  EXPECT_EQ(CardDataCollection::GetEmotionById(3) + CardDataCollection::GetEmotionById(4), "Ура!");
}

TEST(Cards, StayUntilAnotherLanguageComes) {
  CardDataCollection::Init(Answer(), 1);
  JSONObject other = Answer();
  other.Add("changeSilver", 50).Add("expCards", JSONArray());
  // The second argument is unchanged, so the new answer is ignored and the silver rate stays 25.
  // With 0 instead of 1 the same answer is taken.
  CardDataCollection::Init(other, 1);
  EXPECT_EQ(CardDataCollection::change_silver_rate, 25);
  CardDataCollection::Init(other, 0);
  EXPECT_EQ(CardDataCollection::change_silver_rate, 50);
  EXPECT_EQ(CardDataCollection::CalculateLevel(100), 0);  // an empty table is none
}

TEST(Cards, AreNoneAfterABrokenAnswer) {
  CardDataCollection::Init(Answer(), 1);
  JSONObject broken = Answer();
  broken.Add("cards", JSONArray::Parse(R"([{"cardId":"x"}])"));
  // The failed load must neither count as loaded nor be remembered as language 0, or the next Init
  // with 0 would be skipped as a repeat.
  EXPECT_THROW(CardDataCollection::Init(broken, 0), JSONTypeError);
  EXPECT_FALSE(CardDataCollection::IsLoaded());
  CardDataCollection::Init(Answer(), 0);
  EXPECT_TRUE(CardDataCollection::IsLoaded());
}

TEST(Cards, KnowTheirLevelByExperience) {
  EXPECT_EQ(CardDataCollection::ReturnPriceForLevel(5)->silver, 0);
  CardDataCollection::Init(Answer(), 1);
  // A level begins exactly at its threshold: 9 is still level 1 and 10 is level 2. The last entry,
  // 60, opens no fourth level, so 60 and 1000 stay at 3.
  for (auto [exp, level] : {std::pair{0, 1}, {9, 1}, {10, 2}, {30, 3}, {59, 3}, {60, 3}, {1000, 3}})
    EXPECT_EQ(CardDataCollection::CalculateLevel(exp), level) << exp;
  // Progress is not cut to 1 in general: 20 at level 0 gives 2. At level 3, 70 lies beyond the 60
  // that ends it and gives 1, not 40 / 30.
  for (auto [exp, level, progress] : {std::tuple{20, 2, 0.5f}, {20, 0, 2.0f}, {70, 3, 1.0f}, {35, 4, 0.0f}})
    EXPECT_EQ(CardDataCollection::CalculateLevelProgress(exp, level), progress) << exp;
  EXPECT_TRUE(CardDataCollection::IsLevelMax(4));
  EXPECT_FALSE(CardDataCollection::IsLevelMax(3));
  EXPECT_EQ(CardDataCollection::ReturnExpToLevel(0), 0);
  // A level past the table gets its last entry, 60.
  EXPECT_EQ(CardDataCollection::ReturnExpToLevel(9), 60);
  EXPECT_FALSE(CardDataCollection::ReturnPriceForLevel(0));
  EXPECT_EQ(CardDataCollection::ReturnPriceForLevel(2)->requiredQuality, 1);
}

TEST(Cards, EnterAFightAsTheServerDescribesThem) {
  CardDataCollection::Init(Answer(), 1);
  // Must be set before the card is made, since an own card takes its user from here.
  Player::id = 77;
  UserPvpCard own = FightDefinitions::Source().GetCardObject(12, 20, 2);
  EXPECT_EQ(own.getUserId(), 77);
  EXPECT_EQ(own.getBaseHealth(), 14);
  EXPECT_EQ(own.getCriticalType(), "damage");

  UserPvpCard moved = CardDataCollection::GetCardObject(12, 2, 5, 3);
  EXPECT_EQ(moved.getHealthOri(), 14);
  EXPECT_EQ(moved.getPosition(), 3);

  EXPECT_FALSE(CardDataCollection::GetSpellCardObject(JSONObject::None(), 5));
  auto spell = CardDataCollection::GetSpellCardObject(
      JSONObject::Parse(R"({"cardId":7,"attack":6,"mana":3,"targetsRandom":1,"setScroll":true,
                            "respawnCard":[{"cardId":12,"exp":0,"level":1,"health":10}]})"),
      5);
  EXPECT_EQ(spell->getName(), "Искра");
  EXPECT_EQ(spell->getUserId(), 5);
  // Mana 3 comes from the fight's JSON, not the 4 of the spell list, and with one random target
  // makes 4. The name is not in that JSON and comes from the list.
  EXPECT_EQ(spell->getMana() + spell->getTargetsRandom(), 4);
  EXPECT_TRUE(spell->isScroll());
  EXPECT_EQ(spell->getRespawnCard().at(0).getCardId(), 12);
}

TEST(CardDescription, ShowsTheAttackAndTheSkillIfThereIsOne) {
  CardDataCollection::Init(Answer(), 1);
  CardData guard = CardDataCollection::GetCard(12, 0, 2, 0, 0);
  auto [attack, skill] = CardDescription::GetDescription(guard, 0);
  EXPECT_EQ(attack->icon_index, CardDescription::CloseAttack);  // attack type 2 needs range 3
  EXPECT_EQ(attack->description, "Бьёт на 5");
  // The placeholder becomes the level's power of 2, and [br] becomes a line break.
  EXPECT_EQ(skill->description, "Щит на 2\nудара");
  // Card 13 has a range of 3 in the answer, against 2 for the guard.
  EXPECT_EQ(CardDescription::GetDescription(guard, 13)[0]->icon_index, CardDescription::RangedAttack);
  // During a fight the skill entry is missing; card 12's battle text is empty.
  CardDescription::isFightShown = [] { return true; };
  EXPECT_FALSE(CardDescription::GetDescription(guard, 0)[1]);
}

TEST(CardDescription, KnowsHowACardStrikes) {
  // Wanted are an id, a middle field and one or two tags. The line for 13 has just two fields and
  // x is no number, so both are skipped, as are empty lines and the carriage return.
  CardDescription::InitTags("12:x:MELEE,FAST\r\n\n13:MELEE\nx:y:z\n14:x:RANGE");
  // A second text does not replace tags that are already read.
  CardDescription::InitTags("12:x:OTHER");
  EXPECT_EQ(CardDescription::GetTag(12) + CardDescription::GetTag2(12), "MELEEFAST");
  EXPECT_EQ(CardDescription::GetTag(13) + CardDescription::GetTag2(14), "");
}
