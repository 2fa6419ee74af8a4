/*
 * Plays the forum's panels against a practice server: topics, answers, polls, drafts, links and
 * the clan's own forum. ForumWorld follows its taps with a rest in which answers and windows
 * arrive, and it sets up topics by asking the server as other players. Tests about timing use
 * plain Tap and Run instead, so that an answer is still under way when the next step comes. Drafts
 * and the way back outlive a single panel, which is why many tests leave and return.
 */
#include <gmock/gmock.h>

#include <set>

#include "GameWorld.h"
#include "clan/home/UIClan.h"
#include "data/Player.h"
#include "engine/system/Window.h"
#include "platform/Device.h"
#include "practice/clan/Clan.h"
#include "practice/forum/Forum.h"
#include "practice/staff/Sanctions.h"
#include "social/forum/ForumRequest.h"
#include "social/forum/UIForum.h"
#include "social/forum/VULE_ForumPoll.h"
#include "text/Loc.h"
#include "ui/text/LocalURL.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/hints/Bubble.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Begin writes the same forum id as the text "4", so the two have to change together.
constexpr int kTavern = 4, kNotAllowed = 403;

struct ForumWorld : GameWorld {
  using GameWorld::GameWorld;

  VandrelUnlimitedList& List() { return *UIForum::inst()->VUL; }
  ForumWorld& Rest() {
    Settle().Run(0.6);
    return *this;
  }
  ForumWorld& Do(Path path) {
    Tap(path);
    return Rest();
  }
  /// The path of something in the row with this place in the list.
  std::string InRow(int place, const std::string& what) {
    // Names each shown row after its element's id, so the wanted place must be on screen. The path
    // is asked for anew each time, as the rows change with the list. In a chain like
    // Do(a).Do(InRow(0, b)) this works because C++17 evaluates the object before the arguments.
    for (const auto& row : List().listOfObjects) row->object().name = "place" + std::to_string(row->GetElement()->id);
    return "UIForum/place" + std::to_string(place) + "/" + what;
  }
  ForumWorld& Read(int topic, ForumType type = ForumType::Main) {
    ForumRequest::OpenTopic(topic, type);
    return Rest();
  }
  ForumWorld& Follow(const std::string& target) {
    (*LocalURL::CheckURLTag(target))();
    return Rest();
  }
  std::vector<std::string> Listed(const char* key) {
    std::vector<std::string> texts;
    for (const auto& entry : List().listOfElements) texts.push_back(entry->response.GetString(key));
    return texts;
  }
  /// Gives its id.
  int Begin(const OtherPlayer& author, practice::Fields fields, const std::string& forum = "/api/forum") {
    // Fields is a list that may repeat a name, as a poll does with one entry for each option. The
    // general forum gets forum 4 and the clan's gets 1. The new topic is the one with the highest
    // id.
    fields.insert(fields.end(),
                  {{"forumId", forum == "/api/forum" ? "4" : "1"}, {"name", "A topic"}, {"msg", "first"}});
    EXPECT_FALSE(author.Ask(forum + "/addThread", fields).ContainsKey("error"));
    return static_cast<int>(Practice().All<practice::ForumTopic>().rbegin()->first);
  }
  std::string Answer(const OtherPlayer& author, int topic, const std::string& text) {
    // The reply isn't looked at, and the id given back is simply the highest, so the author must
    // be allowed to write there.
    author.Ask("/api/forum/addMessage", {{"threadId", std::to_string(topic)}, {"msg", text}});
    return std::to_string(Practice().All<practice::ForumPost>().rbegin()->first);
  }
  std::string Dialog() {
    return UICommonDialog::instance()->IsShown() ? UICommonDialog::instance()->Request().text : "";
  }
};

}  // namespace

