/*
 * Plays single fight effects on test cards and targets, outside a real fight. The small panels
 * each build or fetch an effect on their target, play it, and clean up after a wait where one is
 * needed. TestUniqueAnimations sets up one attacking card and a row of enemies in OnStart, steps
 * through a fixed list of card ids, and passes the chosen id to TestUniqueAnimationsController,
 * which picks the animation. Routines that wait test their references again afterwards, since the
 * objects may be gone by then.
 */
#include "staff/workbench/EffectBench.h"

#include <algorithm>

#include "base/Random.h"
#include "data/ArtCollection.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "fight/animation/card/AnimationDeath.h"
#include "fight/animation/effects/AnimationShield.h"
#include "fight/animation/effects/AnimationSprayProjectile.h"
#include "fight/animation/effects/FightEffect.h"
#include "fight/animation/unique/UniqueAnimationCard.h"
#include "shell/Deferred.h"
#include "shop/store/PurchaseDataCollector.h"
#include "text/Loc.h"

LAYOUT_COMPONENT(TestDeathRange)
LAYOUT_COMPONENT(TestEnchantRange)
LAYOUT_COMPONENT(TestShieldRange)
LAYOUT_COMPONENT(TestSprayRange)
LAYOUT_COMPONENT(TestFightTimer)
LAYOUT_COMPONENT(TestParticleStarter)
LAYOUT_COMPONENT(TestPanel_Facebook)

namespace {

constexpr const char* kTestProducts[] = {
    "ios.item1en", "ios.item2en", "ios.item3en", "ios.item4en", "ios.item5en", "item1ru", "item2ru", "item3ru",
    "item5ru",     "item6ru",     "item7ru",     "item1en",     "item2en",     "item3en", "item5en", "item6en"};

// One is added so that stats and ids start at 1, not at 0.
int UpTo(int most) { return 1 + Random::Below(most); }

// Builds new data on every call, so two test cards do not share their stats.
UIFightCard& MakeTestCard(Object& place, int id) {
  auto data = std::make_shared<FightCardData>();
  data->id = id;
  data->damage = data->damage_ori = UpTo(9);
  data->health = UpTo(9);
  data->health_max = UpTo(19);
  data->skill = UpTo(5);
  data->place_id = data->position = 1;
  data->poison = 2;
  data->exp_ = 50;
  data->level = 10;
  data->name = "Ульрих";
  data->fliped_art = data->is_enabled = true;
  UIFightCard& card = Layout::Make<UIFightCard>(place, "UIFightCard", "card");
  card.SetDefaultPosition({});
  card.Set(data);
  return card;
}

AnimationSprayProjectile& MakeSpray(Object& target, const std::string& effect) {
  auto& spray = Layout::Make<AnimationSprayProjectile>(target, FightEffect::kMarks, effect);
  spray.object().position = {0, 75};
  return spray;
}

// The indicator is taken by value, so the routine keeps its own reference across the waits.
Routine ReportTestPurchases(Component&, Ref<Sprite> indicator) {
  indicator->color = {255, 0, 0};
  for (const char* product : kTestProducts) {
    std::string id = std::string("com.quorbelgames.dornvale.") + product;
    // A product without data is skipped before the wait and costs no time. With all 16 found, the
    // run lasts about 8 seconds.
    if (!PurchaseDataCollector::GetData(id)) continue;
    PurchaseDataCollector::TrackData(id, "", "", "", false);
    co_await Seconds{0.5f};
  }
  // Green means that the list was walked to its end, not that each product was found.
  if (indicator) indicator->color = {0, 255, 0};
}

}  // namespace

void TestDeathRange::OnStart() { anim = AnimationDeath::AddTo(MakeTestCard(*target, 1)); }

Routine TestDeathRange::Play() {
  anim->Play();
  // Waits out the added times and half a second more, so that the reset below does not cut the
  // animation short. The same card is then made alive again with its default colour, ready for
  // another Play.
  co_await Seconds{anim->time_1 + anim->time_2 + anim->time_4 + 0.5f};
  anim->Stop();
  anim->card->SetDead(false);
  anim->card->SetTokenColor(anim->card->DefaultColor());
}

void TestEnchantRange::PlayEnchant() {
  target->GetOrAdd<FightEnchantRange>().Play(effect, *target);
  // The effect is looked up as the last child of the target, so this has to come right after Play,
  // before anything else is added there.
  FightEffect::DestroyAfter(target->Child(target->ChildCount() - 1), time);
}

