/*
 * Walks through the settings by taps and typed text and compares the copies of a choice: what the
 * screen shows, what the client holds in Player and PanelData, and what the practice server has
 * kept. SettingsScreen prepares a registered player and opens the settings; OpenPlayer() goes on
 * to the page with name, face and card back. Where a price or the free change of name matters,
 * tests set it on both sides, because the client decides what to offer and the server what to
 * charge. Delays and cut lines are set before the tap whose request they should meet.
 */
#include <gmock/gmock.h>

#include "Phone.h"
#include "data/CardDataCollection.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "platform/Device.h"
#include "pve/exploration/UIExploration.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "shell/EventList.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/dialogs/UILanguageChange.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

using Settings = UIMainMenuSettings;

/// A registered player with the settings on the screen.
struct SettingsScreen : Phone {
  // The player must be complete before OpenSettings(), which starts the game with the stored
  // token. The 40 gold are less than the 100 that a change of name costs.
  SettingsScreen() {
    practice::Player& player = Practice().NewPlayer();
    player.name = "Кирион";
    player.language = "RU";
    player.gold = 40;
    player.silver = 1500;
    player.avatarId = 0;
    player.saved = true;
    player.canChangeNameFree = false;
    player.cardsBacks.insert(2);
    SettingsStore::SetString("token", player.token);
    OpenSettings();
  }
  void OpenPlayer() { Tap("UIMainMenuSettings/buttons2").Run(0.5); }
  // Empty while the label is hidden, so a text left from an earlier attempt does not count.
  std::string Error() { return IsShown("change_name/error_label") ? Text("change_name/error_label") : ""; }
};

}  // namespace

TEST(Settings, NameFaceCardBackAndLanguageAreKeptByTheServer) {
  SettingsScreen phone;
  phone.player().canChangeNameFree = true;
  phone.player().cardsBacks.insert(2);
  phone.OpenPlayer();
  EXPECT_EQ(phone.Text("userName"), "Кирион");

  phone.Tap("avatar_btn").Run(2);
  EXPECT_FALSE(phone.IsShown("change_avatar/buy"));  // the present one
  phone.Tap("avatar4/avatarSprite").Tap("change_avatar/buy").Run(2);
  phone.Tap("cardBack_btn").Run(2);
  phone.Tap("cardBack3/backSprite").Tap("change_cardBack/buy").Run(2);
  phone.Tap("name_btn").Run(0.5);
  phone.Write("inputField", "Ворон").Tap("change_name/buy").Run(2);
  EXPECT_EQ(phone.Text("userName"), "Ворон");
  EXPECT_EQ(Player::name(), "Ворон");
  // The names of the objects count from one and the ids from zero: avatar4 gives 3 and cardBack3
  // gives 2.
  EXPECT_EQ(PanelData::current.avatarId, 3);
  EXPECT_EQ(Player::activeCardBackId, 2);
  EXPECT_EQ(PanelData::current.gold, 40);

  phone.server.RefuseNext("/api/profile/changeLanguage", 409);
  phone.Tap("buttons1").Run(0.5).Tap("language_btn").Run(1).Tap("UILanguageChange/languages1").Run(2);
  // The server refused the change, so the choice goes back to Russian.
  EXPECT_EQ(PanelOf<UILanguageChange>()->Current(), "RU");
  phone.server.LoseNextRequest("/api/profile/changeLanguage", 4);
  phone.Back().Run(1).Tap("UILanguageChange/languages1").Run(4);
  EXPECT_EQ(phone.player().language, "EN");
  EXPECT_EQ(PanelOf<UILanguageChange>()->Current(), "EN") << "the queue sent it again";
  EXPECT_EQ(VUI_Localization::currentLangNativeName(), "English");
  EXPECT_EQ(phone.Text("languages2/outer_label"), "Russian");
  phone.Back().Run(1);
  EXPECT_EQ(phone.Text("UIMainMenuSettings/language"), "English");
  EXPECT_EQ(phone.Text("CommonPanelHeader/silverLabel"), "1,500");
}

