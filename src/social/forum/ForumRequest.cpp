/*
 * Builds the forum's server calls and hands their answers to UIForum. The static ways in queue a
 * read; the Send methods choose path, fields and first page, then start one of two coroutines.
 * ProcessRequest serves reads, new posts, votes and topic actions and ends in ShowAnswer or
 * TellRefusal; ProcessRequestEdit serves edits and deletions. The request type travels with each
 * call, because by the time the answer comes the player may be elsewhere, and the screen is asked
 * whether the answer still fits it.
 */
#include "social/forum/ForumRequest.h"

#include <algorithm>

#include "base/Format.h"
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

// An empty action gives the root path, which Send reads.
std::string ForumPath(ForumType type, const char* action) {
  return std::string(type == ForumType::Clan ? "/api/clanForum" : "/api/forum") + action;
}

ForumType ShownForum() {
  const ForumView* view = UIForum::View();
  return view ? view->forumType : ForumType::Main;
}

// Upwards the read starts two pages earlier but never before page 1: from 5 it starts at 3, from 2
// at 1.
int FirstPageOfRead(int from, bool wayDown) { return std::max(wayDown ? from : from - 2, 1); }
// The last page but one: 6 of 7, and 1 when there is only one.
int FirstOfLastPages(int maxPage) { return std::max(maxPage - 1, 1); }

// Each option becomes another field of the same name, in the order given. With no options the form
// stays as it was, which lets plain topics share the code for polls.
HttpForm WithOptions(HttpForm fields, const ForumRequest::Options& options) {
  for (const std::string& option : options) fields.AddField("poll", option);
  return fields;
}

ApiCall TopicsOf(ForumType type, int forumId, int page) {
  return Get(ForumPath(type, "/threads"), WithPages({{"forumId", forumId}}, page));
}

ApiCall PagesOf(const ForumView& view, int page) {
  if (!view.IsTopic()) return TopicsOf(view.forumType, view.forumId, page);
  return Get(ForumPath(view.forumType, "/thread"), WithPages({{"threadId", view.threadId}}, page));
}

/// Its answer is the topic's last pages.
ApiCall PostInTopic(const ForumView& topic, const char* action, HttpForm form) {
  // The page goes into the query, apart from the posted form.
  return Post(ForumPath(topic.forumType, action), std::move(form), WithPages({}, FirstOfLastPages(topic.pageMax)));
}

/// What a clan writes among its own stays off the console.
std::string ForConsole(ForumType type, const std::string& text) { return type == ForumType::Clan ? "..." : text; }

// Both kinds of editor are tried, and one that has no panel is passed over. With a form, each
// decides for itself whether its text has gone out; without one, it closes whatever it holds.
void CloseForumEditor(const std::optional<HttpForm>& sent) {
  if (auto editor = BuiltPanelOf<UIForumCreationPanel>()) editor->Close(sent);
  if (auto editor = BuiltPanelOf<UIForumCreationPollPanel>()) editor->Close(sent);
}

}  // namespace

void ForumRequest::Open(ForumType type) {
  UIForum::entrance.reset();
  Queue("Player_Forum", &ForumRequest::Send, type);
}

void ForumRequest::OpenForum(int id, ForumType type, int page) {
  // Default arguments don't carry over through a member pointer, so each one is spelled out:
  // downwards, not an update, and free to return to where the player left the list.
  Queue("Player_Forum", &ForumRequest::SendForum, id, page, true, false, type, false);
}

void ForumRequest::OpenTopic(int id, ForumType type, int page) {
  Queue("Player_Forum", &ForumRequest::SendThread, id, page, true, false, type);
}

void ForumRequest::Send(ForumType type) {
  HttpForm query;
  if (type == ForumType::Clan) query.AddField("clanId", Player::clanUser.clan_id);
  ProcessRequest(Get(ForumPath(type, ""), query), kRead, {RequestType::Main, type, 0});
}

void ForumRequest::SendForum(int id, int from, bool wayDown, bool isUpdateRequest, ForumType type, bool dontLoad) {
  int page = FirstPageOfRead(from, wayDown);
  RequestType mode = isUpdateRequest ? RequestType::UpdatingList : RequestType::Forum;
  // The page is passed on as well as requested, since the view built from the answer has to know
  // where it starts.
  ProcessRequest(TopicsOf(type, id, page), kRead, {mode, type, page, wayDown, dontLoad});
}

void ForumRequest::SendThread(int id, int from, bool wayDown, bool isUpdateRequest, ForumType type) {
  int page = FirstPageOfRead(from, wayDown);
  HttpForm query = WithPages({{"threadId", id}}, page);
  // Sent only when a topic is opened, not when a shown one asks for further pages.
  if (!isUpdateRequest) query.AddField("inc", 1);
  RequestType mode = isUpdateRequest ? RequestType::UpdatingList : RequestType::Topic;
  ProcessRequest(Get(ForumPath(type, "/thread"), query), kRead, {mode, type, page, wayDown});
}

