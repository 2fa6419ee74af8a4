/*
 * Lets staff bring back a deleted thread, thread message or mail message by its number. Each
 * button checks its input through CanRestore and queues the matching request. The three requests
 * differ only in address and parameters, and share Restore, which sends the call and reports the
 * outcome through RequestIsSuccess.
 */
#include "staff/desk/UIRestoreSocial.h"

#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "staff/ModerControllsRequest.h"
#include "staff/Typed.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

// Hands the number back through id and tells by its result whether to go on. Empty or unreadable
// input becomes 0, which is never sent; the user is pointed to the input instead.
bool UIRestoreSocial::CanRestore(TextInput& input, const char* hint, int& id) {
  PlayClick();
  id = TypedNumber(input).value_or(0);
  if (id == 0) AskToFillIn(input, hint);
  return id != 0;
}

void UIRestoreSocial::RequestIsSuccess(int error) {
  UICommonDialog::Tell(Loc::Get(error == 0 ? "Операция успешно выполнена!" : "Операция не выполнена"));
}

void UIRestoreSocial::Set() {
  // Blank inputs and switched-off clan toggles keep a number from an earlier visit from being sent
  // again by mistake.
  for (const Ref<TextInput>& input : {ThreadID, MessageID, MailMessageID}) input->SetText("");
  ThreadClan->SetValue(false);
  MessageClan->SetValue(false);
}

void UIRestoreSocial::OnRestoreThread() {
  // Thread and clan flag are both read at the press, so later changes to the inputs don't affect
  // this request.
  if (int id = 0; CanRestore(*ThreadID, "enter_thread_id", id))
    Queue("RestoreThread", &RestoreSocialRequest::SendRestoreThread, id, ThreadClan->Value());
}

void UIRestoreSocial::OnRestoreThreadMessage() {
  if (int id = 0; CanRestore(*MessageID, "enter_message_id", id))
    Queue("RestoreThreadMessage", &RestoreSocialRequest::SendRestoreThreadMessage, id, MessageClan->Value());
}

void UIRestoreSocial::OnRestoreMailMessage() {
  if (int id = 0; CanRestore(*MailMessageID, "enter_message_id", id))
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

// Takes the call by value: a coroutine keeps its parameters in its own frame, while a reference to
// the caller's temporary would dangle once the caller returned.
Routine RestoreSocialRequest::Restore(ApiCall call) {
  Answer answer = co_await Exchange(std::move(call), kWrite, {.refusalsToo = true});
  // Without an answer there is no error code to report, so no message is shown from here. Any code
  // other than 0 is told as a failure.
  if (answer) UIRestoreSocial::RequestIsSuccess(answer.GetInt("error"));
}
