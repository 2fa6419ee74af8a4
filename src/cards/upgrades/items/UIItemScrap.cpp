/*
 * Runs the window that turns part of a stack of items or gems into silver. Open fills it before it
 * is shown, and OnEnabled then puts the slider on the whole stack and writes the labels.
 * Confirming plays the coins at once and queues the request, without waiting for the server.
 */
#include "cards/upgrades/items/UIItemScrap.h"

#include "app/hud/CommonPanelHeader.h"
#include "app/hud/UIParticles.h"
#include "base/Random.h"
#include "base/SafeMath.h"
#include "cards/upgrades/items/InventoryRequests.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"

bool UIItemScrap::IsUnlocked() { return ::PanelData::current.level > 4; }

void UIItemScrap::Open(const PanelData& data) {
  // Set comes first because it writes neither count nor silver; OnEnabled does that from the new
  // price and range.
  PanelOf<UIItemScrap>()->Set(data);
  StateMachine::SetState(GameState::ItemScrap);
}

void UIItemScrap::FlySilver(FlyingResource& from, int amount) {
  from.firework->Play();
  from.Play(amount, PanelOf<UIParticles>()->Silver, CommonPanelHeader::Instance()->SilverTargetIcon);
}

void UIItemScrap::OnCreated() {
  Hear(slider_count->onChange, [this](float) { OnChange(); });
}

void UIItemScrap::OnEnabled() {
  slider_count->SetValue(1);
  OnChange();
}

void UIItemScrap::Set(const PanelData& data) {
  panel_data = data;
  unique_id = Random::Guid();
  silver_art->SetActive(true);
  ItemData::Item item = data.item ? data.item->Data() : nullptr;
  title->SetText(data.gem ? Loc::Get("Разбор камней") : Loc::Get("Разбор предметов"));
  subTitle->SetText(item ? item->name : "");
  gem_art->SetActive(data.gem.has_value());
  item_art->SetActive(item != nullptr);
  if (data.gem) gem_art->Set(*data.gem);
  if (item) item_art->Set(*data.item);
  // One piece leaves nothing to choose, and Pieces() then gives 1 without the slider.
  slider_count->SetActive(Count() > 1);
  slider_count->most = Count();
}

void UIItemScrap::OnChange() {
  slider_count->Snap();
  std::int64_t pieces = slider_count->Pieces();
  label_scrap_count->SetText(FormatStringTool::ToStringWithSpaces(pieces));
  label_item_count->SetText(FormatStringTool::ToStringWithSpaces(pieces));
  // The count is 64 bits wide, so the product is too: 5 pieces at 40 show 200.
  label_silver_count->SetText(FormatStringTool::ToStringWithSpaces(pieces * panel_data.cost_silver));
}

void UIItemScrap::OnDisasemble() {
  int pieces = slider_count->Pieces();
  PlayClick();
  // A refused request puts the picture back if the window is still shown.
  silver_art->SetActive(false);
  FlySilver(*flying_silver, SafeMul(pieces, panel_data.cost_silver));
  // A gem goes before an item if both are given. Gems are named by type and size, items by type
  // and id.
  if (const auto& gem = panel_data.gem)
    Queue("INVENTORY_USE_REQUEST", &ItemInventoryRequest::SendDisasembleGem, gem->type, gem->size, pieces);
  else if (ItemData::Item item = panel_data.item ? panel_data.item->Data() : nullptr)
    Queue("INVENTORY_USE_REQUEST", &ItemInventoryRequest::SendDisasemble, item->type, item->id, pieces);
}

void UIItemScrap::OnClose() {
  PlayClick();
  StateMachine::SetState(StateHistory::GetLastState());
}
