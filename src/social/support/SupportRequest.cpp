/*
 * Carries out the support's server calls and passes the answers to the screens. Reads go through
 * Exchange and hand a SupportData to UISupportService. Letters and deletions go through Write,
 * which sorts the outcome into three: nothing yet, failed, or done; a coroutine that gets nothing
 * yet ends without reporting. The wait dialog is shared by creating and deleting a ticket and,
 * after a success, stays up until the reload that follows has answered. Pictures to look at are
 * downloaded outside the queue.
 */
#include "social/support/SupportRequest.h"

#include <utility>

#include "app/services/InfoHelper.h"
#include "base/Format.h"
#include "data/Conf.h"
#include "net/Queue.h"
#include "social/Messages.h"
#include "social/support/Attachments.h"
#include "social/support/UISupportService.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/ScreenChanger.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/dialogs/UIDisplayImage.h"

namespace {

constexpr const char* kSupportWait = "SupportWait";

/// Without a ticket, the list of them.
SupportData ExtractPanelData(const JSONObject& answer, int page, int ticketId = SupportData::kTicketList) {
  SupportData data(answer, ticketId);
  if (data.IsTicket()) data.ReadMessages(answer.GetObject("support"), page);
  else data.ReadTickets(answer.GetObject("support"), page);
  return data;
}

// A message about a ban, maintenance or a lost line is never closed or covered from here.

bool IsDialogFree() { return !UICommonDialog::instance()->IsShown(); }

// Marks the common dialog with kSupportWait, by which EndSupportWait later tells it from other
// dialogs. While another dialog is up, no wait is opened.
void ShowSupportWait() {
  if (!IsDialogFree()) return;
  UICommonDialog::OpenType(kSupportWait);
  UICommonDialog::ShowDialog({.text = Loc::Get("Пожалуйста, ожидайте. Идет обработка запроса"),
                              .dontCancelOnBackground = true,
                              .isWaiting = true});
}

void EndSupportWait() {
  if (UICommonDialog::OpenType() == kSupportWait) UICommonDialog::HideDialog();
}

/// Unless a refusal has been told already. A lost line says nothing of the letter.
void TellSupportFailure(bool withPictures) {
  // The wait has to go first, or IsDialogFree would take it for a refusal and the failure would go
  // untold.
  EndSupportWait();
  if (!IsDialogFree() && !ActionManager::IsConnectionLost()) return;
  UICommonDialog::TellNext(Loc::Get(withPictures ? "Некоторые вложения не могут быть загружены" : "Ошибка"));
}

// Runs once the ticket list has been asked for again; the argument is ignored, as the ticket
// exists even if that read failed.
void ThankForTicket(bool) {
  EndSupportWait();
  if (IsDialogFree())
    UICommonDialog::ShowDialog(
        {.text = Loc::Get("Спасибо! Запрос успешно создан."), .OnOK = [] {}, .text_ok = Loc::Get("Ок")});
}

/// Under a filter of its own: a read that is waiting already would drop it, and with it what is to follow.
void ReloadTickets(SupportRequest::Done done) {
  Queue("Support_Reload", &SupportRequest::SendGetTickets, 1, std::move(done), false);
}

}  // namespace

void SupportRequest::Open(Done done) { Queue(GetFilter, &SupportRequest::SendGetTickets, 1, std::move(done), false); }

void SupportRequest::OpenTicket(int ticketId) { Queue(GetFilter, &SupportRequest::SendViewTicket, ticketId, 1, false); }

// Callers get std::nullopt for a stale answer or while the server is still at work, an Answer that
// reads as false after a failure, and the server's own answer after a success. A stale answer
// closes the wait here because the caller returns at once and won't.
Task<std::optional<Answer>> SupportRequest::Write(ApiCall call) {
  Answer answer = co_await Exchange(std::move(call), kPaid);
  if (answer.isStale) EndSupportWait();
  if (answer.isStale || ActionManager::IsServerStillWorking()) co_return std::nullopt;
  if (answer.Succeeded()) co_return answer;
  ActionManager::Free(Frees::Both);
  co_return Answer();
}

