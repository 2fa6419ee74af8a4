#include "engine/layout/Layout.h"
#include "gallery/Exhibit.h"
#include "social/forum/UIForum.h"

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
};

}  // namespace
}  // namespace gallery
