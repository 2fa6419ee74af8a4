#include <httplib.h>

#include "NetWorld.h"
#include "engine/drawing/Picture.h"
#include "net/ImageStorage.h"
#include "net/JSONWWW.h"
#include "net/NetHelper.h"
#include "net/QueueWWW.h"

namespace {

struct BackgroundTest : testing::Test {
  NetWorld world;

  static std::optional<QueueWWW> Ask(const std::string& key) {
    return QueueWWW::GetInstance(key, Conf::Address("/api/log/client"), HttpForm{{"data", key}});
  }
  bool Finish(std::optional<QueueWWW>& question, double seconds = 30) {
    return world.RunUntil([&] { return !question->processing(); }, seconds);
  }
};

}  // namespace

TEST_F(BackgroundTest, TakesAKeyAgainAfterFiveSeconds) {
  auto first = Ask("squad");
  Clock::Advance(3);
  EXPECT_FALSE(Ask("squad"));
  EXPECT_TRUE(Ask(""));
  Clock::Advance(3);
  EXPECT_TRUE(Ask("squad"));
}

TEST_F(BackgroundTest, GoesOneAfterTheOther) {
  auto first = Ask("squad"), second = Ask("tutorial");  // made at the same moment
  for (int i = 0; i < 20; ++i) {
    second->processing();
    world.Frames(1);
  }
  EXPECT_EQ(world.server.Asked().size(), 0u);
  ASSERT_TRUE(Finish(first));
  ASSERT_TRUE(Finish(second));
  EXPECT_EQ(world.server.Asked().at(0).Text("data"), "squad");
  EXPECT_EQ(world.server.Asked().at(1).Text("data"), "tutorial");
}

TEST_F(BackgroundTest, TriesElevenTimesWithGrowingPauses) {
  world.server.Next({.times = -1, .drop = practice::Fault::Drop::AfterEffect});
  auto question = Ask("squad");
  double start = Clock::Real();
  ASSERT_TRUE(Finish(question, 60));
  EXPECT_GE(Clock::Real() - start, 22.5);
  EXPECT_EQ(world.server.Asked().size(), 11u);
  EXPECT_FALSE(question->error().empty());

  auto single = Ask("");
  ASSERT_TRUE(Finish(single));
  EXPECT_EQ(world.server.Asked().size(), 12u);
}

TEST_F(BackgroundTest, PutsTheSessionBehindTheAddress) {
  Conf::sources.version.Replace([] { return std::string("3.4.512"); });
  EXPECT_EQ(JSONWWW::UrlFinalizer("/api"), "/api?v=3.4&build=512");
  Player::token = "own";
  EXPECT_EQ(JSONWWW::UrlFinalizer("/api?a=1"), "/api?a=1&token=own&v=3.4&build=512");
  Player::TempPlayer other;
  other.token = "other";
  Player::SetTempUser(other);
  EXPECT_EQ(JSONWWW::UrlFinalizer("/api"), "/api?token=other&adminToken=own&v=3.4&build=512");
  EXPECT_EQ(NetHelper::With("/api", {{"name", "a&b=Я"}, {"id", -5}}), "/api?name=a%26b%3D%D0%AF&id=-5");
}

TEST_F(BackgroundTest, KeepsPicturesButNotWhatIsNone) {
  httplib::Server web;
  int asked = 0;
  std::string picture = Pictures::EncodePng(*Pictures::Plain(8, 4, Color::Hex(0xFF0000)));
  web.Get("/(.*)", [&](const httplib::Request& request, httplib::Response& response) {
    ++asked;
    response.set_content(request.path == "/good" ? picture : "sorry", "image/png");
  });
  int port = web.bind_to_any_port("127.0.0.1");
  std::thread listener([&] { web.listen_after_bind(); });
  std::string address = "http://127.0.0.1:" + std::to_string(port);

  WWWWrapped good(address + "/good"), same(address + "/good"), bad(address + "/bad");
  EXPECT_TRUE(world.RunUntil([&] { return good.isDone() && bad.isDone(); }));
  EXPECT_EQ(asked, 2);
  ASSERT_TRUE(same.texture());
  EXPECT_EQ(Pictures::Width(*same.texture()), 8);
  EXPECT_FALSE(bad.texture());

  ImageStorage::RemoveTexture(address + "/good");  // as at the next start
  EXPECT_TRUE(WWWWrapped(address + "/good").isDone());
  EXPECT_EQ(asked, 2);
  web.stop();
  listener.join();
}