TEST(Forum, ATopicIsBegunAnsweredChangedAndAMessageDeleted) {
  ForumWorld world;
  world.Do("communication").Do("UICommunicationPanel/forum").Do(world.InRow(kTavern, "mainWgt")).Do("forumWrite");
  world.Type("inputTitle", "[ff0000]Привет, all").Type("inputTopicMessage", "я").Tap("UIForumCreationPanel/buttonSend");
  EXPECT_TRUE(Bubble::IsActive());
  Bubble::Close();
  // Type adds to what the field holds: the refused "я" is still there and becomes "я here".
  world.Type("inputTopicMessage", " here");
  world.Do("UIForumCreationPanel/buttonSend");
  EXPECT_EQ(world.server.TimesAsked("/api/forum/addThread"), 1);
  EXPECT_EQ(world.Listed("name").size(), 3u);
  EXPECT_EQ(world.Text(world.InRow(0, "labelForumTitle")), "Привет, all");

  world.Do(world.InRow(0, "mainWgt"));
  for (const char* text : {"one", "два"}) {
    // Each post's answer gets lost, so the client has to find out by itself that it arrived. The
    // list below may hold each text just once.
    world.server.LoseNextAnswer("/api/forum/addMessage");
    world.Do("topicWrite").Type("inputMessage", text);
    world.Do("UIForumCreationPanel/buttonSend");
  }
  EXPECT_THAT(world.Listed("text"), ElementsAre("я here", "one", "два"));

  // The first buttonSend turns the chosen message into an editable one, and the second sends it,
  // so "два" becomes "два!".
  world.Do(world.InRow(2, "wgtMessage")).Do("UIForumCreationPanel/buttonSend").Type("inputMessage", "!");
  world.Do("UIForumCreationPanel/buttonSend");
  EXPECT_EQ(world.Text(world.InRow(2, "messageText")), "два!");
  EXPECT_EQ(world.Text(world.InRow(2, "messageEditor")), "Сообщение изменено игроком Aldric");

  // Kept before the deletion, since the entry then leaves the list. After the restore the message
  // has to come back to its old place between the other two.
  std::string deleted = world.Listed("id").at(1);
  world.Do(world.InRow(1, "wgtMessage")).Do("UIForumCreationPanel/buttonDelete").Do("UIDIalogYesNo/yes");
  EXPECT_THAT(world.Listed("text"), ElementsAre("я here", "два!"));
  EXPECT_EQ(world.NewPlayer("admin").Ask("/api/moder/restoreMessage", {{"messageId", deleted}}).GetInt("error"), 0);
  world.Run(5);
  EXPECT_THAT(world.Listed("text"), ElementsAre("я here", "one", "два!"));
}

TEST(Forum, ALongTopicHasNoGapAndOpensAgainWhereItWasLeft) {
  ForumWorld world;
  OtherPlayer other = world.NewPlayer();
  int topic = world.Begin(other, {});
  std::vector<std::string> all{"first"}, ids;
  for (int i = 1; i < 70; ++i) ids.push_back(world.Answer(other, topic, all.emplace_back("post " + std::to_string(i))));
  ForumRequest::OpenForum(kTavern);
  world.Rest().Do(world.InRow(0, "mainWgt"));
  for (int step = 0; step < 400 && (world.List().GetMaxElementId() < 69 || world.List().bottomLineOfPanel() > 0);
       ++step) {
    // Moves by at most 90 and by no more than 1 past the end, so pages are reached by scrolling.
    // The loop stops when element 69, the last of 70, is loaded and the end is in view.
    world.List().scroll().MoveBy({0, std::min(90.f, world.List().bottomLineOfPanel() + 1)});
    world.Frames(2);
  }
  EXPECT_EQ(world.Listed("text"), all);

  // One goes and two come while the player stands at the end.
  other.Ask("/api/forum/removeMessage", {{"msgId", ids[65]}});
  // all begins with the opening message and ids doesn't, so ids[65] is "post 66", which stands at
  // all[66].
  all.erase(all.begin() + 66);
  for (const char* text : {"new 1", "new 2"}) world.Answer(other, topic, all.emplace_back(text));
  world.Run(6);
  EXPECT_EQ(world.Listed("text"), all);

  world.Do("objButtonReturn").Do(world.InRow(0, "mainWgt"));
  EXPECT_GT(world.List().GetIdOfElement(true), 55);
  world.Do("pageUpBtn").Run(2);
  EXPECT_EQ(world.List().GetIdOfElement(true), 0);
}

