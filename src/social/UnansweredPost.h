#pragma once

#include <string>

#include "net/Exchange.h"

/// What the player writes reaches the server once, also when "Send" is tapped again because the line is slow, or
/// because the answer never came though the words may have arrived.
class UnansweredPost {
public:
  /// `Exchange` for a post. Gives no answer when another sending of the same words has been answered already.
  Task<Answer> Send(ApiCall call);

  /// For a post that goes by another `Exchange`: in the queue's entry, before it. `words`: all that makes the post what
  /// it is, and where it goes.
  void Sending(std::string words);
  void Answered();

private:
  std::string lastWords, requestId, answeredId;
  double answered = -1;  // by the real clock
};
