/*
 * Asks the server for the lists of card backs and avatars, and tells it which language was chosen.
 * A list is stored in the static vector of its page before that page's Set() runs, because Set()
 * builds its rows from that vector. Without an answer both stay as they were.
 */
#include "screens/menu/settings/SettingsRequests.h"

#include "net/Exchange.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "screens/menu/settings/UISwitchLang.h"
#include "shell/StateMachine.h"
#include "text/VUI_Localization.h"
#include "ui/toolkit/dialogs/UILanguageChange.h"

Routine CardBacksRequest::Send() {
  Answer answer = co_await Exchange(Get("/api/main/cardsBacks"), kRead);
  if (!answer) co_return;
  UIChangeCardBack::cardBacks = ReadList<CardBack>(answer.GetObject("userCardsBack").GetArray("cardsBacks"));
  UIMainMenuSettings::inst()->change_cardBack->Set();
}

Routine AvatarsRequest::Send() {
  Answer answer = co_await Exchange(Get("/api/main/avatars"), kRead);
  if (!answer) co_return;
  UIChangeAvatar::avatars = ReadList<UserAvatar>(answer.GetArray("avatars"));
  UIMainMenuSettings::inst()->change_avatar->Set();
}

Routine SettingsRequest::SendSwitchLang(std::string langName) {
  Answer answer = co_await Exchange(Post("/api/profile/changeLanguage", {{"language", langName}}), kWrite);
  // TakeBack() gets both the language that was asked for and the current one; the label and the
  // chooser are refreshed only after success.
  if (answer.HasFailed()) UILanguageChange::TakeBack(langName, VUI_Localization::currentLangServName());
  if (!answer.Succeeded()) co_return;
  UIMainMenuSettings::inst()->ShowLanguage();
  if (auto chooser = BuiltPanelOf<UISwitchLang>()) chooser->UpdateState();
}
