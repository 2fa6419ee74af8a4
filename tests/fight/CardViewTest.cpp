/*
 * Checks what a single fight card and a spell slot show for given data. A test fills the data,
 * shows it, changes a value through a setter and reads labels, bars, colours and the visibility of
 * named parts. Animated setters change the value for the rules at once while the label follows
 * later, so those tests let the world run before they look at the screen.
 */
#include <gmock/gmock.h>

#include "World.h"
#include "data/Player.h"
#include "engine/layout/Layout.h"
#include "fight/screen/cards/UIFightCard.h"
#include "fight/screen/cards/UIFightCardsForResurrectPanel.h"
#include "fight/screen/spells/UIFightSpell.h"
#include "harness/FightStage.h"

namespace {

// One card at the given place, with attack 5 and health 10 of 10. Nothing is shown until Show
// hands over the data, so a test that changes the data calls Show afterwards.
struct CardWorld : World {
  UIFightCard& card = Layout::Make<UIFightCard>(root, "UIFightCard", "card");
  std::shared_ptr<FightCardData> data = std::make_shared<FightCardData>();

  explicit CardWorld(int place) {
    card.SetDefaultPosition({0, 0});
    data->id = 14;
    data->place_id = place;
    data->damage = data->damage_ori = 5;
    data->health = data->health_max = 10;
    data->is_enabled = true;
  }
  void Show() { card.Set(data); }
  bool Sees(const char* part) { return IsShown(std::string("card/") + part); }
};

constexpr int kOwn = 0, kOther = 4;

}  // namespace

TEST(FightCard, ShowsItsNumbersAndLife) {
  CardWorld world(kOther);
  world.Show();
  UIFightCard& card = world.card;
  // A negative attack is shown as 0, and the low green part of the colour marks it as below the
  // original 5.
  card.SetAttack(-3);
  EXPECT_EQ(card.damage_value->Text(), "0");
  EXPECT_LT(card.damage_value->color.g, 200) << "weakened: red";
  // Health above the maximum of 10 is cut to it.
  card.SetHealth(99);
  EXPECT_EQ(card.health_value->Text(), "10");

  // A poison takes life away for good: its place on the bar stays.
  card.SetHealthMax(7);
  // The bar still measures against 10, so 5 health fills 0.5. The poison bar reaches 0.8: that
  // half plus the 3 points taken from the maximum.
  card.SetHealth(5);
  EXPECT_EQ(card.HealthMax(), 10);
  EXPECT_FLOAT_EQ(card.healthbar->Value(), 0.5f);
  EXPECT_FLOAT_EQ(card.poisonbar->Value(), 0.8f);

  world.data->health_max = 0;
  // The share would be 0 / 0 here; the bar has to read 0.
  card.SetHealth(0);
  EXPECT_FLOAT_EQ(card.healthbar->Value(), 0);
}

TEST(FightCard, LosesItsPointersWhenItIsSetAnew) {
  CardWorld world(kOwn);
  world.Show();
  world.card.AttackParticles(true);
  ASSERT_TRUE(world.card.damage_value->object().Find("pointer"));
  world.Show();
  world.Run(0.1);
  EXPECT_FALSE(world.card.damage_value->object().Find("pointer"));
}

TEST(FightCard, CountsDownWhenItIsHit) {
  CardWorld world(kOther);
  world.Show();
  world.card.SetHealthAnimated(4);
  EXPECT_EQ(world.card.Health(), 4) << "the rules go on from the new value";
  // Caught midway, the label must be strictly between 10 and 4.
  world.Run(0.05);
  int shown = std::stoi(world.card.health_value->Text());
  EXPECT_TRUE(shown > 4 && shown < 10) << shown;
  world.Run(0.6);
  EXPECT_EQ(world.card.health_value->Text(), "4");
  EXPECT_NEAR(world.card.healthbar->Value(), 0.4f, 0.001f);
}

TEST(FightCard, HidesFromTheOpponentOnly) {
  for (int place : {kOwn, kOther}) {
    CardWorld world(place);
    world.data->is_hidden = true;
    world.Show();
    // The owner sees his hidden card with a label on it, the opponent sees the covered side
    // instead.
    EXPECT_EQ(world.Sees("unknown_root"), place == kOther);
    EXPECT_EQ(world.Sees("card_root"), place == kOwn);
    EXPECT_EQ(world.Sees("unknown_label"), place == kOwn);

    world.card.SetHiddenAnimated(false);
    world.Run(0.5);
    EXPECT_TRUE(world.Sees("card_root"));
    EXPECT_FALSE(world.Sees("unknown_root"));
  }
}

TEST(FightCard, FadesWhenItDiesAndCanBeReplaced) {
  CardWorld world(kOwn);
  ArrangedFacts::running.fight_status.fight_type = 0;
  ArrangedFacts::running.panel_data.resurrectCards = 1;
  world.Show();
  world.card.SetDeadAnimation(6, "", "", false, true);
  EXPECT_TRUE(world.card.Dead());
  world.Run(0.2);
  EXPECT_TRUE(world.Sees("card_root")) << "it is seen going";
  world.Run(1);
  EXPECT_FALSE(world.Sees("card_root"));
  // The button has to agree with the rule as it stands under the facts arranged above.
  EXPECT_EQ(world.Sees("changeCardButton"), FightFacts::fight_status.isResurectAllowed());
}

TEST(FightCard, StarsTellItsEvolution) {
  struct {
    int evolution, full, half;
  } cases[] = {{0, 0, 0}, {1, 0, 1}, {4, 2, 0}, {5, 2, 1}, {10, 5, 0}, {14, 5, 0}};
  CardWorld world(kOwn);
  for (auto [evolution, full, half] : cases) {
    world.data->evolution = evolution;
    world.Show();
    int fulls = 0, halves = 0;
    for (const Ref<Sprite>& star : world.card.cardStars->goldStars) {
      // The same card is shown again for each case, so stars that are switched off must not be
      // counted.
      if (!star->object().IsActiveInScene()) continue;
      (star->Art() == "icons/star" ? fulls : halves) += 1;
    }
    EXPECT_EQ(fulls, full) << evolution;
    EXPECT_EQ(halves, half) << evolution;
  }
}

TEST(FightSpell, ShinesWhenThereIsEnoughMana) {
  World world;
  auto& slot = world.root.AddChild("spell").Add<UIFightSpell>();
  slot.isFriendly = true;
  auto spell = std::make_shared<FightSpellData>();
  spell->id = 1;
  spell->manaCost = 5;
  slot.Set(spell, 3);
  EXPECT_EQ(slot.manaLabel->Text(), "3/5");
  EXPECT_FALSE(slot.canCastGlow->IsActive());
  // 3 + 2 just reaches the cost of 5, which is enough to cast.
  slot.IncMana(2);
  EXPECT_TRUE(slot.Enabled()) << "at once for the rules";
  EXPECT_EQ(slot.manaLabel->Text(), "3/5") << "a moment later for the eye";
  world.Run(1.2);
  EXPECT_EQ(slot.manaLabel->Text(), "5/5");
  EXPECT_TRUE(slot.canCastGlow->IsActive());
  // Taking 9 from 5 stops at 0 instead of showing a negative number.
  slot.DecMana(9);
  world.Run(1);
  EXPECT_EQ(slot.manaLabel->Text(), "0/5");
  EXPECT_FALSE(slot.canCastGlow->IsActive());
}
