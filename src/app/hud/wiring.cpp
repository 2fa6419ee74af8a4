/*
 * Connects the header, footer, banner and particles to the panel pool, the layout and the hooks of
 * the network and shell layers. The lambdas look their panel up at each call and do nothing while
 * it is absent.
 */
#include "app/hud/wiring.h"

#include "app/hud/CommonGameNotification.h"
#include "app/hud/CommonPanelFooter_v05.h"
#include "app/hud/CommonPanelHeader.h"
#include "app/hud/FlyingResource.h"
#include "app/hud/UIParticles.h"
#include "data/Player.h"
#include "engine/layout/Layout.h"
#include "net/Hooks.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/hints/Bubble.h"

void WireHud() {
  PanelPool::Announce<CommonPanelHeader>();
  PanelPool::Announce<CommonPanelFooter_v05>();
  PanelPool::Announce<CommonGameNotification>();
  PanelPool::Announce<UIParticles>();
  // GetOrAdd keeps an object that already has the component from getting a second one.
  Layout::Register("FlyingResource", [](Object& object) -> Component& { return object.GetOrAdd<FlyingResource>(); });

  NetHooks::answers.player = [](const JSONObject& user) {
    if (auto header = PanelOf<CommonPanelHeader>()) header->Set(user);
  };
  // Bound without a header, since TellNews needs no instance.
  NetHooks::answers.news = CommonPanelHeader::TellNews;
  NetHooks::start.updateHeader = [] {
    if (auto header = PanelOf<CommonPanelHeader>()) header->UpdateResources();
  };
  Player::hooks.accountSaved = [] { return PanelData::current.player_saved; };
  StateMachine::hooks.showGameNotifications = [] {
    if (auto banner = PanelOf<CommonGameNotification>()) banner->ShowGameNotifications();
  };
}
