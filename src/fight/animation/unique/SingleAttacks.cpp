/*
 * Queues the steps of a strike on one target: a shot, a blow or an enchantment, sometimes a
 * further effect, and then the reaction through React. A step's wait comes after it, so the wait
 * of the strike sets when the target reacts. The lambdas copy the entry because they run after the
 * queueing method has returned. The motions at the end are coroutines that steps start without
 * awaiting, so their lengths must be matched to the waits by hand.
 */
#include "data/CardDescription.h"
#include "fight/animation/card/CardMotions.h"
#include "fight/animation/unique/FightAnimationsUniqueList.h"

namespace {

constexpr float kMotion = 0.8f;    // seconds that a card takes to another and back
constexpr float kOnItself = 0.3f;  // the wait in place of that

}  // namespace

void FightAnimationsUniqueList::Fire(const FightEntry& l, FightShootingRange::Settings shot) {
  // Filled in when the step runs, so CopyAttack can pass an empty tag down and still get the
  // copier's own shot.
  if (shot.type.empty()) shot.type = CardDescription::GetTag(l.ac->ID());
  if (!shot.start_point) shot.start_point = l.ac->CurrentTransform();
  fight_animation.shooting_range->Play(std::move(shot));
}

void FightAnimationsUniqueList::Swing(const FightEntry& l, const char* weapon, int side, int soundHit, int soundSwing) {
  // With either card missing, neither the motion nor the weapon plays, but the wait of the step
  // still passes.
  if (!l.source || !l.target) return;
  // Not awaited, so the weapon plays alongside the motion. The target's position is handed over by
  // value and stays as it was at the start of the swing.
  MeleeAnimProcess(l.source, l.target->object().position, kMotion, side);
  fight_animation.hard_range->Play(weapon, l.source->object(), l.target->object(), soundHit, soundSwing);
}

// Shots and blows ----------------------------------------------------------------------------------------------------

void FightAnimationsUniqueList::SingleShot(const FightEntry& l, const Shot& shot) {
  // The end point is worked out now, while queueing. DoubleShot reads the target's place only when
  // its step runs.
  FightShootingRange::Settings flight{.type = shot.tag,
                                      .start_point = shot.from,
                                      .finish_point = l.TargetPlace() + shot.endOffset,
                                      .offset = shot.startOffset};
  fight_animation.SetStarsEffect(l);
  // A card that acts on itself fires nothing; the short wait replaces attackDelay and the reaction
  // still follows.
  if (l.IsOnItself()) Wait(kOnItself);
  else Do([=, this] { Fire(l, flight); }, shot.attackDelay);
  React(l, shot.delay);
}

void FightAnimationsUniqueList::DoubleShot(const FightEntry& l, const TwoShots& shots) {
  auto shoot = [&](const std::string& tag, Vec2 offset, float wait) {
    // The inner lambda copies the tag and the offset, since the arguments of `shoot` are gone by
    // the time it runs.
    Do([=, this] { Fire(l, {.type = tag, .finish_point = l.TargetPlace(), .offset = offset}); }, wait);
  };
  fight_animation.SetStarsEffect(l);
  if (l.IsOnItself()) {
    // One shot stands in for both, and neither attackDelay1 nor attackDelay2 is used.
    shoot("MAGIC_RANGE", {}, kOnItself);
  } else {
    shoot(shots.tag, shots.startOffset1, shots.attackDelay1);
    // With waits of 0.2 and 0.5, the second shot leaves 0.2 s after the first and the reaction
    // comes 0.7 s after the first.
    shoot(shots.tag, shots.startOffset2, shots.attackDelay2);
  }
  React(l, shots.delay);
}

void FightAnimationsUniqueList::TripleShot(const FightEntry& l, const Shot& shot) {
  fight_animation.SetStarsEffect(l);
  // The wait follows each of the three shots: with 0.2 the reaction comes 0.6 s after the first.
  // Of `shot`, only the tag and the two delays count here.
  for (Vec2 spot : {Vec2{-30, 20}, {30, 20}, {0, -50}})
    Do([=, this, at = l.TargetPlace() + spot] { Fire(l, {.type = shot.tag, .finish_point = at}); }, shot.attackDelay);
  React(l, shot.delay);
}

void FightAnimationsUniqueList::MeleeAttack(const FightEntry& l, const Melee& blow) {
  fight_animation.SetStarsEffect(l);
  if (l.IsOnItself()) Wait(kOnItself);
  else Do([=, this] { Swing(l, blow.attackType, blow.side, blow.soundHit, blow.soundSwing); }, blow.attackDelay);
  // Has no wait of its own, so the slash and the reaction come together once the blow's
  // attackDelay is over. It also plays when the card acts on itself.
  if (blow.slashType) Do([=] { l.Enchant(blow.slashType); });
  React(l, blow.delay);
}

void FightAnimationsUniqueList::EnchantTarget(const FightEntry& l, const char* tag, bool reparent, float attackDelay,
                                              float delay) {
  // Sets no stars effect, so a caller that wants one must do it first, as Condemn does.
  Do([=] { l.Enchant(tag, -1, reparent); }, attackDelay);
  React(l, delay);
}

