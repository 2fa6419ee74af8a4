/*
 * Fixes how numbers are put into words and digits: the word form that goes with a count, grouping
 * and reading back, shortening, and names chosen by number. The forms are passed as "1", "2" and
 * "5", so each expected value tells directly which one was picked. Tests that expect translated
 * words load the tables first, while one leaves them out to see the fallback.
 */
#include "text/Counts.h"

#include <gmock/gmock.h>

#include "text/TextFixture.h"
#include "text/VUI_Localization.h"

using namespace StringTools;

// The three functions agree on ordinary counts and part at 31, 111 and below zero. For 111 the
// first looks at the last two digits and picks "5", while the second sees only the final 1. They
// are therefore not interchangeable.
TEST(Counts, PickTheFormOfAWord) {
  struct Case {
    int count;
    const char *proper, *byLastDigit, *verb;
  };
  for (auto [count, proper, byLastDigit, verb] : std::vector<Case>{{0, "5", "5", "5"},
                                                                   {1, "1", "1", "1"},
                                                                   {4, "2", "2", "2"},
                                                                   {11, "5", "5", "5"},
                                                                   {20, "5", "5", "5"},
                                                                   {21, "1", "1", "1"},
                                                                   {24, "2", "2", "2"},
                                                                   {31, "1", "1", "5"},
                                                                   {111, "5", "1", "5"},
                                                                   {121, "1", "1", "1"},
                                                                   {-1, "2", "5", "1"},
                                                                   {-25, "2", "5", "5"}}) {
    EXPECT_EQ(GetProperNumeralString(count, "1", "2", "5"), proper) << count;
    EXPECT_EQ(GetNumericSentense(count, "1", "2", "5"), byLastDigit) << count;
    EXPECT_EQ(GetNumericVerb(count, std::vector<std::string>{"1", "2", "5"}), verb) << count;
  }
  // Fewer than three forms give an empty text, even for a count of 1 whose form is there.
  EXPECT_EQ(GetNumericVerb(1, std::vector<std::string>{"1", "2"}), "");
}

TEST(Counts, SpeakEachLanguageProperly) {
  LoadTables();
  // Days gives the word alone, Particles puts the number before it.
  EXPECT_EQ(GetProperNumeralString_Days(21) + " " + GetProperNumeralString_Particles(103), "день 103 частицы");
  VUI_Localization::SwitchLanguage(0);
  // English has one form for 1 and another for the rest, so 21 takes "days" where Russian repeats
  // the form of 1.
  EXPECT_EQ(GetProperNumeralString_Days(1) + " " + GetProperNumeralString_Days(21), "day days");
  EXPECT_EQ(GetProperNumeralString_Particles(101), "101 shards");
}

TEST(Counts, GroupDigitsAndReadThemBack) {
  LoadTables();
  EXPECT_EQ(FormatStringTool::ToStringWithSpaces(999), "999");
  // Negative numbers are left ungrouped.
  EXPECT_EQ(FormatStringTool::ToStringWithSpaces(-5000), "-5000");
  // The separator is a no-break space, which keeps a number from being split at the end of a line.
  EXPECT_EQ(FormatStringTool::ToStringWithSpaces(1234567), "1\u00A0234\u00A0567");
  EXPECT_EQ(SplitNumeralString(1234567) + " " + SplitNumeralString(-123), "1'234'567 -123");
  int number = 7;
  EXPECT_TRUE(FormatStringTool::TryParseWithSpaces(" 1\u00A0234\u00A0567 ", number));
  EXPECT_EQ(number, 1234567);
  // Nothing, letters, a trailing letter, a value beyond int and a double sign all fail, and each
  // failure sets the number to 0 instead of keeping the old one.
  for (const char* text : {"", "много", "12a", "99999999999", "+-5"}) {
    EXPECT_FALSE(FormatStringTool::TryParseWithSpaces(text, number)) << text;
    EXPECT_EQ(number, 0);
  }
}

// No table is loaded here, so the no-break space must come from the code itself.
TEST(Counts, WithoutASeparatorInTheTableNumbersStayReadable) {
  EXPECT_EQ(FormatStringTool::ToStringWithSpaces(1000), "1\u00A0000");
}

TEST(Counts, ShortenLargeAmounts) {
  // The last argument is the limit from which amounts are shortened: 9999 is still below 10000 and
  // is written out.
  EXPECT_EQ(CookNumStringShort(9999, "", 10000), "9\u00A0999");
  // Billions have no short form and are written in full, whatever the limit.
  EXPECT_EQ(CookNumStringShort(5'000'000'000, "", 999), "5\u00A0000\u00A0000\u00A0000");
  struct Case {
    std::int64_t value;
    const char *whole, *oneDecimal;
  };
  // Digits are cut, not rounded: 999999 stays 999К and never becomes 1М. The first function keeps
  // two decimals for millions, the second one.
  for (auto [value, whole, oneDecimal] : std::vector<Case>{{10000, "10К", "10К"},
                                                           {12345, "12К", "12.3К"},
                                                           {999999, "999К", "999.9К"},
                                                           {1000000, "1М", "1М"},
                                                           {1234567, "1.23М", "1.2М"},
                                                           {25000000, "25М", "25М"}}) {
    EXPECT_EQ(CookNumStringShort(value, "", 10000), whole);
    EXPECT_EQ(CookNumStringShort2(value), oneDecimal);
  }
  // 1.099 is cut to 1.0 and loses its zero, while 1.999 is cut to 1.9.
  EXPECT_EQ(CookNumStringShort2(1099) + " " + CookNumStringShort2(1999), "1К 1.9К");
  EXPECT_EQ(CookNumStringShort(12345, "0.0", 10000) + " " + CookNumStringShort(12000, "#.#", 10000), "12.3К 12К");
}

TEST(Counts, NameSizesAndRanks) {
  LoadTables();
  // The numbers do not follow the size: 7 is the small one, after the legendary 6.
  EXPECT_EQ(GetBusterName(2) + GetBusterName(6) + GetBusterName(7), "ОбычныйЛегендарныйМалый");
  EXPECT_EQ(GetClanRankName(5) + GetClanRankName(0), "МаршалРекрут");
  // Ranks given as text are matched by case, so "leader" adds nothing.
  EXPECT_EQ(GetClanRankName("LEADER") + GetClanRankName("leader"), "ЛИДЕР");
}
