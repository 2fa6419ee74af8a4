#include "gallery/Exhibit.h"
#include "screens/menu/accounts/UISocialPlatform.h"
#include "screens/menu/banners/PreparatorCollection.h"
#include "screens/menu/banners/UIPromoDailyBanner.h"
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

template <class Kind>
Exhibit Offer(const std::string& name, const char* sale) {
  auto show = [sale] {
    Promo promo{.isSpecial = std::is_same_v<Kind, SaleSpecialInfo>, .product = {"offer", 4.99f}};
    promo.sale = std::make_shared<Kind>(JSONObject::Parse(sale).Add("end", 93600));
    ShowPanel<UIPromoDailyBanner>();
    PreparatorCollection::ApplyPreparator(promo, PanelOf<UIPromoDailyBanner>()->Banners())->SetActive(true);
  };
  return Exhibit("offer-" + name, "veteran", {show});
}

const Room offers{
    Offer<SaleToken>("silver", R"({"typeId": 3, "saleId": 3, "value1": 120000, "profit": 1.5})"),
    Offer<SaleToken>("gold", R"({"typeId": 26, "saleId": 2, "value1": 2500, "profit": 2})"),
    Offer<SaleToken>("gold-for-the-clan",
                     R"({"typeId": 10, "saleId": 4, "value1": 3000, "value2": 1500, "profit": 2})"),
    Offer<SaleToken>("gold-for-clan-members",
                     R"({"typeId": 11, "saleId": 5, "value1": 3000, "value2": 100, "value3": 25})"),
    Offer<SaleToken>("gold-every-day", R"({"typeId": 21, "saleId": 1, "value1": 500, "profit": 3})"),
    Offer<SaleToken>("keys", R"({"typeId": 19, "saleId": 2, "value1": 30, "profit": 2})"),
    Offer<SaleToken>("chests", R"({"typeId": 22, "saleId": 1, "value1": 5, "value2": 3, "profit": 2})"),
    Offer<SaleToken>("gems", R"({"typeId": 15, "saleId": 3, "value1": 12, "value2": 2, "profit": 2})"),
    Offer<SaleToken>("particles", R"({"typeId": 13, "saleId": 3, "value1": 1000, "value2": 4, "profit": 3})"),
    Offer<SaleToken>("particles-for-a-card", R"({"typeId": 23, "saleId": 1, "value1": 400, "profit": 2})"),
    Offer<SaleToken>("items", R"({"typeId": 20, "value1": 40, "value2": 1, "value3": 20, "value4": 3, "profit": 2})"),
    Offer<SaleToken>("particles-in-a-bundle",
                     R"({"typeId": 24, "saleId": 2, "value1": 7, "value2": 1000, "value3": 300, "profit": 3})"),
    Offer<SaleToken>("experience-in-a-bundle",
                     R"({"typeId": 12, "saleId": 1, "value1": 7, "value2": 5000, "value3": 1000})"),
    Offer<SaleSpecialInfo>("special-chest-with-resources",
                           R"({"typeId": 1, "saleId": 2, "silver": 90000, "gold": 1200, "profit": 2})"),
    Offer<SaleSpecialInfo>("special-silver-and-gold",
                           R"({"typeId": 2, "saleId": 1, "silver": 90000, "gold": 1200, "profit": 2})"),
    Offer<SaleSpecialInfo>("special-pair-chest", R"({"typeId": 3, "saleId": 1, "exp": 2000, "cardsIds": [1, 2, 3]})"),
    Offer<SaleSpecialInfo>("special-luck-chest",
                           R"({"typeId": 4, "saleId": 1, "exp": 2000, "cardsIds": [1, 12, 15, 27]})"),
    Offer<SaleSpecialInfo>("special-replacement-chest",
                           R"({"typeId": 5, "saleId": 1, "exp": 2000, "cardsIds": [1, 2, 3]})"),
    Offer<SaleSpecialInfo>("special-new-cards", R"({"typeId": 6, "cardsIds": [12, 15, 27], "value": 6, "value2": 2})"),
    Offer<SaleSpecialInfo>("special-gold-every-day", R"({"typeId": 7, "gold": 800, "profit": 3})"),
    Offer<SaleSpecialInfo>(
        "special-items",
        R"({"typeId": 8, "profit": 2, "additionalInfo": {"itemsPerChapter": {"1": 20, "2": 15, "3": 10, "4": 5}}})"),
    Offer<SaleSpecialInfo>("special-silver-and-keys", R"({"typeId": 9, "silver": 90000, "value": 25, "profit": 2})"),
};

}  // namespace
}  // namespace gallery