TEST(Forum, ALongListShowsEachTopicOnceWhileNewOnesComeAndKeepsItsPlace) {
  ForumWorld world;
  OtherPlayer staff = world.NewPlayer("moderator");
  for (int i = 0; i < 100; ++i) world.Begin(staff, {});
  ForumRequest::OpenForum(kTavern);
  world.Rest();
  for (int i = 0; i < 3; ++i) world.Begin(staff, {});
  for (int step = 0; step < 600 && (world.List().GetMaxElementId() < 104 || world.List().bottomLineOfPanel() > 0);
       ++step) {
    world.List().scroll().MoveBy({0, std::min(90.f, world.List().bottomLineOfPanel() + 1)});
    world.Frames(2);
  }
  world.Run(5);
  std::vector<std::string> ids = world.Listed("id");
  // The tavern starts with 2 topics and gets 100 before it is opened. The 3 begun afterwards move
  // the server's pages along under the client, which may neither repeat a topic at the seam nor
  // lose one of the 102.
  EXPECT_EQ(ids.size(), 102u);
  EXPECT_EQ(std::set(ids.begin(), ids.end()).size(), ids.size());

  int top = world.List().GetIdOfElement(true);
  world.Do(world.InRow(102, "mainWgt")).Do("objButtonReturn");
  EXPECT_EQ(world.List().GetIdOfElement(true), top);
}

TEST(Forum, APostThatIsSentAgainByHandAppearsOnce) {
  ForumWorld world;
  OtherPlayer other = world.NewPlayer();
  int topic = world.Begin(other, {});
  for (int i = 1; i < 44; ++i) world.Answer(other, topic, "post");
  world.Read(topic).Do("pageDownBtn");  // the post fills this page, and another one begins
  world.server.DelayNext("/api/forum/addMessage", 30);
  // In the first round the second tap, 8 after the first, repeats a post whose answer is 30 away.
  // The second round writes the same text as a new post. That makes 3 requests but 2 messages, so
  // a repeat can't be told by its text alone.
  for (int times : {2, 1}) {
    world.Do("topicWrite").Type("inputMessage", "+1");
    for (int i = 0; i < times; ++i) world.Tap("UIForumCreationPanel/buttonSend").Run(8);
  }
  world.Run(20);
  EXPECT_EQ(world.server.TimesAsked("/api/forum/addMessage"), 3);
  EXPECT_EQ(std::ranges::count(world.Listed("text"), "+1"), 2);
}

TEST(Forum, AWindowThatGetsLowerLeavesItsFooterFree) {
  ForumWorld world;
  int topic = world.Begin(world.NewPlayer(), {});
  // The topic is laid out for a height of 1492 and then shown in 1136, so the footer has to move
  // up with the window for its button to be tapped.
  Window::Resize(640, 1492);
  world.Read(topic);
  Window::Resize(640, 1136);
  world.Run(0.5).Tap("topicWrite");
}

TEST(Forum, AFightThatBreaksInLeavesWhatIsBeingWritten) {
  ForumWorld world;
  int topic = world.Begin(world.NewPlayer(), {});
  world.Read(topic).Do("topicWrite").Type("inputMessage", "half a");
  // Stands for a fight that takes the screen away. Type adds to the draft that was kept, so "half
  // a" becomes "half a thought". After sending, the next form has to be empty.
  world.GoTo(GameState::RewardTemp).GoTo(GameState::MainMenu);
  world.Read(topic).Do("topicWrite").Type("inputMessage", " thought");
  world.Do("UIForumCreationPanel/buttonSend");
  EXPECT_THAT(world.Listed("text"), ElementsAre("first", "half a thought"));
  world.GoTo(GameState::RewardTemp).GoTo(GameState::MainMenu);
  world.Read(topic).Do("topicWrite");
  EXPECT_EQ(world.Text("inputMessage"), "");

  world.Type("inputMessage", "private");
  world.GoTo(GameState::RewardTemp).GoTo(GameState::MainMenu);
  // A new token makes the client another player, who must not see the draft.
  Player::token = world.NewPlayer().token;
  world.Read(topic).Do("topicWrite");
  EXPECT_EQ(world.Text("inputMessage"), "") << "that was another player's";
}

