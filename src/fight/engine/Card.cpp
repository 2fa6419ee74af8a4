/*
 * Builds cards from their definitions and the fighting cards from those, and lets one fighting
 * card play as another. The texts lie in a shared object that isn't changed once made, so copies
 * of a card are cheap. A fighting card remembers the ability and number of targets it began with,
 * which setCard needs to tell what a card was from what it became. Another card's role is kept as
 * a pointer to it, so the lifetime of that card matters.
 */
#include "fight/engine/Card.h"

#include <string_view>

#include <fmt/format.h>

#include "fight/engine/Spell.h"

namespace {

// Capitalised, where fmt would write a bool in small letters.
const char* Word(bool value) { return value ? "True" : "False"; }

}  // namespace

// One empty object for all cards without texts, made on the first call.
const std::shared_ptr<const CardTexts>& Card::NoTexts() {
  static const auto none = std::make_shared<const CardTexts>();
  return none;
}

// The words for ability, critical and filter are turned into numbers here, once, so that the rules
// never compare text. Inside the parentheses of the initialisers and in the body, a name such as
// castType means the parameter, not the field.
Card::Card(std::int32_t cardId, std::string name, std::int32_t baseHealth, std::int32_t baseAttack,
           std::int32_t baseRange, std::int32_t attackType, std::int32_t targetsCount, std::string description,
           std::string descriptionBattle, std::string descriptionAttack, std::int32_t quality, bool canCast,
           std::int32_t castTargetsCount, std::int32_t castMaxTimes, std::int32_t castPower, std::int32_t castSubPower,
           std::string_view castType, std::string_view filter, std::int32_t startHealth, std::int32_t startAttack,
           std::int32_t startPower, std::int32_t sort, std::int32_t place, double aiPriority, std::int32_t particles,
           std::string_view criticalType)
    : castType(AbilityOf(castType)),
      criticalType(AbilityOf(criticalType)),
      filter(AbilityOf(filter)),
      canCast(canCast),
      definitionQuality(quality),
      place(place),
      particles(particles),
      texts(std::make_shared<const CardTexts>(CardTexts{std::move(name), std::move(description),
                                                        std::move(descriptionBattle), std::move(descriptionAttack)})) {
  setCardId(cardId);
  setBaseHealth(baseHealth);
  setBaseAttack(baseAttack);
  setBaseRange(baseRange);
  setAttackType(attackType);
  setTargetsCount(targetsCount);
  setCastTargetsCount(castTargetsCount);
  setCastMaxTimes(castMaxTimes);
  setCastPower(castPower);
  setCastSubPower(castSubPower);
  setStartHealth(startHealth);
  setStartAttack(startAttack);
  setStartPower(startPower);
  setSort(sort);
  setAiPriority(aiPriority);
}

// Other cards may hold the same texts, so a changed copy takes their place for this card alone.
// The setters below do likewise.
void Card::setName(std::string text) {
  CardTexts changed = *texts;
  changed.name = std::move(text);
  texts = std::make_shared<const CardTexts>(std::move(changed));
}

void Card::setDescription(std::string text) {
  CardTexts changed = *texts;
  changed.description = std::move(text);
  texts = std::make_shared<const CardTexts>(std::move(changed));
}

void Card::setDescriptionBattle(std::string text) {
  CardTexts changed = *texts;
  changed.descriptionBattle = std::move(text);
  texts = std::make_shared<const CardTexts>(std::move(changed));
}

std::string Card::ToString() const {
  return fmt::format(
      "Card{{cardId={}, name='{}', baseHealth={}, baseAttack={}, baseRange={}, attackType={}, targetsCount={}, "
      "description='{}', quality={}, canCast={}, castType='{}', castPower={}, castSubPower={}, filter='{}'}}",
      getCardId(), getName(), getBaseHealth(), getBaseAttack(), getBaseRange(), getAttackType(), getTargetsCount(),
      getDescription(), definitionQuality, Word(canCast), getCastType(), getCastPower(), getCastSubPower(),
      getFilter());
}

UserPvpCard::UserPvpCard(const Card& card, std::int64_t exp, std::int64_t userId) : Card(card) {
  setExp(exp);
  setUserId(userId);
  // Noted at the start, before the battle can change either value; setCard relies on both.
  castTypeOri = ability();
  targetsCountOri = getTargetsCount();
}

// Takes attack, health and power as the caller gives them.
UserPvpCard::UserPvpCard(const Card& card, std::int32_t level, std::int64_t userId, std::int32_t attack,
                         std::int32_t health, std::int32_t power, std::int32_t position)
    : Card(card) {
  setLevel(level);
  setUserId(userId);
  castTypeOri = ability();
  targetsCountOri = getTargetsCount();
  setPosition(position);
  setAttack(attack);
  setHealth(health);
  setPower(power);
}

