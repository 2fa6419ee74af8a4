/*
 * Plays an attack or spell on several cards as one scene instead of hit by hit. Log entries with
 * the same key are gathered into a group, and OnceForGroup lets the first of them queue the scene
 * while later ones pass. A scene is a row of steps added with Do, Wait and React: as a rule stars
 * and protections, then shots, blades or glows, then the reactions. Steps can run after the group
 * is gone, so their lambdas hold copies of the entries.
 */
#include <algorithm>

#include "base/Random.h"
#include "fight/animation/CardIds.h"
#include "fight/animation/unique/FightAnimationsUniqueList.h"
#include "ui/toolkit/effects/LoopAnimation.h"

using Rules = GameManager;
using Group = FightAnimationsUniqueList::Group;

// Groups -------------------------------------------------------------------------------------------------------------

Group FightAnimationsUniqueList::GetAOE(const FightEntry& l) {
  // Entries with these acts are left out even when their key matches.
  constexpr int kNoHits[] = {Rules::ACTION_CHANGE_POWER, Rules::ACTION_CAN_MOVE, Rules::ACTION_CANT_MOVE,
                             Rules::ACTION_ADD_MANA,     Rules::ACTION_UNHIDDEN, Rules::ACTION_CHANGE_SPELL};
  Group group;
  // Walks the log's own storage, so the entry must be an element of it. Nothing before the entry
  // is looked at, which is why the group has to be gathered from its first hit.
  for (const StatePvpLog* other = &l.entry; other <= &l.log->back(); ++other)
    if (AOEKey(other->fromUserId, other->from, other->countStep) == KeyOf(l) &&
        std::ranges::find(kNoHits, other->act) == std::end(kNoHits))
      group.push_back(l.Other(*other));
  return group;
}

// The key is marked before the scene is queued. The answer is true either way, as the entry is
// dealt with by this call or by an earlier one.
bool FightAnimationsUniqueList::OnceForGroup(const FightEntry& l, const std::function<void(const Group&)>& queue) {
  if (AOEisPlaying(KeyOf(l))) return true;
  SetAOE(KeyOf(l));
  queue(GetAOE(l));
  return true;
}

// Entries without a target card have nothing to react, though they still count in the group's
// size.
Group FightAnimationsUniqueList::TargetsOf(const Group& group) {
  Group targets;
  for (const FightEntry& one : group)
    if (one.target) targets.push_back(one);
  return targets;
}

// The mean of the places: (0, 0) and (100, 40) give (50, 20). The group must not be empty, as its
// size divides the sum.
Vec2 FightAnimationsUniqueList::GetExtraTargetPosition(const Group& group) {
  Vec2 sum;
  for (const FightEntry& one : group) sum += one.TargetPlace();
  return sum * (1.f / static_cast<float>(group.size()));
}

void FightAnimationsUniqueList::SetStarsEffectAOE(const Group& group) {
  bool shines = group.front().GetCrit(true) != nullptr;
  if (shines) fight_animation.SetCardEvolutionAnimation(group.front().source);
  for (const FightEntry& one : group) {
    const StatePvpCritical* critical = one.GetCrit(false);
    // A mirror gets no stars, and doesn't cause the wait by itself.
    if (!critical || critical->getType() == Crit::MIRROR) continue;
    fight_animation.SetCardEvolutionAnimation(one.target);
    shines = true;
  }
  // One wait serves all the cards that shine, however many there are.
  if (shines) Wait(FightAnimation::STARS_SHINE_DELAY);
}

/// Who stands up for a card between the group's first hit and its last does so before all of them.
Group FightAnimationsUniqueList::GetProtectAnimationsFromAOE(const Group& group) {
  Group protections;
  const FightEntry& first = group.front();
  // Relies on the group keeping the log's order. The last hit is excluded, so a group of one finds
  // no protections.
  for (const StatePvpLog* other = &first.entry; other < &group.back().entry; ++other)
    if (other->act == Rules::ACTION_PROTECT && other->targetUserId == first.entry.targetUserId &&
        other->countStep == first.entry.countStep)
      protections.push_back(first.Other(*other));
  return protections;
}

void FightAnimationsUniqueList::AddProtectAnimationsFromAOE(const Group& group) {
  for (const FightEntry& one : GetProtectAnimationsFromAOE(group)) fight_animation.AddProtectAnimation(one);
}

// The size is passed separately because the group may be just the rest of an attack whose first
// target was handled apart.
void FightAnimationsUniqueList::ReactAll(const Group& group, std::size_t groupSize) {
  for (const FightEntry& one : TargetsOf(group)) React(one, 0, groupSize);
}

// Shots --------------------------------------------------------------------------------------------------------------

