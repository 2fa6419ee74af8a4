/*
 * Sends requests to the server one at a time from a line of entries. RClass_add puts an entry in,
 * merging it with a similar one; the ProcessRequest coroutine takes the first, lets SendRequest
 * call the sender wired for its kind, and waits. The wait ends when is_request_wait is cleared,
 * when the time-out passes, or when Request_number moves away from the entry's number. An entry
 * stays in the line while it is in flight, and remains there if is_need_resend is set. Failures
 * are counted until the player is told that the connection is lost.
 */
#include "net/ActionManager.h"

#include <algorithm>
#include <array>
#include <map>
#include <utility>

#include "base/Format.h"
#include "base/Random.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "net/Hooks.h"
#include "net/session/Pages.h"
#include "net/session/StartUp.h"
#include "shell/AudioManager.h"
#include "shell/Log.h"
#include "text/Loc.h"

namespace {

constexpr double kBetweenLooks = 0.15;
// Seconds; caps both the times remembered and the time-out made of them.
constexpr double kLongestWait = 6;
constexpr std::size_t kMostEntries = 5;
constexpr int kFailuresToTell = 3;

int latestWish = 0;  // the newest of the player's deeds that anything was sent for

bool NoteWish(int cause) {
  // Causes are compared by size, so an older deed, or the same one again, isn't news.
  if (!Cause::IsPlayers(cause) || cause <= latestWish) return false;
  latestWish = cause;
  return true;
}

using Types = ActionManager::RequestTypes;

/// The name of each kind, and how many numbers and texts it needs; -1: any.
struct Kind {
  const char* name;
  int numbers = -1, texts = -1;
};
// Indexed by the value of RequestTypes, so the rows must stand in the order of the enum; a new
// kind needs its row at the same place.
constexpr std::array<Kind, 28> kKinds{{
    {"BaseData"},
    {"SavePlayer", -1, 3},
    {"MainMenu"},
    {"MainMenu_CardsGet"},
    {"CardData"},
    {"FightPvP"},
    {"FightEnter"},
    {"FightWait"},
    {"FightWaitBot", 1},
    {"FightWaitJoin"},
    {"FightWaitBotJoin", 1},
    {"FightBossPreview", 1},
    {"FightPvP_EnemyMove", 2},
    {"FightPvP_MyMove", 3, 1},
    {"FightPvP_Leave"},
    {"FightPvP_Timeout", 2},
    {"Exploration"},
    {"Collection"},
    {"QuestDaily"},
    {"QuestDailyFinish", 1},
    {"Admin_MaximizeCards"},
    {"Admin_MinimizeCards"},
    {"Admin_KillAll"},
    {"Admin_CardLevelUp", 1},
    {"Admin_CardLevelDown", 1},
    {"Admin_TimeShuffle", 1},
    {"Callback"},
    {"Other"},
}};

std::map<Types, std::function<void(const ActionManager::RequestClass&)>>& Senders() {
  // Built on first use, so wiring can add to it at whatever moment it runs.
  static std::map<Types, std::function<void(const ActionManager::RequestClass&)>> senders{
      {Types::FightPvP, [](const auto&) {}},  // nothing goes out; the queue only waits
      {Types::Callback, [](const auto& entry) { entry.V_callback_param(); }},
  };
  return senders;
}

void WrongNumberOfParams(Types type) {
  const Kind& kind = kKinds[static_cast<std::size_t>(type)];
  std::string need = type == Types::Callback ? "1-call" : kind.texts < 0 ? Format("{0}-int", kind.numbers) : "";
  Log::Write("Неверное количество параметров для вызова метода: {0}. Требуется параметров: {1}", kind.name, need);
}

}  // namespace

void ActionManager::SendsWith(RequestTypes kind, std::function<void(const RequestClass&)> send) {
  Senders()[kind] = std::move(send);
}

bool ActionManager::CanSend(RequestTypes kind) { return Senders().contains(kind); }

