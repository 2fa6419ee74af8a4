/*
 * Follows the one common dialog through being replaced, answered, timed out and covered by network
 * messages. Requests come from direct calls or from the hooks in NetHooks::windows, and they share
 * the same panel and the same open type. A question or message that gets covered may return when
 * the one above it goes, while a change of screen removes questions but not messages. Handlers
 * record their calls, since a dialog that is merely displaced must not count as answered.
 */
#include "ui/toolkit/dialogs/UICommonDialog.h"

#include <gmock/gmock.h>

#include "World.h"
#include "base/Cause.h"
#include "engine/widgets/Touch.h"
#include "net/Hooks.h"
#include "shell/EventList.h"

using testing::ElementsAre;

TEST(CommonDialog, ANewMessageTakesThePlaceOfTheOldOne) {
  World game;
  std::vector<std::string> done;
  // Given a name, this sets the type for the dialog shown next, so it has to come first. The
  // second dialog brings none and the type is empty again.
  UICommonDialog::OpenType("BadConnection");
  UICommonDialog::ShowDialog({.text = "first", .OnOK = [&] { done.push_back("first"); }, .text_ok = "Ok"});
  EXPECT_EQ(UICommonDialog::OpenType(), "BadConnection");
  UICommonDialog::ShowDialog({.text = "second",
                              .OnOK = [&] { done.push_back("second"); },
                              .OnCancel = [&] { done.push_back("cancelled"); },
                              .text_ok = "Yes",
                              .text_cancel = "No"});
  EXPECT_EQ(UICommonDialog::OpenType(), "");
  game.Run(0.5);
  EXPECT_EQ(game.Text("UICommonDialog/text"), "second");
  game.Tap("UICommonDialog/button_1");
  EXPECT_FALSE(game.IsShown("UICommonDialog/panel_root"));
  // Neither the handler of the displaced message nor the cancel handler of the second one has run.
  EXPECT_THAT(done, ElementsAre("second"));
}

TEST(CommonDialog, ButtonsFitTheirCaptionsAndKeepTheirSides) {
  World game;
  auto nothing = [] {};
  UICommonDialog& dialog = *UICommonDialog::instance();
  struct Case {
    const char* name;
    UICommonDialog::Settings settings;
    bool ok, cancel;
    // The x position of the OK button: 100 beside a cancel button, -100 when the sides are
    // swapped, 0 when it stands alone.
    float okPlace;
  };
  // The third case has a cancel handler but no caption for it, and that alone keeps the button
  // hidden.
  for (const Case& c : {
           Case{"both", {.OnOK = nothing, .OnCancel = nothing, .text_ok = "A", .text_cancel = "B"}, true, true, 100},
           Case{"swapped",
                {.OnOK = nothing, .OnCancel = nothing, .text_ok = "A", .text_cancel = "B", .isReplaceButtons = true},
                true,
                true,
                -100},
           Case{"no word for cancel", {.OnOK = nothing, .OnCancel = nothing, .text_ok = "A"}, true, false, 0},
           Case{"none", {.text = "A"}, false, false, 0},
       }) {
    SCOPED_TRACE(c.name);
    UICommonDialog::ShowDialog(c.settings);
    EXPECT_EQ(dialog.button_1->object().IsActive(), c.ok);
    EXPECT_EQ(dialog.button_2->object().IsActive(), c.cancel);
    if (c.ok) EXPECT_EQ(dialog.button_1->object().position.x, c.okPlace);
    // 194 is the least width, kept for short captions; only a longer caption widens the button.
    EXPECT_EQ(dialog.button_1->Width(), 194);
  }
  UICommonDialog::ShowDialog({.OnOK = nothing, .text_ok = "A button with much to say"});
  EXPECT_GT(dialog.button_1->Width(), 194);
}

TEST(CommonDialog, ATimedMessageGoesByItselfOrAtATouch) {
  World game;
  auto show = [] { UICommonDialog::ShowDialogAutoClose("Saved", {}, {}, "", "", true, false, false, false); };
  show();
  // Still open at 2.8 seconds and gone by 3.2.
  game.Run(2.8);
  EXPECT_TRUE(game.IsShown("UICommonDialog/panel_root"));
  EXPECT_FALSE(game.IsShown("UICommonDialog/back_shadow"));
  game.Run(0.4);
  EXPECT_FALSE(game.IsShown("UICommonDialog/panel_root"));
  show();
  game.Run(0.5).Press("UICommonDialog/frame").Release();
  EXPECT_FALSE(game.IsShown("UICommonDialog/panel_root"));
}

