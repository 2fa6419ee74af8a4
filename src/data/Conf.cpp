/*
 * Holds the server addresses, splits the version string and judges the device by its memory and
 * processor. LoadAppData fills the addresses from packaged text, and isReleaseVersion calls it
 * first because its answer depends on server_api. The device's values come through the hooks in
 * sources, which have to be set before the methods that use them.
 */
#include "data/Conf.h"

#include <algorithm>
#include <array>
#include <string_view>

#include "base/Lines.h"
#include "base/Numbers.h"
#include "data/Packaged.h"
#include "data/Player.h"

namespace {

/// A client that talks to one of these is a release: no developer tools, and the device checks count.
constexpr std::array kReleaseServers = {
    RELEASE_SERVERS,  // a setting of the build
};
/// The ports from 27300 to 27399: ./play starts its practice servers there, so that they have an ordinary player's
/// game.
constexpr std::string_view kPlayServers = "http://127.0.0.1:273";

}  // namespace

Conf::Sources Conf::sources;
std::string Conf::server_api;
std::string Conf::IdReliseUrl = "com.quorbelgames.dornvale";
std::string Conf::server_data;
std::string Conf::server_static = "https://static.dornvale.example";
bool Conf::is_loaded = false;
const std::string Conf::urlPrivacy = "https://dornvale.example/privacy";
const std::string Conf::urlTermsOfUse = "https://dornvale.example/terms";

// A key that the settings lack leaves its field as it was. The flag is set even then, so the text
// is read just once and later changes to server_api stay.
void Conf::LoadAppData() {
  if (is_loaded) return;
  auto data = LoadAppDataToDictionary();
  if (data.contains("server_url")) server_api = data["server_url"];
  if (data.contains("server_data")) server_data = data["server_data"];
  is_loaded = true;
}

std::map<std::string, std::string> Conf::LoadAppDataToDictionary() {
  std::map<std::string, std::string> data;
  // Lines without a value are skipped, and of two lines with the same key the later one wins.
  for (const auto& line : ReadTableLines(Packaged::text("app_config").value_or(""), '='))
    if (line.size() > 1) data[line[0]] = line[1];
  return data;
}

bool Conf::isReleaseVersion() {
  LoadAppData();
  // The size check demands exactly two more characters after the prefix, which keeps out longer
  // addresses that merely begin alike.
  bool isForPlay = server_api.starts_with(kPlayServers) && server_api.size() == kPlayServers.size() + 2;
  return isForPlay || std::ranges::find(kReleaseServers, server_api) != kReleaseServers.end();
}

std::string Conf::Version() { return sources.version(); }

// "2.7.145" gives "2.7". Without a dot rfind returns npos, and the whole string comes back.
std::string Conf::BaseVersion() {
  std::string version = Version();
  return version.substr(0, version.rfind('.'));
}

int Conf::Build() {
  std::string version = Version();
  // "2.7.145" gives 145. Without a dot npos + 1 wraps to 0, so the whole string is parsed; text
  // that is no number gives 0.
  return ParseInt(std::string_view(version).substr(version.rfind('.') + 1)).value_or(0);
}

// The fight on the screen decides first; the Player flags count only without one, and a
// championship goes before a clan war.
std::string Conf::FightURIBase() {
  if (std::string base = sources.fightBase(); !base.empty()) return base;
  if (Player::is_championship) return "/api/champ";
  return Player::is_clanWar ? "/api/clanWar" : "/api/pvp";
}

bool Conf::CheckSystemRequirements() {
  int memory = sources.memoryMegabytes();
  // Memory alone settles both ends; from 799 to 1248 MB the processor decides. With 1000 MB,
  // 1200000 kHz is enough and 1100000 is not. An unknown value, 0, counts in the device's favour.
  if (memory > 1248 || memory == 0) return true;
  if (memory <= 798) return false;
  int frequency = sources.processorKilohertz();
  return frequency > 1188999 || frequency == 0;
}

bool Conf::CheckMinSystemRequirements() {
  // Other builds run on any device. In a release both limits must be met, but values below 1 count
  // as unknown and pass.
  if (!isReleaseVersion()) return true;
  int memory = sources.memoryMegabytes();
  if (memory >= 1 && memory <= 648) return false;
  int frequency = sources.processorKilohertz();
  return frequency < 1 || frequency > 978999;
}