void ActionManager::RequestClass_add(std::function<void()> action, std::string filter, bool priority) {
  RClass_add({.RType = RequestTypes::Callback,
              .V_callback_param = std::move(action),
              .V_callback_filter = std::move(filter),
              .priority = priority});
}

void ActionManager::RequestClass_add(RequestTypes kind) { RClass_add({.RType = kind}); }

void ActionManager::RequestClass_add(RequestTypes kind, bool flag) {
  RClass_add({.RType = kind, .V_bool_param_1 = flag});
}

void ActionManager::RequestClass_add(RequestTypes kind, Texts texts) {
  RClass_add({.RType = kind, .V_str_params = std::move(texts)});
}

void ActionManager::RequestClass_add(RequestTypes kind, std::int32_t number, Texts texts) {
  RClass_add({.RType = kind, .V_int_params = {number}, .V_str_params = std::move(texts)});
}

void ActionManager::RClass_add(RequestClass entry) {
  entry.unique_id = Random::Guid();
  // Shared, because a later tap may still raise the cause of an entry that is waiting or in
  // flight.
  entry.cause = std::make_shared<int>(Cause::Current());
  entry.queued = Clock::Real();
  NetHooks::windows.answerTimeOut(TimeOutInterval());

  bool isCallback = entry.RType == RequestTypes::Callback;
  for (const Entry& present : List_requests) {
    // Entries are alike when their kinds match; callbacks need the same filter as well.
    if (present->RType != entry.RType || (isCallback && present->V_callback_filter != entry.V_callback_filter))
      continue;
    if (!entry.isChoice) {
      // Tapped for once more: whatever the player did in between, the screen is wanted again.
      if (Cause::IsPlayers(*entry.cause)) *present->cause = std::max(*present->cause, *entry.cause);
      // An entry in flight has been through SendRequest already, so the newer deed is noted here.
      // One that waits gets this when it is sent.
      if (present == RC_current) NoteWish(*present->cause);
      return;
    }
    // The one in flight can't be changed any more. A newer choice replaces one that still waits,
    // in its place, or else goes to the end.
    if (present == RC_current) continue;
    *present = std::move(entry);
    return;
  }

  bool hasHead = RC_current && !List_requests.empty() && List_requests.front() == RC_current;
  // With six entries present the line is emptied before the new one joins; the one in flight stays
  // at its head.
  if (List_requests.size() > kMostEntries) List_requests.resize(hasHead ? 1 : 0);

  // What waits without priority gives way; so does the entry in flight, whose answer then isn't waited for.
  if (entry.priority) {
    auto first = std::ranges::find_if(List_requests, [](const Entry& present) { return !present->priority; });
    // Numbers start at 1, so 0 never equals Request_number, and ProcessRequest stops waiting for
    // this entry.
    if (hasHead && first == List_requests.begin()) RC_current->Req_number = 0;
    List_requests.erase(first, List_requests.end());
  }
  List_requests.push_back(std::make_shared<RequestClass>(std::move(entry)));
}

// Finds the entry in flight as well, since it leaves the line only when it is done with.
bool ActionManager::HasRequest(std::string_view filter) {
  return std::ranges::any_of(List_requests, [&](const Entry& entry) { return entry->V_callback_filter == filter; });
}

bool ActionManager::HasRequest(RequestTypes kind) {
  return std::ranges::any_of(List_requests, [&](const Entry& entry) { return entry->RType == kind; });
}

bool ActionManager::IsInLine(const Entry& entry) {
  return std::ranges::find(List_requests, entry) != List_requests.end();
}

void ActionManager::UnActualizeRequest(const Texts& filters) {
  for (const std::string& filter : filters) {
    if (IsInFlight(filter)) {
      DropAnswer();
      // Without a resend ProcessRequest takes the entry out of the line itself, which is why the
      // erasing below spares RC_current.
      is_need_resend = false;
    }
    std::erase_if(List_requests,
                  [&](const Entry& entry) { return entry != RC_current && entry->V_callback_filter == filter; });
  }
}

void ActionManager::DropAnswer() {
  // The entry in flight no longer carries the current number, and that ends its wait.
  ++Request_number;
  ++wishes;
}

