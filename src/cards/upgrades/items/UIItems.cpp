/*
 * Fills the inventory screen and handles its tabs and taps. Set sorts each list it is given, lays
 * it out as tiles and then picks a tab; if the screen is shown, the pick goes through the menu to
 * OnSelectMenu, which swaps containers, footers and title. On the items tab a tap opens the item's
 * details or, while the bulk-scrap menu is out, toggles the tile for it. Lists must be filled
 * before a tab is picked, because the empty label and the scrap button depend on a count of
 * visible tiles.
 */
#include "cards/upgrades/items/UIItems.h"

#include <algorithm>
#include <map>

#include "base/SafeMath.h"
#include "cards/upgrades/items/GemCombineRequest.h"
#include "cards/upgrades/items/InventoryRequests.h"
#include "cards/upgrades/items/ItemDetails.h"
#include "data/Player.h"
#include "engine/widgets/Dock.h"
#include "net/Queue.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/widgets/UISharedPrefabs.h"

namespace {

constexpr int kColumns = 3, kFewestToScrapInBulk = 4;
constexpr Vec2 kFirstTile{-200, -110}, kTileStep{200, 212};
constexpr float kBottomBar = 94, kParseMenuHeight = 144;

/// Tiles are made as they are needed; spare ones are hidden.
template <class Tile, class Base, class Data>
void FillTiles(std::vector<Ref<Base>>& tiles, const std::vector<Data>& entries, Object& tab, const Prefab& prefab,
               std::type_identity_t<std::function<void(const Data&)>> onTap) {
  // A tile is built once and reused for whatever entry lands on its index, so onTap is set here
  // once and gets the entry as its argument. Entry 4 goes to column 4 % 3 = 1 and row 4 / 3 = 1,
  // at x = -200 + 200 = 0 and y = -110 - 212 = -322.
  for (int i = std::ssize(tiles); i < std::ssize(entries); ++i) {
    Tile& tile = prefab.Make<Tile>(tab);
    tile.object().name = "tile" + std::to_string(i + 1);
    tile.object().position = kFirstTile + Vec2{kTileStep.x * static_cast<float>(i % kColumns),
                                               -kTileStep.y * static_cast<float>(i / kColumns)};
    tile.SetOnClickAction(onTap);
    tiles.emplace_back(tile);
  }
  // A shorter list hides the tail without clearing it, so a hidden tile still holds its old entry
  // and lookups by id must allow for that.
  for (std::size_t i = 0; i < tiles.size(); ++i) {
    tiles[i]->SetActive(i < entries.size());
    if (i < entries.size()) tiles[i]->Set(entries[i]);
  }
}

int ShownTiles(const Object& tab) {
  return static_cast<int>(std::ranges::count_if(tab.RawChildren(), [](const auto& tile) { return tile->IsActive(); }));
}

/// The largest key first; equal ones keep their order.
template <class Entry>
void SortDown(std::vector<Entry>& entries, auto key) {
  // A multimap keeps equal keys in order of insertion, which makes the sort stable. decltype
  // doesn't evaluate entries[0], so an empty vector is fine.
  std::multimap<decltype(key(entries[0])), Entry, std::greater<>> sorted;
  for (const Entry& entry : entries) sorted.emplace(key(entry), entry);
  entries.clear();
  for (const auto& [rank, entry] : sorted) entries.push_back(entry);
}

/// The coolest first, and among those the plainest.
std::vector<ItemData::ShortData> ItemsOfType(std::vector<ItemData::ShortData> items, int type) {
  // Entries whose Data() is null are dropped here, since the sort key below reads through it.
  std::erase_if(items, [type](const auto& item) { return !item.Data() || item.Data()->type != type; });
  // Negating the quality reverses its order within the descending sort. Coolness/quality pairs
  // 3/5, 3/2 and 4/1 get the keys (3, -5), (3, -2) and (4, -1) and come out as 4/1, 3/2, 3/5.
  SortDown(items, [](const auto& item) { return std::pair(item.Data()->coolness, SafeSub(0, item.Data()->quality)); });
  return items;
}

}  // namespace

