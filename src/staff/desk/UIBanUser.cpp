/*
 * Fills the staff's page from a profile, shows the blocks that the viewer's rights allow, and
 * turns button presses into queued requests. Set stores the profile before anything else reads it,
 * and the button handlers later take the player from there. Sanctions pass through HasReason or
 * NumberWithReason, which stop the press when something is missing. An answer with a profile comes
 * back through RefreshProfileOf to Set. The flag isWriting keeps such a refresh from wiping what
 * is being typed.
 */
#include "staff/desk/UIBanUser.h"

#include "base/Numbers.h"
#include "data/ArtCollection.h"
#include "net/Queue.h"
#include "platform/Device.h"
#include "profile/screen/UIProfile.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "staff/Typed.h"
#include "staff/desk/BanRequests.h"
#include "staff/desk/TempLogin.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/dialogs/UICustomPanel.h"
#include "ui/toolkit/hints/Bubble.h"

void UIBanUser::OnCreated() {
  // Listens to every text input below this object, so a newly added one is covered without being
  // named here.
  for (const Ref<TextInput>& input : object().GetAllBelow<TextInput>())
    Hear(input->onChange, [this] { isWriting = true; });
}

void UIBanUser::Set(const ProfileData& data) {
  // Must come before currentProfile is overwritten, as it compares the old ID with the new one.
  // Text written for one player must not hold back the reset for the next; a refresh of the same
  // player leaves the flag alone.
  if (data.id != currentProfile.id) isWriting = false;
  currentProfile = data;
  avatar->SetArt(ArtCollection::GetPlayerAvatar(data.avatarId));
  name_label->SetText(Format("{0}: {1}", Loc::Get("Игрок"), data.name));
  userId_label->SetText(Format("ID: {0}", data.id));
  // The address is shown only to viewers whose rank is above 1; others get an empty label, not a
  // hidden one.
  userIp_label->SetText(Player::rights > 1 ? "IP: " + data.userIP : "");
  userBuild_label->SetText(Format("v_{0}", data.userBuild));
  BuildBlocks();
  ShowPlayerExp(data.level, data.exp, data.expNext);
  UpdateWindow();
  UpdateSocialButtons();
  playerRights->Set(data);
}

void UIBanUser::BuildBlocks() {
  // These switches only decide what is visible. Hidden toggles keep their values, which is why
  // OnBan and OnDeleteMessages check the right again before they read them.
  const Player::ModerRights& may = Player::moderRights;
  fullSilenceWidget->SetActive(may.canBanSilence);
  chatMessageWidget->SetActive(Player::rights > 1);
  deleteInMailWidget->SetActive(may.canDeletePostMessages);
  banBlock->SetActive(may.canBan);
  blockBlock->SetActive(may.canBlock);
  deleteMessagesBlock->SetActive(may.canDeleteUserMessages);
  removeRestrictionsBlock->SetActive(may.canUnBan);
  grants->SetActive(may.canGiveResources);
  social->SetActive(may.canChangeSocial);
  playerRights->SetActive(may.canSetModer);
  // Reads currentProfile, so Set has to store the profile before it calls this. Nobody is offered
  // a login as themselves.
  tempLogin->SetActive(may.canLoginAsUser && !currentProfile.IsOwn());
}

void UIBanUser::UpdateWindow() {
  if (!isWriting) SetFields();
}

void UIBanUser::SetFields() {
  for (const Ref<TextInput>& text :
       {searchInput, deleteMessagesReason_input, removeRestrictionsReason_input, giveSilverReason_input,
        giveGoldReason_input, giveKeyReason_input, giveLifeReason_input, giveSpecialReason_input, giveHeroExp_input,
        giveCardExpChestReason_input, givePremiumReason_input})
    text->SetText("");
  for (const Ref<TextInput>& amount : {giveSilverValue_input, giveGoldValue_input, giveKeyValue_input})
    amount->SetText("0");
  chatMessageToggle->SetValue(true);
  deleteInMailToggle->SetValue(false);

  // Without a ban in the profile a default one stands in, so the lines below can read its fields
  // without a check.
  Player::Ban inForce = currentProfile.ban.value_or(Player::Ban());
  // The time left is in seconds: 7200 gives "2". The same figure serves the ban and the block, and
  // each input uses it only when its own sanction is in force; otherwise they start at 2 and 24
  // hours.
  std::string hoursLeft = std::to_string(ToInt(inForce.time / 3600));
  banTime_input->SetText(inForce.ban ? hoursLeft : "2");
  banReason_input->SetText(inForce.ban ? inForce.reason : "");
  fullSilenceToggle->SetValue(inForce.ban && inForce.silence);
  blockTime_input->SetText(inForce.block ? hoursLeft : "24");
  blockReason_input->SetText(inForce.block ? inForce.reason : "");
  // Stays last: should a SetText above raise onChange, the listener from OnCreated would set the
  // flag, and later refreshes would skip the reset.
  isWriting = false;
}

