/*
 * Covers what runs beside the screens: notices on the phone, signing in, attribution, analytics,
 * the regular refresh of the main menu and the timer of an upgrade. Time is the common thread. The
 * tests set the clocks or let simulated seconds pass, then count requests, calls or planned
 * notices. Sources and listeners are replaced, so the outcome depends on the times given here and
 * not on real data.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "app/navigation/MainMenuTimedUpdate.h"
#include "app/services/FPS.h"
#include "app/services/InstallAttribution.h"
#include "app/services/PushNotificationsManager.h"
#include "app/services/SocialPlatforms.h"
#include "base/Format.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "engine/system/Console.h"
#include "engine/system/SettingsStore.h"
#include "platform/Attribution.h"
#include "platform/Notifications.h"
#include "platform/StandIn.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "shell/Timers.h"
#include "text/TimeTools.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// The same hour for player and server.
struct Day : GameWorld {
  DateTime now;
  explicit Day(int hour = 9) : GameWorld("beginner"), now(2026, 3, 10, hour) {
    // Both clocks are set to the same moment of 10 March 2026, so the hours in a plan need no
    // conversion. The local one reads the member and stands still unless a test changes it.
    TimeTools::LocalNow = [this] { return now; };
    TimeTools::ServerTime = now.seconds;
    PanelData::current.level = 10;
    Player::clanUser.clan_id = 7;
  }
  std::int64_t At(int day, int hour, int minute = 0) { return DateTime(2026, 3, day, hour, minute).seconds; }
  // Plans anew at each call, so a changed setting or source shows at once. A line reads code, day,
  // hour and minute, without leading zeros: "9: 11. 10:0" is ten o'clock on the 11th.
  std::vector<std::string> Plan() {
    PushNotificationsManager::ForceSetAllNotifications();
    std::vector<std::string> plan;
    for (const auto& notice : PushNotificationsManager::saved_data)
      plan.push_back(Format("{0}: {1}. {2}:{3}", static_cast<int>(notice.code), notice.time.Day(), notice.time.Hour(),
                            notice.time.Minute()));
    return plan;
  }
};

}  // namespace

TEST(Notices, ComeByDayAndThreeHoursApart) {
  Day day;
  NoticeSources& sources = NoticeSources::all;
  // One battle is over, one begins in a minute's time at night, one at noon.
  sources.clanWarBattles.Replace([&] { return std::vector{day.At(10, 8), day.At(10, 12), day.At(10, 21, 10)}; });
  UpgradeTimerData upgrade;
  upgrade.IsActive = true;
  upgrade.timeToComplete = 14.5 * 3600;  // half past eleven at night
  Player::SetUpgradeTimer(upgrade);
  sources.raidEnd.Replace([&] { return day.At(11, 10, 30); });
  // The battle at noon is told four minutes ahead, the one at 21:10 not at all. The upgrade ends
  // at 9:00 plus 14.5 hours, 23:30, and waits for ten in the morning. The raid's 10:30 is then too
  // near and moves to 13:00, three hours after it.
  EXPECT_THAT(day.Plan(), ElementsAre("8: 10. 11:56", "9: 11. 10:0", "4: 11. 13:0"));

  // The player wants no word of upgrades, so the raid's comes at its time; the gift of that day would be too near.
  SettingsStore::SetInt("notification_8", 0);
  EXPECT_THAT(day.Plan(), ElementsAre("8: 10. 11:56", "4: 11. 10:30"));
  SettingsStore::SetInt("notifications_all", 0);
  EXPECT_THAT(day.Plan(), IsEmpty());
  EXPECT_THAT(Notifications::Scheduled(), IsEmpty());
}

TEST(Notices, SkipWhatThePlayerSeesAnywayAndWhatIsOver) {
  Day day(12);
  // The end is only four minutes away, so the player is still there to see it. The championship's
  // battle was at nine, three hours ago. Further down the same raid ends two hours later and is
  // told at its very minute.
  NoticeSources::all.raidEnd.Replace([&] { return day.At(10, 12, 4); });
  NoticeSources::all.championshipLastBattle.Replace([&] { return day.At(10, 9); });
  SettingsStore::SetInt("notification_7", 0);
  EXPECT_THAT(day.Plan(), IsEmpty());
  NoticeSources::all.raidEnd.Replace([&] { return day.At(10, 14, 3); });
  EXPECT_THAT(day.Plan(), ElementsAre("4: 10. 14:3"));
}

TEST(SignIn, ThatNeverAnswersLetsThePlayerIn) {
  GameWorld world("beginner");
  StandIn::SetOutcome("game_services", StandIn::Outcome::Never);
  int succeeded = 0, failed = 0;
  SocialPlatformsController::SilentAuthenticate([&] { ++succeeded; }, [&] { ++failed; });
  // Nine seconds are too few to give up and eleven are enough, so the limit lies between them.
  // Failure has to be reported once, and success not at all.
  world.Run(9);
  EXPECT_EQ(failed, 0);
  world.Run(2);
  EXPECT_EQ(failed, 1);
  EXPECT_EQ(succeeded, 0);
}

TEST(Attribution, TellsTheServerOnceThereIsASession) {
  GameWorld world("new", {.start = false});
  // With the request for the install lost there is no session after two seconds, so the partner
  // can't be sent yet. It follows once the player is in, and only once.
  world.server.LoseNextRequest("/api/auth/trackInstall", 4);
  world.Launch().Run(2);
  EXPECT_EQ(world.server.TimesAsked("/api/auth/savePartner"), 0);
  world.RunUntilState(GameState::FightPvP);
  world.Run(5);
  EXPECT_EQ(world.server.TimesAsked("/api/auth/savePartner"), 1);
}

TEST(Attribution, NotesACountedPurchaseWithoutItsReceipt) {
  GameWorld world;
  std::string console;
  Subscription lines = Console::Written().Subscribe([&](const Console::Line& line) { console += line.text + "\n"; });
  Attribution::ValidateReceipt("key", "the-receipt", "signature", "1.99", "EUR", {});
  world.Run(2);
  EXPECT_THAT(console, testing::HasSubstr("got onInAppBillingSuccess"));
  // The purchase is noted in the console, but the text of the receipt must not get there.
  EXPECT_THAT(console, testing::Not(testing::HasSubstr("the-receipt")));
}

TEST(Analytics, CountsEachAnswerAndEachLevelOnce) {
  struct Listener : IAnalytic {
    std::vector<std::string>& heard;
    explicit Listener(std::vector<std::string>& heard) : heard(heard) {}
    void ResourceGet(ItemType, Text item, Currency, int amount, int) override {
      heard.push_back(item + " " + std::to_string(amount));
    }
    void LevelUp(int level, int, int) override { heard.push_back("level " + std::to_string(level)); }
  };
  std::vector<std::string> heard;
  AnalyticManager::AddProvider(std::make_unique<Listener>(heard));
  // The same events are sent twice. The boss carries a key, "fight 7", and counts once; the bank
  // has none and counts both times; an amount of 0 is never passed on; level 5 is told once.
  for (int i = 0; i < 2; ++i) {
    AnalyticManager::ResourceGet(ItemType::Boss, "boss", Currency::gold, 5, 1, "fight 7");
    AnalyticManager::ResourceGet(ItemType::Clan, "bank", Currency::gold, 3, 1);
    AnalyticManager::ResourceGet(ItemType::Clan, "nothing", Currency::gold, 0, 1);
    AnalyticManager::LevelUp(5, 0, 0);
  }
  EXPECT_THAT(heard, ElementsAre("boss 5", "bank 3", "level 5", "bank 3"));
}

TEST(Analytics, SumsUpTheCardsOfAReward) {
  AnalyticReward reward(JSONObject::Parse(R"({"gold": 7, "dropCards": [{"cardId": 1, "newExp": 5, "newCard": true},
      {"cardId": 2, "newExp": 8, "newCard": true, "isGold": true}, {"cardId": 3, "newExp": 1}]})"));
  EXPECT_EQ(reward.rewardCommon.gold, 7);
  // The experience adds up over all three cards, 5 + 8 + 1. Two of them are new, but the golden
  // one is left out of the count, which makes 1.
  EXPECT_EQ(reward.sumCardsExp, 14);
  EXPECT_EQ(reward.newCardsCount, 1);
}

TEST(MainMenu, IsRefreshedEveryMinuteButNotInAChat) {
  GameWorld world("beginner");
  StateMachine::SetState(GameState::Shop);
  // Forgets the requests of the start, so that the counts below begin at 0.
  world.server.asked.clear();
  auto asked = [&] { return world.server.TimesAsked("/api/main"); };
  world.Run(50);
  EXPECT_EQ(asked(), 0);
  // That makes 62 seconds in all, just over the minute. In the chat 61 more bring no further
  // request.
  world.Run(12);
  EXPECT_EQ(asked(), 1);
  StateMachine::SetState(GameState::Chat);
  world.Run(61);
  EXPECT_EQ(asked(), 1);
  // Coming back from a pause refreshes at once, even in the chat, where the minute alone doesn't.
  Scene::ReportPause(true);
  world.Run(1);
  Scene::ReportPause(false);
  world.Run(3);
  EXPECT_EQ(asked(), 2);
}

TEST(Upgrade, ThatEndsWhileThePhoneSleepsIsShownAtOnce) {
  GameWorld world("beginner");
  int shown = 0;
  TimerWatcher::showActiveTimer.Replace([&] { ++shown; });
  UpgradeTimerData upgrade;
  upgrade.IsActive = true;
  upgrade.timeToComplete = 3600;
  Player::SetUpgradeTimer(upgrade);
  // The phone sleeps exactly as long as the upgrade takes, and a single frame after waking must be
  // enough to show it.
  world.Sleep(3600).Frames(1);
  EXPECT_EQ(shown, 1);
}

TEST(Upgrade, ThatEndsInAFightIsShownInTheMainMenu) {
  GameWorld world("beginner");
  int shown = 0;
  TimerWatcher::showActiveTimer.Replace([&] { ++shown; });
  StateMachine::SetState(GameState::FightPvP);
  UpgradeTimerData upgrade;
  upgrade.IsActive = true;
  upgrade.timeToComplete = 3;
  Player::SetUpgradeTimer(upgrade);
  world.Run(5);
  // The three seconds ran out during the fight, where nothing may cover the screen. The first
  // frame of another state shows the upgrade, and the change to the main menu doesn't show it
  // again.
  EXPECT_EQ(shown, 0);
  StateMachine::SetState(GameState::Collection);
  world.Frames(1);
  EXPECT_EQ(shown, 1);
  StateMachine::SetState(GameState::MainMenu);
  world.Run(1);
  EXPECT_EQ(shown, 1);
}
