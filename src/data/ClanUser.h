#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Json.h"

/// A common building of a clan.
struct ClanBuilding {
  struct Prices {
    int gold = 0;
    int silver = 0;
  };

  int id = 0;
  int level = 0;
  float bonus = 0;
  float bonusNext = 0;
  float bonusTower = 0;
  float bonusTowerNext = 0;
  Prices price;
  int in_citadel = 0;  // set by the buildings screen

  ClanBuilding() = default;
  explicit ClanBuilding(const JSONObject& json);

  static std::vector<ClanBuilding> ReadList(const JSONArray& builds);
};

/// One player's membership of a clan. Clan id 0 is no clan.
struct ClanUser {
  /// As the server counts them; from high to low they are leader, marshal, general, veteran, recruit.
  enum Ranks { Leader = 1, General = 2, Veteran = 3, Recruit = 4, Marshal = 5 };

  int id = 0;
  std::int64_t user_id = 0;
  std::string name;
  int level = 0;
  int exp = 0;
  int avatar_id = 0;
  int premium_id = 0;
  int league = 0;
  int rank = 0;
  int constancy = 0;
  int daysInClan = 0;
  bool online = false;
  int lastGet = 0;  // Unix seconds
  bool probation = false;
  int clan_id = 0;
  std::string clan_name;
  int clan_exp = 0;
  int clan_level = 0;
  bool want_to_clan = false;  // set for applicants
  int citadelPosition = 0;
  std::vector<ClanBuilding> buildings;

  ClanUser() = default;
  explicit ClanUser(const JSONObject& json);

  bool inClan() const { return clan_id != 0; }
  bool isLeader() const { return rank == Leader; }
  bool isGeneral() const { return rank == General; }
  bool isVeteran() const { return rank == Veteran; }
  bool isRecruit() const { return rank == Recruit; }
  bool isMarshal() const { return rank == Marshal; }
  /// The rank after a promotion and after a demotion.
  int NextRank() const;
  int PreviousRank() const;
  std::string rank_name() const;
};
