#pragma once

#include <optional>
#include <string>
#include <unordered_map>

#include "base/Json.h"
#include "engine/scene/Routine.h"
#include "engine/system/Http.h"

/// What a background question brought back.
struct BackgroundAnswer {
  bool wasSent = true;                   // false: the same question is on its way already
  std::string error;                     // of the line; empty when there is an answer
  JSONObject json = JSONObject::None();  // none when the text is no object
  double asked = 0;                      // by the real clock
};

/// A question beside the queue, for what must not wait there and must survive short trouble on the line. Questions with
/// a key go one after the other, each repeated up to ten times; one with an empty key goes at once and alone. Nobody
/// checks the answer for errors: the caller does.
Task<BackgroundAnswer> AskInBackground(std::string key, std::string address, std::optional<HttpForm> form = {});
/// The same for what costs, gives or posts something: all its tries carry one "reqId".
Task<BackgroundAnswer> WriteInBackground(std::string key, const std::string& address,
                                         std::optional<HttpForm> form = {});

/// One such question, looked at once a frame: `while (question->processing()) co_await NextFrame();`
class QueueWWW {
public:
  /// None when the key was queued less than five seconds ago and is not done.
  static std::optional<QueueWWW> GetInstance(std::string key, std::string url, std::optional<HttpForm> form = {});
  static bool CanBeQueued(const std::string& key);
  static int DownloadInQueue() { return static_cast<int>(downloaders.size()); }

  QueueWWW(QueueWWW&&) noexcept;
  QueueWWW& operator=(QueueWWW&&) = delete;
  ~QueueWWW() { Dispose(); }

  bool processing();
  std::string error() const;
  const std::string& text() const { return downloader.text(); }
  void Dispose();

  /// Seconds since it was made, and how often the line broke since.
  double Age() const;
  int Failures() const { return failures; }

private:
  struct Registration {
    double time = 0;
    int number = 0;  // tells apart those of one moment
  };

  QueueWWW(std::string key, std::string url, std::optional<HttpForm> form);
  bool IsReadyToDownload();
  bool IsRegistered() const;
  void Start();

  std::string url;
  std::optional<HttpForm> form;
  std::string key;
  HttpTransfer downloader;
  Registration start;
  bool restart_download = false;
  double restart_time = 0;
  int try_counter = 10;
  int failures = 0;

  static inline std::unordered_map<std::string, Registration> downloaders;
  static inline int made = 0;
};
