/*
 * Turns JSON into the clan's data: the clan itself, its rewards, its tasks and the levels of its
 * chest. Each constructor reads its own keys and passes nested objects and arrays on to the
 * constructors of the parts. The few methods here answer questions about the data once it is read,
 * and change nothing.
 */
#include "clan/ClanData.h"

#include <algorithm>

#include "data/Player.h"

ClanReward::ClanReward(const JSONObject& json)
    : RewardCommon(json), buildLevel(json.GetInt("buildLevel")), resource(json.GetInt("resource")) {}

ClanChestReward::ClanChestReward(const JSONObject& json)
    : RewardCommon(json),
      dropCardsUp(ReadList<DataPool::CardDataShort>(json.GetArray("dropCardsUp"))),
      chestLevel(json.GetInt("chestLevel")) {}

// Members are initialized in the order of their declaration, whatever the order here, so a new one
// belongs at the same place in both. Some keys differ from the names of their fields: `nextExp`
// fills `exp_next`, and `createdAt` fills `created_time`. `clanWarReward` is read twice, since
// `slacker` lies inside it but is kept in the clan, beside the reward.
ClanData::ClanData(const JSONObject& json)
    : id(json.GetInt("id")),
      level(json.GetInt("level")),
      exp(json.GetInt("exp")),
      exp_next(json.GetInt("nextExp")),
      expProgress(json.GetInt("expProgress")),
      name(json.GetString("name")),
      about(json.GetString("about")),
      gold(json.GetInt("gold")),
      silver(json.GetLong("silver")),
      avatar_id(json.GetInt("avatarId")),
      count(json.GetInt("count")),
      hint(json.GetString("hint")),
      hint_date(json.GetInt("hintDate")),
      price(json.GetInt("price")),
      entry_type(json.GetInt("entryType")),
      created_time(json.GetInt("createdAt")),
      language(json.GetString("language")),
      clanRatingLocale(json.GetString("clanRatingLocale")),
      send_in_req(json.GetBoolean("sendInReq")),
      buildings(ClanBuilding::ReadList(json.GetArray("clanBuilds"))),
      countInTower(json.GetInt("countInTower")),
      clanReward(json.GetObject("clanWarReward")),
      userIsSlacker(json.GetObject("clanWarReward").GetBoolean("slacker")),
      chestLevel(json.GetInt("chestLevel")),
      diamond(json.GetInt("diamond")),
      chestReward(json.GetObject("chestReward")),
      towerBonus(json.GetObject("tower").GetInt("bonus")) {}

// Null when the clan has no such building. The pointer leads into `buildings`, so it must not
// outlive this object or a change of that list.
const ClanBuilding* ClanData::GetBuildById(int buildingId) const {
  auto found = std::ranges::find(buildings, buildingId, &ClanBuilding::id);
  return found == buildings.end() ? nullptr : &*found;
}

// Levels up to 3 give picture 1, 4 to 6 give 2, 7 to 9 give 3, and from 10 on it is 4.
int ClanData::GetChestArtId(int chestLevel) {
  return chestLevel < 4 ? 1 : chestLevel < 7 ? 2 : chestLevel < 10 ? 3 : 4;
}

ClanTaskData::TaskReward::TaskReward(const JSONObject& json)
    : RewardCommon(json), diamondReward(json.GetString("diamondReward")) {}

ClanTaskData::ClanTaskData(const JSONObject& json)
    : taskId(json.GetInt("taskId")),
      finish(json.GetInt("finish")),
      count(json.GetInt("count")),
      name(json.GetString("name")),
      coolDown(json.GetBoolean("coolDown")),
      canTake(json.GetBoolean("canTake")),
      canRefuse(json.GetBoolean("canRefuse")),
      canReward(json.GetBoolean("canReward")),
      userContribution(json.GetInt("userContribution")),
      helperContribution(json.GetInt("helperContribution")),
      user(json.GetObject("user")),
      helper(json.GetObject("helper")),
      time(json.GetInt("time")),
      reward1(json.GetObject("reward1")),
      reward2(json.GetObject("reward2")) {}

// An empty place has the user id 0. Testing for that first keeps it from passing as the player's
// own while `Player::id` is 0 as well.
bool ClanTaskData::isMyTask() const { return !isUserFree() && user.user_id == Player::id; }
bool ClanTaskData::isMyHelp() const { return !isHelperFree() && helper.user_id == Player::id; }

// 0 is a meaningful value of `countLevelUp`, so whether there is a bonus at all is told by the
// presence of the key, not by its number.
ClanChestLevel::ClanChestLevel(const JSONObject& json)
    : level(json.GetInt("level")),
      levelNeed(json.GetInt("levelNeed")),
      exp(json.GetInt("exp")),
      countCards(json.GetString("countCards")),
      withBonus(json.ContainsKey("countLevelUp")),
      countLevelUp(json.GetInt("countLevelUp")) {}

// `chestRewards` lists what the levels of the chest give; the similar key `chestReward`, which
// `ClanData` reads, holds the one chest that waits to be opened.
ClanSeason::ClanSeason(const JSONObject& clan)
    : tasksList(ReadList<ClanTaskData>(clan.GetArray("tasks"))),
      chestsList(ReadList<ClanChestLevel>(clan.GetArray("chestRewards"))),
      finishTaskSeason(clan.GetInt("finishTaskSeason")) {}
