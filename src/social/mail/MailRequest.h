#pragma once

#include <cstdint>
#include <string>

#include "engine/scene/Component.h"
#include "net/Exchange.h"

/// Reads the player's conversations and their letters, writes and deletes, and hands what came to `UIMail`.
class MailRequest : public Component {
public:
  enum RequestType { Main, PersonalMailForced, Write, Additional, DeleteAll };

  /// Queue the list of conversations, or the one with that player; the answer opens the mail. Where it stood before is
  /// forgotten.
  static void Open();
  static void OpenTalk(std::int64_t playerId);

  void Send() { SendAdditional(-1, 1, true); }
  /// Three pages from this one on; a `userId` below 0 means the list of conversations.
  void SendAdditional(std::int64_t userId, int page, bool isMain);
  void SendPersonalMailForced(std::int64_t id);
  Routine SendWrite(std::int64_t id, std::string msg);
  /// To the one who looks after reviews; the mail doesn't open.
  Routine SendWriteReview(std::int64_t id, std::string msg);
  void SetReadAll();
  void SetDeleteAll();
  Routine SendDeleteOne(std::int64_t id);

private:
  Task<Answer> SendLetter(std::int64_t id, std::string msg);
  Routine ProcessRequest(ApiCall call, RequestType type, int startPage = 1);
  static void ShowAnswer(const Answer& answer, RequestType type, int startPage = 1);
};
