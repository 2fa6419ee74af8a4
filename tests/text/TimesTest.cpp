/*
 * Pins down the exact Russian texts made from durations, timestamps and weekdays, and the
 * arithmetic of the clock behind them. The countdown tests hand tables of seconds to Expect, which
 * runs one formatter over the rows. Moments are measured against LocalNow and ServerTime in
 * TimeTools, shared state that no test here puts back, so a test that depends on one sets it
 * first.
 */
#include "text/Times.h"

#include <gmock/gmock.h>

#include "text/TextFixture.h"
#include "text/TimeTools.h"

using namespace StringTools;

namespace {

constexpr int minute = 60, hour = 3600, day = 86400;

// The constructor runs anew for each test, so the tables are in place before a body asks for a
// text.
struct Times : testing::Test {
  Times() { LoadTables(); }
};

/// Each duration with the text that a countdown shows for it.
void Expect(auto show, std::vector<std::pair<double, std::string>> cases) {
  // The duration is added to the failure message because one macro line serves the whole table.
  for (auto& [seconds, text] : cases) EXPECT_EQ(show(seconds), text) << seconds;
}

}  // namespace

TEST_F(Times, ShortCountdowns) {
  // A zero second unit is dropped after days and hours, yet a whole minute keeps "0с". Negative
  // input is not clamped: -125 shows its remainder after whole minutes, -5.
  Expect(SecondsToCooldownTwoShortWord, {{2 * day + 5 * hour, "2д 5ч"},
                                         {day + 59, "1д"},
                                         {day - 1, "23ч 59м"},
                                         {hour, "1ч"},
                                         {minute, "1м 0с"},
                                         {0, "0с"},
                                         {-125, "-5с"}});
  // Hours are still shown at 3 days but not at 4, as the limit of 3 is passed in.
  Expect([](double value) { return SecondsToCooldownTwoShortWord2(value, 3); },
         {{4 * day + 5 * hour, "4д"}, {3 * day + 5 * hour, "3д 5ч"}, {65, "1м"}, {7, "7с"}});
  Expect(SecondsToCooldownAllShortWords, {{2 * day + 5 * hour + 30 * minute, "2д 5ч 30м"},
                                          {2 * day + 30 * minute, "2д 30м"},
                                          {5 * hour + 9, "5ч"},
                                          {45, "45с"}});
  Expect(SecondsToLongCooldownTwo, {{3 * day, "3д"}, {hour, "1ч 0м"}, {30, "1м"}, {90.9, "1м"}});
  // One unit, rounded up for hours and minutes: 7201 gives 3 hours, and 3599 gives 60 minutes
  // without carrying into an hour. Days are cut instead, so 25 hours is one day.
  Expect(SecondsToLongCooldown, {{90000, "1д"}, {7200, "2ч"}, {7201, "3ч"}, {3599, "60м"}, {59, "1м"}, {0, "0м"}});
  // 32,400,000 seconds are exactly 375 days, the last value shown as a number.
  Expect(BanCooldown, {{32'400'000, "375д"}, {32'400'001, "Навсегда"}});
  Expect(SecondsToCooldown, {{-3, "0 сек"}, {59, "59 сек"}, {60, "1м"}, {hour, "1ч 0м"}, {90000, "25ч 0м"}});
  Expect(SecondsToCooldownExpanded, {{-1, ""}, {100 * hour + 61, "100:01:01"}});
}

TEST_F(Times, CountdownsInFullWords) {
  Expect(SecondsToCooldownTwoFullWord,
         {{0, "0 секунд"}, {hour, "1 час "}, {3660, "1 час 1 минута"}, {90, "1 минута"}, {22, "22 секунды"}});
  Expect(SecondsToCooldownTwoFullWordAccusative2,
         {{hour, "1 час 0 минут"}, {61, "1 минуту 1 секунду"}, {120, "2 минуты 0 секунд"}, {1, "1 секунду"}});
  Expect(SecondsToCooldownOneFullWord, {{26 * hour, "26 часов"}, {125, "2 минуты"}, {0, "0 секунд"}});
  Expect(SecondsToLongCooldownTwoFullWords, {{2 * day + 5 * hour, "2 дня 5 часов"},
                                             {2 * day, "2 дня"},
                                             {5 * hour, "5 часов"},
                                             {3661, "1 час 1 минуту"},
                                             {3, "1 минуту"}});
  // The last unit shown is rounded up and may carry: 1:59:59 becomes 2 hours 0 minutes. At two
  // days the extra half hour is dropped, not raised to an hour. The trailing spaces belong to the
  // expected text.
  Expect([](double value) { return SecondsToLongCooldownFullWords(value, 2); },
         {{day + 5 * hour + 30 * minute, "1 день 6 часов "},
          {5 * hour + 30 * minute, "5 часов 30 минут"},
          {5 * hour + 30 * minute + 20, "5 часов 31 минуту"},
          {2 * hour - 1, "2 часа 0 минут"},
          {2 * day - 1, "2 дня "},
          {day - 1, "1 день "},
          {45, "1 минуту"},
          {2 * day + 30 * minute, "2 дня "},
          {0, "0 минут"}});
}

