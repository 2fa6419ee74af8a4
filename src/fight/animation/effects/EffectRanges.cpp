/*
 * Turns a tag into an effect at a card: it finds the template, spawns it through FightEffect,
 * places and layers it, and starts its sounds and motion. Shots and enchants fall back on another
 * template of their layout when the tag is unknown; lone impacts, weapons, shields and sprays then
 * show nothing. Default sounds are added while the effect is being prepared, and the caller's
 * choice of clips is applied once it has been built.
 */
#include "fight/animation/effects/EffectRanges.h"

#include <algorithm>

#include "engine/layout/Layout.h"
#include "engine/widgets/Widget.h"
#include "fight/animation/FightSounds.h"
#include "fight/animation/Motion.h"
#include "fight/animation/effects/AnimationProjectile.h"
#include "fight/animation/effects/AnimationShield.h"
#include "fight/animation/effects/AnimationSoundPlayer.h"
#include "fight/animation/effects/AnimationSprayProjectile.h"
#include "fight/animation/effects/FightEffect.h"
#include "shell/Log.h"

namespace {

constexpr float kEnchantLife = 5, kWeaponLife = 2;  // seconds

int DepthOf(const Object& object) {
  Ref<Panel> panel = Panel::Of(object);
  return panel ? panel->depth : 0;
}

/// Above all cards, and above the one that it belongs to wherever that lies.
void LayAbove(Object& effect, const Component& range, const Object& card) {
  // A range at 10 with a card at 12 gives 13; with a card at 3 it stays 10.
  int depth = std::max(DepthOf(range.object()), DepthOf(card) + 1);
  effect.Add<Panel>().depth = depth;
}

/// The sounds of a template that names none.
AnimationSoundPlayer& AddSounds(Object& effect, const char* swing, const char* hit) {
  // Called from the prepare step, before the template's own values are set, so these are defaults
  // that it can replace.
  auto& sounds = effect.Add<AnimationSoundPlayer>();
  sounds.swing = swing;
  sounds.hit = hit;
  return sounds;
}

/// Draws a weapon after the card that holds it.
struct AnimationHolders : Component {
  // The weapon covers half of the remaining way on each frame, so 40 units become 20, then 10.
  // Without a holder it stays where it is.
  Ref<Object> holder;
  void OnFrame() override {
    if (holder) object().SetWorldPosition(Mix(object().WorldPosition(), holder->WorldPosition(), 0.5f));
  }
};

Object& SpawnShot(Object& container, std::string_view tag, float seconds) {
  return FightEffect::Spawn(container, FightEffect::kShots, tag, seconds, [](Object& shot) {
    shot.Add<AnimationProjectile>();
    AddSounds(shot, FightSounds::Shot, FightSounds::Hit);
  });
}

}  // namespace

// The target's place is taken now, so a card that moves later isn't followed.
void FightShootingRange::Play(std::string_view type, Object& start_point, const Object& finish_point, int soundHit,
                              int soundSwing) {
  Play({.type = std::string(type),
        .start_point = start_point,
        .finish_point = PlaceOf(finish_point),
        .soundHit = soundHit,
        .soundSwing = soundSwing});
}

void FightShootingRange::Play(Settings settings) {
  std::string tag = FightEffect::OrAny(FightEffect::kShots, settings.type);
  if (tag.empty() || !settings.start_point) {
    if (settings.finish_action) settings.finish_action();  // the hit must show, with a shot or without
    return;
  }
  // With 0 seconds the shot has no end yet; AnimationProjectile::Play sets it on arrival, as the
  // flight time belongs to the template.
  Object& shot = SpawnShot(settings.container ? *settings.container : object(), tag, 0);
  // The clips must be chosen first, since the next line moves the settings away.
  shot.Get<AnimationSoundPlayer>()->SetRangeClip(settings.soundHit, settings.soundSwing);
  shot.Get<AnimationProjectile>()->Play(std::move(settings));
}

// ShowImpact sets no lifetime, so the seconds given here are what ends the effect.
Ref<Object> FightShootingRange::PlayImpact(std::string_view type, const Object& at, float seconds) {
  if (!FightEffect::Exists(FightEffect::kShots, type)) return nullptr;
  Object& shot = SpawnShot(object(), type, seconds);
  shot.Get<AnimationProjectile>()->ShowImpact(PlaceOf(at), 0);
  return shot;
}

