#include "net/Exchange.h"

#include <utility>

#include "net/ActionManager.h"
#include "net/JSONWWW.h"

namespace {

JSONWWW::StartTransfer StartOf(const ExchangeOptions& options) {
  if (!options.parts.empty())
    return [parts = options.parts](const std::string& address) { return HttpTransfer::Post(address, parts); };
  if (options.form)
    return [form = *options.form](const std::string& address) { return HttpTransfer::Post(address, form); };
  return [](const std::string& address) { return HttpTransfer::Get(address); };
}

int FlagsOf(const ExchangeOptions& options) {
  return (options.beside ? JSONWWW::SkipCollisionCheck : 0) | (options.once ? JSONWWW::WithUniqueIdSend : 0) |
         (options.refusalsToo ? JSONWWW::ErrorNotReturnNull : 0);
}

}  // namespace

Task<Answer> Exchange(std::string address, ExchangeOptions options) {
  using Late = ExchangeOptions::Late;
  int number = ActionManager::Request_number;
  auto isStale = [&] {
    return options.late != Late::Welcome && ActionManager::Request_number - number > options.lateBy;
  };
  if (options.once || options.repeat) ActionManager::is_need_resend = true;

  // A question right after another one would be refused, and the tap behind it lost: it waits its moment.
  while (!options.beside && JSONWWW::IsLineTaken()) {
    ActionManager::HoldWait();
    co_await NextFrame();
    if (isStale()) co_return Answer(JSONObject::None(), true);
  }

  JSONWWW question(address, StartOf(options), FlagsOf(options));
  while (question.processing()) co_await NextFrame();

  if (options.late == Late::Unread && isStale()) co_return Answer(JSONObject::None(), true);
  JSONObject json = JSONObject::None();
  try {
    json = question.GetResponse();
  } catch (...) {
    // The same answer would come again: an unreadable one isn't asked for anew.
    if (!isStale()) ActionManager::Free(Frees::Both);
    throw;
  }
  question.Dispose();
  if (isStale()) co_return Answer(JSONObject::None(), true);

  if (json) {
    ActionManager::Free(options.answered);
  } else if (!question.WasRefused()) {
    ActionManager::Free(options.unanswered);
    if (options.repeatUnanswered) ActionManager::is_need_resend = true;
  }
  if (json && options.until && !options.until()) co_await Until(options.until);
  co_return Answer(std::move(json));
}
