/*
 * Builds the Room for the towers and the seasonal events: Valentine, Halloween and New Year. The
 * steps work from two sides. Some tap the client as a player would, others change the practice
 * server's data for the player, end a fight there or let time pass. What is changed on the server
 * comes before the taps that open the screen showing it, so the order within a list must be kept.
 */
#include "events/halloween/UIShopHalloween.h"
#include "events/newyear/UIHalloweenChest.h"
#include "events/valentine/UIValentine.h"
#include "gallery/Exhibit.h"
#include "practice/Game.h"
#include "practice/fight/Fights.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "shell/StateMachine.h"

namespace gallery {
namespace {

// kFirstTower lies on the screen that kTowers opens, and kIceChest on the one that kTree opens, so
// neither can come first.
constexpr const char *kTowers = "UIMainMenu/towerObject", *kFirstTower = "towersList1/open",
                     *kTree = "UIMainMenu/newYearTree", *kIceChest = "UINewYearTree/chest";

// Sleep counts in seconds: 29 minutes are passed on as 1740.
Step MinutesLater(int minutes) {
  return [minutes](HeadlessGame& game) { game.Sleep(minutes * 60); };
}

// Leaves the player in a running fight on the given floor, with the tower already open; floor 3
// taps stage3/background.
Step FightsFloor(int floor) {
  return [floor](HeadlessGame& game) {
    // Emptied before the tap, because what follows waits for the fight itself and has no step for
    // choosing a spell.
    game.Me().spells.clear();
    game.Tap("stage" + std::to_string(floor) + "/background").RunUntil([] {
      return StateMachine::State() == GameState::FightPvP;
    });
    game.Run(8);
  };
}

// Needs a fight in progress, so it comes after FightsFloor in each list.
Step EndsFight(bool wins) {
  return Hurried([wins](HeadlessGame& game) {
    practice::Referee& fight = *practice::FightOf(game.Me());
    // The side named here is the loser: for a win the opponent gives up, for a defeat the player
    // does.
    fight.GiveUp(wins ? fight.Other(fight.SideOf(game.Me())) : fight.SideOf(game.Me()));
    // The result is decided on the server, so the client is run until it has reached the reward,
    // and then a little longer for the window to show.
    game.RunUntilState(GameState::TowerReward);
    game.Run(1.5);
  });
}

/// Wins the floors below the top one without a screen.
void ClimbsToTheTop(HeadlessGame& game) {
  // A second client with the player's own id and token. What it asks for counts for the same
  // player, while the screen stays where it is.
  OtherPlayer same{game.server, game.Me().id, game.Me().token};
  // Floors 3 and 4 are won here, which leaves floor 5 for the fight that tower-passed plays on the
  // screen.
  for (const char* floor : {"3", "4"}) {
    same.Ask("/api/tower/openStage", {{"towerId", "1"}, {"stage", floor}});
    // Exists only once openStage has been answered. Each fight is won and left before the next
    // floor is opened.
    practice::Referee& fight = *practice::FightOf(game.Me());
    fight.Win(fight.SideOf(game.Me()));
    practice::LeaveFight(game.Me());
  }
}

/// Every button that the menu can have at one time.
void CrowdsTheMenu(HeadlessGame& game) {
  game.Me().saved = false;
  game.Me().tokens["goblinTokens"] = 170;
  // Lets the client catch up with the changed data before the menu is looked up and altered by
  // hand.
  game.Sleep(61).Settle();
  Ref<UIMainMenu> menu = PanelOf<UIMainMenu>();
  // The news button and the level mark are switched on directly, whatever the player's data say.
  menu->btnNews->SetActive(true);
  menu->object().FindBelow("levelupIndicator")->FindBelow("visual_root")->SetActive(true);
}

// Builds two shop widgets by hand, one above the other, on a ground that hides the menu. Of the
// two rows for the shelf only the second has a bonus, so both looks can be seen.
void ShowUnusedShelves(HeadlessGame& game) {
  Object& sheet = game.Root().AddChild("shelves");
  sheet.Add<Panel>().depth = 100;
  auto& ground = sheet.AddChild("ground").Add<Sprite>();
  ground.SetArt("events/sky-witch");
  ground.SetSize(2000, 2000);
  ground.object().Add<Collider>();
  Object& shelf = sheet.AddChild("shelf");
  shelf.position = {0, 450};
  shelf.Add<UIShopHalloween>().Set(ReadList<KeysInfo>(
      JSONArray::Parse(R"([{"id": 1, "gold": 40, "keys": 10}, {"id": 2, "gold": 200, "keys": 50, "bonus": 5}])")));
  Object& pack = sheet.AddChild("pack");
  pack.position = {0, -220};
  pack.Add<UIValentineKeys_Item>().Set({.id = 1, .keys = 2, .price = 20}, "ResourcesArt/heart");
}

/// The rows all have one name.
void VisitAWinner() { PanelOf<UIHalloweenChest>()->luckers->object().GetBelow<UILucker>(false)->OnProfile(); }

// Longer ways extend shorter ones: new-year-gift-waits is new-year-gift with the tree closed again
// and a wait. For the shop and the chest's contents the snowflakes, 7 and 900, are given before
// the screen is opened. Waits stand where something has to play out before the next tap or the
// picture.
const Room room{
    Exhibit("towers", "towers", {kTowers}),
    Exhibit("tower-climbed", "towers", {kTowers, kFirstTower}),
    Exhibit("tower-ready", "towers", {kTowers, "towersList2/open"}),
    Exhibit("tower-closed", "towers", {kTowers, "towersList3/open", Drag("stage2/background", {0, -500})}),
    Exhibit("tower-window", "towers",
            {kTowers, kFirstTower, [] { StateMachine::SetState(GameState::TowerStageDetailed); }}),
    Exhibit("tower-fight", "towers", {kTowers, kFirstTower, FightsFloor(3), "UIFightTowerPanel/my"}),
    Exhibit("tower-floor-won", "towers", {kTowers, kFirstTower, FightsFloor(3), EndsFight(true)}),
    Exhibit("tower-lost", "towers", {kTowers, kFirstTower, FightsFloor(3), EndsFight(false)}),
    Exhibit("tower-passed", "towers", {ClimbsToTheTop, kTowers, kFirstTower, FightsFloor(5), EndsFight(true)}),

    Exhibit("valentine-menu", "valentine"),
    Exhibit("valentine", "valentine", {"valentineRewards", "UIValentine/step1/CollectButton", Wait(3)}),
    Exhibit("valentine-last-steps", "valentine", {"valentineRewards", Drag("UIValentine/step4", {0, 600})}),
    Exhibit("valentine-rating", "valentine", {"valentineRating"}).Allowing("Russian"),  // the players' names
    Exhibit("halloween-menu", "halloween"),
    Exhibit(
        "halloween", "halloween",
        {[](HeadlessGame& game) { OtherPlayer{game.server, game.Me().id, game.Me().token}.Ask("/api/main/halloween"); },
         "halloween_btn"}),
    Exhibit("halloween-rating", "halloween", {"halloweenRating_btn"}).Allowing("Russian"),
    Exhibit("halloween-shelf", "veteran", {ShowUnusedShelves}).DeadEnd().Allowing("CommonPanel").Allowing("UIMainMenu"),

    Exhibit("new-year-menu", "new-year"),
    Exhibit("new-year-crowded-menu", "new-year", {CrowdsTheMenu}),
    Exhibit("new-year-rating", "new-year", {"ratingButton"}).Allowing("Russian"),
    Exhibit("new-year-tree", "new-year", {kTree}),
    Exhibit("new-year-decorated", "new-year", {kTree, "buttonSprite", Wait(4)}),
    Exhibit("new-year-gift", "new-year", {kTree, "buttonSprite", Wait(4), "UICommonDialog/button_1", MinutesLater(29)}),
    Exhibit(
        "new-year-gift-waits", "new-year",
        {kTree, "buttonSprite", Wait(4), "UICommonDialog/button_1", MinutesLater(29), "UINewYearTree/close", Wait(3)}),
    Exhibit("new-year-late-gift", "new-year",
            {kTree, "buttonSprite", Wait(4), "UICommonDialog/button_1", MinutesLater(60), "UINewYearTree/close",
             "CommonPanelFooter_v05/sectors0", Wait(3)}),
    Exhibit("new-year-shop", "new-year",
            {[](HeadlessGame& game) { game.Me().tokens["snowflake"] = 7; }, "chestButton"}),
    Exhibit("ice-chest", "new-year", {kTree, kIceChest, Wait(2)}).Allowing("Russian"),
    Exhibit("ice-chest-opened", "new-year", {kTree, kIceChest, "UIHalloweenChest/button_sprite", Wait(2)}),
    Exhibit("ice-chest-winner", "new-year", {kTree, kIceChest, Wait(2), VisitAWinner}).Allowing("Russian"),
    Exhibit("ice-chest-winners-cards", "new-year", {kTree, kIceChest, Wait(2), VisitAWinner, "UIProfile/deck", Wait(1)})
        .Allowing("Russian"),
    Exhibit("ice-chest-contents", "new-year",
            {[](HeadlessGame& game) { game.Me().tokens["snowflake"] = 900; }, MinutesLater(1), kTree, kIceChest,
             "UIHalloweenChest/chest", "chestInfo/buttonX"})
        .Allowing("Russian"),
};

}  // namespace
}  // namespace gallery
