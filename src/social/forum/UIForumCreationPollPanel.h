/*
 * Declares the poll window's two entries, `OnWritePoll` and `OnEditPoll`, and the state that its
 * send button acts on. Both entries fill the same inputs through `ShowPoll`.
 */
#pragma once

#include <string>
#include <vector>

#include "social/forum/ForumEditor.h"

/// The window in which a poll is made or changed: a title, a text and up to five answers.
class UIForumCreationPollPanel : public ForumEditor {
public:
  Ref<TextInput> inputPollTitle, inputPollMessage;
  std::vector<Ref<TextInput>> inputOption;
  FIELDS(UIForumCreationPollPanel, inputPollTitle, inputPollMessage, inputOption, OnSendButton)

  static Ref<UIForumCreationPollPanel> inst() { return PanelOf<UIForumCreationPollPanel>(); }

  void OnWritePoll();
  // The text comes before the title, as in the other forum editor.
  void OnEditPoll(const std::string& userName, const std::string& startValue, const std::string& startValueTopic,
                  const std::vector<std::string>& startValueOption, int messageId);

private:
  // An existing poll goes from Viewing to Editing at the first press of the send button; a new one
  // starts at Creating.
  enum class State { None, Creating, Viewing, Editing };

  void ShowPoll(const std::string& title, const std::string& text, std::vector<std::string> options, bool isEditable);
  std::vector<std::string> WrittenOptions() const;
  void SetNull();
  void ActivateInputs(std::size_t countOption);
  void ResizeCreationPanel(std::size_t countOption);
  bool checkTitle();
  bool checkMessage();
  bool checkOptions();
  void OnSendButton();

  State creationPanelState = State::None;
  int editPollId = 0;
  // Set by `OnEditPoll` alone, so it means nothing while a new poll is written.
  std::size_t startValueOptionCount = 0;
};
