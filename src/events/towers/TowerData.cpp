/*
 * Turns the server's tower JSON into plain structs and derives texts and limits from them.
 * TowersData holds each tower by a shared pointer to const data, so a screen can keep its tower
 * while a newer answer replaces the list. GetPriceText also serves as a test: an empty string
 * means that nothing is left to do before opening.
 */
#include "events/towers/TowerData.h"

#include <algorithm>

#include "base/Format.h"
#include "data/PanelData.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/TimeTools.h"

namespace {

// The Russian forms for one task type, chosen by the remaining number. The type has to match
// Price::type exactly, or no words are found.
struct TaskWords {
  std::string_view type;
  const char *one, *few, *many;
};

constexpr TaskWords kTaskWords[] = {
    {"DAILY_TASK", "1 ежедневное задание", "2 ежедневных задания", "5 ежедневных заданий"},
    {"MISSION", "1 миссию", "2 миссии", "5 миссий"},
    {"CLAN_TASK", "1 клановое задание", "2 клановых задания", "5 клановых заданий"},
};

}  // namespace

// show is made from the object itself and not from one of its fields.
TowerData::Stats::Stats(const JSONObject& json)
    : appeals(json.GetInt("appeals")),
      moves(json.GetInt("moves")),
      kills(json.GetInt("kills")),
      rounds(json.GetInt("rounds")),
      show(json) {}

TowerData::TowerData(const JSONObject& json)
    : towerId(json.GetInt("towerId")),
      time(json.GetLong("time")),
      currentStage(json.GetInt("currentStage")),
      currentCountAppeal(json.GetInt("currentCountAppeal")),
      passedStage(json.GetInt("passedStage")),
      countTries(json.GetInt("countTries")),
      finished(json.GetBoolean("finished")),
      opened(json.GetBoolean("opened")) {
  for (const JSONObject& way : ReadList<JSONObject>(json.GetArray("prices")))
    prices.push_back({way.GetInt("price"), way.GetString("type"), way.GetInt("paymentUnit")});
  for (const JSONObject& stage : ReadList<JSONObject>(json.GetArray("stages")))
    stages.push_back({stage.GetInt("stage"), stage.GetInt("bossId"), RewardCommon(stage.GetObject("reward")),
                      stage.GetBoolean("rewarded")});
}

std::string TowerData::TowerName() const {
  if (towerId == 2) return Loc::Get("Башня Магов");
  return IsHardTower() ? Loc::Get("Огненная Цитадель") : Loc::Get("Смотровая Башня");
}

// A moment already past gives 0, not a negative count.
std::int64_t TowerData::SecondsLeft() const { return std::max<std::int64_t>(TimeTools::SecondsUntil(time), 0); }

std::string TowerData::GetPriceText() const {
  std::string text;
  for (const Price& way : prices) {
    const std::int64_t remaining = std::int64_t{way.price} - way.paymentUnit;
    // The ways are alternatives, so one that is exactly done drops the text gathered so far. With
    // 3 of 5 missions and 1 of 1 clan tasks done, the first pass writes about 2 missions and the
    // second returns an empty text.
    if (remaining == 0) return "";
    const TaskWords* words = std::ranges::find(kTaskWords, way.type, &TaskWords::type);
    if (remaining < 0 || words == std::end(kTaskWords)) continue;
    if (!text.empty()) text += " " + Loc::Get("или_c_пробелами") + " ";  // the tables keep no spaces around a text
    text += Format(
        StringTools::GetNumericSentense(remaining, Loc::Get(words->one), Loc::Get(words->few), Loc::Get(words->many)),
        FormatStringTool::ToStringWithSpaces(remaining));
  }
  return text;
}

// League numbers fall as a player rises: 20 counts as reached, 21 does not.
bool TowerData::NotEnoughLeague() { return PanelData::current.maxLeague > 20; }

TowersData::TowersData(const JSONObject& json)
    : backgroundId(json.GetInt("backgroundId")),
      currentInProgressTowerId(json.GetInt("currentInProgressTowerId")),
      currentInProgressStage(json.GetInt("currentInProgressStage")),
      available(json.GetBoolean("available")),
      startDate(json.GetLong("startDate")),
      endDate(json.GetLong("endDate")),
      nextDate(json.GetLong("nextDate")) {
  for (const JSONValue& tower : json.GetArray("towers"))
    towers.push_back(std::make_shared<TowerData>(JSONObject(tower)));
}

TowerPtr TowersData::GetTower(int id) const {
  auto found = std::ranges::find(towers, id, &TowerData::towerId);
  // An id that is not in the list gives nullptr, which the caller has to test.
  return found == towers.end() ? nullptr : *found;
}
