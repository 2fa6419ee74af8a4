#include "social/forum/ForumRequest.h"

#include <algorithm>

#include "base/Format.h"
#include "clan/home/UIClan.h"
#include "data/Player.h"
#include "engine/system/Console.h"
#include "net/Queue.h"
#include "shell/StateMachine.h"
#include "social/Messages.h"
#include "social/forum/UIForum.h"
#include "social/forum/UIForumCreationPanel.h"
#include "social/forum/UIForumCreationPollPanel.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/dialogs/UIDIalogYesNo.h"

namespace {

using Messages::WithPages;

std::string ForumPath(ForumType type, const char* action) {
  return std::string(type == ForumType::Clan ? "/api/clanForum" : "/api/forum") + action;
}

ForumType ShownForum() {
  const ForumView* view = UIForum::View();
  return view ? view->forumType : ForumType::Main;
}

int FirstPageOfRead(int from, bool wayDown) { return std::max(wayDown ? from : from - 2, 1); }
int FirstOfLastPages(int maxPage) { return std::max(maxPage - 1, 1); }

HttpForm WithOptions(HttpForm fields, const ForumRequest::Options& options) {
  for (const std::string& option : options) fields.AddField("poll", option);
  return fields;
}

ApiCall PagesOf(ForumType type, bool isTopic, int id, int page) {
  return Get(ForumPath(type, isTopic ? "/thread" : "/threads"),
             WithPages({{isTopic ? "threadId" : "forumId", id}}, page));
}

/// Its answer is the topic's last pages.
ApiCall PostInTopic(ForumType type, const char* action, HttpForm form, int maxPage) {
  return Post(ForumPath(type, action), std::move(form), WithPages({}, FirstOfLastPages(maxPage)));
}

/// What a clan writes among its own stays off the console.
std::string ForConsole(ForumType type, const std::string& text) { return type == ForumType::Clan ? "..." : text; }

void AddFormField(ForumType type, HttpForm& form, const char* key, const std::string& value) {
  Console::Log(Format("[{0}] => [{1}]", key, ForConsole(type, value)));
  form.AddField(key, value);
}

/// After a post it stays open over what the player has written since.
void CloseForumEditor(const std::optional<HttpForm>& sent) {
  auto close = [&](const Ref<ForumEditor>& editor) {
    if (editor && !(sent && editor->HasMoreThan(*sent))) editor->Close();
  };
  close(BuiltPanelOf<UIForumCreationPanel>());
  close(BuiltPanelOf<UIForumCreationPollPanel>());
}

}  // namespace

void ForumRequest::Open(ForumType type) {
  UIForum::entrance.reset();
  Queue("Player_Forum", &ForumRequest::Send, type);
}

void ForumRequest::OpenForum(int id, ForumType type, int page) {
  Queue("Player_Forum", &ForumRequest::SendForum, id, page, true, false, type, false);
}

void ForumRequest::OpenTopic(int id, ForumType type, int page) {
  Queue("Player_Forum", &ForumRequest::SendThread, id, page, true, false, type);
}

void ForumRequest::Send(ForumType type) {
  HttpForm query;
  if (type == ForumType::Clan) query.AddField("clanId", UIClan::IdClan());
  ProcessRequest(Get(ForumPath(type, ""), query), kRead, {RequestType::Main, type, 0});
}

void ForumRequest::SendForum(int id, int from, bool wayDown, bool isUpdateRequest, ForumType type, bool dontLoad) {
  int page = FirstPageOfRead(from, wayDown);
  RequestType mode = isUpdateRequest ? RequestType::UpdatingList : RequestType::Forum;
  ProcessRequest(PagesOf(type, false, id, page), kRead, {mode, type, page, wayDown, dontLoad});
}

void ForumRequest::SendThread(int id, int from, bool wayDown, bool isUpdateRequest, ForumType type) {
  std::erase_if(UIForum::linkData, [](const UIForum::LinkData& link) { return link.isClosed; });
  int page = FirstPageOfRead(from, wayDown);
  HttpForm query = WithPages({{"threadId", id}}, page);
  if (!isUpdateRequest) query.AddField("inc", 1);
  RequestType mode = isUpdateRequest ? RequestType::UpdatingList : RequestType::Topic;
  ProcessRequest(Get(ForumPath(type, "/thread"), query), kRead, {mode, type, page, wayDown});
}

