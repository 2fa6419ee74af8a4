/*
 * Checks the server over real HTTP connections and, where the network does not matter, through
 * direct calls to Answer. Start opens it and returns the address for the clients, Asked lists the
 * requests it took, and Next lines up faults for requests to come. The tests deal with lost
 * answers, idle and slow connections, bodies over the limit and purchases made at the same time.
 */
#include "practice/Server.h"

#include <gtest/gtest.h>

#include <httplib.h>

#include <atomic>
#include <thread>

#include "Visitor.h"
#include "base/Json.h"
#include "practice/Game.h"

using namespace practice;

namespace {

// Asks in process, so it also works for a server that was never started.
std::string NewToken(Server& server) {
  return JSONObject::Parse(server.Answer("/api/auth/trackInstall")).GetString("token");
}

// An answer without an error field counts as 0, which the tests take for success.
int ErrorOf(const std::string& answer) { return JSONObject::Parse(answer).GetInt("error"); }

}  // namespace

TEST(PracticeServer, AnswersOverHttpWhatItAnswersInProcess) {
  Server server;
  httplib::Client client(server.Start());
  std::string token = NewToken(server);
  auto answer = client.Post("/api/profile/changeLanguage?token=" + token, httplib::Params{{"language", "RU"}});
  ASSERT_TRUE(answer);
  EXPECT_EQ(JSONObject::Parse(answer->body).GetObject("user").GetString("language"), "RU");
  // The token went in the address and the language in the body; form must hold the body's field
  // alone.
  EXPECT_EQ(server.Asked().back().form, (Fields{{"language", "RU"}}));
}

TEST(PracticeServer, RefusesAnUnknownTokenAndAnUnknownAddress) {
  Server server;
  EXPECT_EQ(ErrorOf(server.Answer("/api/main", {{"token", "stranger"}})), 400);
  EXPECT_EQ(ErrorOf(server.Answer("/api/nowhere", {{"token", NewToken(server)}})), 407);
}

TEST(PracticeServer, TheSameRequestTakesEffectOnceThoughItsAnswerWasLost) {
  Server server;
  httplib::Client client(server.Start());
  Player& player = server.World().NewPlayer();
  player.gold = 250;
  // With a free change left the renaming would cost nothing, and a second effect would not show in
  // the gold.
  player.canChangeNameFree = false;
  // The request is carried out, but its answer never arrives, so the client cannot know whether it
  // counted. It pays 100 of the 250 gold; the repeat with the same reqId must get the answer and
  // leave 150.
  server.Next({.drop = Fault::Drop::AfterEffect});

  std::string address = "/api/profile/changeName?reqId=tap-1&token=" + player.token;
  EXPECT_FALSE(client.Post(address, httplib::Params{{"name", "Ольха"}}));
  EXPECT_EQ(player.gold, 150);
  auto again = client.Post(address, httplib::Params{{"name", "Ольха"}});
  ASSERT_TRUE(again);
  EXPECT_EQ(JSONObject::Parse(again->body).GetObject("user").GetString("name"), "Ольха");
  EXPECT_EQ(player.gold, 150);
}

TEST(PracticeServer, FaultsBefallWhatTheyAreMeantFor) {
  Server server;
  httplib::Client client(server.Start());
  std::string token = NewToken(server);
  std::string main = "/api/main?token=" + token;

  // A fault with a path waits for that path, though it was set first. The others are spent by one
  // request each in the order they were set: dropped, 503, delayed. The one with times = -1 comes
  // last and stays until NoFaults.
  server.Next({.path = "/api/auth/social", .error = 501});
  server.Next({.drop = Fault::Drop::BeforeEffect});
  server.Next({.status = 503});
  server.Next({.delay = 0.2});
  server.Next({.times = -1, .error = 600});

  EXPECT_FALSE(client.Get(main));
  EXPECT_EQ(client.Get(main)->status, 503);
  auto start = std::chrono::steady_clock::now();
  EXPECT_EQ(ErrorOf(client.Get(main)->body), 0);
  // Ten milliseconds less than the delay that was set, as a margin for the measuring.
  EXPECT_GE(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(190));
  EXPECT_EQ(ErrorOf(client.Get("/api/auth/social?token=" + token)->body), 501);
  for (int i = 0; i < 3; ++i) EXPECT_EQ(ErrorOf(client.Get(main)->body), 600);
  server.NoFaults();
  EXPECT_EQ(ErrorOf(client.Get(main)->body), 0);
}

