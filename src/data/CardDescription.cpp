/*
 * Builds the texts for a card's attack and skill, and keeps a table of tags by id. GetDescription
 * always gives the attack, and the skill only if there is a text for it. GetTag and GetTag2 read
 * parts of what InitTags stored.
 */
#include "data/CardDescription.h"

#include "base/Lines.h"
#include "base/Numbers.h"
#include "data/CardDataCollection.h"
#include "text/StringTools.h"

Hook<bool()> CardDescription::isFightShown;
std::map<int, std::string> CardDescription::tags;

std::array<std::optional<CardDescription>, 2> CardDescription::GetDescription(const CardData& card_data,
                                                                              int attack_type_id) {
  // Another card's id lends its range, attack type and text, but the text is still prepared with
  // card_data, the card being described.
  const CardData source = attack_type_id == 0 ? card_data : CardDataCollection::GetCard(attack_type_id, 0, 1, 0, 0);
  // Range 3 is ranged for attack types 1 and 2, range 2 for type 1 alone; all else is close.
  bool ranged = source.baseRange == 3 || (source.baseRange == 2 && source.attackType == 1);
  if (source.attackType != 1 && source.attackType != 2) ranged = false;
  CardDescription attack{ranged ? RangedAttack : CloseAttack,
                         StringTools::PrepareDescriptionString(source.descriptionAttack, card_data)};

  const std::string& skill = isFightShown() ? card_data.descriptionBattle : card_data.description;
  if (skill.empty()) return {attack, std::nullopt};
  return {attack, CardDescription{Skill, StringTools::PrepareDescriptionString(skill, card_data)}};
}

void CardDescription::InitTags(const std::string& text) {
  // The first text that yields tags wins; later calls change nothing until tags is cleared.
  if (!tags.empty()) return;
  // Parts 12, x and "a,b" store "a,b" under 12. Lines with fewer parts or without a number are
  // skipped, and a repeated id keeps its last line.
  for (const auto& parts : ReadTableLines(text, ':'))
    if (parts.size() >= 3)
      if (auto id = ParseInt(parts[0])) tags[*id] = parts[2];
}

namespace {

// From "a,b" part 0 is "a" and part 1 is "b"; an unknown id or a missing part gives an empty
// string.
std::string TagPart(int id, std::size_t part) {
  auto found = CardDescription::tags.find(id);
  if (found == CardDescription::tags.end()) return "";
  auto parts = Split(found->second, ',');
  return part < parts.size() ? std::string(parts[part]) : "";
}

}  // namespace

std::string CardDescription::GetTag(int id) { return TagPart(id, 0); }
std::string CardDescription::GetTag2(int id) { return TagPart(id, 1); }
