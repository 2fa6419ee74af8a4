/*
 * Loads pages of the chat, sends messages and deletes them. Reading and sending both end in
 * ShowAnswer, which gets the answer together with a note of what was asked. The player may have
 * switched chats during the wait, so ShowAnswer first compares that note with the chat now open,
 * and then replaces the list, adds to it or drops the page. At the end it marks whether the list
 * can load more at its two ends.
 */
#include "social/chat/ChatRequestV2.h"

#include <algorithm>

#include "base/Format.h"
#include "data/Player.h"
#include "fight/lobby/duel/UIFriendlyFight.h"
#include "net/Queue.h"
#include "shell/StateMachine.h"
#include "social/chat/UIChatV2.h"
#include "social/forum/UIForumCreationPanel.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/dialogs/UIDIalogYesNo.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

bool IsChatInUse() {
  GameState state = StateMachine::State();
  return state == GameState::Chat || state == GameState::ChatClanWar || state == GameState::FightClanWar;
}

UIChatV2::PanelData ReadChatPage(const JSONObject& answer) {
  UIChatV2::PanelData page{.onlineCount = answer.GetInt("onlineUsersCount")};
  if (JSONObject acl = answer.GetObject("acl"); acl.ContainsKey("cantMessage"))
    page.cantWrite = acl.GetString("cantMessage");
  for (const JSONValue& value : answer.GetArray("chat")) {
    JSONObject record(value);
    // The time comes once for the whole answer. Each record gets it too, because a row sees only
    // its own record when it works out the age of the message.
    record.Add("timeServer", answer.GetLong("time"));
    page.listOfElements.push_back(std::make_shared<UnlimitedListData>(record.GetInt("id"), 0, record));
  }
  // MessageList takes its last element for the newest, so the answer's first message has to end up
  // at the back.
  std::ranges::reverse(page.listOfElements);
  return page;
}

}  // namespace

void ChatRequestV2::Open(bool inClan, std::string filter) {
  // The clan war is looked up when the queue runs this, not at the tap.
  Queue(std::move(filter), [inClan] { RequestOf<ChatRequestV2>()->Send(inClan || Player::is_clanWar); });
}

void ChatRequestV2::Delete(int msgId) { Queue("Player_Chat_Send", &ChatRequestV2::SendDeleteMessage, msgId); }

void ChatRequestV2::Send(int from, bool wayDown, RequestType type, bool inClan, int limit) {
  // A page from 0 has no known message to go down from, so its way is 1 even when wayDown is set.
  HttpForm query{{"from", std::max(from, 0)},
                 {"limit", limit},
                 {"way", wayDown && from != 0 ? -1 : 1},
                 {"duels", TrueOrFalse(UIFriendlyFight::isShowDuelMessages)}};
  if (inClan) query.AddField("clanId", Player::clanUser.clan_id);
  Read(Get("/api/chat", query), {type, inClan, from, wayDown, limit});
}

Routine ChatRequestV2::Read(ApiCall call, Asked asked) { ShowAnswer(co_await Exchange(std::move(call), kRead), asked); }

Routine ChatRequestV2::SendMessageChat(std::string msg, std::int64_t answerId, bool inClan) {
  HttpForm form{{"msg", msg}};
  if (answerId > 0) form.AddField("answerId", answerId);
  if (inClan) form.AddField("clanId", Player::clanUser.clan_id);
  Answer answer = co_await Exchange(
      Post("/api/chat/message", form, {{"from", 0}, {"limit", elementsPerRequest}, {"way", 1}}), kWrite);
  // The line is emptied only when the answer brings the chat. After a refusal the words stay and
  // can be sent again.
  if (answer.ContainsKey("chat")) UIChatV2::inst()->ClearWriteLine(msg);
  ShowAnswer(answer, {AddMessage, inClan});
}

void ChatRequestV2::ShowAnswer(const Answer& answer, Asked asked) {
  if (!answer) return;
  Ref<UIChatV2> chat = UIChatV2::inst();
  // This stands before the check of the open chat, because the loss of the clan matters wherever
  // the player is by now.
  if (asked.inClan && answer.GetInt("error") == ServerError::ClanRankTooLow) {
    chat->LoseClanChat();
    return UICommonDialog::Tell(Loc::Get("Вас исключили из клана"));  // in place of the refusal
  }
  // The player may have gone to the other chat meanwhile, or back to it.
  bool isThere = asked.inClan == UIChatV2::InClan();
  // For a chat that isn't open, only a Main request may go on, since opening that chat is its
  // purpose, and only while the player hasn't moved on. Other pages would land in the wrong list.
  if (!isThere && (asked.type != Main || StateMachine::HasMovedOn())) return;
  UIChatV2::PanelData page = ReadChatPage(answer);
  if (!answer.ContainsKey("chat")) {
    // A reason that comes with a page request is ignored; only an attempt to write bars the line.
    if (asked.type == AddMessage && page.cantWrite) chat->BarWriting(*page.cantWrite);
    return;
  }

  // A clan id of 0 stands for the chat outside the clan.
  if (asked.type == Main) chat->OpenChannel(asked.inClan ? Player::clanUser.clan_id : 0);
  GameState state = StateMachine::State();
  // An Update never brings the player to the chat; opening it or sending a message does.
  if (asked.type != Update && state != GameState::ChatClanWar && state != GameState::Chat)
    StateMachine::SetState(GameState::Chat);

  MessageList& list = *chat->VUL;
  // A page shorter than the limit is the last in its direction: with 20 asked for, 19 mean the
  // end, while 20 may have more behind them.
  bool isFull = std::ssize(page.listOfElements) >= asked.limit;
  if (asked.type == Main) {
    chat->SetNull();
    chat->Set(page);
  } else if (asked.type == AddMessage) {
    chat->SetJump(page, true);
  } else if (IsChatInUse()) {
    if (asked.wayDown) chat->NoteReadDown(page, isFull);
    // The page moves the view only when the list wants to follow. The jump is forced as long as
    // the messages don't fill the panel.
    if (list.WantsToFollow(page.listOfElements)) chat->SetJump(page, !list.isElementsFillPanel());
    else chat->Set(page);
  }

  // The lower end waits and is not closed, because new messages can arrive there at any time. The
  // upper end closes once a short page shows that nothing older is left.
  if (asked.from == 0 || (!isFull && asked.wayDown)) list.bootomCloseStatus = MessageList::Waiting;
  if (!isFull && !asked.wayDown) list.topCloseStatus = MessageList::Closed;
}

Routine ChatRequestV2::SendDeleteMessage(int msgId) {
  // Refusals are asked for as well, so that an answer with "error" gets as far as the notice
  // below.
  Answer answer = co_await Exchange(Get("/api/chat/removeMessage", {{"msgId", msgId}}), kWrite, {.refusalsToo = true});
  if (!answer) co_return;
  if (auto question = BuiltPanelOf<UIDIalogYesNo>()) question->Deactivate();
  if (answer.ContainsKey("error")) co_return UICommonDialog::Notice(Loc::Get("Сообщение не удалось удалить"));
  // If Remove finds nothing to take out, the editor stays open and no success is announced.
  if (!UIChatV2::inst()->Remove(msgId)) co_return;
  if (auto editor = BuiltPanelOf<UIForumCreationPanel>()) editor->Close();
  UICommonDialog::Notice(Loc::Get("Сообщение успешно удалено"));
  Bubble::Close();
}