TEST(Forum, AMessageThatArrivedLateIsNotOfferedAgain) {
  ForumWorld world;
  world.Read(world.Begin(world.NewPlayer(), {})).Do("topicWrite").Type("inputMessage", "once is enough");
  // The form is left at 1 with the answer due at 8. The arrival has to remove the draft even
  // though another form is open by then.
  world.server.DelayNext("/api/forum/addMessage", 8);
  world.Tap("UIForumCreationPanel/buttonSend").Run(1);
  world.GoTo(GameState::RewardTemp).GoTo(GameState::Forum);
  world.Rest().Do(world.InRow(0, "objButtonAnswer"));
  world.Run(10).Back().Run(0.6);
  world.Do("topicWrite");
  EXPECT_EQ(world.Text("inputMessage"), "");
}

TEST(Forum, ALateAnswerLeavesWhatHasBeenWrittenSince) {
  ForumWorld world;
  world.Read(world.Begin(world.NewPlayer(), {})).Do("topicWrite").Type("inputMessage", "hello");
  // "hello" is sent at 0, " there" is typed at 1 and the answer comes at 2. It belongs to what was
  // sent, so it may neither close the form nor clear the longer text.
  world.server.delay = 2;
  world.Tap("UIForumCreationPanel/buttonSend").Run(1).Type("inputMessage", " there").Run(3);
  EXPECT_THAT(world.Listed("text"), ElementsAre("first", "hello"));
  ASSERT_TRUE(world.IsShown("inputMessage"));
  EXPECT_EQ(world.Text("inputMessage"), "hello there");

  world.Back().Run(0.6);
  world.Do(world.InRow(1, "wgtMessage")).Do("UIForumCreationPanel/buttonSend").Type("inputMessage", "!");
  world.Tap("UIForumCreationPanel/buttonSend").Run(0.5).Back().Run(0.6);
  world.Tap("topicWrite").Run(0.6).Type("inputMessage", "and more").Run(3);
  EXPECT_EQ(world.Text(world.InRow(1, "messageText")), "hello!");
  EXPECT_TRUE(world.IsShown("inputMessage"));
  EXPECT_EQ(world.Text("inputMessage"), "and more");
}

TEST(Forum, ATopicThatArrivesWhileTheNextIsBegunIsListed) {
  ForumWorld world;
  ForumRequest::OpenForum(kTavern);
  world.Rest().Do("forumWrite").Type("inputTitle", "One").Type("inputTopicMessage", "first");
  // The form for "One" is closed at 0.5, and the one for "Two" is open when the answer comes at 3.
  // The list has to gain the first topic while the second keeps its title.
  world.server.DelayNext("/api/forum/addThread", 3);
  world.Tap("UIForumCreationPanel/buttonSend").Run(0.5).Back().Run(0.6);
  world.Tap("forumWrite").Run(0.6).Type("inputTitle", "Two").Run(4);
  EXPECT_THAT(world.Listed("name"), testing::Contains("One"));
  EXPECT_EQ(world.Text("inputTitle"), "Two");
}

TEST(Forum, APostedSquadIsCopiedAndGoesWithAllElseOfItsAuthor) {
  ForumWorld world("rivals");
  OtherPlayer author = world.Other("rival");
  int topic = world.Begin(world.Other("hero"), {}), authors = world.Begin(author, {});
  world.Answer(author, topic, "Mine[br][center][card=10,9][card=11,9][br][card=5,9][card=4,9][/center]");
  world.Read(topic).Do(world.InRow(1, "copySquad")).Do("UICopySquad/squadSlot2").Do("UICopySquad/change");
  EXPECT_THAT(world.Me().SquadById(2).cards, ElementsAre(10, 11, 5, 4));

  // This takes away everything by the rival: the answer in the hero's topic and the rival's own
  // topic, which even its author can't open any more.
  world.NewPlayer("admin").Ask("/api/moder/deleteMessages", {{"userId", std::to_string(author.id)}});
  world.Run(6);
  EXPECT_THAT(world.Listed("text"), ElementsAre("first"));
  EXPECT_EQ(author.Ask("/api/forum/thread", {{"threadId", std::to_string(authors)}}).GetInt("error"), kNotAllowed);
}

