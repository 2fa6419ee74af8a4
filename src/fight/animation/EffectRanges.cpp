/*
 * Plays the shots, cuts and flashes of a fight as short-lived children of a range component. A tag
 * selects the colour, and in the enchant range also the kind of effect. Each routine converts
 * world positions to the range's own space, animates its shapes there and destroys them itself.
 * Several effects can run side by side, while clearing a range ends them all.
 */
#include "fight/animation/EffectRanges.h"

#include <cmath>
#include <numbers>

#include "engine/widgets/Particles.h"
#include "fight/animation/FightSounds.h"
#include "fight/animation/Motion.h"
#include "shell/AudioManager.h"

namespace {

/// By a word of the tag; the first that fits.
Color ColorOf(std::string_view tag) {
  constexpr struct {
    std::string_view word;
    Color color;
  } kColors[] = {
      {"HEAL", Color::Hex(0x8af07a)},         {"PRAY", Color::Hex(0xfff0a0)},     {"LIGHT", Color::Hex(0xfff0a0)},
      {"EVIL", Color::Hex(0xb56cff)},         {"SHADOW", Color::Hex(0x9a6cff)},   {"SKULL", Color::Hex(0xb56cff)},
      {"VENOM", Color::Hex(0xa6e04a)},        {"ANTIDOTE", Color::Hex(0x9fe070)}, {"FIRE", Color::Hex(0xff8a3d)},
      {"FURY", Color::Hex(0xff7a3d)},         {"BURN", Color::Hex(0xff8a3d)},     {"INFERNO", Color::Hex(0xff7a3d)},
      {"ROCKET", Color::Hex(0xffa04a)},       {"GOLEM", Color::Hex(0xd9b48a)},    {"ARROW", Color::Hex(0xffe9b8)},
      {"BULLET_RANGE", Color::Hex(0xe8edf8)}, {"SNOW", Color::Hex(0xd8f2ff)},     {"BLOCK", Color::Hex(0x7cb8ff)},
      {"SACRIFICE", Color::Hex(0xff5a5a)},    {"VICTIM", Color::Hex(0xff5a5a)}};
  // The order of the table decides, not the place in the tag: one with both "ARROW" and "FIRE"
  // gets the fire colour, since that entry comes first.
  for (const auto& entry : kColors)
    if (tag.find(entry.word) != std::string_view::npos) return entry.color;
  return Color::Hex(0x7cc4ff);
}

/// A picture that lives as long as its effect.
Sprite& Shape(Object& parent, const char* art, Color color, Vec2 place, int width, int height) {
  Object& object = parent.AddChild("effect");
  object.position = place;
  auto& sprite = object.Add<Sprite>();
  sprite.SetArt(art);
  sprite.SetSize(width, height);
  sprite.color = color;
  return sprite;
}

ParticleEffect& Sparks(Object& parent, Color color, Vec2 place, int count, float speed) {
  Object& object = parent.AddChild("effect");
  object.position = place;
  auto& sparks = object.Add<ParticleEffect>();
  sparks.color = color;
  sparks.speed = speed;
  // Starting values; callers adjust the returned effect where they need other ones.
  sparks.life = 0.5f;
  sparks.size = 15;
  sparks.gravity = 320;
  sparks.Emit(count);
  return sparks;
}

/// Grows and fades.
void Bloom(Sprite& sprite, float from, float to, float part) {
  float size = Mix(from, to, Motion::Settle(part));
  sprite.object().scale = {size, size};
  // Fades slowly at first: still 0.75 at half time, then 0 at the end.
  sprite.alpha = 1 - part * part;
}

void EndAll(Component& range) {
  // The routines must stop first, because they would otherwise go on using the shapes destroyed
  // below. It takes every child of the range, so nothing lasting should be placed under it.
  range.StopRoutines();
  for (const Ref<Object>& effect : range.object().Children()) effect->Destroy();
}

}  // namespace

void FightShootingRange::Play(std::string_view tag, Object& from, Object& to) { Fly(ColorOf(tag), from, to); }

void FightShootingRange::Clear() { EndAll(*this); }

