#pragma once

#include <optional>
#include <string>

#include "app/hud/FlyingResource.h"
#include "events/common/Prizes.h"
#include "ui/toolkit/hints/Bubble.h"

/// One prize of a token track: its picture, its amount, and a hint when it is tapped.
class UIPrizeView : public Component {
public:
  Ref<Label> amount;
  Ref<Sprite> goldArt, silverArt, avatarArt, keysArt, chestArt, particlesArt, itemsArt, gemsArt, cardArt, cardBackArt,
      goldCardArt, cardLevelArt;
  Ref<FlyingResource> flyingRes;
  FIELDS(UIPrizeView, amount, goldArt, silverArt, avatarArt, keysArt, chestArt, particlesArt, itemsArt, gemsArt,
         cardArt, cardBackArt, goldCardArt, cardLevelArt, flyingRes, OnArtClick)

  void Set(const IPrize& data, bool received);
  /// Gold, silver, gems and avatars fly to the header; other prizes stay.
  void FlyResources();
  void OnArtClick();

private:
  struct Look {
    Ref<Sprite> picture;
    std::string hint;
    int count = 1;
    std::string art = {};  // empty: the layout's
    Bubble::BubbleDir hintDirection = Bubble::UpLeft;
  };
  Look LookOf(const IPrize& prize) const;

  std::optional<IPrize> _data;
};
