/*
 * Builds small scenes, draws them into memory and reads back single pixels to check order,
 * clipping, fading, labels and pictures. The fixture makes one unit equal one pixel with the
 * origin in the middle, so expected places can be worked out from sizes. Some tests also count the
 * bytes of prepared images, to show that a picture is made just at the size at which it is seen.
 * Scaling, anchors and pictures made in the background need their step, sample or finishing call
 * before the next look.
 */
#include <gmock/gmock.h>

#include <cstdlib>

#include "engine/drawing/Canvas.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Painter.h"
#include "engine/scene/Scene.h"
#include "engine/system/Window.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Tween.h"

namespace {

constexpr Color kRed{255, 0, 0}, kGreen{0, 255, 0}, kBlue{0, 0, 255}, kNight{0, 0, 0};

/// A screen of 100 by 200 pixels, one unit each.
struct DrawingTest : testing::Test {
  Object& root = Scene::Root().AddChild("UI Root");
  MemoryCanvas canvas;

  DrawingTest() {
    // The third value lets the window open without a display, as the Window test below shows.
    Window::Open({100, 200, true});
    UIRoot& ui = root.Add<UIRoot>();
    // The design width equals the pixel width, which gives a scale of 1.
    ui.designWidth = 100;
    ui.Update();
  }
  // The scene's root outlives the fixture, so its objects must be cleared or the next test would
  // draw them too.
  ~DrawingTest() override { Scene::Reset(); }

  Sprite& Add(Object& parent, Color color, Vec2 place, int width, int height) {
    Object& object = parent.AddChild("sprite");
    object.position = place;
    Sprite& sprite = object.Add<Sprite>();
    // The picture is just 4 by 4 and is stretched to the size set next, so one plain colour fills
    // the whole widget.
    sprite.SetPicture(Pictures::Plain(4, 4, color));
    sprite.SetSize(width, height);
    return sprite;
  }
  Panel& AddPanel(int depth) {
    Panel& panel = root.AddChild("panel").Add<Panel>();
    panel.depth = depth;
    return panel;
  }
  void Draw() { DrawScene(canvas, 100, 200); }
  /// The colour at a place in units from the middle.
  Color At(int x, int y) {
    // Rows count downwards from the top while y points up, so y = 30 is row 70. Valid are x from
    // -50 to 49 and y from -99 to 100.
    std::uint32_t pixel = canvas.Drawn()->Row(100 - y)[50 + x];
    return Color::Hex(pixel & 0xffffff);
  }
};

Label& AddLabel(Object& parent, Label::Fit fit, std::string_view text) {
  Label& label = parent.AddChild("label").Add<Label>();
  label.SetFontSize(20);
  // The box is set before the rule and text; it binds all fits but Free, and Height keeps only its
  // width.
  label.SetSize(120, 50);
  label.SetFit(fit);
  label.SetText(text);
  return label;
}

}  // namespace

// Lets test failures show a colour as numbers. It stands outside the unnamed namespace because the
// test library finds it through the namespace of Color.
void PrintTo(const Color& color, std::ostream* out) {
  *out << int{color.r} << ' ' << int{color.g} << ' ' << int{color.b};
}

TEST_F(DrawingTest, OrdersPanelsThenWidgetsByDepth) {
  Panel& upper = AddPanel(5);
  Panel& lower = AddPanel(1);
  Add(upper.object(), kRed, {0, 0}, 20, 20).depth = 1;
  Add(upper.object(), kGreen, {0, 0}, 10, 10).depth = 2;
  // Depth 99 counts only within its own panel, so blue stays below both widgets of the upper
  // panel.
  Add(lower.object(), kBlue, {0, 0}, 40, 40).depth = 99;
  Draw();
  EXPECT_EQ(At(0, 0), kGreen);
  // At 8 the point is outside the green half width of 5 but inside the red one of 10; at 15 just
  // the blue square, reaching to 20, is left.
  EXPECT_EQ(At(8, 8), kRed);
  EXPECT_EQ(At(15, 15), kBlue);
  EXPECT_EQ(At(30, 30), kNight);
}

