/*
 * Keeps the table of gem stages and turns gem numbers into names, colours and counted phrases.
 * SetGemStages has to run before the questions about stages and sizes mean anything, since they
 * search that table. The name tables hold translation keys that go through Loc, so callers get
 * text in the player's language. Numbers outside a table give an empty string or the first colour.
 */
#include "data/Gems.h"

#include <algorithm>

#include "base/Format.h"
#include "base/SafeMath.h"
#include "text/Counts.h"
#include "text/Loc.h"

const std::array<const char*, 6> Gems::gemNames = {"Алмаз", "Изумруд", "Сапфир", "Аметист", "Янтарь", "Рубин"};
const std::array<const char*, 4> Gems::gemTypes = {"_осколок", "Маленький", "Средний", "Большой"};
const std::array<Color, 6> Gems::gemsColors = {Color{165, 227, 244, 150}, Color{84, 234, 55, 150},
                                               Color{45, 94, 236, 150},   Color{144, 51, 225, 150},
                                               Color{234, 175, 48, 150},  Color{234, 21, 21, 150}};
std::vector<Gems::GemStage> Gems::gemStages;

Gems::GemStage::GemStage(const JSONObject& json)
    : stage(json.GetInt("stage")),
      silver(json.GetInt("silver")),
      oldSilver(json.GetInt("oldSilver")),
      time(json.GetInt("time")),
      mergeSilver(json.GetInt("mergeSilver")),
      mergeTime(json.GetInt("mergeTime")) {}

void Gems::SetGemStages(const JSONArray& array) { gemStages = ReadList<GemStage>(array); }

// Searches by the stage's own number, so the order of the table and gaps in it don't matter. The
// caller gets a copy.
std::optional<Gems::GemStage> Gems::GetStage(int stage) {
  auto found = std::ranges::find(gemStages, stage, &GemStage::stage);
  return found == gemStages.end() ? std::nullopt : std::optional(*found);
}

// An empty table gives 0, so until it is filled IsMaxStage holds for stage 0.
int Gems::GetMaxStage() {
  int highest = 0;
  for (const GemStage& stage : gemStages) highest = std::max(highest, stage.stage);
  return highest;
}

// The price of merging stands at the stage above: for size 2 it is read from stage 3. If that
// stage is absent or its price is 0, size 2 is the largest. A negative size is treated as 0.
bool Gems::IsMaxSize(int size) {
  auto next = GetStage(SafeAdd(std::max(size, 0), 1));
  return !next || next->mergeSilver == 0;
}

std::string Gems::GetGemName(int type) { return type >= 1 && type <= 6 ? Loc::Get(gemNames[type - 1]) : ""; }

// Counts from 1 for a shard, while GetGemFullName takes 0 for one.
std::string Gems::GetGemType(int quality) {
  return quality >= 1 && quality <= 4 ? Loc::Get(gemTypes[quality - 1]) : "";
}

std::string Gems::GetGemFullName(int type, int quality, bool newLine) {
  if (quality != 0) return quality >= 1 && quality <= 3 ? GetGemName(type) : "";
  std::string shard = Format(Loc::Get("Алмаз, осколок"), GetGemName(type), GetGemType(1));
  // Breaks the line at the last space only, so the final word moves to a second line.
  if (auto space = shard.rfind(' '); newLine && space != shard.npos) shard[space] = '\n';
  return shard;
}

// The colours stand in the order of gemNames, so a number from 1 to 6 picks the one of that kind.
Color Gems::GetGemColor(int quality) { return gemsColors[quality >= 1 && quality <= 6 ? quality - 1 : 0]; }

std::string Gems::GetGemNameWithCount(int type, int count) {
  // Keys for one, few and many, in the order in which they are unpacked below.
  static constexpr const char* kForms[6][3] = {
      {"Алмаз", "2 Алмаза", "5 Алмазов"},    {"Изумруд", "2 Изумруда", "5 Изумрудов"},
      {"Сапфир", "2 Сапфира", "5 Сапфиров"}, {"Аметист", "2 Аметиста", "5 Аметистов"},
      {"Янтарь", "2 Янтаря", "5 Янтарей"},   {"Рубин", "2 Рубина", "5 Рубинов"}};
  if (type < 1 || type > 6) return "";
  const auto& [one, few, many] = kForms[type - 1];
  std::string name = StringTools::GetProperNumeralString(count, Loc::Get(one), Loc::Get(few), Loc::Get(many));
  std::string number = FormatStringTool::ToStringWithSpaces(count);
  // The form for one is the plain name, and 21 takes that form too.
  if (count != 1 && name.find("{0}") == std::string::npos) return number + " " + name;
  // Puts the number where the text has {0}. For a count of 1 without a placeholder, the name stays
  // alone.
  return Format(name, number);
}

// The server's haveCount becomes stock; isUpgrading isn't read and stays false.
GemData::GemData(const JSONObject& json)
    : type(json.GetInt("type")),
      size(json.GetInt("size")),
      count(json.GetInt("count")),
      need(json.GetInt("need")),
      stock(json.GetInt("haveCount")),
      silverCost(json.GetInt("silverCost")) {}
