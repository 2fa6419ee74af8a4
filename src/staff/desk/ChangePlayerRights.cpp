/*
 * Shows a player's rank and moderator language, and queues the requests that change them. Set must
 * run first, as it stores the player ID that both requests carry. Answers go to ProcessResponse,
 * which hands them to UIBanUser; if that player is still on the desk, its Set calls the one here
 * again with the fresh profile.
 */
#include "staff/desk/ChangePlayerRights.h"

#include <algorithm>

#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "staff/ModerControllsRequest.h"
#include "staff/desk/RankedPlayer.h"
#include "staff/desk/UIBanUser.h"
#include "text/VUI_Localization.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

void ChangePlayerRights::Set(const ProfileData& data) {
  playerId = data.id;
  SetLocale(data.locale);
  rightsText->SetText(GetRightsName(data.rights));
}

void ChangePlayerRights::SetLocale(const std::string& locale) {
  const auto& languages = VUI_Localization::listLangs;
  // The profile holds the server's name for a language, so the search goes by serverName; the
  // label shows nativeName instead.
  auto found = std::ranges::find(languages, locale, &VUI_Localization_Element::serverName);
  if (found != languages.end()) languageIndex = found - languages.begin();
  ShowLanguage();
}

void ChangePlayerRights::ShowLanguage() {
  languageText->SetText(languageIndex ? VUI_Localization::listLangs.at(*languageIndex).nativeName : "...");
}

void ChangePlayerRights::OnChangeLanguage() {
  // The remainder wraps round after the last language: with three in the list, index 2 gives (2 +
  // 1) % 3 = 0. It needs a list that isn't empty.
  languageIndex = (languageIndex.value_or(0) + 1) % VUI_Localization::listLangs.size();
  ShowLanguage();
}

void ChangePlayerRights::ProcessResponse(const JSONObject& answer) {
  UICommonDialog::Tell(Loc::Get(answer.GetInt("error") == 0 ? "Операция успешно выполнена!" : "Операция не выполнена"));
  UIBanUser::RefreshProfileOf(answer);
}

void ChangePlayerRights::OnChangeRights() {
  PlayClick();
  // No rank is sent, only the player; the label changes when a refreshed profile arrives.
  Queue("Change_Player_Rights", &ModerControllsRequest::SendChangeRights, playerId, ProcessResponse);
}

void ChangePlayerRights::OnChangeLocale() {
  PlayClick();
  // Without an index the label reads "..." and there is no serverName to send.
  if (!languageIndex) return;
  Queue("Change_Player_Locale", &ModerControllsRequest::SendChangeLocale, playerId,
        VUI_Localization::listLangs.at(*languageIndex).serverName, ProcessResponse);
}
