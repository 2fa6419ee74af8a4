/*
 * Checks the help pages, asked for through the queue, and the main menu request, sent directly,
 * against the practice server with a player logged in. Hooks note what the game would show, and
 * the tests compare these notes after running the world.
 */
#include "NetWorld.h"
#include "net/Queue.h"
#include "net/session/MainMenuRequest.h"
#include "net/session/Pages.h"

using testing::ElementsAre;

namespace {

struct PagesTest : testing::Test {
  NetWorld world;
  std::vector<std::string> told;

  PagesTest() { world.LogIn(); }
};

}  // namespace

TEST_F(PagesTest, ShowsAPageOfHelpOrSaysThatThereIsNone) {
  std::vector<std::string> pages;
  NetHooks::help.popUp.Replace([&](const std::string& caption, const std::string& text, bool, const std::string&) {
    // Notes "page" only if both caption and text are filled, so an empty page would fail the
    // comparison.
    pages.push_back(caption.empty() || text.empty() ? "" : "page");
  });
  auto ask = [&](const std::string& key) {
    Queue(key, [key] { RequestOf<InformationRequest>()->Send(key, true, false); });
    ASSERT_TRUE(world.RunUntilIdle());
  };
  ask("gameRules");
  EXPECT_THAT(pages, ElementsAre("page"));
  EXPECT_FALSE(world.isDialogOpen);
  // An unknown key, with characters that an address has to escape, ends in a dialog and adds no
  // page.
  ask("nothing & more");
  EXPECT_TRUE(world.isDialogOpen);
  EXPECT_EQ(pages.size(), 1u);
}

TEST_F(PagesTest, ShowsTheMainStateOnceTheNewLevelWasSeen) {
  bool isNewLevelShown = true;
  NetHooks::mainState.isNewLevelShown.Replace([&] { return isNewLevelShown; });
  NetHooks::mainState.refreshMenu.Replace([this] { told.push_back("menu"); });
  NetHooks::start.updateHeader.Replace([this] { told.push_back("header"); });
  NetHooks::mainState.goblins.Replace(
      [this](const JSONObject& goblins) { told.push_back(goblins ? "goblins" : "no goblins"); });
  RequestOf<MainMenuRequest>()->Send();
  world.Run(3);
  EXPECT_THAT(told, ElementsAre("menu"));
  // Until now the answer's header and goblins were held back; they follow within a tenth of a
  // second.
  isNewLevelShown = false;
  world.Run(0.1);
  EXPECT_THAT(told, ElementsAre("menu", "header", "no goblins"));
  EXPECT_FALSE(MainMenuRequest::in_process);
}