TEST(Settings, CardsAndChaptersFollowTheLanguageAlsoWhenTheLineBreaks) {
  SettingsScreen phone;
  EXPECT_EQ(CardDataCollection::currentLang, 1);
  // Taken before the change, so the check below looks at a label that already exists and has to
  // get its new text in place.
  Ref<Label> sign = PanelOf<UIExploration>()->clouds_labels.front();
  phone.server.LoseNextRequest("/api/main/cards", 8);
  phone.Tap("language_btn").Run(1).Tap("UILanguageChange/languages1").Run(20);
  EXPECT_EQ(VUI_Localization::currentLangNativeName(), "English");
  EXPECT_EQ(CardDataCollection::currentLang, 0);
  EXPECT_EQ(UIExploration::GetChapterName(1), "The Seashore");
  EXPECT_EQ(sign->Text(), "The Seashore") << "on a map that stays open";
}

TEST(Settings, WhatCannotBePaidIsNotAsked) {
  SettingsScreen phone;
  int offers = 0;
  Subscription asked = EventList::NotEnoughGold.Subscribe([&] { ++offers; });
  phone.OpenPlayer();
  phone.Tap("avatar_btn")
      .Run(2)
      .Tap("avatar11/avatarSprite")
      .Tap("change_avatar/buy")
      .Run(1)
      .Tap("UINeedResources/close")
      .Run(1);
  phone.Tap("name_btn").Run(0.5).Tap("change_name/buy").Run(1).Tap("UINeedResources/close").Run(1);
  // One offer for the face and one for the name. Both were stopped in the client, which is why the
  // server was asked for neither.
  EXPECT_EQ(offers, 2);
  EXPECT_EQ(phone.server.TimesAsked("/api/profile/avatar") + phone.server.TimesAsked("/api/profile/changeName"), 0);
  EXPECT_TRUE(phone.IsShown("UIMainMenuSettings/userName"));
}

TEST(Settings, ARefusedChoiceIsTakenBack) {
  SettingsScreen phone;
  phone.OpenPlayer();
  // Remembered before the refusal, to be compared with what is shown after it.
  std::string face = phone.Find("userAvatar")->Get<Sprite>()->Art();
  phone.server.Answer("/api/profile/avatar", R"({"error": 500})");
  phone.Tap("avatar_btn").Run(2).Tap("avatar4/avatarSprite").Tap("change_avatar/buy").Run(3);
  EXPECT_EQ(phone.Find("userAvatar")->Get<Sprite>()->Art(), face);

  phone.player().gold = 500;
  // Another player takes the name, so the first attempt below fails as a duplicate and the second
  // because a single letter is no fit name.
  phone.Practice().NewPlayer("beginner").name = "Ворон";
  phone.Tap("UICommonDialog/button_close").Run(6);
  PanelData::current.gold = 500;
  for (auto [name, error] : {std::pair{"Ворон", "Такое имя уже существует"}, {"Я", "Такое имя не подойдёт"}}) {
    phone.Tap("name_btn").Run(0.5);
    phone.Write("inputField", name).Tap("change_name/buy").Run(2);
    EXPECT_EQ(phone.Error(), error);
    phone.Tap("change_name/close").Run(0.5);
  }
  // There was enough gold to pay with, so the unchanged 500 shows that a refused name costs
  // nothing.
  EXPECT_EQ(phone.player().gold, 500);
}

TEST(Settings, ThePresentNameIsNoChangeAndCostsNothing) {
  SettingsScreen phone;
  phone.player().gold = PanelData::current.gold = 500;
  phone.OpenPlayer();
  for (bool isFree : {false, true}) {
    Player::canChangeNameFree = phone.player().canChangeNameFree = isFree;
    phone.Tap("name_btn").Run(0.5).Tap("change_name/buy").Run(2);  // the line is filled with it
    EXPECT_TRUE(phone.IsShown("UIMainMenuSettings/userName"));
    EXPECT_EQ(phone.player().gold, 500);
    // With a free change at hand, sending the present name must not use it up.
    EXPECT_EQ(phone.player().canChangeNameFree, isFree);
  }
}