void UIItems::OnEnabled() {
  HearWhileShown(menu->SelectEvent, [this](int index) { OnSelectMenu(index); });
  menu->Select(loadedTab);
  scrollView->ResetSoon();
}

void UIItems::Set(std::optional<std::vector<ItemData::ShortData>> itemData,
                  std::optional<std::vector<CardParticleData>> cardParticleData,
                  std::optional<std::vector<GemData>> gemData, int tabId) {
  if (itemData) SetItems(std::move(*itemData));
  if (cardParticleData) SetParticles(std::move(*cardParticleData));
  if (gemData) SetGems(std::move(*gemData));
  SetTab(tabId);
  ScreenSetEvent.Raise();
  // Needed even though OnSelectMenu does the same, because a hidden screen doesn't select a tab
  // now and the scrap menu must still get the new itemList.
  InitParseMenu();
}

void UIItems::SetItems(std::vector<ItemData::ShortData> all) {
  FillTiles<UIInventoryItem>(consumableList, ItemsOfType(all, 2), *containers[kConsumables],
                             UISharedPrefabs::InventoryItemPrefab, [](const ItemData::ShortData& item) {
                               PanelOf<UIItemConsumableDetailed>()->Set(item);
                               StateMachine::SetState(GameState::ItemConsumableDetailed);
                             });
  // This settles ties among the type 1 items by ascending id. The consumables were taken above, so
  // their ties keep the order given.
  std::ranges::sort(all, {}, &ItemData::ShortData::id);
  FillTiles<UIInventoryItem>(itemList, ItemsOfType(all, 1), *containers[kItems], UISharedPrefabs::InventoryItemPrefab,
                             [this](const ItemData::ShortData& item) { OnItem(item); });
}

void UIItems::SetParticles(std::vector<CardParticleData> shards) {
  SortDown(shards, [](const CardParticleData& stack) { return stack.count; });
  Ref<UIItemCardParticleDetailed> details = BuiltPanelOf<UIItemCardParticleDetailed>();
  // If the details panel shows shards that are gone from the new list, it is redrawn with a count
  // of zero; otherwise it would keep the old count.
  if (details && details->m_data && !std::ranges::count(shards, details->m_data->cardId, &CardParticleData::cardId)) {
    details->m_data->count = 0;
    details->Set(*details->m_data);
  }
  FillTiles<UIInventoryCardParticle>(cardParticleList, shards, *containers[kParticles],
                                     UISharedPrefabs::InventoryCardParticlePrefab, [](const CardParticleData& data) {
                                       PanelOf<UIItemCardParticleDetailed>()->Set(data);
                                       StateMachine::SetState(GameState::ItemCardParticleDetailed);
                                     });
}

void UIItems::SetGems(std::vector<GemData> gems) {
  // The gem being upgraded gets an entry of its own, one size up: a timer on a gem of size 3 adds
  // one of size 4.
  if (const UpgradeTimerData& timer = Player::UpgradeTimer(); timer.IsGem())
    gems.emplace_back(timer.gemType, SafeAdd(timer.gemSize, 1), 1, true);
  // true ranks above false, so an upgrading gem comes first; the rest follow by falling type, then
  // size.
  SortDown(gems, [](const GemData& gem) { return std::tuple(gem.isUpgrading, gem.type, gem.size); });
  FillTiles<UIInventoryGem>(gemsList, gems, *containers[kGems], UISharedPrefabs::InventoryGemPrefab,
                            [](const GemData& gem) { Queue("VIEW_GEM", &GemCombineRequest::SendViewGem, gem); });
}

void UIItems::SetTab(int tabId) {
  auto isTab = [this](int id) { return id >= 0 && id < std::ssize(containers); };
  // kStoredTab and kOnlyRefresh are negative and fail isTab, so they read the saved tab instead of
  // overwriting it.
  if (isTab(tabId)) SaveManager::SetSaveInt(SaveManager::Keys::InventoryTab, tabId);
  else tabId = SaveManager::GetSaveInt(SaveManager::Keys::InventoryTab, kItems);
  // The saved number is checked as well, since it is later used as an index into the containers.
  loadedTab = isTab(tabId) ? tabId : kItems;
  // A hidden screen just remembers the tab; OnEnabled selects it later.
  if (object().IsActive()) menu->Select(loadedTab);
}

