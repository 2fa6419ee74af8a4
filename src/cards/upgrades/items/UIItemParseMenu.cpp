/*
 * Lets the player choose many tiles and scrap them together. Single tiles and the grade switches
 * both change the list in ScanUrls, whose events lead to OfferChosen, so the button and the price
 * follow the choice without further calls. OnParse queues the chosen stacks, and the request later
 * comes back to this menu to offer the choice again or to play the coins.
 */
#include "cards/upgrades/items/UIItemParseMenu.h"

#include <algorithm>

#include "base/SafeMath.h"
#include "cards/upgrades/NextStep.h"
#include "cards/upgrades/items/InventoryRequests.h"
#include "cards/upgrades/items/UIItemScrap.h"
#include "data/ArtCollection.h"
#include "engine/layout/Layout.h"
#include "net/Queue.h"
#include "text/Counts.h"

namespace {

// An unknown item counts as 0, which is in none of the switches' groups.
int CoolnessOf(const ItemData::ShortData& stack) { return stack.Data() ? stack.Data()->coolness : 0; }

}  // namespace

void ScanUrls::Add(const Ref<UIItem>& item) {
  // Tiles are compared by identity, so two tiles with equal items both count.
  if (std::ranges::count(items, item.get(), &Ref<UIItem>::get)) return;
  items.push_back(item);
  AddEvent.Raise();
}

void ScanUrls::Remove(const Ref<UIItem>& item) {
  RemoveAll([&](const Ref<UIItem>& one) { return one.get() == item.get(); });
}

void ScanUrls::RemoveAll(const std::function<bool(const Ref<UIItem>&)>& match) {
  // The event is raised even if nothing matched; listeners must not take it as proof of a change.
  std::erase_if(items, match);
  RemoveEvent.Raise();
}

void ScanUrls::Cleare() {
  items.clear();
  RemoveEvent.Raise();
}

// The list is emptied first, so it must not be given its own Items(). An empty argument raises no
// event, since the events come from Add.
void ScanUrls::Convert(const std::vector<Ref<UIItem>>& others) {
  items.clear();
  for (const Ref<UIItem>& item : others) Add(item);
}

void UIParseMenuItem::Init(int coolness) {
  Coolness = coolness;
  _icon->SetArt(ArtCollection::GetItemCoolnessIcon(coolness));
  SetState(ToggleState::NotSelected);
}

void UIParseMenuItem::SetState(ToggleState state) {
  _activeBack->SetActive(state == ToggleState::Selected);
  _deactiveBack->SetActive(state == ToggleState::NotSelected);
}

void UIParseMenuItem::ChangeState() {
  SetState(Toggled(State()));
  object().GetAbove<UIItemParseMenu>()->UpdateActiveIcon(Coolness, State());
}

void UIItemParseMenu::OnCreated() {
  auto follow = [this] { OfferChosen(); };
  _selectedItemList.AddEvent.SubscribeForever(follow);
  _selectedItemList.RemoveEvent.SubscribeForever(follow);
  // The tween ends in both directions: after rising the bar stays active, after sinking it is
  // switched off here.
  _tweenPosition->onFinish.Set([this] { _tweenPosition->SetActive(_state == ParseMenuState::Active); });
}

void UIItemParseMenu::OfferChosen() {
  UpdateActiveButton(!_selectedItemList.Items().empty());
  LabelUpdate();
}

void UIItemParseMenu::Init(std::vector<Ref<UIItem>> items) {
  _slots = std::move(items);
  // The tiles may be replaced by a later call, but the switches are made once.
  if (!_icons.empty()) return;
  // Each switch covers its number and the next, so 5 takes coolness 5 and 6, and together they
  // cover 1 to 10.
  for (int coolness : {1, 3, 5, 7, 9}) {
    auto& icon = Layout::Make<UIParseMenuItem>(_uiGrid->object(), "UIItemParseMenu", "grade");
    icon.object().name += std::to_string(coolness);
    icon.Init(coolness);
    _icons.emplace_back(icon);
  }
  _uiGrid->Reposition();
}

