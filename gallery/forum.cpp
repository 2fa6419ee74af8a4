/*
 * Builds two Rooms, one for the forum and one for the support desk. Both grow their ways from
 * shared lists of steps, each made of an earlier one and a few more taps, so a change to an early
 * list reaches the exhibits built on it. Rows of the forum are tapped through InRow. The support
 * exhibits also write picture files and let time pass between a question and its answer.
 */
#include "engine/system/Files.h"
#include "gallery/Ways.h"
#include "social/forum/UIForum.h"
#include "social/support/Rating.h"

namespace gallery {
namespace {

/// A tap on something in a row of a list, counted from the top one that is built.
Step InRow(const char* list, int row, std::string what) {
  // The row gets a name of its own for the length of the tap, so that the path can mean only this
  // one. Afterwards it is called "entry" again; without that a second row could bear the chosen
  // name.
  return [=](HeadlessGame& game) {
    Object& object = game.Find(list)->Get<VandrelUnlimitedList>()->GetElement(row)->object();
    object.name = "chosenRow";
    game.Tap("chosenRow/" + what);
    object.name = "entry";
  };
}

// Works at each level of the forum, as sections and topics are rows of the same list: kPoll opens
// row 1 and then row 0.
Step Opens(int row) { return InRow("UIForum/VUL", row, "mainWgt"); }
Step InPost(int row, const char* what) { return InRow("UIForum/VUL", row, what); }

// These lists are built in the order they are written, so each must stand below the ones it adds
// to.
const Steps kForum{"communication", "UICommunicationPanel/forum"};
const Steps kHelp = kForum + Steps{Opens(0)}, kSquads = kForum + Steps{Opens(1)}, kTavern = kForum + Steps{Opens(2)};
const Steps kPoll = kSquads + Steps{Opens(0)};

const Room forum{
    Exhibit("forum", "veteran", kForum),
    Exhibit("forum-topics", "veteran", kHelp),
    Exhibit("forum-news", "forum-news", {"btnNews"}),
    Exhibit("forum-squad", "veteran", kSquads + Steps{Opens(1)}),
    Exhibit("forum-closed", "moderator", kTavern + Steps{Opens(0)}),
    Exhibit("forum-long-topic", "veteran", kTavern + Steps{Opens(1), "pageDownBtn", Wait(2)}),
    Exhibit("forum-poll", "veteran", kPoll),
    Exhibit("forum-poll-voted", "veteran", kPoll + Steps{"optionButtons1/vote"}),
    Exhibit("forum-new-topic", "veteran", kHelp + Steps{"forumWrite"}),
    Exhibit("forum-answer", "veteran", kPoll + Steps{InPost(1, "objButtonAnswer")}),
    Exhibit("forum-editing", "moderator", kPoll + Steps{InPost(1, "wgtMessage")}),
    Exhibit("forum-new-poll", "veteran", kHelp + Steps{"button_pool"}),
    Exhibit("forum-editing-poll", "moderator", kPoll + Steps{"optionButtons1/vote", InPost(0, "wgtMessage")}),
    Exhibit("forum-of-clan", "clan-leader", {"CommonPanelFooter_v05/sectors4", "right_menu/buttons5", Opens(0)}),
    Exhibit("forum-of-clan-poll", "clan-leader",
            {"CommonPanelFooter_v05/sectors4", "right_menu/buttons5", Opens(0), Opens(0)}),
};

// Writes copies of one picture, numbered from 1, when the step runs. It therefore stands before
// the tap on attach.
Step HasPictures(int count) {
  return [count] {
    for (int i = 1; i <= count; ++i)
      Files::Write(Files::DataFolder() + "/gallery/tower-" + std::to_string(i) + ".png",
                   *Files::Read("practice/data/files/pictures/old-tower.png"));
  };
}
// Lets the time go by and then runs the client, so that it can take in what has changed. Passes(25
// * 3600) skips 25 hours.
Step Passes(double seconds) {
  return [seconds](HeadlessGame& game) { game.Sleep(seconds).Run(5); };
}

const Steps kSupport{"communication", "UICommunicationPanel/support"};
const Steps kAsking = kSupport + Steps{"SupportIntro/ask", "selectProblemTypeButton"};
const Steps kWritten = kAsking + Steps{"problem4", Type("messageInput", "The tower leans to the left.")};
// Sends the question with two pictures. kAnswered passes 30 seconds before it opens the ticket.
const Steps kAsked =
    kWritten + Steps{HasPictures(2), "UISupportCreateTicket/attach", Wait(1), "sendButton", "UICommonDialog/button_1"};
const Steps kAnswered = kAsked + Steps{Passes(30), "TicketList/wgtMainElement", Wait(1)};

// support-thanks takes no way at all: it calls Show(5) on the dialog, without a ticket or a rating
// before it.
const Room support{
    Exhibit("support", "veteran", kSupport),
    Exhibit("support-new-question", "veteran", kSupport + Steps{"SupportIntro/ask"}),
    Exhibit("support-kinds", "veteran", kAsking),
    Exhibit("support-asking", "veteran", kWritten + Steps{HasPictures(2), "UISupportCreateTicket/attach", Wait(1)}),
    Exhibit("support-six-pictures", "veteran",
            kWritten + Steps{HasPictures(6), "UISupportCreateTicket/attach", Wait(1)}),
    Exhibit("support-tickets", "veteran", kAsked + Steps{Passes(30)}),
    Exhibit("support-ticket", "veteran", kAnswered),
    Exhibit("support-ticket-attaching", "veteran", kAnswered + Steps{"SupportDialog/attach", Wait(1)}),
    Exhibit("support-picture", "veteran", kAnswered + Steps{"file1"}),
    Exhibit("support-rating", "veteran",
            kAnswered + Steps{"RateEmojiWidget/score4", "SendButton", "RatingQuestions1/score5", Wait(1)}),
    // The faces of a closed ticket take no taps.
    Exhibit("support-closed", "veteran", kAnswered + Steps{Passes(25 * 3600)}).Allowing("ButtonDisableCollider"),
    Exhibit("support-thanks", "veteran", {[] { PanelOf<UISupportRateSuccessDialog>()->Show(5); }}),
};

}  // namespace
}  // namespace gallery