void UIItems::Actualize() { Queue("ACTUALIZING_INVENTORY", &ItemInventoryRequest::Send, kOnlyRefresh); }

std::string UIItems::GetTabName(int id) {
  return id == kItems       ? Loc::Get("Предметы")
         : id == kParticles ? Loc::Get("Частицы")
         : id == kGems      ? Loc::Get("Самоцветы")
                            : "";
}

Ref<UICardParticle> UIItems::GetParticle(int id) const {
  // Hidden tiles are skipped because they may still carry a card from an earlier, longer list.
  for (const Ref<UICardParticle>& tile : cardParticleList)
    if (tile->object().IsActive() && tile->Current_data->cardId == id) return tile;
  return nullptr;
}

void UIItems::OnSelectMenu(int index) {
  SaveManager::SetSaveInt(SaveManager::Keys::InventoryTab, index);
  loadedTab = index;
  bool canScrapInBulk = index == kItems && IsNeededParseButton();
  for (int i = 0; i < std::ssize(containers); ++i) {
    containers[i]->SetActive(i == index);
    // The items footer gives way to the bulk-scrap button once at least four items are visible.
    footerLabels[i]->SetActive(i == index && !canScrapInBulk);
  }
  title->SetText(GetTabName(index));
  emptyLabel->SetActive(ShownTiles(*containers[index]) == 0);
  _item_open_parseMenu->SetActive(canScrapInBulk);
  _parseMenu->ResetItemState();
  InitParseMenu();
  scrollView->Reset();
}

void UIItems::OnItem(const ItemData::ShortData& item) {
  if (_parseMenu->State() == ParseMenuState::Deactivate) {
    PanelOf<UIItemDetailed>()->Set(item, UIItemDetailed::State::BASE);
    return StateMachine::SetState(GameState::ItemDetailed);
  }
  // The tap came from a tile in this list, so there is a match. Tiles in use lie before the hidden
  // ones, so the first match is the visible tile even if a spare one holds the same id.
  Ref<UIItem> tile =
      *std::ranges::find(itemList, item.id, [](const Ref<UIItem>& one) { return one->Current_data->id; });
  tile->ChangeState();
  _parseMenu->OnItemChangeState(tile);
}

bool UIItems::IsNeededParseButton() const { return ShownTiles(*containers[kItems]) >= kFewestToScrapInBulk; }

void UIItems::InitParseMenu() {
  _parseMenu->Init(itemList);
  _parseMenu->ForceClose();
  _parseMenu->LabelUpdate();
  MakeRoomForParseMenu(false);
}

void UIItems::OnClickParseMenu() {
  PlayClick();
  _parseMenu->ChangeState();
  MakeRoomForParseMenu(_parseMenu->State() == ParseMenuState::Active);
}

void UIItems::MakeRoomForParseMenu(bool isOpen) {
  float& margin = scrollView->object().Get<Dock>()->margins.bottom;
  // exchange stores the new margin and returns the old one, so rise is the change, and a repeated
  // call with the same state moves nothing. Opening goes from 94 to 238, a rise of 144.
  float wanted = kBottomBar + (isOpen ? kParseMenuHeight : 0), rise = wanted - std::exchange(margin, wanted);
  Panel& window = *scrollView->object().panel();
  // Taking 144 off the height while moving the centre up by 72 keeps the top edge in place and
  // lifts the bottom one.
  window.clipSize.y -= rise;
  window.clipOffset.y += rise / 2;
  _foterLabel->SetTerm(isOpen ? "Отмена" : "Items_footer_disassemble");
  _item_open_parseMenu->object().Get<Sprite>()->SetArt(isOpen ? "frames/button-grey" : "frames/button-blue");
}

void UIItems::OnClose() {
  Taps::CloseTo({GameState::Exploration, GameState::FightPvPWait_v02, GameState::FightTournament, GameState::Clan,
                 GameState::ChampionshipEnter, GameState::ClanWar});
}
