#include "gallery/Exhibit.h"
#include "screens/menu/accounts/UISocialPlatform.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "screens/menu/hub/UIMainMenuClanDonate.h"
#include "screens/menu/settings/UIPrivacyPolicy.h"
#include "screens/menu/settings/UISwitchLang.h"
#include "shell/StateMachine.h"

namespace gallery {
namespace {

void InviteToClan() {
  Ref<UIMainMenuClanInvite> invite = PanelOf<UIMainMenu>()->clan_invite;
  invite->Set(ClanUser(JSONObject::Parse(R"({"clanId": 5, "clanName": "Wardens of the Vale", "avatarId": 3,
      "clanBuilds": [{"id": 1, "bonus": 15, "bonusTower": 40}, {"id": 2, "bonus": 10, "bonusTower": 2},
                     {"id": 3, "bonus": 20, "bonusTower": 10}, {"id": 4, "bonus": 12, "bonusTower": 3000}]})")));
  invite->SetActive(true);
}

void AskForClanGold() { UIRoot::First()->object().AddChild("donate").Add<UIMainMenuClanDonate>().Set(true); }

void ShowFriends() {
  std::vector<SocialFriendData> friends{{"1", 7, "Raven", "Anna Berg", 2}, {"2", 8, "Old Fox", "Boris Lund", 5}};
  PanelOf<UISocialPlatform>()->Set(UISocialPlatform::PanelData{.friends = friends});
}

const Room hub{
    Exhibit("login", "new", {Wait(0.3)}).FromLaunch(),
    Exhibit("menu", "veteran"),
    Exhibit("menu-beginner", "beginner"),
    Exhibit("menu-communication", "veteran", {"UIMainMenu/communication"}),
    Exhibit("menu-friends-offer", "veteran", {"UIMainMenu/communication", "UICommunicationPanel/friends"}),
    Exhibit("menu-friends", "veteran",
            {"UIMainMenu/communication", "UICommunicationPanel/friends", "UISocialPlatform/loginButton/button", Wait(3),
             ShowFriends}),
    Exhibit("menu-exit", "veteran", {Back()}),
    Exhibit("menu-clan-invitation", "veteran", {InviteToClan}),
    Exhibit("menu-clan-donation", "veteran", {AskForClanGold}),
    Exhibit("menu-card-festival", "veteran", {[] { PanelOf<UIMainMenu>()->cardFest->SetActive(true); }}),
    Exhibit("privacy-policy", "veteran", {ShowPanel<UIPrivacyPolicy>}),
    Exhibit("save-player", "beginner", {[] { StateMachine::SetState(GameState::SavePlayer); }}),
};

constexpr const char* kSettings = "CommonPanelHeader/button_settings";
constexpr const char* kPlayerTab = "UIMainMenuSettings/buttons2";

const Room settings{
    Exhibit("settings", "veteran", {kSettings}),
    Exhibit("settings-animations", "veteran", {kSettings, "advanced_animations_btn"}),
    Exhibit("settings-notifications", "veteran", {kSettings, "advanced_notifications_btn"}),
    Exhibit("settings-about", "veteran", {kSettings, "about_btn"}),
    // Each language has its own name.
    Exhibit("settings-language", "veteran", {kSettings, "language_btn"}).Allowing("Russian"),
    Exhibit("settings-language-quick", "veteran", {[] { UISwitchLang::inst()->Show(); }}).Allowing("Russian"),
    Exhibit("settings-player", "veteran", {kSettings, kPlayerTab}),
    Exhibit("settings-avatar", "veteran", {kSettings, kPlayerTab, "avatar_btn"}),
    Exhibit("settings-card-back", "veteran", {kSettings, kPlayerTab, "cardBack_btn"}),
    Exhibit("settings-name", "veteran", {kSettings, kPlayerTab, "name_btn"}),
};

}  // namespace
}  // namespace gallery