// Freezes a card, or a spell, as it stands now. The values are read through this object's getters,
// not the copy's, whose spell flag is already off. What the card has at this moment becomes the
// original state of the copy, and marks that belong to the running move, with the pointer to the
// killer, are cleared.
UserPvpCard UserPvpCard::Snapshot() const {
  UserPvpCard copy = *this;
  copy.spell = false;
  copy.Card::setCanCast(isCanCast());
  copy.Card::setQuality(getQuality());
  copy.health = getHealth();
  copy.attack = getAttack();
  copy.power = getPower();
  copy.attackOri = getAttackOri();
  copy.castTypeOri = ability();
  copy.targetsCountOri = getTargetsCount();

  copy.setChangeCardId(0);
  copy.setHidePower(false);
  copy.setCanSee(false);
  copy.setCardKiller(nullptr);
  copy.setSelfAttacked(false);
  copy.setCrit(false);
  copy.setCritStepAdv(0);
  copy.setCritK(0);
  return copy;
}

// Makes this card play as another: ability, cast numbers, filter and power change, while health
// and position stay. It stores the address of the other card, which therefore has to outlive this
// role; for a temporary one use TakeOver.
void UserPvpCard::setCard(const UserPvpCard& card) {
  setCountCast(0);
  setCanCast(card.isCanCast());
  setCastMaxTimes(card.getCastMaxTimes());
  setCastPower(card.getCastPower());
  setCastSubPower(card.getCastSubPower());
  setCastTargetsCount(card.getCastTargetsCount());
  setReferenceCard(&card);
  // By its original ability a changer would only hand on the wish to change, so its present one
  // counts. With IncreaseTargetsCount the number of targets has grown during play, and the copy
  // starts from the original number.
  if (card.castTypeOri == Ability::ChangeAfterKill || card.castTypeOri == Ability::ChangeAfterKillSelf) {
    // A changer hands on what it has become.
    setTargetsCount(card.Is(Ability::IncreaseTargetsCount) ? card.targetsCountOri : card.getTargetsCount());
    setCastType(card.ability());
  } else {
    // Other cards hand on what they began with, not what they gained in battle.
    setCastType(card.castTypeOri);
    setTargetsCount(card.targetsCountOri);
  }
  filter = card.filter;
  // The original power, without what was added during the fight.
  setPower(card.getPowerOri());
  // Keeps the last appearance through a chain: copying card 12, which already shows as 30, gives
  // 30.
  setChangeCardId(card.getChangeCardId() != 0 ? card.getChangeCardId() : card.getCardId());
  if (card.Is(Ability::AttackTarget)) setAttack(card.getAttack());
}

// The card is moved into shared storage first, so the address that setCard stores stays valid
// after this call.
void UserPvpCard::TakeOver(UserPvpCard card) { setCard(Keep(std::move(card))); }

// Copies of this card share the kept one, so their pointers stay good too. A new call lets go of
// the former one, and a reference returned earlier is then valid only while some copy still holds
// it.
const UserPvpCard& UserPvpCard::Keep(UserPvpCard reference) {
  keptReference = std::make_shared<const UserPvpCard>(std::move(reference));
  setReferenceCard(keptReference.get());
  return *keptReference;
}

// Follows the references back to the card that began as ResSkeleton. After ten steps it stops, so
// cards that refer to each other can't hold it forever. If there is none, the last card reached is
// returned, which can be this one, so the caller can't take the ability for granted.
const UserPvpCard& UserPvpCard::Necromancer() const {
  const UserPvpCard* source = this;
  for (int i = 0; i < 10 && source->getReferenceCard() && source->abilityOri() != Ability::ResSkeleton; ++i)
    source = source->getReferenceCard();
  return *source;
}

std::string UserPvpCard::ToString() const {
  const std::string blanks(16, ' ');
  std::string text = "{\"UserPvpCard\":{";
  int entries = 0;
  // Each entry leaves its value's quote open; the next one closes it with the comma, and the last
  // is closed at the return. The first two entries get 16 blanks, the later ones 17.
  auto add = [&](const char* key, const auto& value) {
    if (entries > 0) text += "\",";
    text += blanks;
    if (entries > 1) text += ' ';
    text += fmt::format("\t\t\"{}\":\"{}", key, value);
    ++entries;
  };
  add("cardId", getCardId());
  add("exp", getExp());
  add("level", getLevel());
  add("currentHealth", getCurrentHealth());
  // Health, attack and power are printed as stored, whereas Snapshot asks the getters.
  add("health", health);
  add("attack", attack);
  add("power", power);
  add("healthOri", getHealthOri());
  add("attackOri", attackOri);
  add("powerOri", getPowerOri());
  add("position", getPosition());
  add("dead", Word(dead));
  add("canMove", Word(isCanMove()));
  add("moved", Word(isMoved()));
  add("userId", getUserId());
  add("hidden", Word(isHidden()));
  add("countCast", getCountCast());
  add("damage", getDamage());
  add("shield", Word(isShield()));
  add("changeCardId", getChangeCardId());
  add("hidePower", Word(isHidePower()));
  add("canSee", Word(isCanSee()));
  add("stunned", Word(isStunned()));
  add("selfAttacked", Word(isSelfAttacked()));
  add("gold", Word(gold));
  return text + "\"}}";
}
