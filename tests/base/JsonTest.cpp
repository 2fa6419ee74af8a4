/*
 * Pins down how the JSON classes read odd input, bound nesting, copy nested objects and print what
 * they hold, and how Format fills its places. Texts go through Parse and come back through typed
 * getters or ToString.
 */
#include "base/Json.h"

#include <gmock/gmock.h>

#include "base/Format.h"

using testing::ElementsAre;

TEST(Json, ReadsWhatIsMissingOrOddWithMildDefaults) {
  auto object = JSONObject::Parse(
      R"({"whole":42,"minus":-2.9,"big":9007199254740993,"id":1234567890123456789,"huge":1e30,"text":"5","no":"0","odd":"false",
          "yes":true,"null":null,"list":[1,2],"inner":{"a":1}})");
  // Decimals are cut toward zero, not rounded, and whole numbers pass through a double:
  // 9007199254740993 is 2^53 + 1, which no double holds, so it reads as one less.
  EXPECT_EQ(object.GetInt("minus"), -2);
  EXPECT_EQ(object.GetLong("big"), 9007199254740992);
  EXPECT_EQ(object.GetLong("id"), 1234567890123456768);
  EXPECT_EQ(object.GetInt("big"), 2147483647);
  EXPECT_EQ(object.GetFloat("big"), 2e9f);
  // Numbers out of range are clamped, not wrapped; for a long the lower bound lies 1024 above
  // -2^62.
  EXPECT_EQ(JSONObject().Add("end", -1e300).GetLong("end"), -4611686018427386880);
  EXPECT_EQ(object.GetNumber("huge"), 0);  // no point, no double
  EXPECT_EQ(object.GetString("yes") + object.GetString("whole") + object.GetString("null"), "True42");
  EXPECT_FALSE(object.GetBoolean("no") || object.GetBoolean("missing"));
  // Among strings "0" counts as false, but the word "false" counts as true.
  EXPECT_TRUE(object.GetBoolean("odd"));
  EXPECT_THROW(object.GetNumber("text"), JSONTypeError);
  EXPECT_THROW(object.GetBoolean("null"), JSONTypeError);
  EXPECT_FALSE(object.GetObject("missing"));
  // A value of the wrong kind yields an object that is present but empty, while a missing key
  // yields none.
  EXPECT_TRUE(object.GetObject("whole"));
  EXPECT_EQ(object.GetObject("whole").Length(), 0);
  EXPECT_EQ(object.GetArray("inner").Length(), 0);
  EXPECT_TRUE(object.ContainsKey("null"));
  EXPECT_FALSE(JSONObject::Parse("[1,2]"));
  EXPECT_FALSE(JSONObject::Parse("{\"a\":"));
  EXPECT_EQ(JSONArray::Parse("{}").Length(), 0);
}

TEST(Json, KeepsThePlaceOfARepeatedKeyAndItsLastValue) {
  std::string text = R"({"a":1,"b":2,"a":3})";
  EXPECT_EQ(JSONObject::Parse(text).ToString(), R"({"a":3,"b":2})");
  std::string many = "{\"a\":1";
  // With k0 to k39 beside a there are 41 keys; the second a adds none.
  for (int i = 0; i < 40; ++i) many += ",\"k" + std::to_string(i) + "\":0";
  auto object = JSONObject::Parse(many + ",\"a\":3}");
  EXPECT_EQ(object.Length(), 41);
  EXPECT_EQ(object.GetKeys().front(), "a");
  EXPECT_EQ(object.GetInt("a"), 3);
}

TEST(Json, RefusesWhatIsNestedWithoutEndOrGoesOnBehindTheEnd) {
  EXPECT_EQ(JSONArray::Parse(std::string(150, '[') + std::string(150, ']')).Length(), 1);
  EXPECT_TRUE(JSONValue::Parse(std::string(100000, '[') + std::string(100000, ']')).IsNull());
  // The explicit length of 5 keeps the zero byte in the string; without it the text would end as a
  // valid {}.
  EXPECT_TRUE(JSONValue::Parse(std::string("{}\0{}", 5)).IsNull());
  EXPECT_EQ(JSONObject::Parse(R"({"a\u0000b":"\u0416\n"} )").ToString(), R"({"a\u0000b":"Ж\n"})");
}

TEST(Json, ChangesACopyOnly) {
  auto answer = JSONObject::Parse(R"({"user":{"gold":5}})");
  JSONObject user = answer.GetObject("user");
  user.Add("gold", 6).Add("name", "Кирион");
  EXPECT_EQ(answer.GetObject("user").GetInt("gold"), 5);
  EXPECT_EQ(user.ToString(), R"({"gold":6,"name":"Кирион"})");
}

TEST(Json, WritesDoublesThatReadBackAsTheSameDoubles) {
  for (double number : {0.1 + 0.2, 5.0, 1e300, -1.0 / 3}) {
    JSONObject object;
    // The written text needs a point: the first test reads 1e30, which has none, as 0.
    object.Add("n", number);
    EXPECT_EQ(JSONObject::Parse(object.ToString()).GetNumber("n"), number) << object.ToString();
  }
}

TEST(Format, FillsPlacesOnceAndLeavesEveryOtherBraceAlone) {
  EXPECT_EQ(Format("{0} и {1}", "{1}", 7), "{1} и 7");
  EXPECT_EQ(Format("{ {2} {x} {", 1), "{ {2} {x} {");
}
