/*
 * Gives the upgrade tests a shared player, the paths they tap and ask for, and steps that wait
 * until the game has settled.
 */
#pragma once

#include "cards/collection/info/UIBigCardInfo.h"
#include "practice/Game.h"
#include "tests/GameWorld.h"

constexpr const char *kBuyPath = "/api/shop/buy_upgrade_card", *kFinishPath = "/api/shop/getUpgradeCard";
constexpr const char *kBuy = "upgradePanel/buttonSprite", *kFinishForGold = "goldCostTimer/buttonSprite";
constexpr const char* kBag = "CommonPanelFooter_v05/sectors3";
constexpr int kAccelerator = 11;

/// A player with cards to upgrade and a full bag.
struct Smithy : GameWorld {
  using GameWorld::GameWorld;
  Smithy() : GameWorld("smith") {}

  Smithy& Do(std::initializer_list<Path> taps) {
    // Settles after each tap, because the next path may exist only once the screen has changed.
    for (Path path : taps) Tap(path), Settle();
    return *this;
  }
  Smithy& OpenCard(int id) {
    Do({"CommonPanelFooter_v05/sectors1"});
    PanelOf<UIBigCardInfo>()->Set(DataPool::MyCards.GetCard(id), SmallCard::OnClickActions::null_action);
    Settle();
    return *this;
  }
  Smithy& GoBack() {
    Back(), Settle();
    return *this;
  }
  // Does no harm when no result is open.
  void CloseResult() {
    while (IsShown("anywhere")) Tap("anywhere").Frames(2);
    Settle();
  }
  // The card must belong to the player: the pointer is followed unchecked.
  practice::Card& Card(int id) { return *Me().FindCard(id); }
};