Routine FightShootingRange::Fly(Color color, Ref<Object> from, Ref<Object> to) {
  // Both ends are read once, so a card that moves during the flight doesn't bend the path.
  Vec2 start = object().ToLocal(from->WorldPosition()), end = object().ToLocal(to->WorldPosition());
  Vec2 way = end - start;
  // It swings out a little to the side, away from the middle of the table.
  float side = start.x + end.x >= 0 ? 1.f : -1.f;
  // The bend grows with the vertical distance. From (100, -200) to (100, 200) it lies at 100 + 400
  // * 0.22 = 188, and the curve itself swings out by half of that offset, 44.
  Vec2 bend = (start + end) * 0.5f + Vec2{std::abs(way.y) * 0.22f * side, 0};

  Ref<Sprite> charge = Shape(object(), "effects/orb", color, start, 90, 90);
  // Starts empty at the range's origin, so that particle places can be given in the range's own
  // coordinates.
  Ref<ParticleEffect> trail = Sparks(object(), color, {}, 0, 24);
  trail->gravity = 0;
  trail->life = 0.38f;
  Ref<Sprite> orb = Shape(object(), "effects/orb", color, start, 58, 58);
  // A child of the orb, so it moves with it and is destroyed with it.
  Ref<Sprite> core = Shape(orb->object(), "effects/orb", Color{}, {}, 30, 30);
  core->depth = 1;
  AudioManager::Play(FightSounds::Shot);

  // Capturing locals by reference works because the coroutine's frame keeps them alive while it
  // waits for the motion.
  co_await Motion::Play(kFlight, [&, start, bend, end](float part) {
    // The charge is over in the first third of the flight.
    Bloom(*charge, 0.5f, 1.4f, std::min(1.f, part * 3));
    // Makes the shot start slowly and speed up: at half time it has covered only about 0.39 of the
    // curve's parameter.
    float t = std::pow(part, 1.35f);
    // A quadratic curve: it begins at the start, is drawn towards the bend without touching it,
    // and finishes exactly at the end.
    Vec2 place = Mix(Mix(start, bend, t), Mix(bend, end, t), t);
    orb->object().position = place;
    // Only the particles added in this frame are put at the orb; the older ones stay behind and
    // form the trail.
    std::size_t before = trail->live.size();
    trail->Emit(2);
    for (std::size_t i = before; i < trail->live.size(); ++i) trail->live[i].place = place;
  });
  charge->object().Destroy();
  orb->object().Destroy();

  Ref<Sprite> burst = Shape(object(), "effects/orb", color, end, 170, 170);
  Ref<Sprite> ring = Shape(object(), "effects/wave", color, end, 170, 170);
  Ref<ParticleEffect> sparks = Sparks(object(), color, end, 14, 260);
  AudioManager::Play(FightSounds::Hit);
  co_await Motion::Play(0.3f, [&](float part) {
    Bloom(*burst, 0.4f, 1.05f, part);
    Bloom(*ring, 0.2f, 1.2f, part);
  });
  burst->object().Destroy();
  ring->object().Destroy();
  // Lets the last particles die out before their objects go; the trail's live 0.38 seconds and the
  // sparks 0.5.
  co_await Seconds{0.5};
  trail->object().Destroy();
  sparks->object().Destroy();
}

void FightEnchantRange::Play(std::string_view tag, Object& at, Vec2 offset) {
  // A slash ignores the offset and the tag's colour, and always uses its own.
  if (tag.find("SLASH") != std::string_view::npos) Cut(at);
  else Flash(ColorOf(tag), at, offset);
}

void FightEnchantRange::Clear() { EndAll(*this); }

/// A blade goes across the card.
Routine FightEnchantRange::Cut(Ref<Object> at) {
  Vec2 place = object().ToLocal(at->WorldPosition());
  Ref<Sprite> blade = Shape(object(), "effects/slash", Color{}, place, 210, 64);
  // The two angles are 180 degrees apart, so the blade lies along the same line but sweeps the
  // opposite way for the two halves of the table.
  blade->object().rotation.z = place.y > 0 ? 38.f : -142.f;
  Ref<ParticleEffect> sparks = Sparks(object(), Color::Hex(0xffe2a0), place, 12, 280);
  AudioManager::Play(FightSounds::Blow);
  co_await Motion::Play(0.28f, [&](float part) {
    // Reaches its full length by half time, while it thins from 1.2 to 0.3 over the whole cut.
    blade->object().scale = {Mix(0.2f, 1.15f, Motion::Settle(std::min(1.f, part * 2))), Mix(1.2f, 0.3f, part)};
    blade->alpha = 1 - part * part;
  });
  blade->object().Destroy();
  co_await Seconds{0.5};
  sparks->object().Destroy();
}

Routine FightEnchantRange::Flash(Color color, Ref<Object> at, Vec2 offset) {
  // The offset is in the target's own space, so it goes through the target's transform before it
  // is brought into the range.
  Vec2 place = object().ToLocal(at->ToWorld(offset));
  Ref<Sprite> light = Shape(object(), "effects/orb", color, place, 200, 200);
  Ref<Sprite> ring = Shape(object(), "effects/wave", color, place, 170, 170);
  Ref<ParticleEffect> sparks = Sparks(object(), color, place, 12, 110);
  // The sign is opposite to the default, so these sparks are pulled the other way from those of a
  // hit.
  sparks->gravity = -140;
  sparks->life = 0.8f;
  AudioManager::Play(FightSounds::Charm);
  co_await Motion::Play(0.45f, [&](float part) {
    Bloom(*light, 0.5f, 1.1f, part);
    // Runs from large to small, closing in on the spot while the light spreads.
    Bloom(*ring, 1.1f, 0.5f, part);
  });
  light->object().Destroy();
  ring->object().Destroy();
  // Together with the flash this gives 0.45 + 0.6 = 1.05 seconds, longer than the 0.8 set as the
  // sparks' life.
  co_await Seconds{0.6};
  sparks->object().Destroy();
}
