/*
 * Covers the settings that depend on the surroundings: server addresses from the package, version
 * and device figures from replaceable sources, and the account state of the player. Tests swap a
 * source or hook for a lambda, then ask Conf or Player, which consult it at the time of the call.
 * Conf and Player keep their state in static members, so within a test the order of assignments
 * and checks matters.
 */
#include "data/Conf.h"

#include <gmock/gmock.h>

#include "data/Packaged.h"
#include "data/Player.h"

TEST(Conf, TakesTheServersFromThePackage) {
  Packaged::text = [](std::string_view name) -> std::optional<std::string> {
    if (name != "app_config") return std::nullopt;
    return "server_data=http://data\r\n\r\nnote\r\nserver_url=http://game=old\r\n";
  };
  Conf::LoadAppData();
  EXPECT_EQ(Conf::Address("/api/main"), "http://game/api/main");
  EXPECT_EQ(Conf::server_data, "http://data");
  EXPECT_FALSE(Conf::isReleaseVersion());
  Conf::server_api = "https://play1.dornvale.example";
  EXPECT_TRUE(Conf::isReleaseVersion());
}

TEST(Conf, ReadsVersionAndBuildFromOneText) {
  // The part after the last dot is the build, or 0 if it is no number. A version without dots
  // serves as both base and build.
  for (auto [version, base, build] : {std::tuple{"2.9.1512", "2.9", 1512}, {"2.9.beta", "2.9", 0}, {"7", "7", 7}}) {
    // The init capture copies the pointer to the literal, so the lambda keeps nothing of the
    // loop's tuple.
    Conf::sources.version.Replace([version = version] { return std::string(version); });
    EXPECT_EQ(Conf::BaseVersion(), base);
    EXPECT_EQ(Conf::Build(), build);
  }
}

TEST(Conf, JudgesTheDeviceByMemoryAndProcessor) {
  struct {
    int memory, frequency;
    bool recommended, enough;
  } devices[] = {{0, 0, true, true},          {1249, 1, true, false},     {900, 1188999, false, true},
                 {900, 1189000, true, true},  {900, 0, true, true},       {798, 2000000, false, true},
                 {649, 978999, false, false}, {649, 979000, false, true}, {648, 2000000, false, false}};
  for (const auto& device : devices) {
    // Both lambdas read this round's device by reference, so they are to be asked within the
    // round.
    Conf::sources.memoryMegabytes.Replace([&] { return device.memory; });
    Conf::sources.processorKilohertz.Replace([&] { return device.frequency; });
    SCOPED_TRACE(device.memory);
    Conf::server_api = "http://127.0.0.1:8080";
    EXPECT_EQ(Conf::CheckSystemRequirements(), device.recommended);
    // With a server on the local machine the minimum passes for each device in the table; the play
    // server below makes it count.
    EXPECT_TRUE(Conf::CheckMinSystemRequirements());
    Conf::server_api = "https://play4.dornvale.example";
    EXPECT_EQ(Conf::CheckMinSystemRequirements(), device.enough);
  }
}

TEST(Conf, LeadsEveryKindOfFightToItsOwnPath) {
  EXPECT_EQ(Conf::FightURIBase(), "/api/pvp");
  Player::is_championship = true;
  EXPECT_EQ(Conf::FightURIBase(), "/api/champ");
  Conf::sources.fightBase.Replace([] { return "/api/pvp"; });
  EXPECT_EQ(Conf::FightURIBase(), "/api/pvp") << "the fight that runs already ends where it began";
}

TEST(Player, IsYouUntilTheAccountIsSaved) {
  Player::SetName("Кирион");
  EXPECT_NE(Player::name(), "Кирион");
  Player::hooks.accountSaved.Replace([] { return true; });
  EXPECT_EQ(Player::name(), "Кирион");
}

TEST(Player, GetsModeratorToolsWhileActingAsSomeoneElse) {
  Player::rights = 1;
  EXPECT_FALSE(Player::CheckRights());
  Player::IgnoreTempUserFight = true;
  // The id is above 2147483647, so it must be kept in more than 32 signed bits. Setting the user
  // also clears IgnoreTempUserFight, and rights of 1 now count.
  Player::SetTempUser(Player::TempPlayer(JSONObject::Parse(R"({"token":"t","user":{"id":3000000000,"name":"Мира"}})")));
  EXPECT_TRUE(Player::CheckRights());
  EXPECT_FALSE(Player::IgnoreTempUserFight);
  EXPECT_EQ(Player::TempUser()->id, 3000000000);
}

TEST(Player, TellsTheWatcherOfEveryTimer) {
  int told = 0;
  // An active timer adds 10 and an inactive one 1, so 11 at the end means one call for each of the
  // two changes.
  Player::hooks.timerChanged.Replace([&](const UpgradeTimerData& timer) { told += timer.IsActive ? 10 : 1; });
  Player::SetUpgradeTimer(UpgradeTimerData(JSONObject::Parse(R"({"upgradeType":4,"timeToComplete":90})")));
  EXPECT_TRUE(Player::HaveTimer() && Player::UpgradeTimer().IsGem());
  Player::SetUpgradeTimer(UpgradeTimerData(JSONObject::None()));
  EXPECT_FALSE(Player::HaveTimer());
  EXPECT_EQ(told, 11);
}