TEST_F(DrawingTest, CutsAtEveryPanelAboveAndFadesAllBelow) {
  Panel& outer = AddPanel(1);
  outer.clips = true;
  outer.clipSize = {40, 40};
  outer.alpha = 0.5f;
  Panel& inner = outer.object().AddChild("inner").Add<Panel>();
  inner.clips = true;
  // The inner panel shows x from 0 to 40 and the outer one -20 to 20 both ways, so what remains is
  // x from 0 to 20 and y from -20 to 20.
  inner.clipOffset = {20, 0};
  inner.clipSize = {40, 200};
  Sprite& sprite = Add(inner.object(), kRed, {0, 0}, 100, 100);
  sprite.alpha = 0.5f;
  Sprite& child = Add(sprite.object(), kGreen, {0, 0}, 6, 100);
  Draw();
  // The panel's 0.5 times the sprite's 0.5 leaves a quarter, and 255 / 4 is about 64. The child
  // has no fading of its own yet inherits both factors.
  EXPECT_NEAR(At(10, 10).r, 64, 1);
  EXPECT_EQ(At(-5, 10), kNight) << "the inner panel cuts it";
  EXPECT_EQ(At(10, 30), kNight) << "the outer panel cuts it too";
  EXPECT_NEAR(At(1, 1).g, 64, 1);
  EXPECT_FLOAT_EQ(child.FinalAlpha(), 0.25f);
}

TEST_F(DrawingTest, ShowsAPartAMirrorAndAMaterial) {
  Sprite& part = Add(root, kRed, {0, 50}, 40, 10);
  part.fill = 0.5f;
  // Half of a width of 40, counted from the right, shows x from 0 to 20 and leaves -10 dark.
  part.fillFrom = Sprite::Fill::Right;
  Add(root, kRed, {0, 0}, 20, 20).material = Material::Grey();
  Sprite& turned = Add(root, kBlue, {0, -50}, 40, 4);
  // Turned upright, the 40 by 4 bar covers y from -70 to -30 but just 2 units to each side of its
  // middle.
  turned.object().rotation.z = 90;
  Draw();
  EXPECT_EQ(At(-10, 50), kNight);
  EXPECT_EQ(At(10, 50), kRed);
  EXPECT_EQ(At(0, 0).r, At(0, 0).g);
  EXPECT_GT(At(0, 0).r, 50);
  EXPECT_EQ(At(0, -65), kBlue);
  EXPECT_EQ(At(15, -50), kNight);
}

TEST_F(DrawingTest, ArtThatIsNotThereShowsNothing) {
  Sprite& sprite = Add(root, kRed, {0, 0}, 20, 20);
  // An unknown name must also take away the red picture that was there before.
  sprite.SetArt("icons/no such thing");
  Draw();
  EXPECT_EQ(At(0, 0), kNight);
  sprite.SetArt("frames/window");
  EXPECT_GT(sprite.border.left, 0) << "frames bring their border";
  Draw();
  EXPECT_NE(At(0, 0), kNight);
}

TEST_F(DrawingTest, AnchorsHoldAWidgetToTheScreen) {
  Sprite& bar = Add(root, kRed, {0, 0}, 10, 20);
  // Left and right are both tied, so the width follows: 100 - 5 - 5 = 90. Only the top is tied
  // vertically, so the height of 20 is kept and the bar moves.
  bar.anchors = {.left = {root, 0, 5}, .right = {root, 1, -5}, .top = {root, 1, -10}};
  Scene::Step();
  EXPECT_EQ(bar.Width(), 90);
  EXPECT_EQ(bar.Height(), 20);
  EXPECT_NEAR(bar.AreaIn(root).top, 90, 0.01);
  Window::Resize(100, 300);
  Scene::Step();
  // The screen's top edge is now 150 above the middle, and 10 less gives 140.
  EXPECT_NEAR(bar.AreaIn(root).top, 140, 0.01);
}

