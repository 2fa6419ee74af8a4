#include "engine/system/Files.h"
#include "gallery/Exhibit.h"
#include "social/forum/UIForum.h"
#include "social/support/Rating.h"

namespace gallery {
namespace {

/// A tap on something in a row of a list, counted from the top one that is built.
Step InRow(const char* list, int row, std::string what) {
  return [=](HeadlessGame& game) {
    Object& object = game.Find(list)->Get<VandrelUnlimitedList>()->GetElement(row)->object();
    object.name = "chosenRow";
    game.Tap("chosenRow/" + what);
    object.name = "entry";
  };
}

std::vector<Step> operator+(std::vector<Step> way, const std::vector<Step>& further) {
  way.insert(way.end(), further.begin(), further.end());
  return way;
}
using Way = std::vector<Step>;

Step Opens(int row) { return InRow("UIForum/VUL", row, "mainWgt"); }
Step InPost(int row, const char* what) { return InRow("UIForum/VUL", row, what); }

const Way kForum{"communication", "UICommunicationPanel/forum"};
const Way kHelp = kForum + Way{Opens(0)}, kSquads = kForum + Way{Opens(1)}, kTavern = kForum + Way{Opens(2)};
const Way kPoll = kSquads + Way{Opens(0)};

const Room forum{
    Exhibit("forum", "veteran", kForum),
    Exhibit("forum-topics", "veteran", kHelp),
    Exhibit("forum-news", "forum-news", {"btnNews"}),
    Exhibit("forum-squad", "veteran", kSquads + Way{Opens(1)}),
    Exhibit("forum-closed", "moderator", kTavern + Way{Opens(0)}),
    Exhibit("forum-long-topic", "veteran", kTavern + Way{Opens(1), "pageDownBtn", Wait(2)}),
    Exhibit("forum-poll", "veteran", kPoll),
    Exhibit("forum-poll-voted", "veteran", kPoll + Way{"optionButtons1/vote"}),
    Exhibit("forum-new-topic", "veteran", kHelp + Way{"forumWrite"}),
    Exhibit("forum-answer", "veteran", kPoll + Way{InPost(1, "objButtonAnswer")}),
    Exhibit("forum-editing", "moderator", kPoll + Way{InPost(1, "wgtMessage")}),
    Exhibit("forum-new-poll", "veteran", kHelp + Way{"button_pool"}),
    Exhibit("forum-editing-poll", "moderator", kPoll + Way{"optionButtons1/vote", InPost(0, "wgtMessage")}),
    Exhibit("forum-of-clan", "clan-leader", {"CommonPanelFooter_v05/sectors4", "right_menu/buttons5", Opens(0)}),
    Exhibit("forum-of-clan-poll", "clan-leader",
            {"CommonPanelFooter_v05/sectors4", "right_menu/buttons5", Opens(0), Opens(0)}),
};

Step HasPictures(int count) {
  return [count] {
    for (int i = 1; i <= count; ++i)
      Files::Write(Files::DataFolder() + "/gallery/tower-" + std::to_string(i) + ".png",
                   *Files::Read("practice/data/files/pictures/old-tower.png"));
  };
}
Step Passes(double seconds) {
  return [seconds](HeadlessGame& game) { game.Sleep(seconds).Run(5); };
}

const Way kSupport{"communication", "UICommunicationPanel/support"};
const Way kAsking = kSupport + Way{"SupportIntro/ask", "selectProblemTypeButton"};
const Way kWritten = kAsking + Way{"problem4", Type("messageInput", "The tower leans to the left.")};
const Way kAsked =
    kWritten + Way{HasPictures(2), "UISupportCreateTicket/attach", Wait(1), "sendButton", "UICommonDialog/button_1"};
const Way kAnswered = kAsked + Way{Passes(30), "TicketList/wgtMainElement", Wait(1)};

const Room support{
    Exhibit("support", "veteran", kSupport),
    Exhibit("support-new-question", "veteran", kSupport + Way{"SupportIntro/ask"}),
    Exhibit("support-kinds", "veteran", kAsking),
    Exhibit("support-asking", "veteran", kWritten + Way{HasPictures(2), "UISupportCreateTicket/attach", Wait(1)}),
    Exhibit("support-six-pictures", "veteran", kWritten + Way{HasPictures(6), "UISupportCreateTicket/attach", Wait(1)}),
    Exhibit("support-tickets", "veteran", kAsked + Way{Passes(30)}),
    Exhibit("support-ticket", "veteran", kAnswered),
    Exhibit("support-ticket-attaching", "veteran", kAnswered + Way{"SupportDialog/attach", Wait(1)}),
    Exhibit("support-picture", "veteran", kAnswered + Way{"file1"}),
    Exhibit("support-rating", "veteran",
            kAnswered + Way{"RateEmojiWidget/score4", "SendButton", "RatingQuestions1/score5", Wait(1)}),
    // The faces of a closed ticket take no taps.
    Exhibit("support-closed", "veteran", kAnswered + Way{Passes(25 * 3600)}).Allowing("ButtonDisableCollider"),
    Exhibit("support-thanks", "veteran", {[] { PanelOf<UISupportRateSuccessDialog>()->Show(5); }}),
};

}  // namespace
}  // namespace gallery
