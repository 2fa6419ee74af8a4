#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/layout/Layout.h"
#include "engine/scene/Countdown.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"
#include "net/Exchange.h"
#include "shell/PanelPool.h"
#include "text/DateTime.h"

class ChatMessage;

/// The chat as it was before `UIChatV2`: one page of the general chat in lines of one height, read again every two
/// seconds. No button opens it.
class UIChat : public Component, public UIPopUpWindow {
public:
  struct Message {
    int msgId = 0;
    std::int64_t userId = 0;
    std::string userName;
    int avatarId = 0;
    std::string messageTime, message;
    bool msgForMe = false;

    Message() = default;
    explicit Message(const JSONObject& record);
  };
  struct PanelData {
    DateTime serverTime;
    std::vector<Message> messages;  // the newest first
  };

  static inline int from = 0, limit = 10, dir = 1;
  static inline std::int64_t msgToUserId = 0;
  static inline bool fromProfile = false;  // on the way back the list stays where it was
  static constexpr float upPosition = 280, offsetYPos = 100;
  static constexpr double nextRequset = 2;  // seconds
  static constexpr int maxMessages = 50, postsToAdd = 10, reqLevelToChat = 3;

  Ref<ScrollView> content_scroll_view;
  Ref<Object> messageContainer, wait_indicator, selectInput;
  Ref<TextInput> inputText;
  Ref<Button> sendButton;
  FIELDS(UIChat, content_scroll_view, messageContainer, wait_indicator, selectInput, inputText, sendButton, OnSubmit,
         OnSubmitCards, OnSelectInput, OnClose)

  bool canSend = true;  // no earlier message is on its way

  void OnCreated() override;
  void OnEnabled() override;
  void OnFrame() override;

  void Set(PanelData data);
  /// Shows the player's message before the server has it.
  void CreatePost(const std::string& msg);
  void ActivateInputField(bool activate);
  void ScrollToBottom();
  /// Near the oldest line, the next reads ask for more.
  void CheckTop();
  /// From which level on one may write.
  void SetBubble();

  void OnSubmit();
  void OnSubmitCards();
  void OnValueChange();
  void OnSelectInput() { SetBubble(); }
  void OnClose();

private:
  void AddLines(int count);
  void ShowLines(bool firstIsEcho);
  void Hint(const std::string& text);

  PanelData chatData;
  std::vector<Ref<ChatMessage>> messagesBoxes;
  Countdown delayRequest;
  bool canChat = false;
};

/// A line of the older chat.
class ChatMessage : public Component {
public:
  static inline std::string lastAddedName;

  Ref<Label> uiMessage, uiTime;
  Ref<Sprite> uiAvatar;
  Ref<Button> uiButton, uiProfileButton;
  Ref<Object> wait_indicator;
  FIELDS(ChatMessage, uiMessage, uiTime, uiAvatar, uiButton, uiProfileButton, wait_indicator)

  /// The player's own, which the server doesn't have yet.
  void SetMessage(const UIChat::Message& msg);
  void SetMessage(const UIChat::Message& msg, TextInput& input, DateTime serverTime);
  /// `time` is as the server writes it: "2024-01-05 09:07:03".
  static std::string SetTime(const std::string& time, DateTime st);
  static void AddNameToInput(const std::string& name, std::int64_t toUserId, TextInput& inputText);
  void SetWaitIndicator(bool isWait);
  static void OnProfile(std::int64_t playerId);

private:
  void ShowText(const UIChat::Message& msg);
};

/// Reads and posts for the older chat.
class ChatRequest : public Component {
public:
  void Send(int from, int limit, int way);
  void Send(const std::string& msg, std::int64_t answerId, int from, int limit, int way);

private:
  Routine ProcessRequest(ApiCall call, ExchangeKind kind);
};
