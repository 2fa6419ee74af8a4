#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/Json.h"
#include "engine/scene/Routine.h"
#include "engine/system/Http.h"

/// What an answer does to the request queue's entry in flight: end the wait for it, so that the next one goes out; take
/// away the mark by which it is sent again; or both.
enum class Frees : unsigned char { Nothing, Wait, Resend, Both };

/// What came back. It reads as none when there was no answer, when the server refused, and when it came too late to
/// matter: `if (!answer) co_return;`
class Answer : public JSONObject {
public:
  Answer() : JSONObject(JSONObject::None()) {}
  explicit Answer(JSONObject json, bool isStale = false) : JSONObject(std::move(json)), isStale(isStale) {}

  /// The queue has moved on to other work meanwhile.
  bool isStale = false;
};

/// How a question differs from the usual one.
struct ExchangeOptions {
  /// Its fields; the question is then a POST, also with an empty form.
  std::optional<HttpForm> form = {};
  /// The same as a multipart form, which can carry files.
  std::vector<HttpPart> parts = {};

  /// Takes effect exactly once, whatever the line does: it carries the id of the queue's entry, the screen takes no
  /// touch while it is on its way, and the queue sends it again until it is answered. For what costs or gives
  /// something.
  bool once = false;
  /// The queue sends it again until it is answered; without an id, for what may safely happen twice.
  bool repeat = false;
  /// Runs beside the question that is on its way, neither stopping it nor being stopped by it.
  bool beside = false;
  /// Refusals come back as answers with their "error" too.
  bool refusalsToo = false;

  Frees answered = Frees::Both;
  Frees unanswered = Frees::Nothing;
  /// Without an answer the queue sends its entry again.
  bool repeatUnanswered = false;

  /// When an answer is dropped because the queue moved on. `Unread`: its player block and errors don't count either.
  enum class Late { Dropped, Unread, Welcome } late = Late::Dropped;
  /// So many later entries of the queue don't matter.
  int lateBy = 0;

  /// The answer waits for this, with the queue freed: the panels that it will fill, for example.
  std::function<bool()> until = {};
};

/// One question to the game server, with the session's token, and its checked answer. What a server's error means is
/// decided and shown here, once for all; the caller reads its own keys.
///
///     Answer answer = co_await Exchange(Conf::Address("/api/tower"));
Task<Answer> Exchange(std::string address, ExchangeOptions options = {});
