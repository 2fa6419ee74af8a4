#include "staff/desk/ChangePlayerRights.h"

#include <algorithm>

#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "staff/ModerControllsRequest.h"
#include "staff/desk/RankedPlayer.h"
#include "staff/desk/UIBanUser.h"
#include "text/VUI_Localization.h"

void ChangePlayerRights::Set(const ProfileData& data) {
  playerId = data.id;
  const auto& languages = VUI_Localization::listLangs;
  auto found = std::ranges::find(languages, data.locale, &VUI_Localization_Element::serverName);
  if (found != languages.end()) languageIndex = found - languages.begin();
  ShowLanguage();
  rightsText->SetText(GetRightsName(data.rights));
}

void ChangePlayerRights::ShowLanguage() {
  languageText->SetText(languageIndex ? VUI_Localization::listLangs.at(*languageIndex).nativeName : "...");
}

void ChangePlayerRights::OnChangeLanguage() {
  languageIndex = (languageIndex.value_or(0) + 1) % VUI_Localization::listLangs.size();
  ShowLanguage();
}

void ChangePlayerRights::OnChangeRights() {
  PlayClick();
  Queue("Change_Player_Rights", &ModerControllsRequest::SendChangeRights, playerId, UIBanUser::ProcessResponse);
}

void ChangePlayerRights::OnChangeLocale() {
  PlayClick();
  if (!languageIndex) return;
  Queue("Change_Player_Locale", &ModerControllsRequest::SendChangeLocale, playerId,
        VUI_Localization::listLangs.at(*languageIndex).serverName, UIBanUser::ProcessResponse);
}
