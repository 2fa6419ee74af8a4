/*
 * Runs the poll window from opening to sending. A new poll opens ready for writing, while an
 * existing one opens for reading and becomes writable at the first press of the send button; the
 * next press checks the fields and queues the request. `creationPanelState` carries this between
 * calls, and `ShowPoll` lays out the window for each of the three cases.
 */
#include "social/forum/UIForumCreationPollPanel.h"

#include <algorithm>

#include "base/Format.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "social/Messages.h"
#include "social/forum/ForumRequest.h"
#include "social/forum/UIForum.h"
#include "text/Loc.h"
#include "ui/toolkit/objects/VandrelToolsGlobal.h"

void UIForumCreationPollPanel::OnWritePoll() {
  PlayClick();
  const ForumView* view = UIForum::View();
  if (!view) return;
  // A ban on creating anything is reported ahead of one that concerns polls alone.
  if (auto refusal = view->cantCreate ? view->cantCreate : view->cantCreatePoll)
    return ShowCantMessage(*refusal, "Недостаточно прав", 3, *UIForum::inst()->objFooterForum, {-10, -140});
  creationPanelState = State::Creating;
  Show(Loc::Get("create_poll"), "Создать");
  ShowPoll("", "", {}, true);
  BeginWriting("poll");
}

void UIForumCreationPollPanel::OnEditPoll(const std::string& userName, const std::string& startValue,
                                          const std::string& startValueTopic,
                                          const std::vector<std::string>& startValueOption, int messageId) {
  creationPanelState = State::Viewing;
  editPollId = messageId;
  // Kept for `checkOptions`, which doesn't let an edited poll end up with fewer answers than it
  // came with.
  startValueOptionCount = startValueOption.size();
  Show(Format(Loc::Get("poll_from"), Messages::OneLine(userName)), "Редактировать");
  ShowPoll(startValueTopic, startValue, startValueOption, false);
}

/// While it can be changed, there is a line for every answer that it may have.
void UIForumCreationPollPanel::ShowPoll(const std::string& title, const std::string& text,
                                        std::vector<std::string> options, bool isEditable) {
  SetNull();
  // Options never outnumber the inputs after this line, which the indexing below and the
  // subtraction in `ResizeCreationPanel` rely on. A poll being read keeps its own count, so no
  // blank lines are shown.
  if (isEditable || options.size() > inputOption.size()) options.resize(inputOption.size());
  ActivateInputs(options.size());
  ShowInput(*inputPollTitle, title, isEditable);
  ShowInput(*inputPollMessage, text, isEditable);
  for (std::size_t i = 0; i < options.size(); ++i) ShowInput(*inputOption[i], options[i], isEditable);
  ResizeCreationPanel(options.size());
}

void UIForumCreationPollPanel::SetNull() { inputPollMessage->limit = LimitOf(limitPost); }

void UIForumCreationPollPanel::ActivateInputs(std::size_t countOption) {
  inputPollTitle->SetActive(true);
  inputPollMessage->SetActive(true);
  for (std::size_t i = 0; i < inputOption.size(); ++i) inputOption[i]->SetActive(i < countOption);
}

void UIForumCreationPollPanel::ResizeCreationPanel(std::size_t countOption) {
  constexpr int frameHeight = 910, kOptionRow = 85;
  // The full height is for all inputs, less one row for each hidden one: with five inputs and
  // three answers, 910 - 85 * 2 = 740. The subtraction is unsigned, so `countOption` mustn't
  // exceed the number of inputs.
  frame->SetHeight(frameHeight - kOptionRow * static_cast<int>(inputOption.size() - countOption));
}

// Hidden inputs are passed over because `ShowPoll` doesn't refill them, so they may still hold an
// earlier poll's text. Blank ones are dropped and the rest close up: "A", "", "B" gives two
// answers.
std::vector<std::string> UIForumCreationPollPanel::WrittenOptions() const {
  std::vector<std::string> options;
  for (const Ref<TextInput>& input : inputOption)
    if (input->object().IsActive() && !input->Text().empty()) options.push_back(input->Text());
  return options;
}

bool UIForumCreationPollPanel::checkTitle() { return Check(IsWritten(*inputPollTitle), "chek_text_length_title_pull"); }

bool UIForumCreationPollPanel::checkMessage() {
  return Check(IsWritten(*inputPollMessage), "chek_text_length_massage_pull");
}

bool UIForumCreationPollPanel::checkOptions() {
  // A blank line is no error, since it isn't sent; a line with text has to pass the same test as
  // the title.
  auto isFit = [](const Ref<TextInput>& input) { return input->Text().empty() || IsWritten(*input); };
  std::size_t count = WrittenOptions().size();
  return Check(std::ranges::all_of(inputOption, isFit), "chek_text_length_options_pull") &&
         Check(count >= 2, "chek_count_options_pull") &&
         Check(creationPanelState == State::Creating || count >= startValueOptionCount, "edit_poll_min_count_option");
}

void UIForumCreationPollPanel::OnSendButton() {
  PlayClick();
  const ForumView* view = UIForum::View();
  if (!view || !IsOpen()) return;
  std::string title = inputPollTitle->Text(), text = inputPollMessage->Text();
  // The first press on a poll being read sends nothing. The answers are collected before
  // `ShowPoll` turns on the remaining lines, and the label is changed so that the next press
  // applies the changes.
  if (creationPanelState == State::Viewing) {
    creationPanelState = State::Editing;
    ShowPoll(title, text, WrittenOptions(), true);
    BeginWriting(Format("edit poll {0}", editPollId));
    buttonSend->label().SetTerm("Применить");
    return VandrelToolsGlobal::InputSelectToEnd(*inputPollMessage);
  }
  bool isNew = creationPanelState == State::Creating;
  // A new poll needs a topic list on view, an edited one an open topic. The checks stop at the
  // first that fails.
  if (!(isNew ? view->IsTopicList() : view->IsTopic()) || !checkTitle() || !checkMessage() || !checkOptions()) return;
  if (isNew) Queue("Player_Forum_Send", &ForumRequest::SendAddPoll, *view, title, text, WrittenOptions());
  else Queue("Player_Forum_Send", &ForumRequest::SendEditPoll, *view, editPollId, title, text, WrittenOptions());
}