Task<std::optional<Answer>> SupportRequest::WriteWithPictures(std::string path, std::vector<HttpPart> parts,
                                                              std::vector<std::string> pictures) {
  // A server that is still working on this very request has its pictures.
  std::string id = ActionManager::GetLastRequestUniqueID();
  // std::exchange stands on the left so that the new id is remembered even if the server isn't
  // working. Pictures are left out only when both hold: the same id as in the last upload, and a
  // server still at work.
  if (std::exchange(lastUploadId, id) == id && ActionManager::IsServerStillWorking()) pictures.clear();
  for (const std::string& picture : pictures) {
    std::optional<std::string> bytes = UILocalAttachment::GetData(picture);
    // A picture that can't be read ends the attempt before anything is sent, and the empty Answer
    // counts as a failure.
    if (!bytes) co_return Answer();
    parts.push_back({"files", std::move(*bytes), PercentEncode(UILocalAttachment::FileNameOf(picture)),
                     UILocalAttachment::MimeTypeOf(picture)});
  }
  co_return co_await Write(Upload(path, std::move(parts)));
}

// With isAdditional the pages join the list that is open; without it, they open the tickets. A
// given done runs in either case, with false when the answer has no "support".
Routine SupportRequest::SendGetTickets(int fromPage, Done done, bool isAdditional) {
  Answer answer = co_await Exchange(Get("/api/support", Messages::WithPages({}, fromPage)), kRead);
  bool hasCome = answer.ContainsKey("support");
  if (hasCome && isAdditional)
    UISupportService::inst()->TicketList->AddPages(ExtractPanelData(answer, fromPage), fromPage);
  if (hasCome && !isAdditional) UISupportService::inst()->ShowTickets(ExtractPanelData(answer, fromPage));
  if (!done) co_return;
  // A message that opened before the list would lose the back key to it.
  while (ScreenChanger::IsPlaying()) co_await NextFrame();
  done(hasCome);
}

Routine SupportRequest::SendViewTicket(int ticketId, int fromPage, bool isAdditional) {
  ApiCall call = Get("/api/support/view", Messages::WithPages({{"ticketId", ticketId}}, fromPage));
  Answer answer = co_await Exchange(std::move(call), kRead);
  if (!answer.ContainsKey("support")) co_return;
  SupportData data = ExtractPanelData(answer, fromPage, ticketId);
  if (isAdditional) UISupportService::inst()->SupportDialog->AddPages(data, fromPage);
  else UISupportService::inst()->ShowTicket(data);
}

// Scrolling up from the first page of tickets asks for page 0, which becomes 1 here, so the first
// page is read again.
void SupportRequest::SendAdditional(int ticketId, int page) {
  if (ticketId == SupportData::kTicketList) SendGetTickets(std::max(page, 1), {}, true);
  else SendViewTicket(ticketId, std::max(page, 1), true);
}

Routine SupportRequest::SendViewTicketHelpSupport() {
  Answer answer = co_await Exchange(Get("/api/support", Messages::WithPages({}, 1)), kReadResend);
  if (!answer.ContainsKey("support")) co_return;
  SupportData data = ExtractPanelData(answer, 1);
  UISupportService& screen = *UISupportService::inst();
  screen.TicketList->SetData(data);
  screen.SupportDialog->GoOnAs(data.Elements.empty() ? 0 : data.Elements.front()->response.GetInt("ticketId"));
}

// The beginners' talk shows no wait dialog and reloads so as to find its ticket; other categories
// reload the list and then thank.
Routine SupportRequest::SendCreateTicket(int category, SupportLetter letter, Done done) {
  bool isHelp = category == SupportData::kBeginnersHelp;
  if (!isHelp) ShowSupportWait();
  std::vector<HttpPart> parts{{"category", std::to_string(category)},
                              {"description", letter.text},
                              {"gmVersion", InfoHelper::GmVersion()},
                              {"os", InfoHelper::Os()},
                              {"device", InfoHelper::Device()}};
  std::optional<Answer> answer = co_await WriteWithPictures("/api/support/createTicket", parts, letter.attachments);
  // The callback is skipped too, so the sender's indicator keeps showing until a later attempt has
  // an outcome.
  if (!answer) co_return;
  if (!*answer) TellSupportFailure(!letter.attachments.empty());
  else if (isHelp) Queue("Support_Reload", &SupportRequest::SendViewTicketHelpSupport);
  else ReloadTickets(ThankForTicket);
  done(static_cast<bool>(*answer));
}

