#include <gmock/gmock.h>
#include <sys/wait.h>

#include <array>
#include <cstdlib>
#include <iostream>
#include <map>
#include <optional>

#include "AutoPlayer.h"

namespace {

constexpr double kSlice = 0.1;  // seconds that a player's time runs ahead of the other's

/// One of the two players, in a process that can be closed and started again.
class Phone {
public:
  Phone(practice::Server& server, unsigned seed, double faults)
      : server(server), token(server.World().NewPlayer("beginner").token), chance(seed), faults(faults) {}
  ~Phone() { Close(); }

  /// A slice of time; what the player reports at its beginning. An opponent is sought only when told so.
  JSONObject Run(double now, bool mayFight) {
    time = now;
    if (!process && now >= asleepUntil) Start();
    if (!process) return {};
    while (true) {
      JSONObject message = pipe->Receive();
      if (!message) {
        ADD_FAILURE() << "the game has crashed";
        Close();
        return {};
      }
      if (message.ContainsKey("address")) {
        Answer(message);
        continue;
      }
      Disturb(message);
      if (process)
        pipe->Send(JSONObject().Add("run", kSlice).Add("asleep", now < asleepUntil).Add("mayFight", mayFight));
      isWaiting = message.GetString("state") == "FightPvPWait_v02";
      return message;
    }
  }

  /// The end that the server saw.
  JSONObject ServersReport() {
    practice::Player& player = *server.World().PlayerByToken(token);
    practice::Referee& fight = *practice::FightOf(player);
    const GameManager& side = fight.Engine(fight.SideOf(player));
    return ReportEnd(side);
  }

  bool isWaiting = false;  // in the arena
  int restarts = 0, pauses = 0, lost = 0;

private:
  void Start() {
    int sockets[2];
    if (socketpair(AF_UNIX, SOCK_STREAM, 0, sockets) != 0) return;
    unsigned seed = chance();
    process = fork();
    if (process == 0) {
      close(sockets[0]);
      AutoPlayer(Pipe(sockets[1]), token, seed).Play();
    }
    close(sockets[1]);
    socket = sockets[0];
    pipe.emplace(socket);
  }

  void Close() {
    if (!process) return;
    shutdown(socket, SHUT_RDWR);  // the game ends at its next word
    close(socket);
    waitpid(process, nullptr, 0);
    process = 0;
  }

  bool Happens(double oneIn) { return faults > 0 && std::uniform_real_distribution(0.0, oneIn)(chance) < faults; }

  void Disturb(const JSONObject& report) {
    if (report.GetString("state") != "FightPvP" || report.ContainsKey("end") || time < asleepUntil) return;
    if (Happens(1500)) {
      ++restarts;
      asleepUntil = time + 3;
      Close();
    } else if (Happens(600)) {
      ++pauses;
      asleepUntil = time + std::uniform_real_distribution(1.0, 20.0)(chance);
    }
  }

  void Answer(const JSONObject& message) {
    std::string address = message.GetString("address");
    std::size_t path = address.find('/', address.find("//") + 2), query = std::min(address.find('?'), address.size());
    practice::Question question{address.substr(path, query - path),
                                practice::ReadFields(address.substr(std::min(query + 1, address.size()))),
                                practice::ReadFields(message.GetString("form"))};
    bool isLost = Happens(50), isLostBefore = isLost && Happens(2);
    std::string text = isLostBefore ? "" : server.Ask(question).text;
    lost += isLost;
    double after = faults > 0 ? std::uniform_real_distribution(0.02, Happens(30) ? 4.0 : 0.4)(chance) : 0.05;
    pipe->Send(
        JSONObject().Add("text", isLost ? "" : text).Add("error", isLost ? "the line broke" : "").Add("after", after));
  }

  practice::Server& server;
  std::string token;
  std::minstd_rand chance;
  double faults;  // 0: all goes well
  double time = 0, asleepUntil = 0;
  pid_t process = 0;
  int socket = -1;
  std::optional<Pipe> pipe;
};

struct Outcome {
  int fights = 0, seenByBoth = 0;
  int restarts = 0, pauses = 0, lost = 0;
};

/// The same end from the other side of the table.
std::string Mirrored(const JSONObject& end) {
  return JSONObject()
      .Add("victory", !end.GetBoolean("victory") && !end.GetBoolean("draw"))
      .Add("draw", end.Get("draw"))
      .Add("my", end.Get("enemy"))
      .Add("enemy", end.Get("my"))
      .ToString();
}

/// Two games play each other until so many fights are over. Both must see the end that the server saw.
Outcome PlayFights(int count, unsigned seed, double faults) {
  constexpr double kStuck = 1500;  // seconds
  double now = 1'700'000'000, lastEnd = 0;
  practice::Server server({.seed = seed, .clock = [&] { return now; }});
  std::array<Phone, 2> phones{Phone(server, seed * 2 + 1, faults), Phone(server, seed * 2 + 2, faults)};
  std::map<std::string, JSONObject> ends;
  Outcome outcome;

  // The last end gets some time to reach both.
  for (double time = 0; outcome.fights < count || time < lastEnd + 60; time += kSlice) {
    now += kSlice;
    bool mayFight = outcome.fights < count && phones[0].isWaiting && phones[1].isWaiting;
    for (Phone& phone : phones) {
      JSONObject report = phone.Run(time, mayFight);
      if (time - lastEnd > kStuck) {
        ADD_FAILURE() << "stuck after " << outcome.fights << " fights: " << report.ToString();
        if (&phone == &phones.back()) return outcome;
      }
      JSONObject end = report.GetObject("end");
      if (!end) continue;
      lastEnd = time;
      std::string id = report.GetString("fight");
      EXPECT_EQ(end.ToString(), phone.ServersReport().ToString()) << id;
      auto [other, isFirst] = ends.try_emplace(id, end);
      if (!isFirst) EXPECT_EQ(end.ToString(), Mirrored(other->second)) << id;
      ++(isFirst ? outcome.fights : outcome.seenByBoth);
    }
  }
  for (const Phone& phone : phones) {
    outcome.restarts += phone.restarts;
    outcome.pauses += phone.pauses;
    outcome.lost += phone.lost;
  }
  return outcome;
}

}  // namespace

/// FIGHTS=200 plays as many, SEED=2 others.
TEST(TwoClients, SeeTheSameEndWhateverHappensOnTheWay) {
  const char* fights = std::getenv("FIGHTS");
  const char* seed = std::getenv("SEED");
  Outcome outcome = PlayFights(fights ? std::atoi(fights) : 2, seed ? std::atoi(seed) : 1, 1);
  std::cout << outcome.fights << " fights, " << outcome.seenByBoth << " seen by both, " << outcome.restarts
            << " restarts, " << outcome.pauses << " pauses, " << outcome.lost << " lost answers\n";
  EXPECT_GE(outcome.seenByBoth + outcome.restarts, outcome.fights);  // a closed game may miss an end
}
