/*
 * Builds the clan war record from the server's JSON, nested lists of mates and gifts included. The
 * constructor does all the reading, with ReadIds and ReadGifts for the lists that need more than a
 * plain conversion. Current holds the one shared record that the clan war's requests and screens
 * read.
 */
#include "competitions/clan_war/ClanWarData.h"

#include "text/TimeTools.h"

namespace {

std::vector<int> ReadIds(const JSONArray& list) {
  std::vector<int> ids;
  for (const JSONValue& id : list) {
    // One bad id throws out of the constructor, so no half-read record can come into being.
    if (!id.IsNumber()) throw JSONTypeError("a card's id is no number");
    ids.push_back(id.AsInt());
  }
  return ids;
}

std::vector<ClanWarData::GiftCard> ReadGifts(const JSONArray& list) {
  std::vector<ClanWarData::GiftCard> gifts;
  for (const JSONValue& value : list) {
    JSONObject card(value);
    // The card's data and the giver's name lie side by side in the same JSON object, so both are
    // read from it.
    gifts.push_back({DataPool::CardDataShort(card), card.GetString("name")});
  }
  return gifts;
}

}  // namespace

ClanWarData::UserInfo::UserInfo(const JSONObject& json)
    : data(json),
      cards(json.GetInt("countCards")),
      cardsMax(json.GetInt("countMaxCards")),
      prestige(json.GetInt("prestige")),
      inFight(json.GetBoolean("inFight")),
      myCards(ReadGifts(json.GetArray("myCards"))),
      deck(ReadGifts(json.GetArray("deck"))) {}

ClanWarData& ClanWarData::Current() {
  // Created on the first call with zero counts and empty lists, which is what readers get before
  // any answer.
  static ClanWarData current;
  return current;
}

// Some keys differ from their fields: countMates comes from "clanMembers", setCardsPosition from
// "setPosition", personalReward from "finishReward" and rating_list from "winners". "myCards" here
// is the player's own, while the one in UserInfo belongs to a mate.
ClanWarData::ClanWarData(const JSONObject& json)
    : CompetitionTimes(json),
      lastType(json.GetInt("lastType")),
      lastStart(json.GetInt("lastStart")),
      deck(ReadIds(json.GetArray("deck"))),
      raidCards(ReadIds(json.GetArray("raidCards"))),
      canJoin(json.GetBoolean("canJoin")),
      countFight(json.GetInt("countFight")),
      countAll(json.GetInt("countAll")),
      countClans(json.GetInt("countClans")),
      countAlive(json.GetInt("countAlive")),
      countMates(json.GetInt("clanMembers")),
      clanPrestige(json.GetInt("clanPrestige")),
      prestige(json.GetInt("prestige")),
      personalReward(json.GetObject("finishReward")),
      setCards(ReadList<DataPool::CardDataShort>(json.GetArray("setCards"))),
      countSetCard(json.GetInt("countSetCard")),
      setCardsPosition(json.GetInt("setPosition")),
      clanUsers(ReadList<UserInfo>(json.GetArray("clanUsers"))),
      myCards(ReadGifts(json.GetArray("myCards"))),
      giveCards(ReadList<DataPool::CardDataShort>(json.GetArray("giveCards"))),
      countGiveCards(json.GetInt("countGiveCards")),
      maxCountGiveCards(json.GetInt("maxCountGiveCards")),
      countBonusGiveCards(json.GetInt("countBonusGiveCards")),
      rating_list(ReadList<ClanUser>(json.GetArray("winners"))),
      bestsUsersCount(json.GetInt("bestsUsersCount")),
      bestsClansCount(json.GetInt("bestsClansCount")) {}

std::int64_t ClanWarData::SecondsToStart() const { return TimeTools::SecondsUntil(start); }
