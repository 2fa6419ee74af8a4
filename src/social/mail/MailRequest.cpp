/*
 * Sends the mail requests and turns their answers into pages for `UIMail`. An answer with "posts"
 * goes through `ShowAnswer`, which reads it, checks whether the player is still at that place, and
 * then adds to the list, jumps, or builds it anew. The request type steers that choice. The same
 * code serves the list of conversations and a single conversation, which are numbered in opposite
 * directions.
 */
#include "social/mail/MailRequest.h"

#include <algorithm>

#include "net/Queue.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "social/Messages.h"
#include "social/mail/UIMail.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

using MailPage = UIMail::PanelData;

using Messages::WithPages;

/// Their ids are their places, from 0.
void ReadConversations(const JSONArray& posters, int skipped, MailPage& page) {
  int id = skipped;
  for (const JSONValue& value : posters) {
    // Division rounded up: with 20 to a page, id 0 gives 0, ids 1 to 20 give 1 and id 21 gives 2.
    int serverPage = (id + page.pageSize - 1) / page.pageSize;
    page.listOfElements.push_back(
        std::make_shared<UnlimitedListData>(id++, serverPage, JSONObject(value).Add("MainList", 1)));
  }
}

/// The oldest letter of a conversation has the id 1.
void ReadConversation(const JSONObject& poster, int skipped, MailPage& page) {
  page.targetName = poster.GetString("userTalkName");
  page.targetId = poster.GetLong("userTalkId");
  page.isOnline = poster.GetBoolean("online");
  page.targetRights = poster.GetInt("userTalkRights");
  // A player can be in both lists, so each flag gathers over all relations.
  for (const JSONValue& relation : poster.GetArray("relationships")) {
    page.isFriend |= relation.AsString() == "FRIEND";
    page.isBlackList |= relation.AsString() == "BLACKLISTED";
  }
  // Letters arrive newest first and are numbered downwards: of 45 letters, with 20 skipped, the
  // first here gets 25. Counting from the oldest keeps a letter's id the same when new ones
  // arrive.
  int id = page.totalElements - skipped;
  for (const JSONValue& value : poster.GetArray("posts")) {
    JSONObject letter(value);
    for (const char* key : {"userTalkAvatarId", "userAvatarId"}) letter.Add(key, poster.GetInt(key));
    page.listOfElements.push_back(std::make_shared<UnlimitedListData>(id, page.PageBefore(id), letter));
    --id;
  }
}

MailPage ReadMailPage(const JSONObject& answer, int startPage) {
  constexpr int kLargestPage = 1000, kMostElements = 1'000'000;
  JSONObject posts = answer.GetObject("posts");
  MailPage page;
  page.currentTimestamp = answer.GetLong("time");
  page.currentPage = posts.GetInt("page");
  page.totalElements = std::clamp(posts.GetInt("count"), 0, kMostElements);
  // At least 1, because `ReadConversations` divides by it.
  page.pageSize = std::clamp(posts.GetInt("pageSize"), 1, kLargestPage);
  page.cantMessage = answer.ContainsKey("acl");
  page.cantMessageReason = answer.GetObject("acl").GetString("cantMessage");
  // Pages count from 1, so page 3 of 20 skips 40. Capping the page keeps the product within an
  // int: 1000 * 999'999 at most.
  int skipped = page.pageSize * (std::min(startPage, kMostElements) - 1);
  if (posts.ContainsKey("posters")) ReadConversations(posts.GetArray("posters"), skipped, page);
  else if (posts.ContainsKey("poster")) ReadConversation(posts.GetObject("poster"), skipped, page);
  return page;
}

void ShowMore(UIMail& mail, const MailPage& page) {
  MessageList& list = *mail.VUL;
  int newest = list.GetMaxElementId();
  // More letters have come than the first pages hold: they don't meet the known ones.
  bool leavesGap = page.IsConversation() && !page.listOfElements.empty() && page.listOfElements.back()->id > newest + 1;
  if (newest >= 1 && (leavesGap || list.WantsToFollow(page.listOfElements)))
    mail.SetJump(page, !list.isElementsFillPanel() && page.targetId > 0);
  else mail.Set(page);
}

void ShowAnew(UIMail& mail, const MailPage& page, MailRequest::RequestType type) {
  bool comesBack = !page.IsConversation() && mail.lastPanelData && mail.lastPanelData->IsConversation();
  // Going back from a conversation to a list that was saved restores it through `Load` instead of
  // starting from the top.
  if (comesBack && mail.lastPanelDataSaved) return mail.Load(page);
  if (type == MailRequest::Main) mail.OnSetNull();
  else mail.VUL->SetNull();
  mail.Set(page);
  mail.VUL->topCloseStatus = MessageList::Waiting;
}

