/*
 * Sends the inventory's requests as coroutines and carries their answers to the screens. Requests
 * answered with the whole bag end in ShowItems, by way of Load or Scrap; it refills the tabs of
 * UIItems and may go on to the speed-up window. Scrapping several stacks refills the same tabs by
 * itself, so both paths ask the shared newest whether an answer still counts. The remaining
 * requests wait for the server first and then open one window.
 */
#include "cards/upgrades/items/InventoryRequests.h"

#include <algorithm>

#include "app/hud/CommonPanelHeader.h"
#include "cards/upgrades/items/ItemDetails.h"
#include "cards/upgrades/items/UIItemConsumableSpeedUp.h"
#include "cards/upgrades/items/UIItemScrap.h"
#include "cards/upgrades/items/UIItems.h"
#include "engine/system/Console.h"
#include "net/NewestAnswer.h"
#include "shell/StateMachine.h"

namespace {

NewestAnswer newest;  // of those that tell what the bag holds

/// Without those that this version of the game doesn't know.
std::vector<ItemData::ShortData> ReadKnownItems(const JSONObject& answer) {
  auto items = ReadList<ItemData::ShortData>(answer.GetArray("userItems"));
  // WeakestAccelerator reads Data() without a check and relies on this.
  std::erase_if(items, [](const ItemData::ShortData& item) { return !item.Data(); });
  return items;
}

// Compares coolness first and quality only on a tie: (1, 5) is weaker than (3, 0). The list is a
// copy, since the other items are erased from it, and the empty case must leave before min, which
// needs at least one element.
std::optional<ItemData::ShortData> WeakestAccelerator(std::vector<ItemData::ShortData> items) {
  std::erase_if(items, [](const ItemData::ShortData& item) { return !item.Data()->IsAccelerator(); });
  if (items.empty()) return std::nullopt;
  return std::ranges::min(items, {},
                          [](const auto& item) { return std::pair(item.Data()->coolness, item.Data()->quality); });
}

// Without an accelerator the window still opens, with zero minutes, and its button sends nothing.
void OpenSpeedUp(const std::optional<ItemData::ShortData>& accelerator, bool isAnimated) {
  StateMachine::SetState(GameState::ItemConsumableSpeedUp);
  PanelOf<UIItemConsumableSpeedUp>()->Set(accelerator, isAnimated);  // it counts down only where it is seen
}

void ShowItems(const Answer& answer, int tabId, bool showSpeedUpScreen) {
  std::vector<ItemData::ShortData> items = ReadKnownItems(answer);
  CommonPanelHeader::AnimatedSilverUpdate(0, false);
  // An outdated answer leaves the tabs as they are, but the screen changes below still follow.
  if (!newest.Outdates(answer))
    PanelOf<UIItems>()->Set(items, ReadList<CardParticleData>(answer.GetArray("userParticles")),
                            ReadList<GemData>(answer.GetArray("userGems")), tabId);
  // This comes before OpenSpeedUp, so that the state of the speed-up window is the one that
  // remains.
  if (tabId != UIItems::kOnlyRefresh) StateMachine::SetState(GameState::ItemsList);
  if (showSpeedUpScreen) OpenSpeedUp(WeakestAccelerator(items), true);
}

}  // namespace

void ItemInventoryRequest::Send(int tabId) { Load(Get("/api/inventory"), kRead, tabId, false); }

void ItemInventoryRequest::SendRemove(int id) {
  Load(Get("/api/inventory", {{"delete", id}}), kWrite, UIItems::kStoredTab, false);
}

void ItemInventoryRequest::SendUseConsumable(int id) {
  Load(Get("/api/inventory/useConsumable", {{"consumable", id}}), kWrite, UIItems::kStoredTab, true);
}

void ItemInventoryRequest::SendConsumableSpeedUp(int minutes) {
  // The tabs are refilled without a change to ItemsList, and the speed-up window is then set as
  // animated, which starts its countdown over the time just bought.
  Load(Get("/api/inventory/speedUp", {{"time", minutes}}), kPaid, UIItems::kOnlyRefresh, true);
}

