#include <csignal>
#include <cstdlib>
#include <cstring>
#include <iostream>
#include <thread>

#include "practice/Game.h"
#include "practice/Server.h"

namespace {

constexpr const char* kUsage =
    "dornvale-practice [--port N] [--data FOLDER] [--player FILE] [--keep FILE] [--delay SECONDS] [--error CODE]\n"
    "                  [--maintenance]\n"
    "A small game server for this machine. It prints its address and runs until it is interrupted. With --keep the\n"
    "players are still there when it starts again.\n"
    "While it runs, ADDRESS/practice/next?path=/api/main&delay=5 makes the next answer go wrong; it takes path,\n"
    "times (-1: all), delay, drop (before or after the effect), error, timeEnd and status.\n"
    "ADDRESS/practice/none makes all well again.\n";

}  // namespace

int main(int count, char** words) {
  int port = 0;
  std::string data = "practice/data", player = "player", keep;
  Fault always{.times = -1};
  for (int i = 1; i < count; ++i) {
    auto is = [&](const char* word) { return !std::strcmp(words[i], word); };
    auto next = [&] { return i + 1 < count ? words[++i] : ""; };
    if (is("--port")) port = std::atoi(next());
    else if (is("--data")) data = next();
    else if (is("--player")) player = next();
    else if (is("--keep")) keep = next();
    else if (is("--delay")) always.delay = std::atof(next());
    else if (is("--error")) always.error = std::atoi(next());
    else if (is("--maintenance")) always.error = 600;
    else {
      std::cout << kUsage;
      return is("--help") ? 0 : 2;
    }
  }

  // Taken by sigwait below, in whichever thread they arrive.
  sigset_t ends;
  sigemptyset(&ends);
  sigaddset(&ends, SIGINT);
  sigaddset(&ends, SIGTERM);
  pthread_sigmask(SIG_BLOCK, &ends, nullptr);

  PracticeServer server(data);
  server.Game().newPlayers = player;
  if (!keep.empty()) server.Game().KeepPlayersIn(keep);
  if (always.delay > 0 || always.error) server.Next(always);
  std::cout << server.Start(port) << std::endl;
  int signal = 0;
  sigwait(&ends, &signal);
  server.Stop();
}
