/*
 * Turns the server's answer about quests and missions into plain data and fills the numbers into
 * their texts. The objects keep the texts as they came, with the places still in them, and fill a
 * copy whenever a description is asked for. The count of waiting mission rewards is worked out
 * once, while reading, and doesn't follow later changes.
 */
#include "pve/quests/QuestData.h"

#include "data/LeagueData.h"
#include "text/Counts.h"

using FormatStringTool::ToStringWithSpaces;

std::string FillQuestText(std::string text, std::string_view place, std::string_view value) {
  // The search goes on behind the inserted value, so a value that contains the place itself isn't
  // filled again. The place must not be empty, or the loop would never end.
  for (auto at = text.find(place); at != std::string::npos; at = text.find(place, at + value.size()))
    text.replace(at, place.size(), value);
  return text;
}

QuestData::QuestData(const JSONObject& json)
    : type_id(json.GetInt("typeId")),
      name(json.GetString("name")),
      quest_hint(json.GetString("hint")),
      progress_current(json.GetInt("count")),
      progress_goal(json.GetInt("finish")),
      used_id(json.GetInt("usedId")),
      used_id2(json.GetInt("usedId2")),
      target_card_id(json.GetInt("cardId")),
      received(json.GetBoolean("received")) {
  JSONObject reward = json.GetObject("reward");
  reward_gold = reward.GetInt("gold");
  reward_silver = reward.GetInt("silver");
  reward_exp = reward.GetInt("userExp");
  reward_keys = reward.GetInt("keys");
  reward_items = ReadList<ItemData::ShortData>(reward.GetArray("items"));
  reward_particles = ReadList<CardParticleData>(reward.GetArray("particles"));
}

std::string QuestData::Description() const {
  std::string text = FillQuestText(name, ":finish", ToStringWithSpaces(progress_goal));
  // The longer place has to go first, because ":usedId" is also the beginning of ":usedId2". The
  // other way round, a used_id of 3 would turn ":usedId2" into "32".
  text = FillQuestText(text, ":usedId2", ToStringWithSpaces(used_id2));
  return FillQuestText(text, ":usedId", ToStringWithSpaces(used_id));
}

MissionData::MissionData(const JSONObject& json)
    : id(json.GetInt("id")),
      name(json.GetString("name")),
      hint(json.GetString("hint")),
      progress(json.GetInt("count")),
      finish(json.GetInt("finish")),
      usedId(json.GetInt("usedId")),
      complete(json.GetBoolean("complete")),
      canChange(json.GetBoolean("canChange")),
      chooseList(ReadList<MissionData>(json.GetArray("choose"))) {}

std::string MissionData::Description() const {
  // The league's name is looked up only when the text has a place for it, since otherwise usedId
  // needn't be a league.
  return name.find(":league") == std::string::npos ? name : FillQuestText(name, ":league", LeagueData::GetName(usedId));
}

MissionsData::MissionsData(const JSONObject& json)
    : item_list(ReadList<MissionData>(json.GetArray("missions"))),
      completed(json.GetInt("completed")),
      completeReward(json.GetInt("completeReward")),
      timeEnd(json.GetInt("timeEnd")),
      particlesRewardCount(json.GetInt("particlesRewardCount")),
      boosterId(json.GetInt("boosterId")),
      booster(json.GetObject("booster")) {
  // A slot counts once, either when its mission is finished (3 of 3, but not 0 of 0) or when it is
  // empty and not complete, so that a mission can be chosen for it.
  for (const MissionData& slot : item_list)
    mission_rewards_count += (slot.progress == slot.finish && slot.progress != 0) || (slot.id == 0 && !slot.complete);
  // The full chest adds one more.
  mission_rewards_count += completed == completeReward;
}
