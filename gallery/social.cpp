/*
 * Sets out pictures of the chat, the mail and the friends list. Other players of the practice
 * world speak, duel, ban and write through the same server calls as a client, mostly before the
 * panel is opened, so that it opens with their words in it. NamedTalker makes these players, with
 * fixed names and avatars that keep the pictures alike from run to run. The exhibits then follow
 * the paths from the main menu, and a few steps act on the open panel directly.
 */
#include "gallery/Exhibit.h"
#include "platform/Device.h"
#include "practice/arena/Duels.h"
#include "practice/company/Company.h"
#include "practice/fight/Referee.h"
#include "shell/StateMachine.h"
#include "social/chat/ChatElement.h"
#include "social/chat/UIChat.h"
#include "social/chat/UIChatV2.h"

namespace gallery {
namespace {

constexpr const char *kTalk = "UIMainMenu/communication", *kToChat = "UICommunicationPanel/chat",
                     *kToMail = "UICommunicationPanel/mail", *kFirstTalk = "UIMail/VUL/open";

// Writes the name and avatar straight into the practice world, found by the new player's id. It
// has to happen before the player speaks or fights, so that what he sends goes out under this
// name.
OtherPlayer NamedTalker(HeadlessGame& game, const char* name, int avatar) {
  OtherPlayer other = game.NewPlayer();
  game.Practice().PlayerById(other.id)->name = name;
  game.Practice().PlayerById(other.id)->avatarId = avatar;
  return other;
}

/// One that is over, one that runs, and a challenge.
void PostThreeDuels(HeadlessGame& game) {
  OtherPlayer host = NamedTalker(game, "Isolde", 6), guest = NamedTalker(game, "Brannagh", 2);
  game.Practice().PlayerById(guest.id)->squad = 1;
  // The duel that ends comes first, and it is played out before the second is posted; so the chat
  // holds one finished fight and one that still runs.
  for (bool ends : {true, false}) {
    int message = host.Ask("/api/fight/addChatFight").GetInt("msgId");
    // Joining takes the id from the host's answer, so the guest is sure to enter this very
    // challenge.
    guest.Ask("/api/fight/joinChatFight", {{"msgId", std::to_string(message)}});
    practice::Game& world = game.Practice();
    // Takes the referee with the last key, which is the fight just joined. Doing this after the
    // second join would end the other duel instead.
    if (ends) world.Find<practice::Referee>(world.All<practice::Referee>().rbegin()->first)->PlayOut();
  }
  // Nobody joins this one, so it stays an open challenge.
  NamedTalker(game, "Corwen", 4).Ask("/api/fight/addChatFight", {{"levelRest", "1"}});
}

// Gives the chat a message from a stranger, whose name can then be pressed to reach his profile
// and write to him.
void GreetsTheChat(HeadlessGame& game) { NamedTalker(game, "Isolde", 6).Ask("/api/chat/message", {{"msg", "Hello!"}}); }

void PostHostileWords(HeadlessGame& game) {
  // The name carries a colour tag, a line break and a long run without a space, three things that
  // can upset a row's layout.
  OtherPlayer troll = NamedTalker(game, "[ff0000]Sir\nWWWWWWWWWWWWWWWWWWWWWWWW", 5);
  // Three texts: one with colour and link tags, one of 90 wide letters with no place to break, and
  // one that mixes a long word, a smiley and an alignment tag. All are sent as answers to the
  // player.
  for (const std::string& text : {std::string("[00ff00]green?[-] [url=www.example.test]gold[/url]"),
                                  std::string(90, 'W'), std::string(40, 'W') + " :) [right]right"})
    troll.Ask("/api/chat/message", {{"msg", text}, {"answerId", std::to_string(game.Me().id)}});
}

void AnnounceABan(HeadlessGame& game) {
  // The pedlar must write before the ban, as he may not afterwards. The warden comes from the
  // admin save and speaks the player's language.
  OtherPlayer pedlar = NamedTalker(game, "GoldForYou", 5), warden = game.NewPlayer("admin");
  game.Practice().PlayerById(warden.id)->name = "Warden";
  game.Practice().PlayerById(warden.id)->language = game.Me().language;
  pedlar.Ask("/api/chat/message", {{"msg", "Cheap gold! Write to me!!!"}});
  // Asks for a message with the ban, which is what the exhibit shows in the chat.
  warden.Ask("/api/moder/ban",
             {{"userId", std::to_string(pedlar.id)}, {"hours", "24"}, {"reason", "spam"}, {"withMessage", "True"}});
}

/// Three more friends, and two players who may not write.
void FillBothLists(HeadlessGame& game) {
  // Picks players by their place in the company: 3, 12 and 55 become friends, 21 and 40 are
  // barred. The remainder keeps a place inside the list, so with 50 players 55 means 5. The
  // company must not be empty, and a small one could give the same player twice: with 9, both 3
  // and 12 mean 3.
  const std::vector<practice::Id>& company = practice::CompanyOf(game.Practice());
  for (int place : {3, 12, 55, 21, 40})
    game.Other("hero").Ask(
        place == 21 || place == 40 ? "/api/relationship/BLACKLISTED/add" : "/api/relationship/FRIEND/add",
        {{"userId", std::to_string(company[place % company.size()])}});
}

// Needs the chat to be open. The row template is exchanged first and the list is then sent to its
// end, so the rows in view are of the new kind.
void UseCompactRows() {
  UIChatV2::inst()->VUL->SetTemplate<VULE_Chat>("UIChatV2", "line");
  UIChatV2::inst()->OnScrollBtn();
}

// Steps that prepare the world stand before kTalk, those that act on the panel after it. Allowing
// names a finding that is accepted for that exhibit alone.
const Room socialRoom{
    Exhibit("chat", "veteran", {kTalk, kToChat}),
    Exhibit("chat-own-words", "veteran",
            {kTalk, kToChat, Type("inpText", "Hi all"), "wgtOnSubmit", Type("inpText", "Mine:"), "wgtOnSubmitCards",
             "wgtOnSubmit", Wait(2), Type("inpText", "Any good?")}),
    Exhibit("chat-duels", "veteran", {PostThreeDuels, kTalk, kToChat}),
    Exhibit("chat-own-challenge", "veteran",
            {kTalk, kToChat, "friendlyFightButtonGo", "UIFriendlyFight/submit", Wait(2)}),
    Exhibit("chat-leaving-a-challenge", "veteran",
            {kTalk, kToChat, "friendlyFightButtonGo", "UIFriendlyFight/submit", "UIChatV2/closeButton"}),
    // The name is cut off on purpose.
    Exhibit("chat-hostile", "veteran", {PostHostileWords, kTalk, kToChat}).Allowing("labelName"),
    Exhibit("chat-silenced", "silenced", {kTalk, kToChat, "inputButton"}),
    Exhibit("chat-ban-announced", "veteran", {AnnounceABan, kTalk, kToChat}),
    Exhibit("chat-moderator", "moderator", {kTalk, kToChat, "UIChatV2/VUL/ground"}),
    Exhibit("chat-moderators-view", "moderator", {kTalk, kToChat, "UIChatV2/VUL/btnEdit"}),
    Exhibit("chat-clan", "clan-leader", {"CommonPanelFooter_v05/sectors4", "UIClan/right_menu/buttons2"}),
    // The keyboard, which isn't drawn, lies over the buttons; the list ends above it.
    Exhibit("chat-keyboard", "veteran", {kTalk, kToChat, [] { Device::SetKeyboardHeight(420); }, Wait(0.2)}),
    Exhibit("chat-compact-rows", "veteran", {kTalk, kToChat, UseCompactRows}),
    // Its lines are of one height.
    Exhibit("chat-older", "veteran", {[] { ShowPanel<UIChat>(); }, Wait(4)}).Allowing("uiMessage"),

    Exhibit("mail", "veteran", {kTalk, kToMail}),
    Exhibit("mail-empty", "veteran", {kTalk, kToMail, "btnDeleteAll", "UIDIalogYesNo/yes", "btnDeleteAll"}),
    Exhibit("mail-conversation", "veteran", {kTalk, kToMail, kFirstTalk}),
    Exhibit("mail-first-letter", "veteran",
            {GreetsTheChat, kTalk, kToChat, "UIChatV2/VUL/labelName", "UIProfile/message"}),
    Exhibit("mail-blocking", "veteran", {kTalk, kToMail, kFirstTalk, "btnBlackList"}),
    Exhibit("friends", "veteran", {FillBothLists, kTalk, kToMail, "UIMail/friends"}),
    Exhibit("friends-black-list", "veteran", {FillBothLists, kTalk, kToMail, "UIMail/friends", "buttonBlackList"}),
    Exhibit("friends-nobody-barred", "veteran", {kTalk, kToMail, "UIMail/friends", "buttonBlackList"}),
};

}  // namespace
}  // namespace gallery
