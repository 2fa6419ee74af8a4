/*
 * Answers what a kind of token looks like and where it flies by indexing one constant table with
 * `kind`. The name in a row is also the key for its title and its picture, so changing it changes
 * both lookups.
 */
#include "reward/screen/Tokens.h"

#include "app/hud/CommonPanelHeader.h"
#include "app/hud/UIParticles.h"
#include "data/ArtCollection.h"
#include "data/ResourceTags.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace {

struct TokenLook {
  const char* name;
  const char* labelCode;
  float size;
  float shift;
  // A pointer to a member, because the panel that holds the effects is only looked up when one is
  // asked for.
  Ref<ParticleEffect> UIParticles::* particles;
};

// Must keep the order of `ITokens::Kind`: `kGold` is 2 and takes the third row.
constexpr TokenLook kTokenLooks[] = {
    {"goblin", "#GOBLIN_HEAD#", 193, 0, &UIParticles::Goblins},
    {"heart", "#VALENTINE#", 165, 0, &UIParticles::Hearts},
    {"gold", "#GOLD#", 256, 1, &UIParticles::Gold},
    {"silver", "#SILVER#", 256, 1, &UIParticles::Silver},
    {"keys", "#KEYS#", 256, 1, &UIParticles::Keys},
};

}  // namespace

std::string ITokens::Name() const { return kTokenLooks[kind].name; }
std::string ITokens::Title() const {
  return kind == kGoblin ? Loc::Get("Гоблины") : ResourceTags::GetNameOfResource(Name());
}
std::string ITokens::LabelCode() const { return kTokenLooks[kind].labelCode; }
std::string ITokens::Sprite() const { return ArtCollection::GetResourceArt(Name()); }
Vec2 ITokens::SpriteSize() const { return {kTokenLooks[kind].size, kTokenLooks[kind].size}; }
Vec2 ITokens::SpriteOffset() const { return {kTokenLooks[kind].shift, 0}; }

Ref<Object> ITokens::ResourceFlyTarget() const {
  auto header = CommonPanelHeader::Instance();
  if (!header) return nullptr;
  if (kind == kGold) return header->GoldTargetIcon;
  if (kind == kSilver) return header->SilverTargetIcon;
  if (kind == kKeys) return header->KeyTargetIcon;
  // Goblins and hearts have no icon of their own here, so they fly to the avatar.
  return header->avatar_sprite->object();
}

Ref<ParticleEffect> ITokens::ResourceFlyParticleSystem() const {
  auto particles = PanelOf<UIParticles>();
  return particles ? particles.get()->*kTokenLooks[kind].particles : nullptr;
}
