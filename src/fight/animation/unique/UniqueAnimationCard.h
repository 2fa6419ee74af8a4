/*
 * Plays one effect, whose tag is fixed at compile time, between two cards or on the defender
 * alone, depending on which kind of range is passed. No log entry, queue or reaction is involved.
 */
#pragma once

#include "fight/animation/effects/EffectRanges.h"
#include "fight/screen/cards/UIFightCard.h"

/// One card's effect by itself, outside any fight: for previews of effects.
template <const char* kTag>
struct UniqueAnimationCard : Component {
  void Play(UIFightCard& attacker, UIFightCard& defender, FightShootingRange& range) {
    range.Play(kTag, attacker.object(), defender.object());
  }
  // The attacker is taken only so that both overloads are called alike; an enchantment needs one
  // place.
  void Play(UIFightCard&, UIFightCard& defender, FightEnchantRange& range) { range.Play(kTag, defender.object()); }
};

namespace PreviewTags {
// Named arrays, because a string literal can't be a template argument for a pointer. Being inline,
// each has one address across the program, so the same tag gives the same type everywhere.
inline constexpr char Mage[] = "MAG_RANGE", Bullet[] = "BULLET_RANGE", Arrow[] = "ARROW", Wind[] = "ENCHANT_WINDUPPER",
                      Shadow[] = "WITCH_SHADOW_RANGE", Venom[] = "VENOM_ATTACK_RANGE";
}  // namespace PreviewTags

using UniqueAnimationCard2 = UniqueAnimationCard<PreviewTags::Mage>;
using UniqueAnimationCard3 = UniqueAnimationCard<PreviewTags::Bullet>;
using UniqueAnimationCard5 = UniqueAnimationCard<PreviewTags::Arrow>;
using UniqueAnimationCard7 = UniqueAnimationCard<PreviewTags::Wind>;
using UniqueAnimationCard9 = UniqueAnimationCard<PreviewTags::Shadow>;
using UniqueAnimationCard18 = UniqueAnimationCard<PreviewTags::Venom>;