TEST_F(DrawingTest, LabelsFollowTheirSizeRuleAtOnce) {
  const char* longText = "Страж заставы выиграл три боя подряд и получил награду";
  Label& free = AddLabel(root, Label::Fit::Free, "Страж");
  // The size is asked without a step or a draw in between, so the label has to lay itself out when
  // its text is set.
  int width = free.Width();
  EXPECT_GT(width, 50);
  EXPECT_LT(free.Height(), 2 * free.FontSize());
  free.SetText("Страж\nзаставы");
  EXPECT_GT(free.Width(), width);
  EXPECT_GE(free.Height(), 2 * free.FontSize());

  Label& high = AddLabel(root, Label::Fit::Height, longText);
  EXPECT_EQ(high.Width(), 120);
  EXPECT_GT(high.Height(), 4 * high.FontSize());
  EXPECT_GT(high.LineCount(), 3);

  Label& clamped = AddLabel(root, Label::Fit::Clamp, longText);
  EXPECT_EQ(clamped.Size(), (Vec2{120, 50}));
  // At letters of 20 the height of 50 has room for two lines; the rest of the text is cut off.
  EXPECT_EQ(clamped.LineCount(), 2);

  Label& shrunk = AddLabel(root, Label::Fit::Shrink, longText);
  EXPECT_EQ(shrunk.Size(), (Vec2{120, 50}));
  EXPECT_GT(shrunk.LineCount(), 2) << "smaller letters make room for more lines";

  // A word without end is broken, never lost, and colour codes take no room.
  EXPECT_GT(AddLabel(root, Label::Fit::Height, std::string(60, 'w')).LineCount(), 2);
  Label& coloured = AddLabel(root, Label::Fit::Free, "[ff0000]Стр[-]аж");
  // The colour codes inside the word must not widen it beyond the plain word measured first.
  EXPECT_NEAR(coloured.Width(), width, 1);
  EXPECT_EQ(coloured.PlainText(), "Страж");
  // Brackets that hold no known code are ordinary text and stay.
  EXPECT_EQ(AddLabel(root, Label::Fit::Free, "[3]").PlainText(), "[3]");
  EXPECT_EQ(AddLabel(root, Label::Fit::Free, "[i]1[/i] / 2").PlainText(), "1 / 2");
}

TEST(Fonts, GiveAWordItsRoomWhereverItStands) {
  // If Width trimmed or added room at the ends of a text, the whole would differ from the sum of
  // its words and the space between them.
  for (std::string word : {"of", "Jorund", "Кузнец"})
    EXPECT_NEAR(Fonts::Width(word + " " + word, "bold", 100),
                2 * Fonts::Width(word, "bold", 100) + Fonts::Width(" ", "bold", 100), 2)
        << word;
}

TEST(Pictures, RefuseWhatIsNoPictureOrAbsurd) {
  std::string png = Pictures::EncodePng(*Pictures::Plain(3, 2, {10, 20, 30, 128}));
  PictureRef good = Pictures::Decode(png);
  ASSERT_TRUE(good);
  EXPECT_EQ(Pictures::Width(*good), 3);
  EXPECT_EQ(Pictures::Height(*good), 2);

  std::string huge = png, empty = png, endless = png;
  // In a PNG the width stands at byte 16, after the 8-byte signature and the length and name of
  // the first part. That part ends at byte 33, where the next one's length begins. The explicit
  // counts keep zero bytes in the text.
  huge.replace(16, 4, "\x7f\xff\xff\xff", 4);
  empty.replace(16, 4, "\0\0\0\0", 4);
  endless.replace(33, 8, "\x7f\xff\xff\xfftEXt", 8);  // a part of 2 GB
  // The last entry is a JPEG whose first segment claims a length of 0, so a reader that skips by
  // that length would not get past it properly.
  const std::string hostile[] = {"",
                                 "<html>",
                                 "<svg width='9' height='9'/>",
                                 png.substr(0, 8),
                                 png.substr(0, 40),
                                 huge,
                                 empty,
                                 endless,
                                 "\xff\xd8\xff",
                                 std::string("\xff\xd8\xff\xe0\0\0\xff\xc0", 8)};
  for (const std::string& bytes : hostile) EXPECT_FALSE(Pictures::Decode(bytes)) << testing::PrintToString(bytes);
}

