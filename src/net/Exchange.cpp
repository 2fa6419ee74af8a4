#include "net/Exchange.h"

#include <utility>

#include "base/Cause.h"
#include "data/Conf.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "net/ActionManager.h"
#include "net/JSONWWW.h"
#include "shell/StateMachine.h"

namespace {

JSONWWW::StartTransfer StartOf(const ApiCall& call) {
  if (!call.parts.empty())
    return [parts = call.parts](const std::string& address) {
      return HttpTransfer::Post(address, parts, {.totalSeconds = 0});
    };
  if (call.form) return [form = *call.form](const std::string& address) { return HttpTransfer::Post(address, form); };
  return [](const std::string& address) { return HttpTransfer::Get(address); };
}

int FlagsOf(ExchangeKind kind, const ExchangeOptions& options) {
  int id = kind == kPaid ? JSONWWW::WithUniqueIdSend : kind == kWrite || kind == kWriteResend ? JSONWWW::WithIdOnly : 0;
  return id | (options.beside ? JSONWWW::SkipCollisionCheck : 0) |
         (options.refusalsToo ? JSONWWW::ErrorNotReturnNull : 0);
}

}  // namespace

bool Answer::HasFailed() const { return *this ? ContainsKey("error") : !isStale && !ActionManager::WillRepeat(); }

ApiCall Get(std::string_view path, const HttpForm& query) {
  std::string address = Conf::Address(path);
  return {query.Fields().empty() ? address : address + "?" + query.Encoded()};
}

ApiCall Post(std::string_view path, HttpForm form, const HttpForm& query) {
  return {.address = Get(path, query).address, .form = std::move(form)};
}

ApiCall Upload(std::string_view path, std::vector<HttpPart> parts) {
  return {.address = Conf::Address(path), .parts = std::move(parts)};
}

Task<Answer> Exchange(ApiCall call, ExchangeKind kind, ExchangeOptions options) {
  using Late = ExchangeOptions::Late;
  auto isOvertaken = [number = ActionManager::Sending()] { return ActionManager::Sending() != number; };
  // What was bought, won or changed is heard however late: `StateMachine` knows whether it may still open a screen.
  // What the player wants to see is dropped for another wish, but not because the game has asked something by itself.
  bool isAlwaysHeard = options.late == Late::Welcome || (kind == kWrite && options.late != Late::Unread);
  bool isWish = kind == kRead && Cause::IsPlayers(Cause::Current());
  auto isStale = [&, wishes = ActionManager::Wishes()] {
    return !isAlwaysHeard && (isWish ? ActionManager::Wishes() != wishes : isOvertaken());
  };
  bool resends = kind != kRead && kind != kWrite;
  if (resends) ActionManager::Repeat();
  if (!options.beside) ActionManager::AwaitAnswer();

  // A question right after another one would be refused, and the tap behind it lost: it waits its moment.
  while (!options.beside && JSONWWW::IsLineTaken()) {
    if (!isOvertaken()) ActionManager::HoldWait();
    co_await NextFrame();
    if (isStale()) co_return Answer(JSONObject::None(), true);
  }

  double asked = Clock::Real();
  bool beganAtLogin = StateMachine::State() == GameState::Login;
  int flags = FlagsOf(kind, options) | (call.parts.empty() ? 0 : JSONWWW::Uploads) | (isWish ? JSONWWW::IsWish : 0);
  JSONWWW question(call.address, StartOf(call), flags);
  while (question.processing()) co_await NextFrame();

  if (options.late == Late::Unread && isStale()) co_return Answer(JSONObject::None(), true);
  JSONObject json = JSONObject::None();
  try {
    json = question.GetResponse();
  } catch (...) {
    // The same answer would come again: an unreadable one isn't asked for anew. The caller still has to tidy up.
    ReportError("an answer to " + call.address.substr(0, call.address.find('?')));
    if (!isOvertaken()) ActionManager::Free(Frees::Both);
    co_return Answer(JSONObject::None(), isStale());
  }
  question.Dispose();
  if (isStale()) co_return Answer(JSONObject::None(), true);

  if (isOvertaken()) {
    // The queue waits for another answer now.
  } else if (json) {
    ActionManager::Free(options.answered);
  } else if (!question.WasRefused()) {
    ActionManager::Free(options.unanswered.value_or(resends ? Frees::Nothing : Frees::Wait));
    if (options.repeatUnanswered) ActionManager::Repeat();
  }
  // What has led to the login is told there, and nobody may talk over it.
  bool isAtLogin = !beganAtLogin && StateMachine::State() == GameState::Login;
  if (isAtLogin && (!json || json.ContainsKey("error"))) co_return Answer(JSONObject::None(), true);
  if (json && options.until && !options.until()) co_await Until(options.until);
  Answer answer(std::move(json));
  answer.asked = asked;
  co_return answer;
}
