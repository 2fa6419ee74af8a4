/*
 * Runs the game for its clients, over HTTP or by direct calls, and can make answers go wrong on
 * purpose. `Ask` is the centre: it records the question, takes a waiting fault, lets `Answering`
 * work unless the fault forbids it, and shapes the reply. One mutex guards game, faults and
 * questions; helpers called while it is held, like `TakeFault`, must not lock it again.
 */
#include "practice/Server.h"

#include <algorithm>
#include <cstdlib>

#include "practice/Answering.h"
#include "practice/Http.h"

namespace practice {

// The game must exist first, because `answering` is built on a reference to it; the members are
// declared in that order.
Server::Server(Options options)
    : game(std::make_unique<Game>(std::move(options))), answering(std::make_unique<Answering>(*game)) {}

Server::~Server() { Stop(); }

const std::string& Server::Start(int port) {
  // Ends an earlier listener first, so a second `Start` moves the server to the new port.
  Stop();
  http = std::make_unique<Http>(*this, port, game->options.data + "/files");
  // Asks for the real port, since `port` may be 0.
  return address = "http://127.0.0.1:" + std::to_string(http->Port());
}

void Server::Stop() {
  http = nullptr;
  address.clear();
}

Reply Server::Ask(const Question& question) {
  bool isAboutFaults = question.path == "/practice/next" || question.path == "/practice/none";
  // Stands before the lock because `Next` and `NoFaults` take the same mutex, which would lock up
  // if this thread held it already. Such questions are not recorded and use up no fault.
  if (isAboutFaults && game->options.testServer) return AskAboutFaults(question);
  std::lock_guard lock(mutex);
  if (game->options.remembersQuestions) asked.push_back(question);

  Fault fault = TakeFault(question);
  Reply reply;
  // A line that breaks before the effect, or a status from 400 on, keeps the operation from
  // running. With `AfterEffect` it runs, and only its text is cleared below.
  if (fault.drop != Fault::Drop::BeforeEffect && fault.status < 400) {
    JSONObject keys;
    if (fault.timeEnd) keys.Add("timeEnd", fault.timeEnd);
    reply = fault.error ? answering->Refusal(question, Error{fault.error}, keys) : answering->Answer(question);
  }
  reply.status = fault.status;
  reply.delay = fault.delay;
  reply.dropped = fault.drop != Fault::Drop::None;
  if (reply.dropped) reply.text.clear();
  return reply;
}

std::string Server::Answer(std::string_view path, Fields query, Fields form) {
  return Ask({std::string(path), std::move(query), std::move(form)}).text;
}

std::string Server::Token(const std::string& role) {
  std::lock_guard lock(mutex);
  const Player* player = game->FindNamed(role);
  return player ? player->token : "";
}

void Server::Shift(std::int64_t seconds) {
  std::lock_guard lock(mutex);
  game->Shift(seconds);
  game->KeepChanges();
}

// Wrong numbers in the fault's own fields throw before `Next` is called, so a bad request answers
// 400 and queues nothing.
Reply Server::AskAboutFaults(const Question& question) try {
  std::string drop = question.Text("drop");
  if (question.path == "/practice/none") {
    NoFaults();
  } else {
    Next({.path = question.Text("path"),
          .times = question.Has("times") ? question.Number("times") : 1,
          .delay = std::atof(question.Text("delay").c_str()),
          .drop = drop == "before"  ? Fault::Drop::BeforeEffect
                  : drop == "after" ? Fault::Drop::AfterEffect
                                    : Fault::Drop::None,
          .error = question.Number("error"),
          .timeEnd = question.Number("timeEnd"),
          .status = question.Has("status") ? question.Number("status") : 200});
  }
  return {.text = "{}"};
} catch (const BadRequest& error) {
  return {.text = error.what(), .status = 400};
}

void Server::Next(Fault fault) {
  std::lock_guard lock(mutex);
  faults.push_back(std::move(fault));
}

void Server::NoFaults() {
  std::lock_guard lock(mutex);
  faults.clear();
}

/// One that does nothing when none is waiting.
Fault Server::TakeFault(const Question& question) {
  // The first that fits in the order of arrival, not the first of all: a fault for another path
  // stays waiting.
  auto found = std::ranges::find_if(
      faults, [&](const Fault& waiting) { return waiting.path.empty() || waiting.path == question.path; });
  if (found == faults.end()) return {};
  // Copied before the erase, which ends the life of the element. With `times` 2 it is handed out
  // twice and then removed; -1 is never counted down.
  Fault fault = *found;
  if (found->times > 0 && --found->times == 0) faults.erase(found);
  return fault;
}

// Gives a copy, so the caller can read it while further questions come in.
std::vector<Question> Server::Asked() const {
  std::lock_guard lock(mutex);
  return asked;
}

}  // namespace practice