Routine TestShieldRange::Play() {
  Ref<AnimationShield> shield = Layout::Make<AnimationShield>(*target, FightEffect::kMarks, effect);
  shield->ActivateShield();
  co_await Seconds{3};
  // The shield may have been destroyed during the three seconds.
  if (shield) shield->DisableShield();
}

void TestSprayRange::Play() { MakeSpray(*target, effect).Play(); }

void TestSprayRange::PlayReversed() { MakeSpray(*target_reversed, effect).PlayReversed(); }

void TestParticleStarter::OnFrame() {
  timer -= static_cast<float>(Clock::Delta());
  if (timer >= 0) return;
  particle_system->Play();
  // Adding the period instead of assigning it keeps the overshoot: at -0.02 with a period of 5 the
  // timer goes to 4.98, so the rhythm does not drift. As the timer starts at 0, the first play
  // comes with the first frame that takes any time.
  timer += loop_time;
}

void TestPanel_Facebook::RunFacebookPurchaseEventTest() {
  // Runs on the shared container and not on this panel, which is why the routine tests the
  // indicator before its last use.
  ReportTestPurchases(StaticRoutineContainer::Instance(), indicator);
}

// Both ranges are made here and are not layout fields; PlayAnimation dereferences them, so no
// attack may come before this.
void TestUniqueAnimations::OnStart() {
  Object& effects = object().AddChild("effects");
  enchant_range = effects.Add<FightEnchantRange>();
  shooting_range = effects.Add<FightShootingRange>();
  for (const Ref<Object>& place : enemy_place) enemy_cards.emplace_back(MakeTestCard(*place, UpTo(49)));
  current_animation_card_id = TestUniqueAnimationsController::cards_with_inuque.front();
  my_card = MakeTestCard(*my_place, current_animation_card_id);
  ShowInfo();
}

void TestUniqueAnimations::ShowInfo() {
  info_label->SetText(Format(Loc::Get("Анимация карты ID: {0}"), current_animation_card_id));
  // Swaps the art alone. The card's data keep the id it was made with, while Attack goes by
  // current_animation_card_id.
  my_card->art_top_sprite->SetArt(ArtCollection::GetTopSprite(current_animation_card_id));
}

void TestUniqueAnimations::Attack(int index) {
  // The buttons pass 0 to 3, so enemy_place needs four entries; at() throws for an index beyond
  // them.
  TestUniqueAnimationsController::PlayAnimation(current_animation_card_id, *my_card, *enemy_cards.at(index), *this);
}

void TestUniqueAnimations::Step(int way) {
  const auto& ids = TestUniqueAnimationsController::cards_with_inuque;
  auto current = std::ranges::find(ids, current_animation_card_id);
  // Wraps round at both ends. The size is added first so that a step back from index 0 stays
  // positive: (0 - 1 + 7) % 7 = 6, which is card 18, and a step on from there gives 14 % 7 = 0,
  // card 1.
  if (current != ids.end())
    current_animation_card_id = ids[(current - ids.begin() + way + std::ssize(ids)) % std::ssize(ids)];
  ShowInfo();
}

void TestUniqueAnimationsController::PlayAnimation(int id, UIFightCard& attacker, UIFightCard& defender,
                                                   TestUniqueAnimations& panel) {
  Object& card = attacker.object();
  // An id without a case plays nothing. A new card needs an entry in cards_with_inuque, so that
  // Step reaches it, and a case here with the range its animation takes.
  switch (id) {
    case 2: return card.GetOrAdd<UniqueAnimationCard2>().Play(attacker, defender, *panel.shooting_range);
    case 3: return card.GetOrAdd<UniqueAnimationCard3>().Play(attacker, defender, *panel.shooting_range);
    case 5: return card.GetOrAdd<UniqueAnimationCard5>().Play(attacker, defender, *panel.shooting_range);
    case 7: return card.GetOrAdd<UniqueAnimationCard7>().Play(attacker, defender, *panel.enchant_range);
    case 9: return card.GetOrAdd<UniqueAnimationCard9>().Play(attacker, defender, *panel.shooting_range);
    case 18: return card.GetOrAdd<UniqueAnimationCard18>().Play(attacker, defender, *panel.shooting_range);
  }
}
