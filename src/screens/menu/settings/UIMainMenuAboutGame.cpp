/*
 * Fills the about page with version, build, user id and addresses whenever it is enabled, and
 * opens the privacy page through the device and the other rules through OpenRules().
 */
#include "screens/menu/settings/UIMainMenuAboutGame.h"

#include "base/Format.h"
#include "data/Conf.h"
#include "data/Player.h"
#include "platform/Device.h"
#include "screens/menu/accounts/RulesPages.h"
#include "shell/AudioManager.h"

// Read anew each time, so a change of player shows on the next opening.
void UIMainMenuAboutGame::OnEnabled() {
  name_label->SetText("Dornvale");
  version_label->SetText(Format("Version: {0}", Conf::Version()));
  build_label->SetText(Format("Build: {0}", Conf::Build()));
  user_id_label->SetText(Format("User Id: {0}", Player::id));
  privacy_label->SetText(Conf::urlPrivacy);
  terms_label->SetText(Conf::urlTermsOfUse);
}

void UIMainMenuAboutGame::OnPrivacy() {
  PlayClick();
  Device::OpenAddress(Conf::urlPrivacy);
}

void UIMainMenuAboutGame::OnTermsOfUse() { OpenRules(RulesPage::TermsOfUse); }
void UIMainMenuAboutGame::OnGameRules() { OpenRules(RulesPage::Game); }
void UIMainMenuAboutGame::OnCommunionRules() { OpenRules(RulesPage::Communication); }
