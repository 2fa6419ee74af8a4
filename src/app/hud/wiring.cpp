#include "app/hud/wiring.h"

#include "app/hud/BubbleBuyEnergyBtn.h"
#include "app/hud/CommonGameNotification.h"
#include "app/hud/CommonPanelFooter_v05.h"
#include "app/hud/CommonPanelHeader.h"
#include "app/hud/FlyingResource.h"
#include "app/hud/UIParticles.h"
#include "data/Player.h"
#include "engine/layout/Layout.h"
#include "net/Hooks.h"
#include "shell/Gallery.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

void AddExhibits() {
  auto hide = [] { Bubble::Close(); };
  Gallery::Add("Hint about gold", [] { PanelOf<CommonPanelHeader>()->OnClickGold(); }, hide);
  Gallery::Add(
      "Hint with an offer of energy",
      [] {
        Bubble::Set(PanelOf<CommonPanelFooter_v05>()->sectors[0], Loc::Get("Не хватает энергии"), 60, Bubble::UpRight);
        Bubble::WithBuyEnergyBtn();
      },
      hide);

  auto banner = [](const char* name, const char* news, CommonGameNotification::Type type) {
    Gallery::Add(
        name,
        [=] {
          auto strip = PanelOf<CommonGameNotification>();
          strip->notif_list.clear();
          strip->Set(JSONObject::Parse(news), type);
          strip->ShowGameNotifications();
        },
        [] { PanelOf<CommonGameNotification>()->Hide(); });
  };
  banner("Banner of a finished quest",
         R"({"typeId": 1, "typeTask": 1, "name": "Победите на Арене :finish раз", "count": 10, "finish": 10})",
         CommonGameNotification::QUEST_PROGRESS);
  banner("Banner of a clan", R"({"name": "Морвен", "text": "Ищем в клан тех, кто играет каждый вечер!"})",
         CommonGameNotification::CLAN_ADVERT);
}

}  // namespace

void WireHud() {
  AddExhibits();
  PanelPool::Announce<CommonPanelHeader>();
  PanelPool::Announce<CommonPanelFooter_v05>();
  PanelPool::Announce<CommonGameNotification>();
  PanelPool::Announce<UIParticles>();
  Layout::Register("FlyingResource", [](Object& object) -> Component& { return object.GetOrAdd<FlyingResource>(); });
  Layout::Register("BubbleBuyEnergyBtn",
                   [](Object& object) -> Component& { return object.GetOrAdd<BubbleBuyEnergyBtn>(); });

  NetHooks::answers.player = [](const JSONObject& user) {
    if (auto header = PanelOf<CommonPanelHeader>()) header->Set(user);
  };
  NetHooks::start.updateHeader = [] {
    if (auto header = PanelOf<CommonPanelHeader>()) header->UpdateResources();
  };
  Player::hooks.accountSaved = [] { return PanelData::current.player_saved; };
  StateMachine::hooks.showGameNotifications = [] {
    if (auto banner = PanelOf<CommonGameNotification>()) banner->ShowGameNotifications();
  };
}
