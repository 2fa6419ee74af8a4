/*
 * Plays an endless mock fight between the squad and the boss's cards; nothing in it touches the
 * raid's state. Set fills the places, with the enemies in the first kSquadSize entries of cards
 * and the player's after them. Fight then draws an attacker and a target at random, and the
 * attacker's own Attack runs the lunge or the spell. Enabling the screen starts the fight over,
 * and Play stops the earlier one first.
 */
#include "pve/raids/UIRaidFightSimulation.h"

#include <cmath>

#include "base/Random.h"
#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "data/CardDescription.h"
#include "engine/layout/Layout.h"
#include "fight/animation/effects/EffectRanges.h"
#include "pve/raids/UIRaid.h"

void UIRaidFightSim_Card::OnCreated() {
  tweenColor = avatar->object().Add<TweenColor>();
  tweenColor->from = Color::Hex(0xff4030);
  tweenColor->duration = 0.5f;
  tweenPosition = object().Add<TweenPosition>();
  tweenPosition->duration = 0.6f;
  tweenPosition->curve = Curve({{0, 0}, {0.5f, 1}, {1, 0}});  // there and back
}

/// A lunge may be cut off.
void UIRaidFightSim_Card::OnDisabled() {
  // An idle tween is left alone: its start is set only by a lunge, so rewinding it could move the
  // card to an outdated place. The depth is reset in any case, as a cut-off Attack never reaches
  // its last line.
  if (tweenPosition->IsPlaying()) tweenPosition->ToStart();
  object().panel()->depth = restingDepth;
}

void UIRaidFightSim_Card::Set(const DataPool::CardDataShort& data) {
  m_data = CardDataCollection::GetCard(data.id, data.exp, data.level, data.evolution, data.quality);
  // Card data with id 0 hides the card, and Fight passes over hidden ones.
  SetActive(m_data.id != 0);
  avatar->SetArt(ArtCollection::GetTopSprite(data.id));
  gem->SetArt(ArtCollection::GetCardQualityGem(data.quality));
}

void UIRaidFightSim_Card::Place(Vec2 position, int depth) {
  object().position = position;
  // The depth is remembered because a lunge raises it for a while.
  object().panel()->depth = restingDepth = depth;
}

bool UIRaidFightSim_Card::IsMelee() const { return m_data.filter.find(CardData::Type::MELEE) != std::string::npos; }

Object& UIRaidFightSim_Card::Effects() const {
  return *object().GetAbove<UIRaidFightSimulation>()->animationsContainer;
}

void UIRaidFightSim_Card::MoveToTarget(Object& target) {
  constexpr float kReach = 100;
  Vec2 from = object().position, to = target.position;
  // The rows rest at 18 and 19, so even a card from the lower one rises to 20 and passes in front
  // of both.
  object().panel()->depth += 2;
  tweenPosition->from = from;
  // Stops 100 units short of the target: over a distance of 300 the card travels 200. The two
  // cards must stand apart, since the distance is a divisor.
  tweenPosition->to = to - (to - from) * (kReach / std::hypot(to.x - from.x, to.y - from.y));
  tweenPosition->Restart();
  Effects().GetOrAdd<FightHardAnimRange>().Play(CardDescription::GetTag2(m_data.id), object(), target);
}

void UIRaidFightSim_Card::SpellCast(Object& target) {
  Effects().GetOrAdd<FightShootingRange>().Play({.type = CardDescription::GetTag(m_data.id),
                                                 .start_point = object(),
                                                 .finish_point = target.position,
                                                 .container = Effects()});
}

Routine UIRaidFightSim_Card::Attack(Ref<UIRaidFightSim_Card> target) {
  if (IsMelee()) MoveToTarget(target->object());
  else SpellCast(target->object());
  // The lunge's curve peaks halfway through its 0.6 seconds, so the hit lands at 0.3, when the
  // attacker is closest. A spell keeps the same beat, though its card doesn't move.
  co_await Seconds(tweenPosition->duration / 2);
  target->Damage();
  co_await Seconds(tweenPosition->duration / 2);
  object().panel()->depth = restingDepth;
}

void UIRaidFightSimulation::OnEnabled() {
  if (UIRaid::raidData.finish) return;
  // Effects cut off when the screen was last hidden may still be in the container and would show
  // up again.
  for (const Ref<Object>& effect : animationsContainer->Children()) effect->Destroy();
  Play();
}

void UIRaidFightSimulation::Set(const std::vector<DataPool::CardDataShort>& enemy,
                                const std::vector<DataPool::Card>& my) {
  backgroundSprite->SetArt(ArtCollection::GetFightBackGround(ArtCollection::FightBackgrounds::Exploration));
  // With a side too small the cards stay as they were, and only the background is new.
  if (enemy.size() < kSquadSize || my.size() < kSquadSize) return;
  for (int i = 0; i < kSquadSize; ++i) {
    bool isFront = i < 2;
    // The player's cards take their places in list order, while the enemies below go by their own
    // position, which counts from 1: place 0 takes the card with position 1.
    CardAt(kSquadSize + i, isFront ? 18 : 19).Set(*my[i]);
    UIRaidFightSim_Card& foe = CardAt(i, isFront ? 19 : 18);
    foe.avatar->mirror = Mirror::Horizontal;
    for (const DataPool::CardDataShort& card : enemy)
      if (card.position == i + 1) foe.Set(card);
  }
}

UIRaidFightSim_Card& UIRaidFightSimulation::CardAt(int place, int depth) {
  // A card is built the first time its place is needed and reused by later raids; only its
  // position and depth are set again.
  if (!cards[place]) {
    cards[place] = Layout::Make<UIRaidFightSim_Card>(object(), "UIRaid", "fighter");
    cards[place]->frame->SetArt(place < kSquadSize ? "frames/tile-red" : "frames/tile-blue");
    // Stays hidden until Set gives it data, so a place without a card can't attack or be hit.
    cards[place]->SetActive(false);
  }
  cards[place]->Place(cardPositions[place]->position, depth);
  return *cards[place];
}

void UIRaidFightSimulation::Play() {
  // Without this a second call would leave two fights moving the same cards.
  StopRoutines();
  Fight();
}

Routine UIRaidFightSimulation::Fight() {
  auto isThere = [](const Ref<UIRaidFightSim_Card>& card) { return card && card->IsActive(); };
  while (true) {
    // Every failed draw comes back here, so it costs one frame. Without the wait, a field with no
    // cards would loop forever and freeze the game.
    co_await NextFrame();
    int who = Random::Below(2 * kSquadSize);
    Ref<UIRaidFightSim_Card> attacker = cards[who];
    if (!isThere(attacker)) continue;
    int otherSide = who < kSquadSize ? kSquadSize : 0;
    // Melee cards reach only the two front places of the other side, the others reach all of it.
    // An attacker from the first half draws its target from the second, and the other way round.
    Ref<UIRaidFightSim_Card> target = cards[otherSide + Random::Below(attacker->IsMelee() ? 2 : kSquadSize)];
    if (!isThere(target)) continue;
    co_await attacker->Attack(target);
    co_await Seconds(Random::Between(1, 2));
  }
}