TEST(CommonDialog, TheNetworkRoomShowsItsTroublesInIt) {
  World game;
  int cancelled = 0;
  NetHooks::windows.showDialog(
      {.text = "Wait", .onCancel = [&] { ++cancelled; }, .waiting = true, .type = "Processing"});
  EXPECT_EQ(NetHooks::windows.openDialog(), "Processing");
  game.Run(0.3);
  EXPECT_TRUE(game.IsShown("UICommonDialog/waiting_obj"));
  // A waiting dialog offers no cancel button even with a handler; a tap beside it cancels instead.
  EXPECT_FALSE(game.IsShown("UICommonDialog/button_2"));
  Vec2 message{320, 568}, beside{20, 40};
  for (Vec2 place : {message, beside}) {
    // Checked before each touch, so on the second round it proves that the tap on the message
    // itself cancelled nothing.
    EXPECT_EQ(cancelled, 0);
    Touch::ReportDown(place);
    // A frame between down and up lets them be handled as two separate events.
    game.Frames(1);
    Touch::ReportUp(place);
    game.Frames(1);
  }
  EXPECT_EQ(cancelled, 1);
  EXPECT_EQ(NetHooks::windows.openDialog(), "");
}

TEST(CommonDialog, AQuestionGoesWithItsScreenButAMessageStays) {
  World game;
  for (bool isQuestion : {true, false}) {
    {
      // The block ends before the screen changes, so the dialog is opened under this cause while
      // the change comes from outside it.
      Cause::Following tap(Cause::Count());
      if (isQuestion) UICommonDialog::Ask("Leave?", [] { ADD_FAILURE() << "nobody said yes"; });
      else UICommonDialog::Tell("Done");
    }
    game.Run(0.3);
    ASSERT_TRUE(game.IsShown("UICommonDialog/panel_root"));
    EventList::ChangeState.Raise(GameState::FightPvP);
    EXPECT_EQ(game.IsShown("UICommonDialog/panel_root"), !isQuestion);
  }
}

TEST(CommonDialog, AQuestionComesBackWhenTheLineDoesButNotOnAnotherScreen) {
  World game;
  for (bool isLeft : {false, true}) {
    std::string answer;
    UICommonDialog::OpenType("CloseOnlineView");
    UICommonDialog::Ask("Leave?", [&] { answer = "yes"; }, [&] { answer = "no"; });
    // The second trouble takes the place of the first, so a single hide below uncovers the
    // question with its type and handlers intact.
    for (const char* trouble : {"BadConnection", "Processing"}) {
      NetHooks::windows.showDialog({.text = trouble, .staysOnTapBeside = true, .waiting = true, .type = trouble});
      EXPECT_EQ(UICommonDialog::OpenType(), trouble);
    }
    if (isLeft) EventList::ChangeState.Raise(GameState::Clan);
    NetHooks::windows.hideDialog();
    game.Run(0.3);
    // Being covered, or dropped with its screen, answers the question neither way.
    EXPECT_EQ(answer, "");
    EXPECT_EQ(UICommonDialog::OpenType(), isLeft ? "" : "CloseOnlineView");
    EXPECT_EQ(game.IsShown("UICommonDialog/panel_root"), !isLeft);
    if (isLeft) continue;
    game.Tap("UICommonDialog/button_2");
    EXPECT_EQ(answer, "no");
    EXPECT_FALSE(game.IsShown("UICommonDialog/panel_root"));
  }
}

TEST(CommonDialog, AQuestionComesBackAfterAMessageAndStillGoesWithItsScreen) {
  World game;
  {
    Cause::Following tap(Cause::Count());
    UICommonDialog::Ask("Leave?", [] {});
  }
  // Closes by itself after one second, and the question beneath it returns without any tap.
  UICommonDialog::Notice("Saved", 1);
  game.Run(1.5);
  EXPECT_EQ(UICommonDialog::instance()->Request().text, "Leave?");
  UICommonDialog::Tell("Not saved");
  NetHooks::windows.showDialog({.text = "Connecting", .waiting = true});
  // What was covered comes back in reverse order: the message first, then the older question.
  for (const char* next : {"Not saved", "Leave?"}) {
    UICommonDialog::HideDialog();
    EXPECT_EQ(UICommonDialog::instance()->Request().text, next);
  }
  EventList::ChangeState.Raise(GameState::FightPvP);
  EXPECT_FALSE(game.IsShown("UICommonDialog/panel_root"));

  UICommonDialog::Tell("Not saved");
  NetHooks::windows.showDialog({.text = "Connecting", .waiting = true});
  // The message is covered when the screen changes, yet it must survive and show once the network
  // dialog is hidden.
  EventList::ChangeState.Raise(GameState::MainMenu);
  UICommonDialog::HideDialog();
  EXPECT_TRUE(game.Run(0.2).IsShown("UICommonDialog/panel_root")) << "nobody has read it";
}
