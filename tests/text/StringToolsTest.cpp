/*
 * Covers the small text helpers: colours and digests, card descriptions, referrers, versions, line
 * breaks, and the bracket markup of messages. Tests of cards run on a fixture that puts its own
 * answers into ParseTools, so they need no card data.
 */
#include "text/StringTools.h"

#include <gmock/gmock.h>

#include "text/LinkMarkup.h"
#include "text/ParseTools.h"
#include "text/TextFixture.h"

using namespace StringTools;
using testing::ElementsAre;
using testing::Pair;

TEST(StringTools, WritesColoursAndDigests) {
  // Parts are scaled by 255 and cut: 0.5 gives 127.5, so 127, which is 7F. The last argument adds
  // the brackets.
  EXPECT_EQ(GetColorHash(1, 0, 0.5f, true), "[FF007F]");
  struct Bytes {
    unsigned char r, g, b;
  };
  EXPECT_EQ(GetColorHash(Bytes{233, 0, 255}, false), "E900FF");
  EXPECT_EQ(GetValueHash(1.5f), "17E");
  EXPECT_EQ(CalculateMD5Hash(""), "D41D8CD98F00B204E9800998ECF8427E");
  // Each letter outside ASCII counts as one question mark, so different Russian words of equal
  // length share a digest.
  EXPECT_EQ(CalculateMD5Hash("щит"), CalculateMD5Hash("???"));
}

TEST(StringTools, FillsTheDescriptionOfACard) {
  std::string text = "%%ATTACK%%/%%HEALTH%%[br]%%CAST_POWER%%-%%CAST_SUB_POWER%% (%%SELF_DAMAGE%%)";
  // The four values are cast power, its second power, attack and health. Self damage is worked
  // out, not passed: it is 2 here and 1 below, where the second power is 0.
  EXPECT_EQ(PrepareDescriptionString(text, DescriptionValues{3, 2, 5, 9}), "5/9\n3-2 (2)");
  EXPECT_EQ(PrepareDescriptionString("%%SELF_DAMAGE%%", DescriptionValues{3, 0, 5, 9}), "1");
}

TEST(StringTools, ReadsWhereAPlayerCameFrom) {
  // Loses the "utm_" prefix but keeps google_id, drops other keys such as ref, keeps an empty
  // value, takes the first of two sources and divides at the first equals sign only.
  EXPECT_THAT(ParseReferrerString("?google_id=a1&ref=x&utm_source=mail&utm_term=&utm_source=again&utm_campaign=a=b"),
              ElementsAre(Pair("campaign", "a=b"), Pair("google_id", "a1"), Pair("source", "mail"), Pair("term", "")));
}

TEST(StringTools, ComparesVersionsByNumber) {
  // Parts are compared as numbers, so 10 beats 9. A longer version beats its own beginning, and a
  // part that is no number makes the result 0.
  EXPECT_EQ(CompareVersions("2.10", "2.9"), 1);
  EXPECT_EQ(CompareVersions("2.9", "2.9.0"), -1);
  EXPECT_EQ(CompareVersions("2.x", "2.9"), 0);
}

TEST(StringTools, BreaksLinesAndNamesThings) {
  // Before a mark the space stays and the break is added. After a mark the break takes the place
  // of the space.
  EXPECT_EQ(InsertNewLineBefore("Набег [1]", "["), "Набег \n[1]");
  EXPECT_EQ(InsertNewLineAfter("50% выгода", "%"), "50%\nвыгода");
  // A mark at the very end still gets its break, and a text without the mark is unchanged.
  EXPECT_EQ(InsertNewLineAfter("50%", "%") + InsertNewLineBefore("нет", "%"), "50%\nнет");
  EXPECT_EQ(FirstLetterToUpper("ёлка") + FirstLetterToUpper(""), "Ёлка");
  // An action without a name is shown by its number.
  EXPECT_EQ(GetGameManagerActionName(1) + GetGameManagerActionName(37), "Атака37");
  LoadTables();
  EXPECT_EQ(GetLanguageString("KR") + GetLanguageString("kr"), "корейскийunknown");
}

