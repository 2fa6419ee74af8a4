/*
 * Sends the account requests and the help page request through the request queue to the practice
 * server, and the main menu request directly. The fixture logs in, then puts hooks in place that
 * write short words into `told`, which the tests compare as a whole sequence, so a missing or
 * surplus call shows. This list is apart from `world.told`, where dialogs are noted. Nothing is
 * answered until the world runs its frames, which is why the helpers queue a request first and
 * then run the world.
 */
#include "NetWorld.h"
#include "net/session/Accounts.h"
#include "net/session/MainMenuRequest.h"
#include "net/session/Pages.h"
#include "platform/Device.h"

using testing::ElementsAre;

namespace {

struct AccountsTest : testing::Test {
  NetWorld world;
  std::vector<std::string> told;

  AccountsTest() {
    world.LogIn();
    Player::id = world.server.World().Hero().id;
    // An empty token would add " without token", so a plain "linked" or "other" also proves that a
    // token came along.
    NetHooks::accounts.gameServicesLinked = [this](bool other, const std::string& token) {
      told.push_back(std::string(other ? "other" : "linked") + (token.empty() ? " without token" : ""));
    };
    NetHooks::accounts.gameServicesOff = [this] { told.push_back("off"); };
    NetHooks::accounts.saveError = [this](const std::string& text) { told.push_back(text); };
    NetHooks::accounts.wrongName = [this] { told.push_back("wrong name"); };
    NetHooks::accounts.saved = [this](const std::string&) { told.push_back("saved"); };
  }

  // A fault without an error leaves the server as it is. The fault is set before the request is
  // queued, so that it meets this one. A failed ASSERT leaves only this helper, not the test that
  // called it.
  void Link(practice::Fault fault = {}) {
    if (fault.error) world.server.Next(fault);
    ActionManager::RequestClass_add([] { ActionManager::GetRequest<SaveGoogleIdPlayerRequest>()->Send("account"); },
                                    "link");
    ASSERT_TRUE(world.RunUntilIdle());
    world.Run(0.2);
  }
  int Save(const std::string& name) {
    // Starts below zero because 0 is the code of success: -1 means that nothing was answered yet.
    // The lambdas refer to locals of this call, so it waits for the answer before it returns.
    int code = -1;
    ActionManager::RequestClass_add(
        [&] {
          ActionManager::GetRequest<SavePlayerRequest>()->Send(
              {.name = name, .device_id = Device::UniqueId(), .avatarId = 2, .responseAction = [&](int c) {
                 code = c;
               }});
        },
        "save");
    world.RunUntil([&] { return code >= 0; });
    world.RunUntilIdle();
    return code;
  }
};

}  // namespace

TEST_F(AccountsTest, LinksAnAccountOrFindsItsOwner) {
  Link();
  EXPECT_THAT(told, ElementsAre("linked"));
  world.LogIn();  // another character on the same phone
  // The account still belongs to the first character, so linking it from the newest one finds
  // another owner.
  Player::token = world.server.World().Players().rbegin()->second.token;
  Player::id = world.server.World().Players().rbegin()->second.id;
  told.clear();
  Link();
  EXPECT_THAT(told, ElementsAre("other"));
}

TEST_F(AccountsTest, TakesNoRefusalForALink) {
  Link({.error = 462});
  EXPECT_THAT(told, ElementsAre("off"));
  EXPECT_FALSE(world.isDialogOpen);
  // 462 ended in the "off" hook without a dialog, while 408 is put to the player as a dialog,
  // known here by its button.
  Link({.error = 408});
  EXPECT_EQ(world.dialog.ok, "Новая игра");
}

TEST_F(AccountsTest, SavesThePlayerUnderAFreeName) {
  world.server.Next({.error = 501});  // the server is still at it: that's no refusal
  EXPECT_EQ(Save("Anna"), 0);
  EXPECT_EQ(world.server.World().Hero().avatarId, 2);
  // Now somebody else asks, so "Anna" is a taken name and gives 406. The name "!" fails by itself
  // with 423 and has a hook of its own.
  Player::token = world.server.World().NewPlayer().token;
  EXPECT_EQ(Save("Anna"), 406);
  EXPECT_EQ(Save("!"), 423);
  EXPECT_THAT(told, ElementsAre("saved", "Такое имя уже существует", "wrong name"));
}

TEST_F(AccountsTest, ShowsAPageOfHelpOrSaysThatThereIsNone) {
  std::vector<std::string> pages;
  NetHooks::help.popUp = [&](const std::string& caption, const std::string& text, bool, const std::string&) {
    pages.push_back(caption.empty() || text.empty() ? "" : "page");
  };
  auto ask = [&](const std::string& key) {
    ActionManager::RequestClass_add([key] { ActionManager::GetRequest<InformationRequest>()->Send(key, true, false); },
                                    key);
    ASSERT_TRUE(world.RunUntilIdle());
  };
  ask("gameRules");
  EXPECT_THAT(pages, ElementsAre("page"));
  EXPECT_FALSE(world.isDialogOpen);
  ask("nothing & more");
  EXPECT_TRUE(world.isDialogOpen);
  EXPECT_EQ(pages.size(), 1u);
}

TEST_F(AccountsTest, ShowsTheMainStateOnceTheNewLevelWasSeen) {
  bool isNewLevelShown = true;
  NetHooks::mainState.isNewLevelShown = [&] { return isNewLevelShown; };
  NetHooks::mainState.refreshMenu = [this] { told.push_back("menu"); };
  NetHooks::mainState.updateHeader = [this] { told.push_back("header"); };
  NetHooks::mainState.goblins = [this](const JSONObject& goblins) {
    told.push_back(goblins ? "goblins" : "no goblins");
  };
  ActionManager::GetRequest<MainMenuRequest>()->Send();
  // Three seconds are ample for the answer, yet header and goblins wait until the new level's
  // screen is gone; then a tenth of a second is enough.
  world.Run(3);
  EXPECT_THAT(told, ElementsAre("menu"));
  isNewLevelShown = false;
  world.Run(0.1);
  EXPECT_THAT(told, ElementsAre("menu", "header", "no goblins"));
  EXPECT_FALSE(MainMenuRequest::in_process);
}