TEST(Settings, ANameThatIsSentAgainAfterALostLineIsNotToldAsRefused) {
  SettingsScreen phone;
  Player::canChangeNameFree = phone.player().canChangeNameFree = true;
  phone.OpenPlayer();
  // Cut after the name is written and before the tap, so the request goes out on a dead line and
  // is repeated once the line is back.
  phone.Tap("name_btn").Run(0.5).Write("inputField", "Ворон").server.isLineCut = true;
  phone.Tap("change_name/buy").Run(25).server.isLineCut = false;
  phone.Run(10);
  EXPECT_EQ(phone.player().name, "Ворон");
  EXPECT_EQ(phone.Text("userName"), "Ворон");
  EXPECT_FALSE(UICommonDialog::instance()->IsShown());
}

TEST(Settings, ANameThatIsBeingWrittenOutlastsTheAnswerToAnother) {
  SettingsScreen phone;
  Player::canChangeNameFree = phone.player().canChangeNameFree = true;
  phone.OpenPlayer();
  phone.Tap("name_btn").Run(0.5);
  phone.server.DelayNext("/api/profile/changeName", 1.5);
  // The second name is typed half a second after the first was sent, while its answer takes 1.5
  // seconds. The answer may change the name on the page but not the line being edited.
  phone.Write("inputField", "Ворон").Tap("change_name/buy").Run(0.5).Write("inputField", "Ворон Чёрный").Run(3);
  EXPECT_EQ(phone.Text("userName"), "Ворон");
  EXPECT_EQ(phone.Text("inputField"), "Ворон Чёрный");
  EXPECT_TRUE(phone.IsShown("change_name/priceLabelHolder")) << "only the first one was free";
}

TEST(Settings, ANameIsNotPaidForBehindAButtonThatSaysFree) {
  SettingsScreen phone;
  phone.player().gold = PanelData::current.gold = 500;
  Player::canChangeNameFree = phone.player().canChangeNameFree = true;
  phone.OpenPlayer();
  phone.Tap("name_btn").Run(0.5);
  // The first name is still unanswered when the second is tapped 2 seconds later, so the button
  // still says free. That tap must not cost anything.
  phone.server.DelayNext("/api/profile/changeName", 4);
  phone.Write("inputField", "Ворн").Tap("change_name/buy").Run(2);
  phone.Write("inputField", "Ворон").Tap("change_name/buy").Run(4);
  EXPECT_EQ(phone.player().gold, 500);
  EXPECT_TRUE(phone.IsShown("change_name/priceLabelHolder"));
  // Now the price is on the button, and the same tap pays: 500 becomes 400.
  phone.Tap("change_name/buy").Run(2);
  EXPECT_EQ(std::pair(phone.player().name, phone.player().gold), std::pair(std::string("Ворон"), 400));
}

TEST(Settings, ANameThatIsTakenLateLeavesTheNextWindowAlone) {
  SettingsScreen phone;
  Player::canChangeNameFree = phone.player().canChangeNameFree = true;
  phone.OpenPlayer();
  phone.Tap("name_btn").Run(0.5);
  phone.server.DelayNext("/api/profile/changeName", 2);
  // The window is closed before the answer, which arrives while the faces are open. The name is
  // taken over, but the page behind must not come forward.
  phone.Write("inputField", "Ворон").Tap("change_name/buy").Run(0.5).Tap("change_name/close").Run(0.5);
  phone.Tap("avatar_btn").Run(4);
  EXPECT_EQ(Player::name(), "Ворон");
  EXPECT_TRUE(phone.IsShown("change_avatar/close"));
  EXPECT_FALSE(phone.IsShown("UIMainMenuSettings/userName"));
}

