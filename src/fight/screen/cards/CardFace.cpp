/*
 * Fills a card's face from two sources: the picture and form follow the short record, the name and
 * base values the collection's definition.
 */
#include "fight/screen/cards/CardFace.h"

#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"

void CardFace::Set(const DataPool::CardDataShort& card) {
  CardData definition = CardDataCollection::GetCard(card);
  form->SetArt(ArtCollection::GetBaseCardForm(card.is_gold));
  art->SetArt(ArtCollection::GetBigSprite(card.id));
  card_name->SetText(definition.name);
  damage_value->SetText(std::to_string(definition.baseAttack));
  health_value->SetText(std::to_string(definition.baseHealth));
}
