#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/system/Http.h"
#include "practice/Options.h"
#include "practice/Question.h"

namespace practice {
class Server;
struct Reply;
}  // namespace practice

/// The game's line to its server, without a network: it notes what is asked, answers from a test's script or else from
/// a practice server on the game's clock, and goes wrong on demand. A request that neither knows is a problem.
class TestServer {
public:
  using Question = practice::Question;
  static constexpr const char* kAddress = "http://game.test";

  TestServer();
  ~TestServer();

  // What was asked, the oldest first.
  std::vector<std::string> asked;   // "/api/chat"
  std::vector<Question> questions;  // the same with all that was sent
  int TimesAsked(std::string_view path) const;
  /// A problem when there was none.
  Question LastAsked(std::string_view path) const;

  // A script, which goes before the practice server.
  /// Says this to every request to a path from now on; `Next` only to the next one, and several wait in a row.
  void Answer(const std::string& path, std::string json) { standing[path] = std::move(json); }
  void Next(const std::string& path, std::string json) { waiting[path].push_back({.script = std::move(json)}); }

  // What goes wrong. The game repeats a broken transfer three times, so it takes four losses until it gives up.
  /// What happens to one request.
  struct Trouble {
    bool isRequestLost = false;  // the server never hears of it
    bool isAnswerLost = false;   // the server has done it
    int refusal = 0;             // an error code in place of the operation
    double delay = 0;            // seconds
    std::string script;
  };
  void LoseNextRequest(const std::string& path, int times = 1) { Befall(path, {.isRequestLost = true}, times); }
  void LoseNextAnswer(const std::string& path, int times = 1) { Befall(path, {.isAnswerLost = true}, times); }
  void RefuseNext(const std::string& path, int error, int times = 1) { Befall(path, {.refusal = error}, times); }
  void DelayNext(const std::string& path, double seconds) { Befall(path, {.delay = seconds}, 1); }
  bool isLineCut = false;
  double delay = 0;  // seconds that every answer takes
  /// Decides about every request for which nothing else waits.
  std::function<Trouble(const Question&)> trouble;

  /// The first call puts a practice server behind the answers; it is seeded and runs on the game's clock.
  practice::Server& Practice(practice::Options options = {});
  /// Asks the practice server past the game's line.
  practice::Reply AskDirectly(const Question& question, int refusal = 0);

  /// A copy of this server in another process writes down what it is asked; the original then catches up with it.
  void BeginRecord() { record = std::make_unique<std::vector<std::string>>(); }
  std::vector<std::string> EndRecord();
  void CatchUp(const std::vector<std::string>& record);

private:
  void Befall(const std::string& path, const Trouble& what, int times);
  HttpStandIn::Reply Transfer(const HttpStandIn::Question& sent);
  void Note(const Question& question);
  Trouble TroubleFor(const Question& question);

  std::map<std::string, std::string> standing;
  std::map<std::string, std::deque<Trouble>> waiting;
  std::unique_ptr<practice::Server> behind;
  std::unique_ptr<std::vector<std::string>> record;
};
