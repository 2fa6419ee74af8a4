#include "app/debug/DebugLogIOS.h"
#include "app/debug/SceneMonitor.h"
#include "app/hud/CommonGameNotification.h"
#include "app/hud/CommonPanelFooter_v05.h"
#include "app/popups/UINewLevel.h"
#include "app/popups/UIRateGame.h"
#include "app/popups/UIRewardResourcesSimple.h"
#include "gallery/Exhibit.h"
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

Step Notification(CommonGameNotification::Type type, const char* news) {
  return [=] {
    PanelOf<CommonGameNotification>()->Set(JSONObject::Parse(news), type);
    PanelOf<CommonGameNotification>()->ShowGameNotifications();
  };
}

Step NewLevel(LevelUpReward reward) {
  return [=] {
    UINewLevel::rewards = reward;
    PanelOf<UINewLevel>()->Set(7, 8);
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

const Room room{
    Exhibit("hint-gold", "veteran", {"CommonPanelHeader/gold"}),
    // These lie over the menu for a few seconds.
    Shown("hint-energy", OfferEnergy).Allowing("by Bubble"),
    Shown("notification-quest",
          Notification(CommonGameNotification::QUEST_PROGRESS,
                       R"({"typeId": 1, "typeTask": 1, "name": "Arena wins: :finish", "count": 10, "finish": 10})"))
        .Allowing("by Panels/CommonGameNotification"),
    Shown("notification-clan", Notification(CommonGameNotification::CLAN_ADVERT,
                                            R"({"name": "Morwen", "text": "We want those who play every evening!"})"))
        .Allowing("by Panels/CommonGameNotification"),
    Shown("new-level", NewLevel({.energy = 30, .gold = 25, .trainExp = 140})),
    Shown("new-level-gold-alone", NewLevel({.gold = 12500})),
    Exhibit("simple-reward", "veteran",
            {[] { StateMachine::SetState(GameState::RewardResourcesSimple); }, ShowThreeAmounts, Wait(1)}),
    Shown("rate-game", [] { PanelOf<UIRateGame>()->Open(); }),
    Shown("rate-game-review", [] { PanelOf<UIRateGameReview>()->Set(2); }),
    Exhibit("test-panel", "veteran",
            {[] { StateMachine::SetState(GameState::TestListPanel); }, "UITestPanel/next", Wait(0.4)}),
    Shown("debug-overlays", ShowDebugOverlays),
};

}  // namespace
}  // namespace gallery