TEST(Forum, APollIsMadeAndEachPlayerVotesOnce) {
  ForumWorld world;
  ForumRequest::OpenForum(kTavern);
  world.Rest().Do("button_pool").Type("inputPollTitle", "Tea?").Type("inputPollMessage", "Say");
  world.Type("inputOption1", "[ff0000]Да").Tap("UIForumCreationPollPanel/buttonSend");
  EXPECT_TRUE(Bubble::IsActive());
  Bubble::Close();
  // Option 2 stays empty and is left out, so the third field becomes the second answer and nothing
  // is shown at index 2.
  world.Type("inputOption3", "No");
  world.server.RefuseNext("/api/forum/addThread", kNotAllowed);
  world.Do("UIForumCreationPollPanel/buttonSend").Do("UICommonDialog/button_close");
  world.Do("UIForumCreationPollPanel/buttonSend").Do(world.InRow(0, "mainWgt"));
  EXPECT_EQ(world.Text("optionButtons0/answer"), "1) [ff0000]Да");
  EXPECT_FALSE(world.IsShown("optionButtons2"));

  OtherPlayer other = world.NewPlayer();
  // Only the first vote of a player counts. The other player's 0 and this player's 0 make 2 of 2,
  // hence 100%; if the vote for 1 counted too, it would be 67%.
  for (const char* option : {"0", "1"})
    other.Ask("/api/forum/vote", {{"threadId", std::to_string(UIForum::View()->threadId)}, {"optionId", option}});
  world.Do("optionButtons0/vote");
  EXPECT_FALSE(world.IsShown("optionButtons1/vote"));
  EXPECT_EQ(world.Text("optionButtons0/textCount"), "100% (2)");

  const std::string topic = std::to_string(UIForum::View()->threadId);
  for (world.Run(6); world.List().scroll().Part() > 0; world.Frames(1, 0.1)) world.List().scroll().MoveBy({0, -80});
  world.Run(6);
  world.NewPlayer().Ask("/api/forum/vote", {{"threadId", topic}, {"optionId", "1"}});
  world.Run(6);
  EXPECT_EQ(world.Text("optionButtons0/textCount"), "67% (2)") << "also with a long talk below it";

  world.Do(world.InRow(0, "wgtMessage")).Do("UIForumCreationPollPanel/buttonSend").Type("inputOption3", "Coffee");
  world.Do("UIForumCreationPollPanel/buttonSend");
  EXPECT_EQ(world.Text("optionButtons2/answer"), "3) Coffee");
  EXPECT_EQ(world.Text("optionButtons2/textCount"), "0% (0)");
}

TEST(Forum, SharesShowADecimalOnlyWhereWholeOnesDontAddUp) {
  // Three equal shares round to 33 and add up to 99, so they show 33.3. For 2 to 1 the rounded 67
  // and 33 make 100 and stay whole. No votes must give 0% and not divide by zero, and twice
  // INT_MAX needs a sum wider than int.
  const std::pair<std::vector<int>, std::string> cases[] = {{{1, 1, 1}, "33.3% (1)"},
                                                            {{1, 1}, "50% (1)"},
                                                            {{2, 1}, "67% (2)"},
                                                            {{0, 0}, "0% (0)"},
                                                            {{INT_MAX, INT_MAX}, "50% (2147483647)"}};
  for (const auto& [votes, first] : cases) EXPECT_EQ(VULE_ForumPoll::SharesOf(votes)[0].text, first);
}

