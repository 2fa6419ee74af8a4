#include "net/JSONWWW.h"

#include <algorithm>
#include <utility>

#include "data/Conf.h"
#include "data/Player.h"
#include "data/ServerError.h"
#include "engine/scene/Clock.h"
#include "engine/system/Console.h"
#include "net/ActionManager.h"
#include "net/Hooks.h"
#include "net/NetHelper.h"
#include "net/ReadPart.h"
#include "shell/Log.h"

namespace {

constexpr double kTimeout = 6;  // a quarter of it keeps ordinary questions apart
constexpr double kLongestQuestion = 20;
constexpr double kLongestHoldUp = 12;  // by older ones, while the line works

}  // namespace

JSONWWW::JSONWWW(const std::string& url, StartTransfer start, int options)
    : token(SessionToken()),
      currentUrl(UrlFinalizer(url)),
      start(std::move(start)),
      options(options),
      id(++made),
      requestNumber(ActionManager::Sending()),
      asked(Clock::Real()),
      command_start_current(asked) {
  V_time_last_request = command_start_current;
  if (options & (WithUniqueIdSend | WithIdOnly))
    currentUrl = NetHelper::AddGetParam(currentUrl, "reqId", ActionManager::TakeRequestId());
  if (options & WithUniqueIdSend) {
    blocksScreen = true;
    if (++screenBlocks == 1) NetHooks::windows.blockScreen(true);
    ActionManager::Repeat();
  }
  if (!(options & SkipCollisionCheck)) {
    if (IsLineTaken()) return;
    command_current = id;
    command_start_time = command_start_current;
  }
  Start();
}

void JSONWWW::Start() {
  bool mustWait = (options & InOrder) && !broken.empty() && *broken.begin() < id && heldUp < kLongestHoldUp;
  downloader = mustWait ? HttpTransfer() : start(currentUrl);
}

void JSONWWW::StartAgain() {
  if (options & InOrder) broken.insert(id);
  Start();
}

void JSONWWW::Hurry() {
  requestNumber = ActionManager::Sending();
  bool isSlow = Clock::Real() - command_start_current > kSlow;
  if (isSlow && !downloader.isDone() && !slower && !(options & Uploads))
    slower = std::exchange(downloader, start(currentUrl));
}

/// Once one of two transfers has ended, the other one is needed only when that was no answer.
void JSONWWW::ChooseTransfer() {
  if (!slower || !(slower.isDone() || downloader.isDone())) return;
  auto hasAnswer = [](const HttpTransfer& transfer) {
    return transfer.isDone() && transfer.error().empty() &&
           ReadAnswer(transfer.text()).GetInt("error") != ServerError::StillWorking;
  };
  if (!hasAnswer(downloader) && (hasAnswer(slower) || downloader.isDone())) std::swap(downloader, slower);
  NetHelper::DisposeInBackground(slower);
}

void JSONWWW::Dispose() {
  broken.erase(id);
  downloader.Release();
  slower.Release();
  if (!blocksScreen) return;
  blocksScreen = false;
  if (--screenBlocks == 0) NetHooks::windows.blockScreen(false);
}

std::string JSONWWW::SessionToken() {
  const auto& other = Player::TempUser();
  return other && !other->token.empty() ? other->token : Player::token;
}

std::string JSONWWW::UrlFinalizer(std::string url) {
  std::string token = SessionToken();
  if (!token.empty()) url = NetHelper::AddGetParam(url, "token", PercentEncode(token));
  if (token != Player::token) url = NetHelper::AddGetParam(url, "adminToken", PercentEncode(Player::token));
  url = NetHelper::AddGetParam(url, "v", Conf::BaseVersion());
  return NetHelper::AddGetParam(url, "build", Conf::Build());
}

void JSONWWW::Repeat() {
  command_start_current = Clock::Real();
  retry_counter = kRepetitions;
  StartAgain();
}

bool JSONWWW::IsLineTaken() { return command_current != 0 && Clock::Real() - command_start_time <= kTimeout / 4; }

double JSONWWW::RequestTime() { return command_current != 0 ? Clock::Real() - command_start_time : 0; }

double JSONWWW::TimeFromLastRequest() { return Clock::Real() - V_time_last_request; }

bool JSONWWW::processing() {
  if (!downloader && (options & InOrder)) {
    if (!ActionManager::IsConnectionLost()) heldUp += Clock::Delta();
    command_start_current = Clock::Real();
    Start();
    return true;
  }
  if (!downloader) {
    Console::Log("downloader стал нулевым");
    return false;
  }
  ChooseTransfer();
  double now = Clock::Real();
  if (now - command_start_current > kSlow) {
    NetHooks::windows.slowAnswer(!has_lag);
    has_lag = true;
  }

  // The answer to a write or a wish is waited for also when another question has taken the line.
  bool isBeside = options & (SkipCollisionCheck | WithIdOnly | WithUniqueIdSend | IsWish);
  bool isSuperseded = !isBeside && command_current != id;
  // Whoever runs beside another question has time from the later beginning of the two.
  bool isLate =
      now - (isBeside ? std::max(command_start_time, command_start_current) : command_start_time) > kLongestQuestion;

  if (!isSuperseded && downloader.isDone() && !NetHooks::windows.failingRequests()) {
    // An answer that came while the phone slept is as good as any.
    if (downloader.error().empty()) {
      latestAnswer = now;
      if (downloader.text().empty()) Log::WriteToScreen("ОШИБКА - ответ сервера не содержит никакой информации");
      if (command_current == id) command_current = 0;
      return false;
    }
    if (!isLate) {
      if (retry_counter == 0) {
        // It says nothing of another entry that is in flight now.
        if (ActionManager::Holds(requestNumber)) ActionManager::RequestFailed(10);
        else ActionManager::ShowBadConnection();
        return false;
      }
      --retry_counter;
      StartAgain();
      return true;
    }
  }
  // Pictures take as long as they take: the transfer itself ends when nothing moves any more.
  bool isUploading = (options & Uploads) && !downloader.isDone();
  if (!isSuperseded && isUploading) ActionManager::HoldWait();
  if (!isSuperseded && (!isLate || isUploading)) return true;
  NetHelper::DisposeInBackground(downloader);
  return false;
}