void ActionManager::UnActualizeRequests() {
  DropAnswer();
  // The entry in flight goes as well. ProcessRequest still holds it in RC_current and, not finding
  // it in the line, doesn't send it again.
  List_requests.clear();
}

std::string ActionManager::GetLastRequestUniqueID() { return RC_current ? RC_current->unique_id : lastRequestUniqueID; }

std::string ActionManager::TakeRequestId() {
  // The first to ask gets the entry's own id, later ones a fresh one, until SendRequest starts
  // over. A repeated entry keeps its id, so the repeat goes out under the same one.
  return RC_current && !std::exchange(isIdTaken, true) ? RC_current->unique_id : Random::Guid();
}

void ActionManager::UseRequestId(const std::string& id) {
  if (RC_current) RC_current->unique_id = id;
}

void ActionManager::SetServerStillWorking(bool isWorking) {
  is_server_501_processing = isWorking;
  if (isWorking) Fail_raw_number = 0;
}

void ActionManager::Free(Frees what) {
  if (what == Frees::Wait || what == Frees::Both) is_request_wait = false;
  if (what == Frees::Resend || what == Frees::Both) is_need_resend = false;
}

double ActionManager::TimeOutInterval() {
  if (_lastRequestsTimes.empty()) return 1;
  // The slower of the last two answers plus a quarter of a second, between 1 and 6: times of 1.2
  // and 2 give 2.25, while 0.3 alone gives 1.
  return std::clamp(std::ranges::max(_lastRequestsTimes) + 0.25, 1.0, kLongestWait);
}

void ActionManager::LastRequestsTime(double seconds) {
  _lastRequestsTimes.push_back(std::min(seconds, kLongestWait));
  if (_lastRequestsTimes.size() > 2) _lastRequestsTimes.erase(_lastRequestsTimes.begin());
}

void ActionManager::RequestFailed(int num) {
  Fail_raw_number += num;
  // The resend flag keeps the entry in the line. The count starts again from zero, so telling
  // takes another three failures.
  if (Fail_raw_number < kFailuresToTell) return;
  is_need_resend = true;
  Fail_raw_number = 0;
  ShowBadConnection();
}

void ActionManager::ShowBadConnection() {
  // Told once for each loss; RequestNotFailed opens it again.
  if (is_request_failed) return;
  is_request_failed = true;
  NetHooks::windows.hideLagMark(true);
  NetHooks::windows.showDialog(
      {.text = Loc::Get("Соединение с сервером было прервано") + ".\n" + Loc::Get("Переподключение"),
       .staysOnTapBeside = true,
       .waiting = true,
       .type = "BadConnection"});
  AudioManager::Play(AudioList::LoginError);
}

void ActionManager::RequestNotFailed() {
  if (!is_request_failed) return;
  is_request_failed = false;
  NetHooks::windows.hideLagMark(false);
  // Another message may have taken the dialog since, and the player has yet to read it.
  if (NetHooks::windows.openDialog() == "BadConnection") NetHooks::windows.hideDialog();
}

void ActionManager::RequestFailedYes() {
  is_request_processing = true;
  Fail_raw_number = 0;
}

void ActionManager::ShowError(const std::string& text) {
  NetHooks::windows.showDialog({.text = text, .closesAfter = 5});
}

void ActionManager::HoldWait() { sent_time = Clock::Real(); }

Task<> ActionManager::HoldUntil(std::function<bool()> isReady) {
  // Each frame then moves sent_time on, so however long isReady takes, it doesn't count as a late
  // answer. The wait itself isn't ended here.
  AwaitAnswer();
  while (!isReady()) {
    HoldWait();
    co_await NextFrame();
  }
}

Ref<ActionManager> ActionManager::Instance() {
  // Before OnCreated has run the component is looked up in the scene; without its object there the
  // result is null.
  if (manager) return manager;
  Ref<Object> place = Scene::Find("StateMachine");
  return place ? place->Get<ActionManager>() : nullptr;
}

