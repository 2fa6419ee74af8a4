/*
 * Drives the windows and overlays of the toolkit through their static entry points and looks at
 * what a player would notice: which window shows, how large it is, how deep the shadow lies and
 * who gets a tap. Game adds the state machine and the back key's controller to a World, and its
 * plain windows start hidden, so a test decides when they appear. Transitions run over several
 * frames, so tests look both in the middle of one and after its end.
 */
#include <gmock/gmock.h>

#include "World.h"
#include "engine/drawing/Picture.h"
#include "engine/scene/Clock.h"
#include "engine/widgets/Touch.h"
#include "shell/BackKey.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/controls/UIMisclickProtection.h"
#include "ui/toolkit/dialogs/BackShadow.h"
#include "ui/toolkit/dialogs/ScreenChanger.h"
#include "ui/toolkit/dialogs/UICustomPanel.h"
#include "ui/toolkit/dialogs/UIDIalogYesNo.h"
#include "ui/toolkit/dialogs/UIDisplayImage.h"
#include "ui/toolkit/dialogs/UIFrame.h"
#include "ui/toolkit/dialogs/UIInformation.h"
#include "ui/toolkit/dialogs/UILanguageChange.h"
#include "ui/toolkit/dialogs/UINetWarning.h"

using testing::ElementsAre;

namespace {

struct Game : World {
  Game() { StateMachine::Create(root.AddChild("Panels")).object().Add<HardButtonsController>(); }
  // The ground gives the window a visible size of 400 by 400; the test of frames also takes it as
  // the window's frame.
  Object& Window(const char* name, int depth) {
    Object& window = root.AddInactiveChild(name);
    window.Add<Panel>().depth = depth;
    window.AddChild("ground").Add<Sprite>().SetSize(400, 400);
    return window;
  }
};

}  // namespace

TEST(BlockScreen, KeepsTouchesAndTheBackKeyAwayUntilAConditionHolds) {
  Game game;
  int taps = 0;
  Button& button = game.root.AddChild("go").Add<Button>();
  button.onTap.Add([&] { ++taps; });
  // Makes the back key press this button too, so the one counter covers both ways: the final 2 is
  // one tap and one key.
  button.object().Add<HardButtonsCloseButton>();

  BlockScreen::SetBlock(true);
  game.Frames(1);
  EXPECT_NE(Touch::Hit({320, 568}), &button.object());
  game.Back();
  EXPECT_EQ(taps, 0);

  bool isReady = false;
  // The block isn't lifted by the call itself. The condition is asked as frames pass: three with a
  // false answer change nothing, and one with a true answer is enough.
  BlockScreen::SetBlockWhenCondition(false, [&] { return isReady; });
  game.Frames(3);
  EXPECT_TRUE(BlockScreen::Is_blocked());
  isReady = true;
  game.Frames(1);
  EXPECT_FALSE(BlockScreen::Is_blocked());
  game.Tap("go").Back();
  EXPECT_EQ(taps, 2);
}

TEST(BlockScreen, TheTimedOneEndsByTheRealClock) {
  Game game;
  BlockScreenTimed::SetBlock(true, 1.5f);
  // Game time stands still from here on, yet the block of 1.5 seconds must hold at 1.4 and be gone
  // at 1.6.
  Clock::SetScale(0);
  game.Run(1.4);
  EXPECT_TRUE(BlockScreenTimed::Is_blocked());
  game.Run(0.2);
  EXPECT_FALSE(BlockScreenTimed::Is_blocked());
}

TEST(BackShadow, LiesUnderTheWindowOnTopAndGoesBack) {
  Game game;
  Object &first = game.Window("first", 20), &second = game.Window("second", 30);
  BackShadow::AdjustToRoot(first);  // hidden: nothing to darken for
  Panel& shadow = *Overlays::Get<BackShadow>()->object().Get<Panel>();
  EXPECT_EQ(shadow.depth, 0);
  first.SetActive(true);
  second.SetActive(true);
  // The lowest panel inside a window counts, not the window's own: the shadow goes to 25 - 1 = 24
  // instead of 29. Going back puts it under the first window, at 20 - 1 = 19.
  second.AddChild("low").Add<Panel>().depth = 25;
  BackShadow::AdjustToRoot(first);
  BackShadow::AdjustToLower(second);
  EXPECT_EQ(shadow.depth, 24);
  BackShadow::AdjustToPrevious();
  EXPECT_EQ(shadow.depth, 19);
  BackShadow::Hide();
  // Hide also forgets the earlier places, so going back after it leaves the shadow at its resting
  // depth of 0.
  BackShadow::AdjustToPrevious();
  EXPECT_EQ(shadow.depth, 0);
}

