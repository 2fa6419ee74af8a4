#include "net/Exchange.h"

#include <algorithm>
#include <map>
#include <memory>
#include <utility>

#include "base/Cause.h"
#include "base/Format.h"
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

/// Two questions with the same name are one question that is asked twice. The name is made of the entry's filter in the
/// queue, the operation, and all that is sent. Only the "page" of a post is left out: it says which page of a topic the
/// answer shows, and that is another one once the first post has begun a new page.
std::string NameOf(const ApiCall& call) {
  const ActionManager::Entry entry = ActionManager::InFlight();
  std::string name = (entry ? entry->V_callback_filter : "") + " ";
  name += call.form ? call.address.substr(0, call.address.find("?page=")) + " " + call.form->Encoded() : call.address;
  for (const HttpPart& part : call.parts)
    name += " " + (part.IsFile() ? Format("{0} {1}", part.fileName, part.data.size()) : part.data);
  return name;
}

/// What a player has changed last in one area of the server. Tapped for again before the answer it is the same wish,
/// and done once. After anything else in that area it is a new one, as for a switch that goes on, off and on.
struct LatestWrite {
  std::string name, entry;
  std::optional<double> answered = {};  // by the real clock

  /// The entry in flight was tapped for before the same had its answer: there is nothing left to do.
  bool IsDone(const std::string& question) const {
    const ActionManager::Entry again = ActionManager::InFlight();
    return question == name && answered && again && again->unique_id != entry && again->queued <= *answered;
  }
  /// Also when it was given up: the server may have heard it, and whoever tries again pays once.
  bool IsOpen(const std::string& question) const { return question == name && !answered; }

  static LatestWrite& Near(const std::string& address) {
    static std::map<std::string, LatestWrite> areas;
    return areas[JSONWWW::SessionToken() + " " + address.substr(0, address.rfind('/', address.find('?')))];
  }
};

/// A question without an answer. When the queue sends its entry again, or the player taps again, the same question only
/// hurries, and its one answer counts for all.
class OpenQuestion {
public:
  OpenQuestion(std::string name, std::string entry) : name(std::move(name)), entry(std::move(entry)) {}

  static std::shared_ptr<OpenQuestion> Add(std::string name, std::string entry) {
    std::erase_if(all, [](const auto& question) { return question.expired(); });
    auto question = std::make_shared<OpenQuestion>(std::move(name), std::move(entry));
    all.push_back(question);
    return question;
  }
  /// None when it is asked for the first time.
  static std::shared_ptr<OpenQuestion> Find(const std::string& name, const std::string& entry) {
    for (const auto& question : all)
      if (auto open = question.lock(); open && open->name == name && open->entry == entry && open->IsOvertaken())
        return open;
    return nullptr;
  }

  void Hurry() {
    sending = ActionManager::Sending();
    if (Cause::IsPlayers(Cause::Current())) *cause = std::max(*cause, Cause::Current());
    if (transfer) transfer->Hurry();
  }
  /// The queue has moved on to other work.
  bool IsOvertaken() const { return ActionManager::Sending() != sending; }
  /// The queue will put it again.
  bool IsAskedAgain() const { return ActionManager::Holds(sending) && ActionManager::WillRepeat(); }

  JSONWWW* transfer = nullptr;  // once it has gone out

private:
  std::string name, entry;
  int sending = ActionManager::Sending();  // the latest that it answers
  Cause::Shared cause = Cause::Share();

  static inline std::vector<std::weak_ptr<OpenQuestion>> all;
};

/// Ends the routine that waits for it, as when its object is switched off.
struct NothingMore {
  bool await_ready() const { return false; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> at) const {
    RoutineState* state = at.promise().state;
    state->Suspend(at, RoutineState::Wait::Frame);
    state->stopped = true;
  }
  void await_resume() const {}
};

