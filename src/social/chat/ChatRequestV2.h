#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "net/Exchange.h"

/// Reads pages of the general chat or of the clan's, posts and deletes messages, and hands what came to `UIChatV2`.
class ChatRequestV2 : public Component {
public:
  static constexpr int elementsPerRequest = 30;
  enum RequestType { Main, Update, AddMessage };

  /// Queues `Send(inClan)`, whose answer opens the chat.
  static void Open(bool inClan, std::string filter = "Player_Chat");
  /// Queues `SendDeleteMessage(msgId)`.
  static void Delete(int msgId);

  /// The newest page.
  void Send(bool inClan = false) { Send(0, true, Main, inClan); }
  /// The messages before `from`, or with `wayDown` those from it on; the newest for 0.
  void Send(int from, bool wayDown, RequestType type, bool inClan, int limit = elementsPerRequest);
  /// `answerId`: the player who is answered, 0 for nobody.
  Routine SendMessageChat(std::string msg, std::int64_t answerId, bool inClan);
  Routine SendDeleteMessage(int msgId);

private:
  struct Asked {
    RequestType type;
    bool inClan;
    int from = 0;
    bool wayDown = true;
    int limit = elementsPerRequest;
  };
  Routine Read(ApiCall call, Asked asked);
  static void ShowAnswer(const Answer& answer, Asked asked);
};
