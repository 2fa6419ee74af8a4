/*
 * Runs a polled chat window on a pool of line widgets that are refilled rather than rebuilt.
 * OnFrame queues a read on a timer; ChatRequest sends it and passes the answer to Set, which
 * replaces the whole list and redraws the lines. The player's own message is first put in front as
 * an echo by CreatePost, then posted, and the post's answer comes back the same way. The static
 * `from`, `limit` and `dir` describe the wanted page and are read when a queued request runs, so a
 * raised `limit` counts from the next one on.
 */
#include "social/chat/UIChat.h"

#include <cmath>
#include <cstdio>

#include "data/ArtCollection.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "profile/ProfileRequest.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "social/Messages.h"
#include "text/Loc.h"
#include "text/StringTools.h"
#include "ui/toolkit/objects/VandrelToolsGlobal.h"

UIChat::Message::Message(const JSONObject& record)
    : msgId(record.GetInt("id")),
      userId(record.GetLong("userId")),
      userName(record.GetString("name")),
      avatarId(record.GetInt("avatarId")),
      messageTime(record.GetString("time")),
      message(record.GetString("msg")),
      msgForMe(record.GetBoolean("msgForMe")) {}

void UIChat::OnCreated() {
  // `limit` is static and may have grown before this panel was made, so the pool starts at its
  // current value.
  AddLines(limit);
  Hear(inputText->onChange, [this] { OnValueChange(); });
}

void UIChat::OnEnabled() {
  canSend = true;
  delayRequest = nextRequset;
  canChat = ::PanelData::current.level >= reqLevelToChat;
  sendButton->SetArt(canChat ? "frames/button-green" : "frames/button-grey");
  ActivateInputField(canChat);
  // The flag holds for one opening: it is read and cleared together.
  if (!std::exchange(fromProfile, false)) ScrollToBottom();
}

void UIChat::OnFrame() {
  if (delayRequest.Every(nextRequset)) Queue("Player_Chat", [] { RequestOf<ChatRequest>()->Send(from, limit, dir); });
  CheckTop();
}

void UIChat::AddLines(int count) {
  for (int i = 0; i < count; ++i) {
    ChatMessage& line = Layout::Make<ChatMessage>(*messageContainer, "UIChat", "line");
    line.object().position.y = upPosition + offsetYPos * static_cast<float>(messagesBoxes.size());
    line.SetActive(false);
    messagesBoxes.emplace_back(line);
  }
}

void UIChat::CheckTop() {
  float last = messagesBoxes.back()->object().position.y;
  // With ten lines the oldest is at 1180, so more are asked for once the list has moved past 880.
  // The next ten put the oldest at 2180, and nothing happens again until 1880. At 50 the growth
  // ends.
  if (std::abs(content_scroll_view->object().position.y) <= last - 300 || limit >= maxMessages) return;
  wait_indicator->position.y = last + 75;
  wait_indicator->SetActive(true);
  limit += postsToAdd;
  AddLines(postsToAdd);
}

void UIChat::Set(PanelData data) {
  wait_indicator->SetActive(false);
  // Taken before the list is replaced. Only filling an empty list scrolls down, so a regular read
  // doesn't pull the player away from older lines.
  bool wasEmpty = chatData.messages.empty();
  chatData = std::move(data);
  ShowLines(false);
  if (wasEmpty) ScrollToBottom();
}

void UIChat::CreatePost(const std::string& msg) {
  // The echo has just a name and a text, without id, time or avatar. The next answer with a chat
  // list replaces it along with the rest.
  Message own;
  own.userName = Player::name();
  own.message = msg;
  chatData.messages.insert(chatData.messages.begin(), own);
  // With a limit of 10 and 10 messages known, the echo makes 11 and the oldest is dropped.
  if (std::ssize(chatData.messages) > limit) chatData.messages.pop_back();
  ShowLines(true);
}

void UIChat::ShowLines(bool firstIsEcho) {
  for (std::size_t i = 0; i < messagesBoxes.size(); ++i) {
    messagesBoxes[i]->SetActive(i < chatData.messages.size());
    if (i >= chatData.messages.size()) continue;
    if (i == 0 && firstIsEcho) messagesBoxes[i]->SetMessage(chatData.messages[i]);
    else messagesBoxes[i]->SetMessage(chatData.messages[i], *inputText, chatData.serverTime);
  }
}

void UIChat::ActivateInputField(bool activate) {
  inputText->object().GetOrAdd<Collider>().SetEnabled(activate);
  selectInput->SetActive(!activate);
}

void UIChat::ScrollToBottom() { Spring::Begin(content_scroll_view->object(), {0, -546}, 8); }

void UIChat::Hint(const std::string& text) { Bubble::Set(sendButton, text, 5, Bubble::UpLeft, {0, -40}); }

void UIChat::SetBubble() { Hint(Format(Loc::Get("Писать в чат можно начиная с 0 уровня"), reqLevelToChat)); }

