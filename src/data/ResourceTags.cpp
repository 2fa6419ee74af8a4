/*
 * Turns a resource tag into its localized name by searching a small fixed table.
 */
#include "data/ResourceTags.h"

#include "text/Loc.h"

std::string ResourceTags::GetNameOfResource(std::string_view tag) {
  static constexpr struct {
    std::string_view tag, term;
  } kNames[] = {
      {Gold, "Золото"},     {Silver, "Серебро"},     {Exp, "Опыт"},       {Diamond, "Алмазы"},
      {Pumpkin, "Тыквы"},   {Snowflake, "Снежинки"}, {Heart, "Сердечки"}, {Brave, "Храбрость"},
      {Heroism, "Героизм"}, {Keys, "Ключ"},          {Energy, "Энергия"}, {Ornament, "Игрушки"},
  };
  // The match is exact, including case: "keys" finds the term "Ключ", which `Loc::Get` then
  // translates, while "Keys" finds nothing.
  for (const auto& name : kNames)
    if (name.tag == tag) return Loc::Get(name.term);
  return "";
}
