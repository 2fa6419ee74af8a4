#pragma once

#include <functional>
#include <set>
#include <string>

#include "base/Json.h"
#include "engine/system/Http.h"

/// One question on its way to the game server. It adds the session to the address, keeps ordinary questions from
/// running over each other, repeats a broken transfer at once, gives up in time, and checks the answer. Request
/// components use it through `Exchange`.
class JSONWWW {
public:
  enum Options {
    None = 0,
    SkipCollisionCheck = 1,
    WithUniqueIdSend = 2,
    ErrorNotReturnNull = 4,
    WithIdOnly = 8,
    Uploads = 16,
    IsWish = 32,
    InOrder = 64  // waits a while for older ones that broke: the latest change has to arrive last
  };
  /// After so many seconds an answer counts as slow.
  static constexpr double kSlow = 3.5;
  using StartTransfer = std::function<HttpTransfer(const std::string& address)>;

  JSONWWW(const std::string& url, StartTransfer start, int options);
  JSONWWW(const JSONWWW&) = delete;
  JSONWWW& operator=(const JSONWWW&) = delete;
  ~JSONWWW() { Dispose(); }

  /// To be asked once a frame: true while the caller must wait.
  bool processing();
  /// The checked answer, or none. Once, after `processing` turned false.
  JSONObject GetResponse();
  void Dispose();
  /// It ended without an answer, and can be put again under the same id.
  bool HasBroken() const { return !downloader || !downloader.error().empty(); }
  void Repeat();
  /// The queue or the player asks for the same again. A slow transfer may hang: another one tries beside it, under the
  /// same id, and the first answer counts.
  void Hurry();
  /// Others have been answered since it was last tried.
  bool HasBrokenAlone() const { return latestAnswer > command_start_current; }

  /// Of the player that a moderator acts as, else the own one.
  static std::string SessionToken();
  /// The address with the session's token and the game's version.
  static std::string UrlFinalizer(std::string url);
  /// Whether an ordinary question would be refused now, because another one has just gone out.
  static bool IsLineTaken();
  /// Seconds that the request which holds the line has taken so far; 0 when none does.
  static double RequestTime();
  /// Seconds since any request was made.
  static double TimeFromLastRequest();
  /// The server answered, with an error that ends the matter.
  bool WasRefused() const { return wasRefused; }

  /// Reads the player block of an answer that hasn't come through `Exchange`, so that no older answer sets it back.
  /// False when there is none, or when a newer answer has told of the player already.
  static bool TakePlayer(const JSONObject& answer, double asked);

  /// What the player is told when the server refuses with that error; empty when there are no words for it.
  static std::string RefusalText(int code);

  /// The server is being looked after: back to the login, from where the player can try again.
  static void ServerServicing();

private:
  static constexpr int kRepetitions = 3;  // of a broken transfer, at once

  void Start();
  void StartAgain();
  void ChooseTransfer();

  /// Does what the server's error means. False when the answer ends here.
  bool React(int code, const JSONObject& answer);
  void TakeEnvelope(const JSONObject& answer);

  std::string token;  // of the session that asked
  std::string currentUrl;
  StartTransfer start;
  HttpTransfer downloader;
  HttpTransfer slower;  // the first one, when another one tries beside it
  int options;
  int id;             // tells apart the questions of a run
  int requestNumber;  // of the queue, when this one was put
  int retry_counter = kRepetitions;
  double asked, command_start_current;  // for the first time, and the latest
  double heldUp = 0;                    // seconds
  bool has_lag = false;
  bool wasRefused = false;
  bool blocksScreen = false;

  static inline int made = 0;
  static inline int command_current = 0;  // the id of the question that holds the line; 0: none
  static inline double command_start_time = 0;
  static inline double V_time_last_request = 0;
  static inline double latestAnswer = 0;  // to any question
  static inline int screenBlocks = 0;
  static inline std::set<int> broken;  // the ids of those `InOrder` that are sent again
};
