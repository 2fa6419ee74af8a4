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
    if (auto login = PanelOf<UILogin>()) login->loading_text->SetText(progress < 1 ? text : "");
  };
  SocialPlatformsController::silentAuth = UILogin::SilentAuth;

  NetHooks::login.submit = [] {
    if (auto login = PanelOf<UILogin>()) login->Submit();
  };
  NetHooks::login.reset = [] {
    if (auto login = PanelOf<UILogin>()) login->ResetScreen();
  };
  NetHooks::start.isDeveloperPanelShown = [] {
    auto login = PanelOf<UILogin>();
    return login && login->admin_btns->IsActive();
  };
}
