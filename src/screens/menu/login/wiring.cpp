/*
 * Connects the login screen to the loaders, the sign-in and the network through their hooks. The
 * lambdas look the panel up at the time of the call, so wiring needs no more than its
 * announcement.
 */
#include "screens/menu/login/wiring.h"

#include "app/services/SocialPlatforms.h"
#include "app/startup/BundleLoader.h"
#include "net/Hooks.h"
#include "screens/menu/login/UILogin.h"
#include "shell/LoadingProgress.h"
#include "shell/StateMachine.h"

void WireLogin() {
  PanelPool::Announce<UILogin>();
  LoadingProgress::hooks.show = UILoadingProgress::SetLoadProgress;
  LoadingProgress::hooks.jump = UILoadingProgress::SetForcedRealValue;
  BundleLoader::show = [](float progress, const std::string& text) {
    // At a progress of 1 the line is emptied, as nothing is being fetched any more.
    PanelOf<UILogin>()->loading_text->SetText(progress < 1 ? text : "");
  };
  SocialPlatformsController::silentAuth = UILogin::SilentAuth;

  NetHooks::login.submit = [] { PanelOf<UILogin>()->Submit(); };
  NetHooks::login.reset = [] { PanelOf<UILogin>()->ResetScreen(); };
  NetHooks::start.isDeveloperPanelShown = [] { return PanelOf<UILogin>()->admin_btns->IsActive(); };
}