void ForumRequest::SendJumpStart(bool isTopic, int id, ForumType type) {
  ProcessRequest(PagesOf(type, isTopic, id, 1), kRead, {RequestType::JumpToStart, type, 1, false});
}

void ForumRequest::SendJumpEnd(bool isTopic, int id, int endPage, ForumType type) {
  int page = FirstOfLastPages(endPage);
  ProcessRequest(PagesOf(type, isTopic, id, page), kRead, {RequestType::JumpToEnd, type, page});
}

void ForumRequest::SendAddTopic(int forumId, std::string topicName, std::string topicText, ForumType type) {
  SendAddPoll(forumId, std::move(topicName), std::move(topicText), {}, type);
}

void ForumRequest::SendAddPoll(int forumId, std::string pollName, std::string pollText, Options options,
                               ForumType type) {
  HttpForm form = WithOptions({{"msg", pollText}, {"name", pollName}}, options);
  form.AddField("forumId", forumId);
  ProcessRequest(Post(ForumPath(type, "/addThread"), WithPages(form, 1)), kWrite,
                 {options.empty() ? RequestType::AddTopic : RequestType::AddPoll, type});
}

void ForumRequest::SendAddMessage(int threadId, std::string topicText, int maxPage, ForumType type) {
  ProcessRequest(PostInTopic(type, "/addMessage", {{"msg", topicText}, {"threadId", threadId}}, maxPage), kWrite,
                 {RequestType::AddMessage, type});
}

void ForumRequest::SendAddVote(int threadId, int optionId, int maxPage, ForumType type) {
  ProcessRequest(PostInTopic(type, "/vote", {{"optionId", optionId}, {"threadId", threadId}}, maxPage), kWrite,
                 {RequestType::AddVote, type});
}

void ForumRequest::SendTopicClose(int threadId, bool isClose, ForumType type) {
  ProcessRequest(Get(ForumPath(type, isClose ? "/closeThread" : "/openThread"), {{"threadId", threadId}}), kWrite,
                 {RequestType::TopicAction, type});
}

void ForumRequest::SendTopicAttach(int threadId, bool isAttach, ForumType type) {
  ProcessRequest(Get(ForumPath(type, isAttach ? "/attachThread" : "/detachThread"), {{"threadId", threadId}}), kWrite,
                 {RequestType::TopicAction, type});
}

void ForumRequest::SendEditMessage(int threadId, int msgId, std::string topicText, int maxPage, ForumType type) {
  ProcessRequestEdit(
      PostInTopic(type, "/editMessage", {{"msg", topicText}, {"threadId", threadId}, {"msgId", msgId}}, maxPage),
      RequestType::EditMessage, msgId, type);
}

void ForumRequest::SendEditTopic(int threadId, int msgId, std::string topicText, std::string topicName, int maxPage,
                                 ForumType type) {
  SendEditPoll(threadId, msgId, std::move(topicName), std::move(topicText), {}, maxPage, type);
}

void ForumRequest::SendEditPoll(int threadId, int msgId, std::string pollName, std::string pollText, Options options,
                                int maxPage, ForumType type) {
  HttpForm form;
  AddFormField(type, form, "name", pollName);
  AddFormField(type, form, "msg", pollText);
  AddFormField(type, form, "threadId", std::to_string(threadId));
  for (const std::string& option : options) AddFormField(type, form, "poll", option);
  ProcessRequestEdit(PostInTopic(type, "/editThread", form, maxPage), RequestType::EditMessage, msgId, type);
}

void ForumRequest::SendDeleteMessage(int, int msgId, int maxPage, ForumType type) {
  ProcessRequestEdit(Get(ForumPath(type, "/removeMessage"), WithPages({{"msgId", msgId}}, FirstOfLastPages(maxPage))),
                     RequestType::DeleteMessage, msgId, type);
}

