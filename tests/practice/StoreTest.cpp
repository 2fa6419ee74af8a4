/*
 * Checks that the world kept in an SQLite file outlives restarts, killed processes, full disks,
 * clock changes and damage to the file. Payments are the measure: each costs a fixed sum and
 * carries a numbered request id, so the missing gold tells how many counted. For the kills a child
 * process runs the server and reports through shared memory, while the parent waits for its end. A
 * store serves one server at a time, so the tests destroy one before they open the next.
 */
#include "practice/Store.h"

#include <gmock/gmock.h>
#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <filesystem>
#include <fstream>

#include "Visitor.h"

using namespace practice;
namespace fs = std::filesystem;

namespace {

constexpr int kGold = 10'000'000, kNamePrice = 100;

struct PracticeStore : testing::Test {
  std::string folder = testing::TempDir() + "practice-XXXXXX";
  Options options{.situation = "veteran", .seed = 1, .clock = StandingClock};

  // mkdtemp writes the final name into folder itself, which the destructor then uses to remove it.
  PracticeStore() { options.store = mkdtemp(folder.data()) + std::string("/world.sqlite"); }
  ~PracticeStore() { fs::remove_all(folder); }

  /// All rows can still be read afterwards.
  void DamageIndex() {
    constexpr int kPage = 4096;
    // Opened for reading as well as writing, since writing alone would empty the file first.
    std::fstream file(options.store, std::ios::in | std::ios::out | std::ios::binary);
    file.seekp(2 * kPage);  // after the schema and the table's root
    file.write(std::string(kPage, '\0').data(), kPage);
  }

  void MakeRich() {
    Server server(options);
    Visitor player(server);
    player.Self().gold = kGold;
    // The gold was set by hand; the request after it gets the change into the store.
    player.User();
  }
};

/// A paid request, the same each time for the same number. False when it is refused.
bool Rename(Server& server, int number) {
  std::string text = std::to_string(number);
  Reply reply =
      server.Ask({"/api/profile/changeName", {{"token", server.Token()}, {"reqId", text}}, {{"name", "Name " + text}}});
  return !JSONObject::Parse(reply.text).ContainsKey("error");
}

// Counts payments by the gold that is gone: 300 less means 3.
int Paid(Server& server) { return (kGold - server.World().Hero().gold) / kNamePrice; }

/// While it lives, no file of this process grows beyond that size.
struct FullDisk {
  rlimit before;

