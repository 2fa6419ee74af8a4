/*
 * Builds a player's profile from the server's JSON. Plain values are read in the member list,
 * while the squad and the ban, which depend on a check, are filled in the constructor's body.
 */
#include "profile/ProfileData.h"

// Members are initialized in the order the struct declares them, whatever the order here, so keep
// the two alike. Several keys differ from their fields: wins comes from "profileWin", userBuild
// from "gameVersion".
ProfileData::ProfileData(const JSONObject& json)
    : id(json.GetLong("id")),
      level(json.GetInt("level")),
      exp(json.GetInt("exp")),
      expNext(json.GetInt("expNext")),
      name(json.GetString("name")),
      userIP(json.GetString("ip")),
      userBuild(json.GetString("gameVersion")),
      league(LeagueData::GetLeagueFromJSON(json.GetObject("league"))),
      status(json.GetString("status")),
      lastGet(json.GetNumber("lastGet")),
      regTime(static_cast<double>(json.GetLong("regTime"))),
      wins(json.GetInt("profileWin")),
      trophies(ReadList<TrophyData>(json.GetArray("trophies"))),
      count_chapter(json.GetInt("countChapter")),
      premiumId(json.GetInt("premiumId")),
      avatarId(json.GetInt("avatarId")),
      invited_clan_id(json.GetInt("inviteClanId")),
      is_clan_invited(json.GetBoolean("isInvited")),
      send_req_my_clan(json.GetBoolean("sendReqMyClan")),
      clan_data(json.GetObject("clanInfo")),
      appleLink(json.GetBoolean("apple")),
      googleLink(json.GetBoolean("google")),
      facebookLink(json.GetBoolean("faceBook")),
      signInWithApple(json.GetBoolean("signInWithApple")),
      rights(json.GetInt("rights")),
      locale(json.GetString("locale")) {
  // Entries with card id 0 are left out, so userCards can be shorter than the server's array and
  // an index in one needn't fit the other.
  for (const JSONValue& value : json.GetArray("userCards"))
    if (JSONObject card(value); card.GetInt("cardId") != 0)
      userCards.push_back(std::make_shared<DataPool::CardDataShort>(card));
  // Without a ban object the optional stays empty, which is how a reader tells that there is no
  // ban.
  if (JSONObject sanction = json.GetObject("ban")) ban.emplace(sanction);
}