void ItemInventoryRequest::SendDisasemble(int type, int itemId, int count) {
  Scrap(Get("/api/inventory/disassemble", {{"itemId", itemId}, {"type", type}, {"count", count}}));
}

void ItemInventoryRequest::SendDisasembleGem(int type, int size, int count) {
  Scrap(Get("/api/inventory/disassembleGem", {{"size", size}, {"type", type}, {"count", count}}));
}

Routine ItemInventoryRequest::Scrap(ApiCall call) {
  Console::Log(call.address);
  Answer answer = co_await Exchange(call, kPaid);
  if (answer.Succeeded()) co_return ShowItems(answer, UIItems::kStoredTab, false);
  // The window may be gone when the answer comes; its Set turns the picture on again at the next
  // opening.
  if (auto scrap = ShownPanelOf<UIItemScrap>()) scrap->silver_art->SetActive(true);  // it flew off at the tap
}

Routine ItemInventoryRequest::Load(ApiCall call, ExchangeKind kind, int tabId, bool showSpeedUpScreen) {
  Answer answer = co_await Exchange(call, kind);
  if (answer.Succeeded()) ShowItems(answer, tabId, showSpeedUpScreen);  // a refusal must not empty the tabs
}

Routine ItemConsumableRequest::SendViewConsumable(ItemData::ShortData data) {
  if (!co_await Exchange(Get("/api/main"), kRead)) co_return;
  PanelOf<UIItemConsumableDetailed>()->Set(data);
  StateMachine::SetState(GameState::ItemConsumableDetailed);
}

Routine ItemConsumableRequest::SendViewConsumableSpeedUp() {
  Answer answer = co_await Exchange(Get("/api/inventory/getConsumable"), kRead);
  if (!answer) co_return;
  std::vector<ItemData::ShortData> items = ReadKnownItems(answer);
  // Nothing has been spent yet, hence no animation. Of several known items the last is taken.
  OpenSpeedUp(items.empty() ? std::nullopt : std::optional(items.back()), false);
}

Routine ItemScrapRequest::Send(int type, int itemId, int count) {
  Answer answer = co_await Exchange(Get("/api/inventory/disassembleInfo", {{"itemId", itemId}, {"type", type}}), kRead);
  JSONObject price = answer.GetObject("disassemble");
  // An answer without a price opens no window.
  if (!price) co_return;
  ItemData::ShortData item;
  item.id = itemId;
  item.count = count;
  UIItemScrap::Open({.item = item, .cost_silver = price.GetInt("silver")});
}

Routine ItemsParseRequest::SendDisasembleAll(std::vector<ItemData::ShortData> items) {
  JSONArray stacks;
  for (const ItemData::ShortData& item : items)
    if (ItemData::Item known = item.Data())
      stacks.Add(JSONObject()
                     .Add("itemId", std::to_string(item.id))
                     .Add("count", std::to_string(item.count))
                     .Add("type", std::to_string(known->type)));
  // Read before the exchange, because the comparison after the answer decides whether coins fly:
  // from 100 to 150 they do, from 100 to 100 they don't.
  int silverBefore = PanelData::current.silver;
  Answer answer =
      co_await Exchange(Post("/api/inventory/disassembleAll", {{"disassembleItems", stacks.ToString()}}), kWrite);
  Ref<UIItems> screen = PanelOf<UIItems>();
  // OnParse hid the button when it queued this request. OfferChosen brings it back, with the
  // price, if tiles are still chosen.
  if (!answer.Succeeded()) co_return screen->_parseMenu->OfferChosen();

  CommonPanelHeader::AnimatedSilverUpdate(0, false);
  if (!newest.Outdates(answer)) screen->Set(ReadKnownItems(answer), {}, {}, UIItems::kStoredTab);
  if (PanelData::current.silver > silverBefore) screen->_parseMenu->FlySilverAnimation();
  StateMachine::SetState(GameState::ItemsList);
}
