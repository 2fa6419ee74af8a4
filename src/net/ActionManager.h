#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Cause.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "net/Exchange.h"
#include "net/RequestPool.h"

/// Puts the game's work with the server in one line. A screen adds an entry, usually a closure with a filter text that
/// calls a request component; one entry at a time is sent and waited for. A second tap on the same button finds its
/// filter in the line and adds nothing.
class ActionManager : public Component {
public:
  enum class RequestTypes : int {
    BaseData,
    SavePlayer,
    MainMenu,
    MainMenu_CardsGet,
    CardData,
    FightPvP,
    FightEnter,
    FightWait,
    FightWaitBot,
    FightWaitJoin,
    FightWaitBotJoin,
    FightBossPreview,
    FightPvP_EnemyMove,
    FightPvP_MyMove,
    FightPvP_Leave,
    FightPvP_Timeout,
    Exploration,
    Collection,
    QuestDaily,
    QuestDailyFinish,
    Admin_MaximizeCards,
    Admin_MinimizeCards,
    Admin_KillAll,
    Admin_CardLevelUp,
    Admin_CardLevelDown,
    Admin_TimeShuffle,
    Callback,
    Other,
  };

  struct RequestClass {
    RequestTypes RType = RequestTypes::Other;
    std::vector<std::int32_t> V_int_params;
    std::vector<std::string> V_str_params;
    bool V_bool_param_1 = false;
    std::function<void()> V_callback_param;
    std::string V_callback_filter;
    bool priority = false;
    bool isChoice = false;  // takes the place of an older one that still waits under its filter
    std::string unique_id;  // stays the same when the entry is sent again
    int Req_number = 0;     // of its latest sending
    Cause::Shared cause;    // the player's deed that it follows from
    double queued = 0;      // when, by the real clock
  };
  using Entry = std::shared_ptr<RequestClass>;
  using Texts = std::vector<std::string>;

  /// What a kind of entry sends. For the `wiring.cpp` of the feature that owns the request.
  static void SendsWith(RequestTypes kind, std::function<void(const RequestClass&)> send);
  static bool CanSend(RequestTypes kind);

  // Adding work; screens say `Queue(...)`, from "net/Queue.h".
  static void RequestClass_add(std::function<void()> action, std::string filter, bool priority = false);
  static void RequestClass_add(RequestTypes kind);
  static void RequestClass_add(RequestTypes kind, bool flag);
  static void RequestClass_add(RequestTypes kind, const char*) = delete;  // it would count as the flag
  static void RequestClass_add(RequestTypes kind, Texts texts);
  static void RequestClass_add(RequestTypes kind, std::int32_t number, Texts texts = {});
  static void RClass_add(RequestClass entry);

  static bool HasRequest(std::string_view filter);
  static bool HasRequest(RequestTypes kind);
  static int RequestsInList() { return static_cast<int>(List_requests.size()); }
  /// It waits for its turn: whatever is answered before is older.
  static bool IsToBeSent(std::string_view filter) { return !IsInFlight(filter) && HasRequest(filter); }
  /// Its question has gone out, and the answer is on its way.
  static bool IsInFlight(std::string_view filter) { return RC_current && RC_current->V_callback_filter == filter; }
  static bool IsIdle() { return List_requests.empty() && !RC_current; }
  /// For the answer to the entry in flight.
  static bool IsWaiting() { return is_request_wait; }
  /// What went out in this sending is still in the line, and repeated from there. Otherwise the queue has let go of it.
  static bool Holds(int sending) { return sending == Request_number && RC_current && IsInLine(RC_current); }
  /// The entry in flight will be sent again when its answer doesn't come.
  static bool WillRepeat() { return is_need_resend; }
  /// Moves on with every sending, and when the answer in flight is no longer wanted.
  static int Sending() { return Request_number; }
  /// The same, but the game's own questions don't count: they keep nothing from the player that was tapped for.
  static int Wishes() { return wishes; }
  static bool IsConnectionLost() { return is_request_failed; }
  /// On the last question, which it had heard before.
  static bool IsServerStillWorking() { return is_server_501_processing; }
  /// Takes entries out of the line; the answer of one in flight will be dropped.
  static void UnActualizeRequest(const Texts& filters);
  static void UnActualizeRequests();

  // For the requests themselves.
  /// The id of the entry in flight, else of the last one.
  static std::string GetLastRequestUniqueID();
  /// None while nothing is.
  static Entry InFlight() { return RC_current; }
  /// The "reqId" of a write. The first one of each sending gets the entry's id, any other one a new id.
  static std::string TakeRequestId();
  /// The work that is being sent has asked the server. Work that doesn't say so frees the queue at once.
  static void AwaitAnswer() { isAnswerAwaited = true; }
  /// The entry in flight repeats one that the server may have heard: it goes under that one's id, and is done only
  /// once.
  static void UseRequestId(const std::string& id);
  /// The entry in flight is sent again until it is answered.
  static void Repeat() { is_need_resend = true; }
  /// Ends the wait for the entry in flight, its repetition, or both.
  static void Free(Frees what);
  /// A question went unanswered: at three the player is told that the connection is lost.
  static void RequestFailed(int num);
  static void RequestNotFailed();
  static void SetServerStillWorking(bool isWorking);
  /// The player wants to try again: the queue runs, and failures count from zero.
  static void RequestFailedYes();
  /// Tells the player that the connection is lost, until the next answer.
  static void ShowBadConnection();
  /// The question of the entry in flight is held up: the wait for its answer begins anew.
  static void HoldWait();
  /// What the entry in flight is to ask waits for this, and the queue for it.
  static Task<> HoldUntil(std::function<bool()> isReady);
  /// A message that goes away by itself.
  static void ShowError(const std::string& text);

  static double TimeOutInterval();
  static void LastRequestsTime(double seconds);
  static double ResendInterval() { return 1.5; }

  /// The request component of a class, built at its first use.
  template <class T>
  static Ref<T> GetRequest() {
    return request_pool_static ? request_pool_static->GetRequest<T>() : nullptr;
  }

  static Ref<ActionManager> Instance();

  /// Versions of what the game may load from outside.
  int versScenes = 1;
  int versSoundBundle = 1;

  void OnCreated() override;

private:
  Routine ProcessRequest();
  static void SendRequest(RequestClass& entry);
  static bool IsInLine(const Entry& entry);
  static void DropAnswer();

  static inline Ref<ActionManager> manager;
  static inline Ref<RequestPool> request_pool_static;
  static inline std::vector<Entry> List_requests;  // the entry in flight stays at the head until it is finished
  static inline Entry RC_current;                  // in flight, or none
  static inline bool is_request_wait = false, is_need_resend = false;
  static inline bool is_request_processing = true;  // false: nothing more goes out
  static inline bool is_request_failed = false, is_server_501_processing = false;
  static inline int Request_number = 0, Fail_raw_number = 0, wishes = 0;
  static inline std::string lastRequestUniqueID;
  static inline bool isIdTaken = false, isAnswerAwaited = false;  // in this sending
  static inline double V_last_request_time = 0;                   // when the line was last looked at
  static inline double sent_time = 0;
  static inline std::vector<double> _lastRequestsTimes;
};
