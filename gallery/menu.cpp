/*
 * Shows the login, the main menu for several kinds of player, and the settings. Most exhibits
 * differ just in the starting player and the path of taps; a few change the data behind the menu
 * or call a panel directly. The settings form a room of their own, where the ways begin with
 * kSettings and go deeper from there.
 */
#include "gallery/Exhibit.h"
#include "gallery/Ways.h"
#include "practice/clan/Clan.h"
#include "practice/reward/Grant.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "screens/menu/login/UILogin.h"
#include "shell/StateMachine.h"

namespace gallery {
namespace {

void EmptyTheTreasury(HeadlessGame& game) {
  // The clan is found through the player's membership, so the player has to be in one, as
  // clan-leader is. The gold is lowered before the clan's button in the footer is tapped.
  game.Practice().Find<practice::Clan>(game.Me().State<practice::Membership>().clanId)->gold = 40;
}

// The login exhibits are marked FromLaunch, since their screen comes before the menu in which the
// others begin. In menu-full-safe the gold is granted while the menu is already open, and ComeBack
// follows so that the menu can take it in.
const Room hub{
    Exhibit("login", "new", {Wait(0.3)}).FromLaunch(),
    Exhibit("login-servers", "new", {[] { PanelOf<UILogin>()->ShowAdminBtns(); }, Wait(0.3)}).FromLaunch(),
    Exhibit("menu-released", "veteran", {[] { PanelOf<UIMainMenu>()->testPanel->SetActive(false); }}),
    Exhibit("menu", "veteran"),
    Exhibit("menu-beginner", "beginner"),
    Exhibit("menu-communication", "veteran", {"UIMainMenu/communication"}),
    Exhibit("menu-friends-offer", "veteran", {"UIMainMenu/communication", "UICommunicationPanel/friends"}),
    Exhibit(
        "menu-friends", "veteran",
        {"UIMainMenu/communication", "UICommunicationPanel/friends", "UISocialPlatform/loginButton/button", Wait(3)}),
    Exhibit("menu-full-safe", "veteran",
            {[](HeadlessGame& game) { practice::Grant(game.Me(), {.gold = 1000}); }, ComeBack}),
    Exhibit("menu-exit", "veteran", {Back()}),
    Exhibit("menu-clan-invitation", "clan-invited"),
    Exhibit("menu-clan-donation", "clan-leader", {EmptyTheTreasury, "CommonPanelFooter_v05/sectors4"}),
    Exhibit("menu-card-festival", "festival"),
    Exhibit("menu-shortcuts", "veteran", {"testPanel/open"}),
    Exhibit("menu-nameless", "nameless"),
    Exhibit("save-player", "nameless", {"SaveButton"}),
    Exhibit("save-player-no-account", "nameless",
            {"SaveButton", Type("UISavePlayer/input_name", "Rowan"), "GPG_toggle", "UISavePlayer/save"}),
};

constexpr const char* kSettings = "CommonPanelHeader/button_settings";
// Lies inside the settings, so it has to come after kSettings in a list of steps.
constexpr const char* kPlayerTab = "UIMainMenuSettings/buttons2";

// The order within a way matters: settings-name-refused opens the name dialog, types a name
// without a letter and only then taps buy, which brings up the refusal.
const Room settings{
    Exhibit("settings", "veteran", {kSettings}),
    Exhibit("settings-animations", "veteran", {kSettings, "advanced_animations_btn"}),
    Exhibit("settings-notifications", "veteran", {kSettings, "advanced_notifications_btn"}),
    Exhibit("settings-about", "veteran", {kSettings, "about_btn"}),
    // Each language has its own name.
    Exhibit("settings-language", "veteran", {kSettings, "language_btn"}).Allowing("Russian"),
    Exhibit("settings-language-quick", "admin", {kSettings, "admin_btn", "switchLang"}).Allowing("Russian"),
    Exhibit("settings-player", "veteran", {kSettings, kPlayerTab}),
    Exhibit("settings-avatar", "veteran", {kSettings, kPlayerTab, "avatar_btn"}),
    Exhibit("settings-card-back", "veteran", {kSettings, kPlayerTab, "cardBack_btn"}),
    Exhibit("settings-name", "veteran", {kSettings, kPlayerTab, "name_btn"}),
    Exhibit("settings-name-refused", "veteran",
            {kSettings, kPlayerTab, "name_btn", Type("change_name/inputField", "?!"), "change_name/buy"}),
    Exhibit("settings-rules", "veteran", {kSettings, "about_btn", "about_game/gameRules"}),
};

}  // namespace
}  // namespace gallery