  explicit FullDisk(rlim_t bytes, void (*whenFull)(int) = SIG_IGN) {
    // A write beyond the limit raises SIGXFSZ. By default that kills the process in the middle of
    // its work; when ignored, the write fails with an error, as on a full disk.
    std::signal(SIGXFSZ, whenFull);
    getrlimit(RLIMIT_FSIZE, &before);
    // Only the soft limit is lowered. The hard one stays, so the destructor may raise it again.
    rlimit limit{bytes, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &limit);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }
};

struct KilledPracticeStore : PracticeStore {
  struct Client {
    std::atomic<int> answered;
    std::atomic<bool> isAsking;
  };
  // Shared memory, mapped before the fork: what the child counts is still there after its death.
  // An ordinary member would be copied, and the parent would never see it change.
  Client* client =
      new (mmap(nullptr, sizeof(Client), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) Client{};
  std::minstd_rand chance{1};

  /// A server in a process of its own, which takes payments until it dies. Soon its disk is full.
  pid_t Start(void (*whenFull)(int)) {
    client->isAsking = false;
    // Drawn in the parent, so that the generator moves on between kills. Drawn in the child, the
    // number would be the same each time.
    rlim_t room = chance() % 100'000;
    pid_t process = fork();
    if (process == 0) TakePayments(room, whenFull);
    return process;
  }

  // Never returns: it ends by a signal or by _exit. An exception ends the child, too, since
  // noexcept keeps it from running on into the parent's test code.
  void TakePayments(rlim_t room, void (*whenFull)(int)) noexcept {
    // The world is made here, too: every later process would get a copy of what its making leaves in memory.
    if (!fs::exists(options.store)) {
      MakeRich();
      Server server(options);
      Visitor(server).Ask("/api/pvp/join", {{"bot", "1"}});
    }
    Server server(options);
    // The request that was on its way may have counted; it is repeated with its id.
    if (int unanswered = Paid(server) - client->answered; unanswered != 0 && unanswered != 1) _exit(1);
    // Counted from the present size of the write-ahead log, so that room is what remains for new
    // writes.
    FullDisk full(fs::file_size(options.store + "-wal") + room, whenFull);
    // isAsking turns true after the first try, so the parent does not kill a server that is still
    // starting. A refused number is tried again, as answered goes up only on success.
    for (;; client->isAsking = true)
      if (Rename(server, client->answered)) ++client->answered;
  }

  void ExpectAllPaymentsAndTheFight() {
    Server server(options);
    EXPECT_GT(client->answered, 0);
    EXPECT_TRUE(Visitor(server).Ask("/api/pvp/setSpell", {{"spellId", "3"}}).GetObject("pvp").GetObject("spellCard"));
    // The last number may have been paid without an answer. With 20 answered, Paid may be 20 or 21
    // before this, and has to be 21 after it.
    ASSERT_TRUE(Rename(server, client->answered));
    EXPECT_EQ(Paid(server), client->answered + 1);
  }
};

}  // namespace

TEST_F(KilledPracticeStore, InTheMiddleOfAWriteLosesNoAnsweredPaymentAndCountsNoneTwice) {
  for (int kills = 0; kills < 15; ++kills) {
    int status = 0;
    waitpid(Start(SIG_DFL), &status, 0);
    ASSERT_EQ(WTERMSIG(status), SIGXFSZ) << "ended by itself with " << WEXITSTATUS(status);
  }
  ExpectAllPaymentsAndTheFight();
}

TEST_F(KilledPracticeStore, AtAnyMomentOnAFullDiskDoesNeither) {
  for (int kills = 0; kills < 15; ++kills) {
    pid_t process = Start(SIG_IGN);
    int status = 0;
    // waitpid with WNOHANG gives 0 while the child lives, so a child that ends early fails the
    // test instead of leaving this loop waiting forever.
    while (!client->isAsking) {
      ASSERT_EQ(waitpid(process, &status, WNOHANG), 0) << "ended by itself with " << WEXITSTATUS(status);
      usleep(4000);
    }
    // Up to 20 ms at random, so that the kills fall on different moments of the work.
    usleep(chance() % 20'000);
    kill(process, SIGKILL);
    waitpid(process, &status, 0);
    ASSERT_EQ(WTERMSIG(status), SIGKILL);
  }
  ExpectAllPaymentsAndTheFight();
}

TEST_F(PracticeStore, AFullDiskRefusesPaymentsWholeUntilThereIsRoom) {
  MakeRich();
  std::minstd_rand chance(1);
  int answered = 0;
  for (int round = 0; round < 20; ++round) {
    Server server(options);
    ASSERT_EQ(Paid(server), answered);
    {
      FullDisk full(chance() % 150'000);
      // Pays until the first refusal; answered counts the accepted ones. The bound of 100 catches
      // a limit that never takes hold.
      for (int tries = 0; Rename(server, answered); ++answered) ASSERT_LT(++tries, 100);
      // The refused payment must not have cost anything.
      ASSERT_EQ(Paid(server), answered);
    }
    // In odd rounds the refused number is paid as soon as there is room; in even rounds it is left
    // for the next server.
    if (round % 2) ASSERT_TRUE(Rename(server, answered++));
  }
}

TEST_F(PracticeStore, AFightGoesOnTheSameThoughTheServerStartsAnewAtEveryMove) {
  double now = StandingClock();
  options.clock = [&] { return now; };
  Options inMemory = options;
  inMemory.store = "";
  Server steady(inMemory);
  // Sends one request to a server newly opened on the store and to one that has run all along, and
  // compares the fights. The new one is gone when this returns, which frees the store for the next
  // call.
  auto both = [&](const char* path, const Fields& fields) {
    Server restarted(options);
    JSONObject pvp = Visitor(restarted).Ask(path, fields).GetObject("pvp");
    EXPECT_EQ(pvp.ToString(), Visitor(steady).Ask(path, fields).GetObject("pvp").ToString());
    return pvp;
  };
  JSONObject pvp = both("/api/pvp/join", {{"bot", "1"}});
  pvp = both("/api/pvp/setSpell", {{"spellId", "3"}});
  // Stops after 200 moves, at the end of the fight or at the first difference, since later ones
  // would merely follow from it.
  for (int step = 0; step < 200 && !pvp.GetBoolean("finish") && !HasFailure(); ++step) {
    now += 8;
    pvp = both("/api/pvp/autoMove", {{"countStep", pvp.Get("countStep").ToString()}});
  }
  EXPECT_TRUE(pvp.GetObject("reward"));
}

TEST_F(PracticeStore, TheOpponentMovesOnThoughTheClockIsSetBack) {
  double now = StandingClock();
  options.clock = [&] { return now; };
  auto server = std::make_unique<Server>(options);
  auto ask = [&](const char* path, const Fields& fields) {
    return Visitor(*server).Ask(path, fields).GetObject("pvp").GetInt("countStep");
  };
  int step = ask("/api/pvp/join", {{"bot", "1"}});
  for (int move = 1; move <= 8; ++move) {
    // On odd moves the clock is set back while no server runs, on even ones while it does.
    if (move % 2) server = nullptr;  // while it rests
    now -= 3600;
    if (!server) server = std::make_unique<Server>(options);
    ask("/api/pvp", {});
    now += 10;
    step = ask("/api/pvp/autoMove", {{"countStep", std::to_string(step)}});
  }
  EXPECT_GE(step, 7);
}

TEST_F(PracticeStore, AClockThatWasBehindForAWhileAgesNobody) {
  constexpr int kYear = 365 * 24 * 3600;
  double now = StandingClock();
  options.clock = [&] { return now; };
  for (bool restarts : {false, true}) {
    auto server = std::make_unique<Server>(options);
    int premium = Visitor(*server).User().GetInt("premiumEnd");
    ASSERT_GT(premium, 60);
    // The clock ends 10 seconds after its start, though 20 + 20 = 40 seconds passed in ordinary
    // steps. The premium time may therefore shrink by 0 to 80 seconds, but not by the year that
    // was jumped.
    for (int change : {-kYear, 20, kYear - 30, 20}) {  // set right by hand, to the minute
      now += change;
      // Set to null first, as the store has to be released before a new server can open it.
      if (restarts) server = nullptr, server = std::make_unique<Server>(options);
      Visitor(*server).User();
    }
    EXPECT_NEAR(Visitor(*server).User().GetInt("premiumEnd"), premium - 40, 40) << restarts;
  }
}

TEST_F(PracticeStore, KeepsTheWholeWorldAlsoWhileAFaultIsSet) {
  std::string world;
  {
    Server server(options);
    server.Shift(5000);
    server.Next({.times = -1, .drop = Fault::Drop::AfterEffect});
    for (int number = 0; number < 40; ++number) Rename(server, number);  // by then the oldest answers are forgotten
    Visitor(server).Ask("/api/auth/saveGoogleId", {{"googleId", "g-1"}});
    world = server.World().Dump().ToString();
    for (const auto& file : fs::directory_iterator(folder))
      EXPECT_EQ(file.status().permissions(), fs::perms::owner_read | fs::perms::owner_write) << file;
  }
  // The store already holds a world, so another situation must not replace it.
  options.situation = "new";
  Server server(options);
  EXPECT_EQ(server.World().Dump().ToString(), world);
  EXPECT_EQ(server.World().PlayerByAccount("googleId", "g-1"), &server.World().Hero());
}

TEST_F(PracticeStore, ASecondServerIsTurnedAway) {
  // In the first round the store is just being made, in the second it is left over from the first.
  for (const char* store : {"new", "kept"}) {
    Server first(options);
    EXPECT_THAT([&] { Server second(options); }, testing::ThrowsMessage<Store::Failed>(testing::HasSubstr("in use")))
        << store;
  }
}

TEST_F(PracticeStore, OneThatCannotBeReadIsSetAsideAndSaidSo) {
  // Text that is no database, a file cut short, a blanked page, and two rows whose contents do not
  // fit their types: the last two show up when the world is read, not when the file is opened.
  const std::function<void()> damages[] = {
      [&] { std::ofstream(options.store) << std::string(5000, 'x'); },
      [&] { fs::resize_file(options.store, 5000); },
      [&] { DamageIndex(); },
      [&] { Store(options.store).Put("Player", 3'000'001, R"({"gold": "much"})"); },
      [&] { Store(options.store).Put("Referee", 1, R"({"fight": {}})"); },
  };
  for (const auto& damage : damages) {
    MakeRich();
    damage();
    testing::internal::CaptureStderr();
    Server server(options);
    EXPECT_THAT(testing::internal::GetCapturedStderr(), testing::HasSubstr("world.sqlite.unreadable"));
    // MakeRich left about ten million; 12450 shows that the world was made anew and not read in
    // part.
    EXPECT_EQ(server.World().Hero().gold, 12450);
    // Removed, so that the next damage has to produce this file by itself.
    EXPECT_TRUE(fs::remove(options.store + ".unreadable"));
  }
}

TEST_F(PracticeStore, ASpellThatIsGoneFromTheDataStaysOutOfFights) {
  Server server(options);
  Visitor player(server);
  // An id that the data does not hold, as if the spell had been dropped after the player got it;
  // joining must still bring a fight.
  player.Self().spells = {999};
  EXPECT_TRUE(player.Ask("/api/pvp/join", {{"bot", "1"}}).GetObject("pvp"));
}
