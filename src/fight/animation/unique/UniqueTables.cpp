/*
 * Picks the strike for an entry by the id of its card or spell and queues it, or answers false
 * when there is none. A card that copies goes to CopyAttack; any other is offered to the shots,
 * the melee table and the sequences in turn, until one accepts. Strikes on several targets pass
 * through OnceForGroup, so that the group is queued once and not again for each entry. Some
 * choices depend on the deaths and changes noted from the log, which must therefore be up to date
 * before an entry comes here.
 */
#include <algorithm>

#include "base/Random.h"
#include "data/CardDescription.h"
#include "fight/animation/CardIds.h"
#include "fight/animation/unique/FightAnimationsUniqueList.h"

// Which card and which spell plays what. A card that isn't here kicks, or shoots what `card_tags.txt` gives it.

namespace {

using Melee = FightAnimationsUniqueList::Melee;

// The first row that lists a card wins, so an id belongs in one row. Fields left out keep the
// defaults of Melee: the row of card 6 swings with side 1 and waits 0.4 s and 0.6 s.
const struct MeleeRow {
  std::vector<int> cards;
  Melee blow;
} kMelee[] = {
    {{1, 32, 60, 65, 69, 81, 91}, {"HARD_SPEAR", "ENCHANT_SLASH_WEAPON"}},
    {{4}, {.attackType = "HARD_TREANT_FIST", .attackDelay = 0.5f, .delay = 0.5f}},
    {{6}, {"HARD_BEAR_FIST"}},
    {{11, 23, 28, 80}, {"HARD_HAMMER"}},
    {{15}, {"HARD_KATANA"}},
    {{19}, {"HARD_CHAIN", "ENCHANT_SLASH_FOR_SWORD"}},
    {{30, 37}, {"HARD_CUDGEL"}},
    {{40, 49, 84}, {"HARD_SWORD", "ENCHANT_SLASH_FOR_SWORD"}},
    {{41, 85}, {"HARD_IRON_FIST"}},
    {{42}, {"HARD_CROSS"}},
    {{62}, {"HARD_POLE"}},
    {{17, 22, 55, 57}, {.attackType = "HARD_CLAWS", .side = -1}},
    {{36}, {.attackType = "HARD_TWO_HANDED_AXE", .side = -1}},
    {{44}, {.attackType = "HARD_TWO_HANDED_AXE", .side = -1, .attackDelay = 0.5f}},
    {{45, 86}, {.attackType = "HARD_AXE", .side = -1}},
    {{46}, {"HARD_SHADOW_KNIFE", "ENCHANT_SLASH_REVERSE", -1}},
    {{48}, {.attackType = "HARD_CLAWS", .side = -1, .soundSwing = 0}},
};

}  // namespace

bool FightAnimationsUniqueList::ChooseUniqueAnimationFromFightCard(const FightEntry& l) {
  int id = l.ac->ID();
  // Returns whatever the answer, so a copier's own id is not looked up in the tables below.
  if (CardIds::Copies(id)) return CopyAttack(l);
  // The order matters, as each call queues steps when it accepts. Cards 41 and 85 are in both of
  // the first two: alive they are refused as shots and go on to their iron fist.
  return ChooseShot(l, id, CardDescription::GetTag(id)) || ChooseMelee(l) || ChooseSequence(l);
}

bool FightAnimationsUniqueList::CopyAttack(const FightEntry& l) {
  // Tested again because this method is public and can be called without the check above.
  if (!CardIds::Copies(l.ac->ID())) return false;
  // A unique id of 1 or more wins over the log. With neither, the result is 0, which ends in the
  // default case and is refused by ChooseShot.
  int copied = l.ac->GetUniqueId() >= 1 ? l.ac->GetUniqueId() : GetOtherBehaviour(l.entry);
  switch (copied) {
      // clang-format off
    case 7: case 8: case 12: case 18: case 25: case 29: case 50: case 71: case 73: case 74:
      // ChooseShot has no case for these ids and would refuse them, so the shot is queued here
      // with the default delays.
      SingleShot(l, {CardDescription::GetTag(copied)});
      return true;
    case 31: case 93: return ChooseShot(l, copied, "");  // with the copier's own shot
    case 2: case 70: case 92: return ChooseShot(l, copied, "FURY_RANGE");
    case 53: return ChooseShot(l, copied, "VENOM_ATTACK_RANGE");
    case 9: case 75: return ChooseShot(l, copied, "GOLEM_RANGE");
    case 24: return ChooseShot(l, copied, "MAGIC_BULLET");
    // A copier that is alive is refused. A dead one gets ROCKET_RANGE, because ChooseShot makes
    // the same test, so the tag passed here goes unused.
    case 68: return GetDeadState(l.entry.fromUserId, l.entry.from) && ChooseShot(l, copied, "");
    // ChooseShot does have cases for these two; copies are kept from them.
    case 66: case 72: return false;
    // The melee table is not asked for copies: a copied 4, for example, gives false.
    default: return ChooseShot(l, copied, CardDescription::GetTag(copied));
      // clang-format on
  }
}

