/*
 * Tests what is asked beside the request queue: QueueWWW questions, background writes, the
 * finishing of addresses, and pictures. A question made by Ask gets on by having processing()
 * called, which Finish does while the world runs, so a question that nobody polls stays where it
 * is. The server's records show how often and in which order it was asked.
 */
#include "NetWorld.h"
#include "engine/drawing/Picture.h"
#include "net/ImageStorage.h"
#include "net/JSONWWW.h"
#include "net/NetHelper.h"
#include "net/QueueWWW.h"

namespace {

struct BackgroundTest : testing::Test {
  NetWorld world;

  // Empty when the key is refused. The key also travels as "data", by which the server's records
  // tell the questions apart.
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
  // Six seconds after the first question the key is free again. The refused try at three seconds
  // did not start the wait anew, or only three of the five would be over here.
  Clock::Advance(3);
  EXPECT_TRUE(Ask("squad"));
}

TEST_F(BackgroundTest, GoesOneAfterTheOther) {
  auto first = Ask("squad"), second = Ask("tutorial");  // made at the same moment
  for (int i = 0; i < 20; ++i) {
    // Only the second is polled, and nothing reaches the server, because the first one's turn
    // comes before it.
    second->processing();
    world.Frames(1);
  }
  EXPECT_EQ(world.server.questions.size(), 0u);
  ASSERT_TRUE(Finish(first));
  ASSERT_TRUE(Finish(second));
  EXPECT_EQ(world.server.questions.at(0).Text("data"), "squad");
  EXPECT_EQ(world.server.questions.at(1).Text("data"), "tutorial");
}

TEST_F(BackgroundTest, TriesElevenTimesWithGrowingPauses) {
  // With -1 the fault does not run out. The server still notes what it was asked, since only the
  // answers are lost, so its record counts the tries.
  world.server.Practice().Next({.times = -1, .drop = practice::Fault::Drop::AfterEffect});
  auto question = Ask("squad");
  double start = Clock::Real();
  ASSERT_TRUE(Finish(question, 60));
  EXPECT_GE(Clock::Real() - start, 22.5);
  EXPECT_EQ(world.server.questions.size(), 11u);
  EXPECT_FALSE(question->error().empty());

  // Without a key there is a single try: 11 questions become 12.
  auto single = Ask("");
  ASSERT_TRUE(Finish(single));
  EXPECT_EQ(world.server.questions.size(), 12u);
}

TEST_F(BackgroundTest, AllTriesOfAWriteCarryOneId) {
  struct Writer : Component {
    Routine Write() {
      for (int i = 0; i < 2; ++i) co_await WriteInBackground("link", Conf::Address("/api/log/client"));
    }
  };
  // The first write needs two questions, as its first answer is lost, and the second write needs
  // one. So 0 and 1 share an id and 2 has a new one.
  world.server.LoseNextAnswer("/api/log/client");
  world.root.Add<Writer>().Write();
  world.RunUntil([&] { return world.server.questions.size() == 3; });
  auto id = [&](int question) { return world.server.questions.at(question).Text("reqId"); };
  EXPECT_EQ(id(0), id(1));
  EXPECT_NE(id(1), id(2));
}

TEST_F(BackgroundTest, PutsTheSessionBehindTheAddress) {
  Conf::sources.version.Replace([] { return std::string("3.4.512"); });
  EXPECT_EQ(JSONWWW::UrlFinalizer("/api"), "/api?v=3.4&build=512");
  Player::token = "own";
  EXPECT_EQ(JSONWWW::UrlFinalizer("/api?a=1"), "/api?a=1&token=own&v=3.4&build=512");
  Player::TempPlayer other;
  other.token = "other";
  Player::SetTempUser(other);
  // With a temporary player set, that player's token takes the place of the own one, which goes
  // along as adminToken.
  EXPECT_EQ(JSONWWW::UrlFinalizer("/api"), "/api?token=other&adminToken=own&v=3.4&build=512");
  EXPECT_EQ(NetHelper::With("/api", {{"name", "a&b=Я"}, {"id", -5}}), "/api?name=a%26b%3D%D0%AF&id=-5");
}

TEST_F(BackgroundTest, KeepsPicturesButNotWhatIsNone) {
  world.server.Answer("/good", Pictures::EncodePng(*Pictures::Plain(8, 4, Color::Hex(0xFF0000))));
  world.server.Answer("/bad", "sorry");
  std::string address = "http://pictures.test";

  // Three pictures but two addresses: the second wrapper of /good shares the first one's transfer.
  WWWWrapped good(address + "/good"), same(address + "/good"), bad(address + "/bad");
  EXPECT_TRUE(world.RunUntil([&] { return good.isDone() && bad.isDone(); }));
  EXPECT_EQ(world.server.asked.size(), 2u);
  ASSERT_TRUE(same.texture());
  EXPECT_EQ(Pictures::Width(*same.texture()), 8);
  EXPECT_FALSE(bad.texture());

  ImageStorage::RemoveTexture(address + "/good");  // as at the next start
  // Done at once and without a third question, so the picture comes from a copy that RemoveTexture
  // leaves alone.
  EXPECT_TRUE(WWWWrapped(address + "/good").isDone());
  EXPECT_EQ(world.server.asked.size(), 2u);
}
