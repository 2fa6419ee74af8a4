/*
 * Runs a chest's hop, its lid and its particles, with tweens that OnCreated sets up from the
 * places the layout gave. Set, Jump and Open use those tweens, so OnCreated has to come before
 * them.
 */
#include "ui/toolkit/widgets/ChestAnimated.h"

#include "data/ArtCollection.h"
#include "engine/layout/Layout.h"
#include "ui/toolkit/objects/GameTools.h"

LAYOUT_COMPONENT(ChestAnimated)

void ChestAnimated::OnCreated() {
  constexpr float kHeight = 26, kLidTurn = 62;
  constexpr Vec2 kLidWay{-66, -14};  // it comes to lean against the left side
  jump = object().GetOrAdd<TweenPosition>();
  jump->from = object().position;
  jump->to = object().position + Vec2{0, kHeight};
  // Half the time, since the way back down takes the other half.
  jump->duration = GameTools::anim_duration_const / 2;
  jump->curve = Curves::Get("fast_to_slow");
  // The end of the way up starts the way down; when that ends the tween is no longer forward, so
  // the hop stops there.
  jump->onFinish.Add([this] {
    if (jump->IsForward()) jump->PlayReverse();
  });

  lidPlace = lidSprite->object().GetOrAdd<TweenPosition>();
  lidPlace->from = lidSprite->object().position;
  lidPlace->to = lidPlace->from + kLidWay;
  lidTurn = lidSprite->object().GetOrAdd<TweenRotation>();
  lidTurn->to = {0, 0, kLidTurn};
}

void ChestAnimated::Set(const Chest& chest_type) {
  chestType = chest_type;
  ArtCollection::ChestArt art = ArtCollection::GetChestArt(chestType, true);
  baseSprite->SetArt(art.baseSprite);
  rootBackSprite->SetArt(art.rootBackSprite);
  lidSprite->SetArt(art.lidSprite);
  rootSprite->SetArt(art.rootSprite);
  // Open moves the lid only from factor 0, so a chest that is used again needs its lid tweens
  // reset.
  GameTools::SetTweensToNull(true, {lidPlace, lidTurn});
}

void ChestAnimated::UnloadSprites() {
  for (const Ref<Sprite>& part : {baseSprite, rootBackSprite, lidSprite, rootSprite}) part->SetArt("");
}

void ChestAnimated::Jump() {
  GlowStop(true);
  jump->Restart();
}

void ChestAnimated::Open() {
  // For the next thing it stands open already.
  if (lidTurn->Factor() == 0)
    GameTools::PlayTweenAnimationForward(Curves::Get("jumping"), GameTools::anim_duration_const_medium,
                                         {lidPlace, lidTurn});
  // Outside the condition, so each call bursts, even when the lid is open already.
  explosion->Play();
}

void ChestAnimated::GlowStop(bool immediately) {
  glow->Stop();
  if (immediately) glow->Clear();
}