TEST(Settings, ThePresentNameShowsEachTimeThatTheFirstLetterReplacesIt) {
  SettingsScreen phone;
  phone.OpenPlayer();
  // Two rounds, because opening the window again has to fill the line again.
  for (int time = 0; time < 2; ++time) {
    phone.Tap("name_btn").Run(0.5);
    EXPECT_EQ(phone.Find("inputField")->Get<TextInput>()->label().Text(), "[e9b44c]Кирион[-]");
    phone.Tap("change_name/close").Run(0.5);
  }
}

TEST(Settings, TheMainSwitchFollowsItsParts) {
  SettingsScreen phone;
  ASSERT_TRUE(Settings::AnimateCards() && Settings::Notifications());

  UIAnimationSettings::SetAnimate_idleSmallCards(false);
  UIAnimationSettings::SetAnimate_idleBaseCards(false);
  // Two of the three parts are off, and the remaining one keeps the main switch on until it goes
  // too.
  EXPECT_TRUE(Settings::AnimateCards());
  UIAnimationSettings::SetAnimate_idleFightCards(false);
  EXPECT_FALSE(Settings::AnimateCards());
  phone.Tap("advanced_animations_btn");
  EXPECT_FALSE(phone.IsShown("animation_settings"));  // there is nothing to choose

  phone.Tap("animation_toggle");
  // Switching the main switch on brings back the parts that were off.
  EXPECT_TRUE(UIAnimationSettings::Animate_idleSmallCards() && UIAnimationSettings::Animate_idleFightCards());
  UIAnimationSettings::SetToggles(false, true, true);
  EXPECT_TRUE(Settings::AnimateCards());

  phone.Tap("notifications_toggle");
  EXPECT_FALSE(Settings::Notifications());
  phone.Tap("notifications_toggle").Tap("advanced_notifications_btn").Run(0.5);
  // Asked before each tap, so the main switch must hold until the last category is off.
  for (int i = 1; i <= UINotificationSettings::kCategories; ++i) {
    EXPECT_TRUE(Settings::Notifications()) << i;
    phone.Tap("toggles" + std::to_string(i));
  }
  EXPECT_FALSE(Settings::Notifications());
  phone.Tap("toggles10");
  EXPECT_TRUE(Settings::Notifications());
  // Switching one category on turns the main switch on without bringing the others back.
  EXPECT_FALSE(UINotificationSettings::IsOn(UINotificationSettings::DailyGold));

  phone.Tap("notifications_settings/close").Tap("performance_toggle").Tap("music_toggle");
  // Reads the settings back from the store, so that what follows was really written and not just
  // held in memory.
  SettingsStore::Reload();
  EXPECT_EQ(Settings::ResourcesEconomy(), 2);
  EXPECT_EQ(SettingsStore::GetInt("MusicOnOffValue", 1), 0);
}

TEST(Settings, AWindowThatIsStillOpeningStaysBehind) {
  GameWorld world("veteran");
  world.Tap("CommonPanelHeader/button_settings").RunUntilShown("language_btn");
  // Stops in the gap where the settings are already gone and the language window is not there yet;
  // the assertion confirms it. The state changes in that gap, and the window must not open
  // afterwards.
  world.Tap("language_btn").RunUntil([&] { return !world.IsShown("language_btn"); });
  ASSERT_FALSE(world.IsShown("UILanguageChange/window"));
  StateMachine::SetState(GameState::Shop);
  world.Run(1);
  EXPECT_FALSE(world.IsShown("UILanguageChange/window"));
}

TEST(Settings, APageOfTheRulesGivesALinkForMessages) {
  GameWorld game("veteran");
  for (const char* tap : {"CommonPanelHeader/button_settings", "about_btn", "about_game/gameRules"}) {
    game.Tap(tap);
    // Each button belongs to the window that the tap before it opened, so that window has to be
    // there first.
    game.Settle();
  }
  game.Tap("UIInformation/copyLink").Frames(2);
  // The link carries the key of the page and its title in the current language, in the markup that
  // messages use.
  EXPECT_EQ(Device::Clipboard(), "[url=info=gameRules]" + Loc::Get("Правила игры") + "[/url]");
  EXPECT_TRUE(Bubble::IsActive());
}