TEST(PracticeServer, AnswersThoughManyConnectionsSayNothing) {
  Server server;
  std::string url = server.Start();
  // The port follows the last colon; the first one belongs to the scheme.
  int port = std::stoi(url.substr(url.rfind(':') + 1));
  sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
  // Sixty connections that are opened and never send a byte. If each of them held a thread of a
  // limited pool, the request below would find none free.
  std::vector<int> idle(60);
  for (int& line : idle) {
    line = socket(AF_INET, SOCK_STREAM, 0);
    ASSERT_EQ(connect(line, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
  }
  httplib::Client client(url);
  client.set_read_timeout(20);
  EXPECT_TRUE(client.Get("/api/main"));
  for (int line : idle) close(line);
}

TEST(PracticeServer, HearsASlowPhoneOutWhileOthersComeAndGo) {
  Server server;
  std::string url = server.Start();
  std::atomic<bool> isDone = false;
  // A new client each time means a new connection each time, opened and closed while the slow
  // request is still under way.
  std::thread others([&] {
    while (!isDone) httplib::Client(url).Get("/api/main");
  });
  constexpr std::size_t kLength = 100;
  // Sends one byte every 10 ms, so the body of 100 bytes takes at least a second.
  auto slowly = [](std::size_t, std::size_t, httplib::DataSink& sink) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    return sink.write("x", 1);
  };
  EXPECT_TRUE(httplib::Client(url).Post("/api/log/client", kLength, slowly, "text/plain"));
  // Has to be set before join, or the other thread would never end.
  isDone = true;
  others.join();
}

TEST(PracticeServer, TakesFilesButNoBodyBeyondItsLimits) {
  Server server;
  httplib::Client client(server.Start());
  httplib::MultipartFormDataItems parts = {{"msg", "Look"}, {"files", "\x89one", "a.png"}, {"files", "two", "b.png"}};
  ASSERT_EQ(ErrorOf(client.Post("/api/log/client", parts)->body), 0);
  Question sent = server.Asked().back();
  EXPECT_EQ(sent.form, (Fields{{"msg", "Look"}}));
  ASSERT_EQ(sent.files.size(), 2u);
  // The first byte, 0x89, is not valid UTF-8 by itself, so this also shows that file contents
  // arrive unchanged.
  EXPECT_EQ(sent.files[0].name + sent.files[0].content, "a.png\x89one");

  // The sizes are in MiB: 9 for plain text and 102 for a multipart body.
  for (auto [megabytes, type] : {std::pair(9, "text/plain"), {102, "multipart/form-data; boundary=x"}}) {
    auto answer = client.Post("/api/log/client", std::string(megabytes << 20, 'x'), type);
    if (answer) EXPECT_EQ(answer->status, 413);  // else the line was closed while it still sent
  }
  // Just the first request is listed; the bodies that were too large never got that far.
  EXPECT_EQ(server.Asked().size(), 1u);
}

TEST(PracticeServer, CountsWhatSeveralPhonesBuyAtTheSameMoment) {
  constexpr int kPhones = 4, kPacks = 50, kPrice = 40;
  Server server({.situation = "veteran", .clock = StandingClock});
  Visitor hero(server);
  // Far more than the 4 * 50 * 40 = 8000 that will be spent, so no purchase is refused for lack of
  // gold. The requests carry no reqId, so each one counts, and an update lost between threads
  // would leave too much gold.
  const int gold = hero.Self().gold = 1'000'000;
  server.World().KeepChanges();
  std::vector<std::thread> phones;
  for (int phone = 0; phone < kPhones; ++phone)
    phones.emplace_back([&] {
      for (int pack = 0; pack < kPacks; ++pack) hero.Ask("/api/shop/buyKeys", {{"packId", "1"}});
    });
  for (std::thread& phone : phones) phone.join();
  EXPECT_EQ(hero.Self().gold, gold - kPhones * kPacks * kPrice);
}