// Cards below 100 exist, 12 has a name of its own and 30 is not owned. The functions capture
// nothing, so they may stay installed after the test.
struct CardsInMessages : testing::Test {
  CardsInMessages() {
    ParseTools::cards = {.isDefined = [](int card) { return card < 100; },
                         .name = [](int card) { return card == 12 ? "Кирион" : "Волк"; },
                         .isOwned = [](int card) { return card != 30; }};
  }
};

TEST_F(CardsInMessages, ReadsOneCard) {
  struct Case {
    const char* text;
    int card;
    std::size_t end;
  };
  // The end is the index of the closing bracket, 8 for "[card=12]". It is also given for an
  // unknown card or a word, so that a caller can go on behind it, but stays 0 without a bracket or
  // with a number too long.
  for (auto [text, card, end] : std::vector<Case>{{"[card=12]", 12, 8},
                                                  {"[CARD=12,5,2,1]!", 12, 14},
                                                  {"[card=0]", 0, 7},
                                                  {"[card=500]", 0, 9},
                                                  {"[card=x]", 0, 7},
                                                  {"[card=123456789012]", 0, 0},
                                                  {"[card=12", 0, 0}}) {
    int found = 0;
    std::size_t closing = 0;
    EXPECT_EQ(ParseTools::TryParseCard(text, 0, found, closing), card != 0) << text;
    EXPECT_EQ(found, card) << text;
    EXPECT_EQ(closing, end) << text;
  }
}

TEST_F(CardsInMessages, ReadsASquadOfFourInTwoRows) {
  std::vector<int> squad;
  // Text around the squad is allowed, but the cards must stand two by two around one break: one
  // and three fail below, and so does a fifth card.
  EXPECT_TRUE(ParseTools::TryParseSquad("вот: [card=5,2,1,3][card=12][br][card=7][card=30]", squad));
  EXPECT_THAT(squad, ElementsAre(5, 12, 7, 30));
  // Card 30 is not owned, which is enough to refuse the deck.
  EXPECT_FALSE(ParseTools::CheckEnemyDeck(squad));
  EXPECT_TRUE(ParseTools::CheckEnemyDeck({5, 12, 7, 8}));
  EXPECT_FALSE(ParseTools::TryParseSquad("[card=5][br][card=12][card=7][card=30]", squad));
  EXPECT_FALSE(ParseTools::TryParseSquad("[card=5][card=12][br][card=7][card=30] [card=1]", squad));
  // A failed reading empties the list, so the squad found earlier is not mistaken for a new one.
  EXPECT_TRUE(squad.empty());
  EXPECT_FALSE(ParseTools::CheckEnemyDeck(squad));
}

TEST_F(CardsInMessages, NamesCardsOnOneLine) {
  // Breaks become spaces and other tags vanish, but an unknown card keeps its markup.
  EXPECT_EQ(ReplaceCardBBCode("[center]Мой[br][card=12],[card=12] и [card=500][/center]"),
            "Мой (Кирион),(Кирион) и [card=500]");
}

TEST(Links, AreWrittenForMessages) {
  LoadTables();
  // The id is 2^53 + 1, which a double cannot hold, so any detour through one would show in the
  // link.
  EXPECT_EQ(LinkMarkup::Player(9007199254740993, "Анна"), "[url=player=9007199254740993]Анна[/url]");
  EXPECT_EQ(LinkMarkup::Forum(7, "Клан", true), "[url=forum=7=clan]Клан[/url]");
  EXPECT_EQ(LinkMarkup::Moderators(), "[url=moderators]Список модераторов[/url]");
  // A text with an unclosed bracket comes back empty.
  EXPECT_EQ(LinkMarkup::ClearTextBBcode("[b]имя[/b]!") + LinkMarkup::ClearTextBBcode("имя["), "имя!");
}
