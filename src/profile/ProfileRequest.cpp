/*
 * Asks the server for profiles and for changes of name, avatar, card back and status, and brings
 * the answers to the screens. Open queues Send; Send and the change requests wait on Ask, which
 * adds a dialog on failure, and pass what came to ShowProfileOf. That one function fills the
 * profile panel, and does nothing when the answer has no profile. The card collection has its own
 * request and panel.
 */
#include "profile/ProfileRequest.h"

#include "app/hud/CommonPanelHeader.h"
#include "net/Queue.h"
#include "profile/screen/ProfileLists.h"
#include "profile/screen/UIProfile.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "shell/AnalyticManager.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

// The word serves twice: "Name" is the item in the report, and "ChangeName" goes into the report's
// id.
void ReportSpent(const Answer& answer, const char* what, int gold) {
  AnalyticManager::ResourceSink(ItemType::User, what, Currency::gold, gold, 1,
                                answer.ReportId(std::string("Change") + what));
}

/// The settings show the choice, and the header its price, before the server has agreed to it.
void ShowWhatCounts() {
  PanelOf<UIMainMenuSettings>()->ShowLooks();
  CommonPanelHeader::AnimatedGoldUpdate(0, false);
}

void ShowProfileOf(const Answer& answer) {
  JSONObject profile = answer.GetObject("profile");
  if (!profile) return;
  Ref<UIProfile> screen = PanelOf<UIProfile>();
  ProfileData data(profile);
  // Compared before Set gives the panel the new data; afterwards the two ids would tell nothing
  // about whose profile was open.
  bool isSame = data.id == screen->panel_data.id;
  if (!StateMachine::Show(GameState::Profile, isSame)) return;
  // If the player has chosen a status since this answer, the panel's status is newer than the one
  // that came, so it is kept.
  if (isSame && screen->statusChoice.WereMadeSince(answer)) data.status = screen->panel_data.status;
  screen->Set(data);
  CommonPanelHeader::Instance()->SetPremiumIco();
}

}  // namespace

Task<Answer> ProfileRequest::Ask(ApiCall call, ExchangeKind kind) {
  Answer answer = co_await Exchange(std::move(call), kind);
  // Both checks count: an empty answer that hasn't failed passes without a dialog.
  if (!answer && answer.HasFailed()) UICommonDialog::Tell(Loc::Get("invalid_id"));
  co_return answer;
}

void ProfileRequest::Open(std::int64_t id, std::string filter) {
  if (id != 0) Queue(std::move(filter), &ProfileRequest::Send, id);
}

void ProfileRequest::OnTap(std::int64_t id) {
  // Open by itself turns away only 0; this also stops negative ids, and does so before the click
  // sounds.
  if (id <= 0) return;
  PlayClick();
  Open(id);
}

Routine ProfileRequest::Send(std::int64_t id) {
  ShowProfileOf(co_await Ask(Get("/api/profile/view", {{"id", id}}), kRead));
}

Routine ProfileRequest::SendStatus(std::string status) {
  Answer answer = co_await Ask(Post("/api/profile/status", {{"status", status}}), kWrite);
  // A failed status is remembered as refused, and a later success clears it.
  PanelOf<UIProfile>()->statusMenu->refused = answer.HasFailed() ? status : "";
  if (answer.HasFailed()) Open(Player::id);  // it shows the status already
  ShowProfileOf(answer);
}

Routine ProfileRequest::SendName(std::string name) {
  Answer answer = co_await Ask(Post("/api/profile/changeName", {{"name", name}}), kWrite);
  UIChangeName& window = *PanelOf<UIMainMenuSettings>()->change_name;
  // Comes before the early returns, so a failed or refused change clears it too, unless the answer
  // is one that was asked again.
  if (!answer.isAskedAgain) window.askedFree.clear();
  if (!answer) co_return;
  // A refusal by the server is still an answer, with an "error" key. The window stays on its
  // error, no spending is reported, and a profile sent along is shown all the same.
  if (answer.ContainsKey("error")) {
    bool isTaken = answer.GetInt("error") == ServerError::NameTaken;
    window.SetError(Loc::Label(isTaken ? "Такое имя уже существует" : "Неправильно введён ник"));
    co_return ShowProfileOf(answer);
  }
  window.Success(name);
  AnalyticManager::SavePlayer(name, PanelData::current.avatarId, false);
  ReportSpent(answer, "Name", UIChangeName::PRICE);
  ShowProfileOf(answer);
}

Routine ProfileRequest::SendAvatar(int avatarId) {
  Answer answer = co_await Ask(Get("/api/profile/avatar", {{"avatarId", avatarId}}), kWrite);
  if (answer) ReportSpent(answer, "Avatar", UIChangeAvatar::Price);  // the reports count a refused one too
  // Runs whatever the answer was, while the report above needs one.
  ShowWhatCounts();
  ShowProfileOf(answer);
}

Routine ProfileRequest::SendCardBack(int backId) {
  Answer answer = co_await Ask(Post("/api/profile/changeActiveCardsBack", {{"backId", backId}}), kWrite);
  ShowWhatCounts();
  ShowProfileOf(answer);
}

Routine ProfileCollectionRequest::Send(std::int64_t id, std::string name) {
  // Calls Exchange directly, so a failure ends here without the dialog that Ask adds.
  Answer answer = co_await Exchange(Get("/api/profile/cards", {{"id", id}}), kRead);
  if (!answer) co_return;
  std::vector<DataPool::Card> cards;
  for (const JSONValue& card : answer.GetArray("userCards"))
    cards.push_back(std::make_shared<DataPool::CardDataShort>(JSONObject(card)));
  PanelOf<UIProfileCardColl>()->Set(cards, id, name);
  StateMachine::SetState(GameState::ProfileCollection);
}