void UIBanUser::ShowPlayerExp(int level, std::int64_t exp, std::int64_t expNext) {
  currentPlayerLevelLabel->SetText(Format("{0}:", level));
  currentPlayerExpLabel->SetText(Format("{0} / {1}", exp, expNext));
}

void UIBanUser::RequestIsSuccess(int error) {
  UICommonDialog::Tell(Loc::Get(error == 0                         ? "Операция успешно выполнена!"
                                : error == ServerError::GrantLimit ? "Превышен лимит начислений"
                                                                   : "Операция не выполнена"));
}

void UIBanUser::RefreshProfileOf(const JSONObject& answer) {
  JSONObject profile = answer.GetObject("profile");
  // An answer may carry no profile, for instance after a refusal; then both screens stay as they
  // are.
  if (!profile) return;
  ProfileData data(profile);
  // Each screen is checked for itself, because either may have moved on to another player while
  // the request was under way.
  if (Ref<UIProfile> screen = PanelOf<UIProfile>(); screen->panel_data.id == data.id) screen->Set(data);
  if (Ref<UIBanUser> desk = PanelOf<UIBanUser>(); desk->currentProfile.id == data.id) desk->Set(data);
}

void UIBanUser::ProcessResponse(const JSONObject& answer) {
  RequestIsSuccess(answer.GetInt("error"));
  RefreshProfileOf(answer);
}

// Plays the click for the handlers that call it, so they don't play their own. With a reason
// present it also lowers isWriting: the text now counts as used, and the answer's refresh may
// reset the inputs.
bool UIBanUser::HasReason(TextInput& reason) {
  PlayClick();
  if (reason.Text().empty()) AskToFillIn(reason, "Введите причину");
  else isWriting = false;
  return !reason.Text().empty();
}

int UIBanUser::NumberWithReason(TextInput& number, TextInput& reason, const char* hint) {
  // The reason is checked first, so with both inputs empty the user is pointed to the reason only.
  if (!HasReason(reason)) return 0;
  // Input that yields no number becomes 0, the same as a typed 0. Callers test the result in an
  // if, so 0 means that nothing is queued.
  int typed = TypedNumber(number).value_or(0);
  if (typed == 0) AskToFillIn(number, hint);
  return typed;
}

void UIBanUser::OnIdClick() {
  UICustomPanel::inst()->Set(
      Loc::Get("Скопировать"),
      [self = Ref<UIBanUser>(*this)] {
        if (self) self->OnCopyClipboard();
      },
      "", nullptr);
}

void UIBanUser::OnCopyClipboard() {
  Bubble::Set(userId_label, Format(Loc::Get("ID 0 скопирован"), currentProfile.id), 2, Bubble::UpLeft);
  Device::SetClipboard(std::to_string(currentProfile.id));
}

void UIBanUser::OnSearch() {
  PlayClick();
  if (searchInput->Text().empty()) return AskToFillIn(*searchInput, "Введите ID или имя игрока");
  Queue("SEARCHING_USER", &BanUserRequest::SendSearch, searchInput->Text());
}

void UIBanUser::OnHistory() {
  PlayClick();
  Queue("SHOW_BAN_HISTORY", &BanHistoryRequest::Send, currentProfile.id);
}

void UIBanUser::OnHistoryModer() {
  PlayClick();
  Queue("SHOW_MODER_HISTORY", &BanHistoryRequest::SendModer, currentProfile.id);
}

void UIBanUser::OnBan() {
  if (int hours = NumberWithReason(*banTime_input, *banReason_input, "Введите количество часов"))
    Queue("BAN_USER", &BanUserRequest::SendBan, currentProfile.id, hours, banReason_input->Text(),
          Player::moderRights.canBanSilence && fullSilenceToggle->Value(), chatMessageToggle->Value());
}

void UIBanUser::OnBlock() {
  if (int hours = NumberWithReason(*blockTime_input, *blockReason_input, "Введите количество часов"))
    Queue("BLOCK_USER", &BanUserRequest::SendBlock, currentProfile.id, hours, blockReason_input->Text());
}

void UIBanUser::OnDeleteMessages() {
  // The mail toggle is sent as on only by viewers who have the right to delete mail, the same
  // right that shows it.
  if (HasReason(*deleteMessagesReason_input))
    Queue("DELETE_USER_MESSAGES", &BanUserRequest::SendDeleteMessages, currentProfile.id,
          deleteMessagesReason_input->Text(), Player::moderRights.canDeletePostMessages && deleteInMailToggle->Value());
}

void UIBanUser::OnRemoveRestrictions() {
  if (HasReason(*removeRestrictionsReason_input))
    Queue("UNBAN_USER", &BanUserRequest::SendUnBan, currentProfile.id, removeRestrictionsReason_input->Text());
}

void UIBanUser::OnLogin() {
  PlayClick();
  Queue("TEMP_LOGIN", &TempLogin::SendLogin, currentProfile.id);
}

void UIBanUser::OnClose() {
  // Drops unsent text: the next Set resets the inputs, even for the same player.
  isWriting = false;
  StateMachine::CloseTo(GameState::Profile);
}
