#include "app/hud/wiring.h"

#include "app/hud/CommonGameNotification.h"
#include "app/hud/CommonPanelFooter_BlockView.h"
#include "app/hud/CommonPanelHeader.h"
#include "data/Player.h"
#include "net/Hooks.h"
#include "shell/Overlays.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/Bubble.h"

void WireHud() {
  PanelPool::Announce<CommonPanelHeader>();
  PanelPool::Announce<CommonPanelFooter_v05>();
  PanelPool::Announce<CommonGameNotification>();
  Overlays::Announce<Bubble>();

  NetHooks::answers.player = [](const JSONObject& user) {
    if (auto header = PanelOf<CommonPanelHeader>()) header->Set(user);
  };
  NetHooks::start.updateHeader = NetHooks::mainState.updateHeader = [] {
    if (auto header = PanelOf<CommonPanelHeader>()) header->UpdateResources();
  };
  Player::hooks.accountSaved = [] { return PanelData::current.player_saved; };
  StateMachine::hooks.showGameNotifications = [] {
    if (auto banner = PanelOf<CommonGameNotification>()) banner->ShowGameNotifications();
  };
}
