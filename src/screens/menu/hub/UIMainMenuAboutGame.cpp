/*
 * Fills the labels with version, build and player id each time the page is enabled, and opens the
 * legal texts. The privacy policy goes to the device as an address, while the other three pages
 * are asked from the server through OpenPage.
 */
#include "screens/menu/hub/UIMainMenuAboutGame.h"

#include "base/Format.h"
#include "data/Conf.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "net/session/Pages.h"
#include "platform/Device.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"

namespace {

// The lambda copies tag, so it may run after the caller's string is gone. Of title it copies just
// the pointer, which has to be a literal.
void OpenPage(const char* title, const std::string& tag, bool isRich) {
  PlayClick();
  Queue("information_" + tag, [=] { RequestOf<InformationRequest>()->Send(Loc::Get(title), tag, isRich, false); });
}

}  // namespace

void UIMainMenuAboutGame::OnEnabled() {
  name_label->SetText("Dornvale");
  version_label->SetText(Format("Version: {0}", Conf::Version()));
  build_label->SetText(Format("Build: {0}", Conf::Build()));
  user_id_label->SetText(Format("User Id: {0}", Player::id));
  privacy_label->SetText(Conf::urlPrivacy);
  terms_label->SetText(Conf::urlTermsOfUse);
}

void UIMainMenuAboutGame::OnClose() {
  PlayClose();
  if (onClosed) onClosed();
  object().SetActive(false);
}

void UIMainMenuAboutGame::OnPrivacy() {
  PlayClick();
  Device::OpenAddress(Conf::urlPrivacy);
}

void UIMainMenuAboutGame::OnTermsOfUse() { OpenPage("Условия пользования", "termsOfUse", false); }
void UIMainMenuAboutGame::OnGameRules() { OpenPage("Правила игры", "gameRules", true); }
void UIMainMenuAboutGame::OnCommunionRules() { OpenPage("Правила общения", "communicationRules", true); }
