/*
 * Writes the description of a spell from its numbers, in the player's language. The 0 and 1 in the
 * texts mark where the first and second value go; Loc::Get() finds the text and Format() fills it
 * in. Spell 24 has its sentence put together from its target counts, while the others take theirs
 * from the table by id. Descriptions for a tier of the spell book go the same two ways, without a
 * mana line.
 */
#include <array>

#include "base/Format.h"
#include "fight/engine/Spell.h"
#include "text/Loc.h"

namespace {

/// By spell id; the first is for a spell that nobody has described.
constexpr std::array<std::string_view, 25> Descriptions = {
    "Неизвестное заклинание",
    "Наносит 0 урона выбранной любой карте",
    "Наносит 0 урона случайной карте врага",
    "Наносит 0 урона 2 выбранным вражеским картам",
    "Исцеляет на 0 все свои карты",
    "Исцеляет на 0 две свои карты",
    "Исцеляет на 0 свою случайную карту",
    "Наносит 0 урона 2 случайным вражеским картам",
    "Исцеляет на 0 две свои случайные карты",
    "Исцеляет на 0 любую выбранную карту",
    "Оглушает карту врага",
    "Вешает щит союзной карте",
    "Наносит 0 урона случайно распределяемого между картами врага",
    "Наносит 0 урона случайно распределяемого между всеми картами",
    "Сжигает 0 маны врагу",
    "Меняет 2 карты врага местами",
    "Меняет атаку и здоровье вражеской карты местами",
    "Меняет 2 свои карты местами",
    "Меняет атаку и здоровье своей карты местами",
    "Жертвует свое существо и наносит половину его урона всем противникам",
    "Увеличивает вероятность критического удара у карты в 2 раза до конца боя",
    "Восстанавливает 0 здоровья случайно распределенного между дружественных карт",
    "Наносит 0 урона случайной карте врага, в 2 раза больше урона по скрытым картам",
    "Уничтожает дружественную карту и призывает случайную на ее место",
    "",  // 24 makes its own, see below
};

constexpr std::int32_t Upgradable = 24;  // it grows with every use, so its text is made from its numbers

// The table is indexed by id without a further check, so ids below 0 or above 24 have to be
// stopped here.
bool IsDescribed(std::int32_t id) { return id >= 0 && id < static_cast<std::int32_t>(Descriptions.size()); }

std::string WithMana(const std::string& text, const UserPvpSpell& spell, bool withManaCost) {
  return withManaCost ? text + "\n" + Format(Loc::Get("Стоимость: 0 маны"), spell.getMana()) : text;
}

}  // namespace

std::string SpellInfo::GetSpellDescription(const UserPvpSpell* spell, bool withManaCost) {
  // Has to come before the table is used, since the text of this spell is not taken from there.
  if (spell && spell->getCardId() == Upgradable) return GetUpgradableSpellDescription(*spell, withManaCost);
  if (!spell || !IsDescribed(spell->getCardId())) return Loc::Get(Descriptions[0]);
  // Attack is the number shown if there is any, otherwise power. With a sub power it becomes a
  // range: power 3 and sub power 5 give "3-5".
  std::string value =
      spell->getAttack() > 0 ? fmt::format("{}", spell->getAttack()) : std::to_string(spell->getPower());
  if (spell->getCastSubPower() > 0) value += fmt::format("-{}", spell->getCastSubPower());
  return WithMana(Format(Loc::Get(Descriptions[spell->getCardId()]), value), *spell, withManaCost);
}

std::string SpellInfo::GetUpgradableSpellDescription(const UserPvpSpell& spell, bool withManaCost) {
  const std::int32_t targets = spell.getTargetsCount(), random = spell.getTargetsRandom();
  // One target, two or three, and from four on the whole board, as a side has four places. Only
  // the middle text uses the second value.
  std::string text = Format(Loc::Get(targets <= 1   ? "Наносит 0 урона выбранной вражеской карте"
                                     : targets <= 3 ? "Наносит 0 урона 1 выбранным вражеским картам"
                                                    : "Наносит 0 урона всем вражеским картам"),
                            spell.getAttack(), targets);
  // Random hits are added as a second phrase with the same attack, so 2 targets and 1 random one
  // give both parts.
  if (random > 0)
    text += " " + Format(Loc::Get(random == 1 ? "и дополнительно 0 урона случайной вражеской карте"
                                              : "и дополнительно 0 урона 1 случайным вражеским картам"),
                         spell.getAttack(), random);
  return WithMana(text, spell, withManaCost);
}

std::string SpellInfo::TierDescription(std::int32_t spellId, std::int32_t value, std::int32_t targets) {
  if (spellId == Upgradable) {
    // A temporary spell carries the tier's value, so that the wording stays the same as in a
    // fight. Its random targets stay at 0, which leaves out the second phrase.
    UserPvpSpell unused;
    unused.setAttack(value);
    unused.setTargetsCount(targets);
    return GetUpgradableSpellDescription(unused, false);
  }
  if (!IsDescribed(spellId)) return Loc::Get(Descriptions[0]);
  // A missing definition arrives as id 0 and so gets the text for unknown spells.
  return Format(Loc::Get(Descriptions[spellId]), value);
}
