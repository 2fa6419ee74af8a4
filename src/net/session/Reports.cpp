/*
 * Sends errors and log texts to the server in the background. Exceptions from the console pass
 * through HandleException, which holds back repeats, and on to SendExeptionRequest, which adds
 * player and build; code that calls the latter directly is not held back. A report that fails is
 * itself only written to the screen log. The state of a fight takes the ordinary Exchange instead.
 */
#include "net/session/Reports.h"

#include <algorithm>
#include <map>
#include <utility>

#include "data/Conf.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "net/ActionManager.h"
#include "net/Queue.h"
#include "net/QueueWWW.h"
#include "shell/Log.h"

void ExceptionManager::OnCreated() { Hear(Console::Written(), HandleException); }

void ExceptionManager::HandleException(const Console::Line& line) {
  if (line.kind != Console::Kind::Exception) return;
  Log::WriteToScreen("ExceptionManager: {0}\n{1}", line.text, line.stack);

  // An error in every frame would be a report in every frame.
  static std::map<std::pair<std::string, std::string>, double> reported;  // by text and place
  // Inserts only when this text and stack are new, and otherwise finds the earlier entry. A repeat
  // 59 seconds after the last report is dropped, one after 60 is sent and starts the minute anew;
  // dropped repeats do not move the time.
  auto [last, isNew] = reported.try_emplace({line.text, line.stack}, Clock::Real());
  if (!isNew && Clock::Real() - last->second < 60) return;
  last->second = Clock::Real();
  SendExeptionRequest(line.text, line.stack);
}

void ExceptionManager::SendExeptionRequest(const std::string& condition, const std::string& stackTrace,
                                           std::optional<HttpForm> form) {
  // Before there is an ActionManager the report is dropped, not kept for later.
  if (!ActionManager::Instance()) return;
  std::string stack = stackTrace;
  std::ranges::replace(stack, '\n', ' ');
  RequestOf<ExceptionCatchRequest>()->Send(Player::id, Conf::Build(), condition, stack, std::move(form));
}

void ExceptionCatchRequest::Send(std::int64_t player_id, int build, const std::string& message,
                                 const std::string& stack_trace, std::optional<HttpForm> advanced) {
  HttpForm form = advanced.value_or(HttpForm());
  form.AddField("userId", player_id);
  form.AddField("build", build);
  form.AddField("error", message);
  form.AddField("stackTrace", stack_trace);
  Report(std::move(form));
}

Routine ExceptionCatchRequest::Report(HttpForm form) {
  BackgroundAnswer answer = co_await AskInBackground("", Conf::Address("/api/log/error"), form);
  if (!answer.error.empty()) Log::WriteToScreen("Request Error {0}", answer.error);
}

Routine ErrorInfoRequest::SendFightError(std::string fightId, std::string state) {
  // A missing fight id travels as the word "empty", so the field has a value in either case.
  HttpForm form{{"fightId", fightId.empty() ? "empty" : fightId}, {"status", state}};
  co_await Exchange(Post(Conf::FightURIBase() + "/saveError", form), kWrite, {.unanswered = Frees::Both});
}

void LogRequest::Send(std::int64_t player_id, int build, const std::string& message) {
  Report({{"userId", player_id}, {"build", build}, {"data", message}});
}

Routine LogRequest::Report(HttpForm form) {
  BackgroundAnswer answer = co_await AskInBackground("", Conf::Address("/api/log/client"), form);
  if (!answer.error.empty()) Log::WriteToScreen("Request Error {0}", answer.error);
}