// What only a few cards do -------------------------------------------------------------------------------------------

void FightAnimationsUniqueList::Swoop(const FightEntry& l) {
  fight_animation.SetStarsEffect(l);
  // The claws come 0.1 s into the flight and the reaction at 0.4 s, before the way back begins at
  // about 0.67 s.
  Do([=, this] { FlyingProcess(l.source, l.target, kMotion, -1); }, 0.1f);
  Do([=, this] { fight_animation.hard_range->Play("HARD_CLAWS", l.source->object(), l.tc->CurrentTransform()); }, 0.3f);
  React(l, 0.6f);
}

void FightAnimationsUniqueList::Sting(const FightEntry& l) {
  fight_animation.SetStarsEffect(l);
  Do([=, this] { StingAnimProcess(l.source, l.target, kMotion); }, 0.4f);
  Do([=] { l.Enchant("ENCHANT_VENOM"); });
  React(l, 0.6f);
}

void FightAnimationsUniqueList::LastSword(const FightEntry& l) {
  // Chosen while queueing, from the health at that time. Health 4 against 5 takes the long sword;
  // 5 against 5 takes the two-handed one.
  const char* weapon = l.ac->Health() < l.tc->Health() ? "HARD_LONG_SWORD" : "HARD_TWO_HANDED_SWORD";
  fight_animation.SetStarsEffect(l);
  Do([=, this] { Swing(l, weapon, -1); }, 0.4f);
  Do([=] { l.Enchant("ENCHANT_SLASH_REVERSE", 0); });
  React(l, 0.6f);
}

void FightAnimationsUniqueList::Condemn(const FightEntry& l) {
  fight_animation.SetStarsEffect(l);
  Do([=, this] { fight_animation.enchant_range->Play("ENCHANT_INQUISITOR", l.ac->CurrentTransform()); }, 0.4f);
  // The target lights up 0.4 s after the attacker's own effect, and reacts 0.5 s after that.
  EnchantTarget(l, "ENCHANT_HEAT", true, 0.5f, 0.2f);
}

/// It strikes as hard as its target, and shows that number for a moment.
void FightAnimationsUniqueList::MirrorStrike(const FightEntry& l) {
  Ref<UIFightCard> mirror = l.source;
  // Set at once and not in a step, so the number is there before the swing starts. The step after
  // the reaction clears it.
  mirror->damage_value->SetText(std::to_string(l.tc->Attack()));
  fight_animation.SetStarsEffect(l);
  Do([=, this] { Swing(l, "HARD_SHADOW_KNIFE", -1); }, 0.4f);
  // Hidden once the swing's wait is over, and shown again by the last step. The two must stay
  // paired, or the mirror is left without it.
  Do([=] { mirror->blanket_attack->SetActive(false); });
  Do([=] { l.Enchant("ENCHANT_SLASH_REVERSE"); });
  React(l, AnimationObjectKick::kUntilHit);
  Do([=] { mirror->damage_value->SetText(""); });
  Do([=] { mirror->blanket_attack->SetActive(true); });
}

// Motions ------------------------------------------------------------------------------------------------------------

Routine FightAnimationsUniqueList::FlyingProcess(Ref<UIFightCard> att, Ref<UIFightCard> def, float full_time,
                                                 int side) {
  // The Refs are taken by value so that the coroutine's frame keeps its own across the waits. With
  // 0.8 s the parts add up to about 0.87 s: 0.2, 0.13, 0.13, 0.2 and 0.2.
  if (!att || !def) co_return;
  Lunge lunge(*att, def->object().position);
  co_await lunge.To(1, 0, full_time / 4);
  co_await lunge.To(1, -30.f * side, full_time / 6);
  co_await lunge.To(1, 10.f * side, full_time / 6);
  co_await Seconds{0.2};
  co_await lunge.Back(full_time / 4);
}

Routine FightAnimationsUniqueList::MeleeAnimProcess(Ref<UIFightCard> att, Vec2 def, float full_time, int side) {
  if (!att) co_return;
  Lunge lunge(*att, def);
  // With 0.8 s the parts are 0.2, 0.3, 0.1 and 0.2, which make exactly 0.8. A side of -1 turns the
  // sign of both 30 and 10.
  co_await lunge.To(0, -30.f * side, full_time / 4);
  co_await lunge.To(1, 10.f * side, full_time * 0.375f);
  co_await Seconds{0.1};
  co_await lunge.Back(full_time / 4);
}

Routine FightAnimationsUniqueList::StingAnimProcess(Ref<UIFightCard> att, Ref<UIFightCard> def, float full_time) {
  if (!att || !def) co_return;
  Lunge lunge(*att, def->object().position);
  // Two parts of 0.2 s end at 0.4 s, just when Sting's wait is over and the venom shows.
  co_await lunge.To(0, 50, full_time / 4);
  co_await lunge.To(1, 50, full_time / 4);
  co_await Seconds{0.1};
  co_await lunge.Back(full_time / 4);
}
