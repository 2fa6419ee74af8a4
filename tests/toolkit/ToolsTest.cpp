/*
 * Tries the small toolkit helpers one by one: switching objects, playing groups of tweens, greying
 * widgets, timed hiding, remembered settings, price labels and tags. A test that needs a scene
 * builds its own World, puts components on objects under its root, calls the helper and reads the
 * result from the objects' fields. Waiting is done through World::Run, so the durations passed to
 * the helpers and those passed to Run have to be read together.
 */
#include <gmock/gmock.h>

#include "World.h"
#include "engine/system/Files.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/labels/PriceLabel.h"
#include "ui/toolkit/objects/GameTools.h"
#include "ui/toolkit/objects/Stored.h"
#include "ui/toolkit/objects/TagContainer.h"
#include "ui/toolkit/timers/HideAfter.h"

using testing::ElementsAre;

TEST(GameTools, SwitchesWhatIsThereAndOnlyWhenItChanges) {
  struct Counter : Component {
    int shown = 0;
    void OnEnabled() override { ++shown; }
  };
  World world;
  Counter& counter = world.root.AddChild("a").Add<Counter>();
  // This Ref points at nothing, and the helper has to pass over it.
  Ref<Counter> gone;
  GameTools::SetObjActive(gone, false);
  // The object is active already, so OnEnabled must not run a second time. Only switching it off
  // and on below brings the count from 1 to 2.
  GameTools::SetObjActive(counter.object());
  EXPECT_EQ(counter.shown, 1);
  GameTools::SetObjActive(Ref(counter), false);
  GameTools::SetObjActive(Ref(counter));
  EXPECT_EQ(counter.shown, 2);
}

TEST(GameTools, PlaysGroupsOfTweensFromTheirStartOrOnFromWhereTheyAre) {
  World world;
  Object& object = world.root.AddChild("a");
  TweenScale& grow = object.Add<TweenScale>();
  grow.from = {0, 0};
  TweenPosition& move = object.Add<TweenPosition>();
  move.to = {100, 0};
  Ref<TweenAlpha> none;

  // The empty Ref in the group must not keep the other two from playing. The scale jumps to its
  // start within the call, before a frame has passed, and 0.6 seconds then outlast the 0.5 given
  // here.
  GameTools::PlayTweenAnimationForward(0.5f, {grow, move, none});
  EXPECT_EQ(object.scale, (Vec2{0, 0}));
  world.Run(0.6);
  EXPECT_EQ(object.position, (Vec2{100, 0}));
  GameTools::ProgressTweenAnimationForward(grow);  // it is there already
  EXPECT_EQ(object.scale, (Vec2{1, 1}));
  GameTools::JustPlayTweenAnimationForward(grow);
  EXPECT_EQ(object.scale, (Vec2{0, 0}));
  // With false the tweens stop at their end, so the scale is 1 again although it was 0 a moment
  // ago.
  GameTools::SetTweensToNull(false, {grow, move});
  EXPECT_EQ(object.scale, (Vec2{1, 1}));
  EXPECT_FALSE(grow.IsPlaying());
}

TEST(GameTools, LimitsNumbers) {
  // A range without width would divide by zero, so a value at the bound gives 0 and one above it
  // gives 1.
  EXPECT_EQ(GameTools::GetValueBetween(5, 5, 5), 0);
  EXPECT_EQ(GameTools::GetValueBetween(6, 5, 5), 1);
  EXPECT_EQ(GameTools::GetValueBetween(5, 0, 20), 0.25f);
  EXPECT_EQ(GameTools::ValueLimits(7, 0, 5), 5);
}

TEST(MaterialsCollection, TurnsWidgetsGreyAndBack) {
  World world;
  Sprite& card = world.root.AddChild("a").Add<Sprite>();
  MaterialsCollection::SetGrayScale(card);
  auto grey = card.material;
  MaterialsCollection::SetGrayScale(0.5f, card);
  EXPECT_EQ(card.material, grey);
  EXPECT_EQ(card.alpha, 0.5f);
  MaterialsCollection::ResetMaterial(card);
  EXPECT_EQ(card.material, nullptr);
  EXPECT_EQ(card.alpha, 1);

  card.color = Color::Hex(0x123456, 70);
  MaterialsCollection::SetWidgetColorGrayscale(card, true);
  // The second call must not take the grey for the card's own colour, or the colour restored below
  // would be 204, 204, 204.
  MaterialsCollection::SetWidgetColorGrayscale(card, true);
  EXPECT_EQ(card.color, (Color{204, 204, 204, 255}));
  MaterialsCollection::SetWidgetColorGrayscale(card, false);
  EXPECT_EQ(card.color, Color::Hex(0x123456, 70));
}

TEST(HideAfter, BeginsAnewWithEachCall) {
  World world;
  Object& hint = world.root.AddChild("hint");
  HideAfter(hint, 1);
  world.Run(0.7);
  // The second call starts the second over: after 0.7 more there are 0.3 left, which the final 0.4
  // use up.
  HideAfter(hint, 1);
  world.Run(0.7);
  EXPECT_TRUE(hint.IsActive());
  world.Run(0.4);
  EXPECT_FALSE(hint.IsActive());
}

TEST(Stored, AToggleRemembersWhatWasChosen) {
  Files::UseScratchFolders();
  World world;
  Toggle& toggle = world.root.AddChild("sound").Add<Toggle>();
  std::vector<bool> heard;
  Stored<bool> sound{"sound", true, [&](bool on) { heard.push_back(on); }};
  sound.Bind(toggle);
  EXPECT_TRUE(toggle.Value());
  world.Tap("sound");
  EXPECT_THAT(heard, ElementsAre(false));
  // A new object with the same key reads false although its default is true, so the tap was stored
  // and not just kept in the first object.
  EXPECT_FALSE(Stored<bool>("sound", true).Value());
}

TEST(PriceLabel, CentresNumberAndPictureTogether) {
  World world;
  Object& object = world.root.AddChild("price");
  object.position = {50, 0};
  PriceLabel& price = object.Add<PriceLabel>();
  price.SetSize(200, 40);
  price.Set("icons/gold", 1250);
  // The icon's own x cancels out in the sum of both ends, which leaves object.position.x - 22. For
  // a middle of 50, Set must have moved the object to about 72.
  float picture = object.position.x + price.icon()->object().position.x - 18;
  float end = object.position.x + (-price.icon()->object().position.x - 18 - 8);
  EXPECT_NEAR((picture + end) / 2, 50, 0.5f);
  // Shifts must not add up over several calls: SetPlain has to find the way back to exactly 50.
  price.Set("icons/gold", 7);
  price.SetPlain("free");
  EXPECT_EQ(object.position, (Vec2{50, 0}));
  EXPECT_FALSE(price.icon()->object().IsActive());
}

TEST(TagContainer, FindsWhatALayoutSaysLikeWhatCodeSays) {
  TagContainer container;
  container.tags = {"size_big"};
  // One string holds several tags parted by spaces. A type matches the part before the underscore
  // and the whole tag is returned, while ContainTag wants the full tag, so "color" alone isn't
  // found.
  container.tagged = "general color_red";
  EXPECT_EQ(container.GetTagWithType("size", "none"), "size_big");
  EXPECT_EQ(container.GetTagWithType("color", "none"), "color_red");
  EXPECT_EQ(container.GetTagWithType("shape", "none"), "none");
  EXPECT_TRUE(container.ContainTag("general"));
  EXPECT_FALSE(container.ContainTag("color"));
}