void ForumRequest::SendJumpStart(const ForumView& view) {
  ProcessRequest(PagesOf(view, 1), kRead, {RequestType::JumpToStart, view.forumType, 1, false});
}

void ForumRequest::SendJumpEnd(const ForumView& view) {
  int page = FirstOfLastPages(view.pageMax);
  ProcessRequest(PagesOf(view, page), kRead, {RequestType::JumpToEnd, view.forumType, page});
}

void ForumRequest::SendAddTopic(const ForumView& forum, const std::string& name, const std::string& text) {
  SendAddPoll(forum, name, text, {});
}

void ForumRequest::SendAddPoll(const ForumView& forum, const std::string& name, const std::string& text,
                               const Options& options) {
  HttpForm form = WithOptions({{"msg", text}, {"name", name}}, options);
  form.AddField("forumId", forum.forumId);
  // The options alone decide whether this counts as a topic or a poll.
  ProcessRequest(Post(ForumPath(forum.forumType, "/addThread"), WithPages(form, 1)), kWrite,
                 {options.empty() ? RequestType::AddTopic : RequestType::AddPoll, forum.forumType});
}

void ForumRequest::SendAddMessage(const ForumView& topic, const std::string& text) {
  ProcessRequest(PostInTopic(topic, "/addMessage", {{"msg", text}, {"threadId", topic.threadId}}), kWrite,
                 {RequestType::AddMessage, topic.forumType});
}

void ForumRequest::SendAddVote(const ForumView& topic, int optionId) {
  ProcessRequest(PostInTopic(topic, "/vote", {{"optionId", optionId}, {"threadId", topic.threadId}}), kWrite,
                 {RequestType::AddVote, topic.forumType});
}

void ForumRequest::SendTopicClose(const ForumView& topic, bool isClose) {
  SendTopicAction(topic, isClose ? "/closeThread" : "/openThread");
}

void ForumRequest::SendTopicAttach(const ForumView& topic, bool isAttach) {
  SendTopicAction(topic, isAttach ? "/attachThread" : "/detachThread");
}

// These go out without a form, so ProcessRequest doesn't take them for posts and leaves the drafts
// alone.
void ForumRequest::SendTopicAction(const ForumView& topic, const char* action) {
  ProcessRequest(Get(ForumPath(topic.forumType, action), {{"threadId", topic.threadId}}), kWrite,
                 {RequestType::TopicAction, topic.forumType});
}

void ForumRequest::SendEditMessage(const ForumView& topic, int msgId, const std::string& text) {
  HttpForm form{{"msg", text}, {"threadId", topic.threadId}, {"msgId", msgId}};
  ProcessRequestEdit(PostInTopic(topic, "/editMessage", form), RequestType::EditMessage, msgId, topic.forumType);
}

void ForumRequest::SendEditTopic(const ForumView& topic, int msgId, const std::string& text, const std::string& name) {
  // Mind the order: name and text change places between the two methods, and as both are strings
  // the compiler won't notice a mix-up.
  SendEditPoll(topic, msgId, name, text, {});
}

void ForumRequest::SendEditPoll(const ForumView& topic, int msgId, const std::string& name, const std::string& text,
                                const Options& options) {
  HttpForm form = WithOptions({{"name", name}, {"msg", text}, {"threadId", topic.threadId}}, options);
  for (const auto& [key, value] : form.Fields())
    Console::Log(Format("[{0}] => [{1}]", key, ForConsole(topic.forumType, value)));
  ProcessRequestEdit(PostInTopic(topic, "/editThread", form), RequestType::EditMessage, msgId, topic.forumType);
}

void ForumRequest::SendDeleteMessage(const ForumView& topic, int msgId) {
  HttpForm query = WithPages({{"msgId", msgId}}, FirstOfLastPages(topic.pageMax));
  ProcessRequestEdit(Get(ForumPath(topic.forumType, "/removeMessage"), query), RequestType::DeleteMessage, msgId,
                     topic.forumType);
}

void ForumRequest::SendDeleteTopic(const ForumView& topic) {
  // The message id is a mere filler: ProcessRequestEdit returns for a deleted topic before it
  // looks at it.
  ProcessRequestEdit(Get(ForumPath(topic.forumType, "/removeThread"), {{"threadId", topic.threadId}}),
                     RequestType::DeleteTopic, 1, topic.forumType);
}

