/*
 * Runs questions beside the queue, repeating them when the line fails. AskInBackground makes a
 * QueueWWW and calls processing() once a frame until it returns false, then reads the error or the
 * text. The static map `downloaders` holds the latest registration of each key; its numbers decide
 * whose turn it is, and losing the registration ends the repeats. A question gives up its place on
 * success or when it is destroyed.
 */
#include "net/QueueWWW.h"

#include <utility>

#include "base/Random.h"
#include "engine/scene/Clock.h"
#include "net/Exchange.h"
#include "net/JSONWWW.h"
#include "net/NetHelper.h"
#include "net/ReadPart.h"

namespace {

constexpr double kSameKeyAgain = 5;  // seconds until a key may be queued again
constexpr double kForgotten = 20;    // ... until a question no longer holds up the others
// These come on top of the first try, so one question makes at most eleven downloads.
constexpr int kRestarts = 10;

}  // namespace

Task<BackgroundAnswer> AskInBackground(std::string key, std::string address, std::optional<HttpForm> form) {
  if (form) NoteChange(address);
  auto question = QueueWWW::GetInstance(std::move(key), std::move(address), std::move(form));
  // A refused question has an empty `error` too, so callers must look at `wasSent` first.
  if (!question) co_return BackgroundAnswer{.wasSent = false};
  // Taken before the wait for a turn, so `asked` may be well before the download starts.
  const double asked = Clock::Real();
  while (question->processing()) co_await NextFrame();
  BackgroundAnswer answer{.error = question->error(), .asked = asked};
  // Unreadable text leaves `json` none while `error` stays empty.
  if (answer.error.empty()) answer.json = ReadAnswer(question->text());
  co_return answer;
}

Task<BackgroundAnswer> WriteInBackground(std::string key, const std::string& address, std::optional<HttpForm> form) {
  // The id becomes part of the address before the question is made, so repeats send the same one.
  return AskInBackground(std::move(key), NetHelper::AddGetParam(address, "reqId", Random::Guid()), std::move(form));
}

std::optional<QueueWWW> QueueWWW::GetInstance(std::string key, std::string url, std::optional<HttpForm> form) {
  if (!CanBeQueued(key)) return std::nullopt;
  return QueueWWW(std::move(key), std::move(url), std::move(form));
}

bool QueueWWW::CanBeQueued(const std::string& key) {
  auto same = downloaders.find(key);
  // A finished question has left the map, so its key is free again before the five seconds are
  // over.
  return same == downloaders.end() || Clock::Real() - same->second.time > kSameKeyAgain;
}

QueueWWW::QueueWWW(std::string key, std::string url, std::optional<HttpForm> form)
    : url(JSONWWW::UrlFinalizer(std::move(url))),
      form(std::move(form)),
      key(std::move(key)),
      start{Clock::Real(), ++made},
      try_counter(kRestarts) {
  // The parameter `key` has been moved from by now; the member holds the text.
  if (!this->key.empty()) downloaders[this->key] = start;
}

// The source gives up its key and transfer, so its destructor can't remove the registration that
// this object goes on using.
QueueWWW::QueueWWW(QueueWWW&& other) noexcept
    : url(std::move(other.url)),
      form(std::move(other.form)),
      key(std::exchange(other.key, "")),
      downloader(std::exchange(other.downloader, {})),
      start(other.start),
      restart_download(other.restart_download),
      restart_time(other.restart_time),
      try_counter(other.try_counter),
      failures(other.failures) {}

void QueueWWW::Dispose() {
  downloader.Release();
  // A newer question under this key keeps its place.
  if (IsRegistered()) downloaders.erase(key);
}

double QueueWWW::Age() const { return Clock::Real() - start.time; }

bool QueueWWW::IsRegistered() const {
  auto mine = downloaders.find(key);
  return mine != downloaders.end() && mine->second.number == start.number;
}

bool QueueWWW::IsReadyToDownload() {
  if (key.empty()) return true;
  // Without this, a question that is never finished would block the later ones. It can also drop
  // this question's own entry, which then leaves it a single try.
  std::erase_if(downloaders, [](const auto& entry) { return Clock::Real() - entry.second.time > kForgotten; });
  // Number 7 waits while number 5 is registered under another key, but not for number 8.
  for (const auto& [other, registration] : downloaders)
    if (other != key && registration.number < start.number) return false;
  // A newer question took the key over: this one has a single try.
  if (!IsRegistered()) try_counter = 0;
  return true;
}

void QueueWWW::Start() { downloader = form ? HttpTransfer::Post(url, *form) : HttpTransfer::Get(url); }

bool QueueWWW::processing() {
  if (!downloader && !restart_download && IsReadyToDownload()) Start();
  if (restart_download) {
    // Without its registration a question isn't repeated. It ends with the error of its last try,
    // and keyless ones come here after their first failure.
    if (!IsRegistered()) {
      try_counter = 0;
      restart_download = false;
      return false;
    }
    if (Clock::Real() < restart_time) return true;
    restart_download = false;
    --try_counter;
    Start();
  }
  if (!downloader || !downloader.isDone()) return true;

  if (downloader.error().empty()) {
    if (IsRegistered()) downloaders.erase(key);
    return false;
  }
  ++failures;
  if (try_counter == 0) return false;
  restart_download = true;
  // The pause grows by half a second: none after the first failure, 0.5 after the second, 4.5
  // after the tenth.
  restart_time = Clock::Real() + (kRestarts - try_counter) * 0.5;
  return true;
}

std::string QueueWWW::error() const {
  // With no transfer there is still a text, so the caller doesn't take this for success.
  return downloader ? downloader.error() : "Загрузка не была произведена по неизвестной причине";
}
