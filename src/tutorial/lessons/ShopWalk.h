#pragma once

#include "tutorial/Script.h"

class UIShopGold_Item;

/// What the lessons between the bosses share: when they start, and the ways through the shop.
namespace ShopWalk {

/// Where the narrator stands while the footer has to stay in sight.
constexpr Vec2 kFigureOverFooter{-97, -234}, kBubbleOverFooter{0, 40};

/// The map has opened with exactly as many bosses beaten as this lesson wants, and no new level waits to be shown.
bool IsMapAt(GameState state, Lesson lesson);
bool IsShopShown();
bool IsRewardShown();

/// A hidden hole as large as the button, which may sell something.
Hole ButtonHole(Widget& button, Script::Action action);
/// A hidden one on each pack of gold, in their order; `buy` gets the pack's place, from 0.
std::vector<Hole> GoldPackHoles(std::function<void(int place, UIShopGold_Item& pack)> buy);

// Steps.
/// The narrator says these, and the player opens the shop by the footer.
void EnterShop(UITutorial& main, const std::vector<std::string>& keys);
/// Waits for the shop and shows its first tab, whichever it remembered.
void StartAtMainTab(Script& script);
void PressTab(Script& script, int tab);

}  // namespace ShopWalk
