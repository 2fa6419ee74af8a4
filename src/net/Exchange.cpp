#include "net/Exchange.h"

#include <utility>

#include "base/Cause.h"
#include "data/Conf.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "net/ActionManager.h"
#include "net/Hooks.h"
#include "net/JSONWWW.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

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
  return id | (kind == kWrite ? JSONWWW::InOrder : 0) | (options.beside ? JSONWWW::SkipCollisionCheck : 0) |
         (options.refusalsToo ? JSONWWW::ErrorNotReturnNull : 0);
}

/// The queue will put the question of that sending again.
bool IsAskedAgain(int sending) { return ActionManager::Holds(sending) && ActionManager::WillRepeat(); }

/// A write that the queue has let go of would be lost when its transfer breaks. So it is put again here, under the same
/// id, until it has arrived; or until others have got through several times and it still hasn't.
Task<> TryOn(JSONWWW& question, int sending) {
  int chances = 5;
  while (question.HasBroken() && !IsAskedAgain(sending)) {
    co_await RealSeconds{ActionManager::ResendInterval()};
    bool doesLineWork = question.HasBrokenAlone() || !ActionManager::IsConnectionLost();
    if (doesLineWork && chances-- == 0) {
      if (Cause::IsPlayers(Cause::Current()))
        NetHooks::windows.showDialog({.text = Loc::Get("invalid_id"), .closeButton = true});
      co_return;
    }
    question.Repeat();
    while (question.processing()) co_await NextFrame();
  }
}

}  // namespace

bool Answer::HasFailed() const { return *this ? ContainsKey("error") : !isStale && !isAskedAgain; }

void Answer::Tell(const OnAnswer& listener) const {
  if (listener && (Succeeded() || HasFailed())) listener(Succeeded());
}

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
  const int sending = ActionManager::Sending();
  const std::string entry = ActionManager::GetLastRequestUniqueID();
  auto isOvertaken = [sending] { return ActionManager::Sending() != sending; };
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
  if (kind == kWrite && isAlwaysHeard) co_await TryOn(question, sending);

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
  answer.entry = entry;
  answer.isAskedAgain = !answer && IsAskedAgain(sending);
  co_return answer;
}
