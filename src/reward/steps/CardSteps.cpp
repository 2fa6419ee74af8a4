/*
 * Plays the steps in which a card or a gem comes out of the chest. `Begin` sets the stage, and
 * each `Skip` moves the step on by one stage until it sets `is_complete`; timers call the same
 * `Skip`, so time and taps take one path. Steps that assemble something from shards share
 * `AssemblyStep::Skip` and supply the pile, the stream, the reveal and the exit. All of them work
 * on the widgets of one shared stage, so each has to put away what it leaves there.
 */
#include "reward/steps/CardSteps.h"

#include <algorithm>

#include "app/hud/CommonPanelHeader.h"
#include "base/SafeMath.h"
#include "data/CardDataCollection.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/steps/StageWidgets.h"
#include "shell/AudioManager.h"

namespace {

constexpr int kShardsOfAGem = 10;

// The starting point and the quarter scale are set before `ShowNext`, which starts the card.
void FlyOutOfChest(RewardStage& stage, const CardPtr& card) {
  stage.card_floating->pos1 = {0, -205};
  stage.card_floating->scale1 = {0.25f, 0.25f};
  stage.card_floating->ShowNext(card);
}

/// The chest opens, and what came out before makes room.
void TakeFromChest(RewardStage& stage) {
  stage.OpenChest();
  stage.rewards_controller->Clear();
  stage.radiance_big_pos->PlayForward();
}

}  // namespace

void RA_CardDisplay::Begin() {
  FlyOutOfChest(screen, card);
  TakeFromChest(screen);
}

void RA_CardExp::Begin() {
  if (card->silver < 1) CommonPanelHeader::SlideAway(screen);
  else CommonPanelHeader::SlideInOver(screen);
  FlyOutOfChest(screen, card);
  // The card joins the collection as the step begins, so it is there however quickly the player
  // taps on.
  if (card->is_new) {
    screen.top_tape->Show_NewCard(card->isGold, false);
    DataPool::MyCards.AddCard(card->id, card->GetCardDataShort());
  }
  TakeFromChest(screen);
}

void RA_CardExp::Skip() {
  if (is_block || is_complete) return;
  UIFloatingCard& floating = *screen.card_floating;
  // Cleared as it is read, so that a later call can't turn the card over a second time.
  const bool isNew = std::exchange(card->is_new, false);
  if (floating.in_process && !is_fast_exp) {
    // Lets this branch run once: the next call goes past it even if the animation is still in
    // process.
    is_fast_exp = true;
    AudioManager::DumpOnlyEffects(0.3);
    floating.ExpAnimation(isNew ? 0.2f : 0.1f);
    SkipAfter(isNew ? 1.2f : 0.2f);
  } else if (isNew) {
    floating.TurnNewCard(screen);
    BlockTaps();
  } else {
    screen.top_tape->HideReverse();
    is_complete = true;
  }
}

void RA_CardLevelUp::Begin() {
  // Only this block waits; the chest below opens at once, 0.2 seconds ahead of the upgrade.
  After(0.2f, [this] {
    // The player's own copy takes over the new values before the upgrade is shown. Without such a
    // card there is nothing to update.
    if (DataPool::Card own = DataPool::MyCards.GetCard(card->id)) {
      own->evolution = card->evolution;
      own->quality = card->quality;
    }
    CardUpHelper::ShowUpgrade(CardsUpChoose::kLevel, *card, Kept([this] { Skip(); }));
  });
  TakeFromChest(screen);
}

void RA_CardBack::Begin() {
  UIFloatingCard& floating = *screen.card_floating;
  CommonPanelHeader::SlideAway(screen);
  floating.pos1 = screen.chest->object().position;
  floating.ShowCardBack(backId);
  screen.top_tape->Show_NewCard(false, true);
  floating.fire_flies->rate = 100;
  floating.fire_flies->Clear();
  floating.fire_flies->Play();
  screen.OpenChest(true);
}

// Needs two calls. The first sends the card back away and schedules the second, which finds
// `is_phase_2` already set and ends the step.
void RA_CardBack::Skip() {
  if (std::exchange(is_phase_2, true)) {
    is_complete = true;
    return;
  }
  CommonPanelHeader::SlideInOver(screen);
  screen.top_tape->HideReverse();
  screen.card_floating->StartState();
  screen.card_floating->fire_flies->Stop();
  FloatingCardBack::FlowCardBack(backId);
  SkipAfter(1.2f);
}

// Made of shards ------------------------------------------------------------------------------------------------------

