#include "app/debug/DebugLogIOS.h"
#include "app/debug/SceneMonitor.h"
#include "app/hud/CommonGameNotification.h"
#include "app/hud/CommonPanelFooter_v05.h"
#include "app/hud/CommonPanelHeader.h"
#include "app/popups/UINewLevel.h"
#include "app/popups/UIRateGame.h"
#include "app/popups/UIRewardResourcesSimple.h"
#include "gallery/Exhibit.h"
#include "net/Queue.h"
#include "net/session/MainMenuRequest.h"
#include "net/session/Pages.h"
#include "practice/Game.h"
#include "shell/Log.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

namespace gallery {
namespace {

Exhibit Shown(std::string name, Step show) { return Exhibit(std::move(name), "veteran", {std::move(show)}); }

void OfferEnergy() {
  Bubble::Set(PanelOf<CommonPanelFooter_v05>()->sectors[0], Loc::Get("Не хватает энергии"), 60, Bubble::UpRight);
  Bubble::WithBuyEnergyBtn();
}

/// A quest's name comes from the server, in the player's language.
Step Notification(CommonGameNotification::Type type, const char* keys) {
  return [=](HeadlessGame& game) {
    JSONObject news = JSONObject::Parse(keys);
    if (type == CommonGameNotification::QUEST_PROGRESS)
      news.Add("name", game.Me().language == "RU" ? "Одержи побед на Арене: :finish" : "Win arena fights: :finish");
    PanelOf<CommonGameNotification>()->Set(news, type);
    PanelOf<CommonGameNotification>()->ShowGameNotifications();
  };
}

Step NewLevel(LevelUpReward reward) {
  return [=] {
    UINewLevel::rewards = reward;
    PanelOf<UINewLevel>()->Set(16, 17);
    PanelOf<UINewLevel>()->undertape->SetActive(reward.trainExp > 0);
  };
}

void ShowThreeAmounts() {
  RewardCommon reward;
  reward.gold = 25;
  reward.silver = 12500;
  reward.exp = 140;
  PanelOf<UIRewardResourcesSimple>()->Set(reward, nullptr);
  PanelOf<UIRewardResourcesSimple>()->Show();
}

void ShowDebugOverlays() {
  SaveManager::SetSaveBool(SaveManager::Keys::AdminMode, true);
  Log::SetWriteToScreen(true);
  for (const char* line : {"UILogin.Loading", "Error: 407", "Setnotif CLANWAR?"}) Log::WriteToScreen(line);
  SceneMonitor::instance->SetActive(true);
  SceneMonitor::SceneUnload("UIShop_v02");
  SceneMonitor::instance->object().Parent()->AddChild("DebugLogIOS").Add<DebugLogIOS>();
  DebugLogIOS::Log("CommonPanelHeader: Player.id update = old = 0, new = 7");
}

/// The game's next request for the main state gets this answer.
Exhibit Answered(std::string name, std::string answer) {
  return Shown(std::move(name), [answer](HeadlessGame& game) {
    game.server.Next("/api/main", answer);
    Queue("EVERYTIME_MAIN_REQUEST", &MainMenuRequest::Send);
  });
}

void CutLine(HeadlessGame& game) {
  game.server.isLineCut = true;
  Queue("EVERYTIME_MAIN_REQUEST", &MainMenuRequest::Send);
}

void KeepWaiting(HeadlessGame& game) {
  game.server.Answer("/api/main", R"({"error": 501})");
  Queue("purchase", &MainMenuRequest::ProcessRequest, Get("/api/main"), kPaid);
}

void BanPlayer(HeadlessGame& game) {
  game.NewPlayer("admin").Ask(
      "/api/moder/block", {{"userId", std::to_string(game.Me().id)}, {"hours", "50"}, {"reason", "Selling accounts"}});
  Queue("EVERYTIME_MAIN_REQUEST", &MainMenuRequest::Send);
}

void AskForStars() { PanelOf<UIRateGame>()->Open(); }

void ShowBadges() {
  CommonPanelHeader::Instance()->SetHighlights(
      JSONObject::Parse(R"({"shop": 2, "newCards": 3, "unreadClanChat": 12})"));
}

const Room room{
    Exhibit("connection-lost", "veteran", {Hurried(CutLine), Wait(3)}),
    Answered("server-error", R"({"error": 500})"),
    Exhibit("server-still-working", "veteran", {Hurried(KeepWaiting), Wait(1)}).DeadEnd(),
    Answered("server-maintenance-soon", R"({"error": 601, "timeEnd": 250})"),
    Answered("server-maintenance", R"({"error": 600})"),
    Answered("server-update-needed", R"({"error": 602})").DeadEnd(),
    Shown("server-ban", BanPlayer).DeadEnd(),
    Shown("help-as-screen",
          [] { Queue("information", [] { RequestOf<InformationRequest>()->Send("gameRules", true, true); }); }),
    Shown("footer-badges", ShowBadges),
    Exhibit("hint-gold", "veteran", {"CommonPanelHeader/gold"}),
    // These lie over the menu for a few seconds.
    Shown("hint-energy", OfferEnergy).Allowing("by Bubble"),
    Shown("notification-quest", Notification(CommonGameNotification::QUEST_PROGRESS,
                                             R"({"typeId": 1, "typeTask": 1, "count": 10, "finish": 10})"))
        .Allowing("by Panels/CommonGameNotification"),
    Exhibit("notification-progress", "veteran",
            {Hurried(Notification(CommonGameNotification::QUEST_PROGRESS,
                                  R"({"typeId": 1, "typeTask": 1, "prevCount": 6, "count": 7, "finish": 10})")),
             Wait(1.5)})
        .Allowing("by Panels/CommonGameNotification"),
    Shown("notification-clan", Notification(CommonGameNotification::CLAN_ADVERT,
                                            R"({"name": "Morwen", "text": "We want those who play every evening!"})"))
        .Allowing("by Panels/CommonGameNotification"),
    Shown("new-level", NewLevel({.energy = 30, .gold = 25, .trainExp = 140})),
    Shown("new-level-gold-alone", NewLevel({.gold = 12500})),
    Exhibit("simple-reward", "veteran",
            {[] { StateMachine::SetState(GameState::RewardResourcesSimple); }, ShowThreeAmounts, Wait(1)}),
    Shown("rate-game", AskForStars),
    Exhibit("rate-game-review", "veteran", {AskForStars, "UIRateGame/star2"}),
    Exhibit("test-panel", "veteran", {"testPanel/open", "to_test", Hurried("UITestPanel/next"), Wait(0.4)}),
    Shown("debug-overlays", ShowDebugOverlays),
};

}  // namespace
}  // namespace gallery