void UIItemParseMenu::SetState(ParseMenuState state) {
  // A repeated state must not start the movement again.
  if (std::exchange(_state, state) == state) return;
  // Switched on before either movement, as a hidden bar could not be seen rising or sinking.
  _tweenPosition->SetActive(true);
  if (state == ParseMenuState::Active) _tweenPosition->PlayForward();
  else _tweenPosition->PlayReverse();
}

void UIItemParseMenu::ChangeState() {
  SetState(_state == ParseMenuState::Active ? ParseMenuState::Deactivate : ParseMenuState::Active);
  ResetItemState();
}

// Closes at once, without the movement. The list of chosen tiles isn't touched; ResetItemState is
// what empties it.
void UIItemParseMenu::ForceClose() {
  _state = ParseMenuState::Deactivate;
  _tweenPosition->ToStart();
  _tweenPosition->SetActive(false);
  UpdateActiveButton(false);
}

void UIItemParseMenu::ResetItemState() {
  for (const Ref<UIItem>& slot : _slots) slot->SetState(ToggleState::NotSelected);
  // Its event also hides the button and brings the price to zero.
  _selectedItemList.Cleare();
  for (const Ref<UIParseMenuItem>& icon : _icons) icon->SetState(ToggleState::NotSelected);
}

void UIItemParseMenu::OnItemChangeState(const Ref<UIItem>& item) {
  if (item->State() == ToggleState::Selected) _selectedItemList.Add(item);
  else _selectedItemList.Remove(item);
}

void UIItemParseMenu::OnItemsMenuChangeState(int coolness, ToggleState state) {
  auto isInGroup = [coolness](const Ref<UIItem>& slot) {
    int own = CoolnessOf(*slot->Current_data);
    return slot->IsActive() && (own == coolness || own == coolness + 1);
  };
  // A copy, because Convert empties the list before it fills it. Tiles chosen earlier come first,
  // and those added twice below are dropped by Add.
  std::vector<Ref<UIItem>> chosen = _selectedItemList.Items();
  for (const Ref<UIItem>& slot : _slots) {
    if (!isInGroup(slot)) continue;
    slot->SetState(state);
    chosen.push_back(slot);
  }
  if (state == ToggleState::Selected) _selectedItemList.Convert(chosen);
  else _selectedItemList.RemoveAll(isInGroup);
}

std::vector<ItemData::ShortData> UIItemParseMenu::Chosen() const {
  std::vector<ItemData::ShortData> stacks;
  // A chosen tile that has since been hidden is left out, both of the price and of the request.
  for (const Ref<UIItem>& tile : _selectedItemList.Items())
    if (tile->IsActive()) stacks.push_back(*tile->Current_data);
  return stacks;
}

// Counts whole stacks: 3 pieces at 20 and 2 at 50 give 160.
int UIItemParseMenu::CalculateSilverSum() const {
  int sum = 0;
  for (const ItemData::ShortData& stack : Chosen())
    sum = SafeAdd(sum, SafeMul(stack.count, CollectionCardsParsingPrices::GetParsingItemPrice(CoolnessOf(stack))));
  return sum;
}

void UIItemParseMenu::LabelUpdate() {
  vuilabel_price->GenerateLabelObjects(
      PricedCaption("Разобрать за", "SILVER", "+" + FormatStringTool::ToStringWithSpaces(CalculateSilverSum())));
}

void UIItemParseMenu::OnParse() {
  PlayClick();
  // A copy: another answer may refill the tiles before this one's turn comes.
  Queue("PARSE_SELECT_ITEMS", &ItemsParseRequest::SendDisasembleAll, Chosen());
  // Hidden until the answer, so the same choice isn't sent twice; a refusal shows it again through
  // OfferChosen.
  UpdateActiveButton(false);
  LabelUpdate();
}

void UIItemParseMenu::FlySilverAnimation() { UIItemScrap::FlySilver(*flying_silver, 100); }
