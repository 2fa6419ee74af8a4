/*
 * Fills the windows for an item, an accelerator and the particles of a card, and turns their
 * buttons into queued requests or further windows. Set stores the data that the buttons use later,
 * so it has to come before any tap. The particle window also refreshes itself: when the
 * inventory's screen is set anew, it looks up its tile there and runs Set again with the tile's
 * data.
 */
#include "cards/upgrades/items/ItemDetails.h"

#include "base/Format.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/upgrades/items/InventoryRequests.h"
#include "cards/upgrades/items/UIItemScrap.h"
#include "cards/upgrades/items/UIItems.h"
#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/Times.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/hints/Bubble.h"
#include "ui/toolkit/timers/UpgradeTimerHelper.h"

void UIItemDetailed::Set(const ItemData::ShortData& data, State state) {
  ItemData::Item item = data.Data();
  // An unknown item changes nothing, so the window and m_data keep the previous item together.
  if (!item) return;
  m_data = data;
  headerSprite->SetHeight(88);
  art->SetArt(ArtCollection::GetItemArt(data.id));
  title->SetText(item->name);
  countTitle->SetText(FormatStringTool::ToStringWithSpaces(data.count));
  itemType->SetText(ItemData::GetItemQuality(item->quality));

  // For an item that is only looked at, the count and both blocks stay hidden.
  bool isOwn = state == State::BASE;
  countTitle->SetActive(isOwn);
  itemBlock->SetActive(isOwn && item->type == 1);
  consumableBlock->SetActive(isOwn && item->type == 2);
  // Exactly one of these two buttons shows: at level 4 it is the close button, at level 5 the
  // scrap button.
  buttonItemScrap->SetActive(UIItemScrap::IsUnlocked());
  buttonItemClose->SetActive(!UIItemScrap::IsUnlocked());
}

void UIItemDetailed::OnScrap() {
  PlayClick();
  // The price comes from the local table by coolness, so this window opens without a request,
  // unlike the one that ItemScrapRequest opens.
  if (ItemData::Item item = m_data.Data())
    UIItemScrap::Open(
        {.item = m_data, .cost_silver = CollectionCardsParsingPrices::GetParsingItemPrice(item->coolness)});
}

void UIItemDetailed::OnRemove() {
  PlayClick();
  Queue("INVENTORY_REMOVE_REQUEST", &ItemInventoryRequest::SendRemove, m_data.id);
}

void UIItemDetailed::OnUseConsumable() {
  PlayClick();
  Queue("INVENTORY_USE_REQUEST", &ItemInventoryRequest::SendUseConsumable, m_data.id);
}

void UIItemDetailed::OnClose() { Taps::CloseTo(); }

void UIItemConsumableDetailed::Set(const ItemData::ShortData& data) {
  // Both fields are stored before the check and the drawing, since IsAccelerator reads the one and
  // CanUseAccelerator the other.
  consumable_data = data;
  timerData = Player::UpgradeTimer();
  if (IsAccelerator()) SetAccelerator(data);
}

void UIItemConsumableDetailed::SetAccelerator(const ItemData::ShortData& data) {
  ItemData::Item item = data.Data();
  art->SetArt(ArtCollection::GetConsumable(1));
  title->SetText(item->name);
  description->SetText(item->description);
  // The total for the whole stack in seconds: 3 pieces of 900 make 2700. The count is widened
  // first, so that the product is computed in 64 bits and a big stack can't overflow an int.
  subTitle->SetText(Format(Loc::Get("Ускорение времени: 0"),
                           StringTools::SecondsToCooldownAllShortWords(std::int64_t{data.count} * item->value)));
  SetButton(CanUseAccelerator());
}

// Changes the look alone. The grey button still takes taps, and OnUseConsumable answers them with
// a bubble that gives the reason.
void UIItemConsumableDetailed::SetButton(bool isActive) {
  MaterialsCollection::SetGrayScale({sprite_button}, !isActive);
  text_button->color = Color::Hex(isActive ? 0xe6ffc8 : 0xc8c8c8);
}

void UIItemConsumableDetailed::OnUseConsumable() {
  PlayClick();
  if (!IsAccelerator()) return;
  if (CanUseAccelerator()) UpgradeTimerHelper::ShowConsumableSpeedUp();
  else Bubble::Set(sprite_button, Loc::Get("Нет активного улучшения"), 3, Bubble::UpRight);
}

void UIItemConsumableDetailed::OnClose() { Taps::CloseTo(); }

void UIItemCardParticleDetailed::OnCreated() {
  Hear(UIItems::ScreenSetEvent, [this] { ActualizeScreen(); });
}

void UIItemCardParticleDetailed::Set(CardParticleData data) {
  constexpr const char* kLine = "[AACCFF]{0}: [FFFFFF]{1}";
  int needed = ParticlesNeededFor(data.cardId);
  m_data = data;
  particle->Set(data);
  titleLabel->SetText(CardDataCollection::GetCard({data.cardId, 0, 1}).name);
  haveLabel->SetText(Format(kLine, Loc::Get("У вас"), FormatStringTool::ToStringWithSpaces(data.count)));
  needLabel->SetText(Format(kLine, Loc::Get("Требуется"), needed));
  // Having exactly the needed number is enough: 49 of 50 asks for more, 50 of 50 doesn't.
  infoLabel->SetText(data.count < needed ? Loc::Get("Частицы нужны для сборки новых карт и эволюции существующих")
                                         : Loc::Get("У вас достаточно частиц для проведения эволюции!"));
}

void UIItemCardParticleDetailed::ActualizeScreen() {
  if (!m_data) return;
  Ref<UICardParticle> tile = PanelOf<UIItems>()->GetParticle(m_data->cardId);
  // If the inventory no longer has a tile for this card, the window keeps the last count it
  // showed.
  if (tile) Set(*tile->Current_data);
}

void UIItemCardParticleDetailed::OnCard() {
  if (!m_data) return;
  Ref<UIBigCardInfo> info = PanelOf<UIBigCardInfo>();
  // An owned card opens as it is. For a card not yet owned, a stand-alone one is made from its id,
  // and the particle counts go along to show how far its assembly is.
  if (DataPool::Card owned = DataPool::MyCards.GetCard(m_data->cardId))
    return info->Set(owned, SmallCard::OnClickActions::null_action);
  auto card = std::make_shared<DataPool::CardDataShort>(m_data->cardId, 0, 1);
  NotFoundCard missing{.data = card, .currParticles = m_data->count, .particles = ParticlesNeededFor(card->id)};
  info->Set({.data = card, .unassembledCard = missing});
}

void UIItemCardParticleDetailed::OnClose() { StateMachine::SetState(StateHistory::GetLastState()); }
