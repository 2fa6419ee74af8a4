/*
 * Runs the one window in which forum texts are written, viewed and edited. Each way of opening it
 * goes through Begin, which sets the state and picks the inputs and buttons, and then fills the
 * inputs. The send button acts by that state: a viewed text only becomes editable, while an edited
 * or new one is checked and queued as a request. Those requests take their forum or topic from
 * UIForum::View() at the moment of the tap. Messages can also be opened outside the forum, where
 * the window offers only deletion.
 */
#include "social/forum/UIForumCreationPanel.h"

#include "base/Format.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/Log.h"
#include "social/Messages.h"
#include "social/chat/ChatRequestV2.h"
#include "social/forum/ForumRequest.h"
#include "social/forum/UIForum.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UIDIalogYesNo.h"
#include "ui/toolkit/objects/VandrelToolsGlobal.h"

namespace {

// The translated text is itself the format, so the name appears where the translation has its
// placeholder.
std::string MessageFrom(const std::string& name) { return Format(Loc::Get("Сообщение от"), Messages::OneLine(name)); }

}  // namespace

void UIForumCreationPanel::OnWriteTopic() {
  PlayClick();
  const ForumView* view = UIForum::View();
  if (!view) return;
  // A general refusal goes before the limit, so the player reads the more basic reason. Either one
  // keeps the window from opening.
  if (auto refusal = view->cantCreate ? view->cantCreate : view->cantCreateTopic)
    return ShowCantMessage(*refusal, "Недостаточно прав", 3, *UIForum::inst()->objFooterForum, {-180, -140});
  Begin(State::NewTopic, Loc::Get("Создать топик"), "Создать", {buttonSend});
  ShowInput(*inputTitle, "", true);
  ShowInput(*inputTopicMessage, "", true);
  BeginWriting("topic");
}

void UIForumCreationPanel::OnWriteMessageWithText(const std::string& startValue) {
  PlayClick();
  const ForumView* view = UIForum::View();
  if (!view) return;
  if (view->cantCreateMessage)
    return ShowCantMessage(*view->cantCreateMessage, view->isClosed ? "Топик закрыт" : "Недостаточно прав", 5,
                           *UIForum::inst()->objFooterThread, {-200, 0});
  Begin(State::NewMessage, Loc::Get("Написать сообщение"), "Отправить", {buttonCardTags, buttonSend});
  ShowInput(*inputMessage, startValue, true);
  BeginWriting("message " + startValue);
  if (IsWritten(*inputMessage)) VandrelToolsGlobal::InputSelectToEnd(*inputMessage);
}

void UIForumCreationPanel::OnEditMessage(const std::string& userName, const std::string& startValue, int messageId,
                                         int rights) {
  // Kept for OnDeleteButton and the edit request, which come only after further taps.
  editUserName = userName;
  editMessageId = messageId;
  editMessageRights = rights;
  // Outside the forum there is just the delete button, as an edit is sent by a forum request that
  // needs an open topic.
  if (StateMachine::State() == GameState::Forum)
    Begin(State::ViewingMessage, MessageFrom(userName), "Редактировать", {buttonDelete, buttonCopy, buttonSend});
  else Begin(State::ViewingMessage, MessageFrom(userName), "Редактировать", {buttonDelete});
  ShowInput(*inputMessage, startValue, false);
}

void UIForumCreationPanel::OnEditTopic(const std::string& userName, const std::string& startValue,
                                       const std::string& startValueTopic, int messageId) {
  editMessageId = messageId;
  // No delete button here, so the author's name and rights, which OnDeleteButton reads, aren't
  // noted.
  Begin(State::ViewingTopic, MessageFrom(userName), "Редактировать", {buttonCopy, buttonSend});
  ShowInput(*inputTitle, startValueTopic, false);
  ShowInput(*inputTopicMessage, startValue, false);
}

void UIForumCreationPanel::Begin(State state, const std::string& title, const char* sendTerm,
                                 std::initializer_list<Ref<Button>> buttons) {
  creationPanelState = state;
  // Makes the delete and ban buttons usable again after an earlier editing turned them off.
  SetNull();
  if (state == State::NewTopic || state == State::ViewingTopic) ActivateInputs({inputTitle, inputTopicMessage});
  else ActivateInputs({inputMessage});
  ResizeCreationPanel(buttons);
  Show(title, sendTerm);
}

void UIForumCreationPanel::SetNull() {
  buttonDelete->SetUsable(true);
  buttonBan->SetUsable(true);
  inputMessage->limit = LimitOf(limitPost);
  inputTopicMessage->limit = LimitOf(limitTopicPost);
}

void UIForumCreationPanel::ActivateInputs(std::initializer_list<Ref<TextInput>> inputs) {
  // All go off first, so exactly the given ones are left on; OnCopyClipboard later tells by them
  // which text is on show.
  for (const auto& input : {inputTitle, inputTopicMessage, inputMessage}) input->SetActive(false);
  for (const auto& input : inputs) input->SetActive(true);
}