void ForumRequest::SendDeleteTopic(int threadId, ForumType type) {
  ProcessRequestEdit(Get(ForumPath(type, "/removeThread"), {{"threadId", threadId}}), RequestType::DeleteTopic, 1,
                     type);
}

Routine ForumRequest::ProcessRequest(ApiCall call, ExchangeKind kind, Reading reading) {
  bool posts = call.form && reading.mode != RequestType::AddVote;
  std::string writtenAt = ForumEditor::Place();
  if (posts) reading.sent = call.form;
  Answer answer = posts ? co_await lastPost.Send(std::move(call)) : co_await Exchange(std::move(call), kind);
  if (!answer) co_return;
  if (posts && answer.ContainsKey("forum")) ForumEditor::Forget(writtenAt);
  if (reading.mode == RequestType::UpdatingList && StateMachine::State() != GameState::Forum) co_return;
  if (answer.ContainsKey("forums") || answer.ContainsKey("forum")) ShowAnswer(answer, reading);
  else TellRefusal(reading.mode, answer.GetString("cantMessage"));
}

void ForumRequest::ShowAnswer(const JSONObject& answer, Reading reading) {
  using enum RequestType;
  UIForum& screen = *UIForum::inst();
  ForumView view(answer, reading.type, reading.startPage);
  bool isShown = screen.CheckCurrentForumPosition(view);
  if ((reading.mode == UpdatingList && !isShown) || StateMachine::HasMovedOn()) return;
  StateMachine::SetState(GameState::Forum);
  if (screen.lastPanelData && !screen.lastPanelData->IsForSameReader(view)) {
    screen.Forget();
    isShown = false;
  }

  bool keepsList = isShown && reading.mode >= AddVote;
  if (!keepsList) CloseForumEditor(reading.sent);
  if (isShown) {
    switch (reading.mode) {
      case AddMessage:
      case JumpToEnd: return screen.SendJump(view, false);
      case JumpToStart: return screen.SendJump(view, true);
      case TopicAction: return screen.ShowTopicState(view);
      case AddVote: return screen.ShowVotes(view);
      case UpdatingList: return screen.ShowMore(view, reading.wayDown);
      default: break;
    }
  }
  if (!reading.dontLoad && screen.CanRestore(view)) screen.Load(view);
  else screen.ShowAfresh(view);
}

/// A list that looks for more by itself would be refused every few seconds.
void ForumRequest::TellRefusal(RequestType mode, const std::string& reason) {
  if (StateMachine::State() == GameState::Forum && ShownForum() == ForumType::Clan && !Player::inClan()) {
    UIForum::inst()->Forget();
    StateMachine::SetState(GameState::MainMenu);
  } else if (mode == RequestType::UpdatingList) {
    UIForum::inst()->CloseEnds();
  }
  UICommonDialog::Tell(reason.empty() ? Loc::Get("forum_not_enough_rights") : reason);
}

Routine ForumRequest::ProcessRequestEdit(ApiCall call, RequestType mode, int msgId, ForumType type) {
  std::optional<HttpForm> sent = call.form;
  Answer answer = co_await Exchange(std::move(call), kWrite);
  if (!answer) co_return;
  if (mode != RequestType::EditMessage) UIDIalogYesNo::inst()->Deactivate();
  if (!answer.ContainsKey("forum")) {
    if (answer.ContainsKey("error")) TellRefusal(mode);
    co_return;
  }
  UIForum& screen = *UIForum::inst();
  if (mode == RequestType::DeleteTopic) co_return screen.OnReturnAction();

  CloseForumEditor(sent);
  ForumView view(answer, type, 1);
  if (view.IsTopic()) Console::Log(ForConsole(type, view.threadTitle));
  if (!screen.CheckCurrentForumPosition(view)) co_return;
  if (mode == RequestType::EditMessage) co_return screen.ShowEdit(view, msgId);
  screen.ShowDeletion(view, msgId);
  UICommonDialog::Notice(Loc::Get("Сообщение успешно удалено"));
}
