#pragma once

#include <string>

/// A post whose answer never came may have arrived all the same. When the player sends the same words once more, they
/// go with the same "reqId", so the server takes them only once.
class UnansweredPost {
public:
  /// In the queue's entry, before its exchange. `words`: all that makes the post what it is, and where it goes.
  void Sending(std::string words);
  void Answered() { requestId.clear(); }

private:
  std::string lastWords, requestId;
};