void AssemblyStep::Skip() {
  constexpr int kShardsInTheAir = 15;
  if (is_block || is_complete) return;
  // Drops the timer of the current phase. After a tap it would otherwise still fire and push the
  // next phase on too early.
  screen.waitAndExecute->StopRoutines();
  if (phase == Phase::Waiting) {
    phase = Phase::MovingDown;
    Pile().MoveDown(0.45f);
    // The fade waits 0.45 seconds, as long as the pile takes to move down, and lasts 0.35.
    // Together that is the 0.8 after which the next phase starts.
    ShowUnfinished(0.35f, 0.45f);
    screen.chest->Hide();
    screen.footer_controller->Hide();
    NextPhaseAfter(0.8f);
  } else if (phase == Phase::MovingDown) {
    phase = Phase::Streaming;
    // A tap may have cut the move short, so the pile and the unfinished piece are put in their
    // final places without delay.
    Pile().SetDown();
    ShowUnfinished(0, 0);
    const float arrival = screen.particle_shooter->flying_duration + 0.5f;
    // Must come before the shooter's `Show`: it chooses the kind of particle and returns the
    // target of the flight.
    const Vec2 target = StartStream(arrival);
    screen.particle_shooter->Show(Pile().GetCurrentPosition(), target, kShardsInTheAir, duration, true, true);
    // The stream's own length plus the arrival time: with a `duration` of 2 and a flight of 1
    // second, 2 + 1.5 = 3.5.
    NextPhaseAfter(duration + arrival);
  } else if (std::exchange(phase, Phase::Revealed) == Phase::Streaming && Reveal()) {
    // Reached only from `Streaming` and only if `Reveal` had something to show; the next call then
    // leaves. If it returns false, this same call goes on to the branch below and completes the
    // step.
    BlockTaps();
    screen.particle_shooter->Stop();
    Pile().StopRoutines();
    Pile().HideParticle();
  } else {
    Leave();
    is_complete = true;
  }
}

void AssemblyStep::NextPhaseAfter(float seconds) {
  // The skip button hides the pile when it drops this step.
  screen.waitAndExecute->Set(seconds, Kept([this] {
                               if (Pile().IsActive()) Skip();
                             }));
}

// `particlesCount` is what the card still lacks, and never below 0: with 50 needed, 20 in hand
// leave 30, and 60 leave 0.
RA_CardFromParticles::RA_CardFromParticles(UIReward_v03& screen, CardPtr card)
    : AssemblyStep(screen),
      card(card),
      needed(CardDataCollection::GetCard(card->id, 0, 1, 0, 0).particles),
      particlesCount(std::max(SafeSub(needed, card->currentParticles), 0)) {}

ShardPile& RA_CardFromParticles::Pile() { return *screen.assemble_card_particle; }

void RA_CardFromParticles::Begin() {
  shards.cardId = card->id;
  // The pile shows the shards that the reward names, or the missing ones if it names none. The
  // counting in `StartStream` goes by the missing ones in either case.
  shards.count = card->cardParticle ? card->cardParticle->count : particlesCount;
  CommonPanelHeader::SlideAway(screen);
  screen.assemble_card_particle->Show(shards);
  screen.card_floating->StartState();
  // Entered with `exp_before`, the experience without what the step's card has gained since.
  DataPool::MyCards.AddCard(
      card->id, std::make_shared<DataPool::CardDataShort>(card->id, card->exp_before, card->level, card->isGold));
  TakeFromChest(screen);
}

void RA_CardFromParticles::ShowUnfinished(float fade, float delay) {
  NotFoundCard unassembled{.data = std::make_shared<DataPool::CardDataShort>(card->id, 0, 1),
                           .currParticles = card->currentParticles,
                           .particles = needed};
  screen.card_floating->ShowCard(card, unassembled, fade, delay);
}

Vec2 RA_CardFromParticles::StartStream(float arrival) {
  screen.particle_shooter->SetParticleType(shards);
  screen.assemble_card_particle->StartCounting(*screen.card_floating, particlesCount, duration, arrival);
  return screen.card_floating->GetCardParticlesPosition();
}

bool RA_CardFromParticles::Reveal() {
  // A card that isn't new has no reveal, and false makes `Skip` leave at once.
  if (!std::exchange(card->is_new, false)) return false;
  screen.card_floating->SetParticlesCountToMax();
  screen.card_floating->RevealNewCard();
  // Runs on the timer that `Skip` stops, so a step that moves on sooner doesn't bring up the tape.
  screen.waitAndExecute->Set(1.5f, Kept([this] {
                               screen.top_tape->Show_NewCard(card->isGold, false);
                               screen.top_tape->object().position = {0, 450};
                             }));
  return true;
}

void RA_CardFromParticles::Leave() { screen.top_tape->HideReverse(); }

// The gem and its shard share type and count and differ in the second argument. With 3 shards in
// stock, 10 - 3 = 7 are counted up.
RA_GemFromShards::RA_GemFromShards(UIReward_v03& screen, const GemData& gemData)
    : AssemblyStep(screen),
      gem(gemData.type, 1, gemData.count, false),
      shard(gemData.type, 0, gemData.count, false),
      particlesCount(SafeSub(kShardsOfAGem, gemData.stock)) {}

ShardPile& RA_GemFromShards::Pile() { return *screen.assemble_gem_particle; }

void RA_GemFromShards::Begin() {
  CommonPanelHeader::SlideAway(screen);
  screen.assemble_gem_particle->Show(shard);
  screen.card_floating->StartState();
  // The card's place is reset as well, although this step shows only a gem.
  screen.gem_floating->StartState();
  TakeFromChest(screen);
}

void RA_GemFromShards::ShowUnfinished(float fade, float delay) { screen.gem_floating->ShowGem(gem, fade, delay); }

Vec2 RA_GemFromShards::StartStream(float arrival) {
  screen.particle_shooter->SetParticleType(shard);
  screen.gem_floating->SetIncrementMax(particlesCount);
  screen.assemble_gem_particle->StartCounting(*screen.gem_floating, particlesCount, duration, arrival);
  return screen.gem_floating->GetParticlesPosition();
}

bool RA_GemFromShards::Reveal() {
  screen.gem_floating->RevealNewGem(gem);
  // A gem is revealed each time, so leaving takes one more call.
  return true;
}

void RA_GemFromShards::Leave() { screen.gem_floating->StartState(); }
