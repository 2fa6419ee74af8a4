#include "staff/desk/UIRestoreSocial.h"

#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "staff/ModerControllsRequest.h"
#include "staff/Typed.h"
#include "staff/desk/UIBanUser.h"

namespace {

/// 0, and a hint at the input, when there is none.
int IdToRestore(TextInput& input, const char* hint) {
  PlayClick();
  int id = TypedNumber(input).value_or(0);
  if (id == 0) AskToFillIn(input, hint);
  return id;
}

}  // namespace

void UIRestoreSocial::Set() {
  for (const Ref<TextInput>& input : {ThreadID, MessageID, MailMessageID}) input->SetText("");
  ThreadClan->SetValue(false);
  MessageClan->SetValue(false);
}

void UIRestoreSocial::OnRestoreThread() {
  if (int id = IdToRestore(*ThreadID, "enter_thread_id"))
    Queue("RestoreThread", &RestoreSocialRequest::SendRestoreThread, id, ThreadClan->Value());
}

void UIRestoreSocial::OnRestoreThreadMessage() {
  if (int id = IdToRestore(*MessageID, "enter_message_id"))
    Queue("RestoreThreadMessage", &RestoreSocialRequest::SendRestoreThreadMessage, id, MessageClan->Value());
}

void UIRestoreSocial::OnRestoreMailMessage() {
  if (int id = IdToRestore(*MailMessageID, "enter_message_id"))
    Queue("RestoreMailMessage", &RestoreSocialRequest::SendRestoreMailMessage, id);
}

void UIRestoreSocial::OnClose() { StateMachine::SetState(GameState::CommunicationPanel); }

void RestoreSocialRequest::SendRestoreThread(int threadID, bool clan) {
  Restore(Get("/api/moder/restoreThread", {{"threadId", threadID}, {"clan", TrueOrFalse(clan)}}));
}

void RestoreSocialRequest::SendRestoreThreadMessage(int messageID, bool clan) {
  Restore(Get("/api/moder/restoreMessage", {{"messageId", messageID}, {"clan", TrueOrFalse(clan)}}));
}

void RestoreSocialRequest::SendRestoreMailMessage(int messageID) {
  Restore(Get("/api/moder/restoreMailMessage", {{"messageId", messageID}}));
}

Routine RestoreSocialRequest::Restore(ApiCall call) {
  Answer answer = co_await Exchange(std::move(call), kWrite, {.refusalsToo = true});
  if (answer && StateMachine::State() != GameState::Login) UIBanUser::RequestIsSuccess(answer.GetInt("error"));
}
