/*
 * Turns the command line into the settings of a local game server and keeps it running until
 * SIGINT or SIGTERM. The words are read once, from left to right, into the options, a range of
 * ports and a fault that applies to every answer; after that the situations are listed or Serve
 * takes over. Serve blocks the signals before it makes the server, sets the fault before the
 * server starts, and prints the address once a port has been found. A standard exception that gets
 * as far as main becomes a message and exit status 1.
 */
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <iostream>
#include <string_view>

#include "practice/DataFiles.h"
#include "practice/Server.h"

namespace {

constexpr const char* kUsage =
    "dornvale-practice [--port N|N-M] [--data FOLDER] [--as SITUATION] [--keep FILE] [--test-server]\n"
    "                  [--delay SECONDS] [--error CODE] [--maintenance] [--situations]\n"
    "A small game server for this machine. It prints its address and runs until it is interrupted. With --keep the\n"
    "world is still there when it starts again. --situations lists what --as takes.\n"
    "On a test server, ADDRESS/practice/next?path=/api/main&delay=5 makes the next answer go wrong; it takes path,\n"
    "times (-1: all), delay, drop (before or after the effect), error, timeEnd and status.\n"
    "ADDRESS/practice/none makes all well again.\n";

void ListSituations(const std::string& data) {
  for (const std::string& name : practice::SituationNames(data))
    std::cout << name << ": " << practice::ReadSituation(data, name, 0).GetString("about") << '\n';
}

struct Ports {
  int first = 0, last = 0;
};

// The range 8080-8082 gives up to three tries, and the failure of the last port is thrown on. A
// single 8080 leaves last at 0, so its first failure is final.
std::string StartOnAFreePort(practice::Server& server, Ports ports) {
  for (int port = ports.first;; ++port) {
    try {
      return server.Start(port);
    } catch (const std::runtime_error&) {
      if (port >= ports.last) throw;
    }
  }
}

void Serve(const practice::Options& options, Ports ports, const practice::Fault& always) {
  // Taken by sigwait below, in whichever thread they arrive.
  sigset_t ends;
  sigemptyset(&ends);
  sigaddset(&ends, SIGINT);
  sigaddset(&ends, SIGTERM);
  // Threads inherit this mask from the one that starts them, so it must be set before the server
  // exists. A thread without it would let the signal end the process before the server is
  // destroyed.
  pthread_sigmask(SIG_BLOCK, &ends, nullptr);

  practice::Server server(options);
  if (always.delay > 0 || always.error) server.Next(always);
  std::cout << StartOnAFreePort(server, ports) << std::endl;
  int signal = 0;
  sigwait(&ends, &signal);
}

}  // namespace

int main(int count, char** words) try {
  practice::Options options{.handsOutPlayers = true, .remembersQuestions = false};
  practice::Fault always{.times = -1};
  Ports ports;
  bool listsSituations = false;
  for (int i = 1; i < count; ++i) {
    std::string_view word = words[i];
    // Moves i past the value, so that it isn't read as an option itself. An option at the very end
    // gets an empty text, which leaves the ports as they were and makes a delay 0.
    auto next = [&] { return i + 1 < count ? words[++i] : ""; };
    if (word == "--port") std::sscanf(next(), "%d-%d", &ports.first, &ports.last);
    else if (word == "--data") options.data = next();
    else if (word == "--as") options.situation = next();
    else if (word == "--keep") options.store = next();
    else if (word == "--test-server") options.testServer = true;
    else if (word == "--delay") always.delay = std::atof(next());
    else if (word == "--error") always.error = std::atoi(next());
    else if (word == "--maintenance") always.error = 600;
    else if (word == "--situations") listsSituations = true;
    else {
      std::cout << kUsage;
      return word == "--help" ? 0 : 2;
    }
  }
  if (listsSituations) ListSituations(options.data);
  else Serve(options, ports, always);
} catch (const std::exception& error) {
  std::cerr << "The practice server can't start: " << error.what() << '\n';
  return 1;
}
