/*
 * Builds clan members and their clan's buildings from JSON, and works out which rank follows a
 * promotion or a demotion. A member's record carries its clan's data too, so one object fills
 * both. Fields that other code sets, such as want_to_clan, keep their defaults here.
 */
#include "data/ClanUser.h"

#include "base/SafeMath.h"
#include "text/StringTools.h"

ClanBuilding::ClanBuilding(const JSONObject& json)
    : id(json.GetInt("id")),
      level(json.GetInt("level")),
      bonus(json.GetFloat("bonus")),
      bonusNext(json.GetFloat("bonusNext")),
      bonusTower(json.GetFloat("bonusTower")),
      bonusTowerNext(json.GetFloat("bonusTowerNext")) {
  // The price of a building is nested in an object of its own.
  JSONObject build = json.GetObject("build");
  price = {build.GetInt("gold"), build.GetInt("silver")};
}

// The leading :: is needed: a plain ReadList would find this member instead of the global
// template.
std::vector<ClanBuilding> ClanBuilding::ReadList(const JSONArray& builds) { return ::ReadList<ClanBuilding>(builds); }

ClanUser::ClanUser(const JSONObject& json)
    : id(json.GetInt("id")),
      user_id(json.GetLong("userId")),
      name(json.GetString("name")),
      level(json.GetInt("level")),
      exp(json.GetInt("exp")),
      avatar_id(json.GetInt("avatarId")),
      premium_id(json.GetInt("premiumId")),
      league(json.GetInt("league")),
      rank(json.GetInt("clanRank")),
      constancy(json.GetInt("constancy")),
      daysInClan(json.GetInt("daysInClan")),
      online(json.GetBoolean("isOnline")),
      lastGet(json.GetInt("lastGet")),
      probation(json.GetBoolean("probation")),
      clan_id(json.GetInt("clanId")),
      clan_name(json.GetString("clanName")),
      clan_exp(json.GetInt("clanExp")),
      clan_level(json.GetInt("clanLevel")),
      buildings(ClanBuilding::ReadList(json.GetArray("clanBuilds"))) {}

// The numbers don't follow the order of power: a general (2) becomes a marshal (5), and a marshal
// becomes leader (1). A leader stays leader.
int ClanUser::NextRank() const {
  switch (rank) {
    case Recruit: return Veteran;
    case Veteran: return General;
    case General: return Marshal;
    case Marshal:
    case Leader: return Leader;
    default: return SafeSub(rank, 1);
  }
}

// Mirrors NextRank: a marshal (5) falls to general (2), and a recruit stays recruit.
int ClanUser::PreviousRank() const {
  switch (rank) {
    case Leader: return Marshal;
    case Marshal: return General;
    case General: return Veteran;
    case Veteran:
    case Recruit: return Recruit;
    default: return SafeAdd(rank, 1);
  }
}

std::string ClanUser::rank_name() const { return StringTools::GetClanRankName(rank); }