bool FightAnimationsUniqueList::ChooseShot(const FightEntry& l, int id, const std::string& tag) {
  // This is the attacker's place, not the target's: the log may already hold its death while its
  // strike is still to be shown.
  bool isDead = GetDeadState(l.entry.fromUserId, l.entry.from);
  switch (id) {
      // clang-format off
    case 3: case 16: case 43: case 56: case 78: SingleShot(l, {tag}); break;
    case 27: SingleShot(l, {.tag = tag, .attackDelay = 0.3f, .startOffset = {60, 0}}); break;
    case 39: SingleShot(l, {tag, 0.6f, 0.6f}); break;
    case 68: SingleShot(l, isDead ? Shot{"ROCKET_RANGE"} : Shot{tag, 0.8f}); break;
    case 93: SingleShot(l, {l.tc->Friendly() ? "ANTIDOTE_VIAL_RANGE" : tag, 0.6f}); break;
    case 31:
      // At full health it fires three small shots; at 7 of 10 it fires a single one with its own
      // tag.
      if (l.ac->Health() < l.ac->HealthMax()) SingleShot(l, {tag});
      else TripleShot(l, {"MAGIC_RANGE_SMALL", 0.2f});
      break;
    case 5: case 33: case 34: case 72: case 82: TripleShot(l, {tag, 0.2f}); break;
    case 54: TripleShot(l, {tag, 0.1f}); break;
    case 38: case 83: DoubleShot(l, {tag, {-80, 0}, {80, 0}, 0.2f, 0.5f}); break;
    case 13: DoubleShot(l, {tag, {-80, -100}, {80, 0}, 0, 0.8f}); break;

    case 2: case 53: case 66: case 70:
      // The lambda captures by reference, so OnceForGroup has to call it before returning and must
      // not keep it. The same goes for the cases below.
      return OnceForGroup(l, [&](const Group& all) { ShootFastToDifferentAnimation(all, tag, 0, 0.4f); });
    case 9: case 75: return OnceForGroup(l, [&](const Group& all) { ShootToAllAnimation(all, tag, 1.2f); });
    case 41: case 85:
      // A false for the living lets ChooseMelee have them.
      return isDead && OnceForGroup(l, [&](const Group& all) { ShootToAllAnimation(all, "ENGINEER_RANGE", 0.5f); });
    case 24: return OnceForGroup(l, [&](const Group& all) { ShootBurstToDifferentAnimation(all, tag); });
    case 92: return OnceForGroup(l, [&](const Group& all) { SingleShotAndAOEAnimation(all, tag, "", 0.5f, 0.5f, 0.5f); });
    default: return false;
      // clang-format on
  }
  return true;
}

bool FightAnimationsUniqueList::ChooseMelee(const FightEntry& l) {
  int id = l.ac->ID();
  auto row = std::ranges::find_if(kMelee, [id](const MeleeRow& one) { return std::ranges::count(one.cards, id) > 0; });
  if (row == std::end(kMelee)) return false;
  // A copy, since the table is shared by all strikes and the sounds may be changed for this one.
  Melee blow = row->blow;
  if (l.entry.act == GameManager::ACTION_KILL) {
    // A kill that the attack value doesn't account for: attack 3 against health 5 counts, 5
    // against 5 doesn't.
    bool executes = id == CardIds::Executioner && l.ac->Attack() < l.tc->Health();
    if (executes) blow.soundHit = blow.soundSwing = 0;
    if (executes || id == CardIds::Ghoul || id == CardIds::Butcher) l.Enchant("ENCHANT_SKULL");  // an omen: at once
  }
  MeleeAttack(l, blow);
  return true;
}

