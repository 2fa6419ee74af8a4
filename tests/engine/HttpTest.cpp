/*
 * Runs HttpTransfer against real HTTP servers on this device and checks both what reaches them and
 * what the caller reads back. A test registers its handlers, starts the server, begins a transfer
 * and polls isDone() before it reads text() or error(). Handlers run on the server's threads and
 * write into locals of the test, which are declared before the server so that they outlive it. A
 * replaced getaddrinfo and two flags let the last test keep a name look-up open as long as it
 * needs.
 */
#include "engine/system/Http.h"

#include <dlfcn.h>
#include <netdb.h>

#include <gmock/gmock.h>

#include "engine/LocalServer.h"

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

// The look-up sets the first and waits for the second. They are atomic because it hangs on another
// thread than the test that watches it and lets it go.
std::atomic<bool> isLookingUp = false, isNameFound = false;

}  // namespace

/// Name look-ups of this program go through here: that of "slow.test" hangs until a test ends it.
extern "C" int getaddrinfo(const char* node, const char* service, const addrinfo* hints, addrinfo** result) {
  // RTLD_NEXT finds the definition that comes after this one, that of the C library; a plain call
  // by name would end up here again.
  static auto real = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
  // node may be null when only a service is asked for, and a string_view must not be made from
  // null.
  if (node && std::string_view(node) == "slow.test") {
    isLookingUp = true;
    while (!isNameFound) std::this_thread::sleep_for(5ms);
    // A failure leaves *result unset, so the caller has no list to read or free.
    return EAI_AGAIN;
  }
  return real(node, service, hints, result);
}

TEST(Http, SendsRepeatedFieldsInTheirOrderAndAsTheyWereTyped) {
  std::string got;
  LocalServer server;
  server.http.Post("/cards", [&](const httplib::Request& request, httplib::Response& answer) {
    got = request.body;
    answer.set_content("{\"ok\":\"да\"}", "application/json");
  });
  server.Start();
  HttpForm form;
  form.AddField("card", 12);
  form.AddField("card", -3);
  // The copy must bring both cards along and take more fields behind them.
  HttpForm longer = form;
  longer.AddField("card", 12);
  longer.AddField("name", "Ёж & сын=1+1%");
  auto transfer = HttpTransfer::Post(server.Address("/cards"), longer);
  ASSERT_TRUE(Poll([&] { return transfer.isDone(); }));
  EXPECT_EQ(transfer.error(), "");
  EXPECT_EQ(transfer.text(), "{\"ok\":\"да\"}");
  // Each UTF-8 byte of a letter is escaped by itself, so Ё becomes %D0%81. A space is %20, and a
  // typed plus is %2B, since a bare one would be read as a space.
  EXPECT_EQ(got, "card=12&card=-3&card=12&name=%D0%81%D0%B6%20%26%20%D1%81%D1%8B%D0%BD%3D1%2B1%25");
}

TEST(Http, SendsSeveralFilesUnderOneName) {
  std::vector<std::string> got;
  LocalServer server;
  server.http.Post("/ticket", [&](const httplib::Request& request, httplib::Response&) {
    // The files are a multimap sorted by name, which keeps entries of one name in the order they
    // came: hence both "files" before "msg".
    for (const auto& [name, part] : request.files)
      got.push_back(name + "|" + part.filename + "|" + part.content_type + "|" + part.content);
  });
  server.Start();
  // The length is given because the literal holds a zero byte; without it the string would end
  // after 4 bytes instead of 7.
  std::string bytes("\x89PNG\0\r\n", 7);
  auto transfer = HttpTransfer::Post(
      server.Address("/ticket"),
      {{"files", bytes, "b.png", "image/png"}, {"files", "jpeg", "a\".jpg", "image/jpeg"}, {"msg", "Привет"}});
  ASSERT_TRUE(Poll([&] { return transfer.isDone(); }));
  EXPECT_EQ(transfer.error(), "");
  // A quote in a file name goes out as %22, for a bare one would end the quoted name in the part's
  // header. The text field has neither file name nor type.
  EXPECT_THAT(got, ElementsAre("files|b.png|image/png|" + bytes, "files|a%22.jpg|image/jpeg|jpeg", "msg|||Привет"));
}