TEST(MisclickProtection, SwallowsTapsRightAfterTheScreenChanged) {
  Game game;
  std::vector<int> done;
  Button& button = game.root.AddChild("go").Add<Button>();
  button.onTap.Add([&] { done.push_back(1); });
  button.onTap.Add([&] { done.push_back(2); });
  // Added after both handlers, it still has to hold them back, and later let them run in their
  // order.
  button.object().Add<UIMisclickProtection>();
  game.Run(1);
  EventList::ChangeState.Raise(GameState::Shop);
  game.Run(0.2).Tap("go");
  EXPECT_THAT(done, ElementsAre());
  game.Run(0.4).Tap("go");
  EXPECT_THAT(done, ElementsAre(1, 2));
}

TEST(ScreenChanger, TheOldWindowShrinksAwayBeforeTheNewOneGrows) {
  Game game;
  Object &last = game.Window("last", 20), &next = game.Window("next", 30);
  last.SetActive(true);
  ScreenChanger::ScreenFadeInOut(last, next);
  game.Run(0.1);
  EXPECT_TRUE(ScreenChanger::IsPlaying());
  // A tenth of a second in, the old window is already visibly smaller and the new one hasn't
  // appeared. The two never grow and shrink together.
  EXPECT_LT(last.scale.x, 0.9f);
  EXPECT_FALSE(next.IsActive());
  game.Run(0.6);
  EXPECT_FALSE(last.IsActive());
  // The shrunk window gets its full size back once hidden, or it would come up tiny the next time.
  EXPECT_EQ(last.scale, (Vec2{1, 1}));
  EXPECT_EQ(next.scale, (Vec2{1, 1}));
  EXPECT_EQ(Overlays::Get<BackShadow>()->object().Get<Panel>()->depth, 29);
  // Without a next window the old one just closes.
  ScreenChanger::ScreenFadeInOut(next, nullptr);
  game.Run(0.5);
  EXPECT_FALSE(next.IsActive());
  EXPECT_FALSE(ScreenChanger::IsPlaying());
}

TEST(ScreenChanger, AWindowStaysWhenThePlayerComesBackWhileItCloses) {
  struct Chat : Component, UIPopUpWindow {};
  struct Mail : Component, UIPopUpWindow {};
  Game game;
  PanelPool::Announce<Chat>();
  PanelPool::Announce<Mail>();
  const std::string chat = PanelPool::NameFor<Chat>(), mail = PanelPool::NameFor<Mail>();
  PanelPool& panels = *StateMachine::PanelPool();
  panels.Activate({chat});
  game.Run(0.5);
  panels.Activate({mail});
  game.Run(0.1);
  // The chat is still shrinking when it is wanted again. The closing has to be called off, or its
  // end would hide a window that the pool lists as shown, and the scale has to return to 1.
  panels.Activate({chat});
  game.Run(0.5);
  EXPECT_THAT(panels.Shown(), ElementsAre(chat));
  EXPECT_EQ(panels.Get<Chat>()->object().scale, (Vec2{1, 1}));
}

TEST(ScreenChanger, AFrameTurnsIntoTheNextOne) {
  Game game;
  Object &last = game.Window("last", 20), &next = game.Window("next", 30);
  for (Object* window : {&last, &next}) {
    UIFrame& frame = window->Add<UIFrame>();
    frame.frame = window->Find("ground")->Get<Widget>();
    // Only the next window wants buttons, and the moving frame shows its close button from early
    // on: it follows the window to come, not the one that leaves.
    frame.showButtons = window == &next;
  }
  next.Get<UIFrame>()->frame->SetSize(600, 800);
  next.Get<UIFrame>()->offsetY = 50;
  last.SetActive(true);
  ScreenChanger::ScreenFadeInOut(last, next);
  game.Run(0.1);
  UIFakeFrame& moving = *UIFakeFrame::Instance();
  EXPECT_TRUE(moving.object().IsActive());
  // The moving frame sets out from the old window's size of 400. By half a second it has the next
  // one's height of 800 and its offset of 50, and then it gives way to the real window.
  EXPECT_EQ(moving.frame->Width(), 400);
  EXPECT_TRUE(moving.closeButton->IsActive());
  game.Run(0.4);
  EXPECT_EQ(moving.frame->Height(), 800);
  EXPECT_EQ(moving.frame->object().position, (Vec2{0, 50}));
  game.Run(0.5);
  EXPECT_FALSE(moving.object().IsActive());
  EXPECT_TRUE(next.IsActive());
  EXPECT_FALSE(last.IsActive());
}

TEST(Question, YesLeavesItOpenUntilTheWorkIsDone) {
  Game game;
  int yes = 0;
  UIDIalogYesNo::inst()->Set("Delete?", [&] { ++yes; });
  game.Run(0.3).Tap("UIDIalogYesNo/yes");
  EXPECT_EQ(yes, 1);
  // Yes runs the callback and leaves the window standing, so whoever asked can wait for the work
  // to end. The back key closes it.
  EXPECT_TRUE(UIDIalogYesNo::inst()->IsOpen());
  game.Back().Run(0.3);
  EXPECT_FALSE(game.IsShown("UIDIalogYesNo/mainPanel"));
}

