#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "practice/Options.h"
#include "practice/Question.h"

namespace practice {

class Answering;
class Game;
class Http;

/// Something that goes wrong on the way to the server or back, so that it can be tried.
struct Fault {
  enum class Drop { None, BeforeEffect, AfterEffect };

  std::string path;        // only questions to this address, "/api/main"; empty: any
  int times = 1;           // how many questions it befalls; -1: all from now on
  double delay = 0;        // seconds until the answer goes out
  Drop drop = Drop::None;  // the line breaks, before or after the operation took effect
  int error = 0;           // refused with this code: 501 still working, 600 maintenance, 400 unknown token ...
  int timeEnd = 0;         // with 601: seconds until maintenance begins
  int status = 200;        // HTTP status; from 400 on there is no game answer
};

/// What a client gets to see. A dropped answer has no text.
struct Reply {
  std::string text;
  int status = 200;
  bool dropped = false;
  double delay = 0;
  bool unknownPath = false;  // no area has this operation
  std::string failure;       // what went wrong in the server itself
};

/// A small game server for one machine: the game can be started, played and tested anywhere. Tests and benchmarks
/// start one in their own process, or ask it without a socket. practice/README.md tells how it is built.
class Server {
public:
  explicit Server(Options options = {});
  ~Server();

  /// Answers over HTTP on this machine only; port 0 takes a free one. Gives the address.
  const std::string& Start(int port = 0);
  void Stop();
  /// "http://127.0.0.1:40123"; empty while it doesn't answer over HTTP.
  const std::string& Address() const { return address; }

  /// The way without a socket: the answer at once, whatever delay a fault asks for.
  Reply Ask(const Question& question);
  std::string Answer(std::string_view path, Fields query = {}, Fields form = {});

  /// The token of a player that the situation names; empty when there is none.
  std::string Token(const std::string& role = "hero");
  /// Lets so much of the world's time pass. Running fights don't notice.
  void Shift(std::int64_t seconds);
  /// The state behind the answers. Not while a client is asking.
  Game& World() { return *game; }

  /// The fault befalls the next questions that fit; several wait in a row. While the server runs by itself, it takes
  /// them at "/practice/next?path=/api/main&drop=after", and forgets them at "/practice/none".
  void Next(Fault fault);
  void NoFaults();

  /// All questions so far, the oldest first.
  std::vector<Question> Asked() const;

private:
  Reply AskAboutFaults(const Question& question);
  Fault TakeFault(const Question& question);

  std::unique_ptr<Game> game;
  std::unique_ptr<Answering> answering;
  std::unique_ptr<Http> http;
  std::string address;

  mutable std::mutex mutex;  // the game, the faults and the questions: one question at a time
  std::vector<Fault> faults;
  std::vector<Question> asked;
};

}  // namespace practice