TEST(Http, AsksByTheUsersProxyButThisMachineDirectly) {
  LocalServer server, proxy;
  server.http.Get("/", [](const httplib::Request&, httplib::Response& answer) { answer.set_content("server", ""); });
  proxy.http.Get(".*", [](const httplib::Request&, httplib::Response& answer) { answer.set_content("proxy", ""); });
  server.Start();
  proxy.Start();
  // The proxy's port is known only once it has started. Both variables stay set for tests that run
  // later in this process.
  setenv("http_proxy", proxy.Address("").c_str(), true);
  setenv("no_proxy", "own.test", true);
  // Leaves the port with its colon and the slash, as in ":40001/", to be put behind each host
  // name.
  std::string port = server.Address("/").substr(std::string_view("http://127.0.0.1").size());
  for (const auto& [host, answer] :
       {std::pair("127.0.0.1", "server"), {"localhost", "server"}, {"cards.test", "proxy"}}) {
    auto asked = HttpTransfer::Get("http://" + std::string(host) + port);
    ASSERT_TRUE(Poll([&] { return asked.isDone(); }));
    EXPECT_EQ(asked.text(), answer) << host << ": " << asked.error();
  }
}

TEST(Http, SaysWhatWentWrongAndNeverTheAddress) {
  LocalServer server;
  server.http.Get("/busy", [](const httplib::Request&, httplib::Response& answer) { answer.status = 501; });
  server.http.Get(
      "/files", [](const httplib::Request&, httplib::Response& answer) { answer.set_redirect("file:///etc/passwd"); });
  server.http.Get("/huge", [](const httplib::Request&, httplib::Response& answer) {
    // The provider is called again as long as it returns true, so this body has no end. At 64 KiB
    // a call, the 17th goes past the limit of 1 MiB set below.
    answer.set_chunked_content_provider("image/png", [](std::size_t, httplib::DataSink& sink) {
      std::string much(1 << 16, 'x');
      return sink.write(much.data(), much.size());
    });
  });
  server.http.Get("/dropped", [](const httplib::Request&, httplib::Response& answer) {
    // Promises 1000 bytes, sends 9 and then gives up, so the client sees the connection close too
    // early.
    answer.set_content_provider(1000, "text/plain", [](std::size_t offset, std::size_t, httplib::DataSink& sink) {
      return offset == 0 && sink.write("{\"gold\":1", 9);
    });
  });
  server.http.Get("/stalled", [&](const httplib::Request&, httplib::Response& answer) {
    // Sends 9 bytes and then keeps the connection open in silence, so only the stall limit can end
    // the transfer. Watching isClosing lets the server's destructor join its threads.
    answer.set_content_provider(1000, "text/plain", [&](std::size_t offset, std::size_t, httplib::DataSink& sink) {
      if (offset == 0) return sink.write("{\"gold\":1", 9);
      while (!server.isClosing && sink.is_writable()) std::this_thread::sleep_for(10ms);
      return false;
    });
  });
  server.Start();
  HttpOptions options;
  options.stallSeconds = 2;
  options.largestBody = 1 << 20;
  // An empty error stands for any wording: HasSubstr("") matches all texts, and the check for a
  // non-empty error below does the work.
  struct {
    std::string address, error;
  } cases[] = {
      {server.Address("/busy?token=secret"), "HTTP 501"},   {server.Address("/files?token=secret"), "protocol"},
      {server.Address("/huge?token=secret"), "too big"},    {server.Address("/dropped?token=secret"), ""},
      {server.Address("/stalled?token=secret"), "Timeout"}, {"http://127.0.0.1:1/?token=secret", "connect"},
      {"file:///etc/passwd?token=secret", "protocol"},      {"nonsense token=secret", ""},
  };
  for (const auto& [address, error] : cases) {
    auto transfer = HttpTransfer::Get(address, options);
    ASSERT_TRUE(Poll([&] { return transfer.isDone(); })) << address;
    EXPECT_THAT(transfer.error(), HasSubstr(error)) << address;
    EXPECT_NE(transfer.error(), "") << address;
    EXPECT_THAT(transfer.error(), Not(HasSubstr("secret")));
    // Holds for the dropped and the stalled answer too: the 9 bytes that did arrive are not handed
    // out as if they were the whole.
    EXPECT_EQ(transfer.text(), "") << address;
  }
}

