#pragma once

#include "data/DataPool.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"

/// A card that is offered during a fight: its picture, name, attack and health.
class CardFace : public Component {
public:
  Ref<Sprite> form, art;
  Ref<Label> card_name, damage_value, health_value;
  FIELDS(CardFace, form, art, card_name, damage_value, health_value)

  void Set(const DataPool::CardDataShort& card);
};