Routine ForumRequest::ProcessRequest(ApiCall call, ExchangeKind kind, Reading reading) {
  // Taken before the call is moved away. A vote has a form too, but none of the player's writing,
  // so it mustn't erase a draft.
  bool posts = call.form && reading.mode != RequestType::AddVote;
  // The place is shared and may change while the answer is awaited, so it is noted before the
  // wait.
  std::string writtenAt = ForumEditor::Place();
  reading.sent = call.form;
  Answer answer = co_await Exchange(std::move(call), kind);
  if (!answer) co_return;
  // Only now: an impatient player goes back along a link twice.
  std::erase_if(UIForum::linkData, [](const UIForum::LinkData& link) { return link.isClosed; });
  // If a fight broke in after sending, the text was kept as a draft. Once the server has taken it,
  // it mustn't turn up again in the editor; after a refusal it stays.
  if (posts && answer.ContainsKey("forum")) ForumEditor::Forget(writtenAt);
  // Further pages for a forum that the player has left are dropped, and so is their refusal.
  if (reading.mode == RequestType::UpdatingList && StateMachine::State() != GameState::Forum) co_return;
  if (answer.ContainsKey("forums") || answer.ContainsKey("forum")) ShowAnswer(answer, reading);
  else TellRefusal(reading.mode, answer.GetString("cantMessage"));
}

void ForumRequest::ShowAnswer(const JSONObject& answer, Reading reading) {
  using enum RequestType;
  UIForum& screen = *UIForum::inst();
  ForumView view(answer, reading.type, reading.startPage);
  bool isShown = screen.CheckCurrentForumPosition(view);
  // Pages of another list can't be added to this one.
  if (reading.mode == UpdatingList && !isShown) return;
  // Who writes the next topic meanwhile is still at the list that this one belongs to.
  bool isStillThere = isShown && StateMachine::State() == GameState::Forum;
  // Back from a clan to which a link led, the general forum lies over the main menu again.
  if (view.forumType == ForumType::Main && StateMachine::State() == GameState::Clan) {
    // The followed links are copied before the change of state and put back after it, so the way
    // back along them is kept.
    std::vector<UIForum::LinkData> followed = UIForum::linkData;
    StateMachine::SetState(GameState::MainMenu);
    UIForum::linkData = std::move(followed);
  }
  if (!StateMachine::Show(GameState::Forum, isStillThere)) return;
  // What is shown was read for another reader, so it is dropped, and the new view is built up from
  // nothing instead of being merged.
  if (screen.lastPanelData && !screen.lastPanelData->IsForSameReader(view)) {
    screen.Forget();
    isShown = false;
  }

  // This relies on the order of RequestType: votes, updates, jumps and topic actions come from
  // AddVote on and leave an open editor alone. A new type must be placed on the right side of it.
  bool keepsList = isShown && reading.mode >= AddVote;
  if (!keepsList) CloseForumEditor(reading.sent);
  if (isShown) {
    // Types that only matter for a list already on the screen are dealt with here. Opening a forum
    // or topic, or adding one, falls through to the full display below.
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
  // Load is for a list that can return to where the player left it; a caller that set dontLoad
  // gets it afresh in any case.
  if (!reading.dontLoad && screen.CanRestore(view)) screen.Load(view);
  else screen.ShowAfresh(view);
}

/// A list that looks for more by itself would be refused every few seconds.
void ForumRequest::TellRefusal(RequestType mode, const std::string& reason) {
  // The player has lost the clan while its forum was open, so that forum is dropped and left. The
  // message below is shown in this case too.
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
  // Deletions are confirmed in this dialog, which closes on an answer even when the server
  // refuses.
  if (mode != RequestType::EditMessage) UIDIalogYesNo::inst()->Deactivate();
  if (!answer.ContainsKey("forum")) {
    // An answer with neither a forum nor an error ends without a word. An error is told in the
    // general words about rights, as no reason is passed on.
    if (answer.ContainsKey("error")) TellRefusal(mode);
    co_return;
  }
  UIForum& screen = *UIForum::inst();
  // The topic is gone, so there is no list to update, and the screen goes back a step.
  if (mode == RequestType::DeleteTopic) co_return screen.OnReturnAction();

  // A deletion has no form, so an open editor closes whatever it holds; after an edit it stays if
  // more was typed since.
  CloseForumEditor(sent);
  ForumView view(answer, type, 1);
  if (view.IsTopic()) Console::Log(ForConsole(type, view.threadTitle));
  // The editor is closed by now, but the list is left alone when the player has moved to another
  // one.
  if (!screen.CheckCurrentForumPosition(view)) co_return;
  if (mode == RequestType::EditMessage) co_return screen.ShowEdit(view, msgId);
  screen.ShowDeletion(view, msgId);
  UICommonDialog::Notice(Loc::Get("Сообщение успешно удалено"));
}