// Must run after the page is set, since `ShowAnew` puts the top back to Waiting. Fewer elements
// than were asked for means that the end is reached: in a conversation that is the top, where the
// oldest letters are, and page 1 is the bottom. The list of conversations has it the other way
// round.
void SetMailEdges(MessageList& list, const MailPage& page, int startPage) {
  bool isShort = std::ssize(page.listOfElements) < Messages::pagesPerRequest * page.pageSize;
  bool hasTop = page.IsConversation() ? isShort : startPage == 1;
  bool hasBottom = page.IsConversation() ? startPage == 1 : isShort;
  if (hasTop) list.topCloseStatus = MessageList::Closed;
  if (hasBottom) list.bootomCloseStatus = MessageList::Waiting;
}

void ForgetSavedConversations() {
  if (auto mail = BuiltPanelOf<UIMail>()) mail->lastPanelDataSaved.reset();
}

}  // namespace

// Saved conversations are dropped first; otherwise `ShowAnew` could bring back the old list.
void MailRequest::Open() {
  ForgetSavedConversations();
  Queue("Player_Mail", &MailRequest::Send);
}

void MailRequest::OpenTalk(std::int64_t playerId) {
  ForgetSavedConversations();
  Queue("Player_Mail", &MailRequest::SendPersonalMailForced, playerId);
}

void MailRequest::SendAdditional(std::int64_t userId, int page, bool isMain) {
  // Keeps the number of skipped elements from going negative. A negative user id asks for the list
  // of conversations.
  page = std::max(page, 1);
  ProcessRequest(userId < 0 ? Get("/api/post", WithPages({}, page))
                            : Get("/api/post/view", WithPages({{"userTalkId", userId}}, page)),
                 isMain ? Main : Additional, page);
}

void MailRequest::SendPersonalMailForced(std::int64_t id) {
  ProcessRequest(Get("/api/post/view", WithPages({{"userTalkId", id}})), PersonalMailForced);
}

Task<Answer> MailRequest::SendLetter(std::int64_t id, std::string msg) {
  ApiCall call = Post("/api/post/sendMessage", WithPages({{"msg", msg}, {"userTalkId", id}}));
  Log::Write(call.address);
  return Exchange(std::move(call), kWrite);
}

// The text is taken by value because the coroutine still needs it after the wait, when the
// caller's string may be gone.
Routine MailRequest::SendWrite(std::int64_t id, std::string msg) {
  Answer answer = co_await SendLetter(id, msg);
  Ref<UIMail> mail = UIMail::inst();
  if (answer.ContainsKey("posts")) mail->ClearWriteLine(id, msg);
  else if (JSONObject refusal = answer.GetObject("acl"); refusal && mail->IsWith(id))
    mail->BarWriting(refusal.GetString("cantMessage"));
  ShowAnswer(answer, Write);
}

Routine MailRequest::SendWriteReview(std::int64_t id, std::string msg) {
  Answer answer = co_await SendLetter(id, msg);
  if (answer.Succeeded()) UICommonDialog::Notice(Loc::Get("Оценка и отзыв успешно отправлены"));
}

// Marking as read shares the type `DeleteAll` since it needs the same treatment: sent as a write,
// then the list built anew.
void MailRequest::SetReadAll() { ProcessRequest(Get("/api/post/readAllMessages", WithPages({})), DeleteAll); }
void MailRequest::SetDeleteAll() { ProcessRequest(Get("/api/post/removeAll", WithPages({})), DeleteAll); }

Routine MailRequest::SendDeleteOne(std::int64_t id) {
  ApiCall call = Get("/api/post/remove", WithPages({{"userTalkId", id}}));
  Log::Write(call.address);
  Answer answer = co_await Exchange(std::move(call), kWrite);
  if (Ref<UIMail> mail = UIMail::inst(); answer.ContainsKey("posts") && mail->IsWith(id))
    mail->lastPanelData = MailPage();  // who is still there is at the list now
  ShowAnswer(answer, DeleteAll);
}

Routine MailRequest::ProcessRequest(ApiCall call, RequestType type, int startPage) {
  Log::Write(call.address);
  ShowAnswer(co_await Exchange(std::move(call), type == DeleteAll ? kWrite : kRead), type, startPage);
}

void MailRequest::ShowAnswer(const Answer& answer, RequestType type, int startPage) {
  if (!answer.ContainsKey("posts")) return;
  Ref<UIMail> mail = UIMail::inst();
  MailPage page = ReadMailPage(answer, startPage);
  bool isThere = mail->CheckCurrentPosition(page);
  // Further pages are of use only where they were asked for, so they are dropped if the player has
  // left. Other types may still open the mail window.
  if (type == Additional && !(isThere && StateMachine::State() == GameState::Mail)) return;
  if (!StateMachine::Show(GameState::Mail, isThere)) return;
  // Jumping needs a filled list of the same place; without one, a sent letter's answer is shown
  // like a first opening.
  if (type == Write && (mail->VUL->listOfObjects.empty() || !isThere)) type = Main;
  // With no last page, `ShowAnew` can't take this for a return from a conversation and load a
  // saved list from before the change.
  if (type == DeleteAll) mail->lastPanelData.reset();

  if (type == Additional) ShowMore(*mail, page);
  else if (type == Write) mail->SetJump(page, true);
  else ShowAnew(*mail, page, type);
  SetMailEdges(*mail->VUL, page, startPage);
}
