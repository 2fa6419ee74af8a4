/*
 * Builds the record of a boss from the server's JSON, including its card lists and the items it
 * drops.
 */
#include "pve/exploration/BossData.h"

BossData::BossData(const JSONObject& json)
    : boss_id(json.GetInt("bossId")),
      name(json.GetString("name")),
      hint(json.GetString("hint")),
      helpers(ReadList<DataPool::CardDataShort>(json.GetArray("helpers"))),
      minion(json.GetBoolean("minion")),
      chapter(json.GetInt("chapter")),
      order(json.GetInt("order")),
      stars(json.GetInt("stars")),
      boss_card_id(json.GetInt("cardId")),
      finished(json.GetBoolean("finish")),
      cards(ReadList<DataPool::CardDataShort>(json.GetArray("cards"))),
      raidCardId(json.GetInt("raidCardId")),
      raidBonus(json.GetInt("raidBonus")),
      raidBonusAll(json.GetInt("raidBonusAll")),
      itemsDropBonus(json.GetFloat("itemsDropBonus")) {
  // Entries that aren't whole numbers are skipped and don't use up a place. The list 7, 7.5, "x",
  // 9 gives 7 and 9, and reading stops adding at kMostItems.
  for (const JSONValue& item : json.GetArray("items"))
    if (item.IsNumber() && item.AsNumber() == item.AsInt() && items.size() < kMostItems) items.push_back(item.AsInt());
}