Routine SupportRequest::SendMessage(int ticketId, SupportLetter letter, Done done) {
  // Asking for the first pages along with the send lets the answer itself refresh the talk through
  // ShowSent, with no second read.
  std::vector<HttpPart> parts{
      {"page", "1"}, {"pageCount", std::to_string(Messages::pagesPerRequest)}, {"ticketId", std::to_string(ticketId)}};
  if (!letter.text.empty()) parts.push_back({"msg", letter.text});
  std::optional<Answer> answer = co_await WriteWithPictures("/api/support/sendMessage", parts, letter.attachments);
  if (!answer) co_return;
  done(static_cast<bool>(*answer));
  if (!*answer) TellSupportFailure(!letter.attachments.empty());
  else if (answer->ContainsKey("support"))
    UISupportService::inst()->SupportDialog->ShowSent(ExtractPanelData(*answer, 1, ticketId));
}

Routine SupportRequest::SendDeleteTicket(int ticketId) {
  ShowSupportWait();
  ApiCall call = Get("/api/support/delete", Messages::WithPages({{"ticketId", ticketId}}, 1));
  std::optional<Answer> answer = co_await Write(std::move(call));
  if (!answer) co_return;
  if (!*answer) co_return TellSupportFailure(false);
  // Emptying the view drops its ticket id, so pages still on their way for the deleted ticket are
  // ignored by AddPages.
  UISupportService::inst()->SupportDialog->SetNull();
  ReloadTickets([](bool) { EndSupportWait(); });
}

Routine SupportRequest::SendRate(int rateId, int score, std::string comment, std::vector<RatedQuestion> questions) {
  JSONArray scored;
  for (const RatedQuestion& question : questions)
    if (question.score > 0)
      scored.Add(JSONObject().Add("questionId", question.questionId).Add("score", question.score));
  HttpForm form{{"id", rateId}, {"score", score}, {"comment", comment}, {"questions", scored.ToString()}};
  Answer answer = co_await Exchange(Post("/api/support/rate", form), kWrite, {.refusalsToo = true});
  if (answer.HasFailed()) UICommonDialog::Tell(Loc::Get("invalid_id"));  // the thanks came too early
}

// Stopping first keeps to one download, so a picture asked for earlier can't appear over the later
// one.
void SupportRequest::SendGetImage(std::string url, std::string filename) {
  StopRequestImage();
  download = Download(url.starts_with('/') ? Conf::Address(url) : url, std::move(filename));
}

/// Without the session, and beside the queue: the address may be anybody's. Transfers know only the web's protocols.
Routine SupportRequest::Download(std::string address, std::string filename) {
  // One KB above the limit for sending: (20480 + 1) * 1024 = 20,972,544 bytes.
  HttpOptions options{.largestBody = (UIAttachmentsPanel::maxFileSizeKb + 1) * 1024, .leavesServer = true};
  HttpTransfer transfer = HttpTransfer::Get(address, options);
  while (!transfer.isDone()) co_await NextFrame();
  // The player may have closed the preview while the transfer ran.
  if (UIDisplayImage::instance()->IsOpen()) UIDisplayImage::DisplayAttachment(transfer.text(), "", filename);
}

Routine SupportHelpRequest::SendSupportOnline(bool toggle) {
  ApiCall call = Get("/api/support/toggleLiveSupport", {{"toggle", TrueOrFalse(toggle)}});
  co_await Exchange(std::move(call), kRead, {.unanswered = Frees::Both});
}
