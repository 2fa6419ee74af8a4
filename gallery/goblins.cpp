/*
 * Leads a player from the main menu to the screens of the goblin event. An exhibit pairs a
 * starting player with steps that run in order: some wait or change data, and the strings are
 * paths of controls to tap. Changes of data stand before the tap that opens the screen, so that it
 * shows them.
 */
#include "gallery/Exhibit.h"
#include "practice/events/goblins/Invasion.h"
#include "shell/SaveManager.h"

namespace gallery {
namespace {

constexpr const char *kCamp = "goblinCamp/BubbleTarget", *kRewards = "rewardsMenuElement",
                     *kRating = "ratingMenuElement";

/// So many minutes later, in the main menu.
Step After(int minutes) {
  // Sleep counts in seconds, so After(165) sleeps for 9900. The lambda copies minutes, since it
  // runs after After has returned.
  return [minutes](HeadlessGame& game) { game.Sleep(minutes * 60); };
}

void SwitchToolsOn() { SaveManager::SetSaveInt(SaveManager::Keys::AdminMode, 1); }

// Writes into the defender's own record, so it has to run before kCamp is tapped.
void UsesUpTheFights(HeadlessGame& game) { practice::DefenderOf(game.Me()).fights = 0; }

// goblins-golden-card needs the tokens before kRewards opens, because it goes on to tap the
// CollectButton of step7.
void HasHeadsForAllSteps(HeadlessGame& game) { game.Me().tokens["goblinTokens"] = 600; }

const Room room{
    Exhibit("goblins-menu", "goblins"),
    Exhibit("goblins-soon", "goblins", {After(165), kCamp}),
    Exhibit("goblins-wave", "goblins", {kCamp}),
    Exhibit("goblins-multiplied", "goblins", {kCamp, "multiplier", "multiplier"}),
    Exhibit("goblins-tired", "goblins", {UsesUpTheFights, kCamp}),
    Exhibit("goblins-fight", "goblins", {kCamp, "RaidButton", Wait(3), "UISpellSelection/choose"}),
    Exhibit("goblins-pause", "goblins", {After(7), kCamp}),
    Exhibit("goblins-won-menu", "goblins", {After(40)}).Allowing("Russian"),
    Exhibit("goblins-won", "goblins", {After(40), kCamp}).Allowing("Russian"),
    Exhibit("goblins-track", "goblins", {kRewards}),
    Exhibit("goblins-last-steps", "goblins", {kRewards, Drag("UIGoblinsRewardScreen/step4", {0, 600})}),
    Exhibit("goblins-golden-card", "goblins",
            {HasHeadsForAllSteps, kRewards, Drag("UIGoblinsRewardScreen/step4", {0, 600}), "step7/CollectButton",
             Wait(4), "UIReward_v03/tap", Wait(2)}),
    Exhibit("goblins-rating", "goblins", {kRating, "Tabs1/SelectTabButton"}).Allowing("Russian"),
    Exhibit("goblins-defender", "goblins", {kRating, "Tabs1/SelectTabButton", "place2"}).Allowing("Russian"),
    Exhibit("goblins-defenders-cards", "goblins", {kRating, "Tabs1/SelectTabButton", "place2", "UIProfile/deck"})
        .Allowing("Russian"),
    Exhibit("goblins-promised", "goblins", {kRating, "Tabs4/SelectTabButton"}),
    Exhibit("goblins-testers", "goblins", {SwitchToolsOn, kCamp, "UIGoblinsMainScreen/open"}),
    Exhibit("goblins-sample", "goblins",
            {SwitchToolsOn, kCamp, "UIGoblinsMainScreen/open", "UIGoblinsMainScreen/ShowCampEventFinished",
             "controls/close"}),
};

}  // namespace
}  // namespace gallery