/// A write that the queue has let go of would be lost when its transfer breaks. So it is put again here, under the same
/// id, until it has arrived; or until others have got through several times and it still hasn't.
Task<> TryOn(JSONWWW& question, const OpenQuestion& open) {
  int chances = 5;
  while (question.HasBroken() && !open.IsAskedAgain()) {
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

void NoteChange(const std::string& address) { LatestWrite::Near(address) = {}; }

Task<Answer> Exchange(ApiCall call, ExchangeKind kind, ExchangeOptions options) {
  using Late = ExchangeOptions::Late;
  const std::string name = NameOf(call);
  LatestWrite* write = nullptr;
  if (kind != kRead && kind != kReadResend) {
    write = &LatestWrite::Near(call.address);
    // Only a player's repeated taps are merged into one. What the game asks for by itself is new each time.
    if (!Cause::IsPlayers(Cause::Current())) *write = {};
    if (write->IsDone(name)) {
      ActionManager::Free(Frees::Both);
      co_await NothingMore();
    }
    if (write->IsOpen(name)) ActionManager::UseRequestId(write->entry);
    else *write = {name, ActionManager::GetLastRequestUniqueID()};
  }
  const std::string entry = ActionManager::GetLastRequestUniqueID();

  bool resends = kind != kRead && kind != kWrite;
  if (resends) ActionManager::Repeat();
  if (!options.beside) ActionManager::AwaitAnswer();
  if (std::weak_ptr open = OpenQuestion::Find(name, entry); !open.expired()) {
    open.lock()->Hurry();
    while (!open.expired()) co_await NextFrame();  // what the caller holds belongs to both
    co_await NothingMore();
  }
  const auto open = OpenQuestion::Add(name, entry);

  // What was bought, won or changed is heard however late: `StateMachine` knows whether it may still open a screen.
  // What the player wants to see is dropped for another wish, but not because the game has asked something by itself.
  bool isAlwaysHeard = options.late == Late::Welcome || (kind == kWrite && options.late != Late::Unread);
  bool isWish = kind == kRead && Cause::IsPlayers(Cause::Current());
  auto isStale = [&, wishes = ActionManager::Wishes(), session = JSONWWW::SessionToken()] {
    bool isAnothers = write && session != JSONWWW::SessionToken();  // somebody else has logged in since
    return (!isAlwaysHeard || isAnothers) && (isWish ? ActionManager::Wishes() != wishes : open->IsOvertaken());
  };

  // A question right after another one would be refused, and the tap behind it lost: it waits its moment.
  while (!options.beside && JSONWWW::IsLineTaken()) {
    if (!open->IsOvertaken()) ActionManager::HoldWait();
    co_await NextFrame();
    if (isStale()) co_return Answer(JSONObject::None(), true);
  }

  double asked = Clock::Real();
  bool beganAtLogin = StateMachine::State() == GameState::Login;
  int flags = FlagsOf(kind, options) | (call.parts.empty() ? 0 : JSONWWW::Uploads) | (isWish ? JSONWWW::IsWish : 0);
  JSONWWW question(call.address, StartOf(call), flags);
  open->transfer = &question;
  while (question.processing()) co_await NextFrame();
  if (kind == kWrite && isAlwaysHeard) co_await TryOn(question, *open);

  if (options.late == Late::Unread && isStale()) co_return Answer(JSONObject::None(), true);
  auto noteAnswer = [&] {
    bool hasCome = !question.HasBroken() && !ActionManager::IsServerStillWorking();
    if (hasCome && write && write->entry == entry) write->answered = Clock::Real();
  };
  JSONObject json = JSONObject::None();
  try {
    json = question.GetResponse();
  } catch (...) {
    // The same answer would come again: an unreadable one isn't asked for anew. The caller still has to tidy up.
    ReportError("an answer to " + call.address.substr(0, call.address.find('?')));
    noteAnswer();
    if (!open->IsOvertaken()) ActionManager::Free(Frees::Both);
    co_return Answer(JSONObject::None(), isStale());
  }
  noteAnswer();
  question.Dispose();
  if (isStale()) co_return Answer(JSONObject::None(), true);

  if (open->IsOvertaken()) {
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
  answer.isAskedAgain = !answer && open->IsAskedAgain();
  co_return answer;
}