void UIChat::OnSubmit() {
  if (!canChat) return SetBubble();
  std::string text = inputText->Text();
  if (text.empty()) return Hint(Loc::Get("Нельзя отправить пустое сообщение"));
  if (!canSend) return Hint(Loc::Get("Дождитесь отправки предыдущего сообщения"));
  canSend = false;
  CreatePost(text);
  // The addressee is taken and reset at the tap, so the following message is addressed to nobody
  // unless a name is tapped again.
  Queue("Player_Chat_Post",
        [text, to = std::exchange(msgToUserId, 0)] { RequestOf<ChatRequest>()->Send(text, to, from, limit, dir); });
  inputText->SetText("");
  ScrollToBottom();
}

void UIChat::OnSubmitCards() {
  std::string refusal = VandrelToolsGlobal::AddCardBBCodes(*inputText, true);
  if (!refusal.empty()) Bubble::Set(sendButton, refusal, 5, Bubble::Up_HorizontalAuto, {-200, -40});
}

void UIChat::OnValueChange() {
  // Backs up the disabled collider: below the needed level, text that still gets into the line is
  // wiped.
  if (canChat) return;
  inputText->SetText("", false);
  SetBubble();
}

void UIChat::OnClose() {
  PlayClose();
  StateMachine::SetState(GameState::MainMenu);
}

void ChatMessage::ShowText(const UIChat::Message& msg) {
  // `[-]` ends the name's grey before the text's own colour begins, green when `msgForMe` is set
  // and blue-grey otherwise.
  uiMessage->SetText("[C0BEBE]" + Messages::OneLine(msg.userName) + (msg.msgForMe ? ": [-][85b22a]" : ": [-][8799BF]") +
                     Messages::AsWritten(Messages::Preview(msg.message)));
}

void ChatMessage::SetMessage(const UIChat::Message& msg) {
  ShowText(msg);
  // Avatar and profile come from the player's own data, as the echo carries neither avatar nor
  // user id.
  uiAvatar->SetArt(ArtCollection::GetPlayerAvatar(::PanelData::current.avatarId));
  uiButton->SetActive(false);
  uiProfileButton->onTap.Set([] { OnProfile(Player::id); });
  SetWaitIndicator(true);
}

void ChatMessage::SetMessage(const UIChat::Message& msg, TextInput& input, DateTime serverTime) {
  ShowText(msg);
  uiAvatar->SetArt(ArtCollection::GetPlayerAvatar(msg.avatarId));
  uiButton->SetActive(msg.userId != Player::id);
  // The message is copied into the handler because the line is refilled by later reads. The input
  // is only referred to and must outlive the line's handler.
  uiButton->onTap.Set([msg, &input] { AddNameToInput(msg.userName, msg.userId, input); });
  uiProfileButton->onTap.Set([id = msg.userId] { OnProfile(id); });
  uiTime->SetText(SetTime(msg.messageTime, serverTime));
  SetWaitIndicator(false);
}

std::string ChatMessage::SetTime(const std::string& time, DateTime st) {
  int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0;
  // All six numbers must be read, or the time stays blank. `%2d` reads decimal, so "09" gives 9.
  if (std::sscanf(time.c_str(), "%4d-%2d-%2d %2d:%2d:%2d", &year, &month, &day, &hour, &minute, &second) != 6)
    return "";
  return VandrelToolsGlobal::SetTime(DateTime(year, month, day, hour, minute, second), st);
}

void ChatMessage::AddNameToInput(const std::string& name, std::int64_t toUserId, TextInput& inputText) {
  std::string text = inputText.Text();
  // A second name replaces the first: after Ann, tapping Bob turns "Ann, hi" into "Bob, hi". If
  // the earlier name is no longer in the text, the new one is put in front.
  std::size_t earlier = lastAddedName.empty() ? text.npos : text.find(lastAddedName);
  inputText.SetText(earlier == text.npos ? name + ", " + text : text.replace(earlier, lastAddedName.size(), name));
  UIChat::msgToUserId = toUserId;
  lastAddedName = name;
}

void ChatMessage::SetWaitIndicator(bool isWait) {
  wait_indicator->SetActive(isWait);
  uiTime->SetActive(!isWait);
}

void ChatMessage::OnProfile(std::int64_t playerId) {
  UIChat::fromProfile = true;
  ProfileRequest::Open(playerId);
}

void ChatRequest::Send(int from, int limit, int way) {
  ProcessRequest(Get("/api/chat", {{"from", from}, {"limit", limit}, {"way", way}}), kReadResend);
}

void ChatRequest::Send(const std::string& msg, std::int64_t answerId, int from, int limit, int way) {
  ProcessRequest(Post("/api/chat/message", {{"msg", msg}, {"answerId", answerId}},
                      {{"from", from}, {"limit", limit}, {"way", way}}),
                 kWrite);
}

Routine ChatRequest::ProcessRequest(ApiCall call, ExchangeKind kind) {
  Answer answer = co_await Exchange(std::move(call), kind, {.unanswered = Frees::Both});
  Ref<UIChat> chat = PanelOf<UIChat>();
  // Opens the way for the next message before the answer is examined, so one without a chat list
  // does so too.
  if (kind == kWrite) chat->canSend = true;
  if (answer.ContainsKey("chat"))
    chat->Set({DateTime(answer.GetLong("time")), ReadList<UIChat::Message>(answer.GetArray("chat"))});
}