TEST(Forum, OnlyAuthorsAndModeratorsChangeWhatWasWritten) {
  ForumWorld world("moderator");
  OtherPlayer author = world.NewPlayer(), stranger = world.NewPlayer();
  int topic = world.Begin(author, {});
  // One set of fields serves all the actions, each of which takes what it needs. The topic and the
  // message are the author's, so the server itself has to refuse the stranger, whatever a client
  // would show.
  practice::Fields fields{{"threadId", std::to_string(topic)},
                          {"msgId", world.Answer(author, topic, "mine")},
                          {"msg", "yours"},
                          {"name", "Yours"},
                          {"forumId", "1"}};
  for (std::string action :
       {"editMessage", "editThread", "removeMessage", "removeThread", "closeThread", "attachThread", "addThread"})
    EXPECT_EQ(stranger.Ask("/api/forum/" + action, fields).GetInt("error"), kNotAllowed) << action;
  world.Practice().PlayerById(stranger.id)->State<practice::Sanctions>().bannedUntil = world.Practice().Time() + 3600;
  EXPECT_EQ(stranger.Ask("/api/forum/addMessage", fields).GetInt("error"), kNotAllowed);

  world.Read(topic).Do("topicClose");
  EXPECT_EQ(world.Text(world.InRow(1, "closedName")), "Aldric закрывает тему");
  EXPECT_EQ(author.Ask("/api/forum/addMessage", fields).GetInt("error"), kNotAllowed);
  world.Tap("topicWrite").Run(0.3);
  EXPECT_FALSE(world.IsShown("UIForumCreationPanel/inputMessage"));
  Bubble::Close();
  world.Do("topicDelete").Do("UIDIalogYesNo/yes");
  EXPECT_TRUE(UIForum::View()->IsTopicList());
  EXPECT_EQ(author.Ask("/api/forum/thread", fields).GetInt("error"), kNotAllowed);
  // Deleting only hides the topic: restored by an admin, it opens again under the same id.
  world.NewPlayer("admin").Ask("/api/moder/restoreThread", fields);
  EXPECT_TRUE(author.Ask("/api/forum/thread", fields).ContainsKey("forum"));
}

TEST(Forum, AClansForumIsItsMembersAloneAndLostWithAKick) {
  ForumWorld world("clan-recruit");
  int topic = world.Begin(world.Other("hero"), {}, "/api/clanForum");
  OtherPlayer outsider = world.NewPlayer();
  practice::Fields fields{
      {"threadId", std::to_string(topic)}, {"forumId", "1"}, {"clanId", std::to_string(Player::clanUser.clan_id)}};
  // The last path asks the general forum for the clan's topic, so knowing the id must not be
  // enough there either.
  for (const char* path : {"/api/clanForum", "/api/clanForum/threads", "/api/clanForum/thread", "/api/forum/thread"})
    EXPECT_EQ(outsider.Ask(path, fields).GetInt("error"), kNotAllowed) << path;

  world.Do("CommonPanelFooter_v05/sectors4").Do("right_menu/buttons5").Do("UIForum/close");
  EXPECT_EQ(StateMachine::State(), GameState::Clan);
  world.Do("right_menu/buttons5").Do(world.InRow(1, "mainWgt")).Do(world.InRow(0, "mainWgt"));
  EXPECT_THAT(world.Listed("text"), ElementsAre("first"));
  // The client isn't told directly and has to notice the kick by itself: within 6 it must be back
  // in the menu, with the clan's texts gone from the list.
  practice::Dismiss(world.Me());
  world.RunUntilState(GameState::MainMenu, 6);
  EXPECT_EQ(world.Dialog(), Loc::Get("forum_not_enough_rights"));
  EXPECT_THAT(world.Listed("text"), IsEmpty());
}

TEST(Forum, AVoteStaysInTheForumInWhichItWasGiven) {
  ForumWorld world("clan-recruit");
  int poll = world.Begin(world.Other("hero"), {{"poll", "Yes"}, {"poll", "No"}}, "/api/clanForum");
  int other = world.Begin(world.NewPlayer(), {});
  world.Read(poll, ForumType::Clan).Run(2);
  world.server.delay = 1;
  // The button is found while the poll is on screen. At 0.3 the other topic is asked for but not
  // there, its answer due at 1, so the tap still meets the clan's poll. The vote has to go to the
  // forum of what is shown, not of what is coming.
  Ref<Object> vote = world.Find("optionButtons0/vote");
  ForumRequest::OpenTopic(other);
  world.Run(0.3).PressAt(Window::SceneToPixel(vote->WorldPosition())).Run(0.1).Release().Run(5);
  EXPECT_EQ(world.server.TimesAsked("/api/clanForum/vote"), 1);
}

TEST(Forum, LinksLeadBackToTheTopicThatTheyStoodIn) {
  ForumWorld world("clan-leader");
  OtherPlayer other = world.NewPlayer();
  int first = world.Begin(other, {}), second = world.Begin(other, {});
  world.Read(first).Follow("topic=" + std::to_string(second)).Tap("btnCopyURL");
  EXPECT_EQ(Device::Clipboard(), "[url=topic=" + std::to_string(second) + "]A topic[/url]");
  Bubble::Close();
  world.Do("objButtonReturn");
  EXPECT_EQ(UIForum::View()->threadId, first);

  world.Follow("clan=2");
  ASSERT_EQ(StateMachine::State(), GameState::Clan);
  world.Do("UIClanHeader/back");
  EXPECT_EQ(StateMachine::State(), GameState::Forum);
  // Three steps back: from the topic to its list, to the forums and out of them. Neither link has
  // left a step behind.
  world.Do("objButtonReturn").Do("objButtonReturn").Do("objButtonReturn");
  EXPECT_EQ(StateMachine::State(), GameState::CommunicationPanel);
}