/// The buttons stand one over the other, the first lowest, and the frame is as high as they need.
void UIForumCreationPanel::ResizeCreationPanel(std::initializer_list<Ref<Button>> buttons) {
  constexpr int kButtonRow = 70, kAboveButtons = 430, framePositionCenter = 50;
  for (const auto& button : {buttonSend, buttonDelete, buttonCopy, buttonBan, buttonCardTags}) button->SetActive(false);
  int rows = 0;
  for (const Ref<Button>& button : buttons) {
    button->SetActive(true);
    button->object().position = {0, static_cast<float>(kButtonRow * rows++ - 10)};
  }
  // Two buttons stand at -10 and 60 and give a height of 70 * 2 + 430 = 570, with the frame at 285
  // + 50 = 335; a third makes it 640 and 370.
  int height = kButtonRow * rows + kAboveButtons;
  frame->SetHeight(height);
  frame->object().position.y = static_cast<float>(height / 2 + framePositionCenter);
}

void UIForumCreationPanel::BeginEditing(State state, TextInput& text) {
  creationPanelState = state;
  SetEditable(text, true);
  SetEditable(*inputTitle, true);
  BeginWriting(Format("edit {0}", editMessageId));
  VandrelToolsGlobal::InputSelectToEnd(text);
  // Off until the next Begin, so this window can't delete the message while it is being edited.
  buttonDelete->SetUsable(false);
  buttonBan->SetUsable(false);
  buttonSend->label().SetTerm("Применить");
}

bool UIForumCreationPanel::checkTitle() {
  return Check(IsWritten(*inputTitle), "Название топика должно содержать не менее двух символов");
}

bool UIForumCreationPanel::checkMessage(const TextInput& text) {
  return Messages::IsLongEnough(text.Text(), buttonSend, 5);
}

void UIForumCreationPanel::OnSendButton() {
  Log::Write("OnSendButton state = {0}", static_cast<int>(creationPanelState));
  PlayClick();
  const ForumView* view = UIForum::View();
  if (!view || !IsOpen()) return;
  const std::string &title = inputTitle->Text(), &topic = inputTopicMessage->Text(), &message = inputMessage->Text();
  switch (creationPanelState) {
    // On a viewed text the first tap only opens it for editing; the next one, now in an editing
    // state, sends.
    case State::ViewingMessage: return BeginEditing(State::EditingMessage, *inputMessage);
    case State::ViewingTopic: return BeginEditing(State::EditingTopic, *inputTopicMessage);
    case State::EditingMessage:
      // The place is checked before the text, so no complaint about length appears where nothing
      // could be sent.
      if (view->IsTopic() && checkMessage(*inputMessage))
        Queue("Player_Forum_Send", &ForumRequest::SendEditMessage, *view, editMessageId, message);
      return;
    case State::EditingTopic:
      if (view->IsTopic() && checkTitle() && checkMessage(*inputTopicMessage))
        Queue("Player_Forum_Send", &ForumRequest::SendEditTopic, *view, editMessageId, topic, title);
      return;
    default:
      // For new texts the place decides, not the state: a list of topics gets a topic, an open
      // topic gets a message. A topic that fails its checks sends nothing, since the second branch
      // needs an open topic.
      if (view->IsTopicList() && checkTitle() && checkMessage(*inputTopicMessage))
        Queue("Player_Forum_Send", &ForumRequest::SendAddTopic, *view, title, topic);
      else if (view->IsTopic() && checkMessage(*inputMessage))
        Queue("Player_Forum_Send", &ForumRequest::SendAddMessage, *view, message);
  }
}

void UIForumCreationPanel::OnDeleteButton() {
  PlayClick();
  Log::Write("OnDeleteButton player = {0}, author = {1}", Player::name(), editUserName);
  if (!Messages::MayDelete(editMessageRights, editUserName)) return;
  // The id is taken by value, since another message may be opened before the player confirms.
  UIDIalogYesNo::inst()->Set(Loc::Get("Вы действительно хотите удалить данное сообщение?"),
                             [id = editMessageId] { OnDeleteButton_YES(id); });
}

void UIForumCreationPanel::OnDeleteButton_YES(int id) {
  // State and view are read when the player confirms. A chat message needs no view, a forum
  // message needs an open topic, and on any other screen the confirmation does nothing.
  const ForumView* view = UIForum::View();
  if (StateMachine::State() == GameState::Chat) ChatRequestV2::Delete(id);
  else if (StateMachine::State() == GameState::Forum && view && view->IsTopic())
    Queue("Player_Forum_Send", &ForumRequest::SendDeleteMessage, *view, id);
}

void UIForumCreationPanel::OnBanButton() {
  PlayClick();
  Bubble::Set(buttonBan, Loc::Get("Данный функционал будет доступен в следующих версиях"), 5, Bubble::Up_HorizontalAuto,
              {0, -20});
}

void UIForumCreationPanel::OnCardTags() { Messages::AddSquad(*inputMessage, buttonCardTags, -20); }

void UIForumCreationPanel::OnCopyClipboard() {
  Ref<TextInput> input = inputTopicMessage->object().IsActive() ? inputTopicMessage : inputMessage;
  if (!Messages::IsLongEnough(input->Text(), input, 2)) return;
  Messages::CopyText(input->Text(), input);
}
