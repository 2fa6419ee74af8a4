// The forum's buttons, and its ways back.

#include <ranges>

#include "clan/requests/ClanRequest.h"
#include "net/Queue.h"
#include "net/session/Pages.h"
#include "shell/AudioManager.h"
#include "shell/StateHistory.h"
#include "social/forum/ForumRequest.h"
#include "social/forum/UIForum.h"
#include "social/forum/UIForumCreationPanel.h"
#include "social/forum/UIForumCreationPollPanel.h"
#include "staff/desk/UIModerators.h"
#include "text/Loc.h"
#include "ui/text/LocalURL.h"
#include "ui/toolkit/dialogs/UIDIalogYesNo.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

void OpenRules(const std::string& key, const char* title) {
  PlayClick();
  Queue("information_" + key, [=] { RequestOf<InformationRequest>()->Send(Loc::Get(title), key, true, true); });
}

}  // namespace

void UIForum::NoteLink(LinkData link) {
  // The panel can still hold a view while another screen shows, so the origin is taken from it
  // only in the Forum state; elsewhere the link keeps what the caller set.
  if (const ForumView* view = StateMachine::State() == GameState::Forum ? View() : nullptr) {
    link.lastThreadId = view->threadId;
    link.forumType = view->forumType;
  }
  linkData.push_back(link);
}

bool UIForum::ReturnFromClan(int clanId) {
  // The newest matching link wins; those that opened something else or weren't followed from a
  // topic are passed over. The match is only marked closed and stays in linkData.
  for (LinkData& link : linkData | std::views::reverse) {
    if (link.gameState != GameState::Clan || link.lastThreadId < 0 || link.lastClanId != clanId) continue;
    link.isClosed = true;
    ForumRequest::OpenTopic(link.lastThreadId, link.forumType);
    return true;
  }
  return false;
}

bool UIForum::ReturnAlongLink() {
  using enum GameState;
  if (!lastPanelData || linkData.empty()) return false;
  const ForumView& view = *lastPanelData;
  LinkData& link = linkData.back();
  // Only the last link counts, and only while the player is still at the place it opened: a topic
  // is compared by threadId, a list of topics by forumId, and the list of forums never matches.
  if (view.IsTopic() ? link.threadId != view.threadId : !view.IsTopicList() || link.forumId != view.forumId)
    return false;
  if (link.lastThreadId >= 0) {
    link.isClosed = true;
    ForumRequest::OpenTopic(link.lastThreadId, link.forumType);
    return true;
  }
  // The link wasn't followed from a topic, so the trail ends here and the way leads to one of
  // these screens. The reference link points into the vector and mustn't be used after the clear.
  linkData.clear();
  StateMachine::SetState(StateHistory::GetLastState({Mail, Chat, ChatClanWar, FightClanWar, Support}));
  return true;
}

// A link goes first, then one level up: from a topic to its forum, from a forum to the list of
// forums. With an entrance set, or from the list of forums itself, the way leads out.
void UIForum::OnReturnAction() {
  if (ReturnAlongLink()) return;
  if (const ForumView* view = View()) {
    if (view->IsTopic()) {
      // The saved page belongs to one forum, so it is used only when the topic is in that forum;
      // otherwise the list opens at page 1.
      bool isSaved = lastPanelDataSaved && lastPanelDataSaved->forumId == view->forumId;
      return ForumRequest::OpenForum(view->forumId, view->forumType, isSaved ? VUL->saveData.pageToLoad() : 1);
    }
    if (view->lastForumId == 0 && !entrance) return ForumRequest::Open(view->forumType);
  }
  StateMachine::SetState(entrance.value_or(GameState::CommunicationPanel));
}

void UIForum::OnReturn() {
  PlayClose();
  OnReturnAction();
}

void UIForum::OnClose() {
  PlayClose();
  // lastClanId is the clan named in the answer, or the player's own when none was named, so
  // closing another clan's forum leads to that clan.
  if (lastPanelData && lastPanelData->forumType == ForumType::Clan)
    return Queue("CLAN_FROM_PROFILE_REQUEST", &ClanRequest::Send, lastPanelData->lastClanId, false);
  StateMachine::SetState(GameState::MainMenu);
}

void UIForum::OnCopyURL() {
  const ForumView* view = View();
  if (!view) return;
  bool ofClan = view->forumType == ForumType::Clan;
  if (view->IsTopic()) LocalURL::OnCopyTopicURL(view->threadId, view->threadTitle, ofClan, btnCopyURL);
  else LocalURL::OnCopyForumURL(view->forumId, view->forumTitle, ofClan, btnCopyURL);
}

void UIForum::OnCreateTopic() { UIForumCreationPanel::inst()->OnWriteTopic(); }
void UIForum::OnCreatePoll() { UIForumCreationPollPanel::inst()->OnWritePoll(); }
void UIForum::OnCreatePost() { UIForumCreationPanel::inst()->OnWriteMessage(); }

/// With the click; else a hint over the footer says no.
bool UIForum::MayDo(bool ForumView::* right, float hintAt) {
  PlayClick();
  // True also guarantees that there is a view, on which the callers rely when they dereference
  // View().
  if (lastPanelData && lastPanelData->IsTopic() && *lastPanelData.*right) return true;
  Bubble::Set(objFooterThread, Loc::Get("Недостаточно прав"), 5, Bubble::Up_HorizontalAuto, {hintAt, 0});
  return false;
}

void UIForum::OnTopicClose() {
  // The request carries the wanted state, the opposite of the present one.
  if (MayDo(&ForumView::isCanClose, -100))
    Queue("Player_Forum_Send", &ForumRequest::SendTopicClose, *View(), !View()->isClosed);
}

void UIForum::OnTopicPin() {
  if (MayDo(&ForumView::isCanAttached, 0))
    Queue("Player_Forum_Send", &ForumRequest::SendTopicAttach, *View(), !View()->isPinned);
}

void UIForum::OnTopicDelete() {
  if (!MayDo(&ForumView::isCanDelete, 200)) return;
  // The topic is copied into the callback, because the panel may show something else by the time
  // the player confirms.
  UIDIalogYesNo::inst()->Set(Loc::Get("Вы действительно хотите удалить данный топик?"),
                             [topic = *View()] { Queue("Player_Forum_Send", &ForumRequest::SendDeleteTopic, topic); });
}

void UIForum::OnTopicProtect() {
  PlayClick();
  Bubble::Set(objFooterThread, Loc::Get("Данный функционал будет доступен в следующих версиях"), 5,
              Bubble::Up_HorizontalAuto, {100, 0});
}

// Element 0 is the very first place, from where only the way down makes sense; from anywhere else
// the tap leads to the start.
void UIForum::OnPagingButton() { VUL->GetIdOfElement(true) != 0 ? OnPageUpButton() : OnPageDownButton(); }

void UIForum::OnPageUpButton() {
  PlayClick();
  if (const ForumView* view = View()) Queue("Player_Forum_Jump", &ForumRequest::SendJumpStart, *view);
}

void UIForum::OnPageDownButton() {
  PlayClick();
  if (const ForumView* view = View()) Queue("Player_Forum_Jump", &ForumRequest::SendJumpEnd, *view);
}

void UIForum::OnGameRules() { OpenRules("gameRules", "Правила игры"); }
void UIForum::OnCommunionRules() { OpenRules("communicationRules", "Правила общения"); }

void UIForum::OnModeratorsList() {
  PlayClick();
  Queue("Moderators_List", &ModeratorsRequest::Send);
}
