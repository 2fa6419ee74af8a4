#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/ClanUser.h"
#include "data/DataPool.h"
#include "data/LeagueData.h"
#include "data/Player.h"
#include "reward/screen/TrophyData.h"

/// All that the server tells of one player.
struct ProfileData {
  std::int64_t id = 0;
  int level = 0, exp = 0, expNext = 0;
  std::string name;
  std::string userIP, userBuild;  // for the staff
  LeagueData::League league;
  std::string status;
  double lastGet = 0, regTime = 0;  // the server's seconds
  int wins = 0;
  std::vector<DataPool::Card> userCards;  // the squad
  std::vector<TrophyData> trophies;
  int count_chapter = 0;  // so many trophies there are
  int premiumId = 0, avatarId = 0;
  int invited_clan_id = 0;
  bool is_clan_invited = false;
  bool send_req_my_clan = false;  // has applied to the clan of the one who looks
  ClanUser clan_data;
  std::optional<Player::Ban> ban;
  bool appleLink = false, googleLink = false, facebookLink = false, signInWithApple = false;
  int rights = 0;
  std::string locale;

  ProfileData() = default;
  explicit ProfileData(const JSONObject& json);

  bool IsOwn() const { return id == Player::id; }
};
