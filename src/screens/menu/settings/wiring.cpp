/*
 * Announces the settings and account panels to the pool and installs two callbacks: one refreshes
 * the linked accounts in the settings, the other sends a queued player save. Both look up their
 * panel or request when they run, not while wiring.
 */
#include "screens/menu/settings/wiring.h"

#include "app/hud/Hooks.h"
#include "net/Queue.h"
#include "screens/menu/accounts/AccountRequests.h"
#include "screens/menu/accounts/UISavePlayer.h"
#include "screens/menu/accounts/UISocialPlatform.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "screens/menu/settings/UIPrivacyPolicy.h"
#include "screens/menu/settings/UISwitchLang.h"
#include "shell/StateMachine.h"

namespace {

void WireAccounts() {
  HudHooks::marks.linkedAccounts = [] {
    auto settings = UIMainMenuSettings::inst();
    settings->AppleSignInButton->Set();
    settings->Set_use_GPG(settings->use_GPG());
  };
  ActionManager::SendsWith(RequestTypes::SavePlayer, [](const ActionManager::RequestClass& entry) {
    const auto& texts = entry.V_str_params;
    // Needs at least three queued texts. The avatar isn't queued but read at sending, so a choice
    // made in between is the one sent.
    RequestOf<SavePlayerRequest>()->Send(texts[0], texts[1], texts[2], UISavePlayer::selectedAvatarId);
  });
}

}  // namespace

void WireSettings() {
  PanelPool::Announce<UIMainMenuSettings>();
  PanelPool::Announce<UISavePlayer>();
  PanelPool::Announce<UISocialPlatform>();
  PanelPool::Announce<UISwitchLang>();
  PanelPool::Announce<UIPrivacyPolicy>();
  WireAccounts();
}