void FightEnchantRange::Play(std::string_view type, Object& start_point, Vec2 pos_offset, float rot_offset,
                             const std::function<void()>& start_action, int soundHit, bool reparent) {
  // Runs before the template is looked up, so it happens even if there is nothing to show.
  if (start_action) start_action();
  std::string tag = FightEffect::OrAny(FightEffect::kEnchants, type);
  if (tag.empty()) return;
  // A card without a parent has nowhere to leave the effect, so it is then carried along
  // regardless of `reparent`.
  bool stays = reparent && start_point.Parent();
  Object& parent = stays ? *start_point.Parent() : start_point;
  Object& enchant = FightEffect::Spawn(parent, FightEffect::kEnchants, tag, kEnchantLife, [&](Object& effect) {
    // Beside the card the offset counts from the card's position; below it, from the card's own
    // origin.
    effect.position = (stays ? start_point.position : Vec2{}) + pos_offset;
    effect.rotation.z = rot_offset;
    LayAbove(effect, *this, start_point);
    AddSounds(effect, "", FightSounds::Charm);
  });
  enchant.Get<AnimationSoundPlayer>()->SetEnchantClip(soundHit);
}

void FightHardAnimRange::Play(std::string_view type, Ref<Object> attacker, Ref<Object> target, int soundHit,
                              int soundSwing) {
  if (!attacker || !target) return;
  if (!FightEffect::Exists(FightEffect::kWeapons, type)) return Log::WriteToScreen("ТАКОЙ HARD АНИМАЦИИ НЕТ!");
  // The weapon becomes the attacker's sibling, so the attacker must have a parent. Its local
  // position then fits the weapon as well.
  Object& table = *attacker->Parent();
  Object& weapon = FightEffect::Spawn(table, FightEffect::kWeapons, type, kWeaponLife, [&](Object& effect) {
    effect.position = attacker->position;
    // A target in the direction of 90 degrees leaves the template unturned.
    effect.rotation.z = Motion::AngleOf(target->WorldPosition() - attacker->WorldPosition()) - 90;
    effect.Add<AnimationHolders>().holder = attacker;
    LayAbove(effect, *this, *attacker);
    AddSounds(effect, FightSounds::Swing, "");
  });
  weapon.Get<AnimationSoundPlayer>()->SetMeleeClip(soundHit, soundSwing);
}

Ref<AnimationShield> FightShieldRange::GetAnimation(Object& target, std::string_view type) {
  // The same layout holds other marks, such as the healing and the sprays, so a tag that exists
  // must also name a shield.
  if (type.find("SHIELD") == std::string_view::npos || !FightEffect::Exists(FightEffect::kMarks, type)) return nullptr;
  // It belongs to its card, and stays when the animation is stopped.
  auto& shield = Layout::Make<AnimationShield>(target, FightEffect::kMarks, type);
  shield.object().position = {3.6f, 6.15f};
  return shield;
}

// The type is a string of its own because it is still read after the first wait.
Routine FightSprayRange::Play(Ref<Object> actor, Ref<Object> target, std::string type, bool reversed) {
  if (!actor || !target || !type.starts_with("SPRAY") || !FightEffect::Exists(FightEffect::kMarks, type)) co_return;
  // Both places are local, so the two cards must share a parent for the way to be right.
  Vec2 start = actor->position, end = target->position;
  // A quarter of the time goes up, half sprays and a quarter returns: 0.2, 0.4 and 0.2 seconds out
  // of 0.8.
  co_await Motion::Play(time * 0.25f, [=](float part) { actor->position = Mix(start, end, part); });
  Ref<AnimationSprayProjectile> spray = FightEffect::Spawn(*actor, FightEffect::kMarks, type, 0, [](Object& effect) {
                                          effect.Add<AnimationSprayProjectile>();
                                        }).Get<AnimationSprayProjectile>();
  if (reversed) spray->PlayReversed();
  else spray->Play();
  co_await Seconds{time * 0.5f};
  co_await Motion::Play(time * 0.25f, [=](float part) { actor->position = Mix(end, start, part); });
}
