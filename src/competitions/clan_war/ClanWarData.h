#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Json.h"
#include "data/ClanUser.h"
#include "data/DataPool.h"
#include "data/RewardCommon.h"

/// How the clan war stands for the player, as the server last told it. Every answer replaces the whole record, so read
/// `Current()` anew at each use.
struct ClanWarData {
  enum Phase { Before, SignUp, Fights, Preparation };
  enum Status { NotSignedUp = 0, SignedUp = 1, BetweenFights = 3, FightIsReady = 4, Finished = 5 };
  enum Obstacle { TooFewCards = 1, OnProbation = 3 };

  /// A card that has changed hands.
  struct GiftCard {
    DataPool::CardDataShort data;
    std::string giverName;  // may be empty
  };

  /// A clan mate who takes part.
  struct UserInfo {
    ClanUser data;
    int cards = 0, cardsMax = 0;  // received, and how many they may receive
    int prestige = 0;
    bool inFight = false;
    std::vector<GiftCard> myCards, deck;

    void Set(const UserInfo& new_data) { *this = new_data; }
  };

  int start = 0;               // of the day, or of the next fight; the server's time
  int type = 0, lastType = 0;  // the day: 1 or 2
  int phase = Before;
  int cantRequest = 0;  // an `Obstacle`
  int status = NotSignedUp;
  int lastStart = 0;
  std::vector<int> deck;  // the squad that is registered
  std::vector<int> raidCards;
  bool canJoin = false;
  int countFight = 0, countAll = 0;  // fights that are over, of so many
  int countClans = 0, countAlive = 0, countMates = 0;
  int clanPrestige = 0, prestige = 0;
  RewardCommon personalReward{JSONObject::None()};
  std::vector<DataPool::CardDataShort> setCards;  // on offer for a fallen card's place
  int countSetCard = 0, setCardsPosition = 0;
  std::vector<UserInfo> clanUsers;
  std::vector<GiftCard> myCards;
  std::vector<DataPool::CardDataShort> giveCards;
  int countGiveCards = 0, maxCountGiveCards = 0, countBonusGiveCards = 0;
  std::vector<int> timeTables;        // the starts of the day that is next for the player
  std::vector<ClanUser> rating_list;  // the last war's winners: clan id, name and crest
  int bestsUsersCount = 0, bestsClansCount = 0;

  static ClanWarData& Current();

  ClanWarData() = default;
  /// Throws JSONTypeError for a card id that is no number.
  explicit ClanWarData(const JSONObject& json);

  bool inPreparePhase() const { return phase == Preparation && status == BetweenFights; }
  /// Negative once `start` has passed.
  std::int64_t SecondsToStart() const;
};
