#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/ClanUser.h"
#include "data/DataPool.h"
#include "data/RewardCommon.h"

/// What the clan won in the last clan war: its sign of power.
struct ClanReward : RewardCommon {
  int buildLevel = 0;  // counts on top of every building's level
  int resource = 0;

  ClanReward() = default;
  explicit ClanReward(const JSONObject& json);
};

/// The chest of a season that is over, until the player has opened it.
struct ClanChestReward : RewardCommon {
  std::vector<DataPool::CardDataShort> dropCardsUp;
  int chestLevel = 0;

  explicit ClanChestReward(const JSONObject& json = JSONObject::None());
};

/// One clan, the player's own or any other.
struct ClanData {
  static constexpr int kOpenForAll = 1, kByApplication = 2;  // of `entry_type`

  int id = 0;
  int level = 0, exp = 0, exp_next = 0, expProgress = 0;
  std::string name, about;
  int gold = 0;
  std::int64_t silver = 0;
  int avatar_id = 0;
  int count = 0;
  std::string hint;
  int hint_date = 0;
  int price = 0;
  int entry_type = 0;
  int created_time = 0;
  std::string language, clanRatingLocale;
  bool send_in_req = false;  // the player has applied
  std::vector<ClanBuilding> buildings;
  int countInTower = 0;
  ClanReward clanReward;
  bool userIsSlacker = false;  // the player sat out the last war, and has none of its bonuses
  int chestLevel = 0, diamond = 0;
  ClanChestReward chestReward;
  int towerBonus = 0;

  ClanData() = default;
  explicit ClanData(const JSONObject& json);

  bool entryOpened() const { return entry_type == kOpenForAll; }
  const ClanBuilding* GetBuildById(int buildingId) const;
  int chestArtId() const { return GetChestArtId(chestLevel); }
  static int GetChestArtId(int chestLevel);
};

/// A goal that one member takes on, and a second may help with.
struct ClanTaskData {
  struct TaskReward : RewardCommon {
    std::string diamondReward;  // in the server's words

    explicit TaskReward(const JSONObject& json = JSONObject::None());
  };

  int taskId = 0;
  int finish = 0, count = 0;
  std::string name;
  bool coolDown = false;  // it hasn't begun yet
  bool canTake = false, canRefuse = false, canReward = false;
  int userContribution = 0, helperContribution = 0;  // per cent
  ClanUser user, helper;
  int time = 0;  // its beginning while `coolDown`, else its end
  TaskReward reward1, reward2;

  ClanTaskData() = default;
  explicit ClanTaskData(const JSONObject& json);

  bool IsDone() const { return finish == count; }
  bool isUserFree() const { return user.user_id == 0; }
  bool isHelperFree() const { return helper.user_id == 0; }
  bool isNoUser() const { return isUserFree() && isHelperFree(); }
  bool isMyTask() const;
  bool isMyHelp() const;
  bool hasFreePlace() const { return isUserFree() || isHelperFree(); }
  bool isCoolDown() const { return coolDown; }
};

/// What one level of the clan's chest gives.
struct ClanChestLevel {
  int level = 0;
  int levelNeed = 0;  // of the clan
  int exp = 0;        // for each card
  std::string countCards;
  bool withBonus = false;  // a card may be upgraded:
  int countLevelUp = 0;    // 0 any, 1 a random one, else one of so many

  explicit ClanChestLevel(const JSONObject& json);
};

/// The tasks of a season, and the chest that they fill.
struct ClanSeason {
  std::vector<ClanTaskData> tasksList;
  std::vector<ClanChestLevel> chestsList;
  int finishTaskSeason = 0;

  ClanSeason() = default;
  explicit ClanSeason(const JSONObject& clan);
};
