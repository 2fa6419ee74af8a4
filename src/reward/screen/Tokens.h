#pragma once

#include <string>

#include "base/Vector.h"
#include "engine/scene/Ref.h"

class Object;
class ParticleEffect;

/// An amount of an event's tokens that knows how to present itself. A plain value: the kinds below only name a row of
/// one table.
class ITokens {
public:
  enum Kind { kGoblin, kHeart, kGold, kSilver, kKeys };

  ITokens(Kind kind, int amount) : kind(kind), Amount(amount) {}

  std::string Name() const;
  /// What the player calls it.
  std::string Title() const;
  /// Its picture in a rich text.
  std::string LabelCode() const;
  /// The path of its picture.
  std::string Sprite() const;
  Vec2 SpriteSize() const;
  Vec2 SpriteOffset() const;
  /// Where in the header it flies to, and as what.
  Ref<Object> ResourceFlyTarget() const;
  Ref<ParticleEffect> ResourceFlyParticleSystem() const;

  Kind kind;
  int Amount;
};

inline ITokens GoblinTokens(int amount) { return {ITokens::kGoblin, amount}; }
inline ITokens HeartTokens(int amount) { return {ITokens::kHeart, amount}; }
inline ITokens GoldTokens(int amount) { return {ITokens::kGold, amount}; }
inline ITokens SilverTokens(int amount) { return {ITokens::kSilver, amount}; }
inline ITokens KeyTokens(int amount) { return {ITokens::kKeys, amount}; }