bool FightAnimationsUniqueList::ChooseSequence(const FightEntry& l) {
  switch (l.ac->ID()) {
      // clang-format off
    case 20: case 21: case 47: Swoop(l); break;
    case 52: case 59: Sting(l); break;
    case 51: LastSword(l); break;
    case 67: Condemn(l); break;
    case 35: case 90: MirrorStrike(l); break;
    case 10: case 76: return OnceForGroup(l, [&](const Group& all) { TwoKnives(all); });
    case 14: case 77: return OnceForGroup(l, [&](const Group& all) { SlashToFewAnimation(all); });
    default: return false;
      // clang-format on
  }
  return true;
}

bool FightAnimationsUniqueList::ChooseUniqueAnimationFromSpellCard(const FightEntry& l) {
  // Drops the answer of OnceForGroup, so spells 3, 5 and 7 come out as handled for each entry of
  // the group.
  auto enchantAll = [&](const char* tag, float delay, bool reparent) {
    OnceForGroup(l, [&](const Group& all) { MassEnchantAnimation(all, tag, delay, reparent); });
  };
  // Drawn anew for each entry, so bolts don't all end at the same spot. Draws of 5 and 15 give an
  // offset of -15 and 5.
  auto stray = [] { return Vec2{Random::Below(40) - 20.f, Random::Below(20) - 10.f}; };
  // AddUniqueAnimationForCard has already turned away entries without a target card.
  Object& target = l.tc->CurrentTransform();
  switch (l.ac->Spell_ID()) {
    case 1: SingleShot(l, {"SPELL_FIREBALL_RANGE"}); break;
    // Starts from a point offset from the target, not from the caster.
    case 2: SingleShot(l, {.tag = "SPELL_ASTEROID_RANGE", .startOffset = {400, 200}, .from = target}); break;
    case 3: enchantAll("ENCHANT_SPELL_INFERNO", 1, true); break;
    case 4:
      return OnceForGroup(l, [&](const Group& all) {
        MassHealingAnimation(all, "ENCHANT_SPELL_RAIN", "ENCHANT_SPELL_HEALING_WATER", 1.8f, 0.5f);
      });
    case 5: enchantAll("ENCHANT_SPELL_BIG_HEALING", 0.8f, false); break;
    case 6: EnchantTarget(l, "ENCHANT_SPELL_PRAY", false, 0.8f, 0.2f); break;
    case 7: enchantAll("ENCHANT_SPELL_BURN", 1, true); break;
    case 8:
      return OnceForGroup(
          l, [&](const Group& all) { ShootFastToDifferentAnimation(all, "SPELL_HEALBOTTLE_RANGE", 0, 0.8f); });
    case 9:
      // Spelled out because EnchantTarget has no way to pass an offset.
      Do(
          [=, this] {
            fight_animation.enchant_range->Play("ENCHANT_SPELL_HEALING", l.tc->CurrentTransform(), Vec2{0, -60});
          },
          0.5f);
      React(l, 0.2f);
      break;
    case 12:
      // Called for every entry, outside OnceForGroup, since each target gets a bolt of its own. A
      // bolt and its reaction take 0.2 + 0.1 = 0.3 s.
      LoopingAnimation(l, "CLOUDS", {0, l.IsOnBottomSide() ? -300.f : 300.f}, 1);
      SingleShot(l, {"SPELL_THUNDER_RANGE", 0.2f, 0.1f, {200, 200}, stray(), target});
      break;
    case 13:
      LoopingAnimation(l, "HURRICANE", {}, 1);
      SingleShot(l, {"SPELL_HURRICANE_THUNDER_RANGE", 0.2f, 0.1f, {}, stray(), Table()});
      break;
    case 19: Sacrifice(l); break;
    case 21: EnchantTarget(l, "ENCHANT_SPELL_CALM_HEALING", false, 0.15f, 0); break;
    case 22: EnchantTarget(l, "ENCHANT_SPELL_HEAT", true, 1, 0.2f); break;
    case 23: EnchantTarget(l, "ENCHANT_SPELL_METAMORPHOSIS", true, 1.5f, 0.2f); break;
    case 24: SingleShot(l, {"SPELL_SNOWBALL_RANGE"}); break;
    default: return false;
  }
  return true;
}