TEST(Forum, GoingBackAlongALinkTwiceBeforeTheAnswerIsOneStep) {
  ForumWorld world("clan-leader");
  for (bool ofClan : {true, false}) {
    const ForumType type = ofClan ? ForumType::Clan : ForumType::Main;
    const std::string forum = ofClan ? "/api/clanForum" : "/api/forum";
    int first = world.Begin(world.Other("hero"), {}, forum), second = world.Begin(world.Other("hero"), {}, forum);
    for (const std::string& link : {fmt::format("topic={}{}", second, ofClan ? "=clan" : ""), std::string("clan=2")}) {
      SCOPED_TRACE(forum + " " + link);
      world.Read(first, type).Follow(link);
      world.server.delay = 3;
      // The answer takes 3 and the second Back comes at 2, while the first is still under way. It
      // may not count as a further step, which would lead past the first topic. A Back after the
      // answer is a new step and leads to the list.
      world.Back().Run(2);
      EXPECT_NE(StateMachine::State(), GameState::MainMenu);
      world.Back().Run(9);
      EXPECT_EQ(StateMachine::State(), GameState::Forum);
      EXPECT_EQ(UIForum::View()->threadId, first);
      world.server.delay = 0.1;
      world.Back();
      world.Rest();
      EXPECT_TRUE(UIForum::View()->IsTopicList());
    }
  }
}

TEST(Forum, ALinkThatWasLeftForTheMenuNoLongerLeadsBack) {
  ForumWorld world;
  OtherPlayer other = world.NewPlayer();
  int first = world.Begin(other, {}), second = world.Begin(other, {});
  // Going to the menu has to forget the way back to the first topic. Opening the second one by
  // itself then makes its return lead to the list.
  world.Read(first).Follow("topic=" + std::to_string(second)).GoTo(GameState::MainMenu);
  world.Read(second).Do("objButtonReturn");
  EXPECT_TRUE(UIForum::View()->IsTopicList());
}

TEST(Forum, TheOwnClansForumStaysOpenAfterAVisitToAnotherClan) {
  ForumWorld world("clan-leader");
  int topic = world.Begin(world.Other("hero"), {}, "/api/clanForum");
  world.Do("CommonPanelFooter_v05/sectors4").Do("right_menu/buttons5").Read(topic, ForumType::Clan);
  // The visit shows another clan. Coming back has to restore the own one, both for the forum's
  // lists, which must open without a refusal, and for the clan that closing leads to.
  world.Follow("clan=2").Do("UIClanHeader/back").Do("objButtonReturn").Do("objButtonReturn");
  EXPECT_EQ(world.Dialog(), "");
  world.Do("UIForum/close");
  EXPECT_EQ(UIClan::IdClan(), Player::clanUser.clan_id);
}

TEST(Forum, NewsAndAnswersAreUnreadUntilTheyAreOpened) {
  ForumWorld world("forum-news");
  world.Do("btnNews");
  EXPECT_EQ(world.Text("UIForum/labelTitle"), "Форум открыт!");
  EXPECT_EQ(Player::newNewsId, 0);
  world.Do("objButtonReturn");
  EXPECT_FALSE(world.IsShown("forumWrite"));
  world.Do("objButtonReturn");
  EXPECT_EQ(StateMachine::State(), GameState::CommunicationPanel);

  int topic = world.Begin(world.Other("hero"), {});
  world.Answer(world.NewPlayer(), topic, "an answer");
  world.Do("UICommunicationPanel/forum");
  // The new topic and its answer count as one, and opening it takes the count back to 0.
  EXPECT_EQ(Player::newForumCount, 1);
  world.Read(topic);
  EXPECT_EQ(Player::newForumCount, 0);
}
