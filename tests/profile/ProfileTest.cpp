/*
 * Plays the client without a window against a practice server and checks the profile, the ratings
 * and the ways that lead into and out of them. A Looker walks through the screens by the names of
 * their objects and reads their texts, which are compared with what the server holds or tells
 * another player. Go is used for plain steps; Tap with a short Run is used where an answer should
 * still be under way. Delayed and refused requests bring answers out of order or make them fail,
 * and what the player did last has to win. Two tests about pictures need no screens and ask the
 * server through a Visitor.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "engine/system/Window.h"
#include "platform/Device.h"
#include "practice/Visitor.h"
#include "practice/arena/Arena.h"
#include "practice/clan/Clan.h"
#include "practice/fight/Fights.h"
#include "profile/ProfileRequest.h"
#include "profile/ratings/UIRating.h"
#include "profile/screen/UIProfile.h"
#include "shell/StateMachine.h"
#include "social/chat/ChatRequestV2.h"
#include "social/chat/UIChatV2.h"

using testing::HasSubstr;

namespace {

struct Looker : GameWorld {
  using GameWorld::GameWorld;
  // Returns a Looker and not the base, so that Confirm can follow in the same chain.
  Looker& Go(Path path) { return HeadlessGame::Go(path), *this; }
  Looker& Confirm() { return Go("UICommonDialog/button_1"); }

  /// The places whose rows are there, which have to follow each other without a gap.
  std::pair<int, int> Places() {
    // The number is what follows the five letters of "place": "place12" gives 12. Rows 31 to 60
    // satisfy 60 - 31 + 1 = 30; a gap or a double would break that sum. The rating must have rows
    // by now, as the first and last are read unchecked.
    std::vector<int> places;
    for (const Ref<Object>& row : PanelOf<UIRating>()->ShownRows()) places.push_back(std::stoi(row->name.substr(5)));
    EXPECT_LE(places.size(), 30u);
    EXPECT_EQ(places.back() - places.front() + 1, std::ssize(places));
    return {places.front(), places.back()};
  }
  // A positive way leads towards the last place, a negative one back to the first. Settling after
  // each drag lets the list catch up before the next.
  void Scroll(float way, int times) {
    for (int i = 0; i < times; ++i) {
      PressAt({320, 500}).MoveTo({320, 500 + way}, 0.3).Release();
      Settle();
    }
  }
};

}  // namespace

TEST(Profile, AStatusIsKept) {
  Looker game("rivals");
  // The braces are part of the player's text and have to come through the label and the server
  // unchanged, without being taken for a placeholder.
  game.Go("CommonPanelHeader/avatar_sprite").Go("statusLine").Write("statusInput", "{0} Hello");
  EXPECT_EQ(game.Go("statusMenu/change").Text("UIProfile/status"), "Статус: \"{0} Hello\"");
  JSONObject seen = game.Other("rival").Ask("/api/profile/view", {{"id", std::to_string(game.Me().id)}});
  EXPECT_EQ(seen.GetObject("profile").GetString("status"), "{0} Hello");
  EXPECT_EQ(seen.GetObject("profile").GetArray("userCards").Length(), 4);
}

TEST(Profile, TheCardsBearTheNameOfTheirOwnerThoughAnotherProfileOpensFirst) {
  Looker game("rivals");
  ProfileRequest::Open(game.Other("rival").id);
  game.RunUntilState(GameState::Profile);
  // The delay begins only now that the rival's profile is open. The own profile is then asked for,
  // and 0.3 seconds later the deck is tapped while the rival is still shown, so the cards must get
  // the rival's name.
  game.Settle().server.delay = 1;
  game.Tap("CommonPanelHeader/avatar_sprite").Run(0.3).Tap("UIProfile/deck");
  game.RunUntilState(GameState::ProfileCollection);
  const std::string owner = game.Practice().PlayerById(game.Other("rival").id)->name;
  EXPECT_THAT(game.Text("UIProfileCardColl/title"), HasSubstr(owner));
}

TEST(Profile, TheLastStatusCountsAndARefusedOneIsTakenBack) {
  Looker game("veteran");
  // Only the first answer is held back for 3 seconds. "Farewell" is sent about 0.4 seconds after
  // "Hello", so the older answer can come last, and the 4 seconds below outlast it.
  game.Go("CommonPanelHeader/avatar_sprite").server.DelayNext("/api/profile/status", 3);
  for (const char* status : {"Hello", "Farewell"}) {
    game.Tap("statusLine").Run(0.2).Write("statusInput", status).Tap("statusMenu/change").Run(0.2);
  }
  game.Run(4);
  EXPECT_EQ(game.Text("UIProfile/status"), "Статус: \"Farewell\"");
  game.server.RefuseNext("/api/profile/status", 500);
  // The refused text leaves the status line but stays in the input.
  game.Tap("statusLine").Run(0.2).Write("statusInput", "Curses").Tap("statusMenu/change").Run(3);
  EXPECT_EQ(game.Text("UIProfile/status"), "Статус: \"Farewell\"");
  game.Go("UICommonDialog/button_close").Go("statusLine");
  EXPECT_EQ(game.Text("statusInput"), "Curses") << "it can be sent again";
}

TEST(Profile, AnOlderRefusalLeavesTheNewerStatus) {
  Looker game("veteran");
  game.Go("CommonPanelHeader/avatar_sprite").server.delay = 1;
  // Just the first request, "Curses", is refused. With a second's delay the refusal arrives when
  // "Hello" has already been sent, and it must not put the older text back into the input.
  game.server.RefuseNext("/api/profile/status", 500);
  for (const char* status : {"Curses", "Hello"})
    game.Tap("statusLine").Run(0.2).Write("statusInput", status).Tap("statusMenu/change").Run(0.2);
  game.Run(6);
  game.Go("UICommonDialog/button_close").Go("statusLine");
  EXPECT_EQ(game.Text("statusInput"), "Hello");
}

TEST(Profile, ALateStatusLeavesThePlayerWhoIsLookedAtSince) {
  Looker game("veteran");
  game.Go("CommonPanelHeader/avatar_sprite").Go("statusLine").server.DelayNext("/api/profile/status", 5);
  game.Write("statusInput", "Hello").Tap("statusMenu/change").Run(0.3).Tap("UIProfile/close").Run(0.5);
  game.Tap("UIMainMenu/rating").RunUntilShown("UIRating/place2");
  game.Run(0.5).Tap("UIRating/place2");
  game.RunUntilState(GameState::Profile);
  std::string shown = game.Text("UIProfile/Name");
  // The second place has to belong to somebody else, or the late answer could overwrite the name
  // without any visible difference.
  ASSERT_NE(shown, game.Me().name);
  // Outlasts the 5 seconds for which the answer about the status is held back.
  game.Run(6);
  EXPECT_EQ(game.Text("UIProfile/Name"), shown);
}

TEST(Profile, GoldThatWasNotTakenComesBackToTheHeader) {
  Looker game("veteran");
  game.Go("CommonPanelHeader/button_settings").Go("UIMainMenuSettings/buttons2").Go("avatar_btn");
  // The server takes nothing for the picture, so whatever the header had already deducted has to
  // return.
  game.server.RefuseNext("/api/profile/avatar", 500);
  game.Go("avatar11/avatarSprite").Go("change_avatar/buy");
  game.Go("UICommonDialog/button_close").Run(3);
  game.CheckHeader();
}

TEST(Profile, APictureThatIsWornAlreadyCostsNothing) {
  practice::Server server({.situation = "clan-leader", .clock = StandingClock});
  Visitor leader(server);
  // Player's and clan's gold are added up, so that the same check works whichever of the two pays.
  auto gold = [&] { return leader.Self().gold + ClanOf(leader.Self())->gold; };
  for (const char* path : {"/api/profile/avatar", "/api/clan/changeAvatar"}) {
    const int before = gold();
    leader.Ask(path, {{"avatarId", "11"}});
    const int left = gold();
    EXPECT_LT(left, before) << path;
    // Choosing the same picture again is accepted and not refused; it merely costs nothing.
    EXPECT_EQ(leader.ErrorOf(path, {{"avatarId", "11"}}), 0);
    EXPECT_EQ(gold(), left) << path;
  }
}

TEST(Profile, APictureThatWasPaidForStaysThePlayersOwn) {
  practice::Server server({.situation = "veteran", .clock = StandingClock});
  Visitor hero(server);
  hero.Ask("/api/profile/avatar", {{"avatarId", "11"}});
  // Read after picture 11 was paid for. Changing to 3 and back to 11 must leave this amount as it
  // is, so neither step may cost anything.
  const int gold = hero.Self().gold;
  for (const char* avatar : {"3", "11"}) hero.Ask("/api/profile/avatar", {{"avatarId", avatar}});
  EXPECT_EQ(std::pair(hero.Self().avatarId, hero.Self().gold), std::pair(11, gold));
}

TEST(Profile, FollowsWhatWasChangedInTheSettingsOverIt) {
  Looker game("veteran");
  game.Go("CommonPanelHeader/avatar_sprite").Go("statusLine").Write("statusInput", "Hello");
  game.Go("statusMenu/change").Go("CommonPanelHeader/button_settings").Go("UIMainMenuSettings/buttons2").Go("name_btn");
  game.Write("inputField", "Raven");
  game.Go("change_name/buy").Go("UIMainMenuSettings/buttons1").Go("language_btn").Go("UILanguageChange/languages1");
  game.Go("UILanguageChange/close").Go("UIMainMenuSettings/close");
  // The profile lay beneath the settings all the while: it has to show the new name, and its label
  // in the new language around the unchanged status.
  EXPECT_EQ(game.Text("UIProfile/Name"), "Raven");
  EXPECT_EQ(game.Text("UIProfile/status"), "Status: \"Hello\"");
}

TEST(Profile, LeadsFromANameInTheChatToALetterAFriendAndAnInvitation) {
  Looker game("clan-leader");
  OtherPlayer stranger = game.NewPlayer("veteran");
  practice::Player& known = *game.Practice().PlayerById(stranger.id);
  // Renamed before writing, so that the message in the chat already bears this name.
  known.name = "Isolde";
  stranger.Ask("/api/chat/message", {{"msg", "Who will have me?"}});
  ChatRequestV2::Open(false);
  game.Settle().Run(1);
  // The newest message is the last in the list; it gets a name of its own by which the path below
  // can find it.
  UIChatV2::inst()->VUL->listOfObjects.back()->object().name = "newest";
  EXPECT_EQ(game.Go("newest/labelName").Text("UIProfile/Name"), "Isolde");
  std::vector<int> squad;
  for (const DataPool::Card& card : PanelOf<UIProfile>()->panel_data.userCards) squad.push_back(card->id);
  // Compared as lists, so the cards have to be the right ones and in the right order.
  EXPECT_EQ(squad, known.SquadById(known.squad).cards);
  EXPECT_THAT(game.Go("UIProfile/trophies").Text("UIProfileTrophyColl/title"), HasSubstr("Isolde"));

  game.Go("UIProfileTrophyColl/close").Go("btn_invite").Go("UIProfile/message").Type("inputChat", "Join us");
  game.Go("btnChat").Go("befriend").Go("UIDIalogYesNo/yes");
  // The three steps are checked on the server: the invitation with the invited player, the letter
  // in their post and the friendship in the hero's list.
  EXPECT_EQ(known.State<practice::ClanLife>().invitedBy, ClanOf(game.Me())->id);
  EXPECT_THAT(stranger.Ask("/api/post/view", {{"userTalkId", std::to_string(game.Me().id)}}).ToString(),
              HasSubstr("Join us"));
  EXPECT_THAT(game.Other("hero").Ask("/api/relationship/FRIEND").ToString(), HasSubstr("Isolde"));
}

TEST(Profile, ShowsABanInPlaceOfTheStatus) {
  Looker game("veteran");
  // The times are in seconds. 3600000000, which is too large for a signed 32-bit number, counts as
  // for ever; 3600 less still shows the time that remains. "block" changes the word, and a mere
  // silence leaves the status in its place.
  const std::pair<const char*, const char*> cases[] = {
      {R"({"ban": true, "reason": "x", "time": 3600000000})", "забанен по причине: x (Навсегда)"},
      {R"({"ban": true, "block": true, "reason": "x", "time": 3599996400})", "заблокирован по причине: x (Осталось"},
      {R"({"silence": true, "time": 60})", "Статус: \"calm\""},
  };
  Ref<UIProfile> screen = PanelOf<UIProfile>();
  for (auto [ban, line] : cases) {
    // The screen is filled directly, without a request, so each case depends on its own data
    // alone.
    screen->Set(ProfileData(JSONObject().Add("status", "calm").Add("ban", JSONObject::Parse(ban))));
    EXPECT_THAT(screen->status->Text(), HasSubstr(line));
  }
}

TEST(Profile, LinksToPlayersAndClansCanBeCopied) {
  Looker game("clan-leader");
  game.Go("CommonPanelFooter_v05/sectors4").Go("UIClan/link");
  const practice::Clan& clan = *ClanOf(game.Me());
  EXPECT_EQ(Device::Clipboard(), fmt::format("[url=clan={}]{}[/url]", clan.id, clan.name));
  game.Go("right_menu/buttons3").Go("member7").Go("UIProfile/link");
  // Taken from the open screen, since the test doesn't know beforehand who stands in the seventh
  // row.
  const ProfileData& member = PanelOf<UIProfile>()->panel_data;
  EXPECT_EQ(Device::Clipboard(), fmt::format("[url=player={}]{}[/url]", member.id, member.name));
}

TEST(Profile, ALeaderPromotesDemotesRemovesAndInvitesAgain) {
  Looker game("clan-leader");
  game.Go("CommonPanelFooter_v05/sectors4").Go("right_menu/buttons3").Go("member7");
  practice::Id id = PanelOf<UIProfile>()->panel_data.id;
  // Looks the member up anew at each call, because rank and clan change between the checks.
  auto membership = [&] { return game.Practice().PlayerById(id)->State<practice::Membership>(); };
  EXPECT_EQ(game.Go("btn_rank_up").Confirm().Text("YourRate"), "Ветеран");
  EXPECT_EQ(membership().rank, practice::ClanRank::Veteran);
  // A veteran can't be removed at once; the button is back only after the demotion below.
  EXPECT_FALSE(game.IsShown("btn_kick"));
  EXPECT_EQ(game.Go("btn_rank_down").Confirm().Go("btn_kick").Confirm().Text("UIProfile/ClanName"), "Не в клане");
  EXPECT_EQ(membership().clanId, 0);

  // Two different refusals, 430 and 500, each have to leave the invitation open for another try.
  // The third is accepted, which makes the three requests counted at the end.
  game.server.RefuseNext("/api/clan/inviteUser", 430);
  game.Go("btn_invite").Back().Run(1);
  game.server.RefuseNext("/api/clan/inviteUser", 500);
  game.Go("btn_invite").Back().Run(1);
  EXPECT_EQ(game.Text("btn_invite_lbl"), "Пригласить в клан") << "after a refusal";
  EXPECT_EQ(game.Go("btn_invite").Text("btn_invite_lbl"), "Приглашение отправлено");
  EXPECT_EQ(game.server.TimesAsked("/api/clan/inviteUser"), 3);
}

TEST(Profile, ALeaderWhoStepsDownIsFollowedByTheMarshal) {
  Looker game("clan-leader");
  game.Go("CommonPanelFooter_v05/sectors4").Go("right_menu/buttons3").Go("member1").Go("btn_rank_down").Confirm();
  EXPECT_TRUE(Player::isClanVeteran());
  // The first row was the player's own before; after the step down it shows the new leader.
  EXPECT_EQ(game.Go("UIProfile/return").Text("member1/rank_label"), "Лидер");
}

TEST(Rating, LeadsToBothEndsAndBackToTheOwnRow) {
  Looker game("veteran");
  game.Go("UIMainMenu/rating").Go("topTabs/tabs0").Go("bottomTabs/tabs0").Run(2);
  int all = static_cast<int>(game.Practice().Players().size()), own = std::stoi(game.Text("playerPosition"));
  game.Scroll(380, 20);
  EXPECT_EQ(game.Places().second, all);
  // The list holds 30 rows at most, so scrolling away drops those at the end. Coming back has to
  // fetch them again and reach the same last place.
  game.Scroll(-380, 7);
  game.Scroll(380, 10);
  EXPECT_EQ(game.Places().second, all) << "an end that was dropped is loaded again";

  game.Go("moveButton").Run(3);
  EXPECT_EQ(game.Text("place" + std::to_string(own) + "/PlayerName"), "Aldric");
  // The button works both ways: from elsewhere it leads to the own row, and from there to the top.
  game.Go("moveButton").Run(3);
  EXPECT_EQ(game.Places().first, 1);
  game.Go("place2");
  EXPECT_EQ(game.Text("UIProfile/Name"), game.Text("place2/PlayerName"));
}

TEST(Rating, OfAnEventLeavesTheOwnPlaceFreeInAWindowThatGetsLower) {
  Looker game("halloween");
  Window::Resize(640, 1492);
  game.Run(0.5);
  game.Go("UIMainMenu/halloweenRating_btn").Run(2);
  Window::Resize(640, 1136);
  // The tap itself is the check: the button has to be within reach after the open rating lost 356
  // of its height.
  game.Run(0.5).Tap("UIEventRating/btnBig");
}

TEST(Rating, SettingsOverOneOfItsProfilesHaveTheValleyBehindThem) {
  Looker game;
  game.Go("UIMainMenu/rating").Go("place2").Go("CommonPanelHeader/button_settings").Run(1);
  EXPECT_TRUE(game.IsShown("UIMainBackground"));
  game.Go("UIMainMenuSettings/frame_obj/close").Go("UIProfile/close");
  EXPECT_TRUE(game.IsShown("UIRating/place2"));
  // The background belongs to the settings only; once they and the profile are closed, the rating
  // must be free of it.
  EXPECT_FALSE(game.IsShown("UIMainBackground"));
}

TEST(Rating, ShowsOnlyTheTabThatWasChosenLastAndFollowsAWin) {
  Looker game("clan-leader");
  game.Go("UIMainMenu/rating").Go("topTabs/tabs0");
  int before = std::stoi(game.Text("playerPosition"));
  OtherPlayer me = game.Other("hero");
  // The wins are made as the same player but past the client, which has to learn the new place by
  // asking again.
  for (int wins = 0; wins < 6; ++wins) {
    me.Ask("/api/pvp/join", {{"bot", "1"}});
    practice::Referee& fight = *practice::FightOf(game.Me());
    fight.Win(fight.SideOf(game.Me()));
    me.Ask("/api/pvp");
  }
  // The clan rating's answer comes a second late, when the players' tab has been chosen again. It
  // must not replace that tab, which the player's own name on the button shows.
  game.server.DelayNext("/api/clan/rating", 1);
  game.Tap("topTabs/tabs2").Tap("topTabs/tabs0").Run(3);
  EXPECT_EQ(game.Text("moveButton/playerName"), "Aldric");
  // A better place is a smaller number.
  EXPECT_LT(std::stoi(game.Text("playerPosition")), before);
}