TEST(CustomPanel, ShowsTheButtonsThatHaveSomethingToDo) {
  Game game;
  int green = 0;
  UICustomPanel& panel = *UICustomPanel::inst();
  // Captions alone don't open the panel; without a callback for either button there is nothing to
  // choose.
  panel.Set("a", nullptr, "b", nullptr);
  EXPECT_FALSE(panel.IsOpen());
  panel.Set("a", [&] { ++green; }, "b", [] {});
  EXPECT_EQ(panel.frame->Width(), 569);
  EXPECT_EQ(panel.buttonRed->object().position.x, 132);
  // With one button the frame is 200 narrower than with two, 369 against 569.
  panel.Set("a", [&] { ++green; }, "", nullptr);
  EXPECT_EQ(panel.frame->Width(), 369);
  EXPECT_FALSE(panel.buttonRed->object().IsActive());
  game.Run(0.3).Tap("UICustomPanel/buttonGreen");
  EXPECT_EQ(green, 1);
  // Unlike the yes of the question window, a tap on this button closes the panel itself.
  EXPECT_FALSE(panel.IsOpen());
}

TEST(DisplayImage, SaysWhenAPictureIsNone) {
  Game game;
  UIDisplayImage::OpenPreviewAttachment("a.png");
  game.Run(0.3);
  EXPECT_TRUE(game.IsShown("UIDisplayImage/WaitAnim"));
  // The data can't be read as a picture, so the window shows an error in place of the waiting
  // sign. A later good picture has to clear that error and set the sprite to its own width of 30.
  UIDisplayImage::DisplayAttachment("no picture", "7", "a.png");
  EXPECT_TRUE(game.IsShown("UIDisplayImage/ErrorLabel"));
  UIDisplayImage::DisplayAttachment(Pictures::EncodePng(*Pictures::Plain(30, 20, {})), "7", "a.png");
  EXPECT_FALSE(game.IsShown("UIDisplayImage/ErrorLabel"));
  EXPECT_EQ(UIDisplayImage::instance()->AttachmentDisplaySprite->Width(), 30);
  game.Tap("UIDisplayImage/close").Run(0.3);
  EXPECT_FALSE(UIDisplayImage::instance()->IsOpen());
}

TEST(Information, TheWindowIsAsHighAsItsTextUpToALimit) {
  Game game;
  UIInformation& help = *UIInformation::instance();
  help.Set("Clans", "One line", false, "clansInfo");
  EXPECT_EQ(help.background->Height(), help.text->Height() + 60);
  std::string text;
  for (int i = 0; i < 100; ++i) text += "One line\n";
  help.Set("Clans", text, true, "clansInfo");
  // A hundred lines would be far higher than this, so the background stops here and the text is
  // scrolled instead.
  EXPECT_EQ(help.background->Height(), 760);
  game.Run(0.5).Back();
  EXPECT_FALSE(help.scroll->IsActive());
}

TEST(Languages, AClanMaySpeakOnesThatTheGameHasNoTextsFor) {
  Game game;
  // The same window offers 12 languages when opened from the clan's settings and 2 from those of
  // the main menu. Each round first returns to the main menu, so the state before the opener is
  // the same.
  for (auto [opener, count] : {std::pair(GameState::ClanSettings, 12), {GameState::MainMenuSettings, 2}}) {
    StateMachine::SetState(GameState::MainMenu);
    StateMachine::SetState(opener);
    UILanguageChange& list = *PanelOf<UILanguageChange>();
    list.Set("EN", {});
    StateMachine::SetState(GameState::LanguageChange);
    list.object().SetActive(true);  // the window before it has closed by now
    EXPECT_EQ(std::ranges::count_if(list.languages, [](const auto& item) { return item->object().IsActive(); }), count);
    list.object().SetActive(false);
  }
}

TEST(NetWarning, ShowsAfterThreeSlowQuestionsInAShortTime) {
  Game game;
  auto isShown = [&] {
    // Gives the overlay a frame to react. The label is looked up first, as it may not exist yet.
    game.Frames(1);
    return game.Find("UINetWarning/label") && game.IsShown("UINetWarning/label");
  };
  // The warnings come at about 0, 10, 20 and 24 seconds. The first three span 20 seconds, which is
  // too long; the last three span 14, and the label appears.
  for (double pause : {10., 10., 4.}) {
    UINetWarning::ShowWarning(true);
    EXPECT_FALSE(isShown());
    game.Run(pause);
  }
  UINetWarning::ShowWarning(true);
  EXPECT_TRUE(isShown());
  game.Run(2.1);
  EXPECT_FALSE(isShown());

  UINetWarning::SetPing(4);
  UINetWarning::SetPing(5.5f);
  // This value must not enter the average: 4 and 5.5 seconds give 4.75, which the label shows as
  // 4750.
  UINetWarning::SetPing(8 * 3600);  // the phone slept
  EXPECT_TRUE(isShown());
  EXPECT_THAT(game.Text("UINetWarning/ping_label"), testing::HasSubstr("4750"));
  // Hides the warning at once, even while it is being shown.
  UINetWarning::SetShowBlock(true);
  EXPECT_FALSE(isShown());
}
