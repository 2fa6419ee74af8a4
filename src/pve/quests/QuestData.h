#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Json.h"
#include "data/CardParticleData.h"
#include "data/ItemData.h"
#include "reward/screen/TrophyData.h"
#include "shop/data/ShopData.h"

/// A daily task, or a quest of the story.
struct QuestData {
  int type_id = 0;
  std::string name, quest_hint;  // with places for the numbers below
  int progress_current = 0, progress_goal = 0;
  int used_id = 0, used_id2 = 0;  // a boss; a league
  int target_card_id = 0;
  bool received = false;
  int reward_gold = 0, reward_silver = 0, reward_exp = 0, reward_keys = 0;
  std::vector<ItemData::ShortData> reward_items;
  std::vector<CardParticleData> reward_particles;

  QuestData() = default;
  explicit QuestData(const JSONObject& json);

  bool can_complete() const { return progress_current >= progress_goal; }
  /// With its numbers filled in.
  std::string Description() const;
};

/// The tasks of one tab, and how far the player is with them as a whole.
struct QuestList {
  std::vector<QuestData> quests;
  int progress_current = 0, progress_max = 0;
  int quest_rewards_count = 0;  // that wait
  int task_factor = 0;          // of today's daily rewards
  std::optional<TrophyData> trophy;
};

/// One of the three slots for missions, or a mission that is offered for it.
struct MissionData {
  int id = 0;  // 0: the slot is empty
  int slotId = 0;
  std::string name, hint;
  int progress = 0, finish = 0;
  int usedId = 0;         // a league
  bool complete = false;  // its reward was taken
  bool canChange = false;
  std::vector<MissionData> chooseList;

  MissionData() = default;
  explicit MissionData(const JSONObject& json);

  std::string Description() const;
};

/// The slots, and the chest that finished missions fill.
struct MissionsData {
  std::vector<MissionData> item_list;
  int completed = 0, completeReward = 0;
  int timeEnd = 0;  // seconds until new ones come
  int mission_rewards_count = 0;
  int particlesRewardCount = 0;
  int boosterId = 0;
  BusterInfo booster;

  MissionsData() = default;
  explicit MissionsData(const JSONObject& json);
};

/// Every `place` in the text becomes `value`.
std::string FillQuestText(std::string text, std::string_view place, std::string_view value);
