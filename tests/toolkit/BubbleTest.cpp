/*
 * Checks where a hint balloon stands, what takes it away and what it may contain. The balloon is a
 * single overlay that Bubble::Set fills again on each call, so a later call replaces the earlier
 * content. Hint supplies a target to point at, and simulated time drives the closing. The last
 * test covers the speech of a ShowBubble card.
 */
#include "ui/toolkit/hints/Bubble.h"

#include <gtest/gtest.h>

#include "World.h"
#include "shell/EventList.h"
#include "shell/Overlays.h"
#include "ui/toolkit/hints/ShowBubble.h"

namespace {

// The World base is built before the members, which need its root and overlays. The target reaches
// 30 units above and below its position, the margin that the placement test uses.
struct Hint : World {
  Object& target = root.AddChild("target");
  Ref<Bubble> bubble = Overlays::Get<Bubble>();
  Hint() { target.Add<Sprite>().SetSize(100, 60); }

  /// Where the balloon is, in units of the screen.
  Area Balloon() { return bubble->bubble_sprite->AreaIn(root); }
};

}  // namespace

TEST(Bubble, StandsBesideItsTargetAndStaysOnTheScreen) {
  // In the last two rows the target is so near the top or bottom edge that the balloon must go to
  // the side opposite to the one asked for.
  struct {
    float x, y;
    Bubble::BubbleDir dir;
    bool isAbove;
  } cases[] = {
      {-300, 0, Bubble::UpLeft, true},           {300, 0, Bubble::UpRight, true},
      {300, 200, Bubble::DownRight, false},      {-300, 200, Bubble::DownLeft, false},
      {200, 0, Bubble::Up_HorizontalAuto, true}, {-200, 0, Bubble::Down_HorizontalAuto, false},
      {0, 530, Bubble::UpRight, false},          {0, -530, Bubble::DownRight, true},  // no room where it was asked for
  };
  Hint hint;
  for (const auto& one : cases) {
    hint.target.position = {one.x, one.y};
    Bubble::Set(hint.target, "Требуется более высокий уровень карты, чтобы надеть этот предмет", 3, one.dir,
                {0, one.isAbove ? -50.f : 50.f});  // an offset that would cover the target
    hint.Run(0.3);
    Area balloon = hint.Balloon();
    // A target at x 300 itself reaches to 350, so the balloon has to shift sideways to stay within
    // the limit.
    EXPECT_GE(balloon.left, -312.5f);
    EXPECT_LE(balloon.right, 312.5f);
    if (one.isAbove) EXPECT_GT(balloon.bottom, one.y + 30);
    else EXPECT_LT(balloon.top, one.y - 30);
  }
}

TEST(Bubble, GoesAfterItsTimeATouchTheBackKeyOrWithItsScreen) {
  Hint hint;
  hint.target.Add<Button>();
  auto show = [&](float time) { Bubble::Set(hint.target, "Скопировано", time, Bubble::UpRight); };
  // The checks at 1.9 and 2.1 seconds enclose the two seconds asked for.
  show(2);
  hint.Run(1.9);
  EXPECT_TRUE(Bubble::IsActive());
  hint.Run(0.2);
  EXPECT_FALSE(Bubble::IsActive());

  show(Bubble::UntilBackKey);
  hint.Run(30);
  EXPECT_TRUE(Bubble::IsActive());
  hint.Back();
  EXPECT_FALSE(Bubble::IsActive());

  show(5);
  hint.Run(0.5).Tap("target").Run(0.2);
  EXPECT_FALSE(Bubble::IsActive());
  show(5);
  // With this tag on the target, a tap on it no longer closes the balloon; the change of screen
  // below still does, without a frame in between.
  hint.target.tag = "BubbleButton";
  hint.Tap("target").Run(0.5);
  EXPECT_TRUE(Bubble::IsActive());
  EventList::ChangeState.Raise(GameState::Shop);
  EXPECT_FALSE(Bubble::IsActive());
}

TEST(Bubble, OwnsWhatItIsGivenToShow) {
  Hint hint;
  // Holds no ownership: it turns empty once the balloon destroys the widget, which is how the
  // replacement is noticed below.
  Ref<Widget> content;
  auto build = [&](Object& holder) -> Widget& {
    auto& widget = holder.AddChild("gem").Add<Widget>();
    widget.SetSize(200, 80);
    content = widget;
    return widget;
  };
  Bubble::Set(hint.target, build, 3, Bubble::UpRight);
  hint.Frames(1);
  EXPECT_TRUE(hint.IsShown("gem"));
  EXPECT_FALSE(hint.IsShown("bubble_text"));
  // The "[bb]" prefix is not shown; it sends the text to another label, bubble_text_VUI.
  Bubble::Set(hint.target, "[bb]Камень", 3, Bubble::UpRight);
  hint.Frames(1);
  EXPECT_FALSE(content);
  EXPECT_EQ(hint.Text("bubble_text_VUI"), "Камень");
}

TEST(ShowBubble, ACardSpeaksOnTheSideThatHasRoom) {
  World world;
  ShowBubble& card = world.Open<ShowBubble>();
  card.boardPosition = 2;
  card.SetSpeachText("Я уже ходил в этом раунде", 2);
  // An empty text neither clears the speech nor extends it: the first one still ends after its own
  // 2 seconds, not 5.
  card.SetSpeachText("", 5);
  EXPECT_TRUE(world.IsShown("speach_sprite_left"));
  EXPECT_FALSE(world.IsShown("speach_sprite_right"));
  world.Run(2.1);
  EXPECT_FALSE(card.IsSpeachText());
}