void FightAnimationsUniqueList::ShootFastToDifferentAnimation(const Group& group, const std::string& type,
                                                              float interval, float delay) {
  SetStarsEffectAOE(group);
  AddProtectAnimationsFromAOE(group);
  for (const FightEntry& one : TargetsOf(group)) {
    // The reaction hangs on the shot's arrival and not on the queue, so the next shot can set off
    // while this one is still flying.
    auto arrive = [=, this, size = static_cast<int>(group.size())] { TargetContrReaction(one, size); };
    Do([=, this] { Fire(one, {.type = type, .finish_point = one.TargetPlace(), .finish_action = arrive}); }, interval);
  }
  // The queue doesn't wait for the arrivals, so the delay has to cover the flight of the last
  // shot.
  Wait(delay);
}

void FightAnimationsUniqueList::ShootToAllAnimation(const Group& group, const std::string& type, float delay) {
  const FightEntry& l = group.front();
  FightShootingRange::Settings shot{.type = type, .finish_point = GetExtraTargetPosition(group)};
  if (FightEntry::ActsAs(*l.ac, {CardIds::Witch, CardIds::Golem})) {  // it lands before them and runs on
    shot.finish_point += l.IsOnBottomSide() ? Vec2{-20, 190} : Vec2{20, -190};
    shot.rotateImpactZ = l.IsOnBottomSide() ? 180 : 0;
  }
  SetStarsEffectAOE(group);
  AddProtectAnimationsFromAOE(group);
  // One shot stands for the whole group, so the reactions are queued after it instead of being
  // tied to its arrival. The delay therefore decides how well they meet.
  Do([=, this] { Fire(l, shot); }, delay);
  ReactAll(group, group.size());
  Wait(0.3f);
}

void FightAnimationsUniqueList::ShootBurstToDifferentAnimation(const Group& group, const std::string& type) {
  SetStarsEffectAOE(group);
  AddProtectAnimationsFromAOE(group);
  // Drawn anew for each coordinate. The side's sign then puts one shot below and left of the
  // target's place and the other above and right, such as (-20, -45) and (35, 10).
  auto stray = [] { return static_cast<float>(Random::Between(10, 60)); };
  // Two entries at most are shot at, but the whole group reacts: five targets see four shots and
  // give five reactions.
  for (std::size_t slot = 0; slot < std::min<std::size_t>(2, group.size()); ++slot) {
    const FightEntry& one = group[slot];
    if (!one.target) continue;
    for (float side : {-1.f, 1.f}) {
      Vec2 at = one.TargetPlace() + Vec2{stray(), stray()} * side;
      Do([=, this] { Fire(one, {.type = type, .finish_point = at}); }, 0.1f);
    }
  }
  ReactAll(group, group.size());
  Wait(0.3f);
}

void FightAnimationsUniqueList::SingleShotAndAOEAnimation(const Group& group, const std::string& type,
                                                          const std::string& aoeType, float reactionDelay,
                                                          float attackDelay, float aoeDelay) {
  const FightEntry& l = group.front();
  fight_animation.SetStarsEffect(l);
  Do([=, this] { Fire(l, {.type = type, .finish_point = l.TargetPlace()}); }, attackDelay);
  React(l, reactionDelay, group.size());
  // The first target has had its own shot and reaction. A group of one ends here, before the front
  // of an empty rest would be read.
  Group rest(group.begin() + 1, group.end());
  if (rest.empty()) return;

  SetStarsEffectAOE(rest);
  AddProtectAnimationsFromAOE(rest);
  Vec2 side{10, rest.front().IsOnBottomSide() ? -310.f : 270.f};
  std::string tag = aoeType.empty() ? "ENCHANT_MASS_HEAT" : aoeType;
  // Played on the table itself, so the offset is a place on that side and not one beside a card.
  Do([=, this] { fight_animation.enchant_range->Play(tag, Table(), side); }, aoeDelay);
  // The reactions get the size of the whole attack: one target and three more make 4, not 3.
  ReactAll(rest, group.size());
  Wait(0.5f);
}

// Blades -------------------------------------------------------------------------------------------------------------

void FightAnimationsUniqueList::SlashToFewAnimation(const Group& group) {
  SetStarsEffectAOE(group);
  AddProtectAnimationsFromAOE(group);
  Do(
      [this, l = group.front(), between = GetExtraTargetPosition(group)] {
        // The middle is in the shooting range's space while the card moves in the table's, so it
        // goes through world coordinates.
        Vec2 onTable = Table().ToLocal(fight_animation.shooting_range->object().ToWorld(between));
        MeleeAnimProcess(l.source, onTable, 1, 1);
        fight_animation.hard_range->Play("HARD_LONG_SWORD", l.source->object(), l.tc->CurrentTransform());
      },
      0.4f);
  for (const FightEntry& one : TargetsOf(group)) {
    Do([one] { one.Enchant("ENCHANT_SLASH_WEAPON", 0); });
    React(one, 0, group.size());
  }
  Wait(0.6f);
}

