#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Json.h"
#include "data/ServerError.h"
#include "engine/scene/Routine.h"
#include "engine/system/Http.h"

/// An operation of the game server with what is sent to it; made by `Get`, `Post` or `Upload`.
struct ApiCall {
  std::string address;                // with its query
  std::optional<HttpForm> form = {};  // a POST, also when it is empty
  std::vector<HttpPart> parts = {};   // a multipart POST
};

/// `Get("/api/profile/avatar", {{"avatarId", id}})`. Values are encoded: what a player typed is safe here.
ApiCall Get(std::string_view path, const HttpForm& query = {});
ApiCall Post(std::string_view path, HttpForm form = {}, const HttpForm& query = {});
/// A multipart form, which can carry files.
ApiCall Upload(std::string_view path, std::vector<HttpPart> parts);

/// What an operation is to the player. A broken transfer is always repeated, so whatever costs, gives or posts
/// something is a write: it carries a "reqId", by which the server does it only once.
enum ExchangeKind : unsigned char {
  kRead,         // may safely happen twice; if its answer is lost, the queue goes on
  kReadResend,   // ... the queue sends it again until it is answered
  kWrite,        // carries the id; if its answer is lost, the queue goes on
  kWriteResend,  // ... the queue sends it again, with the same id, until it is answered
  kPaid,         // the same, and the screen takes no touch while it is on its way
};

/// Hears whether the server has done what was asked.
using OnAnswer = std::function<void(bool isDone)>;

/// What came back. It reads as none when there was no answer, when the server's error ends the matter, and when it came
/// too late: `if (!answer) co_return;`. Errors that are the request's own business come as answers with an "error".
class Answer : public JSONObject {
public:
  Answer() : JSONObject(JSONObject::None()) {}
  explicit Answer(JSONObject json, bool isStale = false) : JSONObject(std::move(json)), isStale(isStale) {}

  /// The server has done what was asked: an answer came, and it is no refusal.
  bool Succeeded() const { return *this && !ContainsKey("error"); }
  /// It certainly hasn't. Neither is true of an answer that came too late, or that the queue will ask for again.
  bool HasFailed() const;
  /// Which of them is true; nothing while neither is.
  void Tell(const OnAnswer& listener) const;

  /// The queue has moved on to other work meanwhile, or a refusal has led to the login: there is nothing to tell.
  bool isStale = false;
  bool isAskedAgain = false;  // by the queue, which still has the entry
  double asked = 0;           // when the question was sent, by the real clock
  std::string entry;          // of the queue: the same when it has sent the question again

  /// Under which the reports know what was asked for, and count it once.
  std::string ReportId(std::string_view what) const { return std::string(what) + entry; }
};

/// What is done to the request queue's entry in flight: end the wait for it, so that the next one goes out; take away
/// the mark by which it is sent again; or both.
enum class Frees : unsigned char { Nothing, Wait, Resend, Both };

/// For the rare operation that differs from its kind.
struct ExchangeOptions {
  /// Runs beside the request that is on its way, neither stopping it nor being stopped by it.
  bool beside = false;
  /// All refusals come back as answers with their "error".
  bool refusalsToo = false;

  Frees answered = Frees::Both;
  /// Otherwise the wait, unless the kind resends: then the queue's time-out counts the failure.
  std::optional<Frees> unanswered = {};
  /// The queue sends the entry again when the transfer ended without an answer, but not while it is merely slow.
  bool repeatUnanswered = false;

  /// When an answer is dropped because the queue moved on. `Unread`: its player block and errors don't count either.
  enum class Late { Dropped, Unread, Welcome } late = Late::Dropped;

  /// The answer waits for this, with the queue freed: the panels that it will fill, for example.
  std::function<bool()> until = {};
};

/// One request to the game server, with the session's token, and its checked answer. It frees the queue, and what a
/// server's error means is decided and shown here, once for all; the caller only reads its own keys.
///
///     Answer answer = co_await Exchange(Post("/api/profile/changeName", {{"name", name}}), kWrite);
///
/// Asked for the same again before the answer, it only hurries: the routine that asked first goes on with the answer,
/// and the later one ends here.
Task<Answer> Exchange(ApiCall call, ExchangeKind kind, ExchangeOptions options = {});
/// Something was changed by another way than `Exchange`: what the player asked for before may be wanted again.
void NoteChange(const std::string& address);
