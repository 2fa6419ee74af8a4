/*
 * Declares one window that serves several jobs, with `creationPanelState` telling which is under
 * way. Callers enter through the public methods, either for something new or for something already
 * posted, and the private handlers belong to the buttons. A posted topic or message has both a
 * viewing and an editing state, so showing it and changing it are separate steps.
 */
#pragma once

#include <initializer_list>
#include <string>

#include "social/forum/ForumEditor.h"

/// The window in which topics and messages are written, changed, copied and deleted. A moderator also deletes a chat's
/// message here.
class UIForumCreationPanel : public ForumEditor {
public:
  Ref<TextInput> inputTitle, inputTopicMessage, inputMessage;
  Ref<Button> buttonDelete, buttonCopy, buttonBan, buttonCardTags;
  FIELDS(UIForumCreationPanel, inputTitle, inputTopicMessage, inputMessage, buttonDelete, buttonCopy, buttonBan,
         buttonCardTags, OnSendButton, OnDeleteButton, OnBanButton, OnCardTags, OnCopyClipboard)

  static Ref<UIForumCreationPanel> inst() { return PanelOf<UIForumCreationPanel>(); }

  void OnWriteTopic();
  void OnWriteMessage() { OnWriteMessageWithText(""); }
  void OnWriteMessageWithText(const std::string& startValue);
  void OnEditMessage(const std::string& userName, const std::string& startValue, int messageId, int rights);
  // The text comes before the title: a topic's row passes `Text()` first and `threadTitle` second.
  // Both are strings, so swapped arguments would still compile.
  void OnEditTopic(const std::string& userName, const std::string& startValue, const std::string& startValueTopic,
                   int messageId);

private:
  enum class State { None, NewMessage, NewTopic, ViewingMessage, EditingMessage, ViewingTopic, EditingTopic };

  // The elements of a braced list live only until the call ends, so copy the references rather
  // than keep the list.
  void Begin(State state, const std::string& title, const char* sendTerm, std::initializer_list<Ref<Button>> buttons);
  void SetNull();
  void ActivateInputs(std::initializer_list<Ref<TextInput>> inputs);
  void ResizeCreationPanel(std::initializer_list<Ref<Button>> buttons);
  void BeginEditing(State state, TextInput& text);
  bool checkTitle();
  bool checkMessage(const TextInput& text);

  void OnSendButton();
  void OnDeleteButton();
  // Static, so there is no `this`: what it concerns comes in as the id.
  static void OnDeleteButton_YES(int id);
  void OnBanButton();
  void OnCardTags();
  void OnCopyClipboard();

  State creationPanelState = State::None;
  int editMessageId = 0, editMessageRights = 0;
  std::string editUserName;
};
