/*
 * Tries a small screen together with the network layer: a tap queues a request, a coroutine waits
 * for the answer, and its text goes into a label. The server is played by the world, which also
 * records the questions.
 */
#include "World.h"

#include <gmock/gmock.h>

#include "data/Conf.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "net/Queue.h"
#include "practice/Game.h"

using testing::ElementsAre;

namespace {

/// Asks for the news when it is tapped.
struct News : Component {
  Ref<Button> load;
  Ref<Label> text;
  FIELDS(News, load, text)

  void OnCreated() override {
    // Both taps queue under the same key while the first is still busy, so the second is dropped
    // and one request is sent.
    load->onTap.Add([this] { Queue("news", [this] { Load(); }); });
  }
  Routine Load() {
    Answer answer = co_await Exchange(Post("/api/news", {{"name", "Ёж & сын"}}, {{"page", 2}}), kRead);
    if (answer) text->SetText(answer.GetString("text"));
  }
};

}  // namespace

TEST(World, KeepsTheFirstOfTwoEqualTapsAndShowsTheAnswer) {
  World world;
  world.Open<News>();
  world.server.Answer("/api/news", R"({"text":"все"})");
  // Meant for one request only; later ones get the standing answer above.
  world.server.Next("/api/news", R"({"text":"первые"})");
  world.Tap("News/load").Tap("News/load").Run(std::chrono::seconds(1));
  EXPECT_THAT(world.server.asked, ElementsAre("/api/news"));
  EXPECT_EQ(world.server.questions[0].Text("name"), "Ёж & сын");
  EXPECT_EQ(world.server.questions[0].Text("page"), "2");
  EXPECT_EQ(world.Text("News/text"), "первые");
  world.server.delay = 2;
  world.Run(2).Tap("News/load").Run(1);
  EXPECT_EQ(world.Text("News/text"), "первые");
  world.Run(2);
  EXPECT_EQ(world.Text("News/text"), "все");
}