TEST_F(Times, MomentsOfTheServerOnThisDevice) {
  TimeTools::LocalNow = [] { return DateTime(2024, 3, 1, 12, 30, 0); };
  constexpr std::int64_t current = 5'000'000;
  EXPECT_EQ(ReturnDate(current - day, current), "29 фев, 12:30");
  // Twelve hours before 12:30 is still the same day, so the time is shown; thirteen hours before
  // is 23:30 yesterday, so the date is.
  EXPECT_EQ(GetTimeByTimesatmps(current - 12 * hour, current), "00:30");
  EXPECT_EQ(GetTimeByTimesatmps(current - 13 * hour, current), "29 фев");
  // A moment two seconds ahead counts as one second ago, and from 14 full days on the date
  // replaces the age.
  Expect([](double age) { return GetTimeByTimesatmpsFormat(current - age, current); }, {{-2, "1 сек назад"},
                                                                                        {59, "59 сек назад"},
                                                                                        {60, "1 мин назад"},
                                                                                        {day - 1, "23 ч назад"},
                                                                                        {14 * day - 1, "13 дн назад"},
                                                                                        {14 * day, "16 фев"}});
  // The server reads 9:30 while the device reads 12:30, so its timestamps must gain three hours.
  TimeTools::ServerTime = DateTime(2024, 3, 1, 9, 30, 0).seconds;
  EXPECT_EQ(CookDateTimeString(TimeTools::GetLocalTimeFromServerTimestamp(TimeTools::ServerTime + 7)),
            "2024-03-01 12:30:07");
}

TEST_F(Times, DaysOfTheWeek) {
  EXPECT_EQ(DateTime(2024, 2, 29).DayOfWeek(), 4);
  // One second before the epoch must fall back to the previous day, not be cut towards zero.
  EXPECT_EQ(DateTime(-1).Date(), DateTime(1969, 12, 31));
  EXPECT_EQ(GetWeekDays(0) + " " + GetWeekDaysCaseFrom(2) + " " + GetWeekDaysCaseTo(3) + " " + GetWeekDaysCaseWhen(6),
            "воскресенье со вторника по среду в субботу");
  EXPECT_EQ(GetWeekDays(7), "unknown");
  for (int month = 1; month <= 12; ++month) EXPECT_NE(MonthShort(month), "");
  EXPECT_EQ(MonthShort(13), "");
  EXPECT_EQ(Loc::Missing().size(), 0u);
}

// Whole seconds go to the clock and the fraction is carried: 2.5 adds 2 and leaves 0.5, then two
// quarters complete the next second. The numbers hold only if no fraction is left from earlier
// ticks.
TEST(TimeTools, ServerClockPaysOffALongFrame) {
  TimeTools::ServerTime = 100;
  TimeTools::Tick(2.5);
  EXPECT_EQ(TimeTools::ServerTime, 102);
  TimeTools::Tick(0.25);
  EXPECT_EQ(TimeTools::ServerTime, 102);
  TimeTools::Tick(0.25);
  EXPECT_EQ(TimeTools::ServerTime, 103);
}

// The minute alone decides, so 14:59 still goes down to 0. From 45 on the hour is carried, here
// into the next year.
TEST(TimeTools, RoundsToHalfHours) {
  for (auto [minute, rounded] : {std::pair(14, 0), {15, 30}, {44, 30}, {45, 60}})
    EXPECT_EQ(TimeTools::RoundOffDateTimeMinutes(DateTime(2024, 12, 31, 23, minute, 59)),
              DateTime(2024, 12, 31, 23) + rounded * 60);
}
