/*
 * Lets officers change the clan's name, description, language, entry type and crest, and lets any
 * member leave. Open prepares the window for a player who comes in, while Set may also run with it
 * open, to show what the server has now. Each change goes out as a request, and the clan's data is
 * not touched here. The name and the crest cost gold from the treasury, which TapToPay checks
 * before anything is queued.
 */
#include "clan/home/UIClanSettings.h"

#include "clan/UIDialogLeaveClan.h"
#include "clan/home/UIClan.h"
#include "clan/requests/ManagementRequests.h"
#include "clan/requests/MembershipRequests.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "shop/UINeedResources.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/StringTools.h"
#include "ui/toolkit/dialogs/UILanguageChange.h"

namespace {

/// Clicks, and tells those below a marshal that they may not.
bool TapAsHead() {
  PlayClick();
  if (Player::isClanLeader() || Player::isClanMarshal()) return true;
  ClanControls::Explain("Доступно Лидеру или Маршалу клана", Bubble::UpLeft);
  return false;
}

/// Clicks, and offers gold when the treasury can't pay for a change.
bool TapToPay() {
  PlayClick();
  // Reads the clan's gold and not the player's. A treasury that holds exactly the price is enough.
  if (UIClan::panel_data.gold >= ClanSettingsRequest::kPrice) return true;
  UINeedResources::INeedGoldClan();
  return false;
}

}  // namespace

void UIClanSettings::OnCreated() {
  Hear(clan_type_toggle->onChange, [this](bool) { OnChangeRequestType(); });
}

void UIClanSettings::Open() {
  // The small windows have to be closed before Set runs, because Set leaves the input of an open
  // one alone. In this order a draft left from the last visit is replaced by the clan's present
  // text.
  ResetOtherWindows();
  ShowEntryType();
  Set();
  StateMachine::SetState(GameState::ClanSettings);
}

void UIClanSettings::Set() {
  const ClanData& clan = UIClan::panel_data;
  clan_name->SetText(clan.name);
  if (!name_change->object().IsActive()) name_change->input->SetText(clan.name);
  name_change->ShowPrice();
  clan_lang->SetText(StringTools::GetLanguageString(clan.language));
  clan_info->SetText(clan.about);
  if (!info_change->object().IsActive()) info_change->input->SetText(clan.about);
  clan_type->SetTerm(clan.entryOpened() ? "Открыт для всех" : "По приглашениям");
  clan_crest->SetArt(ArtCollection::GetCrestAvatar(clan.avatar_id));
  // Selecting the same crest again looks redundant, but the clan's gold and crest may have
  // changed, and the price line and the submit button depend on them.
  crest_change->Set(crest_change->Selected);
  bool isOfficer = Player::isCanClanInvite();
  content_leader_obj->SetActive(isOfficer);
  contenr_others_obj->SetActive(!isOfficer);
  frame_sprite->SetHeight(isOfficer ? frame_h_big : frame_h_small);
}

void UIClanSettings::ResetOtherWindows() {
  crest_change->SetActive(false);
  name_change->SetActive(false);
  info_change->SetActive(false);
}

// This must not reach onChange, whose listener would take the clan's own setting for a choice of
// the player and send it.
void UIClanSettings::ShowEntryType() { clan_type_toggle->SetValue(UIClan::panel_data.entryOpened(), false); }

void UIClanSettings::LeaveClan() { Queue("CLAN_LEAVE_REQUEST", &ClanLeaveRequest::Send); }

void UIClanSettings::OnChangeName() {
  if (TapAsHead()) name_change->SetActive(true);
}

void UIClanSettings::OnChangeInfo() {
  PlayClick();
  // There is no TapAsHead here: unlike name, language, entry type and crest, the description is
  // not kept for leader and marshal.
  info_change->SetActive(true);
}

void UIClanSettings::OnChangeLanguage() {
  if (!TapAsHead()) return;
  PanelOf<UILanguageChange>()->Set(UIClan::panel_data.language, [](const std::string& lang) {
    QueueChoice("CLAN_ChangeLanguage_REQUEST", &ClanSettingsRequest::SendChangeLanguage, lang);
  });
  StateMachine::SetState(GameState::LanguageChange);
}

void UIClanSettings::OnChangeRequestType() {
  // By now the switch has already moved under the finger, so a refused tap has to put it back.
  if (!TapAsHead()) return ShowEntryType();
  entryTypeChoice.Note();
  QueueChoice("CLAN_ChangeType_REQUEST", &ClanSettingsRequest::SendChangeType, clan_type_toggle->Value());
}

void UIClanSettings::OnChangeCrest() {
  if (!TapAsHead()) return;
  // Starts from the clan's present crest, so the submit button stays hidden until a different one
  // is picked.
  crest_change->Set(UIClan::panel_data.avatar_id);
  crest_change->SetActive(true);
}

void UIClanSettings::OnLeave() {
  PlayClick();
  UIDialogLeaveClan::Show();
}

void UIClanSettings::OnClose() { ClanControls::CloseToClan(); }

void ClanTextChange::CloseSaved(const std::string& text) {
  // If "Wolves" was saved while the player went on to type "Wolves II", the texts differ and the
  // window stays open.
  if (input->Text() == text) SetActive(false);
}

void UIClanNameChange::ShowPrice() {
  btn_label->GenerateLabelObjects(ClanControls::PriceCaption("Изменить за", "#GOLD#", ClanSettingsRequest::kPrice));
  gold->SetText(ClanControls::Amount(UIClan::panel_data.gold));
}

void UIClanNameChange::OnChange() {
  if (TapToPay()) Queue("CHANGE_CLAN_NAME_REQUEST", &ClanSettingsRequest::SendChangeName, input->Text());
}

void UIClanInfoChange::OnEnabled() {
  HearWhileShown(input->onChange, [this] { OnKey(); });
  // Shows the count for the text that is already there, before the first key is pressed.
  OnKey();
}

void UIClanInfoChange::OnKey() { length_label->SetText(ClanControls::CharactersLeft(*input)); }

void UIClanInfoChange::OnChange() {
  PlayClick();
  QueueChoice("CHANGE_CLAN_ABOUT_REQUEST", &ClanSettingsRequest::SendChangeAbout, input->Text());
}

void UIClanCrestChange::Set(int id) {
  Select(id);
  goldLabel->SetText(FormatStringTool::ToStringWithSpaces(UIClan::panel_data.gold));
  std::string price = "[img=24]#GOLD#[/img][img=4]#SPACE#[/img]" + ClanControls::Amount(ClanSettingsRequest::kPrice);
  buttonLabel->GenerateLabelObjects("[center]" + Format(Loc::Get("Сменить за 0"), price) + "[/center]");
}

void UIClanCrestChange::CloseSaved(int id) {
  // A save of crest 3 closes the window only if 3 is still selected. A player who has moved on to
  // 5 keeps it open.
  if (Selected == id) SetActive(false);
}

void UIClanCrestChange::Select(int num) {
  // An id without a button falls back to the first crest: with 12 buttons, 11 is kept, while 12
  // and -1 become 0. The list needs at least one button, as the next line reads from it.
  Selected = num >= 0 && num < std::ssize(crestButtons) ? num : 0;
  radiance->position = crestButtons[Selected]->object().position;
  // The crest that the clan already has can't be bought again.
  button->SetActive(Selected != UIClan::panel_data.avatar_id);
}

void UIClanCrestChange::OnSubmit() {
  if (TapToPay()) Queue("CLAN_CHANGE_CREST", &ClanSettingsRequest::SendChangeCrest, Selected);
}
