/*
 * Fills the tiles that show items, card shards and gems with a picture, an amount and marks. Each
 * `Set` stores what it was given in `Current_data`, which a later tap hands to the click action.
 * The tiles of the inventory run the plain view's `Set` first and then add a name and marks of
 * their own.
 */
#include "cards/upgrades/views/InventoryViews.h"

#include "base/SafeMath.h"
#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "text/Counts.h"
#include "text/Emphasis.h"
#include "text/Times.h"

using FormatStringTool::ToStringWithSpaces;

// Having exactly enough counts as enough: 5 of 5 stays plain, while 4 of 5 gets the emphasis.
std::string HaveAndNeed(int have, int need) {
  std::string inHand = ToStringWithSpaces(have);
  return (have < need ? Emphasis::Lack(inHand) : inHand) + "/" + ToStringWithSpaces(need);
}

// An owned card at evolution 2 takes the price of evolution 3; a card that isn't owned takes the
// `particles` of its card data.
int ParticlesNeededFor(int cardId) {
  DataPool::Card owned = DataPool::MyCards.GetCard(cardId);
  return owned ? CardParticleData::GetPrice(SafeAdd(owned->evolution, 1)).particles
               : CardDataCollection::GetCard({cardId, 0, 1}).particles;
}

void UIItem::Set(const ItemData::ShortData& data) {
  // A tile that is filled again for another stack must not keep the old selection.
  SetState(ToggleState::NotSelected);
  Current_data = data;
  if (frame) frame->SetActive(false);
  time_consumable->SetActive(false);
  // The time of the whole stack is shown: 3 pieces with a value of 600 give 1800 seconds. Widening
  // to 64 bits before the multiplication keeps large stacks from overflowing an int.
  if (ItemData::Item item = data.Data(); item && item->type == 2) {
    art->SetArt(ArtCollection::GetConsumable(1));
    count->SetText(StringTools::SecondsToCooldownTwoShortWord2(std::int64_t{data.count} * item->value, 10));
    return;
  }
  art->SetArt(ArtCollection::GetItemArt(data.id));
  // A negative `require` means that nothing is asked for; 0 is still shown as a pair, such as 3/0.
  count->SetText(data.require < 0 ? ToStringWithSpaces(data.count) : HaveAndNeed(data.count, data.require));
}

void UIItem::SetState(ToggleState state) {
  // The new state is stored and the old one compared, so a repeated state touches no widget. A
  // fresh view already counts as not selected, and its first `Set` leaves the mark as the layout
  // made it.
  if (std::exchange(_state, state) == state) return;
  sprite->SetActive(state == ToggleState::Selected);
  art->color = state == ToggleState::Selected ? Color::Hex(0x808080) : Color();
}

void UICardParticle::Set(const CardParticleData& data) {
  Current_data = data;
  art->SetArt(ArtCollection::GetCardAvatar(data.cardId));
  if (count) count->SetText(ToStringWithSpaces(data.count));
}

void UICardParticle::SetCard(int cardId) {
  CardParticleData shards;
  shards.cardId = cardId;
  Set(shards);
}

void UIGem::Set(const GemData& data) {
  // Here 0 already means that nothing is asked for, unlike `require` of the items.
  bool isRequired = data.need > 0;
  Current_data = data;
  art->SetArt(ArtCollection::GetGemArt(data.type, data.size));
  if (frame) {
    int border = isRequired ? 0 : 14;
    frame->SetArt(ArtCollection::GetGemFrame(isRequired ? 1 : 0));
    frame->border = {border, border, border, border};
  }
  count->SetText(isRequired ? HaveAndNeed(data.count, data.need) : ToStringWithSpaces(data.count));
  clock->SetActive(data.isUpgrading);
  // Listeners find the plain view filled, but they run before `UIInventoryGem` writes its title.
  OnSet.Raise(data);
}

void UIInventoryItem::Set(const ItemData::ShortData& data) {
  UIItem::Set(data);
  ItemData::Item item = data.Data();
  title->SetText(item ? item->name : "");
  coolness->SetActive(item && item->type == 1);
  if (item) coolness->SetArt(ArtCollection::GetItemCoolnessIcon(item->coolness));
}

void UIInventoryCardParticle::Set(const CardParticleData& data) {
  UICardParticle::Set(data);
  title->SetText(CardDataCollection::GetCard({data.cardId, 0, 1}).name);
  spritePlus->SetActive(data.count >= ParticlesNeededFor(data.cardId));
}

void UIInventoryGem::Set(const GemData& data) {
  UIGem::Set(data);
  title->SetText(Gems::GetGemFullName(data.type, data.size, false));
}
