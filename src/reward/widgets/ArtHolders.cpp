/*
 * Makes and fills the sprites that picture shards, gems, items and resources. Each Set goes
 * through ArtHolder::Init, which calls the subclass's MakeSprite once and then keeps returning
 * that sprite. Resources also get a size and an offset with each picture, taken from a table or
 * from the token.
 */
#include "reward/widgets/ArtHolders.h"

#include <algorithm>

#include "data/ArtCollection.h"
#include "reward/screen/Tokens.h"
#include "ui/toolkit/widgets/UISharedPrefabs.h"

namespace {

Sprite& PlacedSprite(Sprite& sprite, Vec2 place, int size) {
  sprite.object().position = place;
  sprite.SetSize(size, size);
  return sprite;
}

struct ResourceLook {
  std::string_view tag;
  // These defaults also serve a resource that the table does not list: 256 units and no offset.
  float size = 256;
  Vec2 offset;
};
constexpr ResourceLook kResourceLooks[] = {
    {"gold", 256, {5, 14}},
    {"silver", 256, {1, 0}},
    {"exp", 256, {0, -17}},
    {"diamond", 180, {0, -5}},
    {"pumpkin", 180, {0, -5}},
    {"snowflake", 240},
    {"heart", 165},
    {"ornament", 186},
    {"brave", 300},
    {"heroism", 280, {0, -5}},
    {"keys", 165, {10, -7}},
};

}  // namespace

Sprite& ArtHolder::Init() {
  if (art) return *art;
  // The sprite must be stored before SetDepth runs, because SetDepth calls Init again and would
  // otherwise never stop making sprites.
  art = MakeSprite();
  // With no widget above it, the sprite keeps the depth it was made with.
  if (Ref<Widget> around = object().GetAbove<Widget>()) SetDepth(around->depth);
  return *art;
}

void ArtHolder::SetDepth(int depth) {
  for (const Ref<Widget>& part : Init().object().GetAllBelow<Widget>()) part->depth = depth;
}

Sprite& ParticleArt::MakeSprite() {
  Sprite& face = PlacedSprite(UISharedPrefabs::particleResource.Make<Sprite>(object()), {0, -5}, 186);
  // The frame is made together with the face, so the depth that Init sets reaches both.
  PlacedSprite(face.object().AddChild("frame").Add<Sprite>(), {}, 256).SetArt("reward/shard-frame");
  return face;
}

void ParticleArt::Set(const CardParticleData& data) { Init().SetArt(ArtCollection::GetCardAvatar(data.cardId)); }

Sprite& GemArt::MakeSprite() {
  return PlacedSprite(UISharedPrefabs::simpleResource.Make<Sprite>(object()), {0, -5}, 256);
}

void GemArt::Set(const GemData& gem) { Init().SetArt(ArtCollection::GetGemArt(gem.type, gem.size)); }

Sprite& ItemArt::MakeSprite() {
  return PlacedSprite(UISharedPrefabs::itemResource.Make<Sprite>(object()), {0, -2}, 230);
}

void ItemArt::Set(const ItemData::ShortData& item) {
  ItemData::Item definition = item.Data();
  // An item without a definition counts as not consumable and gets its picture by id. Consumables
  // all share one picture.
  bool isConsumable = definition && definition->type == 2;
  Init().SetArt(isConsumable ? ArtCollection::GetConsumable(1) : ArtCollection::GetItemArt(item.id));
}

Sprite& ResourceArt::MakeSprite() { return UISharedPrefabs::simpleResource.Make<Sprite>(object()); }

void ResourceArt::Set(std::string_view type) {
  auto known = std::ranges::find(kResourceLooks, type, &ResourceLook::tag);
  // For example, "heart" gives 165 units and no offset, while an unknown type falls back to the
  // defaults but still asks for art under its own name.
  ResourceLook look = known == std::end(kResourceLooks) ? ResourceLook() : *known;
  Show(ArtCollection::GetResourceArt(type), {look.size, look.size}, look.offset);
}

void ResourceArt::Set(const ITokens& token) { Show(token.Sprite(), token.SpriteSize(), token.SpriteOffset()); }

void ResourceArt::Show(std::string_view picture, Vec2 size, Vec2 offset) {
  // Init must come first, as the next lines use art directly. Size and place are set each time, so
  // nothing stays from the last picture.
  Init().SetArt(picture);
  art->SetSize(static_cast<int>(size.x), static_cast<int>(size.y));
  art->object().position = offset;
}
