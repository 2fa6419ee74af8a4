/*
 * Sends the player to the shop or the map for whatever an upgrade lacks, and asks which bosses
 * drop an item. The way to the chests is a coroutine that waits until no shop request is pending.
 * The ways to gems and bosses hand a callback to the request queue instead.
 */
#include "cards/upgrades/WaysToGet.h"

#include "net/Queue.h"
#include "pve/exploration/BossRequests.h"
#include "pve/exploration/UIExploration.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/screen/UIShop_v02.h"
#include "shop/sections/Chests.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

Ref<Sprite> BestChestOnSale() {
  Rows<UIShopBuster_Item>& chests = PanelOf<UIShop_v02>()->busters_section->buster_objects;
  // The search runs backwards, so the last available chest wins: if only chests 1 and 2 are
  // available, it returns the icon of 2.
  for (int i = chests.Count() - 1; i >= 0; --i)
    if (chests.At(i).panel_data.available) return chests.At(i).icon;
  return nullptr;
}

/// It belongs to no screen, so it outlives the panel that began it.
Routine WalkToChests(std::string hint) {
  BlockScreen::SetBlock(true);
  UIShop_v02::ScrollToBusters();
  while (ActionManager::HasRequest("shop_main")) {
    // Setting the block again on each frame keeps it up even if something else lifts it during the
    // wait.
    BlockScreen::SetBlock(true);
    co_await NextFrame();
  }
  co_await Seconds{0.5};
  Bubble::Set(BestChestOnSale(), hint, 6, Bubble::UpLeft, {0, 45});
  BlockScreen::SetBlock(false);
}

}  // namespace

void WaysToGet::Chests(const std::string& hint) {
  PlayClick();
  WalkToChests(hint);
}

void WaysToGet::Gems(const GemData& gem) {
  PlayClick();
  // The gem is captured by value, since the callback may run after the caller's reference has
  // gone.
  Queue("shop_main", &ShopMainRequest::Send, [gem] {
    StateMachine::SetState(GameState::Shop);
    UIShop_v02::ScrollToGems(gem);
  });
}

void WaysToGet::Item(int itemId) {
  PlayClick();
  AskForBosses(itemId, [](BossPtr first, BossPtr best) { UIExploration::ShowBossForRaidForItems(best); });
}

void WaysToGet::AskForBosses(int itemId, std::function<void(BossPtr first, BossPtr best)> then) {
  constexpr const char* kFilter = "OPEN_BOSS_WITH_ITEM";
  if (ActionManager::HasRequest(kFilter)) return;  // this one would be dropped, and nothing would end its block
  if (then) BlockScreen::SetBlock(true);
  Queue(kFilter, &BossWithItemRequest::Send, itemId, then);
}