TEST_F(DrawingTest, AStrangersPictureIsMadeBesideTheGameAsSmallAsItShows) {
  constexpr int kWidth = 1200, kHeight = 600;
  std::vector<Color> pixels(kWidth * kHeight, kBlue);
  // Rows run from the top, so the first half of the pixels is the upper half of the photo.
  std::fill_n(pixels.begin(), kWidth * kHeight / 2, kRed);
  ImageRef photo = Images::FromRgba(pixels.data(), kWidth, kHeight, kWidth * 4);
  std::string png = Pictures::EncodePng({.width = kWidth, .height = kHeight, .photo = photo});
  Add(root, kGreen, {0, 0}, 20, 10).SetPicture(Pictures::DecodeWhenSeen(png));
  // Empties the store, so that the byte count at the end covers this picture alone.
  Images::Clear();
  Draw();
  // Decoding has only been started by the first draw, and until it is finished the sprite shows
  // nothing instead of holding up the frame.
  EXPECT_EQ(At(0, 3), kNight);
  while (Images::FinishAside()) Draw();
  EXPECT_EQ(At(0, 3), kRed);
  EXPECT_EQ(At(0, -3), kBlue);
  // Only the 20 by 10 pixels shown are kept, 800 bytes, instead of the photo's 2,880,000.
  EXPECT_EQ(Images::Bytes(), 20u * 10 * 4);
}

TEST_F(DrawingTest, WhatGrowsIsDrawnOnceAsLargeAsItWillStand) {
  Object& window = root.AddChild("window");
  Object& card = window.AddChild("card");
  card.scale = {0.5f, 0.5f};
  Add(card, kRed, {0, 0}, 40, 40);
  window.scale = {0.3f, 0.3f};
  TweenScale& growth = TweenScale::Begin(window, 1, {1, 1});
  Images::Clear();
  // The comma makes sampling and drawing one loop body, so each stage of growth is really drawn.
  for (float factor : {0.0f, 0.4f, 0.9f}) growth.Sample(factor), Draw();
  growth.ToEnd();
  Draw();
  Draw();
  EXPECT_EQ(At(9, 9), kRed);
  // At the end the scale is 1 * 0.5, which makes 40 units 20 pixels. A picture made for any stage
  // in between would raise the count above 1600.
  EXPECT_EQ(Images::Bytes(), 20u * 20 * 4);
}

TEST_F(DrawingTest, AButtonThatSpringsBackInAClosingWindowIsNotDrawnAnew) {
  Object& window = root.AddChild("window");
  Object& button = window.AddChild("button");
  Add(button, kRed, {0, 0}, 40, 40);
  TweenScale& growth = TweenScale::Begin(window, 1, {1, 1});
  growth.from = {0.3f, 0.3f};
  growth.Restart(false);
  Images::Clear();
  // Window and button shrink together, and the picture made for the full 40 by 40 must serve each
  // step.
  for (float part : {0.9f, 0.7f, 0.4f}) button.scale = {part, part}, growth.Sample(part), Draw();
  EXPECT_EQ(Images::Bytes(), 40u * 40 * 4);
}

TEST(Window, SaysThatThereIsNoDisplay) {
  // Must come before Open, since SDL picks its video driver from this variable. The dummy driver
  // has no screen.
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  EXPECT_FALSE(Window::Open({}));
  EXPECT_TRUE(Window::Open({200, 300, true}));
  EXPECT_EQ(Window::PixelSize(), (Vec2{200, 300}));
}

TEST_F(DrawingTest, APartOfASheetFillsTheSpriteAndGoesOnAtTheOtherEdge) {
  Sprite& sprite = root.AddChild("sprite").Add<Sprite>();
  sprite.SetArt("frames/hint");  // lighter at the top
  sprite.SetSize(80, 80);
  Draw();
  Color upper = At(0, 30), lower = At(0, -10);
  // If the two places looked alike, finding them exchanged below would prove nothing.
  ASSERT_NE(upper, lower);
  sprite.material = std::make_shared<Material>();
  // Shifts the picture by half its size both ways. With 80 units, y = -10 then shows what stood at
  // 30, and y = 30 reaches 70, which wraps round to -10.
  sprite.material->vectors["_MainTex"] = {0.5f, 0.5f, 1, 1};
  Draw();
  EXPECT_EQ(At(39, -10), upper);
  EXPECT_EQ(At(39, 30), lower);
}
