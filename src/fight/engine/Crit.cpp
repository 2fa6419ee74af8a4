/*
 * Turns a kind of critical into what the player sees: its name, description, icon, colour and
 * floating text style. The looks come from a constant table, the strengths from a catalogue that
 * SetCritInfo has to fill before descriptions can show real numbers. For a card, the fight
 * definitions first give the kind for its id, and that kind then selects the look. An unknown kind
 * gets a plain look and zero values, not an error.
 */
#include "fight/engine/Crit.h"

#include <map>
#include <vector>

#include <fmt/format.h>

#include "base/Format.h"
#include "base/Utf8.h"
#include "fight/engine/FightDefinitions.h"
#include "text/Emphasis.h"
#include "text/Loc.h"

namespace {

std::map<std::string, std::vector<Crit::CriticalValues>, std::less<>> catalogue;

/// How players see a kind of critical.
struct Look {
  // The Russian texts double as keys for Loc::Get, so rewording one changes which translation is
  // asked for. An empty text means that there is nothing to show.
  std::string_view kind, name, phrase, now, later, tag;
  std::int32_t icon;
  std::array<std::uint8_t, 4> color;
  bool adds;  // its number is added to something
};

constexpr Look Looks[] = {
    {Crit::DAMAGE,
     "Крит",
     "нанести дополнительный урон",
     "Шанс 0 на 1 к текущей атаке",
     "Даст шанс 0 на 1 к текущей атаке",
     "TEXT_VALUE_DAMAGE_CRIT",
     0,
     {255, 0, 0, 255},
     true},
    {Crit::RESIST,
     "Броня",
     "блокировать часть урона",
     "Шанс 0 уменьшить входящий урон на 1",
     "Даст шанс 0 уменьшить урон на 1",
     "TEXT_VALUE_BLOCK",
     1,
     {0, 85, 255, 255},
     false},
    {Crit::HEAL,
     "Крит",
     "на дополнительное лечение",
     "Шанс 0 на 1 к лечению",
     "Даст шанс 0 на 1 к лечению",
     "TEXT_VALUE_HEAL_CRIT",
     2,
     {10, 255, 0, 255},
     true},
    {Crit::MIRROR,
     "Отражение",
     "отразить часть урона в противника",
     "Шанс 0 на отражение 1 урона",
     "Даст шанс 0 на отражение 1 урона",
     "TEXT_VALUE_DAMAGE_CRIT",
     3,
     {255, 0, 0, 255},
     false},
    {Crit::EVASION, "Отражение", "", "", "", "TEXT_VALUE_BLOCK", 0, {0, 85, 255, 255}, false},
};
// Icon 0 is also that of damage, so the number alone doesn't reveal an unknown kind.
constexpr Look Plain = {"", "", "", "", "", "", 0, {255, 255, 255, 255}, false};

const Look& LookOf(std::string_view kind) {
  for (const Look& look : Looks)
    if (look.kind == kind) return look;
  return Plain;
}

std::string Text(std::string_view key) { return key.empty() ? "" : Loc::Get(key); }

// The closing code is added even when no colour opened the text: "FF0000" and "15%" give
// "[FF0000]15%[FFFFFF]".
std::string Colored(const std::string& color, const std::string& text) {
  return (color.empty() ? "" : "[" + color + "]") + text + "[FFFFFF]";
}

}  // namespace

void Crit::SetCritInfo(const JSONObject& json) {
  catalogue.clear();
  for (const JSONMember& kind : json) {
    auto& values = catalogue[kind.key];
    for (const JSONValue& element : json.GetArray(kind.key)) {
      JSONObject entry(element);
      // The definitions call the evolution stage "level" and the value "bonus".
      values.push_back({entry.GetInt("level"), entry.GetInt("bonus"), entry.GetNumber("chance")});
    }
  }
}

Crit::CriticalValues Crit::GetCritInfo(std::string_view criticalType, std::int32_t evolution) {
  // If a stage is listed twice, its first entry counts.
  if (auto kind = catalogue.find(criticalType); kind != catalogue.end())
    for (const CriticalValues& values : kind->second)
      if (values.evolution == evolution) return values;
  return {};
}

std::string Crit::GetCritDescription(const Owned& data, bool in_future, const DescriptionParams& param) {
  const std::string kind = FightDefinitions::Source().GetCriticalType(data.id);
  const Look& look = LookOf(kind);
  // Evasion has a name but no description, so it ends here like an unknown kind.
  if (look.now.empty()) return "";
  const CriticalValues values = GetCritInfo(kind, data.evolution);
  const bool boosted = data.critK >= 1;
  // critK multiplies the chance: 15 with a critK of 2 shows 30%, while a critK of 0 leaves it at
  // 15%.
  const double chance = values.critChance * (boosted ? data.critK : 1);
  // The caller's colour goes before the gain colour, which marks a boosted chance.
  const std::string chanceColor = !param.chanceColor.empty() ? param.chanceColor
                                  : boosted                  ? std::string(Emphasis::kGain)
                                                             : "";
  return Format(Loc::Get(in_future ? look.later : look.now), Colored(chanceColor, fmt::format("{}%", chance)),
                Colored(param.valueColor, fmt::format("{}{}", look.adds ? "+" : "", values.critValue)));
}

std::string Crit::GetSimpleCritDescription(std::int32_t cardId) {
  return Text(LookOf(FightDefinitions::Source().GetCriticalType(cardId)).phrase);
}

std::string Crit::GetCritName(std::string_view criticalType) {
  const Look& look = LookOf(criticalType);
  return look.name.empty() ? "" : utf8text::Upper(Loc::Get(look.name)) + "!";
}

std::int32_t Crit::GetCritIcon(const Owned& data) {
  return LookOf(FightDefinitions::Source().GetCriticalType(data.id)).icon;
}

std::string Crit::GetFloatingTextTag(std::string_view criticalType) { return std::string(LookOf(criticalType).tag); }

std::array<std::uint8_t, 4> Crit::GetCritTextColor(std::string_view criticalType) { return LookOf(criticalType).color; }
