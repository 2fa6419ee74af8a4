#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Json.h"
#include "competitions/common/CompetitionTimes.h"
#include "data/ClanUser.h"
#include "data/DataPool.h"
#include "data/RewardCommon.h"

/// How the clan war stands for the player, as the server last told it. Every answer replaces the whole record, so read
/// `Current()` anew at each use.
struct ClanWarData : CompetitionTimes {
  static constexpr int kPreparation = 3;                       // of `phase`
  static constexpr int kBetweenFights = 3, kFightIsReady = 4;  // of `status`
  static constexpr int kTooFewCards = 1, kOnProbation = 3;     // of `cantRequest`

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

    UserInfo() = default;
    explicit UserInfo(const JSONObject& json);
    void Set(const UserInfo& new_data) { *this = new_data; }
  };

  int lastType = 0, lastStart = 0;  // of the war that the rating shows
  std::vector<int> deck;            // the squad that is registered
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
  std::vector<ClanUser> rating_list;  // the last war's winners: clan id, name and crest
  int bestsUsersCount = 0, bestsClansCount = 0;

  static ClanWarData& Current();

  ClanWarData() = default;
  /// Throws JSONTypeError for a card id that is no number.
  explicit ClanWarData(const JSONObject& json);

  bool inPreparePhase() const { return phase == kPreparation && status == kBetweenFights; }
  /// Negative once `start` has passed.
  std::int64_t SecondsToStart() const;
};