TEST(Http, TellsNoOtherServerWhatWasSent) {
  std::vector<std::string> heard;
  auto listen = [&](const httplib::Request& request, httplib::Response& answer) {
    // The target includes the query, which the path leaves out, so a token sent in an address
    // would be seen here as well.
    heard.push_back(request.target + " " + request.body);
    answer.set_content("1", "text/plain");
  };
  LocalServer own, other;
  for (LocalServer* server : {&own, &other}) server->http.Get("/new", listen).Post("/new", listen);
  // Starts before the redirects are made, because they need its port.
  other.Start();
  std::string foreign = other.Address("/new?token=secret");
  for (const auto& [path, target] : {std::pair("/moved", std::string("/new")), {"/away", foreign}}) {
    // 307 makes the client repeat the method and the body, so a followed redirect would carry the
    // form along. The target is captured by value, as the loop variable is gone when requests
    // arrive.
    auto redirect = [target](const httplib::Request&, httplib::Response& answer) { answer.set_redirect(target, 307); };
    own.http.Get(path, redirect).Post(path, redirect);
  }
  own.Start();
  HttpForm form{{"token", "secret"}};
  auto ask = [](HttpTransfer transfer) {
    EXPECT_TRUE(Poll([&] { return transfer.isDone(); }));
    return transfer.text() + transfer.error();
  };
  EXPECT_EQ(ask(HttpTransfer::Post(own.Address("/moved"), form)), "1");
  // On the same server the form follows the redirect. The redirecting handler records nothing, so
  // there is one entry.
  EXPECT_THAT(heard, ElementsAre("/new token=secret"));
  heard.clear();
  EXPECT_THAT(ask(HttpTransfer::Post(own.Address("/away"), form)), HasSubstr("abort"));
  EXPECT_THAT(ask(HttpTransfer::Get(own.Address("/away?token=secret"))), HasSubstr("abort"));
  EXPECT_THAT(heard, testing::IsEmpty());
  // With leavesServer the same redirect is followed, and the "1" comes from the other server.
  EXPECT_EQ(ask(HttpTransfer::Get(own.Address("/away"), {.leavesServer = true})), "1");
}

/// Neither the look-up nor the slow answer ends by itself: if anything waited for them, so would this test.
TEST(Http, NeverHoldsUpTheGame) {
  setenv("no_proxy", "slow.test", true);  // a proxy would look the name up itself
  std::atomic<bool> isAsked = false, isLeft = false;
  LocalServer server;
  server.http.Get("/slow", [&](const httplib::Request&, httplib::Response& answer) {
    isAsked = true;
    // Sends a byte every 5 ms until the client has gone, which is_writable() tells. isClosing is
    // the second way out, so that a failed test can still end.
    answer.set_chunked_content_provider("text/plain", [&](std::size_t, httplib::DataSink& sink) {
      std::this_thread::sleep_for(5ms);
      isLeft = !sink.is_writable();
      return !isLeft && !server.isClosing && sink.write("x", 1);
    });
  });
  server.http.Get("/quick",
                  [](const httplib::Request&, httplib::Response& answer) { answer.set_content("1", "text/plain"); });
  server.Start();
  auto lost = HttpTransfer::Get("http://slow.test/");
  auto slow = HttpTransfer::Get(server.Address("/slow"));
  // Both transfers must be under way before they are given up, or there would be nothing to wait
  // for.
  EXPECT_TRUE(Poll([&] { return isLookingUp && isAsked; }));
  // The thread owns the transfer and destroys it as it ends, so it is given up on another thread
  // than the one that began it.
  std::thread([gone = std::move(slow)] {}).join();
  lost.Release();
  auto quick = HttpTransfer::Get(server.Address("/quick"));
  EXPECT_TRUE(Poll([&] { return quick.isDone(); }));
  EXPECT_EQ(quick.text(), "1");
  EXPECT_TRUE(Poll([&] { return isLeft.load(); })) << "a released transfer goes on";
  // Lets the hanging look-up return, so that its thread can finish.
  isNameFound = true;
}