void FightAnimationsUniqueList::TwoKnives(const Group& group) {
  const FightEntry& l = group.front();
  fight_animation.SetStarsEffect(l);
  // A single swing stands for the whole group, and reactions follow it without shots or arrivals.
  Do([=, this] { Swing(l, "HARD_KNIFES", 1); }, 0.4f);
  Do([=] { l.Enchant("ENCHANT_SLASH_WEAPON"); });
  // Hits after the second take no time of their own, but they must be seen.
  for (std::size_t i = 0; i < group.size(); ++i)
    if (i < 2 || group[i].IsOffered()) React(group[i], i < 2 ? 0.6f : 0, group.size());
}

// Spells -------------------------------------------------------------------------------------------------------------

void FightAnimationsUniqueList::MassEnchantAnimation(const Group& group, const std::string& type, float delay,
                                                     bool reparent) {
  AddProtectAnimationsFromAOE(group);
  // The marks are all queued before the wait, so they appear together ahead of the first reaction.
  // The -1 chooses no clip.
  for (const FightEntry& one : TargetsOf(group)) Do([=] { one.Enchant(type, -1, reparent); });
  Wait(delay);
  ReactAll(group, group.size());
  Wait(0.3f);
}

void FightAnimationsUniqueList::MassHealingAnimation(const Group& group, const std::string& mainType,
                                                     const std::string& reactionType, float firstDelay,
                                                     float secondDelay) {
  Vec2 side{0, group.front().IsOnBottomSide() ? -300.f : 300.f};
  // An empty type leaves out its step along with the delay that belongs to it; the reactions come
  // in either case.
  if (!mainType.empty()) Do([=, this] { fight_animation.enchant_range->Play(mainType, Table(), side); }, firstDelay);
  if (!reactionType.empty()) {
    for (const FightEntry& one : TargetsOf(group)) Do([=] { one.Enchant(reactionType); });
    Wait(secondDelay);
  }
  ReactAll(group, group.size());
  Wait(0.5f);
}

void FightAnimationsUniqueList::LoopingAnimation(const FightEntry& l, const std::string& tag, Vec2 position,
                                                 float delay) {
  Ref<LoopAnimation> loop = fight_animation.loopAnimations->GetAnimation(tag);
  if (!loop) return;
  OnceForGroup(l, [&](const Group& group) {
    // Counted when it starts, and only the entries that count down: else the weather of two casts, or of one that
    // stuns or buffs on the way, would never clear.
    int hits = static_cast<int>(std::ranges::count_if(group, &FightEntry::IsOffered));
    Do(
        [=] {
          // Set when the step runs, not when it is queued, so countdowns queued earlier for this
          // loop still work on the old value.
          loop->SetCounter(hits - 1);
          loop->StartPlaying(position);
        },
        delay);
  });
  // Queued on every call, the first included, while the start is queued once. Three hits set the
  // counter to 2, and their three calls take it to 1, 0 and -1.
  Do([loop] { loop->SetCounter(loop->Counter() - 1); });
}

/// The victim is marked and falls; its blood flies at every enemy.
void FightAnimationsUniqueList::Sacrifice(const FightEntry& l) {
  if (l.entry.act == Rules::ACTION_SPELL) {
    // The spell's own entry has to come before the hits, which look the victim up by the same key.
    // A second entry with that key doesn't replace the first.
    victims.emplace(KeyOf(l), l.tc);
    Do([l] { l.Enchant("ENCHANT_SPELL_VICTIM_MARK"); });
    return Do([l] { l.tc->SetGlow(false); }, 1.5f);
  }
  // If no victim was stored, the lookup gives an empty one, and the targets then react without
  // blood flying.
  OnceForGroup(l, [this, victim = victims[KeyOf(l)]](const Group& group) {
    AddProtectAnimationsFromAOE(group);
    for (const FightEntry& one : TargetsOf(group)) {
      // A card killed by its own side is the victim itself: it falls after a short pause and gets
      // no shot.
      bool isTheVictim = one.entry.act == Rules::ACTION_KILL && one.entry.fromUserId == one.entry.targetUserId;
      if (isTheVictim || !victim) {
        React(one, isTheVictim ? 0.3f : 0, group.size());
        continue;
      }
      FightShootingRange::Settings shot{"SPELL_VICTIM_RANGE", victim->CurrentTransform(), one.TargetPlace()};
      shot.finish_action = [=, this, size = static_cast<int>(group.size())] { TargetContrReaction(one, size); };
      Do([=, this] { Fire(one, shot); });
    }
    // Leaves time for the shots, whose hits the queue doesn't wait for.
    Wait(0.5f);
  });
}