void ActionManager::OnCreated() {
  // Only the first one becomes the manager, so there is a single loop over the line.
  if (manager) return;
  manager = this;
  request_pool_static = object().GetOrAdd<RequestPool>();
  ProcessRequest();
}

Routine ActionManager::ProcessRequest() {
  while (true) {
    if (!is_request_processing || is_request_wait || Clock::Real() - V_last_request_time < kBetweenLooks) {
      co_await RealSeconds{0.1};
      continue;
    }
    V_last_request_time = Clock::Real();
    if (List_requests.empty()) {
      // The player is told that the connection is lost: somebody has to notice when it's back.
      if (is_request_failed && !Player::token.empty() && !BaseDataRequest::isRunning)
        RequestClass_add([] { GetRequest<TimerRequest>()->Send(); }, "reconnect");
      co_await NextFrame();
      continue;
    }

    // Raised before sending, because SendRequest takes it down again when there is nothing to wait
    // for.
    is_request_wait = true;
    is_need_resend = false;
    sent_time = Clock::Real();
    RC_current = List_requests.front();
    SendRequest(*RC_current);
    while (is_request_wait && RC_current->Req_number == Request_number) {
      // Two halves of a tenth of a second, with the time-out looked at in between; after each
      // whole round the loop asks whether the wait is over.
      co_await RealSeconds{0.05};
      if (is_request_wait && Clock::Real() - sent_time > TimeOutInterval()) {
        is_request_wait = false;
        Guarded(this, "a late answer", [] { RequestFailed(1); });
      }
      co_await RealSeconds{0.05};
    }

    // What is to be sent again stays in the line, unless its answer comes in this pause.
    if (is_need_resend && IsInLine(RC_current)) co_await RealSeconds{ResendInterval()};
    // Asked anew after the pause, since an answer may have taken the flag down in it.
    if (!is_need_resend && IsInLine(RC_current)) {
      std::erase(List_requests, RC_current);
      Fail_raw_number = 0;
    }
    // Kept for GetLastRequestUniqueID, which falls back to it once RC_current is empty.
    lastRequestUniqueID = RC_current->unique_id;
    RC_current = nullptr;
    is_request_wait = false;
    // What is sent again goes out at once: in between its late answer could still come, and then another one.
    if (!is_need_resend) co_await NextFrame();
  }
}

void ActionManager::SendRequest(RequestClass& entry) {
  Cause::Following deed(entry.cause);
  // Each sending gets a new number, a repeated one too, so the numbers of earlier sendings no
  // longer match.
  entry.Req_number = ++Request_number;
  // What the same tap asks for besides, or an older one still brings about, keeps nothing from the player.
  if (NoteWish(*entry.cause)) ++wishes;
  // Cleared before the sender runs, which may set both.
  isIdTaken = isAnswerAwaited = false;
  const Kind& kind = kKinds[static_cast<std::size_t>(entry.RType)];
  auto fits = [](int needed, std::size_t given) { return needed < 0 || static_cast<std::size_t>(needed) == given; };

  auto sender = Senders().find(entry.RType);
  if (sender == Senders().end()) {
    Log::Write("Неверный формат запроса: {0}", kind.name);
  } else if (!fits(kind.numbers, entry.V_int_params.size()) || !fits(kind.texts, entry.V_str_params.size()) ||
             (entry.RType == RequestTypes::Callback && !entry.V_callback_param)) {
    WrongNumberOfParams(entry.RType);
  } else {
    try {
      sender->second(entry);
      // Other kinds leave the wait on until their answer comes. A callback that awaits none is
      // finished now and goes on to free the line.
      if (entry.RType != RequestTypes::Callback || isAnswerAwaited) return;
    } catch (...) {
      // An exception stops here, so one broken request doesn't end the loop for all later ones.
      ReportError(std::string("the request ") + kind.name + " " + entry.V_callback_filter);
    }
  }
  // Reached by a kind without a sender, by wrong parameters, by a failed sender and by a finished
  // callback: the line moves on at once instead of running into the time-out.
  is_request_wait = false;
}
